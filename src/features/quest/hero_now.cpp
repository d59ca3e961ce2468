#include "features/quest/hero_now.h"

#include <numeric>

#include "core/global_util.h"
#include "core/settings/present_region.h"
#include "engine/base/game_time.h"
#include "engine/host/input.h"
#include "features/quest/first_fight.h"
#include "features/quest/lesson_needs.h"
#include "features/quest/quest_guide_manager.h"
#include "features/quest/quest_tap.h"
#include "features/quest/quest_windows.h"
#include "features/quest/windows/ui_world_quest_alarm.h"
#include "features/quest/windows/ui_world_quest_manager.h"
#include "features/tutorial/tutorial_manager.h"
#include "player/account/user_info.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/kinds/quest_ids.h"
#include "tables/rows/kinds/quest_kinds.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/table_manager.h"
#include "ui/hub/alarm_message_manager.h"
#include "ui/hub/open_windows.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/hunting/auto_under_way.h"
#include "world/hunting/world_map_pc_auto_hunting.h"
#include "world/messages/receivers.h"
#include "world/travel/path_guide_manager.h"

namespace {

bool AwaitsReward(const QuestInfo& quest) {
  return quest.Proceeding && quest.Complete && !quest.Reward;
}

// Returns true if the quest's NPC thanks the hero without being asked.
bool AwaitsThanks(const QuestInfo& quest, bool isNpcBeside) {
  using namespace eQuestIdTutorial;
  constexpr std::array thanked{USE_SKILL_THRICE, USE_SKILL_DEMON, SUMMON_VEHICLE_HORSE, BEIGGNER_BOSS_RAID};
  return std::ranges::count(thanked, quest.QuestID) > 0 && (isNpcBeside || Prefers(questFirst));
}

// Returns true if the hero has to leave a castle for the quest.
bool LeavesCastle(const QuestInfo& quest) {
  if (!IsInCastle()) return false;
  if (quest.QuestScroll)
    return PathGuideManager::instance().NextPathPoint(&quest)._directWarp != DirectWarp::NONE;
  if (!quest.QuestMMO) return false;
  return quest.Complete ? IsElsewhere(quest.QuestMMO->npc_end_id) : !IsHuntedForHere(quest);
}

// Returns true if the hero can't do the quest alone: a lesson, a raid, a level that he reaches by other
// quests, the use of a scroll, or a side quest about something that only the player does, such as to try a
// skill. In a castle, also returns true for a stage, which can't be entered from there, and for a quest that
// only waits for another one. Nor does the hero end a hunt on AUTO there for a scroll's job elsewhere.
bool NeedsPlayer(const QuestInfo& quest) {
  const bool waitsForOther = TitleTypeOf(quest) == QuestTitleType::CONDITION_QUEST_COMPLETE;
  if (IsInCastle() && !quest.Complete && (IsWonInStage(quest) || waitsForOther)) return true;
  const auto hero = FieldHero();
  if (quest.QuestScroll && hero && hero->IsAuto() && LeavesCastle(quest)) return true;
  const QuestTitleType type = TitleTypeOf(quest);
  const bool isForPlayer = type == QuestTitleType::LEVELUP || type == QuestTitleType::ScrollQuestUse;
  if (isForPlayer && quest.Proceeding && !quest.Complete) return true;
  return IsLesson(quest.QuestMMO) || quest.QuestID == eQuestIdTutorial::BEIGGNER_BOSS_RAID ||
         (RepeatTypeOf(quest) == QuestRepeatType::MISSION_SUB &&
          (type == QuestTitleType::NONE || type == QuestTitleType::LEVELUP ||
           type == QuestTitleType::MAKEITEM));
}

// Returns true if the quest begins with a question or a page that only the player can answer: whether the
// hero leaves a castle, or plays a stage. The game doesn't ask before the hero goes to another castle or to
// the mine.
bool AsksPlayer(const QuestInfo& quest) {
  const auto warp = [&quest] { return PathGuideManager::instance().NextPathPoint(&quest)._directWarp; };
  return (LeavesCastle(quest) && warp() == DirectWarp::WARP_OUT) || IsPlayedWithoutWalk(quest);
}

// Returns true if the quest begins with a lesson where the hero is, or is handed in there.
bool OpensWithoutNpc(const QuestInfo& quest) {
  if (!quest.QuestMMO) return false;
  if (quest.Complete) return quest.QuestMMO->npc_end_id == 0;
  return quest.QuestMMO->tutorial > 1 && !quest.Proceeding;
}

// Returns false in special places that the player has chosen, such as the duel grounds. Don't lead the hero
// away from there, unless the player has sent him to a place. To a castle or the mine he may have come for a
// quest.
bool IsPlaceOfQuests() {
  if (!IsPublicTownOrOpenField(GlobalUtil::GetApplicationLoaded_SceneType())) return false;
  if (IsInCastle() || !IsInSpecialPlace() || UserInfo::instance().IsAutoPilot_GoTo()) return true;
  const auto followed =
      QuestGuideManager::instance->GetCurrentQuestInfo(UserInfo::instance().GetCurrentQuestID());
  return followed && IsHuntedForHere(*followed);
}

bool IsReadyForErrands() {
  const auto* hero = WorldHero();
  const auto fighter = FieldHero();
  const QuestGuideManager& guide = *QuestGuideManager::instance;
  // The form of a demon would end on the road, without a hit.
  const bool staysHere = fighter && (fighter->IsDead() || fighter->isDemonForm);
  return hero && !hero->GetIsWarp() && !staysHere && guide.HasQuestList() && !guide.GetWaitResponseServer() &&
         !guide.lessons.IsPlanned() && !TutorialManager::IsRunning() && !IsPageOpen() && IsPlaceOfQuests();
}

// Returns true if the player touches the screen or holds a key, or has done so a moment ago.
bool HasInput() {
  constexpr double moment = 0.2; // two checks of the hero
  return !Touches().empty() || KeyAxes() != Vec2(0) || Time().unscaledTime - LastCommand() < moment;
}

} // namespace

