// How one part of the truss fares where loads may stand at many places or be absent. Every arrangement of
// them counts as a design case of its own does, with forces that act together. As forces are linear, the
// frame needs no further analysis for them.
#pragma once
#include <array>
#include <map>

#include "CheckedForces.h"
#include "FreePanels.h"
#include "PanelPoints.h"
#include "SupportFaces.h"

namespace trelvapi {

// By these forces of a part the places of a load are compared.
struct Measures {
    double tension = 0;
    double moment = 0;
    double shear = 0;       // of a panel that at its left end
    double otherForce = 0;  // that at its right end; of a pin what it gives to its chord along the grain
};

// What acts on a part: at a pin on the ends of both panels; of a member `onRight` alone, which is on its
// start.
using Ends = PanelPointForces;

// What some cases do to a part, and how far they press the chord on the outer faces of its supports.
struct Effect {
    Ends ends;
    ByEnd<double> sinks;

    void add(const Effect& more, double factor) {
        addForce(ends.onLeft, more.ends.onLeft, factor);
        addForce(ends.onRight, more.ends.onRight, factor);
        sinks[End::left] += factor * more.sinks[End::left];
        sinks[End::right] += factor * more.sinks[End::right];
    }
};

// A load at one of its places, as a part feels it.
struct Choice {
    const LoadPlace* place;
    Effect effect;
    std::vector<const MemberLoad*> loadsOnPart;  // without what the frame brings there
};

struct Choices {
    std::vector<Choice> all;
    std::vector<const Choice*> furthest;  // in each direction; none where the load is better absent
    std::vector<const Choice*> onPart;    // those that do more than their measures tell

    const Choice* nearestTo(double x) const;
};

// The choice of each load of a design case; none where it is absent.
using Arrangement = std::vector<const Choice*>;

// What the parts share.
struct VaryingTruss {
    VaryingTruss(const LoadContext& context, const std::vector<VaryingCase>& varying, AnalysedLayout& layout);

    const LoadContext& context;
    const std::vector<VaryingCase>& varying;
    AnalysedLayout& layout;
    const SupportFaces faces;
    const double lever;  // a force strains a chord as this much of it does as a moment

    // These go by the place of the varying case.
    std::vector<FreePanels> fixedLoads;
    std::vector<CheckedForces> checked;

    // What the part in work makes of the places of each load. Loads with the same places share it, and one
    // part after the other its memory.
    std::vector<std::vector<Choices*>> choices;
    std::map<const void*, Choices> byPlaces;
};

// A part of the truss. It looks for the arrangements that may govern it in each design case, and takes them
// down for the checks.
class ArrangedPart {
public:
    virtual ~ArrangedPart() = default;

    void lookAtArrangements();

protected:
    // The part lies between two nodes, or on one. It feels what acts on the end of one member, and on the
    // start of another.
    ArrangedPart(VaryingTruss& truss, const MemberEnds& nodes, std::optional<int> ending, int starting);

    virtual bool countsUnderSafeLoad() const = 0;
    virtual Measures measuresOf(const Choice& choice) = 0;
    virtual bool carries(const MemberLoad& load) const = 0;

    // Whether a load at this place may do more than its measures tell.
    virtual bool isOnPart(const LoadPlace& place) const = 0;

    // Takes down the arrangements of a varying case, which is told by its place.
    virtual void begin(std::size_t number) = 0;
    virtual void note(const Ends& ends, const Arrangement& arrangement) = 0;

    VaryingTruss& truss;
    const TrussModel& model = truss.context.model;
    LoadCaseTables& cases = truss.layout.cases;

private:
    struct Arranged;

    void findChoices(const VaryingLoad& load, Choices& choices);
    void lookAt(std::size_t number);
    void tryDirections(Arranged& all);
    void tryPlacesOnPart(Arranged& all);
    void tryPlacesBesideOthers(Arranged& all);
    // Whether the load is tried out in each way of being absent, and present.
    bool mayMislead(const VaryingLoad& load) const;
    void tryOut(const Effect& effect, const Arrangement& arrangement);

    const std::optional<int> ending;
    const int starting;
    const ByEnd<double> neighbourhood;  // where small steps of a load count
    Table<Effect> byCase;               // of the analysis cases
    std::vector<const Choice*> tried;   // the arrangements of the case in work, one after the other
};

}  // namespace trelvapi
