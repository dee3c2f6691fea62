#pragma once

#include "engine/base/Ref.h"

#include <functional>
#include <memory>
#include <tuple>
#include <vector>

namespace ui {

/// What is to be done when something happens:
///     {this, &Shop::Buy}                    a receiver and its operation
///     {this, [this, id] { Buy(id); }}       a receiver and a lambda
///     [window] { window->Free(); }          a lambda alone: let it hold Refs, never bare pointers
/// With a receiver it does nothing once that is gone. What is called may leave out arguments at the end.
template <class... Args> class Action {
public:
    Action() = default;
    Action(std::nullptr_t) {}

    template <class Call>
    requires(!std::is_same_v<Call, Action> && !std::is_pointer_v<Call>) Action(Call call) {
        if constexpr (requires { call.target_type(); }) // a std::function may be empty
            if (!call)
                return;
        call_ = [call = std::move(call)](Args... args) mutable { Run(std::forward_as_tuple(args...), call); };
    }

    template <class T, class Call> Action(T* receiver, Call call) : receiver_(receiver), isBound_(true) {
        call_ = [receiver, call = std::move(call)](Args... args) mutable {
            if constexpr (std::is_member_pointer_v<Call>)
                Run(std::forward_as_tuple(args...), call, *receiver);
            else
                Run(std::forward_as_tuple(args...), call);
        };
    }

    void operator()(Args... args) const {
        if (*this)
            call_(args...);
    }
    explicit operator bool() const { return call_ && (!isBound_ || receiver_); }

    Referable* Receiver() const { return receiver_.Get(); }

private:
    /// With as many of the arguments as the call takes, from the first on.
    template <std::size_t Count = sizeof...(Args), class Call, class... Receiver>
    static void Run(std::tuple<Args&...> args, Call& call, Receiver&... receiver) {
        [&]<std::size_t... I>(std::index_sequence<I...>) {
            if constexpr (std::is_invocable_v<Call&, Receiver&...,
                                              std::tuple_element_t<I, std::tuple<Args...>>...>)
                std::invoke(call, receiver..., std::get<I>(args)...);
            else
                Run<Count - 1>(args, call, receiver...);
        }
        (std::make_index_sequence<Count>());
    }

    Ref<Referable> receiver_;
    bool isBound_ = false;
    std::function<void(Args...)> call_;
};

/// Something that happens, with its actions. A raise walks the list as it stood when it began, and every
/// action may free whatever it likes.
template <class... Args> class Signal {
public:
    void Add(Action<Args...> action) {
        auto list = list_ ? std::make_shared<List>(*list_) : std::make_shared<List>();
        std::erase_if(*list, [](const auto& each) { return !each; });
        list->push_back(std::move(action));
        list_ = std::move(list);
    }
    /// In place of all others.
    void Set(Action<Args...> action) {
        Clear();
        if (action)
            Add(std::move(action));
    }
    /// All actions of this receiver.
    void Remove(const Referable* receiver) {
        if (!list_)
            return;
        auto list = std::make_shared<List>(*list_);
        std::erase_if(*list, [&](const auto& each) { return each.Receiver() == receiver; });
        list_ = std::move(list);
    }
    void Clear() { list_.reset(); }
    bool HasActions() const { return list_ && !list_->empty(); }

    void Raise(Args... args) const {
        if (const auto asItStood = list_)
            for (const auto& action : *asItStood)
                action(args...);
    }

private:
    using List = std::vector<Action<Args...>>;
    std::shared_ptr<const List> list_;
};

} // namespace ui
