/*
 * Shows a list of any length with a fixed number of rows, which are reused while the player
 * scrolls. Init copies the template often enough to fill the view and a few lines more, and has to
 * run before the rest. Reset lays the rows out from the first record. Each move of the panel then
 * carries lines from one end of the block to the other and fills them anew through OnGetItemCount
 * and OnUpdateItem. The rows in items stay sorted by index, so the front and the back are the ends
 * of the block.
 */
#include "ui/lists/cui_list_view.h"

#include "engine/widgets/forget_clicks.h"
#include "engine/widgets/scroll_view.h"
#include "engine/widgets/touch_area.h"
#include "ui/widgets/ui_utility.h"

namespace {

constexpr float usualStrength = 8;

// At least 1, because PerLine is used as a divisor. A view of 480 and items of 120 give 4; an item
// of 600 in the same view still gives 1.
int Fitting(float view, float item) {
  return item > 0 ? std::max(Convert<int>(view / item), 1) : 1;
}

// The bounds matter while the list is dragged past an end, when the part before or after the view
// is negative.
float BoundedShare(float part, float whole) {
  return std::clamp(Share(part, whole), 0.0f, 1.0f);
}

} // namespace

CUIListView::~CUIListView() {
  StopListening();
}

// The handler holds a plain pointer to this list, so it must be gone before the list is. The panel
// may have been destroyed first.
void CUIListView::StopListening() {
  if (panel) panel->moved.Remove(moveHandler);
}

void CUIListView::Init(bool fixCollider) {
  Clear();
  if (!m_ItemList || !m_Item) return;
  // Has to come before panel is replaced, because the handler sits on the old one. Without it, a
  // second Init would leave two handlers.
  StopListening();
  scrollView = m_ItemList->Get<ScrollView>();
  panel = m_ItemList->Get<Panel>();
  moveHandler = panel->moved.Add([this] { OnMove(); });
  if (scrollView->bar) m_Scrollbar = scrollView->bar;
  // The scroll view knows just the rows that exist, not the whole list, so UpdateScrollBars works
  // out the bar from the number of records.
  scrollView->updatesBar = false;
  m_Item->SetActive(false);
  Measure(fixCollider);
  for (int i = 0; i < maxItemCount; ++i) {
    items.push_back({i, m_Item->CopyUnder(m_ItemList, SceneObject::Place::Zero)});
    items.back().m_GameObject->SetLayerOfAll(m_ItemList->layer);
  }
  Reset();
}

// Example for a vertical list: a view of 300 by 500, steps of 100 by 100 and two added rows give 3
// columns and 7 rows, so 21 items and a block 700 long. The first item's centre lies at (-100,
// 200), the upper left cell.
void CUIListView::Measure(bool byTouchArea) {
  const Ref<TouchArea> area = byTouchArea ? m_Item->Get<TouchArea>() : nullptr;
  const Rect bounds = area ? area->LocalRect() : WidgetBounds(*m_Item, true);
  const Vec2 view = panel->Size();
  itemSize = {bounds.width, bounds.height};
  totalItemSize = itemSize + m_ItemPadding;
  const Vec2 step = totalItemSize;
  columnCount = Fitting(view.x, step.x);
  rowCount = Fitting(view.y, step.y);
  if (scrollView->movement == ScrollMovement::Horizontal) {
    isHorizontal = true;
    columnCount += m_AddRowORColumn;
    initPosition = Vec2(step.x - view.x, step.y * (rowCount - 1)) / 2.0f;
    // initBound is where the content starts, measured along the scrolling direction: -250 for a
    // view 500 long without padding.
    initBound = -(view.x + m_ItemPadding.x) / 2;
  } else if (scrollView->movement == ScrollMovement::Vertical) {
    isHorizontal = false;
    rowCount += m_AddRowORColumn;
    initPosition = Vec2(-step.x * (columnCount - 1), view.y - step.y) / 2.0f;
    initBound = -(view.y - m_ItemPadding.y) / 2;
  }
  // Counts the added lines too. They make the block longer than the view, so that a line can be
  // moved before a gap shows.
  maxItemCount = rowCount * columnCount;
  blockLength = Length(step * Vec2(columnCount, rowCount));
}

void CUIListView::Clear() {
  for (const CListViewItem& item : std::exchange(items, {})) {
    if (item.m_GameObject) item.m_GameObject->Destroy();
  }
}

