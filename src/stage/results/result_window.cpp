/*
 * Runs the life that result windows have in common: an event opens the window, and its result goes
 * to the sequence manager, which plays it step by step. Presses meant for the fight are held off
 * by two separate clocks. The buttons and the touch area wait in real time, the back key in game
 * time. A window without a sequence manager still opens and closes, but plays nothing.
 */
#include "stage/results/result_window.h"

#include <fmt/ranges.h>

#include "core/events/notices.h"
#include "core/sound/sound_manager.h"
#include "engine/animation/tween.h"
#include "engine/base/game_time.h"
#include "engine/widgets/button.h"
#include "engine/widgets/touch_area.h"
#include "player/items/game_item.h"
#include "stage/results/reward_steps.h"
#include "stage/results/ui_sequence_manager.h"
#include "stage/run/in_game_manager.h"
#include "stage/run/stage_result_info.h"
#include "tables/local_text.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/ui_utility.h"

using CommonClass::StageResultInfo;
using enum InGameEvent;

namespace {

constexpr auto resultIsOpen = static_cast<int>(InGameManager::InGameState::OpendStageResultInfoUI);

// A press in the first seconds was meant for the fight. So was a next press soon after it.
constexpr double secondsWithoutBackKey = 4, secondsLocked = 1.6, longestLock = 8;

// Tells the player that the server has mailed prizes because his bag is full: the result doesn't list them.
// Names these prizes if the server has sent their list.
void TellOfFullBag(const StageResultInfo& result) {
  if (!result.mailed.empty())
    return CommonMethod::CreateEventOpenTooltip(
        Text("IDS_Result_Mailed", fmt::to_string(fmt::join(result.mailed, ", "))));
  GameItem& bag = *GameItem::instance;
  // The lower limit of 1 keeps an empty bag with a reported size of 0 from counting as full: 0 >=
  // 1 is false, while 0 >= 0 would be true.
  const bool isFull = bag.GetCurInvenItemAmount() >= std::max(bag.GetMaxInvenSize(), 1);
  if (isFull && !result.lst_reward_item.empty()) ShowTooltipText("IDS_Result_BagFull");
}

} // namespace

void ResultWindow::OnCreate() {
  sequenceManager = Object().Get<UI_SequenceManager>();
  crushEffect = Object().FindNamed("FX_UI_ResultBar001");
  const auto open = [this](EventParam& event) { EventActivate(event); };
  const auto close = [this](EventParam&) { EventInActivate(); };
  // The state of the game and the two stage result events lead to the same pair of handlers, so
  // the window opens and closes alike on both ways.
  auto& start =
      EventManager::instance().CreateEventObject(eEventMainKey::EMK_INGAME, GameInitialize, Object());
  start.SetEventFunc(EventOwner<InGameEvent>(), resultIsOpen, open);
  start.SetEventFunc(EventOwner<InGameEvent>(), resultIsOpen, close, false);
  Listen(OpenStageResultUI, open);
  Listen(CloseStageResultUI, close);
  Listen(ChangeToHighLevelItem, [this](EventParam&) { EventChangeToHighLevelItem(); });
  if (const auto veil = FindWidget<TouchArea>(Object(), "Veil"))
    veil->click.Add(*this, [this] { ShowAtOnce(); });
  SetUp();
  Hide();
}

void ResultWindow::BindButton(std::string_view path, InGameEvent raised) {
  // Only buttons that were found enter the list, so OnFrame can use its entries without a null
  // check.
  if (const Ref<Button> button = StageWindow::BindButton(path, raised)) waysOn.push_back(button);
}

void ResultWindow::OnEnable() {
  shownAt = RealTime();
  lockedUntil = shownAt + secondsLocked;
  // Disables the buttons at once instead of at the next update. The lock must be set before this,
  // because OnFrame reads it.
  OnFrame();
}

bool ResultWindow::IsLocked() const {
  return RealTime() < lockedUntil;
}

void ResultWindow::OnFrame() {
  StageWindow::OnFrame();
  for (const Ref<Button>& button : waysOn) button->SetTouchable(!IsLocked());
}

void ResultWindow::EventActivate(const EventParam& event) {
  Show();
  Play(ResultOf(event));
}

StageResultInfo ResultWindow::ResultOf(const EventParam& event) {
  return ValueIn<StageResultInfo>(event);
}

void ResultWindow::Play(const StageResultInfo& result) const {
  if (!sequenceManager) return;
  // The steps need their data before they start, so SetData comes before Activate.
  sequenceManager->SetData(result, true);
  sequenceManager->Activate();
  TellOfFullBag(result);
}

void ResultWindow::ShowAtOnce() {
  if (IsLocked()) {
    // A touch during the lock starts the 1.6 seconds again, up to 8 seconds after opening. If the
    // window opened at 100, a touch at 101 locks until 102.6, but one at 107 gives 108 instead of
    // 108.6. Touches after the lock skip the sequence.
    lockedUntil = std::min(RealTime() + secondsLocked, shownAt + longestLock);
  } else if (sequenceManager) {
    sequenceManager->Skip();
  }
}

void ResultWindow::TakeBackKey() {
  // Shared by all result windows, so the one that took the key last gets it.
  withBackKey = *this;
  backKeyFrom = Time().time + secondsWithoutBackKey;
}

void ResultWindow::GoBack() {
  // While a result holds the key but its first 4 seconds aren't over, neither branch runs and the
  // press is dropped.
  if (!withBackKey) {
    PostInGameEvent(ClickedButtonPause);
  } else if (Time().time >= withBackKey->backKeyFrom) {
    PostInGameEvent(ClickedButtonExit);
  }
}

void ResultWindow::SlidePanelsIn() const {
  for (const std::string_view panel : {"spt_Top_Star_Back", "spt_Info_Result_Back"}) {
    for (const Ref<Tween>& tween : UI_Utility<Tween>::GetUIComponents(Object(), panel)) tween->Restart();
  }
}

void ResultWindow::Crash() const {
  if (!sequenceManager || !crushEffect) return;
  crushEffect->SetActive(true);
  SoundManager::Play(SoundDefine::FX::STAGECLEAR_CRASH);
}

void ResultWindow::EventChangeToHighLevelItem() const {
  if (!sequenceManager) return;
  const auto step =
      sequenceManager->GetSuequence(E_Result_Sequence::CHANGE_HIGH_RANK).As<UI_ResultGetHighRank>();
  if (!step) return;
  step->ShowEquipItem_Tooltop();
  step->ArrangeList();
}
