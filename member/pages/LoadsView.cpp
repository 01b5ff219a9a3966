/*
 * Draws the loads of the member, or its graphs when the results have them, and a message when it
 * cannot. display() prepares the canvas, leaves the picture to draw() and, on false, replaces
 * whatever was half drawn. It does nothing out of sight, so showEvent() calls it again, as does
 * resizeEvent().
 */
#include "LoadsView.h"

#include <algorithm>

#include "member/editing/LoadNotes.h"
#include "member/editing/SpanEdits.h"
#include "member/workspace/DesignCommand.h"

namespace selvara {
namespace {

constexpr GraphPortion loadsPortion{.Top = 0.15f, .Height = 0.8f, .Margin = loadPictureMargin};
constexpr double usualHeight = 400;  // dots; a higher picture has larger letters
constexpr std::int32_t grey = 0x606060;

}  // namespace

LoadsView::LoadsView(Workspace& workspace) : workspace(workspace) {
    setObjectName("picInput");
    setFocusPolicy(Qt::NoFocus);
    setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Ignored);
    setMinimumHeight(10 * fontMetrics().height());
}

bool LoadsView::showsGraphs() const {
    return workspace.results() && workspace.results()->graphs;
}

void LoadsView::display() {
    if (!isVisible()) return;
    canvas().clear();
    canvas().font.size = 10;
    // Up to a height of 400 the letters keep their size; at 500 they are 1.25 times as large, and
    // from 560 on 1.4 times.
    magnify(std::clamp(height() / usualHeight, 1.0, 1.4));
    if (!draw()) {
        canvas().clear();
        canvas().print("Unable To graph. Check loads and spans.");
    }
    canvas().finish();
}

// The diagram shows the record that the design takes. Of any other it would know a part at most.
bool LoadsView::draw() {
    // A member without spans is no failure: the picture just stays empty, without the message.
    if (spanCount(workspace.member().record()) == 0) return true;
    if (!workspace.designTakesRecord()) return false;
    try {
        showsGraphs() ? drawGraphs(workspace, canvas()) : drawLoads();
        return true;
    } catch (const platform::Error&) {
        return false;
    }
}

void LoadsView::drawLoads() {
    const clsInput& record = workspace.member().record();
    clsOutputData& output = workspace.document().OutputData();
    const float spacing = workspace.results() ? output.Design().Tributary() : record.Tributary;
    output.ShowGraphs(canvas(), spacing, loadsPortion);
    // The note starts at the origin, above the loads, whose portion begins at 0.15 of the height.
    canvas().at = {};
    canvas().pen.colour = grey;
    canvas().print(loadDiagramNote(record, spacing));
}

void LoadsView::resizeEvent(QResizeEvent* event) {
    PictureBox::resizeEvent(event);
    display();
}

void LoadsView::showEvent(QShowEvent* event) {
    PictureBox::showEvent(event);
    display();
}

}  // namespace selvara
