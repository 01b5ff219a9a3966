/*
 * Reads a text file with fixed columns and designs one member after the other. Each line goes to
 * readRecord(), where progress.next tells whether it is a header, the supports or one of the rest.
 * A header creates a new member and says how many lines of point loads, partial loads and skipped
 * records follow, and these counts run down to 0 in that order. Lines for holes are not counted,
 * so a member is designed only when the next header is due or the file ends.
 */
#include "clsExternal.h"

#include <cmath>

#include "platform/FileRequest.h"
#include "platform/Host.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using platform::Path;
using platform::Text;

constexpr int mostSupports = 6, supportColumns = 6;
constexpr std::size_t longestLog = 16382;  // bytes
constexpr float usualLiveLoad = 40, usualDeadLoad = 10;

// The lines of the file. One that names the project gives way to the next, whatever that holds.
std::vector<std::string> linesOf(const Path& file) {
    std::vector<std::string> all =
        platform::split(platform::replaceAll(platform::readFile(file), "\r", ""), "\n");
    // A file that ends with a line break leaves an empty last element after the split.
    if (!all.empty() && all.back().empty()) all.pop_back();
    std::vector<std::string> lines;
    for (std::size_t i = 0; i < all.size(); ++i) {
        if (platform::findText(all[i], "PROJECT NAME:") != Text::npos) ++i;
        // When the line with the project name is the last one, i is now past the end and there is
        // nothing to add.
        if (i < all.size()) lines.push_back(all[i]);
    }
    return lines;
}

}  // namespace

class clsExternal::Record {
public:
    // Short lines are filled with blanks and long ones cut at column 80. Without this, substr()
    // would throw for columns that a short line lacks.
    explicit Record(std::string text) : line(std::move(text)) { line.resize(columns, ' '); }

    // Columns count from 1, and blanks within them don't count.
    std::string word(int first, int last) const {
        // word(9, 12) becomes substr(8, 4).
        return platform::replaceAll(line.substr(first - 1, last - first + 1), " ", "");
    }
    float number(int first, int last) const {
        return platform::as<float>(platform::leadingNumber(word(first, last)));
    }
    int count(int first, int last) const { return platform::toInt16(number(first, last)); }
    // 115 in the file gives 1.15.
    float factor(int first, int last) const { return number(first, last) / 100; }  // of a percentage

    bool isBlank() const { return word(1, columns).empty(); }
    bool isHole() const { return line[0] == '~'; }

private:
    static constexpr int columns = 80;
    std::string line;
};

void clsExternal::TestImport() {
    // The old log is removed first, so that one found afterwards comes from this import. The error
    // code keeps a log that doesn't exist from throwing.
    const Path log = services.host.folder(platform::Folder::program) / "IMPORT.LOG";
    std::error_code missing;
    std::filesystem::remove(log, missing);

    const Path file = chooseFile();
    if (file.empty()) return;
    readFile(file);

    // For a missing file, file_size() returns the largest value of its type, which is above the
    // limit, so no box appears.
    if (std::filesystem::file_size(log, missing) <= longestLog)
        services.host.ask(platform::readFile(log), platform::boxOK, "Import Errors");
}

Path clsExternal::chooseFile() const {
    const platform::FileRequest request{.title = "Open Input File",
                                        .folder = services.host.setting("IMPORT"),
                                        .filter = "Quorbex Import Files (*.D?\?)|*.D??"};
    // Asks again until the answer is an existing file or empty, which ends the import.
    while (true) {
        const Path file = platform::trimmed(services.host.chooseFile(request).string());
        if (file.empty() || std::filesystem::is_regular_file(file)) return file;
    }
}

void clsExternal::readFile(const Path& file) {
    const platform::Hourglass waiting(services.host);
    // An earlier import may have ended with an error in the middle of a member.
    progress = {};
    for (const std::string& line : linesOf(file)) {
        const Record record(line);
        // A hole line where a header is due still belongs to the member just read.
        if (record.isHole()) progress.next = Progress::rest;
        // Before the first header isAccepted is false, so nothing is designed while there is no
        // member yet.
        if (progress.next == Progress::header) designIfAccepted();
        // Blank lines are passed over and don't use up any of the counts.
        if (!record.isBlank()) readRecord(record);
    }
    // No header follows the last member to set off its design.
    designIfAccepted();
}

void clsExternal::readRecord(const Record& record) {
    if (progress.next == Progress::header) {
        ReadHeaderRecord(record);
        progress.next = Progress::supports;
        return;
    }
    progress.next == Progress::supports ? ReadSupportRecord(record) : readRest(record);
    // With two point loads and one partial load, three more lines are read before a header is due
    // again. A count that is negative in the file means none.
    const bool isComplete = progress.pointLoads <= 0 && progress.partialLoads <= 0 && progress.skipped <= 0;
    progress.next = isComplete ? Progress::header : Progress::rest;
}

