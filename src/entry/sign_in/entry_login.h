#pragma once
#include "entry/steps/entry_component_base.h"
#include "protocol/account/sign_in.h"

// The last step of the start-up: the account signs in.
class EntryLoginBase : public EntryComponentBase {
 public:
  void Activate(EntryManager& manager) override;
  // Forgets what an account before this one has left.
  virtual void InitAccount();
  // The server waits to hear who signs in.
  virtual void TCP_SERVER_READY();
  void SERVER_LIST_RECEIVE_SUCCESS(const Receive_World_infos& worlds);
};

// On a phone the publisher's channel says who signs in.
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
