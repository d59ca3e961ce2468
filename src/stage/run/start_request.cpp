#include "stage/run/start_request.h"

#include "core/helpers/log_mgr.h"
#include "net/packet_process_result.h"
#include "net/send_request.h"
#include "protocol/wire/protocol_ids.h"

namespace {

Ref<SceneObject> awaited; // goes with its scene

void Forget(Ref_CmdResult) {
  if (const auto start = std::exchange(awaited, {})) start->Destroy();
}

} // namespace

bool StartIsAwaited() {
  if (awaited) LogMgr::LogWarning(LogEnum::Default, "이미 시작한다고 패킷 보냄.");
  return static_cast<bool>(awaited);
}

void RequestStart(RequestPacket&& request) {
  awaited = NewObject("AwaitedStart");
  const auto reply = WorldMap_SM_Protocol{static_cast<std::uint32_t>(request.protocol) + 1};
  PacketProcessResult::RegisterCallBack(NameOf(reply), std::nullopt, EventFunction(), Forget);
  SendRequest(request);
}
