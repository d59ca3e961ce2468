#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "net/web/cmd_result.h"
#include "net/web/json_fields.h"
#include "net/web/result_records.h"
#include "net/web/web_ids.h"

// Fields that all web commands and all answers have.

struct WebRequestRecord {
  WebRequestRecord() = default;
  explicit WebRequestRecord(WebCmd command)
      : cmd(command), cmdString(command == WebCmd::UNKNOWN ? "" : NameOf(command)) {}
  virtual ~WebRequestRecord() = default;
  virtual void Fields(JsonFields& io) {
    io("cmd", cmd);
    io.TextOrNull("cmdString", cmdString);
    io("seq", seq);
  }

  WebCmd cmd = WebCmd::UNKNOWN;
  std::string cmdString; // name of `cmd`
  std::int32_t seq = 0;
};

// Base class of the commands that wait in a queue. The queue fills in the sender.
struct REQ_BASE : WebRequestRecord {
  using WebRequestRecord::WebRequestRecord;
  void Fields(JsonFields& io) override {
    WebRequestRecord::Fields(io);
    io.TextOrNull("platform", platform);
    io.TextOrNull("userid", userid);
  }

  std::string platform;
  std::string userid;
};

// Base class of newer commands, which contain the session's cookie.
struct REQ_BASEEntity : WebRequestRecord {
  using WebRequestRecord::WebRequestRecord;
  void Fields(JsonFields& io) override {
    WebRequestRecord::Fields(io);
    io.TextOrNull("ashfen", ashfen);
  }

  std::string ashfen;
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
  std::string cmdString; // the error message, if the client itself made the answer
  Ref_CmdResult cmdResult = Ref_CmdResult::SUCCESS;
  std::string data; // JSON text of the result record
  std::vector<std::string> subParams;
};

// An answer that the client gives itself.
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
  std::int32_t data = 0; // start value for the numbering of the session's commands
  std::string nickName;
};
