#pragma once
#include "engine/scene/object.h"
#include "ui/hub/back_entry.h"
#include "ui/menu/event_delegate.h"

template <class T>
class Kind;
class Sprite;
class TableLayout;
class Toggle;
struct TableDataUIMainCategory;

// A list that drops from a top bar and leads to other windows of the main menu.
class UI_TopMenuSwapUI : public Component {
 public:
  static void Describe(Kind<UI_TopMenuSwapUI>& kind);
  void OnCreate() override;
  void OnEnable() override;
  void OnFrame() override;
  void OnDisable() override;

  // A row is named after its id in the menu's table.
  void OnClickSwapUI(Ref<SceneObject> obj);

  eEventDelegate currentUIType = eEventDelegate::NONE; // the window that holds the bar

 private:
  void AddRow(const TableDataUIMainCategory& entry);
  void CloseList();

  Ref<Sprite> slotsBG;
  Ref<TableLayout> slotsTable;
  Ref<Sprite> slot;
  Ref<Toggle> menu;
  std::vector<const TableDataUIMainCategory*> listSwap;
  BackEntry listEntry;
};
