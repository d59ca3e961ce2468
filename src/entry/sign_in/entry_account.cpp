// The entry manager's functions for an account before it has a hero: version, worlds, queue and push
// messages.
#include <algorithm>

#include "core/events/loading.h"
#include "core/helpers/log_mgr.h"
#include "core/settings/game_option.h"
#include "engine/host/application.h"
#include "engine/host/store.h"
#include "entry/sign_in/quick_sdk_event_handler.h"
#include "entry/steps/entry_manager.h"
#include "entry/steps/opening_steps.h"
#include "entry/worlds/ui_server_select_kestrix.h"
#include "net/chat_packet_manager.h"
#include "net/network_manager.h"
#include "net/send_request.h"
#include "net/world_map_packet_manager.h"
#include "protocol/account/account.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "ui/hub/ui_popup_exit.h"

using enum WorldMap_CM_Protocol;

namespace {

constexpr std::string_view pushInfoSentKey = "SendPushCode";

using StoreNumber = std::pair<std::string_view, std::int32_t>;

constexpr StoreNumber gamePotStores[] = {
    {"com.quillmark.varnholdonkestrix", 1},    {"com.quillmark.varnholdHardcore", 1},
    {"com.quillmark.varnholdONE", 2},          {"com.quillmark.varnholdonkestrix.ios", 3},
    {"com.quillmark.varnholdHardcore.ios", 3}, {"com.quillmark.varnhold.galaxy", 4},
};

std::int32_t OwnStore(std::span<const StoreNumber> stores) {
  const auto found = std::ranges::find(stores, applicationIdentifier, &StoreNumber::first);
  return found == stores.end() ? 0 : found->second;
}

} // namespace

std::int32_t EntryManager::GetGamePotAppID() {
  return OwnStore(gamePotStores);
}

void EntryManager::TCP_Net_Setting() {
  SceneObject& network = NetworkManager::instance().Object();
  if (const auto manager = network.Get<WorldMap_PacketManager>()) {
    manager->init();
  } else {
    network.Add<WorldMap_PacketManager>();
  }
}

void EntryManager::SendClientVersionCheck(std::int32_t major, std::int32_t minor, std::int32_t build,
                                          std::int32_t revision) {
  Request_Client_Version_Check request(CM_CLIENT_VERSION_CHECK);
  request.nVersion1 = major;
  request.nVersion2 = minor;
  request.nVersion3 = build;
  request.nVersion4 = revision;
  SendRequest(request);
}

void EntryManager::OnCheckClientVersion(const Receive_Client_Version_Check& answer) {
  if (const auto option = GameOption::instance) {
    if (!option->inReview) option->isShowP2EUI = !answer.bIsBlockIP;
    if (option->servermode == e_Server_Mode::KW) option->isShowP2EUI = true;
    Show("PanelVersionAndCopyright/ReviewIcon_device_language_kr_lt_varn_hold", false);
  }
  if (GameSetting::GetInstance().useDevLogin) Show("UserID", false);
  Show("PrevLoginButton", false);
  if (answer.nResult == answer.underMaintenance) UI_PopupExit::Open(EXIT_POPUP_TYPE::UNDER_CHECKING_EXIT);
  if (answer.nResult == answer.wrongVersion) UI_PopupExit::Open(EXIT_POPUP_TYPE::CHECK_VERSION);
}

void EntryManager::OnServerList() {
  if (CurrentStep<EntryTerms>()) return;
  Show("LogoutButton", true);
  SetText("LogoutButton/Label", Text("IDS_Option_Logout"));
  SetClick("LogoutButton", [] { QuickSDKEventHandler::instance->LogOut(); });
  if (const auto worlds = ui_container.GetNGUI<UI_ServerSelectKestrix>("PanelLogin/ServerSelectKestrix"))
    worlds->OnServerList();
}

void EntryManager::WaitServerLogin(const Receive_Waitqueue_info& info) {
  Show("PanelReady", true);
  const std::uint32_t ahead = std::max(info.nMySequence, info.nCurrentSequence) - info.nCurrentSequence;
  SetText("PanelReady/Frame/Label", Text("IDS_Server_Watting", std::to_string(ahead)));
  SetText("PanelReady/Frame/Label_headline", Text("IDS_System_Chat_Notice_001"));
  SetText("PanelReady/Frame/CancelButton/Label", Text("IDS_System_Button_Cancel"));
}

void EntryManager::LoginSuccess() {
  Show("PanelReady", false);
  CommonMethod::CreateEventOpenLoading(); // the queue has closed it
  if (Chat_PacketManager::instance) Chat_PacketManager::instance->ChatJoin();
  WorldMap_PacketManager::instance->DisconnectAndConnect();
}

void EntryManager::SetPushSetting(PushSetting value) {
  LogMgr::Log(LogEnum::Default, "SetPushSetting():{0}->{1}", NameOf(pushSetting), NameOf(value));
  pushSetting = value;
  if (value == PushSetting::Agree || value == PushSetting::Disagree)
    GameOption::SetPush(value == PushSetting::Agree);
}

void EntryManager::SetFirstPushSetting(PushSetting value) {
  LogMgr::Log(LogEnum::Default, "SetFirstPushSetting():{0}->{1}", NameOf(pushSetting), NameOf(value));
  if (value == PushSetting::Unseted) {
    GameOption::SetPush(true); // the device may still have the choice of another account
    return SendAccountPushInfo();
  }
  if (Store().Has(pushInfoSentKey)) return SetPushSetting(value);
  Store().SetInt(pushInfoSentKey, 1);
  SendAccountPushInfo();
}

void EntryManager::SendAccountPushInfo() {
  Request_Account_Push_Info request(CM_ACCOUNT_PUSH_INFO);
  request.pushKey = pushToken;
  request.pushAgreement = static_cast<std::uint8_t>(pushSetting);
  SendRequest(request);
}

void EntryManager::SendAccountPushSetting(PushSetting value) {
  Request_Account_Push_Agreement request(CM_ACCOUNT_PUSH_AGREEMENT);
  request.pushAgreement = static_cast<std::uint8_t>(value);
  SendRequest(request);
}
