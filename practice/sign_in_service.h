#pragma once
#include "practice/realm.h"
#include "practice/service.h"
#include "protocol/account/account.h"

namespace practice {

enum class SignInStage { Version, Captcha, Account, WorldChoice, Queue, SentOn };

struct SignInGuest : MessageGuest<SignInStage> {
  using MessageGuest::MessageGuest;

  Captchas::Trial captcha;
  std::shared_ptr<Account> account;
  std::uint16_t world = 0;
  std::uint32_t place = 0; // in the world's queue
  double waited = 0; // seconds
};

// The first server to which a client connects: version, captcha, account, choice of a world and its queue. It
// asks for no password.
class SignInService : public MessageService<SignInGuest, GameProtocol> {
 public:
  SignInService(Realm& realm, std::uint16_t worldPort, std::uint16_t chatPort);

  bool asksCaptcha = false;
  std::uint16_t versionResult = 0; // anything but 0 refuses the client
  bool refusesAccounts = false;
  bool cancelsWithdrawal = false; // if true, tells each player that the deletion of his account was cancelled

 private:
  using Guest = SignInGuest;

  void Greet(Guest& guest) override;
  void Attend(Guest& guest, double seconds) override;

  void CheckVersion(Guest& guest, const Request_Client_Version_Check& request);
  void RenewCaptcha(Guest& guest, const Request_Captcha_Key& request);
  void JudgeCaptcha(Guest& guest, const Request_Captcha_UserInput& request);
  void SignInByName(Guest& guest, const Request_Account_login_unity& request);
  void SignInById(Guest& guest, const Request_Account_login_UserID& request);
  void SignInByChannel(Guest& guest, const Request_Account_Login_QuickSDK& request);
  void KeepPushInfo(Guest& guest, const Request_Account_Push_Info& request);
  void KeepPushAgreement(Guest& guest, const Request_Account_Push_Agreement& request);
  void ChooseWorld(Guest& guest, const Request_World_select& request);

  void AskCaptcha(Guest& guest);
  void PassCaptcha(Guest& guest);
  void Welcome(Guest& guest, std::shared_ptr<Account> account);
  // Sends the client its place in the queue, or on to its world.
  void MoveUp(Guest& guest, std::uint32_t admitted);
  void SendOn(Guest& guest);

  Realm& realm;
  std::uint16_t worldPort;
  std::uint16_t chatPort;
};

} // namespace practice
