/*
 * Checks what is typed in the boxes of the general page, one box at a time or the whole page at
 * once. A table gives for each box its control on the form, its permitted range and its labels,
 * and the checks look up what they need there. Angles and the ridge location have checks of their
 * own; the other boxes share one. The page check runs through the form and the stored input,
 * gathers the errors without stopping at the first, and returns them as one text.
 */
#include "GeneralBoxes.h"

#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "truss/input/GeneralForm.h"
#include "truss/services/ErrorLines.h"
#include "truss/services/Lists.h"
#include "truss/workspace/EndBoxes.h"

namespace trelvapi {

using namespace platform;
using quenmar::cfrmGeneral;
using quenmar::cListBox;
using enum GeneralBox;

namespace {

constexpr TextId textNoClip{1539}, textNoRidgeLocation{1563}, textNoAngle{1904}, limitRidgeFromSupport{1127};
constexpr ByEnd<int> textsOfOtherReference{1530, 1531}, textsOfOtherMaterial{1528, 1529};
constexpr char anyFirstWeb[] = "Any";

// The box is a template argument, so each instance is a plain function of form and end number that
// fits into the table.
template <auto boxes>
cListBox& atEnd(cfrmGeneral& form, int end) {
    return (form.*boxes)[end];
}

// Has the same signature as atEnd but ignores the end number, as there is one such box for both
// ends.
template <auto box>
cListBox& single(cfrmGeneral& form, int) {
    return form.*box;
}

// The ridge depth shares an array with the depths of the ends, so its place there is fixed and the
// end number is ignored.
cListBox& ridgeDepthOf(cfrmGeneral& form, int) {
    return form.txtDepth[ridgeDepthBox];
}

// Being unscoped, it converts to the flag of a rule that says whether the box may stay empty; true
// stands for optional.
enum Empty : bool { required, optional };

ValueRule length(int minimum, int maximum, Empty empty) {
    return {ValueKind::length, TextId(minimum), TextId(maximum), empty};
}

// A value is required here. The flag after that marks the long form, and the mask, where given,
// sets how the number is written.
ValueRule longLength(int minimum, int maximum, std::optional<std::string> mask = {}) {
    return {ValueKind::length, TextId(minimum), TextId(maximum), false, true, std::move(mask)};
}

using Form = cfrmGeneral;
// The four cutoff limits, minimum and maximum at both chords, share this one range.
const ValueRule cutoffLimit = length(1115, 1116, required);

// In the order of GeneralBox.
// clang-format off
const GeneralBoxRule rules[] = {
    {"txtDepth",                atEnd<&Form::txtDepth>,                length(1121, 1122, required), TextId{1501}, TextId{1502}},
    {"txtGridOffset",           atEnd<&Form::txtGridOffset>,           length(1109, 1110, optional), TextId{1503}, TextId{1504}},
    {"cboSupportWidth",         atEnd<&Form::cboSupportWidth>,         length(1107, 1108, required), TextId{1507}, TextId{1508}},
    {"txtTopChordCutoff",       atEnd<&Form::txtTopChordCutoff>,       length(1103, 1104, optional), TextId{1509}, TextId{1510}},
    {"txtBottomChordCutoff",    atEnd<&Form::txtBottomChordCutoff>,    length(1101, 1102, optional), TextId{1511}, TextId{1512}, true},
    {"txtFirstWeb",             atEnd<&Form::txtFirstWeb>,             {ValueKind::slope, TextId{1113}, TextId{1114}, true}, TextId{1521}, TextId{1522}},
    {"txtTopChordCutoffMin",    atEnd<&Form::txtTopChordCutoffMin>,    cutoffLimit, TextId{1513}, TextId{1514}},
    {"txtTopChordCutoffMax",    atEnd<&Form::txtTopChordCutoffMax>,    cutoffLimit, TextId{1515}, TextId{1516}},
    {"txtBottomChordCutoffMin", atEnd<&Form::txtBottomChordCutoffMin>, cutoffLimit, TextId{1517}, TextId{1518}, true},
    {"txtBottomChordCutoffMax", atEnd<&Form::txtBottomChordCutoffMax>, cutoffLimit, TextId{1519}, TextId{1520}, true},
    {"txtReferenceDimension",   single<&Form::txtReferenceDimension>,  longLength(1119, 1120), TextId{1525}, TextId{1525}},
    {"txtDepth3",               ridgeDepthOf,                          length(1123, 1124, required), TextId{1527}, TextId{1527}},
    {"txtRidgeLocation",        single<&Form::txtRidgeLocation>,       longLength(1127, 1120, "0.0000"), TextId{1526}, TextId{1526}},
};
// clang-format on

constexpr GeneralBox cutoffLimits[] = {topMinimum, topMaximum, bottomMinimum, bottomMaximum};

TextId labelOf(GeneralBox box, End end) {
    return end == End::left ? ruleOf(box).leftLabel : ruleOf(box).rightLabel;
}

// The result has no value and nothing to show, just the error that names the box.
CheckedValue noAngle(const TextDatabase& texts, const std::string& label) {
    return {.value = {}, .shown = {}, .error = label + ", " + texts.caption(textNoAngle)};
}

// An empty box and the word "Any" both mean no set angle: they are valid, have no value and are
// shown as "Any". The word with something beside it, as in "Any 45", is an error. Other text goes
// on as an angle, which may end in d or D.
CheckedValue ValidateFirstWebInput(const Units& units, End end, Text typed) {
    const CheckedValue any{.value = {}, .shown = anyFirstWeb, .error = {}};
    if (findText(typed, anyFirstWeb) != Text::npos) {
        if (sameText(trimmed(typed), anyFirstWeb)) return any;
        return noAngle(units.services.texts, end == End::left ? "Left Minimum" : "Right Minimum");
    }
    if (trimmed(typed).empty()) return any;
    return checkAngle(units, typed, "dD", ruleOf(firstWeb).range, labelOf(firstWeb, end));
}

// Checks the place of the ridge alone. Its range is a matter of the whole page, as it hangs on the span.
CheckedValue checkRidgeLocation(const Units& units, Text typed) {
    const Converted location = units.readLength(typed, true, "#0.0000");
    // A location of 0 counts as not given and is answered with the caption for a missing ridge
    // location.
    const bool given = location.value != 0;
    return {location.value, location.text, given ? "" : units.services.texts.caption(textNoRidgeLocation)};
}

// Holds the form, the stored input and the errors found so far for one check of the page. The form
// supplies the typed texts; the input decides which boxes matter, by the profile, the cantilevers
// and the kind of first web.
class PageCheck {
public:
    PageCheck(const Units& units, cfrmGeneral& form, const TrussInput& input)
        : units(units), form(form), input(input) {}

