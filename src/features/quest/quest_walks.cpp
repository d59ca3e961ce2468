// The hero's walks to a quest's target, or to a place that the player has chosen. They continue in each new
// scene.
#include "core/helpers/log_mgr.h"
#include "engine/scene/scene.h"
#include "features/quest/hero_now.h"
#include "features/quest/lesson_needs.h"
#include "features/quest/quest_guide_manager.h"
#include "features/quest/quest_tap.h"
#include "features/quest/windows/ui_world_quest_alarm.h"
#include "features/quest/windows/ui_world_quest_manager.h"
#include "features/tutorial/tutorial_manager.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "ui/hub/open_windows.h"
#include "ui/menu/menu_guards.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/hunting/auto_under_way.h"
#include "world/messages/receivers.h"
#include "world/private_lobby/lobby.h"
#include "world/travel/path_guide_manager.h"

using Guide = QuestGuideManager;

namespace {

// Quest for which the hero is being warped.
struct WarpQuest {
  bool isAwaited = false;
  std::int32_t id = -1;
  bool huntsOn = false; // although the quest is done
};

// Returns true if the player has sent the hero where a warp ends.
bool GoesWhereWarpEnds() {
  const UserInfo& player = UserInfo::instance();
  return player.IsAutoPilot_GoTo() && player.GetPathGoTo().IsWhereWarpEnds();
}

bool SetOut(const PointInfo& point) {
  if (point.position == Vec3(0)) return false;
  PathGuideManager::PathFind_Start(point);
  return true;
}

} // namespace

bool Guide::Call_PathFind(const PathGoTo& goal) {
  const PointInfo point = PathGuideManager::instance().NextPathPoint(goal);
  // Drop the order if no way leads there, as from a castle. Otherwise the hero would set out later, in
  // another scene.
  if (point.position == Vec3(0)) return false;
  PathGoTo order = goal;
  order.onArrival = AutoUnderWay();
  ThisHero().Of<Errands>().SentElsewhere(LookAtHero());
  UserInfo& player = UserInfo::instance();
  if (player.GetCurrentQuestID() != -1) Naigation_Stop(eSTATUSPLAYER_AUTOPILOT::EVENT_CLICK);
  // End AUTO before the goal is stored, or the end of its walk to a monster would drop the goal.
  if (const auto hero = Fighter(); hero && hero->IsAuto()) hero->AutoStop();
  player.SetAutoPilot_GoTo(&order, -1);
  return SetOut(point);
}

void Guide::Call_PathFind_Auto(std::int32_t questID) {
  if (!UserInfo::instance().IsAutoPilot()) return;
  const Quest quest = GetCurrentQuestInfo(questID);
  if (!quest) {
    if (!UserInfo::instance().IsAutoPilot_GoTo())
      return LogMgr::LogWarning(LogEnum::Default, "The player's list lacks quest {}", questID);
    if (GoesWhereWarpEnds()) {
      UserInfo::instance().ResetAutoPilot_GoTo();
      return GoOnWithAuto(UserInfo::instance().GetPathGoTo().onArrival);
    }
    SetOut(PathGuideManager::instance().NextPathPoint(UserInfo::instance().GetPathGoTo()));
    return;
  }
  if (AsksForLevel(*quest)) return LogMgr::Log(LogEnum::Default, "No way leads to a higher level");
  const QuestWay way = UserInfo::instance().HuntsOn() ? QuestWay::ToHunt : QuestWay::Usual;
  const PointInfo point = PathGuideManager::instance().NextPathPoint(quest.get(), way);
  if (point._directWarp == DirectWarp::WARP_IN) return SetOutFor(quest, way); // no way leads into castles
  // Start the talk if the hero stands beside the quest's NPC. Otherwise, it starts when he arrives.
  if (SetOut(point) && quest->QuestMMO && UI_WorldQuest_Alarm::instance &&
      PathGuideManager::IsDestination(point))
    UI_WorldQuest_Alarm::instance->ExecuteTargetNPC(questID);
}

