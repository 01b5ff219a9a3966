/*
 * Builds the services on a scripted host and checks that the user profile and an expanded text
 * arrive from the installed data, trademark sign included.
 */
#include "Services.h"

#include <gtest/gtest.h>

#include "modArdeno.h"
#include "platform/testing/ScriptedHost.h"

namespace selvara {
namespace {

TEST(Services, StartOnTheInstalledData) {
    platform::ScriptedHost host;
    const Services services(host);
    EXPECT_EQ(services.user.UserCode(), "ENGR");
    EXPECT_EQ(ExpandResourceText(services.texts, 20041),
              "Geometric constraint encountered. Contact your Vostrel\u2122 technical representative for "
              "assistance.");
}

}  // namespace
}  // namespace selvara
