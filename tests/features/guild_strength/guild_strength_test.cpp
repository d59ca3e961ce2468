/*
 * Tests the window in which a guild feeds, levels and recruits its war units, with requests going
 * to the practice server. The fixture founds a guild with 5000 gold and waits until the client
 * knows that the player leads it. The tests then prepare units directly in the server's guild,
 * open the window and tap through it. They compare the server's records with the labels and with
 * the client's own guild data, also when an answer is refused, lost or cut off with the
 * connection.
 */
#include "engine/widgets/progress_bar.h"
#include "engine/widgets/tap_target.h"
#include "features/guild/ui_guild_manager.h"
#include "features/guild_strength/ui_guild_strength_management_manager.h"
#include "kit/look.h"
#include "kit/reconnect.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "net/send_request.h"
#include "player/records/guild_records.h"
#include "player/social/guild_data.h"
#include "practice/guilds/guilds.h"
#include "ui/hub/open_windows.h"

namespace {

using enum GuildStrengthType;
using Strength = UI_GuildStrengthManagementManager;

constexpr std::int32_t soldier = 20201091, soldierToWin = 20201093, general = 20202094;

// The veteran leads a guild with gold.
class GuildStrength : public TownGame {
 public:
  // The base's SetUp may fail fatally, which would only end that function, so the failure is
  // checked before its client is used.
  void SetUp() override {
    ASSERT_NO_FATAL_FAILURE(TownGame::SetUp());
    guild = practice::FoundGuild(server.world, "Larkspur", Client().player);
    practice::AddToGuild(server.world, *guild, WealthType::guild_gold, 5000);
    // The client asks for the guild once more, so that it learns of the founding and the gold.
    AskForGuild();
    ASSERT_TRUE(InTime([] { return GuildData::IsGuildLeader(); }));
  }
  static void AskForGuild() { SendRequest(Request_Guild_Info(WorldMap_CM_Protocol::CM_GUILD_INFO)); }
  static void Open(GuildStrengthType type, std::int32_t unit = 0) {
    OpenGuildStrength(type, unit);
    ASSERT_TRUE(InTime([] { return Strength::instance != nullptr; }));
    Frame(3);
  }
  // Gives the server's own record, so writing to it changes what the server knows but not what the
  // client has been told. Set it before the window is opened or the client asks again. The id must
  // belong to one of the guild's units, since the result of the search is dereferenced unchecked.
  CSPACKET_Guild_War_Unit& Unit(std::int32_t id) {
    return *std::ranges::find(guild->units, static_cast<std::uint32_t>(id),
                              &CSPACKET_Guild_War_Unit::warUnitId);
  }

  std::shared_ptr<practice::Guild> guild;
};

} // namespace

TEST_F(GuildStrength, AFedSoldierGainsALevelForTheGuildsGold) {
  Open(Soldier);
  ExpectGoodLooks("GuildStrengthManagementKW(Clone)");
  Tap("Info/ButtonReinforce");
  Tap("Injection/Frame/SupportButton"); // nothing chosen yet
  ExpectGoodLooks("Injection");
  // At three quarters of 10 units the slider stands at 7.5, which counts as 7.
  FindShown("Injection/Frame/SupportBar/Slider")->Get<Slider>()->SetValue(0.75f);
  EXPECT_EQ(TextAt("Injection/Frame/SupportBar/LB_Count"), "7");
  // Three presses lead from 7 to 10; the other nine must not go beyond it.
  for (int i = 0; i < 12; ++i) Tap("Injection/Frame/SupportBar/Btn_Plus"); // 10 units of material are enough
  Tap("Injection/Frame/SupportButton");
  ASSERT_TRUE(InTime([this] { return Unit(soldier).warUnitExp == 10; }));
  // The day's limit is 60, of which 10 are used.
  EXPECT_EQ(TextAt("Injection/Frame/LabelLimitSupportCount"), "You can still add 50 today.");
  Back();

  // With its 10 units of experience the soldier is ready, so the same button now opens the
  // level-up instead of the feeding.
  Tap("Info/ButtonReinforce");
  ExpectGoodLooks("Reinforce");
  Tap("Reinforce/Frame/ButtonOk");
  EXPECT_TRUE(InTime([] { return !IsShown("Reinforce/Frame"); }));
  EXPECT_EQ(Unit(soldier).warUnitLevel, 2u);
  // The level cost 2000 of the 5000 gold.
  EXPECT_EQ(guild->gold, 3000u);
  EXPECT_EQ(TextAt("Info/LabelLvName"), "LV.02 Spearman");
  Back();
  EXPECT_FALSE(Strength::instance);
}

TEST_F(GuildStrength, ARefusalChangesNothingAndAnAnswerCountsWithoutTheWindow) {
  // Written before the window opens, so that its first tap already leads to the level-up.
  Unit(soldier).warUnitExp = 10;
  server.world.Misbehave({practice::Fault::Kind::denied, "CM_GUILD_LEVEL_UP_UNIT"});
  Open(Soldier);
  Tap("Info/ButtonReinforce");
  Tap("Reinforce/Frame/ButtonOk");
  Frame(5);
  EXPECT_TRUE(IsShown("Reinforce/Frame"));
  EXPECT_EQ(guild->gold, 5000u);

  // The refusal held for one request only, so this one is accepted. The windows close before its
  // answer comes, and the client's own list of units must still take in the new level.
  Tap("Reinforce/Frame/ButtonOk");
  AllClose();
  const auto& units = GuildData::GetGuildTowerInfoDataContainer()->guildWarUnitList;
  const auto known = std::ranges::find(units, soldier, &RES_GuildWarUnitEntity::warUnitId);
  EXPECT_TRUE(InTime([&] { return known->warUnitLevel == 2; }));
  EXPECT_FALSE(Strength::instance);
}