// Continues the quest after a talk. First waits until the server has accepted the quest, because a talk
// without any lines ends before the answer arrives.
Routine Guide::GoOnAfterTalk(Quest quest) {
  constexpr int tries = 25;
  constexpr double interval = 0.2;
  co_await NextFrame();
  for (int i = 0; i < tries && !quest->Proceeding; ++i) co_await Seconds(interval);
  const UserInfo& player = UserInfo::instance();
  const std::string scene(ActiveScene());
  const std::int32_t goal = player.GetCurrentQuestID();
  const bool follows = goal == quest->QuestID;
  // Leave the player some peace after the talk, and after each window that he opens meanwhile.
  const bool mayBeTaught = IsTaughtAfterTalk(*quest);
  if (mayBeTaught)
    co_await Until([&scene] {
      return ThisHero().Of<Errands>().HasLeftInPeace() || IsHeroUnderWay() || TutorialManager::IsRunning() ||
             ActiveScene() != scene;
    });
  // The player may have sent the hero elsewhere meanwhile.
  const std::int32_t newGoal = player.GetCurrentQuestID();
  const bool hasOtherQuest = newGoal != -1 && newGoal != goal && newGoal != quest->QuestID;
  if (player.IsAutoPilot_GoTo() || hasOtherQuest || ActiveScene() != scene) co_return;
  if (!IsPageOpen()) lessons.TeachAfterTalk(*quest);
  const bool isTaught = TutorialManager::IsRunning(); // the lesson may also have been started elsewhere
  if (isTaught) {
    while (TutorialManager::IsRunning()) co_await NextFrame();
    if (follows) UserInfo::instance().SetCurrentQuestID(quest->QuestID);
  }
  if (!follows || !quest->Proceeding) co_return;
  if (quest->Complete) {
    // The player has done it in a window of his own, so the hero hands it in.
    if (mayBeTaught && !isTaught) ThisHero().Of<Errands>().GoOn();
    co_return;
  }
  const PointInfo point = PathGuideManager::instance().NextPathPoint(quest.get());
  Errands& errands = ThisHero().Of<Errands>();
  const bool isErrand = errands.HasSetOutFor(quest->QuestID);
  errands.SetOut(quest->QuestID);
  if (point._directWarp == DirectWarp::WARP_IN) co_return BeginQuest(quest); // no way leads into castles
  SetOut(point);
  // If the quest leads nowhere, only the player can do it, and the hero goes on with other quests. If the
  // player has tapped the quest and knows how it is done, he probably does it now, and the hero waits.
  if ((isTaught || isErrand) && PathGuideManager::IsDestination(point)) errands.GoOn();
}

void Guide::Naigation_Stop(eSTATUSPLAYER_AUTOPILOT reason, WalkEnd end) {
  const std::int32_t current = UserInfo::instance().GetCurrentQuestID();
  if (!Stroller() && !Fighter()) return;
  // Keep the plan of a hero without a goal, who is on his way to the safe zone. AUTO goes on without a plan.
  const bool isOnAuto = Fighter() && Fighter()->IsAuto();
  if (reason == eSTATUSPLAYER_AUTOPILOT::SCENE_CHANGE && IsHeroUnderWay() && !isOnAuto &&
      UserInfo::instance().IsAutoPilot())
    ThisHero().Of<Errands>().WalkStopped(std::max(current, 0));
  StopHeroNavigation(reason);
  // Forget the place that the player has chosen even if the hero stands still: he may have been hit, have
  // just arrived in a scene, or have found no way.
  if (reason == eSTATUSPLAYER_AUTOPILOT::EVENT_CLICK) UserInfo::instance().ResetAutoPilot_GoTo();
  if (!end.keepsQuest) UnmarkFollowed();
}

void Guide::Display_NaigationFX(bool visible) {
  if (const auto hero = Stroller()) hero->Display_NavigationFX(visible);
  if (const auto hero = Fighter()) hero->Display_NavigationFX(visible);
}

// Continues the quest in a new place. No way leads to a higher level, so the hero hunts for that where the
// quest's ticket has brought him.
Routine Guide::AutoPilot_Player() {
  if (GoesWhereWarpEnds()) co_await Seconds(1); // until the server has shown the monsters there
  const std::int32_t followed = UserInfo::instance().GetCurrentQuestID();
  const Quest quest = GetCurrentQuestInfo(followed);
  const auto hero = FieldHero();
  if (hero && quest && AsksForLevel(*quest)) {
    hero->AutoStart(QuestTitleType::NONE, 0);
  } else {
    Call_PathFind_Auto(followed);
  }
  co_await NextFrame();
}

void Guide::FuncPortalEnterAfter_AutoStart() {
  if (UserInfo::instance().IsAutoPilot()) StartRoutine(AutoPilot_Player());
}

void Guide::Set_UserForceReturnHunt(bool returns) {
  UserInfo::instance().SetHuntsOn(returns);
}

void Guide::SetQuestWarpAfter_AutoStart(bool start, std::int32_t questID, bool huntsOn) {
  ThisHero().Of<WarpQuest>() = {start, questID, huntsOn};
}

// Forgets why the hero was to be warped, because the server has refused the warp.
void Guide::ResetQuestWarpAfter_AutoStart() {
  SetQuestWarpAfter_AutoStart(false, -1);
  if (GoesWhereWarpEnds()) UserInfo::instance().ResetAutoPilot_GoTo();
}

// Makes the hero follow the quest again for which he has been warped, or ends the order that led him here.
void Guide::FuncQuestWarpAfter_AutoStart(bool warp) {
  const auto [isAwaited, quest, huntsOn] = std::exchange(ThisHero().Of<WarpQuest>(), {});
  if (!isAwaited && !GoesWhereWarpEnds()) return;
  if (isAwaited) UnmarkFollowed();
  if (quest != -1) {
    UserInfo::instance().SetCurrentQuestID(quest);
    UserInfo::instance().SetHuntsOn(huntsOn);
    UpdateFirstNPC_Alarm();
  }
  if (warp) StartRoutine(AutoPilot_Player());
}
