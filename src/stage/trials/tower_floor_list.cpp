/*
 * Shows the tower's floors as a scrolling list in which a few rows are reused for many floors.
 * MoveTo makes the rows on its first call, slides the panel to a floor and places the rows there.
 * From then on, OnFrame works out from the panel's height which floor the first row should show,
 * and CalculateScollItemPosition moves the rows when that changes. Two more rows stay fixed at the
 * ends, and the bottom one shows the last floor. Floor indexes count from 0 and heights run
 * downwards from 0, so later floors have lower positions.
 */
#include "stage/trials/tower_floor_list.h"

#include "core/helpers/common_data.h"
#include "core/helpers/log_mgr.h"
#include "engine/drawing/texture.h"
#include "engine/scene/assets.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/scroll_view.h"
#include "hud/hud_widgets.h"
#include "tables/local_text.h"
#include "tables/rows/result_tables.h"

COMPONENT(UI_TowerOfOrdealFloorScrollViewItem);
COMPONENT(UI_TowerOfOrdealFloorScrollView);

using Tower = UI_TowerOfOrdealData;

namespace {

// The whole-number division drops the last two digits: 1234 would give 1200.
constexpr std::int32_t belowFirstFloor = CommonData::StageResultTrialOffset / 100 * 100;

// Index 0 is the first floor, whose id is one above belowFirstFloor. The ids must follow each
// other without gaps.
SharedFloor FloorAt(int index) {
  return Tower::GetFloorInfo(belowFirstFloor + 1 + index);
}

void PlaceAt(SceneObject& row, float y) {
  row.SetLocalPosition({row.LocalPosition().x, y, row.LocalPosition().z});
}

} // namespace

void UI_TowerOfOrdealFloorScrollViewItem::Describe(Kind<UI_TowerOfOrdealFloorScrollViewItem>& kind) {
  using Self = UI_TowerOfOrdealFloorScrollViewItem;
  kind.Widget("LabelFloor", &Self::floorLabel);
  kind.Widget("LabelProgressState", &Self::stateLabel);
  kind.Member("color_unlock_top", &Self::color_unlock_top);
  kind.Member("color_unlock_bottom", &Self::color_unlock_bottom);
  kind.Member("color_lock", &Self::color_lock);
  kind.Member("texture_frame_02", &Self::texture_frame_02);
  kind.Member("texture_frame_03", &Self::texture_frame_03);
  kind.Member("texture_frame_04", &Self::texture_frame_04);
  kind.Member("texture_lock_door_02", &Self::texture_lock_door_02);
  kind.Member("texture_lock_door_03", &Self::texture_lock_door_03);
  kind.Member("texture_lock_door_04", &Self::texture_lock_door_04);
  kind.Member("texture_state_01", &Self::texture_state_01);
  kind.Member("texture_state_02", &Self::texture_state_02);
  kind.Operation("CreateEventOnClicked", &Self::CreateEventOnClicked);
}

void UI_TowerOfOrdealFloorScrollViewItem::SetScrollItem(const SharedFloor& info_) {
  LogMgr::Log(LogEnum::TowerOfOrdeal, "SetScrollItem info == info_ : {0}", info == info_ ? "True" : "False");
  // Stores the new floor and compares the old one with it. A row that keeps its floor is not
  // redrawn, which makes it cheap to set all rows again after a scroll. A null floor is stored,
  // but the row keeps its former look.
  if (std::exchange(info, info_) == info_ || !info) return;
  floorLabel->SetText(FloorName(*info));
  // IsEnable returns one of three states, not a yes or no.
  ShowState(info->IsEnable());
  ShowMasonry();
  if (const auto rewardInfo = FindWidget<UI_TowerOfOrdealRewardInfo>(Object(), "SpriteRewardItem")) {
    rewardInfo->SetSlotData(UI_TowerOfOrdealRewardInfo::TowerOfOrdealRewardInfoSlot::SCROLL, info->IsRepeat(),
                            info->GetFirstRewardItemType(), info->GetFirstRewardItemID(),
                            info->GetFirstRewardItemValue());
  }
}

