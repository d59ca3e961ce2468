#pragma once
// Functions for the game modes of single play. Each mode is one file in this directory: a WorldFeature that
// handles the requests for its information, its start and its end (see story.cpp).
#include "practice/world/trade.h"
#include "protocol/content/single_play.h"
#include "tables/rows/kinds/single_dungeon_type.h"

namespace practice {

// Free plays and tickets with which a player can enter a game mode. Free plays are renewed each day.
struct Entries {
  void Layout(StateCodec& io) { io(freePlays, recharges); }

  std::uint8_t freePlays = 0, recharges = 0;
  std::uint32_t ticket = 0;
  std::uint16_t tickets = 0;
};

// Returns the player's entries, which tests may change. The tickets are those in his leader's bag.
Entries& EntriesOf(Player& player, SingleDungeonType content);

// Fills the fields of any record that contains the entries.
void FillEntries(Player& player, SingleDungeonType content, auto& record) {
  const Entries& entries = EntriesOf(player, content);
  record.nFreePlayCount = entries.freePlays;
  record.nFreePlayReset = entries.recharges;
  record.nDungeonTicketItemID = entries.ticket;
  record.nDungeonTicketItemQty = entries.tickets;
}

// The following three refuse the request if they return `nullopt` or false.
// EnterLobby succeeds if the player is in the lobby of the game mode and in no stage.
bool EnterLobby(WorldService& world, WorldClient& client, const RequestPacket& request,
                SingleDungeonType content);
// Starts a play, which takes a free play or a ticket.
std::optional<CSPACKET_SINGLE_DUNGEON_START_RESULT> BeginPlay(WorldService& world, WorldClient& client,
                                                              const RequestPacket& request,
                                                              SingleDungeonType content, std::uint32_t stage);
// Ends a play. Content, token and stage must be those of its start. If the client sends the request again, it
// gets the same result again.
bool EndPlay(WorldService& world, WorldClient& client, const RequestPacket& request,
             SingleDungeonType content, std::uint64_t token, std::uint32_t stage);
void KeepResult(WorldClient& client, std::shared_ptr<ReceivePacket> result);
// Does nothing unless the hero has gained a level.
void SendLevelGainsOfPlay(WorldService& world, WorldClient& client);
template <class Result>
void SendResult(WorldService& world, WorldClient& client, Result result) {
  world.Send(client, result);
  SendLevelGainsOfPlay(world, client);
  KeepResult(client, std::make_shared<Result>(std::move(result)));
}

inline constexpr std::uint8_t allStars = 3;
// Returns the stars for a stage that was cleared in that time. The other parameters are the longest times for
// three and for two stars.
constexpr std::uint8_t StarsFor(int seconds, int forThree, int forTwo) {
  return seconds <= forThree ? allStars : seconds <= forTwo ? 2 : 1;
}

// Gold and experience for a cleared stage, to be multiplied by the stage's level.
inline constexpr int goldPerStageLevel = 300, expPerStageLevel = 500;
int LevelOfStage(std::uint32_t stage);

// The leader's gains in a stage, including the bonuses of his equipment and buffs.
struct StageGains {
  std::uint64_t gold = 0, exp = 0;
};
StageGains EarnInStage(Player& player, int gold, int exp);

// Returns the table's last stage up to that one, or 0 if there is none.
std::uint32_t LastStageUpTo(std::uint32_t stage, const auto& table) {
  std::uint32_t last = 0;
  for (const std::int32_t id : table->GetIDList()) {
    if (std::cmp_less_equal(id, stage)) last = std::max(last, static_cast<std::uint32_t>(id));
  }
  return last;
}

// Clears every stage up to that level with all stars, and marks their single rewards as claimed.
void ClearStages(Player& player, int level);
// For tests: opens the story up to that stage.
void OpenStory(Player& player, std::uint32_t stage);
std::uint32_t LastClearedStory(Player& player); // 0 if the player has cleared none
// Returns how many stages the player still has to win up to that one, including it. 0 stands for the first
// stage.
int StagesUntil(Player& player, std::uint32_t stage);
// Returns the experience of the stages up to that one that only the player's other heroes have won. The
// leader gets it once, for a quest that counts their victories.
std::uint64_t TakeExpOfOthers(Player& player, std::uint32_t stage);

// Puts the prize into the bag or the mail, and into the lists of the result. Clients add them to the bag.
void GivePrize(WorldService& world, Player& player, std::int32_t item, auto& finish,
               std::uint16_t amount = 1) {
  if (item == 0) return;
  const Gains gains = GiveSilently(world, player, {ItemAmount(item, amount)});
  std::ranges::copy(gains.pieces, std::back_inserter(finish.listEquip));
  std::ranges::copy(gains.stacks, std::back_inserter(finish.listCost));
  std::ranges::copy(gains.books, std::back_inserter(finish.listBooks));
  if constexpr (requires { finish.mailed; }) {
    for (const ItemAmount& prize : gains.mailed)
      finish.mailed.push_back({static_cast<std::uint32_t>(player.Leader().VariantOf(prize.id)),
                               static_cast<std::uint16_t>(prize.count)});
  }
}

// Gives the items of a theme's reward and lists them.
void GiveStacks(WorldService& world, Player& player, std::span<const CSPACKET_INVEN_COUNT_INFO> stacks,
                auto& reward) {
  std::vector<ItemAmount> goods;
  for (const auto& [item, amount] : stacks) goods.emplace_back(item, amount);
  reward.listCost = GiveSilently(world, player, goods).stacks;
}

// Records of a hero for stages (stage_heroes.cpp).
CSPACKET_SINGLE_DUNGEON_GROW_CHAR_SUMMARY_INFO SummaryOf(const Hero& hero);
CSPACKET_SINGLE_DUNGEON_GROW_CHAR_INFO RecordOf(const Hero& hero);
std::vector<CSPACKET_STATUS_INFO> StatsOf(const Hero& hero);
// Returns the books in the hero's skills.
std::vector<CSPACKET_SKILLBOOKITEMINFO> BooksOf(const Hero& hero);

} // namespace practice
