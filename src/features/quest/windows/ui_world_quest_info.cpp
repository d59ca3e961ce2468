/*
 * Runs the window of an NPC's quest: it shows the reward and lets the player travel, reroll the
 * grade or hand the quest in, by hand or after a countdown. SetQuestData opens the window or
 * switches its quest, and RefreshQuest updates the quest that is shown. Both call Draw first,
 * because SetButton there sets eQuestMode, which the countdown and RequestQuestAccept rely on.
 * Hiding the object ends the routines, and OnDisable resets the state they leave behind.
 */
#include "features/quest/windows/ui_world_quest_info.h"

#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/settings/game_option.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/animation/tween.h"
#include "engine/base/replaced.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/quest/quest_guide_manager.h"
#include "features/quest/quest_sheet.h"
#include "features/quest/quest_tap.h"
#include "features/quest/quest_windows.h"
#include "features/quest/windows/ui_quest_grade_pop_up.h"
#include "features/quest/windows/ui_quest_info_scroll.h"
#include "features/quest/windows/ui_quest_reward_display.h"
#include "features/quest/windows/ui_world_quest_alarm.h"
#include "features/quest/windows/ui_world_quest_manager.h"
#include "features/shop/go_shop.h"
#include "features/tutorial/tutorial_manager.h"
#include "player/stats/number_texts.h"
#include "protocol/items/item_records.h"
#include "tables/local_text.h"
#include "tables/rows/quest_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/hub/helper_type.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/shortcuts.h"
#include "ui/popups/alerts.h"
#include "ui/popups/event_pages.h"
#include "ui/popups/questions.h"
#include "ui/popups/ui_controll_input_limitation.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/price.h"
#include "ui/widgets/top_bar.h"
#include "world/maps/way_point_window.h"
#include "world/panels/ui_user_info_mmo.h"
#include "world/town/npc_lobby_controller.h"
#include "world/windows/ui_world_map.h"

COMPONENT(UI_WorldQuest_Info);

using QuestWindow = UI_WorldQuest_Info;
using Node = std::shared_ptr<QuestNodeInfo>;

namespace {

constexpr std::string_view anotherQuest = "The window shows another quest";

bool IsReady(const QuestInfo& quest) {
  // Complete alone isn't enough: the quest must have been accepted as well, and its reward must
  // still be due.
  return quest.Complete && quest.Proceeding && !quest.Reward;
}

std::string WhyNotHandIn(const QuestInfo& quest, bool isElsewhere) {
  // An empty result means that the quest can be handed in. The order matters: a paid quest says so
  // first, and the receiver is named only once the quest is complete.
  if (quest.Reward) return Text("IDS_WhyNot_Received");
  if (!quest.Complete) return Text("IDS_WhyNot_Quest");
  return isElsewhere ? Text("IDS_WhyNot_HandIn", ReceiverOf(quest)) : "";
}

bool HasGradeBlessing() {
  constexpr std::int32_t questUpgradeBuffId = 518;
  // Without the user panel there is no buff time to read, so the blessing counts as absent.
  return UI_UserInfo_mmo::instance && UI_UserInfo_mmo::instance->GetBuffTime(questUpgradeBuffId) > 0;
}

int SecondsToWait() {
  constexpr std::int32_t autoQuestCommand = 14;
  // If the command has no number, the wait is 1 second.
  return CommandNumber(autoQuestCommand).value_or(1);
}

// Returns true if the countdown may go on. It waits while the player compares grades or is in the shop,
// because he may want a better grade first.
bool IsScreenFree() {
  return !TutorialManager::IsRunning() && !UI_QuestGrade_PopUp::instance && !IsScreenCovered();
}

// Opens the event board or the shop, if the quest asks for that once it is handed in.
void PopupCheck(const TableDataQuestMMO& quest) {
  // eventBoard follows shop and is therefore 2. With another PopupType, such as 0, nothing opens.
  enum PopupType { shop = 1, eventBoard };
  if (quest.PopupType == eventBoard) CommonMethod::CreateEventOpenEventBoard(quest.PopupValue);
  if (quest.PopupType == shop)
    CommonMethod::GoShop(quest.PopupValue == TableDataQuestMMO::passStoreNum, quest.PopupValue);
}

// Lights nothing itself: it appends the slots that hold ProductType::Goods to `goods`, and
// ShowNewRewards lights them later.
void LightUp(const RowPool<UI_Quest_RewardSlot>& slots, std::vector<Ref<UI_Quest_RewardSlot>>& goods) {
  for (std::size_t i = 0; i < slots.Count(); ++i) {
    if (ProductType{slots[i].GetRewardItemType()} == ProductType::Goods) goods.emplace_back(slots[i]);
  }
}

// Returns the count at which the hunt's present bonus step is earned.
int EndOfStep(const QuestInfo& quest) {
  const auto* over = TableManager::instance->tableDataQuestOverType.GetData(quest.QuestMMO->OverRefID);
  // A hunt without a row of bonus steps has no end to show.
  if (!over) return 0;
  const auto isEarnedBy = [&](int count) {
    const auto [step, isMost] = over->ReachOf(count, quest.QuestMMO->count_condition);
    return isMost || step > static_cast<int>(quest.eCompleteStep);
  };
  // Tries one count after another until the table reports a higher step or the last one. If the
  // hunt is at step 1 with CurCount 12 and step 2 starts at 20, it tries 13, 14 and so on, and
  // returns 20.
  int count = quest.CurCount + 1;
  while (!isEarnedBy(count)) ++count;
  return count;
}

} // namespace

