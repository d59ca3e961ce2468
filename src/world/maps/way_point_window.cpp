// The list of way points, which slides in while the hero stands at one.
#include "core/common_method.h"
#include "core/global_util.h"
#include "core/helpers/scene_kinds.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/animation/tween.h"
#include "engine/scene/assets.h"
#include "engine/scene/scene.h"
#include "engine/widgets/child_layout.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll_view.h"
#include "features/chat/chat_display.h"
#include "features/quest/ui_world_quest_info.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "protocol/field/travel.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/map_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/tell_player.h"
#include "world/maps/ui_world_map_item.h"
#include "world/maps/window_parts.h"

using CM = CommonMethod;
using enum WorldMap_CM_Protocol;

namespace {

using Hub = SupportManager;

constexpr std::string_view maker = "SupportManager - OpenWayPointUI- CreateWayPoinUI";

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
  std::string_view shortage; // none: the server decides
};

constexpr Currency currencies[] = {{WealthType::Gold, "item_wealth_01", "IDS_Inventory_Msg_GoldShort"},
                                   {WealthType::Crystal, "item_wealth_03", "SysMsg_IDS_System_Msg_BuyGem"},
                                   {WealthType::Cash, "item_wealth_02", ""}};

Currency CurrencyOf(const TableDataWayPoint& point) {
  const auto* found = std::ranges::find(currencies, WealthType{point.wealth_type}, &Currency::type);
  return found == std::end(currencies) ? Currency() : *found;
}

bool IsKnown(const Hub& hub, int id) {
  return std::ranges::count(hub.lstMyWayPoint, id) > 0;
}

template <class Request>
void Ask(WorldMap_CM_Protocol inTown, WorldMap_CM_Protocol inField, int wayPoint) {
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  if (!AllowsWarps(scene)) return;
  Request request(scene == E_SceneType::FIELD ? inField : inTown);
  request.nWayPointIndex = wayPoint & 0xFF;
  SendRequest(request);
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

void Slide(Hub& hub, bool in) {
  hub.CameraMove(in);
  in ? StopChat() : RestartChat();
  const auto tween = hub.wayPointPopupObject.twCom;
  if (!tween) return;
  tween->finished.Clear();
  tween->finished.AddOnce(std::bind(in ? &Hub::WayPointUIOpenEnd : &Hub::CloseAniEnd, &hub));
  tween->Play(in);
}

// Its own entry only: a question may lie over it.
void Unstack(Hub& hub) {
  std::erase_if(hub.UI_POPUP_STACK,
                [](const auto& entry) { return entry->_uiPopupState == UI_POPUP_STATE::WAY_POINT; });
  if (!hub.IsPopup()) hub.ExceptionOpenClose_SmithUI(true);
}

// Whoever is on his way for a quest only passes by.
void OfferWayPoints(Hub& hub) {
  if (UserInfo::instance().IsAutoPilot()) return;
  if (UI_WorldQuest_Info::instance) UI_WorldQuest_Info::instance->Close();
  if (!hub.IsSupport()) hub.OpenWayPointUI();
}

} // namespace

void SupportManager::WayPointDataSetting() {
  if (TableManager::instance) AllWayPoint = TableManager::instance->tableDataWayPoint.GetDatas();
}

void SupportManager::WayPointInfoSetting(const std::vector<std::uint32_t>& wayList) {
  lstMyWayPoint.assign(wayList.begin(), wayList.end());
}

// One is discovered whatever lies over the town.
void SupportManager::OpenWayPoint(int id) {
  CurrentWayId = id;
  if (IsKnown(*this, id)) return OfferWayPoints(*this);
  Ask<Request_WayPointArrive>(LOBBY_CM_WAYPOINT_ARRIVE, FIELD_CM_WAYPOINT_ARRIVE, id);
}

void SupportManager::AddWayPointInfo(std::uint32_t WayPointIndex) {
  lstMyWayPoint.push_back(static_cast<std::int32_t>(WayPointIndex));
  SoundManager::Play(SoundDefine::FX::STAGE_START);
  TooltipMessage(WorldMapMassage::WayPointCheck);
  OfferWayPoints(*this);
}

