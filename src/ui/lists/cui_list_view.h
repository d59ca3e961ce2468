#pragma once
#include <functional>
#include <list>

#include "engine/scene/object.h"

class Panel;
class ProgressBar;
class ScrollView;

struct CListViewItem {
  int m_Index = 0; // index of the record that the item shows; the item is hidden if there is no such record
  Ref<SceneObject> m_GameObject;
};

// A list that a window holds as a field and fills through two callbacks. One block of item objects covers the
// view. Lines that leave the view on one side are moved to the other side. Each object is named by its index.
class CUIListView {
 public:
  CUIListView() = default;
  ~CUIListView();
  CUIListView(const CUIListView&) = delete;
  CUIListView& operator=(const CUIListView&) = delete;

  // Builds the block. An item is as large as its widgets, or, with fixCollider, as its touch area.
  void Init(bool fixCollider = false);
  void Clear();
  // Fills the items again and scrolls back to the first one.
  void Reset();
  // Fills the items again. If the view now lies past the end of the list, scrolls back to the end.
  void Refresh();
  void RefreshOnly();

  // Call this before Refresh if the first lines have been removed, to keep showing the same ones.
  void FollowRemoval(int lines);
  // Scrolls smoothly to the line of that index.
  void SetFocus(int index, bool isLastIndex);
  void SetFocus(int index, float movePower);
  // 0 shows the start of the block, 1 its end.
  void SetMove(float amount);
  void SpringPanel_Target(const Vec3& pos);

  float GetContentsSize() const;
  const std::list<CListViewItem>& GetList() const { return items; }
  Ref<SceneObject> GetItem(int index) const;
  int GetFirstItemIndex() const { return items.empty() ? 0 : items.front().m_Index; }
  int GetLastItemIndex() const { return items.empty() ? 0 : items.back().m_Index; }
  Ref<ScrollView> GetScrollViewComponent() const { return scrollView; }

  void UpdateScrollBars();
  // contentMin and contentMax are how much of the content lies beyond each end of the view.
  static void UpdateScrollBars(Ref<ProgressBar> slider, float contentMin, float contentMax, float contentSize,
                               float viewSize, bool inverted);

  // The window sets these before it calls Init.
  Ref<SceneObject> m_ItemList; // has the scroll view
  Ref<SceneObject> m_Item; // is copied for each item
  int m_AddRowORColumn = 2; // lines beyond those that fit the view
  Vec2 m_ItemPadding{0};
  Ref<ProgressBar> m_Scrollbar; // replaced by the scroll view's own bar, if it has one
  std::function<void(int index, SceneObject& item)> OnUpdateItem;
  std::function<int()> OnGetItemCount;

 private:
  void Measure(bool byTouchArea);
  void OnMove();
  void Update();
  void Carry(CListViewItem& item, int blocks);
  void Fill(const CListViewItem& item) const;
  void NoteCount();
  bool LetScroll();
  void StopListening();

  // Distances along the list are counted in its own direction: to the right, or downwards.
  Vec2 Direction() const { return isHorizontal ? Vec2(1, 0) : Vec2(0, -1); }
  float Along(Vec2 place) const { return glm::dot(place, Direction()); }
  float Length(Vec2 size) const { return isHorizontal ? size.x : size.y; }
  int PerLine() const { return isHorizontal ? rowCount : columnCount; }
  float ViewCenter() const;
  float ViewLength() const;
  float FocusOn(int index) const;
  void Spring(float way, float strength);

  Ref<Panel> panel;
  Ref<ScrollView> scrollView;
  int moveHandler = 0;
  std::list<CListViewItem> items; // in ascending order of their indexes
  Vec2 itemSize{0};
  Vec2 totalItemSize{0}; // with the padding
  Vec2 initPosition{0}; // position of the first item
  float initBound = 0; // where the content starts, along the list
  int rowCount = 1, columnCount = 1;
  int maxItemCount = 0;
  float blockLength = 0;
  int filledCount = 0;
  bool isHorizontal = false;
};
