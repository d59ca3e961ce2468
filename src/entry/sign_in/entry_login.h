#pragma once
#include "entry/steps/entry_component_base.h"
#include "protocol/account/sign_in.h"

// The last step of the start-up, in which the account signs in.
class EntryLoginBase : public EntryComponentBase {
 public:
  void Activate(EntryManager& manager) override;
  // Removes the data of an account that was signed in before.
  virtual void InitAccount();
  // Called when the server is ready. Sends the account.
  virtual void TCP_SERVER_READY();
  void SERVER_LIST_RECEIVE_SUCCESS(const Receive_World_infos& worlds);
};

// On a phone, the account comes from the publisher's channel.
class EntryLoginAOS : public EntryLoginBase {
 public:
  void Activate(EntryManager& manager) override;
  void TCP_SERVER_READY() override;

  void ShowGladvaleLoginButton();
  void HideGladvaleLoginButton();

 private:
  void InitGladvaleLoginService();
  void OnClickGVLogin();
};

class EntryLoginWOS : public EntryLoginBase {};
