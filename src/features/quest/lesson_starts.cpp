// When a lesson starts automatically, and how the hero then goes on with what he did.
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "engine/base/game_time.h"
#include "engine/scene/scene.h"
#include "features/notices/begining_notice_manager.h"
#include "features/quest/lesson_needs.h"
#include "features/quest/lesson_pace.h"
#include "features/quest/quest_guide_manager.h"
#include "features/quest/quest_tap.h"
#include "features/quest/quest_windows.h"
#include "features/quest/windows/ui_world_quest_info.h"
#include "features/quest/windows/ui_world_quest_manager.h"
#include "features/quest/windows/ui_world_quest_slot.h"
#include "features/tutorial/tutorial_manager.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "tables/rows/kinds/quest_ids.h"
#include "tables/rows/kinds/quest_kinds.h"
#include "tables/rows/kinds/tutorial_kinds.h"
#include "ui/hub/alarm_message_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/errands.h"
#include "world/hero/seen_auto_button.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/hunting/auto_under_way.h"
#include "world/messages/receivers.h"
#include "world/monsters/world_map_monster_controller.h"
#include "world/travel/path_guide_manager.h"

using Guide = QuestGuideManager;
using Lessons = QuestLessons;
using eQuestIdTutorial::QUEST_GRADE_UP;

namespace {

// Returns true if the hero is where the quest's monsters are. A scroll's hunt goes on wherever he is.
bool IsAtHunt(const QuestInfo& quest) {
  constexpr float radius = 40;
  if (!quest.QuestMMO) return true;
  const auto* ground = PathGuideManager::instance().GetPathNode_Portal(quest.QuestMMO->progress_npc_portalID);
  const auto hero = FieldHero();
  return !ground || (hero && ground->sceneName == ActiveScene() &&
                     glm::distance(ground->position, hero->Object().Position()) < radius);
}

bool IsBossInSight() {
  const auto field = WorldMap_FieldManager::instance;
  return field && std::ranges::any_of(field->GetActiveMonsters(), [](const auto& monster) {
           const auto controller = monster->template Get<WorldMap_Monster_Controller>();
           return controller && controller->monsterClass != TABLE_CLASS_NORMAL;
         });
}

// Returns true if the hero can try AUTO here. If the player has put him on AUTO, no lesson interrupts that.
bool IsReadyToHunt() {
  const auto hero = FieldHero();
  return hero && !hero->IsDead() && (hero->IsAuto() || !hero->IsNavigation()) && !hero->IsOnPlayersAuto() &&
         IsPreyNear() && !IsBossInSight();
}

bool IsFreeToLearn(const QuestInfo& lesson) {
  const UserInfo& player = UserInfo::instance();
  const auto tracker = UI_WorldQuest_Manager::instance;
  const auto window = UI_WorldQuest_Info::instance;
  if (TutorialManager::IsRunning() || (window && window->IsQuestInfo) || !tracker ||
      !tracker->RowOf(lesson.QuestID) || player.IsAutoPilot_GoTo())
    return false;
  if (IsTaughtInFights(lesson)) return IsReadyToHunt();
  const std::int32_t followed = player.GetCurrentQuestID();
  if ((followed != -1 && followed != lesson.QuestID) || IsInDanger()) return false;
  // A lesson would stop the hero's walk, or close the window that the player has just opened. In castles, the
  // mine and battles, it could lead to a game mode that can't be entered from there.
  const auto* hero = WorldHero();
  return lesson.Complete || !(IsPageOpen() || IsInSpecialPlace() || (hero && hero->IsNavigation()));
}

// Returns what the lesson on AUTO interrupts, or null. If the hero follows no quest, the player may be
// hunting by hand for the main quest.
Guide::Quest QuestUnderWay(const Guide& guide) {
  const auto hero = FieldHero();
  if (const auto followed = guide.GetCurrentQuestInfo(UserInfo::instance().GetCurrentQuestID()))
    return followed;
  if (!hero || hero->IsOnPlayersAuto()) return nullptr; // the player has put the hero on AUTO
  const auto story = guide.GetCurrentQuestInfo(guide.GetCurrent_MainQuestID());
  return story && IsHunt(*story) && story->Proceeding && IsAtHunt(*story) ? story : nullptr;
}

// Goes on with the quest that the lesson has interrupted.
Routine GoOnAfterLesson(Guide::Quest quest, bool wasOnAuto, QuestWay way) {
  while (TutorialManager::IsRunning()) co_await NextFrame();
  const auto hero = FieldHero();
  if (!hero || hero->IsDead()) co_return;
  const bool goesOn = quest && !quest->Reward;
  // The lesson has put the hero on AUTO. That only helps with a hunt, and only where its monsters are.
  if (goesOn && !(IsHunt(*quest) && IsAtHunt(*quest))) {
    hero->AutoStop();
    UserInfo::instance().SetCurrentQuestID(quest->QuestID);
    SetOutFor(quest, way);
    co_return;
  }
  if (goesOn) UserInfo::instance().SetCurrentQuestID(quest->QuestID);
  // AUTO is off if the player has skipped the lesson, so switch it on again.
  if (wasOnAuto && !hero->IsAuto()) hero->AutoStart(QuestTitleType::NONE, 0);
  if (goesOn) hero->LetQuestsLead(); // otherwise the hero would hunt on after the quest's end
}

// Returns true if the player is doing what the lesson teaches. Other lessons are about requests, which the
// server counts.
bool IsSelfTaught(const QuestInfo& lesson, double seconds) {
  if (lesson.QuestMMO && lesson.QuestMMO->tutorial == TutorialIdOf(OutGameTutorial::QUEST_CHARGE))
    return IsOpen(Page::Journal);
  const auto hero = FieldHero();
  if (!IsTaughtInFights(lesson) || !hero || !hero->IsAuto() || !hero->IsBattleState) return false;
  // On automatic quests, the hero switches AUTO on himself. Leave time for the lesson, which shows the
  // button.
  constexpr double secondsForLesson = 30;
  double& onAuto = ThisHero().Of<LessonPace>().secondsOnAuto;
  onAuto += seconds;
  return hero->IsOnPlayersAuto() || !SeenAutoButton().Get().empty() || onAuto > secondsForLesson;
}

} // namespace

