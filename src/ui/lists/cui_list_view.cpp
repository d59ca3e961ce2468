#include "ui/lists/cui_list_view.h"

#include "engine/widgets/forget_clicks.h"
#include "engine/widgets/scroll_view.h"
#include "engine/widgets/touch_area.h"
#include "ui/widgets/ui_utility.h"

namespace {

constexpr float usualStrength = 8;

int Fitting(float view, float item) {
  return item > 0 ? std::max(Convert<int>(view / item), 1) : 1;
}

float BoundedShare(float part, float whole) {
  return std::clamp(Share(part, whole), 0.0f, 1.0f);
}

} // namespace

CUIListView::~CUIListView() {
  StopListening();
}

void CUIListView::StopListening() {
  if (m_Panel) m_Panel->moved.Remove(moveHandler);
}

void CUIListView::Init(bool _fixCollider) {
  Clear();
  if (!m_ItemList || !m_Item) return;
  StopListening();
  m_ScrollView = m_ItemList->Get<ScrollView>();
  m_Panel = m_ItemList->Get<Panel>();
  moveHandler = m_Panel->moved.Add([this] { OnMove(); });
  if (m_ScrollView->bar) m_Scrollbar = m_ScrollView->bar;
  m_ScrollView->updatesBar = false;
  m_Item->SetActive(false);
  Measure(_fixCollider);
  for (int i = 0; i < m_MaxItemCount; ++i) {
    m_listItem.push_back({i, m_Item->CopyUnder(m_ItemList, SceneObject::Place::Zero)});
    m_listItem.back().m_GameObject->SetLayerOfAll(m_ItemList->layer);
  }
  Reset();
}

void CUIListView::Measure(bool byTouchArea) {
  const Ref<TouchArea> area = byTouchArea ? m_Item->Get<TouchArea>() : nullptr;
  const Rect bounds = area ? area->LocalRect() : WidgetBounds(*m_Item, true);
  const Vec2 view = m_Panel->Size();
  m_ItemSize = {bounds.width, bounds.height};
  m_TotalItemSize = m_ItemSize + m_ItemPadding;
  const Vec2 step = m_TotalItemSize;
  m_columnCount = Fitting(view.x, step.x);
  m_rowCount = Fitting(view.y, step.y);
  if (m_ScrollView->movement == ScrollMovement::Horizontal) {
    m_bHorizontal = true;
    m_columnCount += m_AddRowORColumn;
    m_InitPosition = Vec2(step.x - view.x, step.y * (m_rowCount - 1)) / 2.0f;
    m_InitBound = -(view.x + m_ItemPadding.x) / 2;
  } else if (m_ScrollView->movement == ScrollMovement::Vertical) {
    m_bHorizontal = false;
    m_rowCount += m_AddRowORColumn;
    m_InitPosition = Vec2(-step.x * (m_columnCount - 1), view.y - step.y) / 2.0f;
    m_InitBound = -(view.y - m_ItemPadding.y) / 2;
  }
  m_MaxItemCount = m_rowCount * m_columnCount;
  blockLength = Length(step * Vec2(m_columnCount, m_rowCount));
}

void CUIListView::Clear() {
  for (const CListViewItem& item : std::exchange(m_listItem, {})) {
    if (item.m_GameObject) item.m_GameObject->Destroy();
  }
}

void CUIListView::Fill(const CListViewItem& item) const {
  const bool exists = item.m_Index < OnGetItemCount();
  item.m_GameObject->name = std::to_string(item.m_Index);
  if (exists) OnUpdateItem(item.m_Index, *item.m_GameObject);
  item.m_GameObject->SetActive(exists);
}

void CUIListView::Reset() {
  if (m_listItem.empty()) return;
  NoteCount();
  int index = 0;
  for (CListViewItem& item : m_listItem) {
    const int line = index / PerLine(), across = index % PerLine();
    const Vec2 cell = m_bHorizontal ? Vec2(line, -across) : Vec2(across, -line);
    item.m_Index = index++;
    Fill(item);
    item.m_GameObject->SetLocalPosition(Vec3(m_InitPosition + m_TotalItemSize * cell, 0));
  }
  m_ScrollView->Reset();
  // Place an empty list here, because the scroll view finds the start of a list by its items.
  if (OnGetItemCount() == 0) m_Panel->Slide(Direction() * ViewCenter());
  LetScroll();
}

// Lets the player scroll only if the items don't fit into the view. Returns true if he can.
bool CUIListView::LetScroll() {
  const bool scrolls = GetContentsSize() >= ViewLength();
  m_ScrollView->SetEnabled(scrolls);
  if (m_Scrollbar) UpdateScrollBars();
  return scrolls;
}

// Drops unfinished clicks if the number of rows has changed, because the rows have moved under the finger.
void CUIListView::NoteCount() {
  const int count = OnGetItemCount();
  if (std::exchange(filledCount, count) != count) ForgetClicks(*m_ItemList);
}

void CUIListView::RefreshOnly() {
  if (!m_listItem.empty()) NoteCount();
  for (const CListViewItem& item : m_listItem) Fill(item);
}

