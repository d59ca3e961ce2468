#pragma once
#include "stage/trials/tower_lobby.h"

class SnapToCenter;
class Texture;

// A floor in the list.
class UI_TowerOfOrdealFloorScrollViewItem : public Component {
 public:
  static void Describe(Kind<UI_TowerOfOrdealFloorScrollViewItem>& kind);
  void SetScrollItem(const SharedFloor& info);

 private:
  using TexturePtr = std::shared_ptr<Texture>;

  void ShowState(FloorInfo::State state) const;
  void ShowMasonry() const;
  void Light(Label& label, bool lit) const;
  void CreateEventOnClicked() const { UI_TowerOfOrdealManager::instance->SelectFloor(*info); }

  SharedFloor info;
  Ref<Label> floorLabel, stateLabel;
  Color color_unlock_top, color_unlock_bottom, color_lock;
  // Frames and doors for an ordinary floor, for every tenth floor, and for the last one.
  TexturePtr texture_frame_02, texture_frame_03, texture_frame_04;
  TexturePtr texture_lock_door_02, texture_lock_door_03, texture_lock_door_04;
  TexturePtr texture_state_01, texture_state_02; // floor not cleared yet, and cleared
};

// All floors from the top down: the entrance, a few rows that are reused for the visible floors, and the last
// floor.
class UI_TowerOfOrdealFloorScrollView : public Component {
 public:
  static void Describe(Kind<UI_TowerOfOrdealFloorScrollView>& kind);
  void OnStart() override;
  void OnFrame() override;

  void SetActive(bool shown) const { Object().SetActive(shown); }
  void MoveTo(const FloorInfo& floor);

 private:
  using Row = UI_TowerOfOrdealFloorScrollViewItem;

  void CreateRows();
  Ref<SceneObject> CreateRow(std::string_view name, float y) const;
  void CalculateScollItemPosition();
  void OnCenter(Ref<SceneObject> centered) const;

  bool test = false; // if false, the list stays empty
  int item_count = 8;
  float test_scroll_item_size = 0, test_top_scroll_item_size = 0, test_bot_scroll_item_size = 0;

  Ref<SnapToCenter> centerOnChild;
  Ref<SceneObject> itemTop, itemBottom;
  std::vector<Ref<Row>> floorRows; // in the order in which they are shown
  int itemTotalCount = 0;
  float scrollViewOffset = 0;
  // floor in the first row of `floorRows`, from 0
  int currentScrollItemIndex = -1, nextScrollItemIndex = 0;
};
