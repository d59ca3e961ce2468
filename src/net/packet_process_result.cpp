#include "net/packet_process_result.h"

#include <map>
#include <optional>
#include <string>

#include "core/log_mgr.h"
#include "engine/type_name.h"

namespace {

struct Callbacks {
  EventFunction function;
  ExceptionFunction exceptionFunction;
};

std::map<std::string, Callbacks, std::less<>>& Waiting() {
  static std::map<std::string, Callbacks, std::less<>> waiting;
  return waiting;
}

// They wait no longer, and can be left anew while they run.
std::optional<Callbacks> Release(std::string_view key) {
  const auto found = Waiting().find(key);
  if (found == Waiting().end()) return std::nullopt;
  return std::move(Waiting().extract(found).mapped());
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
  const auto callbacks = Release(key);
  if (callbacks && callbacks->function) callbacks->function(reply);
  return callbacks.has_value();
}

bool PacketProcessResult::RecvResult(std::string_view key, Ref_CmdResult code) {
  const auto callbacks = Release(key);
  if (callbacks && callbacks->exceptionFunction) callbacks->exceptionFunction(code);
  return callbacks.has_value();
}
