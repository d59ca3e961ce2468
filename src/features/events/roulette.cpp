/*
 * Runs a series of draws on a wheel and shows what they have won. Begin sets the number of draws,
 * GoOn sends the next request through Ask, and HandlePrizes turns the row IDs from the server into
 * prizes for the visible wheel. The series waits while a request is open or the wheel still has to
 * turn to a prize. The end of a request and EndTurn both call GoOn, and the one that finds nothing
 * pending continues. Prizes gather in `won` until the series ends or the wheel is disabled.
 * Derived wheels supply the prices and the requests.
 */
#include "features/events/roulette.h"

#include "core/events/notices.h"
#include "net/ask_once.h"
#include "net/send_request.h"
#include "net/when_reconnected.h"
#include "player/items/conversions.h"
#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "player/stats/number_texts.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/rows/event_tables.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/rows/kinds/wealth_type.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "ui/popups/item_popups.h"
#include "ui/widgets/top_bar.h"

COMPONENT(NormalRoulette);
COMPONENT(NormalRoulette_ConsumeOnlyItemsType);
COMPONENT(SpecialRoulette);

using enum WorldMap_CM_Protocol;

namespace {

// On a wheel with steps, table values count ten-thousandths: 15000 means 1.5 times the cost.
constexpr float partsOfWhole = 0.0001f;

// Returns the amount of a prize. On a wheel with steps, it is a part of what the draw has cost.
int AmountOf(const TableDataEventRoulette& row, int step) {
  // Step 0 marks a wheel without steps, whose table holds the amount itself.
  if (step == 0) return row.resultValue;
  // With a resultValue of 5000 and a cost of 300, the prize is 5000 * 0.0001 * 300 = 150. The
  // product is rounded first, because the cast alone would turn a float just below 150 into 149.
  return static_cast<int>(std::nearbyint(static_cast<float>(row.resultValue) * partsOfWhole *
                                         static_cast<float>(SystemVariable(VariableId::wheelSteps + step))));
}

// One prize is shown as a line of text and several as a list of items. An empty list shows
// nothing.
void ShowPrizes(const std::vector<RoulettePrize>& prizes) {
  if (prizes.size() == 1) return CommonMethod::CreateEventOpenTooltip(prizes.front().Words());
  SharedItems items;
  for (const RoulettePrize& prize : prizes) items.push_back(prize.Item());
  if (!items.empty()) CommonMethod::CreateEventOpenDirectGetItem_Roulette(std::move(items));
}

// The pointer to the member lets one function fill requests that spell their group field
// differently. The caller has to pair `id` with the right request type, as nothing here checks it.
template <class Request>
std::shared_ptr<Request> OfGroup(WorldMap_CM_Protocol id, std::uint32_t Request::* field,
                                 std::uint32_t group) {
  auto request = std::make_shared<Request>(id);
  (*request).*field = group;
  return request;
}

} // namespace

std::int32_t PrizeIn(const TableDataEventRoulette& slot) {
  return CommonMethod::GetItemID(slot.resultId);
}

SharedItem RoulettePrize::Item() const {
  const std::int32_t id = PrizeIn(*row);
  return std::make_shared<CommonClass::ItemInfo>(GameItem::GetItemType_ProductType(id), std::int64_t{id}, id,
                                                 std::int32_t{amount});
}

std::string RoulettePrize::Words() const {
  const std::int32_t id = PrizeIn(*row);
  if (WealthType{id} == WealthType::Gold) {
    return Text("IDS_Notice2_GetGold", CommonMethod::GetCommaText(amount));
  }
  return Text("IDS_MMO_Collect_005", GameItem::GetItemName(GameItem::GetItemType_ProductType(id), id),
              CommonMethod::GetCommaText(amount));
}

// Returns the reason for the first cost that can't be paid. A lack of currency blocks a series of
// 10 draws here, but not a single draw. A free draw lifts the check for one draw, not for a
// series.
std::string Roulette::WhyNot(int draws) const {
  if (draws == 1 && isFree) return {};
  for (const Cost& cost : PriceOf(draws)) {
    const ProductType type = GameItem::GetItemType_ProductType(cost.id);
    const bool isLeftToServer = draws == 1 && type == ProductType::Goods; // one draw only checks the tickets
    if (isLeftToServer || cost.CanPay()) continue;
    return type == ProductType::Goods
               ? Text("IDS_Status_Msg_NotEnoughCash")
               : Text("IDS_Event_Roulette_Ticket", GameItem::GetItemName(type, cost.id));
  }
  return {};
}

