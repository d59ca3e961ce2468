/*
 * Runs the course of a guild-war battle in its stage. One event reports the spawn points to the
 * mode, while the others sort their markers by index when they are created and later place the
 * units. Deaths come back through CheckFinishEvent, where the spawn event counts down to the next
 * stage and stops the soldiers of a fallen tower. The defending hero is found through the stored
 * enemy data and enters with whichever event owns his marker. The stage area holds its event back
 * until the living heroes have arrived.
 */
#include "stage/guild_war/guild_war_events.h"

#include "combat/monsters/monster_state_manager.h"
#include "combat/monsters/spawn_manager.h"
#include "combat/team/character_manager.h"
#include "combat/units/unit_data.h"
#include "core/helpers/log_mgr.h"
#include "engine/physics/collider.h"
#include "hud/in_game_events.h"
#include "player/account/user_info.h"
#include "protocol/guild/guild_war_records.h"
#include "stage/guild_war/defender_tag.h"
#include "stage/guild_war/guild_war_attack.h"
#include "stage/guild_war/in_game_guild_war.h"
#include "stage/guild_war/ui_guild_war_data.h"
#include "stage/run/spawn_markers.h"
#include "stage/run/stage_manager.h"
#include "tables/rows/monster_tables.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"

COMPONENT(Event_GuildWar);
COMPONENT(Event_GuildWar_Spawn);
COMPONENT(Event_GuildWar_Boss);
COMPONENT(GuildWarStageArea);

namespace {

using GW_MON_TYPE = InGameGuildWar::GW_MON_TYPE;

// Dividing a soldier's index by the first number gives his tower: 302 / 100 = 3. The remainder by
// the second gives a guardian's slot: 10002 % 10000 = 2.
constexpr std::int32_t soldiersOfTower = 100, guardianBase = 10000;
constexpr float defaultRespawnSeconds = 3;

const TableDataStageMonsters* RowOf(const Spawn_Info& marker) {
  return TableManager::instance->tableDataStageMonsters.GetData(marker.monsterIndex);
}

bool IsSoldier(const Spawn_Info& marker) {
  // Towers lie below this range and guardians with a slot of 1 or more lie above it.
  return marker.monsterIndex >= soldiersOfTower && marker.monsterIndex <= guardianBase;
}

bool IsHeroSlot(std::int32_t slot) {
  const auto& enemy = UserInfo::instance().attack_guild_war_enemy;
  // The slot is checked with contains() first, because at() throws if the key is missing.
  return enemy && enemy->Guardians.contains(slot) && enemy->Guardians.at(slot) == UI_GuildWarData::PlayerID;
}

// Returns `nullopt` if nothing will appear at the marker.
std::optional<GW_MON_TYPE> CategoryOf(const Spawn_Info& marker, GW_MON_TYPE previous) {
  const auto isNamed = [&](std::string_view word) {
    return marker.Object().name.find(word) != std::string::npos;
  };
  // A marker without a table row stays empty unless it belongs to the defending hero, who doesn't
  // come from the monster table. For index 10002, slot 2 must hold the player's id.
  if (!RowOf(marker)) {
    if (isNamed("Boss") && IsHeroSlot(marker.monsterIndex % guardianBase)) return GW_MON_TYPE::player;
    return std::nullopt;
  }
  if (isNamed("Monster")) return GW_MON_TYPE::monster;
  if (isNamed("Tower")) return GW_MON_TYPE::tower;
  // A marker whose name has none of the words counts like the one before it.
  return isNamed("Boss") ? GW_MON_TYPE::boss : previous;
}

Ref<Spawn_Info> HeroMarkerAmong(const SpawnMarkers& markers) {
  const auto& enemy = UserInfo::instance().attack_guild_war_enemy;
  if (!enemy || !enemy->Character) return {};
  for (const auto& [slot, guardian] : enemy->Guardians) {
    if (guardian != UI_GuildWarData::PlayerID) continue;
    const auto marker =
        std::ranges::find(markers, guardianBase + slot, [](const auto& info) { return info->monsterIndex; });
    // Slot 3 needs the marker 10003. If it isn't among these markers, the hero belongs to another
    // event and this one gets null.
    return marker != markers.end() ? *marker : nullptr;
  }
  return {};
}

void EnterDefendingHero(const Ref<Spawn_Info>& marker) {
  if (!marker) return;
  CharacterManager& team = *CharacterManager::instance;
  team.ActivateEnemy();
  team.SpawnEnemyCharacter_GuildWar(marker->Object(), marker->monsterIndex);
  // A hero who already has a tag keeps it instead of getting a second one.
  for (const auto& hero : team.GetActiveCharacter(false)) hero->GetOrAdd<DefenderTag>();
}

bool IsAlive(const Ref<SceneObject>& hero) {
  const auto controller = hero ? hero->Get<UnitController>() : nullptr;
  return controller && !controller->IsDie;
}

} // namespace

