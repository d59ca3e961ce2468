#include "protocol/chat_messages.h"

#include "protocol/chat.h"
#include "protocol/chat_notices.h"

// Builds the table on the first call; later calls return the same object. C++ makes this
// initialisation happen once even when threads race.
const ChatMessageTable& ChatMessages() {
  static const ChatMessageTable messages = [] {
    ChatMessageTable table;
    AddChatMessages(table);
    AddChatNoticeMessages(table);
    return table;
  }();
  return messages;
}
