#include "practice/world/debug_commands.h"

#include <fmt/ranges.h>

#include "practice/chat_service.h"
#include "practice/world/hero/hero_load.h"
#include "protocol/content/events.h"
#include "protocol/hero/buffs.h"
#include "protocol/hero/hero.h"
#include "protocol/shop/shop_purchases.h"
#include "protocol/social/chat_notices.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/character_tables.h"

namespace practice {

using enum WorldMap_SM_Protocol;

namespace {

constexpr std::chrono::minutes specialBuffTime(2);
constexpr std::uint16_t sale = 1, liftedLimit = 2;

// The shop has an event every three hours. A sale and a lifted limit take turns. A player who signs in during
// the event still has the whole time.
constexpr std::chrono::hours betweenShopEvents(3);
constexpr std::chrono::minutes shopEventTime(30);

auto& AllCommands() {
  static std::map<std::string_view, DebugCommand::Run> update;
  return update;
}

struct SpecialBuffs {
  static constexpr std::string_view savedAs = "special buffs";
  void Layout(StateCodec& io) { io(ends, lastShopEvent); }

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
  GiveSpecialBuff(world, client, buff, world.Now() + specialBuffTime);
}

void HoldShopEvents(WorldService& world, WorldClient& client, double) {
  if (!client.place || !world.greetsNewcomers) return;
  const auto number = world.Now().time_since_epoch() / betweenShopEvents;
  const DateTime begin(number * betweenShopEvents);
  DateTime& last = client.player->Of<SpecialBuffs>().lastShopEvent;
  if (last == begin || world.Now() >= begin + shopEventTime) return;
  last = begin;
  const bool isSale = number % 2 == 0;
  if (!GiveSpecialBuff(world, client, isSale ? sale : liftedLimit, world.Now() + shopEventTime)) return;
  Receive_ChatSystem_GM_Notify notice(Chat_SM_Protocol::SM_CHAT_SYSTEM_GM_NOTIFY_MESSAGE);
  notice.chat_msg = world.realm.InItsTongue(isSale ? "The shop has a sale for half an hour."
                                                   : "For half an hour, the shop sells once more what is "
                                                     "sold out for you.");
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

template <WealthType point>
void GivePoint(WorldService& world, WorldClient& client) {
  Hero& hero = client.player->Leader();
  ++(point == WealthType::StatPoint ? hero.wonStatPoints : hero.wonSkillPoints);
  SendPoints(world, client);
  Receive_HeroNewPoint update(SM_HERO_NEW_POINT);
  update.wealth_id = static_cast<std::uint32_t>(point);
  world.Send(client, update);
}

void RaiseLevel(WorldService& world, WorldClient& client) {
  const Hero& hero = client.player->Leader();
  const std::uint64_t next = ExpOfLevel(hero.Level() + 1);
  if (hero.Level() < hero.Class().limiteLevel) GiveExp(world, client, next - hero.totalExp);
}

void AnnounceMission(WorldService& world, WorldClient& client) {
  Receive_Shop_MissionPackage_Info_Change done(SM_SHOP_MISSIONPACKAGE_INFO_CHANGE);
  done.listMissions = {{.m_nPackageId = 7, .m_nMissionId = 1}};
  world.Send(client, done);
}

void AnnounceSurvey(WorldService& world, WorldClient& client) {
  Receive_EventButton survey(SM_EVENT_BUTTON_INFO);
  survey.info = {1, true, "https://example.com/survey"};
  world.Send(client, survey);
}

void AnnounceNotice(WorldService& world, WorldClient& client) {
  Receive_ChatSystem_GM_Notify notice(Chat_SM_Protocol::SM_CHAT_SYSTEM_GM_NOTIFY_MESSAGE);
  notice.chat_msg = world.realm.InItsTongue("The gates stay open tonight.");
  world.chat.SendTo(*client.player, notice);
}

void AnnounceFind(WorldService& world, WorldClient& client) {
  Receive_ChatSystemGetItem find(Chat_SM_Protocol::SM_CHAT_SYSTEM_GET_ITEM);
  find.user_nickname = client.player->nickname;
  find.characterType = client.player->leader;
  find.itemId = 11015001; // a Legendary sword
  world.chat.SendTo(*client.player, find);
}

const DebugCommand discount("special-buff", GiveSpecialBuff<sale>);
const DebugCommand limitReset("limit-reset", GiveSpecialBuff<liftedLimit>);
const DebugCommand skillPoint("skill-point", GivePoint<WealthType::SkillPoint>);
const DebugCommand statPoint("stat-point", GivePoint<WealthType::StatPoint>);
const DebugCommand level("level", RaiseLevel);
const DebugCommand mission("mission", AnnounceMission);
const DebugCommand survey("survey", AnnounceSurvey);
const DebugCommand notice("notice", AnnounceNotice);
const DebugCommand find("find", AnnounceFind);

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

DebugCommand::DebugCommand(std::string_view name, Run run) {
  AllCommands()[name] = run;
}

bool RunDebugCommand(WorldService& world, std::string_view name) {
  const auto found = AllCommands().find(name);
  if (found == AllCommands().end()) return false;
  for (WorldClient& client : world.Playing()) {
    if (client.place) found->second(world, client);
  }
  return true;
}

std::string DebugCommandNames() {
  return fmt::format("{}", fmt::join(AllCommands() | std::views::keys, ", "));
}

} // namespace practice