void UI_TowerOfOrdealFloorScrollViewItem::ShowState(FloorInfo::State state) const {
  const bool cleared = state == FloorInfo::Cleared, locked = state == FloorInfo::Locked;
  stateLabel->SetText(Text(cleared  ? "IDS_Ordeal_Term_Cleared"
                           : locked ? "IDS_Ordeal_Term_Unavailable"
                                    : "IDS_Quest_Category_Progress"));
  // An open floor has a dim name but a lit state label. A cleared floor has both lit, a locked one
  // neither.
  Light(*floorLabel, cleared);
  Light(*stateLabel, !locked);
  FindWidget<Picture>(Object(), "TextureState")->texture = cleared ? texture_state_02 : texture_state_01;
  SetShown(Object().Find("SpriteReceive"), cleared);
  SetShown(Object().Find("TextureLock"), locked);
  SetShown(Object().Find("SpriteCurrent"), state == FloorInfo::Open);
}

void UI_TowerOfOrdealFloorScrollViewItem::ShowMasonry() const {
  const TableDataStageResultTrial& row = *info->table_data;
  // The last floor, which has no next stage, comes before the rule for tens. An id ending in 20
  // gives style 1 and one ending in 21 gives style 0, but the last floor gives 2 whatever its id.
  const std::size_t style = row.NextStage == 0 ? 2 : row.reference_id % 10 == 0 ? 1 : 0;
  Object().Get<Picture>()->texture = std::array{texture_frame_02, texture_frame_03, texture_frame_04}[style];
  FindWidget<Picture>(Object(), "TextureLock")->texture =
      std::array{texture_lock_door_02, texture_lock_door_03, texture_lock_door_04}[style];
}

// Colour and gradient are both set in either case, because a reused row would otherwise keep the
// look of its former floor.
void UI_TowerOfOrdealFloorScrollViewItem::Light(Label& label, bool lit) const {
  label.color = lit ? Color() : color_lock;
  label.style.gradientTop = lit ? color_unlock_top : Color();
  label.style.gradientBottom = lit ? color_unlock_bottom : Color();
}

void UI_TowerOfOrdealFloorScrollView::Describe(Kind<UI_TowerOfOrdealFloorScrollView>& kind) {
  using Self = UI_TowerOfOrdealFloorScrollView;
  kind.Member("test", &Self::test);
  kind.Member("item_count", &Self::item_count);
  kind.Member("test_scroll_item_size", &Self::test_scroll_item_size);
  kind.Member("test_top_scroll_item_size", &Self::test_top_scroll_item_size);
  kind.Member("test_bot_scroll_item_size", &Self::test_bot_scroll_item_size);
}

void UI_TowerOfOrdealFloorScrollView::OnStart() {
  centerOnChild = Object().Get<SnapToCenter>();
  centerOnChild->centered.Add(*this, [this](Ref<SceneObject> centered) { OnCenter(centered); });
  // CommonData, if present, overrides the value set on the component. While test is false, MoveTo
  // makes no rows, and so OnFrame does nothing either.
  if (CommonData::instance) test = CommonData::instance->tower_of_ordeal_test;
  // The panel's height at rest, from which all scrolling is measured. It has to be read before the
  // first MoveTo slides the panel.
  scrollViewOffset = Object().LocalPosition().y;
}

void UI_TowerOfOrdealFloorScrollView::MoveTo(const FloorInfo& floor) {
  if (!test) return;
  // No floor has the index -1, so the rows are placed even if the list already stood at this
  // floor.
  currentScrollItemIndex = -1;
  nextScrollItemIndex = floor.table_data->Floor - 1;
  itemTotalCount = static_cast<int>(Tower::GetFloorInfo().size());
  if (!itemTop) CreateRows();
  const float y = scrollViewOffset + test_scroll_item_size * static_cast<float>(nextScrollItemIndex);
  // Slide gets the distance still to go, not the target. With rows 100 high, floor 8 has index 7
  // and the target lies 700 above the height at rest.
  Object().Get<Panel>()->Slide({0, y - Object().LocalPosition().y});
  // The rows are placed now, not in the next frame, so that Recenter finds them at their new
  // heights.
  CalculateScollItemPosition();
  centerOnChild->Recenter();
}