void QuestWindow::Describe(Kind<QuestWindow>& kind) {
  kind.Widget("Frame", &QuestWindow::sheet);
  kind.Widget("Frame/spt_help", &QuestWindow::helperObject);
  kind.Widget("Frame/Summary/spt_questicon", &QuestWindow::questIconSprite);
  kind.Widget("Frame/Reward/spt_rank", &QuestWindow::rankSprite);
  // This is the same object as for rankSprite, which carries both a sprite and a tween.
  kind.Widget("Frame/Reward/spt_rank", &QuestWindow::rankTween);
  kind.Widget("Frame/Reward/lbl_title_step_max", &QuestWindow::gradeMaxLabel);
  kind.Widget("Frame/Reward/FX", &QuestWindow::rankUpEffect);
  kind.Widget("Frame/Reward/ListSlots", &QuestWindow::slotOneObject);
  kind.Widget("Frame/Reward/ListSlots/Grid", &QuestWindow::grid);
  kind.Widget("Frame/Reward/ListSlots_Ext", &QuestWindow::slotTwoObject);
  kind.Widget("Frame/Reward/ListSlots_Ext/Grid_Ext_Left", &QuestWindow::leftExtraGrid);
  kind.Widget("Frame/Reward/ListSlots_Ext/Grid_Ext_Right", &QuestWindow::rightExtraGrid);
  kind.Widget("Frame/Reward/ListSlots_Ext/spt_plus", &QuestWindow::plusSprite);
  kind.Widget("Frame/Reward/ListSlots_Ext/lbl_step", &QuestWindow::rewardStepLabel);
  kind.Widget("Frame/Buttons/btn_grade", &QuestWindow::gradeRenewalButton);
  kind.Widget("Frame/Buttons/btn_grade/Price", &QuestWindow::gradeFee);
  kind.Widget("Frame/Buttons/btn_left", &QuestWindow::leftButton);
  kind.Widget("Frame/Buttons/btn_left/Price", &QuestWindow::moveFee);
  kind.Widget("Frame/Buttons/btn_right", &QuestWindow::rightButton);
  kind.Widget("Frame/Buttons/btn_right/Label", &QuestWindow::completeLabel);
  kind.Widget("Frame/Buttons/ItemUseCheckBox", &QuestWindow::itemUseObject);
  kind.Widget("Frame/Buttons/ItemUseCheckBox/spt_check", &QuestWindow::itemUseCheckSprite);
  kind.Operation("OnOkButton", &QuestWindow::OnOkButton);
  kind.Operation("Request_GradeRenewal", &QuestWindow::Request_GradeRenewal);
  kind.Operation("OnClicked_PopUpGrade", &QuestWindow::OnClicked_PopUpGrade);
  kind.Operation("OnClicked_Helper", &QuestWindow::OnClicked_Helper);
  kind.Operation("OnClick_CloseButton", &QuestWindow::OnClick_CloseButton);
  kind.Operation("OnClick_UseItemAuto", &QuestWindow::OnClick_UseItemAuto);
}

