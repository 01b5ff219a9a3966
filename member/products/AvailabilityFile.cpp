#include "AvailabilityFile.h"

#include <algorithm>

#include "platform/FieldReader.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

// What a line begins with, and how many fields lie between that and the list at its end: series, product,
// grade, width. The list names more of these, or from the grade on the sizes of one product.
struct LineKind {
    char letter;
    int keys;
    bool sizes;
};
constexpr LineKind lineKinds[] = {
    {'S', 0, false}, {'P', 1, false}, {'G', 2, false}, {'W', 3, true}, {'D', 4, true}};

void readLine(platform::FieldReader& file, const LineKind& kind, AvailabilityLists& lists) {
    auto fields = file.fields(kind.keys + 2);
    const auto items = platform::split(fields.back(), ",");
    fields.pop_back();
    fields.erase(fields.begin());
    const std::string key = platform::join(fields, "|");

    if (!kind.sizes) {
        for (const std::string& item : items)
            lists.AddAvailabilityKey(kind.keys ? key + "|" + platform::trimmed(item) : item);
        return;
    }
    std::string& sizes = lists.sizes(lists.AddAvailabilityKey(key));
    for (const std::string& item : items) sizes += platform::trimmed(item) + "|";
}

}  // namespace

AvailabilityLists readAvailabilityFile(std::string content) {
    platform::FieldReader file(std::move(content));
    AvailabilityLists lists;
    for (std::string line = file.peekLine(); !line.empty(); line = file.peekLine()) {
        const auto letter = platform::upper(line).front();
        const auto* kind = std::find_if(std::begin(lineKinds), std::end(lineKinds),
                                        [&](const LineKind& each) { return each.letter == letter; });
        if (kind == std::end(lineKinds))
            file.skipLine();
        else
            readLine(file, *kind, lists);
    }
    return lists;
}

}  // namespace selvara
