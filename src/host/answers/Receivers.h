#pragma once

#include <functional>
#include <string>
#include <string_view>

class SceneObject;

// The host answers a request later, with a text, as a message to the scene object whose name it was given.

namespace SDKLinkUI {

inline constexpr const char* Name = "SDKLinkUI";

/// The receiver that lasts. It stands from the host's start on; a component on it hears its replies in
/// `OnMessage`.
SceneObject& Get();

} // namespace SDKLinkUI

namespace UTools_StringCallback {

inline constexpr const char* METHOD = "OnResult";

/// A receiver for one reply, which lives across scenes until that comes. Answers its name, which no other
/// has: "getR100_Result_Callback_639011..". Without a callback there is none, and the name is empty.
std::string newInstance(std::string_view tag, std::function<void(const std::string&)> callback);

} // namespace UTools_StringCallback

/// Hands a reply to a receiver. It is lost when there is none of that name.
std::function<void(const std::string&)> ReplyTo(std::string receiver,
                                                std::string method = UTools_StringCallback::METHOD);
