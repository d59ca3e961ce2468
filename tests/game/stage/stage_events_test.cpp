/*
 * Plays chains of stage events and checks when one hands over to the next. The fixture builds an
 * area around the hero from template text, in which an event names its successor through
 * nextEventStage. A counting event can close the chain, so a test typically plays one, kills
 * monsters or lets time pass, and then compares how often that end was reached. Area, StageManager
 * and counter come from one template and are replaced together by the next build. Two tests about
 * raids build their own stage and start it through the cutscene manager.
 */
#include "combat/cutscenes/cut_scene_event_manager.h"
#include "combat/fight_director.h"
#include "engine/animation/animator.h"
#include "engine/drawing/visual.h"
#include "features/tutorial/tutorial_manager.h"
#include "hud/in_game_events.h"
#include "kit/event_recorder.h"
#include "kit/fight_game.h"
#include "stage/events/event_stage_tutorial.h"
#include "stage/events/stage_area.h"
#include "stage/run/main.h"
#include "stage/run/stage_manager.h"

namespace {

// The last event of a chain. Counts how often it is reached.
class LastEvent : public Event_Stage {
 public:
  static void Describe(Kind<LastEvent>&) {}
  void ActivateEvent() override { ++activations; }
  void CheckFinishEvent(Ref<SceneObject>) override {}
  E_EVENT_TYPE GetEventType() const override { return E_EVENT_TYPE::FINISH; }

  // Reads 1 when a chain has handed over properly; 2 would mean that an event finished twice.
  int activations = 0;
};

COMPONENT(LastEvent);

// Rows of the test stage: 1 is a slime, 2 a boar, 11 and 12 are bosses. There is no row 99.
class StageEvents : public FightGame {
 public:
  StageEvents() { NewObject("Main").Add<Main>().isAppearBossCutScene = false; }

  // Creates an area around the hero. Its chain begins at "First" and may end at "Last".
  void Play(std::string_view elements) {
    // Starting the chain may take a few frames, so this waits up to a second for an active event.
    // A failure here ends Play, not the test that called it.
    Build(elements);
    ASSERT_TRUE(Within(1, [this] { return area->currentActiveEvent != nullptr; }));
  }
  void Build(std::string_view elements) {
    // Some tests build several areas in a loop. The old one has to go first, since it stands at
    // the same place and has its own StageManager.
    if (area) area->Object().Destroy();
    area = Template(fmt::format(R"(<template name="Area"> <StageManager/> <StageArea startEvent="First"/>
        <sphereCollider trigger="1" layer="Gadget" radius="2"/> <LastEvent at="Last"/> {} </template>)",
                                elements))
               ->Copy()
               ->Get<StageArea>();
  }

  int Reached() const { return area->Object().GetBelow<LastEvent>()->activations; }
  static StageManager& Stage() { return *StageManager::instance; }

  static StageMonsters Living() {
    StageMonsters living;
    for (const auto& object : SpawnManager::instance->GetActivateMonster()) {
      if (const auto monster = object->Get<MonsterController>(); !monster->IsDie) living.push_back(monster);
    }
    return living;
  }
  // The count has to match exactly. Without it an empty list would pass, because all_of holds when
  // there is nothing to check.
  static bool Fighting(std::size_t count) {
    const auto isActive = [](const auto& monster) { return monster->stateMgr->IsActivate; };
    return Within(4, [&] { return Living().size() == count && std::ranges::all_of(Living(), isActive); });
  }
  static Ref<MonsterController> OfRow(std::int32_t row) {
    for (const auto& monster : Living()) {
      if (monster->unitData->spawn_index == row) return monster;
    }
    return {};
  }
  // Needs a living monster of that row. The reference is kept, because OfRow skips the dead and
  // could not show afterwards that the monster died.
  static void Kill(std::int32_t row) {
    const auto monster = OfRow(row);
    Frame(); // the monster may not have started yet
    monster->Killed();
    ASSERT_TRUE(Within(1, [&] { return monster->IsDie; }));
  }

