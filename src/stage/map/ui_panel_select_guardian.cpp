#include "stage/map/ui_panel_select_guardian.h"

#include "engine/animation/tween.h"
#include "engine/scene/assets.h"
#include "engine/widgets/child_layout.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll_view.h"
#include "engine/widgets/sprite.h"
#include "player/account/account_record.h"
#include "player/account/user_info.h"
#include "player/stats/number_texts.h"
#include "stage/map/hero_skills.h"
#include "stage/map/ui_stage_ready.h"
#include "stage/run/single_dungeon_data.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/skill_tables.h"
#include "tables/rows/system_tables.h"
#include "tables/stage_event_info.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_resolution.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_ScrollItemSelectGuardian);
COMPONENT(UI_PanelSelectGuardian);

namespace {

// A row's layout may leave out any of its parts.
void SetLabel(const SceneObject& row, std::string_view path, std::string_view text) {
  if (const Ref<Label> label = FindWidget<Label>(row, path)) label->SetText(text);
}

std::string ClassNameOr(std::int32_t heroClass, const std::string& fallback) {
  const auto* row = TableManager::instance->tableBaseCharacter.GetData(heroClass);
  return row ? Text(row->name_kor) : fallback;
}

} // namespace

void UI_ScrollItemSelectGuardian::Describe(Kind<UI_ScrollItemSelectGuardian>& kind) {
  kind.Operation("Clicked", &UI_ScrollItemSelectGuardian::Clicked);
}

void UI_ScrollItemSelectGuardian::SetScrollItem(const ScrollItemSelectGuardianParam& info_) {
  panel_parent = info_.panel_parent;
  index = info_.index;
  char_guid = info_.guid;
  if (const auto* look = TableManager::instance->tableResources.GetData(info_.leader_character))
    CommonMethod::SetSprite(FindWidget<Sprite>(Object(), "SpriteIcon"), look->spriteName);
  SetLabel(Object(), "LabelLV", std::to_string(info_.level));
  SetLabel(Object(), "LabelNickName",
           info_.is_my_character ? ClassNameOr(info_.leader_character, info_.nick_name) : info_.nick_name);
  SetLabel(Object(), "LabelCombatPower", CommonMethod::GetCommaText(info_.combat_power));
  SetShown(Object().Find("SpriteTagMyChar"), false);
  SetShown(Object().Find("SpriteTabFriendChar"), false);
  ShowSkills(info_);
  SetSelectedEffect(false);
}

void UI_ScrollItemSelectGuardian::ShowSkills(const ScrollItemSelectGuardianParam& info) {
  const auto show = [this](int place, const TableDataSkillInfo* skill) {
    CommonMethod::SetSprite(FindWidget<Sprite>(Object(), fmt::format("Skill_Icons/skill_icon_{}", place)),
                            skill ? skill->icon_path : "UI/prefab/Skill_Active/Skill_Empty");
  };
  int place = 1;
  for (const std::int32_t id : info.skill_ids)
    show(place++, TableManager::instance->tableDataSkillInfo.GetData(id));
  show(place, SpecialActionOf(info.leader_character));
}

void UI_ScrollItemSelectGuardian::SetSelectedEffect(bool clicked_) {
  SetShown(Object().Find("SpriteSelectedEffect"), clicked_);
}

void UI_ScrollItemSelectGuardian::Clicked() {
  panel_parent->SelectedItem(index);
}

void UI_PanelSelectGuardian::Describe(Kind<UI_PanelSelectGuardian>& kind) {
  using Self = UI_PanelSelectGuardian;
  kind.Member("rowTemplate", &Self::rowTemplate);
  kind.Widget("Frame", &Self::frameScale);
  kind.Widget("Frame/Scroll View", &Self::scrollView);
  kind.Widget("Frame/Scroll View", &Self::grid);
  kind.Operation("ClickedOpenButton", &Self::ClickedOpenButton);
  kind.Operation("ClickedCloseButton", &Self::ClickedCloseButton);
  kind.Operation("ClickedDecisionButton", &Self::ClickedDecisionButton);
}

void UI_PanelSelectGuardian::OnCreate() {
  frameScale->to = {UI_Resolution::x(), UI_Resolution::y(), 1};
}

void UI_PanelSelectGuardian::ClickedOpenButton() {
  const auto& stage =
      TableManager::instance->stageEventBaseData.GetStageEventData(UI_StageReady::instance->stageID);
  if (CommonMethod::GetSingleDungeonType(stage.stageType) != SingleDungeonType::STORY) return;
  Object().SetActive(true);
  frameScale->Restart();
  std::vector<const CharacterStatus*> candidates;
  for (const CharacterStatus& hero : SingleDungeonData::instance().listMyStatusData)
    if (hero.ID != UserInfo::instance().Account().LeaderCharater) candidates.push_back(&hero);
  ConstituteScrollView(candidates);
  Stack(UI_POPUP_STATE::ADEVENTURE_SUB_CHARACTER_SELECT, {this, &UI_PanelSelectGuardian::CloseEvent});
}

void UI_PanelSelectGuardian::ConstituteScrollView(const std::vector<const CharacterStatus*>& friend_list_) {
  for (const auto& row : lst_scroll_items) SetShown(row, false);
  for (int index = 0; index < std::ssize(friend_list_); ++index) {
    if (index == std::ssize(lst_scroll_items)) {
      const Ref<SceneObject> made = LoadTemplate(rowTemplate)->CopyUnder(scrollView->Object());
      lst_scroll_items.push_back(made->Get<UI_ScrollItemSelectGuardian>());
    }
    const CharacterStatus& hero = *friend_list_[index];
    UI_ScrollItemSelectGuardian::ScrollItemSelectGuardianParam scroll_item_param{
        .panel_parent = *this,
        .level = hero.Level,
        .nick_name = ClassNameOr(hero.ID, UserInfo::instance().Account().NickName),
        .combat_power = hero.TotalPower,
        .leader_character = hero.ID,
        .index = index,
        .guid = hero.ID};
    std::copy_n(ChosenSkillsOf(hero).begin(), scroll_item_param.skill_ids.size(),
                scroll_item_param.skill_ids.begin());
    SetShown(lst_scroll_items[index], true);
    lst_scroll_items[index]->SetScrollItem(scroll_item_param);
  }
  SelectedItemEffect(selected_scroll_item_index);
  grid->Reposition();
  scrollView->Reset();
}

void UI_PanelSelectGuardian::SelectedItem(int index_) {
  selected_scroll_item_index = index_ == selected_scroll_item_index ? none : index_;
  SelectedItemEffect(selected_scroll_item_index);
}

void UI_PanelSelectGuardian::SelectedItemEffect(int index_) {
  for (int row = 0; row < std::ssize(lst_scroll_items); ++row)
    lst_scroll_items[row]->SetSelectedEffect(row == index_);
}

void UI_PanelSelectGuardian::ClickedDecisionButton() {
  if (selected_scroll_item_index == none || selected_scroll_item_index >= std::ssize(lst_scroll_items)) {
    UI_StageReady::instance->ChoosePartner(0);
    ShowTooltipText("IDS_Dungeon_SubChar");
    return LogMgr::LogError(LogEnum::Default, "Not Use Web ================= ClickedDecisionButton");
  }
  UI_StageReady::instance->ChoosePartner(lst_scroll_items[selected_scroll_item_index]->char_guid);
  ClickedCloseButton();
}

void UI_PanelSelectGuardian::CloseEvent() {
  Object().SetActive(false);
}