void CUIListView::Refresh() {
  if (m_listItem.empty()) return;
  RefreshOnly();
  const float half = ViewLength() / 2, center = ViewCenter();
  const float last = m_InitBound + std::max(GetContentsSize() - half, half);
  const bool scrolled = m_ScrollView->Enabled();
  // A list that has become too short to scroll doesn't spring back after a drag, so move it back here.
  const bool becameShort = !LetScroll() && scrolled;
  if (center > last || becameShort) Spring(last - center, usualStrength);
}

void CUIListView::OnMove() {
  Update();
  if (m_Scrollbar) UpdateScrollBars();
}

// Moves lines from one end of the block to the other, to keep the block centred on the view.
void CUIListView::Update() {
  if (m_listItem.empty()) return;
  const auto offCenter = [center = ViewCenter(), this](const CListViewItem& item) {
    return Along(Vec2(item.m_GameObject->LocalPosition())) - center;
  };
  while (offCenter(m_listItem.front()) < -blockLength / 2 &&
         GetFirstItemIndex() + m_MaxItemCount < OnGetItemCount()) {
    for (int i = 0; i < PerLine(); ++i) {
      m_listItem.splice(m_listItem.end(), m_listItem, m_listItem.begin());
      Carry(m_listItem.back(), 1);
    }
  }
  while (offCenter(m_listItem.back()) > blockLength / 2 && GetLastItemIndex() >= m_MaxItemCount) {
    for (int i = 0; i < PerLine(); ++i) {
      m_listItem.splice(m_listItem.begin(), m_listItem, std::prev(m_listItem.end()));
      Carry(m_listItem.front(), -1);
    }
  }
}

void CUIListView::Carry(CListViewItem& item, int blocks) {
  SceneObject& object = *item.m_GameObject;
  item.m_Index += blocks * m_MaxItemCount;
  object.SetLocalPosition(object.LocalPosition() + Vec3(Direction() * (blockLength * blocks), 0));
  Fill(item);
}

float CUIListView::GetContentsSize() const {
  const int lines = (OnGetItemCount() + PerLine() - 1) / PerLine();
  return Length(m_TotalItemSize) * lines - (m_bHorizontal ? 0 : m_ItemPadding.y);
}

float CUIListView::ViewCenter() const {
  return Along(m_Panel->Region().Center());
}

float CUIListView::ViewLength() const {
  return Length(m_Panel->Size());
}

// Returns where the view's center has to be to show the item's line first, as far as the content allows.
float CUIListView::FocusOn(int index) const {
  const float half = ViewLength() / 2;
  const float line = Length(m_TotalItemSize) * (index / PerLine());
  return m_InitBound + std::min(std::max(line, half), GetContentsSize() - half);
}

void CUIListView::Spring(float way, float strength) {
  m_ScrollView->Stop();
  PanelSpring::Begin(*m_Panel, Vec2(m_ItemList->LocalPosition()) - Direction() * way, strength);
}

void CUIListView::SetFocus(int index, bool isLastIndex) {
  if (!m_Panel || index > OnGetItemCount()) return;
  const float way = FocusOn(index) - (isLastIndex ? 0 : ViewCenter());
  Spring(m_ScrollView->Enabled() ? way : 0, usualStrength);
}

void CUIListView::SetFocus(int index, float movePower) {
  if (m_Panel && index <= OnGetItemCount()) Spring(FocusOn(index) - ViewCenter(), movePower);
}

void CUIListView::SetMove(float _amount) {
  if (m_ScrollView) m_ScrollView->SetFraction(glm::abs(Direction()) * _amount);
}

void CUIListView::SpringPanel_Target(const Vec3& _pos) {
  if (m_Panel) PanelSpring::Begin(*m_Panel, Vec2(_pos), 0);
}

Ref<SceneObject> CUIListView::GetItem(int index) const {
  const auto found = std::ranges::find(m_listItem, index, &CListViewItem::m_Index);
  return found == m_listItem.end() ? nullptr : found->m_GameObject;
}

void CUIListView::UpdateScrollBars() {
  if (!m_Panel || OnGetItemCount() == 0) return;
  const float half = Convert<int>(ViewLength()) / 2;
  const float size = GetContentsSize();
  const float before = ViewCenter() - half - m_InitBound, after = size - before - half * 2;
  if (m_bHorizontal) return UpdateScrollBars(m_Scrollbar, before, after, size, half * 2, false);
  UpdateScrollBars(m_Scrollbar, after, before, size, half * 2, true);
}

void CUIListView::UpdateScrollBars(Ref<ProgressBar> slider, float contentMin, float contentMax,
                                   float contentSize, float viewSize, bool inverted) {
  if (!slider) return;
  const bool fits = viewSize >= contentSize;
  const float low = BoundedShare(fits ? -contentMin : contentMin, contentSize);
  const float high = BoundedShare(fits ? -contentMax : contentMax, contentSize);
  const float place = low + high > 0.001f ? low / (low + high) : 1;
  slider->SetValue(inverted ? 1 - place : place);
  const float unseen = fits ? BoundedShare(low, contentSize) + BoundedShare(high, contentSize) : low + high;
  if (const auto bar = slider.As<ScrollBar>()) bar->SetSeen(1 - unseen);
}
