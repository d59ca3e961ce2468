/*
 * Gives each registered monster or NPC a name plate while it is near the hero. Registering just
 * stores a record with texts; UpdateShowState later decides by distance, and the Create methods
 * take an idle plate or make a new one. ReleaseNickName hides a plate and queues it for the next
 * unit of its kind. A record's nickObj tells whether it holds a plate, so it must be set and
 * cleared together with the plate. Call Initialize before the first update, since it finds the
 * plates' parent.
 */
#include "world/field/world_map_nick_name_manager.h"

#include "core/global_util.h"
#include "core/helpers/copy_of.h"
#include "core/helpers/queues.h"
#include "core/pools/pool_manager.h"
#include "core/settings/edition.h"
#include "engine/scene/assets.h"
#include "hud/ui_world_map_monster_nick_name.h"
#include "tables/rows/monster_tables.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/local_player.h"
#include "world/monsters/world_map_monster_controller.h"
#include "world/windows/ui_world_map.h"
#include "world/windows/ui_world_map_nick_name.h"

namespace {

constexpr float monsterPlateScale = 0.75f;

// Monsters need the derived record type: GetNickInfo and CreateNickName recognise them by a
// dynamic cast, not by `type` alone.
template <class Record = Common_NickName>
std::shared_ptr<Record> MakeRecord(E_NICKNAME_TYPE type, std::uint32_t objectID, Ref<SceneObject> target) {
  auto record = std::make_shared<Record>();
  record->nickNameType = type;
  record->objectID = objectID;
  record->nickNameTarget = target;
  return record;
}

void Show(SceneObject& plate, Ref<SceneObject> parent, const Vec3& place, float scale) {
  plate.SetParent(parent);
  plate.SetLocalPosition(place);
  plate.SetLocalScale(Vec3(scale));
  plate.SetActive(true);
}

// Places a new plate at its unit now. Otherwise it would appear in the middle of the screen for one frame.
template <class Tag>
void Follow(Tag& tag, Ref<SceneObject> unit, std::string_view anchor) {
  if (!unit) return;
  tag.SetTargetPos(unit->Find(anchor));
  tag.OnLateFrame();
}

} // namespace

void WorldMap_NickNameManager::Initialize() {
  if (UI_WorldMap::instance) nickParent = UI_WorldMap::instance->GetTranNickName();
}

void WorldMap_NickNameManager::Destroy() {
  // The map is emptied first. Releasing moves the shown plates into the queues, so the two loops
  // below reach them as well as the idle ones.
  for (const auto& [key, record] : std::exchange(objectNicks, {})) ReleaseNickName(*record);
  // Destroy the plates here: they are part of the HUD, which outlives the scene.
  while (const auto plate = TakeIdle(npcNickQueue)) plate->Destroy();
  while (const auto plate = TakeIdle(monsterNickQueue)) plate->Destroy();
}

std::shared_ptr<Common_Monster_NickName> WorldMap_NickNameManager::GetNickInfo(std::uint32_t objectID) const {
  // Gives null for an unknown id, and also for a record stored under MONSTER that isn't a
  // Common_Monster_NickName.
  const auto found = objectNicks.find({E_NICKNAME_TYPE::MONSTER, objectID});
  return found == objectNicks.end() ? nullptr
                                    : std::dynamic_pointer_cast<Common_Monster_NickName>(found->second);
}

void WorldMap_NickNameManager::RegisterNickInfo(std::shared_ptr<Common_NickName> nick) {
  // A second record for the same key is dropped with its texts, so a monster's changed name or
  // level needs UnRegisterNickInfo first.
  objectNicks.try_emplace({nick->nickNameType, nick->objectID}, nick);
}

void WorldMap_NickNameManager::RegisterMonsterNickInfo(std::uint32_t objectID, Ref<SceneObject> target,
                                                       const std::string& targetName, int levelGap,
                                                       const TableDataWorldMonster& info) {
  const auto record = MakeRecord<Common_Monster_NickName>(E_NICKNAME_TYPE::MONSTER, objectID, target);
  // With level 12 and the name Wolf, the text to colour is "LV12Wolf", or just "Wolf" if
  // IsKwEdition() is true.
  record->nickName = GlobalUtil::GetApplyColorName(
      levelGap, IsKwEdition() ? targetName : fmt::format("LV{}{}", info.level, targetName));
  record->monsterName = targetName;
  record->mainClass = info.monsterclass;
  record->subClass = info.monstersubclass;
  record->spriteName = info.element_sprite_name;
  record->tribe_text = info.tribe_text;
  RegisterNickInfo(record);
}

