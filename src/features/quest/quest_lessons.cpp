// Quests that teach something: a hand points at the button to use, or a lesson runs.
#include "core/events/event_manager.h"
#include "core/events/on_event.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/scene_name.h"
#include "core/settings/edition.h"
#include "engine/scene/assets.h"
#include "engine/scene/scene.h"
#include "engine/widgets/label.h"
#include "features/quest/lesson_needs.h"
#include "features/quest/quest_guide_manager.h"
#include "features/quest/quest_windows.h"
#include "features/quest/windows/ui_world_quest_manager.h"
#include "features/tutorial/tutorial_manager.h"
#include "hud/hud_hooks.h"
#include "hud/ui_buttons.h"
#include "hud/ui_shinmu.h"
#include "hud/ui_use_skill_tutorial.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/quest_ids.h"
#include "tables/rows/system_tables.h"
#include "tables/system_values.h"
#include "ui/popups/event_pages.h"
#include "ui/popups/quest_popups.h"
#include "ui/widgets/ui_utility.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"

using Guide = QuestGuideManager;

namespace {

Ref<SceneObject> FormButton() {
  return UI_Shinmu::instance ? UI_Shinmu::instance->Object().Find("btn_Shinmu") : nullptr;
}

// Lessons whose step the player may have done before they start.
constexpr std::int32_t changesSkill = 205, wearsWeapon = 215;

// A hint at a button, which shows how the quest is done.
struct Guidance {
  std::int32_t quest;
  Ref<SceneObject> (*button)();
  std::string_view text; // empty: the hint is only a finger
  Vec3 place;
  Vec2 textPlace{0}; // relative to the button; left of the pad, or the text would hide other buttons
  Vec3 scale{1};
};

template <E_BUTTONS button>
Ref<SceneObject> PadButton() {
  return UI_Buttons::instance ? UI_Buttons::GetBtnObject(button) : nullptr;
}

using namespace eQuestIdTutorial;
const Guidance guidances[] = {
    {USE_SKILL_CHARGE, PadButton<E_BUTTONS::CHARGE>, "", {0, -30, 0}},
    {USE_SKILL_THRICE, PadButton<E_BUTTONS::SKILL1>, "IDS_Tutorial_Notice_11", {110, 132, 0}, {-300, 160}},
    {USE_SKILL_SPECIAL, PadButton<E_BUTTONS::SKILL1>, "IDS_Tutorial_Notice_12", {110, 132, 0}, {-300, 160}},
    {USE_SKILL_DEMON, FormButton, "IDS_SuperPower_Button_Desc", {150, 217, 0}, {-121, 157}, {1.6f, 1.6f, 0}},
};

Ref<SceneObject> TemplateOf(const Guidance& guidance) {
  if (guidance.text.empty()) return LoadTemplate("Prefabs/TutorialObj/Finger");
  const bool isSkill = guidance.quest != USE_SKILL_DEMON;
  return LoadTemplate(isSkill && IsKwEdition() ? "Prefabs/TutorialObj/UseSkillTutorial_KW"
                                               : "Prefabs/TutorialObj/UseSkillTutorial");
}

// Places the finger on the button, whatever the layout's own position and scale are.
void LayParts(const SceneObject& guide, const Guidance& guidance) {
  const Vec2 scale(guidance.scale);
  for (const auto& [name, place] : {std::pair("Finger", Vec2(0)), {"ButtonBox", guidance.textPlace}}) {
    const Ref<SceneObject> part = guide.Find(name);
    if (!part) continue;
    part->SetLocalPosition({(place - Vec2(guidance.place)) / scale, 0});
    part->SetLocalScale({1.0f / scale, 1});
  }
}

// Creates the hint at its button. Returns null if the button isn't there.
Ref<SceneObject> MakeGuide(const Guidance& guidance) {
  const auto pattern = TemplateOf(guidance);
  const auto button = guidance.button();
  if (!pattern || !button) return nullptr;
  const auto guide = pattern->CopyUnder(button, SceneObject::Place::Zero);
  const bool isSkillLesson = guide->Get<UI_UseSkillTutorial>() != nullptr;
  guide->SetLocalPosition(isSkillLesson ? Vec3(0) : guidance.place);
  guide->SetLocalScale(guidance.scale);
  if (!isSkillLesson) LayParts(*guide, guidance);
  if (const auto text = FindWidget<Label>(*guide, "ButtonBox/txt_ButtonBox"))
    text->SetText(Text(guidance.text));
  return guide;
}

// Shows the hint only while a monster is near, so that the player doesn't waste the skill. On AUTO, the hint
// disappears after `secondsOnAuto`, because the player doesn't need to use the skill himself.
Routine ShowBesidePrey(Ref<SceneObject> guide) {
  constexpr double beat = 0.2, secondsOnAuto = 20;
  for (double seenOnAuto = 0; guide; co_await Seconds(beat)) {
    const auto hero = FieldHero();
    const bool isOnAuto = hero && hero->IsAuto();
    const bool isShown = IsPreyNear() && !(isOnAuto && seenOnAuto > secondsOnAuto);
    if (isOnAuto && isShown) seenOnAuto += beat;
    guide->SetActive(isShown);
  }
}

constexpr std::int32_t teachesDemonForm = eQuestIdTutorial::USE_SKILL_DEMON, questGateCommand = 57;

// Returns true if the player hasn't yet come to the quest that teaches the demon form.
bool WaitsForDemonFormQuest() {
  if (ActiveScene() == SceneName::TUTORIAL) return false; // the first battle teaches the form to every hero
  const auto guide = QuestGuideManager::instance;
  const auto quest = guide ? guide->FindQuest_ID(teachesDemonForm) : nullptr;
  const auto before = quest ? guide->FindQuest_ID(quest->PreQuestID) : nullptr;
  if (!before || before->_qinfo->Reward) return false;
  const auto* gate = ClientCommand(questGateCommand);
  return gate && gate->listParams[0] == teachesDemonForm && gate->listParams[1] != 1;
}

const DefineHook demonFormLock(IsDemonFormLocked, WaitsForDemonFormQuest);
const DefineHook demonFormGuide(EndDemonFormGuide, [] {
  if (QuestGuideManager::instance)
    QuestGuideManager::instance->Exception_ShowGuideUI(false, teachesDemonForm);
});

} // namespace

