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

// By these forces of a part the places of a load are compared: the tension, the moment, the shear, and what a
// pin gives to its chord along the grain.
using Measures = std::array<double, 4>;

// What acts on a part: at a pin on the ends of both panels; of a member `onRight` alone, which is on its
// start.
using Ends = PanelPointForces;

// What some cases do to a part, and how far they press the chord on the outer faces of its supports.
struct Effect {
    Ends ends;
    ByEnd<double> sinks;

    void add(const Effect& more, double factor);
};

// A load at one of its places, as a part feels it.
struct Choice {
    const LoadPlace* place;
    Effect effect;
    Measures measures;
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
    const std::vector<Measures> directions;  // in which force and moment may strain a chord

    // These go by the place of the varying case.
    std::vector<FreePanels> fixedLoads;
    std::vector<CheckedForces> checked;
};

// A part of the truss. It looks for the arrangements that may govern it in each design case, and takes them
// down for the checks.
class ArrangedPart {
public:
    virtual ~ArrangedPart() = default;

    void lookAtArrangements();

protected:
    // The part lies between two nodes, or on one.
    ArrangedPart(VaryingTruss& truss, const MemberEnds& nodes);

    virtual bool countsUnderSafeLoad() const = 0;
    virtual Ends endsIn(const Table<EndForces>& forces) const = 0;
    virtual Measures measuresOf(const Ends& ends, const LoadPlace& place) const = 0;

    // Whether a load at this place may do more than its measures tell.
    virtual bool isOnPart(const LoadPlace& place) const = 0;

    // Takes down an arrangement of a varying case, by its place.
    virtual void note(std::size_t number, const Ends& ends, const Arrangement& arrangement) = 0;

    VaryingTruss& truss;
    const TrussModel& model = truss.context.model;
    LoadCaseTables& cases = truss.layout.cases;

private:
    struct Arranged;

    const Choices& choicesOf(const VaryingLoad& load);
    void lookAt(std::size_t number);
    void tryDirections(Arranged& all);
    void tryPlacesOnPart(Arranged& all);
    // Whether the load is tried out in each way of being absent, and present.
    bool mayMislead(const VaryingLoad& load) const;
    void tryOut(std::size_t number, Effect effect, const Arrangement& arrangement);

    const ByEnd<double> neighbourhood;  // where small steps of a load count
    Table<Effect> byCase;               // of the analysis cases
    std::map<const void*, Choices> known;
};

}  // namespace trelvapi
