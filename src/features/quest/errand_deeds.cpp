// Errands: what the hero does automatically, in which order and when. README.md has the table.
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/settings/game_option.h"
#include "engine/base/game_time.h"
#include "engine/host/input.h"
#include "engine/scene/scene.h"
#include "features/notices/begining_notice_manager.h"
#include "features/quest/first_fight.h"
#include "features/quest/lesson_pace.h"
#include "features/quest/prey_near.h"
#include "features/quest/quest_guide_manager.h"
#include "features/quest/quest_tap.h"
#include "features/quest/windows/ui_world_quest_alarm.h"
#include "features/quest/windows/ui_world_quest_info.h"
#include "features/quest/windows/ui_world_quest_manager.h"
#include "features/quest/windows/ui_world_quest_slot.h"
#include "features/tutorial/tutorial_manager.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "tables/rows/kinds/quest_ids.h"
#include "tables/rows/kinds/quest_kinds.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "ui/hub/alarm_message_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/popups/alerts.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/monsters/world_map_monster_controller.h"
#include "world/travel/path_guide_manager.h"

using Guide = QuestGuideManager;
using enum Errand::Kind;
using eQuestIdTutorial::QUEST_GRADE_UP;

namespace {

constexpr double secondsToRead = 8; // longest time for which the next quest waits for banners
constexpr double secondsToHint = 12; // until a player who hands quests in himself is reminded
constexpr int experiencedFrom = 10; // first level without reminders
constexpr double secondsToLook = 0.8; // pause before the next quest
constexpr double secondsForReward = 1.5; // until the banner of a new level appears
constexpr double secondsBetweenLessons = 240;
constexpr double secondsToFight = 6; // after this time without a touch, the player isn't fighting
constexpr double secondsToTravel = 60; // longest time between an order to go to a scene and its beginning

// Tells whether the current hero has been in a scene with quests since the player chose him.
struct QuestScenes {
  bool hasSeenOne = false;
};

// Returns true if the player wants quests to go on automatically. An errand checks this again when it starts,
// because the player may change his mind while the hero waits.
bool GoesOnByHimself() {
  return GameOption::instance && GameOption::instance->isAutoQuestProcess;
}

bool IsReadingOfQuest() {
  return UI_WorldQuest_Info::instance && UI_WorldQuest_Info::instance->IsQuestInfo;
}

// Returns true if the hero walks or is on AUTO.
bool IsUnderWay() {
  const auto* hero = WorldHero();
  const auto fighter = FieldHero();
  return (hero && hero->IsNavigation()) || (fighter && fighter->IsAutoMode());
}

// Returns true if the hero walks, hunts or fights.
bool IsBusy() {
  const auto fighter = FieldHero();
  return IsUnderWay() || (fighter && fighter->IsBattleState);
}

bool IsHuntedForHere(const QuestInfo& quest) {
  const auto* ground = PathGuideManager::instance().GetPathNode_Portal(quest.QuestMMO->progress_npc_portalID);
  return ground && ground->sceneName == ActiveScene();
}

// Returns true if the hero is where the quest's monsters are. A scroll's hunt goes on wherever he is.
bool IsAtHunt(const QuestInfo& quest) {
  constexpr float radius = 40;
  if (!quest.QuestMMO) return true;
  const auto* ground = PathGuideManager::instance().GetPathNode_Portal(quest.QuestMMO->progress_npc_portalID);
  const auto hero = FieldHero();
  return !ground || (hero && ground->sceneName == ActiveScene() &&
                     glm::distance(ground->position, hero->Object().Position()) < radius);
}

bool IsWalkingFor(std::int32_t questID) {
  const auto* hero = WorldHero();
  return hero && hero->IsNavigation() && UserInfo::instance().GetCurrentQuestID() == questID;
}

// Returns true for the lesson about AUTO, which needs monsters nearby. It may interrupt a hunt.
bool IsTaughtInFights(const QuestInfo& quest) {
  constexpr std::int32_t fightsAlone = 209;
  return !quest.Complete && quest.QuestMMO && quest.QuestMMO->tutorial == fightsAlone;
}

bool IsBossInSight() {
  const auto field = WorldMap_FieldManager::instance;
  return field && std::ranges::any_of(field->GetActiveMonsters(), [](const auto& monster) {
           const auto controller = monster->template Get<WorldMap_Monster_Controller>();
           return controller && controller->monsterClass != TABLE_CLASS_NORMAL;
         });
}

bool IsReadyToHunt() {
  const auto hero = FieldHero();
  return hero && !hero->IsDead() && (hero->IsAuto() || !hero->IsNavigation()) && IsPreyNear() &&
         !IsBossInSight();
}

// Returns the quest that the lesson on AUTO interrupts, or null. If the hero follows no quest, the player may
// be hunting by hand for the main quest.
Guide::Quest HuntUnderWay(const Guide& guide) {
  const auto hero = FieldHero();
  if (const auto followed = guide.GetCurrentQuestInfo(UserInfo::instance().GetCurrentQuestID()))
    return followed;
  if (!hero || hero->isClicked_AutoHunting) return nullptr; // the player has put the hero on AUTO
  const auto story = guide.GetCurrentQuestInfo(guide.GetCurrent_MainQuestID());
  return story && IsHunt(*story) && story->Proceeding && IsHuntedForHere(*story) ? story : nullptr;
}

// Goes on with the quest that the lesson has interrupted.
Routine HuntOnAfterLesson(Guide::Quest hunt, bool wasOnAuto) {
  while (TutorialManager::IsRunning()) co_await NextFrame();
  const auto hero = FieldHero();
  if (!hero || hero->IsDead()) co_return;
  const bool goesOn = hunt && !hunt->Reward;
  // The lesson has put the hero on AUTO. That only helps with a hunt, and only where its monsters are.
  if (goesOn && !(IsHunt(*hunt) && IsAtHunt(*hunt))) {
    hero->AutoStop();
    UserInfo::instance().SetCurrentQuestID(hunt->QuestID);
    TapQuest(hunt);
    co_return;
  }
  if (goesOn) UserInfo::instance().SetCurrentQuestID(hunt->QuestID);
  // AUTO is off if the player has skipped the lesson, so switch it on again.
  if (wasOnAuto && !hero->IsAuto()) hero->AutoStart(QuestTitleType::NONE, 0);
  if (goesOn) hero->isClicked_AutoHunting = false; // or the hero would hunt on after the quest's end
}

// Returns the seconds for which the hero waits before he hands in a quest. He waits longer after a hunt,
// because a fight by hand has pauses.
double RestBefore(const QuestInfo& done) {
  return IsHunt(done) ? 5 : 1;
}

} // namespace

