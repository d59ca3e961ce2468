#include "features/quest/errand_deeds.h"

#include <numeric>

#include "core/events/notices.h"
#include "core/global_util.h"
#include "core/settings/game_option.h"
#include "engine/base/cause.h"
#include "engine/base/game_time.h"
#include "engine/host/absence.h"
#include "engine/host/input.h"
#include "engine/host/store.h"
#include "engine/scene/scene.h"
#include "features/quest/first_fight.h"
#include "features/quest/hunt_meanwhile.h"
#include "features/quest/lesson_needs.h"
#include "features/quest/quest_guide_manager.h"
#include "features/quest/quest_tap.h"
#include "features/quest/quest_windows.h"
#include "features/quest/windows/ui_world_quest_alarm.h"
#include "features/quest/windows/ui_world_quest_manager.h"
#include "features/tutorial/tutorial_manager.h"
#include "player/account/path_go_to.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "tables/local_text.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/kinds/quest_ids.h"
#include "tables/rows/kinds/quest_kinds.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/table_manager.h"
#include "ui/hub/alarm_message_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/popups/alerts.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/hunting/world_map_pc_auto_hunting.h"
#include "world/messages/receivers.h"
#include "world/travel/boss_visit.h"
#include "world/travel/path_guide_manager.h"

using QuestPointer = std::shared_ptr<QuestInfo>;