  Ref<StageArea> area;
};

// The chain may end only when the slime, the boar and the summoned monster of row 3 are dead. Row
// 99 yields neither a placed nor a summoned monster, and waiting for one would leave the fight
// without an end.
TEST_F(StageEvents, AFightWaitsForAllThatWerePlacedOrSummoned) {
  Play(R"(<Event_Stage_Spawn at="First" SpawnGroup="First" nextEventStage="Last"/>
      <Spawn_Info at="First/Near" monsterIndex="1"/> <Spawn_Info at="First/Unknown" monsterIndex="99"/>
      <Spawn_Info at="First/Far" monsterIndex="2" z="6" waitTime="0.5"/>)");
  // The limit of 0.4 seconds is shorter than the boar's waitTime of 0.5, so the slime is seen
  // before the boar is due.
  ASSERT_TRUE(Within(0.4, [] { return OfRow(1) != nullptr; }));
  EXPECT_TRUE(Stage().isShowEvent);
  EXPECT_FALSE(OfRow(1)->stateMgr->IsActivate);
  EXPECT_TRUE(OfRow(1)->bodyCol->trigger) << "it stands on the hero";
  ASSERT_TRUE(Fighting(2));
  EXPECT_FALSE(Stage().isShowEvent);

  // Summoned in the middle of the fight, row 3 has to join those the event waits for. That is why
  // the deaths of 1 and 2 leave the count at 0.
  Stage().SummonMonster(3, 1, *OfRow(2));
  Stage().SummonMonster(99, 2, *OfRow(2));
  Kill(1);
  Kill(2);
  EXPECT_EQ(Reached(), 0);
  Kill(3);
  EXPECT_EQ(Reached(), 1);
}

// None of the six kinds gets anything to wait for. The one marker names a row that does not exist,
// and its regen_count of 3 must not make an event expect three deaths.
TEST_F(StageEvents, WhatHasNothingToWaitForHandsOverByItself) {
  constexpr std::string_view kinds[] = {R"(Event_Stage_Spawn SpawnGroup="First")",
                                        R"(Event_Stage_Regen_Spawn SpawnGroup="First")",
                                        R"(Event_Stage_Boss bossGroup="First")",
                                        R"(Event_Stage_SealStone_Spawn SealStoneGruop="First")",
                                        R"(Event_Stage_Conversation wait_time="10")",
                                        R"(Event_Stage_Tutorial Type="SKILL" SpawnGroup="First")"};
  for (const std::string_view kind : kinds) {
    SCOPED_TRACE(kind);
    Play(fmt::format(R"(<{} at="First" nextEventStage="Last"/>
        <Spawn_Info at="First/Unknown" monsterIndex="99" regen_count="3"/>)",
                     kind));
    // Far less than the conversation's wait_time of 10, so it has to be skipped and not waited
    // for; boss scenes are off here.
    Wait(0.2);
    EXPECT_EQ(Reached(), 1);
    EXPECT_FALSE(Stage().isShowEvent || Stage().activate_cutscene);
  }
}

TEST_F(StageEvents, ADeathEndsWhatWasPendingAndHandsOverOnce) {
  Main::instance->isAppearBossCutScene = true;
  for (const std::string_view kind :
       {R"(Event_Stage_Wave wave_start="1")", R"(Event_Stage_SealStone_Spawn waitTime="1")",
        R"(Event_Stage_Conversation wait_time="1")"}) {
    SCOPED_TRACE(kind);
    Play(fmt::format(R"(<{} at="First" nextEventStage="Last"/>)", kind));
    // These chains place no monster, so the hero's object serves as the one that died.
    Stage().KillMonster(hero->Object());
    EXPECT_EQ(Reached(), 1);
    Wait(1.2);
    EXPECT_EQ(Reached(), 1);
    // A conversation stops the time when it begins, so a scale of 1 shows that this one did not.
    EXPECT_EQ(Time().scale, 1);
  }
}

