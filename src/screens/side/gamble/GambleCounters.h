#pragma once

#include "core/Types.h"
#include "engine/ui/Ui.h"

#include <map>

/// What a run has won so far, in its fight's window. Prizes fly to their counters, which count up when the
/// first one lands; and so do the diamonds that completing the run will pay back.
class GambleCounters : public Component {
public:
    void Begin(); ///< at every show

    void OnCreated() override;
    const FieldList& Fields() const override;

private:
    struct Counter : ui::View {
        Ref<ui::Loader> icon;
        Ref<ui::Text> text_count;
        const FieldList& Fields() const;
    };
    using Landed = std::function<void()>;

    void GambleAction(bool animate);
    void Refresh();
    void ShowCounter(const Counter& cell, ItemType type);
    std::vector<ItemType> Types() const; ///< in the order of the counters
    void FlyPrize(const std::string& code);
    void FlyRefund();
    /// The first one that lands calls.
    void Fly(ItemType type, const ui::Object& to, float wait, bool isSuper, const Landed& landed);
    void FlyOne(ItemType type, glm::vec2 to, float wait, const Landed& landed);

    Ref<ui::Object> gGraph_point;
    ui::Child<ui::Object> point_double{"btn_100roundtip.point_double"};
    ui::Child<ui::Text> text_continue{"btn_100roundtip.text_continue"}; ///< diamonds that come back
    Ref<ui::Group> won;                                                 ///< all that follows
    ui::Cells<Counter> list_reward;
    Ref<ui::Text> text_guncount;
    Ref<ui::Group> group_weapon;
    std::map<ItemType, int> shown_; ///< only flying prizes change it after the show
};
