#include "features/party/ui_party_move_alarm.h"

#include "core/helpers/ui_server_time.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/drawing/text_layout.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/party/party_requests.h"
#include "features/party/the_party.h"
#include "features/party/ui_party_mmo.h"
#include "features/party/ui_party_move_answer_box.h"
#include "features/raid/ui_dungeon_sign_board.h"
#include "player/account/user_info.h"
#include "protocol/field/travel.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/raid_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/alarm_message_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/menu/menu_guards.h"
#include "ui/popups/alerts.h"
#include "ui/popups/answer_to.h"
#include "ui/popups/questions.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"
#include "world/hero/common_hero.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/panels/ui_world_map_seal_stone.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/travel/portal_trigger.h"
#include "world/travel/world_map_portal_manager.h"
#include "world/windows/ui_world_map.h"
#include "world/world_hooks.h"

COMPONENT(UI_PartyMove_Alarm);

using Portals = WorldMap_PortalManager;
using enum eALARM_TYPE;

namespace {

constexpr std::string_view noticeName = "party move"; // the popup that asks a member to open the question
constexpr int eventRaid = 2, sealedRaid = 1; // values of dungeon_type

// A hero stands still until his request for a warp is answered. If the question to the party is that answer,
// lets him walk again. Returns true if the player himself has started the party's move.
bool LetStarterWalk(std::uint32_t starter) {
  using enum WorldMap_CM_Protocol;
  auto* hero = WorldHero();
  if (!hero) return false;
  const WorldMap_CM_Protocol awaited{static_cast<std::uint32_t>(hero->warpPacketCode)};
  const bool hasBegun = hero->objectID == starter;
  if (hasBegun || awaited == LOBBY_CM_MAP_PORTALWARP || awaited == FIELD_CM_POTAL_WARP)
    hero->SetIsWarp(false, -1);
  return hasBegun;
}

// Returns the dungeon behind the portal, or a negative number if there is none. Dungeons that share a scene
// have a portal each.
std::int32_t DungeonBehind(int portal) {
  if (const auto* gate = Portals::GetDeparturePortalData(portal); gate && gate->dungeonID > 0)
    return gate->dungeonID;
  const auto* arrival = Portals::GetArrivalPortalData(portal);
  return arrival ? Portals::GetDungeonID(arrival->sceneNum) : -1;
}

const DefineHook blocking(BlockedByPartyMove, [] {
  if (!UI_PartyMove_Alarm::IsMoving()) return false;
  ShowTooltipText("IDS_Party_Msg_Deny");
  return true;
});

const DefineHook beginning(BeginPartyMove, [] {
  if (UI_PartyMove_Alarm::IsMoving()) return false;
  StopSearching();
  return true;
});

} // namespace

void UI_PartyMove_Alarm::Describe(Kind<UI_PartyMove_Alarm>& kind) {
  using Self = UI_PartyMove_Alarm;
  kind.Widget("Common", &Self::popupCommonObject);
  kind.Widget("Common/lbl_text", &Self::contentsLabel);
  kind.Widget("Raid", &Self::popupRaidObject);
  kind.Operation("OnClicked_Alarm", &Self::OnClicked_Alarm);
  kind.Operation("UpdateLimitTime", &Self::UpdateLimitTime);
  kind.Operation("EndMove", &Self::EndMove);
}

void UI_PartyMove_Alarm::OnCreate() {
  instance = *this;
  Object().SetActive(false);
}

void UI_PartyMove_Alarm::Received_PartyMove_Ask(const Receive_PortalWarp_PartyMove_Ask& ask) {
  ResetAlarm(); // also ends a move that has just been refused
  hasBegun = LetStarterWalk(ask.objectID);
  portalIndex = static_cast<int>(ask.portalID);
  remainEventRaidTime = ask.remainOpenTime;
  const std::string place = Portals::GetAreaName_DestPortalArea(portalIndex);
  alarmMessage = Text("IDS_Alarm_Detail_PartyMove0001", place);
  const bool isRaid = Portals::GetPortalSceneType(portalIndex, false) == E_SceneType::DUNGEON;
  eCurrentType = isRaid ? SIMPLE : DEFAULT;
  limitTimeDay = UI_ServerTime::UniversalNow() + std::chrono::seconds(DIALOGTIME_SEC);
  Object().SetActive(true);
  popupCommonObject->SetActive(!isRaid);
  popupRaidObject->SetActive(false);
  if (isRaid) InitAlarmInfo(portalIndex);

  if (const auto box = UI_PartyMove_AnswerBox::instance) {
    const auto anchor = hasBegun ? ShowDungeonSignBoard(portalIndex) : std::nullopt;
    box->Make_Slot(alarmMessage, anchor);
    box->SetStatus_Slot(ask.objectID, true);
    box->Visible(hasBegun);
  }
  CallRepeating("UpdateLimitTime", 0, 0.5);
  SoundManager::Play(SoundDefine::FX::NOTIFICATION);
  if (hasBegun) return;
  const auto* member = TheParty().FindHere(ask.objectID);
  const std::string starter = member ? EscapeMarkup(member->nickName) : Text("IDS_Party_SomeMember");
  const auto open = [this] {
    AllClose(); // or the answers would open behind the windows
    OnClicked_Alarm();
  };
  CommonMethod::CreateEventOpenTitlePopup_OneBtn({.title = Text("IDS_System_Chat_Notice_001"),
                                                  .text = Text("IDS_NewIdun_NotiDesc", starter, place),
                                                  .onYes = AnswerTo(*this, open),
                                                  .name = std::string(noticeName)});
}

