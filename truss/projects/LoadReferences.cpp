/*
 * Turns a distance from a reference at one end of the truss into a position, and back. Both
 * directions look up the same origin for the end and the point, then count inward from it: to the
 * right from the left end, to the left from the right end.
 */
#include "LoadReferences.h"

#include <optional>

#include "LoadRows.h"
#include "truss/records/InputQuestions.h"

namespace trelvapi {

namespace {

bool isEnd(int location) {
    return End{location} == End::left || End{location} == End::right;
}

double gridLine(const TrussInput& input, End end) {
    return end == End::left ? 0 : input.ReferenceSpan;
}

std::optional<double> origin(const TrussInput& input, End end, int point) {
    if (point == fromGridLine) return gridLine(input, end);
    if (point == fromTopChordEnd) return input[end].TopChordEnd;
    if (point == fromSupport) return SupportReferencePoint(input, numberOf(end));
    return {};
}

}  // namespace

double LocationFromReference(const TrussInput& input, double distance, int location, int point) {
    if (!isEnd(location)) return distance;
    const std::optional<double> from = origin(input, End{location}, point);
    return from ? *from + inward(End{location}) * distance : 0;
}

double LocationToReference(const TrussInput& input, double position, int location, int point) {
    if (!isEnd(location)) return position;
    const std::optional<double> from = origin(input, End{location}, point);
    if (!from) return 0;
    return End{location} == End::left ? position - *from : *from - position;
}

double SupportReferencePoint(const TrussInput& input, int location) {
    if (!isEnd(location)) return 0;
    const End end{location};
    // The face is counted outward from the grid line, hence the minus. A face 6.5 beyond the left
    // grid line lies at -6.5; one 8.25 beyond a right grid line at 288 lies at 296.25.
    return gridLine(input, end) - inward(end) * gridToInsideFace(input[end]);
}

}  // namespace trelvapi
