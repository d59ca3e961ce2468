/*
 * Controls how a field hero looks and sounds: his parts, glow, name plate, footsteps and warp.
 * TakePlate must hand over a plate before PlaceNickName can move it, since that method uses
 * ui_nickName unchecked. Many methods branch on isLocalPlayer, because the player's own hero has a
 * fixed plate, full loudness and sounds that others don't make here. The riding flag in pcState
 * links warps, mounts and the height of the plate.
 */
#include "combat/cameras/hero_camera.h"
#include "combat/heroes/player_parts.h"
#include "core/global_util.h"
#include "core/settings/present_region.h"
#include "core/sound/sound_manager.h"
#include "engine/drawing/camera.h"
#include "hud/yielding_tag.h"
#include "player/items/conversions.h"
#include "player/place/world_map_area.h"
#include "protocol/hero/hero_load.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/map_tables.h"
#include "ui/widgets/ui_utility.h"
#include "world/buffs/world_map_buff_state.h"
#include "world/hero/any_field_hero.h"
#include "world/hero/local_player.h"
#include "world/hero/world_hero.h"
#include "world/travel/vehicle_manager.h"

namespace {

// Heights of the player's name plate on the screen, for each step of the fixed camera's zoom.
using PlateHeights = std::array<float, 6>;
constexpr PlateHeights cameraWarriarY{0.73f, 0.68f, 0.62f, 0.60f, 0.59f, 0.58f};
constexpr PlateHeights cameraMachoY{0.91f, 0.73f, 0.68f, 0.64f, 0.62f, 0.61f};
constexpr PlateHeights cameraBowY{0.76f, 0.68f, 0.62f, 0.60f, 0.59f, 0.58f};
constexpr PlateHeights cameraSorcererY{0.73f, 0.67f, 0.60f, 0.59f, 0.58f, 0.57f};

Vec3 FixedPlatePlace(E_CHARACTER heroClass, const Camera& world) {
  const PlateHeights& cameraposY = heroClass == E_CHARACTER::Macho      ? cameraMachoY
                                   : heroClass == E_CHARACTER::BOW      ? cameraBowY
                                   : heroClass == E_CHARACTER::SORCERER ? cameraSorcererY
                                                                        : cameraWarriarY;
  const auto follower = HeroCamera::Current();
  // Open chat moves the plate right, from 0.5 to 0.67 of the screen's width. ZoomStep must return
  // 0 to 5, because the index into the six heights isn't checked.
  return {follower && follower->IsOpenChat() ? 0.67f : 0.5f, cameraposY[ZoomStep(world.fieldOfView)], 4};
}

} // namespace

void AnyFieldHero::Dress(const CSPACKET_HEROINFO& heroInfo) {
  const auto parts = Object().Get<PlayerParts>();
  if (!parts) return;
  parts->ChangeParts(
      E_CHARACTER{unitData->unitId},
      CommonMethod::GetCurrentCharEquipInfo(heroInfo.equip, heroInfo.costume, heroInfo.nCostumeShow));
}

void AnyFieldHero::SetJobStep(int jobStep) {
  // A step without job data changes nothing, so the old step and wing stay.
  if (!UnitData::GetJobInfo(unitData->unitId, jobStep)) return;
  unitData->SetJobStep(jobStep);
  UpdateWing();
}

void AnyFieldHero::SetEnchantEff(int weaponLevel, int armorLevel) {
  glow.ShowGlow(unitData->unitId, weaponLevel, armorLevel, isLocalPlayer);
}

void AnyFieldHero::Display_ChangeEquipFX(bool show) {
  SetShown(changeEquipFX, show);
}

void AnyFieldHero::TakePlate(const CSPACKET_HEROINFO& heroInfo, Ref<UI_WorldMapNickName> plate) {
  // A null plate is stored too, which turns SetNickNameActive and SetNickTitle into no-ops.
  nickCom = plate;
  if (!plate) return;
  ui_nickName = plate->Object();
  ui_nickName->SetActive(true);
  YieldingTag::Assign(*ui_nickName, Object());
  UI_WorldMapNickName::Info info = PlateOf(heroInfo);
  // The hero's own pkState replaces whatever state PlateOf filled in.
  info.state = pkState;
  plate->SetInfo(info);
  plate->SetPKMode(pkMode);
  plate->SetCastleInfo(heroInfo.grade_in_guild, static_cast<std::int32_t>(heroInfo.guildOccupyCastleID));
  plate->SetVisible(IsNicknameVisible());
}

