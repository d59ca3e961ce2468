// Handles messages while no scene of the game is active: from the sign-in server's first message to the scene
// in which the hero enters the world.
#include "app/messages/session_messages.h"
#include "core/events/common_event.h"
#include "core/events/event_manager.h"
#include "core/events/loading.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/scene_name.h"
#include "engine/host/application.h"
#include "engine/scene/scene.h"
#include "entry/heroes/ui_character_select_renewal.h"
#include "entry/sign_in/entry_login.h"
#include "entry/sign_in/quick_sdk_event_handler.h"
#include "entry/sign_in/ui_captcha.h"
#include "entry/steps/entry_manager.h"
#include "features/adverts/ad_popcorn_sdk_eventhandler.h"
#include "net/client_network.h"
#include "net/connection_hooks.h"
#include "net/network_manager.h"
#include "net/packet_error_message.h"
#include "net/packet_handlers.h"
#include "net/send_request.h"
#include "net/web/web_commands.h"
#include "net/world_map_packet_manager.h"
#include "player/account/new_hero.h"
#include "player/account/user_info.h"
#include "player/place/world_map_area.h"
#include "player/records_of.h"
#include "player/store_key.h"
#include "protocol/account/account.h"
#include "protocol/account/session.h"
#include "protocol/content/single_play.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/hub/scene_change.h"
#include "ui/popups/alerts.h"
#include "ui/popups/ui_common.h"