void UI_TowerOfOrdealFloorScrollView::CreateRows() {
  // The number of floors without the last, which is also the index of the last. With 50 floors it
  // is 49, and FloorAt(49) is floor 50.
  const int aboveLast = itemTotalCount - 1;
  // The top row's middle lies half its height above 0, where the first floor begins. MoveTo and
  // OnFrame also take itemTop as the sign that the rows exist.
  itemTop = CreateRow("TowerOfOrdealFloorTopScrollViewItem", test_top_scroll_item_size / 2);
  itemBottom =
      CreateRow("TowerOfOrdealFloorBottomScrollViewItem",
                -test_scroll_item_size * static_cast<float>(aboveLast) - test_bot_scroll_item_size / 2);
  itemBottom->Get<Row>()->SetScrollItem(FloorAt(aboveLast));
  // A low tower gets fewer rows than item_count, and a tower of one floor gets none, hence the
  // checks for empty floorRows. The height of 0 holds only until the rows are first placed.
  for (int made = 0; made < std::min(item_count, aboveLast); ++made)
    floorRows.push_back(CreateRow("TowerOfOrdealFloorScrollViewItem", 0)->Get<Row>());
}

Ref<SceneObject> UI_TowerOfOrdealFloorScrollView::CreateRow(std::string_view name, float y) const {
  const auto row = LoadTemplate(fmt::format("Prefabs/OutGame/TowerOfOrdeal/{}", name))->CopyUnder(Object());
  PlaceAt(*row, y);
  return row;
}

void UI_TowerOfOrdealFloorScrollView::OnFrame() {
  if (!itemTop) return;
  // Keep rows until they are well out of sight.
  const float passed =
      Object().LocalPosition().y - scrollViewOffset - 2 * test_scroll_item_size - test_top_scroll_item_size;
  // With rows 100 high, a top row of 150 and the panel 700 above rest, 350 remains and the first
  // row shows index 3. Near the top the result is negative, and the index stays 0.
  nextScrollItemIndex = passed > 0 ? Truncate<int>(passed / test_scroll_item_size) : 0;
  CalculateScollItemPosition();
}

void UI_TowerOfOrdealFloorScrollView::CalculateScollItemPosition() {
  if (currentScrollItemIndex == nextScrollItemIndex || floorRows.empty()) return;
  LogMgr::Log(LogEnum::TowerOfOrdeal,
              "CalculateScollItemPosition next_scroll_item_index : {0}, curr_scroll_item_index : {1}",
              nextScrollItemIndex, currentScrollItemIndex);
  const int rows = static_cast<int>(floorRows.size());
  // Stops the rows just above the bottom row. With 50 floors and 8 rows, first is at most 41, and
  // the rows show indexes 41 to 48. Past that point nextScrollItemIndex can go on growing while
  // moved stays 0.
  const int first = std::min(nextScrollItemIndex, itemTotalCount - 1 - rows);
  // In C++ the remainder of a negative number is negative, so the rotation below adds rows and
  // takes the remainder again. With 8 rows, a move of 3 sends the first three rows to the back,
  // and a move of -1 becomes 7, which brings the last row to the front.
  const int moved = first - std::exchange(currentScrollItemIndex, first);
  if (moved == 0) return;
  LogMgr::Log(LogEnum::TowerOfOrdeal, "CalculateScollItemPosition _id : {0}", belowFirstFloor + first);

  // Rotate the rows, so that those whose floors are still in the list keep them.
  std::ranges::rotate(floorRows, floorRows.begin() + (moved % rows + rows) % rows);
  for (int floor = first; const Ref<Row>& row : floorRows) {
    row->SetScrollItem(FloorAt(floor));
    // The half puts the row's middle in its slot: with rows 100 high, index 0 lies at -50 and
    // index 3 at -350. The index goes up only here, after FloorAt has used it.
    PlaceAt(row->Object(), -test_scroll_item_size * (static_cast<float>(floor++) + 0.5f));
  }
}

// The list does not rest on its two end rows, but moves on to the nearest reused row. That row
// matches neither test, so centering it leads to no further move.
void UI_TowerOfOrdealFloorScrollView::OnCenter(Ref<SceneObject> centered) const {
  if (floorRows.empty()) return;
  if (centered == itemTop) centerOnChild->CenterOn(floorRows.front()->Object());
  if (centered == itemBottom) centerOnChild->CenterOn(floorRows.back()->Object());
}
