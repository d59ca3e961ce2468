// Founding, joining, leading, developing and leaving guilds, through a test client.
#include <gmock/gmock.h>

#include "kit/stand.h"
#include "kit/wire_game.h"
#include "practice/castles/castles.h"
#include "practice/world/debug_commands.h"
#include "practice/world/party/party.h"
#include "practice/world/travel/travel.h"
#include "protocol/guild/guild_membership.h"
#include "protocol/guild/guild_raid.h"
#include "protocol/guild/hostile_guilds.h"
#include "protocol/hero/hero.h"
#include "protocol/social/mail.h"
#include "tables/known_ids.h"

using practice::GuildGrade;
using practice::Refusal;
using testing::Each;
using testing::ElementsAre;
using testing::Field;
using testing::IsEmpty;
using testing::SizeIs;
using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// Checks guilds from both sides: requests go through the client, and the results are read from the
// answers or from the guild inside the server. Many tests begin with Found, which makes the
// client's player the leader of the Lions, while First picks a guild of bots that is there
// already. Bots come, attend and lead as time passes, so tests wait, set the clock or raise
// daysAhead to see them act. A request that should fail goes through RefusalOf, which gives the
// reason.
class GuildOverTheWire : public WireGame {
 protected:
  // The join type decides how others get in: "A" admits them at once, "M" lets them apply and wait
  // for approval, and "B" refuses them.
  static Request_Guild_Regist Founding(const std::string& name, const std::string& joinType = "M") {
    Request_Guild_Regist request(CM_GUILD_REGIST);
    request.m_GuildRegist = {
        .name = name, .markId = 1, .joinType = joinType, .introduction = {}, .notice = "Hi"};
    return request;
  }
  void Found(const std::string& joinType = "M") {
    ASSERT_EQ(Ask<Receive_Guild_Regist>(Founding("Lions", joinType), SM_GUILD_REGIST).m_GuildDetailInfo.name,
              "Lions");
  }
  // Usable only while the player is in a guild, as the result of lock() isn't checked.
  practice::Guild& Own() { return *Client().player->guild.lock(); }
  // Adds a member who has been admitted, and returns his id.
  std::uint64_t Newcomer() {
    // The new seeker is the last applicant, so others who wait already stay untouched. This needs
    // a guild of type "M": one of type "A" would make him a member at once and leave no applicant.
    // The answer is awaited, so he is in the guild when this returns.
    practice::RunDebugCommand(server.world, "guild-seeker");
    const std::uint64_t key = Own().applicants.back()->key;
    player.world.Send(About(CM_GUILD_MEMBER_APPROVAL, &Request_Guild_Member_Approval::m_nUserIdx, key));
    player.world.Await(SM_GUILD_MEMBER_APPROVAL);
    return key;
  }
  template <class Request>
  static Request Of(WorldMap_CM_Protocol id, std::uint64_t key) {
    return About(id, &Request::m_nUserIdx, key);
  }
  template <class Request>
  static Request To(WorldMap_CM_Protocol id, const practice::Guild& guild) {
    return About(id, &Request::m_nGuildIdx, guild.id);
  }
  // A guild of this type has to exist, for the result of the search is used unchecked.
  practice::Guild& First(const std::string& joinType) {
    return **std::ranges::find(practice::GuildsOf(server.world, 1), joinType, &practice::Guild::joinType);
  }
};

} // namespace

