#include "features/quest/quest_tap.h"

#include "core/events/notices.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/settings/game_option.h"
#include "engine/scene/scene.h"
#include "features/quest/hero_now.h"
#include "features/quest/lesson_needs.h"
#include "features/quest/lesson_pace.h"
#include "features/quest/quest_guide_manager.h"
#include "features/quest/quest_windows.h"
#include "features/quest/tap_meaning.h"
#include "features/quest/windows/ui_quest_info_scroll.h"
#include "features/quest/windows/ui_world_quest_alarm.h"
#include "features/quest/windows/ui_world_quest_info.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "features/tutorial/tutorial_manager.h"
#include "net/ask_once.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "protocol/field/travel.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/kinds/quest_ids.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/table_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/popups/alerts.h"
#include "ui/popups/quest_popups.h"
#include "ui/popups/questions.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/errands.h"
#include "world/hero/world_hero.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/hunting/auto_under_way.h"
#include "world/messages/receivers.h"
#include "world/panels/ui_select_player_for_pk_scan.h"
#include "world/private_lobby/lobby.h"
#include "world/travel/path_guide_manager.h"
#include "world/travel/world_map_portal_manager.h"

using Scenes = E_SceneType;
using Type = QuestTitleType;
using Stop = eSTATUSPLAYER_AUTOPILOT;