// The wave is due after one second but is held back while the hero is dead. Then the marker with a
// regen_count of 2 yields two slimes, one after the other, and a pause delays the second. The
// marker without a regen_count yields nothing, so one fighter is expected at a time.
TEST_F(StageEvents, AMarkerSpawnsAgainButNotWhileAWaveHoldsTheMonsters) {
  Play(R"(<Event_Stage_Wave at="First" wave_start="1" nextEventStage="Swarm"/>
      <Event_Stage_Regen_Spawn at="Swarm" SpawnGroup="Swarm" nextEventStage="Last"/>
      <Spawn_Info at="Swarm/A" monsterIndex="1" z="5" regen_count="2"/>
      <Spawn_Info at="Swarm/Never" monsterIndex="2"/>)");
  hero->IsDie = true; // the client asks him whether to continue
  Wait(2);
  EXPECT_TRUE(CommonMethod::GetMonsterPause());
  hero->IsDie = false;
  ASSERT_TRUE(Fighting(1));
  EXPECT_FALSE(CommonMethod::GetMonsterPause());

  Kill(1);
  CommonMethod::MonsterPause(true);
  Wait(1.5);
  EXPECT_TRUE(Living().empty());
  CommonMethod::MonsterPause(false);
  ASSERT_TRUE(Fighting(1));
  EXPECT_EQ(Reached(), 0);
  Kill(1);
  EXPECT_EQ(Reached(), 1);
}

// The death of the first boss must not finish the event. The death of the second finishes it,
// slows the time to a tenth for a moment and removes the guard who is left.
TEST_F(StageEvents, OnlyTheLastOfTwoBossesClearsAndTakesTheGuardsAlong) {
  Main::instance->isAppearBossCutScene = true;
  CharacterManager::dic_characters.clear(); // the sparring partner has no auto battle that could be stopped
  SceneObject& hud = NewObject("Hud");
  hud.tag = "CutsceneHideObject";
  LoadTemplate("Prefabs/Stage/Cutscenes")->Copy();
  Play(R"(<Event_Stage_Boss at="First" bossGroup="Bosses" spawnGroups="Slimes, Boars" repeat="REPEAT"
        linkCutsceneEvent="1" nextEventStage="Last"/>
      <Spawn_Info at="Bosses/A" monsterIndex="11" z="15"/> <Spawn_Info at="Bosses/B" monsterIndex="18" x="15"/>
      <Spawn_Info at="Slimes" monsterIndex="1" z="9"/> <Spawn_Info at="Boars" monsterIndex="2" z="9"/>)");
  Wait(1);
  EXPECT_TRUE(Stage().activate_cutscene);
  EXPECT_FALSE(hud.Shown());
  ASSERT_TRUE(Fighting(3));
  EXPECT_TRUE(hud.Shown());

  Kill(11);
  Kill(1);
  ASSERT_TRUE(Fighting(2));
  EXPECT_TRUE(OfRow(2));
  EXPECT_EQ(Reached(), 0);
  Kill(18);
  EXPECT_EQ(Reached(), 1);
  EXPECT_FLOAT_EQ(Time().scale, 0.1f);
  Frame(65);
  EXPECT_EQ(Time().scale, 1);
  // The test never kills the boar itself, so an empty stage shows that it fell with the last boss.
  EXPECT_TRUE(Living().empty());
}

// The pause begins half a second into the entrance and is lifted 5 seconds later. If it broke the
// entrance off, the boss would stay inactive and Fighting would fail.
TEST_F(StageEvents, APauseInterruptsNoEntrance) {
  Main::instance->isAppearBossCutScene = true;
  CharacterManager::dic_characters.clear(); // the sparring partner has no auto battle that could be stopped
  LoadTemplate("Prefabs/Stage/Cutscenes")->Copy();
  Play(R"(<Event_Stage_Boss at="First" bossGroup="Boss" linkCutsceneEvent="1" nextEventStage="Last"/>
      <Spawn_Info at="Boss" monsterIndex="11" z="15"/>)");
  Wait(0.5);
  CommonMethod::MonsterPause(true);
  Wait(5);
  CommonMethod::MonsterPause(false);
  EXPECT_TRUE(Fighting(1));
}

