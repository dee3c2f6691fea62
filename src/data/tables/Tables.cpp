#include "data/tables/Tables.h"

// What makes rows of each class stands here, once.
template <class Row>
TableList<Row>::TableList(std::vector<AnyTableList*>& catalogue) : AnyTableList(catalogue, rowType<Row>) {}

Tables::Tables() = default;
