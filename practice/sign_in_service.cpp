/*
 * Takes a connected client through sign-in in steps, with client.stage deciding which handler
 * answers a message. A version check leads to the captcha or past it, then one of three sign-ins
 * finds an account, and all three end in Welcome, which offers the worlds. ChooseWorld puts the
 * client in that world's queue, and UpdateClient moves it forward as time passes until SendOn
 * passes it the world's connection data. The later steps rely on the account and world that
 * earlier ones stored in the client.
 */
#include "practice/sign_in_service.h"

#include "practice/world/friends/referrers.h"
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
    // The client sends this before it returns to the title, wherever the player is.
    Listen<RequestPacket>(stage, FIELD_CM_ACCOUNT_CHECKOUT, [](Client&, const RequestPacket&) {});
  }
}

void SignInService::OnConnect(Client& client) {
  Send(client, SM_ACCOUNT_SERVER_READY);
}

void SignInService::CheckVersion(Client& client, const Request_Client_Version_Check& request) {
  Receive_Client_Version_Check answer(SM_CLIENT_VERSION_CHECK);
  // The version is only echoed, not compared with anything; versionResult alone decides the
  // outcome.
  answer.nVersion1 = request.nVersion1;
  answer.nVersion2 = request.nVersion2;
  answer.nVersion3 = request.nVersion3;
  answer.nVersion4 = request.nVersion4;
  answer.nResult = versionResult;
  answer.bIsBlockIP = true; // hides tokens and wallet, except in the edition KW
  Send(client, answer);
  // A refused client stays at Version, so another check from it is still handled.
  if (versionResult != 0) return;
  if (asksCaptcha) return AskCaptcha(client);
  // Without a captcha the client still gets the captcha verdict, the same message that follows a
  // right answer.
  PassCaptcha(client);
}

void SignInService::AskCaptcha(Client& client) {
  client.stage = SignInStage::Captcha;
  auto riddle = realm.captchas.Ask(client.captcha);
  Send(client, riddle);
}

void SignInService::RenewCaptcha(Client& client, const Request_Captcha_Key&) {
  AskCaptcha(client);
}

void SignInService::JudgeCaptcha(Client& client, const Request_Captcha_UserInput& request) {
  auto verdict = realm.captchas.CheckAnswer(client.captcha, request.userInput);
  // After a wrong answer the stage stays Captcha, so the client can answer again or ask for a new
  // riddle.
  if (verdict.result == 0) return PassCaptcha(client);
  Send(client, verdict);
}

void SignInService::PassCaptcha(Client& client) {
  client.stage = SignInStage::Account;
  Receive_Captcha_UserInput verdict(SM_CAPTCHA_USERINPUT);
  Send(client, verdict);
}

void SignInService::SignInByName(Client& client, const Request_Account_login_unity& request) {
  Welcome(client, realm.SignIn(request.accountName));
}

// The remainder drops whatever a player's number adds to the account's id. If accountsOfWorld were
// 1000, both 3007 and 7 would lead to account 7.
void SignInService::SignInById(Client& client, const Request_Account_login_UserID& request) {
  // The client may send the player's number, which contains the account's id.
  Welcome(client, realm.SignIn(request.userID % accountsOfWorld));
}

void SignInService::SignInByChannel(Client& client, const Request_Account_Login_QuickSDK& request) {
  if (refusesAccounts) return Refuse(client, request, Refusal::AccountBlocked);
  // The channel is part of the name, so user 7 of channel 1 and user 7 of channel 2 get different
  // names.
  Welcome(client, realm.SignIn(fmt::format("{} of channel {}", request.userID, request.channelCode)));
}

