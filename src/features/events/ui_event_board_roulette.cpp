/*
 * Shows a prize wheel on the event board and turns it to the prizes that its Roulette component
 * supplies. Show builds the wheel once, picks the kind of Roulette and starts the request for its
 * state. A draw button calls Begin. From then on OnFrame watches the roulette and starts Turn when
 * a prize is waiting and no turn is running. Turn moves the wheel, shows the prize and reports
 * EndTurn, so a series runs as one turn after another.
 */
#include "features/events/ui_event_board_roulette.h"

#include "engine/base/game_time.h"
#include "engine/widgets/label.h"
#include "gear/rewards/ui_quest_reward_slot.h"
#include "net/ask_once.h"
#include "player/account/user_info.h"
#include "player/changes.h"
#include "player/items/game_item.h"
#include "player/records_of.h"
#include "player/stats/number_texts.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/event_tables.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "ui/popups/answer_to.h"
#include "ui/widgets/clock_text.h"
#include "ui/widgets/countdown.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/top_bar.h"

COMPONENT(UI_EventBoard_Roulette);
COMPONENT(RouletteSlot);
COMPONENT(UI_EventBoard_Roulette_RewardSlot);

using Exchange = UI_EventBoard_Roulette_RewardSlot;
using Wheel = UI_EventBoard_Roulette;
using enum WorldMap_CM_Protocol;

namespace {

constexpr std::size_t slotsOfWheel = 10;
constexpr int longSeries = 10;
// The slots are 360 / 10 = 36 degrees apart, even if the event has fewer prizes.
constexpr float fullTurn = 360, betweenSlots = fullTurn / slotsOfWheel;
// The items for points are in the same table as the prizes, but under this group instead of an
// event's ID.
constexpr std::int32_t exchangeGroup = 0;

glm::quat Upright(float degrees) {
  return glm::angleAxis(glm::radians(degrees), Vec3(0, 0, 1));
}

RewardLine RewardOf(const TableDataEventRoulette& slot, int amount) {
  const std::int32_t item = PrizeIn(slot);
  return {static_cast<int>(GameItem::GetItemType_ProductType(item)), item, amount};
}

} // namespace

void Wheel::Describe(Kind<Wheel>& kind) {
  kind.Widget("Top/lbl_text", &Wheel::title);
  kind.Widget("lbl_desc", &Wheel::desc);
  kind.Widget("lbl_step", &Wheel::step);
  kind.Widget("lbl_stepTime", &Wheel::stepTime);
  kind.Widget("lbl_ticketValue", &Wheel::tickets);
  kind.Widget("lbl_freeTime", &Wheel::freeTime);
  kind.Widget("lbl_daily", &Wheel::daily);
  kind.Widget("btn_gamble_once", &Wheel::once);
  kind.Widget("btn_gamble_once/Price", &Wheel::onceCost);
  kind.Widget("btn_gamble_once/Free", &Wheel::freeMark);
  kind.Widget("btn_gamble_ten", &Wheel::ten);
  kind.Widget("btn_gamble_ten/Price", &Wheel::tenCost);
  kind.Widget("RouletteItemList", &Wheel::wheel);
  kind.Widget("PlayingRoulette", &Wheel::playing);
  kind.Widget("PlayingRoulette/btn_stop", &Wheel::stop);
  kind.Widget("PlayingRoulette/btn_skip", &Wheel::skip);
  kind.Widget("PopupGetItem", &Wheel::popup);
  kind.Widget("PopupGetItem/lbl", &Wheel::won);
  kind.Widget("PopupGetItem/ItemObjectSlot_Big", &Wheel::wonItem);
  kind.Widget("Right/lbl_my_point", &Wheel::points);
  kind.Widget("Right/Grid", &Wheel::exchange);
  kind.Operation("OnClickGamble", &Wheel::OnClickGamble);
  kind.Operation("OnClickSkip", &Wheel::OnClickSkip);
  kind.Operation("OnClickStop", &Wheel::OnClickStop);
  kind.Operation("OnClickInputLimit", &Wheel::OnClickInputLimit);
  kind.Operation("OnClick_GoShop", &Wheel::OnClick_GoShop);
}

