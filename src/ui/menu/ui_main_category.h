#pragma once
#include <array>
#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "ui/hub/back_entry.h"
#include "ui/menu/event_delegate.h"

template <class T>
class Kind;
class Button;
class Label;
class ShortcutSlot;
class Tween;
enum class QUEST_TAB : std::int32_t;

enum class ePanelStep : std::int32_t { PANEL_STEP_1, PANEL_STEP_2 };
enum class ePrefab_LR : std::int32_t { LEFT, RIGHT };

// The main menu: two columns of slots, created from its table. The header of a group slides out the group's
// entries beside it. Any other entry closes the menu and then runs its action.
class UI_MainCategory : public Component {
 public:
  static constexpr std::size_t PANEL_SLOT_MAXCOUNT = 7; // groups in a column
  static constexpr float TWEEN_DURATION_OPEN = 0.25f, TWEEN_DURATION_CLOSE = 0.15f;
  static constexpr float TWEENALPHA_DURATION_OPEN = 0.5f, TWEENALPHA_DURATION_CLOSE = 0.1f;
  static constexpr std::string_view SLOT_PREFAB_LEFT = "Prefabs/OutGame/OutGameEtc/shortcut_slot_L";
  static constexpr std::string_view SLOT_PREFAB_RIGHT = "Prefabs/OutGame/OutGameEtc/shortcut_slot_R";

  static inline Ref<UI_MainCategory> instance;

  static void Describe(Kind<UI_MainCategory>& kind);
  void OnCreate() override;
  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;

  // Slots and their locks (ui_main_category.cpp).
  void MakeStruct_loadTable();
  // Returns false if there is no place for the slot.
  bool AddSlot(Ref<SceneObject> objectSlot, int eLeftRight, int groupID, int subID, float height);
  void Enable_SceneChange() { Refresh_SlotStatus(); }
  void Refresh_SlotStatus();
  void Update_Slot(bool lock);
  void Visible_Slot_Top(int tableGroupID, bool lock);
  void Visible_Slot_Bottom(int tableSubID, bool lock);
  void Visible_Slot(eEventDelegate event, bool lock);
  Ref<ShortcutSlot> FindSlot(eEventDelegate event) const; // returns the first slot with that action

  // Opening and closing.
  void Event_SelectSlot(int groupID, std::string_view tranName);
  // Returns false if that header is selected already. With `flag`, deselects the old header without selecting
  // another one.
  bool Deselect_Slot(int groupID, std::string_view tranName, bool flag);
  void SetCurrentStep(ePanelStep step);
  void ClosePanel(eEventDelegate a); // slides the menu out, and then runs the action
  void CloseEvent();
  void OnClickedExit();
  void OnExit(eEventDelegate delegate);
  void Exit_MainCategory(bool shortcutClick); // called when a window closes that was opened from the menu
  void InitData();
  void PlayUI_TOP(bool flag);
  void FinishedFadeIn_Top();
  void FinishedFadeIn_Bottom();
  void ResetExitInfo();

  // Red dots and up marks (main_category_marks.cpp). A header shows the marks of its group's entries.
  void SetDirty(eEventDelegate object, bool visible);
  void Set_TopDirtyMark(int subID, bool visible);
  void RefreshDirty_TopDepth();
  void Clear_DirtyMark() { dirtyMarkedSubIds.clear(); }
  void SetUp(eEventDelegate object, bool visible);
  void RefreshUp_TopDepth();
  void Add_UpMark(int subID, bool visible) { upMarkedSubId = visible ? subID : -1; }

  // Actions (main_category_actions.cpp).
  void ExecuteEvent(eEventDelegate delegate);
  void OnChangeCharacter();
  void OnEquipment();
  void OnSkill();
  void OnSkillPassive();
  void OnVehicle();
  void OnUpgradeClass();
  void OnAchievement(QUEST_TAB questTab, bool stopAlarm);
  void OnAchievement_Tap();
  void OnADMission();
  void OnStore();
  void OnPassStore();
  void OnCostume();
  void OnGameOption();
  void OnDungeonSingle();
  void OnBossEventDungeon();
  void OnServerBattle();
  void OnFriend();
  void CollectionBook();
  void ItemCollectionBook();
  void JournalItemBook(eEventDelegate book);
  void OnRank();
  void OnDailyBook();
  void OnQuestBook();
  void OnEvent();
  void OnBoard();
  void OnCommunity();
  static bool CheckPackageAppIsPresent(const std::string& package);
  // Opens the page in the network's app if that is installed, or else as a web page. Nothing calls this.
  static void OpenFacebookPage(const std::string& pageID);
  void OnExchangeMarket();
  void OnNormal_ItemMake();
  void OnNickNameTitle();
  void ResetNavController();

  // The guild's actions (main_category_guild.cpp).
  void OnGuildLobby();
  void OnGuildManager_MyGuild();
  static void SetGuildData();
  void OnGuildWar();
  void OnGuildWar_Strength();

  bool IsUIMainCategory = false; // the menu is shown
  bool SceneChange = false; // the action leaves the scene, so the HUD stays hidden

 private:
  // A strip of slots that slides in. Its container has a node for each group; all top entries are in node 0.
  struct Step {
    void Find(const SceneObject& column, std::string_view name);
    void Show(bool shown) const;
    bool IsShown() const;
    void SlideOut() const;
    Ref<SceneObject> Node(int key) const;
    // Shrinks a group with many entries, so that the last one still lies on the panel.
    void FitIn(SceneObject& node, float height) const;
    std::vector<Ref<ShortcutSlot>> Slots(int key) const;

    Ref<SceneObject> panel, container, startpoint;
    Ref<Tween> slide;
  };

  void OpenGroup(ePrefab_LR side, const SceneObject& node);
  Routine PanelDownReverse(bool left);
  Routine CloseAndRunEntry(eEventDelegate action, bool isBottomOpen);
  void WarpToGuildLobby();

  Ref<SceneObject> leftObject, rightObject, exitColliderObject;
  std::array<Step, 2> tops, bottoms; // by ePrefab_LR
  Ref<Button> exitStep1Button, exitStep2Button;
  Ref<Label> exitLabel;
  Ref<Tween> infoTween, clockFade;
  std::vector<Ref<ShortcutSlot>> slots; // in the table's order
  int shownLevel = 0; // the hero's level, which may rise while the menu is open
  ePanelStep currentSTEP = ePanelStep::PANEL_STEP_1;
  std::string selectedHeader; // the selected header's path in its container
  std::vector<int> dirtyMarkedSubIds; // the groups that have a red dot
  int upMarkedSubId = -1;
  BackEntry backEntry;
};
