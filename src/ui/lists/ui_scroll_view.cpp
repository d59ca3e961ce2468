/*
 * Shows a long list with a block of item objects that is given other records as the view moves.
 * Initialize starts a routine that waits for the clipped panel, then Build measures the view and
 * makes the objects. From then on OnFrame turns the scroll view's position into the first line of
 * the block, and the objects are bound and placed again when that line changes. SetItemCount may
 * come before or after Build, as the count is kept until the block exists. A
 * currentScrollColumnIndex of -1 means that everything has to be bound anew.
 */
#include "ui/lists/ui_scroll_view.h"

#include "core/helpers/log_mgr.h"
#include "core/resources/asset_bundle_manager.h"
#include "engine/widgets/forget_clicks.h"
#include "engine/widgets/scroll_view.h"
#include "engine/widgets/touch_area.h"
#include "ui/widgets/ngui_container.h"

void UI_ScrollViewBase::Describe(Kind<UI_ScrollViewBase>& kind) {
  kind.Member("scroll_view_name", &UI_ScrollViewBase::scroll_view_name);
  kind.Member("scroll_item_prefab_name", &UI_ScrollViewBase::scroll_item_prefab_name);
  kind.Member("column_limit", &UI_ScrollViewBase::column_limit);
  kind.Member("default_capacity_size", &UI_ScrollViewBase::default_capacity_size);
  kind.Member("default_capacity_count", &UI_ScrollViewBase::default_capacity_count);
}

void UI_ScrollViewBase::Initialize() {
  // Run the routine on another component: if the window is hidden, routines of this one end.
  const Ref<Component> assets = AssetBundleManager::instance;
  (assets ? *assets : *this).StartRoutine(CoroutineInitialize(*this));
}

Routine UI_ScrollViewBase::CoroutineInitialize(Ref<UI_ScrollViewBase> list) {
  LogMgr::Log(LogEnum::Default, "Scrollview Init");
  LogMgr::Log(LogEnum::Default, "Name : {0}", list->scroll_view_name);
  LogMgr::Log(LogEnum::Default, "scroll_item_prefab_name : {0}", list->scroll_item_prefab_name);
  list->scrollView = list->Object().Get<ScrollView>();
  if (!list->scrollView)
    list->scrollView = NGUIContainer(list->Object()).GetNGUI<ScrollView>(list->scroll_view_name);
  // The list may be destroyed while the routine waits, so the reference is tested again after each
  // frame. A scroll view that moves both ways is never built: its capacity stays 0 and
  // SetItemCount stops early.
  list->LoadItemTemplate();
  while (list && !list->scrollView->ClippedPanel()) co_await NextFrame();
  if (list && list->scrollView->movement != ScrollMovement::Both) list->Build();
}

void UI_ScrollViewBase::LoadItemTemplate() {
  scrollItemPrefab = LoadTemplate(scroll_item_prefab_name);
  templateMissing = !scrollItemPrefab;
  if (templateMissing) return LogMgr::LogWarning(LogEnum::Default, "scroll_item_prefab is null");
  // Without a template this isn't reached. The size then keeps its initial zero, from which Build
  // gets a capacity of 0 and creates no copies.
  const Rect area = scrollItemPrefab->Get<TouchArea>()->LocalRect();
  scrollItemSize = Vec2(area.width, area.height) * Vec2(scrollItemPrefab->LocalScale());
}

void UI_ScrollViewBase::Build() {
  const Ref<Panel> panel = scrollView->ClippedPanel();
  const float length = Along(scrollItemSize);
  panelSize = Along(panel->Size());
  // The first line starts at the object's origin, so the list is at its beginning when that origin
  // lies on the view's near edge: half a view from its center, upwards or to the left.
  scrollViewOffset =
      Along(Vec2(scrollView->Object().LocalPosition()) + panel->Region().Center()) + Onward() * panelSize / 2;
  // With a view of 600, items of 100 and the default margins, the margin is max(720, 400) = 720
  // and the capacity 1320. That gives 13 + 1 = 14 lines; the extra one makes up for the remainder
  // that the truncation drops.
  capacitySize = panelSize + std::max(default_capacity_size, length * default_capacity_count);
  itemCapacityCount = length > 0 ? column_limit * (Truncate<int>(capacitySize / length) + 1) : 0;
  // Half of the margin stays before the view. With a margin of 720, the object moves 360 before
  // the first line begins to count as left behind.
  updateOffset = scrollViewOffset + Onward() * (capacitySize - panelSize) / 2;
  for (const Ref<SceneObject>& old : std::exchange(scrollItems, {})) old->Destroy();
  AddItems(itemCapacityCount);
  Reset();
  SetItemCount(itemTotalCount);

  LogMgr::Log(LogEnum::Default, "item_capacity_count : {0}", itemCapacityCount);
  LogMgr::Log(LogEnum::Default, "scroll_item_size : ({0}, {1})", scrollItemSize.x, scrollItemSize.y);
  LogMgr::Log(LogEnum::Default, "scroll_view_offset : {0}", scrollViewOffset);
  LogMgr::Log(LogEnum::Default, "panel_size : {0}", panelSize);
  LogMgr::Log(LogEnum::Default, "capacity_size : {0}", capacitySize);
  LogMgr::Log(LogEnum::Default, "update_offset : {0}", updateOffset);
}

// A negative count adds nothing. SetItemCount passes one if there are more objects than records.
void UI_ScrollViewBase::AddItems(int count) {
  for (int i = 0; i < count; ++i) {
    scrollItems.push_back(scrollItemPrefab->CopyUnder(scrollView->Object()));
    scrollItems.back()->SetLayerOfAll(scrollView->Object().layer);
  }
}

