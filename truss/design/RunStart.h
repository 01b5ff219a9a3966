// How every way to a design begins, up to the design of its first layout.
#pragma once
#include <functional>
#include <optional>
#include <string>

#include "DesignContext.h"
#include "RunStop.h"
#include "truss/services/TextId.h"

namespace trelvapi {

// What the ways to a design differ in.
struct RunStart {
    TextId textOfNoHardware, textOfUnsuitableSlopes;  // stop texts
    TextId textOfErrorInReset, textOfErrorInInput, textOfErrorInProperties;
    TextId textOfErrorInTemplates, textOfErrorInFirstLayout;

    std::function<std::optional<RunStop>()> afterInput = {};
    std::function<void()> afterTemplates = {};
    std::function<std::optional<RunStop>()> firstLayout;
};

// Begins context.run anew; reads the truss from the forms, its properties, loads and templates; and ends with
// `firstLayout`. Answers why it stopped; an error is reported by its stage, and only sets DesignErrorCount.
std::optional<RunStop> startRun(const DesignContext& context, const RunStart& start);

// These are some of its stages, for a truss that does not come from the forms.
bool ResetDesignRun(const DesignContext& context);  // false when the data lack a clip or the ridge connector
bool readProperties(const DesignContext& context);  // false when rows are missing, which has been reported
void prepareEnds(const DesignContext& context);

// Designs a valid first mesh. It finds what would stop every layout, and gives the search its first materials
// and camber. The answer tells why the run stopped, which has been reported unless it is the message of
// `camberFailed`.
std::optional<RunStop> designFirstLayout(const DesignContext& context, int style,
                                         const std::function<std::string()>& camberFailed);

// Reports in that style why a run has failed, if it has.
std::optional<RunStop> reportFailure(const DesignContext& context, int style);

}  // namespace trelvapi
