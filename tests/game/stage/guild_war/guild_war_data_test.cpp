/*
 * Builds a war between two small guilds and checks how the guild war data counts it, refuses
 * broken records and edits the defence. The fixture fills in the player's own guild first and then
 * both camps. A test may alter the war through Ours and Theirs before Begin loads it. After that,
 * the tests work through the static functions of the data, which share one loaded war.
 */
#include "kit/window_game.h"
#include "player/records/guild_war_records.h"
#include "player/social/guild_data.h"
#include "protocol/guild/guild_info.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/guild_war/ui_guild_war_data.h"

namespace {

using enum GuildStrengthType;
using Data = UI_GuildWarData;
using Side = RES_GuildWarBattleInfoDataContainer;

RES_GuildMemberSummaryEntity Member(std::string name, int power) {
  RES_GuildMemberSummaryEntity member;
  member.nickName = std::move(name);
  member.battlePower = power;
  return member;
}

// Entries are appended in the order of the calls, and some tests pick them by index.
void Place(Side& side, GuildStrengthType kind, int id, int slot) {
  auto& place = side.guildWarSettingList.emplace_back();
  place.type = static_cast<std::int16_t>(kind);
  place.id = id;
  place.slot = static_cast<std::int16_t>(slot);
}

// A defence with tower 21 and soldier 31 in all places. The generals 11 to 14 have rising levels, but no
// places.
Side Camp(std::string name, std::vector<RES_GuildMemberSummaryEntity> members) {
  Side side;
  side.guildInfoSummaryEntity.name = std::move(name);
  side.guildMemberSummaryList = std::move(members);
  side.maxBattleCnt = 2;
  const auto add = [&side](GuildStrengthType kind, int id, int level) {
    auto& unit = side.guildWarUnitList.emplace_back();
    unit.warUnitType = static_cast<std::int16_t>(kind);
    unit.warUnitId = id;
    unit.warUnitLevel = level;
  };
  add(Tower, 21, 1);
  add(Tower, 22, 4);
  add(Soldier, 31, 1);
  // The level follows from the number: general 11 has level 1 and general 14 has level 4.
  for (int id = 11; id <= 14; ++id) add(General, id, id - 10);
  // Towers and soldiers alternate, which makes twelve entries: index 0 is the tower of slot 1,
  // index 1 its soldier, and the last one the soldier of slot 6.
  for (int slot = 1; slot <= 6; ++slot) {
    Place(side, Tower, 21, slot);
    Place(side, Soldier, 31, slot);
  }
  return side;
}

class GuildWarData : public WindowGame {
 public:
  GuildWarData() {
    Receive_Guild_Info guild(WorldMap_SM_Protocol::SM_GUILD_INFO);
    guild.m_GuildInfo.guildIdx = 1;
    guild.m_MyInfo.userIdx = 7;
    GuildData::SetData(guild);
    war.guildWarState = GuildWarState::BATTLE;
    war.guildWarBattleInfoDataContainer =
        Camp("Ours", {Member("Ann", 700), Member("Bob", 900), Member("Cid", 700)});
    // The same number as in m_MyInfo, which makes Bob the player.
    war.guildWarBattleInfoDataContainer.guildMemberSummaryList[1].userIdx = 7;
    war.opponetGuildWarBattleInfoDataContainer = Camp("Theirs", {Member("Xan", 100), Member("Yew", 200)});
  }
  Side& Ours() { return war.guildWarBattleInfoDataContainer; }
  Side& Theirs() { return war.opponetGuildWarBattleInfoDataContainer; }
  // Returns false if the records are refused.
  bool Begin() { return Data::Initialize(war, true); }

