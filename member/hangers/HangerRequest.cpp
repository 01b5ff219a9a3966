/*
 * Brings loads into the form that the service rates, writes the body of a request, and tells
 * whether a hanger carries given loads. Critical and maximum loads both pass through
 * NormaliseLoad, and the results serve BuildHangerRequest as well as carries, so a capacity is
 * compared with the same kind of figure that was asked for. The JSON is put together from the
 * inside out by small helpers that join finished pieces of text.
 */
#include "HangerRequest.h"

#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

constexpr std::int32_t normalDuration = 100;
constexpr std::int32_t permanentLimitStates = 65, shortTermLimitStates = 115;
constexpr std::int32_t permanentAllowable = 90, windAllowable = 160;
constexpr std::int32_t allowableStressCode = 20, limitStatesCode = 41;  // the service's building codes

// Raises the pounds in inverse proportion to the duration: 420 lb at 90 are 42000 / 90, so 467 lb
// at 100. The duration must not be 0, which the callers see to by their conditions.
HangerLoad atNormalDuration(HangerLoad load) {
    // Multiplied in double, so that toInt32 sees a product that is too large, where 32-bit
    // arithmetic would have overflowed already.
    const std::int32_t hundredfold = platform::toInt32(static_cast<double>(load.pounds) * normalDuration);
    return {platform::toInt32(static_cast<double>(hundredfold) / load.duration), normalDuration};
}

// The name is written without escaping, so it must be plain text, as the literals passed here are.
std::string number(const char* name, double value) {
    return "\"" + std::string(name) + "\": " + platform::plain(value);
}

std::string braced(const std::vector<std::string>& members) {
    return "{" + platform::join(members, ", ") + "}";
}

std::string object(const char* name, const std::vector<std::string>& members) {
    return "\"" + std::string(name) + "\":" + braced(members);
}

std::string hangerOptions(const HangerRequestRecord& record) {
    return object("hangerOptions",
                  {object("topFlangeOptions", {number("topFlangeOffset", record.tfosType),
                                               number("topFlangeOpenClosedAngle", record.tfoc),
                                               number("topFlangeOpenClosedType", record.tfocType),
                                               number("topFlangeSlopedDownAngle", record.tfsl),
                                               number("topFlangeSlopedDownType", record.tfslType)}),
                   object("verticalAlignment", {number("alignmentDirection", 0), number("alignmentOffset", 0),
                                                number("alignmentOrigin", 0)})});
}

std::string headerMember(const HangerRequestRecord& record) {
    return object("headerMember",
                  {number("depth", record.hHeight), number("material", record.hType),
                   number("ply", record.hPly), number("topChord", 1), number("width", record.hWidth)});
}

// The loads come separately from the record, so one query can be asked with its critical and with
// its maximum loads.
std::string joistMember(const HangerRequestRecord& record, const AskedLoads& loads) {
    return object(
        "joistMember",
        {object("angle", {number("skewAngle", record.Skew[0]), number("skewType", record.SkewType[0]),
                          number("slopeAngle", record.Slope[0]), number("slopeType", record.SlopeType[0])}),
         number("depth", record.jHeight[0]),
         object("loads", {number("load", loads.down.pounds), number("uplift", loads.uplift.pounds)}),
         number("material", record.jType[0]), number("ply", record.jPly[0]),
         number("width", record.jWidth[0])});
}

AskedLoads normalised(const CHangerVAZ& query, HangerLoad down, HangerLoad uplift) {
    return {NormaliseLoad(down, LoadDirection::down, query.LimitStatesMethod),
            NormaliseLoad(uplift, LoadDirection::up, query.LimitStatesMethod)};
}

}  // namespace

// Limit states and the other method rate different durations, and each treats uplift in its own
// way. Depending on the case the load is raised to duration 100, keeps its pounds under duration
// 100, or passes through unchanged.
HangerLoad NormaliseLoad(HangerLoad load, LoadDirection direction, bool limitStates) {
    const bool isDown = direction == LoadDirection::down;
    const HangerLoad unraised{load.pounds, normalDuration};
    if (limitStates) {
        // Both ends belong to the range. At 100 the pounds come out as they went in, but their
        // hundredfold must still fit into 32 bits.
        if (load.duration >= permanentLimitStates && load.duration <= normalDuration)
            return atNormalDuration(load);
        // At 115 a downward load of 1000 lb is sent as 1000 lb at 100; an uplift keeps its 115.
        return isDown && load.duration == shortTermLimitStates ? unraised : load;
    }
    // Downward loads keep any duration here. An uplift keeps only 160; at 90 it is raised, and at
    // others, such as 125, just the duration becomes 100.
    if (isDown || load.duration == windAllowable) return load;
    return load.duration == permanentAllowable ? atNormalDuration(load) : unraised;
}

AskedLoads criticalLoads(const CHangerVAZ& query) {
    return normalised(query, {query.CriticalLoad, query.CriticalLoadDuration},
                      {query.CriticalUpLift, query.CriticalUpLiftDuration});
}

AskedLoads maximumLoads(const CHangerVAZ& query) {
    return normalised(query, {query.MaximumLoad, query.MaximumLoadDuration},
                      {query.MaximumUpLift, query.MaximumUpLiftDuration});
}

// Both directions must hold. A load of 0 or less asks for nothing, so a hanger with an uplift of
// -1 still passes where there is no uplift.
bool carries(const CsstHgrOut& hanger, const AskedLoads& loads) {
    const auto suffices = [](std::int32_t capacity, HangerLoad load) {
        return load.pounds <= 0 || capacity >= load.pounds;
    };
    return suffices(hanger.Load, loads.down) && suffices(hanger.Uplift, loads.uplift);
}

// The loads must be normalised already, since their pounds and durations are written as they come.
// Order and spacing of the members are fixed by a test that compares the whole text.
std::string BuildHangerRequest(const CHangerVAZ& query, const AskedLoads& loads) {
    const HangerRequestRecord record = query.FillHangerRequestRecord();
    return braced({
        number("buildingCode", query.LimitStatesMethod ? limitStatesCode : allowableStressCode),
        number("concealed", 0),
        object("designInformations", {number("downloadDurationType", loads.down.duration),
                                      number("upliftLoadDurationType", loads.uplift.duration)}),
        number("fastenerType", 0),
        object("filters",
               {number("depth", 0), R"("series": "")", number("webStiffeners", 0), number("width", 0)}),
        hangerOptions(record),
        headerMember(record),
        joistMember(record, loads),
        number("ledger", record.ledgerType),
        number("manufacturer", 0),
        number("sort", record.Sort),
        number("style", record.Style),
    });
}

}  // namespace selvara
