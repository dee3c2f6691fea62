#pragma once

#include "engine/base/Ref.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

#include <algorithm>
#include <concepts>
#include <limits>
#include <map>
#include <span>
#include <string_view>
#include <vector>

class FieldList;
class SceneObject;

/// One job on the fields of a record: read JSON, write a cell, re-point references. It overrides the kinds
/// of value that it cares about. Lists are read by answering BeginList with the wanted size. A value that
/// does not fit is refused with std::invalid_argument; whoever began the job adds file, object and field.
class FieldVisitor {
public:
    using Pick = Referable* (*)(SceneObject&); ///< the part of an object that fits a Ref<T>, or null

    virtual ~FieldVisitor() = default;
    virtual void Value(bool&) {}
    virtual void Value(float&) {}
    virtual void Value(double&) {}
    virtual void Value(std::string&) {}
    virtual void Value(std::map<std::string, std::string>&) {}
    virtual void Whole(long long&, long long /*least*/, long long /*most*/) {}
    virtual void Choice(long long&, std::span<const std::string_view> /*names*/) {}
    /// Whether enumerations are read and written as their numbers, as saves have them.
    virtual bool WantsNumbers() const { return false; }
    virtual std::size_t BeginList(std::size_t size) { return size; }
    virtual void Element(std::size_t /*index*/) {}
    virtual void EndList() {}
    virtual void Record(void* record, const FieldList& fields);
    virtual void Reference(Ref<Referable>&, Pick) {}
};

template <class T>
concept HasFields = requires(const T& record) {
    { record.Fields() } -> std::same_as<const FieldList&>;
};

/// An enumeration that content may name has a function beside it, in the order of its values:
/// `constexpr auto NamesOf(Weather) { return std::to_array<std::string_view>({"Sunny", "Rain"}); }`
/// It counts from 0, or begins with another value: `constexpr int FirstOf(Weather) { return -1; }`. Without
/// names it stands in content as a number.
template <class E>
concept HasNames = requires(E value) {
    NamesOf(value);
};
template <class E>
concept HasFirst = requires(E value) {
    FirstOf(value);
};

template <class T> void VisitValue(FieldVisitor& visitor, T& value) {
    if constexpr (std::is_enum_v<T>) {
        auto number = static_cast<long long>(value);
        if constexpr (HasNames<T>) {
            if (!visitor.WantsNumbers()) {
                static constexpr auto names = NamesOf(T{});
                long long first = 0;
                if constexpr (HasFirst<T>)
                    first = FirstOf(T{});
                number -= first;
                visitor.Choice(number, names);
                value = static_cast<T>(number + first);
                return;
            }
        }
        visitor.Whole(number, std::numeric_limits<int>::min(), std::numeric_limits<int>::max());
        value = static_cast<T>(number);
    } else if constexpr (std::integral<T> && !std::same_as<T, bool>) {
        using Limits = std::numeric_limits<T>;
        static_assert(sizeof(T) < sizeof(long long) || Limits::is_signed, "use a signed 64-bit number");
        long long wide = value;
        visitor.Whole(wide, Limits::min(), Limits::max());
        value = static_cast<T>(wide);
    } else if constexpr (HasFields<T>) {
        visitor.Record(&value, value.Fields());
    } else {
        visitor.Value(value); // no match here: a field cannot be of this type
    }
}

template <class T> void VisitValue(FieldVisitor& visitor, std::vector<T>& list) {
    static_assert(!std::same_as<T, bool>,
                  "use std::vector<char>: the elements of vector<bool> have no address");
    list.resize(visitor.BeginList(list.size()));
    for (std::size_t i = 0; i < list.size(); ++i) {
        visitor.Element(i);
        VisitValue(visitor, list[i]);
    }
    visitor.EndList();
}

template <int N> void VisitValue(FieldVisitor& visitor, glm::vec<N, float>& vector) {
    if (visitor.BeginList(N) != N)
        throw std::invalid_argument("expected " + std::to_string(N) + " numbers");
    for (int i = 0; i < N; ++i) {
        visitor.Element(static_cast<std::size_t>(i));
        visitor.Value(vector[i]);
    }
    visitor.EndList();
}

template <class T> void VisitValue(FieldVisitor& visitor, Ref<T>& reference) {
    Ref<Referable> any = reference;
    visitor.Reference(any, [](auto& object) -> Referable* {
        const Ref<T> part = object.template Part<T>();
        return part.Any();
    });
    reference = Ref<T>::From(any);
}

/// What the engine knows of a field's type: made once per type, not once per field.
struct FieldType {
    void (*visit)(FieldVisitor&, void* value);
    void (*copy)(void* to, const void* from);
};

template <class T>
inline constexpr FieldType fieldType{
    [](FieldVisitor& visitor, void* value) { VisitValue(visitor, *static_cast<T*>(value)); },
    [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); }};

struct Field {
    std::string_view name;
    std::ptrdiff_t offset;
    const FieldType* type;

    void* In(void* record) const { return static_cast<std::byte*>(record) + offset; }
    const void* In(const void* record) const { return static_cast<const std::byte*>(record) + offset; }
};

/// The fields of one record type, in the order of its list. Written once, beside the record's functions:
///     FIELDS(WeaponRow, id, name, damage, prices)
/// The record declares `const FieldList& Fields() const;` and a component adds `override`.
class FieldList {
public:
    struct Member {
        template <class T> Member(const T& member) : address(&member), type(&fieldType<T>) {}
        const void* address;
        const FieldType* type;
    };

    FieldList() = default;
    FieldList(const void* record, std::string_view names, std::initializer_list<Member> members);
    /// The fields of a base class come first.
    FieldList(const FieldList& base, const void* record, std::string_view names,
              std::initializer_list<Member> members);

    std::span<const Field> All() const { return fields_; }
    const Field* Find(std::string_view name) const;
    void Copy(void* to, const void* from) const;

private:
    std::vector<Field> fields_;
    std::vector<std::uint16_t> byName_;
};

/// Where the offsets of a record are counted from; visitors get the same address.
inline const void* Origin(const Referable* record) { return record; }
inline const void* Origin(const void* record) { return record; }

#define FIELDS(Type, ...)                                                                                    \
    const FieldList& Type::Fields() const {                                                                  \
        static const FieldList list(Origin(this), #__VA_ARGS__, {__VA_ARGS__});                              \
        return list;                                                                                         \
    }

/// For a class that adds fields to those of its base.
#define FIELDS_AFTER(Base, Type, ...)                                                                        \
    const FieldList& Type::Fields() const {                                                                  \
        static const FieldList list(Base::Fields(), Origin(this), #__VA_ARGS__, {__VA_ARGS__});              \
        return list;                                                                                         \
    }