// `drawCount` includes the first draw, which GoOn takes off at once: Begin(10) sends one request
// and leaves 9 to come. A call during a draw is ignored, so that it can't overwrite the running
// count.
void Roulette::Begin(int draws) {
  if (IsDrawing()) return;
  drawCount = draws;
  isQuick = false;
  GoOn();
}

// `asked` goes up here and comes down in `end`. A path that left out `end` would keep IsDrawing
// true and block the wheel. A failure also sets drawCount to 0, so the GoOn that follows finishes
// the series instead of sending again.
void Roulette::Ask(std::shared_ptr<RequestPacket> request) {
  const auto end = [this](bool goesOn) {
    --asked;
    if (!goesOn) drawCount = 0;
    GoOn();
  };
  // A lost draw may have raised the price all the same, so request the wheel's state after the reconnect.
  const auto endWithout = [this, end] {
    end(false);
    WhenReconnected([wheel = Ref<Roulette>(*this)] {
      if (wheel) wheel->AskForState();
    });
  };
  ++asked;
  const bool isSent = AskOnce(std::move(request),
                              {.owner = *this, .answered = [end] { end(true); }, .otherwise = endWithout});
  if (!isSent) end(false);
}

// Does nothing while a request or a turn is pending, so it may be called after any step. Otherwise
// it sends the next draw or, if none is left, closes the series and clears its prizes.
void Roulette::GoOn() {
  if (IsDrawing()) return;
  if (drawCount > 0) {
    --drawCount;
    return Ask(Draw());
  }
  // The flag is reset as it is read, so the list appears once per answer for the rest. Prizes of
  // single draws were already shown by the wheel.
  if (std::exchange(hasRest, false)) ShowPrizes(won);
  won.clear();
  seen = 0;
}

// Checks all prizes before it changes anything, so a refused answer leaves the series as it was.
// An empty answer counts as this wheel's own.
bool Roulette::Handle(const std::vector<RoulettePrize>& prizes, bool isRest) {
  const bool isOurs = std::ranges::all_of(
      prizes, [this](const RoulettePrize& prize) { return std::ranges::count(rows, prize.row) > 0; });
  if (!isOurs) return false;
  won.insert(won.end(), prizes.begin(), prizes.end());
  if (isRest) {
    hasRest = true;
  } else if (!prizes.empty() && !turnsTo) {
    // The wheel turns to the first prize of an answer. While a turn is pending, later prizes join
    // `won` but don't replace its target.
    turnsTo = prizes.front();
  }
  AskForState();
  GoOn();
  return true;
}

// The target has to go first, or GoOn would still see a draw in progress and return.
void Roulette::EndTurn() {
  turnsTo.reset();
  GoOn();
}

void Roulette::Stop() {
  drawCount = 0;
  isQuick = true;
}

// If the wheel can request the rest at once, drawCount is set to 0 before Ask, or GoOn would send
// the same draws again one by one. If it can't, the series goes on singly with isQuick set.
void Roulette::Skip() {
  isQuick = true;
  if (drawCount == 0) return;
  if (auto rest = DrawRest(drawCount)) {
    drawCount = 0;
    Ask(std::move(rest));
  }
}

void Roulette::OnDisable() {
  drawCount = 0;
  hasRest = false;
  turnsTo.reset();
  // Drops what the player has already seen: of 5 prizes with 3 seen, the last 2 are shown. The
  // limit keeps the erase inside the vector if `seen` is larger than its size.
  won.erase(won.begin(), won.begin() + static_cast<std::ptrdiff_t>(std::min(seen, won.size())));
  ShowPrizes(std::exchange(won, {}));
  seen = 0;
}

// Reads the first row, as the price and the requests do, so SetRouletteInfoData has to be called
// with at least one slot before any of them.
std::uint32_t NormalRoulette::Group() const {
  return static_cast<std::uint32_t>(rows.front()->groupId);
}

bool NormalRoulette::HasFreePlays(const TableDataEventRoulette& slot) {
  constexpr int withFreePlays = 6;
  return slot.eventType == withFreePlays;
}

