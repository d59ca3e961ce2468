/*
 * Keeps a town hero's name tag filled and in place, and handles the glow of enchanted gear, wings
 * and footsteps. The tag is a separate interface object held in nickNameLabel, and the setters
 * reach it through NameTag(), which gives null until CreateNameTag has made one. Name and guild
 * are also stored in the hero, so that other code can match on them. PlaceNameTag puts the tag
 * either at a fixed place on the screen or where the hero's anchor appears in the camera.
 */
#include "combat/heroes/player_parts.h"
#include "combat/units/unit_controller.h"
#include "core/effects/effect_manager.h"
#include "core/global_util.h"
#include "core/settings/game_option.h"
#include "engine/drawing/camera.h"
#include "hud/yielding_tag.h"
#include "player/items/enchant_looks.h"
#include "player/social/chat_records.h"
#include "player/social/guild_badge.h"
#include "player/social/guild_data.h"
#include "protocol/field/player_kill.h"
#include "protocol/hero/hero_load.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/kinds/hero_class.h"
#include "world/hero/world_hero.h"
#include "world/town/lobby_camera.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/travel/vehicle_manager.h"
#include "world/windows/ui_world_map.h"
#include "world/windows/ui_world_map_nick_name.h"

namespace {

// Heights of a hero's name tag on the screen, from 0 to 1. The fixed camera always shows the hero at the same
// place.
struct TagHeights {
  E_CHARACTER hero;
  // Indexed by the result of ZoomStep, which must therefore stay between 0 and 5. A LONG_SWARD
  // hero at a field of view of 30 uses index 1, which is 0.72.
  std::array<float, 6> cameraposY; // for a field of view of 20, 30 and so on
  float guildposy; // added to 0.55 in the guild's lobby
};
constexpr TagHeights tagHeights[] = {
    {E_CHARACTER::LONG_SWARD, {0.87f, 0.72f, 0.65f, 0.63f, 0.62f, 0.6f}, 0.05f},
    {E_CHARACTER::Macho, {0.91f, 0.73f, 0.68f, 0.64f, 0.62f, 0.61f}, 0.15f},
    {E_CHARACTER::BOW, {0.8f, 0.71f, 0.63f, 0.61f, 0.6f, 0.58f}, 0.05f},
    {E_CHARACTER::SORCERER, {0.78f, 0.7f, 0.62f, 0.6f, 0.59f, 0.58f}, 0},
};

// Returns the heights for the class, or the warrior's if the class has none.
const TagHeights& TagHeightsOf(std::int32_t characterID) {
  // The fallback is simply the first row, so LONG_SWARD has to stay on top if rows are added or
  // sorted.
  const auto found = std::ranges::find(tagHeights, static_cast<E_CHARACTER>(characterID), &TagHeights::hero);
  return found == std::end(tagHeights) ? tagHeights[0] : *found;
}

} // namespace

Ref<UI_WorldMapNickName> WorldMap_PC_LobbyController::NameTag() const {
  return nickNameLabel ? nickNameLabel->Get<UI_WorldMapNickName>() : nullptr;
}

Ref<InterfaceCamera> WorldMap_PC_LobbyController::GetCamera() const {
  return nickNameLabel ? InterfaceCamera::Of(*nickNameLabel) : nullptr;
}

void WorldMap_PC_LobbyController::CreateNameTag(const CSPACKET_LOBBY_HEROINFO& hero) {
  nickNameLabel =
      GlobalUtil::CreateNickName(UI_WorldMap::instance ? UI_WorldMap::instance->GetTranNickName() : nullptr);
  const auto tag = NameTag();
  if (!tag) return;
  YieldingTag::Assign(*nickNameLabel, Object());
  UI_WorldMapNickName::Info info = PlateOf(hero);
  info.state = hero.mode;
  tag->SetPKTime(info.pkTime);
  tag->SetInfo(info);
  tag->SetPKState(hero.pkState);
  tag->SetCastleInfo(guildGrade, guildOccupyCastleID);
}

// The caller must make sure that nickNameLabel exists, and nickNameT too unless the fixed place is
// used.
void WorldMap_PC_LobbyController::PlaceNameTag(const Camera& world, const InterfaceCamera& interface) {
  const bool isFree = GlobalUtil::GetUseFreeCamera();
  if (isLocalPlayer && !isFree)
    return nickNameLabel->SetPosition(interface.FromViewport(FixedNameTagPlace()));
  // Only the free camera adds the mount's height, for example 0.5 for a horse. Other players under
  // the fixed camera get the bare anchor.
  const Vec3 anchor = nickNameT->Position() + up * (isFree ? HeightOfVehicleName() : 0);
  nickNameLabel->SetPosition(interface.FromViewport(world.ToViewport(anchor)));
}

