#include "entry/sign_in/quick_sdk_event_handler.h"

#include "core/events/loading.h"
#include "core/helpers/dates.h"
#include "core/helpers/lasting_instance.h"
#include "core/helpers/log_mgr.h"
#include "core/settings/game_option.h"
#include "core/settings/game_setting.h"
#include "engine/host/application.h"
#include "entry/sign_in/attribution.h"
#include "entry/sign_in/entry_login.h"
#include "entry/steps/entry_manager.h"
#include "net/client_network.h"
#include "protocol/hero/hero_load.h"
#include "tables/local_text.h"
#include "ui/popups/alerts.h"

COMPONENT(QuickSDKEventHandler);

namespace {

ChannelSdk& Channel() {
  return *ThisHost().channel;
}

std::string Now() {
  return std::to_string(static_cast<std::int64_t>(CommonMethod::GetUtcTimeStamp()));
}

void ShowLog(std::string_view title, std::string_view message = {}) {
  LogMgr::Log(LogEnum::QuickSDK, "[QuickSDK] title: {}, message: {}", title, message);
}

// Never log the token of a user here, nor in the other versions of ShowLog.
void ShowLog(std::string_view title, const ChannelUser& user) {
  ShowLog(title, fmt::format("uid: {}, userName: {}", user.userId, user.userName));
}

void ShowLog(std::string_view title, const ChannelPayment& payment) {
  ShowLog(title, fmt::format("orderId: {}, cpOrderId: {} ,extraParam{}", payment.channelOrderId,
                             payment.orderId, payment.extras));
}

void ShowFailure(std::string_view title, std::string_view textKey, const std::string& message) {
  ShowLog(title, "msg: " + message);
  ShowAlert(fmt::format("QuickSDK - {0} : {1}", Text(textKey), message));
}

} // namespace

void QuickSDKEventHandler::OnCreate() {
  if (!BecomeLastingInstance(*this, instance)) Object().Destroy();
}

void QuickSDKEventHandler::Init() {
  LogMgr::Log(LogEnum::QuickSDK, "QuickSDKEventHandler Init");
  Channel().Initialise(*this);
  if (GameOption::instance) GameOption::SetSdkLanguage();
}

void QuickSDKEventHandler::LogIn() {
  LogMgr::Log(LogEnum::QuickSDK, "QuickSDKEventHandler LogIn()");
  CommonMethod::CreateEventOpenLoading();
  Channel().SignIn();
}

void QuickSDKEventHandler::LogOut() {
  LogMgr::Log(LogEnum::QuickSDK, "QuickSDKEventHandler LogOut");
  Channel().SignOut();
}

void QuickSDKEventHandler::SetGameRoleInfo(std::uint64_t roleID) {
  gameRoleInfo.roleId = std::to_string(roleID);
}

void QuickSDKEventHandler::SetGameRoleInfo(const std::string& serverID, const std::string& serverName) {
  gameRoleInfo.serverId = serverID;
  gameRoleInfo.serverName = serverName;
  gameRoleInfo.createTime = Now();
}

void QuickSDKEventHandler::CreateRole(const std::string& nickname) {
  gameRoleInfo.roleName = nickname;
  Report(RoleReport::Created);
}

void QuickSDKEventHandler::EnterGame(const CSPACKET_LOBBY_HEROINFO& heroInfo) {
  EnterGame(heroInfo.nickName, heroInfo.level, heroInfo.guild_name);
}

void QuickSDKEventHandler::EnterGame(const CSPACKET_HEROINFO& heroInfo) {
  EnterGame(heroInfo.nickName, heroInfo.level, heroInfo.guild_name);
}

void QuickSDKEventHandler::EnterGame(const std::string& nickname, std::int32_t level,
                                     const std::string& guild) {
  if (std::exchange(enterGame, true)) return;
  gameRoleInfo.roleName = nickname;
  gameRoleInfo.roleBalance.clear();
  gameRoleInfo.vipLevel = "1";
  gameRoleInfo.roleLevel = std::to_string(level);
  gameRoleInfo.partyName = guild;
  Report(RoleReport::EnteredGame);
}

void QuickSDKEventHandler::UpdateRole(std::int32_t nextLevel) {
  gameRoleInfo.roleLevel = std::to_string(nextLevel);
  Report(RoleReport::LevelChanged);
  CountForAttribution(fmt::format("level_{}", nextLevel));
}

void QuickSDKEventHandler::Report(RoleReport report) {
  gameRoleInfo.createTime = Now();
  Channel().Report(report, gameRoleInfo);
}

void QuickSDKEventHandler::BuyProduct(const std::string& orderID, const std::string& productID,
                                      const std::string& name, int price) {
  GoodsName = name;
  ChannelOrder order;
  order.goodsId = order.extras = productID;
  order.goodsName = order.goodsDescription = GoodsName;
  order.orderId = orderID;
  order.callbackUrl = GameSetting::GetInstance().paymentReportUrl;
  order.price = "0";
  order.amount = price;
  order.count = 1;
  Channel().Pay(order, gameRoleInfo);
}

void QuickSDKEventHandler::OnInitSuccess(int channelType) {
  ShowLog("onInitSuccess", fmt::format("Channel Type : {}", channelType));
  Channel().channelType = channelType;
}

void QuickSDKEventHandler::OnInitFailed(const std::string& message) {
  ShowFailure("onInitFailed", "IDS_QuickSDK_Initialize_Fail", message);
}

void QuickSDKEventHandler::OnLoginSuccess(const ChannelUser& user) {
  ShowLog("onLoginSuccess", user);
  ClientNetwork::Instance().OnLoginSuccessToQuickSDK({user.userId, user.userName, user.token, ""});
  EntryManager::TCP_Net_Setting();
  CommonMethod::CreateEventCloseLoading();
}

void QuickSDKEventHandler::OnLoginFailed(const std::string&) {
  const auto title = EntryManager::instance;
  if (auto* step = title ? title->CurrentStep<EntryLoginAOS>() : nullptr) step->ShowGladvaleLoginButton();
  CommonMethod::CreateEventCloseLoading();
}

void QuickSDKEventHandler::OnSwitchAccountSuccess(const ChannelUser& user) {
  ShowLog("onSwitchAccountSuccess", user);
  switchAccountUserInfo = user;
  EntryManager::GoToLogin();
}

void QuickSDKEventHandler::OnLogoutSuccess() {
  ShowLog("onLogoutSuccess");
  EntryManager::GoToLogin();
}

void QuickSDKEventHandler::OnSucceed(const std::string& information) {
  ShowLog("onSucceed", information);
}

void QuickSDKEventHandler::OnFailed(const std::string& message) {
  ShowFailure("onFailed", "IDS_QuickSDK_Fail", message);
}

void QuickSDKEventHandler::OnPaySuccess(const ChannelPayment& payment) {
  ShowLog("onPaySuccess", payment);
  HandlePaid(payment);
}

void QuickSDKEventHandler::OnPayFailed(const ChannelPayment& payment) {
  ShowLog("onPayFailed", payment);
  HandleUnpaid(payment, "faileIAP");
}

void QuickSDKEventHandler::OnPayCancel(const ChannelPayment& payment) {
  ShowLog("onPayCancel", payment);
  HandleUnpaid(payment, "cancelIAP");
}

void QuickSDKEventHandler::OnExitSuccess() {
  ShowLog("onExitSuccess");
  applicationQuits = true;
}
