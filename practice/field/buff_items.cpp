// Items that are used up for a buff.
#include "practice/field/buffs.h"
#include "practice/shared_tables.h"
#include "practice/world/hero_load.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/item_tables.h"

namespace practice {
namespace {

void Use(WorldService& world, WorldGuest& guest, Place& place, const Request_Inven_Count_Use& request) {
  const std::uint32_t id = request.info.item_id;
  const auto* item = materialTable->GetData(id);
  if (place.Kind() != PlaceKind::Field || !item || !buffTable->GetData(item->consum_statusID))
    return world.Refuse(guest, request, Refusal::NotHere);
  Bag& bag = guest.player->Leader().bag;
  if (bag.Count(id) == 0) return world.Refuse(guest, request, Refusal::NotOwned);
  Receive_Inven_Count_Use answer(WorldMap_SM_Protocol::SM_INVEN_COUNT_USE);
  answer.info = {id, 1, bag.AddToStack(id, -1).item_qty};
  world.Send(guest, answer);
  Zone zone(world, place);
  const std::uint32_t hero = guest.player->placing.objectId;
  GiveBuff(zone, hero,
           {static_cast<std::uint16_t>(item->consum_statusID), static_cast<double>(item->consum_time),
            static_cast<float>(item->consum_value), hero});
}

const WorldFeature buffItems([](WorldService& world) {
  world.On(WorldMap_CM_Protocol::CM_INVEN_COUNT_USE, Use);
});

} // namespace
} // namespace practice