  RES_GuildWarParticipationInfoDataContainer war;
};

TEST_F(GuildWarData, CountsStarsAndAttacksOfBothSides) {
  auto& ann = Ours().guildMemberSummaryList[0];
  ann.attack1Nick = ann.attack2Nick = "Xan";
  ann.attack1Star = 1;
  ann.attack2Star = 2;
  Theirs().guildMemberSummaryList[0].attack2Nick = "Ann"; // a second attack doesn't count without a first one
  ASSERT_TRUE(Begin());
  std::vector<std::pair<std::string, int>> ranks;
  // Members come weakest first, while ranks count from 0 at the strongest. Bob with 900 has rank
  // 0, and Ann and Cid share rank 1 with 700 each.
  for (const auto& member : Data::GetGuildMembers()) ranks.emplace_back(member.nick_name, member.rank);
  EXPECT_EQ(ranks, (std::vector<std::pair<std::string, int>>{{"Ann", 1}, {"Cid", 1}, {"Bob", 0}}));
  // Both attacks hit Xan, so only the better one scores: 2 stars, not 1 + 2 = 3. Both still count
  // as attacks.
  EXPECT_EQ(Data::GetLoseScore("Xan"), 2);
  EXPECT_EQ(std::pair(Data::GetGuildTotalScore(), Data::GetGuildMaxScore()), std::pair(2, 6));
  EXPECT_EQ(std::pair(Data::GetGuildAttackCount(), Data::GetOppenentAttackCount()), std::pair(2ul, 0ul));

  Data::UpdateDuringBattle(true, "Bob");
  EXPECT_TRUE(Data::GetMember("Bob")->IsDuringBattle());
  Data::UpdateDuringBattle(false, "Bob");
  Data::UpdateUserScore("Yew", "Bob", 3, 7550);
  // Nobody in the guild has this name, so the report must change nothing. Otherwise the opponents
  // would have 6 stars from two attacks.
  Data::UpdateUserScore("Yew", "Stranger", 3, 7550);
  EXPECT_FALSE(Data::GetMember("Bob")->IsDuringBattle());
  EXPECT_EQ(std::pair(Data::GetOppenentTotalScore(), Data::GetOppenentAttackCount()), std::pair(3, 1ul));
}

TEST_F(GuildWarData, RefusesRecordsThatMakeNoWar) {
  ASSERT_TRUE(Begin());
  // Spoils the war, tries to load it and restores it, so that each case starts from whole records.
  // A refusal must also leave the opponents' name from the earlier loading in place.
  const auto refuses = [this](const auto& spoil) {
    const auto whole = war;
    spoil();
    const bool isRefused = !Begin();
    war = whole;
    return isRefused && Data::GetOppenentGuildName() == "Theirs";
  };
  EXPECT_TRUE(refuses([this] {
    // Takes away Cid and then Bob, which leaves the guild without the player.
    Ours().guildMemberSummaryList.pop_back();
    Ours().guildMemberSummaryList.pop_back();
  }));
  // A second Xan: names must be unique within a side, as members are looked up by them.
  EXPECT_TRUE(refuses([this] { Theirs().guildMemberSummaryList.push_back(Member("Xan", 1)); }));
  // Leaves slot 6 with a tower but no soldier.
  EXPECT_TRUE(refuses([this] { Theirs().guildWarSettingList.pop_back(); }));
  // The tower of slot 1 now names a unit that the side doesn't have.
  EXPECT_TRUE(refuses([this] { Ours().guildWarSettingList[0].id = 99; }));
  EXPECT_TRUE(refuses([this] { Ours().guildWarSettingList[1].slot = 99; }));
}

TEST_F(GuildWarData, PlacesADefenceAndForgetsWhatWasntSaved) {
  ASSERT_TRUE(Begin());
  // Camp gives no general a place, so the player has none either.
  EXPECT_EQ(Data::CheckSettingComplete(), Data::ResultToAllocate::MissingPlayer);
  Data::AutoAllocate();
  EXPECT_EQ(Data::CheckSettingComplete(), Data::ResultToAllocate::Success);
  EXPECT_EQ(Data::GetAllocatedTower()[6], 22); // the best tower
  std::set<int> generals;
  for (const auto& [place, id] : Data::GetAllocatedGeneral()) generals.insert(id);
  // The player is placed along with the two generals of the highest levels, 4 and 3.
  EXPECT_EQ(generals, (std::set<int>{Data::PlayerID, 14, 13}));

  // This also removes the soldier who belongs to the tower, as the later MissingSoldier shows.
  Data::RelieveMercenary(Tower, 4);
  Data::SetSelectedPreparedMercenary(Soldier, Data::GetMercenaryByID(Soldier, 31, false));
  Data::AllocateMercenary(Soldier, 401); // there is no tower at that place
  EXPECT_EQ(Data::CheckSettingComplete(), Data::ResultToAllocate::MissingTower);
  const auto tower = Data::GetMercenaryByID(Tower, 21, false);
  Data::SetSelectedPreparedMercenary(Tower, tower);
  Data::AllocateMercenary(Tower, 4);
  EXPECT_EQ(Data::CheckSettingComplete(), Data::ResultToAllocate::MissingSoldier);
  // The soldier chosen before the failed attempt is still selected, so he needn't be chosen again.
  Data::AllocateMercenary(Soldier, 401);
  EXPECT_EQ(Data::CheckSettingComplete(), Data::ResultToAllocate::Success);
  Data::SetSelectedPreparedMercenary(Tower, tower); // chooses the same tower a second time
  EXPECT_FALSE(Data::IsSelectedPareparedMercenary(Tower));

  // Returns to the defence that Begin loaded: tower 21 in slot 6 and no generals.
  Data::ResetAllocation();
  EXPECT_EQ(Data::GetAllocatedTower()[6], 21);
  EXPECT_TRUE(Data::GetAllocatedGeneral().empty());
}

} // namespace
