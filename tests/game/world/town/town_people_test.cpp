/*
 * Places the hero at chosen distances from townspeople, or lets him act by buttons and touches,
 * and checks what the people, their marks and the screen show in return. Most reactions depend on
 * distance and need some frames, so each placing is followed by a few. NPC_LobbyController::smith
 * is shared by all NPCs and names the one whose service is at hand, which makes the order of
 * visits matter.
 */
#include "core/settings/game_option.h"
#include "engine/animation/animator.h"
#include "engine/drawing/camera.h"
#include "engine/widgets/button.h"
#include "hud/ui_buttons.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "player/account/quest_info.h"
#include "tables/rows/quest_tables.h"
#include "ui/hub/scene_change.h"
#include "world/town/npc_lobby_controller.h"
#include "world/town/npc_lobby_quest_mark.h"
#include "world/town/ui_quest_mark.h"

namespace {

constexpr int elder = 9001, smith = 9002, potionSeller = 9005;

class TownPeople : public TownGame {
 public:
  // Puts the hero on the near side along the forward axis, whatever way the NPC looks, and gives
  // four frames to react.
  static void StandBefore(int npc, float metres) {
    Hero()->Object().SetPosition(Town().GetNPCController(npc)->Object().Position() - forward * metres);
    Frame(4);
  }
  static UI_QuestMark& MarkOf(int npc) { return *Town().GetNPCController(npc)->questMark->uiMark; }
  // Yields 0 when no smith is at hand, so that tests can compare plain numbers.
  static int SmithAtHand() { return NPC_LobbyController::smith ? NPC_LobbyController::smith->npcID : 0; }
  static bool ShowsButton(int npc) { return MarkOf(npc).Object().Find("Frame/btn_alarm")->Active(); }
};

TEST_F(TownPeople, TheSmithShowsHisNameAndThenHisService) {
  // The order of the rows matters. The service appears below 3 metres but goes away later, between
  // 3.2 and 3.3, so a hero at the border does not make it flicker: at 3.1 it is still hidden on
  // the way in, at 3.2 it still shows on the way out.
  const std::tuple<float, bool, bool> approach[] = {
      {5.1f, false, false}, {4.9f, true, false}, {3.1f, true, false}, {2.99f, true, true},
      {3.2f, true, true},   {3.3f, true, false}, {5.1f, false, false}};
  for (const auto& [metres, named, serves] : approach) {
    StandBefore(smith, metres);
    EXPECT_EQ(IsShown("NPCNickName"), named) << metres;
    EXPECT_EQ(ShowsButton(smith), serves) << metres;
    EXPECT_EQ(SmithAtHand(), serves ? smith : 0) << metres;
  }
}

TEST_F(TownPeople, TheyWaveToAHeroWhoComesNearAndListen) {
  const Animator& clips = *Town().GetNPCController(potionSeller)->Object().Get<Animator>();
  // The second visit proves that the seller returned to Stand and greets anew once the hero has
  // been 8 metres away.
  for (int visit = 0; visit < 2; ++visit) {
    EXPECT_TRUE(clips.In("Stand"));
    StandBefore(potionSeller, 2.5f);
    EXPECT_TRUE(clips.In("Greet"));
    Wait(1.6);
    EXPECT_TRUE(clips.In("Attend"));
    StandBefore(potionSeller, 8);
  }
}

TEST_F(TownPeople, TheButtonOfAServiceStaysAsLongAsTheHero) {
  for (const int npc : {smith, potionSeller}) {
    StandBefore(npc, 2);
    // The button must still be there after two seconds of standing still.
    Wait(2);
    EXPECT_TRUE(IsShown("SmithyButton")) << npc;
    StandBefore(npc, 4);
    EXPECT_FALSE(IsShown("SmithyButton")) << npc;
  }
}

TEST_F(TownPeople, TheSmithStaysBehindWhenTheHeroIsTakenElsewhere) {
  StandBefore(smith, 2);
  Wait(2);
  EXPECT_TRUE(IsShown("SmithyButton"));
  CommonMethod::LoadLevel("Level_Mmo01_A", true);
  Frame(2);
  // The smith at hand is static and would outlive the level, so leaving has to clear it.
  EXPECT_EQ(SmithAtHand(), 0);
  EXPECT_FALSE(IsShown("SmithyButton"));
}

TEST_F(TownPeople, ANameIsInItsPlaceFromItsFirstFrame) {
  StandBefore(smith, 5.1f);
  // Moves from 5.1 to 4.9 metres, just into range. StandBefore would run four frames and miss the
  // first one with the name.
  Hero()->Object().SetPosition(Hero()->Object().Position() + forward * 0.2f);
  ASSERT_TRUE(InTime([] { return IsShown("NPCNickName"); }));
  EXPECT_GT(FindObject("NPCNickName(Clone)")->LocalPosition().y, 100) << "not in the screen's middle";
}

TEST_F(TownPeople, TheElderMarksOnlyVisitsAndHoldsTheHeroWhileTheyTalk) {
  StandBefore(elder, 2);
  EXPECT_FALSE(ShowsButton(elder));
  const auto npc = Town().GetNPCController(elder);
  TableDataQuestMMO row;
  // The quest points at the row, so each new type set in the loop reaches it without a new quest.
  const QuestInfo quest{.QuestMMO = &row};
  // For the same suggested status, type 2 leaves no mark and type 5 shows it.
  for (const auto& [type, mark] : {std::pair{2, NPC_STATUS::NONE}, {5, NPC_STATUS::QUEST_SUGGEST}}) {
    row.questType = type;
    npc->Visible_Mark_New(NPC_STATUS::QUEST_SUGGEST, &quest);
    EXPECT_EQ(MarkOf(elder).questMark, mark);
  }

  npc->isConversation = true;
  const Vec3 place = Hero()->Object().Position();
  Press("VAREdodiz");
  Move({0, -40});
  Wait(0.3);
  EXPECT_EQ(Hero()->Object().Position(), place);
  // The touch is still held, so the hero must set off as soon as the talk ends.
  npc->isConversation = false;
  Wait(0.3);
  EXPECT_NE(Hero()->Object().Position(), place);
  Release();
}

TEST_F(TownPeople, TheHeroMountsOnTheAnswerAndTheButtonRestsASecond) {
  Hero()->BtnEventVehicle();
  // The press alone changes nothing yet; he mounts when the answer comes.
  EXPECT_FALSE(Hero()->isRide);
  Wait(0.5);
  EXPECT_TRUE(Hero()->Object().Find("Vehicle"));
  EXPECT_TRUE(Hero()->animator->In("Vehicle_Idle"));
  EXPECT_FLOAT_EQ(Hero()->moveSpeed, 6.5f);
  EXPECT_NEAR(Hero()->Object().Position().y, 0, 0.1);
  const auto button = UI_Buttons::GetBtnObject(E_BUTTONS::VEHICLE)->Get<Button>();
  // Half a second after the press the button is still locked. At 1.1 seconds it must be free
  // again.
  EXPECT_FALSE(button->Touchable());
  Wait(0.6);
  EXPECT_TRUE(button->Touchable());

  Hero()->BtnEventVehicle();
  Wait(0.5);
  EXPECT_FALSE(Hero()->Object().Find("Vehicle"));
  EXPECT_TRUE(Hero()->animator->In("lobbyidle"));
  // Back on foot he has his usual speed of 5 again, against 6.5 when mounted.
  EXPECT_FLOAT_EQ(Hero()->moveSpeed, 5);
}

TEST_F(TownPeople, UnderTheFixedCameraTheTagKeepsItsLastHeightAtWideViews) {
  GameOption::instance->isActionCamera = false;
  // From 70 degrees on the tag stays at 0.6 of the screen's height, while at 30 it stands at 0.72.
  for (const auto& [view, height] : {std::pair{30.0f, 0.72f}, {70.0f, 0.6f}, {90.0f, 0.6f}}) {
    GameOption::instance->cameraFOV = view;
    Frame();
    EXPECT_NEAR(Hero()->GetCamera()->ToViewport(Hero()->nickNameLabel->Position()).y, height, 0.001);
  }
}

TEST_F(TownPeople, WhoFallsOffTheMapComesBackAtTheStart) {
  // Starts 20 metres below the ground and far from the start, so neither falling nor walking could
  // bring him back there.
  Hero()->Object().SetPosition({60, -20, 100});
  Hero()->Move({1, 0});
  Wait(0.5);
  EXPECT_LT(glm::distance(Hero()->Object().Position(), Vec3(100, 0, 100)), 0.1);
}

} // namespace
