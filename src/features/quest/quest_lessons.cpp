// Quests that teach something: a hand points at the button to use, or a lesson runs.
#include "core/events/event_manager.h"
#include "core/events/on_event.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/scene_kinds.h"
#include "core/settings/edition.h"
#include "core/settings/game_option.h"
#include "engine/base/game_time.h"
#include "engine/scene/assets.h"
#include "engine/scene/scene.h"
#include "engine/widgets/label.h"
#include "features/quest/quest_guide_manager.h"
#include "features/quest/quest_ids.h"
#include "features/quest/quest_tap.h"
#include "features/quest/ui_world_quest_alarm.h"
#include "features/quest/ui_world_quest_info.h"
#include "features/quest/ui_world_quest_manager.h"
#include "features/quest/ui_world_quest_slot.h"
#include "features/tutorial/tutorial_manager.h"
#include "features/tutorial/ui_use_skill_tutorial.h"
#include "hud/ui_buttons.h"
#include "hud/ui_shinmu.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "tables/local_text.h"
#include "ui/hub/alarm_message_manager.h"
#include "ui/hub/begining_notice_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/popups/event_pages.h"
#include "ui/popups/quest_popups.h"
#include "ui/widgets/ui_utility.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/travel/path_guide_manager.h"

using Guide = QuestGuideManager;

namespace {

Ref<SceneObject> FormButton() {
  return UI_Shinmu::instance ? UI_Shinmu::instance->Object().Find("btn_Shinmu") : nullptr;
}

// Lessons whose step the player may have taken before.
constexpr std::int32_t changesSkill = 205, wearsWeapon = 215;

constexpr double secondsBetweenLessons = 240;
struct LessonPace {
  double nextAt = 0;
};

bool MayGoOn(const Guide::Quest& quest) {
  return (IsLesson(quest->QuestMMO) || quest->QuestID == eQuestIdTutorial::QUEST_GRADE_UP) && !quest->Reward;
}

// Monsters don't wait while he learns.
bool IsInDanger() {
  const auto hero = FieldHero();
  return hero && !WorldMap_FieldManager::InTheSafeZone(hero->Object());
}

bool IsReadingOfQuest() {
  return UI_WorldQuest_Info::instance && UI_WorldQuest_Info::instance->IsQuestInfo;
}

// The player has chosen it, and may change his mind while the hero waits.
bool IsToGoOnByHimself() {
  return GameOption::instance && GameOption::instance->isAutoQuestProcess;
}

// Elsewhere the hero is because the player wants him there, as on the duel grounds. And nobody is led away
// from what he reads or learns, nor while he lies dead.
bool MayBeLedAway() {
  const auto hero = FieldHero();
  if (hero && hero->IsDead()) return false;
  return IsPublicTownOrOpenField(GlobalUtil::GetApplicationLoaded_SceneType()) &&
         GlobalUtil::GetApplicationLoaded_SubSceneType({}, true) == E_FIELDSCENE_SUBTYPE::NONE &&
         !IsPageOpen() && !TutorialManager::IsRunning();
}

bool IsHuntedForHere(const QuestInfo& quest) {
  const auto* ground = PathGuideManager::instance().GetPathNode_Portal(quest.QuestMMO->progress_npc_portalID);
  return ground && ground->sceneName == ActiveScene();
}

// What shows how a quest is done, and where it stands at its button.
struct Guidance {
  std::int32_t quest;
  Ref<SceneObject> (*button)();
  std::string_view text; // none for a finger alone
  Vec3 place;
  Vec3 scale{1};
};

template <E_BUTTONS button>
Ref<SceneObject> PadButton() {
  return UI_Buttons::instance ? UI_Buttons::GetBtnObject(button) : nullptr;
}

using namespace eQuestIdTutorial;
const Guidance guidances[] = {
    {USE_SKILL_CHARGE, PadButton<E_BUTTONS::CHARGE>, "", {0, -30, 0}},
    {USE_SKILL_THRICE, PadButton<E_BUTTONS::SKILL1>, "IDS_Tutorial_Notice_11", {110, 132, 0}},
    {USE_SKILL_SPECIAL, PadButton<E_BUTTONS::SKILL1>, "IDS_Tutorial_Notice_12", {110, 132, 0}},
    {USE_SKILL_DEMON, FormButton, "IDS_SuperPower_Button_Desc", {150, 217, 0}, {1.6f, 1.6f, 0}},
};

Ref<SceneObject> TemplateOf(const Guidance& guidance) {
  if (guidance.text.empty()) return LoadTemplate("Prefabs/TutorialObj/Finger");
  const bool isSkill = guidance.quest != USE_SKILL_DEMON;
  return LoadTemplate(isSkill && IsKwEdition() ? "Prefabs/TutorialObj/UseSkillTutorial_KW"
                                               : "Prefabs/TutorialObj/UseSkillTutorial");
}

} // namespace

