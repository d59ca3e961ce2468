/*
 * Sends web requests with libcurl, either on one background thread or, for `SendWebAndWait`, on
 * the caller's own. `SendWeb` wraps the request in a `WebTransfer` and queues it; the thread's
 * loop drives all transfers through one multi handle and posts each finished answer to the main
 * thread, where the `WebCall` runs its callback. The `WebCall` is shared by both sides: the
 * transfer writes the progress into it and reads from it whether the request was cancelled.
 */
#include "engine/host/web.h"

#include <curl/curl.h>

#include <array>
#include <fstream>
#include <map>
#include <mutex>
#include <thread>
#include <utility>

#include "engine/base/log.h"
#include "engine/base/main_queue.h"
#include "engine/host/traffic.h"

namespace {

constexpr long secondsToConnect = 10, secondsWithoutAByte = 30;
// 16 MiB and 2 GiB. The second needs the wide type, because 2 << 30 is one more than the largest
// 32-bit `int`.
constexpr std::uint64_t mostInBody = 16 << 20, mostInFile = std::uint64_t{2} << 30;

std::atomic<int> transfersUnderWay = 0;
// Has no lock, so `SendWeb` and `WebIsBusy` have to be called on the same thread.
std::chrono::steady_clock::time_point lastSent;

struct FreeCurl {
  void operator()(CURL* handle) const { curl_easy_cleanup(handle); }
  void operator()(curl_slist* list) const { curl_slist_free_all(list); }
};

struct FreeCurlMulti {
  void operator()(CURLM* handle) const { curl_multi_cleanup(handle); }
};

} // namespace

// One request as libcurl sees it. Only used by the thread that runs it.
class WebTransfer {
 public:
  WebTransfer(WebRequest request, std::shared_ptr<WebCall> call);

  CURL* Handle() const { return handle.get(); }
  WebAnswer Finish(CURLcode result);
  // Moves the call to the main thread, where everything in its callback has to be destroyed.
  void Report(CURLcode result) {
    // `Finish` runs here, before posting, so the main thread doesn't wait for the file. The posted
    // work holds only the call and the answer, so the transfer may be destroyed right afterwards.
    PostToMain(
        [call = std::move(call), answer = Finish(result)]() mutable { call->Finish(std::move(answer)); });
  }

 private:
  void OpenFile();
  void CloseFile();

  static std::size_t ReadHead(const char* line, std::size_t, std::size_t size, WebTransfer* transfer);
  static std::size_t Write(const char* bytes, std::size_t, std::size_t size, WebTransfer* transfer);
  static int Watch(WebTransfer* transfer, curl_off_t total, curl_off_t now, curl_off_t, curl_off_t);

  WebRequest request;
  std::shared_ptr<WebCall> call;
  std::unique_ptr<CURL, FreeCurl> handle{curl_easy_init()};
  std::unique_ptr<curl_slist, FreeCurl> headers;
  std::array<char, CURL_ERROR_SIZE> detail{};
  std::filesystem::path partFile;
  std::ofstream file;
  bool hasWholeHead = false;
  std::uint64_t written = 0;
  WebAnswer answer;
};

// libcurl keeps pointers to this object, its error buffer, its header list and the request's body
// without copying them. So the object must stay at its address until the transfer has ended.
WebTransfer::WebTransfer(WebRequest asked, std::shared_ptr<WebCall> call)
    : request(std::move(asked)), call(std::move(call)) {
  const auto set = [this](CURLoption option, auto value) { curl_easy_setopt(handle.get(), option, value); };
  set(CURLOPT_URL, request.url.c_str());
  set(CURLOPT_PROTOCOLS_STR, "http,https");
  set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
  set(CURLOPT_FOLLOWLOCATION, 1L);
  set(CURLOPT_MAXREDIRS, 10L);
  set(CURLOPT_NOSIGNAL, 1L);
  set(CURLOPT_CONNECTTIMEOUT, secondsToConnect);
  set(CURLOPT_LOW_SPEED_LIMIT, 1L);
  set(CURLOPT_LOW_SPEED_TIME, secondsWithoutAByte);
  set(CURLOPT_TIMEOUT_MS, static_cast<long>(request.timeout * 1000));
  set(CURLOPT_ERRORBUFFER, detail.data());
  set(CURLOPT_HEADERFUNCTION, &WebTransfer::ReadHead);
  set(CURLOPT_HEADERDATA, this);
  set(CURLOPT_WRITEFUNCTION, &WebTransfer::Write);
  set(CURLOPT_WRITEDATA, this);
  set(CURLOPT_NOPROGRESS, 0L);
  set(CURLOPT_XFERINFOFUNCTION, &WebTransfer::Watch);
  set(CURLOPT_XFERINFODATA, this);
  for (const std::string& header : request.headers)
    headers.reset(curl_slist_append(headers.release(), header.c_str()));
  set(CURLOPT_HTTPHEADER, headers.get());
  // The size is passed because a body may contain zero bytes. These options select POST; for a
  // method such as PUT, the next step changes only the name that is sent.
  if (request.method == "POST" || !request.body.empty()) {
    set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
    set(CURLOPT_POSTFIELDS, request.body.data());
  }
  if (request.method != "GET" && request.method != "POST") set(CURLOPT_CUSTOMREQUEST, request.method.c_str());
  if (request.mostBytes == 0) request.mostBytes = request.file.empty() ? mostInBody : mostInFile;
  if (!request.file.empty()) OpenFile();
}

