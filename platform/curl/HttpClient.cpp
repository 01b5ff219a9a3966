/*
 * Sends one request at a time through libcurl and waits for its answer, giving the caller a turn
 * between the steps. post() makes the multi handle on first use and keeps it, so later requests
 * can use open connections again. A Transfer checks the address, sets up an easy handle and joins
 * it to the multi handle; run() then drives it while the callbacks fill the answer. Failures of
 * libcurl leave as an Error with one of the numbers from Web.h.
 */
#include "HttpClient.h"

#include <curl/curl.h>

#include <map>
#include <optional>

#include "platform/Error.h"
#include "platform/Texts.h"

namespace platform {
namespace {

// The longest wait between two calls of `whileWaiting`; activity on the connection ends it sooner.
constexpr int waitingStep = 20;  // milliseconds

// Owns what a C library hands out. The releasing function is part of the type, so none has to be
// passed when the pointer is made.
template <class Handle, auto release>
using Owned = std::unique_ptr<Handle, std::integral_constant<decltype(release), release>>;

struct Address {
    std::string url, scheme;
    bool isThisMachine;
};

Address addressOf(const WebRequest& request) {
    const Owned<CURLU, curl_url_cleanup> url(curl_url());
    const auto part = [&](CURLUPart which) -> std::optional<std::string> {
        char* text = nullptr;
        if (curl_url_get(url.get(), which, &text, 0) != CURLUE_OK) return {};
        // The text belongs to libcurl's allocator. The string is copied from it before the
        // temporary owner frees it at the end of the statement.
        return Owned<char, curl_free>(text).get();
    };
    const bool isOrigin = curl_url_set(url.get(), CURLUPART_URL, request.origin.c_str(), 0) == CURLUE_OK &&
                          part(CURLUPART_PATH) == "/" && !part(CURLUPART_USER) && !part(CURLUPART_PASSWORD) &&
                          !part(CURLUPART_QUERY) && !part(CURLUPART_FRAGMENT);
    const std::string scheme = part(CURLUPART_SCHEME).value_or("");
    const std::string host = lower(part(CURLUPART_HOST).value_or(""));
    const bool isThisMachine = host == "127.0.0.1" || host == "[::1]" || host == "localhost";
    // Plain http is accepted for this machine alone, where the request does not cross a network.
    const bool isProtected = scheme == "https" || (scheme == "http" && isThisMachine);
    // The path is set last, after the origin was found to have none. A result other than 0 means
    // that libcurl refused it.
    if (!isOrigin || !isProtected || curl_url_set(url.get(), CURLUPART_PATH, request.path.c_str(), 0))
        throw Error(errWebAddress, "The address is not of the form https://host or https://host:port.");
    return {part(CURLUPART_URL).value(), scheme, isThisMachine};
}

WebErrorNumber numberOf(CURLcode failure) {
    switch (failure) {
        case CURLE_COULDNT_RESOLVE_HOST:
        case CURLE_COULDNT_RESOLVE_PROXY:
            return errWebUnknownHost;
        case CURLE_COULDNT_CONNECT:
            return errWebNoConnection;
        case CURLE_OPERATION_TIMEDOUT:
            return errWebTimeout;
        case CURLE_PEER_FAILED_VERIFICATION:
        case CURLE_SSL_CERTPROBLEM:
        case CURLE_SSL_CACERT_BADFILE:
        case CURLE_SSL_ISSUER_ERROR:
        case CURLE_SSL_INVALIDCERTSTATUS:
            return errWebCertificate;
        // takeBody() causes this one, by refusing an answer that grows too long.
        case CURLE_WRITE_ERROR:
            return errWebTooLarge;
        default:
            return errWebBrokenOff;
    }
}

// A status line may come without a reason; this is the usual one.
std::string usualReason(int status) {
    static const std::map<int, const char*> reasons = {
        // clang-format off
        {200, "OK"                   },
        {301, "Moved Permanently"    },
        {302, "Found"                },
        {400, "Bad Request"          },
        {401, "Unauthorized"         },
        {403, "Forbidden"            },
        {404, "Not Found"            },
        {429, "Too Many Requests"    },
        {500, "Internal Server Error"},
        {502, "Bad Gateway"          },
        {503, "Service Unavailable"  },
        {504, "Gateway Timeout"      },
        // clang-format on
    };
    const auto found = reasons.find(status);
    // A status outside the table still gets a text: 418 gives "Status 418".
    return found == reasons.end() ? "Status " + std::to_string(status) : found->second;
}

// One request, from its start to its answer.
class Transfer {
public:
    Transfer(CURLM* connections, const WebRequest& request, const HttpOptions& options);
    // The handle must leave the multi handle before it is cleaned up. This body runs before the
    // members are destroyed, which keeps that order.
    ~Transfer() { curl_multi_remove_handle(connections, handle.get()); }

    WebAnswer run(const std::function<void()>& whileWaiting);

private:
    // curl_easy_setopt() takes its value through variable arguments and converts nothing, so
    // numbers must be passed as long, as the callers do.
    void set(CURLoption option, auto value) { check(curl_easy_setopt(handle.get(), option, value)); }
    static void check(CURLcode code) {
        if (code != CURLE_OK) throw Error(numberOf(code), curl_easy_strerror(code), "HttpClient");
    }
    static void check(CURLMcode code) {
        if (code != CURLM_OK) throw Error(errWebBrokenOff, curl_multi_strerror(code), "HttpClient");
    }
    static std::size_t takeHeader(char* bytes, std::size_t, std::size_t count, void* answer);
    static std::size_t takeBody(char* bytes, std::size_t, std::size_t count, void* answer);