void Guide::Exception_ShowGuideUI(bool value, std::int32_t questId) {
  if (!value) {
    if (!GuideObject || questId != CurrentGuideQuestId) return;
    RemoveGuide();
    ShowGuideClickList.push_back(questId);
    return;
  }
  const auto counts = [](const Quest& quest) { return quest && quest->Proceeding && !quest->Complete; };
  const bool isInLesson = TutorialManager::IsRunning();
  if (GuideObject && (isInLesson || !counts(GetCurrentQuestInfo(CurrentGuideQuestId)))) RemoveGuide();
  const bool mayFight = GlobalUtil::GetApplicationLoaded_SceneType() == E_SceneType::FIELD;
  if (GuideObject || isInLesson || !mayFight) return;
  for (const Quest& quest : _resultQInfo) {
    const auto* guidance = std::ranges::find(guidances, quest->QuestID, &Guidance::quest);
    if (guidance == std::end(guidances) || !counts(quest) ||
        std::ranges::count(ShowGuideClickList, quest->QuestID) > 0)
      continue;
    const auto pattern = TemplateOf(*guidance);
    const auto button = guidance->button();
    if (!pattern || !button) return;
    GuideObject = pattern->CopyUnder(button, SceneObject::Place::Zero);
    useSkillTutorial = GuideObject->Get<UI_UseSkillTutorial>();
    GuideObject->SetLocalPosition(useSkillTutorial ? Vec3(0) : guidance->place);
    GuideObject->SetLocalScale(guidance->scale);
    if (const auto text = FindWidget<Label>(*GuideObject, "ButtonBox/txt_ButtonBox"))
      text->SetText(Text(guidance->text));
    CurrentGuideQuestId = quest->QuestID;
    return;
  }
}

void Guide::RemoveGuide() {
  if (const auto guide = std::exchange(GuideObject, {})) guide->Destroy();
  CurrentGuideQuestId = 0;
}

void Guide::ProgressQuest_TutorialComplete() {
  if (tutorial_questID == 0)
    return LogMgr::LogWarning(LogEnum::Default,
                              "[Error] ExceptionQuest_TutorialRivizo ID가 설정되지 않았습니다.");
  const Node node = FindQuest_ID(tutorial_questID);
  if (!node || node->_qinfo->Complete) return;
  Request_QuestProgress(tutorial_questID, node->_qinfo->NpcID);
  LogMgr::Log(LogEnum::Default, "[Send] ProgressQuest_TutorialRivizo~~~~~~~~~~~~");
}

void Guide::Check_Proceed_TutorialQuest(const QuestInfo& quest) {
  if (!quest.Proceeding || quest.Complete) return;
  if (quest.QuestMMO->tutorial == changesSkill) IsTutorial_AlreadyComplete_Change_Skill = true;
  if (quest.QuestMMO->tutorial == wearsWeapon) IsTutorial_AlreadyComplete_Weapon_Equip = true;
}

