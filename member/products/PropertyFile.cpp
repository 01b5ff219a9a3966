/*
 * Turns the bytes of the product file into PropertyTables and back, and cuts one code family out
 * of them. The layout functions name the fields of a record in file order and run with Reader or
 * Writer, so reading and writing follow one description. Data comes as header, codes, physical
 * products, product records and names; the counts are checked before the tables are sized, and the
 * links after all is read. Indexes tie the tables together, so taking out a family means
 * renumbering in both directions and then linking anew.
 */
#include "PropertyFile.h"

#include <algorithm>
#include <bit>
#include <cstring>
#include <initializer_list>

#include "platform/Error.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using platform::Text;

// Numbers are copied without swapping their bytes; a big-endian host would take a count of 2 for
// 33554432.
static_assert(std::endian::native == std::endian::little, "The file holds numbers as memory does.");

void require(bool sound) {
    if (!sound) throw platform::Error(errPropertyFile, "The product data file is damaged or incomplete.");
}

// Reader and Writer take the same fields, so that the layout of each record stands here once.
class Reader {
public:
    explicit Reader(Text content) : content(content) {}

    // Arrays are taken whole by the same call, four reactions as 16 bytes. The bytes are copied
    // because records of 118 bytes leave numbers at unaligned addresses.
    template <class Number>
    void operator()(Number& value) {
        std::memcpy(&value, take(sizeof value).data(), sizeof value);
    }
    void operator()(std::string& value, int width) {
        value = platform::trimmed(platform::fromCodePage1252(take(width)));
    }
    void skip(int size) { take(size); }

    // The length stands in the third byte of a prefix of five: 6 for "Vek-I". Zero is refused, as
    // size - 1 would be negative.
    void name(std::string& value) {
        const Text prefix = take(5);
        const int size = static_cast<unsigned char>(prefix[2]);  // counts one more than the name has
        require(size > 0);
        value = platform::fromCodePage1252(take(size - 1));
    }

private:
    // Everything read or skipped passes this check. Without it substr would return a shorter piece
    // at the end of the file, and memcpy would read past it.
    Text take(std::size_t size) {
        require(size <= content.size());
        const Text taken = content.substr(0, size);
        content.remove_prefix(size);
        return taken;
    }

    Text content;
};

class Writer {
public:
    std::string content;

    template <class Number>
    void operator()(const Number& value) {
        content.append(reinterpret_cast<const char*>(&value), sizeof value);
    }
    void operator()(const std::string& value, std::size_t width) {
        std::string bytes = platform::toCodePage1252(value);
        if (bytes.size() > width) throw platform::Error(platform::errInvalidArgument, "Too long: " + value);
        bytes.resize(width, ' ');
        content += bytes;
    }
    // Reader drops these bytes, so what a file held there comes back as zeros after reading and
    // writing.
    void skip(int size) { content.append(size, '\0'); }

    void name(const std::string& value) {
        const std::string bytes = platform::toCodePage1252(value);
        // The stored length is one more than the real one and must fit into a byte: 254 gives 255,
        // while 255 would wrap to 0, which Reader refuses.
        if (bytes.size() > 254) throw platform::Error(platform::errInvalidArgument, "Too long: " + value);
        content += {'\0', '\0', static_cast<char>(bytes.size() + 1), '\0', '\0'};
        content += bytes;
    }
};

struct Header {
    std::string Version;
    std::int32_t BuildingCodeCount = 0, PhysicalCount = 0, ProductCount = 0;
};

// Sums of the fields and gaps in the layouts below, used to judge the counts in the header. They
// are not derived from the layouts, so a changed field needs its size corrected here too.
constexpr std::size_t headerSize = 64, codeSize = 76, physicalSize = 118, productSize = 178,
                      emptyNameSize = 5;

template <class Fields>
void layout(Fields& file, Header& header) {
    file(header.Version, 12);
    file.skip(4);
    file(header.BuildingCodeCount);
    file.skip(4);
    file(header.PhysicalCount);
    file(header.ProductCount);
    file.skip(32);
}

template <class Fields>
void layout(Fields& file, CodeRecord& code) {
    file(code.CodeFamily, 10);
    file(code.CodeName, 20);
    file.skip(46);
}

