// Lessons over the ordinary windows: which lesson starts, and the steps that show where to touch.
#include "core/global_util.h"
#include "core/settings/edition.h"
#include "entry/notices/ui_popup_event.h"
#include "features/quest/quest_guide_manager.h"
#include "features/quest/windows/ui_world_quest_manager.h"
#include "features/shop/ui_store_manager.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "features/shortcuts/ui_shortcut_mmo_hide_button.h"
#include "features/tutorial/touch_step.h"
#include "features/tutorial/tutorial_manager.h"
#include "features/tutorial/ui_tutorial.h"
#include "gear/bag/ui_char_management.h"
#include "gear/skills/ui_skill_management.h"
#include "net/game_server.h"
#include "net/network_manager.h"
#include "player/account/quick_slots.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/records_of.h"
#include "player/store_key.h"
#include "tables/rows/guide_tables.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/rows/kinds/quest_ids.h"
#include "tables/table_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/scene_change.h"
#include "ui/menu/menu_guards.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"

namespace {

constexpr std::uint16_t potionSlot = 0;

// Returns true if the lesson begins with its steps. Other lessons begin with their talk.
bool BeginsWithTouches(OutGameTutorial lesson) {
  using enum OutGameTutorial;
  return lesson == RIVIZO || (lesson >= POTION_EQUIP && lesson <= BUFF_EQUIP) ||
         (lesson >= QUEST_GRADE && lesson <= SKILL_LEVELUP) || lesson == EXIT;
}

// Talks that follow the steps of a lesson.
const std::map<QuestTutorial, OutGameTutorial> talksAfter{
    {QuestTutorial::Skill, OutGameTutorial::SKILL_TOUCH},
    {QuestTutorial::SkillLevelup, OutGameTutorial::SKILL_LEVELUP_CLICK},
    {QuestTutorial::PotionEquip, OutGameTutorial::POTION_EQUIP},
    {QuestTutorial::QuestEquip, OutGameTutorial::QUIST_EQUIP},
    {QuestTutorial::BuffEquip, OutGameTutorial::BUFF_EQUIP},
    {QuestTutorial::Stat, OutGameTutorial::STAT},
    {QuestTutorial::QuestCharge, OutGameTutorial::QUEST_EXIT},
    {QuestTutorial::QuestExit, OutGameTutorial::QUEST_CHARGE_TALK},
    {QuestTutorial::QuestGrade, OutGameTutorial::QUEST_GRADE}};

// Returns true if the lesson shows how to close the open windows, which it therefore needs.
bool TeachesToClose(OutGameTutorial lesson) {
  using enum OutGameTutorial;
  return lesson == EXIT || lesson == SKILL_BOOK || lesson == QUEST_EXIT;
}

// Returns true if the lesson shows the way to another game mode.
bool LeadsToGameMode(QuestTutorial lesson) {
  return lesson >= QuestTutorial::Suppress && lesson <= QuestTutorial::Pvp;
}

// Returns the number of the step about stats for the hero's class.
int StatStep() {
  const E_CHARACTER hero{UserInfo::instance().Account().LeaderCharater};
  return hero == E_CHARACTER::Macho      ? 3
         : hero == E_CHARACTER::SORCERER ? 4
         : hero == E_CHARACTER::BOW      ? 5
                                         : 2;
}

} // namespace

// Returns true if the player doesn't need the lesson: he may know it from a quest of another hero. In the
// edition KW, nobody places stats by hand. A lesson on the way to a dungeon isn't needed once he has been
// there.
bool TutorialManager::Knows(QuestTutorial lesson) const {
  static const std::map<QuestTutorial, OutGameTutorial> talksThere{
      {QuestTutorial::Asceticism, OutGameTutorial::TALK_ASCETICISM},
      {QuestTutorial::Tower, OutGameTutorial::TALK_TOWER},
      {QuestTutorial::Memory, OutGameTutorial::TALK_MEMORY},
      {QuestTutorial::Pve, OutGameTutorial::TALK_PVE}};
  const auto account = static_cast<std::int64_t>(NetworkManager::instance().sessionEntity.accountIdx);
  const auto talk = talksThere.find(lesson);
  const auto heard =
      talk == talksThere.end() ? tutorialInfos.end() : tutorialInfos.find(TutorialIdOf(talk->second));
  return tutorialCompleteList.contains(lesson) || taught.contains({account, lesson}) ||
         (lesson == QuestTutorial::Stat && IsKwEdition()) || (heard != tutorialInfos.end() && heard->second);
}

bool TutorialManager::IsNeeded(int tutoIdx) const {
  const auto* row = TableManager::instance->tableDataTutorial.GetData(tutoIdx, 1);
  const auto bag = UI_CharManagement::instance;
  return !IsTutorial() && row && !Knows(QuestTutorial{row->quest_tutorial}) &&
         (!bag || bag->TutorialItemSetting(QuestTutorial{row->quest_tutorial}));
}

