/*
 * Feeds GuildData with server messages built by hand and reads back what it has kept, without a
 * server or a window. Most tests first call EnterAs(), which sends the same small guild as seen by
 * one of its three members, and then pass one more message to SetData() to see what changes.
 * GuildData is reached through static functions, so its state isn't owned by a test object. Tests
 * that depend on table rows write them first and then call Load(), before any message that needs
 * them.
 */
#include "player/social/guild_data.h"

#include <gmock/gmock.h>

#include "kit/own_tables.h"
#include "player/social/guild_lobby_member.h"
#include "player/social/guild_strength_mercenary.h"
#include "protocol/guild/guild_info.h"
#include "protocol/guild/guild_membership.h"
#include "protocol/guild/guild_strength.h"
#include "protocol/wire/protocol_ids.h"

using enum WorldMap_SM_Protocol;
using testing::ElementsAre;

namespace {

// Guild() derives the nicknames from these numbers, so user 11 is Member11. Some tests name
// members by that text.
constexpr std::uint64_t leader = 10, subLeader = 11, plain = 12;

// A guild as one of its members sees it.
Receive_Guild_Info Guild(std::uint64_t player) {
  Receive_Guild_Info guild(SM_GUILD_INFO);
  guild.m_GuildInfo.guildIdx = 7;
  guild.m_GuildInfo.masterUserIdx = leader;
  // The ranks are told twice, here and by masterUserIdx for the guild, and by memberGrade for each
  // member. A rank counts when both agree.
  guild.m_listSubLeaders = {subLeader};
  for (const auto user : {leader, subLeader, plain}) {
    auto& member = guild.m_listMembers.emplace_back();
    member.userIdx = user;
    member.nickName = fmt::format("Member{}", user);
    member.memberGrade = user == leader ? 2 : user == subLeader ? 1 : 0;
    // The player's own entry is a copy, so a test can change it without touching the list of
    // members.
    if (user == player) guild.m_MyInfo = member;
  }
  return guild;
}

void EnterAs(std::uint64_t player) {
  GuildData::SetData(Guild(player));
}

class GuildDataTest : public OwnTables {};

} // namespace

TEST_F(GuildDataTest, ARankNeedsTheGuildsOwnWordForIt) {
  EXPECT_FALSE(GuildData::IsGuild());
  EnterAs(leader);
  EXPECT_TRUE(GuildData::IsGuildLeader());
  EnterAs(subLeader);
  EXPECT_TRUE(GuildData::IsGuildSubLeader());
  EnterAs(plain);
  EXPECT_TRUE(GuildData::IsGuildMember());
  EXPECT_FALSE(GuildData::HasAuthority());

  Receive_Guild_Info liar = Guild(plain);
  // The player claims the leader's grade, but masterUserIdx is still 10 while the player is 12, so
  // the claim must not count.
  liar.m_MyInfo.memberGrade = 2;
  GuildData::SetData(liar);
  EXPECT_FALSE(GuildData::IsGuildLeader());
}

TEST_F(GuildDataTest, AHandOverSwapsTheRanks) {
  EnterAs(leader);
  Receive_Guild_Authority change(SM_GUILD_AUTHORITY);
  // Grade 0 goes to user 10 and grade 2 to user 11. The message carries no names, so the master's
  // nickname has to be looked up among the members.
  change.m_listGuildAuth = {{leader, 0}, {subLeader, 2}};
  GuildData::SetData(change);
  EXPECT_TRUE(GuildData::IsGuildMember());
  EXPECT_FALSE(GuildData::IsGuildLeader());
  EXPECT_EQ(GuildData::GetGuildEntity().masterUserNickname, "Member11");
}

