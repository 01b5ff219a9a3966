// Writes the trace of a floor check.
#include "FloorTrace.h"

#include <fstream>

#include "platform/Files.h"
#include "platform/Numbers.h"

namespace flooring {

namespace {

// The leading tab lets several fields be joined with + into one row of columns.
std::string field(const char* label, double value, const char* mask = "###0.0###") {
    return std::string("\t") + label + "=" + platform::format(value, mask);
}

// Scales a stiffness down so that it stays short in its column: an EIjoist of 450000000 is passed
// on as 450.
std::string millions(const char* label, double value) {
    return field(label, value / 1e6);
}

// Builds a block of lines for each span, numbered from 1, and gives an empty text when there are
// no spans. The form carries all that differs between the two programs, so both share this layout.
std::string textOf(const std::vector<FloorSpan>& spans, const TraceForm& form) {
    std::string text;
    const auto line = [&](const std::string& fields) { text += fields + form.LineBreak; };
    int number = 0;
    for (const FloorSpan& span : spans) {
        line("Span " + std::to_string(++number) + "\t" + platform::format(span.Length, "###.##") + "\t");
        line(millions("EIjoist", span.EIjoist) + millions("EIu", span.EIu));
        line(millions("EA1", span.EA1) + millions("EA2", span.EA2) + millions("EIeff", span.EIeff) +
             millions("EIst", span.EIst));
        line(field("Kspan", span.Kspan) + field("Kc", span.Kc) + field("Ksp", span.Ksp) +
             field("Kst", span.Kst) + field("Kgp", span.Kgp) + field("Kv", span.Kv));
        // The form holds a pointer to a member, which picks the float that is printed as DFv. The
        // list from floorValues reads span.DFv itself, so the two places can show different
        // numbers under one label.
        line(field("DFb", span.DFb) + field("DFv", span.*form.DFv));
        line(field("PR", span.PR, form.RatioMask));
    }
    return text;
}

}  // namespace

// Yes-or-no values become 1 or 0, since a trace value is a double. valuesOf in
// VibrationCriterion.cpp finds "DFb" and "Transformed A" by their text, so both labels have to
// stay in step with it.
TraceValues floorValues(const FloorModel& model, const FloorSpan& span) {
    return {
        {"A", span.BridgingArea},
        {"Bridging", static_cast<double>(model.bridgingKind)},
        {"Blk. Rows", model.bridging.Rows},
        {"Ceiling", model.ceiling.Code != 0},
        {"DFb", span.DFb},
        {"DFv", span.DFv},
        {"EA", span.EA},
        {"EA1", span.EA1},
        {"EA2", span.EA2},
        {"EIeff", span.EIeff},
        {"EIjoist", span.EIjoist},
        {"EIst", span.EIst},
        {"EIu", span.EIu},
        {"Transformed A", span.TransformedArea},
        {"Glued", model.joist.GluedFloor},
        {"H1", span.H1},
        {"H2", span.H2},
        {"Kdf1", span.Kdf1},
        {"Kdf2", span.Kdf2},
        {"Kb", span.Kb},
        {"Kc", span.Kc},
        {"Kgp", span.Kgp},
        {"Kj", span.Kj},
        {"Ksp", span.Ksp},
        {"Kspan", span.Kspan},
        {"Kst", span.Kst},
        {"Kv", span.Kv},
        {"Strapping", model.strapped},
        {"Topping", model.topping.Code != 0},
        {"Web Thick.", model.series == SeriesKind::iJoist ? webThickness : 0},
        {"Y", span.Y},
    };
}

void offerTrace(platform::Host& host, const FloorTrace& trace, const std::string& note,
                const TraceForm& form) {
    const char* const lineBreak = form.LineBreak;
    const std::string text = textOf(trace.Spans, form) + lineBreak;
    // With No as the default, confirming the message without reading it writes nothing.
    const int style = platform::boxYesNo | platform::boxSecondIsDefault;
    if (host.ask(text + "File it? ", style) != platform::answerYes) return;

    const platform::Path path = host.folder(platform::Folder::documents) / "Vib_out.txt";
    // Appending keeps the traces of earlier checks in the same file.
    std::ofstream file(path, std::ios::app);
    file << text << note << lineBreak << lineBreak;
    for (const auto& [heading, values] : trace.Sections) {
        if (*heading) file << heading << lineBreak;
        for (const auto& [label, value] : values)
            file << label << '\t' << platform::plain(value) << lineBreak;
    }
    // Closing writes out what is still buffered, so the test below covers a failed opening, a
    // failed write and a full disk alike.
    file.close();
    if (!file)
        throw platform::Error(platform::errPermissionDenied,
                              "The trace could not be added to " + path.string(), "offerTrace");
}

}  // namespace flooring