// Rows past the end of the list are hidden and never ask for a record. The others are filled
// before they are shown.
void CUIListView::Fill(const CListViewItem& item) const {
  const bool exists = item.m_Index < OnGetItemCount();
  item.m_GameObject->name = std::to_string(item.m_Index);
  if (exists) OnUpdateItem(item.m_Index, *item.m_GameObject);
  item.m_GameObject->SetActive(exists);
}

void CUIListView::Reset() {
  if (items.empty()) return;
  filledCount = OnGetItemCount();
  ForgetClicks(*m_ItemList); // the rows may show other records
  int index = 0;
  for (CListViewItem& item : items) {
    const int line = index / PerLine(), across = index % PerLine();
    const Vec2 cell = isHorizontal ? Vec2(line, -across) : Vec2(across, -line);
    item.m_Index = index++;
    Fill(item);
    item.m_GameObject->SetLocalPosition(Vec3(initPosition + totalItemSize * cell, 0));
  }
  scrollView->Reset();
  // Place an empty list here, because the scroll view finds the start of a list by its items.
  if (OnGetItemCount() == 0) panel->Slide(Direction() * ViewCenter());
  LetScroll();
}

// Lets the player scroll only if the items don't fit into the view. Returns true if he can.
bool CUIListView::LetScroll() {
  // Content exactly as long as the view can still be scrolled.
  const bool scrolls = GetContentsSize() >= ViewLength();
  scrollView->SetEnabled(scrolls);
  if (m_Scrollbar) UpdateScrollBars();
  return scrolls;
}

// Drops unfinished clicks if the number of rows has changed, because the rows have moved under the finger.
void CUIListView::NoteCount() {
  const int count = OnGetItemCount();
  if (std::exchange(filledCount, count) != count) ForgetClicks(*m_ItemList);
}

// Fills the rows again where they are. The view doesn't move, even if the list has become shorter;
// Refresh takes care of that.
void CUIListView::RefreshOnly() {
  if (!items.empty()) NoteCount();
  for (const CListViewItem& item : items) Fill(item);
}

void CUIListView::Refresh() {
  if (items.empty()) return;
  RefreshOnly();
  const float half = ViewLength() / 2, center = ViewCenter();
  // The farthest centre the view may have. With a view of 500 that starts at -250 and content of
  // 1200, it is -250 + 950 = 700. If the content shrinks to 800, it is 300, and a view at 700
  // springs back by 400. Content shorter than the view gives 0, the starting place.
  const float last = initBound + std::max(GetContentsSize() - half, half);
  // Read this before LetScroll, which changes it.
  const bool scrolled = scrollView->Enabled();
  // A list that has become too short to scroll doesn't spring back after a drag, so move it back here.
  const bool becameShort = !LetScroll() && scrolled;
  if (center > last || becameShort) Spring(last - center, usualStrength);
}

// Keeps the same records in sight when lines before the view are removed. The view goes back by
// their length, but not past the start: with steps of 100, three removed lines and only 200 before
// the view, it moves 200.
void CUIListView::FollowRemoval(int lines) {
  const float seen = ViewCenter() - ViewLength() / 2 - initBound; // length of the list before the view
  const float removed = std::min(Length(totalItemSize) * lines, seen);
  if (removed > 0) panel->Slide(Direction() * removed);
}

void CUIListView::OnMove() {
  Update();
  if (m_Scrollbar) UpdateScrollBars();
}

// Moves lines from one end of the block to the other, to keep the block centred on the view.
void CUIListView::Update() {
  if (items.empty()) return;
  const auto offCenter = [center = ViewCenter(), this](const CListViewItem& item) {
    return Along(Vec2(item.m_GameObject->LocalPosition())) - center;
  };
  while (offCenter(items.front()) < -blockLength / 2 &&
         GetFirstItemIndex() + maxItemCount < OnGetItemCount()) {
    for (int i = 0; i < PerLine(); ++i) {
      items.splice(items.end(), items, items.begin());
      Carry(items.back(), 1);
    }
  }
  // The last index has to be at least maxItemCount, or the carried row would get a negative index.
  while (offCenter(items.back()) > blockLength / 2 && GetLastItemIndex() >= maxItemCount) {
    for (int i = 0; i < PerLine(); ++i) {
      items.splice(items.begin(), items, std::prev(items.end()));
      Carry(items.front(), -1);
    }
  }
}

// Index and position have to change together: maxItemCount items take up exactly blockLength. Fill
// comes last, because it reads the new index.
void CUIListView::Carry(CListViewItem& item, int blocks) {
  SceneObject& object = *item.m_GameObject;
  item.m_Index += blocks * maxItemCount;
  object.SetLocalPosition(object.LocalPosition() + Vec3(Direction() * (blockLength * blocks), 0));
  Fill(item);
}

