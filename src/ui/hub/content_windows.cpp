// The hub's openers for battles, castles, guides and events.
#include "core/common_method.h"
#include "features/castles/ui_castle_application.h"
#include "features/castles/ui_castle_auction.h"
#include "features/castles/ui_castle_hunting_ground.h"
#include "features/events/event_rankings.h"
#include "features/events/ui_event_bit_coin.h"
#include "features/free_battle/ui_pvp.h"
#include "features/quest/ui_grade_guide.h"
#include "features/tutorial/epilogue_manager.h"
#include "hud/ui_server_time.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "protocol/content/free_battle.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/run/entry_payment.h"
#include "stage/run/single_dungeon_data.h"
#include "stage/windows/ui_season_reward_popuop.h"
#include "tables/rows/event_tables.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/opening.h"
#include "ui/hub/support_manager.h"
#include "ui/widgets/ui_utility.h"

namespace {

using Hub = SupportManager;

// The row is passed to OpenWindow and again to CloseWindow, so PvpOpenSuccess and PvpClose must
// name the same one.
constexpr HubWindow freeBattle{"Prefabs/OutGame/PVP/UI_PVP", &Hub::IsPvpPage, true};
constexpr HubWindow huntingGround{"Prefabs/InGame/Panel_Popup_Castle_HuntingGround"};
// Named fields let this row and the next leave out the ones between; those keep the defaults of
// HubWindow.
constexpr HubWindow castleAuction{
    .path = "Prefabs/InGame/UI_CastleAuction", .stopsChat = true, .hidesJoystick = true};
constexpr HubWindow castleApplication{
    .path = "Prefabs/InGame/UI_CastleApplication", .stopsChat = true, .hidesJoystick = true};
constexpr HubWindow gradeGuide{"Prefabs/OutGame/GradeGuide/UI_GradeGuideCN", &Hub::IsGradeGuide};
// Both guide rows name the same member of the hub, so that member can't tell which of the two
// guides is open.
constexpr HubWindow bossGuide{"Prefabs/OutGame/GradeGuide/UI_BossGuide", &Hub::IsGradeGuide};
constexpr HubWindow epilogue{"Prefabs/OutGame/OutGameEtc/EpilogueManager", &Hub::IsEpilogue};
constexpr HubWindow rankEvent{"Prefabs/OutGame/EventBoard/CNRankFrame"};
constexpr HubWindow scoreEvent{"Prefabs/OutGame/EventBoard/Popup_EventBitCoin"};
constexpr HubWindow seasonReward{"Prefabs/OutGame/OutGame_Common/UI_PvpSeasonResult"};
// The name doubles as the mark of an open page: OpenEventBitCoinPage gives it to the new page and
// looks for it before it opens another, and CloseEventBitCoinPage finds the page by it.
constexpr std::string_view scoreEventName = "Popup_EventBitCoin";

// Opens the window and moves it to the origin of its parent. The result may be null, so callers
// test it before use.
template <class Window>
Ref<Window> OpenInTheMiddle(Hub& hub, const HubWindow& row) {
  const Ref<Window> window = hub.OpenWindow<Window>(row);
  if (window) window->Object().SetLocalPosition(Vec3(0));
  return window;
}

} // namespace

// The limit is inclusive: with an openValue of 30, level 29 is refused and level 30 passes.
// Without a rule for PVP the answer is false.
bool SupportManager::IsPvpOpenLevel() {
  const auto* rules = EntryPayment::RulesOf(SingleDungeonType::PVP);
  return rules && rules->openValue <= UserInfo::instance().GetLevel();
}

// Only asks the server. The window opens in PvpOpenSuccess, once the answer is there; below the
// opening level no request is sent.
void SupportManager::PvpOpen() {
  if (TellOpeningLevel(SingleDungeonType::PVP)) return;
  SendRequest(Request_FreeBattle_Info(WorldMap_CM_Protocol::CM_FREEBATTLE_INFO));
}

void SupportManager::PvpOpenSuccess(const Receive_FreeBattle_Info& info) {
  if (RefusedOffline("IDS_PrivateLobby_NoBrawl")) return;
  // A window that is already open is kept and gets the new data, so a repeated answer refreshes it
  // instead of stacking a second one.
  const auto window = UI_Pvp::instance ? UI_Pvp::instance : OpenWindow<UI_Pvp>(freeBattle);
  if (window) window->DataSetting(info);
}

void SupportManager::PvpClose() {
  CloseWindow(freeBattle);
}

// Over the world map, unless that has been closed meanwhile.
void SupportManager::OpenCastleHuntingGround(const Receive_CastleInfo& _info) {
  // The body is needed as well as the flag, because a new window becomes a child of the map's
  // camera object.
  const Ref<SceneObject> map = worldMapPopupObject.PopupBody;
  if (!IsWorldMap || !map) return;
  if (!GetCastleGround()) {
    const Ref<SceneObject> made = OpenWindow(huntingGround);
    made->SetParent(map->Find("Camera"));
    // The reset follows the change of parent, so that it acts on the window in its place below the
    // camera.
    CommonMethod::ResetTransfrom(*made);
  }
  // Reads the instance again, since the window may have been made just above. One that was open
  // already stays in place and only gets the new info.
  GetCastleGround()->Open(_info);
}

void SupportManager::OpenCastleAuction(const Receive_CastleAuctionBasicInfo& _castleAuctionBaseInfo) {
  // Auction and application exclude each other: each opener first sends the other window back,
  // then opens its own or reuses it.
  if (const auto other = GetCastleApplication()) other->OnClickBack();
  if (!GetCastleAuction()) OpenWindow(castleAuction);
  GetCastleAuction()->Open(_castleAuctionBaseInfo);
}

