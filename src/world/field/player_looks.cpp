// Which heroes are in a field, and how they look.
#include "combat/heroes/player_parts.h"
#include "world/field/world_map_player_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/maps/icon_info.h"

// Finds heroes by object id or nick and passes changes of their looks on to them. An unknown hero
// gives null, 0 or a zero position, and changes for him are skipped. Enchantments and vehicles are
// also written to the hero's record, before the controller is looked up, so they are kept even
// while no controller exists for the id.
WorldMap_PlayerManager::Player WorldMap_PlayerManager::GetPlayerController(std::uint32_t id) const {
  const auto found = playersById.find(id);
  return found == playersById.end() ? nullptr : found->second;
}

Ref<SceneObject> WorldMap_PlayerManager::GetPlayerTransform(std::uint32_t id) const {
  const Player player = GetPlayerController(id);
  return player ? Ref(player->Object()) : nullptr;
}

// A zero position can also be a real place, so callers who must tell the two apart should ask for
// the controller first.
Vec3 WorldMap_PlayerManager::GetPlayerPosition(std::uint32_t id) const {
  const Player player = GetPlayerController(id);
  return player ? player->Object().Position() : Vec3(0);
}

// 0 means that nobody has this nick; SetSpeechBubble relies on that.
std::uint32_t WorldMap_PlayerManager::GetPlayerObjectId(const std::string& nick) const {
  const auto found = playerNicks.find(nick);
  return found == playerNicks.end() ? 0 : found->second;
}

void WorldMap_PlayerManager::GetPlayerPos_Other(std::vector<IconInfo>& iconList) const {
  for (const auto& [id, player] : playersById) {
    if (player && !CheckLocalPlayer(id))
      ListIcon(iconList, eICON_TYPE::PLAYER_OTHER, id, player->Object().Position());
  }
}

void WorldMap_PlayerManager::PlayerPartsChange(std::uint32_t id, std::span<const std::uint32_t> equips) {
  const Player player = GetPlayerController(id);
  const auto parts = player ? player->Object().Get<PlayerParts>() : nullptr;
  if (!parts) return;
  // Comes before the demon parts, which would otherwise be covered by the new equipment.
  parts->ChangeParts(equips);
  if (player->isDemonForm) parts->ChangeDemonParts(); // until the form ends
}

void WorldMap_PlayerManager::ShapeffectChange(std::uint32_t id, int weapon, int armor) {
  if (CSPACKET_HEROINFO* record = RecordOf(id)) {
    // The record holds a level in one byte, so it must lie between 0 and 255. The controller gets
    // the full int.
    record->EnchantEffectLevel = static_cast<std::uint8_t>(weapon);
    record->ArmorEnchantEffectLevel = static_cast<std::uint8_t>(armor);
  }
  if (const Player player = GetPlayerController(id)) player->SetEnchantEff(weapon, armor);
}

void WorldMap_PlayerManager::UpdatePlayersWing() {
  for (const auto& [id, player] : playersById) {
    if (player) player->UpdateWing();
  }
}

void WorldMap_PlayerManager::SetVehicle(std::uint32_t id, std::int32_t vehicleID) {
  if (CSPACKET_HEROINFO* record = RecordOf(id)) {
    record->vehicleID = vehicleID;
    record->vehicleOn = 1;
  }
  const Player player = GetPlayerController(id);
  if (!player) return;
  // The id is set before the vehicle is switched on, so that SetVehicle already finds the right
  // one.
  player->SetVehicleID(vehicleID);
  player->SetVehicle(true);
}

// Clears only the flag; the record keeps the vehicle's id.
void WorldMap_PlayerManager::ReleaseVehicle(std::uint32_t id) {
  if (CSPACKET_HEROINFO* record = RecordOf(id)) record->vehicleOn = 0;
  if (const Player player = GetPlayerController(id)) player->ReleaseVehicle();
}

void WorldMap_PlayerManager::ShowPlayerVictoryAction() {
  for (const auto& [id, player] : playersById) {
    // Dead heroes don't join in, and an entry may hold a null controller.
    if (player && !player->IsDie) player->ShowVictoryAction();
  }
}
