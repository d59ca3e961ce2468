// From time to time, all hunters in a field gain more for three minutes.
#include "practice/field/happy_hours.h"

#include "practice/chat_service.h"
#include "practice/world/news.h"
#include "protocol/hero/buffs.h"
#include "protocol/social/chat_notices.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/kinds/scene_type.h"
#include "tables/rows/map_tables.h"

namespace practice {

using enum WorldMap_SM_Protocol;

namespace {

constexpr double secondsToFirstHour = 300, secondsOfHour = 180, secondsBetweenHours = 600;
constexpr std::uint16_t huntersHour = 33; // row of the buff table
constexpr float extraGain = 5000; // in ten-thousandths

struct HappyHour {
  bool IsOn() const { return age >= 0 && age < secondsOfHour; }

  double age = -secondsToFirstHour; // negative until the first one begins
};

Receive_ZoneMapBuff NewsOf(const HappyHour& hour) {
  Receive_ZoneMapBuff news(FIELD_SM_ZONE_MAPBUFF);
  news.buffID = huntersHour;
  news.remainTime = hour.IsOn() ? static_cast<std::uint32_t>(std::ceil(secondsOfHour - hour.age)) : 0;
  news.values.assign(2, extraGain); // for experience and gold
  return news;
}

void TellOfHour(Zone& zone, WorldGuest& guest) {
  const HappyHour& hour = zone.place.Of<HappyHour>();
  if (hour.IsOn()) zone.world.Send(guest, NewsOf(hour));
}

void Announce(Zone& zone) {
  Receive_ChatSystem_GM_Notify notice(Chat_SM_Protocol::SM_CHAT_SYSTEM_GM_NOTIFY_MESSAGE);
  notice.chat_msg = zone.world.realm.InItsTongue("Hunters gain more here for three minutes.");
  for (const WorldGuest& guest : zone.world.GuestsIn(zone.place)) zone.world.chat.Tell(*guest.player, notice);
}

void TakeTurns(Zone& zone, double passed) {
  if (E_SceneType{zone.place.Scene().sceneType} != E_SceneType::FIELD) return;
  HappyHour& hour = zone.place.Of<HappyHour>();
  const bool wasOn = hour.IsOn();
  hour.age += passed;
  if (hour.age >= secondsOfHour + secondsBetweenHours) hour.age = 0;
  if (hour.IsOn() == wasOn) return;
  auto news = NewsOf(hour);
  zone.TellAll(news);
  if (!wasOn) Announce(zone);
}

const ZoneFeature happyHours({.greet = TellOfHour, .live = TakeTurns});
const News start("happy-hour", [](WorldService&, WorldGuest& guest) {
  if (guest.place) guest.place->Of<HappyHour>().age = -1;
});

} // namespace

float HuntersBonus(const Zone& zone) {
  return zone.place.Of<HappyHour>().IsOn() ? extraGain : 0;
}

} // namespace practice
