// clsInputData: the use of the member, its product and its application loads. They go into the design first
// and then into the working copy. Where the design tells the user that it keeps its own value, the copy still
// takes the new one: it may be that of a user who is allowed more.
#include "Refusals.h"
#include "clsInputData.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {

using platform::Text;

// ---- The use, and the kind of member

void clsInputData::TypeUse(Text name) {
    design().TypeUse(name);
    InputDetail().AppMemUse = name;
    InputDetail().Glued = platform::hasText(name, "Glued");
    output->ResetAnalysis(openWeb);
}

void clsInputData::Glued() const {
    if (!design().IsFloor() || design().IsBeam()) refuse(gluedNotAllowed, services.texts);
}

bool clsInputData::IsLatticaSeries(Text series) {
    return familyOf(series) == ProductFamily::openWebTruss;
}

void clsInputData::IsLattica(bool value) {
    if (value == openWeb) return;
    openWeb = value;
    output->ProductList = output->DepthList = output->TributaryList = "";
    output->ResetAnalysis(openWeb);
}

// ---- The product

void clsInputData::Series(Text value) {
    IsLattica(IsLatticaSeries(value));
    design().Series(value);
    InputDetail().Series = value;
}

void clsInputData::Category(Text value) {
    design().Category(value);
    InputDetail().Series = value;
}

void clsInputData::Item(Text value) {
    design().Item(value);
    InputDetail().Series = value;
}

void clsInputData::ProductType(Text value) {
    design().ProductType(value);
    InputDetail().Product = value;
}

void clsInputData::Grade(Text value) {
    design().Grade(value);
    InputDetail().Grade = value;
}

void clsInputData::Profile(MemberProfile value) {
    if (value != parallelProfile) {
        // Sawn and glued-laminated timber has no such profile, whatever use a file gives it.
        const bool isSolid = familyOf(InputDetail().Series) == ProductFamily::beam;
        if (!openWeb && (design().IsFloor() || design().IsBeam() || isSolid))
            refuse(taperedNotAllowed, services.texts);
        if (design().Multiple() == 0) design().Multiple(1);
    }
    design().Profile(value);
    InputDetail().Profile = profileNames[value];
}

void clsInputData::Width(float inches) {
    design().Width(inches);
    InputDetail().Width = inches;
}

void clsInputData::EndDepth(int end, float inches) {
    design().EndDepth(end, inches);
    InputDetail().Depth = inches;
}

void clsInputData::Multiple(std::int16_t plies) {
    design().Multiple(plies);
    InputDetail().Multiple = plies;
}

// A beam may wait for its width: its design is refused until then.
void clsInputData::Tributary(float feet) {
    if (feet == 0 && !design().IsBeam() && loads().MixedUnits()) refuse(noTributary, services.texts);
    design().Tributary(feet);
    InputDetail().Tributary = feet;
}

void clsInputData::DeflectionCriteriaLL(float ratio) {
    design().DeflectionCriteriaLL(ratio);
    InputDetail().LLDefl = platform::toInt16(ratio);
}

void clsInputData::DeflectionCriteriaTL(float ratio) {
    design().DeflectionCriteriaTL(ratio);
    InputDetail().TLDefl = platform::toInt16(ratio);
}

void clsInputData::Repetitive(bool) {
    const bool isJoist = !design().IsBeam();
    design().Repetitive(isJoist);
    InputDetail().Repetitive = isJoist;
}

// ---- The floor

void clsInputData::CheckPerformance(bool value) {
    InputDetail().CheckPerformance = design().CheckPerformance = output->PerformanceCheck = value;
}

void clsInputData::Topping(std::int16_t code, std::string name) {
    Vibration().Topping(code, std::move(name));
    InputDetail().Topping = design().ToppingMaterial = code;
}

void clsInputData::Sheathing(std::int16_t code, std::string name) {
    Vibration().Sheathing(code, name);
    InputDetail().Sheathing = design().DeckMaterial = code;
    design().DeckMaterialName = std::move(name);
}

void clsInputData::Ceiling(std::int16_t code, std::string name) {
    Vibration().Ceiling(code, std::move(name));
    InputDetail().Ceiling = design().CeilingMaterial = code;
}

void clsInputData::Bridging(std::int16_t code, std::string name) {
    Vibration().Bridging(code, std::move(name));
    InputDetail().Bridging = code;
}

// ---- How long the application loads act

void clsInputData::AppLoadDuration(float value) {
    const bool isPercentage = value > 10;
    const float factor = platform::roundEven(isPercentage ? value / 100 : value, 4);
    const float percentage = platform::roundEven(isPercentage ? value : value * 100, 4);
    UserLoadDuration(InputDetail().AppLoadDurIndex, factor);
    design().AppLoadDuration(factor);
    InputDetail().AppLoadDur = platform::toInt16(percentage);
}

void clsInputData::AppLoadDurationIndex(std::int16_t loadType) {
    if (loadType < 0 || loadType >= loadTypeCount) return;
    InputDetail().AppLoadDurIndex = design().AppLoadDurationIndex = loadType;
}

}  // namespace selvara
