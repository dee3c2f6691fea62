#pragma once

#include <deque>
#include <functional>
#include <string>
#include <string_view>

using TextReply = std::function<void(const std::string&)>;

/// Answers whether there is a host, which is then asked.
bool AskHost(const std::function<void()>& ask);

/// Sends a request whose reply comes to a receiver of its own, by whose name `send` asks. One that cannot be
/// sent leaves no receiver behind, and the answer is false.
bool AskByReceiver(std::string_view tag, TextReply callback,
                   const std::function<bool(const std::string& receiver)>& send);

/// Requests whose replies all come to the same place and name no request: they are matched by their order
/// alone. That holds because the host stands in this process and answers in the order in which it was asked.
class AskedInOrder {
public:
    /// One that cannot be sent is answered at once, with an empty text. So is one that has waited for more
    /// than a minute when the next one is sent: it would take that one's reply.
    void Ask(TextReply callback, const std::function<bool()>& send);
    void Answer(const std::string& reply);

private:
    struct Request {
        TextReply callback;
        double since; ///< real seconds
    };
    static void Tell(const Request& request, const std::string& reply);
    void GiveUpOnTheLost();

    std::deque<Request> waiting_;
    bool isSending_ = false;
};