void QuestWindow::OnCreate() {
  instance = *this;
  // SetReward shifts the plus sign from this first position. Measuring from its current position
  // instead would add up the shifts from one drawing to the next.
  plusPlace = plusSprite->LocalPosition().x;
  // Blocks another reroll while ShowNewGrade is still presenting the last one.
  gradeRenewalButton->AllowWhile([this] { return !showsNewGrade; });
  Object().SetActive(false);
}

void QuestWindow::OnEnable() {
  // This starts the countdown when SetQuestData shows the window, and again when a window that is
  // still open reappears after being hidden.
  if (IsQuestInfo) StartAutoCountdown(0);
}

// Hiding the window ends its routines, so reset their state.
void QuestWindow::OnDisable() {
  currQuestWaitingTime = 0;
  showsNewGrade = false;
  rankUpEffect->SetActive(false);
}

void QuestWindow::SetQuestData(const Node& quest, Ref<NPC_LobbyController> target) {
  if (!quest) return LogMgr::Log(LogEnum::Default, "Inven Item Null");
  StopAllRoutines(); // its routines belong to the quest that was shown before
  // The object may stay visible here, so the reset is called by hand. Otherwise a stopped
  // ShowNewGrade would leave showsNewGrade true and the reroll button blocked.
  OnDisable();
  targetNPC = target;
  questInfo = quest->_qinfo;
  Draw();
  // The window is already open, so OnEnable won't run and the countdown has to start here. The
  // steps below belong to opening and must not be repeated.
  if (IsQuestInfo) return void(StartAutoCountdown(0));
  if (UI_QuestInfo_Scroll::instance) UI_QuestInfo_Scroll::instance->OnClicked_Close();
  if (WayPointWindow::instance) WayPointWindow::instance->CloseWayPoint();
  // Set this before SetActive(true), because OnEnable starts the countdown only if it is true.
  IsQuestInfo = true;
  HideChat(true);
  backEntry.Open(UI_POPUP_STATE::QUEST_INFO, {this, &QuestWindow::CloseEvent});
  Object().SetActive(true);
}

void QuestWindow::RefreshQuest(const Node& quest, bool gradeRenewal) {
  // The update may arrive after the player has moved on to another quest, whose data it must not
  // overwrite.
  if (!quest || !questInfo || quest->_qinfo->QuestID != questInfo->QuestID)
    return LogMgr::Log(LogEnum::Default, anotherQuest);
  questInfo = quest->_qinfo;
  Draw();
  // A hidden window gets the new data but no routines. OnEnable starts the countdown when it is
  // shown again.
  if (!Object().Shown()) return;
  StartAutoCountdown(0);
  if (!gradeRenewal) return;
  StartRoutine(ShowNewGrade());
  if (questInfo->eRank == eQuestRank::GRADE_S) StartRoutine(ShowNewRewards());
}

void QuestWindow::Draw() {
  const TableDataQuestMMO& row = *questInfo->QuestMMO;
  sheet->Show(*questInfo);
  ShowGrade(*rankSprite, questInfo->eRank);
  questIconSprite->SetName(
      CommonMethod::ChangeSpriteName_Last(questIconSprite->Name(), std::to_string(row.iconID)));
  helperObject->SetActive(row.helper_id != 0);
  itemUseCheckSprite->SetActive(HasGradeBlessing());
  SetReward();
  SetButton();
}

