// Builds one installed file: build_data <file> <source>...
// SQL scripts, run in their order, make a database, and a .bin file of the products in it. Any other source
// is installed as it is, a .dat file scrambled.
#include <iostream>

#include "Database.h"
#include "Error.h"
#include "ProductTable.h"
#include "PropertyFile.h"
#include "modTools.h"

using namespace platform;

namespace {

void runScript(Database& database, const Path& script) {
    try {
        database.runScript(readFile(script));
    } catch (const Error& error) {
        throw Error(error.number, script.string() + ": " + error.what());
    }
}

void buildDatabase(const Path& file, const std::vector<Path>& scripts) {
    std::filesystem::remove(file);
    Database database = Database::create(file);
    database.together([&] {
        for (const Path& script : scripts) runScript(database, script);
    });
}

void writeScrambled(const Path& file, std::string content) {
    selvara::ScrambleBuffer(content);
    writeFile(file, content);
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
        std::filesystem::remove(unfinished);
    } else {
        std::filesystem::rename(unfinished, file);
    }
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
        std::cerr << error.what() << '\n';
        return 1;
    }
}
