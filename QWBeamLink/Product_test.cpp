#include "Product.h"

#include <gtest/gtest.h>

namespace mirevo {
namespace {

TEST(Product, KnowsTheSupportWidthOfEachSeries) {
    struct Case {
        const char* series;
        std::int32_t location;
        double input, overhang, width;
    };
    const Case cases[] = {
        // clang-format off
        {"T",       QW_Top,    0, 24, 5.5  },
        {"T",       QW_Bottom, 0, 24, 3.875},
        {"T",       QW_Top,    0, 0,  3.5  },
        {"T",       QW_Top,    0, -6, 3.5  },
        {" Vek-R ", QW_Bottom, 0, 0,  5.5  },
        {"Vek-R",   QW_Top,    0, 12, 5.625},
        {"vek-R",   QW_Top,    0, 12, 7    }, // not the brand as it is written
        {"nz",      QW_Bottom, 0, 0,  3.5  },
        {"10",      QW_Top,    0, 12, 5.5  }, // the code of series T
        {"14",      QW_Bottom, 0, 0,  6.625}, // taken as B
        {"5.5",     QW_Top,    0, 0,  5.5  },
        {"1E999",   QW_Top,    0, 0,  6.625}, // no number, and no series
        {"",        QW_Top,    0, 0,  6.625},
        {"N",       QW_Top,    8, 12, 8    },
        {"B",       QW_Top,    4, 12, 7    },
        {"B",       QW_Top,    8, 0,  8    },
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(testing::Message() << '"' << c.series << "\" at " << c.location << ", " << c.overhang);
        EXPECT_EQ(Product::SupportMinWidth(c.series, c.location, c.input, c.overhang), c.width);
    }
}

}  // namespace
}  // namespace mirevo