namespace {

using Quest = std::shared_ptr<QuestInfo>;
using Point = std::optional<PointInfo>; // a point at zero is no destination

void Note(std::string_view line) {
  LogMgr::Log(LogEnum::Default, line);
}

E_SceneType Scene() {
  return GlobalUtil::GetApplicationLoaded_SceneType();
}

QuestGuideManager& TheGuide() {
  return *QuestGuideManager::instance;
}

std::int32_t CurrentQuest() {
  return UserInfo::instance().GetCurrentQuestID();
}

bool IsDone(const QuestInfo& quest) {
  return quest.Complete && !quest.Reward;
}

// Returns false if the hero is sent to the quest's NPC, by the player's answer or automatically.
bool IsPlain(QuestWay way) {
  return way == QuestWay::Usual || way == QuestWay::ToHunt;
}

// Stops the hero. He forgets the quest that he follows, unless he only returns to its NPC.
void StopWalk(QuestWay way = QuestWay::Usual) {
  TheGuide().Naigation_Stop(Stop::EVENT_CLICK, {.keepsQuest = !IsPlain(way)});
}

// If the player's settings put hunting first, asks whether the hero goes to the NPC or back to the hunt.
void AskWhereTo(const Quest& quest, std::string_view question, VoidVoidDelegate hunt) {
  const std::string_view npc =
      quest->QuestMMO->npc_end_id != 0 ? "IDS_Quest_Message_Button_NPC" : "IDS_Quest_Message_Button_Complete";
  CommonMethod::CreateEventOpenTitlePopup_TwoBtn({.title = Text("IDS_System_Chat_Notice_001"),
                                                  .text = Text(question),
                                                  .yes = Text("IDS_Quest_Message_Button_Hunt"),
                                                  .no = Text(npc),
                                                  .onYes = std::move(hunt),
                                                  .onNo = [quest] { SetOutFor(quest, QuestWay::ToNpc); },
                                                  .backKey = BackKey::Closes,
                                                  .name = HuntOnQuestion(quest->QuestID)});
}

// A tap while the hero stands in a portal.

bool Trigger_InPortalCollider() {
  if (UserInfo::instance().IsAutoPilot()) return false;
  const auto stroller = Stroller();
  const auto fighter = Fighter();
  const bool isBusy = stroller ? stroller->IsNavigation() : !fighter || fighter->IsNavigation();
  if (isBusy || !WorldMap_PortalManager::instance) return false;
  const E_SceneType beyond = WorldMap_PortalManager::instance->IsInPortalCollider();
  return beyond != Scenes::NONE && beyond != Scenes::DUNGEON;
}

// Selects the quest and returns true if the hero stands in the portal to which his way to the quest leads. He
// sets out as soon as he has gone through. `next` is the next point of his way.
bool IsPortalBox_SelectWarp(const QuestInfo& quest, const PointInfo& next) {
  constexpr float reach = 5;
  const auto* hero = WorldHero(); // null in the private lobby
  if (hero && glm::distance(hero->Figure().Position(), next.position) > reach) return false;
  if (!Trigger_InPortalCollider()) return false;
  TheGuide().SetWarpEnterAfter_AutoStart(true);
  TheGuide().Select_QuestSlot(quest.QuestID);
  return true;
}

// Walking to the quest's target.

void DecisionPathStart(const QuestInfo& quest, const PointInfo& point) {
  const bool isOver = IsHunt(quest) && IsDone(quest) && (Prefers(questFirst) || quest.bFullCount);
  if (!isOver || !PathGuideManager::IsDestination(point)) return PathGuideManager::PathFind_Start(point);
  Note("The hero has come to the end of his way already");
}

// Starts AUTO where the hero is, because the scroll's quest has no place of its own.
Point HuntHere(const QuestInfo& quest, const PointInfo& point) {
  if (!WorldMap_FieldManager::instance) return std::nullopt;
  TheGuide().Select_QuestSlot(quest.QuestID);
  if (const auto hero = FieldHero()) hero->AutoStart(Type::NONE, 0);
  return point;
}

// Returns true if the quest is done and the hero returns to its NPC automatically.
bool Returns(const QuestInfo& quest) {
  if (!IsDone(quest)) return false;
  if (quest.QuestScroll || Prefers(questFirst)) return true;
  if (IsHunt(quest)) return quest.bFullCount;
  return TitleTypeOf(quest) == Type::GATHERING || quest.QuestID == eQuestIdTutorial::BEIGGNER_BOSS_RAID;
}

Point Call_PathFind(const QuestInfo& quest, QuestWay way) {
  if (AsksForLevel(quest)) {
    Note("No way leads to a higher level");
    return std::nullopt;
  }
  const PointInfo point = PathGuideManager::instance().NextPathPoint(&quest, way);
  if (point.position == Vec3(0)) {
    const bool isHuntedAnywhere =
        quest.QuestScroll && !quest.Complete && point._directWarp == DirectWarp::NONE;
    return isHuntedAnywhere ? HuntHere(quest, point) : point;
  }
  if (IsPortalBox_SelectWarp(quest, point)) return std::nullopt;
  if (quest.QuestScroll) {
    PathGuideManager::PathFind_Start(point);
  } else if (way != QuestWay::BackByItself) {
    DecisionPathStart(quest, point);
  } else if (Returns(quest)) {
    PathGuideManager::PathFind_Start(point);
  } else {
    return point; // the hero stays, so don't select the quest: the player's next tap sends him
  }
  TheGuide().Select_QuestSlot(quest.QuestID);
  return point;
}

// Actions at the quest's target.

void Exception_TutorialQuest(const QuestInfo& quest) {
  if (!IsLesson(quest.QuestMMO) || !TutorialManager::instance ||
      TutorialManager::IsRunning()) // a running lesson completes its own quest, not this one
    return;
  if (IsTaughtInFights(quest) && !FieldHero()) { // nobody can fight in a town: teach it in the next hunt
    ThisHero().Of<LessonPace>().hasAskedForAuto = true;
    ThisHero().Of<Errands>().GoOn();
    return ShowTooltipText("IDS_Quest_TaughtInHunt");
  }
  TheGuide().lessons.ExceptionQuest_Tutorial(quest.QuestID);
  TutorialManager::instance->QuestTutorialStart(quest.QuestMMO->tutorial);
}

// Opens the window in which the player hands in the quest, or closes it.
void ShowCompletion(const Quest& quest) {
  const auto window = UI_WorldQuest_Info::instance;
  if (!window) return;
  if (window->IsQuestInfo) return window->OnClickedClose();
  const bool comesByItself =
      HasAutomaticQuests() && TitleTypeOf(*quest) == Type::BATTLE && quest->QuestMMO->npc_end_id < 1;
  if (comesByItself) CloseUIAll();
  window->SetQuestData(TheGuide().FindQuest_ID(quest->QuestID), {});
}

void ImmediatelyComplete(const Quest& quest, QuestWay way) {
  const TableDataQuestMMO* row = quest->QuestMMO;
  const bool showsInfo = row && row->force_info_visible == 1;
  if (row && Prefers(huntingFirst) && TitleTypeOf(*quest) == Type::BATTLE && way != QuestWay::ToNpc &&
      !quest->bFullCount && !IsLesson(row)) {
    if (showsInfo) ShowQuest(quest);
    return;
  }
  if (!quest->Proceeding || quest->Reward) return;
  if (quest->Complete) {
    if (const auto hero = Fighter()) hero->AutoInterrupt();
    if (!quest->QuestScroll) return ShowCompletion(quest);
    if (UI_QuestInfo_Scroll::instance) UI_QuestInfo_Scroll::instance->SetScrollData(quest);
    return;
  }
  if (!row) return;
  if (const auto window = UI_WorldQuest_Info::instance; window && window->IsQuestInfo)
    return window->OnClickedClose();
  Exception_TutorialQuest(*quest);
  if (showsInfo) ShowQuest(quest);
}

// Result of a tap, from the search for the quest's target.
struct FindPathResult {
  bool bResult_TargetNPC = false; // the hero talks with the quest's NPC
  DirectWarp direct_warp = DirectWarp::NONE;
  std::int32_t region_code = 0;
  E_FIELDSCENE_SUBTYPE dest_sub_type = E_FIELDSCENE_SUBTYPE::NONE;
};

bool PushStartDialog(const QuestInfo& quest, const Point& point) {
  return !point || quest.Reward || PathGuideManager::IsDestination(*point);
}

FindPathResult QuestPathFind(const Quest& quest, QuestWay way) {
  // Hand in a quest without an NPC on the spot. If the hero is at the quest's place, the walk would open its
  // windows instead.
  if (quest->QuestMMO && quest->QuestMMO->npc_end_id == 0 && !IsHunt(*quest) && IsDone(*quest)) {
    ImmediatelyComplete(quest, way);
    return {};
  }
  const Point point = Call_PathFind(*quest, way);
  FindPathResult result;
  if (point) result = {false, point->_directWarp, point->_region_code, point->_dest_sub_type};
  if (quest->QuestScroll) {
    ImmediatelyComplete(quest, QuestWay::Usual);
    return result;
  }
  const auto alarm = UI_WorldQuest_Alarm::instance;
  if (alarm && alarm->Live() && PushStartDialog(*quest, point) && alarm->ExecuteTargetNPC(quest->QuestID)) {
    result.bResult_TargetNPC = true;
  } else if (quest->QuestMMO->npc_end_id == 0) {
    ImmediatelyComplete(quest, way);
    if (IsPlain(way)) Call_PathFind(*quest, QuestWay::ToHunt);
  }
  return result;
}

bool IsNew(const QuestInfo& quest) {
  return !quest.Complete && !quest.Proceeding;
}

// Returns true if the quest sends the hero to where he is. He takes it from afar, and needn't leave a castle
// to meet the NPC who gives it.
bool IsTakenHere(const QuestInfo& quest) {
  return IsNew(quest) && IsHuntedForHere(quest);
}

// Returns how the hero leaves for the quest if no way leads there.
DirectWarp WarpFor(const QuestInfo& quest) {
  const bool staysHere = quest.QuestScroll || IsTakenHere(quest) || AsksForLevel(quest);
  return staysHere ? DirectWarp::NONE : PathGuideManager::instance().NextPathPoint(&quest)._directWarp;
}

// Returns true if the hero is in a place that he may visit only a few times a day.
bool IsOnVisit() {
  using enum E_FIELDSCENE_SUBTYPE;
  const E_FIELDSCENE_SUBTYPE place = GlobalUtil::GetApplicationLoaded_SubSceneType({}, true);
  return place == BOSS_EVENT || place == SEVER_BATTLE;
}

// Returns true if the hero sets out for the quest from where he is. An NPC in this scene who both gives and
// rewards it talks to the hero first, and sends him on. He doesn't travel to any other NPC for that.
bool BeginsHere(const TableDataQuestMMO& row) {
  return row.npc_end_id != row.npc_start_id || IsElsewhere(row.npc_start_id);
}

void Accept(const Quest& quest) {
  const TableDataQuestMMO* row = quest->QuestMMO;
  TheGuide().Request_QuestProgress(quest->QuestID, row ? row->npc_start_id : 0, true);
  Exception_TutorialQuest(*quest);
  if (row && BeginsHere(*row)) TheGuide().StartRoutine(TheGuide().GoOnAfterTalk(quest));
}

void WarpIn(const FindPathResult& found, std::int32_t questID, QuestWay way) {
  using enum WorldMap_SM_Protocol;
  if (BlockedByFight()) return;
  Request_DungeonPortalWarp request(WorldMap_CM_Protocol::CM_MAP_DUNGEON_PORTALWARP);
  request.nRegionCode = found.dest_sub_type == E_FIELDSCENE_SUBTYPE::MINE  ? mineRegion
                        : found.dest_sub_type == E_FIELDSCENE_SUBTYPE::PVP ? battleRegion
                                                                           : found.region_code;
  const auto stay = [] { TheGuide().ResetQuestWarpAfter_AutoStart(); };
  if (AskOnce(request, {.owner = TheGuide(), .answered = Nothing, .otherwise = stay},
              {LOBBY_SM_REGION_WARP, FIELD_SM_REGION_WARP}))
    // The hero continues after the warp.
    TheGuide().SetQuestWarpAfter_AutoStart(true, questID, way == QuestWay::ToHunt);
}

// Tells the player that the fight keeps the hero from setting out for the quest. If quests are automatic, the
// hero leaves the fight and then sets out.
void LeaveFightFor(const QuestInfo& quest, QuestWay way) {
  if (way != QuestWay::ToHunt) {
    if (HasAutomaticQuests()) {
      TheGuide().UnmarkFollowed(); // another one's hunt would keep him there
      const auto hero = FieldHero();
      const bool isPaused = hero->IsAuto() && !hero->IsAutoMode(); // after the pause, he would go on with it
      if (isPaused) hero->AutoStart(AutoUnderWay());
    }
    ThisHero().Of<Errands>().RefusedByFight(FactsOf(quest));
  }
  BlockedByFight(); // shows the message
}

void WarpOut(const QuestInfo& quest, QuestWay way) {
  if (IsRefusedByFight(quest)) return LeaveFightFor(quest, way);
  if (BlockedByFight()) return;
  UI_Shortcut_MMO::SpecialMapLeave();
  TheGuide().SetQuestWarpAfter_AutoStart(true, quest.QuestID, way == QuestWay::ToHunt);
}

void Warp(const FindPathResult& found, const Quest& quest, QuestWay way) {
  if (found.direct_warp == DirectWarp::NONE) return;
  if (const auto hero = Fighter()) hero->AutoInterrupt(); // a new fight would refuse the warp
  if (found.direct_warp == DirectWarp::WARP_OUT) {
    if (way == QuestWay::BackByItself) ThisHero().Of<Errands>().AskedToLeave();
    UI_Shortcut_MMO::AskToLeave([quest, way] { WarpOut(*quest, way); });
  }
  if (found.direct_warp != DirectWarp::WARP_IN) return;
  const auto go = [found, id = quest->QuestID, way] { WarpIn(found, id, way); };
  IsOnVisit() ? UI_Shortcut_MMO::AskToLeave(go) : go();
}

// Lets automatic quests lead a hero whom the player has put on AUTO. Forgets the players whom the player has
// chosen as targets.
void LetQuestsLead() {
  if (const auto hero = FieldHero(); hero && HasAutomaticQuests()) hero->LetQuestsLead();
  if (const auto scan = UI_SelectPlayerForPKScan::instance) scan->ClearScanResult();
}

// Sets out for the quest, and accepts it if it is new.
void Go(const Quest& quest, QuestWay way) {
  if (Scene() == Scenes::FIELD && !FieldHero()) return;
  if (way != QuestWay::BackByItself) LetQuestsLead();
  if (IsRefusedByFight(*quest)) return LeaveFightFor(*quest, way);
  if (!AsksForLevel(*quest)) { // otherwise no way leads there, and the hero goes on with what he does
    if (UserInfo::instance().IsAutoPilot()) StopWalk(way);
    const auto hero = Fighter();
    if (way != QuestWay::BackByItself && hero) hero->AutoInterrupt();
  }
  FindPathResult found = QuestPathFind(quest, way);
  if (found.direct_warp == DirectWarp::WARP_OUT && IsTakenHere(*quest)) {
    found.direct_warp = DirectWarp::NONE;
    TheGuide().Select_QuestSlot(quest->QuestID); // the hero sets out once the server has accepted the quest
  }
  if (!found.bResult_TargetNPC && IsNew(*quest)) {
    Accept(quest);
    if (!IsLesson(quest->QuestMMO)) // a lesson starts at once, so the player needs no message
      CommonMethod::CreateEventOpenTooltip(Text("IDS_Quest_Taken", TitleOf(*quest)));
  }
  Warp(found, quest, way);
  if (CurrentQuest() == quest->QuestID) TheGuide().Set_UserForceReturnHunt(way == QuestWay::ToHunt);
}

// Stops a hero who has a goal. He forgets it.
void ForgetFollowed() {
  if (UserInfo::instance().IsAutoPilot()) StopWalk();
}

// Opens what the quest is about. Accepts it first, or the server wouldn't count what the player does there.
void Play(const Quest& quest) {
  ForgetFollowed();
  if (IsNew(*quest)) Accept(quest);
  PlayWithoutWalk(*quest);
}

void StopHero() {
  const auto hero = FieldHero();
  const bool isDead = hero && hero->IsDieState();
  if (isDead) hero->Navigation_Stop(Stop::PLAYER_DIE);
  StopWalk();
  if (hero) hero->AutoStop();
  if (!isDead) ShowTooltipText("IDS_Quest_Walk_Stopped");
}

QuestTap::Hero LookAtHeroForTap() {
  using enum QuestTap::Hero;
  const auto hero = FieldHero();
  if (hero && hero->GetIsWarp()) return IsWarped;
  if (hero && hero->IsDieState()) return IsDead;
  if (hero && hero->IsAutoMode()) return HuntsOnAuto;
  return WorldHero() && WorldHero()->IsNavigation() ? Walks : Stands;
}

QuestTap FactsOfTap(const QuestInfo& quest) {
  using enum QuestTap::Followed;
  const auto alarm = UI_WorldQuest_Alarm::instance;
  return {.hero = LookAtHeroForTap(),
          .followed = CurrentQuest() == -1              ? None
                      : CurrentQuest() == quest.QuestID ? This
                                                        : Other,
          .isDone = IsDone(quest),
          .mayHuntOn = quest.QuestMMO && MayHuntOn(quest),
          .isAtReward = alarm && alarm->IsTargetNPC(quest.QuestID),
          // If quests are automatic, the hero goes on to the next quest instead.
          .isHandedInHere =
              quest.QuestMMO && !HasAutomaticQuests() && TheGuide().IsInstanceComplete(quest.QuestID),
          .asksForLevel = quest.Proceeding && AsksForLevel(quest)};
}

} // namespace