TEST_F(GuildStrength, KnowsWhatBecameOfALostAnswer) {
  Open(Soldier);
  // No experience was prepared here, so the button leads to feeding.
  Tap("Info/ButtonReinforce");
  Tap("Injection/Frame/SupportBar/Btn_Plus");
  // The server takes the one unit, and only its answer is lost. The label must reach 60 - 1 = 59
  // without another tap, which the client can know only by finding out what happened.
  server.world.Misbehave({practice::Fault::Kind::missing, "SM_GUILD_INJECTION_UNIT"});
  Tap("Injection/Frame/SupportButton");
  EXPECT_TRUE(Within(
      60, [] { return TextAt("Injection/Frame/LabelLimitSupportCount") == "You can still add 59 today."; },
      0.5));
}

TEST_F(GuildStrength, ATargetOfTheLobbyIsWon) {
  // With 5 units of experience this soldier can be recruited, and the button says so. Once he is
  // won, the same button offers feeding.
  Unit(soldierToWin).warUnitExp = 5;
  Open(Soldier, soldierToWin);
  EXPECT_EQ(TextAt("Info/ButtonReinforce"), "Recruit");
  Tap("Info/ButtonReinforce");
  EXPECT_TRUE(InTime([this] { return Unit(soldierToWin).warUnitLevel == 1; }));
  Frame(3);
  EXPECT_EQ(TextAt("Info/ButtonReinforce"), "Add material");
}

TEST_F(GuildStrength, ShowsWhomItHasWonThoughTheAnswerIsLost) {
  Unit(soldierToWin).warUnitExp = 5;
  Open(Soldier, soldierToWin);
  server.world.Misbehave({practice::Fault::Kind::missing, "SM_GUILD_UNLOCK_UNIT"});
  Tap("Info/ButtonReinforce");
  // The server has recruited him although its answer never came, so the label has to change
  // without a second tap.
  EXPECT_TRUE(Within(60, [] { return TextAt("Info/ButtonReinforce") == "Add material"; }, 0.5));
}

TEST_F(GuildStrength, ShowsWhomItHasWonWhenTheConnectionWasLost) {
  Unit(soldierToWin).warUnitExp = 5;
  Open(Soldier, soldierToWin);
  // Here the connection goes with the answer. What the window knew is of no use then, so it is
  // opened anew after the reconnect.
  server.world.Misbehave({practice::Fault::Kind::dropped, "SM_GUILD_UNLOCK_UNIT"});
  Tap("Info/ButtonReinforce");
  ASSERT_NO_FATAL_FAILURE(Reconnect());
  Wait(8); // until he is back in the town
  Open(Soldier, soldierToWin);
  EXPECT_TRUE(InTime([] { return TextAt("Info/ButtonReinforce") == "Add material"; }));
}

TEST_F(GuildStrength, ALongTouchOfALeaderChoosesWhatTheGuildDevelops) {
  Open(General);
  // The second argument marks a long touch. The first one makes the general the guild's target,
  // the second takes that back.
  Strength::instance->ClickedScrollItem(general, true);
  EXPECT_TRUE(InTime([] { return GuildData::GetTargetID(General) == general; }));
  Strength::instance->ClickedScrollItem(general, true);
  EXPECT_TRUE(InTime([] { return GuildData::GetTargetID(General) != general; }));

  // The rank is lowered on the server only; the client keeps its authority until it has asked for
  // the guild again.
  guild->members.front().grade = practice::GuildGrade::Member;
  AskForGuild();
  ASSERT_TRUE(InTime([] { return !GuildData::HasAuthority(); }));
  Strength::instance->ClickedScrollItem(general, true); // now this is a normal touch, which undoes the choice
  EXPECT_EQ(TextAt("Info/LabelDesc"), "Choose a general.");
  EXPECT_NE(GuildData::GetTargetID(General), general);
}

TEST_F(GuildStrength, TheBackKeyClosesItBeforeTheGuildsWindowBelow) {
  UI_GuildManager::instance->Open();
  Frame(8);
  Tap("PanelGuild/Strength/SoldierButton");
  ASSERT_TRUE(InTime([] { return Strength::instance != nullptr; }));
  Frame(3);
  // This opens a panel inside the window, so there are three layers: the first press of the back
  // key closes the panel, the second the window, and the guild's window stays open.
  Tap("Info/ButtonReinforce");
  EXPECT_TRUE(IsShown("Injection/Frame"));
  Back();
  EXPECT_FALSE(IsShown("Injection/Frame"));
  Back();
  EXPECT_FALSE(Strength::instance);
  EXPECT_TRUE(UI_GuildManager::instance->isOpen);
}
