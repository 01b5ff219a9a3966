/*
 * Ties the columns of four groups, one for spans, one for the application, and two for the product
 * and its hangers, to the fields of MemberValues. A column carries two functions built at compile
 * time from a pointer to its field: set takes a row's value through assign into the record, and
 * get takes the field through valueOf back to a value. storedValues gathers the writable columns
 * of a group for the code that stores rows. isNeeded judges by a column's rule and the rest of the
 * record whether a value may be missing, so the record must be filled before it is asked.
 */
#include "MemberColumns.h"

#include "MemberUse.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using platform::Value;
using M = MemberValues;

template <class T>
Value valueOf(const T& field) {
    return field;
}
// Floats go through the same widening that the writers of single columns use, so a number is
// stored alike whether it comes from a whole record or alone.
template <>
Value valueOf(const float& field) {
    return platform::widened(field);
}

template <class T>
void assign(T& field, const Value& value) {
    const auto* text = std::get_if<std::string>(&value);  // a column of another type than ours may hold one
    // Only a text with something in it is parsed, so a code stored as "4" becomes the number 4.
    // Null, numbers and an empty text go to the conversion as they are.
    field = platform::as<T>(text && !text->empty() ? platform::strictNumber(*text) : value);
}
template <>
void assign(std::string& field, const Value& value) {
    field = platform::textOf(value);  // as it was typed: the job "007" is not the job "7"
}

// A field, or one of those that it numbers.
template <auto Field, int... Number>
auto& fieldOf(auto& member) {
    // Without a number this is the field itself; with one it is that element, so Span with 1 is
    // member.Span[1]. Numbers would be added up, so give one at most. The reference is const for a
    // const member, which lets get and set share this function.
    if constexpr (sizeof...(Number) == 0)
        return member.*Field;
    else
        return (member.*Field)[(Number + ...)];
}

// The field is a template argument because only lambdas without captures turn into the plain
// function pointers of MemberColumn. That also lets the tables below be constants.
template <auto Field, int... Number>
constexpr MemberColumn column(const char* name, ColumnRule rule = emptyWhenNull) {
    return {name, [](const M& member) { return valueOf(fieldOf<Field, Number...>(member)); },
            [](M& member, const Value& value) { assign(fieldOf<Field, Number...>(member), value); }, rule};
}

// The order matters for the spans: isNeeded looks at the entry just before a neededAfterSpan
// column, so Span1 to Span5 must stay adjacent and in sequence.
constexpr MemberColumn spansTable[] = {
    column<&M::Mark>("Mark", readOnly),  // EditMarkName stores it
    column<&M::Span, 1>("Span1", neverNull),
    column<&M::Span, 2>("Span2", neededAfterSpan),
    column<&M::Span, 3>("Span3", neededAfterSpan),
    column<&M::Span, 4>("Span4", neededAfterSpan),
    column<&M::Span, 5>("Span5", neededAfterSpan),
    column<&M::SType, 1>("SType1"),
    column<&M::SType, 2>("SType2"),
    column<&M::SType, 3>("SType3"),
    column<&M::SType, 4>("SType4"),
    column<&M::SType, 5>("SType5"),
    column<&M::SType, 6>("SType6"),
    column<&M::OHLeft>("OHLeft", neverNull),
    column<&M::OHRight>("OHRight", neverNull),
    column<&M::Slope>("Slope", neededOnRoofs),
    column<&M::ClearSpan>("ClearSpan"),
    column<&M::Tributary>("Tributary", neverNull),
    column<&M::Qty>("Qty"),
    column<&M::UnBracedTop>("UnbracedTop", neverNull),
    column<&M::UnBracedBottom>("UnbracedBottom", neededOnBeams),
    column<&M::SpanDesc>("Desc"),
    column<&M::BearingLocation>("BearingLocation"),
    column<&M::CheckPerformance>("CheckPerformance"),
};

constexpr MemberColumn applicationTable[] = {
    column<&M::AppID>("AppID", readOnly),
    column<&M::AppClassID>("AppClassID"),
    column<&M::AppLiveLoad>("LiveLoad", neverNull),
    column<&M::AppDeadLoad>("DeadLoad", neverNull),
    column<&M::AppPartitionLoad>("PartitionLoad", neededOnFloors),
    column<&M::AppTotalLoad>("TotalLoad", readOnly),
    column<&M::AppSafeLoad>("SafeLoad", neededOnFloors),
    column<&M::AppRoamingLoad>("RoamingLoad"),
    column<&M::AppLoadDur>("LoadDur", readOnly),  // of older files; the index has taken its place
    column<&M::AppLoadDurIndex>("LoadDurIndex"),
    column<&M::AppMemUse>("MemUse"),
    column<&M::AppDesc>("Desc"),
};

