// The roulettes of the event board. Each draw costs what its row says, and also gives points.
#include "protocol/content/roulettes.h"

#include <set>

#include "practice/calendar.h"
#include "practice/player/tables.h"
#include "practice/shared_tables.h"
#include "practice/world/chat/item_announcements.h"
#include "practice/world/trade.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/event_tables.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/rows/system_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// The first key of this table is a group and the second an ID. Draw and PlayStep take a whole
// group and choose from its rows, while Exchange looks up one row.
const TwoKeyTable<TableDataEventRoulette> prizeTable("Kestrix/Event_Roulette");

// Exchange only looks in this group, so a client can't buy a prize of another group by sending its
// ID.
constexpr std::int32_t exchange = 0;
// The requests for these two wheels don't choose a group. PlayForTickets and PlayStep always use
// the ones named here.
constexpr std::uint32_t forTickets = 90022, ofSteps = 90023;
// Free draws earn these points too. Ten draws in one request give 30.
constexpr std::uint64_t pointsPerDraw = 3;
constexpr double secondsOfSpin = 6; // prizes are announced when the wheel has stopped
// A free play also counts towards `mostPlays`, so a player has 99 paid plays left after it.
constexpr std::uint8_t freePlays = 1;
constexpr std::uint32_t mostPlays = 100; // a day

// Draw compares this with the row's eventType, so that a client can't play a group through the
// request of another kind of wheel.
enum Kind : std::int32_t { Plain = 1, WithFreePlays = 6, ForTickets = 4 }; // eventType in the table

// What the server remembers of one player's draws. The counts and the step can be out of date
// until DrawsOf has looked at them, so handlers get this state from there.
struct Draws {
  static constexpr std::string_view savedAs = "roulettes";
  void Layout(StateCodec& io) {
    io(free, today, day, step, stepEnds);
    // `stepEnds` is compared with the world's clock, so it has to move along when the zone
    // changes.
    stepEnds += ZoneChange(io);
  }

  std::uint8_t free = 0; // free plays used today
  std::uint32_t today = 0;
  std::chrono::local_days day{};
  // Steps count from 1, because the row `wheelSteps` itself holds the number of steps. The price
  // of step 3 is in the row `wheelSteps + 3`.
  int step = 1;
  DateTime stepEnds{};
};

// Brings the state up to date when it is used, so no timer is needed at midnight or at the end of
// a step.
Draws& DrawsOf(const WorldService& world, Player& player) {
  Draws& draws = player.Of<Draws>();
  const auto today = world.Today();
  // Stores today and compares it with the day stored before, so the counts are cleared once, at
  // the first use on another day. The step isn't bound to the day and stays.
  if (std::exchange(draws.day, today) != today) draws.free = 0, draws.today = 0;
  // The second condition catches a saved step for which the table has no row, for instance after
  // the table became shorter. PlayStep reads that row without a check.
  if (world.Now() > draws.stepEnds || !variables->GetData(VariableId::wheelSteps + draws.step))
    draws.step = 1;
  return draws;
}

// A row can name two costs, and both are due if both are set. An ID of 0 means that there is no
// such cost, so the price can be empty. With a conditionCount of 50, ten draws cost 500.
std::vector<ItemAmount> PriceOf(const TableDataEventRoulette& row, std::uint64_t draws) {
  std::vector<ItemAmount> price;
  if (row.conditionId != 0) price.emplace_back(row.conditionId, row.conditionCount * draws);
  if (row.conditionItemID != 0) price.emplace_back(row.conditionItemID, row.conditionItemCount * draws);
  return price;
}

// The list must not be empty. The result refers to the table's own row and not to a copy, so Draw
// can keep its address. No weight from the row plays a part in the choice.
const TableDataEventRoulette& AnyOf(const std::vector<const TableDataEventRoulette*>& rows) {
  return *rows[static_cast<std::size_t>(Random(0, static_cast<int>(rows.size())))];
}

