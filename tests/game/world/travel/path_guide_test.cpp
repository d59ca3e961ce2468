/*
 * Checks how the guide picks the next point towards a goal, which may lie in another scene, and
 * whether a hero who follows it gets there. The first tests ask the guide and the path search
 * directly. The walks start with Call_PathFind and then just let time pass, so each change of
 * scene has to carry the order on by itself. Where a walk begins elsewhere, TravelTo must have
 * succeeded first.
 */
#include "core/settings/game_option.h"
#include "engine/physics/navigation.h"
#include "features/quest/quest_guide_manager.h"
#include "kit/field_game.h"
#include "player/account/user_info.h"
#include "tables/rows/quest_tables.h"
#include "world/hero/local_player.h"
#include "world/travel/path_guide_manager.h"

namespace {

class PathGuide : public FieldGame {
 protected:
  static PathGuideManager& Guide() { return PathGuideManager::instance(); }
  static PointInfo PointTo(const std::string& scene) { return Guide().NextPathPoint({{50, 0, 60}, scene}); }

  // Walks to the goal, and agrees to use each portal.
  bool WalksTo(const PathGoTo& goal) {
    if (!QuestGuideManager::instance->Call_PathFind(goal)) return false;
    // Each round is 20 frames of 0.05 seconds, so he has 200 seconds of the game. Scene and place
    // are both compared, as the same coordinates exist in other scenes too.
    for (int second = 0; second < 200; ++second) {
      Frame(20, 0.05);
      if (ActiveScene() == goal.destSceneName &&
          glm::distance(CommonMethod::GetLocalPlayerPosition(), goal.position) <= 2)
        return true;
    }
    return false;
  }
};

TEST_F(PathGuide, FindsThePlaceAPortalOrAWarp) {
  // Scene names are matched without regard to case. For the scene he is in, the point is the goal
  // itself with a count of -1; for another it is a portal or a direct warp, and an unknown name
  // gives the zero point.
  EXPECT_EQ(PointTo("level_mmo01_a").position.z, 60);
  EXPECT_EQ(PointTo("Level_Mmo01_A")._remainPathWayCount, -1);
  EXPECT_EQ(PointTo("Level_Mmo01_C")._portalIndex, 103);
  EXPECT_EQ(PointTo("Level_Mmo01_C")._remainPathWayCount, 3);
  EXPECT_EQ(PointTo("Level_Mmo02_B")._directWarp, DirectWarp::WARP_IN);
  EXPECT_EQ(PointTo("Nowhere").position, Vec3(0));
  EXPECT_EQ(Guide().Modify_Destination("Level_Mmo01_A", {1, 0, 1}, {9, 0, 9}), Vec3(0));
  EXPECT_EQ(Guide().ChoiceNextScene_index("Level_Mmo01_A", "Lobby"), 102);
}

TEST_F(PathGuide, NoWayGoesFarAround) {
  // Eight starts and eight goals make 64 pairs. From 30 to 30 the straight line is 130 long, so
  // the path must stay under 169.
  for (float from = 30; from <= 170; from += 20) {
    for (float to = 30; to <= 170; to += 20) {
      const Vec3 south(from, 0, 35), north(to, 0, 165);
      EXPECT_LT(FindPath(south, north).Length(), 1.3f * glm::distance(south, north)) << from << " " << to;
    }
  }
}

TEST_F(PathGuide, AGapIsCrossedByItsWarpGate) {
  ASSERT_TRUE(TravelTo(hill, {100, 40}));
  EXPECT_TRUE(WalksTo({{250, 0, 90}, "Level_Mmo01_C"}));
  EXPECT_TRUE(WalksTo({{100, 0, 60}, "Level_Mmo01_C"})) << "and back";
}

TEST_F(PathGuide, TheWayIntoTheMineIsFree) {
  ASSERT_TRUE(TravelTo(meadow, {20, 100}));
  EXPECT_TRUE(WalksTo({{67, 0, 67}, "Level_Mmo02_A"})) << ActiveScene();
}

TEST_F(PathGuide, AQuestLeadsByItsStateAndThePlayersChoice) {
  constexpr int giver = 201, ground = 301, rewarder = 202;
  TableDataQuestMMO row;
  row.questType = 2;
  row.ready_npc_portalID = giver;
  row.progress_npc_portalID = ground;
  row.complete_npc_portalID = rewarder;
  // Read the cases as a ladder: before the quest the giver, during it the ground, when complete
  // the rewarder. The wish to hunt on leads a complete quest back to the ground, but not once the
  // count is full or when the battle type is 1.
  const struct {
    bool proceeding, complete, full;
    int battleType;
    bool backToHunt;
    int portal;
  } cases[] = {{false, false, false, 0, false, giver},  {true, false, false, 0, false, ground},
               {true, true, false, 0, false, rewarder}, {true, true, false, 0, true, ground},
               {true, true, true, 0, true, rewarder},   {true, true, false, 1, true, rewarder}};
  for (const auto& [proceeding, complete, full, battleType, backToHunt, portal] : cases) {
    GameOption::instance->BattleType = battleType;
    const QuestInfo quest{.eQuestType = QuestType::MMO,
                          .Proceeding = proceeding,
                          .Complete = complete,
                          .bFullCount = full,
                          .QuestMMO = &row};
    EXPECT_EQ(Guide().DecisionNPC(&quest, backToHunt ? QuestWay::ToHunt : QuestWay::Usual)->portalID, portal);
  }
}

TEST_F(PathGuide, AnOrderToAPlaceWithoutAWayChangesNothing) {
  constexpr std::int32_t castle = 4001, quest = 11001;
  ASSERT_TRUE(TravelTo(castle, {94, 108}));
  UserInfo::instance().SetCurrentQuestID(quest);
  EXPECT_FALSE(WalksTo({{40, 0, 100}, "Level_Mmo01_A"}));
  // WalksTo is also false when time runs out, so this shows that no order was left behind. The
  // quest chosen before must survive the refusal as well.
  EXPECT_FALSE(UserInfo::instance().IsAutoPilot_GoTo()) << "he would set out once he has left the castle";
  EXPECT_EQ(UserInfo::instance().GetCurrentQuestID(), quest);
}

TEST_F(PathGuide, AWalkGoesOnAfterEachPortalAndASecondOneFollows) {
  EXPECT_TRUE(WalksTo({{40, 0, 100}, "Level_Mmo01_C"})) << ActiveScene();
  Wait(1);
  // Reaching the goal must end the order; one that was still alive could mix with the next walk.
  EXPECT_FALSE(UserInfo::instance().IsAutoPilot());
  EXPECT_TRUE(WalksTo({{170, 0, 100}, "Level_ComLobby_A"})) << ActiveScene();
  Wait(1);
  EXPECT_TRUE(WalksTo({{30, 0, 100}, "Level_Mmo01_A"})) << ActiveScene();
}

} // namespace