void TutorialManager::QuestTutorialStart(int tutoIdx) {
  const auto* row = TableManager::instance->tableDataTutorial.GetData(tutoIdx, 1);
  if (IsTutorial() || !row || UI_PopupEvent::IsOpen()) return;
  const QuestTutorial lesson{row->quest_tutorial};
  if (Knows(lesson)) {
    if (lesson != QuestTutorial::QuestGrade && QuestGuideManager::instance)
      QuestGuideManager::instance->ProgressQuest_TutorialComplete();
    return;
  }
  // The button for the buff's slot is only visible in fields.
  const bool isInField = GlobalUtil::GetApplicationLoaded_SceneType() == E_SceneType::FIELD;
  if (lesson == QuestTutorial::BuffEquip && !isInField) return;
  if (LeadsToGameMode(lesson) && BlockedByGameMode()) return;

  SupportUIClose();
  if (IsPopupOpen()) return; // a question waits for the player, and covers what the lesson points at
  if (const auto bag = UI_CharManagement::instance) bag->TutorialItemSetting(lesson);
  if (const auto tracker = UI_WorldQuest_Manager::instance; tracker && lesson == QuestTutorial::QuestGrade)
    tracker->BringIntoView(eQuestIdTutorial::QUEST_GRADE_UP);
  questTutorialState = asked = lesson;
  if (lesson == QuestTutorial::PotionEquip) {
    constexpr std::uint32_t taughtPotion = 54001001;
    const std::uint32_t worn = ThisHero().Of<QuickSlots>().ItemIn(potionSlot);
    potion = worn != 0 ? worn : taughtPotion;
    potionOwner = StoreKey("potion", KeyOwner::Hero);
  }
  TouchTutorialState = lesson != QuestTutorial::None;
  closesTwoWindows = lesson == QuestTutorial::Stat || lesson == QuestTutorial::WeaponReinforce ||
                     lesson == QuestTutorial::WeaponCombine;
  repeatsSteps = lesson == QuestTutorial::Rivizo;
  StartOutTutorial(tutoIdx);
}

void TutorialManager::ContentDungeonTutorialStart(int tutorialId) {
  if (IsTutorial() || (tutorialInfos.contains(tutorialId) && tutorialInfos[tutorialId])) return;
  curTutoId = tutorialId;
  StartOutTutorial(tutorialId);
}

void TutorialManager::StartOutTutorial(int id) {
  CommonMethod::ResetNavController();
  const auto hero = FieldHero();
  if (hero && OutGameTutorial{id % 100} == OutGameTutorial::RIVIZO)
    hero->AutoStop(); // the lesson teaches the player to switch AUTO on
  const auto menu = UI_Shortcut_MMO::instance;
  if (menu && menu->menuHideButton) menu->menuHideButton->ShowMenu();
  IsTutorialState = true;
  // Removes the hint of a quest during the lesson.
  if (QuestGuideManager::instance) QuestGuideManager::instance->Exception_ShowGuideUI(true, 0);
  selectTutorialType = TutorialType::OUT;
  outTutorialState = OutGameTutorial{id % 100};
  UI_Tutorial& opened = OpenTalk(id);
  TouchTutorialState&& BeginsWithTouches(outTutorialState) ? TouchTutorialStart() : opened.NextStep();
}

void TutorialManager::StartExitGuide() {
  questTutorialState = QuestTutorial::Exit;
  TouchTutorialState = true;
  StartOutTutorial(TutorialIdOf(OutGameTutorial::EXIT));
}

void TutorialManager::TouchTutorialStart() {
  talk->HideTalk();
  hasSpoken = false;
  TouchTutorialState = true;
  touchTutorialStep = 0;
  TouchTutorialNextStep();
}

int TutorialManager::StepAfterJump(int step) const {
  constexpr int classSteps = 2, plan = 6, useOfBuff = 5, buffSlot = 1;
  if (questTutorialState == QuestTutorial::Stat) {
    if (step == classSteps) return StatStep();
    if (step > classSteps && step < plan) return plan;
  }
  if (questTutorialState == QuestTutorial::PotionEquip) {
    // If the potion is in its slot already, the player takes it out first, and then chooses it again.
    constexpr int choice = 2, takingOut = 3, puttingIn = 4;
    if (step == takingOut && !touchSteps->Find(std::to_string(takingOut))->Get<TouchStep>()->IsReady())
      return puttingIn;
    if (step == puttingIn) return choice;
  }
  constexpr int question = 3;
  if (questTutorialState == QuestTutorial::Gacha && step == question && isDrawFree) return step + 1;
  const bool hasBuff = questTutorialState == QuestTutorial::BuffEquip && step == 0 &&
                       ThisHero().Of<QuickSlots>().ItemIn(buffSlot) != 0;
  return hasBuff ? useOfBuff : step;
}