namespace {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

WorldMap_PacketManager& Manager() {
  return *WorldMap_PacketManager::instance;
}

// The ready message of the sign-in server is answered with the four parts of the application's
// version. The verdict comes back as SM_CLIENT_VERSION_CHECK and reaches CheckVersion. Without an
// EntryManager, nothing is sent.
void AnswerVersion(const Receive_ServerReady&) {
  if (!EntryManager::instance) return;
  const auto& [major, minor, build, revision] = applicationVersion;
  EntryManager::instance->SendClientVersionCheck(major, minor, build, revision);
}

void CheckVersion(const Receive_Client_Version_Check& answer) {
  if (EntryManager::instance) EntryManager::instance->OnCheckClientVersion(answer);
}

// If no captcha is open, this is the server's first message, and the sign-in can begin.
void JudgeCaptcha(const Receive_Captcha_UserInput& result) {
  // The message has two meanings, and the open captcha tells them apart. With it, the result
  // judges the player's input. Without it, the content of the result isn't read.
  if (UI_Common::instance && UI_Common::instance->IsOpenedCaptcha()) {
    UI_Captcha::ReceiveVerdict(result);
  } else if (EntryManager::instance) {
    EntryManager::instance->TcpServerReady();
  }
}

// Shows the error, and lets the player try again.
template <class Error>
void ShowError(const Error& error) {
  Packet_ErrorMessage::Receive_Error(error);
  // packetID names the request that was refused, so each test here undoes what that request left
  // waiting: the loading display after the choice of a world, or the creation of a hero, whose
  // failure is passed on as an event.
  if (WorldMap_CM_Protocol{error.packetID} == CM_WORLD_SELECT) CommonMethod::CreateEventCloseLoading();
  if (WorldMap_CM_Protocol{error.packetID} == CM_CHARACTER_CREATE) {
    EventManager::instance().CreateEventRegister(eEventMainKey::EMK_SELECT_MAIN_CHARACTER,
                                                 CommonEvent::ResultAddCharacterFail);
  }
  // Past this line, only a refused CM_ACCOUNT_LOGIN_QUICKSDK remains. The login button comes back
  // if EntryLoginAOS is the current step.
  if (WorldMap_CM_Protocol{error.packetID} != CM_ACCOUNT_LOGIN_QUICKSDK || !EntryManager::instance) return;
  if (auto* step = EntryManager::instance->CurrentStep<EntryLoginAOS>()) step->ShowGladvaleLoginButton();
}

// The IDs arrive as numbers but are kept as text. GoToWorld later replaces userId with the one
// that comes with the chosen world.
void KeepAccount(const Receive_Account_login_unity& account) {
  WebCommands::Instance().TokenID = std::to_string(account.tokenID);
  ClientNetwork::Instance().referralInputAvailable = account.referralInputAvailable;
  NetworkManager::instance().userId = std::to_string(account.userID);
}

void ShowWorlds(const Receive_World_infos& worlds) {
  const auto entry = EntryManager::instance;
  if (!entry) return;
  // Only the list of worlds needs the login step. The push setting and the notice about a
  // withdrawal below are handled even if another step is current.
  if (const auto login = entry->CurrentStep<EntryLoginBase>()) login->SERVER_LIST_RECEIVE_SUCCESS(worlds);
  EntryManager::SetFirstPushSetting(EntryManager::PushSetting{worlds.nPushAgreement});
  if (worlds.nExistWithdrawal != 0) ShowTooltipText("IDS_Option_Withdrawal_Cancellation");
}

void WaitInQueue(const Receive_Waitqueue_info& queue) {
  CommonMethod::CreateEventCloseLoading();
  if (EntryManager::instance) EntryManager::instance->WaitServerLogin(queue);
}

// Sets tutorialPlay at once instead of waiting for a reply, so code that reads the account from
// here on sees the tutorial as played.
void FinishFirstTutorial() {
  Request_Game_Finish_Tutorial request(CM_GAME_FINISH_TUTORIAL);
  request.nTutorial = Request_Game_Finish_Tutorial::leftEarly;
  SendRequest(request);
  UserInfo::instance().Account().tutorialPlay = 1;
}

// Stores the session before LoginSuccess lets the entry go on, because later check-ins read it
// from NetworkManager: single play, for example, sends accountIdx and tokenId from sessionEntity.
// A new field of the session must therefore be stored above that last call.
void GoToWorld(const Receive_World_Connect_info& world) {
  NetworkManager& network = NetworkManager::instance();
  network.cookie = std::to_string(world.cookie);
  network.sessionEntity.accountIdx = world.accountIdx;
  network.sessionEntity.tokenId = world.tokenId;
  network.SetLobbyServer(world.worldAddress);
  network.mobileChatIP = world.chatAddress.GetIP();
  network.chatPort = world.chatAddress.GetPort();
  // The user's ID is kept both as text and as a number. SetUserID below takes the text from here,
  // so this line must come before it.
  network.userId = std::to_string(world.userId);
  network.gameUserID = world.userId;
  if (QuickSDKEventHandler::instance) QuickSDKEventHandler::instance->SetGameRoleInfo(world.userId);
  AdPopcornSdkEventhandler::SetUserID(network.userId);
  network.worldType = static_cast<NetworkManager::WorldType>(world.worldType);
  if (ThisAccount().Of<NewHero>().isMade) FinishFirstTutorial();
  if (EntryManager::instance) EntryManager::instance->LoginSuccess();
}

// Receive_ServerReady also arrives as SM_ACCOUNT_SERVER_READY, but SignInHandlers sends that ID to
// AnswerVersion. LOBBY_SM_SERVER_READY comes here and needs a check-in, not a version.
void CheckIn(const Receive_ServerReady&) {
  CheckInHere();
}

// A result of 0 means success and needs no action here. The lobby and the field share this
// handler.
void CheckedIn(const Receive_AccountCheckIn& answer) {
  if (answer.result != 0) Manager().GoTitle();
}

// Returns null while no object of that name exists, so callers must test the result.
Ref<UI_CharacterSelect_Renewal> ChoiceOfHero() {
  const auto object = FindObject("UI_CharacterSelect_Renewal");
  return object ? object->Get<UI_CharacterSelect_Renewal>() : nullptr;
}

// The list is requested again only if the reconnection succeeded and CurrScene is still MAX. A
// window in another state keeps what it shows.
void Reconnected(const Receive_Account_Reconnect& answer) {
  Manager().UpdateReconnectState(answer.result == 0, false);
  const auto choice = ChoiceOfHero();
  if (answer.result == 0 && choice && choice->CurrScene == UI_CharacterSelect_Renewal::SceneType::MAX)
    SendRequest(Request_CharacterList(CM_HERO_CHARACTER_LIST)); // the first request was lost
}

// Loads the character select and fills it. The scene's window can't be filled in the same call, so
// UpdateCharacterList passes the list on one frame later. An empty list means an account without
// heroes, for which the stored values are dropped.
void ShowCharacters(const Receive_Account_Character_List& list) {
  NetworkManager::instance().sessionEntity.nickname = list.nickName;
  if (list.info.empty()) ForgetStoredValues();
  // After a reconnection in the character select, keep the previous scene, so that Back still leads there.
  if (ActiveScene() != SceneName::CHARACTER_SELECT) Manager().SetPreScene();
  CommonMethod::LoadLevel(SceneName::CHARACTER_SELECT, false);
  Manager().isCharacterChangeSelect = false;
  Manager().UpdateCharacterList(list.info, list.lastCharType, list.nickName);
}

// In contrast to ShowCharacters, loads no scene and sets isCharacterChangeSelect, because this
// list is for a change of hero. It names no last character, so 0 is passed as the preselected one.
void UpdateCharacters(const Receive_CharacterList& list) {
  NetworkManager::instance().sessionEntity.nickname = list.nickName;
  Manager().isCharacterChangeSelect = true;
  Manager().UpdateCharacterList(list.lst_info, 0, list.nickName);
}

void ShowNewCharacter(const Receive_Character_create&) {
  CommonMethod::CreateEventCloseLoading();
  CommonMethod::LoadLevel(SceneName::CHARACTER_SELECT, false);
}

// Repacks the region and the position as a warp, so that entering the world takes the same path as
// a warp between regions. The address in the warp isn't filled in, and RegionWarp is called here
// without a change of server.
void EnterWorld(const Receive_Map_Web_Enter& enter) {
  Receive_RegionWarp warp(LOBBY_SM_REGION_WARP);
  warp.regionCode = enter.regionCode;
  warp.pos = enter.pos;
  WorldMap_Area::RegionWarp(warp);
}

// Maps each message ID to its handler. A type may serve several IDs, as with the check-ins below,
// where the lobby and the field have IDs of their own.
PacketHandlers SignInHandlers() {
  PacketHandlers handlers;
  AddSessionHandlers(handlers);
  handlers.On<Receive_Error>({SM_ERROR}, ShowError<Receive_Error>);
  handlers.On<Receive_Error2>({SM_ERROR2}, ShowError<Receive_Error2>);
  handlers.On<Receive_Error3>({SM_ERROR3}, Packet_ErrorMessage::ReceiveError3);
  handlers.On<Receive_ServerReady>({SM_ACCOUNT_SERVER_READY}, AnswerVersion);
  handlers.On<Receive_Client_Version_Check>({SM_CLIENT_VERSION_CHECK}, CheckVersion);
  handlers.On<Receive_Captcha_Key>({SM_CAPTCHA_KEY}, UI_Captcha::ReceiveKey);
  handlers.On<Receive_Captcha_UserInput>({SM_CAPTCHA_USERINPUT}, JudgeCaptcha);
  handlers.On<Receive_Account_login_unity>({SM_ACCOUNT_LOGIN_UNITY}, KeepAccount);
  handlers.On<Receive_World_infos>({SM_WORLD_INFOS}, ShowWorlds);
  handlers.On<Receive_Waitqueue_info>({SM_WAITQUEUE_INFO}, WaitInQueue);
  handlers.On<Receive_World_Connect_info>({SM_WORLD_CONNECT_INFO}, GoToWorld);
  handlers.On<Receive_ServerReady>({LOBBY_SM_SERVER_READY}, CheckIn);
  handlers.On<Receive_AccountCheckIn>({LOBBY_SM_ACCOUNT_CHECKIN, FIELD_SM_ACCOUNT_CHECKIN}, CheckedIn);
  handlers.On<Receive_Account_Reconnect>({LOBBY_SM_ACCOUNT_RECONNECT, FIELD_SM_ACCOUNT_RECONNECT},
                                         Reconnected);
  handlers.On<Receive_Account_Character_List>({SM_ACCOUNT_CHARACTER_LIST}, ShowCharacters);
  handlers.On<Receive_CharacterList>({SM_HERO_CHARACTER_LIST}, UpdateCharacters);
  handlers.On<Receive_Character_create>({SM_CHARACTER_CREATE}, ShowNewCharacter);
  handlers.On<Receive_CharacterChange>({SM_HERO_CHARACTER_CHANGE}, FollowCharacter);
  handlers.On<Receive_Map_Web_Enter>({SM_MAP_WEB_ENTER}, EnterWorld);
  handlers.On<Receive_Tutorial_List>({SM_TUTORIAL_LIST}, KeepTutorials);
  return handlers;
}

// Takes its parameters by value, because the routine goes on after its caller has returned and the
// message may be gone. If the window doesn't exist after the wait, the list is dropped.
Routine HandOverCharacters(std::vector<CSPACKET_CHARACTERLIST_CHARINFO> characters, std::uint32_t preselected,
                           std::string nickname) {
  co_await NextFrame();
  if (const auto window = ChoiceOfHero()) window->SetCharacterInfomation(characters, preselected, nickname);
}

// The table is built when the first message arrives and is then kept for the rest of the run.
// Handle returns false if no handler is registered for the ID, and such a message is only logged.
const DefineHook signIn(HandleSignInPacket, [](const std::shared_ptr<ReceivePacket>& packet) {
  static const PacketHandlers handlers = SignInHandlers();
  if (!handlers.Handle(packet))
    LogMgr::Log(LogEnum::Default, "Nobody waits for a {}", NameOf(packet->protocol));
});

} // namespace

void WorldMap_PacketManager::SetPreScene() {
  preSceneName = ActiveScene();
}

void WorldMap_PacketManager::UpdateCharacterList(std::vector<CSPACKET_CHARACTERLIST_CHARINFO> characters,
                                                 std::uint32_t preselected, std::string nickname) {
  StartRoutine(HandOverCharacters(std::move(characters), preselected, std::move(nickname)));
}