Vec3 MiddleOfSafeZone() {
  const int region = PresentRegion();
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

HeroNow::Quest FactsOf(const QuestInfo& quest) {
  const auto alarm = UI_WorldQuest_Alarm::instance;
  const bool isNpcBeside = quest.QuestMMO && alarm && alarm->IsTargetNPC(quest.QuestID);
  const bool asksPlayer = AsksPlayer(quest);
  return {.id = quest.QuestID,
          .group = RepeatTypeOf(quest),
          .isDone = AwaitsReward(quest),
          .isHunt = IsHunt(quest),
          .mayHuntOn = MayHuntOn(quest),
          .needsPlayer = NeedsPlayer(quest),
          .awaitsThanks = AwaitsThanks(quest, isNpcBeside),
          .isNpcHere = !quest.QuestMMO || !IsElsewhere(quest.QuestMMO->npc_end_id),
          .isNpcBeside = isNpcBeside,
          .takesScreen = isNpcBeside || asksPlayer || OpensWithoutNpc(quest),
          .asksPlayer = asksPlayer,
          .isRefusedByFight = IsRefusedByFight(quest)};
}

HeroNow LookAtHero() {
  constexpr int experiencedFrom = 10;
  const UserInfo& player = UserInfo::instance();
  const auto* hero = WorldHero();
  const auto fighter = FieldHero();
  const auto tracker = UI_WorldQuest_Manager::instance;
  const bool isInFight = fighter && fighter->IsBattleState;
  const bool hasFought = fighter && fighter->hunting->HasFought();
  HeroNow now{.isReady = IsReadyForErrands(),
              .isScreenTaken = IsPageOpen() || TutorialManager::IsRunning(),
              .isInField = fighter != nullptr,
              .isInCastle = IsInCastle(),
              .isInDanger = (IsInDanger() || isInFight) && MiddleOfSafeZone() != Vec3(0),
              .goesOn = HasAutomaticQuests(),
              .isNewcomer = player.GetLevel() < experiencedFrom,
              .needsFightLesson = IsFirstFightDue(),
              .hasNews = AlarmMessageManager::instance().HasNews(),
              .showsQuests = tracker && tracker->Object().Shown(),
              .followed = std::max(player.GetCurrentQuestID(), 0),
              .goesToPlace = player.IsAutoPilot_GoTo(),
              .isWalking = hero && hero->IsNavigation(),
              .isOnAuto = fighter && fighter->IsAutoMode(),
              .isOnPlayersAuto = fighter && fighter->IsOnPlayersAuto(),
              .isPreyGone = hasFought && !IsPreyNear(),
              .isSteered = fighter && fighter->MoveInputCheck(),
              .isInFight = isInFight,
              .hasInput = HasInput()};
  for (const auto& quest : QuestGuideManager::instance->_resultQInfo) now.quests.push_back(FactsOf(*quest));
  return now;
}

bool IsHeroUnderWay() {
  const auto* hero = WorldHero();
  const auto fighter = FieldHero();
  return (hero && hero->IsNavigation()) || (fighter && fighter->IsAutoMode());
}
