#include "features/events/ui_event_board_roulette.h"

#include "core/common_method.h"
#include "engine/animation/tween.h"
#include "engine/base/game_time.h"
#include "engine/widgets/label.h"
#include "features/items/ui_item_object_slot.h"
#include "net/ask_once.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/event_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/popups/answer_to.h"
#include "ui/popups/tell_player.h"
#include "ui/rewards/ui_quest_reward_slot.h"
#include "ui/widgets/countdown.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/top_bar.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_EventBoard_Roulette);
COMPONENT(RouletteSlot);
COMPONENT(UI_EventBoard_Roulette_RewardSlot);

using Exchange = UI_EventBoard_Roulette_RewardSlot;
using Roulette = UI_EventBoard_Roulette;
using enum WorldMap_CM_Protocol;

namespace {

constexpr std::size_t slotsOfWheel = 10;
constexpr int longSeries = 10;
constexpr float turn = 360, betweenSlots = turn / slotsOfWheel;
constexpr std::int32_t exchangeGroup = 0, stepsVariable = 5021; // the prices of the steps follow it
constexpr float partsOfWhole = 0.0001f;

ProductType TypeOf(std::int32_t item) {
  return GameItem::GetItemType_ProductType(item);
}

// On a wheel of steps a part of what the draw has cost.
int AmountOf(const TableDataEventRoulette& row, int step) {
  if (step == 0) return row.resultValue;
  return static_cast<int>(std::nearbyint(static_cast<float>(row.resultValue) * partsOfWhole *
                                         static_cast<float>(SystemVariable(stepsVariable + step))));
}

SharedItem ItemOf(const TableDataEventRoulette& row, int step) {
  return std::make_shared<CommonClass::ItemInfo>(TypeOf(row.resultId), std::int64_t{row.resultId},
                                                 row.resultId, std::int32_t{AmountOf(row, step)});
}

std::string WonText(const TableDataEventRoulette& row, int step) {
  return Text("IDS_MMO_Collect_005", GameItem::GetItemName(TypeOf(row.resultId), row.resultId),
              CommonMethod::GetCommaText(AmountOf(row, step)));
}

template <class Request>
std::shared_ptr<RequestPacket> For(WorldMap_CM_Protocol id, std::uint32_t group = 0) {
  auto request = std::make_shared<Request>(id);
  if constexpr (requires { request->groupID; }) request->groupID = group;
  if constexpr (requires { request->nGroupID; }) request->nGroupID = group;
  if constexpr (requires { request->nGroupId; }) request->nGroupId = group;
  return request;
}

} // namespace

StepDraw::StepDraw(int step) : Request_Event_Roulette2_Play(CM_EVENT_ROULETTE2_PLAY), step(step) {}

void TellPrize(std::int32_t rouletteID, int step) {
  const auto* row = TableManager::instance->tableDataEventRoulette.GetDataTwoKey(rouletteID);
  if (row) CommonMethod::CreateEventOpenTooltip(WonText(*row, step));
}

void TellPrizes(const std::vector<std::uint32_t>& rouletteIDs) {
  SharedItems won;
  for (const std::uint32_t id : rouletteIDs) {
    const auto* row =
        TableManager::instance->tableDataEventRoulette.GetDataTwoKey(static_cast<std::int32_t>(id));
    if (row) won.push_back(ItemOf(*row, 0));
  }
  if (!won.empty()) CommonMethod::CreateEventOpenDirectGetItem_Roulette(std::move(won));
}

