/*
 * Puts a dressed hero or a vehicle before a camera and lights that are looked up once in the
 * layout. Opening a hero records the type of view, switches on its group and the light of the
 * class, replaces the figure, and then changes its equipment and adds glows. Later calls find
 * their objects through the recorded type, so closing resets it last. Glows are borrowed from the
 * effect pool and go back when the figure is removed.
 */
#include "gear/hero/character_view_manager.h"

#include "combat/heroes/class_names.h"
#include "combat/heroes/enchant_glow.h"
#include "combat/heroes/hero_figure.h"
#include "combat/heroes/player_parts.h"
#include "combat/team/character_manager.h"
#include "core/effects/effect_manager.h"
#include "core/helpers/game_objects.h"
#include "core/helpers/log_mgr.h"
#include "core/settings/game_option.h"
#include "core/sound/sound_manager.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/visual.h"
#include "engine/scene/assets.h"
#include "gear/hero/character_view.h"
#include "player/account/user_info.h"
#include "player/account/vehicle_info.h"
#include "player/items/base_items.h"
#include "player/items/enchant_looks.h"
#include "tables/rows/kinds/item_kinds.h"
#include "ui/widgets/ui_character_rotate.h"

COMPONENT(CharacterViewManager);
COMPONENT(PC_SelectCharacterEvent);

namespace {

// Applies only to the overload that reads the levels from items: there a weapon of level 9 stays
// plain and one of level 10 glows. The overload that takes plain levels passes them on without
// this check.
constexpr int leastGlowingLevel = 10;

bool FailLink(std::string_view what) {
  LogMgr::LogError(LogEnum::Default, "CharacterViewManager - InitObjectLink - Group_UserInfo{} Fail", what);
  return false;
}

// Finds one object per class, named by prefix and class name, and files it under the number of the
// class. A single missing object makes the whole link fail.
bool LinkByClass(const SceneObject& group, std::string_view folder, std::string_view prefix,
                 std::map<std::int32_t, Ref<SceneObject>>& links) {
  for (const auto& [heroClass, name] : classNames) {
    const auto found = group.Find(fmt::format("{}/{}_{}", folder, prefix, name));
    if (!found) return FailLink(fmt::format(" - Model_Parent/{}_{}", prefix, name));
    links[static_cast<std::int32_t>(heroClass)] = found;
  }
  return true;
}

} // namespace

void CharacterViewManager::OnCreate() {
  // A second manager takes over only if the object of the first is already leaving the scene.
  if (!instance || instance->Object().Leaving()) instance = *this;
  if (SetUpOnce()) viewData[CharacterViewType::UserInfo].obj_group->SetActive(false);
}

// Collects everything in a local view and stores it only when complete. If an object is missing,
// viewData gets no entry, so OpenView returns null and ShowHero gives up before it touches a
// half-linked view.
bool CharacterViewManager::SetUpOnce() {
  ViewData view;
  view.obj_group = Object().Find("Frame/Group_UserInfo");
  if (!view.obj_group) return FailLink("");
  const auto eye = view.obj_group->Find("CharacterCamera");
  view.camera = eye ? eye->Get<Camera>() : nullptr;
  if (!view.camera) return FailLink(" - CharacterCamera");
  if (!LinkByClass(*view.obj_group, "Model_Parent", "Model", view.modelParents)) return false;
  if (!LinkByClass(*view.obj_group, "Model_Light", "Light", view.characterLights)) return false;
  viewData[CharacterViewType::UserInfo] = std::move(view);
  return true;
}

CharacterViewManager::ViewData* CharacterViewManager::OpenView() {
  const auto found = viewData.find(cur_view_type);
  return found != viewData.end() ? &found->second : nullptr;
}

void CharacterViewManager::OpenCharacterView(CharacterViewType type, std::int32_t characterId,
                                             std::span<const std::uint32_t> itemIds, int enchantLevel,
                                             int armorEnchantLevel) {
  if (!ShowHero(type, characterId)) return;
  curCharModel->Get<PlayerParts>()->ChangeParts(E_CHARACTER{characterId}, itemIds);
  LetWeaponGlow(enchantLevel);
  LetArmorGlow(armorEnchantLevel);
  ActiveCharacterRotate();
}

void CharacterViewManager::OpenCharacterView(CharacterViewType type, std::int32_t characterId,
                                             const std::vector<std::shared_ptr<BaseEquipItem>>* info) {
  // Without a list, the figure is already complete here, in its template's equipment.
  if (!ShowHero(type, characterId) || !info) return;
  curCharModel->Get<PlayerParts>()->ChangeParts(E_CHARACTER{characterId}, *info);
  const auto weapon = CharacterManager::GetEquipmentInfo(*info, static_cast<int>(ItemKind::WEAPON));
  if (weapon && weapon->enchant_level >= leastGlowingLevel) LetWeaponGlow(weapon->enchant_level);
  const auto armor = CharacterManager::GetEquipmentInfo(*info, static_cast<int>(ItemKind::ARMOR));
  if (armor && armor->enchant_level >= leastGlowingLevel) LetArmorGlow(armor->enchant_level);
}

// Records class and type before anything can fail, so that CloseCharacterView can still tidy up
// the view if no figure was made.
bool CharacterViewManager::ShowHero(CharacterViewType type, std::int32_t heroClass) {
  char_id = heroClass;
  cur_view_type = type;
  ViewData* view = OpenView();
  if (!view) return false;
  // Going from one hero to the next without closing keeps the same light; CloseCharacterView ends
  // it.
  if (!light) light.emplace();
  SetEnableCharacterView(true);
  SetCharacterLight(type, heroClass);
  if (heroClass < 1) return false;

  RemoveModel();
  const auto figure = CreateCharacter_View(heroClass, true);
  if (!figure) return false;
  SetModel(figure, view->modelParents[heroClass]);
  const auto root = figure->Find("root_bone");
  if (const auto mesh = root ? root->Get<Model>() : nullptr) mesh->SetEnabled(false);
  return figure->Get<PlayerParts>() != nullptr;
}

