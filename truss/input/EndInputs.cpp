/*
 * Reads the ridge and support boxes of the general form into the truss input and works out where
 * each chord ends. UpdateEndGeometry fills a copy, the ridge and reference span first and then
 * both ends, and replaces the input once everything has been read. A box that cannot be read
 * throws, which ends the whole update with one error line. Positions run along the truss from the
 * left reference line, positive to the right. The later functions use the stored chord ends to
 * keep a load on its chord.
 */
#include "EndInputs.h"

#include <algorithm>
#include <cmath>

#include "GeneralForm.h"
#include "platform/Error.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "truss/records/InputQuestions.h"
#include "truss/services/Lists.h"

namespace trelvapi {

using namespace platform;
using quenmar::cfrmGeneral;
using quenmar::cListBox;

namespace {

constexpr int steelSupport = 4;
constexpr double flushClipLap = 0.75;    // in: how far the top chord of a flush clip reaches over the support
constexpr double leastMargin = 0.00001;  // in

double lengthIn(const Units& units, const cListBox& box) {
    // The text is read in the user's units; a refused one throws, so no caller goes on with a
    // made-up length.
    const Converted length = units.readLength(box.Text());
    if (length.refused()) throw Error(errTypeMismatch, "'" + box.Text() + "' is not a length.");
    return length.value;
}

// The list has no codes when its table is missing.
std::int32_t choiceIn(const cListBox& list, const std::string& what) {
    const std::int32_t code = ListItemData(list);
    if (code <= 0) throw Error(errInvalidArgument, "No " + what + " is chosen.");
    return code;
}

void ReadRidgeInputs(const Units& units, const cfrmGeneral& form, TrussInput& input) {
    // Without a ridge its boxes are not read at all, so whatever stands in them can neither fail
    // nor reach the input.
    const bool ridge = hasRidge(input.Profile);
    input.ReferenceSpan = lengthIn(units, form.txtReferenceDimension);
    input.RidgeDepth = ridge ? lengthIn(units, form.txtDepth[ridgeDepthBox]) : 0;
    input.RidgeLocation = ridge ? lengthIn(units, form.txtRidgeLocation) : 0;
    input.SpliceTensionConnector =
        bSpliceConnectorApplies(input) && form.chkSpliceTensionConnector.Value != 0;
}

void readFirstWeb(const Units& units, const cListBox& box, TrussEndInput& end) {
    // "any" goes before the degree sign and stores 0 as a length. The degree sign makes the number
    // an angle, and without either the text must be a length. A negative length brings a message
    // and leaves the former MinimumFirstWeb.
    const std::string text = box.Text();
    const bool any = findText(text, "any") != Text::npos;
    end.IsMinimumFirstWebAngle = !any && text.find(degreeSign) != Text::npos;
    if (end.IsMinimumFirstWebAngle) {
        end.MinimumFirstWeb = leadingNumber(units.ConvertSlope(text, slopeDegrees, slopeDegrees).text);
    } else if (const double length = any ? 0 : lengthIn(units, box); length >= 0) {
        end.MinimumFirstWeb = length;
    } else {
        units.services.messages.ReportMessage("Unknow case", boxOK);
    }
}

void CaptureSupportInputs(const Units& units, const cfrmGeneral& form, End which, TrussInput& input) {
    const int index = numberOf(which);
    const auto length = [&](const auto& boxes) { return lengthIn(units, boxes[index]); };
    TrussEndInput& end = input[which];

    end.IsTopChordBearing = bearsOnTopChord(input.BearingLocation, which);
    end.TrussDepth = length(form.txtDepth);
    end.ReferenceLabel = form.txtReferenceLabel[index].Text();
    end.OffsetDistance = length(form.txtGridOffset);
    readFirstWeb(units, form.txtFirstWeb[index], end);

    end.TopChordAdjustment = length(form.txtTopChordCutoff);
    end.BtmChordAdjustment = length(form.txtBottomChordCutoff);
    end.TopMinimumCutoff = length(form.txtTopChordCutoffMin);
    end.TopMaximumCutoff = length(form.txtTopChordCutoffMax);
    end.BtmMinimumCutoff = length(form.txtBottomChordCutoffMin);
    end.BtmMaximumCutoff = length(form.txtBottomChordCutoffMax);
    end.IsTopChordMinimum = form.chkTopMin[index].Value == 1;
    end.IsBtmChordMinimum = form.chkBottomMin[index].Value == 1;

    end.OffsetLocationIndex = SupportFace{choiceIn(form.cboSupportReference[index], "support face")};
    end.SupportMaterialIndex = choiceIn(form.cboSupportMaterial[index], "support material");
    end.IsSupportSteel = end.SupportMaterialIndex == steelSupport;
    end.UsersSupportSize = form.cboSupportWidth[index].Text();
    end.SupportWidth = length(form.cboSupportWidth);
    end.SupportThickness = 0;

    // These come last because they use the offset, cutoffs and support stored above, and for the
    // right end the ReferenceSpan from ReadRidgeInputs.
    end.TopChordEnd = EndChordPosition(input, which, Chord::top);
    end.BottomChordEnd = EndChordPosition(input, which, Chord::bottom);
}

}  // namespace

void UpdateEndGeometry(const Units& units, cfrmGeneral& form, TrussInput& input, ErrorLines& errors) {
    try {
        // Work goes into a copy, so an error in any box leaves the caller's input as it was.
        TrussInput read = input;
        ReadRidgeInputs(units, form, read);
        for (const End end : bothEnds) CaptureSupportInputs(units, form, end, read);

        const Converted span =
            units.ConvertLength(plain(ClearSpan(read)), lengthInches, units.LengthDisplayUnit(true), "0.000");
        form.lblClearSpan.Caption(span.text);
        // The stored span comes from the same conversion as the text on the label. RidgeDistance
        // is worked out after it, from the updated copy.
        read.ClearSpan = span.value;
        read.RidgeDistance = RidgeDistance(read);
        input = std::move(read);
    } catch (const Error& error) {
        units.services.messages.ReportMessage("Unknown error detected = " + plain(error.number),
                                              boxInformation);
        errors.add(error.what());
    }
}

double EndChordPosition(const TrussInput& input, End which, Chord chord) {
    const TrussEndInput& end = input[which];
    const bool top = chord == Chord::top;
    // A bottom chord under a top chord bearing stops short of the support, unless the end is
    // cantilevered, so its cutoff counts from the inside face.
    const bool endsBeforeSupport =
        !top && bearsOnTopChord(input.BearingLocation, which) && !end.EndIsCantilevered();
    const bool inFlushClip = top && bIsClipEndConfiguration(input, which);
    const double cutoff = top ? end.TopChordAdjustment : end.BtmChordAdjustment;
    const SupportFace cutoffFace = endsBeforeSupport ? SupportFace::inside : SupportFace::outside;
    const double square = end.OffsetDistance + cutoff + end.distanceTo(cutoffFace);
    // In a flush clip the chord reaches 0.75 over the support. With no offset or cutoff, an
    // outside face at 6 and a support width of 6, outward is 6 - 5.25 = 0.75.
    const double outward =
        inFlushClip ? square - (end.SupportWidth - flushClipLap) : BearingEndDistance(input, which, square);
    // Outward is positive away from the span at both ends: 4 gives -4 at the left, and 484 at the
    // right of a reference span of 480.
    return which == End::left ? -outward : input.ReferenceSpan + outward;
}

Stretch chordExtent(const TrussInput& input, LoadedChord chord) {
    const Stretch top{input.LeftEnd.TopChordEnd, input.RightEnd.TopChordEnd};
    const Stretch bottom{input.LeftEnd.BottomChordEnd, input.RightEnd.BottomChordEnd};
    if (chord == LoadedChord::top) return top;
    if (chord == LoadedChord::bottom) return bottom;
    // For both chords the extent runs from the earlier start to the later end, so a load may lie
    // where just one of them reaches.
    return {std::min(top.start, bottom.start), std::max(top.end, bottom.end)};
}

std::optional<Stretch> bClampLoadToChord(const TrussInput& input, LoadedChord chord, Stretch load,
                                         double margin) {
    if (chord < LoadedChord::top || chord > LoadedChord::both) return {};
    // The sign of the margin is ignored, and a tiny one is kept even for 0, so the load stays
    // inside the chord's very ends.
    margin = std::max(std::abs(margin), leastMargin);
    const Stretch extent = chordExtent(input, chord);
    const double first = extent.start + margin, last = extent.end - margin;
    // The chord is too short for its two margins; clamping would also be undefined with the bounds
    // reversed.
    if (first > last) return {};
    // A load given from right to left is put in order first. One that lies wholly off the chord
    // shrinks to a point: on a chord from 0 to 480 with a margin of 1, a load from 500 to 490
    // becomes 479 to 479.
    const auto [start, end] = std::minmax(load.start, load.end);
    return Stretch{std::clamp(start, first, last), std::clamp(end, first, last)};
}

}  // namespace trelvapi
