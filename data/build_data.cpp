// Builds one installed file: build_data <file> <source>...
// SQL scripts, run in their order, make a database; any other source is installed as it is.
#include <iostream>

#include "Database.h"
#include "Error.h"

using namespace platform;

namespace {

void runScript(Database& database, const Path& script) {
    try {
        database.runScript(readFile(script));
    } catch (const Error& error) {
        throw Error(error.number, script.string() + ": " + error.what());
    }
}

// The file appears under its name when it is whole.
void buildDatabase(const Path& file, const std::vector<Path>& scripts) {
    const Path unfinished = file.string() + ".new";
    std::filesystem::remove(unfinished);
    try {
        Database database = Database::create(unfinished);
        database.together([&] {
            for (const Path& script : scripts) runScript(database, script);
        });
        database.close();
        std::filesystem::rename(unfinished, file);
    } catch (...) {
        std::filesystem::remove(unfinished);
        throw;
    }
}

}  // namespace

int main(int argc, char** argv) {
    if (argc < 3) {
        std::cerr << "Usage: build_data <file> <source>...\n";
        return 1;
    }
    const Path file = argv[1];
    const std::vector<Path> sources(argv + 2, argv + argc);
    try {
        if (sources.front().extension() == ".sql")
            buildDatabase(file, sources);
        else
            writeFile(file, readFile(sources.front()));
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}