namespace {

QuestGuideManager& Quests() {
  return *QuestGuideManager::instance;
}

Errands& TheErrands() {
  return ThisHero().Of<Errands>();
}

bool AwaitsReward(const QuestInfo& quest) {
  return quest.Proceeding && quest.Complete && !quest.Reward;
}

// Returns true if the quest's NPC thanks the hero without being asked.
bool AwaitsThanks(const QuestInfo& quest, bool isNpcBeside) {
  using namespace eQuestIdTutorial;
  constexpr std::array thanked{USE_SKILL_THRICE, USE_SKILL_DEMON, SUMMON_VEHICLE_HORSE, BEIGGNER_BOSS_RAID};
  constexpr int questFirst = 1;
  return std::ranges::count(thanked, quest.QuestID) > 0 &&
         (isNpcBeside || (GameOption::instance && GameOption::instance->BattleType == questFirst));
}

// Returns true if the hero can't do the quest alone: a lesson, a raid, a level that he reaches by other
// quests, the use of a scroll, or a side quest about something that only the player does, such as to try a
// skill.
bool NeedsPlayer(const QuestInfo& quest) {
  const QuestTitleType type = TitleTypeOf(quest);
  const bool isForPlayer = type == QuestTitleType::LEVELUP || type == QuestTitleType::ScrollQuestUse;
  if (isForPlayer && quest.Proceeding && !quest.Complete) return true;
  return IsLesson(quest.QuestMMO) || quest.QuestID == eQuestIdTutorial::BEIGGNER_BOSS_RAID ||
         (RepeatTypeOf(quest) == QuestRepeatType::MISSION_SUB &&
          (type == QuestTitleType::NONE || type == QuestTitleType::LEVELUP));
}

// Returns true if the quest begins, or is handed in, without a walk. In a castle, the hero is asked whether
// he leaves it for a quest elsewhere.
bool OpensAtOnce(const QuestInfo& quest, bool isNpcBeside) {
  if (!quest.QuestMMO || isNpcBeside) return isNpcBeside;
  const bool isHere = quest.Complete ? !IsElsewhere(quest.QuestMMO->npc_end_id) : IsHuntedForHere(quest);
  if (!isHere && IsInCastle()) return true;
  if (quest.Complete) return quest.QuestMMO->npc_end_id == 0;
  const bool beginsWithLesson = quest.QuestMMO->tutorial > 1 && !quest.Proceeding;
  return beginsWithLesson || IsPlayedWithoutWalk(quest) || IsToldFromAfar(quest);
}

// Returns true if the quest begins with a question or a page that only the player can answer: whether he
// leaves the castle to which he has led the hero, or plays a stage.
bool AsksPlayer(const QuestInfo& quest) {
  if (!quest.QuestMMO) return false;
  const bool isHere = quest.Complete ? !IsElsewhere(quest.QuestMMO->npc_end_id) : IsHuntedForHere(quest);
  if (!isHere && IsInCastle() && !HasComeToHunt()) return true;
  return !quest.Complete && IsPlayedWithoutWalk(quest);
}

// Returns false in special places that the player has chosen, such as the duel grounds. Don't lead the hero
// away from there. To a castle he may have come for a quest.
bool IsPlaceOfQuests() {
  return IsPublicTownOrOpenField(GlobalUtil::GetApplicationLoaded_SceneType()) &&
         (IsInCastle() ||
          GlobalUtil::GetApplicationLoaded_SubSceneType({}, true) == E_FIELDSCENE_SUBTYPE::NONE);
}

bool IsReadyForErrands() {
  const auto* hero = WorldHero();
  const auto fighter = FieldHero();
  const QuestGuideManager& guide = Quests();
  return hero && !hero->GetIsWarp() && !(fighter && fighter->IsDead()) && guide.HasQuestList() &&
         !guide.GetWaitResponseServer() && !guide.IsLessonPlanned() && !TutorialManager::IsRunning() &&
         !IsPageOpen() && IsPlaceOfQuests();
}

struct WayToSafety {
  double since = 0; // game time; 0: the hero isn't on that way
  double beaten = 0; // seconds for which the hero has been hit while the player is away
};

// Returns the middle of the field's safe zone, or a zero vector if it has none.
Vec3 SafePlace() {
  const int region = Store().GetInt("RegionCode");
  for (const TableDataSafeZone* zone : TableManager::instance->tableDataSafeZone.GetDatas()) {
    if (zone->regionCode != region) continue;
    const auto& corners = zone->lstPoint;
    const Vec2 middle =
        zone->safeZoneType == SafeZoneType::CICLE || corners.empty()
            ? zone->circle
            : std::reduce(corners.begin(), corners.end(), Vec2(0)) / static_cast<float>(corners.size());
    return {middle.x, 0, middle.y};
  }
  return Vec3(0);
}

// Leads the hero to the field's safe zone, because a window is about to open that only the player can close.
// Returns false if the hero is safe, or if he hasn't got there after a minute.
bool GoToSafety() {
  constexpr double patience = 60;
  double& since = ThisHero().Of<WayToSafety>().since;
  const Vec3 place = IsInDanger() ? SafePlace() : Vec3(0);
  if (place == Vec3(0) || (since > 0 && RealTime() > since + patience)) {
    since = 0;
    return false;
  }
  if (since == 0) since = RealTime();
  if (!WorldHero()->IsNavigation())
    PathGuideManager::PathFind_Start(
        PathGuideManager::instance().NextPathPoint(PathGoTo{place, std::string(ActiveScene())}));
  return true;
}

// Leads the hero to safety if he is hit while the player is away and AUTO is off. Otherwise the hero would
// stand there until he dies, for example because the player has left a question open.
void LeaveLonelyFight(const HeroNow& now, double seconds) {
  constexpr double secondsForErrands = 15; // an errand may lead the hero away first, or put him on AUTO
  auto& [since, beaten] = ThisHero().Of<WayToSafety>();
  const auto hero = FieldHero();
  const bool leaves = beaten > secondsForErrands;
  const bool isBeaten = hero && !hero->IsDead() && now.isPlayerAway && now.isInFight && !now.isOnAuto &&
                        (!now.isWalking || leaves) && !now.awaitsBoss;
  beaten = isBeaten ? beaten + seconds : 0;
  if (leaves && !isBeaten) since = 0;
  if (leaves && isBeaten && IsPlaceOfQuests() && !IsInCastle()) GoToSafety();
}

// Begins the quest, or goes on with it.
void TakeUp(const QuestPointer& quest, const HeroNow& now) {
  if (AsksPlayer(*quest) && GoToSafety()) return TheErrands().GoOn();
  if (const auto hero = FieldHero(); hero && hero->GetState() == E_PC_State::ACTIVATE_GADGET)
    hero->pcState->ChangeState(E_PC_State::IDLE);
  const bool isUnderWay = (now.isWalking || now.isOnAuto) && now.followed == quest->QuestID;
  // Other quests bring a level. A talk before the quest can be interrupted, by a change of scene for example.
  const bool goesOn = TitleTypeOf(*quest) == QuestTitleType::LEVELUP || IsToldFromAfar(*quest);
  if (!isUnderWay) TapQuest(quest); // otherwise, a tap would stop him
  if (goesOn) TheErrands().GoOn();
}

void GoToHandIn(const QuestPointer& quest) {
  if (quest->QuestScroll) return Quests().Request_QuestComplete(quest->QuestID, 0);
  // Stop the walk first, or the tap would only do that.
  Quests().Naigation_Stop(eSTATUSPLAYER_AUTOPILOT::EVENT_CLICK, {.questID = quest->QuestID});
  if (!MayHuntOn(*quest)) return TapQuest(quest);
  IsHuntedForHere(*quest) ? GoBackToHunt(quest) : GoToReward(quest);
}

void GoOnWalking(const QuestPointer& quest) {
  const UserInfo& player = UserInfo::instance();
  player.IsAutoPilot() ? Quests().Call_PathFind_Auto(player.GetCurrentQuestID()) : TapQuest(quest);
}

constexpr double beat = 0.1; // seconds between two checks of the hero

// Returns true if the player touches the screen or holds a key, or has done so since the last check.
bool HasInput() {
  return !Touches().empty() || KeyAxes() != Vec2(0) || Time().unscaledTime - LastCommand() < 2 * beat;
}

// Names the reason why the hero stands.
void ShowWhy(const QuestInfo& quest) {
  if (TitleTypeOf(quest) == QuestTitleType::LEVELUP && !quest.Complete) // a tap wouldn't help
    return CommonMethod::CreateEventOpenTooltip(Text("IDS_Quest_Waits_Level", CountConditionOf(quest)));
  const std::string_view key = quest.Complete ? "IDS_Quest_Done_Hint" : "IDS_Quest_Waits";
  CommonMethod::CreateEventOpenTooltip(Text(key, TitleOf(quest)));
}

void GoAbout(const Errands::Errand& errand, const HeroNow& now) {
  // A tap once started the caller's routine. Without this line, the errand would count as the player's
  // command.
  const CausedBy nobody({});
  if (errand.kind == Errands::Kind::OfferFightLesson) return OfferFirstFight();
  if (errand.kind == Errands::Kind::Hunt) return HuntMeanwhile();
  const QuestPointer quest = Quests().GetCurrentQuestInfo(errand.quest);
  if (errand.kind == Errands::Kind::WalkOn) return GoOnWalking(quest);
  if (!quest || quest->Reward) return;
  if (errand.kind == Errands::Kind::Hint) return ShowWhy(*quest);
  if (errand.kind == Errands::Kind::Thanks)
    return UI_WorldQuest_Manager::instance->ExecuteQuestSlot(quest->QuestID);
  quest->Complete ? GoToHandIn(quest) : TakeUp(quest, now);
}

} // namespace

