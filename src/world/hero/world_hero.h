#pragma once
#include <optional>
#include <string>

#include "player/social/guild_data.h"
#include "protocol/hero/hero_records.h"
#include "world/windows/ui_world_map_nick_name.h"

struct ChatMessage;

// Functions that the heroes of towns and of fields share.

inline vector2 OnMap(const Vec3& point) {
  return {point.x, point.z};
}

inline vector2 OnMap(Vec2 pair) {
  return {pair.x, pair.y};
}

// Returns the pixel of a touch that has just begun, or `nullopt` if it is on a window or a button.
std::optional<Vec2> TouchOnScene();
// Returns true if the server's refusal of `refusedRequest` ends the warp that waits for `awaitedRequest`.
bool RefusalEndsWarp(int refusedRequest, int awaitedRequest);
// Asks the server to let the player's hero mount or dismount.
void AskToRide(bool ride);
// Opens the window of mounts. Called if the player presses the mount button without having a mount.
void OfferVehicles();
// Seconds for which a button is disabled after a tap. The button for resting in a town uses the mount
// button's time.
float AttackButtonCoolTime();
float VehicleButtonCoolTime();
// Returns true if the player's hero can't leave because he fights or is dead, and tells the player so.
bool BlockedByFight();
// Asks the server to let the hero mount, if he was riding in the last scene and may ride here.
void AskToRideOn(std::int32_t vehicleID);
// `key` is -1 while the hero has no speech bubble.
void ShowSpeechBubble(int& key, SceneObject& hero, Ref<SceneObject> plate, const ChatMessage& message);
void ReleaseSpeechBubble(int& key);
void ShowLevelUpOn(SceneObject& hero);

// Returns "" if the table doesn't have the id.
std::string NickTitleName(std::int32_t titleID);
// Returns the step of the camera's zoom, from 0 to 5. The height of the player's name plate depends on it,
// because the fixed camera always shows him at the same place.
int ZoomStep(float fieldOfView);

// Returns the texts of a hero's name plate, without his state.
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
