/*
 * Keeps a table of named news and runs the two buffs that change the shop. The News constants
 * enter their functions in the table during static initialization, and TellNews looks one up by
 * name and calls it for every guest who stands in a place. Buffs from the news and from the
 * regular shop events both pass through GiveSpecialBuff into the player's SpecialBuffs.
 * SendSpecialBuffs shows them again on entry, and WearSpecialBuffs removes them after their end.
 */
#include "practice/world/news.h"

#include <fmt/ranges.h>

#include "practice/chat_service.h"
#include "practice/world/hero_load.h"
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

// The shop has an event every three hours. A sale and a lifted limit take turns.
constexpr std::chrono::hours betweenShopEvents(3);
constexpr std::chrono::minutes shopEventTime(30);

// The map is a local static, so it exists as soon as the first News constructor needs it, whatever
// the order of static initialization across source files.
auto& AllNews() {
  static std::map<std::string_view, News::Tell> news;
  return news;
}

struct SpecialBuffs {
  static constexpr std::string_view savedAs = "special buffs";
  void Layout(StateCodec& io) { io(ends, lastShopEvent); }

  // An entry means that the buff runs; its value is the time of its end.
  std::map<std::uint16_t, DateTime> ends;
  DateTime lastShopEvent{}; // begin of the event
};

CSPACKET_SPECIALBUFFINFO RecordOf(const WorldService& world, std::uint16_t buff, DateTime end) {
  constexpr std::int32_t percent = 10;
  // Rounds up, so that 0.4 seconds still count as 1. An end in the past gives 0, as a negative
  // count would wrap in the unsigned field.
  const auto left = std::chrono::ceil<std::chrono::seconds>(end - world.Now()).count();
  return {buff, static_cast<std::uint32_t>(std::max<std::int64_t>(left, 0)), percent};
}

// Returns false if the buff runs already.
bool GiveSpecialBuff(WorldService& world, WorldGuest& guest, std::uint16_t buff, DateTime end) {
  // An entry that exists keeps its end: a second gift neither prolongs the buff nor sends a
  // message.
  if (!guest.player->Of<SpecialBuffs>().ends.try_emplace(buff, end).second) return false;
  Receive_Hero_SpecialBuff_Add added(SM_HERO_SPECIALBUFF_ADD);
  added.info = RecordOf(world, buff, end);
  world.Send(guest, added);
  return true;
}

// The buff is a template argument so that each instance fits the plain function pointer
// News::Tell.
template <std::uint16_t buff>
void GiveSpecialBuff(WorldService& world, WorldGuest& guest) {
  GiveSpecialBuff(world, guest, buff, world.Now() + specialBuffTime);
}

void HoldShopEvents(WorldService& world, WorldGuest& guest, double) {
  if (!guest.place || !world.greetsNewcomers) return;
  // Counts whole periods since the epoch. At 6:10 h after it, the number is 2, so a sale began at
  // 6:00 and lasts until 6:30; number 3 begins at 9:00 and lifts the limit.
  const auto number = world.Now().time_since_epoch() / betweenShopEvents;
  const DateTime begin(number * betweenShopEvents);
  DateTime& last = guest.player->Of<SpecialBuffs>().lastShopEvent;
  if (last == begin || world.Now() >= begin + shopEventTime) return;
  // Noted even if the buff runs already. Otherwise each update would try again, and a buff that
  // EndSpecialBuff took away would return during the same event.
  last = begin;
  const bool isSale = number % 2 == 0;
  if (!GiveSpecialBuff(world, guest, isSale ? sale : liftedLimit, begin + shopEventTime)) return;
  Receive_ChatSystem_GM_Notify notice(Chat_SM_Protocol::SM_CHAT_SYSTEM_GM_NOTIFY_MESSAGE);
  notice.chat_msg = world.realm.InItsTongue(isSale ? "The shop has a sale for half an hour."
                                                   : "For half an hour, the shop sells once more what is "
                                                     "sold out for you.");
  world.chat.Tell(*guest.player, notice);
}

// Ends buffs whose time is up. If the hero is in no place, waits until the client can handle the message.
void WearSpecialBuffs(WorldService& world, WorldGuest& guest, double) {
  auto& buffs = guest.player->Of<SpecialBuffs>().ends;
  // Finds one buff at most; another that is over waits for a later update.
  const auto over =
      std::ranges::find_if(buffs, [now = world.Now()](const auto& buff) { return buff.second <= now; });
  if (over == buffs.end() || !guest.place) return;
  Receive_Hero_SpecialBuff_Delete ended(SM_HERO_SPECIALBUFF_DEL);
  // Read the key before erase, which invalidates the iterator.
  ended.buffId = over->first;
  buffs.erase(over);
  world.Send(guest, ended);
}