bool HasAutomaticQuests() {
  return GameOption::instance && GameOption::instance->isAutoQuestProcess;
}

bool Prefers(BattleType type) {
  return GameOption::instance && GameOption::instance->BattleType == type;
}

bool AsksForLevel(const QuestInfo& quest) {
  return TitleTypeOf(quest) == Type::LEVELUP && !quest.Complete;
}

bool IsRefusedByFight(const QuestInfo& quest) {
  const auto hero = FieldHero();
  if (!hero || !hero->IsBattleState) return false;
  if (quest.QuestScroll && !quest.Complete) // a job on a scroll leads to its monsters
    return PathGuideManager::instance().NextPathPoint(&quest)._directWarp != DirectWarp::NONE;
  QuestInfo begun = quest; // the hero accepts a new quest from afar, and sets out for its task
  begun.Proceeding |= IsNew(quest) && quest.QuestMMO && BeginsHere(*quest.QuestMMO);
  return WarpFor(begun) != DirectWarp::NONE;
}

bool IsElsewhere(std::int32_t npcId) {
  const auto* npc = TableManager::instance->tableDataNPCPlayer.GetData(npcId);
  return npc && npc->sceneName != ActiveScene();
}

bool MayHuntOn(const QuestInfo& quest) {
  return IsHunt(quest) && !quest.bFullCount && Prefers(huntingFirst);
}

