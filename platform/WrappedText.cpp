#include "WrappedText.h"

#include <algorithm>

#include "Texts.h"

namespace platform {
namespace {

std::size_t characterEnd(Text text, std::size_t start) {
    do ++start;
    while (start < text.size() && (text[start] & 0xC0) == 0x80);  // the further bytes of UTF-8
    return start;
}

// The part of a text that goes into a width: all of it, or whole words. Without room for one it is empty, or
// with "cutWords" what there is room for.
Text fittingPart(const Canvas& canvas, Text text, double width, bool cutWords) {
    std::size_t words = 0;
    for (std::size_t start = 0, end; start < text.size(); start = end) {
        end = characterEnd(text, start);
        width -= canvas.extent(text.substr(start, end - start)).x;
        const bool isLast = end == text.size();  // it may stand in the margin
        if (width < 0 && !isLast) {
            const std::size_t characters = start > 0 ? start : end;
            return text.substr(0, words > 0 || !cutWords ? words : characters);
        }
        if (text[start] == ' ') words = end;
    }
    return text;
}

}  // namespace

void PrintWrapped(Canvas& canvas, Text text, double left, double rightGap) {
    const auto endLine = [&] {
        canvas.printLine();
        canvas.at.x = left;
    };
    canvas.at.x = std::max(canvas.at.x, left);
    bool isFirst = true;
    for (const std::string& line : split(replaceAll(text, "\r\n", "\n"), "\n")) {
        if (!isFirst) endLine();
        isFirst = false;
        for (Text rest = line; !rest.empty();) {
            const double width = canvas.area().x - rightGap - canvas.at.x;
            const Text part = fittingPart(canvas, rest, width, canvas.at.x <= left);
            canvas.print(part);
            rest.remove_prefix(part.size());
            if (!rest.empty()) endLine();
        }
    }
}

}  // namespace platform
