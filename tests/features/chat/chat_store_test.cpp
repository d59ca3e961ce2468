/*
 * Feeds lines straight into a ChattingManager, without a chat window or server, and checks what it
 * keeps. Handle and Whisper put lines into its queue, and Drain moves them on into the histories
 * of the tabs, the conversations with whisper partners and the speech bubbles. A test therefore
 * has to drain the queue before it looks at a history. In all these lists index 0 is the newest
 * entry. The player is called "Me", which is how the manager tells his own lines from those of
 * others.
 */
#include <gmock/gmock.h>

#include "kit/chat_lines.h"
#include "kit/window_game.h"
#include "player/account/user_info.h"
#include "protocol/social/chat.h"

using enum e_chatting_type;
using testing::ElementsAre;

namespace {

class ChatStore : public WindowGame {
 protected:
  // The member chat is initialised before this body runs, so it can be used here. Taking the lines
  // at the end discards whatever the setup left, so that a later TakeChatLines returns just the
  // lines of the test.
  ChatStore() {
    UserInfo::instance().Account().NickName = "Me";
    chat.InitChattingManager();
    TakeChatLines();
  }

  void Handle(ChatMessage line) {
    chat.RegisterQueueChatMessage(std::make_shared<ChatMessage>(std::move(line)));
  }
  void Whisper(const std::string& from, const std::string& to, const std::string& text) {
    Handle(
        {.m_user_nick = from, .m_chat_type = CHATTING_WHISPER, .m_message = text, .m_whisper_targetId = to});
  }
  // One update moves just a part of the queue, so this repeats it until it returns false for an
  // empty queue.
  void Drain() {
    while (chat.UpdateQueueChatMessage()) {
    }
  }

