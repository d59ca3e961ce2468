// Settings that the player's hero in a field applies at once.
#include "core/settings/game_option.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/hero/world_map_unit_detect_area.h"
#include "world/messages/receivers.h"

// The hero gets the value only if he is in a field; the option itself is kept in either case. The
// other setters here follow the same rule.
void GameOption::SetShowUltimateSkill(bool on) {
  if (const auto hero = FieldHero()) hero->isUseDirect_SpecialSkill = on;
  Keep(E_OptionKeyName::SHOW_ULTIMATE_SKILL, isShowUltimateSkill, on);
}

void GameOption::AutoTalismanSetting(bool on) {
  SetAutoTalisman(on);
  if (const auto hero = FieldHero()) hero->AutoUseTalismanSetting(on);
}

// The range is also the radius of the hero's detect area, so a new value changes at once which
// units he can find as targets.
void GameOption::SetAutoBattleRange(int range) {
  Keep(E_OptionKeyName::AUTOBATTLE_RANGE, autobattle_range, range);
  const auto hero = FieldHero();
  const auto area = hero ? hero->Object().GetBelow<WorldMap_UnitDetectArea>() : nullptr;
  if (area) area->SetTriggerRadius(static_cast<float>(range));
}

// The hero passes the type on to his hunting, which ignores it if he has none.
void GameOption::SetAutoBattleType(int type) {
  Keep(E_OptionKeyName::AUTOBATTLE_TYPE, autoBattleType, type);
  if (const auto hero = FieldHero()) hero->SetAutoHuntingMode(type);
}

void GameOption::SetQuestMonsterFind(bool on) {
  Keep(E_OptionKeyName::QUEST_MONSTER_FIND, questMonsterFind, on);
  if (const auto hero = FieldHero()) hero->SetQuestMonsterFind(on);
}
