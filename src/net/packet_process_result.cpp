#include "net/packet_process_result.h"

#include <map>
#include <string>

#include "core/log_mgr.h"
#include "engine/type_name.h"

namespace {

std::map<std::string, EventFunction, std::less<>>& Waiting() {
  static std::map<std::string, EventFunction, std::less<>> waiting;
  return waiting;
}

} // namespace

void PacketProcessResult::RegisterCallBack(std::string_view key, EventFunction function) {
  const bool added = Waiting().insert_or_assign(std::string(key), std::move(function)).second;
  if (!added) LogMgr::LogWarning(LogEnum::Default, "Same Packet is Request : {}", key);
}

bool PacketProcessResult::RecvResult(std::string_view key, const std::shared_ptr<ReceivePacket>& reply) {
  const ReceivePacket& message = *reply;
  LogMgr::Log(LogEnum::Default, "result name {}, {}", key, TypeName(typeid(message)));
  const auto found = Waiting().find(key);
  if (found == Waiting().end()) return false;
  const EventFunction function = std::move(found->second);
  Waiting().erase(found); // first, so that it can wait anew
  if (function) function(reply);
  return true;
}
