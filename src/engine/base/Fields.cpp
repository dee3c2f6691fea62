#include "engine/base/Fields.h"

#include <numeric>

void FieldVisitor::Record(void* record, const FieldList& fields) {
    for (const Field& field : fields.All())
        field.type->visit(*this, field.In(record));
}

FieldList::FieldList(const void* record, std::string_view names, std::initializer_list<Member> members)
    : FieldList(FieldList(), record, names, members) {}

FieldList::FieldList(const FieldList& base, const void* record, std::string_view names,
                     std::initializer_list<Member> members)
    : fields_(base.fields_) {
    for (const Member& member : members) {
        const std::size_t end = std::min(names.find(','), names.size());
        const auto offset =
            static_cast<const std::byte*>(member.address) - static_cast<const std::byte*>(record);
        fields_.push_back({names.substr(0, end), offset, member.type});
        names.remove_prefix(std::min(names.find_first_not_of(", ", end), names.size()));
    }
    byName_.resize(fields_.size());
    std::iota(byName_.begin(), byName_.end(), std::uint16_t{0});
    std::ranges::sort(byName_, {}, [this](auto index) { return fields_[index].name; });
}

const Field* FieldList::Find(std::string_view name) const {
    const auto nameOf = [this](auto index) { return fields_[index].name; };
    const auto found = std::ranges::lower_bound(byName_, name, {}, nameOf);
    return found != byName_.end() && nameOf(*found) == name ? &fields_[*found] : nullptr;
}

void FieldList::Copy(void* to, const void* from) const {
    for (const Field& field : fields_)
        field.type->copy(field.In(to), field.In(from));
}
