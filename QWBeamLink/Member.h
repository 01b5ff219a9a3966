// An open-web member to be designed: the object that the two programs hand to each other.
#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Enums.h"
#include "Fields.h"
#include "Lists.h"
#include "Load.h"
#include "Output.h"
#include "Product.h"
#include "Settings.h"
#include "platform/Host.h"

namespace mirevo {

struct DepthSet {
    double LeftEndDepth = 0, RightEndDepth = 0, RidgeDepth = 0;
    bool operator==(const DepthSet&) const = default;

    MIREVO_FIELDS(LeftEndDepth, RightEndDepth, RidgeDepth)
};

// Lengths are in inches. Lists count from 1, and ends are QW_Left and QW_Right; Error 9 for any other
// position. What a member hands out is its own object: changing it changes the member, and it lives on after
// its removal.
class Member {
public:
    std::string MemberTypeID;
    double LeftOverhangLength = 0, MainSpanLength = 0, RightOverhangLength = 0;
    double LeftOverhangDesignSpan = 0, MainDesignSpan = 0, RightOverhangDesignSpan = 0;  // results

    Each<float, 2> SupportWidth;
    Each<std::int32_t, 2> SupportMaterial;  // of the codes with this name
    Each<std::int32_t, 2> BearingLocation;  // LatticaChord
    Each<std::int32_t, 2> SpanReference;    // LatticaReferenceSpan
    Each<double, 2> SpanReferenceOffset;
    std::int32_t LeftBearingClip = 0, RightBearingClip = 0;  // BearingClipType

    // The least length of an overhang is never less than the overhang itself.
    double MinimumOverhangLeft() const { return std::max(minimumOverhangLeft, LeftOverhangLength); }
    void MinimumOverhangLeft(double length) { minimumOverhangLeft = length; }
    double MinimumOverhangRight() const { return std::max(minimumOverhangRight, RightOverhangLength); }
    void MinimumOverhangRight(double length) { minimumOverhangRight = length; }

    std::shared_ptr<mirevo::Settings> Settings() const { return settings; }
    void Settings(std::shared_ptr<mirevo::Settings> value) { settings = std::move(value); }
    std::shared_ptr<mirevo::Output> Output() const { return output; }  // the optimiser's candidates

    std::shared_ptr<Load> AddLoad() { return loads.add(); }
    std::shared_ptr<Load> Loads(std::int32_t index) const { return loads[index]; }
    std::int32_t Loads_Count() const { return loads.count(); }
    // The two loads that come with the member's use; null until their positions are set.
    std::shared_ptr<Load> BaseLoad() const { return baseLoad == 0 ? nullptr : loads[baseLoad]; }
    void BaseLoadIndex(std::int32_t index) { baseLoad = index; }
    std::shared_ptr<Load> BaseAdditionalLoad() const {
        return baseAdditionalLoad == 0 ? nullptr : loads[baseAdditionalLoad];
    }
    void BaseAdditionalLoadIndex(std::int32_t index) { baseAdditionalLoad = index; }

    // The products to try. One that is added, cloned or fetched becomes the current product; inserting and
    // removing leave the current position as it is. Without an index these work on the first product.
    std::shared_ptr<Product> AddProduct();  // with the profile of the settings
    std::shared_ptr<Product> Products(std::int32_t index);
    std::shared_ptr<Product> CloneProduct(std::int32_t index = 0);  // null behind the last one
    void InsertProduct(std::shared_ptr<Product> product, std::int32_t before = 0);
    void RemoveProduct(std::int32_t index = 0);
    std::int32_t Products_Count() const { return products.count(); }
    // The current product's depth at a distance from the member's left end.
    double DepthAtLocation(double location) const;

    // The spacings to try.
    void AddTributaryWidth(double width) { tributaryWidths.push_back(width); }
    double TributaryWidth(std::int32_t index) const { return itemIfAny(tributaryWidths, index).value_or(0); }
    std::int32_t TributaryWidthCount() const { return static_cast<std::int32_t>(tributaryWidths.size()); }

    // The depths to try. Their left end depths widen the range of end depths.
    void AddDepths(const DepthSet& depths);
    std::optional<DepthSet> Depths(std::int32_t index) const { return itemIfAny(depthSets, index); }
    std::int32_t Depths_Count() const { return static_cast<std::int32_t>(depthSets.size()); }
    double MinimumEndDepth() const { return minimumEndDepth <= noEndDepth - 1 ? minimumEndDepth : 0; }
    void MinimumEndDepth(double depth) { minimumEndDepth = depth; }
    double MaximumEndDepth = 0;

    // Keep the member without its results in the benchmark store. Where that is not installed, nothing
    // happens.
    void SaveBenchmark(const platform::Host& host);  // the last product becomes the current one
    void ReadBenchmark(const platform::Host& host, std::int32_t memberID = -1);

    MIREVO_FIELDS(MemberTypeID, LeftOverhangLength, MainSpanLength, RightOverhangLength,
                  LeftOverhangDesignSpan, MainDesignSpan, RightOverhangDesignSpan, SupportWidth,
                  SupportMaterial, BearingLocation, SpanReference, SpanReferenceOffset, LeftBearingClip,
                  RightBearingClip, MaximumEndDepth, minimumOverhangLeft, minimumOverhangRight,
                  minimumEndDepth, baseLoad, baseAdditionalLoad, currentProduct, loads, products,
                  tributaryWidths, depthSets, settings, output)

private:
    static constexpr double noEndDepth = 99999999;

    double minimumOverhangLeft = 0, minimumOverhangRight = 0;
    double minimumEndDepth = noEndDepth;
    std::int32_t baseLoad = 0, baseAdditionalLoad = 0, currentProduct = 0;
    RecordList<Load> loads;
    RecordList<Product> products;
    std::vector<double> tributaryWidths;
    std::vector<DepthSet> depthSets;
    std::shared_ptr<mirevo::Settings> settings = std::make_shared<mirevo::Settings>();
    std::shared_ptr<mirevo::Output> output = std::make_shared<mirevo::Output>();
};

}  // namespace mirevo
