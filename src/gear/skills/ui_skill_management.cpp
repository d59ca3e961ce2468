/*
 * Builds the skill window from a template, opens and closes it, and draws its list, panels and
 * description. OnCreate has to find the widgets before anything can be shown; opening then fills
 * the skill lists, sets the tab and chooses a first skill. The drawing methods keep no choice of
 * their own: they read curTab, selectSkill and selectRune, or eSkillGroup for the list in the KW
 * edition. That edition has another layout and lacks some panels, so several methods branch on it
 * or check for null.
 */
#include "gear/skills/ui_skill_management.h"

#include "core/helpers/widgets_by_path.h"
#include "core/settings/edition.h"
#include "engine/scene/assets.h"
#include "engine/widgets/button.h"
#include "engine/widgets/choice_list.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll_view.h"
#include "gear/bag/ui_inven_tap.h"
#include "gear/gear_hooks.h"
#include "gear/skills/skill_figures.h"
#include "gear/skills/skill_tab_panels.h"
#include "gear/skills/ui_panel_skill_book.h"
#include "gear/skills/ui_panel_skill_desc.h"
#include "gear/skills/ui_panel_upgrade_skill.h"
#include "gear/skills/ui_popup_reset_point.h"
#include "gear/skills/ui_poup_buy_point.h"
#include "gear/skills/ui_skill_setting.h"
#include "gear/skills/ui_skill_slot.h"
#include "player/account/skill_record.h"
#include "player/account/unseen_gains.h"
#include "player/account/user_info.h"
#include "player/changes.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/notice_manager.h"
#include "ui/hub/page.h"
#include "ui/menu/ui_main_category.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_SkillManagement);

using Window = UI_SkillManagement;
using enum SKILLTAB;

namespace {

constexpr std::string_view rowTemplate = "Prefabs/OutGame/SkillManagement/SkillSlot";

// Finds a widget of the window. Logs an error if it is missing.
template <class Part>
bool Take(Ref<Part>& part, const SceneObject& body, std::string_view path) {
  // A SceneObject is looked up as it is, while the other types are widgets on an object and need
  // the typed lookup.
  if constexpr (std::same_as<Part, SceneObject>) {
    part = CommonMethod::GetUIObject(body, path);
  } else {
    part = UI_Utility<Part>::GetUIComponent(body, path);
  }
  // The result lets the calls be chained with &&.
  return static_cast<bool>(part);
}

bool IsPassiveTab(SKILLTAB tab) {
  return tab == Passive || tab == Metamorphosis;
}

// Returns the position on the pad, counted from 0, or -1 if the skill isn't there. With a pad that
// starts 12, 7, skill 7 gives 1.
int PadSlotOf(std::int32_t skill) {
  const auto pad = UserInfo::instance().GetCurrentCharacterSkill();
  const auto found = std::ranges::find(pad, skill);
  return found == pad.end() ? -1 : static_cast<int>(found - pad.begin());
}

const PageRow page(Page::Skills, {.disablesChat = true}, [] {
  if (Window::instance) Window::instance->OpenSkillManagement(Active);
});

} // namespace

void UI_SkillManagement::OnCreate() {
  instance = *this;
  // A failed setup returns before the handlers are added, so changes of the player's data don't
  // reach a window without its widgets.
  if (!SkillObjSetting())
    return LogMgr::LogError(LogEnum::Default, "UI_SkillManagement - Initialize - SkillObjSetting Fail");
  OnChange(*this, Change::Skills, [this] { Refresh(); });
  // What the player can pay with affects only the description here, and it is redrawn only while
  // the window is open. Changes of skills go to Refresh in either case.
  for (const Change paidWith : {Change::Bag, Change::Purse}) {
    OnChange(*this, paidWith, [this] {
      if (IsSkillManagement) ShowDescInfo();
    });
  }
}

