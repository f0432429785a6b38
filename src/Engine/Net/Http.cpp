/*
 * Sends web requests through libcurl on one worker thread and brings the outcomes back to the main
 * thread. Send fills a Transfer and queues it; the worker's loop prepares the curl handle, drives
 * all running transfers together and posts each finished one back, where Finish settles the task.
 * New and cancelled transfers cross over in lists under a mutex. The main thread's queue must keep
 * its order, since progress notices point into a transfer that the last post releases.
 */
#include "Engine/Net/Http.h"
#include "Engine/Core/MainThread.h"
#include "Engine/Net/Services.h"
#include <algorithm>
#include <atomic>
#include <curl/curl.h>
#include <memory>
#include <mutex>
#include <thread>

namespace Engine {

namespace {

/// One request on its way. The worker thread has it from the moment it is added until it posts it back; then
/// it is the main thread's again.
struct Transfer {
    std::uint64_t number = 0; ///< names it to the worker after it may have ended
    HttpRequest request;
    std::string trusted; ///< file with certificates
    HttpResponse response;
    TaskSource<HttpResponse> source; ///< main thread only, like the token
    CancellationToken token;
    int tokenNumber = 0;

    CURL* handle = nullptr;
    curl_slist* headers = nullptr;
    char errorText[CURL_ERROR_SIZE] = {};
    std::atomic<bool> isProgressPosted = false;
    std::uint64_t received = 0;

    ~Transfer() {
        if (handle) curl_easy_cleanup(handle);
        curl_slist_free_all(headers);
    }
};
using TransferPointer = std::shared_ptr<Transfer>;

// curl hands over one header line a call, and a return other than its size ends the transfer.
// Lines without a colon, such as the blank one at the end, are passed over.
std::size_t TakeHeader(const char* line, std::size_t, std::size_t size, void* user) {
    HttpResponse& response = static_cast<Transfer*>(user)->response;
    std::string_view text(line, size);
    while (!text.empty() && (text.back() == '\r' || text.back() == '\n'))
        text.remove_suffix(1);
    if (text.starts_with("HTTP/")) { // the first line of an answer; an earlier one only led here
        response.headers.clear();
        return size;
    }
    if (const std::size_t colon = text.find(':'); colon != std::string_view::npos) {
        const std::size_t value = text.find_first_not_of(" \t", colon + 1);
        response.headers.emplace_back(
            text.substr(0, colon), value == std::string_view::npos ? "" : text.substr(value));
    }
    return size;
}

std::size_t TakeBody(const char* bytes, std::size_t, std::size_t size, void* user) {
    auto& transfer = *static_cast<Transfer*>(user);
    // Checked before appending, so the body never grows beyond maxBody. End sees the failure set
    // here and keeps it instead of the write error curl reports.
    if (transfer.response.body.size() + size > transfer.request.maxBody) {
        transfer.response.failure = HttpFailure::TooLong;
        return 0; // ends it
    }
    transfer.response.body.append(bytes, size);
    return size;
}

int TakeProgress(void* user, curl_off_t total, curl_off_t received, curl_off_t, curl_off_t) {
    auto& transfer = *static_cast<Transfer*>(user);
    const auto count = static_cast<std::uint64_t>(received);
    // The order matters: were the flag exchanged first, an unchanged count would leave it set with
    // no notice to clear it, and progress would stop. While a notice waits, newer counts are left
    // to a later call, so the queue holds one per transfer at most.
    if (count == transfer.received || transfer.isProgressPosted.exchange(true)) return 0;
    transfer.received = count;
    // The transfer can't go away before this runs: its end is posted behind it.
    MainThread::Post([&transfer, count, all = static_cast<std::uint64_t>(total)] {
        transfer.isProgressPosted = false;
        // Cancelling settles the task before the worker lets go, so a late notice must stay
        // silent.
        if (!transfer.source.IsDone()) transfer.request.progress(count, all);
    });
    return 0;
}

HttpFailure FailureOf(CURLcode code) {
    switch (code) {
    case CURLE_OK:
        return HttpFailure::None;
    case CURLE_URL_MALFORMAT:
    case CURLE_UNSUPPORTED_PROTOCOL:
        return HttpFailure::BadRequest;
    case CURLE_COULDNT_RESOLVE_HOST:
    case CURLE_COULDNT_RESOLVE_PROXY:
    case CURLE_COULDNT_CONNECT:
        return HttpFailure::Unreachable;
    case CURLE_SSL_CONNECT_ERROR:
    case CURLE_SSL_CACERT_BADFILE:
    case CURLE_PEER_FAILED_VERIFICATION:
        return HttpFailure::Insecure;
    case CURLE_OPERATION_TIMEDOUT:
        return HttpFailure::TimedOut;
    default:
        return HttpFailure::Broken;
    }
}

void Prepare(Transfer& transfer) {
    const HttpRequest& request = transfer.request;
    CURL* const handle = transfer.handle = curl_easy_init();
    // curl reads the value as a variable argument of the type the option expects, so a plain int
    // would be misread; hence the L on numbers.
    const auto set = [handle](CURLoption option, auto value) { curl_easy_setopt(handle, option, value); };

    set(CURLOPT_URL, request.address.c_str());
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    if (Services::IsLocal(request.address))
        set(CURLOPT_PROXY, ""); // a proxy would look for it on its own machine
    set(CURLOPT_FOLLOWLOCATION, 1L);
    set(CURLOPT_MAXREDIRS, 32L);
    set(CURLOPT_ACCEPT_ENCODING, "");
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_BUFFERSIZE, 256L << 10);
    set(CURLOPT_ERRORBUFFER, transfer.errorText);
    if (!transfer.trusted.empty())
        set(CURLOPT_CAINFO, transfer.trusted.c_str()); // the system's folder counts too