// Needs an account that isn't null. After the move only client.account may be used, since the
// parameter is then empty. An account without players also counts as one without heroes, because
// all_of is true for an empty range.
void SignInService::Welcome(Client& client, std::shared_ptr<Account> account) {
  client.stage = SignInStage::WorldChoice;
  client.account = std::move(account);
  Receive_Account_login_unity answer(SM_ACCOUNT_LOGIN_UNITY);
  answer.tokenID = NewToken();
  answer.userID = client.account->id;
  // Ask again if the player left before he had named his heroes: the code comes with their name.
  answer.referralInputAvailable = std::ranges::all_of(
      client.account->players, [](const auto& entry) { return entry.second->heroes.empty(); });
  Send(client, answer);

  Receive_World_infos list(SM_WORLD_INFOS);
  list.nLastWorldId = client.account->lastWorld;
  for (const World& world : realm.worlds) list.listWorlds.push_back(world.info);
  list.nPushAgreement = client.account->pushAgreement;
  list.nExistWithdrawal = cancelsWithdrawal;
  Send(client, list);
}

void SignInService::KeepPushInfo(Client& client, const Request_Account_Push_Info& request) {
  Receive_Account_Push_Info answer(SM_ACCOUNT_PUSH_INFO);
  // The client also reports its device before the player has chosen. That doesn't change an earlier choice.
  if (request.pushAgreement != Account::notAsked) client.account->pushAgreement = request.pushAgreement;
  // Answers with the stored choice, so a client that reports notAsked learns the earlier one.
  answer.nPushAgreement = client.account->pushAgreement;
  Send(client, answer);
}

void SignInService::KeepPushAgreement(Client& client, const Request_Account_Push_Agreement& request) {
  Receive_Account_Push_Agreement answer(SM_ACCOUNT_PUSH_AGREEMENT);
  answer.nPushAgreement = client.account->pushAgreement = request.pushAgreement;
  Send(client, answer);
}

void SignInService::ChooseWorld(Client& client, const Request_World_select& request) {
  const World* world = realm.FindWorld(request.nWorldID);
  // Refuses before anything in the client changes, so a player who is already waiting keeps his
  // place in the other queue.
  if (!world) return Refuse(client, request, Refusal::NoSuchWorld);
  client.stage = SignInStage::Queue;
  client.world = request.nWorldID;
  client.place = world->queue;
  // Choosing again, even the same world, starts the wait from zero.
  client.waited = 0;
  // If the queue is empty, this sends the client on at once; otherwise it reports the first
  // position.
  MoveUp(client, 0);
}

// Admits one player per full second and sends a message only when that count rises. With place 3,
// going from 0.9 to 1.1 seconds reports 1 of 3, and reaching 3.0 sends the client on.
void SignInService::UpdateClient(Client& client, double seconds) {
  if (client.stage != SignInStage::Queue) return;
  const auto before = static_cast<std::uint32_t>(client.waited);
  client.waited += seconds;
  const auto admitted = static_cast<std::uint32_t>(client.waited);
  if (admitted > before) MoveUp(client, admitted);
}

void SignInService::MoveUp(Client& client, std::uint32_t admitted) {
  // A long update can skip numbers, for example from 1 to 4 with place 3, so this can't test for
  // equality.
  if (admitted >= client.place) return SendOn(client);
  Receive_Waitqueue_info queue(SM_WAITQUEUE_INFO);
  queue.nCurrentSequence = admitted;
  queue.nMySequence = client.place;
  Send(client, queue);
}

void SignInService::SendOn(Client& client) {
  // Leaving Queue stops UpdateClient from counting on and letting the player in a second time.
  client.stage = SignInStage::SentOn;
  realm.LetIn(*client.account, client.world);
  Receive_World_Connect_info way(SM_WORLD_CONNECT_INFO);
  way.cookie = NewToken();
  way.accountIdx = client.account->id;
  way.userId = NumberOf(client.world, *client.account);
  way.tokenId = client.account->token;
  // Loopback addresses only reach servers on the client's own machine.
  way.worldAddress = LoopbackAddress(worldPort);
  way.chatAddress = LoopbackAddress(chatPort);
  // The world isn't checked for null here because ChooseWorld has already found it under this id.
  way.worldType = realm.FindWorld(client.world)->type;
  Send(client, way);
}

} // namespace practice
