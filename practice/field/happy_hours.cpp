// From time to time, all hunters in a field gain more experience and gold for three minutes.
#include "practice/field/happy_hours.h"

#include "practice/chat_service.h"
#include "practice/world/debug_commands.h"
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

  double age = -secondsToFirstHour; // negative until the first happy hour begins
};

Receive_ZoneMapBuff UpdateOf(const HappyHour& hour) {
  Receive_ZoneMapBuff update(FIELD_SM_ZONE_MAPBUFF);
  update.buffID = huntersHour;
  update.remainTime = hour.IsOn() ? static_cast<std::uint32_t>(std::ceil(secondsOfHour - hour.age)) : 0;
  update.values.assign(2, extraGain); // for experience and gold
  return update;
}

void SendHappyHour(Zone& zone, WorldClient& client) {
  const HappyHour& hour = zone.place.Of<HappyHour>();
  if (hour.IsOn()) zone.world.Send(client, UpdateOf(hour));
}

void Announce(Zone& zone) {
  Receive_ChatSystem_GM_Notify notice(Chat_SM_Protocol::SM_CHAT_SYSTEM_GM_NOTIFY_MESSAGE);
  notice.chat_msg = zone.world.realm.InItsTongue("Hunters gain more here for three minutes.");
  for (const WorldClient& client : zone.world.ClientsIn(zone.place))
    zone.world.chat.SendTo(*client.player, notice);
}

void TakeTurns(Zone& zone, double passed) {
  if (E_SceneType{zone.place.Scene().sceneType} != E_SceneType::FIELD) return;
  HappyHour& hour = zone.place.Of<HappyHour>();
  const bool wasOn = hour.IsOn();
  hour.age += passed;
  if (hour.age >= secondsOfHour + secondsBetweenHours) hour.age = 0;
  if (hour.IsOn() == wasOn) return;
  auto update = UpdateOf(hour);
  zone.SendToAll(update);
  if (!wasOn) Announce(zone);
}

const ZoneFeature happyHours({.greet = SendHappyHour, .live = TakeTurns});
const DebugCommand start("happy-hour", [](WorldService&, WorldClient& client) {
  if (client.place) client.place->Of<HappyHour>().age = -1;
});

} // namespace

float HuntersBonus(const Zone& zone) {
  return zone.place.Of<HappyHour>().IsOn() ? extraGain : 0;
}

} // namespace practice