void Event_GuildWar::Describe(Kind<Event_GuildWar>& kind) {
  kind.Extends<Event_Stage>();
  kind.Member("SpawnGroup", &Event_GuildWar::SpawnGroup);
}

void Event_GuildWar::OnStart() {
  // The type is carried over from marker to marker, also across groups. Skipped markers don't
  // change it.
  GW_MON_TYPE type = GW_MON_TYPE::monster;
  for (const auto& group : SpawnGroup) {
    for (const auto& marker : MarkersOf(group)) {
      const auto category = CategoryOf(*marker, type);
      if (!category) continue;
      type = *category;
      PostInGameEvent(InGameEvent::RegisterSpawnInfo).param =
          InGameGuildWar::StrRegisterSpawnInfo{type, marker};
    }
  }
  // This must follow the last marker, since it tells the mode that the list is complete.
  PostInGameEvent(InGameEvent::RegisterSpawnInfoFinish);
}

Event_GuildWar_Spawn::SoldierSpawnInfo::SoldierSpawnInfo(Spawn_Info& spawnInfo) : spawn_info(spawnInfo) {
  // The marker's monster_id must be set before this, as OnCreate does.
  const auto* unit = TableManager::instance->tableDataBaseInfoWarUnit.GetData(spawn_info->monster_id);
  gen_time = unit ? static_cast<float>(unit->regen_time) : defaultRespawnSeconds;
}

void Event_GuildWar_Spawn::SoldierSpawnInfo::Update() {
  if (controller && !controller->IsDie) return;
  controller = {}; // the dead soldier's object may be reused for another marker
  // The time starts at 0, so the first soldier appears at the first update. After a death it
  // counts down from gen_time: with 3 seconds and frames of 0.5 seconds, six updates wait and the
  // seventh places the next soldier.
  if (remained_gen_time > 0) {
    remained_gen_time -= Time().delta;
    return;
  }
  controller = PlaceMonster(*spawn_info);
  ActivateMonsters({controller});
  remained_gen_time = gen_time;
}

void Event_GuildWar_Spawn::OnCreate() {
  Event_Stage_Spawn::OnCreate();
  if (TableManager::instance->tableDataStageMonsters.GetCount() == 0) return;
  // The hero's marker must be found before the loop, which drops markers without a row, and his
  // may have none.
  characterSpawnInfo = HeroMarkerAmong(spawnInfos);
  // The list is emptied while its old content is walked through, so the loop can refill it with
  // the markers to keep.
  for (const auto& marker : std::exchange(spawnInfos, {})) {
    const auto* row = RowOf(*marker);
    if (!row) continue;
    marker->statusIndex = row->status_index;
    marker->monster_id = row->monster_id;
    // Index 301 goes to the respawning soldiers; 3 and 10002 stay in the normal list.
    if (IsSoldier(*marker)) {
      soldierSpawnInfos.emplace_back(*marker);
    } else {
      spawnInfos.push_back(marker);
    }
  }
}

void Event_GuildWar_Spawn::SetMonsterCount() {
  // Soldiers are still in this list if OnCreate stopped early at an empty table, so they are left
  // out here as well. They must not count, because they keep coming back.
  for (const auto& marker : spawnInfos) monsterCount += !IsSoldier(*marker);
  if (characterSpawnInfo) ++monsterCount;
}

Routine Event_GuildWar_Spawn::_SpawnMonster() {
  co_await Event_Stage_Spawn::_SpawnMonster();
  if (!Object().Shown()) co_return; // no monster had to be placed
  StartRoutine(SpawnSoldier());
  EnterDefendingHero(characterSpawnInfo);
}