bool IsInDanger() {
  const auto hero = FieldHero();
  return hero && !WorldMap_FieldManager::InTheSafeZone(hero->Object());
}

bool IsPreyNear() {
  constexpr float reach = 12;
  const auto hero = FieldHero();
  const auto field = WorldMap_FieldManager::instance;
  if (!hero || !field) return false;
  return std::ranges::any_of(field->GetActiveMonsters(), [&](const auto& monster) {
    return glm::distance(monster->Position(), hero->Object().Position()) < reach &&
           !field->CannotBeAttacked(monster);
  });
}

// A lesson needs safe ground, and handing in a quest needs a pause in the fight. The next quest waits for
// neither, or the hero would stand among monsters until he dies once AUTO has stopped.
bool Guide::IsHeroFree(const Errand& errand) const {
  const UserInfo& player = UserInfo::instance();
  const std::int32_t followed = player.GetCurrentQuestID();
  const bool isSentElsewhere = player.IsAutoPilot_GoTo() || (followed != -1 && followed != errand.quest);
  const auto tracker = UI_WorldQuest_Manager::instance;
  if (errand.kind == Lesson) {
    const Quest lesson = GetCurrentQuestInfo(errand.quest);
    if (!lesson || TutorialManager::IsRunning() || IsReadingOfQuest() || !tracker ||
        !tracker->RowOf(errand.quest))
      return false;
    if (IsTaughtInFights(*lesson)) return !player.IsAutoPilot_GoTo() && IsReadyToHunt();
    if (isSentElsewhere || IsInDanger()) return false;
    // A lesson would stop the hero's walk, or close the window that the player has just opened.
    const auto* hero = WorldHero();
    return lesson->Complete || !(IsPageOpen() || (hero && hero->IsNavigation()));
  }

  // Don't lead the hero away while the player reads a window or follows a lesson, while the hero is dead, or
  // from a place that the player has chosen, such as the duel grounds.
  const auto fighter = FieldHero();
  if (waitResponse_Server || IsPageOpen() || TutorialManager::IsRunning() || (fighter && fighter->IsDead()) ||
      !IsPublicTownOrOpenField(GlobalUtil::GetApplicationLoaded_SceneType()) ||
      GlobalUtil::GetApplicationLoaded_SubSceneType({}, true) != E_FIELDSCENE_SUBTYPE::NONE)
    return false;
  if (errand.kind != HandIn) { // other errands open a question or a talk, which would hide the banners
    const bool hasReadNews = newsSeconds == 0 || newsSeconds > secondsToRead;
    return hasReadNews && tracker && tracker->Object().Shown();
  }
  const auto* hero = WorldHero();
  const bool wasSentHere = sentElsewhereAt && *sentElsewhereAt > sceneBeganAt - secondsToTravel;
  const Quest done = GetCurrentQuestInfo(errand.quest);
  if (wasSentHere && done && done->QuestMMO && IsElsewhere(done->QuestMMO->npc_end_id)) return false;
  // A hero who is only being hit has to leave, or he stands there until he dies.
  const bool fightsByHand = fighter && fighter->IsBattleState && RealTime() < lastTouchAt + secondsToFight;
  const bool fights = fightsByHand || (fighter && (fighter->IsAutoMode() || fighter->MoveInputCheck()));
  return !isSentElsewhere && !fights && !(hero && hero->IsNavigation());
}

