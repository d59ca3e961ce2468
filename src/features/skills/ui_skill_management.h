#pragma once
#include <map>

#include "features/skills/skill_tabs.h"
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

// The window of the hero's skills: what they do and cost, their runes and books, their points, and the sets
// of the action pad. There is one for the whole run. Its panels share what is chosen here, and whatever
// changes is shown by UpdateSkillManagement. In edition KW there are no tabs, but groups of skills.
class UI_SkillManagement : public Component {
 public:
  static inline Ref<UI_SkillManagement> instance;
  static constexpr std::int32_t CASH_SKILL_POINT_TYPE = 1; // of a level that is paid with crystals

  static void Describe(Kind<UI_SkillManagement>&) {}

  // The window (ui_skill_management.cpp).
  void OnCreate() override;
  void OpenSkillManagement(SKILLTAB tab);
  void CloseSkillManagement(); // what the back key does
  void BackButtonClick() { backEntry.Close(); }
  void SetNewMark(bool isNew);
  void UpdateSkillManagement(); // shows all that is chosen anew
  void OnTouch_ActiveTab();
  void OnTouch_PassiveTab();
  void ChangeSkillGroup(); // to that of the drop-down list
  void ScrollVeiwState(bool canScroll); // a lesson holds the list at its start
  void ToggleSkillResetButton(bool isShown);

  bool IsSkillManagement = false; // it is open
  std::int32_t curCharId = 0; // the class of the hero who is shown
  SKILLTAB curTab = SKILLTAB::Active;

  // The hero's skills, the highest grade of each (skill_lists.cpp).
  void UpdateSkillInfos(); // reads them anew
  SharedSkill FindSkillInActiveList(std::int32_t id) const;
  bool IsPassiveSkill(std::int32_t id) const { return PassiveGroupOf(id) != 0; }
  bool IsMetamorphosis(std::int32_t id) const;
  SharedSkills GetSkillGroup(SKILL_GROUP group) const;
  std::int32_t PassiveGroupOf(std::int32_t id) const; // 0 for any other skill

  SharedSkills listActiveSkill, listMetamorphosisSkill;
  std::map<std::int32_t, SharedSkills> dicPassiveGroupInfo; // by the group's number, from 1

  // What is chosen; the tab follows. It stays chosen by its id, and a skill that becomes another one hands
  // that over.
  void Select(const SharedSkill& skill, std::int32_t rune = 0);
  void ClickSelectSkill(int slotIndex); // as a touch does
  SharedSkill selectSkill; // none for a hero without any of that kind
  std::int32_t selectRune = 0; // of that skill

  // Points and level-ups (skill_points.cpp).
  void SetCharacterSkillPoint();
  int FreePoints() const { return maxSkillpoint - curUseSkillPoint; }
  void OnClick_OpenUpgradeSkill(); // both ask first
  void OnClick_OpenUpgradeCashPassiveSkill();
  void UpgradeSkillLevel(); // of what is chosen
  void OnClick_OpenBuyPoint();
  void OnClick_ResetPoint();
  std::int32_t curUseSkillPoint = 0, curRemainSkillpoint = 0, maxSkillpoint = 0; // bound, free and all

  // Its popups, each with an entry of its own on the back stack.
  void OnTouch_SkillSetting();
  void OpenPopup_UpgradeSkill(); // of what is chosen
  Ref<UI_PanelActiveSkill> panel_activeMain;
  Ref<UI_PanelPassiveSkill> panel_passiveMain;
  Ref<UI_PanelMetamorphosisSkill> panel_MetamorphosisMain;
  Ref<UI_PanelSkillDesc> panel_skillDesc;
  Ref<UI_SkillSetting> panel_skillSettingDesc;
  Ref<UI_PanelUpgradeSkill> panel_upgrade_skill;
  Ref<UI_PanelSkillBook> panel_skillBook;
  Ref<UI_PoupBuyPoint> popupBuyPoint;
  Ref<UI_PopupResetPoint> popupResetPoint;

  // Answers of the server, once `player` keeps what they say (skill_results.cpp).
  void Complete_ImproveSkill();
  void Complete_ImproveRune();
  void Complete_ResetAllSkill();
  void Complete_ResetPartSkill();
  void Complete_BuyPoint();
  void Complete_EquipSkills();
  void OnSkillSetChanged();
  void CompleteEquipSkillSecretBook(); // or one is taken off, or sold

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
  void Refresh(); // after any change

  bool SetSendPacket();
  bool CheckPoint(std::int32_t cost) const;
  bool CheckCash(std::int32_t cost) const;
  void AskForLevelUp(std::string_view text);

  Ref<SceneObject> UIBody, grid, icon_new, btnResetPoint;
  Ref<ScrollView> SkillScr;
  Ref<UI_InvenTap> panel_Tap;
  Ref<Label> curHavePoint;
  Ref<ChoiceList> selectSkillGroup;
  RowPool<UI_SkillSlot> listObjectSlot;
  BackEntry backEntry;
  SKILL_GROUP eSkillGroup = SKILL_GROUP::ALL_SKILL;
  double nextSendTime = 0; // by RealTime()
  // The chosen skill has become another one. The list of skills may say so before the level-up's answer
  // comes.
  bool hasAwoken = false;
};
