#include "TranslationFile.h"

#include "CodeLists.h"
#include "platform/Dates.h"
#include "platform/FieldReader.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using platform::Text;
using platform::trimmed;
using platform::upper;

// A last row without a key gives its place to the next one.
template <class Row>
void append(std::vector<Row>& table, std::string Row::*key, Row row) {
    if (!table.empty() && (table.back().*key).empty()) table.pop_back();
    table.push_back(std::move(row));
}

class TranslationReader {
public:
    TranslationReader(std::string content, Text userCode, Text productCode)
        : file(std::move(content)), userCode(userCode), productCode(productCode) {}

    TranslationTables read() {
        for (std::string line = upper(file.peekLine()); !line.empty(); line = upper(file.peekLine()))
            readLine(line);
        return std::move(tables);
    }

private:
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
                file.skipLine();
        }
    }

    void readUser() {
        const auto fields = file.fields(5);
        ownBlock = upper(fields[2]) == productCode && !userCode.empty() &&
                   userCode.find(upper(fields[1])) != Text::npos;
    }

    void readSeries() {
        const auto fields = file.fields(2);
        if (ownBlock) tables.SeriesLine = fields[1];
    }

    void readProduct() {
        const auto fields = file.fields(4);
        category = fields[1];
        if (ownBlock)
            append(tables.ProductTable, &TranslationTables::CategoryRow::Category,
                   {category, fields[2], fields[3]});
    }

    void readWidth() {
        const auto fields = file.fields(6);
        if (!ownBlock) return;
        const TranslationTables::ItemRow row{category,         fields[1],        upper(fields[2]),
                                             upper(fields[3]), upper(fields[4]), upper(fields[5])};
        append(tables.WidthTable, &TranslationTables::ItemRow::Category, row);
        tables.MaxListWidth =
            MaxListValue(tables.MaxListWidth, ExpandCodeList(tables.WidthCodeTable, row.WidthCode));
        tables.MaxListDepth =
            MaxListValue(tables.MaxListDepth, ExpandCodeList(tables.DepthCodeTable, row.DepthCode));
    }

    void readDate() {
        const std::string text = file.fields(4)[3];
        if (const auto date = platform::parseDate(text)) tables.VersionDate = *date;
    }

    void readOption() {
        const auto fields = file.fields(4);
        const std::string name = upper(fields[1]);
        const std::string list = NormalizeSeparators(fields[3]);
        if (name.starts_with("BEAM")) tables.BeamList = "|" + list + "|";
        if (name.starts_with("TAPER")) tables.TaperList = list;
        if (name.starts_with("ROUND")) tables.RoundList = list;
        if (name.starts_with("DEFL")) tables.DeflectionList = list;
    }

    void readDurations() {
        const auto fields = file.fields(4);
        (upper(fields[1]).starts_with("LS") ? tables.LimitStatesList : tables.AllowableStressList) =
            NormalizeSeparators(fields[3]);
    }

    void readKey(std::vector<TranslationTables::KeyValue>& table) {
        const auto fields = file.fields(4);
        append(table, &TranslationTables::KeyValue::Key,
               {upper(NormalizeSeparators(fields[0])), NormalizeSeparators(fields[3])});
    }

    platform::FieldReader file;
    const Text userCode, productCode;
    TranslationTables tables;
    bool ownBlock = false;  // the lines belong to this user's block
    std::string category;   // of the last PRODUCT line
};

}  // namespace

TranslationTables readTranslationFile(std::string content, Text userCode, Text productCode) {
    return TranslationReader(std::move(content), userCode, productCode).read();
}

}  // namespace selvara
