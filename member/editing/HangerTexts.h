// How hangers, and what they were asked for with, read on the page and in a project file.
#pragma once
#include <string>
#include <vector>

#include "member/hangers/CsstHgrOut.h"
#include "platform/Value.h"

namespace selvara {

class CHangerVAZ;

// The cells are model, W, H, B, TF, the fasteners at top, face and joist, load, uplift and cost.
std::vector<std::string> hangerCells(const CsstHgrOut& hanger);
std::string modelText(const CsstHgrOut& hanger);  // with its specials

// The places of the hangers in the order of one column, or with -1 as they are. Numbers count by their value.
std::vector<int> hangerOrder(const HangerList& hangers, int column, bool descending);

// "HX-1 Face:(10) 0.148x3 Joist:(2) 0.148x1.5": the name by which a member keeps its hanger.
std::string HangerRowText(const CsstHgrOut& hanger);
std::string HangerRowText(platform::Text model, platform::Text top, platform::Text face,
                          platform::Text joist);
// The same name as older project files hold it, with nails in penny sizes.
std::string OldFastenerNames(std::string rowText);
// Whether a hanger with this name is the one that a member keeps by that name, in either form.
bool isCalled(const std::string& rowText, platform::Text keptName);
// The same where one of the two needs web stiffeners, which have a "*" and take nails for Strong-Grip.
bool isCalledButForStiffeners(const std::string& rowText, platform::Text keptName);

std::string joistTypeText(const CHangerVAZ& query);
std::string joistSizeText(const CHangerVAZ& query);  // "1.75x11.875 DBL"
std::string BearingLengthText(double inches);

}  // namespace selvara