// A step that the player took before he was taught needn't be taught.
bool Guide::Exception_TutorialProceed(const QuestInfo& quest) const {
  if (quest.QuestMMO->tutorial == changesSkill) return IsTutorial_AlreadyComplete_Change_Skill;
  return quest.QuestMMO->tutorial != wearsWeapon || IsTutorial_AlreadyComplete_Weapon_Equip;
}

// After each list, and once the notices of the start are over: quests that teach go on by themselves.
void Guide::Exception_TutorialQuest(bool bImmediately) {
  if (BeginingNoticeManager::instance &&
      GlobalUtil::GetApplicationLoaded_SceneType() != E_SceneType::PRIVATELOBBY)
    return LogMgr::Log(LogEnum::Default, "[Skip] Exception_TutorialQuest 실행 하지 않음");
  const auto tracker = UI_WorldQuest_Manager::instance;
  lessons.Stop();
  if (tracker && tracker->Object().Shown()) {
    lessons = StartRoutine(Progress_TutorialQuest(bImmediately));
  } else {
    waitResponse_Server = false;
  }
}

Routine Guide::Progress_TutorialQuest(bool bImmediately) {
  constexpr double secondsToRead = 1.2, secondsToNews = 0.5, interval = 0.5;
  constexpr int tries = 30;
  const std::vector<Quest> shown = UI_WorldQuest_Manager::instance->listQuestInfo;
  for (const Quest& quest : shown) {
    const bool isGraded = quest->QuestID == QUEST_GRADE_UP;
    if (!MayGoOn(quest) || !(isGraded || Exception_TutorialProceed(*quest))) continue;
    // A reward or a new level is read first. It is told a moment after the list, and closes the quest's
    // window.
    if (!bImmediately) co_await Seconds(quest->Complete ? secondsToNews : secondsToRead);
    for (int i = 0; i < tries && AlarmMessageManager::instance().HasNews(); ++i) {
      waitResponse_Server = false;
      co_await Seconds(interval);
    }
    const auto tracker = UI_WorldQuest_Manager::instance;
    const std::int32_t current = UserInfo::instance().GetCurrentQuestID();
    const bool isOnHisWay =
        UserInfo::instance().IsAutoPilot_GoTo() || (current != -1 && current != quest->QuestID);
    const bool isBusy = isOnHisWay || IsReadingOfQuest() || IsInDanger();
    if (!tracker || !tracker->RowOf(quest->QuestID) || isBusy) continue;
    if (isGraded) {
      // Only a quest that he has taken shows the button at which it begins.
      if (quest->Proceeding && !quest->Complete && quest->eRank != eQuestRank::GRADE_S &&
          TutorialManager::instance)
        TutorialManager::instance->QuestTutorialStart(quest->QuestMMO->tutorial);
    } else {
      // Not one lesson after another: he gets on with his story in between, and plays for a while.
      const std::int32_t story = GetCurrent_MainQuestID();
      double& nextAt = ThisHero().Of<LessonPace>().nextAt;
      if (!quest->Complete && (RealTime() < nextAt || std::exchange(taughtDuring, story) == story)) continue;
      if (!quest->Complete) nextAt = RealTime() + secondsBetweenLessons;
      Naigation_Stop(eSTATUSPLAYER_AUTOPILOT::EVENT_CLICK, quest->QuestID, false, true);
      TapQuest(quest, {.noResponseServer = true});
    }
  }
  waitResponse_Server = false;
}

bool Guide::TeachAfterTalk(const QuestInfo& quest) {
  const TableDataQuestMMO* row = quest.QuestMMO;
  if (!row || row->tutorial <= 1 || IsLesson(row) || !quest.Proceeding || quest.Complete || IsInDanger() ||
      !TutorialManager::instance)
    return false;
  ExceptionQuest_Tutorial(quest.QuestID);
  return TutorialManager::instance->QuestTutorialStartIfNeeded(row->tutorial);
}

