/*
 * Turns the kills of a guild-war battle into stars and ends the battle when a rule's goal is met.
 * A rule sorts the announced spawn points into groups; later RegisterKilledMonster passes the
 * index of a fallen unit to the rule's RegisterKill, which notes it in a group and counts the
 * stars again. The score itself is kept by the InGameManager, from where the report to the server
 * reads it. Spawn points must be registered before the first CheckScore, because an empty group
 * counts as destroyed.
 */
#include "stage/guild_war/guild_war_rules.h"

#include "combat/cameras/hero_camera.h"
#include "combat/fight_director.h"
#include "combat/monsters/monster_controller.h"
#include "combat/units/unit_data.h"
#include "core/helpers/log_mgr.h"
#include "hud/in_game_events.h"
#include "hud/stage/ui_monster_info.h"
#include "stage/guild_war/ui_guild_war_data.h"
#include "stage/run/main.h"
#include "stage/run/spawn_markers.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"

namespace {

constexpr std::int32_t allStars = 3;

const TableDataBattleFieldInfo* FieldRowOf(std::int32_t monsterIndex) {
  return TableManager::instance->tableDataBattleFieldInfo.GetData(Main::stageId, monsterIndex);
}

// Returns false if the list has the index already.
bool AddOnce(std::vector<std::int32_t>& list, std::int32_t index) {
  if (std::ranges::count(list, index) > 0) return false;
  list.push_back(index);
  return true;
}

} // namespace

// Moves nothing out of `registered`: IsDestroyed compares the sizes of the two lists, so both must
// keep their entries.
bool RuleDataContainer::Group::CheckKilledMonster(std::int32_t id) {
  const auto spawn = std::ranges::find(registered, id, [](const auto& info) { return info->monsterIndex; });
  if (spawn == registered.end()) return false;
  if (IsDestroyed())
    LogMgr::Log(LogEnum::Default, "killed Monster Count is error, killed monster count is over spwan_info");
  killed.push_back(*spawn);
  return true;
}

// Objects without unit data are ignored. Units are told apart by their spawn index, not by their
// monster id, which several may share.
void RuleDataContainer::RegisterKilledMonster(Ref<SceneObject> killedMonster) {
  if (const auto unit = killedMonster ? killedMonster->Get<UnitData>() : nullptr)
    RegisterKill(unit->spawn_index);
}

void RuleDataContainer::GuildWarExit() {
  if (const auto camera = HeroCamera::Current()) camera->HighlightZoom(true);
  if (const auto panel = UI_MonsterInfo::instance) panel->Deactivate();
  CommonMethod::MonsterPause(true);
}

// Stores the score before it ends the battle, because InGameGuildWar::GameFinish reads it for the
// report. The event SetScore is posted only for a changed score below three stars.
void RuleDataContainer::SettleScore(std::int32_t score) {
  InGameManager& runner = *InGameManager::instance;
  const bool isNew = score != runner.GetScore();
  runner.SetScore(score);
  if (score >= allStars) return guildWar.GameFinish(StageResult::Success);
  if (isNew) PostInGameEvent(InGameEvent::SetScore).param = score;
}

void FirstRuleDataContainer::RegisterSwpawnInfo(GW_MON_TYPE type, Spawn_Info& spawn) {
  if (type == GW_MON_TYPE::monster) monsters.registered.emplace_back(spawn);
  if (type == GW_MON_TYPE::tower) towers.registered.emplace_back(spawn);
  if (type == GW_MON_TYPE::boss) bosses.registered.emplace_back(spawn);
}

// A fallen boss wins the battle even if towers or monsters still stand, so it can end with fewer
// than three stars.
void FirstRuleDataContainer::RegisterKill(std::int32_t spawnIndex) {
  if (towers.CheckKilledMonster(spawnIndex) || monsters.CheckKilledMonster(spawnIndex)) return CheckScore();
  if (!bosses.CheckKilledMonster(spawnIndex)) return;
  CheckScore();
  guildWar.GameFinish(StageResult::Success);
}

