/*
 * Runs the lobby in which the player picks a tower floor, sees its boss, reward and price, and
 * asks the server to start it. The selection is kept in UI_TowerOfOrdealData and not in the
 * widgets: the manager stores the chosen id there, hands the matching floor to the panel, and the
 * panel's start button reads it back. A start has to pass the level and step checks and then the
 * payment before a request is built. RedrawAt makes the callback that puts the selection back
 * after new data has moved it, and then redraws the list and the panel.
 */
#include "stage/trials/tower_lobby.h"

#include "combat/monsters/stage_row_type.h"
#include "core/events/notices.h"
#include "engine/widgets/button.h"
#include "hud/hud_widgets.h"
#include "player/items/conversions.h"
#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "player/stats/number_texts.h"
#include "protocol/content/trial_tower.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/run/start_request.h"
#include "stage/trials/tower_floor_list.h"
#include "stage/windows/entry_button.h"
#include "tables/local_text.h"
#include "tables/rows/monster_tables.h"
#include "tables/rows/result_tables.h"
#include "tables/rows/stage_tables.h"
#include "tables/stage_event_info.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_TowerOfOrdealManager);
COMPONENT(UI_TowerOfOrdealRewardInfo);
COMPONENT(UI_TowerOfOrdealFloorInfo);

using Tower = UI_TowerOfOrdealData;
namespace CM = CommonMethod;

namespace {

constexpr int towerTutorial = 202;

// Returns the reason why the player can't enter the floor, or an empty text.
std::string ObstacleTo(const FloorInfo& floor) {
  // The level is tested first, so a floor that fails both tests shows the level it needs.
  if (!floor.CheckLevel()) {
    return fmt::format("{}{}{}", Text("IDS_Ordeal_Btn_PlayUnavailable"), floor.table_data->NeedLevel,
                       Text("IDS_Level"));
  }
  // Floors up to the next one to clear pass, including cleared ones. If the last cleared id is 105
  // and its next stage is 106, floor 106 passes and 107 gets the text.
  return floor.CheckStep() ? "" : Text("IDS_Dungeon_FloorClearFail");
}

// Selects the floor again after an update: new entries come with the player's progress, which selects the
// next floor.
std::function<void()> RedrawAt(const SharedFloor& floor) {
  // The shared pointer is captured by value, so the floor outlives a rebuild of the floor map that
  // happens before the callback runs.
  return [floor] {
    // This has to come before Refresh, which draws whichever floor is selected at that moment.
    if (floor) Tower::SetCurrentFloorID(floor->table_data->reference_id);
    if (UI_TowerOfOrdealManager::instance) UI_TowerOfOrdealManager::instance->Refresh();
  };
}

} // namespace

std::string FloorName(const FloorInfo& floor) {
  return Text("IDS_Ordeal_Term_Floor", std::to_string(floor.table_data->Floor));
}

void UI_TowerOfOrdealManager::Describe(Kind<UI_TowerOfOrdealManager>& kind) {
  kind.Extends<TrialLobby>();
  kind.Widget("Floors", &UI_TowerOfOrdealManager::floors);
  kind.Widget("Floor", &UI_TowerOfOrdealManager::floor);
}

void UI_TowerOfOrdealManager::OnCreate() {
  // The first lobby to be created keeps the place. The rows of the floor list reach the lobby
  // through this reference without testing it.
  if (!instance) instance = *this;
}

void UI_TowerOfOrdealManager::OnStart() {
  Open("IDS_Ordeal_MenuTitle_Ordeal", towerTutorial);
  Refresh();
  PlayMusic();
  // The floor is read inside the lambda, so it is the one selected when the lambda runs, not the
  // one selected when the lobby opened.
  StartRoutine(FollowDays([] { return RedrawAt(Tower::GetCurrentFloorInfo()); }));
}

void UI_TowerOfOrdealManager::Refresh() {
  const SharedFloor current = Tower::GetCurrentFloorInfo();
  // There is no floor if the map lacks the selected id, as before the first SetData, when the map
  // is empty and the id is 0.
  if (!current) return ShowTooltipText("IDS_Ordeal_NoFloor");
  floors->MoveTo(*current);
  floor->SetFloorInfo(current);
}

// Unlike Refresh, this leaves the list where it is, so a touched row doesn't move away. The floor
// is read back from the data because the panel takes a shared pointer.
void UI_TowerOfOrdealManager::SelectFloor(const FloorInfo& chosen) {
  Tower::SetCurrentFloorID(chosen.table_data->reference_id);
  floor->SetFloorInfo(Tower::GetCurrentFloorInfo());
}

