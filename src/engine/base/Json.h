#pragma once

#include "engine/base/Fields.h"

#include <functional>
#include <nlohmann/json_fwd.hpp>

/// Named by every error in content.
struct Place {
    std::string file;
    std::string object;
};

class ContentError : public std::runtime_error {
public:
    ContentError(const Place& place, std::string_view field, std::string_view problem);
};

/// A record of any type, as readers and writers see it.
struct RecordView {
    template <HasFields T>
    requires(!std::is_const_v<T>) RecordView(T& record)
        : address(const_cast<void*>(Origin(&record))), fields(&record.Fields()) {}

    void* address;
    const FieldList* fields;
};

/// Strict: unknown keys, double keys and values of another kind throw ContentError. Fields without a key keep
/// their value.
void ReadJson(RecordView record, std::string_view text, const Place& place);
std::string WriteJson(RecordView record);
/// Works on a copy, because visitors write back what they read.
template <HasFields T>
requires std::copy_constructible<T> std::string WriteJson(const T& record) {
    T copy = record;
    return WriteJson(RecordView(copy));
}

/// One cell of a text table: `3`, `Rain`, `1,2,3`. Lists hold plain values, their texts no commas. References
/// and nested records do not fit into a cell.
void ReadCell(RecordView record, std::string_view column, std::string_view cell, const Place& place);
std::string WriteCell(RecordView record, std::string_view column);

/// Answers what a reference in content means; throws std::invalid_argument when there is no such object.
using FindObject = std::function<SceneObject&(std::string_view id)>;

/// Refuses double keys, which a parser would swallow.
nlohmann::json ParseJson(std::string_view text, const Place& place);
void ReadJson(RecordView record, const nlohmann::json& object, const Place& place, const FindObject& find);
