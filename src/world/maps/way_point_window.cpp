// The list of way points, which slides in while the hero stands at one.
#include "world/maps/way_point_window.h"

#include "combat/cameras/hero_camera.h"
#include "core/global_util.h"
#include "core/helpers/widgets_by_path.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/animation/tween.h"
#include "engine/scene/assets.h"
#include "engine/scene/scene.h"
#include "engine/widgets/child_layout.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll_view.h"
#include "net/ask_once.h"
#include "player/account/user_info.h"
#include "protocol/field/travel.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/rows/map_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"
#include "ui/popups/alerts.h"
#include "world/maps/ui_world_map_item.h"
#include "world/maps/window_parts.h"
#include "world/travel/ask_for_ticket.h"
#include "world/travel/quest_guide.h"

// Shows the way points as a sliding list and sends the hero to a chosen one for a fee. When the
// hero arrives, a known way point opens the list at once, while a new one is reported to the
// server and joins the list through `AddWayPointInfo`, which also opens it. The widgets are
// created once, then hidden and reused, but the rows are rebuilt at each opening from the table
// and `lstMyWayPoint`. `WayAniState` keeps the window's buttons idle during a slide.
COMPONENT(WayPointWindow);

namespace CM = CommonMethod;
using enum WorldMap_CM_Protocol;

namespace {

const PageRow waysPage(Page::WayPoints, {.disablesChat = true});

std::vector<const TableDataWayPoint*> AllWayPoints() {
  return TableManager::instance->tableDataWayPoint.GetDatas();
}

constexpr std::string_view wayPointMaker = "SupportManager - OpenWayPointUI- CreateWayPoinUI";

struct RowLook {
  Color ground, name;
  std::string_view sign, caption;
};

constexpr RowLook unknownLook{
    FromRgb(24, 32, 40), {0.5f, 0.5f, 0.5f, 1}, "Icon_WayPoint_off", "IDS_WayPoint_Button_Off"};
constexpr RowLook knownLook{FromRgb(34, 46, 58), {}, "Icon_WayPoint_on", "IDS_WayPoint_Button_On"};
constexpr Color currentName = FromRgb(255, 238, 161);

struct Currency {
  WealthType type;
  std::string_view sprite;
  std::string_view shortage; // text if the player has too little; empty: only the server checks
};

constexpr Currency currencies[] = {{WealthType::Gold, "item_wealth_01", "IDS_Inventory_Msg_GoldShort"},
                                   {WealthType::Crystal, "item_wealth_03", "SysMsg_IDS_System_Msg_BuyGem"},
                                   {WealthType::Cash, "item_wealth_02", ""}};

// Falls back to an empty `Currency` if the table names a type that isn't listed above. Its
// `shortage` is empty too, so `WayMoveButtonClick` then leaves the check of the fee to the server.
Currency CurrencyOf(const TableDataWayPoint& point) {
  const auto* found = std::ranges::find(currencies, WealthType{point.wealth_type}, &Currency::type);
  return found == std::end(currencies) ? Currency() : *found;
}

// `AddWayPointInfo` appends without looking for duplicates, so the test is for at least one match,
// not exactly one.
bool IsKnown(const WayPointWindow& window, int id) {
  return std::ranges::count(window.lstMyWayPoint, id) > 0;
}

// Returns `nullopt` if the scene has no way points.
template <class Request>
std::optional<Request> About(int wayPoint, WorldMap_CM_Protocol inTown, WorldMap_CM_Protocol inField) {
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  if (!AllowsWarps(scene)) return {};
  Request request(scene == E_SceneType::FIELD ? inField : inTown);
  request.nWayPointIndex = wayPoint & 0xFF;
  return request;
}

void FillRow(const SceneObject& row, const TableDataWayPoint& point, bool isKnown, bool isCurrent) {
  using enum Button::State;
  const RowLook& look = isKnown ? knownLook : unknownLook;
  for (const auto state : {Normal, Hover, Pressed, Disabled}) row.Get<Button>()->SetColor(state, look.ground);
  CM::UpdateUISprite(row, "img_Deco", look.sign);
  CM::UpdateUILabel(row, "img_Deco/lb_deco", Text(look.caption));
  CM::UpdateUILabel(row, "btn_Move/txt_Cost", std::to_string(point.wealth_type_count));
  CM::UpdateUISprite(row, "btn_Move/img_CostType", CurrencyOf(point).sprite);
  row.Find("WayPointSelect")->SetActive(isCurrent);

  Label& label = *CM::GetUILabel(row, "Name");
  const std::string name = Text(point.name);
  label.SetText(isCurrent ? fmt::format("{0} {1}", name, Text("IDS_WayPoint_NowStation")) : name);
  label.color = isCurrent ? currentName : look.name;
}

} // namespace

