/*
 * Lets the player choose a partner for a story stage among their own heroes. Opening the panel
 * lists each hero except the leader, a tap on a row chooses it or takes the choice back, and the
 * decision button passes the chosen hero's ID to UI_StageReady. Rows are made once and reused, and
 * a row's place in scrollItems is the index that it reports when tapped. The panel holds the
 * choice as such an index, so the hero is looked up only at the decision.
 */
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
  // The fallback covers a class that the character table doesn't know.
  const auto* row = TableManager::instance->tableBaseCharacter.GetData(heroClass);
  return row ? Text(row->name_kor) : fallback;
}

} // namespace

void UI_ScrollItemSelectGuardian::Describe(Kind<UI_ScrollItemSelectGuardian>& kind) {
  kind.Operation("Clicked", &UI_ScrollItemSelectGuardian::Clicked);
}

void UI_ScrollItemSelectGuardian::SetScrollItem(const ScrollItemSelectGuardianParam& info) {
  // A tap needs only the panel and the index. The ID is kept for the panel, which reads it at the
  // decision.
  panelParent = info.panel_parent;
  index = info.index;
  char_guid = info.guid;
  if (const auto* look = TableManager::instance->tableResources.GetData(info.leader_character))
    CommonMethod::SetSprite(FindWidget<Sprite>(Object(), "SpriteIcon"), look->spriteName);
  SetLabel(Object(), "LabelLV", std::to_string(info.level));
  // Rows from ConstituteScrollView already carry the class name in nick_name, so both branches
  // give them the same text.
  SetLabel(Object(), "LabelNickName",
           info.is_my_character ? ClassNameOr(info.leader_character, info.nick_name) : info.nick_name);
  SetLabel(Object(), "LabelCombatPower", CommonMethod::GetCommaText(info.combat_power));
  SetShown(Object().Find("SpriteTagMyChar"), false);
  SetShown(Object().Find("SpriteTabFriendChar"), false);
  ShowSkills(info);
  // A reused row may still be marked from its last use. The panel therefore has to mark the chosen
  // row after all rows are filled.
  SetSelectedEffect(false);
}

void UI_ScrollItemSelectGuardian::ShowSkills(const ScrollItemSelectGuardianParam& info) {
  // Places count from 1. An ID without a row in the skill table shows the empty picture, which
  // also replaces what a reused row showed before.
  const auto show = [this](int place, const TableDataSkillInfo* skill) {
    CommonMethod::SetSprite(FindWidget<Sprite>(Object(), fmt::format("Skill_Icons/skill_icon_{}", place)),
                            skill ? skill->icon_path : "UI/prefab/Skill_Active/Skill_Empty");
  };
  int place = 1;
  for (const std::int32_t id : info.skill_ids)
    show(place++, TableManager::instance->tableDataSkillInfo.GetData(id));
  // The special action takes the place right after the skills: with four skill IDs they fill 1 to
  // 4, and it gets 5.
  show(place, SpecialActionOf(info.leader_character));
}

void UI_ScrollItemSelectGuardian::SetSelectedEffect(bool clicked) {
  SetShown(Object().Find("SpriteSelectedEffect"), clicked);
}

void UI_ScrollItemSelectGuardian::Clicked() {
  panelParent->SelectedItem(index);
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
  // The scale at which the opening animation ends depends on the screen, so it is set here and not
  // in the layout.
  frameScale->to = {UI_Resolution::x(), UI_Resolution::y(), 1};
}