void QuestWindow::SetReward() {
  const QuestInfo& quest = *questInfo;
  // Once the reward has been taken, a graded quest uses the plain layout as well, without rank,
  // reroll or bonus.
  const bool isGraded = IsGraded(quest) && !quest.Reward;
  const bool isBest = quest.eRank == eQuestRank::GRADE_S;
  rankSprite->Object().SetActive(isGraded);
  itemUseObject->SetActive(isGraded);
  gradeMaxLabel->SetActive(isGraded && isBest);
  gradeRenewalButton->Object().SetActive(isGraded && !isBest);
  slotOneObject->SetActive(!isGraded);
  slotTwoObject->SetActive(isGraded);
  const std::vector<RewardLine> rewards = RewardsOf(quest);
  if (!isGraded) return ShowRewards(listItemSlots, rewards, *grid, quest.QuestID, quest.Reward);
  ShowRewards(leftItemSlots, rewards, *leftExtraGrid, quest.QuestID);
  const float cell = leftExtraGrid->Get<GridLayout>()->cell.x;
  // Moves the plus sign left, closer to a short list. With cells 100 wide, one reward shifts it by
  // 50 and two by 25, while three or more leave it at plusPlace.
  const float back = rewards.size() == 1 ? 0.5f : rewards.size() == 2 ? 0.25f : 0;
  plusSprite->SetLocalPosition(Vec3(plusPlace - cell * back, plusSprite->LocalPosition().y, 0));
  ShowBonus();
}

// Shows what the present bonus step of the hunt adds to the reward.
void QuestWindow::ShowBonus() {
  const QuestInfo& quest = *questInfo;
  // A bonus shows from the first step on until the count is full. Outside that range the slots get
  // an empty list, so those of an earlier drawing don't linger.
  const bool isOver = quest.eCompleteStep != eQuestCompleteSTEP::NONE && !quest.bFullCount;
  plusSprite->SetActive(isOver);
  ShowRewards(rightItemSlots, isOver ? BonusOf(quest) : std::vector<RewardLine>(), *rightExtraGrid,
              quest.QuestID);
  rewardStepLabel->SetText(
      isOver ? Text("IDS_QuestInfo_OverHunt_Step", static_cast<int>(quest.eCompleteStep), EndOfStep(quest))
             : Text(quest.QuestMMO->OverRefID < 1 ? "IDS_QuestInfo_OverHunt_None"
                    : quest.bFullCount            ? "IDS_QuestInfo_OverHunt_Max"
                                                  : "IDS_QuestInfo_OverHunt_Title"));
}

QuestWindow::eQUEST_MODE QuestWindow::ModeOf(const QuestInfo& quest) const {
  const auto guide = QuestGuideManager::instance;
  const bool isDone = quest.Complete && quest.Proceeding;
  // Instant completion is tested first, so it wins even when the right NPC stands beside the hero.
  if (isDone && guide && guide->IsInstanceComplete(quest.QuestID)) return eQUEST_MODE::IMMEDIATELY_COMPLETE;
  const auto alarm = UI_WorldQuest_Alarm::instance;
  const bool isWithNPC = alarm && alarm->IsTargetNPC(quest.QuestID);
  // DEFAULT needs the NPC at hand and a quest that is done or has IsMeet set. A finished quest
  // whose receiver is far away therefore gets DIRECT_MOVE.
  return isWithNPC && (isDone || quest.IsMeet) ? eQUEST_MODE::DEFAULT : eQUEST_MODE::DIRECT_MOVE;
}

