#pragma once

#include "engine/base/Fields.h"

struct LanguageEntity;

/// A text of which the form is known: for whoever reads a row it is a plain text, and the packer checks it.
template <class Form> struct Cell : std::string {
    Cell() = default;
    Cell(const char* text) : std::string(text) {}
    Cell(std::string text) : std::string(std::move(text)) {}
};

template <class Form> void VisitValue(FieldVisitor& visitor, Cell<Form>& cell) {
    visitor.Value(static_cast<std::string&>(cell));
}

/// What a cell may hold. An empty one is allowed, and means none, unless the form says otherwise.
namespace form {
template <class Row> struct Id {}; ///< must name a row of that table, cannot be empty
template <class Row> struct IdOrNone {};
template <class Row> struct Ids {};    ///< "1003|1001", or empty
template <class Names> struct Name {}; ///< one of the names of an enumeration
struct Needed {};                      ///< anything but nothing
struct Reward {};                      ///< "Item_Coin_500,Weapon_101_1"
struct Pay {};                         ///< "Coin,150", cannot be empty
struct Range {};                       ///< "100-200", cannot be empty
/// `count` numbers (0: one or more) joined by `separator`; with `between`, any number of such groups.
template <char separator, int count, char between> struct Numbers {};
} // namespace form

template <class Row> using RowId = Cell<form::Id<Row>>;
template <class Row> using RowIdOrNone = Cell<form::IdOrNone<Row>>;
template <class Row> using RowIds = Cell<form::Ids<Row>>;
using TextId = RowId<LanguageEntity>;
using TextIdOrNone = RowIdOrNone<LanguageEntity>;
template <class Enumeration> using NameOrNone = Cell<form::Name<Enumeration>>;
using NeededText = Cell<form::Needed>;
using RewardCode = Cell<form::Reward>;
using Range = Cell<form::Range>;
template <char separator, int count = 0, char between = '\0'>
using Numbers = Cell<form::Numbers<separator, count, between>>;
using VectorText = Numbers<',', 3>;
using VectorsText = Numbers<',', 3, '|'>;
