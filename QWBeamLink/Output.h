// What the truss engine reports about a design. All lists count from 1; Error 9 for a position that they
// lack.
#pragma once
#include <optional>
#include <string>

#include "Enums.h"
#include "Fields.h"
#include "Lists.h"

namespace mirevo {

struct Message {
    std::int32_t MessageID = 0;        // of its text, where it has one
    std::int32_t MessageSourceID = 0;  // of the input or the text that it is about
    std::string MessageString;
    std::int32_t MessageLocationOnOutput = 0;  // MessageOutputLocation
    std::int32_t ErrorType = 0;                // enmErrorType
    bool Ignore = false;

    MIREVO_FIELDS(MessageID, MessageSourceID, MessageString, MessageLocationOnOutput, ErrorType, Ignore)
};

struct CriticalDesignCheck {
    std::int32_t CheckType = 0;  // CriticalCheckType
    float DesignValue = 0, ControlValue = 0;
    std::string Note;  // what controls, and where
    bool Pass = false;
    float Ratio = 0;

    MIREVO_FIELDS(CheckType, DesignValue, ControlValue, Note, Pass, Ratio)
};

// The results of one pattern of live load.
struct PatternDesignValue {
    std::int32_t PatternType = 0;  // LoadingPatternType
    // Each span has its largest deflection, and the smallest one when that is below zero.
    Each<double, 3> LiveLoadDeflectionPos, LiveLoadDeflectionNeg;
    Each<double, 3> TotalLoadDeflectionPos, TotalLoadDeflectionNeg;
    Each<double, 2> ReactionLive, ReactionTotal;  // by support

    double MaxReactionTotal() const { return std::max(ReactionTotal[1], ReactionTotal[2]); }

    MIREVO_FIELDS(PatternType, LiveLoadDeflectionPos, LiveLoadDeflectionNeg, TotalLoadDeflectionPos,
                  TotalLoadDeflectionNeg, ReactionLive, ReactionTotal)
};

class LoadCombinationDesignValue {
public:
    std::int32_t LoadComboID = 0;        // the engine's number of the combination
    std::int32_t LoadGrp = 0;            // LoadGroupType
    std::int32_t LoadDurationClass = 0;  // LoadClass
    std::string LoadGroupLabel;

    std::shared_ptr<PatternDesignValue> AddSupportDesignValue() { return supports.add(); }
    std::int32_t SupportDesignValues_Count() const { return supports.count(); }
    std::shared_ptr<PatternDesignValue> GetSupportDesignValueByIndex(std::int32_t index) const {
        return supports[index];
    }
    void RemoveSupportDesignValueByIndex(std::int32_t index) { supports.remove(index); }
    void ClearSupportDesignValues() { supports.clear(); }

    std::shared_ptr<PatternDesignValue> AddSpanDesignValue() { return spans.add(); }
    std::int32_t SpanDesignValues_Count() const { return spans.count(); }
    std::shared_ptr<PatternDesignValue> GetSpanDesignValueByIndex(std::int32_t index) const {
        return spans[index];
    }
    void RemoveSpanDesignValueByIndex(std::int32_t index) { spans.remove(index); }
    void ClearSpanDesignValues() { spans.clear(); }

    MIREVO_FIELDS(LoadComboID, LoadGrp, LoadDurationClass, LoadGroupLabel, spans, supports)

private:
    RecordList<PatternDesignValue> spans, supports;
};

// The uplift that is largest for its duration, with the load factors of limit states design.
struct SupportUplift {
    double Value = 0;                    // pounds, below 0; 0 where nothing lifts it
    std::int32_t LoadDurationClass = 0;  // LoadClass

    MIREVO_FIELDS(Value, LoadDurationClass)
};

// How many inches a truss sinks (Pos) and rises (Neg, below zero) at each DeflectionLocation, in any case.
struct TrussDeflections {
    Each<double, 3> LiveLoadDeflectionPos, LiveLoadDeflectionNeg;
    Each<double, 3> TotalLoadDeflectionPos, TotalLoadDeflectionNeg;
    bool operator==(const TrussDeflections&) const = default;