// Fills in the raid's name, boss and description. They are shown when their turn among the alarms comes.
void UI_PartyMove_Alarm::InitAlarmInfo(int portal) {
  const auto* texts = TableManager::instance->tableDataWorldRaidLocal.GetData(DungeonBehind(portal));
  if (!texts) return;
  FindWidget<Label>(*popupRaidObject, "lb_dungeon_name")->SetText(Text(texts->dungeon_name));
  FindWidget<Label>(*popupRaidObject, "lb_alarm_desc")->SetText(Text(texts->noti_boss_alarm_desc));
  CommonMethod::SetSprite(FindWidget<Sprite>(*popupRaidObject, "icon_face"), texts->noti_boss_icon_path);
  AlarmMessageManager::instance().Start_Alarm(eAlarmGroup::ALARM_RAID_INVITE, eDialogType::ONLY_TIME);
}

void UI_PartyMove_Alarm::SetVisible_PopUpRaid(bool visible) {
  popupRaidObject->SetActive(visible && IsVisible());
}

// Shows the sign board of the raid behind the portal, and returns the position for the answers. Returns
// `nullopt` if there is no raid, or if the board has no place for them.
std::optional<Vec3> UI_PartyMove_Alarm::ShowDungeonSignBoard(int portal) const {
  const auto hud = UI_WorldMap::instance;
  if (eCurrentType != SIMPLE || !hud) return {};
  const std::int32_t dungeon = DungeonBehind(portal);
  if (dungeon < 0) return {};
  auto board = hud->GetDungeonSignBoard();
  // If another member asks, replace the board that the player was looking at.
  if (!board || (board->isFirst && !hasBegun)) {
    const auto* raid = TableManager::instance->tableDataWorldRaidDungeon.GetData(dungeon);
    const int type = raid ? raid->dungeon_type : 0;
    const double waited = DIALOGTIME_SEC - SecondsLeft();
    const double limit = type == eventRaid    ? remainEventRaidTime - waited
                         : type == sealedRaid ? UI_WorldMap_SealStone::instance->SecondsOpen()
                                              : 0;
    board = hud->OpenDungeonSignBoard(dungeon, static_cast<int>(limit), type == sealedRaid);
  }
  const auto anchor = board ? board->GetTran_AnaswerBox() : nullptr;
  return anchor ? std::optional(anchor->Position()) : std::nullopt;
}

void UI_PartyMove_Alarm::OnClicked_Alarm() {
  const auto box = UI_PartyMove_AnswerBox::instance;
  if (!box || !IsVisible()) return;
  const bool opens = !box->Object().Active();
  if (opens) box->SetFramePosition(ShowDungeonSignBoard(portalIndex));
  box->Visible(opens);
}

double UI_PartyMove_Alarm::SecondsLeft() const {
  return std::chrono::duration<double>(limitTimeDay - UI_ServerTime::UniversalNow()).count();
}

void UI_PartyMove_Alarm::UpdateLimitTime() {
  const double left = SecondsLeft();
  if (left <= 0) return ResetAlarm();
  const int seconds = std::min(static_cast<int>(left), DIALOGTIME_SEC - 1);
  const std::string time = fmt::format(" ({:02}{})", seconds, Text("IDS_Status_Sec"));
  contentsLabel->SetText(alarmMessage + time);
  FindWidget<Label>(*popupRaidObject, "lb_wait_time")
      ->SetText(Text("IDS_Indun_EnterRequest_RequestTimeLimit") + time);
  if (UI_PartyMove_AnswerBox::instance) UI_PartyMove_AnswerBox::instance->ShowTime(seconds);
}

void UI_PartyMove_Alarm::Received_Reject(float waitTime) {
  if (!IsVisible()) return;
  // The "Teleport" of a quest helps only a player on his way to that quest, and leads into no raid.
  const bool isForQuest = hasBegun && eCurrentType == DEFAULT && UserInfo::instance().GetCurrentQuestID() > 0;
  ShowTooltipText(isForQuest ? "IDS_Party_Msg_RejectQuest" : "IDS_Party_Msg_Reject");
  CloseNotice();
  if (UI_PartyMove_AnswerBox::instance) UI_PartyMove_AnswerBox::instance->AllowAnswer(false);
  CallLater("EndMove", waitTime); // so that all members can see who has refused
}

void UI_PartyMove_Alarm::HandleTimeout() {
  if (!IsVisible()) return;
  ResetAlarm();
  ShowTooltipText("IDS_Party_Msg_TimeOut");
}

void UI_PartyMove_Alarm::CloseNotice() {
  CommonMethod::CreateEventCloseTitlePopup_OneBtn(noticeName);
}

void UI_PartyMove_Alarm::ResetAlarm() {
  if (!IsVisible()) return;
  CancelCalls(); // or the end of this move would also end the next one
  CloseNotice();
  if (eCurrentType == SIMPLE) AlarmMessageManager::instance().Withdraw(eAlarmGroup::ALARM_RAID_INVITE);
  Object().SetActive(false);
  if (UI_PartyMove_AnswerBox::instance) UI_PartyMove_AnswerBox::instance->Reset_Slot();
  if (UI_WorldMap::instance) UI_WorldMap::instance->CloseDungeonSignBoard();
}
