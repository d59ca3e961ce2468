/*
 * Turns the decisions of Errands into actions of the hero. FollowErrands runs in a loop, gives
 * Errands a fresh look at the hero and the time that has passed, and hands any errand it gets back
 * to GoAbout. GoAbout picks the action by the kind of errand and, for most kinds, by the current
 * state of the quest. RemindIfIdle is separate and checks once.
 */
#include "features/quest/errand_deeds.h"

#include "core/events/notices.h"
#include "engine/base/game_time.h"
#include "engine/scene/scene.h"
#include "features/quest/first_fight.h"
#include "features/quest/hero_now.h"
#include "features/quest/lesson_needs.h"
#include "features/quest/quest_guide_manager.h"
#include "features/quest/quest_tap.h"
#include "features/quest/quest_windows.h"
#include "features/quest/windows/ui_world_quest_manager.h"
#include "player/account/path_go_to.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/quest_kinds.h"
#include "ui/hub/open_windows.h"
#include "ui/menu/menu_guards.h"
#include "ui/popups/alerts.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/travel/path_guide_manager.h"

using QuestPointer = std::shared_ptr<QuestInfo>;

namespace {

QuestGuideManager& Quests() {
  return *QuestGuideManager::instance;
}

Errands& TheErrands() {
  return ThisHero().Of<Errands>();
}

void WalkToSafeZone() {
  // Leaves a walk that is under way alone, so a repeated errand doesn't start the path again.
  if (WorldHero()->IsNavigation()) return;
  const PathGoTo goal{MiddleOfSafeZone(), std::string(ActiveScene())};
  PathGuideManager::PathFind_Start(PathGuideManager::instance().NextPathPoint(goal));
}

// Begins the quest, or goes on with it.
void TakeUp(const QuestPointer& quest) {
  // Ends the use of a gadget before the hero sets out.
  if (const auto hero = FieldHero(); hero && hero->GetState() == E_PC_State::ACTIVATE_GADGET)
    hero->pcState->ChangeState(E_PC_State::IDLE);
  SetOutFor(quest);
  if (AsksForLevel(*quest)) TheErrands().GoOn(); // other quests bring a level
}

void GoToHandIn(const QuestPointer& quest) {
  // A scroll quest is completed by a request from where the hero stands, so no way is chosen.
  if (quest->QuestScroll) return Quests().Request_QuestComplete(quest->QuestID, 0);
  SetOutFor(quest, !MayHuntOn(*quest)        ? QuestWay::Usual
                   : IsHuntedForHere(*quest) ? QuestWay::ToHunt
                                             : QuestWay::ToNpc);
}

// Names the reason why the hero stands.
void ShowWhy(const QuestInfo& quest) {
  if (AsksForLevel(quest)) // a tap wouldn't help
    return CommonMethod::CreateEventOpenTooltip(Text("IDS_Quest_Waits_Level", CountConditionOf(quest)));
  // BlockedByGameMode stands last because it can show a message itself, which should happen only
  // for an unfinished stage quest.
  if (!quest.Complete && IsWonInStage(quest) && BlockedByGameMode()) return; // the player has read why
  const std::string_view key = quest.Complete ? "IDS_Quest_Done_Hint" : "IDS_Quest_Waits";
  CommonMethod::CreateEventOpenTooltip(Text(key, TitleOf(quest)));
}

void GoAbout(const Errands::Errand& errand) {
  using enum Errands::Kind;
  // These first three kinds are handled before the lookup because they don't use the quest.
  if (errand.kind == OfferFightLesson) return OfferFirstFight();
  if (errand.kind == GoToSafety) return WalkToSafeZone();
  if (errand.kind == WalkOn) return Quests().FuncPortalEnterAfter_AutoStart();
  const QuestPointer quest = Quests().GetCurrentQuestInfo(errand.quest);
  // The quest may have gone or been rewarded since the errand was chosen; then the errand is
  // dropped.
  if (!quest || quest->Reward) return;
  if (errand.kind == Hint) return ShowWhy(*quest);
  if (errand.kind == Thanks) return UI_WorldQuest_Manager::instance->ExecuteQuestSlot(quest->QuestID);
  // The quest's state decides here, not the errand's kind: a NextQuest errand can name a finished
  // quest whose NPC is beside the hero, and that one is handed in.
  quest->Complete ? GoToHandIn(quest) : TakeUp(quest);
}

} // namespace

Routine FollowErrands() {
  constexpr double beat = 0.1; // seconds
  // The wait is in the loop's step, so `continue` passes through it too. Inside the body it would
  // be skipped while there is no hero, and the loop would spin.
  for (double last = RealTime();; co_await Seconds(beat)) {
    // Measures real time instead of assuming one beat: from 10.0 to 10.13 it gives 0.13. It runs
    // before the hero is tested, so time without a hero isn't added to a later beat.
    const double passed = RealTime() - std::exchange(last, RealTime());
    if (!WorldHero()) continue;
    // Reported before Next, so that the same beat already takes the fall into account.
    if (const auto hero = FieldHero(); hero && hero->IsDead()) TheErrands().Fell();
    ReportSelfTaught(passed);
    if (const auto errand = TheErrands().Next(LookAtHero(), passed)) GoAbout(*errand);
  }
}

Routine RemindIfIdle() {
  constexpr double secondsToSetOut = 4;
  co_await Seconds(secondsToSetOut);
  const auto tracker = UI_WorldQuest_Manager::instance;
  // A missing tracker counts as having no quests, and then no reminder appears.
  const bool hasQuests = tracker && !tracker->listQuestInfo.empty();
  if (hasQuests && !IsHeroUnderWay() && !IsAnythingOpen()) ShowTooltipText("IDS_Quest_Walk_Stopped");
}