constexpr MemberColumn productTable[] = {
    column<&M::ProductID>("ProductID", readOnly),
    column<&M::Series>("Series"),
    column<&M::Product>("Product"),
    column<&M::Profile>("Profile"),
    column<&M::Depth>("Depth", neverNull),
    column<&M::MDepth>("MDepth", neverNull),
    column<&M::DepthDesc>("DepthDesc"),
    column<&M::OC>("OC", neverNull),
    column<&M::Multiple>("Multiple", neverNull),
    column<&M::Width>("Width", neverNull),
    column<&M::Grade>("Grade"),
    column<&M::LLDeflection>("LLDeflection", neverNull),
    column<&M::TLDeflection>("TLDeflection", neverNull),
    column<&M::SectionType>("SectionType"),
    column<&M::MemType>("MemType"),
    column<&M::Glued>("Glued"),
    column<&M::Repetitive>("Repetitive"),
    column<&M::LLDefl>("LLDefl", neverNull),
    column<&M::TLDefl>("TLDefl", neverNull),
    column<&M::ImpDesignOK>("ImpDesignOK", neverNull),
    column<&M::ProductDesc>("Desc"),
    column<&M::Vented>("Vented"),
    column<&M::Bridging>("Bridging"),
    column<&M::Ceiling>("Ceiling"),
    column<&M::Sheathing>("Sheathing"),
    column<&M::Topping>("Topping"),
};

// Element 0 is the left end and 1 the right. These columns are stored in the same row as those of
// productTable, so a name may stand in only one of the two tables.
constexpr MemberColumn hangerTable[] = {
    column<&M::HangerName, 0>("HangerNameLeft"),      column<&M::HangerStyle, 0>("HangerStyleLeft"),
    column<&M::HangerSkew, 0>("HangerSkewLeft"),      column<&M::HangerSlope, 0>("HangerSlopeLeft"),
    column<&M::HeaderType, 0>("HeaderTypeLeft"),      column<&M::HeaderSize, 0>("HeaderSizeLeft"),
    column<&M::FlangeOpen, 0>("FlangeOpenLeft"),      column<&M::FlangeSloped, 0>("FlangeSlopedLeft"),
    column<&M::FlangeOffset, 0>("FlangeOffsetLeft"),  column<&M::FlangeLength, 0>("FlangeLengthLeft"),
    column<&M::HangerName, 1>("HangerNameRight"),     column<&M::HangerStyle, 1>("HangerStyleRight"),
    column<&M::HangerSkew, 1>("HangerSkewRight"),     column<&M::HangerSlope, 1>("HangerSlopeRight"),
    column<&M::HeaderType, 1>("HeaderTypeRight"),     column<&M::HeaderSize, 1>("HeaderSizeRight"),
    column<&M::FlangeOpen, 1>("FlangeOpenRight"),     column<&M::FlangeSloped, 1>("FlangeSlopedRight"),
    column<&M::FlangeOffset, 1>("FlangeOffsetRight"), column<&M::FlangeLength, 1>("FlangeLengthRight"),
};

}  // namespace

const std::span<const MemberColumn> spansColumns = spansTable, applicationColumns = applicationTable,
                                    productColumns = productTable, hangerColumns = hangerTable;

bool isNeeded(const MemberColumn& column, const MemberValues& member) {
    const bool isFloor = platform::hasText(member.AppMemUse, "Floor");
    switch (column.Rule) {
        case neverNull:
            return true;
        case neededOnFloors:
            return isFloor;
        // Whatever doesn't say "Floor" counts as a roof here, so a use of "Snow" or an empty one
        // needs a slope as well.
        case neededOnRoofs:
            return !isFloor;
        case neededOnBeams:
            return isBeamProduct(member);
        case neededAfterSpan:
            // The column must be the table's own element, since a copy has no neighbour to step
            // back to. With Span1 at 16 and Span2 at 0, Span2 is needed and Span3 is not.
            return platform::as<float>((&column - 1)->get(member)) != 0;
        default:
            return false;
    }
}

cJetODBC::ColumnValues storedValues(std::span<const MemberColumn> columns, const MemberValues& member) {
    cJetODBC::ColumnValues values;
    for (const MemberColumn& column : columns) {
        // The values keep the order of the table, and zeros and empty texts are passed on too; a
        // caller that wants to keep a null must skip it itself.
        if (column.Rule != readOnly) values.emplace_back(column.Name, column.get(member));
    }
    return values;
}

}  // namespace selvara