bool TutorialManager::IsNextReady() const {
  const auto next = touchSteps->Find(std::to_string(StepAfterJump(touchTutorialStep)));
  return !next || next->Get<TouchStep>()->IsReady();
}

void TutorialManager::TouchTutorialNextStep() {
  if (!IsTutorialState || !TouchTutorialState) return;
  const int step = StepAfterJump(touchTutorialStep);
  const bool goesOn = TeachesToClose(outTutorialState) || outTutorialState == OutGameTutorial::RIVIZO;
  if (touchTutorialStep == 0 && !goesOn) CloseUIAll();

  LockLists(true);
  const std::string name = std::to_string(step);
  const auto next = touchSteps ? touchSteps->Find(name) : nullptr;
  if (next && next->Get<TouchStep>()->speaksFirst && !std::exchange(hasSpoken, true) && talk->SpeakNext()) {
    for (const Ref<SceneObject>& part : touchSteps->Children()) part->SetActive(false);
    return; // the talk's end shows the step
  }
  hasSpoken = false;
  touchTutorialStep = step + 1;
  bool isShown = false;
  for (const Ref<SceneObject>& part : touchSteps ? touchSteps->Children() : std::vector<Ref<SceneObject>>()) {
    part->SetActive(part->name == name);
    isShown |= part->name == name;
  }
  if (!isShown) TouchTutorialStop();
}

void TutorialManager::TouchTutorialStop() {
  TouchTutorialState = false;
  LockLists(false);
  const QuestTutorial lesson = std::exchange(questTutorialState, QuestTutorial::None);
  if (lesson == QuestTutorial::Rivizo && repeatsSteps)
    return StartOutTutorial(TutorialIdOf(OutGameTutorial::RIVIZO));
  if (lesson == QuestTutorial::WeaponEquip) return StartExitGuide();
  if (lesson == QuestTutorial::Exit && std::exchange(closesTwoWindows, false)) return StartExitGuide();
  // These lessons have no talk after their steps.
  if (lesson == QuestTutorial::Exit || lesson == QuestTutorial::Potion || lesson == QuestTutorial::Gacha ||
      lesson == QuestTutorial::Inven)
    outTutorialState = OutGameTutorial::NONE;
  if (lesson == QuestTutorial::QuestCharge) questTutorialState = QuestTutorial::QuestExit;
  const auto after = talksAfter.find(lesson);
  after == talksAfter.end() ? TutorialEnd() : StartOutTutorial(TutorialIdOf(after->second));
  closesShopAfterDraw = lesson == QuestTutorial::Gacha;
}

void TutorialManager::GachaCloseTuto() {
  if (std::exchange(closesShopAfterDraw, false)) StartExitGuide();
}

// Puts the potion back into its slot if the lesson has ended while the slot was empty. The lesson lets the
// player take the potion out first. Waits for the answer to the player's last touch, and until the hero is in
// a town or field. Does nothing if the player has come back with another hero.
Routine TutorialManager::PutPotionBack() const {
  constexpr double secondsForAnswer = 1;
  co_await Seconds(secondsForAnswer);
  co_await Until([] { return WorldHero() && !GameServer().isDisconnected; });
  if (StoreKey("potion", KeyOwner::Hero) == potionOwner &&
      ThisHero().Of<QuickSlots>().ItemIn(potionSlot) == 0 &&
      GameItem::instance->GetItemAmount_UniqueID(potion) > 0)
    UI_CharManagement::SendQuckSlotChange(potionSlot, potion);
}

// Locks the lists, so that the target of a step can't scroll away.
void TutorialManager::LockLists(bool lock) const {
  if (const auto skills = UI_SkillManagement::instance; skills && skills->IsSkillManagement)
    skills->ScrollVeiwState(!lock);
  if (const auto bag = UI_CharManagement::instance; bag && bag->IsInventory) bag->ScrollVeiwState(!lock);
  if (const auto shop = UI_StoreManager::instance; shop) shop->ScrollVeiwState(!lock);
}

void TutorialManager::OnFrame() {
  if (!UI_StoreManager::instance) closesShopAfterDraw = false; // the draw was refused, or its answer lost
  if (!IsTutorialState || selectTutorialType != TutorialType::OUT) return;
  // The player of a dead hero has to choose how the hero revives.
  if (const auto hero = FieldHero(); hero && hero->IsDieState()) return TutorialCriticalExit();
  // End a lesson about closing windows if none is open any more.
  if (TouchTutorialState && TeachesToClose(outTutorialState) && !TalkState && !CanGoBack())
    TouchTutorialStop();
}