// Errors aren't reported here: if the file can't be opened, the stream stays in its failed state,
// which `CloseFile` turns into the answer's error.
void WebTransfer::OpenFile() {
  partFile = request.file;
  partFile += ".part";
  std::error_code ignored;
  std::filesystem::create_directories(partFile.parent_path(), ignored);
  file.open(partFile, std::ios::binary | std::ios::trunc);
}

void WebTransfer::CloseFile() {
  // Closing writes the last buffered bytes and can fail, so the stream is tested only afterwards.
  // The rename comes last, so the final name never stands for a partial download. After a failure,
  // the old file stays and the part is removed.
  file.close();
  std::error_code error;
  if (!file) answer.error = "can't write " + partFile.string();
  if (answer.Ok()) std::filesystem::rename(partFile, request.file, error);
  if (error) answer.error = "can't write " + request.file.string() + ": " + error.message();
  std::filesystem::remove(partFile, error);
}

// Notes whether the answer's headers are complete. If an answer ends within its headers, libcurl accepts it
// as one without a body.
std::size_t WebTransfer::ReadHead(const char* line, std::size_t, std::size_t size, WebTransfer* transfer) {
  const std::string_view text(line, size);
  if (text.starts_with("HTTP/")) transfer->hasWholeHead = false; // each redirect has headers of its own
  if (text == "\r\n" || text == "\n") transfer->hasWholeHead = true;
  return size;
}

std::size_t WebTransfer::Write(const char* bytes, std::size_t, std::size_t size, WebTransfer* transfer) {
  // Counts the refused piece too, because `Finish` recognizes a too long answer by this sum. With
  // a limit of 100, pieces of 60 and 40 bytes pass, but 60 and 50 make 110 and end the transfer.
  transfer->written += size;
  if (transfer->written > transfer->request.mostBytes) return CURL_WRITEFUNC_ERROR;
  if (transfer->request.file.empty()) {
    transfer->answer.body.append(bytes, size);
    return size;
  }
  return transfer->file.write(bytes, static_cast<std::streamsize>(size)) ? size : CURL_WRITEFUNC_ERROR;
}

// Updates the progress. libcurl calls this often, at least once per second.
int WebTransfer::Watch(WebTransfer* transfer, curl_off_t total, curl_off_t now, curl_off_t, curl_off_t) {
  if (!transfer->call) return 0;
  transfer->call->received = static_cast<std::uint64_t>(now);
  // The total is 0 as long as the length is unknown; then the progress keeps its value.
  if (total > 0) transfer->call->progress = static_cast<float>(now) / static_cast<float>(total);
  return transfer->call->cancelled ? 1 : 0;
}

WebAnswer WebTransfer::Finish(CURLcode result) {
  long status = 0;
  curl_easy_getinfo(handle.get(), CURLINFO_RESPONSE_CODE, &status);
  answer.status = static_cast<int>(status);
  // Tested first, because libcurl reports the stop by `Write` only as a general write error.
  const bool isTooLong = written > request.mostBytes;
  if (isTooLong) {
    answer.error = "the answer is longer than " + std::to_string(request.mostBytes) + " bytes";
  } else if (result != CURLE_OK) {
    answer.error = detail[0] != 0 ? detail.data() : curl_easy_strerror(result);
  } else if (status >= 400) {
    answer.error = "HTTP status " + std::to_string(status);
  } else if (status != 0 && !hasWholeHead) {
    answer.error = "the answer breaks off in its head";
  }
  // Don't log the query, because it may contain a key.
  if (isTooLong || result == CURLE_UNSUPPORTED_PROTOCOL)
    LogWarning("{} is refused: {}", request.url.substr(0, request.url.find('?')), answer.error);
  // Needs the final error, because only a successful answer may replace the file. The answer is
  // then moved out, so `Finish` can run only once per transfer.
  if (!request.file.empty()) CloseFile();
  return std::move(answer);
}

