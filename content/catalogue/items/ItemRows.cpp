#include "content/catalogue/items/ItemRows.h"

#include <algorithm>
#include <charconv>
#include <fstream>
#include <iterator>
#include <sstream>

#include "engine/object/Log.h"

namespace content {

using namespace engine;

namespace {

std::vector<std::string> CellsOf(const std::string& line) {
    std::vector<std::string> cells(1);
    for (const char letter : line) {
        if (letter == ',') {
            cells.emplace_back();
        } else if (letter != '\r') {
            cells.back() += letter;
        }
    }
    return cells;
}

void ReadTable(const std::filesystem::path& path, std::vector<ItemRow>& rows) {
    std::ifstream file(path);
    std::string line;
    if (!std::getline(file, line)) throw InputError(path.string(), ": cannot be read");
    const std::vector<std::string> columns = CellsOf(line);
    for (int number = 2; std::getline(file, line); ++number) {
        ItemRow& row = rows.emplace_back(ItemRow{Concat(path.filename().string(), ":", number)});
        const std::vector<std::string> cells = CellsOf(line);
        if (cells.size() != columns.size()) throw InputError(row.where, ": ", columns.size(), " cells are expected");
        for (size_t i = 0; i < cells.size(); ++i) row.cells[columns[i]] = cells[i];
    }
}

}  // namespace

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
        for (const std::filesystem::path& table : ItemTables()) ReadTable(table, rows);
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

}  // namespace content
