/*
 * Fills one row of the tracker from a quest and turns taps on it into actions. SetSlotData stores
 * the quest and redraws the row; after that, a change of the hero's goal only renews the marks.
 * The buttons work on the stored quest and do nothing before there is one. Taps end in the static
 * Tap, which needs no row and so also serves quests that have none on screen. It passes through
 * several checks, and the first one that uses up the tap ends it or keeps it from reaching the
 * quest.
 */
#include "features/quest/windows/ui_world_quest_slot.h"

#include "engine/animation/tween.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/quest/hero_now.h"
#include "features/quest/quest_guide_manager.h"
#include "features/quest/quest_headlines.h"
#include "features/quest/quest_sheet.h"
#include "features/quest/quest_tap.h"
#include "features/quest/quest_windows.h"
#include "player/account/user_info.h"
#include "player/changes.h"
#include "player/records_of.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/quest_kinds.h"
#include "ui/popups/alerts.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/hunting/auto_under_way.h"
#include "world/messages/receivers.h"
#include "world/town/world_map_pc_lobby_controller.h"

COMPONENT(UI_WorldQuest_Slot);

using Slot = UI_WorldQuest_Slot;

namespace {

constexpr std::string_view SLOT_SCROLL_SINGLE = "item_wealth_15_BB", SLOT_SCROLL_PARTY = "item_wealth_15_AA";

// Indexed by `eSlotScroll_Register`, so the order must follow the values of that enum.
constexpr std::string_view registerTexts[] = {"IDS_Quest_Btn_Register", "IDS_Quest_Slot_Single_Regist",
                                              "IDS_Quest_Slot_Party_Regist"};

// Returns "1" to "3", or "MAX" if hunting on brings no more.
std::string StepText(const QuestInfo& quest) {
  // Step 3 alone is not enough: until the count is full as well, the step's number is shown.
  const bool isMost = quest.eCompleteStep == eQuestCompleteSTEP::SETP_3 && quest.bFullCount;
  return isMost ? "MAX" : std::to_string(static_cast<int>(quest.eCompleteStep));
}

// Stops a hero who works at an object, or walks to a place that the player has chosen. Returns false if he
// does neither, or gathers on AUTO: he would begin again at once.
bool StopsOtherBusiness() {
  const auto hero = FieldHero();
  if (!WorldHero()) return false;
  // On AUTO this case is passed over, but the walk below is still checked.
  if (hero && hero->GetState() == E_PC_State::ACTIVATE_GADGET && !hero->IsAuto()) {
    hero->pcState->ChangeState(E_PC_State::IDLE);
    return true;
  }
  const UserInfo& player = UserInfo::instance();
  // A walk whose path ends where a warp ends is left alone, and the tap goes on to the quest.
  if (!player.IsAutoPilot_GoTo() || player.GetPathGoTo().IsWhereWarpEnds()) return false;
  // Read before the navigation stops, so that GoOnWithAuto gets the state from before the stop.
  const HeroAuto before = AutoUnderWay();
  if (QuestGuideManager::instance)
    QuestGuideManager::instance->Naigation_Stop(eSTATUSPLAYER_AUTOPILOT::EVENT_CLICK);
  GoOnWithAuto(before);
  if (hero) hero->AutoInterrupt(); // leaves time for the next tap, which sends him to the quest
  ShowTooltipText("IDS_Quest_Walk_Stopped"); // last, because AUTO has a line of its own
  return true;
}

} // namespace

