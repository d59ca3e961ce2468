// Events of the shop. Each gives the players a buff, which lowers prices or lifts a limit for a while.
#include "practice/shop/special_buffs.h"

#include "practice/calendar.h"
#include "practice/chat_service.h"
#include "practice/shop/shop.h"
#include "practice/world/debug_commands.h"
#include "practice/world_service.h"
#include "protocol/hero/buffs.h"
#include "protocol/social/chat_notices.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_SM_Protocol;

namespace {

// The shop has an event every three hours. A sale and a lifted limit take turns. A player who signs in during
// the event still has the whole time.
constexpr std::chrono::hours betweenShopEvents(3);
constexpr std::chrono::minutes shopEventTime(30);
constexpr std::chrono::minutes debugBuffTime(2);

struct SpecialBuffs {
  static constexpr std::string_view savedAs = "special buffs";
  void Layout(StateCodec& io) {
    io(ends, lastShopEvent);
    const auto change = ZoneChange(io);
    for (auto& [buff, end] : ends) end += change;
  }

  std::map<std::uint16_t, DateTime> ends;
  DateTime lastShopEvent{}; // begin of the event
};

CSPACKET_SPECIALBUFFINFO RecordOf(const WorldService& world, std::uint16_t buff, DateTime end) {
  constexpr std::int32_t percent = 10;
  const auto left = std::chrono::ceil<std::chrono::seconds>(end - world.Now()).count();
  return {buff, static_cast<std::uint32_t>(std::max<std::int64_t>(left, 0)), percent};
}

// Returns false if the buff runs already.
bool GiveSpecialBuff(WorldService& world, WorldClient& client, std::uint16_t buff, DateTime end) {
  if (!client.player->Of<SpecialBuffs>().ends.try_emplace(buff, end).second) return false;
  Receive_Hero_SpecialBuff_Add added(SM_HERO_SPECIALBUFF_ADD);
  added.info = RecordOf(world, buff, end);
  world.Send(client, added);
  return true;
}

template <std::uint16_t buff>
void GiveSpecialBuff(WorldService& world, WorldClient& client) {
  GiveSpecialBuff(world, client, buff, world.Now() + debugBuffTime);
}

// Returns true if the player has bought as much of some ware as he may, and could use more of it. Costumes
// have a shop of their own, which doesn't lift limits.
bool HasBoughtOut(WorldService& world, WorldClient& client) {
  return std::ranges::any_of(Wares(), [&](const Ware& ware) {
    return ware.limit > 0 && ware.category != costumeCategory && !HasForGood(*client.player, ware) &&
           LeftToBuy(world, client, ware) == 0;
  });
}

void HoldShopEvents(WorldService& world, WorldClient& client, double) {
  if (!client.place || !world.greetsNewcomers) return;
  const auto number = world.Now().time_since_epoch() / betweenShopEvents;
  const DateTime begin(number * betweenShopEvents);
  DateTime& last = client.player->Of<SpecialBuffs>().lastShopEvent;
  if (last == begin || world.Now() >= begin + shopEventTime) return;
  const bool isSale = number % 2 == 0;
  if (!isSale && !HasBoughtOut(world, client)) return; // may follow while the event runs
  last = begin;
  if (!GiveSpecialBuff(world, client, isSale ? discountBuff : limitBuff, world.Now() + shopEventTime)) return;
  Receive_ChatSystem_GM_Notify notice(Chat_SM_Protocol::SM_CHAT_SYSTEM_GM_NOTIFY_MESSAGE);
  notice.chat_msg = world.realm.InItsTongue(isSale ? "The shop has a sale for half an hour."
                                                   : "For half an hour, the shop sells one item once more "
                                                     "that is sold out for you.");
  world.chat.SendTo(*client.player, notice);
}

// Ends buffs whose time is up. If the hero is in no place, waits until the client can handle the message.
void WearSpecialBuffs(WorldService& world, WorldClient& client, double) {
  auto& buffs = client.player->Of<SpecialBuffs>().ends;
  const auto over =
      std::ranges::find_if(buffs, [now = world.Now()](const auto& buff) { return buff.second <= now; });
  if (over == buffs.end() || !client.place) return;
  Receive_Hero_SpecialBuff_Delete ended(SM_HERO_SPECIALBUFF_DEL);
  ended.buffId = over->first;
  buffs.erase(over);
  world.Send(client, ended);
}

const DebugCommand discount("special-buff", GiveSpecialBuff<discountBuff>);
const DebugCommand limitReset("limit-reset", GiveSpecialBuff<limitBuff>);

void SendSpecialBuffs(WorldService& world, WorldClient& client) {
  Receive_Hero_SpecialBuff_Infos buffs(SM_HERO_SPECIALBUFF_INFOS);
  for (const auto& [buff, end] : client.player->Of<SpecialBuffs>().ends)
    buffs.listBuffs.push_back(RecordOf(world, buff, end));
  if (!buffs.listBuffs.empty()) world.Send(client, buffs);
}

const WorldFeature specialBuffs([](WorldService& world) {
  world.OnEntry(SendSpecialBuffs);
  world.OnUpdate(WearSpecialBuffs);
  world.OnUpdate(HoldShopEvents);
});

} // namespace

bool HasSpecialBuff(Player& player, std::uint16_t buff) {
  return player.Of<SpecialBuffs>().ends.contains(buff);
}

bool EndSpecialBuff(Player& player, std::uint16_t buff) {
  return player.Of<SpecialBuffs>().ends.erase(buff) > 0;
}

} // namespace practice