    // Each step adds its errors and the next one runs regardless. The two ridge steps are left out
    // for a profile without a ridge, so what stands in those boxes then does not matter.
    std::string errorLines() {
        checkClips();
        checkBoth(depth);
        if (hasRidge(input.Profile)) check(ridgeDepth);
        checkBoth(gridOffset);
        checkLists();
        for (const GeneralBox box : {supportWidth, topCutoff, bottomCutoff}) checkBoth(box);
        checkWebsAndCantilevers();
        checkClearSpan();
        if (hasRidge(input.Profile)) checkRidge();
        return errors.text.words;
    }

private:
    void add(const CheckedValue& checked) {
        if (!checked.valid()) errors.add(checked.error);
    }

    // The end may be left out for boxes that exist once: their lookup ignores the number, and both
    // of their labels are the same.
    std::string textOf(GeneralBox box, End end = End::left) const {
        return ruleOf(box).twin(form, numberOf(end)).Text();
    }
    void check(GeneralBox box, End end = End::left) {
        add(checkGeneralBox(units, box, end, textOf(box, end)));
    }

    void checkBoth(GeneralBox box) {
        for (const End end : bothEnds) check(box, end);
    }

    void checkClips() {
        for (const End end : bothEnds) {
            // An end may have its clip in either record, so the two numbers are added; a sum below
            // 1 means that neither record names one.
            if (input.BearingClipRecords[end].ClipID + input.ClipDesignRecords[end].ClipID < 1)
                errors.add(texts.caption(textNoClip));
        }
    }

    // Two loops rather than one, so that both ends are checked for the reference before either is
    // checked for the material.
    void checkLists() {
        for (const End end : bothEnds) {
            AddErrorLineIfChanged(texts, numberOf(input[end].OffsetLocationIndex),
                                  form.cboSupportReference[numberOf(end)], TextId(textsOfOtherReference[end]),
                                  errors);
        }
        for (const End end : bothEnds) {
            AddErrorLineIfChanged(texts, input[end].SupportMaterialIndex,
                                  form.cboSupportMaterial[numberOf(end)], TextId(textsOfOtherMaterial[end]),
                                  errors);
        }
    }