// The kind of the event decides first. The table's eventType counts only for wheels that aren't
// special.
Ref<Roulette> Wheel::RouletteFor(const EventInfo& event, int eventType) const {
  constexpr int ticketsOnly = 4;
  if (event.eventType == static_cast<std::uint32_t>(eEventBoardType::SPECIAL_ROULETTE))
    return Object().Add<SpecialRoulette>();
  if (eventType == ticketsOnly) return Object().Add<NormalRoulette_ConsumeOnlyItemsType>();
  return Object().Add<NormalRoulette>();
}

void Wheel::Show(const EventInfo& event) {
  if (roulette) return; // the wheel exists already, and changes of the events don't matter for it
  const auto& table = TableManager::instance->tableDataEventRoulette;
  rows = table.GetGroupData(static_cast<std::int32_t>(event.eventID));
  // Without rows no roulette is created, so OnFrame has nothing to do and a later Show looks for
  // rows again.
  if (rows.empty()) return Object().SetActive(false);
  // Rows beyond the tenth are dropped, because the slots are named "0" to "9". With eight rows,
  // slots 8 and 9 are hidden.
  rows.resize(std::min(rows.size(), slotsOfWheel));
  roulette = RouletteFor(event, rows.front()->eventType);
  roulette->SetRouletteInfoData(rows);
  title->SetText(EventText(event.str_title));
  desc->SetText(Text(rows.front()->eventDesc));
  for (std::size_t i = 0; i < slotsOfWheel; ++i) {
    const Ref<SceneObject> slot = wheel->Find(std::to_string(i));
    slot->SetActive(i < rows.size());
    if (i < rows.size())
      slot->Get<RouletteSlot>()->Show(*rows[i], roulette->GetConvertValue(rows[i]->resultValue));
  }
  exchangeSlots.Fill(table.GetGroupData(exchangeGroup),
                     "Prefabs/OutGame/EventBoard/Event_Roulette_ExchangeItem_Slot", *exchange,
                     [](Exchange& slot, const auto* row) { slot.InitDataSetting(*row); });
  once->AllowUnless([this] { return roulette->WhyNot(1); });
  ten->AllowUnless([this] { return roulette->WhyNot(longSeries); });
  // A special wheel offers no series of ten. The check finds the component that RouletteFor has
  // added above.
  ten->Object().SetActive(!Object().Get<SpecialRoulette>());
  stepTime->text = [](const TimeLeft& left) {
    return fmt::format("{} {}", Text("IDS_NewRoulette_Timer"), MinutesAndSeconds(left.total));
  };
  freeTime->text = [](const TimeLeft& left) {
    return Text("IDS_Roulette_Inchina_Desc06", HoursToSeconds(left.total));
  };
  ShowPrices();
  // The prices depend on what the player holds, and so do the counts of tickets and points shown
  // with them.
  for (const Change what : {Change::Purse, Change::Bag}) OnChange(*this, what, [this] { ShowPrices(); });
  StartRoutine(AskForState());
}

// Asks the server for the wheel's state, but at most once a second for all wheels together.
Routine Wheel::AskForState() {
  struct Asked {
    double lastTime = -1;
  };
  // The time is kept with the account, so the wheels share it. It is read again after each wait,
  // because another wheel may have asked meanwhile. If the last request was at 10.0 and it is now
  // 10.3, this one waits 0.7 seconds. The first value, -1, means no wait.
  const auto last = []() -> double& { return ThisAccount().Of<Asked>().lastTime; };
  while (RealTime() < last() + 1) co_await Seconds(last() + 1 - RealTime());
  // Set before asking, with no wait since the check, so that another waiting wheel finds the new
  // time.
  last() = RealTime();
  roulette->AskForState();
}