void Guide::Plan(const Errand& errand) {
  const bool isPlanned = std::ranges::any_of(errands, [&errand](const Errand& other) {
    return other.kind == errand.kind && other.quest == errand.quest;
  });
  if (isPlanned) return;
  if (!errandRunner.Running()) {
    lastTouchAt = RealTime();
    newsSeconds = 0;
  }
  errands.insert(std::ranges::upper_bound(errands, errand.kind, {}, &Errand::kind), errand);
  if (!errandRunner.Running()) errandRunner = StartRoutine(RunErrands());
}

void Guide::Drop(Errand::Kind kind) {
  std::erase_if(errands, [kind](const Errand& errand) { return errand.kind == kind; });
}

void Guide::ForgetErrands() {
  Drop(Return);
  Drop(NextQuest);
  Drop(HandIn);
  autoProcessQuestType = QuestRepeatType::NONE;
  stageQuest = 0;
  sentElsewhereAt.reset();
}

// Drops all errands when a new scene begins. If the hero was about to begin the next quest, he begins it in
// the new scene, or after his return from a stage. Another hero doesn't.
void Guide::PauseErrands() {
  if (!std::exchange(ThisHero().Of<QuestScenes>().hasSeenOne, true)) ForgetErrands();
  const bool isAboutToGoOn = autoProcessQuestType != QuestRepeatType::NONE ||
                             std::ranges::count(errands, NextQuest, &Errand::kind) > 0;
  errands.clear();
  sceneBeganAt = RealTime();
  autoProcessQuestType = isAboutToGoOn ? QuestRepeatType::MISSION_MAIN : QuestRepeatType::NONE;
}

// Starts the first errand once the hero has been free for it for long enough. A lesson only waits until the
// player has read the banners. If the hero isn't free then, the lesson is dropped, and planned again with the
// next quest list.
Routine Guide::RunErrands() {
  constexpr double beat = 0.1, secondsForNews = 15;
  for (co_await Seconds(beat); !errands.empty(); co_await Seconds(beat)) {
    if (!Touches().empty()) lastTouchAt = RealTime();
    if (const auto hero = FieldHero(); hero && hero->IsDead()) sentElsewhereAt.reset();
    newsSeconds = AlarmMessageManager::instance().HasNews() ? newsSeconds + beat : 0;
    Errand& next = errands.front();
    const bool isFree = IsHeroFree(next), isLesson = next.kind == Lesson;
    next.rested = isFree || isLesson ? next.rested + beat : 0;
    if (next.rested < next.rest) continue;
    if (isLesson) {
      waitResponse_Server = false; // lets the player tap quests again
      if (newsSeconds > 0 && next.rested < secondsForNews) continue;
    }
    const Errand errand = next;
    errands.erase(errands.begin());
    if (isFree) GoAbout(errand);
  }
}