// Starts the slide in or out. What follows depends on the end of the tween: `WayPointUIOpenEnd`
// clears `WayAniState`, and `CloseAniEnd` also hides the window. Without a tween neither of them
// runs.
void WayPointWindow::Slide(bool in) {
  if (const auto camera = HeroCamera::Current()) camera->SetChatMovePos(in);
  const auto tween = wayPointPopupObject.twCom;
  if (!tween) return;
  // A slide that is reversed midway would otherwise keep its old handler: closing during the
  // opening would run `WayPointUIOpenEnd` as well as `CloseAniEnd`.
  tween->finished.Clear();
  tween->finished.AddOnce([this, in] { in ? WayPointUIOpenEnd() : CloseAniEnd(); });
  tween->Play(in);
}

void WayPointWindow::WayPointInfoSetting(const std::vector<std::uint32_t>& wayList) {
  lstMyWayPoint.assign(wayList.begin(), wayList.end());
}

void WayPointWindow::OpenWayPoint(int id) {
  if (QuestGuide::instance) QuestGuide::instance->CloseQuestWindow();
  if (IsWindowOpen()) return;
  // Set before the request, because the list may open only later, through `AddWayPointInfo`, and
  // marks its current row by this id.
  CurrentWayId = id;
  if (IsKnown(*this, id)) return OpenWayPointUI();
  const auto arrival = About<Request_WayPointArrive>(id, LOBBY_CM_WAYPOINT_ARRIVE, FIELD_CM_WAYPOINT_ARRIVE);
  if (arrival) AskOnce(*arrival, NoCallbacks());
}

void WayPointWindow::AddWayPointInfo(std::uint32_t wayPointIndex) {
  // The id must be stored before the window opens, since `CreateListItem` tells known rows from
  // unknown ones by this list.
  lstMyWayPoint.push_back(static_cast<std::int32_t>(wayPointIndex));
  SoundManager::Play(SoundDefine::FX::STAGE_START);
  ShowTooltipText("IDS_WayPoint_Set_001");
  if (!IsWindowOpen()) OpenWayPointUI(); // the player may have opened another window meanwhile
}

void WayPointWindow::OpenWayPointUI() {
  if (!CreateWayPoinUI()) return;
  OpenAs(Page::WayPoints, *wayPointPopupObject.PopupBody);
  // Set before the slide starts, so that a tap on a close button does nothing until
  // `WayPointUIOpenEnd`.
  WayAniState = true;
  CreateListItem();
  Slide(true);
  backEntry.Open(UI_POPUP_STATE::WAY_POINT, {this, &WayPointWindow::WayCloseEvent});
}

bool WayPointWindow::CreateWayPoinUI() {
  // These names are references into `wayPointPopupObject`, in the order of its fields, so
  // assigning them fills the record. Reordering the fields of `WayPointPopupObj` would break this.
  auto& [body, scrollView, grid, tween] = wayPointPopupObject;
  if (body) {
    body->SetActive(true);
    return true;
  }
  body = CreateWindow("Prefabs/OutGame/OutGameEtc/UI_WayPoint");
  if (!body) {
    LogMgr::LogError(LogEnum::Default, "{} Object Load Error", wayPointMaker);
    return false;
  }
  WindowParts parts(*this, *body, wayPointMaker);
  parts.Bind("Camera/Anchor/Frame/WayBack", &WayPointWindow::CloseWayPointSub);
  parts.Bind("Camera/Anchor/Frame/CloseButton", &WayPointWindow::CloseWayPointSub);
  scrollView = parts.Get<ScrollView>("Camera/Anchor/Frame/ScrollViewPoint");
  grid = parts.Get<GridLayout>("Camera/Anchor/Frame/ScrollViewPoint/Grid");
  tween = parts.Get<PositionTween>("Camera/Anchor/Frame");
  // A partly built window isn't kept: the emptied record makes the next opening start from the
  // prefab again.
  if (!parts.IsWhole()) DestroyWayObj();
  return parts.IsWhole();
}

