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
  std::vector<std::string> headers{}; // "Content-Type: text/plain"
  std::string body{};
  std::filesystem::path file{}; // where the answer goes, whole or not at all; none: into its body
  double timeout = 0; // seconds for all of it; 0: as long as something still comes
  std::uint64_t mostBytes = 0; // a longer answer fails; 0: 16 MB in its body, 2 GB in a file
};

struct WebAnswer {
  bool Ok() const { return error.empty(); }

  int status = 0; // 0 when no server answered
  std::string body{};
  std::string error{}; // why it failed; an HTTP error status is a failure too
};

// A request under way. Kept by whoever wants to watch or cancel it; it goes on without.
class WebCall {
 public:
  using Done = std::function<void(const WebAnswer&)>;

  bool Finished() const { return finished; }
  const WebAnswer& Answer() const { return answer; }
  // From 0 to 1; stays 0 when the server doesn't tell the size.
  float Progress() const { return progress; }
  std::uint64_t Received() const { return received; }
  // Finished at once, with an error; its function is not called any more.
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

// The answer comes on the main thread, in a later frame.
std::shared_ptr<WebCall> SendWeb(WebRequest request, WebCall::Done done = {});

// A text as a value of a query: all but letters, digits and "-._~" is written as "%XX".
std::string EscapeForUrl(std::string_view text);

// Blocks until the server has answered.
WebAnswer SendWebAndWait(WebRequest request);
