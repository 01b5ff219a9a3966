/*
 * Turns the text of an answer into hanger records or into an access token. For hangers, the status
 * is looked at before the first entry; each entry is then read through a table of places and
 * fields, and doubles are dropped last. The type of a field picks the overload of read that
 * converts its value, and a value that does not convert throws, which ends the whole answer. The
 * token takes the same parser but a stricter check, and fails with one error for every cause.
 */
#include "HangerAnswer.h"

#include <algorithm>

#include "HangerErrors.h"
#include "modJSON.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using platform::Error;
using platform::Text;

constexpr const char* unreadable = "The answer of the hanger service cannot be read.";
constexpr int nameCharacters = 25;
constexpr std::size_t hangersPlace = 2, statusPlace = 3;

// ---- Values

template <class Kind>
const Kind& as(const JsonValue& value) {
    if (const Kind* wanted = std::get_if<Kind>(&value)) return *wanted;
    // Null has an error number of its own, and readHangers passes that number on.
    const bool isNull = std::holds_alternative<platform::Null>(value);
    throw Error(isNull ? platform::errInvalidNull : platform::errTypeMismatch, unreadable);
}

// A place of 0 would wrap around in the subtraction below and miss the list. The callers pass
// constants from 1 up.
const JsonValue& item(const JsonValue& list, std::size_t place) {  // from 1
    const JsonList& items = as<JsonList>(list);
    if (place > items.size()) throw Error(platform::errIndex, unreadable);
    return items[place - 1];
}

// A number is taken as its plain text, so a catalog sent as 77 is read as "77". Null, lists and
// the like throw in as.
std::string textOf(const JsonValue& value) {
    const double* number = std::get_if<double>(&value);
    return number ? platform::plain(*number) : as<std::string>(value);
}

void read(const JsonValue& value, std::string& text) {
    text = withoutControlCharacters(textOf(value));
}

// Takes a number in quotes too: "2.5" is read as 2.5.
void read(const JsonValue& value, double& number) {
    const std::string* text = std::get_if<std::string>(&value);
    number = text ? platform::strictNumber(*text) : as<double>(value);
}

void read(const JsonValue& value, std::int32_t& whole) {
    double number = 0;
    read(value, number);
    whole = platform::toInt32(number);
}

// A list of one item throws in the second line; items after the second are ignored.
void read(const JsonValue& list, std::array<std::int32_t, 2>& pair) {
    read(item(list, 1), pair[0]);
    read(item(list, 2), pair[1]);
}

// ---- Hangers

template <auto Field>
void into(const JsonValue& value, CsstHgrOut& hanger) {
    read(value, hanger.*Field);
}

// The template above turns a member pointer into a plain function, so fields of different types
// fit into one table.
struct HangerField {
    std::size_t place;
    void (*read)(const JsonValue&, CsstHgrOut&);
};
// Places 1, 4, 13, 14 and 16 are skipped, whatever they hold. An entry still needs 22 items,
// because item throws for a place beyond the end.
constexpr HangerField hangerFields[] = {
    // clang-format off
    {2,  into<&CsstHgrOut::bSize>     },
    {3,  into<&CsstHgrOut::catalog>   },
    {5,  into<&CsstHgrOut::hNailQty>  },
    {6,  into<&CsstHgrOut::hNailType> },
    {7,  into<&CsstHgrOut::hSize>     },
    {8,  into<&CsstHgrOut::ici>       },
    {9,  into<&CsstHgrOut::jNailQty>  },
    {10, into<&CsstHgrOut::jNailType> },
    {11, into<&CsstHgrOut::Load>      },
    {12, into<&CsstHgrOut::model>     },
    {15, into<&CsstHgrOut::Note>      },
    {17, into<&CsstHgrOut::spec>      },
    {18, into<&CsstHgrOut::tfNailQty> },
    {19, into<&CsstHgrOut::tfNailType>},
    {20, into<&CsstHgrOut::tfSize>    },
    {21, into<&CsstHgrOut::Uplift>    },
    {22, into<&CsstHgrOut::wSize>     },
    // clang-format on
};