void Slot::Describe(Kind<Slot>& kind) {
  kind.Widget("Normal", &Slot::slotNormal);
  kind.Widget("Register", &Slot::slotRegister);
  kind.Widget("Register/lbl_title", &Slot::titleRegisterLabel);
  kind.Widget("Normal/Complete", &Slot::completeObject);
  kind.Widget("Normal/Complete/lbl_complete", &Slot::completeLabel);
  kind.Widget("Normal/Category", &Slot::categoryObject);
  kind.Widget("Normal/Category/spt_head_bg", &Slot::categoryHeadSprite);
  kind.Widget("Normal/Category/lbl_head", &Slot::headLabel);
  kind.Widget("Normal/Scroll", &Slot::scrollTypeObject);
  kind.Widget("Normal/Scroll/spt_head_bg", &Slot::scrollHeadSprite);
  kind.Widget("Normal/Scroll/lbl_head", &Slot::scrollHeadLabel);
  kind.Widget("Normal/Scroll/spt_icon", &Slot::scrollIconSprite);
  kind.Widget("Normal/lbl_title", &Slot::titleLabel);
  kind.Widget("Normal/lbl_progress", &Slot::progressLabel);
  kind.Widget("Normal/btn_info", &Slot::infoButton);
  kind.Widget("Normal/Fx_UI_QuestListOn_A", &Slot::slotFX);
  kind.Widget("Normal/FX_UI_QuestListClear", &Slot::completeFX);
  kind.Widget("Normal/FX_UI_TutorialFinger001", &Slot::tutorialFX);
  kind.Operation("OnClickedQuest_OnlyWidget", &Slot::OnClickedQuest_OnlyWidget);
  kind.Operation("OnClicked_QuestInfo", &Slot::OnClicked_QuestInfo);
  kind.Operation("OnQuestGiveUp", &Slot::OnQuestGiveUp);
}

void Slot::OnCreate() {
  // Lets the mark move from row to row when the goal changes, without the list being refreshed.
  OnChange(*this, Change::Goal, [this] { MarkFollowed(); });
}

// A row may have shown another quest before, so whatever depends on the quest has to be set again
// here, including what must be switched off.
void Slot::SetSlotData(const std::shared_ptr<QuestInfo>& quest) {
  questInfo = quest;
  const bool isNormal = quest->eSlotScroll == eQuestSlot_Scroll::NORMAL;
  slotNormal->SetActive(isNormal);
  slotRegister->SetActive(!isNormal);
  titleRegisterLabel->SetText(Text(registerTexts[static_cast<std::size_t>(quest->eSlotScroll_Register)]));
  // The widgets below lie under "Normal", which is hidden for such a row.
  if (!isNormal) return;
  infoButton->SetActive(quest->Proceeding);
  SetHeadline();
  progressLabel->SetText(Contents());
  VisibleComplete(quest->Complete || quest->Reward);
  // Drawing a row never plays the effect; Complete_SlotFX of the tracker starts it. Otherwise each
  // redraw of a completed quest would play it again.
  Display_QuestCompleteFX(false);
  MarkFollowed();
}

void Slot::MarkFollowed() {
  constexpr int pointsAtRow = 1;
  // The goal can change before the row has been given a quest.
  if (!questInfo) return;
  const bool isFollowed = questInfo->Clicked();
  slotFX->SetActive(isFollowed);
  // The finger shows only for a quest with a QuestMMO row whose `tutorial` is 1, and goes away
  // once the hero follows the quest or has completed it.
  tutorialFX->SetActive(questInfo->QuestMMO && questInfo->QuestMMO->tutorial == pointsAtRow && !isFollowed &&
                        !questInfo->Complete);
}

void Slot::SetHeadline() {
  const bool isScroll = questInfo->QuestScroll != nullptr;
  categoryObject->SetActive(!isScroll);
  scrollTypeObject->SetActive(isScroll);
  titleLabel->SetText(TitleOf(*questInfo));
  if (isScroll) {
    const bool forParty = RepeatTypeOf(*questInfo) == QuestRepeatType::SCROLL_PARTY;
    scrollIconSprite->SetName(forParty ? SLOT_SCROLL_PARTY : SLOT_SCROLL_SINGLE);
  }
  // The same number picks the headline and goes into the name of the background sprite, so a new
  // type needs both.
  const int type = OfRow(*questInfo, [](const auto& row) { return row.hudType; });
  const QuestHeadline* headline = HeadlineOf(type);
  // Title and icon are set by now, so a quest without a headline still gets them.
  if (!headline) return;
  const auto& head = isScroll ? scrollHeadLabel : headLabel;
  const auto& ground = isScroll ? scrollHeadSprite : categoryHeadSprite;
  head->SetText(Text(headline->text));
  head->color = titleLabel->color = headline->inTracker;
  // The new name is built from the sprite's present one, so the sprite must already have a name of
  // this pattern.
  ground->SetName(CommonMethod::ChangeSpriteName_Last(ground->Name(), std::to_string(type)));
}