TEST_F(GuildOverTheWire, IsFoundedForGoldAndReadyForAWar) {
  // Kept to show that refused foundings cost nothing. The one that succeeds takes 10,000.
  const std::uint64_t gold = Hero().purse.Amount(WealthType::Gold);
  EXPECT_EQ(RefusalOf(Founding("X")), Refusal::WrongGuildName);
  // A guild of bots has this name already.
  EXPECT_EQ(RefusalOf(Founding("Embers")), Refusal::GuildNameTaken);
  EXPECT_EQ(RefusalOf(Of<Request_Guild_Entitle>(CM_GUILD_ENTITLE, 1)), Refusal::NotInGuild);
  EXPECT_EQ(Hero().purse.Amount(WealthType::Gold), gold);
  Found();
  EXPECT_EQ(Hero().purse.Amount(WealthType::Gold), gold - 10000);
  EXPECT_EQ(RefusalOf(Founding("Tigers")), Refusal::InGuildAlready);

  const auto info = Ask<Receive_Guild_Info>(Request_Guild_Info(CM_GUILD_INFO), SM_GUILD_INFO);
  EXPECT_EQ(info.m_GuildInfo.masterUserIdx, info.m_MyInfo.userIdx);
  EXPECT_EQ(info.m_MyInfo.memberGrade, 2);
  EXPECT_THAT(info.m_listMembers, SizeIs(1));
  EXPECT_THAT(info.m_listGuildWarSetting, SizeIs(14)); // towers, soldiers and a general
  const auto other = Ask<Receive_HeroOtherHeroInfo>(
      About(CM_HERO_OTHER_HERO_INFO, &Request_HeroOtherHeroInfo::nickName, std::string("Veteran")),
      SM_HERO_OTHER_HERO_INFO);
  // "Veteran" is the client's own player, so he sees his guild as others would.
  EXPECT_EQ(other.guild_name, "Lions");
}

TEST_F(GuildOverTheWire, PeopleComeAndAreLed) {
  Found();
  // Nobody calls them here: two seekers apply by themselves within the time.
  EXPECT_TRUE(InTime([this] { return Own().applicants.size() == 2; }));
  for (const auto& applicant : Own().applicants)
    EXPECT_NEAR(applicant->Leader().Level(), Hero().Level(), 5) << "people of his kind";
  // Copied first, since the applicant leaves the list when he is refused.
  const auto refused = Own().applicants.front()->key;
  player.world.Send(Of<Request_Guild_Member_Not_Approval>(CM_GUILD_MEMBER_NOT_APPROVAL, refused));
  player.world.Await(SM_GUILD_MEMBER_NOT_APPROVAL);
  // Initialized from left to right, so the deputy joins first. Both begin with the lowest grade.
  const std::uint64_t deputy = Newcomer(), member = Newcomer();

  EXPECT_EQ(RefusalOf(Request_Guild_Member_Unregist(CM_GUILD_MEMBER_UNREGIST)), Refusal::LeaderIsNotAlone);
  // The lead can't go to an ordinary member. He has to be promoted first, which the next request
  // does.
  EXPECT_EQ(RefusalOf(Of<Request_Guild_Authority>(CM_GUILD_AUTHORITY, deputy)), Refusal::NotYourRank);
  player.world.Send(Of<Request_Guild_Entitle>(CM_GUILD_ENTITLE, deputy));
  EXPECT_EQ(player.world.Await<Receive_Guild_Entitle>(SM_GUILD_ENTITLE).m_GuildAuth.nMemberGrade, 1);
  // Even the leader can't exile someone of grade 1. The ordinary member is exiled below.
  EXPECT_EQ(RefusalOf(Of<Request_Guild_Member_Exile>(CM_GUILD_MEMBER_EXILE, deputy)), Refusal::NotYourRank);
  player.world.Send(Of<Request_Guild_Authority>(CM_GUILD_AUTHORITY, deputy));
  // The two change places: the old leader comes first in the list with grade 1, the new one second
  // with grade 2.
  EXPECT_THAT(player.world.Await<Receive_Guild_Authority>(SM_GUILD_AUTHORITY).m_listGuildAuth,
              ElementsAre(Field(&CSPACKET_Guild_Auth::nMemberGrade, 1),
                          Field(&CSPACKET_Guild_Auth::nMemberGrade, 2)));
  // He is no longer the leader and so can't promote, but with grade 1 he can still exile a member
  // of grade 0.
  EXPECT_EQ(RefusalOf(Of<Request_Guild_Entitle>(CM_GUILD_ENTITLE, member)), Refusal::NotYourRank);
  const auto raids =
      Ask<Receive_GuildRaidInfo>(Request_GuildRaidInfo(CM_GUILD_RAID_INFO), SM_GUILD_RAID_INFO);
  EXPECT_THAT(raids.lst_GuildRaidUnlock, IsEmpty()) << "a bot that leads for a day unlocks none for free";
  WirePlayer other(server, "other");
  other.EnterTown("Bori");
  // Has to happen before the exile, because the news of it goes to those who are members then.
  practice::JoinGuild(server.world, Client().player->guild.lock(), server.realm.FindPlayer(1, "Bori"));
  player.world.Send(Of<Request_Guild_Member_Exile>(CM_GUILD_MEMBER_EXILE, member));
  player.world.Await(SM_GUILD_MEMBER_EXILE);
  EXPECT_EQ(other.world.Await<Receive_Guild_Member_Exile>(SM_GUILD_MEMBER_EXILE).m_nUserIdx, member);
  // Refused above while he led others. Now that another leads, he can go.
  player.world.Send(Request_Guild_Member_Unregist(CM_GUILD_MEMBER_UNREGIST));
  player.world.Await(SM_GUILD_MEMBER_UNREGIST);
  player.world.Await(SM_HERO_GUILD_LEAVE);
  EXPECT_FALSE(Client().player->guild.lock());
}

