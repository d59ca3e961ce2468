/*
 * Sends requests to the web server in two ways and packs texts for transport. The routines wait
 * without blocking: HttpPost sends a record as Base64 of its JSON text and hands the callback
 * either the server's result or one made here that carries an error code, so the callback has a
 * single format to read. The functions built on Perform block, use plain JSON and report failure
 * by an exception. The compression functions build on each other, from bytes to Base64 text to
 * encrypted text, and the way back reverses these steps.
 */
#include "net/web/http_utility.h"

#include "core/helpers/log_mgr.h"
#include "engine/base/compression.h"
#include "engine/base/game_time.h"
#include "engine/base/text_parts.h"
#include "net/network_manager.h"
#include "net/web/security.h"

namespace {

// In seconds. It limits the blocking requests as well as the routines.
constexpr double timeout = 20;
// 16 times 1,048,576 is 16,777,216 bytes. The limit keeps a small packed text from filling the
// memory when it is unpacked.
constexpr std::size_t mostUnpacked = 16 << 20;

// Callbacks parse the JSON and may throw, as those made by NetFunction can. The exception is
// logged here, so it doesn't break off the routine that delivers the answer.
void Deliver(const INetFunction& func, const std::string& json) {
  try {
    func(json);
  } catch (const std::exception& failure) {
    LogMgr::LogError(LogEnum::Default, "HttpUtility - HttpPost - {}", failure.what());
  }
}

// Writes the failure as the JSON of a CommandResult. A callback from NetCommandFunction then
// treats it like a failure that the server has reported.
void DeliverFailure(const INetFunction& func, const WebRequestRecord& data, Ref_CmdResult code,
                    std::string error) {
  CommandResult result;
  result.cmd = data.cmd;
  result.cmdString = std::move(error);
  result.cmdResult = code;
  Deliver(func, NetUtil::ToJson(result));
}

// Returns the JSON text of a command's result, or `nullopt` if the body contains none.
std::optional<std::string> EnvelopeIn(std::string_view body) {
  const auto bytes = FromBase64(body);
  if (!bytes) return std::nullopt;
  std::string json(bytes->begin(), bytes->end());
  // Parses the text only to check it. The callback expects text and parses it again.
  return NetUtil::TryToObject<CommandResult>(json) ? std::optional(std::move(json)) : std::nullopt;
}

// Adds the session's cookie if the command has a field for it. The server recognises the session by the
// cookie.
void AddCookie(WebRequestRecord& data) {
  // The cast gives null for records that don't derive from REQ_BASEEntity; they are sent without a
  // cookie.
  const auto entity = dynamic_cast<REQ_BASEEntity*>(&data);
  if (!entity) return;
  entity->ashfen = NetworkManager::instance().cookie;
  if (entity->ashfen == "0") LogMgr::LogWarning(LogEnum::Default, "The web session has no cookie");
}

// Uses real time, since the game's own time stops while it is paused.
Wait UntilFinished(std::shared_ptr<WebCall> call) {
  // The end is computed once, when the wait is created, so a delay before the request was sent
  // doesn't count. The condition shares ownership of the call and keeps it alive while it is being
  // checked.
  return Until(
      [call, end = Time().unscaledTime + timeout] { return call->Finished() || Time().unscaledTime >= end; });
}

// Turns a failed answer into an exception, so the functions that use it can read the body or the
// status without a check of their own.
WebAnswer Perform(WebRequest request) {
  WebAnswer answer = SendWebAndWait(std::move(request));
  if (!answer.Ok()) throw std::runtime_error(answer.error);
  return answer;
}

} // namespace

// With no segments the address stays as it is. The segments are appended unchanged, so they must
// already be fit for an address.
std::string HttpUtility::GetFullPath(std::string url, const Path& path) {
  for (const std::string& segment : path) url += "/" + segment;
  return url;
}

std::string HttpUtility::MakePath(std::string url, const Path& parameter) {
  return GetFullPath(std::move(url), parameter) + "/";
}

// The parameters are taken by value, and the record by shared pointer, because the routine goes on
// after the caller's own variables may be gone.
Routine HttpUtility::HttpPost(std::string url, INetFunction func, std::shared_ptr<WebRequestRecord> data,
                              double waitSeconds, Path parameter) {
  if (NetworkManager::instance().isReconnecting) co_return;
  if (waitSeconds > 0) co_await RealSeconds(waitSeconds);
  // Done after the delay, so that the request carries the cookie that is current when it is sent.
  AddCookie(*data);
  const auto call = SendWeb({.url = MakePath(url, parameter),
                             .method = "POST",
                             .headers = {"Content-Type: application/text; charset=utf-8"},
                             .body = ToBase64(BytesOf(NetUtil::ToJson(*data)))});
  co_await UntilFinished(call);
  // One of the four branches runs, and each hands the callback one JSON text: a timeout, a failed
  // connection, the server's result, or an answer that isn't Base64 of a command's result.
  if (!call->Finished()) {
    call->Cancel();
    DeliverFailure(func, *data, Ref_CmdResult::SERVER_TIMEOUT, {});
  } else if (!call->Answer().Ok()) {
    DeliverFailure(func, *data, Ref_CmdResult::CONNECT_ERROR, call->Answer().error);
  } else if (const auto json = EnvelopeIn(call->Answer().body)) {
    Deliver(func, *json);
  } else {
    DeliverFailure(func, *data, Ref_CmdResult::SERVER_RESPONSE_IS_NULL, "The answer can't be read");
  }
}