void AnyFieldHero::PlaceNickName() const {
  const auto world = Camera::Main();
  const auto interface = InterfaceCamera::Of(*ui_nickName);
  if (!world || !interface) return;
  const bool isFree = GlobalUtil::GetUseFreeCamera();
  // The fixed camera keeps the local hero in one place on the screen, so a table gives his plate's
  // height. Other heroes, and the local one under a free camera, need their world position
  // projected, raised by the offset for a mount.
  const Vec3 seen = isLocalPlayer && !isFree
                        ? FixedPlatePlace(E_CHARACTER{unitData->unitId}, *world)
                        : world->ToViewport(nickNameUITransform->Position() + up * VehiclePlateOffset());
  // Viewport coordinates are the common ground of the two cameras: the world camera produces them
  // and the interface camera turns them back into a position.
  ui_nickName->SetPosition(interface->FromViewport(seen));
}

float AnyFieldHero::VehiclePlateOffset() const {
  const auto vehicles = IsRiding() ? GlobalUtil::GetVehicleManager() : nullptr;
  // Zero means no lift: on foot, without a manager, or on a mount of a group not named below.
  if (!vehicles) return 0;
  using enum VehicleType;
  const VehicleType group{vehicles->GetGroupID(vehicleID)};
  if (group == HORSE || group == KIRIN) return 0.5f;
  return group == WOLF || group == TIGER || group == FOX ? 0.4f : 0;
}

void AnyFieldHero::SetNickNameActive(bool show) {
  if (nickCom) nickCom->SetVisible(show);
}

void AnyFieldHero::SetNickTitle(std::int32_t titleID) {
  if (!nickCom) return;
  nickCom->SetTitle(NickTitleName(titleID));
  nickCom->SetVipTitle(titleID);
}

bool AnyFieldHero::IsNicknameVisible() const {
  if (isLocalPlayer) return true;
  const auto* map =
      WorldMap_Area::GetFieldTableDataBaseMap(PresentRegion(), CommonMethod::GetLocalPlayerPosition());
  // The map is looked up at the local player's position, not at this hero's, so all other heroes'
  // names show or hide together. Without a map row they stay visible.
  return !map || map->hideCharName != 1;
}

float AnyFieldHero::Loudness() const {
  return isLocalPlayer ? 1 : CommonMethod::LoudnessOfOthers(Object().Position());
}

std::string AnyFieldHero::GetStepSound() {
  const auto* area = WorldMap_Area::GetFieldAreaInfo(PresentRegion(), Object().Position());
  if (!area) return {};
  // On foot, one of the area's step sounds is picked at random; a mount's sound depends on its own
  // ID and the ground type.
  if (!IsRiding()) return area->stepSound[Random(0, static_cast<int>(area->stepSound.size()))];
  const auto vehicles = GlobalUtil::GetVehicleManager();
  return vehicles ? vehicles->GetStepSound(vehicleID, area->groundType) : "";
}

void AnyFieldHero::PlayFootStepSound() {
  if (isLocalPlayer) PlayerUnitController2::PlayFootStepSound();
}

void AnyFieldHero::AniEventLocalPlayerSound(std::string_view soundName) {
  if (isLocalPlayer) SoundManager::Play(soundName);
}

void AnyFieldHero::SetWarpEffectState(bool isWarpEffect) {
  // Read this first: ReleaseVehicle clears the flag that IsRiding depends on, and the answer is
  // needed again below.
  const bool riding = IsRiding();
  if (isWarpEffect) {
    FetchEffect(EffectType::WARP_IN, Object().Position(), noRotation, true);
    if (const auto parts = Object().Get<PlayerParts>()) parts->RemoveWingEffect();
    if (riding) ReleaseVehicle();
    pcState->IsRide = riding; // remember that the hero was riding: he gets his mount back afterwards
    if (isLocalPlayer) SoundManager::Play(SoundDefine::FX::WAYPOINT_WARP);
  } else {
    UpdateWing();
    // The flag kept at the start of the warp brings the mount back here; a hero who came on foot
    // skips this.
    if (riding) SetVehicle(true);
  }
  SetEnabledSkinnedMeshRenderers(!isWarpEffect);
  // The end of a warp doesn't force the plate on: a map that hides names still hides it.
  SetShown(ui_nickName, !isWarpEffect && IsNicknameVisible());
  // The start of a warp turns the effect off without asking. The end turns it on again only if the
  // buff is still running.
  if (isWarpEffect || buffState->CheckTarlismanBuff()) buffState->SetTarlismanEffect(!isWarpEffect);
}

void AnyFieldHero::SetSpeechBubble(const ChatMessage& message) {
  ShowSpeechBubble(speech_bubbleKey, Object(), ui_nickName, message);
}

void AnyFieldHero::LevelUp() {
  ShowLevelUpOn(Object());
}