    void checkWebsAndCantilevers() {
        for (const End end : bothEnds) {
            // Stored trusses may have a length in place of the angle.
            const bool isLength = input[end].MinimumFirstWeb > 0 && !input[end].IsMinimumFirstWebAngle;
            // The angle check would refuse a stored length, so such an end is passed over, as is
            // an end whose first web box is not shown.
            if (ShowEndControls(input, end).firstWeb && !isLength) check(firstWeb, end);
        }
        for (const End end : bothEnds) {
            // The cutoff limits matter at a cantilevered end alone.
            if (!input[end].EndIsCantilevered()) continue;
            for (const GeneralBox box : cutoffLimits) check(box, end);
        }
    }

    void checkClearSpan() {
        // The rule is copied because the mask is changed for this check; the table must keep its
        // own.
        ValueRule range = ruleOf(span).range;
        range.mask = "0.000";
        // The clear span is read from a label of the form, but must lie in the same range as the
        // span.
        const CheckedValue clearSpan = checkRange(units, form.lblClearSpan.Caption(), range);
        if (!clearSpan.valid()) errors.add("Clear Span Dimension, " + clearSpan.error);
    }

    void checkRidge() {
        const GeneralBoxRule& rule = ruleOf(ridgeLocation);
        // The general check of this box looks just at whether a location is given, so the range is
        // applied here.
        add(ValidateTextBoxValue(units, textOf(ridgeLocation), rule.range, rule.leftLabel));
        const double least = texts.number(limitRidgeFromSupport);
        // The ridge must keep the least distance from both bearings. With a least distance of 2
        // and a clear span of 40, ridge distances from 2 to 38 pass; the bounds themselves are
        // allowed.
        if (input.RidgeDistance < least || input.RidgeDistance + least > input.ClearSpan)
            errors.add("Ridge location must be at least " + units.lengthText(least, true) +
                       " from face of bearing.");
    }

    const Units& units;
    TextDatabase& texts = units.services.texts;
    cfrmGeneral& form;
    const TrussInput& input;
    ErrorLines errors;
};

}  // namespace

// The number of the box is its place in the table, so a new box needs its row at the same place as
// in GeneralBox.
const GeneralBoxRule& ruleOf(GeneralBox box) {
    return rules[numberOf(box)];
}

// The first web and the ridge location go to their own checks, and the rest are checked against
// the range in the table. A valid cutoff limit is then written anew by FormatLength; an invalid
// one keeps the text that came with its error.
CheckedValue checkGeneralBox(const Units& units, GeneralBox box, End end, Text typed) {
    if (box == firstWeb) return ValidateFirstWebInput(units, end, typed);
    if (box == ridgeLocation) return checkRidgeLocation(units, typed);
    CheckedValue checked = ValidateTextBoxValue(units, typed, ruleOf(box).range, labelOf(box, end));
    // The order of the two conditions matters: the value is read below just for a valid result.
    if (checked.valid() && std::ranges::count(cutoffLimits, box) > 0)
        checked.shown = units.FormatLength(*checked.value, false, 1);
    return checked;
}

// Takes a whole number with or without a mark at its end. With the marks "dD", the texts 45, 45d
// and 45 with a degree sign all reach the range check as 45 with a degree sign.
CheckedValue checkAngle(const Units& units, Text typed, Text marks, const ValueRule& range, TextId label) {
    std::string number(trimmed(typed));
    if (number.ends_with(degreeSign)) {
        // The sign's own length is cut off, as it may take more than one byte; the other marks are
        // single characters.
        number.resize(number.size() - Text(degreeSign).size());
    } else if (!number.empty() && marks.find(number.back()) != Text::npos) {
        number.pop_back();
    }
    // What is left must be a whole number, so 45.5 is refused before its range is looked at.
    if (!wholeNumber(number)) return noAngle(units.services.texts, units.services.texts.caption(label));
    return ValidateTextBoxValue(units, number + degreeSign, range, label);
}

std::string ValidateGeneralInputs(const Units& units, cfrmGeneral& form, const TrussInput& input) {
    return PageCheck(units, form, input).errorLines();
}

}  // namespace trelvapi
