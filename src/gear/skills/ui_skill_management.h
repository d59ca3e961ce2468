#pragma once
#include <map>

#include "gear/skills/skill_tabs.h"
#include "ui/hub/back_entry.h"
#include "ui/lists/row_pool.h"

class ChoiceList;
class Label;
class ScrollView;
class UI_InvenTap;
class UI_PanelActiveSkill;
class UI_PanelMetamorphosisSkill;
class UI_PanelPassiveSkill;
class UI_PanelSkillBook;
class UI_PanelSkillDesc;
class UI_PanelUpgradeSkill;
class UI_PopupResetPoint;
class UI_PoupBuyPoint;
class UI_SkillSetting;
class UI_SkillSlot;

// The window of the hero's skills: their effects and prices, runes, books and points, and the sets of the
// action pad. One object exists for the whole run of the program. Its panels show what is chosen here;
// UpdateSkillManagement redraws them. In the edition KW, there are no tabs, but groups of skills.
class UI_SkillManagement : public Component {
 public:
  static inline Ref<UI_SkillManagement> instance;
  // Value of upgradeSkillPointType for levels that cost crystals.
  static constexpr std::int32_t CASH_SKILL_POINT_TYPE = 1;

  static void Describe(Kind<UI_SkillManagement>&) {}

  // Opening, closing and redrawing the window (ui_skill_management.cpp).
  void OnCreate() override;
  void OpenSkillManagement(SKILLTAB tab);
  void CloseSkillManagement(); // called by the back key
  void BackButtonClick() { backEntry.Close(); }
  void SetNewMark(bool isNew);
  void UpdateSkillManagement(); // redraws everything for the present choice
  void OnTouch_ActiveTab();
  void OnTouch_PassiveTab();
  void ChangeSkillGroup(); // shows the group that is chosen in the drop-down list
  void ScrollVeiwState(bool canScroll); // a lesson disables scrolling, with the list at its start
  void ToggleSkillResetButton(bool isShown);

  bool IsSkillManagement = false; // true while the window is open
  std::int32_t curCharId = 0; // class of the hero who is shown
  SKILLTAB curTab = SKILLTAB::Active;

  // Lists of the hero's skills, with the highest grade of each (skill_lists.cpp).
  void UpdateSkillInfos(); // fills the lists again
  SharedSkill FindSkillInActiveList(std::int32_t id) const;
  bool IsPassiveSkill(std::int32_t id) const { return PassiveGroupOf(id) != 0; }
  bool IsMetamorphosis(std::int32_t id) const;
  SharedSkills GetSkillGroup(SKILL_GROUP group) const;
  std::int32_t PassiveGroupOf(std::int32_t id) const; // returns 0 if the skill isn't in a group

  SharedSkills listActiveSkill, listMetamorphosisSkill;
  std::map<std::int32_t, SharedSkills> dicPassiveGroupInfo; // by number of the group, from 1

  // The chosen skill and rune. Choosing also switches the tab. If the skill becomes another one, that one is
  // chosen.
  void Select(const SharedSkill& skill, std::int32_t rune = 0);
  void ClickSelectSkill(int slotIndex); // same as a touch on the row
  SharedSkill selectSkill; // null if the hero has no skill of that kind
  std::int32_t selectRune = 0; // rune of the chosen skill; 0: none

  // Points and level-ups (skill_points.cpp).
  void SetCharacterSkillPoint();
  int FreePoints() const { return maxSkillpoint - curUseSkillPoint; }
  void OnClick_OpenUpgradeSkill(); // this and the next function ask the player first
  void OnClick_OpenUpgradeCashPassiveSkill();
  void UpgradeSkillLevel(); // levels up the chosen skill or rune
  void OnClick_OpenBuyPoint();
  void OnClick_ResetPoint();
  // Spent, free, and all points.
  std::int32_t curUseSkillPoint = 0, curRemainSkillpoint = 0, maxSkillpoint = 0;

  // Popups of the window. Each has its own entry on the back stack.
  void OnTouch_SkillSetting();
  void OpenPopup_UpgradeSkill(); // for the chosen skill
  Ref<UI_PanelActiveSkill> panel_activeMain;
  Ref<UI_PanelPassiveSkill> panel_passiveMain;
  Ref<UI_PanelMetamorphosisSkill> panel_MetamorphosisMain;
  Ref<UI_PanelSkillDesc> panel_skillDesc;
  Ref<UI_SkillSetting> panel_skillSettingDesc;
  Ref<UI_PanelUpgradeSkill> panel_upgrade_skill;
  Ref<UI_PanelSkillBook> panel_skillBook;
  Ref<UI_PoupBuyPoint> popupBuyPoint;
  Ref<UI_PopupResetPoint> popupResetPoint;

  // Called after an answer of the server has changed `player` (skill_results.cpp).
  void Complete_ImproveSkill();
  void Complete_ImproveRune();
  void Complete_ResetAllSkill();
  void Complete_ResetPartSkill();
  void Complete_BuyPoint();
  void Complete_EquipSkills();
  void OnSkillSetChanged();
  void CompleteEquipSkillSecretBook(); // also called after a book was removed or sold

 private:
  bool SkillObjSetting();
  void BindButtons();
  SharedSkill FirstOf(SKILLTAB tab) const;
  void ShowPanel();
  void ShowDescInfo();
  void ShowList();
  void ShowActiveRows(const SharedSkills& skills);
  void ShowPassiveRows();

  bool UpdateSelectSkill();
  void Refresh(); // call after any change

  bool SetSendPacket();
  bool CanSpend(std::int32_t cost) const;
  bool CheckCash(std::int32_t cost) const;
  void AskForLevelUp(std::string_view text);

  Ref<SceneObject> uiBody, grid, newIcon, resetPointButton;
  Ref<ScrollView> skillScrollView;
  Ref<UI_InvenTap> tabPanel;
  Ref<Label> curHavePoint;
  Ref<ChoiceList> selectSkillGroup;
  RowPool<UI_SkillSlot> listObjectSlot;
  BackEntry backEntry;
  SKILL_GROUP eSkillGroup = SKILL_GROUP::ALL_SKILL;
  double nextSendTime = 0; // earliest time of the next request, by RealTime()
  // True if the chosen skill has become another one. The list of skills may say so before the answer to the
  // level-up arrives.
  bool hasAwoken = false;
};
