#include "practice/world/news.h"

#include <fmt/ranges.h>

#include "practice/chat_service.h"
#include "practice/world/companions.h"
#include "practice/world/friends.h"
#include "practice/world/hero_load.h"
#include "practice/world/mail.h"
#include "practice/world/tokens.h"
#include "protocol/content/events.h"
#include "protocol/content/free_battle.h"
#include "protocol/hero/buffs.h"
#include "protocol/hero/hero.h"
#include "protocol/shop/shop_purchases.h"
#include "protocol/social/chat_notices.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/character_tables.h"

namespace practice {

using enum WorldMap_SM_Protocol;

namespace {

constexpr double specialBuffSeconds = 120;
constexpr std::int32_t plainSword = 11011001, legendarySword = 11015001;

struct SpecialBuffs {
  std::map<std::uint16_t, double> secondsLeft;
};

struct Promotion {
  bool isOffered = false;
};

CSPACKET_SPECIALBUFFINFO RecordOf(std::uint16_t buff, double seconds) {
  constexpr std::int32_t percent = 10;
  return {buff, static_cast<std::uint32_t>(std::ceil(seconds)), percent};
}

void GiveSpecialBuff(WorldService& world, WorldGuest& guest) {
  constexpr std::uint16_t buff = 1;
  if (!guest.player->Of<SpecialBuffs>().secondsLeft.try_emplace(buff, specialBuffSeconds).second) return;
  Receive_Hero_SpecialBuff_Add added(SM_HERO_SPECIALBUFF_ADD);
  added.info = RecordOf(buff, specialBuffSeconds);
  world.Send(guest, added);
}

// One that runs out between two places is ended in the next, where the client listens again.
void WearSpecialBuffs(WorldService& world, WorldGuest& guest, double seconds) {
  auto& buffs = guest.player->Of<SpecialBuffs>().secondsLeft;
  for (auto& [buff, left] : buffs) left = std::max(left - seconds, 0.0);
  const auto over = std::ranges::find(buffs, 0.0, [](const auto& buff) { return buff.second; });
  if (over == buffs.end() || !guest.place) return;
  Receive_Hero_SpecialBuff_Delete ended(SM_HERO_SPECIALBUFF_DEL);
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
  if (hero.Level() < hero.Class().limiteLevel) GiveExp(world, guest, next - hero.totalExp);
}

void SetPromotion(WorldService& world, WorldGuest& guest, bool isOffered) {
  Receive_JobUpgradable offer(SM_HERO_JOB_UPGRADABLE);
  offer.nUpgradable = guest.player->Leader().Of<Promotion>().isOffered = isOffered;
  world.Send(guest, offer);
}

void Promote(WorldService& world, WorldGuest& guest, const Request_JobUpgrade& request) {
  Hero& hero = guest.player->Leader();
  if (!hero.Of<Promotion>().isOffered) return world.Refuse(guest, request, Refusal::NotOwned);
  Receive_JobUpgrade answer(SM_HERO_JOB_UPGRADE);
  answer.jobStep = ++hero.jobStep;
  world.Send(guest, answer);
  SetPromotion(world, guest, false);
}

template <int times>
void PostPrizes(WorldService& world, WorldGuest& guest) {
  constexpr std::uint8_t festival = 15;
  const Goods prizes[] = {Goods(WealthType::Gold, 1000), Goods(54001001, 5), Goods(legendarySword)};
  for (int i = 0; i < times; ++i) PostGoods(world, *guest.player, festival, {prizes[i % std::size(prizes)]});
}

// With plain swords.
void FillBag(WorldService& world, WorldGuest& guest) {
  Hero& hero = guest.player->Leader();
  while (!hero.bag.IsFull()) hero.bag.AddPiece(hero.VariantOf(plainSword));
  for (const auto send : {SendInventory, SendSkills, SendTokens}) send(world, guest);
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

template <bool isOn>
void AnnounceFreeBattle(WorldService& world, WorldGuest& guest) {
  Receive_FreeBattle_EventTime time(SM_FREEBATTLE_EVENTTIME);
  time.isEventTime = isOn;
  world.Send(guest, time);
}

template <Mood mood>
void SetMood(WorldService& world, WorldGuest&) {
  MoodOf(world) = mood;
}

// From the first of the server's own people who isn't a friend yet.
void SeekFriendship(WorldService& world, WorldGuest& guest) {
  for (const auto& person : world.realm.people) {
    if (person->world == guest.player->world && !AreFriends(world, guest.player, person))
      return AskToBeFriends(world, person, guest.player);
  }
}

void AnnounceNotice(WorldService& world, WorldGuest& guest) {
  Receive_ChatSystem_GM_Notify notice(Chat_SM_Protocol::SM_CHAT_SYSTEM_GM_NOTIFY_MESSAGE);
  notice.chat_msg = "The gates stay open tonight.";
  world.chat.Tell(*guest.player, notice);
}

void AnnounceFind(WorldService& world, WorldGuest& guest) {
  Receive_ChatSystemGetItem find(Chat_SM_Protocol::SM_CHAT_SYSTEM_GET_ITEM);
  find.user_nickname = guest.player->nickname;
  find.characterType = guest.player->leader;
  find.itemId = legendarySword;
  world.chat.Tell(*guest.player, find);
}

const std::map<std::string_view, void (*)(WorldService&, WorldGuest&)> allNews{
    {"special-buff", GiveSpecialBuff},
    {"skill-point", GivePoint<WealthType::SkillPoint>},
    {"stat-point", GivePoint<WealthType::StatPoint>},
    {"level", RaiseLevel},
    {"promotion", [](WorldService& world, WorldGuest& guest) { SetPromotion(world, guest, true); }},
    {"mail", PostPrizes<1>},
    {"much-mail", PostPrizes<60>},
    {"full-bag", FillBag},
    {"mission", AnnounceMission},
    {"survey", AnnounceSurvey},
    {"free-battle", AnnounceFreeBattle<true>},
    {"free-battle-end", AnnounceFreeBattle<false>},
    {"token-made", MakeToken},
    {"token-unlocked", UnlockToken},
    {"token-locked", LockToken},
    {"people-agree", SetMood<Mood::Agrees>},
    {"people-refuse", SetMood<Mood::Refuses>},
    {"people-silent", SetMood<Mood::IsSilent>},
    {"friend-request", SeekFriendship},
    {"notice", AnnounceNotice},
    {"find", AnnounceFind},
};

const WorldFeature news([](WorldService& world) {
  world.On(WorldMap_CM_Protocol::CM_HERO_JOB_UPGRADE, Promote);
  world.OnUpdate(WearSpecialBuffs);
});

} // namespace

bool TellNews(WorldService& world, std::string_view name) {
  const auto found = allNews.find(name);
  if (found == allNews.end()) return false;
  for (WorldGuest& guest : world.Playing()) {
    if (guest.place) found->second(world, guest);
  }
  return true;
}

std::string NewsNames() {
  return fmt::format("{}", fmt::join(allNews | std::views::keys, ", "));
}

void SendSpecialBuffs(WorldService& world, WorldGuest& guest) {
  Receive_Hero_SpecialBuff_Infos buffs(SM_HERO_SPECIALBUFF_INFOS);
  for (const auto& [buff, left] : guest.player->Of<SpecialBuffs>().secondsLeft)
    buffs.listBuffs.push_back(RecordOf(buff, left));
  if (!buffs.listBuffs.empty()) world.Send(guest, buffs);
}

} // namespace practice