void CharacterViewManager::SetModel(Ref<SceneObject> model, Ref<SceneObject> parent) {
  model->SetParent(parent);
  CommonMethod::ResetTransfrom(*model);
  // The half turn comes after the reset, so the reset can't undo it.
  model->SetLocalEuler({0, 180, 0});
  curCharModel = model;
}

void CharacterViewManager::RemoveModel() {
  // The exchange empties the list first, so a second call has nothing to release. The glows belong
  // to the pool, not to the figure, and are returned before the figure is destroyed.
  for (const auto& [type, glow] : std::exchange(glows, {})) {
    if (EffectManager::instance) EffectManager::instance->Release(type, glow);
  }
  const auto model = std::exchange(curCharModel, nullptr);
  if (!model) return;
  if (const auto parts = model->Get<PlayerParts>()) parts->RemoveWingEffect();
  model->Destroy();
}

Ref<SceneObject> CharacterViewManager::FetchGlow(EffectType type) {
  if (!EffectManager::instance) return {};
  // Each borrowed glow is noted here, because RemoveModel returns only what is in this list.
  return glows.emplace_back(type, EffectManager::instance->Fetch(type, false)).second;
}

void CharacterViewManager::LetWeaponGlow(int level) {
  // The weapon's effect depends on char_id, which ShowHero has set by now. The armor's effect is
  // the same for every class.
  SetEnchantEff(curCharModel->Find(EnchantGlow::weaponBone), FetchGlow(CommonMethod::GetEnchantType(char_id)),
                level);
}

void CharacterViewManager::LetArmorGlow(int level) {
  SetArmorEnchantEff(curCharModel->Find("root_bone"), FetchGlow(EffectType::FX_ARMOR_ENCHANT), level, true);
}

// Goes through the lights of all views, so that switching one on puts out the others.
// CloseCharacterView passes 0, which stands for no hero, to put them all out. A type without an
// entry leaves the lights as they are.
void CharacterViewManager::SetCharacterLight(CharacterViewType viewType, std::int32_t charId) {
  if (!viewData.contains(viewType)) return;
  for (const auto& [type, view] : viewData) {
    for (const auto& [heroClass, light] : view.characterLights)
      light->SetActive(type == viewType && heroClass == charId);
  }
}

void CharacterViewManager::OpenVehicleVeiw(const VehicleInfo& info) {
  char_id = info.id;
  cur_view_type = CharacterViewType::VehicleInfo;
  if (!light) light.emplace();
  // SetUpOnce makes an entry for UserInfo only, so SetEnableCharacterView would find no view for a
  // vehicle. The group is therefore switched on by its path.
  Object().Find("Frame/Group_UserInfo")->SetActive(true);
  // An empty name quietly shows no vehicle, while a name that can't be loaded is logged. The light
  // is set in both cases.
  if (const auto pattern = info.prefabName.empty() ? nullptr : LoadTemplate(info.prefabName)) {
    SetModel(pattern->Copy(), Object().Find("Frame/Group_UserInfo/Model_Parent"));
  } else if (!info.prefabName.empty()) {
    LogWarning("Fail Prefab Load. {}", info.prefabName);
  }
  // Vehicles have no lights of their own and borrow the one of this class.
  SetCharacterLight(CharacterViewType::UserInfo, static_cast<std::int32_t>(E_CHARACTER::LONG_SWARD));
}

void CharacterViewManager::CloseCharacterView() {
  if (cur_view_type == CharacterViewType::None) return;
  light.reset();
  RemoveModel();
  SetCharacterLight(cur_view_type, 0);
  SetEnableCharacterView(false);
  // Reset only now, since the calls above still need the type to find the lights and the group.
  char_id = 0;
  cur_view_type = CharacterViewType::None;
}

void CharacterViewManager::SetEnableCharacterView(bool isEnable) {
  const ViewData* view = OpenView();
  if (!view) return;
  view->obj_group->SetActive(isEnable);
  // Read again at each opening, so a changed option takes effect the next time the view is shown.
  if (isEnable && GameOption::instance) view->camera->highRange = GameOption::instance->isHDR;
}

void CharacterViewManager::ActiveCharacterRotate() {
  const auto turning = curCharModel ? curCharModel->Get<UI_CharacterRotate>() : nullptr;
  if (!turning) return;
  // Kept for SetIsZoom, which does nothing until the open view has this component.
  if (ViewData* view = OpenView()) view->RotateCom = turning;
  turning->ActiveRotate();
}

// Hands a press that landed elsewhere in a window to the figure. Without a manager or a figure,
// nothing happens.
void CharacterViewManager::LetFingerTurn() {
  const auto figure = instance ? instance->curCharModel : nullptr;
  if (const auto turning = figure ? figure->Get<UI_CharacterRotate>() : nullptr) turning->OnPointerDown();
}

void CharacterViewManager::SetIsZoom() {
  const ViewData* view = OpenView();
  if (view && view->RotateCom) view->RotateCom->CharacterZoomInit(view->camera);
}

void PC_SelectCharacterEvent::Describe(Kind<PC_SelectCharacterEvent>& kind) {
  kind.Operation("AniEventPlaySound", &PC_SelectCharacterEvent::AniEventPlaySound);
}

void PC_SelectCharacterEvent::AniEventPlaySound(std::string_view soundName) {
  SoundManager::Play(soundName);
}