// While the hero is dead the talk is held back, although 1.5 seconds are far more than its
// wait_time of 0.1. Once he lives it begins and stops the time.
TEST_F(StageEvents, ABossTalksOnlyToALivingHero) {
  Main::instance->isAppearBossCutScene = true;
  hero->IsDie = true;
  Play(R"(<Event_Stage_Conversation at="First" wait_time="0.1" nextEventStage="Last"/>)");
  Wait(1.5);
  EXPECT_EQ(Time().scale, 1);
  hero->IsDie = false;
  Wait(1);
  EXPECT_EQ(Time().scale, 0);
}

// Four guards die in the same frame. Together they must call one new group, not one for each
// death.
TEST_F(StageEvents, GuardsWhoFallAtOnceCallOnlyOneGroup) {
  Play(R"(<Event_Stage_Boss at="First" bossGroup="Boss" spawnGroups="Slimes, Boars" repeat="REPEAT"/>
      <Spawn_Info at="Boss" monsterIndex="11" z="15"/>
      <Spawn_Info at="Slimes/A" monsterIndex="1" z="9"/> <Spawn_Info at="Slimes/B" monsterIndex="1" x="9"/>
      <Spawn_Info at="Boars/A" monsterIndex="2" z="-9"/> <Spawn_Info at="Boars/B" monsterIndex="2" x="-9"/>)");
  ASSERT_TRUE(Fighting(5));
  Wait(0.5);
  for (const auto& monster : Living()) {
    if (!monster->IsBoss()) monster->Killed();
  }
  Wait(2);
  // The boss and the two guards of one group; with both groups there would be 5 again.
  EXPECT_EQ(Living().size(), 3);
}

// Closing the door hands over by itself, while opening it waits for a death. The gate's State is 2
// once shut and 1 once open.
TEST_F(StageEvents, ADoorShutsThenFadesAndOpens) {
  Play(R"(<include template="Prefabs/Stage/Door" at="Door" z="8"/> <object at="Exit" position="0 2 9"/>
      <DoorManager> <lst_doorEventInfo obj_animatorDoor="Door/Gate" obj_wallEffect="Door/Wall"
        obj_showupEffect="Door/Burst"/> </DoorManager>
      <Event_Stage_Close_Door at="First" nextEventStage="Open"/>
      <Event_Stage_Open_Door at="Open" nextEventStage="Last"/>)");
  area->endMoveTarget = area->Object().Find("Exit");
  const auto wall = area->Object().Find("Door/Wall")->Get<Model>();
  const auto gate = area->Object().Find("Door/Gate")->Get<Animator>();
  EXPECT_EQ(gate->Get("State"), 2);
  EXPECT_FALSE(wall->Object().Shown());
  ASSERT_TRUE(Within(2, [] { return Stage().GetCurrentEventType() == E_EVENT_TYPE::DOOR_OPEN; }));

  Stage().KillMonster(hero->Object());
  Wait(0.5);
  EXPECT_TRUE(wall->Object().Shown());
  EXPECT_NEAR(wall->material.numbers["_MainPower"], 0.5, 0.06);
  EXPECT_EQ(Stage().endAreaTarget, area->endMoveTarget);
  Wait(0.3);
  EXPECT_EQ(Reached(), 1);
  EXPECT_EQ(gate->Get("State"), 1);
  EXPECT_FALSE(wall->Object().Shown() || Stage().isEndArea);
}

