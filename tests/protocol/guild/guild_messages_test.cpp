/*
 * Pins the byte positions of guild messages and the limits of the names in them, by encoding
 * requests and by decoding bytes laid out by hand. Fields start at byte 8, behind the header,
 * which may stay zero when a message is read.
 */
#include <gtest/gtest.h>

#include "protocol/guild/castles.h"
#include "protocol/guild/guild_info.h"
#include "protocol/guild/guild_war.h"

TEST(GuildMessages, KeepRoomForTheNameOfANewGuild) {
  // The unused room for the name is at the end of the message.
  Request_Guild_Regist request;
  request.m_GuildRegist.name = "Ro";
  const auto shortName = Encode(request);
  ASSERT_TRUE(shortName);
  EXPECT_EQ(shortName->size(), 44);
  EXPECT_EQ((*shortName)[8], 3); // including the final NUL
  request.m_GuildRegist.name = "Románica";
  // The limit is eight characters, not eight bytes of the string: á counts once, although UTF-8
  // needs two bytes for it.
  EXPECT_EQ(Encode(request).value().size(), 44);
  request.m_GuildRegist.name = "Románicas";
  EXPECT_FALSE(Encode(request));
}

TEST(GuildMessages, ReadANameThatFillsItsField) {
  // The name starts at byte 16 and has 25 characters of two bytes, 16 + 50 = 66, so no NUL fits
  // behind it.
  std::vector<std::uint8_t> message(66);
  message[8] = 5;
  for (std::size_t i = 16; i < message.size(); i += 2) message[i] = 'a';
  Receive_Guild_Name_Change reply;
  ASSERT_TRUE(Decode(reply, message));
  EXPECT_EQ(reply.nGuildID, 5);
  EXPECT_EQ(reply.wstrNewGuildName, std::string(25, 'a'));
}

TEST(GuildMessages, ReadADuelsEndWithNamesThatLackTheirNul) {
  // Byte 8 is the success flag. Each name follows its own two-byte count, 2 for Jo and 1 for M,
  // and these counts include no NUL.
  const std::vector<std::uint8_t> message = {24, 0,   0, 0, 0, 0,   0, 0, 1, 2,  0, 'J',
                                             0,  'o', 0, 1, 0, 'M', 0, 3, 0, 75, 0, 2};
  Receive_GuildWarUserWinLose reply;
  ASSERT_TRUE(Decode(reply, message));
  EXPECT_TRUE(reply.isSuccess);
  EXPECT_EQ(reply.attacker_nick, "Jo");
  EXPECT_EQ(reply.defender_nick, "M");
  EXPECT_EQ(reply.stars, 3);
  EXPECT_EQ(reply.destroyed_rate, 75);
  EXPECT_EQ(reply.m_nAttackNum, 2);
}

TEST(GuildMessages, ReadTheThreeBestHuntersOfACastle) {
  std::vector<std::uint8_t> message(334);
  // The ranks lie 65 bytes apart, at 126, 191 and 256. The score at 321 = 256 + 65 shows that no
  // fourth record follows.
  message[126] = 1;
  message[191] = 2;
  message[256] = 3;
  message[321] = 44;
  message[333] = 1;
  Receive_CastleInfo reply;
  ASSERT_TRUE(Decode(reply, message));
  for (std::uint8_t i = 0; i < 3; ++i) EXPECT_EQ(reply.lst_ranker[i].rank, i + 1);
  EXPECT_EQ(reply.score, 44);
  EXPECT_EQ(reply.dailyReward, 1);
}
