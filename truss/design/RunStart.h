// How every way to a design begins, up to the design of its first layout.
#pragma once
#include <functional>
#include <string>

#include "DesignContext.h"
#include "TextId.h"

namespace trelvapi {

// What the ways differ in.
struct RunStart {
    TextId textOfNoHardware, textOfUnsuitableSlopes;  // stop texts
    TextId textOfErrorInReset, textOfErrorInInput, textOfErrorInProperties;
    TextId textOfErrorInTemplates, textOfErrorInFirstLayout;

    // Those with an answer give a stop text, or none.
    std::function<std::string()> afterInput = {};
    std::function<void()> afterTemplates = {};
    std::function<std::string()> firstLayout;
};

// Begins context.run anew; reads the truss from the forms, its properties, loads and templates; and ends with
// `firstLayout`. Answers a stop text. An error is reported by its stage, and sets DesignErrorCount.
std::string startRun(const DesignContext& context, const RunStart& start);

// Some of its stages, for a truss that does not come from the forms.
bool ResetDesignRun(const DesignContext& context);  // false when the data lack a clip or the ridge connector
bool readProperties(const DesignContext& context);  // false when rows are missing, which has been reported
void prepareEnds(const DesignContext& context);

// For a valid first mesh. It finds what would stop every layout, and gives the search its first materials and
// camber. Answers a stop text, which has been reported unless it is that of `camberFailed`.
std::string designFirstLayout(const DesignContext& context, int style,
                              const std::function<std::string()>& camberFailed);

// Reports in that style why a run has failed, and answers its stop text; empty for one that has not.
std::string reportFailure(const DesignContext& context, int style);

}  // namespace trelvapi
