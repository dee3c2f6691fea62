#pragma once

#include "app/ItemSnatch.h"
#include "engine/ui/Ui.h"
#include "engine/ui/contents/Holder.h"
#include "engine/world/SceneObject.h"

/// The three lights of a fine prize. They are all off whenever it is enabled.
class SupplyBoxPriManager : public Component {
public:
    void ShowEffect1(bool on) const { Burstlight_first1->SetActive(on); }
    void ShowEffect2(bool on) const { Burstlight_first2->SetActive(on); }
    void ShowSpinlight_loop(bool on) const { Spinlight_loop->SetActive(on); }
    void HideAll() const;

    void OnEnabled() override { HideAll(); }
    void OnFrame() override;
    const FieldList& Fields() const override;

private:
    Ref<SceneObject> Burstlight_first1, Burstlight_first2, Spinlight_loop;
};

/// The card of one prize that has come out of a box. It is unseen until it is revealed.
class BoxPrize : public ui::View {
public:
    static constexpr auto File = "UI/BoxPrize";

    void Prepare(const ItemSnatch& prize);
    /// A fine prize that is new appears large at `stage`, in its light, and then goes to its own place.
    void Reveal(glm::vec2 stage, const std::function<void()>& end) const;
    void ShowConversion() const; ///< of a piece that was owned: turns into what was paid for it

    const FieldList& Fields() const;

private:
    void Settle(glm::vec2 home, const std::function<void()>& end) const;

    Ref<ui::Loader> gloader_di, icon, gloader_item;
    Ref<ui::Object> title, text_num, text_name;
    Ref<ui::Holder> Ggraph_effect1, Ggraph_effect2;
    Ref<ui::Transition> show, show1;
    ui::Child<ui::Transition> conversion{"switch"};

    ItemSnatch prize_;
    Ref<SupplyBoxPriManager> behind_, before_; ///< only of a fine prize that is new
};