void UI_PanelSelectGuardian::ClickedOpenButton() {
  const auto& stage =
      TableManager::instance->stageEventBaseData.GetStageEventData(UI_StageReady::instance->stageID);
  // Only story stages take a partner, so for others the button does nothing. UI_StageReady must
  // exist, as its stage decides this.
  if (CommonMethod::GetSingleDungeonType(stage.stageType) != SingleDungeonType::STORY) return;
  Object().SetActive(true);
  frameScale->Restart();
  // These point into the player's own list and are used only until the rows are filled. The rows
  // keep the hero's ID, not the pointer.
  std::vector<const CharacterStatus*> candidates;
  for (const CharacterStatus& hero : SingleDungeonData::instance().listMyStatusData)
    if (hero.ID != UserInfo::instance().Account().LeaderCharater) candidates.push_back(&hero);
  ConstituteScrollView(candidates);
  Stack(UI_POPUP_STATE::ADEVENTURE_SUB_CHARACTER_SELECT, {this, &UI_PanelSelectGuardian::CloseEvent});
}

void UI_PanelSelectGuardian::ConstituteScrollView(const std::vector<const CharacterStatus*>& friendList) {
  // Hide all rows first, as there may be more than needed: with five rows and three heroes, the
  // last two stay hidden.
  for (const auto& row : scrollItems) SetShown(row, false);
  for (int index = 0; index < std::ssize(friendList); ++index) {
    // The index passes the end by one at most, so a single new row is enough each time.
    if (index == std::ssize(scrollItems)) {
      const Ref<SceneObject> made = LoadTemplate(rowTemplate)->CopyUnder(scrollView->Object());
      scrollItems.push_back(made->Get<UI_ScrollItemSelectGuardian>());
    }
    const CharacterStatus& hero = *friendList[index];
    UI_ScrollItemSelectGuardian::ScrollItemSelectGuardianParam scrollItemParam{
        .panel_parent = *this,
        .level = hero.Level,
        .nick_name = ClassNameOr(hero.ID, UserInfo::instance().Account().NickName),
        .combat_power = hero.TotalPower,
        .leader_character = hero.ID,
        .index = index,
        .guid = hero.ID};
    // ChosenSkillsOf must give at least as many entries as skill_ids holds, since that size alone
    // sets how many are copied.
    std::copy_n(ChosenSkillsOf(hero).begin(), scrollItemParam.skill_ids.size(),
                scrollItemParam.skill_ids.begin());
    SetShown(scrollItems[index], true);
    scrollItems[index]->SetScrollItem(scrollItemParam);
  }
  // Filling the rows removed the mark, so a choice made earlier is shown again here.
  SelectedItemEffect(selectedScrollItemIndex);
  // The grid needs to know which rows are shown, and the view starts over once they are in place.
  grid->Reposition();
  scrollView->Reset();
}

void UI_PanelSelectGuardian::SelectedItem(int index) {
  // A second tap on the chosen row takes the choice back: tapping row 2 twice leaves none.
  selectedScrollItemIndex = index == selectedScrollItemIndex ? none : index;
  SelectedItemEffect(selectedScrollItemIndex);
}

void UI_PanelSelectGuardian::SelectedItemEffect(int index) {
  // Goes through all rows, so the mark of the row chosen before disappears and at most one
  // remains.
  for (int row = 0; row < std::ssize(scrollItems); ++row) scrollItems[row]->SetSelectedEffect(row == index);
}

void UI_PanelSelectGuardian::ClickedDecisionButton() {
  // The second check guards the access below against an index beyond the rows. In both cases the
  // partner becomes 0, and the panel stays open so that the player can still choose.
  if (selectedScrollItemIndex == none || selectedScrollItemIndex >= std::ssize(scrollItems)) {
    UI_StageReady::instance->ChoosePartner(0);
    ShowTooltipText("IDS_Dungeon_SubChar");
    return LogMgr::LogError(LogEnum::Default, "Not Use Web ================= ClickedDecisionButton");
  }
  // This is the hero's ID, which ConstituteScrollView stored as the row's guid.
  UI_StageReady::instance->ChoosePartner(scrollItems[selectedScrollItemIndex]->char_guid);
  ClickedCloseButton();
}

void UI_PanelSelectGuardian::CloseEvent() {
  // Only hides the panel. The rows and the chosen index stay for the next opening.
  Object().SetActive(false);
}