void QuestWindow::SetButton() {
  const QuestInfo& quest = *questInfo;
  const TableDataQuestMMO& row = *quest.QuestMMO;
  // The buttons below depend on the mode, so it is worked out first.
  eQuestMode = ModeOf(quest);
  if (UI_WorldQuest_Alarm::instance && !quest.Reward)
    targetNPC = UI_WorldQuest_Alarm::instance->GetTargetNPC();
  // A finished quest leads to the NPC who takes it, an unfinished one to the place where it goes
  // on. Without a portal or a ticket fee, the left button stays blocked.
  const std::int32_t portal =
      quest.Complete && quest.Proceeding ? row.complete_npc_portalID : row.progress_npc_portalID;
  moveFee->Show({row.directMoveTicketID, row.directMoveTicketFee});
  leftButton->Allow(
      !quest.Reward && eQuestMode == eQUEST_MODE::DIRECT_MOVE && row.directMoveTicketFee > 0 && portal > 0,
      "IDS_WhyNot_Teleport");
  completeLabel->SetText(
      Text(quest.Complete || quest.Reward ? "IDS_QuestInfo_Title_Complete" : "IDS_Quest_Category_Progress"));
  // DIRECT_MOVE also stands for a receiver who is elsewhere. The reason is fixed at this moment
  // and copied into the check, so a change of mode needs a new drawing.
  rightButton->AllowUnless(
      [reason = WhyNotHandIn(quest, eQuestMode == eQUEST_MODE::DIRECT_MOVE)] { return reason; });
  // The price depends on the renewal step, so it has to be read again after a reroll.
  const auto fee = row.GradeFee(static_cast<std::size_t>(quest.eRenewalStep));
  gradeFee->Show({fee.currency, fee.amount});
}

// Closing the quest's window.

void QuestWindow::Hide() {
  backEntry.Remove();
  // The exchange keeps a second call from letting the chat go on again, for instance when another
  // window has paused it since.
  if (std::exchange(IsQuestInfo, false)) HideChat(false);
  Object().SetActive(false);
}

void QuestWindow::OnClickedClose() {
  // Ignores the click while the countdown is counting. OnClick_CloseButton has no such check and
  // closes at once.
  if (currQuestWaitingTime == 0) Close();
}

void UI_WorldQuest_Info::OnClick_CloseButton() {
  Close();
}

void QuestWindow::CloseEvent() {
  Hide();
  if (!targetNPC) return;
  // As long as this flag is set, the alarm takes the NPC to be talking and accepts neither a new
  // quest nor a new talk.
  targetNPC->isConversation = false;
  if (UI_WorldQuest_Manager::instance) UI_WorldQuest_Manager::instance->Reset_SlotFX();
  targetNPC->UpdateNew_Alarm();
}

// Handing in the quest.

void QuestWindow::OnOkButton() {
  // Passes the full wait as already waited, so WaitClick skips its loop: with 5 seconds, 5 < 5
  // fails at once. The quest is then handed in as soon as the screen is free. If no countdown may
  // run, the request is made directly.
  if (!StartAutoCountdown(SecondsToWait())) RequestQuestAccept();
}

void QuestWindow::RequestQuestAccept() {
  const auto guide = QuestGuideManager::instance;
  if (!questInfo || !guide) return;
  // Holds on to the quest, because the calls below may change questInfo while it is still in use.
  const std::shared_ptr<QuestInfo> quest = questInfo;
  const TableDataQuestMMO& row = *quest->QuestMMO;
  // The mode dates from the last drawing, so the quest's state is checked again. No NPC needs to
  // be near here, which is why the receiver's id comes from the table.
  if (eQuestMode == eQUEST_MODE::IMMEDIATELY_COMPLETE && guide->IsInstanceComplete(quest->QuestID) &&
      IsReady(*quest)) {
    LogMgr::Log(LogEnum::Default, "[Quest Complete] Packet Send....");
    guide->Request_QuestComplete(quest->QuestID, row.npc_end_id);
    Close();
    ResetInfo();
    PopupCheck(row);
    return guide->Naigation_Stop(eSTATUSPLAYER_AUTOPILOT::EVENT_CLICK);
  }
  if (eQuestMode == eQUEST_MODE::DIRECT_MOVE) {
    const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
    // A warp can't start from these lobbies. The player gets a hint and the window stays open.
    if (scene == E_SceneType::PRIVATELOBBY || scene == E_SceneType::GUILDLOBBY)
      return ShowTooltipText("IDS_Quest_DirectMove_LobbyFail");
    AskDirectMove(quest->QuestID);
  }
  Hide();
  if (eQuestMode != eQUEST_MODE::DIRECT_MOVE) PopupCheck(row);
  HandIn(*quest);
}