// The hero jumps into the second area while the first still waits for its wave. The target to walk
// to moves on at once, but the second area may take over only after the first is done.
TEST_F(StageEvents, AnAreaWaitsForTheLockAndMoveTargetsLeadOn) {
  Play(R"(<Event_Stage_Wave at="First" wave_start="1"/>
      <sphereCollider at="Next" trigger="1" layer="Gadget" z="8" radius="2"/> <MoveTargetArea at="Next"/>
      <StageArea at="Next" startEvent="Next/Finish"/> <Event_Stage_Finish at="Next/Finish"/>
      <MoveTargetArea at="Goal" targetNumber="1"/> <object at="Goal/DestPosition_1" z="15"/>)");
  EventRecorder recorder;
  recorder.Listen(eEventMainKey::EMK_INGAME, InGameEvent::StageFinish, "finish");
  EXPECT_EQ(Stage().destMoveTarget->name, "Next");
  hero->Object().SetPosition(forward * 8.0f);
  Wait(0.5);
  EXPECT_EQ(Stage().destMoveTarget->name, "DestPosition_1");
  EXPECT_EQ(Stage().currentActiveArea, area);
  // This makes 1.2 seconds, more than the wave_start of 1. The wave has nothing to place, so the
  // first area ends and the second one posts its finish, exactly once.
  Wait(0.7);
  EXPECT_FALSE(area->targetObject);
  EXPECT_EQ(recorder.Taken(), std::vector<std::string>{"finish"});
  EXPECT_TRUE(CommonMethod::GetMonsterPause());
}

TEST_F(StageEvents, AFallenHeroLeapsAfterHisRevival) {
  hero->IsDie = true;
  Build(R"(<Event_Stage_FlyCharacter at="First" nextEventStage="Last"/>)");
  Wait(0.5);
  EXPECT_EQ(Reached(), 0);
  hero->IsDie = false;
  EXPECT_TRUE(Within(0.5, [this] { return Reached() == 1; }));
}

// A conversation and five lessons make six kinds. The lessons sit at objects named 0 to 4, each
// with the next number as its successor, and the fifth leads to Last. The order of the array is
// therefore the order in which the chain must arrive at them.
TEST_F(StageEvents, TheSixKindsOfLessonsChain) {
  TutorialManager& tutorial = NewObject("Tutorial").Add<TutorialManager>();
  std::string steps = R"(<Event_Stage_Tutorial at="First" Type="NPC_TALK" nextEventStage="0"/>
      <Spawn_Info at="Group" monsterIndex="1" z="5"/>)";
  constexpr std::array lessons{"NORMAL_ATTACK", "CHARGE_ATTACK", "SKILL", "ESCAPE", "GRAB_ATTACK"};
  for (std::size_t i = 0; i < lessons.size(); ++i) {
    steps +=
        fmt::format(R"(<Event_Stage_Tutorial at="{}" Type="{}" SpawnGroup="Group" nextEventStage="{}"/>)", i,
                    lessons[i], i + 1 < lessons.size() ? std::to_string(i + 1) : "Last");
  }
  Play(steps);
  area->CheckFinishEvent({}); // ends the conversation

  for (const std::string_view lesson : lessons) {
    SCOPED_TRACE(lesson);
    ASSERT_TRUE(Fighting(1));
    const auto step = area->currentActiveEvent.As<Event_Stage_Tutorial>();
    const auto monster = OfRow(1);
    ASSERT_EQ(NameOf(step->Type), lesson);
    EXPECT_EQ(monster->IsTutorialEscape, lesson == "ESCAPE");
    EXPECT_EQ(monster->battleAttribute()->chaseDistance == 0, lesson == "SKILL" || lesson == "GRAB_ATTACK");
    if (lesson == "GRAB_ATTACK") EXPECT_TRUE(Enters(*monster, E_MonsterState::STUN));
    step->CurrEventSuccess();
    EXPECT_EQ(step->GetSuccessCheck(), lesson != "ESCAPE");
    if (lesson == "SKILL") EXPECT_EQ(monster->battleAttribute()->chaseDistance, tutorial.ChaseDis);
    Kill(1);
    EXPECT_FALSE(step->GetSuccessCheck());
  }
  EXPECT_EQ(Reached(), 1);
}