bool IsTaughtInFights(const QuestInfo& quest) {
  return !quest.Complete && quest.QuestMMO &&
         quest.QuestMMO->tutorial == TutorialIdOf(OutGameTutorial::RIVIZO);
}

void ReportSelfTaught(double seconds) {
  constexpr double secondsForAnswer = 3;
  const auto guide = Guide::instance;
  double& nextReport = ThisHero().Of<LessonPace>().nextReport;
  if (TutorialManager::IsRunning() || RealTime() < nextReport) return;
  for (const Guide::Quest& quest : guide->_resultQInfo) {
    if (!IsLesson(quest->QuestMMO) || quest->Complete || quest->Reward || !IsSelfTaught(*quest, seconds))
      continue;
    nextReport = RealTime() + secondsForAnswer;
    // The first request only accepts the quest.
    if (!quest->Proceeding) return guide->Request_QuestProgress(quest->QuestID, 0, true);
    return guide->Request_QuestProgress(quest->QuestID, 0);
  }
}

bool IsInDanger() {
  const auto hero = FieldHero();
  return hero && !WorldMap_FieldManager::InTheSafeZone(hero->Object());
}

// Called after each quest list, and once the notices at the start are closed. Plans one of the lessons that
// are due. Other lessons start when the player taps their quest.
void Lessons::Exception_TutorialQuest(bool bImmediately) {
  if (BeginingNoticeManager::instance &&
      GlobalUtil::GetApplicationLoaded_SceneType() != E_SceneType::PRIVATELOBBY)
    return LogMgr::Log(LogEnum::Default, "No lesson begins while notices are shown");
  start.Stop();
  std::vector<Quest> lessons = LessonsDue();
  if (lessons.empty()) {
    guide.SetWaitResponseServer(false);
  } else {
    start = guide.StartRoutine(StartLesson(std::move(lessons), bImmediately));
  }
}

