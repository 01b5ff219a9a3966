// How a truss is searched for, be it for a client or for a person.
#pragma once
#include "truss/records/RunOptions.h"
#include "truss/records/TrussInput.h"
#include "truss/services/TextDatabase.h"

namespace trelvapi {

constexpr int allTemplates = 336;

// The last template that the search tries. Those further down the list serve ever less even depths.
int lastTemplateFor(const TrussInput& input);

int SearchTimeLimit(const TextDatabase& texts);  // seconds

RunOptions usualOptions(const TextDatabase& texts, const TrussInput& input);

}  // namespace trelvapi