    MIREVO_FIELDS(LiveLoadDeflectionPos, LiveLoadDeflectionNeg, TotalLoadDeflectionPos,
                  TotalLoadDeflectionNeg)
};

// A candidate of the cost optimiser.
struct OptimizedItem {
    double Ranking = 0;
    std::int32_t Series = 0;  // LatticaSeries
    double LeftEndDepth = 0, RightEndDepth = 0, RidgeDepth = 0, Spacing = 0;
    TrussDeflections Deflections{};  // of its trial; its design may differ a little. All 0 when not known
    bool operator==(const OptimizedItem&) const = default;

    MIREVO_FIELDS(Ranking, Series, LeftEndDepth, RightEndDepth, RidgeDepth, Spacing, Deflections)
};

class Output {
public:
    double CriticalReactionPercent = 0;
    double CriticalComponentPercent = 0;  // 1 is fully used
    std::string CriticalComponentName;
    double AlternateDeflection_MainSpan = 0;
    Each<double, 3> MaximumUnbracedLength;  // end panels on the left, on the right, panels between
    // The largest distance between braces, in inches, at which the bottom chord passes its panel check; 0 for
    // one that nothing compresses.
    double BottomChordBraceSpacing = 0;
    Each<SupportUplift, 2> NetUplift;  // by support
    std::int32_t PricingLoad = 0, PricingIndex = 0;

    // The largest of the values that were set, and never below 0.
    double BearingClipCapacity() const { return bearingClipCapacity; }
    void BearingClipCapacity(double value) { bearingClipCapacity = std::max(bearingClipCapacity, value); }

    std::shared_ptr<Message> AddMessage() { return messages.add(); }
    std::int32_t Messages_Count() const { return messages.count(); }
    std::shared_ptr<Message> GetMessageByIndex(std::int32_t index) const { return messages[index]; }
    void RemoveMessageByIndex(std::int32_t index) { messages.remove(index); }
    void ClearMessages() { messages.clear(); }
    bool MessageExists(std::int32_t sourceID) const;

    std::shared_ptr<CriticalDesignCheck> AddCriticalCheck() { return checks.add(); }
    std::int32_t CriticalDesignChecks_Count() const { return checks.count(); }
    std::shared_ptr<CriticalDesignCheck> GetCriticalDesignCheckByIndex(std::int32_t index) const {
        return checks[index];
    }
    void RemoveCriticalDesignCheckByIndex(std::int32_t index) { checks.remove(index); }
    void ClearCriticalDesignChecks();  // and the critical values and the clip capacity with them

    std::shared_ptr<LoadCombinationDesignValue> AddLoadCombinationDesignValue() { return combinations.add(); }
    std::int32_t LoadCombinationDesignValues_Count() const { return combinations.count(); }
    std::shared_ptr<LoadCombinationDesignValue> GetLoadCombinationDesignValueByIndex(
        std::int32_t index) const {
        return combinations[index];
    }
    void RemoveLoadCombinationDesignValueByIndex(std::int32_t index) { combinations.remove(index); }
    void ClearLoadCombinationDesignValues() { combinations.clear(); }

    // The optimiser's candidates, best first. A position that the list lacks gives nothing and removes
    // nothing.
    void Optimized_AddItem(const OptimizedItem& item) { optimized.push_back(item); }
    std::int32_t Optimized_ItemCount() const { return static_cast<std::int32_t>(optimized.size()); }
    std::optional<OptimizedItem> Optimized_GetItem(std::int32_t index) const {
        return itemIfAny(optimized, index);
    }
    void Optimized_RemoveItem(std::int32_t index);

    void clear();  // every value and every list

    MIREVO_FIELDS(CriticalReactionPercent, CriticalComponentPercent, CriticalComponentName,
                  AlternateDeflection_MainSpan, MaximumUnbracedLength, BottomChordBraceSpacing, NetUplift,
                  PricingLoad, PricingIndex, bearingClipCapacity, messages, checks, combinations, optimized)

private:
    double bearingClipCapacity = 0;
    RecordList<Message> messages;
    RecordList<CriticalDesignCheck> checks;
    RecordList<LoadCombinationDesignValue> combinations;
    std::vector<OptimizedItem> optimized;
};

}  // namespace mirevo
