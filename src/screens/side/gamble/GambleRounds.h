#pragma once

#include "engine/ui/Ui.h"

/// Where the run stands, in its fight's window: the round that is played, a ring of those to come, and a
/// strip of the last ones won. Ring and strip move on by one node with each round.
class GambleRounds : public Component {
public:
    void Begin(); ///< at every show

    void OnCreated() override;
    const FieldList& Fields() const override;

private:
    static constexpr int NodeCount = 6;

    struct Current : ui::View {
        Ref<ui::Loader> gloader_di;
        Ref<ui::Text> text_roundnumber;
        const FieldList& Fields() const;
    };
    void Refresh(bool animate);
    void ShowCurrent(bool animate);
    void WriteCurrent();
    void ShowRing(bool animate);
    void ShowStrip(bool animate);

    Current com_roundchoose;
    Ref<ui::Group> com_loopround, com_looppassround, btn_100roundtip;
    int levelPassAni = 0;   ///< node of the ring that stands for the current round
    int passRoundIndex = 0; ///< node of the strip that stands for the oldest round
};
