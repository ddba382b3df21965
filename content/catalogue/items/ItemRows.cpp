#include "content/catalogue/items/ItemRows.h"

#include <algorithm>
#include <charconv>
#include <iterator>
#include <sstream>

#include "engine/object/Log.h"

namespace content {

using namespace engine;

const std::string& ItemRow::operator[](std::string_view column) const {
    static const std::string empty;
    const auto cell = cells.find(column);
    return cell == cells.end() ? empty : cell->second;
}

float ItemRow::Number(std::string_view column) const {
    const std::string& text = (*this)[column];
    float number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size())
        throw InputError(where, ": ", column, " is no number");
    return number;
}

std::vector<std::string> ItemRow::Words(std::string_view column) const {
    std::istringstream words((*this)[column]);
    return {std::istream_iterator<std::string>(words), {}};
}

namespace {

/// Drivers of the company use the same models, all at one price.
ItemRow CompanyTruckOf(const ItemRow& truck) {
    ItemRow row{{truck.where}};
    row.cells = {{"id", truck["id"] + "_company"}, {"class", "CompanyTruck"}, {"name", truck["name"]},
                 {"store", "store_company_truck"}, {"price", "1500 CM"},      {"picture", truck["picture"]}};
    return row;
}

}  // namespace

std::vector<std::filesystem::path> ItemTables() {
    std::vector<std::filesystem::path> tables;
    for (const auto& entry : std::filesystem::directory_iterator(ITEM_TABLES_FOLDER))
        if (entry.path().extension() == ".csv") tables.push_back(entry.path());
    std::ranges::sort(tables);
    return tables;
}

const std::vector<ItemRow>& ItemRows() {
    static const std::vector<ItemRow> all = [] {
        std::vector<ItemRow> rows;
        for (const std::filesystem::path& table : ItemTables())
            for (CsvRow& row : ReadCsv(table)) rows.push_back({std::move(row)});
        for (size_t i = 0, told = rows.size(); i < told; ++i)
            if (rows[i]["recipe"] == "truck") rows.push_back(CompanyTruckOf(rows[i]));
        return rows;
    }();
    return all;
}

std::vector<ItemRow> ItemRowsOfClass(std::string_view itemClass) {
    std::vector<ItemRow> rows;
    std::ranges::copy_if(ItemRows(), back_inserter(rows),
                         [&](const ItemRow& row) { return row["class"] == itemClass; });
    return rows;
}

std::vector<std::string> ItemSources(std::vector<std::string> tables) {
    if (tables.empty())
        for (const std::filesystem::path& table : ItemTables()) tables.push_back(table.filename());
    for (std::string& table : tables) table = Concat("content/catalogue/items/", table, " - price");
    return tables;
}

}  // namespace content