bool UI_TowerOfOrdealManager::OrdealStart(const SharedFloor& info) {
  // Both cases end without a message: no floor is selected, or an earlier start is still awaited.
  if (!info || StartIsAwaited()) return false;
  if (const std::string obstacle = ObstacleTo(*info); !obstacle.empty()) {
    CM::CreateEventOpenTooltip(obstacle);
    return false;
  }
  // A cleared floor without a repeat reward has no payment and stops here. Settle has to succeed
  // before the request is built, and its callback brings the lobby back to this same floor.
  const auto payment = Tower::PaymentFor(info);
  if (!payment || !payment->Settle(RedrawAt(info))) return false;
  Request_Game_Start_Endless request(WorldMap_CM_Protocol::CM_GAME_START_ENDLESS);
  request.info.nStageID = static_cast<std::uint32_t>(info->table_data->reference_id);
  // Kept apart from the selected floor, because the reply at the end of the game selects another
  // one. It is stored before the request goes out, so that it is in place when the answer arrives.
  Tower::SetStartingFloorInfo(info);
  RequestStart(std::move(request));
  return true;
}

void UI_TowerOfOrdealRewardInfo::SetSlotData(TowerOfOrdealRewardInfoSlot slot, bool isRepeat,
                                             std::int32_t type, std::int32_t id,
                                             std::string_view value) const {
  using Item = CommonClass::ItemInfo;
  using enum ProductType;
  const ProductType product{type};
  // The id is converted before the first lookup, since the pictures, the grade and the name below
  // all use the converted one. The lambda captures it by reference and sees the change.
  if (product == Equip) id = CM::GetItemID(id);
  const auto picture = [&](Item::IconProperty part) {
    return GameItem::GetItemIconPath(product, id, part, Item::IconSize::Big);
  };
  const std::int32_t grade = GameItem::GetItemGrade(product, id);
  const bool graded = product == Equip || product == UpgradeItem || product == SecretBook;
  // A reward of both gold and experience has a picture of its own, but no name.
  const bool mixed = !graded && isRepeat && slot == TowerOfOrdealRewardInfoSlot::INFO;

  ShowSprite("Bg_Grade", picture(Item::IconProperty::Background));
  // A graded product keeps its own icon even as a repeat reward, and so does a reward in the
  // SCROLL slot.
  ShowSprite("Icon", mixed ? "UI/prefab/Item_BG/item_wealth_29" : picture(Item::IconProperty::Icon));
  SetShown(Object().Find("Grade"), graded);
  if (graded) ShowGradeTag(grade);
  if (const auto nameLabel = FindWidget<Label>(Object(), "Name/label_name")) {
    SetShown(nameLabel, !mixed);
    nameLabel->SetText(GameItem::GetItemName(product, id));
    // Colors count from 0 and grades from 1, so grade 3 takes color 2.
    nameLabel->color = GameItem::GetItemGradeColor(grade - 1);
  }
  // Depends on the grade alone, not on whether the product shows a grade tag.
  ShowDecoration(grade);
  SetText(FindWidget<Label>(Object(), "LabelCount"), value);
}

void UI_TowerOfOrdealRewardInfo::ShowSprite(std::string_view path, std::string_view sprite) const {
  if (const auto widget = FindWidget<Sprite>(Object(), path)) CM::SetSprite(widget, sprite);
}

void UI_TowerOfOrdealRewardInfo::ShowGradeTag(std::int32_t grade) const {
  ShowSprite("Grade/Bg_bg_Grade", fmt::format("item_tag_grade_large_0{}", grade));
  const auto gradeLabel = FindWidget<Label>(Object(), "Grade/LB_Grade");
  if (!gradeLabel) return;
  // A negative grade is raised to 0, so that the text key never contains a minus sign.
  gradeLabel->SetText(Text(fmt::format("IDS_Item_Grade_{}", std::max(grade, 0))));
  gradeLabel->color = GameItem::GetItemGradeColor(grade - 1);
}

