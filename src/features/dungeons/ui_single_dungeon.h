#pragma once
#include "engine/base/handlers.h"
#include "engine/scene/object.h"
#include "ui/hub/back_entry.h"
#include "ui/lists/cui_list_view.h"
#include "ui/menu/event_delegate.h"

template <class T>
class Kind;
class Label;
class Panel;
class Tween;
class UI_SingleDungeon_Slot;
enum class SingleDungeonType : std::int32_t;
enum class UnlockAnimationState : std::int32_t;
enum class eLockState : std::int32_t;

enum class eEnterStep : std::int32_t { FREE };

// The list of the dungeons of one entry of the main menu. It shows only once that a dungeon is unlocked.
class UI_SingleDungeon : public Component {
 public:
  static constexpr std::string_view DUNGEON_TITLE = "Frame/group_bg/head/lbl_title";
  static constexpr std::string_view TIP_NOTICE = "Frame/group_bg/notice/lbl_title";
  static constexpr std::string_view TWEEN_BACKGROUND = "Frame/group_bg";
  static constexpr std::string_view TWEEN_SLOTPANEL = "Frame/Slot_Panel";
  static constexpr std::string_view TRAN_SCROLLVIEW = "Frame/Slot_Panel/ScrollView";
  static constexpr std::string_view BG_INPUTLIMIT = "Frame/bg_InputLimit";
  static constexpr int MAXSLOTTYPE = 5; // the types up to this one have free plays and tickets

  static inline Ref<UI_SingleDungeon> instance;

  static void Describe(Kind<UI_SingleDungeon>& kind);
  void OnCreate() override;
  void OnDisable() override;

  void EventOpen(eEventDelegate action);
  void CloseEvent();
  void OnClicked_MainCategory();
  // Closes the list, and then opens that game mode.
  void OnEventSlot(SingleDungeonType dungeonType, eEnterStep /*step*/, std::int32_t dungeonID);
  void EventClose();
  void ResetPosition();
  void SetlistViewScroll(bool value);

  // The locks and red dots of the rows.
  void Received_UpdateInfo();
  void Update_LockState(SingleDungeonType type,
                        eLockState state); // with the type NONE, each row finds out its own state
  // Returns true if a game mode has free plays that the player hasn't seen today, or if the free battle has a
  // reward for him.
  static bool IsDirtyMark();
  // Doesn't show dungeons as new that were unlocked before the hero was first loaded. Those that he unlocks
  // in single play are shown, although the list is created again afterwards.
  void SetShowUnlockAnimation(int playerLevel);

  Handlers<> focused; // called when the list has stopped at the dungeon of a lesson

 private:
  struct SlotInfo {
    // The state is stored in the table's row, which outlives the list.
    UnlockAnimationState GetUnlockAnimationState() const;
    void SetUnlockAnimationState(UnlockAnimationState state) const;

    std::int32_t _tableID = 0;
    SingleDungeonType _type{};
    Ref<UI_SingleDungeon_Slot> com; // null unless a row shows the dungeon
  };

  void LoadTable(eEventDelegate action);
  void LoadDungeons(eEventDelegate action);
  void OnUpdateSlot(int index, SceneObject& row);
  int OnGetSlotCount() const { return static_cast<int>(listSlot.size()); }
  static void UpdateDirtyMark(const SlotInfo& slot);
  void SeeNewPlays() const; // hides the red dot that leads to the list
  Routine ShowUnlocks(); // one after the other
  Routine FocusForTutorial();
  Routine TweenReverse(SingleDungeonType type, std::int32_t dungeonID);

  Ref<Label> dungeonTitleLabel, noticeLabel;
  Ref<SceneObject> noticeTransform, scrollViewObject, rowTemplate;
  // `bgInputLimit` covers the list while dungeons are unlocked or the list slides away. `slide` is shown only
  // while it slides, and disables the back key.
  Ref<SceneObject> bgInputLimit, slide;
  Ref<Tween> backgroundTween, slotPanelTween;
  Ref<Panel> scrollViewPanel;
  CUIListView singleView;
  std::vector<SlotInfo> listSlot;
  BackEntry backEntry;
};