bool UI_SkillManagement::SkillObjSetting() {
  // The KW edition has its own template, with the suffix "_KW".
  const auto layout = LoadTemplate(
      fmt::format("Prefabs/OutGame/SkillManagement/UI SkillManagement{}", IsKwEdition() ? "_KW" : ""));
  if (!layout) return false;
  uiBody = layout->CopyUnder(Object());
  OpenAs(Page::Skills, *uiBody);
  const SceneObject& body = *uiBody;
  // The chain stops at the first widget that isn't found, and the references after it stay empty.
  // Add a widget here only if both layouts have it under the same path.
  const bool hasAll = Take(grid, body, "SKill_Left/Panel_SkillList/Scroll View/Grid") &&
                      Take(skillScrollView, body, "SKill_Left/Panel_SkillList/Scroll View") &&
                      Take(panel_activeMain, body, "Skill_Right/Panel_ActiveMain") &&
                      Take(panel_skillDesc, body, "Skill_Center/Panel_SkillDesc") &&
                      Take(panel_skillBook, body, "PopupGroup/Panel_SkillBook") &&
                      Take(popupBuyPoint, body, "PopupGroup/Panel_BuyPoint") &&
                      Take(popupResetPoint, body, "PopupGroup/Panel_ResetPoint") &&
                      Take(curHavePoint, body, "Skill_Top/Panel_SkillPoint/LB_havePoint") &&
                      Take(newIcon, body, "Skill_Top/Panel_SkillPoint/icon_new") &&
                      Take(resetPointButton, body, "Skill_Top/Panel_SkillPoint/Btn_ResetPoint");
  // The setting panel exists in both editions but under different paths. The drop-down list is
  // filled only in KW; the tabs and the upgrade, passive and metamorphosis panels only elsewhere.
  // Code that both editions run must not use these without a check.
  const bool hasOwn = IsKwEdition()
                          ? Take(panel_skillSettingDesc, body, "Skill_Right_New/Panel_SkillSettingDesc") &&
                                Take(selectSkillGroup, body, "SKill_Left/Popup List")
                          : Take(panel_upgrade_skill, body, "PopupGroup/Panel_UpgradeSkill") &&
                                Take(panel_skillSettingDesc, body, "PopupGroup/Panel_SkillSettingDesc") &&
                                Take(tabPanel, body, "Skill_Top/Panel_Tap/InvenTab_Group") &&
                                Take(panel_passiveMain, body, "Skill_Right/Panel_PassiveMain") &&
                                Take(panel_MetamorphosisMain, body, "Skill_Right/Panel_MetamorphosisMain");
  // Comes before the check, so that an incomplete window is hidden as well.
  uiBody->SetActive(false);
  if (!hasAll || !hasOwn) return false;
  BindButtons();
  return true;
}

void UI_SkillManagement::BindButtons() {
  // Skips a button that the layout doesn't have, so one list of paths can serve both editions.
  const auto bind = [this](std::string_view path, void (Window::*operation)()) {
    if (const auto button = FindWidget<Button>(*uiBody, path))
      button->click.Add(*this, [this, operation] { (this->*operation)(); });
  };
  bind("Panel_TopMenu/BackGroup/Btn_Back", &Window::BackButtonClick);
  bind("Skill_Top/Panel_Tap/InvenTab_Group/Tab_Active", &Window::OnTouch_ActiveTab);
  bind("Skill_Top/Panel_Tap/InvenTab_Group/Tab_Passive", &Window::OnTouch_PassiveTab);
  bind("Skill_Top/Panel_SkillPoint/Btn_AddPoint", &Window::OnClick_OpenBuyPoint);
  bind("Skill_Top/Panel_SkillPoint/Btn_ResetPoint", &Window::OnClick_ResetPoint);
  bind("Skill_Right/Panel_ActiveMain/Btn_ChangeSkill", &Window::OnTouch_SkillSetting);
  // The next two buttons differ only in their path and start the same operation.
  bind("Skill_Center/Panel_SkillDesc/Btn_OpenUpgradeSkill", &Window::OnClick_OpenUpgradeSkill);
  bind("Skill_Center/Panel_SkillDesc/Btn_UpgradeSkill", &Window::OnClick_OpenUpgradeSkill);
  bind("Skill_Center/Panel_SkillDesc/Btn_OpenUpgradeCashPassiveSkill",
       &Window::OnClick_OpenUpgradeCashPassiveSkill);
  bind("Skill_Center/Panel_SkillDesc/Group_Title/SkillSlot", &Window::OpenPopup_UpgradeSkill);
  // Null outside the KW edition, where the tabs take its place.
  if (selectSkillGroup) selectSkillGroup->change.Add(*this, [this] { ChangeSkillGroup(); });
}

