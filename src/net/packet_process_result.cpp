/*
 * Matches replies from the server with the functions that wait for them, by the name of the
 * reply's id. RegisterCallBack stores one entry per name. A reply runs the entry's function, while
 * a refusal or a lost connection runs its exception function. Both ways go through RunOnce, which
 * removes the entry first.
 */
#include "net/packet_process_result.h"

#include <map>
#include <string>
#include <vector>

#include "core/helpers/log_mgr.h"
#include "engine/base/log.h"
#include "engine/base/type_name.h"
#include "protocol/wire/protocol_ids.h"

namespace {

struct Callbacks {
  PacketProcessResult::Owner owner;
  EventFunction function;
  ExceptionFunction exceptionFunction;
};

std::map<std::string, Callbacks, std::less<>>& Waiting() {
  static std::map<std::string, Callbacks, std::less<>> waiting;
  return waiting;
}

// The entry is used up even if its function is empty or its owner is gone; the result is then
// false.
template <class Function>
bool RunOnce(std::string_view key, Function Callbacks::* which, const auto& answer) {
  const auto found = Waiting().find(key);
  if (found == Waiting().end()) return false;
  // They wait no longer, and can be left anew while they run.
  const Callbacks callbacks = std::move(Waiting().extract(found).mapped());
  const Function& function = callbacks.*which;
  if (!function || (callbacks.owner && !*callbacks.owner)) return false;
  function(answer);
  return true;
}

// A reply is named as its request is, or else has the next number.
std::string ReplyTo(WorldMap_CM_Protocol request) {
  // LOBBY_CM_HERO_MAPMOVE becomes LOBBY_SM_HERO_MAPMOVE, for instance. If nobody waits under that
  // name, the id after the request's is used.
  std::string name = NameOf(request);
  if (const auto side = name.find("CM_"); side != name.npos) name[side] = 'S';
  if (Waiting().contains(name)) return name;
  return NameOf(WorldMap_SM_Protocol{static_cast<std::uint32_t>(request) + 1});
}

} // namespace

void PacketProcessResult::RegisterCallBack(std::string_view key, Owner owner, EventFunction function,
                                           ExceptionFunction exceptionFunction) {
  // An unknown name is only logged; the entry is stored all the same.
  if (!ValueOf<WorldMap_SM_Protocol>(key)) LogError("No reply is named {}", key);
  Callbacks callbacks{owner, std::move(function), std::move(exceptionFunction)};
  // A second registration under the same name replaces the first, whose functions then never run.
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

bool PacketProcessResult::RecvResult(const std::shared_ptr<ReceivePacket>& reply) {
  return RecvResult(NameOf(reply->protocol), reply);
}

void PacketProcessResult::RecvRefusal(WorldMap_CM_Protocol request, std::int32_t error) {
  RecvResult(ReplyTo(request), Ref_CmdResult{error});
}

void PacketProcessResult::RefuseAll() {
  std::vector<std::string> keys;
  // The names are copied first, because each call removes an entry and the called function may
  // register new ones. A new entry is refused too if its name is still to come in the list.
  for (const auto& [key, callbacks] : Waiting()) keys.push_back(key);
  for (const std::string& key : keys) RecvResult(key, Ref_CmdResult{});
}
