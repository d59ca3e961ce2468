/*
 * Tests the two directions of experience: levels that are gained, with their popup, and experience
 * that is lost by dying and won back. Experience is given and damage is dealt directly on the
 * practice server, and the tests then wait until the client shows the result. The server keeps the
 * hero's total, while the client's LostExp record holds the lost amount and the prices of its
 * return. While a loss is open, the two together must give the total from before the death.
 */
#include "app/developer/look_check.h"
#include "gear/bag/ui_char_management.h"
#include "kit/field_game.h"
#include "kit/look.h"
#include "kit/window_game.h"
#include "player/account/lost_exp.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "practice/field/damage.h"
#include "practice/field/lost_exp.h"
#include "practice/world/hero/hero_load.h"
#include "protocol/hero/hero_load.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/character_tables.h"

namespace {

constexpr std::string_view levelUp = "UI_Popup_LevelUp_Simple/Group_FX/Group_LvUp/Frame/Label_Level",
                           lostPart = "Panel_EXP/Frame/LostExp", popup = "UI_PopupRestoreExp(Clone)";

class Growth : public FieldGame {
 public:
  practice::Hero& ServersHero() { return Client().player->Leader(); }
  // Kills the hero with damage far above any health and waits until the client knows of a loss. It
  // needs a hero who has something to lose, because otherwise the wait fails.
  void Die() {
    practice::Zone zone = Zone();
    practice::ApplyDamage(zone, Client().player->location.objectId, {.damage = 1e9f, .ignoresDefence = true});
    ASSERT_TRUE(InTime([] { return ThisHero().Of<LostExp>().Amount() > 0; }));
  }
  void Rise() {
    const int next = ServersHero().Level() + 1;
    // Gives just what is missing to the next level. If that level starts at 1000 and the hero has
    // 940, he gets 60.
    practice::GiveExp(server.world, Client(), practice::ExpOfLevel(next) - ServersHero().totalExp);
    ASSERT_TRUE(InTime([next] { return TextAt(levelUp) == std::to_string(next); }));
  }
  // Puts the hero some way into his level, so that the death that follows has experience to take.
  void GainPart() { practice::GiveExp(server.world, Client(), 500); }
};

} // namespace

TEST_F(Growth, ANewLevelTellsWhatItBringsAndLetsThePlayerGoOn) {
  ASSERT_NO_FATAL_FAILURE(Rise());
  // The first popup is left alone to show that it closes without a tap. The second one is closed
  // by hand.
  EXPECT_TRUE(InTime([] { return !IsShown("UI_Popup_LevelUp_Simple"); })); // closes automatically
  ASSERT_NO_FATAL_FAILURE(Rise());
  Tap("UI_Popup_LevelUp_Simple/SpriteBG"); // too early, so the popup ignores the tap
  // The popup accepts a tap only after a short while, so the same tap is repeated after this wait.
  Wait(0.6);
  ExpectGoodLooks("UI_Popup_LevelUp_Simple");
  EXPECT_TRUE(IsShown("UI_Popup_LevelUp_Simple/Group_Point/Status"));
  Tap("UI_Popup_LevelUp_Simple/SpriteBG");
  EXPECT_TRUE(InTime([] { return !IsShown("UI_Popup_LevelUp_Simple"); }));
  EXPECT_TRUE(InTime([] { return !IsShown("UI_ControllInputLimitation"); }));
}

TEST_F(Growth, EachOfSeveralLevelsTellsWhatItHasBrought) {
  const int level = ServersHero().Level();
  // Both levels are given without waiting for a popup in between, so the second must not replace
  // the first. The total is read anew in each turn, which keeps the second gift from being too
  // large.
  for (const int next : {level + 1, level + 2})
    practice::GiveExp(server.world, Client(), practice::ExpOfLevel(next) - ServersHero().totalExp);
  for (const int next : {level + 1, level + 2}) {
    ASSERT_TRUE(InTime([next] { return TextAt(levelUp) == std::to_string(next); }));
    EXPECT_EQ(TextAt("Group_Point/Status/lbl_point_status"), "+5");
  }
}

TEST_F(Growth, AnOpenBagFollowsLevelAndExperience) {
  UI_CharManagement::Open();
  Frame(3);
  const int next = ServersHero().Level() + 1;
  // Goes 100 beyond the start of the next level, so the bag must show 100 as the progress within
  // it.
  practice::GiveExp(server.world, Client(), practice::ExpOfLevel(next) + 100 - ServersHero().totalExp);
  EXPECT_TRUE(InTime([next] { return TextAt("Head/LB_Level") == fmt::format("{}.", next); }));
  EXPECT_TRUE(TextAt("Group_MiniStat/LB_Exp").starts_with("100/"));
}

