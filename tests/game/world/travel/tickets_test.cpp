/*
 * Follows the ways in which a player spends a teleport ticket: on a boss, by the banner or a line
 * of the chat, or on a point of the map. The helpers build on each other: OpenBanner shows the
 * boss, ShowBoss taps the warp button on it, and FollowBoss also agrees to the price. Between
 * these steps frames must pass, because a window has to be there before its button can be tapped.
 * The tests then look at the tickets left, the scene and whether the hero still walks.
 */
#include "features/chat/move_offers.h"
#include "features/popups/ui_common_move_popup.h"
#include "features/quest/quest_guide_manager.h"
#include "kit/field_game.h"
#include "kit/window_game.h"
#include "player/account/path_go_to.h"
#include "player/items/game_item.h"
#include "player/social/chat_records.h"
#include "practice/world/debug_commands.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "ui/hub/page.h"
#include "ui/popups/stage_popups.h"
#include "world/hunting/world_map_pc_auto_hunting.h"

namespace {

class Tickets : public FieldGame {
 public:
  static int Left() { return GameItem::instance->GetItemAmount_UniqueID(teleportTicket); }

  static ChatMessage LineAbout(std::int32_t region) {
    return {.m_message = "Boss",
            .m_randomBossRegionId = region,
            .isShowBoss = true,
            .m_monsterthumbnail_path = "icon/monster_20010011"};
  }
  static void OpenBanner(std::int32_t region) {
    // Opens the banner without the server, so a test can name a region whose boss is gone or was
    // never there.
    CommonMethod::CreateEventOpenRandomBossShow(LineAbout(region));
    Frame(30);
  }
  static void ShowBoss(std::int32_t region) {
    OpenBanner(region);
    Tap("UI_Panel_RandomBossShow/Info/ButtonWarp");
    Frame(2);
  }
  static void FollowBoss(std::int32_t region) {
    ShowBoss(region);
    Tap("UI_Popup_TowButton_Cost/Frame/ConfirmButton");
  }
};

TEST_F(Tickets, EachTakesTheHeroToAPointOfTheMapOrToABoss) {
  const int owned = Left();
  ASSERT_TRUE(practice::RunDebugCommand(server.world, "random-boss"));
  ASSERT_TRUE(InTime([] { return IsShown("UI_Panel_RandomBossShow/Info"); }));
  // A boss who has fallen costs nothing, which the count of tickets further down confirms.
  FollowBoss(1002); // this boss is gone
  EXPECT_TRUE(InTime([] { return TextAt("UI_Tooltip") == Text("IDS_Random_Boss_Gone"); }));
  FollowBoss(1003);
  ASSERT_TRUE(Arrives());
  EXPECT_EQ(Client().place->region, hill);
  Wait(2);
  EXPECT_TRUE(Hero()->hunting->GetHuntingTarget()) << "AUTO would stand before the boss";
  // Near the boss the same button asks for no ticket and lets him walk there instead.
  ShowBoss(1003); // now the hero can see the boss
  EXPECT_FALSE(IsShown("UI_Popup_TowButton_Cost"));
  EXPECT_TRUE(Hero()->IsNavigation());
  OpenBanner(1003);
  OpenPopupRandomBossWarp(LineAbout(1003)); // the chat's older line leads there, too
  Frame(2);
  EXPECT_FALSE(IsShown("UI_Panel_RandomBossShow/Info"));

  for (const auto& [point, place] : {std::pair(1011, Vec3(80, 0, 120)), std::pair(1001, Vec3(180, 0, 100))}) {
    UI_CommonMovePopup::Open("To this place of the town?", point, 0);
    Tap("UI_CommonMovePopup/Frame/Warp");
    const auto isThere = [goal = place] {
      // There is no hero while the scene changes, so he is looked for before his position is read.
      // Both goals lie in the town, hence the town's Hero.
      return TownGame::Hero() && glm::distance(TownGame::Hero()->Object().Position(), goal) < 3;
    };
    ASSERT_TRUE(InTime(isThere));
    Frame(30);
  }

  // One ticket for the boss of 1003 and one for each of the two points. Neither the boss who was
  // gone nor the one he walked to took any.
  EXPECT_EQ(Left(), owned - 3);

  // Without a ticket the tap on the warp button must lead to a notice with one button, and that on
  // to the shop.
  GameItem::instance->RemoveInventoryItemData(teleportTicket);
  FollowBoss(1002);
  Frame(2);
  Tap("UI_TitlePopup_OneButton/Frame/SpriteFrame/ButtonOK");
  EXPECT_TRUE(InTime([] { return IsOpen(Page::Shop); }));
}

TEST_F(Tickets, AWalkEndsWithAWarpButGoesOnIfThePlayerSparesTheTicket) {
  ASSERT_TRUE(practice::RunDebugCommand(server.world, "random-boss"));
  ASSERT_TRUE(InTime([] { return IsShown("UI_Panel_RandomBossShow/Info"); }));
  const Vec3 goal = Hero()->Object().Position() + Vec3(30, 0, 0);
  ASSERT_TRUE(QuestGuideManager::instance->Call_PathFind({goal, std::string(ActiveScene())}));
  ShowBoss(1003);
  // The question halts the walk but must not forget it: a refusal takes it up again, while a warp
  // that was agreed to ends it. The three seconds after the arrival give a forgotten order time to
  // show itself.
  EXPECT_FALSE(Hero()->IsNavigation());
  Tap("UI_Popup_TowButton_Cost/Frame/CancelButton");
  EXPECT_TRUE(Within(2, [] { return Hero()->IsNavigation(); }));
  EXPECT_FALSE(IsShown("UI_Panel_RandomBossShow/Info"));
  FollowBoss(1003);
  ASSERT_TRUE(Arrives());
  Wait(3);
  EXPECT_FALSE(Hero()->IsNavigation());

  // Now he leaves by the exit and not by a ticket. The walk belongs to the field, so it must not
  // go on in the town.
  ASSERT_TRUE(QuestGuideManager::instance->Call_PathFind({goal, std::string(ActiveScene())}));
  Tap("UI/Field/ExitButton");
  Wait(0.5);
  Tap("UI/Field/Exit/Top");
  ASSERT_TRUE(InTime([] { return TownGame::Hero() != nullptr; }));
  Wait(3);
  EXPECT_FALSE(TownGame::Hero()->IsNavigation());
}

TEST_F(Tickets, ThePlayerLearnsThatTheBossComesToHisOwnField) {
  constexpr std::int32_t ofMeadow = 1001, ofShore = 1002;
  // The boss of another field comes first, to show that the hint isn't given for just any region.
  ShowBoss(ofShore);
  EXPECT_NE(TextAt("UI_Tooltip"), Text("IDS_Random_Boss_OnFoot"));
  Tap("UI_Popup_TowButton_Cost/Frame/CancelButton");
  Frame(2);
  ShowBoss(ofMeadow);
  EXPECT_EQ(TextAt("UI_Tooltip"), Text("IDS_Random_Boss_OnFoot"));
}

TEST_F(Tickets, ABossThatFallsWhileTheQuestionIsOpenIsNotAskedFor) {
  ShowBoss(1002);
  // The news arrives between the question and the answer. The client has to notice it when he
  // agrees and send nothing, so the server counts no request.
  CommonMethod::CreateEventCloseRandomBossShow();
  Frame(2);
  Tap("UI_Popup_TowButton_Cost/Frame/ConfirmButton");
  Frame(2);
  EXPECT_EQ(TextAt("UI_Tooltip"), Text("IDS_Random_Boss_Gone"));
  EXPECT_EQ(server.world.TimesReceived(WorldMap_CM_Protocol::FIELD_CM_RANDOMBOSS_MOVE), 0);
}

} // namespace