void SupportManager::OpenWayPointUI() {
  if (!CreateWayPoinUI()) return;
  IsWayPopupOpen = WayAniState = true;
  CreateListItem();
  Slide(*this, true);
  OpenUIPopup(UI_POPUP_STATE::WAY_POINT, {this, &SupportManager::WayCloseEvent});
}

bool SupportManager::CreateWayPoinUI() {
  auto& [body, scrollView, grid, tween] = wayPointPopupObject;
  if (body) {
    body->SetActive(true);
    return true;
  }
  body = CreateWindow("Prefabs/OutGame/OutGameEtc/UI_WayPoint");
  if (!body) {
    LogMgr::LogError(LogEnum::Default, "{} Object Load Error", maker);
    return false;
  }
  WindowParts parts(*this, *body, maker);
  parts.Bind("Camera/Anchor/Frame/WayBack", &SupportManager::CloseWayPointSub);
  parts.Bind("Camera/Anchor/Frame/CloseButton", &SupportManager::CloseWayPointSub);
  scrollView = parts.Get<ScrollView>("Camera/Anchor/Frame/ScrollViewPoint");
  grid = parts.Get<GridLayout>("Camera/Anchor/Frame/ScrollViewPoint/Grid");
  tween = parts.Get<PositionTween>("Camera/Anchor/Frame");
  if (!parts.IsWhole()) DestroyWayObj();
  return parts.IsWhole();
}

void SupportManager::DestroyWayObj() {
  if (const auto body = std::exchange(wayPointPopupObject, {}).PopupBody) body->Destroy();
  wayListItems.clear();
}

void SupportManager::CreateListItem() {
  ClearWayItem();
  const auto look = LoadTemplate("Prefabs/OutGame/OutGameEtc/UI_WayPointListItem");
  if (!look) return;
  GridLayout& list = *wayPointPopupObject.scrollGrid;
  for (const TableDataWayPoint* point : AllWayPoint) {
    SceneObject& row =
        UI_WorldMapItem::MakeUnder(*look, list.Object(), WorldMapItemType::WayPoint_Item).Object();
    row.name = std::to_string(point->reference_id);
    const bool isKnown = IsKnown(*this, point->reference_id);
    FillRow(row, *point, isKnown, isKnown && point->reference_id == CurrentWayId);
    wayListItems.push_back({row, row.Find("btn_Move"), row.Find("WayPointSelect")});
  }
  list.Reposition();
  wayPointPopupObject.ScrollObj->Reset();
}

void SupportManager::ClearWayItem() {
  for (const WayPointListItemData& row : std::exchange(wayListItems, {})) row.MainObj->Destroy();
}

void SupportManager::WayListItemClick(int idx) {
  if (!IsKnown(*this, idx)) return TellPlayer("IDS_WayPoint_FindFirst");
  for (const WayPointListItemData& row : wayListItems) {
    const bool isChosen = row.MainObj->name == std::to_string(idx);
    row.Eff->SetActive(isChosen);
    row.MoveButton->SetActive(isChosen && idx != CurrentWayId);
  }
}

void SupportManager::WayMoveButtonClick(int idx) {
  const TableDataWayPoint& point = *AllWayPoint.at(idx - 1);
  LogMgr::Log(LogEnum::Default, "Move[{0}][{1}]", idx, point.world_potal_id);
  if (idx == CurrentWayId) return TellPlayer("SysMsg_This_Location_not_move");
  const Currency fee = CurrencyOf(point);
  if (!fee.shortage.empty() && UserInfo::instance().GetGoods(fee.type) < point.wealth_type_count)
    return TellPlayer(fee.shortage);
  Ask<Request_WayPointMove>(LOBBY_CM_WAYPOINT_MOVE, FIELD_CM_WAYPOINT_MOVE, point.reference_id);
  Slide(*this, false);
  wayPointPopupObject.twCom->SetFactor(0);
  Unstack(*this);
}

void SupportManager::CloseWayPoint() {
  if (!IsWayPopupOpen) return;
  WayAniState = true;
  Slide(*this, false);
  Unstack(*this);
}

void SupportManager::CloseWayPointSub() {
  if (!WayAniState) CloseWayPoint();
}

void SupportManager::WayCloseEvent() {
  if (IsWayPopupOpen) Slide(*this, false);
}

void SupportManager::CloseAniEnd() {
  IsWayPopupOpen = WayAniState = false;
  SetShown(wayPointPopupObject.PopupBody, false);
}
