#include "stage/run/entry_payment.h"

#include "core/events/notices.h"
#include "core/helpers/ui_server_time.h"
#include "engine/base/game_time.h"
#include "net/answer_watch.h"
#include "net/ask_once.h"
#include "player/account/user_info.h"
#include "player/items/conversions.h"
#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "player/seen_numbers.h"
#include "protocol/content/single_play.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/run/single_dungeon_data.h"
#include "tables/local_text.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "ui/popups/questions.h"

using enum EnterTicketType;
using enum WorldMap_CM_Protocol;

namespace {

// day on which the entries were last received, by the server's clock
std::map<SingleDungeonType, DateTime> countedOn;

DateTime Today() {
  return std::chrono::floor<std::chrono::days>(UI_ServerTime::ServerNow());
}

std::int32_t NumberOfToday() {
  return static_cast<std::int32_t>(std::chrono::floor<std::chrono::days>(Today().time_since_epoch()).count());
}

// Holds a day and the free plays that were left then.
SeenNumbers SeenPlays(SingleDungeonType content) {
  return {fmt::format("freePlays{}", static_cast<int>(content)), KeyOwner::Account};
}

// Returns `nullopt` if the player hasn't seen any of today.
std::optional<std::int32_t> PlaysSeenToday(SingleDungeonType content) {
  const auto seen = SeenPlays(content).Get();
  if (seen.size() != 2 || seen[0] != NumberOfToday()) return {};
  return seen[1];
}

} // namespace

bool AskOnNewDay(const std::function<void()>& then) {
  // Don't ask while a stage is starting: a request from the lobby would tell the server that the player has
  // left it.
  if (AnswerWatch::Instance().AwaitsStage()) return false;
  const auto counted = countedOn.find(SingleDungeonData::instance().contentType);
  if (counted == countedOn.end() || counted->second == Today()) return false;
  AskForEntries(then);
  return true;
}

Routine FollowDays(std::function<std::function<void()>()> redraw) {
  // The player can still select something else until an answer comes.
  const auto latest = std::make_shared<std::function<void()>>(redraw());
  const std::function<void()> redrawLatest = [latest] { (*latest)(); };
  // A player who leaves a stage's result is in the lobby before his request is answered.
  for (const auto request :
       {CM_BASIC_INFO_WEEK, CM_BASIC_INFO_ENDLESS, CM_BASIC_INFO_MEMORY, CM_BASIC_INFO_COMBAT})
    JoinAsked(request, {std::nullopt, redrawLatest, Nothing});
  for (double nextCheck = RealTime() + 1;; co_await NextFrame()) {
    *latest = redraw();
    if (RealTime() < nextCheck) continue;
    nextCheck = RealTime() + 1;
    AskOnNewDay(redrawLatest);
  }
}

const TableDataSingleDungeon* EntryPayment::RulesOf(SingleDungeonType content) {
  for (const auto* row : TableManager::instance->tableDataSingleDungeon.GetDatas()) {
    if (SingleDungeonType{row->type} == content) return row;
  }
  return nullptr;
}

std::int32_t FreePlaysToday(const TableDataSingleDungeon& rules) {
  return PlaysSeenToday(SingleDungeonType{rules.type}).value_or(rules.free_maxentercount);
}

bool HasNewFreePlays(const TableDataSingleDungeon& rules) {
  return rules.usecontents == 1 && rules.free_maxentercount > 0 &&
         UserInfo::instance().GetLevel() >= rules.openValue && !PlaysSeenToday(SingleDungeonType{rules.type});
}

void SeeFreePlays(const TableDataSingleDungeon& rules) {
  if (HasNewFreePlays(rules))
    SeenPlays(SingleDungeonType{rules.type}).Set({NumberOfToday(), rules.free_maxentercount});
}

