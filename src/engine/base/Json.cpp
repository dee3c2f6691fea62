#include "engine/base/Json.h"

#include <nlohmann/json.hpp>

#include <charconv>
#include <cmath>
#include <set>

using nlohmann::json;

namespace {

void Require(bool fits, const std::string& problem) {
    if (!fits)
        throw std::invalid_argument(problem);
}

/// Never throws: broken UTF-8 is replaced, and only the kind of a large value is told.
std::string TextOf(const json& value) {
    return value.is_structured() ? value.type_name()
                                 : value.dump(-1, ' ', false, json::error_handler_t::replace);
}

/// The double whose shortest text is that of the float, so that 0.1f is written as 0.1.
double Widen(float number) {
    std::array<char, 32> text{};
    std::to_chars(text.data(), text.data() + text.size(), number);
    return std::strtod(text.data(), nullptr);
}

/// Keeps the way to the value at hand, so that an error can name it: `prizes[2].amount`.
class JsonReader : public FieldVisitor {
public:
    JsonReader(const json& value, ObjectSource* objects) : value_(&value), objects_(objects) {}

    const std::string& Path() const { return path_; }

    void Value(bool& value) override { value = Get(&json::is_boolean, "true or false"); }
    void Value(float& value) override {
        value = Get(&json::is_number, "a number");
        Require(std::isfinite(value), "the number is too large");
    }
    void Value(double& value) override { value = Get(&json::is_number, "a number"); }
    void Value(std::string& value) override {
        value = Get(&json::is_string, "a text").get_ref<const std::string&>();
    }
    void Value(std::map<std::string, std::string>& texts) override {
        texts.clear();
        for (const auto& [key, text] : Get(&json::is_object, "an object").items()) {
            Require(text.is_string(), key + ": expected a text, found " + TextOf(text));
            texts[key] = text.get<std::string>();
        }
    }
    void Whole(long long& value, long long least, long long most) override {
        const json& number = Get(&json::is_number_integer, "a whole number");
        const bool wraps = number.is_number_unsigned() && number.get<std::uint64_t>() > INT64_MAX;
        value = number.get<long long>();
        Require(!wraps && least <= value && value <= most,
                number.dump() + " is not between " + std::to_string(least) + " and " + std::to_string(most));
    }
    void Choice(long long& value, std::span<const std::string_view> names) override {
        const auto& name = Get(&json::is_string, "a name").get_ref<const std::string&>();
        const auto found = std::ranges::find(names, name);
        Require(found != names.end(), "unknown name " + TextOf(*value_));
        value = found - names.begin();
    }
    std::size_t BeginList(std::size_t) override {
        lists_.push_back({&Get(&json::is_array, "a list"), path_.size()});
        return value_->size();
    }
    void Element(std::size_t index) override {
        value_ = &lists_.back().value->at(index);
        path_.resize(lists_.back().path);
        path_ += '[' + std::to_string(index) + ']';
    }
    void EndList() override {
        value_ = lists_.back().value;
        path_.resize(lists_.back().path);
        lists_.pop_back();
    }
    void Record(void* record, const FieldList& fields) override {
        const json& object = Get(&json::is_object, "an object");
        const std::size_t path = path_.size();
        for (const auto& [key, value] : object.items()) {
            path_ += (path ? "." : "") + key;
            const Field* field = fields.Find(key);
            Require(field, "unknown field");
            value_ = &value;
            field->type->visit(*this, field->In(record));
            path_.resize(path);
        }
        value_ = &object;
    }
    void Reference(Ref<Referable>& target, Pick pick) override {
        Require(objects_, "references stand only in scenes and templates");
        if (value_->is_array()) {
            glm::vec3 point{0};
            VisitValue(*this, point);
            target = pick(objects_->MakePoint(point));
        } else {
            target = pick(objects_->Find(Get(&json::is_string, "a reference").get_ref<const std::string&>()));
        }
        Require(bool(target), TextOf(*value_) + " has no such component");
    }

private:
    struct OpenList {
        const json* value;
        std::size_t path;
    };

    const json& Get(bool (json::*fits)() const noexcept, std::string_view what) const {
        if (!(value_->*fits)())
            throw std::invalid_argument("expected " + std::string(what) + ", found " + TextOf(*value_));
        return *value_;
    }

    const json* value_;
    ObjectSource* objects_;
    std::string path_;
    std::vector<OpenList> lists_;
};

class JsonWriter : public FieldVisitor {
public:
    json result;

    void Value(bool& value) override { *value_ = value; }
    void Value(float& value) override {
        double wide = Widen(value);
        Value(wide);
    }
    void Value(double& value) override {
        Require(std::isfinite(value), "not a number");
        *value_ = value;
    }
    void Value(std::string& value) override { *value_ = value; }
    void Value(std::map<std::string, std::string>& texts) override { *value_ = texts; }
    void Whole(long long& value, long long, long long) override { *value_ = value; }
    void Choice(long long& value, std::span<const std::string_view> names) override {
        Require(0 <= value && value < std::ssize(names), std::to_string(value) + " has no name");
        *value_ = names[static_cast<std::size_t>(value)];
    }
    std::size_t BeginList(std::size_t size) override {
        *value_ = json::array_t(size);
        lists_.push_back(value_);
        return size;
    }
    void Element(std::size_t index) override { value_ = &lists_.back()->at(index); }
    void EndList() override {
        value_ = lists_.back();
        lists_.pop_back();
    }
    void Record(void* record, const FieldList& fields) override {
        json& object = *value_ = json::object();
        for (const Field& field : fields.All()) {
            value_ = &object[std::string(field.name)];
            field.type->visit(*this, field.In(record));
        }
        value_ = &object;
    }
    void Reference(Ref<Referable>&, Pick) override { Require(false, "a reference cannot be saved"); }

private:
    json* value_ = &result;
    std::vector<json*> lists_;
};

} // namespace

ContentError::ContentError(const ContentPlace& place, std::string_view field, std::string_view problem)
    : std::runtime_error(place.file + ": " + (place.object.empty() ? "" : place.object + ": ") +
                         std::string(field) + (field.empty() ? "" : ": ") + std::string(problem)) {}

json ParseJson(std::string_view text, const ContentPlace& place) {
    std::vector<std::set<std::string>> open;
    const auto refuseDoubles = [&](int, json::parse_event_t event, json& parsed) {
        if (event == json::parse_event_t::object_start)
            open.emplace_back();
        else if (event == json::parse_event_t::object_end)
            open.pop_back();
        else if (event == json::parse_event_t::key && !open.back().insert(parsed.get<std::string>()).second)
            throw ContentError(place, parsed.get<std::string>(), "stands there twice");
        return true;
    };
    try {
        return json::parse(text, refuseDoubles);
    } catch (const json::exception& error) {
        throw ContentError(place, "", error.what());
    }
}

void ReadJson(RecordView record, const json& object, const ContentPlace& place, ObjectSource* objects) {
    JsonReader reader(object, objects);
    try {
        reader.Record(record.address, *record.fields);
    } catch (const std::invalid_argument& error) {
        throw ContentError(place, reader.Path(), error.what());
    }
}

void ReadJson(RecordView record, std::string_view text, const ContentPlace& place) {
    ReadJson(record, ParseJson(text, place), place, nullptr);
}

std::string WriteJson(RecordView record) {
    JsonWriter writer;
    writer.Record(record.address, *record.fields);
    return writer.result.dump(-1, ' ', false, json::error_handler_t::replace);
}
