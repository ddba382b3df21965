/*
 * Gives the backend's tests their options and two ways to look into the SQLite file of stored
 * players: a text dump for comparing before with after, and a list of broken rules. Both open the
 * file by path through a Database of their own, so they judge what has been written to it. Each
 * audit query selects offending rows, so a query without a result means that its rule holds. The
 * fixture's helpers take the other way and ask through the scripted player.
 */
#include "tests/server/Setting.h"

#include "content/catalogue/Catalogue.h"

namespace server {
namespace {

/// Each query gives the rows that break a rule.
constexpr std::pair<const char*, const char*> Audits[] = {
    {"a balance differs from its ledger",
     "SELECT player || code FROM (SELECT player, code, amount FROM ledger UNION ALL SELECT player, code, -amount FROM "
     "balance)"
     " GROUP BY player, code HAVING sum(amount) != 0"},
    {"a balance is out of range", "SELECT player FROM balance WHERE amount NOT BETWEEN 0 AND 2000000000"},
    {"a link leads to nothing",
     "SELECT item.instance || key FROM item, json_each(custom_data) WHERE value GLOB 'i[0-9]*' AND NOT EXISTS"
     " (SELECT 1 FROM item AS other WHERE other.player = item.player AND other.instance = value)"},
    {"a profile names what isn't owned",
     "SELECT player || field.key FROM data, json_each(text) AS field WHERE data.key = 'GeneralProfile'"
     " AND value GLOB 'i[0-9]*' AND field.key GLOB '*Id'"
     " AND NOT EXISTS (SELECT 1 FROM item WHERE item.player = data.player AND instance = value)"},
    {"a truck lacks a default part",
     "SELECT instance FROM item WHERE class = 'Truck'"
     " AND (SELECT count(*) FROM json_each(custom_data) WHERE value GLOB 'i[0-9]*') < 11"},
    {"a truck has two drivers",
     "SELECT custom_data ->> 'Truck' AS truck FROM item WHERE class = 'CompanyDriver' AND truck != ''"
     " GROUP BY truck HAVING count(*) > 1"},
    {"a driver's truck stands elsewhere",
     "SELECT driver.instance FROM item AS driver JOIN item AS truck ON truck.instance = driver.custom_data ->> 'Truck'"
     " WHERE driver.class = 'CompanyDriver' AND truck.custom_data ->> 'Office' != driver.custom_data ->> 'Office'"},
    {"an office is over its level",
     "SELECT office.instance FROM item AS office JOIN item AS held ON held.custom_data ->> 'Office' = office.instance"
     " GROUP BY office.instance, held.class HAVING count(*) > CAST(office.custom_data ->> 'Level' AS INTEGER)"},
};

}  // namespace

// The content is baked on the first call and kept for the whole run, since many tests build
// servers. The clock stands still at TestStart, so a test's results depend on its calls and its
// seed, not on the hour it runs.
Options TestOptions(std::string databasePath, uint64_t seed) {
    static const std::string baked = content::BakedBackendContent();
    return {.content = baked, .databasePath = std::move(databasePath), .clock = [] { return TestStart; }, .seed = seed};
}

std::string Dump(const std::string& databasePath) {
    Database database(databasePath);
    std::string dump;
    for (Cursor table = database.Query("SELECT name FROM sqlite_schema WHERE type = 'table'"); table.Next();) {
        // The cursor is read by column index, so the table's width is asked for first.
        const int columns = int(database.Number("SELECT count(*) FROM pragma_table_info(?)", table.Text(0)));
        // SQL can't bind a table name as a parameter, hence the concatenation; the name comes from
        // the schema itself.
        for (Cursor row = database.Query(Concat("SELECT * FROM ", table.Text(0))); row.Next(); dump += '\n')
            for (int column = 0; column < columns; ++column) dump += Concat(row.Text(column), "|");
    }
    return dump;
}

std::vector<std::string> Audit(const std::string& databasePath) {
    Database database(databasePath);
    std::vector<std::string> findings;
    // A rule adds at most one finding, with one offending value as its example, however many rows
    // break it.
    for (const auto& [complaint, query] : Audits)
        if (const auto row = database.Text(query)) findings.push_back(Concat(complaint, ": ", *row));
    return findings;
}

std::string BackendTest::IdOf(std::string_view itemId) {
    // If several instances share the item id, the first in the reply's order wins.
    for (const wire::ItemInstance& item : player.Call<wire::ItemsReply>("GetInventory").Items)
        if (item.ItemId == itemId) return item.ItemInstanceId;
    return "";
}

// Without a truck, at() throws and the test fails here instead of reading past the end.
InventoryTruckData BackendTest::Truck() { return InventoryTruckData(player.Items("Truck").at(0).CustomData); }

}  // namespace server