bool ShowIfLevelIsTooLow(SingleDungeonType content) {
  const auto* rules = EntryPayment::RulesOf(content);
  if (!rules || UserInfo::instance().GetLevel() >= rules->openValue) return false;
  CommonMethod::CreateEventOpenTooltip(
      Text("IDS_SingleDungeon_Level_UnLock", std::to_string(rules->openValue)));
  return true;
}

EntryPayment::EntryPayment(const TableDataSingleDungeon& rules, WhenShort whenShort) : rules(rules) {
  UserInfo& user = UserInfo::instance();
  const SingleDungeonType content{rules.type};
  freePlays = user.GetDungeonPlayCount(content);
  tickets = user.gameItem->GetItemAmount_UniqueID(CommonMethod::GetItemId_SingleTicket(content));
  rechargesLeft = rules.charge_day_max - user.GetDungeonResetCount(content);
  if (freePlays >= rules.free_entercount) {
    type = Free;
  } else if (tickets >= rules.ticket_entercount) {
    type = Ticket;
  } else if (user.GetGoods(WealthType{rules.cash_id}) >= rules.cash_entercount) {
    type = Cash1;
  } else if (whenShort == OfferCash2 || user.GetGoods(WealthType{rules.cash_id2}) >= rules.cash_entercount2) {
    type = Cash2;
  }
}

std::int32_t EntryPayment::Currency() const {
  return type == Cash1 ? rules.cash_id : rules.cash_id2;
}

std::int32_t EntryPayment::Price() const {
  return type == Cash1 ? rules.cash_entercount : rules.cash_entercount2;
}

bool EntryPayment::Settle(std::function<void()> recharged, std::string_view titleKey) const {
  if (type == Free || type == Ticket) return true;
  if (IsAsked(CM_GAME_FREEUSE_INIT) || AskOnNewDay(recharged)) return false;
  if (type == Dont) {
    const std::int32_t ticket = rules.ticket_id;
    CommonMethod::CreateEventOpenTooltip(Text(
        "IDS_SingleIndun_NoPlay", GameItem::GetItemName(GameItem::GetItemType_ProductType(ticket), ticket)));
    return false;
  }
  // Check again: midnight may have brought free plays while the question was open.
  const auto recharge = [&rules = rules, recharged = std::move(recharged)] {
    if (EntryPayment(rules).type != Free) Recharge(recharged);
  };
  const auto* question = type == Cash1 ? "IDS_SingleIndun_ChargeCoingreen" : "IDS_SingleIndun_ChargeCoin";
  CommonMethod::CreateEventOpenPopupTwoButtonCost(
      {.title = Text(titleKey),
       .text = Text(question, rechargesLeft, rules.free_maxentercount),
       .yes = Text("IDS_SingleIndun_Reset"),
       .onYes = recharge,
       .cost = Price(),
       .costId = Currency(),
       .showsOwn = true});
  return false;
}

void EntryPayment::Recharge(std::function<void()> recharged) {
  if (AskOnNewDay(recharged)) return;
  // If the answer is lost, the recharge may have been paid. Then the next start requests the counts first.
  const auto doubt = [content = SingleDungeonData::instance().contentType](AskFailure failure) {
    if (failure.isLost) countedOn[content] = {};
  };
  AskOnce(Request_Game_Freeuse_Init(CM_GAME_FREEUSE_INIT), {std::nullopt, std::move(recharged), doubt});
}

void KeepTickets(std::int32_t itemId, std::int32_t amount) {
  if (itemId == 0) return;
  const ProductType type = GameItem::GetItemType_ProductType(itemId);
  UserInfo::instance().gameItem->AddInventoryItemData(MakeItem(type, itemId, itemId, amount), false);
}

void KeepFreePlays(SingleDungeonType content, std::int32_t plays, std::int32_t recharges) {
  UserInfo::instance().SetDungeonPlayCount(content, plays, recharges);
  countedOn[content] = Today();
  SeenPlays(content).Set({NumberOfToday(), plays});
}