void WorldMap_NickNameManager::RegisterNPCInfo(std::uint32_t npcID, Ref<SceneObject> target,
                                               const std::string& targetName, const std::string& title) {
  const auto record = MakeRecord(E_NICKNAME_TYPE::NPC, npcID, target);
  record->nickName = targetName;
  record->title = title;
  RegisterNickInfo(record);
}

void WorldMap_NickNameManager::UnRegisterNickInfo(std::uint32_t objectID) {
  // Give the plate back before erasing: the record holds the handle by which the plate can be
  // hidden and reused.
  if (const auto record = GetNickInfo(objectID)) ReleaseNickName(*record);
  objectNicks.erase({E_NICKNAME_TYPE::MONSTER, objectID});
}

void WorldMap_NickNameManager::UpdateShowState() {
  const Vec3 hero = CommonMethod::GetLocalPlayerPosition();
  // Release the plates of distant units first, so that units which come near can use them.
  std::vector<std::shared_ptr<Common_NickName>> comers;
  for (const auto& [key, record] : objectNicks) {
    const auto unit = record->nickNameTarget;
    // At a distance of exactly 5 a plate stays; at 5.1 it goes. A unit that no longer exists loses
    // its plate too, but its record remains in the map.
    if (!unit || glm::distance(hero, unit->Position()) > nickNameShowDistance) {
      if (record->nickObj) ReleaseNickName(*record);
    } else if (!record->nickObj) {
      comers.push_back(record);
    }
  }
  // If no plate can be had, nickObj stays empty and the next update tries again.
  for (const auto& record : comers) CreateNickName(*record);
}

void WorldMap_NickNameManager::CreateNickName(Common_NickName& record) {
  if (record.nickNameType == E_NICKNAME_TYPE::NPC) CreateNPCNickName(record);
  if (const auto monster = dynamic_cast<Common_Monster_NickName*>(&record)) CreateMonsterNickName(*monster);
}

void WorldMap_NickNameManager::CreateMonsterNickName(Common_Monster_NickName& record) {
  auto plate = TakeIdle(monsterNickQueue);
  if (!plate && PoolManager::instance) plate = PoolManager::instance->Fetch(E_PoolObjectType::UI_NICKNAME);
  // Set before the health update below, because UpdateNickHP finds the plate through the record.
  record.nickObj = plate;
  if (!plate) return;
  Show(*plate, nickParent, Vec3(0), monsterPlateScale);
  const auto tag = plate->Get<UI_WorldMapMonsterNickName>();
  tag->SetInfo({record.nickName, record.mainClass, record.subClass, record.spriteName, record.tribe_text},
               true);
  Follow(*tag, record.nickNameTarget, "TargetMark");

  // UpdateNickHP drops values that arrive while a monster has no plate, so a new plate must fetch
  // the current health from the unit.
  const auto field = WorldMap_FieldManager::instance;
  const auto monster = field ? field->GetMonsterController(record.objectID) : nullptr;
  if (const auto data = monster ? monster->Object().Get<UnitData>() : nullptr)
    UpdateNickHP(record.objectID, data->hp, data->maxHp);
}

void WorldMap_NickNameManager::CreateNPCNickName(Common_NickName& record) {
  auto plate = TakeIdle(npcNickQueue);
  if (!plate) plate = CopyOf("Prefabs/OutGame/CommonLobby/NPCNickName");
  record.nickObj = plate;
  if (!plate) return;
  Show(*plate, nickParent, Vec3(1), 1);
  const auto tag = plate->Get<UI_WorldMapNickName>();
  if (!tag) return;
  tag->SetInfo(UI_WorldMapNickName::NpcInfo{.nick_name = record.nickName, .title = record.title});
  Follow(*tag, record.nickNameTarget, "NickName");
}

void WorldMap_NickNameManager::ReleaseNickName(Common_NickName& record) {
  if (!record.nickObj || record.nickNameType == E_NICKNAME_TYPE::PLAYER) return;
  record.nickObj->SetActive(false);
  (record.nickNameType == E_NICKNAME_TYPE::NPC ? npcNickQueue : monsterNickQueue).push_back(record.nickObj);
  // Without this the record and the queue would share the plate, and another unit could take it
  // while this record still counts as shown.
  record.nickObj = {};
}

void WorldMap_NickNameManager::UpdateNickHP(std::uint32_t objectID, int curHp, int maxHP) {
  const auto record = GetNickInfo(objectID);
  const auto tag = record && record->nickObj ? record->nickObj->Get<UI_WorldMapMonsterNickName>() : nullptr;
  // Full health, such as 500 of 500, goes to RecoveryHP; 320 of 500 goes to SetHp, whether health
  // rose or fell.
  if (tag) curHp == maxHP ? tag->RecoveryHP(curHp, maxHP) : tag->SetHp(curHp, maxHP);
}