template <WealthType point>
void GivePoint(WorldService& world, WorldGuest& guest) {
  Hero& hero = guest.player->Leader();
  ++(point == WealthType::StatPoint ? hero.wonStatPoints : hero.wonSkillPoints);
  SendPoints(world, guest);
  Receive_HeroNewPoint news(SM_HERO_NEW_POINT);
  news.wealth_id = static_cast<std::uint32_t>(point);
  world.Send(guest, news);
}

void RaiseLevel(WorldService& world, WorldGuest& guest) {
  const Hero& hero = guest.player->Leader();
  const std::uint64_t next = ExpOfLevel(hero.Level() + 1);
  // Gives just what is missing: with 250 of 400, that is 150. At the limit of the class, nothing
  // happens.
  if (hero.Level() < hero.Class().limiteLevel) GiveExp(world, guest, next - hero.totalExp);
}

void AnnounceMission(WorldService& world, WorldGuest& guest) {
  Receive_Shop_MissionPackage_Info_Change done(SM_SHOP_MISSIONPACKAGE_INFO_CHANGE);
  done.listMissions = {{.m_nPackageId = 7, .m_nMissionId = 1}};
  world.Send(guest, done);
}

void AnnounceSurvey(WorldService& world, WorldGuest& guest) {
  Receive_EventButton survey(SM_EVENT_BUTTON_INFO);
  survey.info = {1, true, "https://example.com/survey"};
  world.Send(guest, survey);
}

void AnnounceNotice(WorldService& world, WorldGuest& guest) {
  Receive_ChatSystem_GM_Notify notice(Chat_SM_Protocol::SM_CHAT_SYSTEM_GM_NOTIFY_MESSAGE);
  notice.chat_msg = world.realm.InItsTongue("The gates stay open tonight.");
  world.chat.Tell(*guest.player, notice);
}

// Only the message is sent; the player doesn't receive the item.
void AnnounceFind(WorldService& world, WorldGuest& guest) {
  Receive_ChatSystemGetItem find(Chat_SM_Protocol::SM_CHAT_SYSTEM_GET_ITEM);
  find.user_nickname = guest.player->nickname;
  find.characterType = guest.player->leader;
  find.itemId = 11015001; // a Legendary sword
  world.chat.Tell(*guest.player, find);
}

const News discount("special-buff", GiveSpecialBuff<sale>);
const News limitReset("limit-reset", GiveSpecialBuff<liftedLimit>);
const News skillPoint("skill-point", GivePoint<WealthType::SkillPoint>);
const News statPoint("stat-point", GivePoint<WealthType::StatPoint>);
const News level("level", RaiseLevel);
const News mission("mission", AnnounceMission);
const News survey("survey", AnnounceSurvey);
const News notice("notice", AnnounceNotice);
const News find("find", AnnounceFind);

void SendSpecialBuffs(WorldService& world, WorldGuest& guest) {
  Receive_Hero_SpecialBuff_Infos buffs(SM_HERO_SPECIALBUFF_INFOS);
  for (const auto& [buff, end] : guest.player->Of<SpecialBuffs>().ends)
    buffs.listBuffs.push_back(RecordOf(world, buff, end));
  if (!buffs.listBuffs.empty()) world.Send(guest, buffs);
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

// Sends nothing to the client, and WearSpecialBuffs won't either once the entry is gone.
bool EndSpecialBuff(Player& player, std::uint16_t buff) {
  return player.Of<SpecialBuffs>().ends.erase(buff) > 0;
}

// The table keeps only a view of the name, so its text must outlive the table, as a literal does.
// A name used twice keeps the later function.
News::News(std::string_view name, Tell tell) {
  AllNews()[name] = tell;
}

// True means that the name is known, even if nobody stood in a place to hear the news.
bool TellNews(WorldService& world, std::string_view name) {
  const auto found = AllNews().find(name);
  if (found == AllNews().end()) return false;
  for (WorldGuest& guest : world.Playing()) {
    if (guest.place) found->second(world, guest);
  }
  return true;
}

std::string NewsNames() {
  return fmt::format("{}", fmt::join(AllNews() | std::views::keys, ", "));
}

} // namespace practice