void Roulette::Describe(Kind<Roulette>& kind) {
  kind.Widget("Top/lbl_text", &Roulette::title);
  kind.Widget("lbl_desc", &Roulette::desc);
  kind.Widget("lbl_step", &Roulette::step);
  kind.Widget("lbl_stepTime", &Roulette::stepTime);
  kind.Widget("lbl_freeTime", &Roulette::freeTime);
  kind.Widget("lbl_daily", &Roulette::daily);
  kind.Widget("btn_gamble_once", &Roulette::once);
  kind.Widget("btn_gamble_once/Price", &Roulette::onceCost);
  kind.Widget("btn_gamble_once/Free", &Roulette::freeMark);
  kind.Widget("btn_gamble_ten", &Roulette::ten);
  kind.Widget("btn_gamble_ten/Price", &Roulette::tenCost);
  kind.Widget("RouletteItemList", &Roulette::wheel);
  kind.Widget("Hand", &Roulette::hand);
  kind.Widget("PlayingRoulette", &Roulette::playing);
  kind.Widget("PopupGetItem", &Roulette::popup);
  kind.Widget("PopupGetItem/lbl", &Roulette::won);
  kind.Widget("Right/lbl_my_point", &Roulette::points);
  kind.Widget("Right/Grid", &Roulette::exchange);
  kind.Operation("OnClickGamble", &Roulette::OnClickGamble);
  kind.Operation("OnClickSkip", &Roulette::OnClickSkip);
  kind.Operation("OnClickStop", &Roulette::OnClickStop);
  kind.Operation("OnClick_GoShop", &Roulette::OnClick_GoShop);
}

void Roulette::Show(const EventInfo& event) {
  if (groupId != 0) return; // its events change nothing here
  groupId = event.eventID;
  const auto& table = TableManager::instance->tableDataEventRoulette;
  rows = table.GetGroupData(static_cast<std::int32_t>(groupId));
  if (rows.empty()) return Object().SetActive(false);
  rows.resize(std::min(rows.size(), slotsOfWheel));
  type = event.eventType == static_cast<std::uint32_t>(eEventBoardType::SPECIAL_ROULETTE)
             ? Type::steps
             : Type{rows.front()->eventType};
  title->SetText(EventText(event.str_title));
  desc->SetText(Text(rows.front()->eventDesc));
  for (std::size_t i = 0; i < slotsOfWheel; ++i) {
    const Ref<SceneObject> slot = wheel->Find(std::to_string(i));
    slot->SetActive(i < rows.size());
    if (i >= rows.size()) continue;
    slot->Get<RouletteSlot>()->Show(*rows[i], type == Type::steps);
  }
  exchangeSlots.Fill(table.GetGroupData(exchangeGroup),
                     "Prefabs/OutGame/EventBoard/Event_Roulette_ExchangeItem_Slot", *exchange,
                     [](Exchange& slot, const auto* row) { slot.InitDataSetting(*row); });
  once->AllowWhile([this] { return !isDrawing && (isFree || PriceOf(1).CanPay()); },
                   "IDS_Status_Msg_NotEnoughCash");
  ten->AllowWhile([this] { return !isDrawing && PriceOf(longSeries).CanPay(); },
                  "IDS_Status_Msg_NotEnoughCash");
  ten->Object().SetActive(type != Type::steps);
  stepTime->text = freeTime->text = [](const TimeLeft& left) {
    return fmt::format("{:02}:{:02}:{:02}", left.AllHours(), left.minutes, left.seconds);
  };
  ShowPrices();
  AskForState();
}

void Roulette::AskForState() const {
  if (type == Type::steps) return SendRequest(*For<Request_Event_Roulette2_Info>(CM_EVENT_ROULETTE2_INFO));
  if (type == Type::withFreePlays)
    return SendRequest(*For<Request_Event_Roulette6_Info>(CM_EVENT_ROULETTE6_INFO, groupId));
  SendRequest(*For<Request_Event_Roulette_Free_Info>(CM_EVENT_ROULETTE_FREE_INFO, groupId));
}

Cost Roulette::PriceOf(int draws) const {
  if (type == Type::steps) return {WealthType::Crystal, SystemVariable(stepsVariable + currentStep)};
  const TableDataEventRoulette& row = *rows.front();
  if (row.conditionItemID != 0) return {row.conditionItemID, std::int64_t{row.conditionItemCount} * draws};
  return {row.conditionId, std::int64_t{row.conditionCount} * draws};
}

