/*
 * Opens and closes a window through a flag of its animator, and tells the caller of Play when
 * closing has ended.
 */
#include "gameplay/side/theatre/TheatreBase.h"

#include "core/DebugUtil.h"

FIELDS(TheatreBase, anim)

namespace {
enum Reported { Opening, Closing };
}

void TheatreBase::Play(Call closed) {
    endCallback_ = std::move(closed);
    anim->Set("open", 1);
}

void TheatreBase::Stop() { anim->Set("open", 0); }

void TheatreBase::OnAnimEnd(int state) {
    const std::string& place = Object().Parent()->name;
    if (state == Opening)
        DebugUtil::Log(place + " is open");
    if (state != Closing)
        return;
    DebugUtil::Log(place + " is closed");
    // Emptied before the call, since the callback may begin a wave that plays this same window and
    // stores a new one.
    if (const Call closed = std::exchange(endCallback_, {}))
        closed(*this);
}