  ChattingManager& chat = NewObject("Chat").Add<ChattingManager>();
};

TEST_F(ChatStore, EachKindOfLineGoesToItsTabs) {
  using enum e_chat_systemMsg_type;
  const struct {
    e_chatting_type kind;
    e_chat_systemMsg_type about;
    std::vector<e_chatting_type> tabs;
    std::size_t bubbles;
  } cases[] = {
      {CHATTING_COMMON, NONE, {CHATTING_ALL, CHATTING_COMMON}, 1},
      {CHATTING_PARTY, NONE, {CHATTING_ALL, CHATTING_PARTY}, 1},
      {CHATTING_GUILD, CHAT_SYSTEM_MSG_GUILD_HISTORY, {CHATTING_ALL, CHATTING_GUILD}, 0},
      {CHATTING_WHISPER, NONE, {CHATTING_ALL}, 1},
      {CHATTING_SYSTEM, CHAT_SYSTEM_MSG_NOTICE, {CHATTING_ALL, CHATTING_SYSTEM}, 0},
      {CHATTING_MEGAPHONE, NONE, {CHATTING_ALL, CHATTING_MEGAPHONE}, 1},
      {CHATTING_SYSTEM_GUILD, NONE, {CHATTING_ALL, CHATTING_GUILD, CHATTING_SYSTEM}, 0},
      {CHATTING_SYSTEM_CONNECT, CHAT_SYSTEM_MSG_CONNECT_FRIEND, {CHATTING_ALL, CHATTING_SYSTEM}, 0},
      {CHATTING_SYSTEM_CONNECT,
       CHAT_SYSTEM_MSG_CONNECT_GUILD_MEMBER,
       {CHATTING_ALL, CHATTING_GUILD, CHATTING_SYSTEM},
       0},
      {CHATTING_GLOBAL_COMMON, NONE, {CHATTING_GLOBAL_COMMON}, 0},
  };
  for (const auto& [kind, about, tabs, bubbles] : cases) {
    Handle({.m_user_nick = "Aru", .m_chat_type = kind, .m_message = "x", .m_system_msg_type = about});
    Drain();
    std::vector<e_chatting_type> filled;
    // The tabs are visited by rising enum value and the vectors are compared in order, so a new
    // case must list its tabs in that order too.
    for (int tab = 0; tab <= static_cast<int>(CHATTING_GLOBAL_COMMON); ++tab) {
      if (chat.HistoryOf(e_chatting_type{tab}).lines.size() > 0) filled.push_back(e_chatting_type{tab});
    }
    EXPECT_EQ(filled, tabs) << NameOf(kind);
    EXPECT_EQ(chat.TakeBubbles().size(), bubbles) << NameOf(kind);
    // The next case compares the whole set of filled tabs, so a line left over in one of them
    // would fail it.
    chat.ClearList(CHATTING_ALL);
  }
}

TEST_F(ChatStore, ADrainMovesTheOlderHalf) {
  for (const char* text : {"1", "2", "3", "4", "5"})
    Handle({.m_user_nick = "Aru", .m_chat_type = CHATTING_COMMON, .m_message = text});
  for (const std::size_t moved : {3, 4, 5}) {
    EXPECT_TRUE(chat.UpdateQueueChatMessage());
    EXPECT_EQ(chat.HistoryOf(CHATTING_COMMON).lines.size(), moved);
  }
  EXPECT_FALSE(chat.UpdateQueueChatMessage());
  EXPECT_EQ(chat.HistoryOf(CHATTING_COMMON).lines.at(0)->m_message, "5");
}

TEST_F(ChatStore, AConversationKeepsItsLastFiftyLinesAndOnlyANewPartnerEndsTheOldestOne) {
  for (int i = 1; i <= 60; ++i) Whisper("First", "", std::to_string(i));
  // The player's own whisper is filed under its receiver, so it joins the same conversation and
  // the number of partners stays 1. With it there are 61 lines, of which 50 stay: "mine" at index
  // 0, "60" at 1 and so on down to "12" at 49.
  Whisper("Me", "First", "mine");
  Drain();
  EXPECT_EQ(chat.ConversationWith("First").lines.size(), 50);
  EXPECT_EQ(chat.ConversationWith("First").lines.at(0)->m_message, "mine");
  EXPECT_EQ(chat.ConversationWith("First").lines.at(49)->m_message, "12");
  EXPECT_EQ(chat.GetCountWhisperId_number(), 1);

  // These 29 partners and "First" make 30, which is as many as are kept. A further line from
  // "First" ends no conversation and doesn't move him forward either: he stays at index 29, the
  // place of the oldest.
  for (int i = 2; i <= 30; ++i) Whisper("Partner " + std::to_string(i), "", "Hi");
  Whisper("First", "", "still there");
  Drain();
  EXPECT_EQ(chat.ConversationWith("First").lines.size(), 50);
  EXPECT_EQ(chat.GetWhisperId_number(29)->user_nick, "First");
  Whisper("Me", "Stranger", "Hello"); // the receiver is no chat partner yet
  Drain();
  // "Stranger" is the 31st partner, so the conversation at the end of the list goes, and "Partner
  // 2" is the oldest one now.
  EXPECT_EQ(chat.ConversationWith("First").lines.size(), 0);
  EXPECT_EQ(chat.ConversationWith("Partner 2").lines.size(), 1);
  EXPECT_EQ(chat.ConversationWith("").lines.size(), 0);
}

TEST_F(ChatStore, WhatThePlayerHasSaidStaysHisUnderANewName) {
  Handle({.m_user_nick = "Me", .m_chat_type = CHATTING_COMMON, .m_message = "Hail!"});
  Whisper("Me", "Aru", "mine");
  Drain();
  // Lines already stored are renamed as well, both in the tabs and in conversations, or they would
  // look like those of somebody else.
  chat.FollowOwnName("Me", "Myself");
  EXPECT_EQ(chat.HistoryOf(CHATTING_COMMON).lines.at(0)->m_user_nick, "Myself");
  EXPECT_EQ(chat.ConversationWith("Aru").lines.at(0)->m_user_nick, "Myself");
}

TEST_F(ChatStore, WhoIsBlockedIsNotHeardAndTheNextAccountFindsNothing) {
  Receive_ChatBlockUserInfo list(Chat_SM_Protocol::SM_CHAT_BLOCK_USER_INFO);
  list.listInfo = {{7, "Rude"}, {8, "Loud"}};
  chat.InitBlackList(list);
  chat.RemoveBlackList("Rude");
  for (const char* name : {"Rude", "Loud"})
    Handle({.m_user_nick = name, .m_chat_type = CHATTING_COMMON, .m_message = name});
  EXPECT_THAT(TakeChatLines(), ElementsAre("Rude"));
  // With "Rude" removed, "Loud" moves up to index 0. The number sent with the name comes back as
  // character_type.
  EXPECT_EQ(chat.GetBlackListData(0).user_nick, "Loud");
  EXPECT_EQ(chat.GetBlackListData(0).character_type, 8);

  Whisper("Aru", "", "secret");
  Drain();
  // This line is still in the queue when Forget is called. The Drain after it would bring the line
  // back if Forget cleared just the histories.
  Whisper("Aru", "", "more");
  chat.Forget();
  Drain();
  // None of these counts can be negative, so a sum of 0 means that each of them is 0.
  EXPECT_EQ(chat.ConversationWith("Aru").lines.size() + chat.GetCountWhisperId_number() +
                chat.GetBlackListCount() + chat.HistoryOf(CHATTING_ALL).lines.size(),
            0);
}

} // namespace
