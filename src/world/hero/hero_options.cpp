// What the player's hero in the field takes over at once from the settings.
#include "core/settings/game_option.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/hero/world_map_unit_detect_area.h"
#include "world/messages/receivers.h"

using enum E_OptionKeyName;

void GameOption::SetShowUltimateSkill(bool on) {
  if (const auto hero = FieldHero()) hero->isUseDirect_SpecialSkill = on;
  Keep(SHOW_ULTIMATE_SKILL, isShowUltimateSkill, on);
}

void GameOption::AutoTalismanSetting(bool on) {
  SetAutoTalisman(on);
  if (const auto hero = FieldHero()) hero->AutoUseTalismanSetting(on);
}

void GameOption::SetAutoBattleRange(int range) {
  Keep(AUTOBATTLE_RANGE, autobattle_range, range);
  const auto hero = FieldHero();
  const auto area = hero ? hero->Object().GetBelow<WorldMap_UnitDetectArea>() : nullptr;
  if (area) area->SetTriggerRadius(static_cast<float>(range));
}

void GameOption::SetAutoBattleType(int type) {
  Keep(AUTOBATTLE_TYPE, autoBattleType, type);
  if (const auto hero = FieldHero()) hero->SetAutoHuntingMode(type);
}

void GameOption::SetQuestMonsterFind(bool on) {
  Keep(QUEST_MONSTER_FIND, questMonsterFind, on);
  if (const auto hero = FieldHero()) hero->SetQuestMonsterFind(on);
}