void SupportManager::OpenCastleApplication(const Receive_CastleWarApplicationBasicInfo& receive) {
  if (const auto other = GetCastleAuction()) other->OnClickBack();
  if (!GetCastleApplication()) OpenWindow(castleApplication);
  GetCastleApplication()->Open(receive);
}

// Null while there is no such window. The opener takes that as its cue to make one, and
// CloseCastleHunting then does nothing.
Ref<UI_Castle_HuntingGround> SupportManager::GetCastleGround() const {
  return UI_Castle_HuntingGround::instance;
}

Ref<UI_CastleAuction> SupportManager::GetCastleAuction() const {
  return UI_CastleAuction::instance;
}

Ref<UI_CastleApplication> SupportManager::GetCastleApplication() const {
  return UI_CastleApplication::instance;
}

void SupportManager::CloseCastleHunting() {
  // Goes through the window's own close handler, whereas CloseCastleAuction closes by the row of
  // the table.
  if (const auto window = GetCastleGround()) window->OnClickClose();
}

void SupportManager::CloseCastleAuction() {
  CloseWindow(castleAuction);
}

// One guide at a time: a second tap, or a second answer, changes nothing.
void SupportManager::OpenGradeGuide() {
  if (UI_GradeGuideWindow::instance) return;
  if (const auto window = OpenInTheMiddle<UI_GradeGuide>(*this, gradeGuide)) window->OpenGradeGuide();
}

void SupportManager::OpenBossGuide(const Receive_FieldPlayInfo& packet) {
  // Both guides are tested through one shared instance, so an open grade guide also keeps the boss
  // guide shut, and the packet is dropped.
  if (UI_GradeGuideWindow::instance) return;
  if (const auto window = OpenInTheMiddle<UI_BossGuide>(*this, bossGuide)) window->OpenGradeGuide(packet);
}

void SupportManager::OpenEpilogue(EpilogueType _type) {
  if (const auto window = OpenWindow<EpilogueManager>(epilogue)) window->StartEpilogue(_type);
}

// Goes by the server's clock, not the device's. Both ends of a day's span count, and the first
// matching row wins. If no row covers the present moment, the result is 1.
int SupportManager::FindTodayDate() {
  const DateTime now = UI_ServerTime::ServerNow();
  for (const auto* day : TableManager::instance->tableDataChinaRankEvent.GetDatas()) {
    if (day->start_time <= now && now <= day->end_time) return day->date;
  }
  return 1;
}

int SupportManager::GetCNRankSelectedDate() {
  // The value -1 stands for no choice yet. Today's date is then stored, so later calls return the
  // same date even if the day has changed since.
  if (cnrankselecteddate == -1) cnrankselecteddate = FindTodayDate();
  return cnrankselecteddate;
}

// Translates the selected date into the reference_id of the first row with that date, or 1 if the
// table has no such row.
int SupportManager::GetCNRankSelectedDateTableIdx() {
  const int date = GetCNRankSelectedDate();
  for (const auto* day : TableManager::instance->tableDataChinaRankEvent.GetDatas()) {
    if (day->date == date) return day->reference_id;
  }
  return 1;
}

void SupportManager::OpenCNRank(const Receive_CNRank_List& _packet) {
  // The reference is empty before the first opening and once its window is gone. Otherwise the
  // open frame is kept and Init runs on it with the new packet.
  if (!cn_rank) cn_rank = OpenInTheMiddle<UI_CNRank_Frame>(*this, rankEvent);
  if (cn_rank) cn_rank->Init(_packet);
}

void SupportManager::OpenEventBitCoinPage(const Receive_Event_Bit_Info& receive) {
  // An answer that arrives while the page is open is dropped, unlike in OpenCNRank, which passes
  // it on to the open frame.
  if (Object().Find(scoreEventName)) return;
  const auto page = OpenInTheMiddle<UI_EventBitCoin>(*this, scoreEvent);
  if (!page) return;
  page->Object().name = scoreEventName;
  page->Open(receive);
}

void SupportManager::CloseEventBitCoinPage() {
  if (const auto page = FindWidget<UI_EventBitCoin>(Object(), scoreEventName)) page->Close();
}

void SupportManager::SeaseonRewardSetting(const Receive_SeasonReward& data) {
  // Keeps a copy, because the popup is opened by a separate call to OpenSeasonRewardPopup. A later
  // reply replaces an earlier one.
  seasonPopupData = std::make_shared<Receive_SeasonReward>(data);
}

void SupportManager::OpenSeasonRewardPopup() {
  const auto& season = seasonPopupData;
  // One reward is enough: 0 for combat and 1 for free battle opens the popup. If no reply has been
  // stored, there is no reward.
  const bool hasReward = season && (season->nCombatSeasonReward == 1 || season->nFreebattleSeasonReward == 1);
  const auto popup = hasReward ? OpenWindow<UI_SeasonRewardPopuop>(seasonReward) : nullptr;
  // Without a popup the next notice has to be called for here, whether the reward is missing or
  // the window failed to open.
  if (!popup) return CommonMethod::CreateEventImplementNextBeginingNotice();
  // The data can't be null here: a popup exists only if hasReward was true, which includes the
  // test of the pointer.
  popup->init(season->nCombatSeasonReward, season->nFreebattleSeasonReward);
}