TEST_F(GuildOverTheWire, IsSearchedForAndJoined) {
  Request_Guild_Search search(CM_GUILD_SEARCH);
  search.m_GuildSeachInfo.joinTypeB = "A";
  // Sends a copy, so the same search can be changed and sent again.
  const auto find = [&] {
    return Ask<Receive_Guild_Search>(Request_Guild_Search(search), SM_GUILD_SEARCH).m_listGuildInfo;
  };
  EXPECT_THAT(find(), Each(Field(&CSPACKET_Guild_Info::joinType, "A")));
  search.m_GuildSeachInfo.joinTypeB = {};
  // Counts guilds, not pages: 4 are left after the first 20, so the world has 24.
  search.m_GuildSeachInfo.from = 20;
  EXPECT_THAT(find(), SizeIs(4)); // the last page
  // Has to go back to the start, or the single guild found by name would be skipped. The name is
  // found in spite of its small first letter.
  search.m_GuildSeachInfo.from = 0;
  search.m_GuildSeachInfo.guildName = "embers";
  EXPECT_THAT(find(), SizeIs(1));

  const auto apply = [&](const std::string& joinType) {
    return To<Request_Guild_Member_Regist>(CM_GUILD_MEMBER_REGIST, First(joinType));
  };
  EXPECT_EQ(RefusalOf(apply("B")), Refusal::GuildClosed);
  // Just an application, which is why the answer differs from the one for type "A". A second one
  // to the same guild is refused while the first is open.
  Ask(apply("M"), SM_GUILD_MEMBER_REGIST_M);
  EXPECT_EQ(RefusalOf(apply("M")), Refusal::AppliedAlready);
  const auto listed = [&] {
    return Ask<Receive_Guild_Member_Approval_Myinfo>(
        Request_Guild_Member_Approval_Myinfo(CM_GUILD_MEMBER_APPROVAL_MYINFO),
        SM_GUILD_MEMBER_APPROVAL_MYINFO);
  };
  EXPECT_THAT(listed().m_listApprovalInfo, SizeIs(1));
  // Withdraws the application. Without this the next one would be refused as a repeated one.
  Ask(To<Request_Guild_Member_Approval_Myinfo_Delete>(CM_GUILD_MEMBER_APPROVAL_MYINFO_DELETE, First("M")),
      SM_GUILD_MEMBER_APPROVAL_MYINFO_DELETE);
  EXPECT_THAT(listed().m_listApprovalInfo, IsEmpty());

  Ask(apply("M"), SM_GUILD_MEMBER_REGIST_M);
  // Time for the bot that leads this guild to look at its applicants.
  Wait(25);
  EXPECT_EQ(listed().m_nGuildIdx, First("M").id); // this guild's leader has admitted him
  // A member can't join another guild, so he leaves this one first.
  Ask(Request_Guild_Member_Unregist(CM_GUILD_MEMBER_UNREGIST), SM_GUILD_MEMBER_UNREGIST);
  const auto joined = Ask<Receive_Guild_Member_Regist_A>(apply("A"), SM_GUILD_MEMBER_REGIST_A);
  EXPECT_EQ(joined.m_MyInfo.memberGrade, 0);
  EXPECT_EQ(joined.m_listMembers.size(), First("A").members.size());

  // A set keeps equal dates once. More than half of the members must differ, so a few may share
  // one by chance.
  std::set<std::uint64_t> visits;
  for (const CSPACKET_Guild_Member_Info& member : joined.m_listMembers) {
    visits.insert(member.visitDate);
    const bool isNew = member.nickName == "Veteran"; // what he gave to other guilds doesn't count
    // Both directions are checked: he has given nothing yet, and each of the others has given
    // something.
    EXPECT_EQ(member.guild_contribution == 0, isNew) << member.nickName;
  }
  EXPECT_GT(visits.size(), joined.m_listMembers.size() / 2) << "each has a life of his own";
}

