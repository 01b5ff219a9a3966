// Writes the trace of a floor check.
#include "FloorTrace.h"

#include <fstream>

#include "Numbers.h"
#include "modTools.h"

namespace selvara {

namespace {

// Asks for at least one digit on each side of the point and for no more than four decimals.
constexpr char traceNumber[] = "###0.0###";

// Starts with the line break, not ends with it, so a line can be appended straight to a heading.
// The pair DFb and 0.5 becomes a tab and "DFb=0.5".
std::string line(const TraceValues& values) {
    std::string text = "\n";
    for (const auto& [label, value] : values)
        text.append("\t").append(label).append("=").append(platform::format(value, traceNumber));
    return text;
}

// Builds the text for the question, one block for each span. Spans are numbered from 1 here though
// the index starts at 0.
std::string traceOf(const std::vector<FloorSpan>& spans) {
    // The stiffnesses are shown in millions, so 3.5e8 reads as 350. The K values, deflections and
    // PR further down are not scaled.
    constexpr double million = 1e6;
    std::string text;
    for (std::size_t i = 0; i < spans.size(); ++i) {
        const FloorSpan& span = spans[i];
        text += "Span " + std::to_string(i + 1) + "\t" + platform::format(span.Length, "###.##") + "\t";
        text += line({
            {"EIjoist", span.EIjoist / million},
            {"EIu",     span.EIu / million    }
        });
        text += line({
            {"EA1",   span.EA1 / million  },
            {"EA2",   span.EA2 / million  },
            {"EIeff", span.EIeff / million},
            {"EIst",  span.EIst / million }
        });
        text += line({
            {"Kspan", span.Kspan},
            {"Kc",    span.Kc   },
            {"Ksp",   span.Ksp  },
            {"Kst",   span.Kst  },
            {"Kgp",   span.Kgp  },
            {"Kv",    span.Kv   }
        });
        text += line({
            {"DFb", span.DFb},
            {"DFv", span.DFv}
        });
        // The added break ends this last line, so that the heading of the next span starts on a
        // line of its own.
        text += line({
                    {"PR", span.PR}
        }) +
                "\n";
    }
    return text;
}

}  // namespace

TraceValues floorValues(const FloorModel& model, const FloorSpan& span) {
    // Each value has to fit a double: the kind of bridging goes in as its enumerator's number, and
    // yes or no as 1 or 0. Stiffnesses are not divided by a million here, unlike in the question's
    // text. The web's thickness is given for I-joists only and is 0 for other series.
    return {
        {"A",             span.BridgingArea                                    },
        {"Bridging",      static_cast<double>(model.bridgingKind)              },
        {"Blk. Rows",     model.bridging.Rows                                  },
        {"Ceiling",       model.ceiling.Code != 0                              },
        {"DFb",           span.DFb                                             },
        {"DFv",           span.DFv                                             },
        {"EA",            span.EA                                              },
        {"EA1",           span.EA1                                             },
        {"EA2",           span.EA2                                             },
        {"EIeff",         span.EIeff                                           },
        {"EIjoist",       span.EIjoist                                         },
        {"EIst",          span.EIst                                            },
        {"EIu",           span.EIu                                             },
        {"Transformed A", span.TransformedArea                                 },
        {"Glued",         model.joist.GluedFloor                               },
        {"H1",            span.H1                                              },
        {"H2",            span.H2                                              },
        {"Kdf1",          span.Kdf1                                            },
        {"Kdf2",          span.Kdf2                                            },
        {"Kb",            span.Kb                                              },
        {"Kc",            span.Kc                                              },
        {"Kgp",           span.Kgp                                             },
        {"Kj",            span.Kj                                              },
        {"Ksp",           span.Ksp                                             },
        {"Kspan",         span.Kspan                                           },
        {"Kst",           span.Kst                                             },
        {"Kv",            span.Kv                                              },
        {"Strapping",     model.strapped                                       },
        {"Topping",       model.topping.Code != 0                              },
        {"Web Thick.",    model.series == SeriesKind::iJoist ? webThickness : 0},
        {"Y",             span.Y                                               },
    };
}

// Asks first and writes only after a Yes, so the trace appears in the question even if it is never
// filed. The file gets that same trace, then the note, then the sections.
void offerTrace(Services& services, const std::vector<FloorSpan>& spans, const std::string& note,
                const std::vector<TraceSection>& sections) {
    // Tested before anything else, so that an ordinary run neither builds the text nor sees a
    // question.
    if (!hasOption(services.host.commandLine(), "/v")) return;
    const std::string trace = traceOf(spans);
    // The second button, No, is the default, so pressing Enter at once files nothing.
    const int style = platform::boxYesNo | platform::boxSecondIsDefault;
    if (services.host.ask(trace + "\nFile it? ", style) != platform::answerYes) return;

    const platform::Path path = services.application.Path(platform::Folder::documents) / "Vib_out.txt";
    // Appending keeps the traces filed before, and the file is created if there is none.
    std::ofstream file(path, std::ios::app);
    file << trace << '\n' << note << "\n\n";
    for (const auto& [heading, values] : sections) {
        // Looks at the first character, so a heading may be empty but must not be null. An empty
        // one leaves out its line, and the values follow directly.
        if (*heading) file << heading << '\n';
        for (const auto& [label, value] : values) file << label << '\t' << platform::plain(value) << '\n';
    }
    // Closing writes out what is still buffered, so it has to come before the test. A failed
    // opening, writing or closing all leave the stream in a failed state, so this one test covers
    // them, and the caller gets the error.
    file.close();
    if (!file)
        throw platform::Error(platform::errPermissionDenied,
                              "The trace could not be added to " + path.string(), "offerTrace");
}

}  // namespace selvara
