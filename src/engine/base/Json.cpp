#include "engine/base/Json.h"

#include <nlohmann/json.hpp>

#include <charconv>
#include <cmath>
#include <deque>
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
    /// A cell is JSON without its quotes and brackets.
    enum class Form { Content, Cell, Saved };

    JsonReader(const json& value, ObjectSource* objects, Form form = Form::Content)
        : value_(&value), objects_(objects), isCell_(form == Form::Cell), isSaved_(form == Form::Saved) {}

    bool WantsNumbers() const override { return isSaved_; }

    const std::string& Path() const { return path_; }

    void Value(bool& value) override { value = Get(&json::is_boolean, "true or false").get<bool>(); }
    void Value(float& value) override {
        value = Get(&json::is_number, "a number").get<float>();
        Require(std::isfinite(value), "the number is too large");
    }
    void Value(double& value) override { value = Get(&json::is_number, "a number").get<double>(); }
    void Value(std::string& value) override {
        Expect(value_->is_string(), "a text");
        value = value_->get<std::string>();
    }
    void Whole(long long& value, long long least, long long most) override {
        const json& number = Get(&json::is_number_integer, "a whole number");
        const bool wraps = number.is_number_unsigned() && number.get<std::uint64_t>() > INT64_MAX;
        value = number.get<long long>();
        Require(!wraps && least <= value && value <= most,
                number.dump() + " is not between " + std::to_string(least) + " and " + std::to_string(most));
    }
    void Choice(long long& value, std::span<const std::string_view> names) override {
        Expect(value_->is_string(), "a name");
        const auto found = std::ranges::find(names, value_->get_ref<const std::string&>());
        Require(found != names.end(), "unknown name " + TextOf(*value_));
        value = found - names.begin();
    }
    std::size_t BeginList(std::size_t) override {
        Require(!isCell_ || lists_.empty(), "a list of lists does not fit into a cell");
        lists_.push_back({value_, path_.size(), isCell_ ? Split() : nullptr});
        Expect(lists_.back().Elements().is_array(), "a list");
        return lists_.back().Elements().size();
    }
    void Element(std::size_t index) override {
        value_ = &lists_.back().Elements().at(index);
        path_.resize(lists_.back().path);
        path_ += '[' + std::to_string(index) + ']';
    }
    void EndList() override {
        value_ = lists_.back().value;
        path_.resize(lists_.back().path);
        lists_.pop_back();
    }
    void Record(void* record, const FieldList& fields) override {
        Expect(value_->is_object(), "an object");
        const json& object = *value_;
        const std::size_t path = path_.size();
        for (const auto& [key, value] : object.items()) {
            path_ += (path ? "." : "") + key;
            const Field* field = fields.Find(key);
            Require(field || isSaved_, "unknown field");
            value_ = &value;
            if (field && !(isSaved_ && value.is_null()))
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
            Expect(value_->is_string(), "a reference");
            target = pick(objects_->Find(value_->get_ref<const std::string&>()));
        }
        Require(bool(target), TextOf(*value_) + " has no such component");
    }

private:
    struct OpenList {
        const json* value;
        std::size_t path;
        json fromCell;

        const json& Elements() const { return fromCell.is_null() ? *value : fromCell; }
    };

    void Expect(bool fits, const std::string& what) const {
        Require(fits, "expected " + what + ", found " + TextOf(*value_));
    }

    const json& Get(bool (json::*fits)() const noexcept, const std::string& what) {
        const json* value = value_;
        if (isCell_)
            value = &(parsed_ = json::parse(value_->get_ref<const std::string&>(), nullptr, false));
        Expect((value->*fits)(), what);
        return *value;
    }

    json Split() const {
        const auto& text = value_->get_ref<const std::string&>();
        json parts = json::array();
        for (std::size_t start = text.empty() ? 1 : 0; start <= text.size();) {
            const std::size_t end = std::min(text.find(',', start), text.size());
            parts.push_back(text.substr(start, end - start));
            start = end + 1;
        }
        return parts;
    }

    const json* value_;
    ObjectSource* objects_;
    bool isCell_;
    bool isSaved_;
    json parsed_; ///< the number in a cell
    std::string path_;
    std::deque<OpenList> lists_;
};

class JsonWriter : public FieldVisitor {
public:
    explicit JsonWriter(bool isSaved = false) : isSaved_(isSaved) {}

    json result;

    bool WantsNumbers() const override { return isSaved_; }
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
    bool isSaved_;
    json* value_ = &result;
    std::vector<json*> lists_;
};

std::string CellText(const json& value) {
    Require(value.is_primitive(), "only plain values and lists of them fit into a cell");
    return value.is_string() ? value.get<std::string>() : value.dump();
}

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

namespace {
void Read(RecordView record, const ContentPlace& place, JsonReader&& reader) {
    try {
        reader.Record(record.address, *record.fields);
    } catch (const std::invalid_argument& error) {
        throw ContentError(place, reader.Path(), error.what());
    }
}

std::string Write(RecordView record, JsonWriter&& writer) {
    writer.Record(record.address, *record.fields);
    return writer.result.dump(-1, ' ', false, json::error_handler_t::replace);
}
} // namespace

void ReadJson(RecordView record, const json& object, const ContentPlace& place, ObjectSource* objects) {
    Read(record, place, JsonReader(object, objects));
}

void ReadJson(RecordView record, std::string_view text, const ContentPlace& place) {
    ReadJson(record, ParseJson(text, place), place, nullptr);
}

void ReadSavedJson(RecordView record, std::string_view text, const ContentPlace& place) {
    const json object = ParseJson(text, place);
    Read(record, place, JsonReader(object, nullptr, JsonReader::Form::Saved));
}

std::string WriteJson(RecordView record) { return Write(record, JsonWriter()); }
std::string WriteSavedJson(RecordView record) { return Write(record, JsonWriter(true)); }

void ReadCell(RecordView record, std::string_view column, std::string_view cell, const ContentPlace& place) {
    const Field* field = record.fields->Find(column);
    if (!field)
        throw ContentError(place, column, "unknown column");
    const json value = cell;
    JsonReader reader(value, nullptr, JsonReader::Form::Cell);
    try {
        field->type->visit(reader, field->In(record.address));
    } catch (const std::invalid_argument& error) {
        throw ContentError(place, std::string(column) + reader.Path(), error.what());
    }
}

std::string WriteCell(RecordView record, std::string_view column) {
    const Field* field = record.fields->Find(column);
    Require(field, "unknown column \"" + std::string(column) + "\"");
    JsonWriter writer;
    field->type->visit(writer, field->In(record.address));
    if (!writer.result.is_array())
        return CellText(writer.result);
    std::string text;
    for (const json& element : writer.result)
        text += CellText(element) + ',';
    return text.substr(0, text.size() - !text.empty());
}
