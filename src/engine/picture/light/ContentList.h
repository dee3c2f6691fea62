/*
 * Loads a list of rows from a JSON resource and keeps it for the rest of the run, so that
 * references to it stay valid.
 */
#pragma once

#include "engine/base/Json.h"
#include "engine/files/Resources.h"

#include <map>

namespace picture {

/// Reads `{"all": [..]}` from the packed content, once for each content folder. Throws ContentError.
template <class Row> const std::vector<Row>& ContentList(const std::string& resource) {
    struct List {
        std::vector<Row> all;
        const FieldList& Fields() const {
            static const FieldList fields(this, "all", {all});
            return fields;
        }
    };
    // There is one map for each Row type, and its key is the folder alone. So a Row must go with
    // one resource: a second name would get the first one's list.
    static std::map<std::filesystem::path, List> known;
    const Resources& content = Resources::Packed();
    const auto [list, isNew] = known.try_emplace(content.Folder());
    if (isNew) {
        const ContentPlace place{resource + ".json", ""};
        try {
            const std::optional<std::string> text = content.Read(resource);
            if (!text)
                throw ContentError(place, "", "there is no such file");
            ReadJson(list->second, *text, place);
        } catch (...) {
            // A list that failed to load is taken out again. Otherwise the next call would find it
            // and return it empty or half read instead of throwing.
            known.erase(list);
            throw;
        }
    }
    return list->second.all;
}

} // namespace picture