// Returns the prizes, or an empty list if the request was refused.
std::vector<std::uint32_t> Draw(WorldService& world, WorldClient& client, const RequestPacket& request,
                                Kind kind, std::uint32_t group, std::uint64_t times, bool isFree = false) {
  const auto rows = prizeTable->GetGroupData(static_cast<std::int32_t>(group));
  // The check for an empty group must come before `front()`. Only the first row's type is
  // compared, so all rows of a group must be of the same kind.
  if (times == 0 || rows.empty() || rows.front()->eventType != kind)
    return world.Refuse(client, request, Refusal::NotUsable), std::vector<std::uint32_t>();
  std::vector<ItemAmount> goods;
  std::vector<std::uint32_t> won;
  // `won` keeps each draw in order for the answer, while this set holds each row once for the
  // announcement. If the draws are 7, 9 and 7, the client gets three IDs, but two prizes are
  // announced.
  std::set<const TableDataEventRoulette*> prizes;
  for (std::uint64_t i = 0; i < times; ++i) {
    const TableDataEventRoulette& row = AnyOf(rows);
    goods.emplace_back(row.resultId, static_cast<std::uint64_t>(row.resultValue));
    won.push_back(static_cast<std::uint32_t>(row.id));
    prizes.insert(&row);
  }
  // The first row sets the price for the whole group, whichever rows were won. All draws are paid
  // for in one trade.
  const auto price = isFree ? std::vector<ItemAmount>() : PriceOf(*rows.front(), times);
  const auto gains = Trade(world, client, request, {.price = price, .goods = goods});
  // Without gains there are no points and no announcement. The empty list makes the callers stop
  // before they count a play or send an answer.
  if (!gains) return {};
  SendUnlisted(world, client, *gains);
  Give(world, client, {ItemAmount(WealthType::Mileage, pointsPerDraw * times)});
  // The callback runs later, so it holds the player himself and not the client, who may have left
  // by then. The pointers lead to rows of `prizeTable`, which lives as long as the program.
  world.After(secondsOfSpin, [&world, winner = client.player, prizes] {
    for (const auto* prize : prizes) AnnouncePrize(world, *winner, *prize);
  });
  return won;
}

// Call this after Draw, so that the total includes the points just earned.
std::uint64_t Points(const WorldClient& client) {
  return client.player->Leader().purse.Amount(WealthType::Mileage);
}

void Play(WorldService& world, WorldClient& client, const Request_Event_Roulette_Play& request) {
  const auto won = Draw(world, client, request, Plain, request.groupID, 1);
  // Draw has already dealt with the request when the list is empty, so nothing more is sent here.
  if (won.empty()) return;
  Receive_Event_Roulette_Play answer(SM_EVENT_ROULETTE_PLAY);
  answer.rouletteID = won.front();
  answer.mileageFinal = Points(client);
  world.Send(client, answer);
}

void PlayForTickets(WorldService& world, WorldClient& client, const Request_Event_Roulette3_Play& request) {
  const auto won = Draw(world, client, request, ForTickets, forTickets, 1);
  if (won.empty()) return;
  Receive_Event_Roulette3_Play answer(SM_EVENT_ROULETTE3_PLAY);
  answer.rouletteID = won.front();
  world.Send(client, answer);
}

void PlayWithFreePlays(WorldService& world, WorldClient& client,
                       const Request_Event_Roulette6_Play& request) {
  Draws& draws = DrawsOf(world, *client.player);
  if (draws.today >= mostPlays) return world.Refuse(client, request, Refusal::NotAgainToday);
  // This is decided before the draw but counted after it, so a draw that fails uses up neither the
  // free play nor one of the day's plays.
  const bool isFree = draws.free < freePlays;
  const auto won = Draw(world, client, request, WithFreePlays, request.nGroupId, 1, isFree);
  if (won.empty()) return;
  // Adds 1 for a free play and 0 for a paid one. After the first play of a day both counts are 1,
  // and the second play costs its price.
  draws.free += isFree;
  ++draws.today;
  Receive_Event_Roulette6_Play answer(SM_EVENT_ROULETTE6_PLAY);
  answer.nGroupId = won.front(); // clients read the prize from this field
  answer.nMileageFinal = static_cast<std::uint32_t>(Points(client));
  world.Send(client, answer);
}

void PlayRest(WorldService& world, WorldClient& client, const Request_Event_Roulette6_MultiPlay& request) {
  Draws& draws = DrawsOf(world, *client.player);
  // The request is granted as a whole or not at all. After 95 plays, 5 more are allowed, but 10
  // are refused. A quantity of 0 passes here and is refused by Draw.
  if (draws.today + request.nPlayQty > mostPlays)
    return world.Refuse(client, request, Refusal::NotAgainToday);
  // These draws are always paid for, even if the free play of the day is still unused.
  const auto won = Draw(world, client, request, WithFreePlays, request.nGroupId, request.nPlayQty);
  if (won.empty()) return;
  draws.today += request.nPlayQty;
  Receive_Event_Roulette6_MultiPlay answer(SM_EVENT_ROULETTE6_MULTIPLAY);
  answer.nGroupId = request.nGroupId;
  answer.nMileageFinal = static_cast<std::uint32_t>(Points(client));
  answer.listRouletteID = won;
  world.Send(client, answer);
}