void Guide::GoAbout(const Errand& errand) {
  if (errand.kind == FirstFight) return OfferFirstFight();
  const Quest quest = GetCurrentQuestInfo(errand.quest);
  if (!quest || quest->Reward) return;
  if (errand.kind == Lesson) return Teach(quest);
  if (errand.kind == Return) return GoToReturn(quest);
  if (!GoesOnByHimself()) {
    if (errand.kind == HandIn && offered.insert(errand.quest).second) ShowTooltipText("IDS_Quest_Done_Hint");
    return;
  }
  errand.kind == NextQuest ? TakeUp(quest) : GoToHandIn(quest);
}

void Guide::NoteSetOut(std::int32_t questID) {
  sentElsewhereAt.reset();
  setOutFor = questID;
  setOutAt = RealTime();
}

bool Guide::HasJustSetOut(std::int32_t questID) const {
  constexpr double secondsOfLateTaps = 1.5;
  return questID == setOutFor && RealTime() < setOutAt + secondsOfLateTaps;
}

// Lessons that quests teach.

// Called after each quest list, and once the notices at the start are closed. Plans to hand in lessons that
// the player has done already. Plans the next lesson if an NPC has just finished talking; otherwise, it
// starts when the player taps its quest.
void Guide::Exception_TutorialQuest(bool bImmediately) {
  // Let the player read a reward or a new level first. Its banner appears a moment after the list, and closes
  // the quest's window.
  constexpr double secondsForBanner = 1.2, secondsToNews = 0.5;
  if (BeginingNoticeManager::instance &&
      GlobalUtil::GetApplicationLoaded_SceneType() != E_SceneType::PRIVATELOBBY)
    return LogMgr::Log(LogEnum::Default, "[Skip] Exception_TutorialQuest 실행 하지 않음");
  Drop(Lesson);
  const bool isAtPause = ThisHero().Of<LessonPace>().IsAtPause();
  const auto tracker = UI_WorldQuest_Manager::instance;
  if (tracker && tracker->Object().Shown()) {
    for (const Quest& quest : tracker->listQuestInfo) {
      const bool isGraded = quest->QuestID == QUEST_GRADE_UP;
      if (!isAtPause && !quest->Complete && !IsTaughtInFights(*quest)) continue;
      if (!quest->Reward && (isGraded || (IsLesson(quest->QuestMMO) && Exception_TutorialProceed(*quest))))
        Plan({Lesson, quest->QuestID, bImmediately ? 0 : quest->Complete ? secondsToNews : secondsForBanner});
    }
  }
  if (errands.empty() || errands.front().kind != Lesson) waitResponse_Server = false;
}

void Guide::Teach(const Quest& quest) {
  if (quest->QuestID == QUEST_GRADE_UP) {
    // The lesson starts at a button that is only shown once the quest is accepted.
    if (quest->Proceeding && !quest->Complete && quest->eRank != eQuestRank::GRADE_S &&
        TutorialManager::instance)
      TutorialManager::instance->QuestTutorialStart(quest->QuestMMO->tutorial);
    return;
  }
  if (quest->Complete) {
    // If the player has done the lesson's step before, hand the quest in without a window. Open the window if
    // the server refused that.
    const bool isNews = tutorial_questID != quest->QuestID && offered.insert(quest->QuestID).second;
    if (isNews && IsInstanceComplete(quest->QuestID))
      return Request_QuestComplete(quest->QuestID, quest->QuestMMO->npc_end_id);
  } else {
    // Leave time between two lessons: the player first gets on with the main quests, and plays for a while.
    const std::int32_t story = GetCurrent_MainQuestID();
    auto& pace = ThisHero().Of<LessonPace>();
    if (RealTime() < pace.nextAt || std::exchange(pace.story, story) == story) return;
    pace.nextAt = RealTime() + secondsBetweenLessons;
  }
  BeginLesson(quest);
}

