#pragma once
#include "engine/scene/kind.h"
#include "ui/menu/event_delegate.h"

class Button;
class Label;
class Sprite;
struct TableDataUIMainCategory;

enum class eStatusSlot : std::int32_t { UNLOCK, LOCK };
enum class eSelectSlot : std::int32_t { NONE, SELECT };

// One slot of the main menu. A click hands its action to the menu. The slot can be locked by its row, the
// scene or the player's level; a click may then show the reason.
class ShortcutSlot : public Component {
 public:
  static void Describe(Kind<ShortcutSlot>& kind);
  void OnCreate() override;

  void Register_SlotEvent(eEventDelegate delegate, eStatusSlot locked, int lv);
  void AddContents(const TableDataUIMainCategory* tableData);
  void Update_Slot(bool forceLock);
  void Update_Select(eSelectSlot eSelect);

  eStatusSlot GetStatus() const { return status; } // nothing calls this
  eEventDelegate GetDelegate() const { return eventDelegate; }
  int OpenLevel() const { return openLv; }
  void SetSelect(eSelectSlot select) { selectSlot = select; } // nothing calls this

  void SetPanelDepth(int depth);
  void SetDirty(bool shown); // the red dot
  void SetUp(bool shown);
  bool GetActiveStateDirtyMark() const;
  // Returns the height of the button, by which the menu stacks its slots.
  float GetWidth_BoxCollider() const;

  int table_groupID = 0, table_subID = 0;

 private:
  void OnClick(eEventDelegate action);
  void OnPanel();
  void ShowWhyLocked() const;
  void CheckLevel();

  eStatusSlot status = eStatusSlot::UNLOCK; // locked by the table's row or the scene
  eStatusSlot levelStatus = eStatusSlot::UNLOCK;
  eStatusSlot firstLockTable = eStatusSlot::UNLOCK;
  eEventDelegate eventDelegate = eEventDelegate::NONE;
  eSelectSlot selectSlot = eSelectSlot::NONE;
  int openLv = 0;
  int clickHandler = 0;

  Ref<Button> iconButton;
  Ref<Sprite> icon;
  Ref<Label> title, level;
  Ref<SceneObject> select, lock, levelLock, dirtySprite, upSprite;
};
