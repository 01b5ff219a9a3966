/*
 * Decides whether a layout can be drilled, and words the reasons if not. CheckDrillability
 * rebuilds the panel groups, lets DrillCheck find room for the specials and measure the panels,
 * and turns both answers into the obstacle, the NotDrillable mark and the state of the user's
 * waiver. The checks go on after a fault, so that one call can give several reasons; withinLimits,
 * once false, stays false.
 */
#include "Drillability.h"

#include "DrillBars.h"
#include "PanelGroups.h"
#include "PanelInputs.h"
#include "TextNumbers.h"
#include "platform/Texts.h"
#include "truss/geometry/ChordIndexTables.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/ModelQuestions.h"
#include "truss/units/Units.h"

namespace trelvapi {
namespace {

constexpr std::size_t relaxedViolations = 2;
constexpr double lengthAllowance = 0.2;  // inches above the longest panel

class DrillCheck {
public:
    DrillCheck(const LayoutContext& context, const MessageLists& lists)
        : context(context),
          lists(lists),
          model(context.mesh.model),
          sizes(context.properties.PanelSizes),
          texts(context.services.texts),
          units(context.units) {
        // The chord has to be settled first, since the mains searched for next are those of this
        // chord.
        reference.chord =
            context.input.BearingLocation == BearingChords::bottomBottom ? Chord::top : Chord::bottom;
        reference.mains = MainPanelLengths(context, reference.chord, SecondMain::search);
    }

    bool specialsFindRoom() {
        const std::vector<Special> violations = specialsWithoutRoom(context, reference);
        for (const Special& special : violations) tell([&] { return noRoomText(special); });
        // A search may pass with two specials that lack room. A final layout may not, whatever the
        // option says.
        const bool isRelaxed = context.options.RelaxDrillSearch && !context.control.FixedLayoutDesigned;
        return violations.size() <= (isRelaxed ? relaxedViolations : 0);
    }

    bool panelsKeepTheirLimits() {
        for (Chord chord : bothChords) checkMainPanels(chord);
        for (Chord chord : bothChords) checkSpecialPanels(chord);
        checkBearingPanels();
        checkRidgePanels();
        return withinLimits;
    }

private:
    // A search has no reader, and words nothing.
    template <class Wording>
    void tell(Wording wording) {
        // The wording comes as a function, so that no text is looked up unless it is needed.
        if (!context.control.FixedLayoutDesigned && !context.options.FixedLayoutRequested) return;
        AddToMessageList(context.services, lists, MessageList::warnings, wording());
    }

    template <class Wording>
    void refuse(Wording wording) {
        withinLimits = false;
        tell(wording);
    }

    MessageText noRoomText(const Special& special) {
        const MessageText text =
            units.lengthText(special.length) + " " + texts.sGetmessage(textNoRoomOnDrill);
        if (special.kind == SpecialKind::panel) return text;
        return text + " " +
               texts.caption(special.kind == SpecialKind::ridge ? textOfRidgePanel : textOfBearingPins);
    }

    // With a maximum of 24.5, a length of 24.69 passes and 24.71 is refused, though the message
    // names 24.5. The minimum has a tolerance of 0.01, and a length of 0 is passed over.
    void checkLength(double length, double shortest, TextId tooShort, TextId tooLong) {
        const auto breaks = [&](TextId fault, double limit) {
            refuse([&] {
                return FormatPanelLength(units, length) + " " + texts.sGetmessage(fault) + " " +
                       FormatPanelLength(units, limit) + ".";
            });
        };
        if (length > sizes.MaxTopPanelLengthAsRead + lengthAllowance) {
            breaks(tooLong, sizes.MaxTopPanelLengthAsRead);
        } else if (length > 0 && length < shortest - drillTolerance) {
            breaks(tooShort, shortest);
        }
    }

    void checkMainPanels(Chord chord) {
        const auto check = [&](double length) {
            checkLength(length, sizes.MinimumMainPanelSizeAsRead, textMainPanelTooShort,
                        textMainPanelTooLong);
        };
        // The other chord is judged by its main group alone. The reference chord has both its
        // mains checked, but equal ones once, which avoids a repeated warning.
        if (chord != reference.chord) return check(mainLength(context.layout.groups.Plain[chord]));
        check(reference.mains.First);
        if (reference.mains.Second != reference.mains.First) check(reference.mains.Second);
    }