Routine Event_GuildWar_Spawn::SpawnSoldier() {
  for (;;) {
    // No reference to a soldier is held across the wait below, so CountFall may erase entries
    // between frames.
    for (SoldierSpawnInfo& soldier : soldierSpawnInfos) soldier.Update();
    co_await NextFrame();
  }
}

void Event_GuildWar_Spawn::CheckFinishEvent(Ref<SceneObject> gameObject) {
  // With one unit left, its death takes the count from 1 to 0 and the next stage begins. A call
  // with null changes no count and so can't end the event.
  const int standing = monsterCount;
  if (gameObject) {
    LogMgr::Log(LogEnum::Default, "CheckFinishEvent game_object : {}", gameObject->name);
    ReportDeath(*gameObject);
    const auto unit = gameObject->GetBelow<UnitData>();
    if (!unit) return;
    // The hero is counted separately from the markers, so his death is subtracted here and not by
    // CountFall.
    if (IsDefendingHero(*unit)) {
      --monsterCount;
    } else {
      CountFall(unit->spawn_index);
    }
  }
  LogMgr::Log(LogEnum::Default, "CheckFinishEvent monster_count : {}", monsterCount);
  // Check `standing`: a soldier of the last area may die before the monsters here are counted.
  if (standing > 0 && monsterCount < 1) NextStage();
}

void Event_GuildWar_Spawn::CountFall(std::int32_t spawnIndex) {
  for (const auto& marker : spawnInfos) {
    if (IsSoldier(*marker) || marker->monsterIndex != spawnIndex) continue;
    // When tower 3 falls, the entries 300 to 399 go, so its soldiers no longer return. Those still
    // alive stay in the stage. A general's index matches no soldier and only lowers the count.
    std::erase_if(soldierSpawnInfos, [spawnIndex](const SoldierSpawnInfo& soldier) {
      return soldier.spawn_info->monsterIndex / soldiersOfTower == spawnIndex;
    });
    --monsterCount;
  }
}

void Event_GuildWar_Boss::OnCreate() {
  Event_Stage_Boss::OnCreate();
  if (TableManager::instance->tableDataStageMonsters.GetCount() == 0) return;
  characterSpawnInfo = HeroMarkerAmong(bossSpawnInfos);
  std::erase_if(bossSpawnInfos, [](const auto& marker) { return !RowOf(*marker); });
  // The row can't be null here, because the line above has removed the markers without one.
  for (const auto& marker : bossSpawnInfos) marker->statusIndex = RowOf(*marker)->status_index;
}

// Ends the presentation when all generals have finished their entrance. There is no cutscene here that would
// end it.
void Event_GuildWar_Boss::OnFrame() {
  // NONE counts as entering too, so a general who hasn't begun his entrance still holds the
  // presentation open. Without any generals it ends at once.
  const auto isEntering = [](const auto& general) {
    const E_MonsterState state = general->stateMgr->curState;
    return state == E_MonsterState::NONE || state == E_MonsterState::APPEAR;
  };
  if (std::ranges::none_of(bossStates, isEntering)) FinishBossCut();
}

void Event_GuildWar_Boss::ActivateEvent() {
  Event_Stage_Boss::ActivateEvent();
  EnterDefendingHero(characterSpawnInfo);
}

void Event_GuildWar_Boss::CheckFinishEvent(Ref<SceneObject> gameObject) {
  if (gameObject) ReportDeath(*gameObject);
}

void GuildWarStageArea::OnStart() {
  if (!CharacterManager::instance) return;
  for (const auto& [key, hero] : CharacterManager::instance->GetActiveCharacters()) {
    if (IsAlive(hero)) activeGameObjects.push_back(hero);
  }
}

void GuildWarStageArea::OnTriggerEnter(Collider& other) {
  if (!stageMgr || !stageMgr->Notices(other)) return;
  std::erase(activeGameObjects, Ref<SceneObject>(other.Object()));
  // Heroes who have died since the start don't hold up the event. If A and B have entered and C is
  // dead, it starts.
  if (std::ranges::any_of(activeGameObjects, IsAlive)) return;
  // The hero is already off the list, so a later entry can still start the event once the
  // transformation is over.
  if (startEvent->GetEventType() == E_EVENT_TYPE::FLYWALK && IsHeroTransformed()) return;
  targetObject = other.Object();
  PlayEvent();
}