TEST_F(GuildOverTheWire, LivesOnWhatItsMembersGive) {
  // A closed guild gets no new members, so its seals come from him alone.
  Found("B");
  const auto donate = [](WealthType currency, std::uint64_t amount) {
    Request_Guild_Donation request(CM_GUILD_DONTATION);
    request.nDonationType = static_cast<std::uint32_t>(currency);
    request.nDonationQty = amount;
    return request;
  };
  EXPECT_EQ(RefusalOf(donate(WealthType::Cash, 10)), Refusal::NotUsable);
  const std::uint64_t points = Hero().purse.Amount(WealthType::GuildPoint);
  const auto gift = Ask<Receive_Guild_Donation>(donate(WealthType::Crystal, 10), SM_GUILD_DONATION);
  // 10 crystals become 10 seals for the guild and 2 guild points for the giver.
  EXPECT_EQ(gift.nFinalGuildSeal, 10);
  EXPECT_EQ(gift.nFinalCharGuildPoint, points + 2);

  RequestGuildHostileSet declare(CM_GUILD_HOSTILE_SET);
  declare.costType = 2;
  declare.guildID = First("A").id;
  EXPECT_EQ(Ask<ReceiveGuildHostileSet>(RequestGuildHostileSet(declare), SM_GUILD_HOSTILE_SET).nGuildID,
            declare.guildID);
  // The declaration has cost all 10 seals of the gift.
  EXPECT_EQ(Own().seals, 0);
  // The guild has no seals left, yet this is the reason given, so the server looks for an existing
  // hostility before it looks at the price. The next guild isn't hostile yet, and there the price
  // decides.
  EXPECT_EQ(RefusalOf(declare), Refusal::HostileAlready);
  declare.guildID = First("M").id;
  EXPECT_EQ(RefusalOf(declare), Refusal::GuildTooPoor);

  const auto state = Ask<Receive_Guild_Member_Attendance>(
      Request_Guild_Member_Attendance(CM_GUILD_MEMBER_ATTENDANCE), SM_GUILD_MEMBER_ATTENDANCE);
  // His first attendance of the day. It can't be repeated before the next one.
  EXPECT_EQ(state.nCurPoint, 5);
  EXPECT_FALSE(state.bAttendanceAble);
  EXPECT_EQ(RefusalOf(Request_Guild_Member_Attendance(CM_GUILD_MEMBER_ATTENDANCE)), Refusal::AttendedAlready);
  const auto rewards =
      Ask<Receive_Post_List>(About(CM_POST_LIST, &Request_Post_List::nPostType, 1), SM_POST_LIST);
  EXPECT_THAT(rewards.listPost, SizeIs(4)); // rewards of the first tier
}

TEST_F(GuildOverTheWire, GrowsEachDayByTheAttendanceOfItsBots) {
  constexpr int bots = 6, expOfAttendance = 10;
  Found();
  for (int i = 0; i < bots; ++i) Newcomer();
  // Lets one day pass first, so that the start value is taken after a regular change of day.
  SetClock(UniversalNow() + std::chrono::days(1));
  Wait(1);
  const std::uint64_t before = Own().exp;
  SetClock(UniversalNow() + std::chrono::days(2));
  Wait(1);
  // The clock skips two days at once, and both must count: 2 days * 6 bots * 10 = 120. The player
  // adds nothing, since he hasn't attended.
  EXPECT_EQ(Own().exp, before + 2 * bots * expOfAttendance);

  Ask(Request_Guild_Member_Attendance(CM_GUILD_MEMBER_ATTENDANCE), SM_GUILD_MEMBER_ATTENDANCE);
  // His own attendance adds 10 to that, which makes 130.
  EXPECT_EQ(Own().exp, before + (2 * bots + 1) * expOfAttendance);
  const auto rewards =
      Ask<Receive_Post_List>(About(CM_POST_LIST, &Request_Post_List::nPostType, 1), SM_POST_LIST);
  const auto ofGuild = std::ranges::count(rewards.listPost, 26, &CSPACKET_POST_INFO::nPostTextIdx);
  EXPECT_EQ(ofGuild, 4) << "one letter for each kind of item, though all tiers are reached";
}

