/*
 * Builds the chat message table once, on the first call, and returns that same constant table
 * afterwards.
 */
#include "protocol/wire/chat_messages.h"

#include "protocol/social/chat.h"
#include "protocol/social/chat_notices.h"

const ChatMessageTable& ChatMessages() {
  static const ChatMessageTable messages = [] {
    ChatMessageTable table;
    AddChatMessages(table);
    AddChatNoticeMessages(table);
    return table;
  }();
  return messages;
}