// Passes the body on as it was received, without the Base64 step of HttpPost. A failure goes to
// failFunc, which may be empty; the callback then isn't called.
Routine HttpUtility::HttpGet(std::string url, INetFunction func,
                             std::function<void(ResultCode, const std::string&)> failFunc, double waitSeconds,
                             Path parameter) {
  if (NetworkManager::instance().isReconnecting) co_return;
  if (waitSeconds > 0) co_await RealSeconds(waitSeconds);
  const auto call = SendWeb({.url = MakePath(url, parameter)});
  co_await UntilFinished(call);
  // A call that has taken too long is cancelled, and then goes through the same test as a finished
  // one.
  if (!call->Finished()) call->Cancel();
  if (call->Answer().Ok()) {
    Deliver(func, call->Answer().body);
  } else if (failFunc) {
    failFunc(ResultCode::ERROR, call->Answer().error);
  }
}

WebAnswer HttpUtility::HttpPostPerform(std::string url, WebRequestRecord& parameter) {
  return Perform({.url = std::move(url),
                  .method = "POST",
                  .headers = {"Content-Type: application/text"},
                  .body = NetUtil::ToJson(parameter),
                  .timeout = timeout});
}

std::string HttpUtility::HttpPostToString(std::string url, WebRequestRecord& parameter, const Path& path) {
  return HttpPostPerform(GetFullPath(std::move(url), path), parameter).body;
}

int HttpUtility::HttpPost(std::string url, WebRequestRecord& parameter, const Path& path) {
  return HttpPostPerform(GetFullPath(std::move(url), path), parameter).status;
}

WebAnswer HttpUtility::HttpGet(std::string url, const Path& parameter) {
  return Perform({.url = GetFullPath(std::move(url), parameter), .timeout = timeout});
}

int HttpUtility::HttpDelete(std::string url, const std::string& path, std::string* result) {
  // If the request fails, this throws and the caller's result text keeps its old value.
  WebAnswer answer =
      Perform({.url = GetFullPath(std::move(url), {path}), .method = "DELETE", .timeout = timeout});
  if (result) *result = std::move(answer.body);
  return answer.status;
}

// Trims before packing, so texts that differ only in the white space at their ends give the same
// data.
Bytes HttpUtility::GZipToByte(std::string_view text) {
  return Gzip(BytesOf(Trim(text)));
}

std::string HttpUtility::GZipToString(std::string_view text) {
  return ToBase64(GZipToByte(text));
}

std::optional<std::string> HttpUtility::GZipFromByte(ByteView bytes) {
  const auto unpacked = Inflate(bytes, mostUnpacked);
  return unpacked ? std::optional<std::string>(std::in_place, unpacked->begin(), unpacked->end())
                  : std::nullopt;
}

// White space around the Base64 text, such as a line break at its end, is removed before decoding.
std::optional<std::string> HttpUtility::GZipFromString(std::string_view text) {
  const auto bytes = FromBase64(Trim(text));
  return bytes ? GZipFromByte(*bytes) : std::nullopt;
}

// Trims, compresses, encodes as Base64 and then encrypts. GetDecryptGzip goes the same way back,
// so the order must change in both or in neither.
std::optional<std::string> HttpUtility::SetEncryptGzip(std::string_view text) {
  try {
    return Security::Encrypt(GZipToString(text));
  } catch (const std::exception& failure) {
    LogMgr::LogWarning(LogEnum::Default, "Exception SetEncryptGzip : {}", failure.what());
    return std::nullopt;
  }
}

std::optional<std::string> HttpUtility::GetDecryptGzip(std::string_view text) {
  try {
    const std::string plain = Security::Decrypt(text);
    // Base64 has no zero characters, so the cut can't lose data: "QUJD" followed by four zeros
    // becomes "QUJD" again. Without zeros, find returns npos and the whole text is kept.
    return GZipFromString(plain.substr(0, plain.find('\0', 1))); // the last block is filled up with zeros
  } catch (const std::exception&) {
    return std::nullopt;
  }
}
