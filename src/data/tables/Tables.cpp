/*
 * Defines the constructors of the lists and of Tables where the row classes are complete, as
 * rowType needs their size and fields; other code can do with forward declarations.
 */
#include "data/tables/Tables.h"

#include "data/rows/Actors.h"
#include "data/rows/Arsenal.h"
#include "data/rows/Economy.h"
#include "data/rows/Effects.h"
#include "data/rows/Missions.h"
#include "data/rows/Modes.h"
#include "data/rows/Progress.h"
#include "data/rows/Pvp.h"
#include "data/rows/Racing.h"
#include "data/rows/Texts.h"

// What makes rows of each class stands here, once.
template <class Row>
TableList<Row>::TableList(std::vector<AnyTableList*>& catalogue) : AnyTableList(catalogue, rowType<Row>) {}

Tables::Tables() = default;