TEST_F(GuildDataTest, AnOpenFormTakesOverWhatOthersSaveUnlessItHasBeenChanged) {
  EnterAs(subLeader);
  // Fills the form from the guild as it is now; from here on, edits of the form can be told from
  // it.
  GuildData::CacheGuildInfo();
  Receive_Guild_Info_Modify saved(SM_GUILD_INFO_MODIFY);
  saved.m_ModifyInfo = {.markId = 2, .joinType = "A", .introduction = "", .notice = "At nine"};
  GuildData::SetData(saved);
  EXPECT_EQ(GuildData::Form().notice, "At nine");

  // Once the form has been edited, a later message may change the guild's notice but not the
  // form's.
  GuildData::Form().notice = "At ten, I say";
  saved.m_ModifyInfo.notice = "At eight";
  GuildData::SetData(saved);
  EXPECT_EQ(GuildData::Form().notice, "At ten, I say");
  EXPECT_EQ(GuildData::GetGuildEntity().notice, "At eight");
}

TEST_F(GuildDataTest, MembersComeAndGoOnce) {
  EnterAs(leader);
  Receive_Guild_Member_Approval_Info applicants(SM_GUILD_MEMBER_APPROVAL_INFO);
  applicants.m_listApprovalInfo.emplace_back().userIdx = 13;
  GuildData::SetData(applicants);
  Receive_Guild_Member_Approval approved(SM_GUILD_MEMBER_APPROVAL);
  approved.m_GuildMemberInfo.userIdx = 13;
  GuildData::SetData(approved);
  // The same approval a second time must not add the member again: three members and one newcomer
  // make four.
  GuildData::SetData(approved);
  EXPECT_TRUE(GuildData::GetApprovalList().empty());
  EXPECT_EQ(GuildData::GetMembers().size(), 4u);
  // The approval leaves guildIdx unset, so the 7 has to come from the player's own guild.
  EXPECT_EQ(GuildData::GetMembers().back()->guildIdx, 7);

  Receive_Guild_Member_Exile exiled(SM_GUILD_MEMBER_EXILE);
  exiled.m_nUserIdx = 13;
  GuildData::SetData(exiled);
  // Guild() never sets memberCnt, so GuildData must have worked out the 3 that remain from four.
  EXPECT_EQ(GuildData::GetGuildEntity().memberCnt, 3);
}

TEST_F(GuildDataTest, LeavingTakesItsEnemiesAndApplicantsAlong) {
  EnterAs(leader);
  GuildData::AddHostileGuild(3);
  GuildData::SetIsApproval(true);
  GuildData::Reset();
  EXPECT_FALSE(GuildData::IsGuild());
  EXPECT_FALSE(GuildData::IsHostileGuild(3));
  EXPECT_FALSE(GuildData::GetIsApproval());
}

TEST_F(GuildDataTest, ASearchTellsAllHostileGuilds) {
  GuildData::AddHostileGuild(4);
  Receive_Guild_Search search(SM_GUILD_SEARCH);
  // The list in a search answer replaces the former one instead of adding to it: 4 goes and 5
  // comes.
  search.hostileGuilds = {5};
  GuildData::SetData(search);
  EXPECT_FALSE(GuildData::IsHostileGuild(4));
  EXPECT_TRUE(GuildData::IsHostileGuild(5));
}

TEST_F(GuildDataTest, WhoGoesToWarIsChosenAmongThoseWhoWantTo) {
  // Limits the fighters to two, fewer than the three members, so that the automatic choice has to
  // leave one out.
  Publisher("System_Variable", "2600,Guild_Battle_User_Max,2\n");
  Load();
  EnterAs(leader);
  // Member12 hasn't asked to fight, so choosing him by hand has no effect.
  GuildData::SetEnterWar("Member12");
  EXPECT_TRUE(GuildData::GetEnterWarMembers().empty());
  GuildData::AutoSelectEnterWarMembers();
  // The automatic choice doesn't ask for the wish. It takes the first two in the order of the list
  // and stops at the limit.
  EXPECT_THAT(GuildData::GetEnterWarMembers(), ElementsAre(leader, subLeader));
  GuildData::SetEnterWar("Member11"); // this member doesn't want to fight, so he can only be removed
  // Sets the player's own wish, which must also show in his entry in the lobby, while the choice
  // of fighters stays as it was.
  GuildData::SetEntryWar(true);
  EXPECT_THAT(GuildData::GetEnterWarMembers(), ElementsAre(leader));
  EXPECT_TRUE(GuildData::GetMembersInGuildLobby().front().war_hope);
}