void UI_TowerOfOrdealRewardInfo::ShowDecoration(std::int32_t grade) const {
  // Grades 4 to 7 map to decorations 1 to 4. Grade 6 gives 6 - 4 + 1 = 3, so the four corners show
  // item_deco_grade_03. For other grades the whole group is hidden.
  constexpr int lowest = 4, highest = 7;
  const bool decorated = grade >= lowest && grade <= highest;
  SetShown(Object().Find("GradeDeco_Big"), decorated);
  if (!decorated) return;
  for (const auto* corner : {"LT", "RT", "LB", "RB"}) {
    ShowSprite(fmt::format("GradeDeco_Big/deco_{}", corner),
               fmt::format("item_deco_grade_0{}", grade - lowest + 1));
  }
}

void UI_TowerOfOrdealFloorInfo::Describe(Kind<UI_TowerOfOrdealFloorInfo>& kind) {
  using Self = UI_TowerOfOrdealFloorInfo;
  kind.Widget("LabelFloorTitle", &Self::title);
  kind.Widget("SpriteFloorLevel", &Self::grade);
  kind.Widget("SpriteMonsterIcon", &Self::bossIcon);
  kind.Widget("LabelMonsterProperty", &Self::bossProperty);
  kind.Widget("LabelMonsterLevel", &Self::bossLevel);
  kind.Widget("LabelMonsterName", &Self::bossName);
  kind.Widget("SpriteRepeat", &Self::repeatMark);
  kind.Widget("Frame/SpriteRewardItem", &Self::itemSlot);
  kind.Widget("ButtonOrdealStart", &Self::startButton);
  kind.Widget("ButtonOrdealStart/LabelCost", &Self::cost);
  kind.Operation("CreateEventOnClickedOrdealStart", &Self::CreateEventOnClickedOrdealStart);
}

void UI_TowerOfOrdealFloorInfo::SetFloorInfo(const SharedFloor& info) const {
  if (!info) return;
  // The three getters switch together from the first reward to the repeat reward once the floor is
  // cleared and has one.
  itemSlot->SetSlotData(UI_TowerOfOrdealRewardInfo::TowerOfOrdealRewardInfoSlot::INFO, info->IsRepeat(),
                        info->GetFixedRewardItemType(), info->GetFixedRewardItemID(),
                        info->GetFixedRewardItemValue());
  SetShown(repeatMark, info->IsRepeat());
  title->SetText(Text("IDS_Ordeal_MenuTitle_Ordeal") + FloorName(*info));
  grade->Show(info->table_data->reference_id);
  ShowBoss(info->table_data->reference_id);
  cost->SetText(std::to_string(info->table_data->Cost));
  ShowStartButton(info);
}

void UI_TowerOfOrdealFloorInfo::ShowBoss(std::int32_t stageId) const {
  TableManager& tables = *TableManager::instance;
  // The stage's event row names its monster table, which has to be loaded before the rows are read
  // below.
  tables.LoadStageMonster(tables.stageEventBaseData.GetStageEventData(stageId).monsterTableID);
  const auto rows = tables.tableDataStageMonsters.GetEnumerator();
  const auto boss = std::ranges::find(rows, StageRowType::boss, &TableDataStageMonsters::monster_type);
  if (boss == rows.end()) return;
  const auto* monster = tables.tableBaseMonster.GetData((*boss)->monster_id);
  const auto* status = tables.tableMonsterInfo.GetData((*boss)->status_index);
  // Both rows are checked before the first widget is set, so the panel never mixes the data of two
  // bosses.
  if (!monster || !status) return;
  CM::SetSprite(bossIcon, monster->sprite_name_1);
  // The text "0" stands for no race. Otherwise the race follows the monster's grade in angle
  // brackets.
  const std::string race = status->race_ui == "0" ? "" : fmt::format("<{}>", Text(status->race_ui));
  bossProperty->SetText(CM::GetMonsterGrade(status->sub_class) + race);
  bossLevel->SetText(fmt::format("Lv.{}", status->level));
  bossName->SetText(Text(monster->name_kor));
}

void UI_TowerOfOrdealFloorInfo::ShowStartButton(const SharedFloor& info) const {
  const auto payment = Tower::PaymentFor(info);
  // ShowEntry draws the price and also tells whether the ticket is known. Level and step are not
  // tested here: the button of a locked floor can be touched, and OrdealStart then gives the
  // reason.
  startButton->Object().Get<Button>()->SetTouchable(payment && ShowEntry(*startButton, *payment));
  if (payment) return;
  // An uncleared floor gets here only if the tables have no entry rules for the tower.
  startButton->ShowBarred(Text(info->IsClear() ? "IDS_Quest_Category_Complete" : "IDS_Raid_NotBattleTitle"));
}