// The order and the gaps are those of the file, not of the struct: NextSeries stands at byte 88,
// FirstProductIndex at 114.
template <class Fields>
void layout(Fields& file, PhysicalProductRecord& physical) {
    file.skip(4);
    file(physical.CodeFamily, 10);
    file(physical.Tapered);
    file(physical.SectionCode);
    file(physical.FlangeWidth);
    file(physical.FlangeThickness);
    file(physical.Fb);
    file(physical.FbBottom);
    file(physical.MOE);
    file(physical.Fc);
    file.skip(4);
    file(physical.Fcp);
    file(physical.Ft);
    file(physical.Fv);
    file(physical.WebMaterial, 10);
    file(physical.LongHoleMaxLength);
    file(physical.LongHoleShear);
    file(physical.StabilityMOE);
    file.skip(8);
    file(physical.NextSeries);
    file(physical.NextProduct);
    file(physical.NextGrade);
    file.skip(2);
    file(physical.NextCategory);
    file(physical.NextItemLink);
    file.skip(4);
    file(physical.FirstProductIndex);
}

// The code family is no member of ProductRecord. Reading puts it into a variable for comparison,
// writing passes that of the physical product.
template <class Fields>
void layout(Fields& file, ProductRecord& product, std::string& family) {
    file(product.PhysicalIndex);
    file(family, 10);
    file.skip(4);
    for (float* size : {&product.Width, &product.Depth, &product.MaxWidth, &product.WidthStep,
                        &product.MaxDepth, &product.DepthStep})
        file(*size);
    file(product.ExtReaction);
    file(product.IntReaction);
    file(product.ExtBearing);
    file(product.IntBearing);
    file(product.Moment);
    file.skip(8);
    file(product.Shear);
    file.skip(8);
    file(product.K);
    file(product.EI);
    file(product.RepetitiveFactor);
    file(product.Weight);
    file(product.CostValue);
    file(product.MomentReinforcement);
    file(product.ShearReinforcement);
    file(product.ReactionReinforcement);
}

// Before memory is set aside for them, the records must fit into the file.
void checkCounts(const Header& header, std::size_t fileSize) {
    // Comes first because a negative count would turn into a huge one in the unsigned sum.
    require(header.BuildingCodeCount >= 0 && header.PhysicalCount >= 0 && header.ProductCount >= 0);
    // Names may be empty but still take five bytes each, so a physical product needs at least 118
    // + 6 * 5 = 148. The sum has 64 bits, since 2,000,000,000 products would need 356,000,000,000
    // bytes.
    const std::uint64_t least =
        headerSize + std::uint64_t(header.BuildingCodeCount) * codeSize +
        std::uint64_t(header.PhysicalCount) * (physicalSize + nameColumnCount * emptyNameSize) +
        std::uint64_t(header.ProductCount) * productSize;
    require(least <= fileSize);
}

void checkLinks(const PropertyTables& tables) {
    for (int i = 1; i <= tables.physicalCount(); ++i) {
        const PhysicalProductRecord& physical = tables.Physical[i];
        require(physical.FirstProductIndex >= 1 && physical.FirstProductIndex <= tables.productCount());
        for (std::int32_t next : {physical.NextSeries, physical.NextCategory, physical.NextProduct,
                                  physical.NextGrade, physical.NextItemLink})
            require(next == -1 || (next > i && next <= tables.physicalCount()));
    }
}

// The first physical product of the next group: the names in "same" stay, the one in "changes" is another.
std::int32_t nextGroupStart(const PropertyTables& tables, int from, NameColumn changes,
                            std::initializer_list<NameColumn> same) {
    const auto keeps = [&](int i, NameColumn column) {
        return tables.Names[i][column] == tables.Names[from][column];
    };
    // Compares with the product at "from", not with the one before i. The search starts behind
    // "from", so links lead forward, as checkLinks demands.
    for (int i = from + 1; i <= tables.physicalCount(); ++i)
        if (tables.Physical[i].CodeFamily == tables.Physical[from].CodeFamily && !keeps(i, changes) &&
            std::all_of(same.begin(), same.end(), [&](NameColumn column) { return keeps(i, column); }))
            return i;
    return -1;
}

}  // namespace