TEST_F(GuildDataTest, WhatItDevelopsStandsInAFixedOrder) {
  Common("BaseInfo_WarUnit", "7,merc\n9,mboss\n");
  // The last four columns hold the level, the gold, the material and its amount. The highest level
  // for unit 7 is therefore 2.
  Common("LevelUpExp_WarUnit", "7,,,,,,,,,,,0,0,50,0\n7,,,,,,,,,,,1,300,51,5\n7,,,,,,,,,,,2,400,52,6\n");
  Load();
  Receive_Guild_Tower_Info towers(SM_GUILD_TOWER_INFO);
  towers.m_GuildGrowTarget = {.growTargetMerc = 7, .growTargetMercBoss = 9, .growTargetTower = 0};
  // The general comes first in this message but the soldier must come first in the list. The third
  // entry has no unit, so two targets remain.
  towers.m_listGuildWarUnit = {{9, 1, 0, 1}, {7, 3, 2, 1}, {0, 2, 0, 1}};
  GuildData::SetData(towers);
  const auto& targets = GuildData::GetDelvelopmentTargetList();
  ASSERT_EQ(targets.size(), 2u);
  EXPECT_EQ(GuildData::GetTargetID(GuildStrengthType::General), 9);
  const GuildStrengthMercenary& soldier = targets.front();
  EXPECT_EQ(soldier.GetID(), 7);
  EXPECT_EQ(soldier.GetMaxLevel(), 2);
  // The gold of 400 stands in the row of level 2, but the material 51 below is from the row of
  // level 1.
  EXPECT_EQ(soldier.GetNecessaryGold(), 400);
  EXPECT_EQ(soldier.GetLevelUpRemainedMaterial(), 4);
  EXPECT_EQ(soldier.GetMaterialID(), 51);

  Receive_Guild_Setting_Unit chosen(SM_GUILD_SETTING_UNIT);
  chosen.m_GuildUnit = {.unitType = 3, .unitId = 8};
  GuildData::SetData(chosen);
  EXPECT_EQ(GuildData::GetTargetID(GuildStrengthType::Soldier), 0); // the guild doesn't have the soldier yet
}

TEST_F(GuildDataTest, ANewTargetIsKnownToWhoHasOnlyEnteredTheLobby) {
  Common("BaseInfo_WarUnit", "7,merc\n9,mboss\n");
  Load();
  // Stands in for entering the lobby: the targets are set directly, and no tower message has come
  // before the choice.
  GuildData::SetTargetMercenary({RES_GuildWarUnitEntity({7, 3, 2, 1}), RES_GuildWarUnitEntity({9, 1, 0, 1})});
  Receive_Guild_Setting_Unit chosen(SM_GUILD_SETTING_UNIT);
  chosen.m_GuildUnit = {.unitType = 3, .unitId = 7};
  GuildData::SetData(chosen);
  EXPECT_EQ(GuildData::GetTargetID(GuildStrengthType::Soldier), 7);
  GuildData::Reset();
  EXPECT_TRUE(GuildData::GetDelvelopmentTargetList().empty());
}

TEST_F(GuildDataTest, AnotherGuildOfTheHeroForgetsTheFormer) {
  EnterAs(leader);
  Receive_HeroGuildInfo own(SM_HERO_GUILD_INFO);
  // Key 8 differs from the 7 that EnterAs() set, so the members and the rank of the old guild must
  // go.
  own.sInfo = {.uGuildKey = 8, .wstrGuildName = "Owls", .nGuildMark = 2, .nGradeInGuild = 0};
  GuildData::SetData(own);
  EXPECT_EQ(GuildData::GuildName(), "Owls");
  EXPECT_FALSE(GuildData::IsGuildLeader());
  EXPECT_TRUE(GuildData::GetMembers().empty());
}
