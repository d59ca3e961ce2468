// The life of a guild with three players, from its founding to a new leader. The server restarts after each
// step, and all three clients must show the same.
#include <gmock/gmock.h>

#include "kit/temporary_folder.h"
#include "kit/wire_game.h"
#include "practice/guilds/guilds.h"
#include "practice/guilds/war.h"
#include "practice/world/mail.h"
#include "protocol/guild/castles.h"
#include "protocol/guild/guild_membership.h"
#include "protocol/guild/guild_raid.h"
#include "protocol/guild/guild_war.h"
#include "protocol/social/mail.h"

using testing::Contains;
using testing::IsSupersetOf;
using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// Plays one guild's story through three clients connected to a real server, with its memory kept
// in a database in a temporary folder. A step is sent by one client, and WhatAllShow then turns
// the guild info that the clients received into text lines, compares them, restarts the server on
// the same database and compares again. Clients and names share their indexes, and the guild is
// found through the first name, so both lists have to change together. The restarts replace the
// clients, so players, guilds and wars are looked up anew after them.
class GuildLife : public PracticeGame {
 protected:
  using Lines = std::vector<std::string>;

  // The memory is opened before anybody enters, so the new players are in it from the start. Here
  // EnterTown gets the names of the players. After a restart it gets none, and the players have to
  // come from the database.
  GuildLife() {
    Remember();
    for (const std::string& name : names) clients.emplace_back(server, name).EnterTown(name);
    Named("Ada").Leader().purse.Add(WealthType::Gold, 1'000'000);
  }

  // Has to run again for each new server, before the clients connect. A failed ASSERT leaves just
  // this method, not its caller.
  void Remember() {
    server.world.botCount = 0;
    ASSERT_TRUE(server.RememberIn(folder.path / "memory.sqlite"));
  }
  practice::Player& Named(const std::string& name) { return *server.realm.FindPlayer(1, name); }
  // Follows names[0], which is Ada until she is deleted and Bori afterwards. That player must be
  // in a guild, since the result of lock() is used unchecked.
  practice::Guild& Guild() { return *Named(names[0]).guild.lock(); }
  // Takes the answer out of the client's queue and drops it, so it can't satisfy a later wait for
  // the same message. A missing answer is reported, but the test goes on.
  void Ask(std::size_t client, Packet& request, WorldMap_SM_Protocol answer) {
    clients[client].world.Send(request);
    EXPECT_TRUE(Soon([&] { return clients[client].world.TakeLast(answer).has_value(); })) << NameOf(answer);
  }

  // Sends the player's hero to the castle. Returns the port at which his client has to check in.
  int WayToCastle(std::size_t client) {
    practice::WorldClient& traveller = *server.world.ClientOf(Named(names[client]));
    return server.world.Warp(traveller, 4001, {100, 100}).GetPort();
  }
  // The client checks out of the lobby first. The field gets the same check-in as the lobby would,
  // with just the protocol changed, and then a request for the whole zone.
  void Enter(std::size_t client, WireClient& field) {
    clients[client].world.Send(Request_AccountCheckOut(LOBBY_CM_ACCOUNT_CHECKOUT));
    Request_AccountCheckIn checkIn = clients[client].CheckInRequest();
    checkIn.protocol = FIELD_CM_ACCOUNT_CHECKIN;
    field.Send(checkIn);
    field.Send(RequestPacket(FIELD_CM_ZONE_ALLINFO_RELOAD));
  }
  // Asks for the box of rewards and looks for letters with the text index 29. One is enough, so
  // this doesn't notice if the pay came twice.
  static bool HasPayOfSiege(WirePlayer& client) {
    constexpr int ofSiege = 29;
    Request_Post_List request(CM_POST_LIST);
    request.nPostType = static_cast<std::uint8_t>(practice::PostBox::Rewards);
    client.world.Send(request);
    const auto mail = client.world.Await<Receive_Post_List>(SM_POST_LIST);
    return std::ranges::count(mail.listPost, ofSiege, &CSPACKET_POST_INFO::nPostTextIdx) > 0;
  }
  static std::string WarState(GuildWarState state) { return fmt::format("war {}", static_cast<int>(state)); }
  // Returns what a client that has received this shows of the guild.
  static Lines LinesOf(const Receive_Guild_Info& info) {
    // Indexed by the grade: 0 adds nothing, 1 gives "Bori, guardian" and 2 gives "Ada, leader". A
    // higher grade makes at() throw.
    constexpr std::array grades{"", ", guardian", ", leader"};
    const auto& guild = info.m_GuildInfo;
    // WhatAllShow compares nothing but these lines. A field of the guild that is left out here may
    // differ between clients without failing the test.
    Lines lines{guild.name,
                "notice " + guild.notice,
                fmt::format("gold {}", guild.guild_gold),
                fmt::format("seals {}", guild.guild_seal),
                fmt::format("exp {}", guild.totalExp),
                WarState(GuildWarState(guild.guildWarState))};
    for (const auto& member : info.m_listMembers)
      lines.push_back(member.nickName + grades.at(member.memberGrade) +
                      (member.isEntryWar ? ", wants war" : ""));
    for (const auto& unit : info.m_listGuildWarUnit)
      lines.push_back(
          fmt::format("unit {}: level {}, fed {}", unit.warUnitId, unit.warUnitLevel, unit.warUnitExp));
    return lines;
  }
  // Checks that all clients show the same now and after a restart. Returns it.
  Lines WhatAllShow() {
    // Filled by the first client before the restart and not cleared for the second round, so the
    // state after the restart is compared with the one before it as well.
    Lines first;
    for (const bool isBack : {false, true}) {
      if (isBack) {
        // The old clients go before their server does. The new server gets its memory back before
        // anyone enters, or it would not know the players.
        clients.clear();
        RestartServer();
        Remember();
        for (const std::string& name : names) clients.emplace_back(server, name).EnterTown();
      }
      Wait(2);
      for (WirePlayer& client : clients) {
        // A client that got no new info still shows the last one it got, as a real one would. Of
        // several, the newest counts.
        if (const auto info = client.world.TakeLast<Receive_Guild_Info>(SM_GUILD_INFO))
          shown[client.way.accountIdx] = LinesOf(*info);
        if (first.empty()) first = shown[client.way.accountIdx];
        EXPECT_EQ(shown[client.way.accountIdx], first) << (isBack ? "after the restart" : "before it");
      }
    }
    return first;
  }

