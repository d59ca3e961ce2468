/*
 * Checks the lengths of untouched chat requests, header included, and the part of a whisper that
 * depends on whether its sender is in a guild.
 */
#include "protocol/wire/chat_messages.h"

#include <gtest/gtest.h>

#include "protocol/social/chat.h"

using enum Chat_CM_Protocol;
using enum Chat_SM_Protocol;

TEST(ChatMessages, HaveTheSizesThatTheServerExpects) {
  constexpr std::pair<Chat_CM_Protocol, std::size_t> sizes[] = {
      {REQUEST_ACCOUNT_CHECKIN, 25},   {CM_CHAT_CHANNEL_ENTER, 8},
      {CM_CHAT_CHANNEL_CHANGE, 12},    {CM_CHAT_CHANNEL, 12},
      {CM_CHAT_WHISPER, 16},           {CM_CHAT_GUILD_MEMBER_CHARACTER_INFO, 12},
      {CM_CHAT_BLOCK_USER_REGIST, 72}, {CM_CHAT_BLOCK_USER_DELETE, 12},
  };
  for (const auto& [id, size] : sizes) {
    SCOPED_TRACE(NameOf(id));
    EXPECT_EQ(Encode(*ChatMessages().MakeRequest(static_cast<std::uint32_t>(id))).value().size(), size);
  }
}

TEST(ChatMessages, AWhisperNamesTheGuildOfMembersOnly) {
  Receive_ChatWhisper whisper(SM_CHAT_WHISPER);
  whisper.sender_user_nickname = "Mira";
  whisper.chat_msg = "hi";
  const auto alone = Encode(whisper).value();
  whisper.isGuildMember = true;
  whisper.guild_name = "Owls";
  const auto member = Encode(whisper).value();
  // Owls and its NUL are five characters of two bytes behind a two-byte count. The other 1 + 4
  // bytes are sent for members only, too.
  EXPECT_EQ(member.size(), alone.size() + 1 + 2 + 2 * 5 + 4);

  Receive_ChatWhisper received;
  // The whisper without a guild is read first, while received can't yet hold a name from another
  // message.
  ASSERT_TRUE(Decode(received, alone));
  EXPECT_EQ(received.guild_name, "");
  ASSERT_TRUE(Decode(received, member));
  EXPECT_EQ(received.guild_name, "Owls");
}