void WayPointWindow::DestroyWayObj() {
  // Empties the record first, so that no widget of the old window stays reachable through it. The
  // rows lie below the body and need no call of their own.
  if (const auto body = std::exchange(wayPointPopupObject, {}).PopupBody) body->Destroy();
  wayListItems.clear();
}

void WayPointWindow::CreateListItem() {
  ClearWayItem();
  const auto look = LoadTemplate("Prefabs/OutGame/OutGameEtc/UI_WayPointListItem");
  if (!look) return;
  GridLayout& list = *wayPointPopupObject.scrollGrid;
  for (const TableDataWayPoint* point : AllWayPoints()) {
    SceneObject& row =
        UI_WorldMapItem::MakeUnder(*look, list.Object(), WorldMapItemType::WayPoint_Item).Object();
    // `WayListItemClick` finds the row by this name.
    row.name = std::to_string(point->reference_id);
    const bool isKnown = IsKnown(*this, point->reference_id);
    FillRow(row, *point, isKnown, isKnown && point->reference_id == CurrentWayId);
    wayListItems.push_back({row, row.Find("btn_Move"), row.Find("WayPointSelect")});
  }
  list.Reposition();
  wayPointPopupObject.ScrollObj->Reset();
}

void WayPointWindow::ClearWayItem() {
  for (const WayPointListItemData& row : std::exchange(wayListItems, {})) row.MainObj->Destroy();
}

// `idx` is the `reference_id` of a row. With `CurrentWayId` 5, a tap on 3 highlights row 3 and
// shows its move button, and turns both off in the other rows. A tap on 5 highlights that row but
// shows no move button.
void WayPointWindow::WayListItemClick(int idx) {
  if (!IsKnown(*this, idx)) return ShowTooltipText("IDS_WayPoint_FindFirst");
  for (const WayPointListItemData& row : wayListItems) {
    const bool isChosen = row.MainObj->name == std::to_string(idx);
    row.Eff->SetActive(isChosen);
    row.MoveButton->SetActive(isChosen && idx != CurrentWayId);
  }
}

void WayPointWindow::WayMoveButtonClick(int idx) {
  // The id serves as a position that counts from 1, so id 3 reads element 2. This needs the table
  // to hold the ids 1, 2, 3 and so on in that order; `at` throws for an id beyond them.
  const TableDataWayPoint& point = *AllWayPoints().at(idx - 1);
  LogMgr::Log(LogEnum::Default, "Move[{0}][{1}]", idx, point.world_potal_id);
  if (idx == CurrentWayId) return ShowTooltipText("SysMsg_This_Location_not_move");
  const Currency fee = CurrencyOf(point);
  // A fee of 500 gold stops a player who has 499 before anything is sent, and lets one with
  // exactly 500 pass.
  if (!fee.shortage.empty() && UserInfo::instance().GetGoods(fee.type) < point.wealth_type_count)
    return ShowTooltipText(fee.shortage);
  if (const auto move =
          About<Request_WayPointMove>(point.reference_id, LOBBY_CM_WAYPOINT_MOVE, FIELD_CM_WAYPOINT_MOVE))
    AskForWarp(*move);
  Slide(false);
  wayPointPopupObject.twCom->SetFactor(0);
  backEntry.Remove(); // don't close the topmost window instead, which may be a question
}

void WayPointWindow::CloseWayPoint() {
  if (!IsOpen(Page::WayPoints)) return;
  WayAniState = true;
  Slide(false);
  backEntry.Remove(); // don't close the topmost window instead, which may be a question
}

void WayPointWindow::CloseWayPointSub() {
  if (!WayAniState) CloseWayPoint();
}

// `OpenWayPointUI` hands this to `backEntry` as its handler, so unlike `CloseWayPoint` it doesn't
// remove the entry itself.
void WayPointWindow::WayCloseEvent() {
  if (IsOpen(Page::WayPoints)) Slide(false);
}

void WayPointWindow::CloseAniEnd() {
  WayAniState = false;
  // Hidden, not destroyed: `CreateWayPoinUI` finds the body and shows it again.
  SetShown(wayPointPopupObject.PopupBody, false);
}
