/*
 * Checks the panel at the side of the field: its tabs, its folding, and the parts that replace
 * them in battles, dungeons and raids. Some tests travel on the practice server or add a companion
 * there, while others hand a server message straight to the client with Handle. The panel slides
 * and its alarms run for a while, so tests wait before they look.
 */
#include "core/settings/game_option.h"
#include "features/party/ui_party_mmo.h"
#include "kit/field_game.h"
#include "kit/look.h"
#include "kit/window_game.h"
#include "player/account/auto_party.h"
#include "player/records_of.h"
#include "practice/field/damage.h"
#include "practice/field/monsters.h"
#include "practice/world/bots/companions.h"
#include "practice/world/party/party.h"
#include "protocol/field/travel.h"
#include "tables/local_text.h"
#include "ui/hub/alarm_message_manager.h"

namespace {

class PartyPanel : public FieldGame {
 protected:
  static UI_Party_mmo& Panel() { return *UI_Party_mmo::instance; }
};

TEST_F(PartyPanel, EachTabShowsItsOwnContents) {
  EXPECT_EQ(Panel().eTapCurrent, TAB_TYPE::QUEST);
  EXPECT_FALSE(IsShown("btn_rank"));
  const struct {
    const char* button;
    const char* contents;
  } tabs[] = {{"btn_party", "Party_Info"}, {"btn_scanResult", "scanResult_Info"}};
  for (const auto& tab : tabs) {
    Tap(tab.button);
    Wait(0.5);
    EXPECT_TRUE(IsShown(tab.contents));
    ExpectGoodLooks();
  }
  // Opening the second tab must have hidden the first one's contents.
  EXPECT_FALSE(IsShown("Party_Info"));
  UI_Party_mmo::ShowQuests();
  EXPECT_FALSE(IsShown("scanResult_Info"));

  Tap("Party/Button");
  Wait(0.5);
  // Folded, the frame lies more than 300 to the left; the second tap must bring it back to exactly
  // 0, without drift.
  EXPECT_LT(Panel().Object().Find("Frame")->LocalPosition().x, -300);
  Tap("Party/Button");
  Wait(0.5);
  EXPECT_EQ(Panel().Object().Find("Frame")->LocalPosition().x, 0);
}

TEST_F(PartyPanel, AFreeBattleHasItsRanksInThePlaceOfQuests) {
  ASSERT_TRUE(TravelTo(100002, {100, 100}));
  EXPECT_FALSE(IsShown("btn_quest"));
  // Without a quest tab the panel must start on the ranks, or it would show contents that have no
  // button.
  EXPECT_EQ(Panel().eTapCurrent, TAB_TYPE::RANK);
  Tap("btn_scanResult");
  Wait(0.3);
  Tap("btn_scanSetting");
  Frame(2);
  ExpectGoodLooks();
  for (int row = 0; row < 5; ++row) {
    Tap(fmt::format("Checklist/{}/Btn_Check", row));
    Frame(2);
    // Each row starts checked, so one tap takes its mark away.
    EXPECT_FALSE(IsShown(fmt::format("Checklist/{}/Btn_Check/img_CostumeChecker", row)));
  }
}

TEST_F(PartyPanel, WhatACompanionSlaysCountsForThePlayer) {
  const auto companion = Stranger("Ida", {101, 100}, practice::GrownHero);
  companion->hasClient = false;
  practice::SetHome(server.world, *companion);
  ASSERT_TRUE(practice::JoinParty(server.world, Client().player, companion));
  practice::Zone zone(server.world, *Client().place);
  const auto monsters = MonstersIn(zone, {{100, 100}, {0, 1}, 100});
  ASSERT_FALSE(monsters.empty());
  const std::int64_t before = Client().player->Leader().totalExp;
  // The blow is far above what a monster endures and skips defence, so it slays at once. It is
  // credited to the companion, so the player's experience can rise only by way of the party.
  ApplyDamage(zone, monsters[0]->objectId,
              {.attackerId = companion->location.objectId, .damage = 1e6f, .ignoresDefence = true});
  Wait(1);
  EXPECT_GT(Client().player->Leader().totalExp, before);
}

TEST_F(PartyPanel, ADungeonListsWhoIsThereAndWaitsForAll) {
  const auto companion = Stranger("Ida", {101, 100}, practice::GrownHero);
  companion->hasClient = false;
  practice::SetHome(server.world, *companion);
  ASSERT_TRUE(practice::JoinParty(server.world, Client().player, companion));
  ASSERT_TRUE(TravelTo(3001, practice::StartOf(3001)));
  ASSERT_TRUE(InTime([] { return IsShown("Party_Dungeon/0"); }));
  EXPECT_EQ(TextAt("Party_Dungeon/0/Name"), "Ida");
  // In a dungeon the list of members takes the place of the tabs.
  EXPECT_FALSE(IsShown("Tab_Button"));
  // The alarm goes when everyone has arrived; the looks are checked after that.
  ASSERT_TRUE(InTime([] { return !IsShown("PartyAlarm/Info"); }));
  ExpectGoodLooks();
}

TEST_F(PartyPanel, ARaidShowsItselfUntilItsMoveIsOver) {
  ASSERT_TRUE(TravelTo(hill, {100, 100}));
  // The question is handled directly, so no raid has to be started on the server.
  Receive_PortalWarp_PartyMove_Ask ask(WorldMap_SM_Protocol::SM_PORTAL_PARTYMOVE_ASK);
  ask.objectID = Hero()->objectID;
  ask.portalID = 107;
  Handle(ask);
  ASSERT_TRUE(InTime([] { return IsShown("PartyMove/Raid"); }));
  EXPECT_EQ(TextAt("Raid/lb_dungeon_name"), Text("IDS_Raid_Name"));
  EXPECT_EQ(TextAt("Raid/lb_alarm_desc"), Text("IDS_Raid_noti_boss_alarm_desc"));
  ExpectGoodLooks();
  Receive_PortalWarp_PartyMove_Timeout end(WorldMap_SM_Protocol::SM_PORTAL_PARTYMOVE_TIMEOUT);
  Handle(end);
  EXPECT_FALSE(IsShown("PartyMove"));
  // A leftover alarm in the queue would show the raid again after its end.
  EXPECT_FALSE(AlarmMessageManager::instance().Priority_Peek());
}

TEST_F(PartyPanel, LooksForAPartyByItselfOnceInARun) {
  GameOption::instance->isAutoParty = true;
  // Forgets any automatic search of this run, so the first round below really is the first.
  ThisAccount().Of<AutoParty>() = {};
  // An open invitation, which the change of scene must take off the screen.
  Panel().MemberToJoinHost("Bori", 7);
  EXPECT_TRUE(IsShown("JoinParty/Member"));
  // The scene changes twice: the first time a search starts by itself, the second time it must
  // not.
  for (const bool isFirst : {true, false}) {
    UI_Party_mmo::LeaveScene();
    ThisHero().Of<Party>().BeginScene();
    Panel().Enable_SceneChange();
    EXPECT_FALSE(IsShown("JoinParty/Member"));
    // The search starts with a delay, so a shorter wait would prove nothing in the second round.
    Wait(3.2);
    EXPECT_EQ(ThisHero().Of<Party>().IsSearching(), isFirst);
    EndAutomaticSearch(); // the player has switched it off
    EXPECT_FALSE(ThisHero().Of<Party>().IsSearching());
  }
}

} // namespace