// Plays the roulette with steps. It returns a part of the price, and the next step costs more.
void PlayStep(WorldService& world, WorldClient& client, const Request_Event_Roulette2_Play& request) {
  // The row's resultValue is the returned part in ten-thousandths. At a price of 200, a value of
  // 5000 returns 100. The product is divided last, because dividing first would lose the fraction.
  constexpr std::int64_t whole = 10000;
  Draws& draws = DrawsOf(world, *client.player);
  const std::int64_t price = variables.Row(VariableId::wheelSteps + draws.step).value;
  const auto prizes = prizeTable->GetGroupData(static_cast<std::int32_t>(ofSteps));
  const TableDataEventRoulette& row = AnyOf(prizes);
  const Bargain bargain{
      .price = {ItemAmount(WealthType::Crystal, price)},
      .goods = {ItemAmount(row.resultId, static_cast<std::uint64_t>(price * row.resultValue / whole))}};
  // If the trade fails, the player stays at his step and its time runs on.
  if (!Trade(world, client, request, bargain)) return;
  Give(world, client, {ItemAmount(WealthType::Mileage, pointsPerDraw)});
  // The last step repeats. With five steps, step 4 leads to 5, and 5 stays 5.
  draws.step = std::min(draws.step + 1, static_cast<int>(variables.Row(VariableId::wheelSteps).value));
  // Each paid play starts the time anew, also at the last step. When it runs out, DrawsOf goes
  // back to step 1.
  draws.stepEnds = world.Now() + std::chrono::seconds(variables.Row(VariableId::wheelStepSeconds).value);
  Receive_Event_Roulette2_Play answer(SM_EVENT_ROULETTE2_PLAY);
  answer.rouletteID = static_cast<std::uint32_t>(row.id);
  world.Send(client, answer);
}

void SendStep(WorldService& world, WorldClient& client, const Request_Event_Roulette2_Info&) {
  const Draws& draws = DrawsOf(world, *client.player);
  Receive_Event_Roulette2_Info info(SM_EVENT_ROULETTE2_INFO);
  info.playStep = static_cast<std::uint8_t>(draws.step);
  // Step 1 can't expire, so no time is sent for it. Otherwise the time is rounded down to whole
  // seconds, so 59.9 becomes 59.
  if (draws.step > 1)
    info.playStepRemainValidSec = static_cast<std::uint32_t>(
        std::chrono::floor<std::chrono::seconds>(draws.stepEnds - world.Now()).count());
  world.Send(client, info);
}

void SendFreePlays(WorldService& world, WorldClient& client,
                   const Request_Event_Roulette_Free_Info& request) {
  Receive_Event_Roulette_Free_Info info(SM_EVENT_ROULETTE_FREE_INFO);
  info.nGroupID = request.nGroupID;
  world.Send(client, info);
}

void SendWheelOfSteps(WorldService& world, WorldClient& client, const Request_Event_Roulette6_Info& request) {
  const Draws& draws = DrawsOf(world, *client.player);
  // The free play returns at the midnight that ends the stored day. At 21:00 three hours are left.
  // The wait is measured on the world's clock and then added to the server's time, since the two
  // need not agree.
  const auto left = DateTime(draws.day + std::chrono::days(1)) - world.Now();
  Receive_Event_Roulette6_Info info(SM_EVENT_ROULETTE6_INFO);
  info.nGroupId = request.nGroupId;
  // This is the number of free plays used, not of those left.
  info.nFreePlay = draws.free;
  info.nFreeMax = freePlays;
  info.nDFreeNextPlayTime = SecondsSince1970(ServerTime() + left);
  info.nDailyPlayQty = draws.today;
  info.nDailyPlayMax = mostPlays;
  world.Send(client, info);
}

// Buys one chosen row at its price. Unlike a draw, this earns no points and has no daily limit.
void Exchange(WorldService& world, WorldClient& client, const Request_Event_Roulette_Point_BuyItem& request) {
  const auto* row = prizeTable->GetData(exchange, static_cast<std::int32_t>(request.rouletteID));
  if (!row) return world.Refuse(client, request, Refusal::NotUsable);
  const Bargain bargain{.price = PriceOf(*row, 1),
                        .goods = {ItemAmount(row->resultId, static_cast<std::uint64_t>(row->resultValue))}};
  const auto gains = Trade(world, client, request, bargain);
  if (!gains) return;
  SendUnlisted(world, client, *gains);
  Receive_Event_Roulette_Point_BuyItem answer(SM_EVENT_ROULETTE_POINT_BUYITEM);
  answer.rouletteID = request.rouletteID;
  world.Send(client, answer);
}

const WorldFeature roulettes([](WorldService& world) {
  world.On(CM_EVENT_ROULETTE_PLAY, Play);
  world.On(CM_EVENT_ROULETTE3_PLAY, PlayForTickets);
  world.On(CM_EVENT_ROULETTE6_PLAY, PlayWithFreePlays);
  world.On(CM_EVENT_ROULETTE6_MULTIPLAY, PlayRest);
  world.On(CM_EVENT_ROULETTE2_PLAY, PlayStep);
  world.On(CM_EVENT_ROULETTE2_INFO, SendStep);
  world.On(CM_EVENT_ROULETTE_FREE_INFO, SendFreePlays);
  world.On(CM_EVENT_ROULETTE6_INFO, SendWheelOfSteps);
  world.On(CM_EVENT_ROULETTE_POINT_BUYITEM, Exchange);
});

} // namespace

} // namespace practice
