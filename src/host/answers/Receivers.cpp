/*
 * Makes scene objects that wait for the host's answers, and hands the answers over by name. A
 * receiver for one reply holds its callback in a component, which reacts to the one method name it
 * knows. ReplyTo makes the other end: a function that finds the receiver and sends it the text.
 */
#include "host/answers/Receivers.h"

#include "engine/world/World.h"

namespace {

class OneReply : public Component {
public:
    std::function<void(const std::string&)> callback;

    bool OnMessage(std::string_view name, std::string_view text) override {
        if (name != UTools_StringCallback::METHOD || !callback)
            return false;
        Object().Destroy();
        // The callback leaves the member before it runs, so a second message, even one sent from
        // inside it, finds nothing to call.
        std::exchange(callback, {})(std::string(text));
        return true;
    }
};

SceneObject& MakeReceiver(std::string name) {
    SceneObject& receiver = World::Current().Create(std::move(name));
    receiver.LiveAcrossScenes();
    return receiver;
}

} // namespace

SceneObject& SDKLinkUI::Get() {
    SceneObject* present = World::Current().Find(Name);
    return present ? *present : MakeReceiver(Name);
}

std::string UTools_StringCallback::newInstance(std::string_view tag,
                                               std::function<void(const std::string&)> callback) {
    if (!callback)
        return {};
    static std::int64_t ticks = 0; // the date stands still inside a frame
    // Strictly rising: two calls at a date of 500 ticks get 500 and 501, so equal tags still give
    // different names. A clock set back cannot repeat a number either.
    ticks = std::max(ticks + 1, World::Current().clock.date.ticks);
    SceneObject& receiver = MakeReceiver(std::string(tag) + "_Result_Callback_" + std::to_string(ticks));
    receiver.Add<OneReply>().callback = std::move(callback);
    return receiver.name;
}

std::function<void(const std::string&)> ReplyTo(std::string receiver, std::string method) {
    return [receiver = std::move(receiver), method = std::move(method)](const std::string& text) {
        if (SceneObject* object = receiver.empty() ? nullptr : World::Current().Find(receiver))
            object->Send(method, text);
    };
}
