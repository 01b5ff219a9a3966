/*
 * Turns the text of a translation file into the tables for one user. A reader looks at each line,
 * chooses a handler by its first word or letter, and the handler takes the line's fields. Lines
 * with key codes, options and the date count for everyone, while SERIES, PRODUCT and WIDTH lines
 * are kept only below a USER line that fits the user. Codes must be defined before the WIDTH lines
 * that use them, because the largest sizes are worked out as those lines are read. The same pass
 * also collects whom each block is for.
 */
#include "TranslationFile.h"

#include <algorithm>
#include <ranges>

#include "CodeLists.h"
#include "platform/Dates.h"
#include "platform/Error.h"
#include "platform/FieldReader.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using platform::Error;
using platform::Text;
using platform::upper;

// A last row without a key gives its place to the next one.
template <class Row>
void append(std::vector<Row>& table, std::string Row::*key, Row row) {
    // Only the last row is looked at, so a row with an empty key survives only at the end of its
    // table. The pointer to member says which field is the key.
    if (!table.empty() && (table.back().*key).empty()) table.pop_back();
    table.push_back(std::move(row));
}

// Serves for one reading: read() uses up the text and moves the tables out, after which only the
// blocks are of use.
class TranslationReader {
public:
    TranslationReader(std::string content, UserCodes user)
        : file(std::move(content)), user(std::move(user)) {}

    TranslationTables read() {
        // The line is only peeked at here, so each handler must take or skip it, or the loop would
        // meet it again forever.
        for (std::string line = file.peekLine(); !line.empty(); line = file.peekLine()) {
            try {
                // The upper-case copy serves to choose the handler. Fields come from the file in
                // their own case, so a handler raises those that are compared as codes.
                readLine(upper(line));
            } catch (const Error& error) {
                // The error keeps its number and gains the line as it was written.
                throw Error(error.number, "The line \"" + line + "\" cannot be used. " + error.what());
            }
        }
        return std::move(tables);
    }

    std::vector<UserCodes> blocks;  // whom each one is for

private:
    // The whole words must be tested before the single letters: SERIES, PRODUCT and WIDTH would
    // otherwise be taken for key lines of S, P and W. The line is not empty, as front() requires,
    // because read() stops at an empty one.
    void readLine(Text line) {
        if (line.starts_with("USER")) return readUser();
        if (line.starts_with("SERIES")) return readSeries();
        if (line.starts_with("PRODUCT")) return readProduct();
        if (line.starts_with("WIDTH")) return readWidth();
        switch (line.front()) {
            case '0':
                return readDate();
            case 'M':
                return readOption();
            case 'L':
                return readDurations();
            case 'S':
                return readKey(tables.SeriesCodeTable);
            case 'P':
                return readKey(tables.ProductCodeTable);
            case 'W':
                return readKey(tables.WidthCodeTable);
            case 'D':
                return readKey(tables.DepthCodeTable);
            case 'E':
                return readKey(tables.KeyTableE);
            case 'G':
                return readKey(tables.KeyTableG);
            default:
                // Unknown lines are passed over without an error, whatever they hold.
                file.skipLine();
        }
    }

    // A line may end with empty fields, as a spreadsheet writes them.
    std::vector<std::string> fieldsOfLine(std::size_t count) {
        // Too few fields are an error, and so are surplus ones with content. With a count of 4,
        // "W1,,,7,," passes and "W1,,,7,x" does not. Handlers can therefore index up to the count
        // without a check.
        const std::vector<std::string> all = file.lineFields();
        const auto isEmpty = [](const std::string& field) { return field.empty(); };
        if (all.size() < count || !std::ranges::all_of(all | std::views::drop(count), isEmpty))
            throw Error(platform::errTypeMismatch, "It needs " + std::to_string(count) + " fields, and has " +
                                                       std::to_string(all.size()) + ".");
        return all;
    }

    // Every block is recorded, whether it fits or not. The flag then holds for all lines up to the
    // next USER line; lines before the first one belong to nobody.
    void readUser() {
        const auto fields = fieldsOfLine(5);
        blocks.push_back({upper(fields[1]), upper(fields[2])});
        ownBlock = isFor(blocks.back(), user);
    }

