/*
 * Chooses how far down the template list a search goes and how long it may take, from the profile
 * and slope of the truss and from the text database.
 */
#include "UsualOptions.h"

#include "platform/Numbers.h"
#include "truss/geometry/LayoutTemplates.h"

namespace trelvapi {
namespace {

constexpr TextId limitSearchSeconds{99990};
constexpr int usualSearchSeconds = 60;

constexpr int templatesOfEvenDepth = 225, templatesOfSlightTaper = 250;

}  // namespace

int lastTemplateFor(const TrussInput& input) {
    if (input.Profile == TrussProfile::parallel) return templatesOfEvenDepth;
    // A tapered truss with a large slope gets all 336 templates, like the profiles that are
    // neither parallel nor tapered.
    return input.Profile == TrussProfile::tapered && !IsLargeSlope(input) ? templatesOfSlightTaper
                                                                          : allTemplates;
}

int SearchTimeLimit(const TextDatabase& texts) {
    const int seconds = platform::toInt32(texts.number(limitSearchSeconds));
    // A stored 0 stands for the usual 60 seconds, not for a search without time.
    return seconds == 0 ? usualSearchSeconds : seconds;
}

RunOptions usualOptions(const TextDatabase& texts, const TrussInput& input) {
    return {.TemplateNumber = lastTemplateFor(input),
            .SearchTimeLimit = SearchTimeLimit(texts),
            .WebForceOption = false};
}

}  // namespace trelvapi
