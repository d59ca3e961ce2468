#pragma once
#include <cstdint>
#include <functional>
#include <string_view>

#include "engine/scene/routine.h"

enum class SingleDungeonType : std::int32_t;
struct TableDataSingleDungeon;

enum class EnterTicketType : std::int32_t { Free, Ticket, Cash1, Cash2, Dont };

// How the next entry into a content of single play would be paid now: with a free play, with a ticket, or
// after the free plays have been recharged for one of two currencies.
struct EntryPayment {
  // What a player gets who can afford neither currency.
  enum WhenShort { Refuse, OfferCash2 };

  // None for a content that the table lacks.
  static const TableDataSingleDungeon* RulesOf(SingleDungeonType content);
  explicit EntryPayment(const TableDataSingleDungeon& rules, WhenShort whenShort = Refuse);

  // True when the start may be asked for. Else it offers the recharge, or says why there is none.
  bool Settle(std::function<void()> recharged,
              std::string_view titleKey = "IDS_System_Chat_Notice_001") const;
  // Without asking the player. The new counts are kept before the function runs.
  static void Recharge(std::function<void()> recharged);

  // Of the recharge.
  std::int32_t Currency() const;
  std::int32_t Price() const;

  const TableDataSingleDungeon& rules;
  std::int32_t freePlays = 0, tickets = 0, rechargesLeft = 0;
  EnterTicketType type = EnterTicketType::Dont;
};

// Tells a hero whose level doesn't open a content from which level on it is. Whether it told him.
bool ShowIfLevelIsTooLow(SingleDungeonType content);

// What the open content counts. The function runs when it is kept (single_packets.cpp).
void AskForEntries(std::function<void()> then);
// A new day brings new free plays. Whether they had to be asked for.
bool AskOnNewDay(const std::function<void()>& then);
// For a lobby, while it is open: asks on each new day. The function makes what draws the lobby anew, and can
// keep in it what is chosen until then: the answer chooses for itself.
Routine FollowDays(std::function<std::function<void()>()> redraw);
void KeepTickets(std::int32_t itemId, std::int32_t amount);
void KeepFreePlays(SingleDungeonType content, std::int32_t plays, std::int32_t recharges);
// Takes over what is left to enter with, from any record of the server that tells it.
void KeepEntries(SingleDungeonType content, const auto& record) {
  KeepFreePlays(content, record.nFreePlayCount, record.nFreePlayReset);
  KeepTickets(record.nDungeonTicketItemID, record.nDungeonTicketItemQty);
}