  TemporaryFolder folder;
  std::deque<std::string> names{"Ada", "Bori", "Cid"}; // of the players and their accounts
  // A deque builds its elements in place and doesn't move them when others are added or the first
  // is removed.
  std::deque<WirePlayer> clients; // in the same order
  // Survives the restart, unlike the clients, which is why it is keyed by account and not by
  // client.
  std::map<std::uint64_t, Lines> shown; // by account
};

} // namespace

TEST_F(GuildLife, AllMembersSeeEachStepOfIt) {
  Request_Guild_Regist founding(CM_GUILD_REGIST);
  // Join type "A" admits at once, so the two friends below become members without Ada's approval.
  founding.m_GuildRegist = {
      .name = "Lions", .markId = 1, .joinType = "A", .introduction = {}, .notice = "Hi"};
  Ask(0, founding, SM_GUILD_REGIST);
  for (const std::size_t friendOfAda : {1, 2}) {
    Request_Guild_Member_Regist joining(CM_GUILD_MEMBER_REGIST);
    joining.m_nGuildIdx = Guild().id;
    Ask(friendOfAda, joining, SM_GUILD_MEMBER_REGIST_A);
  }
  EXPECT_THAT(WhatAllShow(), IsSupersetOf({"Lions", "notice Hi", "Ada, leader", "Bori", "Cid"}));

  Request_Guild_Entitle promotion(CM_GUILD_ENTITLE);
  promotion.m_nUserIdx = Named("Bori").key;
  Ask(0, promotion, SM_GUILD_ENTITLE);
  Request_Guild_War_Entry wish(CM_GUILD_WAR_ENTRY);
  Ask(2, wish, SM_GUILD_WAR_ENTRY);
  Request_Guild_Donation gift(CM_GUILD_DONTATION);
  gift.nDonationType = static_cast<std::uint32_t>(WealthType::Gold);
  gift.nDonationQty = 50'000;
  Ask(0, gift, SM_GUILD_DONATION);
  // The guild had no gold before, so the gift of 50,000 is exactly what it shows.
  EXPECT_THAT(WhatAllShow(), IsSupersetOf({"Bori, guardian", "Cid, wants war", "gold 50000"}));

  while (Guild().members.size() < 5) practice::SeekGuild(server.world, Named("Ada").guild.lock());
  // The loop above has filled the guild up with bots to five members. With fewer, an application
  // for a war is refused. The roster names all of them.
  Request_Guild_War_Participation roster(CM_GUILD_WAR_PARTICIPATION);
  for (const auto& member : Guild().members) roster.m_listUserIdx.push_back(member.player->key);
  Ask(0, roster, SM_GUILD_WAR_PARTICIPATION);
  Wait(26);
  EXPECT_THAT(WhatAllShow(), Contains(WarState(GuildWarState::MAINTENANCE)));
  Request_Guild_War_Cheatkey nextPhase(CM_GUILD_WAR_CHEATKEY);
  // This key ends the maintenance and starts the battle. 10002 below ends the battle.
  nextPhase.m_nCheatKey = 10001;
  Ask(0, nextPhase, SM_GUILD_WAR_CHEATKEY);
  EXPECT_THAT(WhatAllShow(), Contains(WarState(GuildWarState::BATTLE)));
  // Looked up after the last restart, because a war found earlier would belong to the server that
  // is gone.
  const auto war = practice::WarOf(Guild());
  Request_Guild_War_Battle_Start attack(CM_GUILD_WAR_BATTLE_START);
  attack.m_wstrTargetNick = war->EnemyOf(Guild()).fighters[0].player->nickname;
  Ask(1, attack, SM_GUILD_WAR_BATTLE_START);
  Wait(1);
  // The two who don't attack must hear of the duel too. The attacker is left out because he has
  // his own answer.
  for (const std::size_t other : {0, 2}) {
    const auto duel =
        clients[other].world.TakeLast<Receive_GuildWarUserBattleStart>(SM_GUILD_WAR_USER_BATTLE_START);
    EXPECT_TRUE(duel && duel->attacker == "Bori");
  }
  nextPhase.m_nCheatKey = 10002;
  Ask(0, nextPhase, SM_GUILD_WAR_CHEATKEY);
  EXPECT_THAT(WhatAllShow(), Contains(WarState(GuildWarState::ENDED)));

  constexpr std::uint32_t raid = 6001;
  practice::AddToGuild(server.world, Guild(), WealthType::guild_seal, 1'000);
  Request_GuildRaid_Unlock unlocking(CM_GUILD_RAID_UNLOCK);
  unlocking.guildRaidID = raid;
  Ask(0, unlocking, SM_GUILD_RAID_UNLOCK);
  Request_GuildRaid_Open opening(CM_GUILD_RAID_OPEN);
  opening.guildRaidID = raid;
  opening.costType = 2;
  Ask(0, opening, SM_GUILD_RAID_OPEN);
  Wait(5);
  for (const std::size_t other : {1, 2}) {
    const auto call = clients[other].world.TakeLast<Receive_GuildRaid_Open>(SM_GUILD_RAID_OPEN);
    EXPECT_TRUE(call && call->guildRaidID == raid);
  }
  // The result isn't needed. The call itself checks that the raid leaves all clients with the same
  // guild, also after a restart.
  WhatAllShow();

  // Bori hunts in the castle before its siege, Cid enters during the war, and Ada stays in the town.
  constexpr std::uint32_t castle = 4001;
  Request_CastleWarApplication application(CM_CASTLE_WAR_APPLICATION);
  application.castleId = castle;
  Ask(0, application, SM_CASTLE_WAR_APPLICATION);
  WhatAllShow();
  std::deque<WireClient> inCastle;
  inCastle.emplace_back(WayToCastle(1));
  Enter(1, inCastle[0]);
  Wait(2);
  // Bori is in the castle, but no war is on yet. This makes the same message below prove that the
  // war has begun.
  EXPECT_FALSE(inCastle[0].TakeLast(SM_CASTLE_OCCUPY_WAR_INFO));
  // Moves the clock past the start of the siege instead of waiting for it. Bori hears of the war
  // where he stands, and Cid gets the same message on entering later.
  SetClock(UniversalNow() + std::chrono::minutes(31));
  Wait(2);
  EXPECT_TRUE(inCastle[0].TakeLast(SM_CASTLE_OCCUPY_WAR_INFO));
  inCastle.emplace_back(WayToCastle(2));
  Enter(2, inCastle[1]);
  Wait(2);
  EXPECT_TRUE(inCastle[1].TakeLast(SM_CASTLE_OCCUPY_WAR_INFO));
  Wait(65);
  WhatAllShow(); // the restart interrupts the war, and only Bori returns to the castle
  // These connections led to the server before the restart. From here on, index 0 is Bori again
  // and Cid has none.
  inCastle.clear();
  inCastle.emplace_back(WayToCastle(1));
  Enter(1, inCastle[0]);
  Wait(185);
  for (WireClient& client : inCastle) EXPECT_TRUE(client.TakeLast(SM_CASTLE_OCCUPY_WAR_WINNER_NOTIFY));
  // Ada is in the town, so she learns the winner by another message than those in the castle.
  EXPECT_TRUE(clients[0].world.TakeLast(SM_CASTLE_OCCUPY_WAR_WINNER_INFO));
  const auto basics = [this] {
    Request_CastleWarApplicationBasicInfo request(CM_CASTLE_WAR_APPLICATION_BASIC_INFO);
    clients[0].world.Send(request);
    return clients[0].world.Await<Receive_CastleWarApplicationBasicInfo>(
        SM_CASTLE_WAR_APPLICATION_BASIC_INFO);
  };
  EXPECT_GT(basics().occupyWarEnterRemainTime, 0) << "this siege is over";
  WhatAllShow();
  // Bori and Cid are paid and Ada isn't. Cid's part before the restart has to count, though he
  // didn't come back.
  for (WirePlayer& client : clients)
    EXPECT_EQ(HasPayOfSiege(client), &client != &clients[0]) << "only those who were there are paid";

  // The founder deletes her account. A friend leads then, though bots have higher grades.
  for (practice::GuildMember& member : Guild().members) {
    // A member without a client is a bot. Cid keeps the lowest grade.
    if (!member.player->hasClient) member.grade = practice::GuildGrade::SubLeader;
  }
  server.world.DeletePlayers(*server.realm.accounts.at(clients[0].way.accountIdx));
  // Both lists lose Ada together. Otherwise the next round would log her in again, and the indexes
  // would no longer match.
  clients.pop_front();
  names.pop_front();
  EXPECT_THAT(WhatAllShow(), Contains("Bori, leader"));
}