CsstHgrOut ReadHangerRecord(const JsonValue& entry) {
    CsstHgrOut hanger;
    for (const HangerField& field : hangerFields) field.read(item(entry, field.place), hanger);
    // The cut comes first, so that a blank left at the end by it is trimmed as well.
    for (std::string* name : {&hanger.model, &hanger.catalog})
        *name = platform::trimmed(platform::cut(*name, nameCharacters));
    if (hanger.needsStiffenersByNote()) hanger.mark();
    // The ID is made of the fields as they stand, so it has to wait until the model is cut and
    // trimmed.
    hanger.ID = HangerRecordID(hanger);
    return hanger;
}

struct Refusal {
    std::int32_t status;
    const char* reason;
};
constexpr Refusal refusals[] = {
    {-1, "output array too small"},
    {-2, "bad load/type"},
    {-3, "bad uplift/type"},
    {-4, "bad header type/size/ply"},
    {-5, "bad joist type/size/ply"},
    {-6, "bad skew/type or combination"},
    {-7, "bad slope/type"},
    {-8, "bad tfoc/tfsl/tfos"},
    {-9, "bad ansi/tpi"},
    {-10, "bad style"},
    {-11, "bad sort"},
    {-12, "bad king post"},
    {-1001, "multi joist load distrib warning"},
};

// Only a status from the table refuses. Others, such as 0 or -13, let the hangers through, while
// -1001 refuses although its reason speaks of a warning.
void ExtractHangersFromAPI(std::int32_t status) {
    const Refusal* known = std::ranges::find(refusals, status, &Refusal::status);
    if (known != std::end(refusals))
        throw Error(errHangerRefused, "(" + std::to_string(status) + ") " + known->reason,
                    "CHangerVAZ.ExtractHangersFromAPI");
}

HangerList hangersOf(const JsonValue& answer) {
    std::int32_t status = 0;
    // The status is the first item of a list in the third place. Read first, it lets a refusal win
    // over entries that could not be read.
    read(item(item(answer, statusPlace), 1), status);
    ExtractHangersFromAPI(status);

    HangerList hangers;
    for (const JsonValue& entry : as<JsonList>(item(answer, hangersPlace)))
        hangers.push_back(ReadHangerRecord(entry));
    return withoutDoubles(std::move(hangers));
}

}  // namespace

HangerList readHangers(Text answer) {
    const JsonResult json = JsonParse(answer);
    // Other faults of the text show up when a place is read: an empty answer ends as a type
    // mismatch. Text after the closing bracket does not matter here.
    if (json.tooDeep) throw Error(errHangerAnswer, unreadable);
    try {
        return hangersOf(json.value);
    } catch (const Error& error) {
        if (error.number == errHangerRefused) throw;
        throw Error(error.number, unreadable);  // a failed conversion would quote the service
    }
}

std::string readToken(Text answer) {
    const JsonResult json = JsonParse(answer);
    const JsonList* items = std::get_if<JsonList>(&json.value);
    // Here the whole text must parse, so a token followed by stray text is refused.
    const bool hasFirst = json.ok() && items && !items->empty();
    const bool isText = hasFirst && (std::holds_alternative<std::string>(items->front()) ||
                                     std::holds_alternative<double>(items->front()));
    std::string token = isText ? textOf(items->front()) : "";
    // The range leaves out blanks and line breaks, which could end a header line early, and bytes
    // beyond ASCII, whether char is signed or not.
    if (token.empty() || std::ranges::any_of(token, [](char sign) { return sign < '!' || sign > '~'; }))
        throw Error(errHangerAnswer, "The hanger service gave no access token.");
    return token;
}

std::string withoutControlCharacters(Text text) {
    std::string kept;
    for (const unsigned char byte : text) {
        // In UTF-8 the controls U+0080 to U+009F are the byte C2 and one from 80 to 9F. The C2 has
        // been kept by the time the second byte shows what it was, so it is taken back: "a", C2,
        // 85, "b" becomes "ab".
        const bool endsWideControl = byte >= 0x80 && byte < 0xA0 && kept.ends_with('\xC2');
        if (endsWideControl)
            kept.pop_back();
        else if (byte >= ' ' && byte != 0x7F)
            kept += static_cast<char>(byte);
    }
    return kept;
}

}  // namespace selvara
