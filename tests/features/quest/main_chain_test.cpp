/*
 * Plays the main story from its first quest to its last against the practice server, to prove that
 * a hero can finish each quest. The fixture enters the town as a newcomer, and its helpers raise
 * his level, take him through the quests' portals, end talks and perform what a quest's type asks
 * for. EachQuestCanBeDone repeats one cycle per id: grow, accept by a tap, do, hand in. The other
 * test follows a single quest for a level while the hero hunts automatically. The practice calls
 * change the server directly and the client hears of it later, so InTime separates the steps.
 */
#include "core/settings/game_option.h"
#include "features/quest/quest_guide_manager.h"
#include "features/quest/quest_tap.h"
#include "features/quest/windows/ui_world_quest_info.h"
#include "features/quest/windows/ui_world_quest_slot.h"
#include "kit/field_game.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "practice/player/starting_kits.h"
#include "practice/world/debug_commands.h"
#include "practice/world/quests/quests.h"
#include "tables/rows/kinds/quest_ids.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/quest_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/quest_popups.h"
#include "world/hero/errands.h"
#include "world/hero/world_map_pc_controller.h"

namespace {

class MainChain : public FieldGame {
 public:
  void SetUp() override {
    server.world.givesQuests = true;
    ASSERT_NO_FATAL_FAILURE(EnterTownAsNewcomer());
    ASSERT_TRUE(InTime([] { return TownGame::Hero() != nullptr; }));
    constexpr std::int32_t lastLesson = 11029, fightsAlone = 11015;
    // Both lessons count as finished before the story starts, so that neither comes between two
    // main quests and takes over the screen.
    for (const std::int32_t lesson : {lastLesson, fightsAlone})
      practice::FinishQuests(Client("Newbie").player->Leader(), lesson);
    GameOption::instance->isAutoQuestProcess = false;
  }

  static QuestGuideManager& Guide() { return *QuestGuideManager::instance; }

  // Equips the hero, too, or the monsters of the hunting grounds beat him.
  void GrowTo(int level) {
    practice::Hero& hero = Client("Newbie").player->Leader();
    // A hero who is high enough keeps his level and gear. Otherwise the loop ends first, so that
    // EquipForLevel sees the final level.
    if (hero.Level() >= level) return;
    while (hero.Level() < level) practice::RunDebugCommand(server.world, "level");
    practice::EquipForLevel(hero);
  }

  // Goes the way that the quest's own portal shows.
  void GoTo(std::int32_t portalId) {
    const auto* portal = TableManager::instance->tableDataPortal.GetData(portalId);
    ASSERT_TRUE(portal) << portalId;
    practice::WorldClient& client = Client("Newbie");
    const vector2 place{portal->endPos.x, portal->endPos.z};
    client.player->location.position = place;
    // Within the same region the new position is enough. A warp there would bring no new scene,
    // and the waits below rely on one.
    if (client.place->region == portal->arrival_region) return;
    practice::SendRegionWarp(server.world, client, portal->arrival_region, place);
    // The old scene's list has to vanish before a main quest's id proves anything; otherwise the
    // id of the region that he has left would pass the second wait.
    ASSERT_TRUE(InTime([] { return Guide().CurrentQuestInfo.empty(); }));
    ASSERT_TRUE(InTime([] { return Guide().GetCurrent_MainQuestID() > 0; }));
  }

  // The talk may have begun automatically when he reached the NPC.
  static void EndTalk() {
    // Closing the talk can open the quest's window, hence the three frames before the check. The
    // id -1 means that no quest is being followed, so nothing leads the hero away afterwards.
    CommonMethod::CreateEventClosePopupConversation();
    Frame(3);
    if (UI_WorldQuest_Info::instance->IsQuestInfo) UI_WorldQuest_Info::instance->OnClickedClose();
    UserInfo::instance().SetCurrentQuestID(-1);
  }

