#include "engine/ui/objects/Bind.h"

namespace ui {

void Bind(Group& group, void* record, const FieldList& fields) {
    Binder binder(group);
    for (const Field& field : fields.All()) {
        binder.name = field.name;
        field.type->visit(binder, field.In(record));
    }
}

} // namespace ui
