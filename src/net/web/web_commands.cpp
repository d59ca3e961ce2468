/*
 * Keeps commands in a queue whose front is the one being posted. Enqueue posts at once only if the
 * queue was empty; the callback at a command's end leads to HandleContents, which removes the
 * front and posts the next. Login empties the queue and seeds the generator of the sequence
 * numbers, so it comes before the first command. Without a network, commands skip the queue and
 * are answered by the registered functions.
 */
#include "net/web/web_commands.h"

#include "core/helpers/lasting_instance.h"
#include "core/helpers/log_mgr.h"
#include "engine/host/web.h"
#include "net/network_manager.h"
#include "net/web/http_utility.h"
#include "net/web/web_record.h"

COMPONENT(WebCommands);

WebCommands& WebCommands::Instance() {
  return LastingInstance<WebCommands>("WebCommands");
}

std::function<void(Ref_CmdResult)> WebCommands::NextInLine() {
  if (!NetworkManager::instance().UseNetwork) return {};
  return [this](Ref_CmdResult code) { HandleContents(code); };
}

void WebCommands::Enqueue(Command command, double waitForSeconds) {
  if (!NetworkManager::instance().UseNetwork) return AnswerLocally(command);
  REQ_BASE& packet = *command.packet;
  packet.userid = userID;
  packet.platform = platform;
  // Has to be read before the push. A command that finds others waiting is posted later, by
  // HandleContents.
  const bool alone = commands.empty();
  LogMgr::Log(LogEnum::Default, "{} = {}", alone ? "Request" : "Request Enqueue", TypeName(typeid(packet)));
  commands.push_back(std::move(command));
  if (alone) Post(waitForSeconds);
}

void WebCommands::Request(std::shared_ptr<ShapedCommand> packet,
                          std::function<void(Ref_CmdResult, const ShapedResult&)> res,
                          double waitForSeconds) {
  // A ShapedResult has no keys until it knows its shape, so an empty one is passed along for the
  // answer to fill.
  Enqueue({packet, NetCommandFunction<ShapedResult>(res, NextInLine(), ShapedResult(packet->ResultName()))},
          waitForSeconds);
}

void WebCommands::Post(double waitForSeconds) {
  posting.Stop();
  // The next sign-in starts with an empty queue.
  if (NetworkManager::instance().isReconnecting) commands.clear();
  if (commands.empty()) return;
  const Command& first = commands.front();
  // Set on sending, not on queuing, because the number changes while commands wait. A command that
  // is sent again before HandleContents runs keeps its number.
  first.packet->seq = seq;
  posting = StartRoutine(HttpUtility::HttpPost(m_url, first.function, first.packet, waitForSeconds,
                                               {"Contents", EscapeForUrl(TokenID)}));
}

void WebCommands::Retry() {
  Post();
}

void WebCommands::HandleContents(Ref_CmdResult code) {
  // After these two codes the number stays, and the next command goes out with the same one.
  if (code == Ref_CmdResult::CONNECT_ERROR || code == Ref_CmdResult::SERVER_TIMEOUT) {
    LogMgr::Log(LogEnum::Default, "RES_Contents {}", NameOf(code));
  } else {
    seq = static_cast<std::int32_t>(sequence());
  }
  commands.pop_front();
  Post();
}

void WebCommands::AnswerLocally(const Command& command) {
  REQ_BASE& packet = *command.packet;
  packet.userid = "LocalUser";
  const CmdResult answer = Dispatch(packet.cmdString, NetUtil::ToJson(packet));
  // Wraps the answer in the JSON form that the callback reads, so callers needn't tell local
  // answers from the server's.
  CommandResult result{.cmd = packet.cmd,
                       .cmdString = packet.cmdString,
                       .cmdResult = answer.m_cmdResult,
                       .data = answer.m_datajsonString,
                       .subParams = answer.m_subParams};
  command.function(NetUtil::ToJson(result));
}

CmdResult WebCommands::Dispatch(const std::string& cmdString, const std::string& json) {
  const auto answer = localAnswers.find(cmdString);
  // The code stays at its default, UNDEFINED_REQUEST, and the parameter tells which command had no
  // function.
  if (answer == localAnswers.end()) return {.m_datajsonString = {}, .m_subParams = {cmdString}};
  return answer->second(json);
}

void WebCommands::Login(std::string url, std::string onPlatform, std::string userid,
                        std::function<void(const LoginResult&)> res) {
  signIn.Stop(); // cancel a sign-in that is still running
  posting.Stop();
  // Waiting commands are dropped without a call of their callbacks.
  commands.clear();
  m_url = std::move(url);
  platform = std::move(onPlatform);
  userID = std::move(userid);
  const auto begin = [this, res](const LoginResult& result) {
    // Comes first, so that `res` can already send commands in the new session.
    HandleLogin(result);
    res(result);
  };
  signIn =
      StartRoutine(HttpUtility::HttpGet(m_url, NetFunction<LoginResult>(begin), {}, 0,
                                        {"Contents", EscapeForUrl(platform) + ":" + EscapeForUrl(userID)}));
}

void WebCommands::HandleLogin(const LoginResult& result) {
  sequence.seed(static_cast<std::uint32_t>(result.data));
  // The same seed gives the same series on every platform. The cast wraps large numbers:
  // 4294967295 becomes -1.
  seq = static_cast<std::int32_t>(sequence());
  TokenID = result.tokenID;
}