void Wheel::ShowPrices() {
  // The list must not be empty. Its first cost goes on the button, and its last one is taken as
  // the ticket.
  const std::vector<Cost> price = roulette->PriceOf(1);
  onceCost->Object().SetActive(!roulette->isFree);
  freeMark->SetActive(roulette->isFree);
  onceCost->Show(price.front());
  tenCost->Show(roulette->PriceOf(longSeries).front());
  const Cost& ticket = price.back();
  // If the last cost is goods, the wheel takes no tickets, and their count stays blank.
  const bool takesTickets = GameItem::GetItemType_ProductType(ticket.id) != ProductType::Goods;
  tickets->SetText(takesTickets ? Text("IDS_Event_roulette_UesItem03", ticket.Held()) : "");
  points->SetText(Text("IDS_Event_roulette_desc02",
                       CommonMethod::GetCommaText(UserInfo::instance().GetGoods(WealthType::Mileage))));
}

void Wheel::OnClickGamble(int times) {
  // A new draw ends the state in which the last prize of a stopped series stays visible.
  isStopped = false;
  popup->SetActive(false);
  roulette->Begin(times);
}

void Wheel::OnFrame() {
  if (!roulette) return;
  const bool isDrawing = roulette->IsDrawing();
  // Acts only when drawing begins or ends. The end also shows the prices that SetFreePlays and
  // SetStep have held back during the draw.
  if (playing->Active() != isDrawing) {
    playing->SetActive(isDrawing);
    ShowPrices();
  }
  stop->SetActive(!roulette->IsQuick() && roulette->HasMore());
  skip->SetActive(!roulette->IsQuick());
  // The check for a running turn is needed because the prize keeps waiting while the wheel turns
  // to it.
  if (roulette->TurnsTo() && !turning.Running()) turning = StartRoutine(Turn());
}

// Turns each slot back by the wheel's angle, so that the prizes stay upright: at 36 degrees each
// slot gets -36.
void Wheel::SetAngle(float degrees) {
  wheel->SetLocalRotation(Upright(degrees));
  for (std::size_t i = 0; i < rows.size(); ++i)
    wheel->Find(std::to_string(i))->SetLocalRotation(Upright(-degrees));
}

Routine Wheel::Turn() {
  constexpr float slow = 5, quick = 0.1f;
  // Copied, because the routine waits several times before it uses the prize for the last time.
  const RoulettePrize prize = *roulette->TurnsTo();
  // Compares pointers, so the prize's row must be one of those in `rows`.
  const auto slot = std::ranges::find(rows, prize.row) - rows.begin();
  // One full turn, then on to the slot: slot 3 gives 360 + 3 * 36 = 468 degrees, which looks like
  // 108.
  const float end = fullTurn + betweenSlots * static_cast<float>(slot);
  for (float part = 0; part < 1;) {
    // The speed is read in every frame, so a skip also shortens a turn that has begun. The limit
    // of 1 makes the wheel stop exactly at its end.
    part = std::min(1.0f, part + Time().delta / (roulette->IsQuick() ? quick : slow));
    const float left = 1 - part;
    // The wheel starts fast and slows down towards the prize. At half the time `left` is 0.5, and
    // the wheel has done 1 - 0.125 = 87.5 percent of its way.
    SetAngle(end * (1 - left * left * left));
    co_await Seconds(0);
  }
  co_await Seconds(roulette->IsQuick() ? 0 : 0.5);
  won->SetText(prize.Words());
  wonItem->Show(RewardOf(*prize.row, prize.amount));
  popup->SetActive(true);
  roulette->ShowPrize();
  co_await Seconds(roulette->IsQuick() ? 0.5 : 2);
  // Each turn calculates its angles from 0, so the wheel returns there before the next one.
  SetAngle(0);
  co_await Seconds(roulette->IsQuick() ? 0 : 0.5);
  // Hides the prize before the next turn, but leaves it visible if the player has stopped the
  // series.
  popup->SetActive(isStopped);
  roulette->EndTurn();
}

void Wheel::OnClick_GoShop() {
  constexpr int supplies = 10;
  OpenShopAt(supplies);
}

void Wheel::OnClickStop() {
  const auto stopSeries = [this] {
    // Read only when the player agrees, since the wheel may turn on while the question is open. If
    // no draws are left by then, the popup closes as usual. It must be read before Stop, which
    // ends the series.
    isStopped = roulette->HasMore();
    roulette->Stop();
  };
  AskPlayer({.text = Text("IDS_Event_roulette_StopMsg"), .onYes = AnswerTo(*this, stopSeries)});
}

