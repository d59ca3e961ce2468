#include "net/answer_watch.h"

#include <algorithm>
#include <array>
#include <ranges>
#include <utility>

#include "core/events/loading.h"
#include "core/events/notices.h"
#include "core/global_util.h"
#include "core/helpers/lasting_instance.h"
#include "core/helpers/log_mgr.h"
#include "engine/base/game_time.h"
#include "net/ask_once.h"
#include "net/connection_hooks.h"
#include "net/game_server.h"
#include "net/refused_request.h"
#include "net/world_map_packet_manager.h"
#include "protocol/content/single_play.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"

COMPONENT(AnswerWatch);

namespace {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

// Seconds to wait beyond maxKeepAliveTime. If the server is completely silent, the client notices that first,
// and can reconnect.
constexpr double secondsMoreThanSilence = 5;

// Requests that lead into the game, into a town or field, and into single play or out of it. Each of them
// restarts the timeout.
constexpr std::array intoGame{CM_CLIENT_VERSION_CHECK, CM_ACCOUNT_LOGIN_QUICKSDK, CM_ACCOUNT_LOGIN_UNITY,
                              CM_ACCOUNT_LOGIN_USERID, CM_WORLD_SELECT,           CM_CHARACTER_CREATE,
                              CM_HERO_CHARACTER_LIST};
constexpr std::array intoTownOrField{
    LOBBY_CM_ACCOUNT_CHECKIN,     LOBBY_CM_LOBBYINFO,        FIELD_CM_ACCOUNT_CHECKIN,
    FIELD_CM_ZONE_ALLINFO_RELOAD, LOBBY_CM_MAP_PORTALWARP,   FIELD_CM_POTAL_WARP,
    FIELD_CM_ACTION_DIRECTMOVE,   CM_MAP_DUNGEON_PORTALWARP, CM_MAP_DUNGEON_LEAVE_PORTALWARP};
constexpr std::array intoSinglePlayOrOut{
    CM_ACCOUNT_CHECKIN_WEBLOBBY, CM_BASIC_INFO_GROW,   CM_BASIC_INFO_WEEK, CM_BASIC_INFO_ENDLESS,
    CM_BASIC_INFO_MEMORY,        CM_BASIC_INFO_COMBAT, CM_DUNGEON_LEAVE};

// Messages that end all waits: the player can act again, or the client sends the next request.
constexpr std::array arrivals{
    // Messages on the way into the game.
    SM_CAPTCHA_KEY, SM_CAPTCHA_USERINPUT, SM_WORLD_INFOS, SM_WAITQUEUE_INFO, SM_ACCOUNT_CHARACTER_LIST,
    SM_HERO_CHARACTER_LIST, SM_MAP_WEB_ENTER,
    // Messages on the way into a town or field.
    LOBBY_SM_HERO_LOADINFO, FIELD_SM_HERO_LOADINFO, LOBBY_SM_ACCOUNT_RECONNECT, FIELD_SM_ACCOUNT_RECONNECT,
    LOBBY_SM_MAP_PORTALWARP, LOBBY_SM_REGION_WARP, FIELD_SM_PORTAL_WARP, FIELD_SM_REGION_WARP,
    FIELD_SM_ZONE_WARP, SM_PORTAL_PARTYMOVE_ASK,
    // Messages on the way into single play.
    SM_MAP_DUNGEON_ENTER, SM_BASIC_INFO_GROW, SM_BASIC_INFO_WEEK, SM_BASIC_INFO_ENDLESS, SM_BASIC_INFO_MEMORY,
    SM_BASIC_INFO_COMBAT};

// Requests for a stage. The player sees a loading sign, and can ask again after some seconds.
constexpr std::array starts{CM_GAME_START_GROW, CM_GAME_START_WEEK, CM_GAME_START_ENDLESS,
                            CM_GAME_START_MEMORY, CM_GAME_START_COMBAT};
constexpr std::array startReplies{SM_GAME_START_GROW, SM_GAME_START_WEEK, SM_GAME_START_ENDLESS,
                                  SM_GAME_START_MEMORY, SM_GAME_START_COMBAT};
constexpr double secondsToSign = 0.5, secondsForStart = 10;

std::optional<AnswerWatch::Way> WayOf(WorldMap_CM_Protocol request) {
  using enum AnswerWatch::Way;
  if (std::ranges::count(intoGame, request) > 0) return IntoGame;
  if (std::ranges::count(intoTownOrField, request) > 0) return IntoTownOrField;
  if (std::ranges::count(intoSinglePlayOrOut, request) > 0) return IntoSinglePlayOrOut;
  return {};
}

// Returns true if the request reports a won first battle. The server then leads the player to the next scene.
bool EndsFirstBattle(const RequestPacket& request) {
  const auto* finish = dynamic_cast<const Request_Game_Finish_Tutorial*>(&request);
  return finish && finish->nTutorial == Request_Game_Finish_Tutorial::won;
}

// Returns true if the player reconnects to a stage or its lobby. He is there already, so no further message
// needs to follow the check-in.
bool ResumesSinglePlay(const ReceivePacket& message) {
  return message.protocol == SM_ACCOUNT_CHECKIN_WEBLOBBY && GameServer().isReconnect &&
         !GlobalUtil::GetCheckWorldmap();
}

} // namespace

