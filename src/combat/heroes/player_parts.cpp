/*
 * Dresses a hero in head, armour, cloak and weapon models and gives him wings. The ChangeParts
 * overloads build on one another: worn items become item ids, ids become the prefab paths and
 * materials in partInfos, and the last overload makes the models from these. Wings are fetched
 * from EffectManager and released to it before a rebuild. ChangeDemonParts changes the models but
 * not partInfos, so ChangeParts() without arguments brings the normal look back.
 */
#include "combat/heroes/player_parts.h"

#include "combat/heroes/online_hero.h"
#include "combat/units/unit_controller.h"
#include "combat/units/unit_data.h"
#include "core/effects/effect_manager.h"
#include "core/helpers/game_objects.h"
#include "core/pools/actor_parts_pool.h"
#include "core/settings/game_option.h"
#include "engine/animation/mesh_model.h"
#include "engine/scene/assets.h"
#include "player/items/base_items.h"
#include "tables/rows/item_tables.h"
#include "tables/table_manager.h"

COMPONENT(PlayerParts);

namespace {

constexpr std::array allParts{PartType::Head, PartType::Armor, PartType::Cloak, PartType::Weapon};
constexpr std::string_view wingNode = "root_bone/Bip001/Bip001 Pelvis/Bip001 Spine/WingTransform";

// The names are indexed by the value of PartType, so their order must follow that enum.
const std::map<E_CHARACTER, std::array<std::string_view, PlayerParts::partCount>> basicPrefabNames{
    {E_CHARACTER::LONG_SWARD,
     {"Warrior_Head_000", "Warrior_Armor_000", "Warrior_Cloak_000", "Warrior_Weapon_000"}},
    {E_CHARACTER::BOW, {"Archer_Head_000", "Archer_Armor_000", "Archer_Cloak_000", "Archer_Weapon_000"}},
    {E_CHARACTER::Macho, {"Macho_Head_000", "Macho_Armor_000", "Macho_Cloak_000", "Macho_Weapon_000"}},
    {E_CHARACTER::SORCERER,
     {"Sorcerer_Head_001", "Sorcerer_Armor_001", "Sorcerer_Cloak_001", "Sorcerer_Weapon_001"}},
};

SceneObject& ChildNamed(SceneObject& parent, std::string_view name) {
  const auto child = parent.Find(name);
  return child ? *child : CommonMethod::CreateGameObject(std::string(name), parent);
}

// A hero without an OnlineHero component doesn't count as another player, so he keeps his wings
// under the setting `own`.
bool IsOtherPlayer(const SceneObject& hero) {
  const auto* online = OnlineHero::Of(hero);
  return online && !online->isLocalPlayer;
}

bool IsWingWanted(const SceneObject& hero) {
  enum { none, own, all };
  // Without game options, all wings are shown.
  const int wanted = GameOption::instance ? GameOption::instance->visibleWing : all;
  return wanted != none && !(wanted == own && IsOtherPlayer(hero));
}

} // namespace

void PlayerParts::Describe(Kind<PlayerParts>& kind) {
  kind.Member("characterType", &PlayerParts::characterType);
}

void PlayerParts::ChangeParts(E_CHARACTER type, std::span<const std::uint32_t> itemIDs) {
  characterType = type;
  for (const PartType part : allParts) {
    const auto index = static_cast<std::size_t>(part);
    // Ids are indexed by part, and a missing one counts as 0. With two ids, the parts with the
    // indices 2 and 3 get their default models.
    const auto id = static_cast<std::int32_t>(index < itemIDs.size() ? itemIDs[index] : 0);
    const auto* item = id != 0 ? TableManager::instance->tableBaseItemInfo.GetData(id) : nullptr;
    // An item without a prefab gets the default model too. The text "0" in the table means that
    // there is no special material.
    partInfos[part] = {item && !item->prefabname.empty() ? item->prefabname : DefaultPath(part),
                       item && item->item_material != "0" ? item->item_material : ""};
  }
  ChangeParts();
}

void PlayerParts::ChangeParts(E_CHARACTER type,
                              const std::vector<std::shared_ptr<BaseEquipItem>>& baseEquipItems) {
  std::array<std::uint32_t, partCount> ids{};
  for (std::size_t part = 0; part < partCount; ++part) {
    // The first item of the matching type wins, and null entries are skipped. A part without an
    // item keeps the id 0 and so gets its default model.
    const auto worn = std::ranges::find_if(
        baseEquipItems, [&](const auto& item) { return item && std::cmp_equal(item->EquipType, part); });
    if (worn != baseEquipItems.end()) ids[part] = static_cast<std::uint32_t>((*worn)->ItemID);
  }
  ChangeParts(type, ids);
}

