/*
 * Lists the player's team mates with picture, class, level and health. GameInitialize collects the
 * controllers of the team except the stage hero's and hands them to the scroll view. SetTeamStatus
 * hands the same list over again, to refresh the items with the units' present values.
 */
#include "hud/stage/ui_in_game_my_team_status.h"

#include "combat/team/character_manager.h"
#include "combat/units/unit_controller.h"
#include "combat/units/unit_data.h"
#include "hud/hud_widgets.h"
#include "hud/in_game_events.h"
#include "player/stats/status_data.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/system_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_InGameMyTeamStatusItem);
COMPONENT(UI_InGameMyTeamStatus);

void UI_InGameMyTeamStatusItem::Describe(Kind<UI_InGameMyTeamStatusItem>& kind) {
  using Self = UI_InGameMyTeamStatusItem;
  kind.Widget("SpriteIcon", &Self::icon);
  kind.Widget("SpriteDie", &Self::deathMark);
  kind.Widget("LabelClass", &Self::heroClass);
  kind.Widget("LabelLevel", &Self::level);
  kind.Widget("ProgressBarHP/Foreground", &Self::health);
  kind.Member("deadIcon", &Self::deadIcon);
  kind.Member("deadText", &Self::deadText);
}

void UI_InGameMyTeamStatusItem::SetScrollItem(const Ref<UnitController>& hero) {
  if (!hero) return;
  const UnitData& unit = *hero->Object().Get<UnitData>();
  const auto* row = TableManager::instance->tableBaseCharacter.GetData(unit.unitId);
  const auto* picture = TableManager::instance->tableResources.GetData(unit.unitId);
  // Both rows are checked before anything is written, so a unit that is missing from either table
  // leaves the item as it was.
  if (!row || !picture) return;
  CommonMethod::SetSprite(icon, picture->spriteName);
  heroClass->SetText(Text(row->name_kor));
  level->SetText(std::to_string(unit.statusData->unitLevel));
  LogMgr::Log(LogEnum::Default, "***SetTeamStatus hp : {0}, max_hp : {1}", unit.hp, unit.maxHp);
  health->SetFill(Share(unit.hp, unit.maxHp));

  SetShown(deathMark, hero->IsDie);
  // White undoes the tint if the item showed a dead hero before.
  icon->color = hero->IsDie ? deadIcon : Color{1, 1, 1, 1};
  if (hero->IsDie) heroClass->color = deadText;
}

void UI_InGameMyTeamStatus::OnCreate() {
  scroll_view_name = "ScrollView";
  scroll_item_prefab_name = "Prefabs/InGameUIPart/UI_InGameMyTeamStatusItem";
  OnInGameEvent(*this, InGameEvent::GameInitialize, &UI_InGameMyTeamStatus::EventInitialize);
  OnInGameEvent(*this, InGameEvent::SetTeamStatus, &UI_InGameMyTeamStatus::EventSetTeamStatus);
}

void UI_InGameMyTeamStatus::EventInitialize(EventParam&) {
  // Starts afresh, so that a repeated GameInitialize doesn't list heroes twice.
  controllers.clear();
  for (const auto& [key, hero] : CharacterManager::dic_characters) {
    if (!hero || hero == StageHero()) continue;
    // Heroes without a UnitController are left out, so the list has no empty entries at this
    // point.
    if (const auto controller = hero->Get<UnitController>()) controllers.push_back(controller);
  }
  SetListInfo(controllers);
  Reset();
}