// Taps the lesson's quest. The lesson on AUTO only pauses a hunt.
void Guide::BeginLesson(const Quest& quest) {
  const auto hero = FieldHero();
  const bool interruptsHunt = hero && IsTaughtInFights(*quest), isOnAuto = hero && hero->IsAuto();
  const Quest hunt = interruptsHunt ? HuntUnderWay(*this) : nullptr;
  Naigation_Stop(eSTATUSPLAYER_AUTOPILOT::EVENT_CLICK, quest->QuestID, false, true);
  if (interruptsHunt) UserInfo::instance().SetCurrentQuestID(-1); // or the tap would only end the hunt
  TapQuest(quest, {.noResponseServer = true});
  if (interruptsHunt) StartRoutine(HuntOnAfterLesson(hunt, isOnAuto));
}

bool Guide::TeachInHunt(const Quest& quest) {
  if (!FieldHero() || waitResponse_Server || !IsTaughtInFights(*quest)) return false;
  BeginLesson(quest);
  return true;
}

// Choosing the quest with which the hero continues.

void Guide::BeginByItself() {
  if (!GoesOnByHimself()) return;
  autoProcessQuestType = QuestRepeatType::MISSION_MAIN;
  PlanNextQuest();
}

void Guide::NoteSentElsewhere() {
  sentElsewhereAt = RealTime();
}

void Guide::GoOnIfIdle() {
  if (!IsBusy()) BeginByItself();
}

void Guide::RemindIfIdle() {
  StartRoutine(SayHowToGoOn());
}

Routine Guide::SayHowToGoOn() {
  constexpr double secondsToSetOut = 4;
  co_await Seconds(secondsToSetOut);
  if (!IsUnderWay() && !IsAnythingOpen()) ShowTooltipText("IDS_Quest_Walk_Stopped");
}

// Continues with the next quest of the same kind, unless another quest is waiting already. A lesson is
// followed by a main quest.
void Guide::GoOnAfter(const QuestInfo& done) {
  const bool isAnotherNext = std::ranges::any_of(errands, [&done](const Errand& errand) {
    return errand.kind == NextQuest && errand.quest != done.QuestID;
  });
  if (isAnotherNext || autoProcessQuestType != QuestRepeatType::NONE) return;
  autoProcessQuestType = IsLesson(done.QuestMMO) ? QuestRepeatType::MISSION_MAIN : RepeatTypeOf(done);
}

// Plans the next quest of the kind that goes on automatically, or the first quest in the list if there is
// none of that kind.
void Guide::PlanNextQuest() {
  if (bReseted) return; // a new scene doesn't know yet what is done
  const Quest played = GetCurrentQuestInfo(stageQuest);
  if (IsCompleteQuest(stageQuest) || (played && played->Complete)) {
    stageQuest = 0;
    autoProcessQuestType = QuestRepeatType::MISSION_MAIN;
  }
  if (!GoesOnByHimself() || autoProcessQuestType == QuestRepeatType::NONE || _resultQInfo.empty()) return;
  const auto ofKind = std::ranges::find(_resultQInfo, autoProcessQuestType,
                                        [](const Quest& quest) { return RepeatTypeOf(*quest); });
  const QuestInfo& next = ofKind != _resultQInfo.end() ? **ofKind : *_resultQInfo.front();
  // This quest is being handed in, and its successor isn't listed yet.
  if (next.QuestID == beingHandedIn) return;
  autoProcessQuestType = QuestRepeatType::NONE;
  if (!next.QuestMMO) return;
  Drop(NextQuest);
  Plan({NextQuest, next.QuestID, secondsToLook});
}

// Returns another quest for which the NPC beside the hero can reward him now, or null.
Guide::Quest Guide::DueHere(const QuestInfo& next) const {
  const auto alarm = UI_WorldQuest_Alarm::instance;
  return FirstCurrent([&](const QuestInfo& quest) {
    return quest.QuestMMO && quest.Proceeding && quest.Complete && !quest.Reward &&
           quest.QuestMMO->npc_end_id != 0 && quest.QuestID != next.QuestID &&
           !offered.contains(quest.QuestID) && alarm && alarm->IsTargetNPC(quest.QuestID);
  });
}