Vec3 WorldMap_PC_LobbyController::FixedNameTagPlace() {
  FindCamera();
  if (!myCamera || !GameOption::instance) return {0.5f, 0.65f, 4};
  const TagHeights& heights = TagHeightsOf(characterID);
  const int zoom = ZoomStep(GameOption::instance->GetCameraFOV());
  // x and y are fractions of the screen. A LONG_SWARD hero at zoom step 1 with the chat closed
  // gets {0.5, 0.72, 4}; an open chat moves him to x 0.67, and the guild's lobby uses 0.05 + 0.55
  // = 0.6 for y at any zoom.
  return {myCamera->IsOpenChat() ? 0.67f : 0.5f,
          isInGuildLobby ? heights.guildposy + 0.55f : heights.cameraposY[zoom], 4};
}

void WorldMap_PC_LobbyController::FindCamera() {
  // Searches only until a camera has been found, so this can be called for each placement.
  if (const auto camera = Camera::Main(); camera && !myCamera) myCamera = camera->Object().Get<Camera_Test>();
}

void WorldMap_PC_LobbyController::SetNickName(const std::string& name) {
  // The old name is lost here. WorldMapLobby::RenamePlayer therefore erases it from its index
  // before calling this.
  nickName = name;
  if (const auto tag = NameTag()) tag->SetNickName(name);
}

void WorldMap_PC_LobbyController::SetGuild(const GuildBadge& guild) {
  // Stored even without a tag: SetPkState needs the ID to recognise hostile guilds, and
  // WorldMapLobby::UpdateCastleTitle compares the name.
  guildID = guild.id;
  guildName = guild.name;
  if (const auto tag = NameTag()) tag->SetGuildInfo(guild.name, guild.mark);
}

void WorldMap_PC_LobbyController::SetNickTitle(std::int32_t titleID) {
  const auto tag = NameTag();
  if (!tag) return;
  tag->SetTitle(NickTitleName(titleID));
  tag->SetVipTitle(titleID);
}

void WorldMap_PC_LobbyController::SetTitleCastleInfo(int grade, int castleID) {
  // Changes the display only. The caller keeps guildGrade and guildOccupyCastleID up to date
  // itself.
  if (const auto tag = NameTag()) tag->SetCastleInfo(grade, castleID);
}

void WorldMap_PC_LobbyController::SetPkState(int state) {
  if (const auto tag = NameTag())
    tag->SetPKState(state == 0 && GuildData::IsHostileGuild(guildID) ? PKS_HOSTILE_GUILD : state);
}

void WorldMap_PC_LobbyController::SetSpeechBubble(const ChatMessage& message) {
  ShowSpeechBubble(speech_bubbleKey, Object(), nickNameLabel, message);
}

void WorldMap_PC_LobbyController::SetEnchantEff(int weaponLevel, int armorLevel) {
  // The effect is fetched once and kept, and later calls only change its glow. If there is no
  // effect manager yet, the next call tries again.
  if (const auto effects = EffectManager::instance; effects && !glow.EnChantNode)
    glow.EnChantNode = effects->Fetch(CommonMethod::GetEnchantType(characterID), false);
  // Unlike in a field, the armour only glows if the weapon does.
  if (glow.EnChantNode) glow.ShowGlow(characterID, weaponLevel, armorLevel, isLocalPlayer);
}

void WorldMap_PC_LobbyController::UpdateWing() {
  if (const auto parts = Object().Get<PlayerParts>()) parts->ChangeWingEffect(EffectType::NONE, true);
}

void WorldMap_PC_LobbyController::AniEvent_PlayFootStepSound() {
  if (!isLocalPlayer) return;
  // On foot the base class chooses the sound. A mount's sound depends on the ground type, so
  // nothing plays where no area is found underfoot.
  if (!isRide) return PC_LobbyController::AniEvent_PlayFootStepSound();
  const auto* area = AreaUnderfoot();
  if (const auto vehicles = GlobalUtil::GetVehicleManager(); area && vehicles)
    PlayStepSound(vehicles->GetStepSound(vehicleID, area->groundType));
}
