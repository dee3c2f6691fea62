/*
 * Turns records into JSON and back with two visitors that walk the same field lists. The writer
 * appends each value to one text; the reader points value_ at the matching JSON value before each
 * visit. Nested records come back to the same visitor through Record. When reading throws, the
 * fields read before that point keep their new values.
 */
#include "data/records/RecordJson.h"

#include <nlohmann/json.hpp>

#include <charconv>
#include <cmath>

using nlohmann::json;

namespace {

class RecordWriter : public FieldVisitor {
public:
    std::string text;

    void Value(bool& value) override { text += value ? "true" : "false"; }
    // JSON has no infinity or NaN, and their text could not be parsed again, so 0 is written.
    void Value(float& value) override { Number(std::isfinite(value) ? value : 0); }
    void Value(double& value) override { Number(std::isfinite(value) ? value : 0); }
    void Value(std::string& value) override {
        // Bytes that are not valid UTF-8 are replaced; by default dump would throw and the whole
        // save would fail.
        text += json(value).dump(-1, ' ', false, json::error_handler_t::replace);
    }
    void Value(std::map<std::string, std::string>& values) override {
        text += json(values).dump(-1, ' ', false, json::error_handler_t::replace);
    }
    void Whole(long long& value, long long, long long) override { Number(value); }
    bool WantsNumbers() const override { return true; }
    std::size_t BeginList(std::size_t size) override {
        text += '[';
        return size;
    }
    void Element(std::size_t index) override {
        if (index)
            text += ',';
    }
    void EndList() override { text += ']'; }
    void Record(void* record, const FieldList& fields) override {
        // The first field brings the opening brace and later ones a comma: {"a":1,"b":2}.
        char separator = '{';
        for (const Field& field : fields.All()) {
            ((text += separator) += '"').append(field.name) += "\":";
            field.type->visit(*this, field.In(record));
            separator = ',';
        }
        text += '}';
    }

private:
    // Without a format, to_chars writes the shortest digits that read back to the same value,
    // whatever the locale. The longest double takes 24 characters, so 32 are enough.
    void Number(auto value) {
        std::array<char, 32> digits{};
        text.append(digits.data(), std::to_chars(digits.data(), digits.data() + digits.size(), value).ptr);
    }
};

class RecordReader : public FieldVisitor {
public:
    explicit RecordReader(const json& value) : value_(&value) {}

    void Value(bool& value) override { Take(value, &json::is_boolean); }
    void Value(float& value) override { Take(value, &json::is_number); }
    void Value(double& value) override { Take(value, &json::is_number); }
    void Value(std::string& value) override { Take(value, &json::is_string); }
    void Value(std::map<std::string, std::string>& values) override {
        // Checked beforehand because get_to would throw the library's own exception type instead
        // of std::invalid_argument.
        if (value_->is_object() && !std::ranges::all_of(*value_, &json::is_string))
            throw std::invalid_argument("expected nothing but texts");
        Take(values, &json::is_object);
    }
    void Whole(long long& value, long long least, long long most) override {
        // The parser counts 5.0 as a float, so it is refused here although its value is whole.
        Take(value, &json::is_number_integer);
        if (value < least || value > most)
            throw std::invalid_argument("a number is too large");
    }
    bool WantsNumbers() const override { return true; }
    std::size_t BeginList(std::size_t) override {
        // Visiting an element moves value_, so each open list is remembered here; nested lists
        // stack up and EndList returns to the outer one.
        lists_.push_back(&Get(&json::is_array));
        return lists_.back()->size();
    }
    void Element(std::size_t index) override { value_ = &lists_.back()->at(index); }
    void EndList() override { lists_.pop_back(); }
    void Record(void* record, const FieldList& fields) override {
        // A null element of a list leaves its record at the values it already has.
        if (value_->is_null())
            return;
        // Nested visits move value_ and do not restore it, so the loop holds on to its own object.
        const json& object = Get(&json::is_object);
        for (const Field& field : fields.All()) {
            const auto found = object.find(field.name);
            if (found == object.end() || found->is_null())
                continue;
            value_ = &*found;
            field.type->visit(*this, field.In(record));
        }
    }

private:
    using Kind = bool (json::*)() const noexcept;

    const json& Get(Kind fits) const {
        if (!(value_->*fits)())
            throw std::invalid_argument(std::string("unexpected ") + value_->type_name());
        return *value_;
    }
    // Null keeps the present value; any other kind than the expected one throws in Get.
    template <class T> void Take(T& value, Kind fits) const {
        if (!value_->is_null())
            Get(fits).get_to(value);
    }

    const json* value_;
    std::vector<const json*> lists_;
};

} // namespace

std::string WriteRecord(RecordView record) {
    RecordWriter writer;
    writer.Record(record.address, *record.fields);
    // A member is not moved on return by itself, so without std::move the whole text would be
    // copied.
    return std::move(writer.text);
}

void ReadRecord(RecordView record, std::string_view text) {
    // With exceptions off, broken text gives a discarded value, which is no object; the check
    // below thus covers it along with texts such as "[1]".
    const json object = json::parse(text, nullptr, false);
    if (!object.is_object())
        throw std::invalid_argument("no record");
    // The reader keeps pointers into object, which must outlive it.
    RecordReader reader(object);
    reader.Record(record.address, *record.fields);
}
