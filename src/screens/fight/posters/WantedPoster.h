/*
 * Declares the poster view that both chapter windows embed, for a known person or an unknown one.
 */
#pragma once

#include "engine/ui/Ui.h"

struct WantedManEntity;

/// UI/WantedPoster: who is wanted, and for how much.
class WantedPoster : public ui::View {
public:
    // Const, so that ChapterStartPanel can fill its posters from a const method.
    void Show(const WantedManEntity& person) const;
    void ShowUnknown() const;
    const FieldList& Fields() const;

private:
    void Write(const std::string& name, const std::string& age, const std::string& job,
               const std::string& price) const;

    Ref<ui::Loader> Gloader_icon;
    Ref<ui::Text> text_name, text_age, text_per, text_price;
};