void Roulette::ShowPrices() {
  onceCost->Object().SetActive(!isFree);
  freeMark->SetActive(isFree);
  onceCost->Show(PriceOf(1));
  tenCost->Show(PriceOf(longSeries));
  points->SetText(CommonMethod::GetCommaText(UserInfo::instance().GetGoods(WealthType::Mileage)));
}

void Roulette::OnClickGamble(int times) {
  if (isDrawing) return;
  lst_roulette.clear();
  drawCount = times;
  isSkip = false;
  Draw();
}

// One request for each draw. A refusal ends the series.
void Roulette::Draw() {
  const auto request =
      type == Type::steps           ? std::make_shared<StepDraw>(currentStep)
      : type == Type::ticketsOnly   ? For<Request_Event_Roulette3_Play>(CM_EVENT_ROULETTE3_PLAY)
      : type == Type::withFreePlays ? For<Request_Event_Roulette6_Play>(CM_EVENT_ROULETTE6_PLAY, groupId)
                                    : For<Request_Event_Roulette_Play>(CM_EVENT_ROULETTE_PLAY, groupId);
  isDrawing = AskOnce(
      request,
      {.owner = *this, .answered = [this] { EndUnlessTurning(); }, .otherwise = [this] { EndSeries(); }});
  if (!isDrawing) return EndSeries();
  --drawCount;
  playing->SetActive(true);
}

bool Roulette::ShowResult(std::int32_t rouletteID, int step) {
  const auto row = std::ranges::find(rows, rouletteID, &TableDataEventRoulette::id);
  if (row == rows.end()) return false;
  isDrawing = true; // it may have been asked before the panel was opened anew
  drawnStep = step;
  playing->SetActive(true);
  lst_roulette.push_back(ItemOf(**row, drawnStep));
  AskForState();
  unsaid = WonText(**row, drawnStep);
  turning = StartRoutine(Spin(static_cast<std::size_t>(row - rows.begin())));
  return true;
}

// The hand goes round once more and stops at the prize.
Routine Roulette::Spin(std::size_t slot) {
  constexpr float slow = 4, quick = 0.1f;
  constexpr double shown = 1.5, shownQuickly = 0.4;
  const float end = turn * 3 + betweenSlots * static_cast<float>(slot);
  for (float part = 0; part < 1;) {
    part = std::min(1.0f, part + Time().delta / (isSkip ? quick : slow));
    const float eased = 1 - (1 - part) * (1 - part) * (1 - part);
    hand->SetLocalRotation(glm::angleAxis(glm::radians(-end * eased), Vec3(0, 0, 1)));
    co_await Seconds(0);
  }
  won->SetText(std::exchange(unsaid, ""));
  popup->SetActive(true);
  co_await Seconds(isSkip ? shownQuickly : shown);
  popup->SetActive(false);
  if (drawCount > 0) {
    Draw();
  } else if (!IsAsked(CM_EVENT_ROULETTE6_MULTIPLAY)) {
    EndSeries();
  }
}

void Roulette::EndSeries() {
  drawCount = 0;
  isDrawing = isSkip = false;
  playing->SetActive(false);
  ShowPrices();
  if (lst_roulette.size() > 1) CommonMethod::CreateEventOpenDirectGetItem_Roulette(std::move(lst_roulette));
  lst_roulette.clear();
}

void Roulette::EndUnlessTurning() {
  if (isDrawing && !turning.Running()) EndSeries();
}

void Roulette::TellUnsaid() {
  if (!unsaid.empty()) CommonMethod::CreateEventOpenTooltip(std::exchange(unsaid, ""));
}

void Roulette::OnClick_GoShop() {
  constexpr int supplies = 10;
  OpenShopAt(supplies);
}

void Roulette::OnClickStop() {
  AskPlayer("IDS_System_Chat_Notice_001", Text("IDS_Event_roulette_StopMsg"),
            AnswerTo(*this, [this] { drawCount = 0; }));
}

