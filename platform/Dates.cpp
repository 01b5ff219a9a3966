// Writing and reading dates.
#include "Dates.h"

#include <chrono>
#include <cmath>
#include <vector>

#include "Numbers.h"
#include "Texts.h"

namespace platform {
namespace {

using namespace std::chrono;

constexpr sys_days dayZero = 1899y / December / 30;
constexpr int secondsOfDay = 86400;

constexpr Text months[] = {"January", "February", "March",     "April",   "May",      "June",
                           "July",    "August",   "September", "October", "November", "December"};

std::string twoDigits(int number) {
    return format(number, "00");
}

bool isLetter(char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
}
bool isDigit(char c) {
    return c >= '0' && c <= '9';
}

// A number or a word of a date, with the sign that follows it.
struct Field {
    std::string word;
    int number = -1;  // a month's name has the month's number
    bool isName = false;
    char next = ' ';
};

int monthNamed(Text word) {
    for (int month = 0; month < 12; ++month) {
        const Text name = months[month];
        if (word.size() >= 3 && sameText(word, name.substr(0, word.size()))) return month + 1;
    }
    return -1;
}

// Empty when the text holds anything that no date has.
std::vector<Field> fieldsOf(Text text) {
    std::vector<Field> fields;
    std::size_t at = 0;
    while (at < text.size()) {
        const auto same = isDigit(text[at]) ? isDigit : isLetter;
        const std::size_t begin = at;
        while (at < text.size() && same(text[at])) ++at;
        if (at == begin || at - begin > 9) return {};
        Field field{std::string(text.substr(begin, at - begin))};
        field.isName = same == isLetter;
        field.number = field.isName ? monthNamed(field.word) : std::stoi(field.word);
        while (at < text.size() && text[at] == ' ') ++at;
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
    if (day->isName) std::swap(month, day);
    if (day->isName || yearField.isName || month->number < 1) return {};

    const bool shortYear = yearField.word.size() <= 2;
    const int century = !shortYear ? 0 : yearField.number < 30 ? 2000 : 1900;
    const year_month_day date = year(century + yearField.number) / month->number / day->number;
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
    const double seconds = std::round(date.days * secondsOfDay);
    const int day = static_cast<int>(std::floor(seconds / secondsOfDay));
    const int second = static_cast<int>(seconds - static_cast<double>(day) * secondsOfDay);
    const int hour = second / 3600, minute = second / 60 % 60;
    const year_month_day calendar = dayZero + days(day);
    const int month = static_cast<int>(static_cast<unsigned>(calendar.month()));
    const std::string signs = lower(mask);
    const bool halves = signs.find("ampm") != signs.npos;
    const int shownHour = halves ? (hour + 11) % 12 + 1 : hour;

    std::string text;
    char previous = ' ';
    for (std::size_t at = 0, count = 0; at < signs.size(); at += count) {
        char sign = signs[at];
        if (signs.compare(at, 4, "ampm") == 0) {
            text += hour < 12 ? "AM" : "PM";
            count = 4;
            continue;
        }
        count = std::min(signs.find_first_not_of(sign, at), signs.size()) - at;
        if (sign == 'm' && previous == 'h') sign = 'n';
        const auto number = [&](int value) { text += count == 1 ? plain(value) : twoDigits(value); };
        switch (sign) {
            case 'd':
                number(static_cast<int>(static_cast<unsigned>(calendar.day())));
                break;
            case 'm':
                if (count < 3) {
                    number(month);
                } else {
                    text += months[month - 1].substr(0, count == 3 ? 3 : Text::npos);
                }
                break;
            case 'y':
                text +=
                    count > 2 ? format(int(calendar.year()), "0000") : twoDigits(int(calendar.year()) % 100);
                break;
            case 'h':
                number(shownHour);
                break;
            case 'n':
                number(minute);
                break;
            case 's':
                number(second % 60);
                break;
            default:
                text += mask.substr(at, count);
                continue;
        }
        previous = sign;
    }
    return text;
}

std::optional<Date> parseDate(Text text) {
    const std::vector<Field> fields = fieldsOf(trimmed(text));
    const Field *field = fields.data(), *end = field + fields.size();
    Date date;
    if (fields.size() >= 3 && fields[0].next != ':') {
        const std::optional<int> day = dayOf(field);
        if (!day) return {};
        date.days = *day;
        field += 3;
        if (field == end) return date;
    }
    const std::optional<int> seconds = secondsIn(field, end);
    if (!seconds) return {};
    date.days += static_cast<double>(*seconds) / secondsOfDay;
    return date;
}

}  // namespace platform
