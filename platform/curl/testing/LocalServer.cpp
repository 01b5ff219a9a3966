/*
 * Answers HTTP requests on the loopback address with whatever a handler returns, malformed or
 * silent replies included. The constructor opens the listening socket and then starts a thread, in
 * which serve() waits for a new connection or for bytes from the present one. Connection gathers
 * these bytes until takeRequest() finds a whole request in them, calls the handler and writes its
 * reply. The handler therefore runs in the server's thread, and the destructor waits for that
 * thread before it closes the listener.
 */
#include "LocalServer.h"

#include <netinet/in.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <poll.h>
#include <signal.h>
#include <unistd.h>

#include <optional>

#include "platform/Error.h"
#include "platform/Texts.h"

namespace platform {
namespace {

constexpr Text lineEnd = "\r\n", headEnd = "\r\n\r\n", lengthHeader = "Content-Length: ";

// Makes a new key for each server and writes only the certificate to the file, so a client can
// trust it but not pose as the server. The file is complete on return, when its BIO is freed.
std::shared_ptr<SSL_CTX> selfSigned(const Path& certificateFile) {
    const std::shared_ptr<EVP_PKEY> key(EVP_PKEY_Q_keygen(nullptr, nullptr, "EC", "P-256"), EVP_PKEY_free);
    const std::shared_ptr<X509> certificate(X509_new(), X509_free);
    X509_NAME* name = X509_get_subject_name(certificate.get());
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("127.0.0.1"),
                               -1, -1, 0);
    // Issuer and subject are the same, which makes the certificate its own root. The name is
    // copied, so its entry has to be added before.
    X509_set_issuer_name(certificate.get(), name);
    X509_gmtime_adj(X509_getm_notBefore(certificate.get()), -3600);
    X509_gmtime_adj(X509_getm_notAfter(certificate.get()), 3600);
    X509_set_pubkey(certificate.get(), key.get());
    // The signature covers all the fields above, so it comes after them.
    X509_sign(certificate.get(), key.get(), EVP_sha256());
    const std::shared_ptr<BIO> file(BIO_new_file(certificateFile.c_str(), "w"), BIO_free);
    PEM_write_bio_X509(file.get(), certificate.get());

    const std::shared_ptr<SSL_CTX> context(SSL_CTX_new(TLS_server_method()), SSL_CTX_free);
    SSL_CTX_use_certificate(context.get(), certificate.get());
    SSL_CTX_use_PrivateKey(context.get(), key.get());
    return context;
}

// Takes the first request out of what has arrived, once it is whole.
std::optional<WebRequest> takeRequest(std::string& arrived) {
    const std::size_t headSize = arrived.find(headEnd);
    if (headSize == Text::npos) return {};
    const std::string head = arrived.substr(0, headSize);
    const std::size_t lengthAt = findText(head, lengthHeader), bodyStart = headSize + headEnd.size();
    // strtoul stops at the first character that is no digit, here the line end or the end of head.
    // A request without the header counts as one without a body.
    const std::size_t length =
        lengthAt == Text::npos ? 0 : std::strtoul(&head[lengthAt + lengthHeader.size()], nullptr, 10);
    // The subtraction cannot wrap, since the end of the head was found within arrived. An
    // incomplete body leaves arrived as it is for the next try.
    if (arrived.size() - bodyStart < length) return {};

    const std::vector<std::string> lines = split(head, lineEnd), firstLine = split(lines[0], " ");
    WebRequest request{.origin = {},
                       .path = firstLine.size() > 1 ? firstLine[1] : "",
                       .headers = {lines.begin() + 1, lines.end()},
                       .body = arrived.substr(bodyStart, length)};
    // Bytes behind the body stay, as the beginning of the next request.
    arrived.erase(0, bodyStart + length);
    return request;
}

}  // namespace

// The length tells the client where the body ends while the connection stays open. For {201, "Made
// It", "abc"} the head has the lines "HTTP/1.1 201 Made It" and "Content-Length: 3", then an empty
// line, then abc.
Reply replyOf(const WebAnswer& answer, const std::string& header) {
    std::vector<std::string> head = {"HTTP/1.1 " + std::to_string(answer.status) + " " + answer.reason,
                                     std::string(lengthHeader) + std::to_string(answer.body.size())};
    if (!header.empty()) head.push_back(header);
    return {join(head, lineEnd).append(headEnd) + answer.body};
}

