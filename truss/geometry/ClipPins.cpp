/*
 * Finds the offset of a clip's pin from the support's inside face and, for double pins, their
 * spacing along the chord. Offsets are positive into the span and negative over the support. A
 * centred clip tries one bearing after another until enough chord lies beyond the pin, while the
 * other styles follow directly from the clip's geometry. A clip that finds no room still returns
 * its last offset, together with a fault.
 */
#include "ClipPins.h"

#include <cmath>

#include "Angles.h"
#include "platform/Numbers.h"

namespace trelvapi {

namespace {

// Inches by which a spacing or an outer pin's bearing may miss its limit.
constexpr double spacingAllowance = 0.0005;
constexpr double centreMargin = 0.25;       // of chord beyond the need, for a pin to stay at the centre
constexpr double pinSpread = 0.0625;        // each of two centred pins moves out by it where there is room
constexpr double outerPinAllowance = 0.25;  // by which the outer pin may miss its least bearing

// How far the clip's turn on a sloping chord carries the pin along the span.
double rotationReach(const BearingClipRecord& clip, double slope) {
    return clip.RotationDistance * std::cos(radiansOf(clip.RotationAngle) + slope);
}

class CentredClip {
public:
    CentredClip(const BearingClipRecord& clip, const ClipSeat& seat) : clip(clip), seat(seat) {}

    ClipPins place(FirstPlace first) {
        if (first != FirstPlace::preferredBearing && fitsAt(centre(first))) return pins;

        const bool atPreferred = placeAt(clip.PreferredPinBearing) >= clip.PTEFIX;
        // Each placeAt call overwrites the offset, and the last one stands. The least bearing may
        // be tried only once the preferred one has failed, so the order around && matters.
        if (!atPreferred && placeAt(clip.MinimumPinBearing) < clip.PTEFIX - cutoffAllowance) {
            pins.fault = ClipFault::tooNearChordEnd;
        } else if (seat.doublePin) {
            placeOuterPin(atPreferred);
        }
        return pins;
    }

private:
    double alongChord(double run) const { return run / std::cos(seat.slope); }
    double skewCut() const { return std::abs(std::tan(seat.skew)) * seat.halfChordWidth; }

    // Places the pin, and answers the length of chord beyond it.
    double placeAt(double bearing) {
        const double offset = -(rotationReach(clip, -seat.slope) + bearing);
        pins.offset = roundedOffset(offset);
        return alongChord(offset) + seat.chordLength;
    }

    bool fitsAt(double bearing) {
        // Without skew, a PTEFIX of 2 asks for 2.25. A pin at 2.75 on a chord length of 4.9 leaves
        // 2.15 and has to give way.
        return clip.PTEFIX + centreMargin <= placeAt(bearing) / std::cos(seat.skew) - skewCut();
    }

    double centre(FirstPlace first) {
        if (first == FirstPlace::centre)
            return seat.doublePin ? centreTwoPins() : roundedOffset(seat.width / 2);
        // At 30 degrees a half width of 1.75 loses 1.01 to the skew. With PTEFIX 2, a support of
        // 5.5 and a chord length of 5.7, 3.01 exceeds 2.95, so the square width is halved, giving
        // 2.75.
        const bool cramped = skewCut() + clip.PTEFIX > seat.chordLength - seat.width / 2;
        return roundedOffset(seat.width / (cramped ? 1 : std::cos(seat.skew)) / 2);
    }

    // Centres two pins, and answers the bearing of the inner one.
    double centreTwoPins() {
        const double bearing = roundedOffset(seat.width / 2 - clip.MinDistanceBetweenDblPins / 2);
        // A width of 7.25, a least distance of 3 and a least bearing of 1 give 2.125 here; the
        // spread then makes it 2.0625, with a spacing of 3.125.
        const double spread = bearing - pinSpread > clip.MinimumPinBearing ? pinSpread : 0;
        pins.spacing = alongChord(clip.MinDistanceBetweenDblPins + 2 * spread);
        return bearing < clip.MinimumPinBearing ? roundedOffset(clip.MinimumPinBearing) : bearing - spread;
    }

    void placeOuterPin(bool innerAtPreferred) {
        pins.spacing = alongChord(clip.MinDistanceBetweenDblPins);
        const double outerBearing = seat.width + pins.offset - pins.spacing;
        const double leastBearing = clip.MinimumPinBearing - outerPinAllowance;
        if (outerBearing < leastBearing - spacingAllowance) {
            // Moving the inner pin to its least bearing gives the outer one more room. A pin that
            // failed at the preferred bearing already stands there.
            if (innerAtPreferred) pins.offset = -clip.MinimumPinBearing;
            const double run = std::cos(seat.slope) * clip.MinDistanceBetweenDblPins;
            if (seat.width + pins.offset - run < leastBearing - cutoffAllowance) {
                pins.fault = ClipFault::supportTooNarrow;
            }
        } else if (outerBearing >= clip.PreferredPinBearing) {
            pins.spacing =
                -(rotationReach(clip, seat.slope) + clip.PreferredPinBearing) + seat.width + pins.offset;
        }
    }

    const BearingClipRecord& clip;
    const ClipSeat& seat;
    ClipPins pins;
};

}  // namespace

double roundedOffset(double inches) {
    return platform::roundEven(inches, 4);
}

ClipPins PlaceRotatedClip(const BearingClipRecord& clip, const ClipSeat& seat) {
    ClipPins pins{.offset = roundedOffset(rotationReach(clip, seat.slope))};
    if (!seat.doublePin) return pins;
    pins.spacing = (seat.width + pins.offset + rotationReach(clip, -seat.slope)) / std::cos(seat.slope);
    if (pins.spacing < clip.MinDistanceBetweenDblPins - spacingAllowance)
        pins.fault = ClipFault::pinsTooClose;
    return pins;
}

ClipPins PlaceCentredClip(const BearingClipRecord& clip, const ClipSeat& seat, FirstPlace first) {
    return CentredClip(clip, seat).place(first);
}

double PedestalPinOffset(const BearingClipRecord& clip, double firstWebAngle) {
    return clip.RotationDistance * std::sin(radiansOf(clip.RotationAngle) - firstWebAngle) -
           clip.CenterlineClipEars;
}

double flushPinOffset(const ClipDesignRecord& clip, double skew) {
    // On a square support the thickness cancels out. At a skew of 60 degrees the pin moves one
    // thickness toward the span: a face distance of 1 and a thickness of 0.25 give -0.75 instead
    // of -1.
    return -(clip.FaceToSupportPin + clip.SupportAngleThickness -
             clip.SupportAngleThickness / std::cos(skew));
}

}  // namespace trelvapi
