#include "net/packet_process_result.h"

#include <map>
#include <string>

#include "core/helpers/log_mgr.h"
#include "engine/base/type_name.h"

namespace {

struct Callbacks {
  EventFunction function;
  ExceptionFunction exceptionFunction;
};

std::map<std::string, Callbacks, std::less<>>& Waiting() {
  static std::map<std::string, Callbacks, std::less<>> waiting;
  return waiting;
}

template <class Function>
bool RunOnce(std::string_view key, Function Callbacks::*which, const auto& answer) {
  const auto found = Waiting().find(key);
  if (found == Waiting().end()) return false;
  // They wait no longer, and can be left anew while they run.
  const Function function = std::move(Waiting().extract(found).mapped().*which);
  if (function) function(answer);
  return function != nullptr;
}

} // namespace

void PacketProcessResult::RegisterCallBack(std::string_view key, EventFunction function,
                                           ExceptionFunction exceptionFunction) {
  Callbacks callbacks{std::move(function), std::move(exceptionFunction)};
  const bool added = Waiting().insert_or_assign(std::string(key), std::move(callbacks)).second;
  if (!added) LogMgr::LogWarning(LogEnum::Default, "Same Packet is Request : {}", key);
}

bool PacketProcessResult::RecvResult(std::string_view key, const std::shared_ptr<ReceivePacket>& reply) {
  const ReceivePacket& message = *reply;
  LogMgr::Log(LogEnum::Default, "result name {}, {}", key, TypeName(typeid(message)));
  return RunOnce(key, &Callbacks::function, reply);
}

bool PacketProcessResult::RecvResult(std::string_view key, Ref_CmdResult code) {
  return RunOnce(key, &Callbacks::exceptionFunction, code);
}