    set(CURLOPT_CONNECTTIMEOUT, 30L);
    set(CURLOPT_LOW_SPEED_LIMIT, 1L);
    set(CURLOPT_LOW_SPEED_TIME, 120L);
    // curl takes 0 as no limit, so a tiny timeout such as 0.0004 seconds, cut to 0 milliseconds,
    // is raised to 1.
    if (request.timeout > 0) set(CURLOPT_TIMEOUT_MS, std::max(1L, static_cast<long>(request.timeout * 1000)));

    // These methods send a body even when it is empty, with a length of 0. curl doesn't copy the
    // bytes, so request.body must stay unchanged until the transfer ends.
    const bool hasBody = !request.body.empty() || request.method == "POST" || request.method == "PUT" ||
        request.method == "PATCH";
    if (hasBody) {
        set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
        set(CURLOPT_POSTFIELDS, request.body.c_str());
    } else if (request.method == "HEAD") {
        set(CURLOPT_NOBODY, 1L);
    }
    // Setting a body makes curl use POST, otherwise GET; other methods must be named. PUT with a
    // body and DELETE without one both come here, POST doesn't.
    if (request.method != (hasBody ? "POST" : "GET") && request.method != "HEAD")
        set(CURLOPT_CUSTOMREQUEST, request.method.c_str());

    const auto addHeader = [&transfer](const std::string& line) {
        transfer.headers = curl_slist_append(transfer.headers, line.c_str());
    };
    // In curl's notation "Name;" sends a header without a value, while "Name:" keeps curl from
    // sending its own, as is done below for Expect and a missing Content-Type.
    for (const auto& [name, value] : request.headers)
        addHeader(value.empty() ? name + ";" : name + ": " + value);
    addHeader("Expect:"); // a body goes along at once
    if (!request.headers.Find("Content-Type")) addHeader("Content-Type:");
    set(CURLOPT_HTTPHEADER, transfer.headers);

    set(CURLOPT_HEADERFUNCTION, &TakeHeader);
    set(CURLOPT_HEADERDATA, &transfer);
    set(CURLOPT_WRITEFUNCTION, &TakeBody);
    set(CURLOPT_WRITEDATA, &transfer);
    if (request.progress) {
        set(CURLOPT_NOPROGRESS, 0L);
        set(CURLOPT_XFERINFOFUNCTION, &TakeProgress);
        set(CURLOPT_XFERINFODATA, &transfer);
    }
}

/// On the main thread, after all that the transfer posted before.
void Finish(const TransferPointer& transfer) {
    transfer->token.Forget(transfer->tokenNumber);
    transfer->source.Succeed(std::move(transfer->response)); // does nothing where it was cancelled
}

class Worker {
public:
    Worker() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        m_Multi = curl_multi_init();
        // The thread starts last, when all that it uses exists.
        m_Thread = std::thread([this] { Run(); });
    }

    ~Worker() {
        // Set before the wake-up, so the loop sees it when the poll returns. Only after the join
        // may this thread touch m_Running, and handles must leave the multi handle before either
        // is cleaned up. Requests still running are dropped without a call to Finish.
        m_IsEnding = true;
        curl_multi_wakeup(m_Multi);
        m_Thread.join();
        for (const TransferPointer& transfer : m_Running)
            curl_multi_remove_handle(m_Multi, transfer->handle);
        m_Running.clear();
        curl_multi_cleanup(m_Multi);
    }

    void Add(TransferPointer transfer) {
        {
            const std::lock_guard lock(m_Mutex);
            m_Added.push_back(std::move(transfer));
        }
        // Works from another thread, and a call made between two polls ends the next one, so no
        // order waits out the minute.
        curl_multi_wakeup(m_Multi);
    }

