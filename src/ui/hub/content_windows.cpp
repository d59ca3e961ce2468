// The hub's openers for battles, castles, guides and events.
#include "core/common_method.h"
#include "features/castles/castle_windows.h"
#include "features/events/event_rankings.h"
#include "hud/ui_server_time.h"
#include "features/events/ui_event_bit_coin.h"
#include "features/free_battle/ui_pvp.h"
#include "features/quest/ui_grade_guide.h"
#include "features/tutorial/epilogue_manager.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "protocol/content/free_battle.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/run/single_dungeon_data.h"
#include "stage/windows/ui_season_reward_popuop.h"
#include "tables/rows/event_tables.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/opening.h"
#include "ui/hub/support_manager.h"
#include "ui/popups/tell_player.h"
#include "ui/widgets/ui_utility.h"

namespace {

using Hub = SupportManager;

constexpr HubWindow freeBattle{"Prefabs/OutGame/PVP/UI_PVP", &Hub::IsPvpPage, true};
constexpr HubWindow huntingGround{"Prefabs/InGame/Panel_Popup_Castle_HuntingGround"};
// The auction and the application for war share it, and hide the joystick themselves.
constexpr HubWindow castleAuction{.path = "Prefabs/InGame/UI_CastleAuction", .stopsChat = true};
constexpr HubWindow gradeGuide{"Prefabs/OutGame/GradeGuide/UI_GradeGuideCN", &Hub::IsGradeGuide};
constexpr HubWindow bossGuide{"Prefabs/OutGame/GradeGuide/UI_BossGuide", &Hub::IsGradeGuide};
constexpr HubWindow epilogue{"Prefabs/OutGame/OutGameEtc/EpilogueManager", &Hub::IsEpilogue};
constexpr HubWindow rankEvent{"Prefabs/OutGame/EventBoard/CNRankFrame"};
constexpr HubWindow scoreEvent{"Prefabs/OutGame/EventBoard/Popup_EventBitCoin"};
constexpr HubWindow seasonReward{"Prefabs/OutGame/OutGame_Common/UI_PvpSeasonResult"};
constexpr std::string_view auctionName = "Castle_Auction", scoreEventName = "Popup_EventBitCoin";

void LogFailure(std::string_view text) {
  LogMgr::LogError(LogEnum::Default, "{}", text);
}

template <class Window>
Ref<Window> OpenCastleWindow(Hub& hub) {
  const Ref<SceneObject> made = hub.OpenIfBuilt(castleAuction);
  if (!made) return {};
  made->name = auctionName;
  const Ref<Window> window = made->GetBelow<Window>(true);
  if (!window)
    LogFailure("[SupportManager : OpenCastleAuction] Failed Find Script. Script = UI_CastleAuction");
  return window;
}

template <class Window>
Ref<Window> FindCastleWindow(const Hub& hub) {
  const Ref<SceneObject> window = hub.Object().Find(auctionName);
  return window ? window->GetBelow<Window>(true) : nullptr;
}

template <class Window>
Ref<Window> OpenInTheMiddle(Hub& hub, const HubWindow& row) {
  const Ref<Window> window = hub.OpenIfBuilt<Window>(row);
  if (window) window->Object().SetLocalPosition(Vec3(0));
  return window;
}

} // namespace

bool SupportManager::IsPvpOpenLevel() {
  return std::ranges::any_of(TableManager::instance->tableDataSingleDungeon.GetDatas(), [](const auto* row) {
    return SingleDungeonType{row->type} == SingleDungeonType::PVP &&
           row->openValue <= UserInfo::instance().GetLevel();
  });
}

void SupportManager::PvpOpen() {
  if (!IsPvpOpenLevel()) return TellPlayer("IDS_Guide_Move_Noentry");
  SendRequest(Request_FreeBattle_Info(WorldMap_CM_Protocol::CM_FREEBATTLE_INFO));
}

void SupportManager::PvpOpenSuccess(const Receive_FreeBattle_Info& info) {
  if (RefusedOffline("개인 로비에서는 난투전을 열 수 없습니다.")) return;
  const auto window = UI_Pvp::instance ? UI_Pvp::instance : OpenIfBuilt<UI_Pvp>(freeBattle);
  if (window) window->DataSetting(info);
}

void SupportManager::PvpClose() {
  CloseWindow(freeBattle);
}

void SupportManager::OpenCastleHuntingGround(const Receive_CastleInfo& _info) {
  const Ref<SceneObject> map = worldMapPopupObject.PopupBody;
  const Ref<SceneObject> made = map ? OpenIfBuilt(huntingGround) : nullptr;
  if (!made) return;
  made->name = "HuntingGround";
  made->SetParent(map->Find("Camera"));
  CommonMethod::ResetTransfrom(*made);
  if (const auto window = made->Get<UI_Castle_HuntingGround>()) return window->Open(_info);
  LogFailure(
      "[SupportManager : OpenCastleHuntingGround] Failed Find Script. Script = UI_Castle_HuntingGround");
}

