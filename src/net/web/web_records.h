#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "net/web/cmd_result.h"
#include "net/web/json_fields.h"
#include "net/web/result_records.h"
#include "net/web/web_ids.h"

// The envelopes of web commands: what every command and every answer has.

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
  std::string cmdString; // its name
  std::int32_t seq = 0;
};

// Of the commands that wait in line, which fills in who sends them.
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

// Of the later commands, which are known by the session's cookie.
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