    void Cancel(std::uint64_t number) {
        {
            const std::lock_guard lock(m_Mutex);
            m_Cancelled.push_back(number);
        }
        curl_multi_wakeup(m_Multi);
    }

private:
    void Run() {
        while (!m_IsEnding) {
            TakeOrders();
            int running = 0;
            curl_multi_perform(m_Multi, &running);
            int waiting = 0;
            while (const CURLMsg* const message = curl_multi_info_read(m_Multi, &waiting)) {
                // End removes the handle, after which curl's message is no longer valid, so both
                // values are read beforehand.
                if (message->msg == CURLMSG_DONE) End(message->easy_handle, message->data.result);
            }
            curl_multi_poll(
                m_Multi, nullptr, 0, 60'000, nullptr); // until something happens or somebody calls
        }
    }

    void TakeOrders() {
        std::vector<TransferPointer> added;
        std::vector<std::uint64_t> cancelled;
        {
            const std::lock_guard lock(m_Mutex);
            added.swap(m_Added);
            cancelled.swap(m_Cancelled);
        }
        for (TransferPointer& transfer : added) {
            Prepare(*transfer);
            curl_multi_add_handle(m_Multi, transfer->handle);
            m_Running.push_back(std::move(transfer));
        }
        // Comes after the added ones, so a request added and cancelled in the same round is found
        // here and never sent. A number that isn't found belongs to a transfer already given back.
        for (const std::uint64_t number : cancelled) {
            const auto found = std::find_if(
                m_Running.begin(), m_Running.end(), [&](const auto& each) { return each->number == number; });
            if (found != m_Running.end()) GiveBack(found);
        }
    }

    void End(CURL* handle, CURLcode code) {
        const auto found = std::find_if(
            m_Running.begin(), m_Running.end(), [&](const auto& each) { return each->handle == handle; });
        Transfer& transfer = **found;
        HttpResponse& response = transfer.response;
        long status = 0;
        curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
        response.status = static_cast<int>(status);
        // Checked first, because stopping in TakeBody also makes curl report an error. The status
        // stays beside a failure: an answer broken off midway may carry 200.
        if (response.failure == HttpFailure::TooLong) {
            response.error =
                "The answer is longer than " + std::to_string(transfer.request.maxBody) + " bytes";
        } else if (code != CURLE_OK) {
            response.failure = FailureOf(code);
            response.error = transfer.errorText[0] ? transfer.errorText : curl_easy_strerror(code);
        }
        GiveBack(found);
    }

    void GiveBack(std::vector<TransferPointer>::iterator place) {
        // Holds the transfer while its place in the list goes. Posting comes last and hands over
        // the worker's only pointer, since the main thread may destroy the transfer from then on.
        TransferPointer transfer = std::move(*place);
        m_Running.erase(place);
        curl_multi_remove_handle(m_Multi, transfer->handle);
        MainThread::Post([transfer = std::move(transfer)] { Finish(transfer); });
    }

    CURLM* m_Multi = nullptr;
    std::vector<TransferPointer> m_Running; ///< the thread's own
    std::mutex m_Mutex;
    std::vector<TransferPointer> m_Added;
    std::vector<std::uint64_t> m_Cancelled;
    std::atomic<bool> m_IsEnding = false;
    std::thread m_Thread;
};

// Made at the first request and destroyed with the program's statics.
Worker& TheWorker() {
    static Worker worker;
    return worker;
}

}

Task<HttpResponse> Http::Send(HttpRequest request, CancellationToken token) {
    const auto transfer = std::make_shared<Transfer>();
    auto task = transfer->source.Task();
    if (token.IsCancelled()) {
        transfer->source.Cancel();
        return task;
    }
    if (!request.headers.AreSound()) {
        HttpResponse response;
        response.failure = HttpFailure::BadRequest;
        response.error = "A header holds what no header can hold";
        // A bad request is an outcome and not an exception, so the task succeeds with a failure
        // inside.
        transfer->source.Succeed(std::move(response));
        return task;
    }
    transfer->request = std::move(request);
    transfer->request.address = Services::Resolve(transfer->request.address);
    transfer->trusted = TrustedCertificates();
    transfer->token = token;
    static std::uint64_t s_LastNumber = 0;
    transfer->number = ++s_LastNumber;
    // Registered before Add, because the transfer belongs to the worker afterwards. The callback
    // keeps the number and the source, not the transfer, which itself holds the token. It settles
    // the task at once, without waiting for the worker.
    transfer->tokenNumber = token.OnCancelled([number = transfer->number, source = transfer->source] {
        TheWorker().Cancel(number);
        source.Cancel();
    });
    TheWorker().Add(transfer);
    return task;
}

Task<HttpResponse> Http::Get(std::string address, CancellationToken token) {
    HttpRequest request;
    request.address = std::move(address);
    return Send(std::move(request), std::move(token));
}

Task<HttpResponse> Http::Post(
    std::string address, std::string body, std::string contentType, CancellationToken token) {
    HttpRequest request;
    request.method = "POST";
    request.address = std::move(address);
    request.body = std::move(body);
    request.headers.emplace_back("Content-Type", std::move(contentType));
    return Send(std::move(request), std::move(token));
}

}
