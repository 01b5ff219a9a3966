/*
 * Runs a fixed table of message builders over a design and files their lines, then heads the list
 * of overloaded members with a count of what was found. Each step joins a builder to a list and to
 * a test that decides whether it runs. The order of the table is the order of the messages, and
 * oldDesignMessage has two rows because it goes to two lists. The summary counts what is already
 * in the lists, so they must be filled before it is made.
 */
#include "DesignMessages.h"

#include "Builders.h"
#include "truss/records/InputQuestions.h"

namespace trelvapi {

namespace {

// A builder for one end of the truss or of a chord.
template <auto builder, auto place>
MessageLines at(const MessageContext& context) {
    // Fixes the place at compile time, so that a builder with two parameters becomes a plain
    // function of the context and fits Step::builder.
    return builder(context, place);
}

// The default test of a Step; with it the loop can call applies without first asking whether there
// is one.
bool always(const MessageContext&) {
    return true;
}

bool isIndependent(const MessageContext& context) {
    return context.input.Matching == MatchingMode::independent;
}

bool mayChooseItsPanels(const MessageContext& context) {
    return isIndependent(context) || context.input.Matching == MatchingMode::camber;
}

// Whether it is the user's own layout, where the top chord begins at a chord end and not in a flush clip.
bool isFixedFromChordEnd(const MessageContext& context) {
    return context.options.FixedLayoutRequested && !bIsClipEndConfiguration(context.input, End::left);
}

// The caution about an asymmetric layout asks for a mark on the left end, so it is given only
// while no end is painted.
bool isUnpainted(const MessageContext& context) {
    return context.input.PaintedTrussEnd == 0;
}

bool isFloor(const MessageContext& context) {
    return context.parameters.isFloor();
}

// A client has no means to change the details of an end.
bool isForPerson(const MessageContext& context) {
    return !context.services.flags.APIMode;
}

// Whether the message is for a client alone, as a person has chosen what it tells of.
bool isForClient(const MessageContext& context) {
    return !isForPerson(context);
}

// A row of the table below. It holds plain function pointers, which lets the table be constexpr,
// so a builder cannot carry state of its own. The list is only a default, as a line may name
// another.
struct Step {
    MessageLines (*builder)(const MessageContext&);
    MessageList list;
    bool (*applies)(const MessageContext&) = always;
};

using enum MessageList;

// clang-format off
constexpr Step steps[] = {
    {oldDesignMessage,                                  overloaded},
    {oldDesignMessage,                                  warnings},
    {bWebAngleMessages,                                 warnings},
    {bWebSlopeAndLengthMessages,                        warnings},
    {bLightTrussWarning,                                warnings},
    {bChordSlopeCaution,                                warnings},
    {bSupportReactionWarning,                           warnings},
    {bUpliftWarning,                                    warnings},
    {bCamberLengthDifferenceWarning,                    warnings},
    {at<bCutoffLengthWarning, Segment::topLeft>,        warnings},
    {at<bCutoffLengthWarning, Segment::bottomLeft>,     warnings},
    {at<bCutoffLengthWarning, Segment::topRight>,       warnings},
    {at<bCutoffLengthWarning, Segment::bottomRight>,    warnings},
    {at<bChordExtensionWarning, Segment::topLeft>,      warnings},
    {at<bChordExtensionWarning, Segment::bottomLeft>,   warnings},
    {at<bChordExtensionWarning, Segment::topRight>,     warnings},
    {at<bChordExtensionWarning, Segment::bottomRight>,  warnings},
    {bStarterWebWarnings,                               warnings},
    {bBridgingPinCaution,                               warnings},
    {bDoublePinWebWarnings,                             warnings},
    {bCamberCaution,                                    warnings, isIndependent},
    {bPanelCountWarning,                                warnings, mayChooseItsPanels},
    {bScissorsCamberWarning,                            warnings},
    {bDesignSpanWarning,                                warnings},
    {bWebMaterialWarning,                               warnings},
    {bWebPairingWarning,                                warnings},
    {bSpliceNearRidgeWarning,                           warnings},
    {bLeftBearingSpanWarning,                           warnings, isFixedFromChordEnd},
    {bTopChordEndMismatchWarning,                       warnings, isFixedFromChordEnd},
    {bReinforcedEndWarnings,                            warnings},
    {bWetUseReinforcementWarning,                       warnings},
    {bDeckWidthWarning,                                 warnings, isFloor},
    {bRidgeGeometryWarnings,                            warnings},
    {bEndWebDetailWarnings,                             warnings, isForPerson},
    {bSeries10ChordMaterialCaution,                     warnings},
    {bDetailEndWarning,                                 warnings, isForPerson},
    {bVerticalWebEndWarning,                            warnings},
    {bTopBearingCantileverCaution,                      cautions},
    {bChordOverhangCaution,                             cautions, isForClient},
    {bSlopedClipCautions,                               cautions},
    {bRidgeConnectionCaution,                           cautions},
    {bChordPanelRatioCaution,                           cautions},
    {bAsymmetricLayoutCaution,                          cautions, isUnpainted},
    {at<bCantileverLengthCaution, End::left>,           cautions},
    {at<bCantileverLengthCaution, End::right>,          cautions},
    {bBottomChordForceCaution,                          cautions},
    {bCamberSettingCaution,                             cautions},
    {bDeflectionCautions,                               cautions},
    {at<bChordExtensionCaution, Segment::topLeft>,      cautions},
    {at<bChordExtensionCaution, Segment::bottomLeft>,   cautions},
    {at<bChordExtensionCaution, Segment::topRight>,     cautions},
    {at<bChordExtensionCaution, Segment::bottomRight>,  cautions},
    {bLoadTypeCautions,                                 cautions},
    {bWetUseCaution,                                    cautions},
    {bWoodReductionCaution,                             cautions},
    {bLoadListCautions,                                 cautions},
    {extraLoadCheckCaution,                             cautions},
    {bCantileverEndCaution,                             cautions},
    {bConcentratedLoadMessage,                          cautions, isFloor},
    {bScissorsSupportMovementCaution,                   cautions},
    {at<bEndDropCaution, End::left>,                    cautions},
    {at<bEndDropCaution, End::right>,                   cautions},
    {bReinforcedEndCautions,                            cautions},
    {bSkewedEndCautions,                                cautions},
    {flushClipMessage,                                  cautions},
    {doubleClipCaution,                                 cautions},
    {bCode4ClipCaution,                                 cautions},
    {at<bEndChordMaterialCaution, End::left>,           cautions},
    {at<bEndChordMaterialCaution, End::right>,          cautions},
};
// clang-format on

std::optional<TextKind> commonKind(const MessageLines& lines) {
    // The lines are joined only to learn which kind their sum has; the joined words are dropped.
    MessageText all;
    for (const MessageLine& line : lines) all += line.text;
    return all.kind;
}

// A line that begins with blanks goes on from the one before.
int countMessages(const std::vector<MessageText>& lines) {
    // Four blanks at the start mark a continuation, so "A caution" and "     that goes on" count
    // as one message.
    return static_cast<int>(std::ranges::count_if(
        lines, [](const MessageText& line) { return !line.words.starts_with("    "); }));
}

}  // namespace

// The kind is settled once for all lines of a builder, but the list line by line. A builder that
// returns no lines adds nothing.
void BuildDesignMessages(const MessageContext& context, const MessageLists& lists) {
    for (const Step& step : steps) {
        if (!step.applies(context)) continue;
        const MessageLines lines = step.builder(context);
        const std::optional<TextKind> kind = commonKind(lines);
        for (const MessageLine& line : lines) {
            // The line's own list goes first. This is how a builder listed under warnings can
            // still give a caution, as bCamberLengthDifferenceWarning does.
            AddToMessageList(context.services, lists, line.list.value_or(step.list), {line.text.words, kind});
        }
    }
}

// Builds the new summary and finds out on the way whether the list already begins with one. The
// old line is known by its fixed wordings and not by its numbers, which may have changed since.
void AddMessageSummary(Services& services, const MessageLists& lists, const ShopNoteLists& notes,
                       Summary how) {
    // Warnings and cautions are counted as messages, without their continuation lines; shop notes
    // are counted by rows, the program's and the user's together.
    const std::pair<int, TextId> counts[] = {
        {countMessages(lists.found.warnings), textWarningCount},
        {countMessages(lists.found.cautions), textCautionCount},
        {notes.ProgramNotes.size() + notes.UserNotes.size(), textNoteCount},
    };
    const std::string firstLine = lists.lstOverLoaded.List(0);
    bool followsSummary = true;
    // Has a side effect: each wording it fetches is also looked for in the present first line, and
    // one miss clears followsSummary for good. All four wordings must therefore be fetched before
    // the flag is read.
    const auto word = [&](TextId id) {
        const std::string wording = services.texts.caption(id);
        followsSummary &= firstLine.find(wording) != std::string::npos;
        return wording;
    };

    std::string summary = word(textSummary);
    for (const auto& [count, counted] : counts)
        summary += "  " + platform::plain(count) + " " + word(counted);
    // The old summary must go before the new one is inserted, as both stand at index 0. If the
    // first line is something else it is kept, even with Summary::replace, and moves down by one.
    if (how == Summary::replace && followsSummary) lists.lstOverLoaded.RemoveItem(0);
    lists.lstOverLoaded.AddItem(summary, 0);
}

}  // namespace trelvapi
