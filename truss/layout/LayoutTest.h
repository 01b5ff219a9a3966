// For the tests of this folder: Truss R written by hand, whose panels a test may replace.
#pragma once
#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "LayoutContext.h"
#include "platform/Numbers.h"
#include "truss/testing/HandModel.h"
#include "truss/testing/ReadyTruss.h"

namespace trelvapi {

// The groups in words, as "3 12x24* 3": the star marks the main group.
inline std::string inWords(const PanelGroups& groups) {
    std::string words;
    for (const PanelGroup& group : groups) {
        if (!words.empty()) words += " ";
        if (group.Quantity > 1) words += std::to_string(group.Quantity) + "x";
        words += platform::plain(platform::roundEven(group.Length, 4)) + (group.Main ? "*" : "");
    }
    return words;
}

inline std::vector<std::string> linesOf(const quenmar::cListBox& list) {
    std::vector<std::string> lines;
    for (int line = 0; line < list.ListCount(); ++line) lines.push_back(list.List(line));
    return lines;
}

struct LayoutTest : testing::Test, ReadyTruss {
    LayoutTest() : ReadyTruss(Fixture::trussR) {
        model = modelOfTrussR();
        mesh.bearings.BearingOffset = {-2.25, -2.25};
        chords.DesignSpan = 288;
    }

    // Lays the panels between the pins; the top chord has one more. The end pieces stay 3 and 9 long.
    void layPanels(const std::vector<double>& top, const std::vector<double>& bottom) {
        model = levelModel(places(0, 3, top), places(6, 9, bottom));
        model.MainPanelLength = 24;
        chords.DesignSpan = model.NodeX[model.NodeCount - 2] - 3;
    }
    void layBottomPanels(const std::vector<double>& bottom) {
        layPanels(std::vector(bottom.size() + 1, 24.0), bottom);
    }

    TrussInput& input = records.input;
    ChordGeometry& chords = records.chords;
    RunControl control;
    MeshRecords mesh;
    TrussModel& model = mesh.model;
    LayoutRecords layout;
    const LayoutContext context{services, units, input, chords, properties, control, options, mesh, layout};

private:
    static std::vector<double> places(double start, double endPiece, const std::vector<double>& panels) {
        std::vector<double> x{start, start + endPiece};
        for (const double panel : panels) x.push_back(x.back() + panel);
        x.push_back(x.back() + endPiece);
        return x;
    }
};

}  // namespace trelvapi
