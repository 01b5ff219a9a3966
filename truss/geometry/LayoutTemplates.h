// The layouts that a search tries: which panels at the ends of the chords differ from the main panels.
#pragma once
#include <string>
#include <vector>

#include "truss/properties/Properties.h"
#include "truss/records/RunOptions.h"
#include "truss/records/TrussInput.h"

namespace trelvapi {

struct Services;

// The panels of a segment count from 1 at the end of the truss. Panel 0 is the main panel.
struct TemplatePanel {
    Segment segment = Segment::topLeft;
    int panel = 0;

    auto operator<=>(const TemplatePanel&) const = default;
};

// The length of `panel` holds so much of the length of `reference`.
struct TemplateTerm {
    TemplatePanel panel;
    TemplatePanel reference;
    double weight = 0;

    bool operator==(const TemplateTerm&) const = default;
};

struct LayoutTemplate {
    std::string TemplateDescription;
    BySegment<Table<double>> TemplatePanelLengths;   // inches along the chord
    std::vector<TemplateTerm> TemplateCoefficients;  // by panel; one without any is free: the search sets it

    double& length(TemplatePanel of) { return TemplatePanelLengths[of.segment][of.panel]; }
    double length(Segment segment) const;  // of all its panels
    double length(Chord chord) const;
    int TemplatePanelCounts(Segment segment) const { return TemplatePanelLengths[segment].size(); }
    int panelCount(Chord chord) const;

    bool operator==(const LayoutTemplate&) const = default;
};

struct LayoutTemplates {
    // The templates from 0, the layout of main panels, to TemplateCount(), which is empty.
    Table<LayoutTemplate> Templates = Table<LayoutTemplate>::withBounds(0, 0);

    int TemplateCount() const { return Templates.last(); }
    LayoutTemplate& operator[](int index) { return Templates[index]; }
    const LayoutTemplate& operator[](int index) const { return Templates[index]; }

    bool operator==(const LayoutTemplates&) const = default;
};

// The installed templates that serve the truss, their free panels as long as the series allows; only the
// first one for main panels alone. The error for a damaged row names it.
LayoutTemplates ReadLayoutTemplates(const Services& services, const TrussInput& input,
                                    const Properties& properties);

// Works out the formulas of all panels in their order. A result above 0 becomes the panel's length. Before
// the first mesh, give the longest panel as the main one.
void TemplateOffset(LayoutTemplate& layout, double mainPanelLength);

// Finds the first four panels whose formula gives 0.
Table<TemplatePanel> FindZeroOffsetPanels(LayoutTemplate& layout, double mainPanelLength);

// Whether the depth changes by 26 in or more along the truss.
bool IsLargeSlope(const TrussInput& input);

}  // namespace trelvapi