namespace {

// Runs all requests on one thread.
class WebThread {
 public:
  WebThread() : thread([this] { Run(); }) {}
  ~WebThread() {
    // Set before the wake-up, or the loop could go back to waiting for up to a second. Once the
    // thread has ended, the handles are detached, since libcurl wants that done before they are
    // freed.
    stopping = true;
    Wake();
    thread.join();
    for (const auto& [handle, transfer] : running) curl_multi_remove_handle(multi.get(), handle);
  }

  void Add(std::unique_ptr<WebTransfer> transfer) {
    {
      const std::lock_guard lock(mutex);
      added.push_back(std::move(transfer));
    }
    Wake();
  }
  void Wake() { curl_multi_wakeup(multi.get()); }

 private:
  void Run() {
    while (!stopping) {
      Begin();
      int left = 0;
      curl_multi_perform(multi.get(), &left);
      // The result is passed by value, because the message becomes invalid when `End` removes the
      // handle.
      while (const CURLMsg* message = curl_multi_info_read(multi.get(), &left))
        End(message->easy_handle, message->data.result);
      // Waits for network activity, a wake-up or one second. A wake-up that comes while the loop
      // is busy ends the next wait at once, so a new request isn't left lying.
      curl_multi_poll(multi.get(), nullptr, 0, 1000, nullptr);
    }
  }

  void Begin() {
    const std::lock_guard lock(mutex);
    for (auto& transfer : added) {
      curl_multi_add_handle(multi.get(), transfer->Handle());
      running.emplace(transfer->Handle(), std::move(transfer));
    }
    added.clear();
  }

  void End(CURL* handle, CURLcode result) {
    curl_multi_remove_handle(multi.get(), handle);
    running.extract(handle).mapped()->Report(result);
    // Counted down only after the answer is in the main queue, so `WebIsBusy` can't return false
    // before that.
    --transfersUnderWay;
  }

  std::unique_ptr<CURLM, FreeCurlMulti> multi{curl_multi_init()};
  std::mutex mutex;
  std::vector<std::unique_ptr<WebTransfer>> added;
  std::map<CURL*, std::unique_ptr<WebTransfer>> running;
  std::atomic<bool> stopping = false;
  // Declared last, because the thread uses the other members as soon as it starts.
  std::thread thread;
};

WebThread& Web() {
  static WebThread thread;
  return thread;
}

} // namespace

void WebCall::Cancel() {
  if (finished) return;
  cancelled = true;
  Web().Wake();
  // Dropped before `Finish`, so the callback doesn't run for a cancelled call. The answer that the
  // thread posts later finds the call finished and is ignored.
  done = nullptr;
  Finish({.error = "cancelled"});
}

void WebCall::Finish(WebAnswer came) {
  if (std::exchange(finished, true)) return;
  answer = std::move(came);
  // Takes the callback out first, so that whatever it holds, perhaps this call itself, is released
  // after it has run.
  if (done) std::exchange(done, nullptr)(answer);
}

std::shared_ptr<WebCall> SendWeb(WebRequest request, WebCall::Done done) {
  auto call = std::make_shared<WebCall>();
  call->done = std::move(done);
  // Counted before the transfer is queued, because the thread may finish it at once.
  ++transfersUnderWay;
  lastSent = std::chrono::steady_clock::now();
  Web().Add(std::make_unique<WebTransfer>(std::move(request), call));
  return call;
}

bool WebIsBusy() {
  // The 20 seconds run from the latest request: with one sent at 0 and another at 15, this can
  // stay true until 35.
  return transfersUnderWay > 0 && std::chrono::steady_clock::now() < lastSent + std::chrono::seconds(20);
}

WebAnswer SendWebAndWait(WebRequest request) {
  WebTransfer transfer(std::move(request), nullptr);
  return transfer.Finish(curl_easy_perform(transfer.Handle()));
}

std::string EscapeForUrl(std::string_view text) {
  if (text.empty()) return {}; // for the library, length 0 means that it should measure the text
  // The result belongs to libcurl and needs its own `curl_free`. For example, "a b&c" becomes
  // "a%20b%26c"; a failure gives an empty text.
  const std::unique_ptr<char, decltype(&curl_free)> escaped(
      curl_easy_escape(nullptr, text.data(), static_cast<int>(text.size())), curl_free);
  return escaped ? escaped.get() : "";
}
