// What the tests of this folder share.
#pragma once
#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "truss/testing/DesignedTruss.h"

namespace trelvapi {

using Lines = std::vector<std::string>;

// Copies the lines out, so that a test can compare the whole list at once.
inline Lines linesOf(const quenmar::cListBox& list) {
    Lines lines;
    for (int line = 0; line < list.ListCount(); ++line) lines.push_back(list.List(line));
    return lines;
}

// A failure prints both texts, which a plain bool would not. An empty part is found in any text.
inline testing::AssertionResult holds(const std::string& text, const std::string& part) {
    if (text.find(part) != std::string::npos) return testing::AssertionSuccess();
    return testing::AssertionFailure() << '"' << text << "\" lacks \"" << part << '"';
}

template <Fixture fixture>
struct DesignTest : testing::Test, DesignedTruss {
    DesignTest() : DesignedTruss(fixture) {}

    std::string text(int number) const { return services.texts.caption(TextId{number}); }
    std::string comment() const { return form.txtComment.Text(); }

    // References into the base's records, which exist before these members do; a change made here
    // reaches the next design.
    TrussInput& input = records.input;
    quenmar::cfrmDesign& form = forms.gfrmDesign;
};

}  // namespace trelvapi