// Also covers worlds in which a unit was fed before the server could raise it later.
TEST_F(GuildOverTheWire, ABotThatLeadsRaisesFedUnitsOnceTheGuildHasTheGold) {
  practice::Guild& guild = First("A");
  constexpr std::uint32_t soldier = 20201091;
  auto& unit = *std::ranges::find(guild.units, soldier, &CSPACKET_Guild_War_Unit::warUnitId);
  // The unit has the experience for the next level, but the guild has no gold to pay for it.
  unit.warUnitLevel = 1;
  unit.warUnitExp = 1'000;
  guild.gold = 0;
  Ask(To<Request_Guild_Member_Regist>(CM_GUILD_MEMBER_REGIST, guild), SM_GUILD_MEMBER_REGIST_A);
  Wait(25);
  // Without gold the leader must leave the unit alone. This also shows that the raise below comes
  // from the gold and not from the time.
  EXPECT_EQ(unit.warUnitLevel, 1);
  practice::AddToGuild(server.world, guild, WealthType::guild_gold, 100'000);
  Wait(25);
  // One level, though much more time and gold than before was there.
  EXPECT_EQ(unit.warUnitLevel, 2);
}

TEST_F(GuildOverTheWire, ABotThatLeadsPlayersForADayDecidesNothingForThem) {
  constexpr std::uint32_t soldier = 20201091, castle = 4001;
  Found("A");
  practice::RunDebugCommand(server.world, "guild-seeker");
  // The guild is open, so the seeker is a member already, and the last one. He now leads a guild
  // that has a player in it.
  practice::MakeLeader(server.world, Own(), Own().members.back());
  practice::AddToGuild(server.world, Own(), WealthType::guild_gold, 100'000);
  auto& unit = *std::ranges::find(Own().units, soldier, &CSPACKET_Guild_War_Unit::warUnitId);
  // As in the test before, the unit is fed and the gold is there. A bot in its own guild would
  // raise it, but here the gold must stay untouched.
  unit.warUnitExp = 1'000;
  // Set by hand. The day that passes below must clear it.
  practice::ClaimOf(Own()).appliedFor = castle;
  Wait(25);
  EXPECT_EQ(Own().gold, 100'000);
  server.world.daysAhead += std::chrono::days(1);
  Wait(1);
  EXPECT_EQ(practice::ClaimOf(Own()).appliedFor, 0) << "that siege is over";
  // The bot's lead lasts until the day changes, and then the player has it back.
  EXPECT_EQ(Own().Leader().player, Client().player);
}

TEST_F(GuildOverTheWire, ARaidLeadsToTheGuildsLobbyOnlyForItsMembers) {
  constexpr std::int32_t raid = 6001;
  Found();
  // The order matters: he is a member on the first pass and leaves at its end, so the second pass
  // sends him to the town from the same raid.
  for (const std::int32_t destination : {guildLobbyRegion, townRegion}) {
    Stand(server.world, Client(), raid, practice::StartOf(raid));
    Wait(1);
    ASSERT_TRUE(Client().player->warp);
    EXPECT_EQ(Client().player->warp->region, destination);
    practice::LeaveGuild(server.world, *Client().player);
  }
}

TEST_F(GuildOverTheWire, BotsOpenARaidOnceADayThatSuitsWhoAsks) {
  // The start of today plus 36 hours is noon of tomorrow, whatever the time is now. Two hours
  // later is then still the same day, and steps of 24 hours each reach a new one.
  const DateTime noon = std::chrono::floor<std::chrono::days>(UniversalNow()) + std::chrono::hours(36);
  SetClock(noon);
  Ask(To<Request_Guild_Member_Regist>(CM_GUILD_MEMBER_REGIST, First("A")), SM_GUILD_MEMBER_REGIST_A);
  struct Case {
    int hours, level;
    std::uint32_t raid;
  };
  // Hours count from that noon. At 0 the bots open raid 6001 for level 10, and at 2 there is none,
  // as the day's raid has been had. The next days show the border: level 43 gets 6001, level 44
  // gets 6002, and so does level 60.
  for (const auto& [hours, level, raid] :
       {Case{0, 10, 6001}, {2, 10, 0}, {24, 43, 6001}, {48, 44, 6002}, {72, 60, 6002}}) {
    SetClock(noon + std::chrono::hours(hours));
    Hero().totalExp = practice::ExpOfLevel(level);
    const auto raids =
        Ask<Receive_GuildRaidInfo>(Request_GuildRaidInfo(CM_GUILD_RAID_INFO), SM_GUILD_RAID_INFO);
    EXPECT_EQ(raids.guildRaidID, raid) << hours;
  }
}

TEST_F(GuildOverTheWire, BotsLetAPlayerLeadWhoHasGivenMore) {
  practice::Guild& guild = First("A");
  Ask(To<Request_Guild_Member_Regist>(CM_GUILD_MEMBER_REGIST, guild), SM_GUILD_MEMBER_REGIST_A);
  // The first wait lets the server handle what was just sent or changed on the old day, the second
  // one lets it notice the new day.
  const auto passDay = [this] {
    Wait(1);
    server.world.daysAhead += std::chrono::days(1);
    Wait(1);
  };
  passDay();
  // He has just joined and given nothing, so the change of day leaves a bot in the lead.
  EXPECT_FALSE(guild.Leader().player->hasClient);
  Hero().purse.Add(WealthType::guild_Contribution, 100'000);
  practice::ClaimForBots(server.world, guild.world);
  // Makes sure that there is a bid at all. Otherwise the check for 0 below would prove nothing.
  ASSERT_GT(practice::ClaimOf(guild).bid, 0);
  passDay();
  EXPECT_EQ(guild.Leader().player, Client().player);
  EXPECT_EQ(practice::ClaimOf(guild).bid, 0) << "the bots' bid has cost nothing";

  // He hands the lead to a bot. He has still given the most, but the next day must not bring the
  // lead back to him.
  player.world.Send(Of<Request_Guild_Authority>(CM_GUILD_AUTHORITY, practice::SubLeadersOf(guild).front()));
  passDay();
  EXPECT_FALSE(guild.Leader().player->hasClient) << "he doesn't want to lead";
}

TEST_F(GuildOverTheWire, AdmitsAllWhoWaitWhenItOpens) {
  Found();
  // The guild is of type "M" here, so the seeker waits as an applicant.
  practice::RunDebugCommand(server.world, "guild-seeker");
  ASSERT_THAT(Own().applicants, SizeIs(1));
  Request_Guild_Info_Modify opening(CM_GUILD_INFO_MODIFY);
  opening.m_ModifyInfo = {1, "A", "", ""};
  player.world.Send(opening);
  player.world.Await(SM_GUILD_INFO_MODIFY);
  // Changing the type to "A" moves him from the applicants to the members, who are then two with
  // the founder.
  EXPECT_THAT(Own().applicants, IsEmpty());
  EXPECT_THAT(Own().members, SizeIs(2));
}

TEST_F(GuildOverTheWire, TheFoundersAttendanceIsRewardedForThoseWhoJoinLater) {
  Found("A");
  // His single attendance, made while he is alone in the guild.
  Ask(Request_Guild_Member_Attendance(CM_GUILD_MEMBER_ATTENDANCE), SM_GUILD_MEMBER_ATTENDANCE);
  // Counts the letters with the text index 26, which the guild's rewards carry.
  const auto gifts = [this] {
    const auto mail =
        Ask<Receive_Post_List>(About(CM_POST_LIST, &Request_Post_List::nPostType, 1), SM_POST_LIST);
    return std::ranges::count(mail.listPost, 26, &CSPACKET_POST_INFO::nPostTextIdx);
  };
  const auto first = gifts();
  while (Own().members.size() < 8) practice::RunDebugCommand(server.world, "guild-seeker");
  const auto all = gifts();
  // The loop has brought seven more members, and their attendance raises the guild's total, so he
  // gets further letters without attending again.
  EXPECT_GT(all, first);
  Wait(5);
  // The rewards stay as they are while time passes, so none is sent twice.
  EXPECT_EQ(gifts(), all);
}
