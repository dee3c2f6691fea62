#pragma once

#include "engine/base/Fields.h"

#include <functional>
#include <nlohmann/json_fwd.hpp>

/// Named by every error in content.
struct ContentPlace {
    std::string file;
    std::string object;
};

class ContentError : public std::runtime_error {
public:
    ContentError(const ContentPlace& place, std::string_view field, std::string_view problem);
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
void ReadJson(RecordView record, std::string_view text, const ContentPlace& place);
std::string WriteJson(RecordView record);
/// Works on a copy, because visitors write back what they read.
template <HasFields T>
requires std::copy_constructible<T> std::string WriteJson(const T& record) {
    T copy = record;
    return WriteJson(RecordView(copy));
}

/// What references in content mean. Both throw std::invalid_argument when there is no such object.
class ObjectSource {
public:
    virtual ~ObjectSource() = default;
    virtual SceneObject& Find(std::string_view reference) = 0;
    virtual SceneObject& MakePoint(glm::vec3 position) = 0;
};

/// Refuses double keys, which a parser would swallow.
nlohmann::json ParseJson(std::string_view text, const ContentPlace& place);
void ReadJson(RecordView record, const nlohmann::json& object, const ContentPlace& place,
              ObjectSource* objects);
