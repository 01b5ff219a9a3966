// Puts loads on chord members, as the member loads of the analysis case in the making.
#pragma once
#include <optional>
#include <vector>

#include "LoadContext.h"
#include "MemberLoadTables.h"
#include "truss/records/TrussLoadList.h"

namespace trelvapi {

// A part of a member, in inches along it.
struct Stretch {
    double from = 0;
    double to = 0;

    // What two stretches have in common, if it is long enough to carry a load.
    std::optional<Stretch> sharedWith(const Stretch& other) const;
};

struct MemberStretch {
    int member;
    Stretch stretch;
};

// The dead or the live part of a load of a group.
struct PartOfLoad {
    const TrussGroupLoad& load;
    double start;  // its two magnitudes
    double end;
    double thrust;
};

class Placement {
public:
    Placement(const LoadContext& context, MemberLoadTables& tables);

    // Places what stands on this stretch of a member of a point, uniform or tapered load.
    void placeGravityLoad(const PartOfLoad& part, int member, Stretch within);

    // Places angled and axial loads. The deck takes their thrust out along the whole top chord, so every
    // member of it gets a share.
    void placeThrust(const PartOfLoad& part, int member);

    // Adds the parts of a member that the group's replacing loads leave to the base loads.
    void FindBaseLoadSegments(const TrussLoadGroup& group, int member,
                              std::vector<MemberStretch>& segments) const;

    // `intensity` is in pounds per horizontal inch, positive upward.
    void addLineLoad(int member, Stretch stretch, double intensity, Shape shape = Shape::uniform,
                     bool isBaseLoad = false);

    // Adds a force in the axes of the truss, at `position` along the member.
    void addForce(int member, double position, double x, double y, Shape shape = Shape::point);

private:
    void PlaceConcentratedLoad(const PartOfLoad& part, int member, Stretch within);
    void shareBetweenPins(int member, double position, double force);
    void PlaceDistributedLoad(const PartOfLoad& part, int member, Stretch within);
    void placeBeyondBottomChord(const PartOfLoad& part, End end);
    void addLinearLoad(int member, Stretch stretch, double first, double last);
    void addForceAtNode(int member, End end, double x, double y);
    void addThrustToDeck(int member, double thrust);

    double positionOn(int member, double station) const;
    std::optional<Stretch> stretchUnder(const TrussGroupLoad& load, int member) const;
    int FindEndLoadMember(Chord chord, End end) const;

    const LoadContext& context;
    const TrussModel& model;
    MemberLoadTables& tables;
    Table<double> ChordStations;  // by member: how far its start lies to the right of its chord's
    double topChordLength;        // horizontal, in whole inches
};

}  // namespace trelvapi