void UI_SkillManagement::OpenSkillManagement(SKILLTAB tab) {
  // During the first battle the client doesn't know the hero's skills yet.
  if (UserInfo::instance().GetCurrentCharacterStatus().Skills.empty())
    return ShowTooltipText("IDS_Quest_Tutorial_NotComplete");
  // A second call while the window is open would add its back entry again and throw away the
  // player's choice.
  if (IsSkillManagement || !uiBody) return;
  uiBody->SetActive(true);
  // A lesson puts the first skill of the list on the pad, which takes only active ones.
  if (selectSkillGroup && IsLessonRunning()) selectSkillGroup->Choose(selectSkillGroup->Entries().front());
  // Stays false until the group above has been chosen. If that choice triggers ChangeSkillGroup,
  // it then just stores the group and doesn't choose a skill from lists that aren't filled for
  // this opening yet.
  IsSkillManagement = true;
  curCharId = UserInfo::instance().Account().LeaderCharater;
  backEntry.Open(UI_STATE::SKILL, {this, &Window::CloseSkillManagement});
  // Needs to run before FirstOf, which picks from the lists that are filled here.
  UpdateSkillInfos();
  SetCharacterSkillPoint();
  curTab = tab;
  const SharedSkill first = FirstOf(tab);
  // Only the rune tab starts with a rune, the first one of the first skill. Without a skill or
  // without runes, 0 stands for no rune.
  Select(first, tab == Rune && first && !first->Rune.empty() ? first->Rune.front().ID : 0);
  skillScrollView->Reset();
  SeeSkillPoints();
  SetNewMark(false);
}

void UI_SkillManagement::CloseSkillManagement() {
  backEntry.Remove();
  // Clears the flag and tells whether it was set. A call for a closed window, or a repeated call
  // during closing, ends here and doesn't leave the category twice.
  if (!std::exchange(IsSkillManagement, false)) return;
  uiBody->SetActive(false);
  if (UI_MainCategory::instance) UI_MainCategory::instance->Exit_MainCategory(false);
  // The player has also seen points that he got while the window was open.
  SeeSkillPoints();
  if (!IsKwEdition()) ReloadLessonQuests();
}

void UI_SkillManagement::SetNewMark(bool isNew) {
  SetShown(newIcon, isNew);
}

void UI_SkillManagement::UpdateSkillManagement() {
  ShowPanel();
  ShowList();
  ShowDescInfo();
}

void UI_SkillManagement::ShowPanel() {
  // In KW the setting panel is a fixed part of the window and is filled on every redraw. Elsewhere
  // it is a popup and needs this only while it is open.
  if (IsKwEdition() || panel_skillSettingDesc->IsOpen())
    panel_skillSettingDesc->InitSkillSetting(selectSkill);
  // KW has no tabs or passive panels to update, and its main panel is drawn without a rune.
  if (IsKwEdition()) return panel_activeMain->InitSkill(selectSkill, 0);
  tabPanel->InitTab("bg_tab_01_on", "bg_tab_01_off");
  // Passive and metamorphosis skills share the second tab, so both light number 1.
  tabPanel->SetInvenTab(IsPassiveTab(curTab) ? 1 : 0);
  SetShown(panel_activeMain, !IsPassiveTab(curTab));
  // Groups are numbered from 1 and PassiveGroupOf returns 0 for a skill without one. Looking up 0
  // therefore finds nothing, which also covers the case that no skill is chosen.
  const auto group = dicPassiveGroupInfo.find(selectSkill ? PassiveGroupOf(selectSkill->ID) : 0);
  const bool hasGroup = curTab == Passive && group != dicPassiveGroupInfo.end();
  SetShown(panel_passiveMain, hasGroup);
  SetShown(panel_MetamorphosisMain, curTab == Metamorphosis);
  if (hasGroup) panel_passiveMain->InitPassive(group->first, group->second, selectSkill);
  if (curTab == Metamorphosis)
    panel_MetamorphosisMain->InitMetamorphosis(listMetamorphosisSkill, selectSkill);
  if (!IsPassiveTab(curTab)) panel_activeMain->InitSkill(selectSkill, selectRune);
}

void UI_SkillManagement::ShowList() {
  if (IsKwEdition()) return ShowActiveRows(GetSkillGroup(eSkillGroup));
  IsPassiveTab(curTab) ? ShowPassiveRows() : ShowActiveRows(listActiveSkill);
}

