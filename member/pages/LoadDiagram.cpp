/*
 * Draws the loads of the workspace's member, or its graphs when the results ask for them. Showing
 * and resizing the widget both call display(), which returns at once while it is invisible, so
 * nothing is drawn out of sight. A platform::Error from either drawing wipes the half-made picture
 * and leaves a message in its place.
 */
#include "LoadDiagram.h"

#include "DesignCommand.h"
#include "SpanEdits.h"

namespace selvara {
namespace {

constexpr GraphPortion loadsPortion{.Top = 0.15f, .Height = 0.8f, .Margin = loadPictureMargin};

}  // namespace

LoadDiagram::LoadDiagram(Workspace& workspace) : workspace(workspace) {
    setObjectName("picInput");
    setFocusPolicy(Qt::NoFocus);
    setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Ignored);
    setMinimumHeight(10 * fontMetrics().height());
}

bool LoadDiagram::showsGraphs() const {
    return workspace.results() && workspace.results()->graphs;
}

void LoadDiagram::display() {
    if (!isVisible()) return;
    canvas().clear();
    try {
        showsGraphs() ? drawGraphs(workspace, canvas()) : drawLoads();
    } catch (const platform::Error&) {
        canvas().clear();
        canvas().print("Unable To graph. Check loads and spans.");
    }
    canvas().finish();
}

void LoadDiagram::drawLoads() {
    const clsInput& record = workspace.member().record();
    if (spanCount(record) == 0) return;
    clsOutputData& output = workspace.document().OutputData();
    // With results the spacing is that of the design; before there are any it comes from the
    // record.
    output.ShowGraphs(canvas(), workspace.results() ? output.Design().Tributary() : record.Tributary,
                      loadsPortion);
}

void LoadDiagram::resizeEvent(QResizeEvent* event) {
    PictureBox::resizeEvent(event);
    display();
}

void LoadDiagram::showEvent(QShowEvent* event) {
    PictureBox::showEvent(event);
    display();
}

}  // namespace selvara
