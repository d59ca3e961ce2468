/*
 * Collects handlers for received messages and looks them up by message id. Each PacketFamily
 * object stores a function in one shared list; the first request for a scene's handlers runs the
 * functions that fit the scene and keeps the resulting table.
 */
#include "net/packet_handlers.h"

#include <vector>

#include "engine/base/log.h"
#include "protocol/wire/protocol_ids.h"
#include "protocol/wire/world_messages.h"

namespace {

struct Family {
  PacketFamily::Where where;
  std::function<void(PacketHandlers&)> add;
};

std::vector<Family>& Families() {
  // Created at first use, because families in other source files register during static
  // initialization, whose order across files isn't fixed.
  static std::vector<Family> families;
  return families;
}

PacketHandlers Gather(PacketFamily::Where scene) {
  PacketHandlers handlers;
  for (const auto& [where, add] : Families()) {
    // For `Town` this takes in Town, TownAndField and Everywhere; for `Everywhere`, only
    // Everywhere.
    const bool isShared = where == PacketFamily::TownAndField && scene != PacketFamily::Everywhere;
    if (where == scene || where == PacketFamily::Everywhere || isShared) add(handlers);
  }
  return handlers;
}

} // namespace

PacketFamily::PacketFamily(Where where, std::function<void(PacketHandlers&)> add) {
  Families().push_back({where, std::move(add)});
}

const PacketHandlers& PacketHandlers::OfTown() {
  // Built once: a family registered after this call would be missing.
  static const PacketHandlers handlers = Gather(PacketFamily::Town);
  return handlers;
}

const PacketHandlers& PacketHandlers::OfField() {
  static const PacketHandlers handlers = Gather(PacketFamily::Field);
  return handlers;
}

const PacketHandlers& PacketHandlers::OfAnyScene() {
  static const PacketHandlers handlers = Gather(PacketFamily::Everywhere);
  return handlers;
}

void PacketHandlers::Add(Ids ids, const Handler& handler) {
  for (const auto id : ids) {
    if (!handlers.emplace(id, handler).second) LogError("{} has a handler already", NameOf(id));
  }
}

void PacketHandlers::CheckClass(Ids ids, bool (*isMessage)(const ReceivePacket&)) {
  for (const auto id : ids) {
    // Creates an empty message of the id to test its class. Ids without a known message pass
    // unchecked.
    const auto message = WorldMessages().MakeReply(static_cast<std::uint32_t>(id));
    if (message && !isMessage(*message))
      LogError("The handler of {} expects another message class", NameOf(id));
  }
}

void PacketHandlers::Ignore(Ids ids) {
  // The empty handler makes Handle return true for these ids.
  Add(ids, [](const auto&) {});
}

bool PacketHandlers::Handle(const std::shared_ptr<ReceivePacket>& packet) const {
  const auto handler = handlers.find(packet->protocol);
  if (handler == handlers.end()) return false;
  handler->second(packet);
  return true;
}
