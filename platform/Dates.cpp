// Writing and reading dates.
#include "Dates.h"

#include <chrono>
#include <cmath>
#include <vector>

#include "Error.h"
#include "Numbers.h"
#include "Texts.h"

namespace platform {
namespace {

using namespace std::chrono;

// Day numbers count from here: 0 is 30 December 1899, 2 is 1 January 1900, and earlier dates are
// negative.
constexpr sys_days dayZero = 1899y / December / 30;
constexpr int secondsOfDay = 86400;

constexpr Text months[] = {"January", "February", "March",     "April",   "May",      "June",
                           "July",    "August",   "September", "October", "November", "December"};

bool isLetter(char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
}

// ---- Writing

struct Moment {
    int year, month, day, hour, minute, second;
};

// The time is rounded to whole seconds before it is split, so a value just short of midnight moves
// to the next day instead of showing 60 seconds. Days are floored, not truncated, to keep the
// clock part from going negative: -0.25 becomes 29 December 1899, 18:00.
Moment momentOf(Date date) {
    constexpr double yearTenThousand = 2958466;
    // Written as a negated comparison so that NaN, for which every comparison is false, throws as
    // well.
    if (!(std::abs(date.days) < yearTenThousand)) throw Error(errOverflow, "Overflow");
    const auto time = dayZero + seconds(std::llround(date.days * secondsOfDay));
    const sys_days day = floor<days>(time);
    const year_month_day calendar = day;
    const hh_mm_ss clock(time - day);
    return {int(calendar.year()),       int(unsigned(calendar.month())), int(unsigned(calendar.day())),
            int(clock.hours().count()), int(clock.minutes().count()),    int(clock.seconds().count())};
}

// What a run of equal signs in a mask stands for. `unit` is the sign in lower case, with "n" for minutes.
std::string part(const Moment& moment, char unit, Text run, bool twelveHours) {
    const std::size_t length = run.size();
    const auto number = [length](int value) { return length == 1 ? plain(value) : format(value, "00"); };
    switch (unit) {
        case 'y':
            return length > 2 ? plain(moment.year) : format(moment.year % 100, "00");
        case 'm':
            if (length < 3) return number(moment.month);
            return std::string(months[moment.month - 1].substr(0, length == 3 ? 3 : Text::npos));
        case 'd':
            return number(moment.day);
        case 'h':
            // Maps 0 to 12, 12 to 12 and 13 to 1.
            return number(twelveHours ? (moment.hour + 11) % 12 + 1 : moment.hour);
        case 'n':
            return number(moment.minute);
        case 's':
            return number(moment.second);
        default:
            return std::string(run);
    }
}

// ---- Reading

// A number or a word of a date, with the sign that follows it.
struct Field {
    std::string word;
    int number = -1;  // a month's name has the month's number
    bool isName = false;
    char next = ' ';
};

// Accepts a name cut to three letters or more, so "Sept" gives 9. Three letters already tell all
// twelve apart, so the first match is the only one.
int monthNamed(Text word) {
    for (int month = 0; month < 12; ++month) {
        const Text name = months[month];
        if (word.size() >= 3 && sameText(word, name.substr(0, word.size()))) return month + 1;
    }
    return -1;
}

// There are no fields when the text holds anything that no date has.
std::vector<Field> fieldsOf(Text text) {
    std::vector<Field> fields;
    std::size_t at = 0;
    while (at < text.size()) {
        const auto same = isDigit(text[at]) ? isDigit : isLetter;
        const std::size_t begin = at;
        while (at < text.size() && same(text[at])) ++at;
        // A sign that is neither digit nor letter leaves the run empty. Nine digits always fit an
        // int, which keeps std::stoi from throwing, and nine letters are enough for "September".
        if (at == begin || at - begin > 9) return {};
        Field field{std::string(text.substr(begin, at - begin))};
        field.isName = same == isLetter;
        // A word that names no month, such as "PM", stays in the list with -1; secondsIn looks at
        // its text later.
        field.number = field.isName ? monthNamed(field.word) : std::stoi(field.word);
        while (at < text.size() && text[at] == ' ') ++at;
        // Takes one separator at most; a second one starts the next round and empties the result.
        if (at < text.size() && Text("/-:,").find(text[at]) != Text::npos) field.next = text[at++];
        while (at < text.size() && text[at] == ' ') ++at;
        fields.push_back(std::move(field));
    }
    return fields;
}

// Three fields: a year of four digits stands first, else last; a month's name tells itself, else month before
// day.
std::optional<int> dayOf(const Field* fields) {
    const bool yearFirst = fields[0].word.size() == 4 && !fields[0].isName;
    const Field& yearField = fields[yearFirst ? 0 : 2];
    const Field* month = &fields[yearFirst ? 1 : 0];
    const Field* day = &fields[yearFirst ? 2 : 1];
    // Turns "5 March 2024" into month before day. If both are names, the day is still a name after
    // the swap and the next line refuses it.
    if (day->isName) std::swap(month, day);
    if (day->isName || yearField.isName || month->number < 1) return {};

    const bool shortYear = yearField.word.size() <= 2;
    // Years of one or two digits fall in 1930 to 2029: 29 gives 2029, 30 gives 1930.
    const int century = !shortYear ? 0 : yearField.number < 30 ? 2000 : 1900;
    const year_month_day date = year(century + yearField.number) / month->number / day->number;
    // Refuses days the calendar lacks, such as 30 February. The year is tested as the number read,
    // since std::chrono::year can't hold every int.
    if (!date.ok() || yearField.number > 9999) return {};
    return (sys_days(date) - dayZero).count();
}

// Hours, minutes, perhaps seconds, and AM or PM.
std::optional<int> secondsIn(const Field* field, const Field* end) {
    int parts[3] = {0, 0, 0};
    int count = 0;
    for (; field != end && !field->isName && count < 3; ++field) {
        if (count > 0 && field[-1].next != ':') return {};
        parts[count++] = field->number;
    }
    // What is left must be AM or PM with an hour from 1 to 12: 12 AM gives 0, 12 PM gives 12. With
    // it an hour may stand alone, as in "5 PM"; without it minutes are required.
    if (field != end) {
        const bool afternoon = sameText(field->word, "PM");
        if ((!afternoon && !sameText(field->word, "AM")) || parts[0] < 1 || parts[0] > 12) return {};
        parts[0] = parts[0] % 12 + (afternoon ? 12 : 0);
        ++field;
    } else if (count < 2) {
        return {};
    }
    if (field != end || parts[0] > 23 || parts[1] > 59 || parts[2] > 59) return {};
    return (parts[0] * 60 + parts[1]) * 60 + parts[2];
}

}  // namespace

std::string format(Date date, Text mask) {
    const Moment moment = momentOf(date);
    // Looked up before the loop because the hour is usually written before the marker is reached.
    const bool twelveHours = findText(mask, "AMPM") != Text::npos;
    std::string text;
    char last = ' ';  // the unit written last
    while (!mask.empty()) {
        // Must come before the runs are read, or the M would be written as a month.
        if (sameText(mask.substr(0, 4), "AMPM")) {
            text += moment.hour < 12 ? "AM" : "PM";
            mask.remove_prefix(4);
            continue;
        }
        const Text run = mask.substr(0, mask.find_first_not_of(mask[0]));
        char unit = lower(run)[0];
        // An "m" means minutes when the last unit was the hour. Separators don't change `last`, so
        // "hh:mm" works, and an "m" after the minutes is a month again.
        if (unit == 'm' && last == 'h') unit = 'n';
        if (Text("ymdhns").find(unit) != Text::npos) last = unit;
        text += part(moment, unit, run, twelveHours);
        mask.remove_prefix(run.size());
    }
    return text;
}

std::optional<Date> parseDate(Text text) {
    const std::vector<Field> fields = fieldsOf(trimmed(text));
    const Field *field = fields.data(), *end = field + fields.size();
    Date date;
    // A colon after the first field marks a time alone, so "10:30:15" isn't read as a date. Empty
    // text has no fields and fails in secondsIn.
    if (fields.size() >= 3 && fields[0].next != ':') {
        const std::optional<int> day = dayOf(field);
        if (!day) return {};
        date.days = *day;
        field += 3;
        if (field == end) return date;
    }
    const std::optional<int> seconds = secondsIn(field, end);
    if (!seconds) return {};
    // Adds the time as a fraction of a day, 12:00 being 0.5. This also holds before day zero: -1
    // with 18:00 gives -0.25, which momentOf reads back.
    date.days += static_cast<double>(*seconds) / secondsOfDay;
    return date;
}

}  // namespace platform
