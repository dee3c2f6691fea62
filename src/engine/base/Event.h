#pragma once

#include "engine/base/Ref.h"

#include <algorithm>
#include <array>
#include <bit>
#include <memory>
#include <vector>

/// A receiver and one of its operations: `{this, &Guard::Wake}`. Two built apart from the same pair are
/// equal. Calls nothing once the receiver is destroyed.
template <class... Args> class Handler {
public:
    template <class T, class Declarer>
    Handler(T* receiver, void (Declarer::*operation)(Args...))
        : receiver_(static_cast<Declarer*>(receiver)), call_(&Call<Declarer>),
          operation_(std::bit_cast<Operation>(operation)) {}

    /// One that is silent already when the receiver says `HasEnded()`. Equal only to another such one.
    template <class T> static Handler UntilEnded(T* receiver, void (T::*operation)(Args...)) {
        Handler handler(receiver, operation);
        handler.call_ = [](Referable& any, Operation stored, Args... args) {
            if (!static_cast<T&>(any).HasEnded())
                Call<T>(any, stored, args...);
        };
        return handler;
    }

    void operator()(Args... args) const {
        if (Referable* receiver = receiver_.Get())
            call_(*receiver, operation_, args...);
    }

    Referable* Receiver() const { return receiver_.Get(); }
    bool operator==(const Handler&) const = default;

private:
    using Operation = std::array<std::byte, sizeof(void (Referable::*)())>;

    template <class Declarer> static void Call(Referable& receiver, Operation operation, Args... args) {
        (static_cast<Declarer&>(receiver).*std::bit_cast<void (Declarer::*)(Args...)>(operation))(args...);
    }

    Ref<Referable> receiver_;
    void (*call_)(Referable&, Operation, Args...);
    Operation operation_;
};

/// Calls its handlers in the order in which they were added. Catches nothing: an exception ends the raise
/// and reaches whoever raised.
template <class... Args> class Event {
public:
    void Add(Handler<Args...> handler) {
        List& list = Own();
        if (list.size() == list.capacity())
            std::erase_if(list, [](const auto& each) { return !each.Receiver(); });
        list.push_back(handler);
    }

    /// Removes the last equal one. A raise under way still calls it.
    void Remove(const Handler<Args...>& handler) {
        List& list = Own();
        if (const auto found = std::find(list.rbegin(), list.rend(), handler); found != list.rend())
            list.erase(std::next(found).base());
    }

    void Clear() { list_.reset(); } ///< a raise under way still calls them all
    /// Whether there is a handler whose receiver lives.
    bool HasHandlers() const {
        return list_ && std::ranges::any_of(*list_, [](const auto& each) { return each.Receiver(); });
    }

    void Raise(Args... args) const {
        if (const auto asItStood = list_)
            for (const auto& handler : *asItStood)
                handler(args...);
    }

private:
    using List = std::vector<Handler<Args...>>;

    /// A raise under way keeps the old list; the change goes into a copy.
    List& Own() {
        if (!list_ || list_.use_count() > 1)
            list_ = list_ ? std::make_shared<List>(*list_) : std::make_shared<List>();
        return *list_;
    }

    std::shared_ptr<List> list_;
};