  void Do(const TableDataQuestMMO& quest) {
    practice::Player& player = *Client("Newbie").player;
    const QuestTitleType kind{quest.questType};
    if (kind == QuestTitleType::MEET) {
      GoTo(quest.complete_npc_portalID);
      Guide().Request_QuestProgress(quest.questID, quest.npc_end_id);
    } else if (kind == QuestTitleType::NONE) {
      practice::CountFor(server.world, player, quest.questID);
    } else if (kind == QuestTitleType::LEVELUP) {
      ASSERT_NO_FATAL_FAILURE(GoTo(quest.progress_npc_portalID)); // the hunting ground that its text names
      GrowTo(quest.count_condition);
    } else {
      // A portal id of 0 means that the deed isn't tied to a place. The exception_condition names
      // the target of the deed and count_condition how often it is done.
      if (quest.progress_npc_portalID != 0) GoTo(quest.progress_npc_portalID);
      practice::CountDeed(server.world, player, kind, quest.exception_condition, quest.count_condition);
    }
  }
};

TEST_F(MainChain, EachQuestCanBeDone) {
  int done = 0;
  // NextQuestID returns 0 after the last quest, which ends the loop.
  for (std::int32_t id = eQuestIdTutorial::FIRST; id != 0; id = QuestGuideManager::NextQuestID(id), ++done) {
    SCOPED_TRACE(id);
    const TableDataQuestMMO& quest = *TableManager::instance->tableDataQuestMMO.GetData(id);
    GrowTo(quest.quest_level);
    // A tap during an unanswered request could get lost, so the guide must have both moved on to
    // this quest and received its reply.
    ASSERT_TRUE(
        InTime([id] { return Guide().GetCurrent_MainQuestID() == id && !Guide().GetWaitResponseServer(); }));
    EndTalk();
    TapQuest(Guide().GetCurrentQuestInfo(id));
    Frame();
    EndTalk(); // the quest begins after it
    UserInfo::instance().SetCurrentQuestID(-1); // no automatic walk: the test moves him itself
    ASSERT_TRUE(InTime(
        [id] { return Guide().GetCurrentQuestInfo(id) && Guide().GetCurrentQuestInfo(id)->Proceeding; }));
    ASSERT_NO_FATAL_FAILURE(Do(quest));
    ASSERT_TRUE(InTime(
        [id] { return Guide().GetCurrentQuestInfo(id) && Guide().GetCurrentQuestInfo(id)->Complete; }));
    if (quest.npc_end_id != 0) ASSERT_NO_FATAL_FAILURE(GoTo(quest.complete_npc_portalID));
    Guide().Request_QuestComplete(id, quest.npc_end_id);
    ASSERT_TRUE(InTime([id] { return Guide().IsCompleteQuest(id); }));
  }
  // A chain that breaks off early would end the loop without an error. At least 25 finished quests
  // show that it was really walked through.
  EXPECT_GT(done, 24);
}

TEST_F(MainChain, ATeleportForALevelLetsTheHeroHuntThere) {
  constexpr std::int32_t beforeHeWakes = 11138;
  const TableDataQuestMMO& quest = *TableManager::instance->tableDataQuestMMO.GetData(beforeHeWakes);
  const auto* ground = TableManager::instance->tableDataPortal.GetData(quest.progress_npc_portalID);
  practice::Hero& hero = Client("Newbie").player->Leader();
  practice::FinishQuests(hero, quest.questid_prequest);
  hero.bag.AddToStack(static_cast<std::uint32_t>(quest.directMoveTicketID), 1);
  GrowTo(quest.quest_level);
  GameOption::instance->isAutoQuestProcess = true;
  Guide().Request_QuestInfo();
  ASSERT_TRUE(InTime([] { return Guide().GetCurrent_MainQuestID() == beforeHeWakes; }));
  TapQuest(Guide().GetCurrentQuestInfo(beforeHeWakes));
  ASSERT_TRUE(InTime([] { return Guide().GetCurrentQuestInfo(beforeHeWakes)->Proceeding; }));
  ThisHero().Of<Errands>().GoOn(); // as a tap on the quest does
  Guide().Request_Quest_DirectMove(beforeHeWakes);
  ASSERT_TRUE(Arrives());
  // One look per second for half a minute: a hero who stops hunting or gets led out of the region
  // fails at the second in which it happens.
  for (int second = 0; second < 30; ++second) {
    Wait(1);
    ASSERT_TRUE(Hero() && Hero()->IsAuto()) << second;
    ASSERT_EQ(Client("Newbie").place->region, ground->arrival_region);
  }
  for (const bool isAutomatic : {true, false}) {
    GameOption::instance->isAutoQuestProcess = isAutomatic;
    UI_WorldQuest_Slot::Tap(Guide().GetCurrentQuestInfo(beforeHeWakes));
    EXPECT_TRUE(UI_WorldQuest_Info::instance->IsQuestInfo);
    Wait(5);
    EXPECT_TRUE(Hero()->IsAuto()) << "he hunts on while the player reads the quest's page";
    UI_WorldQuest_Info::instance->OnClickedClose();
    Wait(2);
  }
  GameOption::instance->isAutoQuestProcess = false;
  GameOption::instance->BattleType = questFirst;
  // The quest's count_condition is a level here, so growing completes it without a single counted
  // kill.
  GrowTo(quest.count_condition);
  Guide().Request_QuestInfo();
  ASSERT_TRUE(InTime([] { return Guide().GetCurrentQuestInfo(beforeHeWakes)->Complete; }));
  Wait(10);
  EXPECT_TRUE(Hero()->IsAuto()) << "only the player takes the reward";
  TapQuest(Guide().GetCurrentQuestInfo(beforeHeWakes));
  ASSERT_TRUE(UI_WorldQuest_Info::instance->IsQuestInfo);
  UI_WorldQuest_Info::instance->OnOkButton();
  ASSERT_TRUE(InTime([] { return Guide().IsCompleteQuest(beforeHeWakes); }));
  EXPECT_TRUE(InTime([] { return Hero()->IsAutoMode(); })) << "he hunts on, because no quest leads him away";
}

} // namespace