// Returns the quest's task, and how much of it is done.
std::string Slot::Contents() const {
  const QuestInfo& quest = *questInfo;
  const int needed = CountConditionOf(quest);
  // The title replaces the description only once the reward is taken up in `Reward` and the row
  // has a count; a quest without a count keeps its description.
  std::string text = CommonMethod::GetQuestLocalText(OfRow(quest, [&quest](const auto& row) {
    return quest.Reward && row.count_condition > 0 ? row.localize_title : row.localize_description;
  }));
  // With 3 of 10 done, " 3/10" is added. A quest that needs no count gets no figures.
  if (needed > 0) text += fmt::format(" {}/{}", DoneCount(quest), needed);
  // The step is of interest only between completion and `Reward`. In step 3 with a full count, the
  // text gets "MAX".
  if (quest.QuestMMO && quest.Complete && !quest.Reward && quest.eCompleteStep != eQuestCompleteSTEP::NONE)
    text += " " + Text("IDS_QuestInfo_OverType_Desc", StepText(quest));
  return text;
}

void Slot::VisibleComplete(bool visible) {
  completeObject->SetActive(visible);
  completeLabel->SetText(visible ? Text("IDS_Quest_Category_Complete") : "");
}

void Slot::Display_QuestCompleteFX(bool visible) {
  completeFX->SetActive(visible);
  // Restarted so that the effect plays from its beginning, even if it has run before.
  if (visible) completeFX->Get<AlphaTween>()->Restart();
}

void Slot::OnClicked_QuestInfo() {
  if (questInfo) ShowQuest(questInfo);
}

void Slot::OnQuestGiveUp() {
  if (questInfo) AskToGiveUp(*questInfo);
}

// Only taps by the player are held back here. Calls that go straight to Tap skip this check.
void Slot::OnClickedQuest_OnlyWidget() {
  // A tap that comes just after the hero has set out for the quest by himself would stop him.
  if (!questInfo || !ThisHero().Of<Errands>().HasJustSetOut(questInfo->QuestID)) Tap(questInfo);
}

// The order matters: an open quest window takes the tap first, then the errands learn of it, then
// a lesson may take it, and only then is the quest itself handled.
void Slot::Tap(const std::shared_ptr<QuestInfo>& quest) {
  if (!quest || CloseQuestWindow()) return;
  const auto guide = QuestGuideManager::instance;
  // While an answer is pending, the tap does nothing, so keep the plan.
  if (guide && !guide->GetWaitResponseServer()) ThisHero().Of<Errands>().Tapped(FactsOf(*quest));
  if (guide && guide->lessons.TeachInHunt(quest)) return;
  // With a current quest, say 7, the tap goes straight to the quest and StopsOtherBusiness is not
  // even called. With -1, a hero on a walk of the player's choice is only stopped by the first
  // tap, and the second reaches the quest. The step below runs in both cases.
  if (UserInfo::instance().GetCurrentQuestID() != -1 || !StopsOtherBusiness()) TapQuest(quest);
  // Side quests help to reach the level. Without automatic quests, the hero ignores this.
  if (AsksForLevel(*quest) && RepeatTypeOf(*quest) == QuestRepeatType::MISSION_MAIN)
    ThisHero().Of<Errands>().GoOn();
}