// Returns the lessons that follow somebody's words, the one on AUTO, and those that the player has done
// before. Leaves time between two lessons: the player first gets on with the main quests, and plays for a
// while. The new class comes before all lessons.
std::vector<Lessons::Quest> Lessons::LessonsDue() const {
  const auto tracker = UI_WorldQuest_Manager::instance;
  if (!tracker || !tracker->Object().Shown()) return {};
  const std::int32_t story = guide.GetCurrent_MainQuestID();
  const LessonPace& pace = ThisHero().Of<LessonPace>();
  const bool isTimeToLearn = pace.MayTeach(story) && story != eQuestIdTutorial::ADVANCE_CLASS;
  const auto isDue = [&](const Quest& quest) {
    if (quest->Reward) return false;
    // The lesson starts at a button that is only shown once the quest is accepted.
    if (quest->QuestID == QUEST_GRADE_UP)
      return pace.IsAtPause() && quest->Proceeding && !quest->Complete && quest->eRank != eQuestRank::GRADE_S;
    if (!IsLesson(quest->QuestMMO) || !Exception_TutorialProceed(*quest)) return false;
    if (quest->Complete) return true;
    if (IsTaughtInFights(*quest)) return isTimeToLearn || pace.hasAskedForAuto;
    return isTimeToLearn && pace.IsAtPause();
  };
  std::vector<Quest> lessons;
  std::ranges::copy_if(tracker->listQuestInfo, std::back_inserter(lessons), isDue);
  return lessons;
}

// Starts the first lesson for which the hero is free, once the player has read the news and has had some
// peace. A lesson that the player knows is only handed in. If the hero is free for none, they wait for
// another list.
Routine Lessons::StartLesson(std::vector<Quest> lessons, bool atOnce) {
  // Let the player read a reward or a new level first. Its banner appears a moment after the list, and closes
  // the quest's window.
  constexpr double beat = 0.1, secondsForBanner = 1.2, secondsToNews = 0.5, secondsForNews = 15;
  if (!atOnce) co_await Seconds(lessons.front()->Complete ? secondsToNews : secondsForBanner);
  guide.SetWaitResponseServer(false); // lets the player tap quests again
  for (double waited = 0;; waited += beat) {
    const auto next =
        std::ranges::find_if(lessons, [](const Quest& lesson) { return IsFreeToLearn(*lesson); });
    if (next == lessons.end()) co_return;
    const bool hasRead = !AlarmMessageManager::instance().HasNews() || waited > secondsForNews;
    if (hasRead && ((*next)->Complete || ThisHero().Of<Errands>().HasLeftInPeace())) co_return Teach(*next);
    co_await Seconds(beat);
  }
}

void Lessons::Teach(const Quest& quest) {
  if (quest->QuestID == QUEST_GRADE_UP) {
    if (TutorialManager::instance) TutorialManager::instance->QuestTutorialStart(quest->QuestMMO->tutorial);
    return;
  }
  if (quest->Complete) {
    // If the player has done the lesson's step before, hand the quest in without a window. Open the window if
    // the server refused that.
    const bool isNews = !BelongsTo(quest->QuestID) && knownLessons.insert(quest->QuestID).second;
    if (isNews && guide.IsInstanceComplete(quest->QuestID))
      return guide.Request_QuestComplete(quest->QuestID, quest->QuestMMO->npc_end_id);
  } else {
    ThisHero().Of<LessonPace>().Teach(guide.GetCurrent_MainQuestID());
  }
  BeginLesson(quest);
}

// Starts the lesson. The lesson on AUTO only pauses what the hero does.
void Lessons::BeginLesson(const Quest& quest) {
  const auto hero = FieldHero();
  if (hero && hero->GetIsWarp()) return;
  const bool interrupts = hero && IsTaughtInFights(*quest), isOnAuto = hero && hero->IsAuto();
  const Quest underWay = interrupts ? QuestUnderWay(guide) : nullptr;
  const QuestWay way = UserInfo::instance().HuntsOn() ? QuestWay::ToHunt : QuestWay::Usual;
  BeginQuest(quest);
  if (interrupts) guide.StartRoutine(GoOnAfterLesson(underWay, isOnAuto, way));
}

bool Lessons::TeachInHunt(const Quest& quest) {
  if (!FieldHero() || guide.GetWaitResponseServer() || !IsTaughtInFights(*quest)) return false;
  BeginLesson(quest);
  return true;
}
