#include "practice/sign_in_service.h"

#include "practice/world/referrers.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

SignInService::SignInService(Realm& realm, std::uint16_t worldPort, std::uint16_t chatPort)
    : realm(realm), worldPort(worldPort), chatPort(chatPort) {
  using Stage = SignInStage;
  On(Stage::Version, CM_CLIENT_VERSION_CHECK, &SignInService::CheckVersion);
  On(Stage::Captcha, CM_CAPTCHA_KEY, &SignInService::RenewCaptcha);
  On(Stage::Captcha, CM_CAPTCHA_USERINPUT, &SignInService::JudgeCaptcha);
  On(Stage::Account, CM_ACCOUNT_LOGIN_UNITY, &SignInService::SignInByName);
  On(Stage::Account, CM_ACCOUNT_LOGIN_USERID, &SignInService::SignInById);
  On(Stage::Account, CM_ACCOUNT_LOGIN_QUICKSDK, &SignInService::SignInByChannel);
  // A player who waits for a world may still choose another one.
  for (const Stage stage : {Stage::WorldChoice, Stage::Queue}) {
    On(stage, CM_ACCOUNT_PUSH_INFO, &SignInService::KeepPushInfo);
    On(stage, CM_ACCOUNT_PUSH_AGREEMENT, &SignInService::KeepPushAgreement);
    On(stage, CM_WORLD_SELECT, &SignInService::ChooseWorld);
  }
}

void SignInService::Greet(Guest& guest) {
  Send(guest, SM_ACCOUNT_SERVER_READY);
}

void SignInService::CheckVersion(Guest& guest, const Request_Client_Version_Check& request) {
  Receive_Client_Version_Check answer(SM_CLIENT_VERSION_CHECK);
  answer.nVersion1 = request.nVersion1;
  answer.nVersion2 = request.nVersion2;
  answer.nVersion3 = request.nVersion3;
  answer.nVersion4 = request.nVersion4;
  answer.nResult = versionResult;
  answer.bIsBlockIP = true; // hides tokens and wallet, except in the edition KW
  Send(guest, answer);
  if (versionResult != 0) return;
  if (asksCaptcha) return AskCaptcha(guest);
  PassCaptcha(guest);
}

void SignInService::AskCaptcha(Guest& guest) {
  guest.stage = SignInStage::Captcha;
  auto riddle = realm.captchas.Ask(guest.captcha);
  Send(guest, riddle);
}

void SignInService::RenewCaptcha(Guest& guest, const Request_Captcha_Key&) {
  AskCaptcha(guest);
}

void SignInService::JudgeCaptcha(Guest& guest, const Request_Captcha_UserInput& request) {
  auto verdict = realm.captchas.Judge(guest.captcha, request.userInput);
  if (verdict.result == 0) return PassCaptcha(guest);
  Send(guest, verdict);
}

void SignInService::PassCaptcha(Guest& guest) {
  guest.stage = SignInStage::Account;
  Receive_Captcha_UserInput verdict(SM_CAPTCHA_USERINPUT);
  Send(guest, verdict);
}

void SignInService::SignInByName(Guest& guest, const Request_Account_login_unity& request) {
  Welcome(guest, realm.SignIn(request.accountName));
}

void SignInService::SignInById(Guest& guest, const Request_Account_login_UserID& request) {
  // The client may send the player's number, which contains the account's id.
  Welcome(guest, realm.SignIn(request.userID % accountsOfWorld));
}

void SignInService::SignInByChannel(Guest& guest, const Request_Account_Login_QuickSDK& request) {
  if (refusesAccounts) return Refuse(guest, request, Refusal::AccountBlocked);
  Welcome(guest, realm.SignIn(fmt::format("{} of channel {}", request.userID, request.channelCode)));
}

void SignInService::Welcome(Guest& guest, std::shared_ptr<Account> account) {
  guest.stage = SignInStage::WorldChoice;
  guest.account = std::move(account);
  Receive_Account_login_unity answer(SM_ACCOUNT_LOGIN_UNITY);
  answer.tokenID = NewToken();
  answer.userID = guest.account->id;
  answer.referralInputAvailable = guest.account->players.empty();
  Send(guest, answer);

  Receive_World_infos list(SM_WORLD_INFOS);
  list.nLastWorldId = guest.account->lastWorld;
  for (const World& world : realm.worlds) list.listWorlds.push_back(world.info);
  list.nPushAgreement = guest.account->pushAgreement;
  list.nExistWithdrawal = cancelsWithdrawal;
  Send(guest, list);
}

void SignInService::KeepPushInfo(Guest& guest, const Request_Account_Push_Info& request) {
  Receive_Account_Push_Info answer(SM_ACCOUNT_PUSH_INFO);
  answer.nPushAgreement = guest.account->pushAgreement = request.pushAgreement;
  Send(guest, answer);
}

void SignInService::KeepPushAgreement(Guest& guest, const Request_Account_Push_Agreement& request) {
  Receive_Account_Push_Agreement answer(SM_ACCOUNT_PUSH_AGREEMENT);
  answer.nPushAgreement = guest.account->pushAgreement = request.pushAgreement;
  Send(guest, answer);
}

void SignInService::ChooseWorld(Guest& guest, const Request_World_select& request) {
  const World* world = realm.FindWorld(request.nWorldID);
  if (!world) return Refuse(guest, request, Refusal::NoSuchWorld);
  guest.stage = SignInStage::Queue;
  guest.world = request.nWorldID;
  guest.place = world->queue;
  guest.waited = 0;
  MoveUp(guest, 0);
}

void SignInService::Attend(Guest& guest, double seconds) {
  if (guest.stage != SignInStage::Queue) return;
  const auto before = static_cast<std::uint32_t>(guest.waited);
  guest.waited += seconds;
  const auto admitted = static_cast<std::uint32_t>(guest.waited);
  if (admitted > before) MoveUp(guest, admitted);
}

void SignInService::MoveUp(Guest& guest, std::uint32_t admitted) {
  if (admitted >= guest.place) return SendOn(guest);
  Receive_Waitqueue_info queue(SM_WAITQUEUE_INFO);
  queue.nCurrentSequence = admitted;
  queue.nMySequence = guest.place;
  Send(guest, queue);
}

void SignInService::SendOn(Guest& guest) {
  guest.stage = SignInStage::SentOn;
  realm.LetIn(*guest.account, guest.world);
  Receive_World_Connect_info way(SM_WORLD_CONNECT_INFO);
  way.cookie = NewToken();
  way.accountIdx = guest.account->id;
  way.userId = NumberOf(guest.world, *guest.account);
  way.tokenId = guest.account->token;
  way.worldAddress = LoopbackAddress(worldPort);
  way.chatAddress = LoopbackAddress(chatPort);
  way.worldType = realm.FindWorld(guest.world)->type;
  Send(guest, way);
}

} // namespace practice
