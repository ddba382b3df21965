// The tables of this folder: one row for each item, the single source of its id, name, price, model and picture.
//
// Every table begins with the same columns:
//
//   id       catalogue id, asset key and text key at once
//   class    the item class; trailers have a row too, though nobody owns one
//   name     what the player reads, in English
//   store    where it is sold, and
//   price    for how much: "400 CM"; real money in hundredths. Both are empty for what is only granted
//   recipe   the family of recipes that makes its model; empty: it has none
//   picture  the key of its picture; empty: it has none
//
// Capitalised columns after these are fields of the class's data record. Rows stand in the order of their store.
#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "content/tables/Csv.h"

namespace content {

struct ItemRow : CsvRow {
    /// Empty where the table has no such column.
    const std::string& operator[](std::string_view column) const;
    /// Throws InputError unless the cell is a number.
    float Number(std::string_view column) const;
    /// The words of a cell that holds a list.
    std::vector<std::string> Words(std::string_view column) const;
};

/// The tables in the source tree, and their rows, read at first use. For `bake` and tests.
std::vector<std::filesystem::path> ItemTables();
const std::vector<ItemRow>& ItemRows();
std::vector<ItemRow> ItemRowsOfClass(std::string_view itemClass);

/// These tables, or all, as sources of a recipe that reads no prices: a changed price doesn't bake it again.
std::vector<std::string> ItemSources(std::vector<std::string> tables = {});

}  // namespace content