class LocalServer::Connection {
public:
    Connection(int socket, SSL_CTX* encryption)
        : socket(socket), secure(encryption ? SSL_new(encryption) : nullptr) {
        if (!secure) return;
        SSL_set_fd(secure, socket);
        // The handshake itself takes place within the first SSL_read, so a client that refuses the
        // certificate ends the connection there.
        SSL_set_accept_state(secure);
    }
    ~Connection() {
        // SSL_free accepts null, and it does not close a socket that was given by SSL_set_fd.
        SSL_free(secure);
        close(socket);
    }

    // Reads what has come, and replies to a request that is whole. False when the connection has ended.
    bool goOn(const Handler& handler) {
        // 16384 bytes are the most that one TLS record carries. With a smaller buffer, a rest
        // could stay inside the SSL object, where poll() does not see it.
        char bytes[1 << 14];
        const long count = secure ? SSL_read(secure, bytes, sizeof bytes) : read(socket, bytes, sizeof bytes);
        if (count <= 0) return false;
        arrived.append(bytes, count);
        const std::optional<WebRequest> request = takeRequest(arrived);
        if (!request) return true;
        const Reply reply = handler(*request);
        return send(reply.bytes) && !reply.hangsUp;
    }

    const int socket;

private:
    bool send(Text bytes) {
        // A write may take only a part, so the view moves on by what was taken. An empty reply
        // passes the loop and counts as sent.
        while (!bytes.empty()) {
            const long count = secure ? SSL_write(secure, bytes.data(), static_cast<int>(bytes.size()))
                                      : write(socket, bytes.data(), bytes.size());
            if (count <= 0) return false;
            bytes.remove_prefix(count);
        }
        return true;
    }

    SSL* const secure;
    std::string arrived;
};

LocalServer::LocalServer(Handler handler, const ServerOptions& options)
    : handler(std::move(handler)),
      encryption(options.certificate.empty() ? nullptr : selfSigned(options.certificate)),
      listener(socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in own{AF_INET, htons(options.port), {htonl(INADDR_LOOPBACK)}, {}};
    auto* general = reinterpret_cast<sockaddr*>(&own);
    socklen_t size = sizeof own;
    const int yes = 1;
    setsockopt(listener, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    // With port 0 the system chooses one at bind(), and getsockname() writes it back into own,
    // from which the address is made.
    if (bind(listener, general, size) || listen(listener, SOMAXCONN) ||
        getsockname(listener, general, &size)) {
        // A constructor that throws gets no destructor call, so the listener is closed here.
        close(listener);
        throw Error(errPermissionDenied, "The port " + std::to_string(options.port) + " cannot be used.");
    }
    address = (encryption ? "https" : "http") + ("://127.0.0.1:" + std::to_string(ntohs(own.sin_port)));
    // Last, because the thread uses the members set above.
    thread = std::thread([this] { serve(); });
}

LocalServer::~LocalServer() {
    // Set before the shutdown, so that the woken thread finds it at the loop's condition. The
    // listener is closed only after join(), while nobody waits on it any more.
    stops = true;
    shutdown(listener, SHUT_RDWR);  // wakes the thread
    thread.join();
    close(listener);
}

// A new connection takes the place of the one before.
void LocalServer::serve() {
    sigset_t brokenPipe;
    sigemptyset(&brokenPipe);
    sigaddset(&brokenPipe, SIGPIPE);
    // Writing to a client that has gone then fails with an error, which ends that connection,
    // instead of a signal that ends the test program.
    pthread_sigmask(SIG_BLOCK, &brokenPipe, nullptr);

    std::optional<Connection> client;
    while (!stops) {
        // poll() skips a negative descriptor and leaves its revents at 0, so revents there mean
        // that client has a value.
        pollfd watched[] = {{listener, POLLIN, 0}, {client ? client->socket : -1, POLLIN, 0}};
        poll(watched, std::size(watched), -1);
        if (watched[1].revents) {
            if (!client->goOn(handler)) client.reset();
        } else if (const int next = watched[0].revents ? accept(listener, nullptr, nullptr) : -1; next >= 0) {
            // Counted before any reply goes out, so a test that has its answer finds the
            // connection counted.
            ++accepted;
            client.emplace(next, encryption.get());
        }
    }
}

}  // namespace platform