HeroNow::Quest FactsOf(const QuestInfo& quest) {
  const auto alarm = UI_WorldQuest_Alarm::instance;
  const bool isNpcBeside = quest.QuestMMO && alarm && alarm->IsTargetNPC(quest.QuestID);
  const bool opensAtOnce = OpensAtOnce(quest, isNpcBeside);
  return {.id = quest.QuestID,
          .group = RepeatTypeOf(quest),
          .isDone = AwaitsReward(quest),
          .isHunt = IsHunt(quest),
          .needsPlayer = NeedsPlayer(quest),
          .awaitsThanks = AwaitsThanks(quest, isNpcBeside),
          .isNpcHere = !quest.QuestMMO || !IsElsewhere(quest.QuestMMO->npc_end_id),
          .isNpcBeside = isNpcBeside,
          .takesScreen = opensAtOnce,
          .asksPlayer = opensAtOnce && AsksPlayer(quest)};
}

HeroNow LookAtHero() {
  constexpr int experiencedFrom = 10;
  const UserInfo& player = UserInfo::instance();
  const auto* hero = WorldHero();
  const auto fighter = FieldHero();
  const auto tracker = UI_WorldQuest_Manager::instance;
  HeroNow now{.isReady = IsReadyForErrands(),
              .isScreenTaken = IsPageOpen() || TutorialManager::IsRunning(),
              .isInField = fighter != nullptr,
              .isLedToCastle = IsInCastle() && !HasComeToHunt(),
              .goesOn = GameOption::instance && GameOption::instance->isAutoQuestProcess,
              .isNewcomer = player.GetLevel() < experiencedFrom,
              .needsFightLesson = IsFirstFightDue() && !IsPlayerAway(),
              .hasNews = AlarmMessageManager::instance().HasNews(),
              .showsQuests = tracker && tracker->Object().Shown(),
              .followed = std::max(player.GetCurrentQuestID(), 0),
              .goesToPlace = player.IsAutoPilot_GoTo(),
              .isWalking = hero && hero->IsNavigation(),
              .isOnAuto = fighter && fighter->IsAutoMode(),
              .isOnPlayersAuto = fighter && fighter->IsAuto() && fighter->isAutoHuntingClicked,
              .isLeaving = fighter && fighter->hunting && fighter->hunting->IsLeaving(),
              .isSteered = fighter && fighter->MoveInputCheck(),
              .isInFight = fighter && fighter->IsBattleState,
              .hasInput = HasInput(),
              .isPlayerAway = IsPlayerAway(),
              .leavesUnanswered = LeavesUnanswered(),
              .awaitsBoss = IsWaitingForBoss()};
  now.mayHunt = now.isReady && now.isPlayerAway && MayHuntMeanwhile();
  for (const QuestPointer& quest : Quests()._resultQInfo) now.quests.push_back(FactsOf(*quest));
  return now;
}

Routine FollowErrands() {
  bool wasDead = false;
  for (double last = RealTime();; co_await Seconds(beat)) {
    const double passed = RealTime() - std::exchange(last, RealTime());
    if (!WorldHero()) continue;
    const auto hero = FieldHero();
    const bool isDead = hero && hero->IsDead();
    if (isDead && !wasDead) NoteFall();
    wasDead = isDead;
    if (isDead) TheErrands().Fell();
    NotePlayersHunt();
    ReportSelfTaught(passed);
    const HeroNow now = LookAtHero();
    if (const auto errand = TheErrands().Next(now, passed)) GoAbout(*errand, now);
    LeaveLonelyFight(now, passed);
  }
}

bool IsHeroUnderWay() {
  const auto* hero = WorldHero();
  const auto fighter = FieldHero();
  return (hero && hero->IsNavigation()) || (fighter && fighter->IsAutoMode());
}

Routine RemindIfIdle() {
  constexpr double secondsToSetOut = 4;
  co_await Seconds(secondsToSetOut);
  if (!IsHeroUnderWay() && !IsAnythingOpen()) ShowTooltipText("IDS_Quest_Walk_Stopped");
}
