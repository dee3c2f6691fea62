#pragma once

#include "data/tables/TableList.h"

/// The scenes that a table names, each of them once.
template <class Row> std::vector<std::string> ScenesOf(const TableList<Row>& table) {
    std::vector<std::string> scenes;
    for (const Row& row : table)
        if (!row.scene.empty() && std::ranges::count(scenes, row.scene) == 0)
            scenes.emplace_back(row.scene);
    return scenes;
}
