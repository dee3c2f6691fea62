#pragma once

#include "app/ui/FairyUIBase.h"
#include "app/ui/payloads/Films.h"
#include "screens/fight/posters/WantedPoster.h"

/// The three who are wanted in the next chapter. It has no button and ends with its own animation; at once
/// when one of them is not known.
class ChapterStartPanel : public FairyUIBase {
public:
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    bool ShowPosters(const ChapterStartPanelItem& item) const;
    void Next();

    WantedPoster com_info1, com_info2, com_info3;
    Ref<ui::Transition> show;
};
