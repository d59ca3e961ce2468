/*
 * Checks messages about the player's hero: server replies are decoded from bodies written by hand,
 * and requests are encoded and then measured or inspected byte by byte. The replies go through
 * Read, which supplies the header, so positions in a body count from 0 while those in an encoded
 * request count from the header's first byte.
 */
#include <gtest/gtest.h>

#include "protocol/account/sign_in.h"
#include "protocol/content/quests.h"
#include "protocol/field/combat.h"
#include "protocol/field/moves.h"
#include "protocol/hero/skills.h"
#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

using Bytes = std::vector<std::uint8_t>;

// Reads a server message with this body.
template <class Message>
Message Read(WorldMap_SM_Protocol id, const Bytes& body) {
  // The header stays zero, and the id reaches the message through its constructor instead.
  Bytes bytes(PACKETHEADER::size);
  bytes.insert(bytes.end(), body.begin(), body.end());
  Message message(id);
  EXPECT_TRUE(Decode(message, bytes));
  return message;
}

} // namespace

TEST(ServerAddress, IsTheHostNameOrElseTheDottedNumbers) {
  Bytes body(528);
  // The body opens like a socket address: family 2, the port with its high byte first, 0x1F * 256
  // + 0x90 = 8080, then the four numbers.
  std::ranges::copy(Bytes{2, 0, 0x1F, 0x90, 10, 0, 200, 7}, body.begin());
  auto address = Read<Receive_CharacterChange>(SM_HERO_CHARACTER_CHANGE, body).address;
  EXPECT_EQ(address.GetIP(), "10.0.200.7");
  EXPECT_EQ(address.GetPort(), 8080);

  // The host name starts at byte 16 with two bytes a character. The numbers are still there, so
  // this shows that the name wins.
  std::ranges::copy(Bytes{'w', 0, '1', 0}, body.begin() + 16);
  address = Read<Receive_CharacterChange>(SM_HERO_CHARACTER_CHANGE, body).address;
  EXPECT_EQ(address.GetIP(), "w1");
}

TEST(CharacterCreation, CarriesTheReferralCodeInOneEditionOnly) {
  Request_Character_create request(CM_CHARACTER_CREATE);
  request.info.wstrNickName = std::string(30, 'n');
  request.info.nReferralCode = 0x0102;
  EXPECT_EQ(Encode(request).value().size(), 72);
  // The 30 characters fill bytes 12 to 71, so the last one stands at 70 and the code follows at
  // 72, low byte first. It makes the message eight bytes longer.
  const auto bytes = Encode(request, e_Server_Mode::KW).value();
  ASSERT_EQ(bytes.size(), 80);
  EXPECT_EQ(bytes[70], 'n');
  EXPECT_EQ(bytes[72], 0x02);

  request.info.wstrNickName += 'n';
  EXPECT_FALSE(Encode(request));
}

TEST(Moves, AreStampedInFieldsOnly) {
  Request_Move inTown(LOBBY_CM_HERO_MAPMOVE);
  Request_Move inField(FIELD_CM_MOVE_START);
  // The stamp accounts for the difference of eight bytes.
  EXPECT_EQ(Encode(inTown).value().size(), 24);
  EXPECT_EQ(Encode(inField).value().size(), 32);
  EXPECT_GT(inField.tick, 638'000'000'000'000'000u); // the year 2022
}

TEST(SkillChanges, WidenTheIdsOfTheButtons) {
  // The index takes one byte and each of the five ids two, low byte first: 0x39, 0x30 is 0x3039 =
  // 12345. The ids are unsigned, so 0xFF, 0xFF becomes 65535 and not -1.
  const auto change =
      Read<ReceiveSkillChangeResult>(SM_SKILL_CHANGE_RESULT, {3, 0x39, 0x30, 0, 0, 1, 0, 0, 0, 0xFF, 0xFF});
  EXPECT_EQ(change.skillSetIndex, 3);
  EXPECT_EQ(change.selectedSkills32, (std::array<std::uint32_t, 5>{12345, 0, 1, 0, 65535}));
}

TEST(DailyQuests, AllAtOnceStandBehindAByteThatNothingReads) {
  // The 9 is the skipped byte. The two-byte count 2 and two ids of four bytes follow.
  const auto quests =
      Read<Receive_Daily_Quest_All_Complete>(SM_DAILY_QUEST_ALL_COMPLETE, {9, 2, 0, 1, 0, 0, 0, 2, 0, 0, 0});
  EXPECT_EQ(quests.listDailyQuest, (std::vector<std::uint32_t>{1, 2}));
}

TEST(CheatKeys, CarryOneByteForEachCharacter) {
  Request_CheatKey request(FIELD_CM_ADDCHEATKEY);
  request.command = "@é";
  const auto bytes = Encode(request).value();
  EXPECT_EQ(bytes[8], '@');
  // 0xE9 is the Latin-1 code of é, which takes two bytes in UTF-8.
  EXPECT_EQ(bytes[9], 0xE9);
  EXPECT_EQ(bytes[10], 0);
}
