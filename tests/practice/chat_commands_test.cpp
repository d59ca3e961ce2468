// Chat lines that the server sends without a request.
#include <gmock/gmock.h>

#include "kit/chat_lines.h"
#include "kit/field_game.h"
#include "kit/window_game.h"
#include "kit/wire_game.h"
#include "net/send_request.h"
#include "practice/field/damage.h"
#include "practice/field/monsters.h"
#include "practice/guilds/guilds.h"
#include "practice/shop/shop.h"
#include "practice/shop/special_buffs.h"
#include "practice/world/chat/item_announcements.h"
#include "practice/world/debug_commands.h"
#include "protocol/content/roulettes.h"
#include "protocol/hero/hero.h"
#include "protocol/social/chat.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/monster_tables.h"
#include "world/monsters/world_map_monster_controller.h"

namespace {

using practice::RunDebugCommand;
using testing::Contains;
using testing::HasSubstr;
using testing::Not;

// Causes something on the server and reads what reaches the client, mostly as chat lines. SetUp
// waits for the greeting lines of the session and drops them. LinesOf then does a deed, gives the
// lines a second to arrive and takes them, so each call returns only what has come since the last
// taking. The later tests use the plain wire and field games, where messages, buffs and monsters
// are examined directly.
class ChatCommands : public TownGame {
 protected:
  void SetUp() override {
    TownGame::SetUp();
    ASSERT_TRUE(InTime([] { return !TakeChatLines().empty(); }));
    Wait(1);
    TakeChatLines();
  }
  std::vector<std::string> LinesOf(const std::function<void()>& deed) {
    deed();
    Wait(1);
    return TakeChatLines();
  }
};

TEST_F(ChatCommands, AllReadOfLuckWithATreasureAndOfWhomOnlyIfHeLikes) {
  constexpr std::uint32_t treasure = 11016001, plain = 11011001;
  const auto player = Client().player;
  const auto find = [&](std::uint32_t item) {
    return LinesOf([&] { practice::AnnounceFind(server.world, *player, item); });
  };
  EXPECT_THAT(find(plain), testing::IsEmpty());
  EXPECT_THAT(find(treasure), Contains(HasSubstr("Veteran")));
  // The switch holds one bit for each option, and the enumerator is the number of the bit. The
  // assignment sets this one and clears the rest.
  player->optionSwitch = 1 << static_cast<int>(ClientUserOptionSwitch::CUOS_ITEM_COLLECT_NICK_SHOW_DISABLE);
  // Kept in a variable, since both expectations must look at the same lines and taking them
  // empties the chat.
  const auto unnamed = find(treasure);
  EXPECT_THAT(unnamed, Contains(HasSubstr(Text("IDS_NotName_Display_001"))));
  EXPECT_THAT(unnamed, Not(Contains(HasSubstr("Veteran"))));
}

TEST_F(ChatCommands, AGuildHearsWhoComesAndReadsWhatWasSaidBefore) {
  const auto guild = practice::FoundGuild(server.world, "Owls", Client().player);
  // This client lives only until the end of the statement. It creates Bori and goes, so he is away
  // when the guild is spoken to and can learn of it only from the history.
  WirePlayer(server, "Bori").JoinChat("Bori");
  practice::JoinGuild(server.world, guild, server.world.realm.FindPlayer(1, "Bori"));
  server.chat.SayToGuild(*Client().player, "Who hunts?");
  WirePlayer back(server, "Bori");
  back.CheckIn();
  back.EnterChat();
  EXPECT_EQ(back.chat.Expect<Receive_ChatGuildHistory>(Chat_SM_Protocol::SM_CHAT_GUILD_HISTORY).chat_msg,
            "Who hunts?");

  practice::SeekGuild(server.world, guild);
  const auto person = guild->members.back().player;
  LinesOf([] {}); // drop the line about the new member
  // The first command sends the member away without a word, and the second brings him back, which
  // is what the guild is told.
  const auto away = LinesOf([&] { RunDebugCommand(server.world, "bots-come"); });
  EXPECT_THAT(away, testing::IsEmpty());
  EXPECT_TRUE(person->isAway);
  EXPECT_THAT(LinesOf([&] { RunDebugCommand(server.world, "bots-come"); }),
              Contains(Text("IDS_Chat_GuildContact", person->nickname)));
}

TEST_F(ChatCommands, WhoRefusesToShowHisHeroTellsOnlyWhoHeIs) {
  const auto guild = practice::FoundGuild(server.world, "Owls", Client().player);
  WirePlayer other(server, "Bori");
  other.JoinChat("Bori");
  practice::JoinGuild(server.world, guild, server.world.realm.FindPlayer(1, "Bori"));
  for (const bool isHidden : {false, true}) {
    // True becomes 1, so only the lowest bit of the options is set in the second round. His level
    // is told in both rounds, while his equipment is left out of the card in the second.
    Client().player->optionSwitch = isHidden;
    Request_ChatCharacterInfo question(Chat_CM_Protocol::CM_CHAT_GUILD_MEMBER_CHARACTER_INFO);
    question.user_nickname = "Veteran";
    other.chat.Send(question);
    const auto card = other.chat.Await<Receive_ChatCharacterInfo>(Chat_SM_Protocol::SM_CHAT_CHARACTER_INFO);
    EXPECT_EQ(card.level, 50u);
    EXPECT_EQ(card.listEquipItem.empty(), isHidden);
    // The world server answers the same curiosity in another way: it sends a flag that tells the
    // client not to show the hero.
    Request_HeroOtherHeroInfo request(WorldMap_CM_Protocol::CM_HERO_OTHER_HERO_INFO);
    request.nickName = "Veteran";
    other.world.Send(request);
    const auto hero =
        other.world.Await<Receive_HeroOtherHeroInfo>(WorldMap_SM_Protocol::SM_HERO_OTHER_HERO_INFO);
    EXPECT_EQ(hero.disableCharInfoShow, isHidden);
    EXPECT_EQ(hero.attend_check_count, 1u);
  }
}

TEST_F(ChatCommands, AWheelsFirstPrizeIsToldOnceItStands) {
  Request_Event_Roulette6_MultiPlay play(WorldMap_CM_Protocol::CM_EVENT_ROULETTE6_MULTIPLAY);
  play.nGroupId = 90021;
  // If each play misses with a chance of 0.9, all 99 miss with a chance of about 0.00003, so the
  // test hardly depends on luck.
  play.nPlayQty = 99; // enough for the first prize, which is one in ten
  SendRequest(play);
  const auto prize = HasSubstr(Text("IDS_Item_11012001"));
  // LinesOf has waited one second by now, and the wheel is still turning. The line must come only
  // in the seconds after that, and only once.
  EXPECT_THAT(LinesOf([] {}), Not(Contains(prize)));
  EXPECT_THAT(LinesOf([] { Wait(6); }), Contains(prize).Times(1));
}

using DebugCommand = WireGame;

// The season begins with the session, and most sessions are shorter.
TEST_F(DebugCommand, CallsAGuildToTheCastlesOnceItsMemberHasSettledIn) {
  practice::FoundGuild(server.world, "Owls", Client().player);
  player.EnterChat();
  server.world.greetsNewcomers = true;
  // One step of 61 seconds takes the session past its first minute.
  server.Update(61);
  const auto call = player.chat.Await<CHAT::Receive_SystemMsg>(Chat_SM_Protocol::SM_SYSTEM_MSG);
  EXPECT_EQ(call.msgId, 1006u);
}

// The session begins with a shop event that sells out-of-stock wares once more.
TEST_F(DebugCommand, LiftsTheShopsLimitsOnlyForPlayersWhoHaveReachedOne) {
  const auto isLifted = [this] {
    Wait(1);
    return practice::HasSpecialBuff(*Client().player, practice::limitBuff);
  };
  server.world.greetsNewcomers = true;
  EXPECT_FALSE(isLifted());
  const auto ware = std::ranges::find_if(practice::Wares(), [](const auto& ware) { return ware.limit > 1; });
  // The record says that he has bought the ware up to its limit just now. Before this entry the
  // same check had to find no buff.
  Client().player->Of<practice::ShopRecord>().bought[ware->id] = {ware->limit,
                                                                  server.world.SecondsSince1970()};
  EXPECT_TRUE(isLifted());
}

using BossCommands = FieldGame;

TEST_F(BossCommands, ARandomBossComesToItsFieldAndPaysOnce) {
  ASSERT_TRUE(TravelTo(hill, {100, 100}));
  ASSERT_TRUE(RunDebugCommand(server.world, "random-boss")); // other bosses would be too weak for him
  ASSERT_TRUE(InTime([] { return IsShown("UI_Panel_RandomBossShow/Info"); }));
  // Hit points aren't looked at here, so the boss counts until the zone has removed him, not just
  // until he is slain.
  const auto boss = [this] {
    for (const auto& monster : Zone().All<practice::ZoneMonster>()) {
      if (monster->row.reference_id == 20010023) return monster;
    }
    return std::shared_ptr<practice::ZoneMonster>();
  };
  ASSERT_TRUE(InTime([&] { return boss() != nullptr; }));
  // The server may know the boss before the client does, so the blow waits until both have him.
  ASSERT_TRUE(InTime([&] { return Owner().GetMonsterController(boss()->objectId) != nullptr; }))
      << "the client knows it";
  const std::int64_t before = Client().player->Leader().totalExp;
  auto zone = Zone();
  ApplyDamage(zone, boss()->objectId,
              {.attackerId = Hero()->objectID, .damage = 1e9f, .ignoresDefence = true});
  EXPECT_TRUE(InTime([&] { return !boss(); }));
  EXPECT_GT(Client().player->Leader().totalExp, before);
  Wait(5);
  // Five seconds later he must still be absent: a visitor doesn't return like the bosses who live
  // in a field.
  EXPECT_FALSE(boss());
}

} // namespace