// A monster killed before it was stunned does not complete the lesson. The event has to bring
// another and may hand over only after stun, success and death have come in this order.
TEST_F(StageEvents, AnotherMonsterComesIfTheOneToGrabIsKilled) {
  TutorialManager& tutorial = NewObject("Tutorial").Add<TutorialManager>();
  Play(R"(<Event_Stage_Tutorial at="First" Type="GRAB_ATTACK" SpawnGroup="Group" nextEventStage="Last"/>
      <Spawn_Info at="Group" monsterIndex="1" z="5"/>)");
  ASSERT_TRUE(Fighting(1));
  tutorial.IsTutorialState = true;
  Kill(1); // before it is stunned
  Wait(3);
  EXPECT_EQ(Reached(), 0);
  ASSERT_TRUE(Fighting(1));
  EXPECT_TRUE(Enters(*OfRow(1), E_MonsterState::STUN));
  area->currentActiveEvent.As<Event_Stage_Tutorial>()->CurrEventSuccess();
  Kill(1);
  EXPECT_EQ(Reached(), 1);
}

// The area starts with its LastEvent, so the count shows when the raid begins. The opening would
// last 9 seconds; a tap has to end it early, while the scene of type SKIP plays for 1 second.
TEST_F(StageEvents, ATapSkipsTheOpeningOfARaidOnce) {
  const auto stage = Template(R"(<template name="Raid"> <StageManager/>
      <StageArea at="Area" startEvent="Area"/> <LastEvent at="Area"/>
      <Cutscene at="Opening/Scene" duration="9"/> <Cutscene at="Short/Scene" duration="1"/>
      <CutSceneManager> <lst_cutScene cutScene="Opening/Scene" cutSceneType="RAID_OPENING"/>
        <lst_cutScene cutScene="Short/Scene" cutSceneType="SKIP"/> </CutSceneManager> </template>)")
                         ->Copy();
  CutSceneManager& cutscenes = *CutSceneManager::instance;
  int ends = 0;
  // The opening is the first entry of the list. Counting its ends proves that two taps skip it
  // once.
  cutscenes.lst_cutScene.front().cutScene->CutsceneFinished.Add([&](Cutscene&) { ++ends; });
  cutscenes.PlayCutScene(E_EVENT_CUT_SCENE_TYPE::RAID_OPENING);
  Strike(Key::F9);
  Strike(Key::F9);
  EXPECT_EQ(ends, 0);
  Wait(0.6);
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(stage->GetBelow<LastEvent>()->activations, 1);
  EXPECT_FALSE(stage->Find("Opening")->Shown());
  EXPECT_TRUE(cutscenes.IsPlaying());
  Wait(0.5);
  EXPECT_FALSE(cutscenes.IsPlaying());
}

// The track switches Opening/Raid on at 1.8 of 2 seconds. The raid must not have begun at 1.6, and
// at 2.2, when both that mark and the end of the scene have passed, it must have begun once and
// not twice.
TEST_F(StageEvents, ARaidBeginsWhenItsOpeningHasBeenWatched) {
  const auto stage = Template(R"(<template name="Raid"> <StageManager/>
      <StageArea at="Area" startEvent="Area"/> <LastEvent at="Area"/>
      <Cutscene at="Opening/Scene" duration="2"/> <CutsceneEnd at="Opening/Raid"/> <object at="Opening/Raid" active="0"/>
      <ActorTrackGroup at="Opening/Scene" actor="Opening/Raid" start="1.8"/>
      <CutSceneManager> <lst_cutScene cutScene="Opening/Scene" cutSceneType="RAID_OPENING"/> </CutSceneManager>
      </template>)")
                         ->Copy();
  const auto& raid = *stage->GetBelow<LastEvent>();
  CutSceneManager::instance->PlayCutScene(E_EVENT_CUT_SCENE_TYPE::RAID_OPENING);
  Wait(1.6);
  EXPECT_EQ(raid.activations, 0);
  Wait(0.6);
  EXPECT_EQ(raid.activations, 1);
  EXPECT_FALSE(CutSceneManager::instance->IsPlaying());
}

} // namespace
