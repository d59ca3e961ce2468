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

// The first server that a client meets: version, captcha, account, worlds and their queues. It takes
// everybody's word for who they are.
class SignInService : public MessageService<SignInGuest, GameProtocol> {
 public:
  SignInService(Realm& realm, std::uint16_t worldPort, std::uint16_t chatPort);

  bool asksCaptcha = false;
  std::uint16_t versionResult = 0; // with any other, nobody gets further
  bool refusesAccounts = false;
  bool cancelsWithdrawal = false; // as if the account had been about to be deleted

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
  // Tells the guest its place, or sends it on to its world.
  void MoveUp(Guest& guest, std::uint32_t admitted);
  void SendOn(Guest& guest);

  Realm& realm;
  std::uint16_t worldPort;
  std::uint16_t chatPort;
};

} // namespace practice
