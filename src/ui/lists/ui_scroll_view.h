#pragma once
#include <concepts>
#include <string>
#include <vector>

#include "core/events/callbacks.h"
#include "engine/scene/object.h"
#include "ui/lists/ui_scroll_item.h"

class ScrollView;

// All of a UI_ScrollView that doesn't depend on its records' type. "Column index" counts the lines along the
// way of scrolling: the rows of a vertical list, the columns of a horizontal one.
class UI_ScrollViewBase : public Component {
 public:
  static void Describe(Kind<UI_ScrollViewBase>& kind);

  void OnStart() override { Initialize(); }
  void OnFrame() override;

  // Loads the item template and makes the item objects, which show the records that it was given so far.
  void Initialize();
  // Back to the first record; the objects follow in the next frame.
  void Reset();
  // Binds and places every item object.
  virtual void ResetList();
  Ref<ScrollView> GetScrollViewCom() const { return scroll_view; }

  std::string scroll_view_name; // where the scroll view is, if not on this object
  std::string scroll_item_prefab_name;
  int column_limit = 1; // items side by side
  // The objects cover the view and a margin: the longer of these two.
  float default_capacity_size = 720;
  int default_capacity_count = 4;
  VoidVoidDelegate onScrollEnd; // once each time that the list is pulled past its end

 protected:
  void CalculateNextScrollItemIndex();
  void CalculateScollItemPosition();
  void CalculateScrollViewAndClipping();
  void CheckScrollEndAndCallback();
  void PullBack();

  void SetItemCount(int count);
  virtual void BindItem(SceneObject& item, int record) = 0;

  Ref<ScrollView> scroll_view;
  Ref<SceneObject> scroll_item_prefab;
  std::vector<Ref<SceneObject>> lst_scroll_item;
  int item_capacity_count = 0;
  int item_total_count = 0;
  Vec2 scroll_item_size{0};
  int curr_scroll_column_index = -1; // the first line that is bound; -1 while none is
  int next_scroll_column_index = 0; // the one that the view asks for

 private:
  static Routine CoroutineInitialize(Ref<UI_ScrollViewBase> list);
  void LoadItemTemplate();
  void Build();
  void AddItems(int count);
  Vec2 ItemPosition(int item) const;

  bool Vertical() const;
  float Along(Vec2 both) const { return Vertical() ? both.y : both.x; }
  // The sign of the way that the object moves as the list goes on.
  float Onward() const { return Vertical() ? 1 : -1; }

  bool templateMissing = false;
  float scroll_view_offset = 0; // where the object stands to show the first record
  float panel_size = 0;
  float capacity_size = 0;
  float update_offset = 0; // from where lines are counted
  bool ended = false;
};

// A list of any length from a fixed number of item objects, which move along as it is dragged. It sits on the
// object of a scroll view.
template <class ScrollItem, class ScrollInfo>
class UI_ScrollView : public UI_ScrollViewBase {
 public:
  static void Describe(Kind<UI_ScrollView>& kind) { kind.template Extends<UI_ScrollViewBase>(); }

  // The view stays where it is, as far as the records reach. A list that hasn't started yet shows them when
  // it does.
  void SetListInfo(std::vector<ScrollInfo> lst_infos_) {
    lst_infos = std::move(lst_infos_);
    SetItemCount(static_cast<int>(lst_infos.size()));
  }

 protected:
  std::vector<ScrollInfo> lst_infos;

 private:
  void BindItem(SceneObject& item, int record) override {
    static_assert(std::derived_from<ScrollItem, UI_ScrollItem<ScrollInfo>>);
    item.Get<ScrollItem>()->SetScrollItem(lst_infos[record]);
  }
};
