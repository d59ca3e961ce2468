#include "core/common_method.h"
#include "core/helpers/log_mgr.h"
#include "engine/scene/field.h"
#include "features/chat/system_notice.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "player/account/wallet_board.h"
#include "player/changes.h"
#include "protocol/shop/token_wallet.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/run/single_dungeon_data.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/tell_player.h"

namespace {

constexpr std::pair<WealthType, std::int64_t RES_INIT::*> balances[] = {
    {WealthType::Gold, &RES_INIT::Gold},
    {WealthType::Crystal, &RES_INIT::Crystal},
    {WealthType::Cash, &RES_INIT::Cash},
    {WealthType::Mileage, &RES_INIT::Mileage},
    {WealthType::PKGold, &RES_INIT::pkGold},
    {WealthType::MinePoint, &RES_INIT::MinePoint},
    {WealthType::GuildPoint, &RES_INIT::GuildPoint},
    {WealthType::PKPoint, &RES_INIT::pkPoint},
    {WealthType::guild_gold, &RES_INIT::GuildGold},
    {WealthType::guild_seal, &RES_INIT::GuildSeal},
    {WealthType::guild_Contribution, &RES_INIT::GuildContribution},
};

std::int64_t RES_INIT::* BalanceOf(WealthType type) {
  for (const auto& [kept, balance] : balances) {
    if (kept == type) return balance;
  }
  return nullptr;
}

// The server counts in 10^-18 of a token. Four decimals are kept, and less than one token is none.
double TokensIn(std::string_view balance) {
  constexpr std::size_t decimals = 18, dropped = 14;
  if (balance.find_first_not_of("0123456789") != balance.npos) {
    LogMgr::LogWarning(LogEnum::Default, "The balance of tokens is no number: {}", balance);
    return 0;
  }
  double kept = 0;
  if (balance.size() > decimals) ReadNumber(balance.substr(0, balance.size() - dropped), kept);
  return kept / 10'000;
}

bool HasTickets(SingleDungeonType type) {
  return type >= SingleDungeonType::STORY && type <= SingleDungeonType::DAYDUNGEON;
}

} // namespace

std::int64_t UserInfo::GetGoods(WealthType type) const {
  if (!data) return 0;
  const auto balance = BalanceOf(type);
  return balance ? *data.*balance : 0;
}

void UserInfo::Keep(WealthType type, std::int64_t amount) {
  if (const auto balance = BalanceOf(type)) Account().*balance = amount;
}

void UserInfo::Add(WealthType type, std::int64_t change) {
  // Unsigned, so that no number of the server's can overflow.
  Keep(type, static_cast<std::int64_t>(static_cast<std::uint64_t>(GetGoods(type)) +
                                       static_cast<std::uint64_t>(change)));
}

void UserInfo::SetGoods(WealthType type, std::int64_t amount) {
  Keep(type, amount);
  Tell(Change::Purse);
}

void UserInfo::AddGoods(WealthType type, std::int64_t change) {
  using enum WealthType;
  constexpr std::array grows{Gold, Crystal, Cash, GuildPoint, guild_gold, guild_Contribution};
  if (std::ranges::count(grows, type) > 0) Add(type, change);
  Tell(Change::Purse);
}

void UserInfo::SetGoodsPoint(WealthType type, std::int32_t current, std::int32_t total) {
  if (type == WealthType::StatPoint) UpdateUnitData_StatPoint(current);
  if (type != WealthType::SkillPoint) return;
  UpdateUnitData_CurrentSkillPoint(current);
  UpdateUnitData_MaxSkillPoint(total);
}

void UserInfo::ShowWealthMaxSizeMessage(WealthType type) const {
  const auto* row = TableManager::instance->tableDataWealth.GetData(static_cast<std::int32_t>(type));
  if (!row || !row->use_max_masseage || row->max_amount < 1) return;
  const double percent = static_cast<double>(GetGoods(type)) / static_cast<double>(row->max_amount) * 100;
  if (percent < 80) return;
  PostSystemNews(percent < 100 ? Text(row->wealth_usage, std::to_string(static_cast<int>(percent)))
                               : Text(row->wealth_usage100));
}

void UserInfo::SendBalanceOfFerl(std::function<void(double)> callback) {
  balanceOfFerlCallback = callback;
  if (!KestrixBlackboard::walletAddress.empty()) {
    balanceQuery.Stop();
    balanceQuery = StartRoutine(SendBalanceOfInfo(KestrixBlackboard::walletAddress));
    return;
  }
  TellBalance(-1); // unknown until he links one
  AskPlayer(
      "IDS_Change_FerlCoin_Msg13", Text("IDS_Change_FerlCoin_Msg20"),
      [callback = std::move(callback)] {
        KestrixBlackboard::LinkWallet();
        instance().SendBalanceOfFerl(callback);
      },
      "IDS_Login_Button_Link");
}

Routine UserInfo::SendBalanceOfInfo(std::string walletAddress) {
  constexpr int tries = 3;
  CommonMethod::CreateEventOpenLoading();
  for (int sent = 0; sent < tries; ++sent) {
    if (sent > 0) co_await Seconds(5);
    Request_BalanceOf_Info request(WorldMap_CM_Protocol::CM_BALANCEOF_INFO);
    request.userWalletAddress = walletAddress;
    SendRequest(request);
  }
  CommonMethod::CreateEventCloseLoading();
}

void UserInfo::ReceiveBalanceOfFerl(const Receive_BalanceOf_Info& answer) {
  CommonMethod::CreateEventCloseLoading();
  balanceQuery.Stop();
  TellBalance(TokensIn(answer.balanceOf));
}

void UserInfo::TellBalance(double balance) {
  if (const auto waiting = std::exchange(balanceOfFerlCallback, nullptr)) waiting(balance);
}

TicketInfo* UserInfo::TicketOf(SingleDungeonType type) {
  const auto number = static_cast<std::int32_t>(type);
  if (number < 1) return nullptr;
  if (std::ssize(List_TicketInfo) < number) List_TicketInfo.resize(number);
  return &List_TicketInfo[number - 1];
}

std::int32_t UserInfo::GetPlayCount(SingleDungeonType type) {
  const auto* ticket = TicketOf(type);
  return ticket ? ticket->PlayCnts.Value : 0;
}

std::int32_t UserInfo::GetResetCount(SingleDungeonType type) {
  const auto* ticket = TicketOf(type);
  return ticket ? ticket->Reset_Count.Value : 0;
}

void UserInfo::SetPlayCount(SingleDungeonType type, std::int32_t plays, std::int32_t resets) {
  auto* ticket = TicketOf(type);
  if (!ticket) return;
  ticket->PlayCnts.Value = plays;
  ticket->Reset_Count.Value = resets;
}

std::int32_t UserInfo::GetDungeonPlayCount(SingleDungeonType type) {
  return HasTickets(type) ? GetPlayCount(type) : 0;
}

std::int32_t UserInfo::GetDungeonResetCount(SingleDungeonType type) {
  return HasTickets(type) ? GetResetCount(type) : 0;
}

void UserInfo::SetDungeonPlayCount(SingleDungeonType type, std::int32_t plays, std::int32_t resets) {
  if (HasTickets(type)) SetPlayCount(type, plays, resets);
}
