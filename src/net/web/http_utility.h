#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/crypto.h"
#include "engine/host/web.h"
#include "engine/scene/routine.h"
#include "net/web/net_function.h"

// Sends requests to the web server. Sends nothing while the client returns to the sign-in. Both HttpPost
// routines take 20 seconds at most.
class HttpUtility {
 public:
  using Path = std::vector<std::string>;

  static std::string GetFullPath(std::string url, const Path& path); // "http://host/A/B"
  static std::string MakePath(std::string url, const Path& parameter); // "http://host/A/B/"

  // Calls `func` in every case. If the server can't be reached or is too slow, `func` gets an answer with
  // that error.
  static Routine HttpPost(std::string url, INetFunction func, std::shared_ptr<WebRequestRecord> data,
                          double waitSeconds, Path parameter);
  static Routine HttpGet(std::string url, INetFunction func,
                         std::function<void(ResultCode, const std::string& error)> failFunc,
                         double waitSeconds, Path parameter);

  // The functions below block until the server has answered, and throw std::runtime_error if it fails.
  // Records are sent as plain JSON text, and so are the answers.
  static WebAnswer HttpPostPerform(std::string url, WebRequestRecord& parameter);
  static std::string HttpPostToString(std::string url, WebRequestRecord& parameter, const Path& path = {});
  // Returns the status code.
  static int HttpPost(std::string url, WebRequestRecord& parameter, const Path& path = {});
  static WebAnswer HttpGet(std::string url, const Path& parameter);
  static int HttpDelete(std::string url, const std::string& path, std::string* result = nullptr);
  template <class T>
  static T HttpPost(std::string url, WebRequestRecord& parameter, const Path& path = {}) {
    return NetUtil::ToObject<T>(HttpPostToString(std::move(url), parameter, path));
  }
  template <class T>
  static T HttpGet(std::string url, const Path& parameter) {
    return NetUtil::ToObject<T>(HttpGet(std::move(url), parameter).body);
  }

  // Compress and decompress texts, without white space at their ends. Decompressing returns `nullopt` if the
  // data is damaged or larger than 16 MB, or if an encrypted text has no key.
  static Bytes GZipToByte(std::string_view text);
  static std::string GZipToString(std::string_view text);
  static std::optional<std::string> GZipFromByte(ByteView bytes);
  static std::optional<std::string> GZipFromString(std::string_view text);
  static std::optional<std::string> SetEncryptGzip(std::string_view text);
  static std::optional<std::string> GetDecryptGzip(std::string_view text);
};
