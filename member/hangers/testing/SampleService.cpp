/*
 * Answers web requests from a fixed catalogue, without a network. useSampleService sets the
 * settings and installs a callback that passes requests to sampleAnswer, which chooses by path:
 * the token path checks the form, and the hangers path checks the headers and the body, drops the
 * hangers that carry too little and writes the rest as JSON. No state is kept between requests, so
 * the token is the constant "t-1" and equal requests get equal answers.
 */
#include "SampleService.h"

#include <algorithm>

#include "member/hangers/modJSON.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using platform::plain;
using platform::WebAnswer;
using platform::WebRequest;

struct Fastening {
    std::int32_t quantity = 0, type = 0;
};

// Holds what differs between the samples; sampleHangers adds the width and height that they share.
struct SampleHanger {
    const char* model;
    double seat, flange;
    Fastening face, joist, top;
    std::int32_t load, uplift, cost, note;
};
// WP-1 carries no uplift, so a request with an uplift above 0 drops it. LSSR-1 alone carries more
// than 100.
constexpr SampleHanger catalogue[] = {
    // clang-format off
    {"HX-1",   2.5, 0,   {10, 1},  {2, 2},  {0, 0},  1100, 70,  20, 0},
    {"HX-2",   2.0, 0,   {8, 1},   {2, 13}, {0, 0},  1000, 70,  15, 0},
    {"HX-3",   1.5, 0,   {8, 1},   {2, 2},  {0, 0},  900,  70,  10, 0},
    {"HX-4",   2.5, 4.0, {0, 0},   {2, 2},  {6, 1},  1500, 100, 30, 0},
    {"HX-5",   2.0, 2.5, {2, 1},   {2, 2},  {4, 1},  1300, 100, 28, 1},
    {"LSSR-1", 3.0, 0,   {14, 82}, {12, 2}, {0, 0},  1500, 600, 60, 1},
    {"WP-1",   2.5, 2.5, {0, 0},   {2, 2},  {4, 82}, 2000, 0,   50, 0},
    {"DGT-1",  2.5, 3.0, {4, 82},  {2, 2},  {6, 82}, 2500, 100, 70, 0},
    // clang-format on
};

// The names are made up: only the order counts.
std::string entryOf(const CsstHgrOut& hanger) {
    // Nothing is escaped, so the texts must hold no quotation mark, backslash or control
    // character.
    const auto quoted = [](const std::string& text) { return "\"" + text + "\""; };
    const auto listed = [](const auto& pair) { return "[" + plain(pair[0]) + ", " + plain(pair[1]) + "]"; };
    // JsonParse keeps the values but not the names, so a row moved, added or left out shifts the
    // ones behind it. The names must still differ, whatever their letter case, as JsonParse
    // refuses duplicates.
    const std::pair<const char*, std::string> members[] = {
        {"key", "1"},
        {"seat", plain(hanger.bSize)},
        {"catalog", quoted(hanger.catalog)},
        {"group", "0"},
        {"faceQty", listed(hanger.hNailQty)},
        {"faceType", listed(hanger.hNailType)},
        {"height", plain(hanger.hSize)},
        {"cost", plain(hanger.ici)},
        {"joistQty", plain(hanger.jNailQty)},
        {"joistType", plain(hanger.jNailType)},
        {"load", plain(hanger.Load)},
        {"model", quoted(hanger.model)},
        {"a", "0"},
        {"b", "0"},
        {"note", plain(hanger.Note)},
        {"c", "0"},
        {"spec", quoted(hanger.spec)},
        {"topQty", plain(hanger.tfNailQty)},
        {"topType", plain(hanger.tfNailType)},
        {"flange", plain(hanger.tfSize)},
        {"uplift", plain(hanger.Uplift)},
        {"width", plain(hanger.wSize)},
    };
    std::vector<std::string> written;
    for (const auto& [name, value] : members) written.push_back(quoted(name) + ": " + value);
    return "{" + platform::join(written, ", ") + "}";
}

// The whole line must match, letter case and spaces included, and a header sent twice fails as
// well.
bool hasHeader(const WebRequest& request, const char* line) {
    return std::ranges::count(request.headers, line) == 1;
}

