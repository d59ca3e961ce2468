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

bool RuleDataContainer::Group::CheckKilledMonster(std::int32_t id_) {
  const auto spawn = std::ranges::find(registered, id_, [](const auto& info) { return info->monsterIndex; });
  if (spawn == registered.end()) return false;
  if (IsDestroyed())
    LogMgr::Log(LogEnum::Default, "killed Monster Count is error, killed monster count is over spwan_info");
  killed.push_back(*spawn);
  return true;
}

void RuleDataContainer::RegisterKilledMonster(Ref<SceneObject> killed_monster_) {
  if (const auto unit = killed_monster_ ? killed_monster_->Get<UnitData>() : nullptr)
    RegisterKill(unit->spawn_index);
}

void RuleDataContainer::GuildWarExit() {
  if (const auto camera = HeroCamera::Current()) camera->HighlightZoom(true);
  if (const auto panel = UI_MonsterInfo::instance) panel->Deactivate();
  CommonMethod::MonsterPause(true);
}

void RuleDataContainer::SettleScore(std::int32_t score) {
  InGameManager& runner = *InGameManager::instance;
  const bool isNew = score != runner.GetScore();
  runner.SetScore(score);
  if (score >= allStars) return guild_war.GameFinish(StageResult::Success);
  if (isNew) PostInGameEvent(InGameEvent::SetScore).param = score;
}

void FirstRuleDataContainer::RegisterSwpawnInfo(GW_MON_TYPE type, Spawn_Info& spawn) {
  if (type == GW_MON_TYPE::monster) lst_monster.registered.emplace_back(spawn);
  if (type == GW_MON_TYPE::tower) lst_tower.registered.emplace_back(spawn);
  if (type == GW_MON_TYPE::boss) lst_boss.registered.emplace_back(spawn);
}

void FirstRuleDataContainer::RegisterKill(std::int32_t spawn_index) {
  if (lst_tower.CheckKilledMonster(spawn_index) || lst_monster.CheckKilledMonster(spawn_index))
    return CheckScore();
  if (!lst_boss.CheckKilledMonster(spawn_index)) return;
  CheckScore();
  guild_war.GameFinish(StageResult::Success);
}

void FirstRuleDataContainer::CheckScore() {
  SettleScore(lst_tower.IsDestroyed() + lst_monster.IsDestroyed() + lst_boss.IsDestroyed());
}

void FirstRuleDataContainer::GuildWarExit() {
  if (lst_boss.IsDestroyed()) RuleDataContainer::GuildWarExit();
}

void SecondRuleDataContainer::Clear() {
  dic_spawn_info.clear();
  boss_monster_group = 0;
}

void SecondRuleDataContainer::RegisterSwpawnInfo(GW_MON_TYPE type, Spawn_Info& spawn) {
  const auto* row = FieldRowOf(spawn.monsterIndex);
  if (!row) return;
  if (row->end_condition == 1 && spawn.monsterIndex != 0) AddOnce(lst_game_finish, spawn.monsterIndex);
  if (type == GW_MON_TYPE::boss) boss_monster_group = row->stargroup;
  dic_spawn_info[row->stargroup].registered.emplace_back(spawn);
}

void SecondRuleDataContainer::RegisterKill(std::int32_t spawn_index) {
  const auto counts = [spawn_index](Group& group) { return group.CheckKilledMonster(spawn_index); };
  if (std::ranges::any_of(dic_spawn_info | std::views::values, counts)) CheckScore();

  const auto* row = FieldRowOf(spawn_index);
  if (!row || row->end_condition != 1 || !AddOnce(lst_killed_game_finish, spawn_index)) return;
  if (lst_killed_game_finish.size() == lst_game_finish.size()) guild_war.GameFinish(StageResult::Success);
}

void SecondRuleDataContainer::CheckScore() {
  const auto standing = std::ranges::count(dic_spawn_info | std::views::values, false, &Group::IsDestroyed);
  SettleScore(allStars - static_cast<std::int32_t>(standing));
}

void SecondRuleDataContainer::GuildWarExit() {
  const auto bosses = dic_spawn_info.find(boss_monster_group);
  if (bosses == dic_spawn_info.end() || bosses->second.IsDestroyed()) RuleDataContainer::GuildWarExit();
}

void ThirdRuleDataContainer::RegisterSwpawnInfo(GW_MON_TYPE type, Spawn_Info& spawn) {
  if (type == GW_MON_TYPE::tower) lst_tower.registered.emplace_back(spawn);
  if (type == GW_MON_TYPE::boss) lst_boss.registered.emplace_back(spawn);
  if (type == GW_MON_TYPE::player) lst_enemy_member.registered.emplace_back(spawn);
}

void ThirdRuleDataContainer::RegisterKill(std::int32_t spawn_index) {
  for (Group* group : {&lst_tower, &lst_enemy_member, &lst_boss}) {
    if (group->CheckKilledMonster(spawn_index)) return CheckScore();
  }
}

void ThirdRuleDataContainer::CheckScore() {
  const std::int32_t score =
      lst_tower.IsDestroyed() + lst_enemy_member.IsDestroyed() + lst_boss.IsDestroyed();
  InGameManager::instance->SetScore(score);
  if (score == allStars) InGameManager::instance->GameFinish(StageResult::Success);
}

std::vector<std::int32_t> ThirdRuleDataContainer::GetDestroyedGenerals() const {
  std::vector<std::int32_t> ids;
  for (const auto& general : lst_boss.killed) ids.push_back(general->monster_id);
  if (!lst_enemy_member.killed.empty()) ids.push_back(UI_GuildWarData::PlayerID);
  return ids;
}
