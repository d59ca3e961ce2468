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
  list->scroll_view = list->Object().Get<ScrollView>();
  if (!list->scroll_view)
    list->scroll_view = NGUIContainer(list->Object()).GetNGUI<ScrollView>(list->scroll_view_name);
  list->LoadItemTemplate();
  while (list && !list->scroll_view->ClippedPanel()) co_await NextFrame();
  if (list && list->scroll_view->movement != ScrollMovement::Both) list->Build();
}

void UI_ScrollViewBase::LoadItemTemplate() {
  scroll_item_prefab = LoadTemplate(scroll_item_prefab_name);
  templateMissing = !scroll_item_prefab;
  if (templateMissing) return LogMgr::LogWarning(LogEnum::Default, "scroll_item_prefab is null");
  const Rect area = scroll_item_prefab->Get<TouchArea>()->LocalRect();
  scroll_item_size = Vec2(area.width, area.height) * Vec2(scroll_item_prefab->LocalScale());
}

void UI_ScrollViewBase::Build() {
  const Ref<Panel> panel = scroll_view->ClippedPanel();
  const float length = Along(scroll_item_size);
  panelSize = Along(panel->Size());
  scrollViewOffset = Along(Vec2(scroll_view->Object().LocalPosition()) + panel->Region().Center()) +
                     Onward() * panelSize / 2;
  capacitySize = panelSize + std::max(default_capacity_size, length * default_capacity_count);
  item_capacity_count = length > 0 ? column_limit * (Truncate<int>(capacitySize / length) + 1) : 0;
  updateOffset = scrollViewOffset + Onward() * (capacitySize - panelSize) / 2;
  for (const Ref<SceneObject>& old : std::exchange(lst_scroll_item, {})) old->Destroy();
  AddItems(item_capacity_count);
  Reset();
  SetItemCount(item_total_count);

  LogMgr::Log(LogEnum::Default, "item_capacity_count : {0}", item_capacity_count);
  LogMgr::Log(LogEnum::Default, "scroll_item_size : ({0}, {1})", scroll_item_size.x, scroll_item_size.y);
  LogMgr::Log(LogEnum::Default, "scroll_view_offset : {0}", scrollViewOffset);
  LogMgr::Log(LogEnum::Default, "panel_size : {0}", panelSize);
  LogMgr::Log(LogEnum::Default, "capacity_size : {0}", capacitySize);
  LogMgr::Log(LogEnum::Default, "update_offset : {0}", updateOffset);
}

void UI_ScrollViewBase::AddItems(int count) {
  for (int i = 0; i < count; ++i) {
    lst_scroll_item.push_back(scroll_item_prefab->CopyUnder(scroll_view->Object()));
    lst_scroll_item.back()->SetLayerOfAll(scroll_view->Object().layer);
  }
}

bool UI_ScrollViewBase::Vertical() const {
  return scroll_view->movement == ScrollMovement::Vertical;
}

void UI_ScrollViewBase::SetItemCount(int count) {
  const int before = std::exchange(item_total_count, count);
  const bool isShorter = count < before;
  if (templateMissing) {
    LogMgr::LogWarning(LogEnum::Default, "ScrollItem is Null, ScrollView Name is {0}, ScrollItem name is {1}",
                       Object().name, scroll_item_prefab_name);
  }
  if (item_capacity_count == 0) return; // not built yet
  if (count != before) ForgetClicks(scroll_view->Object()); // the rows have moved under a finger
  AddItems(std::min(item_capacity_count, count - static_cast<int>(lst_scroll_item.size())));
  if (isShorter) PullBack();
  ResetList();
}

void UI_ScrollViewBase::PullBack() {
  const int lines = (item_total_count + column_limit - 1) / column_limit;
  const float place = Onward() * (Along(Vec2(scroll_view->Object().LocalPosition())) - scrollViewOffset);
  const float past = place - std::max(Along(scroll_item_size) * lines - panelSize, 0.0f);
  if (past <= 0) return;
  scroll_view->Stop();
  scroll_view->ClippedPanel()->Slide(Vec2(-Onward() * past) * scroll_view->Axes());
  CalculateNextScrollItemIndex();
  curr_scroll_column_index = -1;
}

void UI_ScrollViewBase::OnFrame() {
  if (lst_scroll_item.empty()) return;
  CalculateNextScrollItemIndex();
  CalculateScollItemPosition();
  CheckScrollEndAndCallback();
}

void UI_ScrollViewBase::CalculateNextScrollItemIndex() {
  const float length = Along(scroll_item_size);
  const float way = Onward() * (Along(Vec2(scroll_view->Object().LocalPosition())) - updateOffset);
  next_scroll_column_index = length > 0 ? std::max(Truncate<int>(way / length), 0) : 0;
}

void UI_ScrollViewBase::CalculateScollItemPosition() {
  if (curr_scroll_column_index == next_scroll_column_index) return;
  const int first = std::max(std::min(next_scroll_column_index, item_total_count - item_capacity_count), 0);
  if (std::exchange(curr_scroll_column_index, first) != first) ResetList();
}

void UI_ScrollViewBase::ResetList() {
  if (curr_scroll_column_index < 0) return CalculateScollItemPosition(); // which calls this function again
  for (int i = 0; i < std::ssize(lst_scroll_item); ++i) {
    SceneObject& item = *lst_scroll_item[i];
    const int record = i + curr_scroll_column_index * column_limit;
    item.SetActive(record < item_total_count);
    if (record < item_total_count) BindItem(item, record);
    item.SetLocalPosition(Vec3(ItemPosition(i), item.LocalPosition().z));
  }
}

Vec2 UI_ScrollViewBase::ItemPosition(int item) const {
  const float line = curr_scroll_column_index + item / column_limit + 0.5f;
  const float across = item % column_limit - (column_limit - 1) / 2.0f;
  if (Vertical()) return scroll_item_size * Vec2(across, -line);
  return scroll_item_size * Vec2(line, -across) + Vec2(1, 0);
}

void UI_ScrollViewBase::Reset() {
  curr_scroll_column_index = -1;
  next_scroll_column_index = 0;
  CalculateScrollViewAndClipping();
}

void UI_ScrollViewBase::CalculateScrollViewAndClipping() {
  if (panelSize == 0) return; // not measured yet
  const float place = scrollViewOffset + Onward() * Along(scroll_item_size) * next_scroll_column_index;
  scroll_view->Stop();
  scroll_view->ClippedPanel()->Slide((Vec2(place) - Vec2(scroll_view->Object().LocalPosition())) *
                                     scroll_view->Axes());
}

void UI_ScrollViewBase::CheckScrollEndAndCallback() {
  if (!onScrollEnd) return;
  const bool pastEnd = Onward() * Along(scroll_view->WayBack()) < 0;
  if (!std::exchange(ended, pastEnd) && pastEnd) onScrollEnd();
}