PropertyTables readPropertyFile(Text content) {
    Reader file(content);
    Header header;
    layout(file, header);
    checkCounts(header, content.size());

    PropertyTables tables;
    tables.Version = header.Version;
    tables.Codes.resize(header.BuildingCodeCount + 1);
    tables.Physical.resize(header.PhysicalCount + 1);
    tables.Products.resize(header.ProductCount + 1);
    tables.Names.resize(header.PhysicalCount + 1);
    // No hole factors are read from the file, so these rows stay zero; they must exist because
    // productsOfFamily copies one for each product it keeps.
    tables.HoleFactors.resize(header.ProductCount + 1);

    for (int i = 1; i <= header.BuildingCodeCount; ++i) layout(file, tables.Codes[i]);
    for (int i = 1; i <= header.PhysicalCount; ++i) layout(file, tables.Physical[i]);
    for (int i = 1; i <= header.ProductCount; ++i) {
        std::string family;
        const std::int32_t& physical = tables.Products[i].PhysicalIndex;
        layout(file, tables.Products[i], family);
        // The range is tested before the index is used. The physical products must have been read
        // by now, or the families could not be compared.
        require(physical >= 1 && physical <= header.PhysicalCount &&
                tables.Physical[physical].CodeFamily == family);
    }
    for (int i = 1; i <= header.PhysicalCount; ++i) {
        for (std::string& name : tables.Names[i]) file.name(name);
        PhysicalProductRecord& physical = tables.Physical[i];
        // The web material overrides the section code of the file: a solidSection of "LVL" becomes
        // solidLVL.
        if (physical.WebMaterial == "LVL") physical.SectionCode = solidLVL;
        if (physical.WebMaterial == "SP") physical.SectionCode = solidSouthernPine;
    }
    checkLinks(tables);
    return tables;
}

// Takes a copy because the layouts want fields that can be changed, as Reader needs. Hole factors
// are not written.
std::string writePropertyFile(PropertyTables tables) {
    Writer file;
    Header header{tables.Version, static_cast<std::int32_t>(tables.Codes.size()) - 1, tables.physicalCount(),
                  tables.productCount()};
    layout(file, header);
    for (int i = 1; i <= header.BuildingCodeCount; ++i) layout(file, tables.Codes[i]);
    for (int i = 1; i <= header.PhysicalCount; ++i) layout(file, tables.Physical[i]);
    for (int i = 1; i <= header.ProductCount; ++i)
        layout(file, tables.Products[i], tables.Physical[tables.Products[i].PhysicalIndex].CodeFamily);
    for (int i = 1; i <= header.PhysicalCount; ++i)
        for (const std::string& name : tables.Names[i]) file.name(name);
    return file.content;
}

PropertyTables productsOfFamily(const PropertyTables& all, Text family) {
    PropertyTables kept;
    kept.Version = all.Version;
    std::copy_if(all.Codes.begin() + 1, all.Codes.end(), std::back_inserter(kept.Codes),
                 [&](const CodeRecord& code) { return code.CodeFamily == family; });

    // From old index to new index; 0 marks a record that is left out, which works because tables
    // count from 1.
    std::vector<std::int32_t> newPhysical(all.Physical.size()), newProduct(all.Products.size());
    for (int i = 1; i <= all.physicalCount(); ++i) {
        if (all.Physical[i].CodeFamily != family) continue;
        kept.Physical.push_back(all.Physical[i]);
        kept.Names.push_back(all.Names[i]);
        newPhysical[i] = kept.physicalCount();
    }
    for (int i = 1; i <= all.productCount(); ++i) {
        const std::int32_t physical = newPhysical[all.Products[i].PhysicalIndex];
        if (physical == 0) continue;
        kept.Products.push_back(all.Products[i]);
        kept.Products.back().PhysicalIndex = physical;
        kept.HoleFactors.push_back(all.HoleFactors[i]);
        newProduct[i] = kept.productCount();
    }
    for (int i = 1; i <= kept.physicalCount(); ++i) {
        std::int32_t& first = kept.Physical[i].FirstProductIndex;
        // The product records have been renumbered above, so the old index can be translated. 0
        // means that the first product belongs to another family.
        first = newProduct[first];
        require(first != 0);
    }
    // The copied links still hold the old numbers.
    linkProducts(kept);
    return kept;
}

void linkProducts(PropertyTables& tables) {
    for (int i = 1; i <= tables.physicalCount(); ++i) {
        PhysicalProductRecord& physical = tables.Physical[i];
        physical.NextCategory = nextGroupStart(tables, i, nameCategory, {});
        physical.NextSeries = nextGroupStart(tables, i, nameSeries, {});
        // A product link stays within its series and category, a grade link also within its
        // product. With 210 and 240 of Vek-I followed by ZQ, the second has no next product, but
        // its next series is 3.
        physical.NextProduct = nextGroupStart(tables, i, nameProduct, {nameSeries, nameCategory});
        physical.NextGrade = nextGroupStart(tables, i, nameGrade, {nameProduct, nameSeries, nameCategory});
        physical.NextItemLink = physical.NextProduct != -1 ? physical.NextProduct : physical.NextGrade;
    }
}

}  // namespace selvara
