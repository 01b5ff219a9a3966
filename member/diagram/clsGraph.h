// The diagrams of one member: its spans with loads and holes, and the shears and moments below.
#pragma once
#include <string>
#include <utility>

#include "GraphData.h"
#include "member/model/Receivers.h"
#include "platform/Canvas.h"

namespace selvara {

// Where below the current point the diagrams go.
struct GraphPortion {
    float Top = 0;               // what a picture leaves free above the first diagram, counted in diagrams
    float Height = 0;            // of each diagram, as a part of the surface
    float Margin = 0;            // a margin of 5 leaves a fifth of the width free on each side
    bool InGraphWindow = false;  // the only picture in which the diagrams have titles, as they have on paper
};
// Two margins choose what is drawn; with all others the diagrams are a quarter higher.
constexpr float graphViewMargin = 9, loadPictureMargin = 10;  // the second has no shears and moments

class clsGraph : public DiagramReceiver {
public:
    // Members are appended from left to right, everything else in any order.
    void AppendMember(float length, MemberKind kind) override;
    void AppendLoad(const DiagramLoad& load) override;
    void AppendHole(float diameter, float height, float width, float location) override;
    void OverallVMLength(double length) override;
    void AppendVM(double shearRight, double shearLeft, double moment, double location) override;

    // A walk through the loads in the order they came. All below are of the current one; Error 9 at the end.
    void MoveFirst() { position = 0; }
    void MoveNext() { ++position; }
    bool IndexEOF() const { return position >= data.Loads.size(); }
    const std::string& Label() const { return current().Label; }  // "P1" of a point load, "W2" of others
    std::int32_t LoadID() const { return current().LoadID; }
    bool PointLoad() const { return current().PointLoad; }
    float StartingLoad() const { return current().StartLoad; }
    float EndingLoad() const { return current().EndLoad; }
    float StartLocation() const { return current().StartLocation; }
    float EndLocation() const { return current().EndLocation; }
    void AppendLabels();  // writes its label and length into the drawing

    void caption(std::string text) { data.Caption = std::move(text); }  // stands below the diagrams

    // Leaves the current point at the left edge below the diagrams. The preview page shows the loads only.
    void ShowGraphs(platform::Canvas& canvas, const GraphPortion& portion, bool loadsOnly = false) const;

    // Draws an arrow at the current x, with its point on "zeroHeight": direction 0 is the mark of a support,
    // twice "size" wide, and any other the arrow of a downward load. Pen and current point stay as they are.
    static void VSDrawArrow(platform::Canvas& canvas, int direction, double size, double zeroHeight,
                            std::int32_t colour);

private:
    const GraphLoad& current() const;

    GraphData data;
    std::size_t position = 0;
};

}  // namespace selvara
