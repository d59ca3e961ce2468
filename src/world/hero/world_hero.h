#pragma once
#include <functional>
#include <optional>
#include <string>

#include "player/social/guild_data.h"
#include "protocol/hero/hero_records.h"
#include "world/windows/ui_world_map_nick_name.h"

struct ChatMessage;

// What the heroes of towns and of fields do alike.

inline vector2 OnMap(const Vec3& point) {
  return {point.x, point.z};
}

inline vector2 OnMap(Vec2 pair) {
  return {pair.x, pair.y};
}

// Where a finger has just come down beside windows, buttons and pad.
std::optional<Vec2> TouchOnScene();
// Whether a refusal of that request ends the warp which waits for `awaitedRequest`.
bool RefusalEndsWarp(int refusedRequest, int awaitedRequest);
// Asks the server to let him mount, or dismount.
void AskToRide(bool ride);
// For a player without a mount who has pressed its button.
void OfferVehicles();
// Seconds for which a button rests after a tap. That for resting in a town does as the mount's does.
float AttackButtonCoolTime();
float VehicleButtonCoolTime();
// The connection would drop the warp of a hero who fights or is dead without a word; this tells the player.
bool IsHeroHeldBack();
// Calls `leave` at once, or after the hero's fight. For travel that the player has already agreed to.
// A dead hero stays, and the player is told.
void LeaveAfterFight(std::function<void()> leave);
// A player who rode in the scene before mounts again, where that is allowed.
void AskToRideOn(std::int32_t vehicleID);
// False where players fight one another, which has none.
bool ShowDeathGuide();
// The key is -1 while he has none.
void ShowSpeechBubble(int& key, SceneObject& hero, Ref<SceneObject> plate, const ChatMessage& message);
void ReleaseSpeechBubble(int& key);
void ShowLevelUpOn(SceneObject& hero);

// "" for an id that the table lacks.
std::string NickTitleName(std::int32_t titleID);
// The fixed camera keeps the player at one spot, so the height of his plate goes by the zoom: 0 to 5.
int ZoomStep(float fieldOfView);

// All but the state.
template <class HeroInfo>
UI_WorldMapNickName::Info PlateOf(const HeroInfo& hero) {
  const auto titleID = static_cast<std::int32_t>(hero.title_id);
  return {.objectID = hero.object_id,
          .nick_name = hero.nickName,
          .title = NickTitleName(titleID),
          .guild_name = hero.guild_name,
          .guild_icon = GuildData::GetGuildMark(static_cast<std::int32_t>(hero.guild_icon_id)),
          .guild = !hero.guild_name.empty(),
          .grade_in_guild = hero.grade_in_guild,
          .vipTitleID = titleID,
          .pkTime = static_cast<std::int32_t>(hero.pkTime)};
}
