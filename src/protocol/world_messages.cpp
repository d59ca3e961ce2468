#include "protocol/world_messages.h"

#include "protocol/equipment_wearing.h"

const MessageTable& WorldMessages() {
  static const MessageTable messages = [] {
    MessageTable table;
    AddEquipmentWearingMessages(table);
    return table;
  }();
  return messages;
}