void Wheel::OnClickInputLimit() {
  ShowTooltipText("IDS_Event_roulette_WarnningMsg");
}

// False until Show has found rows. A caller that checks this first therefore reaches SetFreePlays
// only when a roulette exists.
bool Wheel::IsOf(std::uint32_t group) const {
  return !rows.empty() && std::cmp_equal(rows.front()->groupId, group);
}

void Wheel::SetFreePlays(int played, int most, std::optional<DateTime> next) {
  // With one free play a day, 0 played means the next draw is free, and 1 played means it costs.
  // The countdown then runs only if the time of the next free play is known.
  roulette->isFree = played < most;
  const bool waits = !roulette->isFree && next;
  freeTime->Object().SetActive(waits);
  // Wait for at least a second. The server's day may begin a moment later than the client's, and the client
  // would ask in every frame until then.
  if (waits) freeTime->RunTo(std::max(*next, ServerTimeIn(1)), [this] { roulette->AskForState(); });
  if (!roulette->IsDrawing()) ShowPrices();
}

void Wheel::SetDailyPlays(std::uint32_t played, std::uint32_t most) {
  daily->SetText(Text("IDS_Roulette_Inchina_Desc05", played, most));
}

void Wheel::SetStep(int newStep, double validSeconds) {
  // Only special wheels have steps, so other wheels ignore this call.
  const auto steps = Object().Get<SpecialRoulette>();
  if (!steps) return;
  // A raised step needs a remaining time above 0 and no longer than the table allows. Step 3 with
  // 0 seconds left therefore counts as step 1.
  const bool isRaised =
      newStep > 1 && validSeconds > 0 && validSeconds <= SystemVariable(VariableId::wheelStepSeconds);
  steps->currentRouletteStep = isRaised ? newStep : 1;
  step->SetText(Text("IDS_Event_Epic_roulette_Desc01", steps->currentRouletteStep,
                     SystemVariable(VariableId::wheelSteps)));
  stepTime->Object().SetActive(isRaised);
  // When the time runs out, the call with step 1 hides the countdown and starts no other.
  if (isRaised) stepTime->RunTo(ServerTimeIn(validSeconds), [this] { SetStep(1, 0); });
  if (!roulette->IsDrawing()) ShowPrices();
}

void RouletteSlot::Describe(Kind<RouletteSlot>& kind) {
  kind.Widget("Reward", &RouletteSlot::reward);
  kind.Widget("Reward/lbl_text", &RouletteSlot::label);
}

void RouletteSlot::Show(const TableDataEventRoulette& row, const std::string& text) {
  reward->Show(RewardOf(row, row.resultValue));
  if (!text.empty()) label->SetText(text);
}

void Exchange::Describe(Kind<Exchange>& kind) {
  kind.Widget("Reward", &Exchange::slot);
  kind.Widget("lbl_point_info", &Exchange::price);
  kind.Widget("btn_point_exchange", &Exchange::button);
  kind.Operation("OnClickExchange", &Exchange::OnClickExchange);
}

void Exchange::InitDataSetting(const TableDataEventRoulette& row) {
  id = static_cast<std::uint32_t>(row.id);
  slot->Show(RewardOf(row, row.resultValue));
  price->SetText(Text(row.eventDesc, row.conditionCount));
  // The condition holds its own copy of the price, so it doesn't need `row` after this call.
  button->AllowWhile([price = Cost(WealthType::Mileage, row.conditionCount)] { return price.CanPay(); },
                     "IDS_Status_Msg_NotEnoughCash");
}

void Exchange::OnClickExchange() {
  Request_Event_Roulette_Point_BuyItem request(CM_EVENT_ROULETTE_POINT_BUYITEM);
  request.rouletteID = id;
  const auto showPrices = [] {
    // Looks for the wheel only when called, because it may be gone by then.
    if (Wheel::instance) Wheel::instance->ShowPrices();
  };
  AskOnce(request, {std::nullopt, showPrices, showPrices});
}