// The lost experience survives a change of scene. It is restored exactly, and only once.
TEST_F(Growth, WhatDyingCostsCanBeWonBackUntilMidnight) {
  GainPart();
  Frame(5);
  const std::uint64_t before = ServersHero().totalExp;
  ASSERT_NO_FATAL_FAILURE(Die());
  const std::int64_t lost = ThisHero().Of<LostExp>().Amount();
  // The server has already taken the loss from its total, and the client's amount must fill the
  // gap exactly.
  EXPECT_EQ(ServersHero().totalExp + static_cast<std::uint64_t>(lost), before);
  // The loss must still be offered after the hero has left the scene where he died.
  ASSERT_TRUE(TravelTo(shore, {100, 100}));
  TapWhenShown("DeadGuide(Clone)/Frame/ButtonClose");
  EXPECT_TRUE(InTime([] { return IsShown(lostPart); }));
  Wait(5);
  EXPECT_FALSE(FindText("IDS_Quest_Walk_Stopped")) << "he has no quest to tap";
  Tap("LostExp/btn_Restore");
  Frame(2);
  ExpectGoodLooks(popup);
  // Closing the popup must restore nothing and leave the button usable, so the next tap opens it
  // again.
  Tap("SpriteFrame/btn_Close");
  Frame(2);
  EXPECT_FALSE(IsShown(popup));
  Tap("LostExp/btn_Restore");
  Frame(2);
  Tap("SpriteFrame/btn_Gold");
  EXPECT_TRUE(InTime([] { return !IsShown(popup) && !IsShown(lostPart); }));
  EXPECT_EQ(ServersHero().totalExp, before);
  EXPECT_EQ(UserInfo::instance().GetCurrentCharacterStatus().TotalExp, static_cast<std::int64_t>(before));
}

// Each way restores what it promises: a part for free, a part for an item, and the rest for crystals.
TEST_F(Growth, EachWayBackGivesExactlyWhatItTells) {
  const int level = ServersHero().Level();
  // Half of the level's experience gives the hero enough to lose for three ways of restoring it.
  const std::uint64_t need = practice::ExpOfLevel(level + 1) - practice::ExpOfLevel(level);
  practice::GiveExp(server.world, Client(), need / 2);
  Frame(5);
  const std::uint64_t before = ServersHero().totalExp;
  ASSERT_NO_FATAL_FAILURE(Die());
  ASSERT_TRUE(TravelTo(shore, {100, 100}));
  TapWhenShown("DeadGuide(Clone)/Frame/ButtonClose");
  ASSERT_TRUE(InTime([] { return IsShown(lostPart); }));
  // The order matters: the last way restores all that is left, so the two partial ways have to
  // come before it.
  for (const std::string_view way : {"btn_Free", "btn_Item", "btn_Greenruby"}) {
    SCOPED_TRACE(way);
    const std::int64_t lost = ThisHero().Of<LostExp>().Amount();
    // Amount and prices are read again for each way, because the one before has changed what is
    // still lost.
    const RestorePrices prices = ThisHero().Of<LostExp>().Prices();
    const std::int64_t back = way == "btn_Free" ? prices.freeExp : way == "btn_Item" ? prices.itemExp : lost;
    ASSERT_GT(back, 0);
    Tap("LostExp/btn_Restore");
    Frame(2);
    Tap(fmt::format("SpriteFrame/{}", way));
    EXPECT_TRUE(InTime([=] { return !IsShown(popup) && ThisHero().Of<LostExp>().Amount() == lost - back; }));
    // What was restored and what is still lost always add up to the old total. From 1000 with 100
    // lost, a way that returns 30 leaves 930 on the server and 70 lost.
    EXPECT_EQ(ServersHero().totalExp + static_cast<std::uint64_t>(lost - back), before);
  }
  EXPECT_EQ(ServersHero().totalExp, before);
  EXPECT_FALSE(IsShown(lostPart));
}

TEST_F(Growth, ALossIsThatOfOneHeroAndEndsWithTheDay) {
  GainPart();
  Frame(5);
  ASSERT_NO_FATAL_FAILURE(Die());
  // A price must exist first, or the zero after midnight would prove nothing.
  EXPECT_GT(practice::PriceOfLostExp(server.world, ServersHero()).count, 0);
  Receive_Lobby_HeroDetailInfo another(WorldMap_SM_Protocol::LOBBY_SM_HERO_LOADINFO);
  another.heroInfo.character = 10102001;
  // Loading another hero on the client must clear the loss shown there. The server's hero isn't
  // touched, so his price can still be checked below.
  UserInfo::instance().SetPacketData(another);
  EXPECT_EQ(ThisHero().Of<LostExp>().Amount(), 0);
  server.world.daysAhead = std::chrono::days(1);
  EXPECT_EQ(practice::PriceOfLostExp(server.world, ServersHero()).count, 0);
}

TEST_F(Growth, AHeroOfTheHighestLevelLosesNothing) {
  const int highest = ServersHero().Class().limiteLevel;
  practice::GiveExp(server.world, Client(), practice::ExpOfLevel(highest + 1));
  const std::uint64_t before = ServersHero().totalExp;
  practice::Zone zone = Zone();
  // Die can't be used here, since it waits for a loss that this hero never has. The death screen
  // is awaited instead.
  practice::ApplyDamage(zone, Client().player->location.objectId, {.damage = 1e9f, .ignoresDefence = true});
  ASSERT_TRUE(InTime([] { return IsShown("Death"); }));
  EXPECT_EQ(ServersHero().totalExp, before);
  EXPECT_EQ(practice::PriceOfLostExp(server.world, ServersHero()).count, 0);
  EXPECT_EQ(TextAt("Panel_EXP/Frame/ProgressBar/percent"), "Experience 360,000 / 360,000");
}