    void checkSpecialPanels(Chord chord) {
        for (const PanelGroup& group : drilledGroups(context.layout.groups.Plain[chord])) {
            // The reference's mains have had their own check, against another minimum.
            if (reference.isMain(group.Length) || isDoublePinSpacing(context, group.Length)) continue;
            checkLength(group.Length, sizes.MinimumSpecialPanelSizeAsRead, textPanelTooShort,
                        textPanelTooLong);
        }
    }

    void checkBearingPanels() {
        const ChordIndexTables tables = SetEndConditions(model, context.input, context.chords);
        for (End end : bothEnds) {
            const MembersAtSupport& members = tables.SupportMembers[end];
            // Seen from a support, the inner panel lies towards the opposite end, so at the left
            // support it is the one on the right. An outer panel need not exist.
            checkBearingPanel(end, members.inner, other(end));
            if (members.outer) checkBearingPanel(end, *members.outer, end);
        }
    }

    // The panel lies to that side of the bearing.
    void checkBearingPanel(End end, int member, End side) {
        const TrussInput& input = context.input;
        const double shortest =
            valueOfClip(input, end, [](const auto& clip) { return clip.MinBrgPanelLength; });
        // There is no tolerance here: a panel of exactly the shortest length passes, and one below
        // it is refused.
        if (model.MemberLength[member] >= shortest) return;
        refuse([&] {
            const std::string endName = texts.caption(end == End::left ? textAtLeftEnd : textAtRightEnd);
            // The side is named at a double pin only; elsewhere its mark in the text is replaced
            // by nothing.
            const std::string board = input[end].DoublePinFlag
                                          ? texts.caption(side == End::left ? textLeftOfPin : textRightOfPin)
                                          : "";
            const MessageText text =
                replaceAll(texts.sGetmessage(textBearingPanelTooShort), "<End>", endName);
            return replaceAll(text, "<Board>", board) + " " + units.lengthText(shortest) + ".";
        });
    }

    void checkRidgePanels() {
        const std::optional<ByEnd<int>> members = hingedRidgePanels(context);
        if (!members) return;
        const double shortest = context.properties.Series.MinimumRidgePanelLength;
        // Measures the whole member, with the connector's part that the drill leaves out. Two
        // short panels give one warning.
        if (model.MemberLength[(*members)[End::left]] < shortest ||
            model.MemberLength[(*members)[End::right]] < shortest) {
            refuse([&] {
                return texts.sGetmessage(textRidgePanelTooShort) + " " + units.lengthText(shortest) + ".";
            });
        }
    }

    const LayoutContext& context;
    const MessageLists& lists;
    const TrussModel& model;
    const PanelSizeLimits& sizes;
    const TextDatabase& texts;
    const Units& units;
    DrillReference reference;
    bool withinLimits = true;
};

}  // namespace

std::optional<MeshObstacle> CheckDrillability(const LayoutContext& context, const MessageLists& lists,
                                              quenmar::cCheckBox& chkRelaxDrillConstraints) {
    // Cleared before the mesh is looked at, so that an invalid one, which is no obstacle, does not
    // keep an earlier mark.
    context.layout.NotDrillable = false;
    if (!IsMeshValid(context.mesh.model, context.input)) return std::nullopt;

    // The checks read the plain groups, so these must first be brought in line with the current
    // mesh.
    BuildPanelGroups(context);
    DrillCheck check(context, lists);
    const bool hasRoom = check.specialsFindRoom();
    // The limits stand first in the condition. Behind a false hasRoom they would be skipped, and
    // their warnings lost.
    const bool isDrillable = check.panelsKeepTheirLimits() && hasRoom;
    // A reference, so that setting it to false below changes the user's option itself.
    bool& isWaived = context.options.RelaxDrillLocked;
    // A waiver only keeps this mark off; the obstacle is returned all the same.
    context.layout.NotDrillable = !hasRoom && !isWaived;

    if (!isDrillable) {
        if (matchesPanels(context.input.Matching)) {
            lists.lstOverLoaded.Clear();
            lists.lstOverLoaded.AddItem("Matching layout cannot be drilled.  Continuing to next layout");
        }
    } else if (isWaived) {
        // The first layout that passes both checks ends the waiver and clears its check box, so a
        // later one without room is marked again.
        isWaived = false;
        chkRelaxDrillConstraints.Clear();
    }
    return unless(isDrillable, MeshObstacle::drill);
}

}  // namespace trelvapi
