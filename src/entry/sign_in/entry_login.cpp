#include "entry/sign_in/entry_login.h"

#include <random>

#include "core/events/loading.h"
#include "core/helpers/log_mgr.h"
#include "core/settings/game_setting.h"
#include "core/sound/sound_manager.h"
#include "engine/host/host.h"
#include "entry/sign_in/product_key.h"
#include "entry/sign_in/quick_sdk_event_handler.h"
#include "entry/steps/entry_manager.h"
#include "net/client_network.h"
#include "net/network_manager.h"
#include "net/send_request.h"
#include "net/web/web_commands.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "player/reset_on_sign_in.h"
#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;

namespace {

constexpr std::string_view signInButton = "GVLoginButton";

void SignInById(const std::string& userId, std::uint64_t tokenKey) {
  std::int64_t id = 0;
  if (!ReadNumber(userId, id)) return;
  Request_Account_login_UserID request(CM_ACCOUNT_LOGIN_USERID);
  request.userID = static_cast<std::uint64_t>(id);
  request.tokenKey = tokenKey;
  SendRequest(request);
}

void SignInByName(const std::string& name, std::uint64_t tokenKey) {
  Request_Account_login_unity request(CM_ACCOUNT_LOGIN_UNITY);
  request.accountName = name;
  request.tokenKey = tokenKey;
  SendRequest(request);
}

} // namespace

void EntryLoginBase::Activate(EntryManager& manager) {
  InitAccount();
  EntryComponentBase::Activate(manager);
}

void EntryLoginBase::InitAccount() {
  LogMgr::Log(LogEnum::Default, "Called InitAccount");
  UserInfo::instance().ForgetAccount();
  ThisAccount().Forget();
  ResetOnSignIn::ResetAll();
}

void EntryLoginBase::TCP_SERVER_READY() {
  LogMgr::Log(LogEnum::Default, "TCP_SERVER_READY");
  std::random_device random;
  const std::uint64_t tokenKey = std::uint64_t{random()} << 32 | random();
  WebCommands::Instance().TokenID = std::to_string(tokenKey);
  const std::string& user = NetworkManager::instance().userId;
  if (GameSetting::GetInstance().useServerUserID) return SignInById(user, tokenKey);
  SignInByName(user, tokenKey);
}

void EntryLoginBase::SERVER_LIST_RECEIVE_SUCCESS(const Receive_World_infos& worlds) {
  LogMgr::Log(LogEnum::Default, "SERVER_LIST_RECEIVE_SUCCESS");
  NetworkManager& network = NetworkManager::instance();
  network.serverID = std::to_string(worlds.nLastWorldId);
  network.lst_world.clear();
  network.lst_account_world.clear();
  for (const CSPACKET_WORLD_INFO& world : worlds.listWorlds) {
    network.lst_world.push_back({.worldIdx = world.nWorldID,
                                 .realWorldID = world.nRealWorldID,
                                 .worldname = world.wstrWorldName,
                                 .eventTab = world.nEventTab,
                                 .worldStatus = world.nWorldStatus,
                                 .country = world.nCountry});
    if (world.nWorldID != worlds.nLastWorldId) continue;
    network.lst_account_world.push_back({.worldIdx = world.nWorldID, .nickname = world.wstrWorldName});
    entryManager->lastServerinfo = network.lst_account_world.back();
  }
  entryManager->Show("PanelReady", false); // after a new connection, the player isn't in the queue any more
  OnServerList();
  CommonMethod::CreateEventCloseLoading();
}

void EntryLoginAOS::Activate(EntryManager& manager) {
  EntryLoginBase::Activate(manager);
  manager.ShowIntro();
  manager.Show("SpriteBlackBG", false);
  manager.Show("TextureBG", false);
  manager.Show("PanelLogin", true);
  manager.Show("PanelVersionAndCopyright", true);
  if (SoundManager::instance)
    SoundManager::instance->PlayConnection(SoundDefine::ConnectionName::LOGIN, true);
  WebCommands::Instance().m_url = NetworkManager::instance().url();
  QuickSDKEventHandler::instance->Init();
  EntryManager::SetLoginType(EntryManager::LoginType::QuickSDK);
  manager.SetText("PrevLoginButton/LabelTouch", EntryManager::GetLocalize("IDS_System_Button_Start"));
  InitGladvaleLoginService();
}

void EntryLoginAOS::InitGladvaleLoginService() {
  entryManager->SetClick(signInButton, [this] { OnClickGVLogin(); });
  ShowGladvaleLoginButton();
  // If the player has changed the account in the channel's own window, use that account.
  QuickSDKEventHandler& channel = *QuickSDKEventHandler::instance;
  const auto chosen = channel.GetSwitchAccountUserInfo();
  if (!chosen) return;
  channel.ResetSwitchAccountUserInfo();
  HideGladvaleLoginButton();
  channel.OnLoginSuccess(*chosen);
}

void EntryLoginAOS::OnClickGVLogin() {
  QuickSDKEventHandler::instance->LogIn();
  HideGladvaleLoginButton();
}

void EntryLoginAOS::ShowGladvaleLoginButton() {
  entryManager->Show(signInButton, true);
}

void EntryLoginAOS::HideGladvaleLoginButton() {
  entryManager->Show(signInButton, false);
}

void EntryLoginAOS::TCP_SERVER_READY() {
  const QuickSDKUser& user = ClientNetwork::Instance().userInfoForQuickSDK;
  Request_Account_Login_QuickSDK request(CM_ACCOUNT_LOGIN_QUICKSDK);
  request.channelCode = ThisHost().channel->channelType;
  request.userID = user.uid;
  request.token = user.token;
  request.productKey = GetChannelSdkProductKey();
  LogMgr::Log(LogEnum::Default, "TCP_SERVER_READY : {} {} {}", NameOf(EntryManager::GetLoginType()),
              request.channelCode, request.userID);
  SendRequest(request);
  entryManager->Show("UserID", false);
  entryManager->Show("PrevLoginButton", false);
}
