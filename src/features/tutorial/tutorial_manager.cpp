/*
 * Runs a tutorial from its opening talk to its cleanup. OpenTalk builds the talk and connects its
 * signals, which lead to the next touch step, to TutorialEnd or out of the first battle.
 * TutorialEnd picks what follows from outTutorialState: touch steps, another talk, an exit guide
 * or Finish. Finish records the lesson and then calls TutorialCriticalExit, which resets the
 * shared state, so whatever reads that state has to come before it.
 */
#include "features/tutorial/tutorial_manager.h"

#include "core/helpers/log_mgr.h"
#include "core/settings/edition.h"
#include "engine/scene/assets.h"
#include "features/quest/hero_now.h"
#include "features/quest/quest_guide_manager.h"
#include "features/quest/quest_tap.h"
#include "features/quest/windows/ui_world_quest_manager.h"
#include "features/tutorial/ui_tutorial.h"
#include "net/network_manager.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "protocol/content/single_play.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/run/single_dungeon_data.h"
#include "tables/rows/guide_tables.h"
#include "tables/rows/kinds/quest_ids.h"
#include "tables/table_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/open_windows.h"

COMPONENT(TutorialManager);

namespace {

// Templates of the pages with pictures that some talks show.
const std::map<OutGameTutorial, std::string_view> pictures{{OutGameTutorial::TALK_SUPPRESS, "Suppress"},
                                                           {OutGameTutorial::TALK_ASCETICISM, "Asceticism"},
                                                           {OutGameTutorial::TALK_TOWER, "Tower"},
                                                           {OutGameTutorial::TALK_MEMORY, "Memory"},
                                                           {OutGameTutorial::TALK_PVE, "Pve"},
                                                           {OutGameTutorial::SKILL_BOOK, "Skill"},
                                                           {OutGameTutorial::INVEN, "Inven"},
                                                           {OutGameTutorial::RIVIZO, "Rivizo"}};

// Returns "" if the talk has no such pages.
std::string_view PicturesOf(OutGameTutorial talk) {
  // The edition's own pages take precedence over the map: TALK_MEMORY gives "Memory_KW" there and
  // "Memory" elsewhere.
  if (talk == OutGameTutorial::TALK_MEMORY && IsKwEdition()) return "Memory_KW";
  if (talk == OutGameTutorial::SKILL_BOOK && IsKwEdition()) return "Skill_KW";
  const auto pages = pictures.find(talk);
  return pages == pictures.end() ? "" : pages->second;
}

const std::map<SingleDungeonType, OutGameTutorial> dungeonLessons{
    {SingleDungeonType::STORY, OutGameTutorial::TOUCH_SUPPRESS},
    {SingleDungeonType::TRIALTOWER, OutGameTutorial::TOUCH_TOWER},
    {SingleDungeonType::SEALSTONE, OutGameTutorial::TOUCH_MEMORY},
    {SingleDungeonType::HEROCOMBAT, OutGameTutorial::TOUCH_PVE},
    {SingleDungeonType::DAYDUNGEON, OutGameTutorial::TOUCH_ASCETICISM},
    {SingleDungeonType::MINE, OutGameTutorial::TOUCH_MINE},
    {SingleDungeonType::PVP, OutGameTutorial::TOUCH_PVP}};

void GoOnWithGradedQuest() {
  // Skips the click if the quest is already the current one.
  const bool isUnderWay = UserInfo::instance().GetCurrentQuestID() == eQuestIdTutorial::QUEST_GRADE_UP;
  if (HasAutomaticQuests() && !isUnderWay && UI_WorldQuest_Manager::instance)
    UI_WorldQuest_Manager::instance->Exception_QuestSlot_Click(eQuestIdTutorial::QUEST_GRADE_UP);
}

std::int64_t Account() {
  return static_cast<std::int64_t>(NetworkManager::instance().sessionEntity.accountIdx);
}

// Nothing reads this object; constructing it ties the hook IsLessonRunning to IsRunning.
const DefineHook lesson(IsLessonRunning, &TutorialManager::IsRunning);

} // namespace

void TutorialManager::Describe(Kind<TutorialManager>&) {}

// True only while the touch lesson of this very dungeon runs: STORY needs TOUCH_SUPPRESS. A type
// without a lesson gives false.
bool TutorialManager::GetSingleDungeonTutoState(SingleDungeonType type) const {
  const auto lesson = dungeonLessons.find(type);
  return lesson != dungeonLessons.end() && lesson->second == outTutorialState;
}

void TutorialManager::SetTutorialComplete(int tutorialIndex) {
  const auto* row = TableManager::instance->tableDataTutorial.GetData(tutorialIndex, 1);
  if (row && row->quest_tutorial != 0) tutorialCompleteList.insert(QuestTutorial{row->quest_tutorial});
}