AnswerWatch& AnswerWatch::Instance() {
  return LastingInstance<AnswerWatch>("AnswerWatch");
}

void AnswerWatch::Sent(const RequestPacket& message) {
  FollowConnection();
  const WorldMap_CM_Protocol request = message.protocol;
  if (std::ranges::count(starts, request) > 0) start = {request, Time().unscaledTime};
  const auto way = EndsFirstBattle(message) ? Way::IntoSinglePlayOrOut : WayOf(request);
  if (!way) return;
  const auto wait = waits.find(*way);
  // Don't restart the timeout if the player repeats a request, or it never expires.
  if (wait == waits.end() || wait->second.step != request) waits[*way] = {request, Time().unscaledTime};
}

void AnswerWatch::OnMessage(const ReceivePacket& message) {
  FollowConnection();
  const auto refused = RefusedRequest(message);
  if (std::ranges::count(arrivals, message.protocol) > 0 || ResumesSinglePlay(message)) waits.clear();
  // A refused request no longer leads anywhere, so end its wait.
  if (const auto way = refused ? WayOf(refused->request) : std::nullopt) waits.erase(*way);
  if (start && (std::ranges::count(startReplies, message.protocol) > 0 ||
                (refused && refused->request == start->request)))
    StopWaitingForStage();
}

bool AnswerWatch::IsOnTheWay() {
  FollowConnection();
  return !waits.empty() || std::ranges::any_of(intoSinglePlayOrOut, IsAsked);
}

void AnswerWatch::ShowWaiting() {
  if (!start) return;
  const double waited = Time().unscaledTime - start->since;
  if (waited > secondsToSign && !std::exchange(start->isShown, true)) CommonMethod::CreateEventOpenLoading();
  if (waited <= secondsForStart) return;
  const WorldMap_CM_Protocol request = start->request;
  StopWaitingForStage();
  CommonMethod::CreateEventOpenTooltip(Text("IDS_System_NetworkDesc"));
  GiveUpAsking(request);
}

void AnswerWatch::StopWaitingForStage() {
  if (start && start->isShown) CommonMethod::CreateEventCloseLoading();
  start.reset();
}

// Waits for the hero if the scene is loaded without him. The server's data about him may be unusable.
void AnswerWatch::LookForHero() {
  const auto wait = waits.find(Way::IntoTownOrField);
  const bool isMissing = IsHeroMissing();
  if (isMissing && wait == waits.end()) waits[Way::IntoTownOrField] = {{}, Time().unscaledTime};
  if (!isMissing && wait != waits.end() && !wait->second.step) waits.erase(wait);
}

void AnswerWatch::OnFrame() {
  FollowConnection();
  LookForHero();
  ShowWaiting();
  const double patience = WorldMap_PacketManager::maxKeepAliveTime + secondsMoreThanSilence;
  const auto isOver = [patience](const Wait& wait) { return Time().unscaledTime - wait.since > patience; };
  if (std::ranges::none_of(waits | std::views::values, isOver)) return;
  if (!GameServer().IsConnect() || !WorldMap_PacketManager::instance) return;
  // An open popup may already show the reason for the silence: a wrong version, or maintenance.
  if (IsExitPopupOpen()) return;
  LogMgr::LogWarning(LogEnum::Default, "The server hasn't answered for {} seconds", patience);
  waits.clear();
  WorldMap_PacketManager::instance->GoTitle();
}

void AnswerWatch::FollowConnection() {
  if (connection == GameServer().Connection()) return;
  connection = GameServer().Connection();
  waits = {{Way::IntoGame, {{}, Time().unscaledTime}}}; // wait for the new server's first message
  StopWaitingForStage();
}