void NormalRoulette::AskForState() const {
  if (HasFreePlays(*rows.front()))
    return SendRequest(*OfGroup(CM_EVENT_ROULETTE6_INFO, &Request_Event_Roulette6_Info::nGroupId, Group()));
  SendRequest(*OfGroup(CM_EVENT_ROULETTE_FREE_INFO, &Request_Event_Roulette_Free_Info::nGroupID, Group()));
}

// An ID of 0 means that there is no cost of that kind, so the price can have two entries, one, or
// none. The count is widened before it is multiplied, so a large series can't overflow an int.
std::vector<Cost> NormalRoulette::PriceOf(int draws) const {
  const TableDataEventRoulette& row = *rows.front();
  std::vector<Cost> price;
  if (row.conditionId != 0) price.emplace_back(row.conditionId, std::int64_t{row.conditionCount} * draws);
  if (row.conditionItemID != 0)
    price.emplace_back(row.conditionItemID, std::int64_t{row.conditionItemCount} * draws);
  return price;
}

std::shared_ptr<RequestPacket> NormalRoulette::Draw() const {
  if (HasFreePlays(*rows.front()))
    return OfGroup(CM_EVENT_ROULETTE6_PLAY, &Request_Event_Roulette6_Play::nGroupId, Group());
  return OfGroup(CM_EVENT_ROULETTE_PLAY, &Request_Event_Roulette_Play::groupID, Group());
}

std::shared_ptr<RequestPacket> NormalRoulette::DrawRest(int draws) const {
  if (!HasFreePlays(*rows.front())) return nullptr;
  auto rest = OfGroup(CM_EVENT_ROULETTE6_MULTIPLAY, &Request_Event_Roulette6_MultiPlay::nGroupId, Group());
  // The count travels in one byte, so `draws` has to stay at 255 or less.
  rest->nPlayQty = static_cast<std::uint8_t>(draws);
  return rest;
}

std::shared_ptr<RequestPacket> NormalRoulette_ConsumeOnlyItemsType::Draw() const {
  return std::make_shared<Request_Event_Roulette3_Play>(CM_EVENT_ROULETTE3_PLAY);
}

void SpecialRoulette::AskForState() const {
  SendRequest(Request_Event_Roulette2_Info(CM_EVENT_ROULETTE2_INFO));
}

std::vector<Cost> SpecialRoulette::PriceOf(int draws) const {
  return {{WealthType::Crystal,
           std::int64_t{SystemVariable(VariableId::wheelSteps + currentRouletteStep)} * draws}};
}

std::string SpecialRoulette::GetConvertValue(int itemValue) const {
  return fmt::format("x{:.1f}", static_cast<float>(itemValue) * partsOfWhole);
}

// PriceOf returns exactly one cost for this wheel, so front() is valid. If the player can't pay,
// no series starts, and after a visit to the shop he has to begin again.
void SpecialRoulette::Begin(int draws) {
  if (PriceOf(draws).front().CanPay()) return Roulette::Begin(draws);
  AskPlayer({.text = Text("IDS_SpecialRoulette_BlueRyby_Msg"), .yes = "IDS_Shop_Move_Button_01", .onYes = [] {
               OpenShopAt(crystalCategory);
             }});
}

std::shared_ptr<RequestPacket> SpecialRoulette::Draw() const {
  return std::make_shared<StepDraw>(currentRouletteStep);
}

// Keeps the step that the wheel had when the request was made. Later changes of
// currentRouletteStep don't affect it.
StepDraw::StepDraw(int step) : Request_Event_Roulette2_Play(CM_EVENT_ROULETTE2_PLAY), step(step) {}

// IDs without a table row are skipped. If there is no wheel, or it refuses the prizes, they are
// shown directly.
void HandlePrizes(const std::vector<std::uint32_t>& rouletteIDs, int step, bool isRest) {
  std::vector<RoulettePrize> prizes;
  for (const std::uint32_t id : rouletteIDs) {
    const auto* row =
        TableManager::instance->tableDataEventRoulette.GetDataTwoKey(static_cast<std::int32_t>(id));
    if (row) prizes.push_back({row, AmountOf(*row, step)});
  }
  if (!Roulette::instance || !Roulette::instance->Handle(prizes, isRest)) ShowPrizes(prizes);
}