// The lines of a refused member are counted down as well, though not used. Otherwise its loads
// would be taken for the next header.
void clsExternal::readRest(const Record& record) {
    if (progress.pointLoads > 0) {
        --progress.pointLoads;
        if (progress.isAccepted) ReadPointLoadRecord(record);
    } else if (progress.partialLoads > 0) {
        --progress.partialLoads;
        if (progress.isAccepted) ReadPartialLoadRecord(record);
    } else if (progress.skipped > 0) {
        --progress.skipped;
    } else if (record.isHole() && progress.isAccepted && !progress.isBeam) {
        ReadHoleRecord(record);
    }
}

void clsExternal::ReadHeaderRecord(const Record& record) {
    // This destroys the former member, so a pointer from lastMember() is valid only until the next
    // header.
    member = std::make_unique<clsArdeno>(services, properties);
    input().Label(record.word(9, 12));
    // Replaces the whole state, which also sets isAccepted to false until the supports are
    // checked.
    progress = {.pointLoads = record.count(37, 40),
                .partialLoads = record.count(41, 44),
                .skipped = record.count(45, 48),
                .supportCount = record.count(33, 36),
                .overallLength = record.number(15, 23),
                .isBeam = record.word(13, 13) == "1"};
    progress.isAccepted = progress.supportCount >= 1 && progress.supportCount <= mostSupports;
    if (!progress.isAccepted) return;

    const float slope = std::abs(record.number(24, 32));
    input().TypeUse(typeUseOf({.Floor = slope == 0, .Beam = progress.isBeam}));
    // The file names no product: the first series of its kind is searched.
    const platform::Grid series = member->OutputData().Design().PickList(seriesList);
    // When the list is empty, the category stays as it is.
    if (!series.empty()) input().Category(platform::textOf(series.back().front()));
    if (progress.isBeam) input().Tributary(1);  // its loads are for each foot of it, and take no width
    input().Slope(slope);

    const float live = record.number(49, 56), dead = record.number(57, 64);
    // The usual loads of 40 and 10 apply only when both are 0. With a dead load of 12 alone, the
    // live load stays 0.
    if (live == 0 && dead == 0)
        return appendUniformLoad(usualLiveLoad, usualDeadLoad, 0, progress.overallLength, 1);
    appendUniformLoad(live, dead, 0, progress.overallLength, record.factor(65, 72));
}

void clsExternal::ReadSupportRecord(const Record& record) {
    if (!progress.isAccepted) return;
    // Support 2 stands in columns 7 to 12.
    const auto place = [&](int support) {
        return record.number(supportColumns * (support - 1) + 1, supportColumns * support);
    };
    input().OHLeft(place(1));
    // Supports at 1.5, 13.5 and 25.5 with a length of 27 give a left overhang of 1.5, two spans of
    // 12 and a right overhang of 1.5. A place lower than the one before ends the spans, and six
    // supports give five at most.
    for (int span = 1; span < mostSupports && place(span + 1) >= place(span); ++span)
        input().Span(span, platform::roundEven(place(span + 1) - place(span), 4));
    // supportCount is 1 to 6 here because refused members have returned above. With 0 the columns
    // would lie before the line and substr() would throw.
    input().OHRight(platform::roundEven(progress.overallLength - place(progress.supportCount), 4));
}

void clsExternal::ReadPointLoadRecord(const Record& record) {
    input().AppendLoad({.TypeCode = "P",
                        .StartingLL = record.number(10, 21),
                        .StartingDL = record.number(22, 33),
                        .StartLocation = record.number(1, 9),
                        .UseOC = !progress.isBeam},
                       record.factor(34, 42));
}

void clsExternal::ReadPartialLoadRecord(const Record& record) {
    appendUniformLoad(record.number(19, 30), record.number(31, 42), record.number(1, 9),
                      record.number(10, 18), record.factor(43, 51));
}

void clsExternal::appendUniformLoad(float live, float dead, float start, float end, float duration) {
    // The same values at both ends make the load uniform between start and end.
    input().AppendLoad({.StartingLL = live,
                        .EndingLL = live,
                        .StartingDL = dead,
                        .EndingDL = dead,
                        .StartLocation = start,
                        .EndLocation = end,
                        .UseOC = !progress.isBeam},
                       duration);
}

void clsExternal::ReadHoleRecord(const Record& record) {
    // Column 1 holds the mark of a hole line. Any word other than exactly "Round" makes the hole
    // rectangular.
    const bool isRound = record.word(2, 12) == "Round";
    input().AppendHole({.Shape = isRound ? roundHole : rectangularHole,
                        .Height = record.number(13, 19),
                        .Width = isRound ? 0 : record.number(20, 26),
                        .Location = record.number(27, 38)});
}

void clsExternal::designIfAccepted() {
    // The check also guards input(), which needs a member.
    if (progress.isAccepted) input().DoDesign();
}

}  // namespace selvara