std::string HuntOnQuestion(std::int32_t questId) {
  return fmt::format("HuntOn{}", questId);
}

bool IsHuntedForHere(const QuestInfo& quest) {
  if (!quest.QuestMMO) return false;
  const auto* ground = PathGuideManager::instance().GetPathNode_Portal(quest.QuestMMO->progress_npc_portalID);
  return ground && ground->sceneName == ActiveScene();
}

void TapQuest(const Quest& quest) {
  if (!quest || !QuestGuideManager::instance) return;
  if (TheGuide().GetWaitResponseServer()) return Note("The server hasn't answered about quests yet");
  if (quest->eSlotScroll == eQuestSlot_Scroll::REGISTER) return OpenQuestScrolls(quest->eSlotScroll_Register);
  LetQuestsLead();
  switch (MeaningOf(FactsOfTap(*quest))) {
    case TapMeaning::Nothing:
      return;
    case TapMeaning::Stop:
      return StopHero();
    case TapMeaning::ShowReward:
      return ShowCompletion(quest);
    case TapMeaning::ShowQuest:
      return ShowQuest(quest);
    case TapMeaning::AskToReturn:
      return AskWhereTo(quest, "IDS_Quest_Message_GoComplete", {});
    case TapMeaning::AskToHunt:
      ForgetFollowed();
      return AskWhereTo(quest, "IDS_Quest_Message_GoHunt", [quest] { SetOutFor(quest, QuestWay::ToHunt); });
    case TapMeaning::Begin:
      return BeginQuest(quest);
  }
}

void BeginQuest(const Quest& quest) {
  if (IsTaughtAfterTalk(*quest)) {
    ForgetFollowed();
    if (TheGuide().lessons.TeachAfterTalk(*quest)) return;
  }
  IsPlayedWithoutWalk(*quest) ? Play(quest) : Go(quest, QuestWay::Usual);
}

void SetOutFor(const Quest& quest, QuestWay way) {
  using enum QuestTap::Hero;
  if (!quest || !QuestGuideManager::instance || TheGuide().GetWaitResponseServer()) return;
  const QuestTap::Hero hero = LookAtHeroForTap();
  const bool isFollowed = CurrentQuest() == quest->QuestID;
  if (hero == IsWarped || hero == IsDead) return;
  if (way == QuestWay::BackByItself && CurrentQuest() != -1 && !(isFollowed && Returns(*quest))) return;
  if (way != QuestWay::Usual) return Go(quest, way);
  const bool isUnderWay = isFollowed && (hero == Walks || (hero == HuntsOnAuto && !IsDone(*quest)));
  if (!isUnderWay) BeginQuest(quest);
}
