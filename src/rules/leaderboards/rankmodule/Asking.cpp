/*
 * Sends requests to the host and settles what becomes of those that fail. AskByReceiver gives a
 * request a named receiver of its own, while AskedInOrder queues callbacks and pairs them with
 * replies by position. Ask first gives up the overdue ones, then queues the new one, and only then
 * sends.
 */
#include "rules/leaderboards/rankmodule/Asking.h"

#include "engine/world/World.h"
#include "host/HostService.h"
#include "host/answers/Receivers.h"

#include <utility>

bool AskHost(const std::function<void()>& ask) {
    if (!HostService::Current())
        return false;
    ask();
    return true;
}

bool AskByReceiver(std::string_view tag, TextReply callback,
                   const std::function<bool(const std::string& receiver)>& send) {
    const std::string receiver = UTools_StringCallback::newInstance(tag, std::move(callback));
    const bool isSent = send(receiver);
    // After a refusal the receiver is found by its name and destroyed. The callback is not called
    // then; that is left to the caller.
    if (SceneObject* object = isSent || receiver.empty() ? nullptr : World::Current().Find(receiver))
        object->Destroy();
    return isSent;
}

void AskedInOrder::Tell(const Request& request, const std::string& reply) {
    if (request.callback)
        request.callback(reply);
}

void AskedInOrder::GiveUpOnTheLost() {
    constexpr double LongestWait = 60;
    while (!waiting_.empty() && World::Current().clock.realNow - waiting_.front().since > LongestWait) {
        // Taken out before its callback runs, since that may ask again and change the queue. At
        // 100 seconds, one from 39 is given up and one from 40 still waits.
        const Request lost = std::move(waiting_.front());
        waiting_.pop_front();
        Tell(lost, "");
    }
}

void AskedInOrder::Ask(TextReply callback, const std::function<bool()>& send) {
    GiveUpOnTheLost();
    waiting_.push_back({std::move(callback), World::Current().clock.realNow});
    isSending_ = true;
    if (!send())
        Answer("");
    isSending_ = false;
}

/// What comes while a request is being sent answers that one, whoever else still waits.
void AskedInOrder::Answer(const std::string& reply) {
    if (waiting_.empty())
        return;
    Request answered;
    // The first answer lowers the flag, so the back of the queue is taken only once for each send.
    if (std::exchange(isSending_, false)) {
        answered = std::move(waiting_.back());
        waiting_.pop_back();
    } else {
        answered = std::move(waiting_.front());
        waiting_.pop_front();
    }
    Tell(answered, reply);
}
