#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/crypto.h"
#include "engine/host/web.h"
#include "engine/scene/routine.h"
#include "net/web/net_function.h"

// Requests to the web server, as routines for an engine object to run. Nothing is sent while a return to the
// sign-in is under way. Both take 20 seconds at most.
class HttpUtility {
 public:
  using Path = std::vector<std::string>;

  static std::string GetFullPath(std::string url, const Path& path); // "http://host/A/B"
  static std::string MakePath(std::string url, const Path& parameter); // "http://host/A/B/"

  // The function hears of every end: a server that can't be reached, or takes too long, makes an answer too.
  static Routine HttpPost(std::string url, INetFunction func, std::shared_ptr<WebRequestRecord> data,
                          double waitSeconds, Path parameter);
  static Routine HttpGet(std::string url, INetFunction func,
                         std::function<void(ResultCode, const std::string& error)> failFunc,
                         double waitSeconds, Path parameter);

  // The rest blocks until the server has answered, and throws std::runtime_error when it fails. Records go
  // out as plain JSON text, and come back as that.
  static WebAnswer HttpPostPerform(std::string url, WebRequestRecord& parameter);
  static std::string HttpPostToString(std::string url, WebRequestRecord& parameter, const Path& path = {});
  static int HttpPost(std::string url, WebRequestRecord& parameter, const Path& path = {}); // the status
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

  // Texts without the white space around them, packed and unpacked. None when what comes is damaged, or holds
  // more than 16 MB; enciphered, none without a key either.
  static Bytes GZipToByte(std::string_view text);
  static std::string GZipToString(std::string_view text);
  static std::optional<std::string> GZipFromByte(ByteView bytes);
  static std::optional<std::string> GZipFromString(std::string_view text);
  static std::optional<std::string> SetEncryptGzip(std::string_view text);
  static std::optional<std::string> GetDecryptGzip(std::string_view text);
};
