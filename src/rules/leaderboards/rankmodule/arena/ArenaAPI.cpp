/*
 * Carries arena requests to the host in one of two ways and hands the text of the reply to the
 * callback. The calls of ArenaAPI go through Ask, which gets a receiver made and passes its name
 * to the IArena in use. ArenaGP gives that name to ArenaManager, and ArenaEditor makes a reply of
 * it for TestHelper.
 */
#include "rules/leaderboards/rankmodule/arena/ArenaAPI.h"

#include "host/answers/HostClasses.h"
#include "host/answers/Receivers.h"
#include "host/answers/TestHelper.h"

namespace Arena {
namespace {

bool Invoke(const char* action, desk::Fields fields, Text receiver) {
    UCommonModule::TestHelper::invoke(action, "GP", std::move(fields), ReplyTo(receiver));
    // With true, AskByReceiver leaves the receiver in place to hear the reply.
    return true;
}

void Ask(const char* tag, const TextReply& callback, const std::function<bool(Text)>& send) {
    // An unset callback is passed over, since calling an empty std::function throws.
    if (!AskByReceiver(tag, callback, send) && callback)
        callback("");
}

} // namespace

bool ArenaGP::getArenaList(Text receiver) {
    return AskHost([&] { ArenaManager::getArenaList(receiver); });
}
bool ArenaGP::getArenarRival(Text receiver) {
    return AskHost([&] { ArenaManager::getArenaRival(receiver); });
}
bool ArenaGP::submitArenaResult(Text rival, Text isWin, Text myScore, Text rivalScore, Text receiver) {
    return AskHost([&] { ArenaManager::submitArenaResult(rival, isWin, myScore, rivalScore, receiver); });
}

bool ArenaEditor::getArenaList(Text receiver) { return Invoke("342ArenaList", {}, receiver); }
bool ArenaEditor::getArenarRival(Text receiver) { return Invoke("342ArenaRival", {}, receiver); }
bool ArenaEditor::submitArenaResult(Text rival, Text isWin, Text myScore, Text rivalScore, Text receiver) {
    return Invoke(
        "342ArenaSubPK",
        {{"rival_uid", rival}, {"is_win", isWin}, {"my_srore", myScore}, {"rival_score", rivalScore}},
        receiver);
}

// ArenaGP is made only when impl is still empty, so a way chosen beforehand is kept.
IArena& ArenaAPI::Impl() {
    if (!impl)
        impl = std::make_unique<ArenaGP>();
    return *impl;
}

void ArenaAPI::getArenaList(const TextReply& callback) {
    Ask("getArenaList", callback, [](Text receiver) { return Impl().getArenaList(receiver); });
}
void ArenaAPI::getArenarRival(const TextReply& callback) {
    Ask("getArenaRival", callback, [](Text receiver) { return Impl().getArenarRival(receiver); });
}
void ArenaAPI::submitArenaResult(Text rival, Text isWin, Text myScore, Text rivalScore,
                                 const TextReply& callback) {
    // The texts are captured by reference, which holds because the function runs before
    // AskByReceiver returns.
    Ask("submitArenaResult", callback,
        [&](Text receiver) { return Impl().submitArenaResult(rival, isWin, myScore, rivalScore, receiver); });
}

} // namespace Arena
