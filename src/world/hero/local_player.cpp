/*
 * Answers questions about the player's hero for code that does not know whether he is in a field
 * or a town. It also connects two hooks, for the cool times of his skills and for the wings of
 * players, to the objects of the present scene.
 */
#include "world/hero/local_player.h"

#include "core/effects/effect_type.h"
#include "core/settings/game_option.h"
#include "engine/scene/object.h"
#include "hud/ui_buttons.h"
#include "player/account/user_info.h"
#include "ui/hub/hub_hooks.h"
#include "world/field/world_map_field_manager.h"
#include "world/field/world_map_player_manager.h"
#include "world/hero/common_hero.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/town/world_map_lobby.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/travel/vehicle_manager.h"

namespace {

const DefineHook coolTimes(RestartCoolTimesOfSkills, [] {
  const auto hero = FieldHero();
  if (!hero) return;
  using enum E_BUTTONS;
  for (const E_BUTTONS button : {SKILL1, SKILL2, SKILL3, SKILL4, SKILL5}) hero->RemainRestartCoolTime(button);
});

const DefineHook wings(CommonMethod::UpdatePlayersWing, [] {
  // The field comes first. The town is asked only if there is no field manager at all.
  if (const auto field = WorldMap_FieldManager::instance) {
    if (const auto players = field->GetPlayerManager()) players->UpdatePlayersWing();
  } else if (WorldMapLobby::instance) {
    WorldMapLobby::instance->UpdatePlayersWing();
  }
});

} // namespace

Vec3 CommonMethod::GetLocalPlayerPosition() {
  const auto* hero = WorldHero();
  return hero ? hero->Figure().Position() : Vec3(0);
}

float CommonMethod::LoudnessOfOthers(const Vec3& place) {
  constexpr float beside = 0.6f, silentFrom = 25; // metres
  // Falls evenly with the distance: 0.6 beside the hero, 0.36 at 10 metres, 0 from 25 metres on.
  // Without the maximum, farther units would get a negative loudness.
  return beside * std::max(1 - glm::distance(place, GetLocalPlayerPosition()) / silentFrom, 0.0f);
}

bool CommonMethod::GetLocalPlayerBattleState() {
  const auto hero = FieldHero();
  return hero && hero->IsBattleState;
}

VehicleInfo CommonMethod::GetVehicleInfo(std::int32_t id) {
  // A scene without vehicles gives an empty record, so callers need no check of their own.
  const auto vehicles = VehicleManager::OfScene();
  return vehicles ? vehicles->GetVehicleInfo(id) : VehicleInfo();
}