// Any other movement is treated as horizontal, which holds because CoroutineInitialize doesn't
// build a list that moves both ways.
bool UI_ScrollViewBase::Vertical() const {
  return scrollView->movement == ScrollMovement::Vertical;
}

void UI_ScrollViewBase::SetItemCount(int count) {
  // The count is stored before the early return below, so that Build can pass it in again once the
  // objects exist.
  const int before = std::exchange(itemTotalCount, count);
  const bool isShorter = count < before;
  if (templateMissing) {
    LogMgr::LogWarning(LogEnum::Default, "ScrollItem is Null, ScrollView Name is {0}, ScrollItem name is {1}",
                       Object().name, scroll_item_prefab_name);
  }
  if (itemCapacityCount == 0) return; // not built yet
  if (count != before) ForgetClicks(scrollView->Object()); // the rows have moved under a finger
  AddItems(std::min(itemCapacityCount, count - static_cast<int>(scrollItems.size())));
  // Has to come before ResetList, which would otherwise bind the lines of a position beyond the
  // new end.
  if (isShorter) PullBack();
  ResetList();
}

void UI_ScrollViewBase::PullBack() {
  // Rounded up, so that a last line that isn't full counts too: 7 records in 3 columns make 3
  // lines.
  const int lines = (itemTotalCount + column_limit - 1) / column_limit;
  const float place = Onward() * (Along(Vec2(scrollView->Object().LocalPosition())) - scrollViewOffset);
  // With 10 lines of 100 and a view of 600, the list can scroll by 400 at most. At 900 it is 500
  // past its end and slides back by that much. A list shorter than the view goes back to 0.
  const float past = place - std::max(Along(scrollItemSize) * lines - panelSize, 0.0f);
  if (past <= 0) return;
  scrollView->Stop();
  scrollView->ClippedPanel()->Slide(Vec2(-Onward() * past) * scrollView->Axes());
  // The line is read from the new position, and -1 makes the next ResetList or OnFrame bind all
  // objects, even if the line's number is the same as before.
  CalculateNextScrollItemIndex();
  currentScrollColumnIndex = -1;
}

void UI_ScrollViewBase::OnFrame() {
  if (scrollItems.empty()) return;
  CalculateNextScrollItemIndex();
  CalculateScollItemPosition();
  CheckScrollEndAndCallback();
}

void UI_ScrollViewBase::CalculateNextScrollItemIndex() {
  const float length = Along(scrollItemSize);
  const float way = Onward() * (Along(Vec2(scrollView->Object().LocalPosition())) - updateOffset);
  nextScrollColumnIndex = length > 0 ? std::max(Truncate<int>(way / length), 0) : 0;
}

void UI_ScrollViewBase::CalculateScollItemPosition() {
  if (currentScrollColumnIndex == nextScrollColumnIndex) return;
  const int first = std::max(std::min(nextScrollColumnIndex, itemTotalCount - itemCapacityCount), 0);
  // Near the end the wanted line can stay above the limit, so the test above doesn't stop the
  // call. Comparing with the former value keeps the objects from being bound again in each frame.
  if (std::exchange(currentScrollColumnIndex, first) != first) ResetList();
}

void UI_ScrollViewBase::ResetList() {
  // The recursion ends at once, since CalculateScollItemPosition sets a line of at least 0 before
  // it calls back.
  if (currentScrollColumnIndex < 0) return CalculateScollItemPosition(); // which calls this function again
  for (int i = 0; i < std::ssize(scrollItems); ++i) {
    SceneObject& item = *scrollItems[i];
    const int record = i + currentScrollColumnIndex * column_limit;
    item.SetActive(record < itemTotalCount);
    if (record < itemTotalCount) BindItem(item, record);
    item.SetLocalPosition(Vec3(ItemPosition(i), item.LocalPosition().z));
  }
}

Vec2 UI_ScrollViewBase::ItemPosition(int item) const {
  const float line = currentScrollColumnIndex + item / column_limit + 0.5f;
  // Centers the line on the object: 3 columns give -1, 0 and 1, and 2 give -0.5 and 0.5.
  const float across = item % column_limit - (column_limit - 1) / 2.0f;
  if (Vertical()) return scrollItemSize * Vec2(across, -line);
  return scrollItemSize * Vec2(line, -across) + Vec2(1, 0);
}

void UI_ScrollViewBase::Reset() {
  SlideTo(0);
}

void UI_ScrollViewBase::ScrollTo(int record) {
  SlideTo(record / column_limit);
  // A record near the end can't be brought to the start of the view without leaving a gap behind
  // the last line, so the excess is taken back.
  PullBack();
}

void UI_ScrollViewBase::SlideTo(int line) {
  currentScrollColumnIndex = -1;
  // Holds until OnFrame works the line out from the position. If new records are set in the same
  // frame, ResetList already starts from here.
  nextScrollColumnIndex = line;
  if (panelSize == 0) return; // not measured yet
  const float place = scrollViewOffset + Onward() * Along(scrollItemSize) * line;
  scrollView->Stop();
  scrollView->ClippedPanel()->Slide((Vec2(place) - Vec2(scrollView->Object().LocalPosition())) *
                                    scrollView->Axes());
}

void UI_ScrollViewBase::CheckScrollEndAndCallback() {
  if (!onScrollEnd) return;
  const bool pastEnd = Onward() * Along(scrollView->WayBack()) < 0;
  // The exchange runs in each call, so returning within the bounds clears the flag and the next
  // pull reports again. While the list stays past its end, nothing more is called.
  if (!std::exchange(ended, pastEnd) && pastEnd) onScrollEnd();
}
