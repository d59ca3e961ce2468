#pragma once
#include <cstdint>
#include <functional>
#include <string_view>

#include "engine/scene/routine.h"

enum class SingleDungeonType : std::int32_t;
struct TableDataSingleDungeon;

enum class EnterTicketType : std::int32_t { Free, Ticket, Cash1, Cash2, Dont };

// How the next entry into a game mode of single play would be paid: with a free play, with a ticket, or after
// a recharge of the free plays, for one of two currencies.
struct EntryPayment {
  // Behaviour if the player can pay with neither currency.
  enum WhenShort { Refuse, OfferCash2 };

  // Returns null if the table doesn't have the game mode.
  static const TableDataSingleDungeon* RulesOf(SingleDungeonType content);
  explicit EntryPayment(const TableDataSingleDungeon& rules, WhenShort whenShort = Refuse);

  // Returns true if the player can start now. Otherwise offers the recharge, or says why there is none.
  bool Settle(std::function<void()> recharged,
              std::string_view titleKey = "IDS_System_Chat_Notice_001") const;
  // Recharges without asking the player. Stores the new counts before calling `recharged`.
  static void Recharge(std::function<void()> recharged);

  // Currency and price of the recharge.
  std::int32_t Currency() const;
  std::int32_t Price() const;

  const TableDataSingleDungeon& rules;
  std::int32_t freePlays = 0, tickets = 0, rechargesLeft = 0;
  EnterTicketType type = EnterTicketType::Dont;
};

// Returns the free plays that are left today. The server only reports them in the game mode's lobby. Until
// then, the player has all of the new day.
std::int32_t FreePlaysToday(const TableDataSingleDungeon& rules);
// Returns true if the leader can enter the game mode, and the player hasn't seen today's free plays.
bool HasNewFreePlays(const TableDataSingleDungeon& rules);
// Call this when the list of game modes shows the free plays.
void SeeFreePlays(const TableDataSingleDungeon& rules);

// Returns true if the leader's level is too low for the game mode. Then also tells the player which level
// opens it.
bool ShowIfLevelIsTooLow(SingleDungeonType content);

// Requests the numbers of free plays and tickets for the open game mode. Calls `then` when they have been
// stored (single_packets.cpp).
void AskForEntries(std::function<void()> then);
// Requests the new free plays if a new day has begun. Returns true if it has sent a request.
bool AskOnNewDay(const std::function<void()>& then);
// Requests the new free plays on each new day. Run this in a lobby while it is open. `redraw` returns the
// function that updates the lobby afterwards. That function can restore the player's selection, which the
// answer changes.
Routine FollowDays(std::function<std::function<void()>()> redraw);
void KeepTickets(std::int32_t itemId, std::int32_t amount);
void KeepFreePlays(SingleDungeonType content, std::int32_t plays, std::int32_t recharges);
// Stores the entries that are left, from any record of the server that contains them.
void KeepEntries(SingleDungeonType content, const auto& record) {
  KeepFreePlays(content, record.nFreePlayCount, record.nFreePlayReset);
  KeepTickets(record.nDungeonTicketItemID, record.nDungeonTicketItemQty);
}