void FirstRuleDataContainer::CheckScore() {
  // Each destroyed group adds 1. With the towers and monsters down and a boss alive, the score is
  // 1 + 1 + 0 = 2.
  SettleScore(towers.IsDestroyed() + monsters.IsDestroyed() + bosses.IsDestroyed());
}

void FirstRuleDataContainer::GuildWarExit() {
  if (bosses.IsDestroyed()) RuleDataContainer::GuildWarExit();
}

void SecondRuleDataContainer::Clear() {
  spawnInfos.clear();
  bossMonsterGroup = 0;
}

// Spawn points without a table row are left out, so their deaths earn nothing under this rule.
void SecondRuleDataContainer::RegisterSwpawnInfo(GW_MON_TYPE type, Spawn_Info& spawn) {
  const auto* row = FieldRowOf(spawn.monsterIndex);
  if (!row) return;
  if (row->end_condition == 1 && spawn.monsterIndex != 0) AddOnce(finishedGames, spawn.monsterIndex);
  // If several bosses are registered, the group of the last one decides about the closing effect.
  if (type == GW_MON_TYPE::boss) bossMonsterGroup = row->stargroup;
  spawnInfos[row->stargroup].registered.emplace_back(spawn);
}

void SecondRuleDataContainer::RegisterKill(std::int32_t spawnIndex) {
  const auto counts = [spawnIndex](Group& group) { return group.CheckKilledMonster(spawnIndex); };
  // `any_of` stops at the first group that knows the index, so a kill is noted in one group at
  // most.
  if (std::ranges::any_of(spawnInfos | std::views::values, counts)) CheckScore();

  const auto* row = FieldRowOf(spawnIndex);
  if (!row || row->end_condition != 1 || !AddOnce(killedFinishedGames, spawnIndex)) return;
  // AddOnce keeps both lists free of duplicates, so comparing their sizes is enough to see that
  // the last required monster has fallen.
  if (killedFinishedGames.size() == finishedGames.size()) guildWar.GameFinish(StageResult::Success);
}

void SecondRuleDataContainer::CheckScore() {
  // Counts down from three by the groups that still stand. With two groups, both standing, the
  // score starts at 3 - 2 = 1.
  const auto standing = std::ranges::count(spawnInfos | std::views::values, false, &Group::IsDestroyed);
  SettleScore(allStars - static_cast<std::int32_t>(standing));
}

void SecondRuleDataContainer::GuildWarExit() {
  const auto bosses = spawnInfos.find(bossMonsterGroup);
  // Without a boss group the closing effect isn't held back.
  if (bosses == spawnInfos.end() || bosses->second.IsDestroyed()) RuleDataContainer::GuildWarExit();
}

void ThirdRuleDataContainer::RegisterSwpawnInfo(GW_MON_TYPE type, Spawn_Info& spawn) {
  if (type == GW_MON_TYPE::tower) towers.registered.emplace_back(spawn);
  if (type == GW_MON_TYPE::boss) bosses.registered.emplace_back(spawn);
  if (type == GW_MON_TYPE::player) enemyMembers.registered.emplace_back(spawn);
}

void ThirdRuleDataContainer::RegisterKill(std::int32_t spawnIndex) {
  for (Group* group : {&towers, &enemyMembers, &bosses}) {
    if (group->CheckKilledMonster(spawnIndex)) return CheckScore();
  }
}

// Doesn't go through SettleScore: the battle ends through the InGameManager, and no SetScore event
// is posted here.
void ThirdRuleDataContainer::CheckScore() {
  const std::int32_t score = towers.IsDestroyed() + enemyMembers.IsDestroyed() + bosses.IsDestroyed();
  InGameManager::instance->SetScore(score);
  if (score == allStars) InGameManager::instance->GameFinish(StageResult::Success);
}

std::vector<std::int32_t> ThirdRuleDataContainer::GetDestroyedGenerals() const {
  std::vector<std::int32_t> ids;
  for (const auto& general : bosses.killed) ids.push_back(general->monster_id);
  // However many entries `enemyMembers.killed` has, the hero is listed once. GameFinish sends the
  // size of this list, so he counts as one more general.
  if (!enemyMembers.killed.empty()) ids.push_back(UI_GuildWarData::PlayerID);
  return ids;
}