void Guide::Exception_TutorialQuest_ReguestInfo() {
  const auto tracker = UI_WorldQuest_Manager::instance;
  if (tracker && std::ranges::any_of(tracker->listQuestInfo,
                                     [](const Quest& quest) { return IsLesson(quest->QuestMMO); }))
    Request_QuestInfo(false, false);
}

void Guide::ListenForNotices() {
  enum QuestGuideManagerEvent { Open_ExceptionTutorial, Close_ExceptionTutorial };
  OnEvent(*this, eEventMainKey::EMK_QUEST_TUTORIAL, Open_ExceptionTutorial, [this](EventParam&) {
    Exception_TutorialQuest(true);
    CommonMethod::CreateEventCloseExceptionTutorial();
  });
  OnEvent(*this, eEventMainKey::EMK_QUEST_TUTORIAL, Close_ExceptionTutorial,
          [](EventParam&) { CommonMethod::CreateEventImplementNextBeginingNotice(); });
}

void Guide::BeginByItself() {
  autoProcessQuestType = QuestRepeatType::MISSION_MAIN;
  Register_Quest();
}

// Where the player has chosen that, the next quest of the kind that he has accepted is tapped for him.
void Guide::GoOnByItself(const QuestInfo& quest) {
  if (!IsToGoOnByHimself() || !quest.QuestMMO || autoProcessQuestType == QuestRepeatType::NONE ||
      RepeatTypeOf(quest) != autoProcessQuestType)
    return;
  if (quest.QuestID == beingHandedIn) return; // the next one's turn is to come
  autoProcessQuestType = QuestRepeatType::NONE;
  autoProcess.Stop();
  goesOnWith = quest.QuestID;
  autoProcess = StartRoutine(ProcessQuest(quest.QuestID));
}

// With the next one of its kind, unless another waits already. Lessons lead back to the story.
void Guide::GoOnAfter(const QuestInfo& done) {
  const bool isAnotherNext = autoProcess.Running() && goesOnWith != done.QuestID;
  if (isAnotherNext || autoProcessQuestType != QuestRepeatType::NONE) return;
  autoProcessQuestType = IsLesson(done.QuestMMO) ? QuestRepeatType::MISSION_MAIN : RepeatTypeOf(done);
}

// What else the person before him rewards him for. Who closes the window of one wants to keep it.
Guide::Quest Guide::DueHere(const std::set<std::int32_t>& offered) const {
  const auto alarm = UI_WorldQuest_Alarm::instance;
  return FirstCurrent([&](const QuestInfo& quest) {
    return quest.QuestMMO && quest.Proceeding && quest.Complete && !quest.Reward &&
           quest.QuestMMO->npc_end_id != 0 && !offered.contains(quest.QuestID) && alarm &&
           alarm->IsTargetNPC(quest.QuestID);
  });
}

Routine Guide::ProcessQuest(std::int32_t questID) {
  constexpr double interval = 1, secondsBeforeTap = 0.8;
  std::set<std::int32_t> offered{questID};
  // What is taught or paid on the spot comes first.
  const auto mayTap = [this] {
    const auto tracker = UI_WorldQuest_Manager::instance;
    return tracker && tracker->Object().Shown() && MayBeLedAway() && !waitResponse_Server &&
           !lessons.Running() && !AlarmMessageManager::instance().HasNews(); // a talk would hide that
  };
  do {
    while (!mayTap()) co_await Seconds(interval);
    if (const auto hero = FieldHero(); hero && hero->GetState() == E_PC_State::ACTIVATE_GADGET)
      hero->pcState->ChangeState(E_PC_State::IDLE);
    if (questID == QUEST_GRADE_UP) {
      const QuestInfo& graded = *FindQuest_ID(questID)->_qinfo;
      if (graded.QuestMMO->tutorial >= 1 && graded.Proceeding) co_return; // its lesson goes on with it
    }
    co_await Seconds(secondsBeforeTap);
    if (const Quest due = mayTap() ? DueHere(offered) : nullptr) {
      offered.insert(due->QuestID);
      TapQuest(due);
      co_await Seconds(interval);
    }
  } while (!mayTap());
  const Quest quest = GetCurrentQuestInfo(questID);
  const bool isUnderWay = quest && !quest->Complete && UserInfo::instance().GetCurrentQuestID() == questID;
  if (isUnderWay || !IsToGoOnByHimself()) co_return; // another tap would call him off
  const auto tracker = UI_WorldQuest_Manager::instance;
  if (tracker && tracker->Exception_QuestSlot_Click(questID)) tracker->NoteSetOut(questID);
}