    CURLM* connections;
    WebAnswer answer;
    // Declared before the handle and so destroyed after it, since libcurl keeps only a pointer to
    // this list.
    Owned<curl_slist, curl_slist_free_all> headers;
    Owned<CURL, curl_easy_cleanup> handle{curl_easy_init()};
};

// libcurl copies neither the body nor the header list and is given the address of `answer`. So the
// request must outlive the transfer, and the Transfer must stay where it is. The size of the body
// is set explicitly, so that a zero byte does not end it.
Transfer::Transfer(CURLM* connections, const WebRequest& request, const HttpOptions& options)
    : connections(connections) {
    const Address address = addressOf(request);
    set(CURLOPT_URL, address.url.c_str());
    set(CURLOPT_PROTOCOLS_STR, address.scheme.c_str());
    // An empty text switches off proxies, also those named in the environment, which could not
    // reach this machine under its local name.
    if (address.isThisMachine) set(CURLOPT_PROXY, "");
    if (!options.trustedCertificates.empty()) set(CURLOPT_CAINFO, options.trustedCertificates.c_str());
    set(CURLOPT_HTTP_VERSION, long{CURL_HTTP_VERSION_1_1});  // later versions give no reason with a status

    set(CURLOPT_CONNECTTIMEOUT_MS, long{options.connectLimit.count()});
    set(CURLOPT_TIMEOUT_MS, long{options.timeLimit.count()});
    set(CURLOPT_QUICK_EXIT, 1L);  // else a name server that is silent is waited for beyond these limits
    set(CURLOPT_NOSIGNAL, 1L);

    // Appending returns the head of the list, which may be new; so the list is released and taken
    // back each time.
    for (const std::string& line : request.headers)
        headers.reset(curl_slist_append(headers.release(), line.c_str()));
    set(CURLOPT_HTTPHEADER, headers.get());
    set(CURLOPT_POSTFIELDSIZE, static_cast<long>(request.body.size()));
    set(CURLOPT_POSTFIELDS, request.body.data());

    set(CURLOPT_HEADERFUNCTION, &takeHeader);
    set(CURLOPT_HEADERDATA, &answer);
    set(CURLOPT_WRITEFUNCTION, &takeBody);
    set(CURLOPT_WRITEDATA, &answer);
    // The last step on purpose: if a setting above throws, the destructor does not run, and there
    // is nothing to take out of the multi handle yet.
    check(curl_multi_add_handle(connections, handle.get()));
}

// May be called once, as it gives the answer away. `whileWaiting` may throw to give up: the
// destructor then takes the handle out, and the multi handle can serve the next request.
WebAnswer Transfer::run(const std::function<void()>& whileWaiting) {
    for (int running = 0;;) {
        check(curl_multi_perform(connections, &running));
        // Looked at before the callback and the wait, so a finished transfer is not delayed by
        // another step.
        if (running == 0) break;
        if (whileWaiting) whileWaiting();
        check(curl_multi_poll(connections, nullptr, 0, waitingStep, nullptr));
    }
    int others = 0;
    const CURLMsg* end = curl_multi_info_read(connections, &others);
    // The outcome of the transfer comes as a message, not from curl_multi_perform(). No message
    // counts as no answer and ends as errWebBrokenOff.
    check(end ? end->data.result : CURLE_GOT_NOTHING);

    // libcurl writes a long here, so the int of the answer cannot take it directly.
    long status = 0;
    check(curl_easy_getinfo(handle.get(), CURLINFO_RESPONSE_CODE, &status));
    answer.status = static_cast<int>(status);
    if (answer.reason.empty()) answer.reason = usualReason(answer.status);
    // A member is not moved on return by itself; this spares a copy of the body.
    return std::move(answer);
}

std::size_t Transfer::takeHeader(char* bytes, std::size_t, std::size_t count, void* answer) {
    // For "HTTP/1.1 404 Not Found" this is 12, and the rest " Not Found" is trimmed. A line that
    // ends after the number leaves the reason empty for usualReason() to fill.
    constexpr std::size_t reasonStart = Text("HTTP/1.1 200").size();
    Text line(bytes, count);
    line = line.substr(0, line.find_first_of("\r\n"));
    // Called for each header line. Others are passed over, and a later status line, as after an
    // interim answer, replaces the reason of an earlier one.
    if (line.starts_with("HTTP/") && line.size() >= reasonStart)
        static_cast<WebAnswer*>(answer)->reason = trimmed(line.substr(reasonStart));
    // Any other number than the one received would make libcurl break off the transfer.
    return count;
}

std::size_t Transfer::takeBody(char* bytes, std::size_t, std::size_t count, void* answer) {
    std::string& body = static_cast<WebAnswer*>(answer)->body;
    // Checked before appending, so the body never grows beyond the limit; an answer of exactly
    // that size still passes.
    if (body.size() + count > HttpClient::largestAnswer) return CURL_WRITEFUNC_ERROR;
    body.append(bytes, count);
    return count;
}

}  // namespace

HttpClient::HttpClient(HttpOptions options)
    : options(std::move(options)), connections(nullptr, [](void* all) { curl_multi_cleanup(all); }) {}

WebAnswer HttpClient::post(const WebRequest& request, const std::function<void()>& whileWaiting) {
    // Delayed until the first request, so a client that sends nothing sets up nothing. The global
    // set-up has to come before the handle.
    if (!connections) {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        connections.reset(curl_multi_init());
    }
    // The Transfer lives until the end of this statement: the answer has been handed over by the
    // time its handle is removed.
    return Transfer(connections.get(), request, options).run(whileWaiting);
}

}  // namespace platform