// Hands the quest in to the NPC beside the hero.
void QuestWindow::HandIn(const QuestInfo& quest) {
  const auto alarm = UI_WorldQuest_Alarm::instance;
  // An NPC beside the hero replaces the remembered one only if he is the receiver. If npc_end_id
  // is 7 and NPC 5 stands there, the target becomes null and nothing is sent. With nobody near,
  // the remembered target stays.
  if (const auto near = alarm ? alarm->GetTargetNPC() : nullptr)
    targetNPC = near->npcID == quest.QuestMMO->npc_end_id ? near : nullptr;
  if (!targetNPC)
    return LogMgr::LogWarning(LogEnum::Default, "Nobody who takes quest {} is near", quest.QuestID);
  targetNPC->isConversation = false;
  // An unfinished quest passes only if it is an accepted MEET quest, since reaching its receiver
  // is what it asks for.
  if (!quest.Complete && !(quest.Proceeding && TitleTypeOf(quest) == QuestTitleType::MEET)) return;
  QuestGuideManager::instance->Request_QuestComplete(quest.QuestID, targetNPC->npcID);
  ResetInfo();
}

void QuestWindow::ResetInfo() {
  if (UI_WorldQuest_Alarm::instance) UI_WorldQuest_Alarm::instance->ResetInfo();
  if (UI_WorldQuest_Manager::instance) UI_WorldQuest_Manager::instance->Reset_SlotFX();
}

// Handing in the quest automatically after a countdown.

bool QuestWindow::StartAutoCountdown(int waited) {
  if (GameOption::instance) GameOption::instance->ClearScreenLog();
  // Two countdowns would hand the quest in twice, so the old one ends first. The time also returns
  // to 0, so that OnClickedClose works if no new countdown starts.
  countdown.Stop();
  currQuestWaitingTime = 0;
  if (!HasAutomaticQuests() || eQuestMode == eQUEST_MODE::DIRECT_MOVE || questInfo->Reward ||
      questInfo->QuestMMO->show_epilogue_index > 0)
    return false;
  currQuestWaitingTime = waited;
  countdown = StartRoutine(WaitClick());
  return true;
}

Routine QuestWindow::WaitClick() {
  co_await Until(IsScreenFree);
  // With a wait of 3 and nothing waited yet, the label shows 3, 2 and 1 for a second each before
  // the quest is handed in.
  for (const int seconds = SecondsToWait(); currQuestWaitingTime < seconds;) {
    completeLabel->SetText(
        Replaced(Text("IDS_Quest_Auto_Time"), "[n1]", std::to_string(seconds - currQuestWaitingTime)));
    ++currQuestWaitingTime; // from now on, OnClickedClose does nothing
    co_await Seconds(1);
    // If something covered the screen during that second, the count pauses here and later goes on
    // from the same number.
    co_await Until(IsScreenFree);
  }
  // If the request returns early and leaves the window open, OnClickedClose must work again.
  currQuestWaitingTime = 0;
  UI_ControllInputLimitation::CatchLateTouch();
  RequestQuestAccept();
}

// Rerolling the quest's grade.

void UI_WorldQuest_Info::Request_GradeRenewal() {
  // A reroll gives the player the whole wait again, so the quest isn't handed in while he is still
  // trying for a better grade.
  if (currQuestWaitingTime > 0) StartAutoCountdown(0);
  if (gradeFee->CanPay()) return QuestGuideManager::Request_QuestGradeRenewal(questInfo->QuestID);
  // The id is copied, because the answer comes later, when the fee on display may have changed.
  OfferPlayer(Text("IDS_Status_Msg_NotEnoughCash"), [id = gradeFee->Asked().id] { OpenShopFor(id); });
}

