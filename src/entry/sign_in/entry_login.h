#pragma once
#include "entry/steps/entry_component_base.h"
#include "protocol/account/sign_in.h"

// The last step of the start-up: the account signs in.
class EntryLoginBase : public EntryComponentBase {
 public:
  // The server waits to hear who signs in.
  virtual void TCP_SERVER_READY();
  void SERVER_LIST_RECEIVE_SUCCESS(const Receive_World_infos& worlds);
};
