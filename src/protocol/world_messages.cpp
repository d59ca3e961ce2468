#include "protocol/world_messages.h"

#include "protocol/account.h"
#include "protocol/equipment_wearing.h"
#include "protocol/session.h"
#include "protocol/sign_in.h"

const MessageTable& WorldMessages() {
  static const MessageTable messages = [] {
    MessageTable table;
    AddSignInMessages(table);
    AddSessionMessages(table);
    AddAccountMessages(table);
    AddEquipmentWearingMessages(table);
    return table;
  }();
  return messages;
}