    void readSeries() {
        const auto fields = fieldsOfLine(2);
        // A later SERIES line for the same user replaces the earlier one.
        if (ownBlock) tables.SeriesLine = upper(fields[1]);
    }

    void readProduct() {
        const auto fields = fieldsOfLine(4);
        // Kept for the WIDTH lines that follow, which do not name their category themselves.
        category = fields[1];
        if (ownBlock)
            append(tables.ProductTable, &TranslationTables::CategoryRow::Category,
                   {category, upper(fields[2]), fields[3]});
    }

    void readWidth() {
        const auto fields = fieldsOfLine(6);
        if (!ownBlock) return;
        const TranslationTables::ItemRow row{category,         fields[1],        upper(fields[2]),
                                             upper(fields[3]), upper(fields[4]), upper(fields[5])};
        append(tables.WidthTable, &TranslationTables::ItemRow::Category, row);
        // The maxima grow over all WIDTH lines of the user. With W0 as 1.75 and 3.5 and W1 as 7,
        // the code W0+W1 raises the width to 7. A key line further down the file would come too
        // late to count.
        tables.MaxListWidth =
            MaxListValue(tables.MaxListWidth, ExpandCodeList(tables.WidthCodeTable, row.WidthCode));
        tables.MaxListDepth =
            MaxListValue(tables.MaxListDepth, ExpandCodeList(tables.DepthCodeTable, row.DepthCode));
    }

    void readDate() {
        const std::string text = fieldsOfLine(4)[3];
        // A text that is no date leaves the version date as it was.
        if (const auto date = platform::parseDate(text)) tables.VersionDate = *date;
    }

    void readOption() {
        const auto fields = fieldsOfLine(4);
        const std::string name = upper(fields[1]);
        const std::string list = NormalizeSeparators(fields[3]);
        // The bars at both ends let a whole entry be matched together with its separators, as
        // |SS..| in |ZQ..|SS..|. An unknown option name is read and has no effect.
        if (name.starts_with("BEAM")) tables.BeamList = "|" + list + "|";
        if (name.starts_with("TAPER")) tables.TaperList = list;
        if (name.starts_with("ROUND")) tables.RoundList = list;
        if (name.starts_with("DEFL")) tables.DeflectionList = list;
    }

    // A name that starts with LS fills the limit states list; any other fills the one for
    // allowable stress.
    void readDurations() {
        const auto fields = fieldsOfLine(4);
        (upper(fields[1]).starts_with("LS") ? tables.LimitStatesList : tables.AllowableStressList) =
            NormalizeSeparators(fields[3]);
    }

    // Keys are raised to upper case, so that s0 in the file is found as S0; values keep their
    // case. The two middle fields are not used.
    void readKey(std::vector<TranslationTables::KeyValue>& table) {
        const auto fields = fieldsOfLine(4);
        append(table, &TranslationTables::KeyValue::Key,
               {upper(NormalizeSeparators(fields[0])), NormalizeSeparators(fields[3])});
    }

    platform::FieldReader file;
    const UserCodes user;
    TranslationTables tables;
    bool ownBlock = false;  // the lines belong to this user's block
    std::string category;   // of the last PRODUCT line
};

}  // namespace

// The product code must match exactly, while the block's user code need only occur within the
// user's: ENGR fits NWENGR. A user without a code gets no block.
bool isFor(const UserCodes& block, const UserCodes& user) {
    return block.ProductCode == user.ProductCode && !user.UserCode.empty() &&
           platform::contains(user.UserCode, block.UserCode);
}

std::vector<UserCodes> readBlocks(std::string content) {
    // The empty user fits no block, so the tables stay without block rows and only the list of
    // blocks is filled. A faulty line still raises an error.
    TranslationReader reader(std::move(content), {});
    reader.read();
    return reader.blocks;
}

TranslationTables readTranslationFile(std::string content, const UserCodes& user) {
    return TranslationReader(std::move(content), user).read();
}

}  // namespace selvara