void UI_SkillManagement::ShowActiveRows(const SharedSkills& skills) {
  listObjectSlot.Fill(skills, rowTemplate, *grid, [this](UI_SkillSlot& row, const SharedSkill& skill) {
    // A group in the KW list may hold skills that aren't active ones. They get -1, the same as an
    // active skill that isn't on the pad.
    const bool isActive = FindSkillInActiveList(skill->ID) != nullptr;
    row.InitSlot_Active(skill, isActive ? PadSlotOf(skill->ID) : -1);
    row.SelectObject(selectSkill && selectSkill->ID == skill->ID);
  });
}

// Shows a row for each group of passive skills, and one for all skills that transform the hero.
void UI_SkillManagement::ShowPassiveRows() {
  // Holds pointers to the member lists to avoid copying them. They need to stay valid only until
  // Fill returns, so don't refill the lists from within a row.
  std::vector<std::pair<std::int32_t, const SharedSkills*>> groups;
  for (const auto& [group, skills] : dicPassiveGroupInfo) groups.emplace_back(group, &skills);
  if (!listMetamorphosisSkill.empty()) groups.emplace_back(transformGroup, &listMetamorphosisSkill);
  listObjectSlot.Fill(groups, rowTemplate, *grid, [this](UI_SkillSlot& row, const auto& group) {
    row.InitSlot_Passive(group.first, *group.second);
    // A row stands for a whole group, so it is marked if the chosen skill is one of its members.
    // Unlike in ShowActiveRows, the entries themselves are compared, not their IDs.
    row.SelectObject(std::ranges::count(*group.second, selectSkill) > 0);
  });
}

void UI_SkillManagement::ShowDescInfo() {
  SetShown(panel_skillDesc, selectSkill != nullptr);
  if (!selectSkill) return;
  // A chosen rune goes before the tab. With selectRune at 0 the tab decides, and metamorphosis
  // skills count as passive there.
  if (const VInfo* rune = FindRune(*selectSkill, selectRune)) {
    panel_skillDesc->InitDesc_Rune(*selectSkill, *rune);
  } else if (IsPassiveTab(curTab)) {
    panel_skillDesc->InitDesc_Passive(*selectSkill);
  } else {
    panel_skillDesc->InitDesc_Active(*selectSkill);
  }
}

void UI_SkillManagement::OnTouch_ActiveTab() {
  if (curTab == Active) return;
  // Set here and not left to Select alone: if the hero has no skill of this kind, the null skill
  // can't tell which tab is meant.
  curTab = Active;
  Select(FirstOf(Active));
  skillScrollView->Reset();
}

void UI_SkillManagement::OnTouch_PassiveTab() {
  // Also true for metamorphosis, so touching the tab again keeps the chosen skill instead of
  // jumping back to the first passive one.
  if (IsPassiveTab(curTab)) return;
  curTab = Passive;
  Select(FirstOf(Passive));
  skillScrollView->Reset();
}

void UI_SkillManagement::ChangeSkillGroup() {
  const auto& groups = selectSkillGroup->Entries();
  const auto chosen = std::ranges::find(groups, selectSkillGroup->Chosen());
  // The position in the list is used as the enum value: the third entry gives 2. The entries must
  // therefore stand in the order of SKILL_GROUP.
  if (chosen != groups.end()) eSkillGroup = static_cast<SKILL_GROUP>(chosen - groups.begin());
  if (!IsSkillManagement) return;
  const SharedSkills skills = GetSkillGroup(eSkillGroup);
  // For an empty group the former skill stays chosen, so the description doesn't disappear.
  Select(skills.empty() ? selectSkill : skills.front());
  skillScrollView->Reset();
}

void UI_SkillManagement::ScrollVeiwState(bool canScroll) {
  if (!canScroll) skillScrollView->Reset();
  skillScrollView->SetEnabled(canScroll);
}

void UI_SkillManagement::ToggleSkillResetButton(bool isShown) {
  SetShown(resetPointButton, isShown);
}

void UI_SkillManagement::OnTouch_SkillSetting() {
  panel_skillSettingDesc->OpenPopup(selectSkill);
}

void UI_SkillManagement::OpenPopup_UpgradeSkill() {
  panel_upgrade_skill->OpenPopup();
}
