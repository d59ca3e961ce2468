#include "net/web/http_utility.h"

#include "core/helpers/log_mgr.h"
#include "engine/base/crypto.h"
#include "engine/base/game_time.h"
#include "engine/host/web.h"
#include "net/network_manager.h"

namespace {

constexpr double timeout = 20; // of game time

void Deliver(const INetFunction& func, const std::string& json) {
  try {
    func(json);
  } catch (const std::exception& failure) {
    LogMgr::LogError(LogEnum::Default, "HttpUtility - HttpPost - {}", failure.what());
  }
}

void DeliverFailure(const INetFunction& func, const REQ_BASE& data, Ref_CmdResult code, std::string error) {
  CommandResult result;
  result.cmd = data.cmd;
  result.cmdString = std::move(error);
  result.cmdResult = code;
  Deliver(func, NetUtil::ToJson(result));
}

// The JSON text of a command's result; none when the body holds no such thing.
std::optional<std::string> EnvelopeIn(std::string_view body) {
  const auto bytes = FromBase64(body);
  if (!bytes) return std::nullopt;
  std::string json(bytes->begin(), bytes->end());
  return NetUtil::TryToObject<CommandResult>(json) ? std::optional(std::move(json)) : std::nullopt;
}

} // namespace

std::string HttpUtility::MakePath(std::string url, const std::vector<std::string>& parameter) {
  for (const std::string& segment : parameter) url += "/" + segment;
  return url + "/";
}

Routine HttpUtility::HttpPost(std::string url, INetFunction func, std::shared_ptr<REQ_BASE> data,
                              double waitSeconds, std::vector<std::string> parameter) {
  if (NetworkManager::instance().isreconnet) co_return;
  if (waitSeconds > 0) co_await Seconds(waitSeconds);
  const auto call = SendWeb({.url = MakePath(url, parameter),
                             .method = "POST",
                             .headers = {"Content-Type: application/text; charset=utf-8"},
                             .body = ToBase64(BytesOf(NetUtil::ToJson(*data)))});
  const double end = Time().time + timeout;
  co_await Until([call, end] { return call->Finished() || Time().time >= end; });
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

Routine HttpUtility::HttpGet(std::string url, INetFunction func,
                             std::function<void(ResultCode, const std::string&)> failFunc, double waitSeconds,
                             std::vector<std::string> parameter) {
  if (NetworkManager::instance().isreconnet) co_return;
  if (waitSeconds > 0) co_await Seconds(waitSeconds);
  const auto call = SendWeb({.url = MakePath(url, parameter)});
  co_await Until([call] { return call->Finished(); });
  if (call->Answer().Ok()) {
    Deliver(func, call->Answer().body);
  } else if (failFunc) {
    failFunc(ResultCode::ERROR, call->Answer().error);
  }
}
