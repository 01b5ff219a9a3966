// clsDesign: hands the floor of the candidate to the check of its vibration, and keeps the results on it.
#include "clsDesign.h"
#include "member/model/clsGeometry.h"

namespace selvara {

// Spans of joists count in full, those of trusses between their supports.
void clsDesign::ResetVibration(bool openWeb) {
    vibration->Reset();
    for (int span = 1; span <= geometry->Count(countSpans); ++span)
        vibration->AppendMember(geometry->ClearSpanLength(span, !openWeb));
}

std::string clsDesign::VibrationCalc(const FloorCalculation& floor) {
    clsProduct& product = candidate();
    product.VibrationNote(vibration->Calc(floor));
    product.VibrationRating(vibration->Rating());
    product.PerformanceNote(vibration->Note(true));
    product.PerformanceRating(vibration->Rating(true));
    return product.PerformanceNote();
}

}  // namespace selvara
