/*
 * Sends a request body to the web service and hands the text of the answer to readHangers. A
 * HangerService object lives for one call: its constructor checks the settings, hangersFor makes
 * sure of a token and posts, and bodyOf turns a status other than 200 into an Error. The token is
 * kept in Application, so it outlasts the object and serves later calls. Errors of the connection
 * leave post with a plain description, and isConnectionFailure tells them apart by their numbers.
 */
#include "HangerService.h"

#include <algorithm>

#include "HangerAnswer.h"
#include "HangerErrors.h"
#include "platform/Texts.h"
#include "platform/Web.h"

namespace selvara {
namespace {

using platform::Error;
using platform::WebAnswer;

constexpr const char *tokenPath = "/gws/authorization/oauth/token", *hangersPath = "/gws/api/Hangers";
// Stands both in the header and in the form, which must agree. It cannot turn up as a delimiter
// inside the identifier or the secret, since those may hold no hyphen.
constexpr const char* boundary = "12345";
constexpr int statusOK = 200, statusUnauthorized = 401;
constexpr int reasonCharacters = 100;

struct ConnectionFailure {
    std::int32_t number;
    const char* description;
};
constexpr ConnectionFailure connectionFailures[] = {
    {platform::errWebUnknownHost, "The hanger service cannot be found."},
    {platform::errWebNoConnection, "The hanger service cannot be reached."},
    {platform::errWebTimeout, "The hanger service did not answer in time."},
    {platform::errWebCertificate, "The hanger service could not prove its identity."},
    {platform::errWebBrokenOff, "The connection to the hanger service broke off."},
};

// Connection failures keep their number, so that isConnectionFailure still knows them after the
// translation. An error that has no plain words here passes unchanged.
Error inPlainWords(const Error& error) {
    if (error.number == platform::errWebAddress)
        return {errHangerSettings,
                "The setting HANGERSERVICE is not of the form https://host or https://host:port."};
    if (error.number == platform::errWebTooLarge)
        return {errHangerAnswer, "The answer of the hanger service is too large."};
    const auto* known = std::ranges::find(connectionFailures, error.number, &ConnectionFailure::number);
    return known == std::end(connectionFailures) ? error : Error(error.number, known->description);
}

std::string formField(const std::string& name, const std::string& value) {
    return std::string("--") + boundary + "\r\nContent-Disposition: form-data; name=\"" + name +
           "\"\r\n\r\n" + value + "\r\n";
}

class HangerService {
public:
    explicit HangerService(Services& services);

    std::string hangersFor(const std::string& body);

private:
    void RequestAccessToken();
    WebAnswer PostHangerRequest(const std::string& body);
    WebAnswer post(const char* path, std::vector<std::string> headers, const std::string& body);
    std::string bodyOf(WebAnswer answer) const;

    // Members are initialised in the order of their declaration, so host must stay above the
    // settings that are read through it.
    platform::Host& host;
    Application& application;
    const std::string origin = host.setting("HANGERSERVICE");
    const std::string identifier = host.setting("HANGERCLIENTID");
    const std::string secret = host.setting("HANGERCLIENTSECRET");
};

HangerService::HangerService(Services& services) : host(services.host), application(services.application) {
    if (origin.empty() || identifier.empty() || secret.empty())
        throw Error(
            errHangerSettings,
            "The hanger service is not set up: it needs the settings HANGERSERVICE, HANGERCLIENTID and "
            "HANGERCLIENTSECRET.");
    const auto isLetterOrDigit = [](char sign) {
        return platform::isDigit(sign) || (sign >= 'a' && sign <= 'z') || (sign >= 'A' && sign <= 'Z');
    };
    if (!std::ranges::all_of(identifier + secret, isLetterOrDigit))
        throw Error(errHangerSettings,
                    "The settings HANGERCLIENTID and HANGERCLIENTSECRET may hold letters and digits only.");
}

std::string HangerService::hangersFor(const std::string& body) {
    if (application.VAZ_Token().empty()) RequestAccessToken();
    WebAnswer answer = PostHangerRequest(body);
    // The stored token was refused. A second 401 is not retried but becomes an Error in bodyOf.
    if (answer.status == statusUnauthorized) {
        RequestAccessToken();
        answer = PostHangerRequest(body);
    }
    return bodyOf(std::move(answer));
}

void HangerService::RequestAccessToken() {
    const std::string form = formField("grant_type", "client_credentials") +
                             formField("client_id", identifier) + formField("client_secret", secret) + "--" +
                             boundary + "--";
    const std::string header = std::string("Content-Type: multipart/form-data; boundary=") + boundary;
    // The token is stored only once the answer has been read; when a step before that throws, the
    // former one stays.
    application.VAZ_Token(readToken(bodyOf(post(tokenPath, {header}, form))));
}

WebAnswer HangerService::PostHangerRequest(const std::string& body) {
    return post(hangersPath,
                {"Authorization: Bearer " + application.VAZ_Token(), "Content-Type: application/json"}, body);
}

WebAnswer HangerService::post(const char* path, std::vector<std::string> headers, const std::string& body) {
    try {
        return host.post({origin, path, std::move(headers), body});
    } catch (const Error& error) {
        throw inPlainWords(error);
    }
}

// The Error has the HTTP status as its number, and webStatusSource marks it as such.
std::string HangerService::bodyOf(WebAnswer answer) const {
    if (answer.status == statusOK) return std::move(answer.body);
    std::string reason = withoutControlCharacters(answer.reason);
    // Hiding comes before the cut: a secret of 32 characters that began at the 91st would
    // otherwise leave its first ten, which no longer match. The token is empty until the first one
    // is fetched.
    for (const std::string& hidden : {secret, application.VAZ_Token()})  // a server may quote what it refuses
        if (!hidden.empty()) reason = platform::replaceAll(reason, hidden, "***");
    throw Error(answer.status, platform::cut(reason, reasonCharacters), webStatusSource);
}

}  // namespace

bool isConnectionFailure(const Error& error) {
    return std::ranges::count(connectionFailures, error.number, &ConnectionFailure::number) > 0;
}

void requireHangerService(Services& services) {
    // The constructor does the check, and no request is sent. The braces matter: with parentheses
    // the line would declare a variable named services.
    HangerService{services};
}

HangerList QueryHangers(Services& services, const std::string& body) {
    return readHangers(HangerService(services).hangersFor(body));
}

}  // namespace selvara
