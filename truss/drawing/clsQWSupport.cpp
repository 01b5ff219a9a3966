/*
 * Draws the support detail in one pass. The settings are first turned into a layout, and whatever
 * has no picture is reported before the first stroke. The device is then scaled, and a pen made
 * from the output and the layout is handed from one drawing step to the next. Some steps return
 * what later ones need: the clip block goes into the support, the support into its width
 * dimension, and the end of the webs into the break and the notes.
 */
#include "clsQWSupport.h"

#include "Marks.h"
#include "SupportSteps.h"
#include "truss/units/Units.h"

namespace trelvapi {
namespace {

using platform::Surface;

// On a printer or a preview the width grows by the view margin and the origin is shifted; a
// picture gets neither.
void scaleDevice(CGraphic& output, const SupportSettings& settings) {
    const Surface surface = output.Device().kind();
    output.ScaleToFit(settings.DrawingWidth + (surface == Surface::picture ? 0 : viewMargin),
                      settings.DrawingHeight);
    if (surface == Surface::printer) output.ScaleOffset(-0.125f, -7.5f);
    if (surface == Surface::preview) output.ScaleOffset(-0.1f, -7.25f);
}

// One half of the note stands under each end.
void DrawNote(DetailPen& pen, float viewEnd) {
    CTextWin note =
        pen.text(pen.isLeft() ? "All dimensions are horizontal." : "Product diagram is conceptual.");
    // Centres the text on the middle between the view's end and its margin by stepping back half
    // the text's width.
    note.DrawAt(pen.worldX((viewEnd + viewMargin) / 2) - note.X2() / 2, 0.01f);
}

}  // namespace

void clsQWSupport::Draw(CGraphic& Output) const {
    const SupportLayout layout =
        layOutSupport(settings, series(), reinforcement(), Output.Device().kind() != Surface::picture);
    // The report does not stop the drawing; the layout has been made and the steps below still
    // run.
    if (!isSupportKind(settings.SupportType)) report("Not able to identify support type.", "Sub DrawSupport");

    scaleDevice(Output, settings);
    Output.DrawWidth(1);
    Output.ForeColor(black);
    DetailPen pen(Output, layout);

    DrawChords(pen, layout);
    if (settings.Draw_Dimensions) {
        DrawGridLine(pen, layout);
        DrawDimensions(pen, layout, units);
    }
    // The clip block is an argument here, so it is drawn before the support that builds on its
    // result.
    const DrawnSupport support = DrawSupport(pen, layout, DrawClipBlock(pen, layout));
    const float viewEnd = DrawWebs(pen, layout);
    DrawFarEndBreak(pen, layout, viewEnd);
    BreakCantilever(pen, layout);
    // This dimension needs the drawn support, so it cannot join the other dimensions above.
    if (settings.Draw_Dimensions) DrawSupportWidthDimension(pen, layout, units, support);
    DrawNote(pen, viewEnd);
}

// An unknown series number falls back to a default DrawnSeries, so that the layout has measures to
// work with.
DrawnSeries clsQWSupport::series() const {
    const auto series = drawnSeries(settings.SeriesNumber);
    if (!series) report("Unknown truss series.  using 1.5\" for chord depth.", "Function fGetChordDepth");
    return series.value_or(DrawnSeries{});
}

DrawnReinforcement clsQWSupport::reinforcement() const {
    const auto wood = drawnReinforcement(settings.ReinforcementStyle);
    if (!wood) report("Reinforcement type not found", "Function fGetHeight");
    return wood.value_or(DrawnReinforcement{});
}

void clsQWSupport::report(platform::Text problem, std::string title) const {
    units.services.messages.ReportMessage(std::string(problem), platform::boxCritical,
                                          {.title = std::move(title)});
}

}  // namespace trelvapi