void Guide::TakeUp(const Quest& quest) {
  if (const auto hero = FieldHero(); hero && hero->GetState() == E_PC_State::ACTIVATE_GADGET)
    hero->pcState->ChangeState(E_PC_State::IDLE);
  // The lesson about grades taps this quest itself at its end.
  const bool isTaught = quest->QuestID == QUEST_GRADE_UP && quest->Proceeding;
  const bool isUnderWay =
      IsBusy() && !quest->Complete && UserInfo::instance().GetCurrentQuestID() == quest->QuestID;
  if (isTaught || isUnderWay) return; // a tap would stop the hero
  if (const Quest due = DueHere(*quest)) {
    Plan({NextQuest, quest->QuestID, secondsToLook}); // first hand in `due`, then continue with `quest`
    offered.insert(due->QuestID);
    return TapQuest(due);
  }
  // If the quest is also planned to be handed in, do only that. Otherwise, its window would open again after
  // the player has closed it.
  const auto handsIn = [&quest](const Errand& errand) {
    return errand.kind == HandIn && errand.quest == quest->QuestID;
  };
  if (std::erase_if(errands, handsIn) > 0) return GoToHandIn(quest);
  TapQuest(quest);
  NoteSetOut(quest->QuestID);
}

// The lesson in fighting by hand.

// Called after each quest list. When the hero comes back from the lesson, he continues with his quests.
void Guide::PlanFirstFight() {
  if (IsBackFromFirstFight()) BeginByItself();
  if (IsFirstFightDue()) Plan({FirstFight, 0, secondsForReward});
}

// Sending the hero back to an NPC who waits for him.

void Guide::PlanToReturn(const QuestInfo& quest) {
  Plan({Return, quest.QuestID, secondsToLook});
}

// Sends the hero to the quest's NPC, with whom he then talks. Does nothing if he follows the quest already,
// because another tap would stop him.
void Guide::GoToReturn(const Quest& quest) {
  const auto tracker = UI_WorldQuest_Manager::instance;
  if (tracker && UserInfo::instance().GetCurrentQuestID() != quest->QuestID)
    tracker->ExecuteQuestSlot(quest->QuestID);
}

// Handing in quests that are done.

// Called after each quest list. Plans to hand in a quest that is done, so that the player needn't tap it: a
// main quest, or the one for which the hero has set out automatically. Skips hunts on AUTO, which end by
// themselves, and hunts in other places, to which the hero would be sent back.
void Guide::PlanToHandIn() {
  const auto hero = FieldHero();
  const bool isOnAuto = hero && hero->IsAutoMode();
  const auto waits = [isOnAuto](const QuestInfo& quest) {
    return GoesOnByHimself() && IsHunt(quest) && (isOnAuto || (MayHuntOn(quest) && !IsHuntedForHere(quest)));
  };
  const Quest done = FirstCurrent([&](const QuestInfo& quest) {
    return quest.QuestMMO && quest.Complete && !quest.Reward && !waits(quest) &&
           (RepeatTypeOf(quest) == QuestRepeatType::MISSION_MAIN || quest.QuestID == setOutFor);
  });
  if (!done || offered.contains(done->QuestID)) return;
  if (GoesOnByHimself()) return Plan({HandIn, done->QuestID, RestBefore(*done)});
  if (UserInfo::instance().GetLevel() < experiencedFrom) Plan({HandIn, done->QuestID, secondsToHint});
}

void Guide::GoToHandIn(const Quest& quest) {
  offered.insert(quest->QuestID);
  // Stop the walk first, or the tap would only do that.
  Naigation_Stop(eSTATUSPLAYER_AUTOPILOT::EVENT_CLICK, quest->QuestID, false, false);
  MayHuntOn(*quest) ? GoBackToHunt(quest) : TapQuest(quest);
  NoteSetOut(quest->QuestID);
  StartRoutine(StopToRead(quest));
}

// Stops the walk when the player opens a window, and plans it again for when he has closed it.
Routine Guide::StopToRead(Quest quest) {
  const std::int32_t id = quest->QuestID;
  co_await Seconds(1);
  co_await Until([id] { return !IsWalkingFor(id) || IsPageOpen(); });
  if (!IsWalkingFor(id)) co_return;
  Naigation_Stop(eSTATUSPLAYER_AUTOPILOT::EVENT_CLICK, id, false, false);
  Plan({HandIn, id, RestBefore(*quest)});
}
