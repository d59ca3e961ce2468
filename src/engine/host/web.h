#pragma once
#include <atomic>
#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

struct WebRequest {
  std::string url; // http or https
  std::string method = "GET";
  std::vector<std::string> headers{}; // lines such as "Content-Type: text/plain"
  std::string body{};
  // File for the answer, which is only created if the answer is complete; empty: the answer is
  // returned in `body`.
  std::filesystem::path file{};
  double timeout = 0; // seconds for the whole request; 0: no limit as long as data arrives
  std::uint64_t mostBytes = 0; // limit for the answer; 0: 16 MB in `body`, 2 GB in a file
};

struct WebAnswer {
  bool Ok() const { return error.empty(); }

  int status = 0; // 0: no server has answered
  std::string body{};
  std::string error{}; // reason of the failure; HTTP errors count as failures
};

// A running web request. Store it only to watch or cancel the request, which continues without it.
class WebCall {
 public:
  using Done = std::function<void(const WebAnswer&)>;

  bool Finished() const { return finished; }
  const WebAnswer& Answer() const { return answer; }
  // Returns 0 to 1. Stays 0 if the server doesn't send the size.
  float Progress() const { return progress; }
  std::uint64_t Received() const { return received; }
  // Ends the request at once with an error. Its callback won't be called.
  void Cancel();

 private:
  friend class WebTransfer;
  friend std::shared_ptr<WebCall> SendWeb(WebRequest request, Done done);
  void Finish(WebAnswer came);

  Done done;
  WebAnswer answer;
  bool finished = false;
  std::atomic<bool> cancelled = false;
  std::atomic<float> progress = 0;
  std::atomic<std::uint64_t> received = 0;
};

// The callback runs on the main thread, in a later frame.
std::shared_ptr<WebCall> SendWeb(WebRequest request, WebCall::Done done = {});

// Encodes a text for the query of a URL. Writes all characters except letters, digits and "-._~" as "%XX".
std::string EscapeForUrl(std::string_view text);

// Blocks until the server has answered.
WebAnswer SendWebAndWait(WebRequest request);