// What is left of a series of the sixth kind is drawn in one go.
void Roulette::OnClickSkip() {
  isSkip = true;
  if (type != Type::withFreePlays || drawCount == 0) return;
  auto request = std::make_shared<Request_Event_Roulette6_MultiPlay>(CM_EVENT_ROULETTE6_MULTIPLAY);
  request->nGroupId = groupId;
  request->nPlayQty = static_cast<std::uint8_t>(std::exchange(drawCount, 0));
  AskOnce(
      request,
      {.owner = *this, .answered = [this] { EndUnlessTurning(); }, .otherwise = [this] { ShowResults({}); }});
}

bool Roulette::ShowResults(const std::vector<std::uint32_t>& rouletteIDs) {
  SharedItems rest;
  for (const std::uint32_t id : rouletteIDs) {
    const auto row = std::ranges::find(rows, static_cast<std::int32_t>(id), &TableDataEventRoulette::id);
    if (row == rows.end()) return false;
    rest.push_back(ItemOf(**row, drawnStep));
  }
  std::ranges::move(rest, std::back_inserter(lst_roulette));
  StopAllRoutines();
  if (lst_roulette.size() > 1) unsaid.clear(); // the list has it
  TellUnsaid();
  popup->SetActive(false);
  EndSeries();
  return true;
}

void Roulette::SetFreePlays(int played, int most, std::optional<DateTime> next) {
  isFree = played < most;
  const bool waits = !isFree && next;
  freeTime->Object().SetActive(waits);
  // The server's day may begin a moment later than here: it isn't asked in every frame.
  if (waits) freeTime->RunTo(std::max(*next, ServerTimeIn(1)), [this] { AskForState(); });
  if (!isDrawing) ShowPrices();
}

void Roulette::SetDailyPlays(std::uint32_t played, std::uint32_t most) {
  daily->SetText(Text("IDS_Roulette_Inchina_Desc05", played, most));
}

void Roulette::SetStep(int newStep, double validSeconds) {
  currentStep = newStep;
  step->SetText(Text("IDS_Event_Epic_roulette_Desc01", newStep, SystemVariable(stepsVariable)));
  const bool runs = newStep > 1 && validSeconds > 0;
  stepTime->Object().SetActive(runs);
  if (runs) stepTime->RunTo(ServerTimeIn(validSeconds), [this] { SetStep(1, 0); });
  if (!isDrawing) ShowPrices();
}

void RouletteSlot::Describe(Kind<RouletteSlot>& kind) {
  kind.Widget("Reward", &RouletteSlot::reward);
  kind.Widget("Reward/lbl_text", &RouletteSlot::label);
}

void RouletteSlot::Show(const TableDataEventRoulette& row, bool isPartOfPrice) {
  reward->Show({static_cast<int>(TypeOf(row.resultId)), row.resultId, row.resultValue});
  if (isPartOfPrice) label->SetText(fmt::format("x{:.1f}", row.resultValue * partsOfWhole));
}

void Exchange::Describe(Kind<Exchange>& kind) {
  kind.Widget("Reward", &Exchange::slot);
  kind.Widget("btn_point_exchange", &Exchange::button);
  kind.Widget("btn_point_exchange/Price", &Exchange::price);
  kind.Operation("OnClickExchange", &Exchange::OnClickExchange);
}

void Exchange::InitDataSetting(const TableDataEventRoulette& row) {
  id = static_cast<std::uint32_t>(row.id);
  slot->Show({static_cast<int>(TypeOf(row.resultId)), row.resultId, row.resultValue});
  price->Show({WealthType::Mileage, row.conditionCount});
  button->AllowWhile([this] { return price->CanPay(); }, "IDS_Status_Msg_NotEnoughCash");
}

void Exchange::OnClickExchange() {
  Request_Event_Roulette_Point_BuyItem request(CM_EVENT_ROULETTE_POINT_BUYITEM);
  request.rouletteID = id;
  const auto showPrices = [] {
    if (Roulette::instance) Roulette::instance->ShowPrices();
  };
  AskOnce(request, {std::nullopt, showPrices, showPrices});
}
