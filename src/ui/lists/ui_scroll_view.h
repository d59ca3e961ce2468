#pragma once
#include <concepts>
#include <string>
#include <vector>

#include "core/events/callbacks.h"
#include "engine/scene/object.h"
#include "ui/lists/ui_scroll_item.h"

class ScrollView;

// The part of UI_ScrollView that doesn't depend on the type of its records. "Column index" counts the lines
// in the direction of scrolling: the rows of a vertical list, the columns of a horizontal one.
class UI_ScrollViewBase : public Component {
 public:
  static void Describe(Kind<UI_ScrollViewBase>& kind);

  void OnStart() override { Initialize(); }
  void OnFrame() override;

  // Loads the item template and creates the item objects. If the list already has records, shows them.
  void Initialize();
  // Scrolls back to the first record. The item objects follow in the next frame.
  void Reset();
  // Scrolls to the record's line, or to the end if the list ends before it fills the view. The list must have
  // started.
  void ScrollTo(int record);
  // Binds and places every item object.
  virtual void ResetList();
  Ref<ScrollView> GetScrollViewCom() const { return scrollView; }

  std::string scroll_view_name; // name of the scroll view's object; empty: this object
  std::string scroll_item_prefab_name;
  int column_limit = 1; // items side by side
  // The item objects cover the view and a margin. The margin is this long, or as long as that many items,
  // whichever is longer.
  float default_capacity_size = 720;
  int default_capacity_count = 4;
  VoidVoidDelegate onScrollEnd; // called once each time that the player pulls the list past its end

 protected:
  void CalculateNextScrollItemIndex();
  void CalculateScollItemPosition();
  void SlideTo(int line);
  void CheckScrollEndAndCallback();
  void PullBack();

  void SetItemCount(int count);
  virtual void BindItem(SceneObject& item, int record) = 0;

  Ref<ScrollView> scrollView;
  Ref<SceneObject> scrollItemPrefab;
  std::vector<Ref<SceneObject>> scrollItems;
  int itemCapacityCount = 0;
  int itemTotalCount = 0;
  Vec2 scrollItemSize{0};
  int currentScrollColumnIndex = -1; // first line that is shown; -1: none yet
  int nextScrollColumnIndex = 0; // first line that belongs to the view's present position

 private:
  static Routine CoroutineInitialize(Ref<UI_ScrollViewBase> list);
  void LoadItemTemplate();
  void Build();
  void AddItems(int count);
  Vec2 ItemPosition(int item) const;

  bool Vertical() const;
  float Along(Vec2 both) const { return Vertical() ? both.y : both.x; }
  // Sign of the direction in which the object moves when the player scrolls forward.
  float Onward() const { return Vertical() ? 1 : -1; }

  bool templateMissing = false;
  float scrollViewOffset = 0; // position of the object when it shows the first record
  float panelSize = 0;
  float capacitySize = 0;
  float updateOffset = 0; // position of the object until which the first line stays in use
  bool ended = false;
};

// Shows a list of any length with a fixed number of item objects, which are reused as the player scrolls.
// Sits on the object of a scroll view.
template <class ScrollItem, class ScrollInfo>
class UI_ScrollView : public UI_ScrollViewBase {
 public:
  static void Describe(Kind<UI_ScrollView>& kind) { kind.template Extends<UI_ScrollViewBase>(); }

  // The view stays where it is, unless the new records end before it. If the list hasn't started yet, it
  // shows the records when it does.
  void SetListInfo(std::vector<ScrollInfo> infos) {
    allInfos = std::move(infos);
    SetItemCount(static_cast<int>(allInfos.size()));
  }

 protected:
  std::vector<ScrollInfo> allInfos;

 private:
  void BindItem(SceneObject& item, int record) override {
    static_assert(std::derived_from<ScrollItem, UI_ScrollItem<ScrollInfo>>);
    item.Get<ScrollItem>()->SetScrollItem(allInfos[record]);
  }
};
