/*
 * Keeps a map from names to functions and runs one of them by its name for each playing client in
 * a place. DebugCommand objects at namespace scope fill the map as the program starts, so other
 * files add commands, such as bots-luck, without a change here. The commands below mostly build a
 * message and send it to that one client; a few change the hero or the world instead.
 */
#include "practice/world/debug_commands.h"

#include <fmt/ranges.h>

#include "practice/chat_service.h"
#include "practice/world/hero/hero_load.h"
#include "protocol/content/events.h"
#include "protocol/hero/hero.h"
#include "protocol/shop/shop_purchases.h"
#include "protocol/social/chat_notices.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/character_tables.h"

namespace practice {

using enum WorldMap_SM_Protocol;

namespace {

// The map is made on first use, so a DebugCommand of another file can enter itself before the
// objects here exist. The keys do not own their text: names must live as long as the program, as
// literals do.
auto& AllCommands() {
  static std::map<std::string_view, DebugCommand::Run> commands;
  return commands;
}

template <WealthType point>
void GivePoint(WorldService& world, WorldClient& client) {
  Hero& hero = client.player->Leader();
  // Any point but StatPoint would count as a skill point.
  ++(point == WealthType::StatPoint ? hero.wonStatPoints : hero.wonSkillPoints);
  SendPoints(world, client);
  Receive_HeroNewPoint update(SM_HERO_NEW_POINT);
  update.wealth_id = static_cast<std::uint32_t>(point);
  world.Send(client, update);
}

void RaiseLevel(WorldService& world, WorldClient& client) {
  const Hero& hero = client.player->Leader();
  const std::uint64_t next = ExpOfLevel(hero.Level() + 1);
  // Gives just what is lacking: with 940 of 1000 it gives 60. At the highest level nothing
  // happens.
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

// Tells only this client, and asks neither the item's row nor the option that hides his name.
void AnnounceFind(WorldService& world, WorldClient& client) {
  Receive_ChatSystemGetItem find(Chat_SM_Protocol::SM_CHAT_SYSTEM_GET_ITEM);
  find.user_nickname = client.player->nickname;
  find.characterType = client.player->leader;
  find.itemId = 11015001; // a Legendary sword
  world.chat.SendTo(*client.player, find);
}

// Holds back the next answer and all that follow it, as on a slow line.
void AnswerLate(WorldService& world, WorldClient&) {
  world.Misbehave({.kind = Fault::Kind::late, .seconds = 4});
}

const DebugCommand late("late", AnswerLate);
const DebugCommand skillPoint("skill-point", GivePoint<WealthType::SkillPoint>);
const DebugCommand statPoint("stat-point", GivePoint<WealthType::StatPoint>);
const DebugCommand level("level", RaiseLevel);
const DebugCommand mission("mission", AnnounceMission);
const DebugCommand survey("survey", AnnounceSurvey);
const DebugCommand notice("notice", AnnounceNotice);
const DebugCommand find("find", AnnounceFind);

} // namespace

// A second command with the same name replaces the first.
DebugCommand::DebugCommand(std::string_view name, Run run) {
  AllCommands()[name] = run;
}

// Also returns true when no client is in a place and nothing ran.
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
