// Reads the tables of content/: a line of column names, then a row a line. Quotes keep commas inside a cell.
#pragma once

#include <filesystem>
#include <fstream>
#include <map>
#include <string>
#include <vector>

#include "engine/object/Log.h"

namespace content {

struct CsvRow {
    std::string where;  // "trucks.csv:7"
    std::map<std::string, std::string, std::less<>> cells;
};

inline std::vector<std::string> CsvCellsOf(const std::string& line) {
    std::vector<std::string> cells(1);
    bool quoted = false;
    for (const char letter : line) {
        if (letter == '"') {
            quoted = !quoted;
        } else if (letter == ',' && !quoted) {
            cells.emplace_back();
        } else if (letter != '\r') {
            cells.back() += letter;
        }
    }
    return cells;
}

/// Throws InputError for a file that is missing, and for a row with too few or too many cells.
inline std::vector<CsvRow> ReadCsv(const std::filesystem::path& path) {
    std::ifstream file(path);
    std::string line;
    if (!std::getline(file, line)) throw engine::InputError(path.string(), ": cannot be read");
    const std::vector<std::string> columns = CsvCellsOf(line);
    std::vector<CsvRow> rows;
    for (int number = 2; std::getline(file, line); ++number) {
        CsvRow& row = rows.emplace_back(CsvRow{engine::Concat(path.filename().string(), ":", number)});
        const std::vector<std::string> cells = CsvCellsOf(line);
        if (cells.size() != columns.size())
            throw engine::InputError(row.where, ": ", columns.size(), " cells are expected");
        for (size_t i = 0; i < cells.size(); ++i) row.cells[columns[i]] = cells[i];
    }
    return rows;
}

}  // namespace content
