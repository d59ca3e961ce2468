#pragma once
#include <concepts>
#include <functional>

#include "core/helpers/hook.h"
#include "net/net_util.h"
#include "net/web/web_records.h"

// Callback for the JSON text of a web server's answer.
using INetFunction = std::function<void(const std::string& json)>;

// Returns a callback that reads the record from the JSON text, and passes it to `function`.
template <class T>
INetFunction NetFunction(std::function<void(const T&)> function) {
  return [function](const std::string& json) { function(NetUtil::ToObject<T>(json)); };
}

// Tells the player why a command failed, and offers the way back when the server can't be reached.
inline constinit Hook<void(const CommandResult& result)> ShowCommandFailure;
inline constinit Hook<void(const RES_BASE& record)> ShowAlarms;

// Returns a callback for the answer to a command. Calls `post` with the result code, then `function` with the
// code and the record. If the command failed, the record is `fresh`.
template <std::derived_from<RES_BASE> T>
INetFunction NetCommandFunction(std::function<void(Ref_CmdResult, const T&)> function,
                                std::function<void(Ref_CmdResult)> post, T fresh = T()) {
  return [function, post, fresh](const std::string& json) {
    auto result = NetUtil::ToObject<CommandResult>(json);
    auto read =
        result.cmdResult == Ref_CmdResult::SUCCESS ? NetUtil::TryToObject<T>(result.data, fresh) : fresh;
    if (!read) result.cmdResult = Ref_CmdResult::SERVER_RESPONSE_IS_NULL;
    if (post) post(result.cmdResult);
    const bool failed = result.cmdResult != Ref_CmdResult::SUCCESS;
    T record = std::move(read).value_or(fresh);
    if constexpr (std::derived_from<T, RES_BASEEntity>) {
      record.cmd = result.cmd;
      if (failed) record.data = result.data;
    }
    if (failed) ShowCommandFailure(result);
    ShowAlarms(record);
    function(result.cmdResult, record);
  };
}
