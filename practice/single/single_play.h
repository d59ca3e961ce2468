#pragma once
// What the contents of single play share. A content is one file beside this: a WorldFeature whose handlers
// answer its basic information, its start and its finish with these (story.cpp is the example).
#include "practice/world_service.h"
#include "protocol/content/single_play.h"
#include "tables/rows/kinds/single_dungeon_type.h"

namespace practice {

// What is left to enter a content with. The free plays come back each day.
struct Entries {
  void Layout(StateCodec& io) { io(freePlays, recharges); }

  std::uint8_t freePlays = 0, recharges = 0;
  std::uint32_t ticket = 0;
  std::uint16_t tickets = 0;
};

// For tests to change, too; the tickets are those in the leader's bag.
Entries& EntriesOf(Player& player, SingleDungeonType content);

// Into any record that tells them.
void TellEntries(Player& player, SingleDungeonType content, auto& record) {
  const Entries& entries = EntriesOf(player, content);
  record.nFreePlayCount = entries.freePlays;
  record.nFreePlayReset = entries.recharges;
  record.nDungeonTicketItemID = entries.ticket;
  record.nDungeonTicketItemQty = entries.tickets;
}

// Each of these three refuses the request itself when it answers none or false.
// The player is in the content's lobby, and in no stage.
bool EnterLobby(WorldService& world, WorldGuest& guest, const RequestPacket& request,
                SingleDungeonType content);
// Takes a free play, or else a ticket.
std::optional<CSPACKET_SINGLE_DUNGEON_START_RESULT> BeginPlay(WorldService& world, WorldGuest& guest,
                                                              const RequestPacket& request,
                                                              SingleDungeonType content, std::uint32_t stage);
// A play ends once, with the content, the token and the stage of its start. Who asks again hears the same
// result.
bool EndPlay(WorldService& world, WorldGuest& guest, const RequestPacket& request, SingleDungeonType content,
             std::uint64_t token, std::uint32_t stage);
void KeepResult(WorldGuest& guest, std::shared_ptr<ReceivePacket> result);
void TellLevelGains(WorldService& world, WorldGuest& guest); // where the play has brought a level
template <class Result>
void TellResult(WorldService& world, WorldGuest& guest, Result result) {
  world.Send(guest, result);
  TellLevelGains(world, guest);
  KeepResult(guest, std::make_shared<Result>(std::move(result)));
}

inline constexpr std::uint8_t allStars = 3;
// For a stage that was cleared in so many seconds; the other two are the most that three and two stars allow.
constexpr std::uint8_t StarsFor(int seconds, int forThree, int forTwo) {
  return seconds <= forThree ? allStars : seconds <= forTwo ? 2 : 1;
}

// What a cleared stage pays for each level that it is made for.
inline constexpr int goldPerStageLevel = 300, expPerStageLevel = 500;
int LevelOfStage(std::uint32_t stage);

// The leader gains more by his equipment and buffs, as in a field: tells how much.
struct StageGains {
  std::uint64_t gold = 0, exp = 0;
};
StageGains EarnInStage(Player& player, int gold, int exp);

// Of a table's stages the last one up to that; 0 when there is none.
std::uint32_t LastStageUpTo(std::uint32_t stage, const auto& table) {
  std::uint32_t last = 0;
  for (const std::int32_t id : table->GetIDList()) {
    if (std::cmp_less_equal(id, stage)) last = std::max(last, static_cast<std::uint32_t>(id));
  }
  return last;
}

// As if he had cleared every stage up to that level, with all stars, and claimed what they pay once.
void ClearStages(Player& player, int level);
// For tests: the story may be entered up to that stage.
void OpenStory(Player& player, std::uint32_t stage);
std::uint32_t LastClearedStory(Player& player); // 0 for none

// By mail, where the bag has no room for it.
bool PostPrize(WorldService& world, Player& player, std::int32_t item, std::uint16_t amount);

// Into the bag and a finish's lists. A result only shows them, so a stack counts what was won.
void GivePrize(WorldService& world, Player& player, std::int32_t item, auto& finish,
               std::uint16_t amount = 1) {
  if (item == 0 || PostPrize(world, player, item, amount)) return;
  Hero& hero = player.Leader();
  std::vector<CSPACKET_INVEN_COUNT_INFO> stacks;
  for (int i = 0; i < amount; ++i)
    hero.bag.Give(hero.VariantOf(item), finish.listEquip, stacks, finish.listBooks);
  if (!stacks.empty()) finish.listCost.push_back({static_cast<std::uint32_t>(item), amount});
}

// The same for a theme's reward.
void GiveStacks(Hero& hero, std::span<const CSPACKET_INVEN_COUNT_INFO> stacks, auto& reward) {
  for (const auto& [item, amount] : stacks) hero.bag.AddToStack(item, amount);
  reward.listCost.assign(stacks.begin(), stacks.end());
}

// A hero as the stages need him (stage_heroes.cpp).
CSPACKET_SINGLE_DUNGEON_GROW_CHAR_SUMMARY_INFO SummaryOf(const Hero& hero);
CSPACKET_SINGLE_DUNGEON_GROW_CHAR_INFO RecordOf(const Hero& hero);
std::vector<CSPACKET_STATUS_INFO> StatsOf(const Hero& hero);

} // namespace practice
