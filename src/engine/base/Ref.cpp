#include "engine/base/Ref.h"

#include <cxxabi.h>
#include <deque>
#include <memory>
#include <typeinfo>
#include <vector>

struct Referable::Pool {
    std::deque<Slot> slots;
    std::vector<Slot*> unused;
    std::uint64_t lastSerial = 0;

    /// Never freed: objects of static life may still retire after main.
    static Pool& Get() {
        static Pool& pool = *new Pool;
        return pool;
    }

    Slot* Take() {
        if (unused.empty())
            return &slots.emplace_back();
        Slot* slot = unused.back();
        unused.pop_back();
        return slot;
    }
};

Referable::Referable() : slot_(Pool::Get().Take()), serial_(++Pool::Get().lastSerial) {
    *slot_ = {this, serial_};
}

Referable::~Referable() { Retire(); }

void Referable::Retire() {
    if (slot_->serial != serial_)
        return;
    *slot_ = {};
    Pool::Get().unused.push_back(slot_);
}

std::string Referable::Describe() const {
    const std::unique_ptr<char, decltype(&std::free)> name(
        abi::__cxa_demangle(typeid(*this).name(), nullptr, nullptr, nullptr), &std::free);
    return name ? name.get() : "something";
}