// A line that is only partly filled counts in full: 7 items at three per line make 3 lines. A
// vertical list leaves out the padding after its last line.
float CUIListView::GetContentsSize() const {
  const int lines = (OnGetItemCount() + PerLine() - 1) / PerLine();
  return Length(totalItemSize) * lines - (isHorizontal ? 0 : m_ItemPadding.y);
}

float CUIListView::ViewCenter() const {
  return Along(panel->Region().Center());
}

float CUIListView::ViewLength() const {
  return Length(panel->Size());
}

// Returns where the view's center has to be to show the item's line first, as far as the content allows.
float CUIListView::FocusOn(int index) const {
  const float half = ViewLength() / 2;
  const float line = Length(totalItemSize) * (index / PerLine());
  // For content longer than the view, the centre stays half a view away from both ends. With a
  // view of 500 and content of 1200, the distance from the start lies between 250 and 950.
  return initBound + std::min(std::max(line, half), GetContentsSize() - half);
}

// A positive way leads towards the end of the list. The panel has to move the opposite way, hence
// the minus. Stopping the scroll view first keeps a drag that is still running out from working
// against the spring.
void CUIListView::Spring(float way, float strength) {
  scrollView->Stop();
  PanelSpring::Begin(*panel, Vec2(m_ItemList->LocalPosition()) - Direction() * way, strength);
}

// An index equal to the number of items is still accepted; a higher one is ignored. A list that
// can't scroll gets a way of 0 and stays where it is.
void CUIListView::SetFocus(int index, bool isLastIndex) {
  if (!panel || index > OnGetItemCount()) return;
  const float way = FocusOn(index) - (isLastIndex ? 0 : ViewCenter());
  Spring(scrollView->Enabled() ? way : 0, usualStrength);
}

void CUIListView::SetFocus(int index, float movePower) {
  if (panel && index <= OnGetItemCount()) Spring(FocusOn(index) - ViewCenter(), movePower);
}

void CUIListView::SetMove(float amount) {
  if (scrollView) scrollView->SetFraction(glm::abs(Direction()) * amount);
}

void CUIListView::SpringPanel_Target(const Vec3& pos) {
  if (panel) PanelSpring::Begin(*panel, Vec2(pos), 0);
}

// Returns null for a record that has no row at the moment. Don't keep the result, because
// scrolling gives the same object to another record.
Ref<SceneObject> CUIListView::GetItem(int index) const {
  const auto found = std::ranges::find(items, index, &CListViewItem::m_Index);
  return found == items.end() ? nullptr : found->m_GameObject;
}

void CUIListView::UpdateScrollBars() {
  if (!panel || OnGetItemCount() == 0) return;
  // The whole-number division makes the view's length even: 501 counts as 500.
  const float half = Convert<int>(ViewLength()) / 2;
  const float size = GetContentsSize();
  const float before = ViewCenter() - half - initBound, after = size - before - half * 2;
  if (isHorizontal) return UpdateScrollBars(m_Scrollbar, before, after, size, half * 2, false);
  // Vertical example: content 1200, view 500, 100 before it and 600 after. The shares are 0.5 and
  // 0.083, so place is 0.857, turned round 0.143, which is 100 of the 700 unseen. The bar shows
  // 0.417 as seen, 500 of 1200.
  UpdateScrollBars(m_Scrollbar, after, before, size, half * 2, true);
}

void CUIListView::UpdateScrollBars(Ref<ProgressBar> slider, float contentMin, float contentMax,
                                   float contentSize, float viewSize, bool inverted) {
  if (!slider) return;
  const bool fits = viewSize >= contentSize;
  // If the content fits, the space before or after it is negative where the view is empty, so the
  // sign is turned to measure that empty space.
  const float low = BoundedShare(fits ? -contentMin : contentMin, contentSize);
  const float high = BoundedShare(fits ? -contentMax : contentMax, contentSize);
  // With nothing unseen there is no ratio to form, and the division would be by zero.
  const float place = low + high > 0.001f ? low / (low + high) : 1;
  slider->SetValue(inverted ? 1 - place : place);
  const float unseen = fits ? BoundedShare(low, contentSize) + BoundedShare(high, contentSize) : low + high;
  if (const auto bar = slider.As<ScrollBar>()) bar->SetSeen(1 - unseen);
}