WebAnswer tokenAnswer(const WebRequest& request) {
    // The form is compared byte for byte, so the order of the fields, the line breaks and the
    // boundary in HangerService.cpp must match what is written here.
    const std::string field = "--12345\r\nContent-Disposition: form-data; name=";
    const std::string form = field + "\"grant_type\"\r\n\r\nclient_credentials\r\n" +       //
                             field + "\"client_id\"\r\n\r\n" + sampleIdentifier + "\r\n" +  //
                             field + "\"client_secret\"\r\n\r\n" + sampleSecret + "\r\n--12345--";
    if (!hasHeader(request, "Content-Type: multipart/form-data; boundary=12345") || request.body != form)
        return {400, "Bad Request", ""};
    return {200, "OK", R"({"access_token": "t-1", "token_type": "Bearer", "expires_in": 3600})"};
}

double askedFor(const WebRequest& request, const std::string& name) {
    const std::string member = "\"" + name + "\":";
    const std::size_t place = request.body.find(member);
    // The colon must follow the name directly, and the number ends at the first sign that does not
    // belong to it: "load":1200, gives 1200. A missing member counts as 0, which no sample hanger
    // falls short of.
    return place == std::string::npos ? 0 : std::atof(&request.body[place + member.size()]);
}

WebAnswer hangersAnswer(const WebRequest& request, HangerList hangers) {
    // The token is checked first: on 401 HangerService fetches a new one and tries again, whereas
    // 400 goes straight to an Error.
    if (!hasHeader(request, "Authorization: Bearer t-1")) return {401, "Unauthorized", ""};
    if (!hasHeader(request, "Content-Type: application/json") ||
        !JsonParse(request.body, JsonMode::strict).ok())
        return {400, "Bad Request", ""};
    // The list is this call's own copy, so erasing leaves the caller's whole. A load equal to the
    // one asked for suffices: 1300 without uplift keeps HX-4, HX-5, LSSR-1, WP-1 and DGT-1.
    std::erase_if(hangers, [&](const CsstHgrOut& hanger) {
        return hanger.Load < askedFor(request, "load") || hanger.Uplift < askedFor(request, "uplift");
    });
    return {200, "OK", answerWith(hangers)};
}

}  // namespace

HangerList sampleHangers() {
    HangerList hangers;
    for (const SampleHanger& each : catalogue)
        hangers.push_back({.model = each.model,
                           .catalog = each.model,
                           .wSize = 2.56,
                           .hSize = 11.88,
                           .bSize = each.seat,
                           .tfSize = each.flange,
                           .Note = each.note,
                           .hNailType = {each.face.type, 0},
                           .hNailQty = {each.face.quantity, 0},
                           .jNailType = each.joist.type,
                           .jNailQty = each.joist.quantity,
                           .tfNailType = each.top.type,
                           .tfNailQty = each.top.quantity,
                           .Load = each.load,
                           .Uplift = each.uplift,
                           .ici = each.cost});
    return hangers;
}

std::string answerWith(const HangerList& hangers, int status) {
    std::vector<std::string> entries;
    for (const CsstHgrOut& hanger : hangers) entries.push_back(entryOf(hanger));
    // This status is the one inside the JSON text; the HTTP status is set apart from it, in
    // hangersAnswer.
    return R"({"count": )" + std::to_string(hangers.size()) + R"(, "hangers": [)" +
           platform::join(entries, ", ") + R"(], "status": {"code": )" + plain(status) + "}}";
}

WebAnswer sampleAnswer(const WebRequest& request, const HangerList& hangers) {
    if (request.path == "/gws/authorization/oauth/token") return tokenAnswer(request);
    if (request.path == "/gws/api/Hangers") return hangersAnswer(request, hangers);
    return {404, "Not Found", ""};
}

void useSampleService(platform::ScriptedHost& host, HangerList hangers) {
    // Names under .invalid are reserved and never resolve, so a request that missed the callback
    // would reach no server.
    host.setSetting("HANGERSERVICE", "https://hangers.invalid");
    host.setSetting("HANGERCLIENTID", sampleIdentifier);
    host.setSetting("HANGERCLIENTSECRET", sampleSecret);
    // The callback owns the list, which therefore stays valid after this function returns.
    host.web = [hangers = std::move(hangers)](const WebRequest& request) {
        return sampleAnswer(request, hangers);
    };
}

}  // namespace selvara