UI_Tutorial& TutorialManager::OpenTalk(int id) {
  // Removes the previous talk first, because talk and touchSteps are overwritten below.
  CloseTalk();
  const TutorialGroupData group(id);
  if (group.lstTutorialData.empty()) LogMgr::LogWarning(LogEnum::Default, "Tutorial Data Error");
  talk = LoadTemplate("Prefabs/OutGame/Tutorial/UI_Tutorial")->CopyUnder(Object())->Get<UI_Tutorial>();
  // Reads selectTutorialType and outTutorialState, so both must be set before the talk is opened.
  talk->Prepare(group, selectTutorialType == TutorialType::OUT ? PicturesOf(outTutorialState) : "");
  talk->finished.Add(*this, [this] { TutorialEnd(); });
  talk->paused.Add(*this, [this] { TouchTutorialNextStep(); });
  talk->skipped.Add(*this, [this] {
    // Must be set before TutorialEnd runs, which reads it to finish instead of starting the touch
    // steps.
    isTutorialSkipped = true;
    selectTutorialType == TutorialType::IN ? LeaveFirstBattle() : TutorialEnd();
  });
  // CloseTalk has emptied touchSteps, so a tutorial without a template has none.
  if (group.Path.empty()) return *talk;
  if (const auto layout = LoadTemplate(group.Path)) touchSteps = talk->AddSteps(*layout);
  for (const Ref<SceneObject>& step : touchSteps ? touchSteps->Children() : std::vector<Ref<SceneObject>>())
    step->SetActive(false);
  return *talk;
}

void TutorialManager::CloseTalk() {
  TalkState = false;
  touchSteps = {};
  if (talk) talk->Object().Destroy();
  talk = {};
}

// Called at the end of a talk, after the last touch, and when the player skips the tutorial.
void TutorialManager::TutorialEnd() {
  using enum OutGameTutorial;
  if (selectTutorialType == TutorialType::IN) return IngameTutoNext({});
  // Tested before the switch, so a skip ends every lesson outside battle alike, whatever its
  // state.
  if (isTutorialSkipped) {
    CloseUIAll();
    return Finish();
  }
  switch (outTutorialState) {
    case SKILL:
    case POTION:
    case GACHA:
    case SKILL_BOOK:
    case INVEN:
    case WEAPON_EQUIP:
    case QUEST_CHARGE:
    case QUEST_EXIT:
      return TouchTutorialStart();
    case SKILL_TOUCH:
      // Doesn't finish yet: the lesson continues with the talk about the skill book.
      questTutorialState = QuestTutorial::Exit;
      return StartOutTutorial(TutorialIdOf(SKILL_BOOK));
    case RIVIZO:
      // The exchange clears the flag, so the steps are repeated once and the next end reaches
      // Finish.
      if (std::exchange(repeatsSteps, false)) return TouchTutorialStart();
      break;
    case STAT:
    case POTION_EQUIP:
    case QUIST_EQUIP:
    case WEAPON_REINFORCE:
    case WEAPON_COMBINE:
      return StartExitGuide();
    case QUEST_GRADE:
      // Finish resets the lesson's state first, so the quest is clicked with no lesson running.
      Finish();
      return GoOnWithGradedQuest();
    default:
      break;
  }
  Finish();
}

void TutorialManager::Finish() {
  // Relies on the enum's order: a value placed between TALK_SUPPRESS and TALK_PVE would be saved
  // too.
  if (outTutorialState >= OutGameTutorial::TALK_SUPPRESS && outTutorialState <= OutGameTutorial::TALK_PVE) {
    Request_Tutorial_Save request(WorldMap_CM_Protocol::CM_TUTORIAL_SAVE);
    request.nTutorialNum = static_cast<std::uint16_t>(curTutoId);
    SendRequest(request);
    tutorialInfos[curTutoId] = true;
  }
  // Keyed by account as well as lesson, so what one account was taught doesn't count for another.
  if (asked != QuestTutorial::None) taught.emplace(Account(), asked);
  if (asked != QuestTutorial::None && asked != QuestTutorial::QuestGrade && QuestGuideManager::instance)
    // Report the lesson to the quest, which may ask for nothing else.
    QuestGuideManager::instance->ProgressQuest_TutorialComplete();
  // Comes last because it clears outTutorialState and asked, which the lines above read.
  TutorialCriticalExit();
}

void TutorialManager::TutorialCriticalExit() {
  // Taken now, because IsTutorialState is reset below and the last line needs the old value.
  const bool wasLesson = IsTutorialState && selectTutorialType == TutorialType::OUT;
  StopAllRoutines();
  // Started after StopAllRoutines, which would otherwise stop it as well, and before asked is
  // cleared.
  if (asked == QuestTutorial::PotionEquip) StartRoutine(PutPotionBack());
  CloseTalk();
  LockLists(false);
  IsTutorialState = TouchTutorialState = isTutorialSkipped = false;
  closesTwoWindows = repeatsSteps = isDrawFree = closesShopAfterDraw = false;
  outTutorialState = OutGameTutorial::NONE;
  questTutorialState = asked = QuestTutorial::None;
  inTutorialState = InGameTutorial::NONE;
  currentTutorialEvent = {};
  if (!QuestGuideManager::instance) return;
  QuestGuideManager::instance->Exception_ShowGuideUI(true, 0);
  // The hero's errands resume only after a lesson outside battle, and not if the hero is already
  // under way.
  if (wasLesson && !IsHeroUnderWay()) ThisHero().Of<Errands>().GoOn();
}

void TutorialManager::AbortForPopup() {
  // Bypasses Finish, so the lesson is neither saved nor reported to the quest. A tutorial in the
  // first battle carries on.
  if (selectTutorialType == TutorialType::OUT) TutorialCriticalExit();
}