void Guide::Exception_ShowGuideUI(bool value, std::int32_t questId) {
  if (!value) {
    if (!guideObject || questId != currentGuideQuestId) return;
    RemoveGuide();
    usedGuideQuests.push_back(questId);
    return;
  }
  const auto counts = [](const Quest& quest) { return quest && quest->Proceeding && !quest->Complete; };
  const bool isInLesson = TutorialManager::IsRunning();
  if (guideObject && (isInLesson || !counts(GetCurrentQuestInfo(currentGuideQuestId)))) RemoveGuide();
  const bool mayFight = GlobalUtil::GetApplicationLoaded_SceneType() == E_SceneType::FIELD;
  if (guideObject || isInLesson || !mayFight) return;
  for (const Quest& quest : _resultQInfo) {
    const auto* guidance = std::ranges::find(guidances, quest->QuestID, &Guidance::quest);
    if (guidance == std::end(guidances) || !counts(quest) ||
        std::ranges::count(usedGuideQuests, quest->QuestID) > 0)
      continue;
    guideObject = MakeGuide(*guidance);
    if (!guideObject) return;
    StartRoutine(ShowBesidePrey(guideObject));
    currentGuideQuestId = quest->QuestID;
    return;
  }
}

void Guide::RemoveGuide() {
  if (const auto guide = std::exchange(guideObject, {})) guide->Destroy();
  currentGuideQuestId = 0;
}

void Guide::ProgressQuest_TutorialComplete() {
  if (tutorialQuestID == 0)
    return LogMgr::LogWarning(LogEnum::Default, "No quest belongs to the lesson that has ended");
  const Node node = FindQuest_ID(tutorialQuestID);
  if (!node) return;
  // The server has counted the player's action during the lesson. With the new list, the quest can be handed
  // in.
  if (node->_qinfo->Complete) return Request_QuestInfo();
  Request_QuestProgress(tutorialQuestID, node->_qinfo->NpcID);
  LogMgr::Log(LogEnum::Default, "[Send] ProgressQuest_TutorialRivizo~~~~~~~~~~~~");
}

void Guide::CheckProceedTutorialQuest(const QuestInfo& quest) {
  if (!quest.Proceeding || quest.Complete) return;
  if (quest.QuestMMO->tutorial == changesSkill) hasLearntSkillChange = true;
  if (quest.QuestMMO->tutorial == wearsWeapon) hasLearntWeaponEquip = true;
}

// Returns true if the lesson may start. Two lessons are left out unless their quest has been listed as
// unfinished, because the player may have done their step before.
bool Guide::Exception_TutorialProceed(const QuestInfo& quest) const {
  if (quest.QuestMMO->tutorial == changesSkill) return hasLearntSkillChange;
  return quest.QuestMMO->tutorial != wearsWeapon || hasLearntWeaponEquip;
}

bool IsTaughtAfterTalk(const QuestInfo& quest) {
  const TableDataQuestMMO* row = quest.QuestMMO;
  return row && row->tutorial > 1 && !IsLesson(row) && quest.Proceeding && !quest.Complete && !IsInDanger() &&
         !IsInSpecialPlace() && TutorialManager::instance &&
         TutorialManager::instance->IsNeeded(row->tutorial);
}

bool Guide::TeachAfterTalk(const QuestInfo& quest) {
  if (!IsTaughtAfterTalk(quest)) return false;
  ExceptionQuest_Tutorial(quest.QuestID);
  TutorialManager::instance->QuestTutorialStart(quest.QuestMMO->tutorial);
  return TutorialManager::IsRunning();
}

void Guide::Exception_TutorialQuest_ReguestInfo() {
  const auto tracker = UI_WorldQuest_Manager::instance;
  if (tracker && std::ranges::any_of(tracker->listQuestInfo,
                                     [](const Quest& quest) { return IsLesson(quest->QuestMMO); }))
    Request_QuestInfo();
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
