#pragma once
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <random>
#include <string>

#include "engine/base/type_name.h"
#include "engine/scene/component.h"
#include "net/web/net_function.h"

struct ShapedCommand;
struct ShapedResult;

template <class T>
class Kind;

// Sends commands to the web server of older versions. Sends one at a time; the others wait in a queue. The
// game only stores the address and the session here, and sends no commands.
class WebCommands : public Component {
 public:
  // Created at the first call. Exists until the program ends.
  static WebCommands& Instance();
  static void Describe(Kind<WebCommands>&) {}

  // Function that answers a command if the client plays without a server.
  using LocalAnswer = std::function<CmdResult(const std::string& json)>;

  template <class T>
  void Request(std::shared_ptr<REQ_BASE> packet, std::function<void(Ref_CmdResult, const T&)> res,
               double waitForSeconds = 0) {
    Enqueue({packet, NetCommandFunction<T>(res, NextInLine())}, waitForSeconds);
  }
  void Request(std::shared_ptr<ShapedCommand> packet,
               std::function<void(Ref_CmdResult, const ShapedResult&)> res, double waitForSeconds = 0);
  // Sends the first command of the queue again.
  void Retry();
  void Register(WebCmd command, LocalAnswer answer) { localAnswers[NameOf(command)] = std::move(answer); }

  // Starts a session on the web server.
  void Login(std::string url, std::string platform, std::string userid,
             std::function<void(const LoginResult&)> res);

  std::string m_url;
  std::string TokenID = "LocalUser";
  std::string userID = "LocalUser";
  std::string platform = "99";

 private:
  struct Command {
    std::shared_ptr<REQ_BASE> packet;
    INetFunction function;
  };

  // Returns the callback for a command's end, which sends the next command. Null if the client answers
  // commands itself.
  std::function<void(Ref_CmdResult)> NextInLine();
  void Enqueue(Command command, double waitForSeconds);
  void AnswerLocally(const Command& command);
  CmdResult Dispatch(const std::string& cmdString, const std::string& json);
  void Post(double waitForSeconds = 0);
  void HandleContents(Ref_CmdResult code);
  void HandleLogin(const LoginResult& result);

  std::deque<Command> commands;
  RoutineHandle posting; // sends the first command of the queue
  RoutineHandle signIn;
  std::map<std::string, LocalAnswer, std::less<>> localAnswers;
  std::mt19937 sequence;
  std::int32_t seq = 0;
};
