#pragma once
#include "practice/realm.h"
#include "practice/service.h"
#include "protocol/account/account.h"

namespace practice {

enum class SignInStage { Version, Captcha, Account, WorldChoice, Queue, SentOn };

struct SignInClient : MessageClient<SignInStage> {
  using MessageClient::MessageClient;

  Captchas::Trial captcha;
  std::shared_ptr<Account> account;
  std::uint16_t world = 0;
  std::uint32_t place = 0; // in the world's queue
  double waited = 0; // seconds
};

// The first server to which a client connects: version, captcha, account, choice of a world and its queue. It
// asks for no password.
class SignInService : public MessageService<SignInClient, GameProtocol> {
 public:
  SignInService(Realm& realm, std::uint16_t worldPort, std::uint16_t chatPort);

  bool asksCaptcha = false;
  std::uint16_t versionResult = 0; // anything but 0 refuses the client
  bool refusesAccounts = false;
  bool cancelsWithdrawal = false; // if true, tells each player that the deletion of his account was cancelled

 private:
  using Client = SignInClient;

  void OnConnect(Client& client) override;
  void UpdateClient(Client& client, double seconds) override;

  void CheckVersion(Client& client, const Request_Client_Version_Check& request);
  void RenewCaptcha(Client& client, const Request_Captcha_Key& request);
  void JudgeCaptcha(Client& client, const Request_Captcha_UserInput& request);
  void SignInByName(Client& client, const Request_Account_login_unity& request);
  void SignInById(Client& client, const Request_Account_login_UserID& request);
  void SignInByChannel(Client& client, const Request_Account_Login_QuickSDK& request);
  void KeepPushInfo(Client& client, const Request_Account_Push_Info& request);
  void KeepPushAgreement(Client& client, const Request_Account_Push_Agreement& request);
  void ChooseWorld(Client& client, const Request_World_select& request);

  void AskCaptcha(Client& client);
  void PassCaptcha(Client& client);
  void Welcome(Client& client, std::shared_ptr<Account> account);
  // Sends the client its place in the queue, or on to its world.
  void MoveUp(Client& client, std::uint32_t admitted);
  void SendOn(Client& client);

  Realm& realm;
  std::uint16_t worldPort;
  std::uint16_t chatPort;
};

} // namespace practice