void PlayerParts::ChangeParts() {
  // The old wings must go before CreateWingEffect adds new ones, or the hero would wear both. The
  // unit's list of renderers is refreshed after the models have changed.
  RemoveWingEffect();
  for (const auto& [part, info] : partInfos) MakePartGameObject(part, info);
  ValidateParts();
  CreateWingEffect();
}

void PlayerParts::ChangeDemonParts() {
  RemoveWingEffect();
  // The wings are gone by now even for a class without basic models, which keeps its present
  // parts.
  if (!basicPrefabNames.contains(characterType)) return;
  for (const PartType part : allParts) MakePartGameObject(part, {DefaultPath(part) + "_Demonform", ""});
  ValidateParts();
}

std::string PlayerParts::DefaultPath(PartType part) const {
  const auto names = basicPrefabNames.find(characterType);
  if (names == basicPrefabNames.end()) return {};
  return fmt::format("Model/Item/Parts/{}/{}", NameOf(part), names->second[static_cast<std::size_t>(part)]);
}

// Shows the part. If there is no template, the hero keeps his present part.
void PlayerParts::MakePartGameObject(PartType part, const PartInfo& info) {
  if (info.prefabPath.empty()) return;
  using Quillmark::ActorPartsPool;
  if (!ActorPartsPool::instance) NewObject("ActorPartsPool").Add<ActorPartsPool>();
  const auto lent = ActorPartsPool::instance->Spawn(info.prefabPath);
  if (!lent) return;

  if (const auto pattern = lent->Object().GetBelow<MeshModel>()) {
    SceneObject& node = ChildNamed(ChildNamed(Object(), "ActorParts"), NameOf(part));
    // The layer is set when the node gets its first model. Later changes of the part reuse both
    // node and model.
    if (!node.Get<MeshModel>()) node.layer = LayerNamed("Player");
    auto& model = node.GetOrAdd<MeshModel>();
    // The part is bound to the hero's own bones, so that it follows his animation.
    model.skeleton = Object().Find("root_bone");
    model.DressAs(*pattern);
    if (!info.materialName.empty()) model.Dye(info.materialName);
  }
  // Reached with or without a model in the template, so a part that Spawn has lent gets this call
  // either way.
  lent->Used();
}

void PlayerParts::ValidateParts() {
  if (const auto unit = Object().Get<UnitController>()) unit->SetSkinnedMeshRenderers();
}

void PlayerParts::ChangeWingEffect(EffectType effectType, bool refreshParts) {
  wingEffectType = effectType;
  // Without a refresh, the new type is just stored and shows at the next ChangeParts.
  if (refreshParts) ChangeParts();
}

void PlayerParts::RemoveWingEffect() {
  const auto node = Object().Find(wingNode);
  if (!node) return;
  node->SetActive(false);
  for (const auto& wing : node->Children()) {
    // The name tells which effect type to release the wing as. Children whose names aren't effect
    // types stay where they are.
    const auto type = ValueOf<EffectType>(wing->name);
    if (!type || !EffectManager::instance) continue;
    wing->SetParent(EffectManager::instance->Object());
    EffectManager::instance->Release(*type, wing);
  }
}

EffectType PlayerParts::WingType() const {
  // A type set by ChangeWingEffect wins over the one from the job step. Without unit data, the
  // step counts as 0.
  if (wingEffectType != EffectType::NONE) return wingEffectType;
  const auto unit = Object().Get<UnitData>();
  return WingOfJobStep(unit ? unit->jobStep : 0);
}

void PlayerParts::CreateWingEffect() {
  const EffectType type = WingType();
  const auto node = Object().Find(wingNode);
  if (type == EffectType::NONE || !node) return;
  // Unwanted wings are hidden through their node but still fetched and attached. This also shows
  // the node again after RemoveWingEffect has hidden it.
  node->SetActive(IsWingWanted(Object()));
  const auto wing = EffectManager::instance ? EffectManager::instance->Fetch(type, false) : nullptr;
  if (!wing) return;
  wing->SetActive(true);
  wing->SetParent(node);
  // RemoveWingEffect reads the type back from this name, so a wing with another name wouldn't be
  // released.
  wing->name = NameOf(type);
  // The reset must follow SetParent so that the wing sits exactly at its new node.
  CommonMethod::ResetTransfrom(*wing);
}