// There too, a main quest that is done doesn't wait for a tap. On AUTO a hunt ends by itself, and nobody is
// sent back to one from elsewhere.
void Guide::HandInByItself() {
  if (!IsToGoOnByHimself()) return;
  const auto hero = FieldHero();
  const bool isOnAuto = hero && hero->IsAutoMode();
  const auto waits = [isOnAuto](const QuestInfo& quest) {
    return IsHunt(quest) && (isOnAuto || (MayHuntOn(quest) && !IsHuntedForHere(quest)));
  };
  const Quest done = FirstCurrent([&waits](const QuestInfo& quest) {
    return quest.QuestMMO && quest.Complete && !quest.Reward && !waits(quest) &&
           RepeatTypeOf(quest) == QuestRepeatType::MISSION_MAIN;
  });
  if (!done || std::exchange(handedInByItself, done->QuestID) == done->QuestID) return;
  handingIn.Stop();
  handingIn = StartRoutine(HandInOnceFree(done->QuestID));
}

Routine Guide::HandInOnceFree(std::int32_t questID) {
  const auto isBusy = [this, questID] {
    const std::int32_t current = UserInfo::instance().GetCurrentQuestID();
    const auto hero = FieldHero();
    const auto* walker = WorldHero();
    return (walker && walker->IsNavigation()) || !MayBeLedAway() || waitResponse_Server ||
           lessons.Running() || autoProcess.Running() || UserInfo::instance().IsAutoPilot_GoTo() ||
           (current != -1 && current != questID) ||
           (hero && (hero->IsBattleState || hero->IsAutoMode() || hero->MoveInputCheck()));
  };
  const auto walks = [questID] {
    const auto* walker = WorldHero();
    return walker && walker->IsNavigation() && UserInfo::instance().GetCurrentQuestID() == questID;
  };
  // Who opens a window on the way reads it where he is, and the hero sets out again afterwards.
  for (;;) {
    const Quest finished = GetCurrentQuestInfo(questID);
    const int secondsToRest = finished && IsHunt(*finished) ? 5 : 1; // a fight by hand has pauses
    for (int rested = 0; rested < secondsToRest; rested = isBusy() ? 0 : rested + 1) co_await Seconds(1);
    const Quest quest = GetCurrentQuestInfo(questID);
    if (!quest || !quest->Complete || quest->Reward || !IsToGoOnByHimself()) co_return;
    // Or the tap would do just that.
    Naigation_Stop(eSTATUSPLAYER_AUTOPILOT::EVENT_CLICK, questID, false, false);
    MayHuntOn(*quest) ? GoBackToHunt(quest) : TapQuest(quest);
    if (UI_WorldQuest_Manager::instance) UI_WorldQuest_Manager::instance->NoteSetOut(questID);
    co_await Seconds(1);
    co_await Until([&walks] { return !walks() || IsPageOpen(); });
    if (!walks()) co_return;
    Naigation_Stop(eSTATUSPLAYER_AUTOPILOT::EVENT_CLICK, questID, false, false);
  }
}
