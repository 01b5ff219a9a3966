// Builds one installed file: build_data <file> <source>...
// SQL scripts, run in their order, make a database; a .bin file holds the products of that database, and a
// .DTA file its panel table. Any other source is installed as it is, a .dat file scrambled.
#include <bit>
#include <iostream>

#include "ProductTable.h"
#include "member/products/PropertyFile.h"
#include "member/services/BuildingCodes.h"
#include "member/services/modTools.h"
#include "platform/Database.h"
#include "platform/Error.h"
#include "platform/Files.h"

using namespace platform;

namespace {

void runScript(Database& database, const Path& script) {
    try {
        database.runScript(readFile(script));
    } catch (const Error& error) {
        throw Error(error.number, script.string() + ": " + error.what());
    }
}

// For the scripts; the table goes with the connection.
void listBuildingCodes(Database& database) {
    database.run({"CREATE TEMP TABLE DesignCode (Combinations, Edition, ServiceSnow, ServiceWind)"});
    for (const selvara::BuildingCode& code : selvara::buildingCodes)
        database.run({"INSERT INTO DesignCode VALUES (?, ?, ?, ?)",
                      {code.Combinations(), code.Edition, code.ServiceSnow(), code.ServiceWind()}});
}

void buildDatabase(const Path& file, const std::vector<Path>& scripts) {
    std::filesystem::remove(file);
    Database database = Database::create(file);
    listBuildingCodes(database);
    database.together([&] {
        for (const Path& script : scripts) runScript(database, script);
    });
}

void writeScrambled(const Path& file, std::string content) {
    selvara::ScrambleBuffer(content);
    writeFile(file, content);
}

// Little-endian floats of 32 bits.
std::string panelTableBytes(const Database& database) {
    std::string bytes;
    for (Rows row = database.read({"SELECT Value FROM PanelTable ORDER BY Position"}); row.any();
         row.next()) {
        const auto bits = std::bit_cast<std::uint32_t>(as<float>(row[0]));
        for (const int shift : {0, 8, 16, 24}) bytes += static_cast<char>(bits >> shift);
    }
    return bytes;
}

// The file appears under its name when it is whole.
void build(const Path& file, const std::vector<Path>& sources) {
    const Path unfinished = file.string() + ".new";
    const auto kind = file.extension();
    if (sources.front().extension() != ".sql") {
        const std::string content = readFile(sources.front());
        kind == ".dat" ? writeScrambled(file, content) : writeFile(file, content);
        return;
    }
    buildDatabase(unfinished, sources);
    if (kind == ".bin") {
        const auto products = selvara::readProductTable(Database::open(unfinished));
        writeScrambled(file, selvara::writePropertyFile(products));
    } else if (kind == ".DTA") {
        writeFile(file, panelTableBytes(Database::open(unfinished)));
    } else {
        std::filesystem::rename(unfinished, file);
    }
    std::filesystem::remove(unfinished);
}

}  // namespace

int main(int argc, char** argv) {
    if (argc < 3) {
        std::cerr << "Usage: build_data <file> <source>...\n";
        return 1;
    }
    try {
        build(argv[1], {argv + 2, argv + argc});
    } catch (const std::exception& error) {
        std::cerr << "error: " << error.what() << '\n';  // as compilers do: ./setup shows such lines
        return 1;
    }
}