Routine QuestWindow::ShowNewGrade() {
  constexpr double startTime = 1, secondsToGrow = 0.4;
  showsNewGrade = true;
  // Grade S gets a longer show: the old rank vanishes, the effect plays for 1 second, and then the
  // label and rank appear. With the 0.4 seconds below, the reroll button is blocked for 1.4
  // seconds instead of 0.4.
  if (questInfo->eRank == eQuestRank::GRADE_S) {
    SoundManager::Play(SoundDefine::FX::QUEST_SGRADE);
    rankSprite->Object().SetActive(false);
    gradeMaxLabel->SetActive(false);
    rankUpEffect->SetActive(true);
    co_await Seconds(startTime);
    gradeMaxLabel->SetActive(true);
  }
  SoundManager::Play(SoundDefine::FX::QUEST_CHANGEGRADE);
  rankSprite->Object().SetActive(true);
  rankTween->Restart();
  co_await Seconds(secondsToGrow);
  rankUpEffect->SetActive(false);
  showsNewGrade = false;
}

Routine QuestWindow::ShowNewRewards() {
  constexpr double stepDelay = 0.1;
  std::vector<Ref<UI_Quest_RewardSlot>> goods;
  LightUp(leftItemSlots, goods);
  LightUp(rightItemSlots, goods);
  for (const auto& slot : goods) {
    co_await Seconds(stepDelay);
    // The slots were gathered before the waits, and a drawing in between may have removed or
    // hidden some. They light up 0.1 seconds apart, the third one at 0.3.
    if (slot && slot->Object().Shown()) slot->SetVisible_FX(true);
  }
}

void QuestWindow::OnClicked_PopUpGrade() {
  // The world map opens the comparison, so without it there is no use in building the list.
  if (!questInfo || IsLesson(questInfo->QuestMMO) || !UI_WorldMap::instance) return;
  std::vector<std::shared_ptr<QuestInfo>> grades;
  for (const eQuestRank rank :
       {eQuestRank::GRADE_S, eQuestRank::GRADE_A, eQuestRank::GRADE_B, eQuestRank::GRADE_C}) {
    // Each grade needs its own copy, because the rank differs and the shown quest must keep its
    // own. Fields that aren't named here, such as CurCount, start from their defaults.
    grades.push_back(std::make_shared<QuestInfo>(QuestInfo{.QuestID = questInfo->QuestID,
                                                           .eQuestType = questInfo->eQuestType,
                                                           .NpcID = questInfo->NpcID,
                                                           .MaxCount = questInfo->MaxCount,
                                                           .Complete = questInfo->Complete,
                                                           .IsMeet = questInfo->IsMeet,
                                                           .eRank = rank,
                                                           .QuestMMO = questInfo->QuestMMO}));
  }
  UI_WorldMap::instance->OpenQuestGradePopup(grades);
}

void QuestWindow::OnClicked_Helper() {
  if (questInfo && questInfo->QuestMMO->helper_id > 0)
    CommonMethod::CallHelper(HelperType{questInfo->QuestMMO->helper_id});
}

void QuestWindow::OnClick_UseItemAuto() {
  // While the blessing lasts, there is no need to offer it. Otherwise this click just asks, and a
  // yes leads to the store.
  if (HasGradeBlessing()) return;
  CommonMethod::CreateEventOpenTitlePopup_TwoBtn({.title = Text("IDS_System_Chat_Notice_001"),
                                                  .text = Text("IDS_QuestMission_RewradS_02"),
                                                  .yes = Text("IDS_Shop_Move_Button_01"),
                                                  .no = Text("IDS_System_Button_Accept"),
                                                  .onYes = [] { CommonMethod::GoMissionStore(); }});
}
