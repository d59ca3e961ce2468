#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "net/web/cmd_result.h"
#include "net/web/json_fields.h"
#include "net/web/result_records.h"
#include "net/web/web_ids.h"

// The envelopes of web commands: what every command and every answer has.

struct REQ_BASE {
  REQ_BASE() = default;
  explicit REQ_BASE(WebCmd command) : cmd(command), cmdString(NameOf(command)) {}
  virtual ~REQ_BASE() = default;
  virtual void Fields(JsonFields& io) {
    io("cmd", cmd);
    io("cmdString", cmdString);
    io("platform", platform);
    io("userid", userid);
    io("seq", seq);
  }

  WebCmd cmd = WebCmd::UNKNOWN;
  std::string cmdString;
  std::string platform;
  std::string userid;
  std::int32_t seq = 0;
};

struct CommandResult {
  void Fields(JsonFields& io) {
    io("cmd", cmd);
    io("cmdString", cmdString);
    io("cmdResult", cmdResult);
    io("data", data);
    io("subParams", subParams);
  }

  WebCmd cmd = WebCmd::UNKNOWN;
  std::string cmdString; // the error, in answers that the client makes itself
  Ref_CmdResult cmdResult = Ref_CmdResult::SUCCESS;
  std::string data; // the JSON text of the result record
  std::vector<std::string> subParams;
};

// A command's answer where the client gives it itself.
struct CmdResult {
  Ref_CmdResult m_cmdResult = Ref_CmdResult::UNDEFINED_REQUEST;
  std::string m_datajsonString;
  std::vector<std::string> m_subParams;
};

struct LoginResult {
  void Fields(JsonFields& io) {
    io("result", result);
    io("tokenID", tokenID);
    io("u64Account", u64Account);
    io("status", status);
    io("data", data);
    io("nickName", nickName);
  }

  ResultCode result = ResultCode::OK;
  std::string tokenID;
  std::int64_t u64Account = 0;
  std::int32_t status = 0;
  std::int32_t data = 0; // the seed of the session's sequence
  std::string nickName;
};