Ref<UI_Castle_HuntingGround> SupportManager::GetCastleGround() const {
  if (!worldMapPopupObject.PopupBody) return {};
  const Ref<SceneObject> object = worldMapPopupObject.PopupBody->Find("Camera/HuntingGround");
  if (!object) {
    LogFailure(
        "[SupportManager : CloseCastleHuniting] Fail Transform Find. UI_Worldmap/Camera/HuntingGround");
    return {};
  }
  const auto window = object->Get<UI_Castle_HuntingGround>();
  if (!window) LogFailure("[SupprotManager : CloseCastleHunting] Fail Script Find. UI_Castle_HuntingGround");
  return window;
}

void SupportManager::CloseCastleHunting() {
  if (const auto window = GetCastleGround()) window->Object().Destroy();
}

void SupportManager::OpenCastleAuction(const Receive_CastleAuctionBasicInfo& _castleAuctionBaseInfo) {
  if (const auto window = OpenCastleWindow<UI_CastleAuction>(*this)) window->Open(_castleAuctionBaseInfo);
}

void SupportManager::OpenCastleApplication(const Receive_CastleWarApplicationBasicInfo& receive) {
  const auto window = OpenCastleWindow<UI_CastleApplication>(*this);
  if (!window) return;
  if (const auto auction = window->Object().Get<UI_CastleAuction>()) auction->Remove();
  window->Open(receive);
}

Ref<UI_CastleAuction> SupportManager::GetCastleAuction() const {
  return FindCastleWindow<UI_CastleAuction>(*this);
}

Ref<UI_CastleApplication> SupportManager::GetCastleApplication() const {
  return FindCastleWindow<UI_CastleApplication>(*this);
}

void SupportManager::CloseCastleAuction() {
  CloseWindow({.path = castleAuction.path, .stopsChat = true, .hidesJoystick = true});
}

// One guide at a time: a second tap, or a second answer, changes nothing.
void SupportManager::OpenGradeGuide() {
  if (UI_GradeGuideWindow::instance) return;
  if (const auto window = OpenInTheMiddle<UI_GradeGuide>(*this, gradeGuide)) window->OpenGradeGuide();
}

void SupportManager::OpenBossGuide(const Receive_FieldPlayInfo& packet) {
  if (UI_GradeGuideWindow::instance) return;
  if (const auto window = OpenInTheMiddle<UI_BossGuide>(*this, bossGuide)) window->OpenGradeGuide(packet);
}

void SupportManager::OpenEpilogue(EpilogueType _type) {
  if (const auto window = OpenIfBuilt<EpilogueManager>(epilogue)) window->StartEpilogue(_type);
}

int SupportManager::FindTodayDate() {
  const DateTime now = UI_ServerTime::ServerNow();
  for (const auto* day : TableManager::instance->tableDataChinaRankEvent.GetDatas()) {
    if (day->start_time <= now && now <= day->end_time) return day->date;
  }
  return 1;
}

int SupportManager::GetCNRankSelectedDate() {
  if (cnrankselecteddate == -1) cnrankselecteddate = FindTodayDate();
  return cnrankselecteddate;
}

int SupportManager::GetCNRankSelectedDateTableIdx() {
  const int date = GetCNRankSelectedDate();
  for (const auto* day : TableManager::instance->tableDataChinaRankEvent.GetDatas()) {
    if (day->date == date) return day->reference_id;
  }
  return 1;
}

void SupportManager::OpenCNRank(const Receive_CNRank_List& _packet) {
  if (!cn_rank) cn_rank = OpenInTheMiddle<UI_CNRank_Frame>(*this, rankEvent);
  if (cn_rank) cn_rank->Init(_packet);
}

void SupportManager::OpenEventBitCoinPage(const Receive_Event_Bit_Info& receive) {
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
  seasonPopupData = std::make_shared<Receive_SeasonReward>(data);
}

void SupportManager::OpenSeasonRewardPopup() {
  const auto& season = seasonPopupData;
  const bool hasReward = season && (season->nCombatSeasonReward == 1 || season->nFreebattleSeasonReward == 1);
  const auto popup = hasReward ? OpenIfBuilt<UI_SeasonRewardPopuop>(seasonReward) : nullptr;
  if (!popup) return CommonMethod::CreateEventImplementNextBeginingNotice();
  popup->init(season->nCombatSeasonReward, season->nFreebattleSeasonReward);
}
