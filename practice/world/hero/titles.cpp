// Titles: the deeds that they need, those that a hero has, and the one that he wears.
#include "practice/calendar.h"
#include "practice/field/damage.h"
#include "practice/field/monsters.h"
#include "practice/field/rewards.h"
#include "practice/items/item_use.h"
#include "practice/shared_tables.h"
#include "practice/world/debug_commands.h"
#include "practice/world/hero/looks.h"
#include "practice/world/quests/quests.h"
#include "protocol/hero/hero_look.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/monster_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// Kinds of conditions in the table.
enum class Condition { None, Kills, Level, Title, KillsOfRank, AllKills };

constexpr std::int32_t festivalTitle = 21; // lasts a day

struct TitleDeeds {
  static constexpr std::string_view savedAs = "title deeds";
  void Layout(StateCodec& io) {
    io(kills, killsOfRank, allKills, ends);
    const auto change = ZoneChange(io);
    // Moves the stored ends by the change that ZoneChange reports. The reference matters: a copy
    // would leave the map as it was.
    for (auto& [title, end] : ends) end += change;
  }

  std::map<std::int32_t, std::uint32_t> kills, killsOfRank; // by monster, and by its class
  std::uint32_t allKills = 0;
  std::map<std::uint32_t, DateTime> ends; // for titles that expire
};

bool Has(const Hero& hero, std::int32_t title) {
  return std::ranges::count(hero.titles, static_cast<std::uint32_t>(title)) > 0;
}

// Returns true if the title has expired. The hero keeps it, but can't wear it.
bool HasRunOut(const WorldService& world, Hero& hero, std::uint32_t title) {
  const auto& ends = hero.Of<TitleDeeds>().ends;
  const auto end = ends.find(title);
  // A title without an entry never expires. One with an entry has expired from the very moment of
  // its end.
  return end != ends.end() && end->second <= world.Now();
}

// Returns true if the hero lacks the title, or if it has expired.
bool MayGain(const WorldService& world, Hero& hero, std::int32_t title) {
  return !Has(hero, title) || HasRunOut(world, hero, static_cast<std::uint32_t>(title));
}

// Returns how far the player has come with one of the title's conditions; `place` is the index in
// the title's parallel arrays. Kills come from the hero of the class that the title names, or from
// the leader if the player has no such hero.
std::uint32_t Progress(Player& player, const TableDataBaseTitle& title, std::size_t place) {
  Hero& hero = player.Leader();
  const auto heroClass = static_cast<std::uint32_t>(title.Title_Type_Job_Condition[place]);
  // Some titles ask for kills as a certain class. They count for all heroes of the player.
  const auto& deeds = (player.Has(heroClass) ? player.HeroOf(heroClass) : hero).Of<TitleDeeds>();
  const auto count = [](const auto& counts, std::int32_t id) {
    const auto found = counts.find(id);
    return found == counts.end() ? 0u : found->second;
  };
  const std::int32_t id = title.Title_Type_Condition[place];
  switch (Condition{title.title_type[place]}) {
    case Condition::Kills:
      return count(deeds.kills, id);
    case Condition::Level:
      // Unlike kills, a level doesn't fall back on the leader. Without a hero of the class, it is
      // 0.
      return player.Has(heroClass) ? static_cast<std::uint32_t>(player.HeroOf(heroClass).Level()) : 0;
    case Condition::Title:
      // Looks at the leader's titles, whatever class the title names.
      return Has(hero, id) ? 1 : 0;
    case Condition::KillsOfRank:
      return count(deeds.killsOfRank, id);
    case Condition::AllKills:
      return deeds.allKills;
    default:
      return 0;
  }
}

bool IsEarned(Player& player, const TableDataBaseTitle& title) {
  // Stays false if the title has no conditions. Such a title can't be earned by deeds, otherwise
  // everybody would get it at once; UseTicket can still give it.
  bool asks = false;
  for (std::size_t i = 0; i < title.title_type.size(); ++i) {
    if (Condition{title.title_type[i]} == Condition::None) continue;
    asks = true;
    // All conditions must be met, so the first that falls short decides.
    if (std::cmp_less(Progress(player, title, i), title.Title_Type_Count[i])) return false;
  }
  return asks;
}

void GiveTitles(WorldService& world, WorldClient& client, std::vector<std::uint32_t> won) {
  Hero& hero = client.player->Leader();
  for (const std::uint32_t id : won) {
    // A title that is gained again after it has expired is already in the list and must not appear
    // twice. Only its end is renewed below.
    if (std::ranges::count(hero.titles, id) == 0) hero.titles.push_back(id);
    // A useTime of 0 leaves the title without an end. Otherwise the time starts now, so 60 gives
    // one hour.
    if (const int minutes = titleTable.Row(id).useTime; minutes > 0)
      hero.Of<TitleDeeds>().ends[id] = world.Now() + std::chrono::minutes(minutes);
  }
  Receive_TitleGetNotify update(SM_TITLE_GET_NOTIFY);
  update.listTitles = std::move(won);
  world.Send(client, update);
}

// Gives all titles that the hero has earned. Repeats this, because one title may be the condition of another.
void Award(WorldService& world, WorldClient& client) {
  // Titles won in one round are given only after it, so they count from the next. If one title
  // needs 100 kills and another needs that title, the first round gives one, the second the other,
  // and the third finds none and returns.
  for (;;) {
    std::vector<std::uint32_t> won;
    for (const auto* title : titleTable->GetDatas()) {
      // An expired title is still in the hero's list, so it isn't given again here.
      if (!Has(client.player->Leader(), title->id) && IsEarned(*client.player, *title))
        won.push_back(static_cast<std::uint32_t>(title->id));
    }
    if (won.empty()) return;
    GiveTitles(world, client, std::move(won));
  }
}

void CountKill(Zone& zone, const ZoneMonster& slain, const ZoneHero& hunter) {
  WorldClient* client = zone.ClientOf(hunter.objectId);
  // Hunters without a client gather no deeds.
  if (!client) return;
  // The kill counts for the hero who leads at this moment. Progress later finds it under his
  // class.
  auto& deeds = client->player->Leader().Of<TitleDeeds>();
  ++deeds.kills[SpeciesOf(slain.row)];
  ++deeds.killsOfRank[slain.row.monsterclass];
  ++deeds.allKills;
  // Kills can complete a title only now, so the titles are checked after all three counts have
  // grown.
  Award(zone.world, *client);
}

void CountForTitles(Zone& zone, ZoneMonster& slain, ZoneHero* killer) {
  // Each hunter gets the whole kill, not a share of it.
  for (const auto& hunter : HuntersOf(zone, slain, killer)) CountKill(zone, slain, *hunter);
}

void ListTitles(WorldService& world, WorldClient& client, const Request_TitleInfo&) {
  // Catches up on titles for which no kill was needed, such as those for a level, before the list
  // is made.
  Award(world, client);
  Hero& hero = client.player->Leader();
  NeedsNoLesson(hero, Lesson::Titles);
  Receive_TitleInfo info(SM_TITLE_INFO);
  info.cur_title = hero.wornTitle;
  info.listTitles = hero.titles;
  for (const auto* title : titleTable->GetDatas()) {
    CSPACKET_TITLE_CONDITION_INFO progress{.nTitleID = static_cast<std::uint32_t>(title->id)};
    for (std::size_t i = 0; i < progress.nValue.size(); ++i)
      progress.nValue[i] = std::min(Progress(*client.player, *title, i),
                                    static_cast<std::uint32_t>(title->Title_Type_Count[i]));
    info.listTitleConditions.push_back(progress);
  }
  for (const auto& [id, end] : hero.Of<TitleDeeds>().ends) {
    // Rounds down to whole seconds. For a title that has expired, the negative rest becomes 0
    // before the cast to an unsigned number.
    const auto left = std::chrono::floor<std::chrono::seconds>(end - world.Now()).count();
    info.listTitleExpire.push_back({id, static_cast<std::uint64_t>(std::max<std::int64_t>(left, 0))});
  }
  world.Send(client, info);
}

// Doesn't check whether the hero may wear the title, which is up to the caller. A title of 0 takes
// off the present one.
void Wear(WorldService& world, WorldClient& client, Place& place, std::uint32_t title) {
  Receive_TitleChange change(SM_TITLE_CHANGE);
  change.objectID = client.player->location.objectId;
  change.title_id = client.player->Leader().wornTitle = title;
  world.SendToAll(place, change);
  ShowEquipment(world, client);
}

void WearTitle(WorldService& world, WorldClient& client, Place& place, const Request_TitleChange& request) {
  Hero& hero = client.player->Leader();
  // Taking a title off needs no checks.
  if (request.title_id != 0) {
    if (!Has(hero, request.title_id)) return world.Refuse(client, request, Refusal::NotOwned);
    if (HasRunOut(world, hero, request.title_id)) return world.Refuse(client, request, Refusal::NotUsable);
  }
  Wear(world, client, place, request.title_id);
}

void TakeOffInTime(WorldService& world, WorldClient& client, double) {
  Hero& hero = client.player->Leader();
  // Wear notifies the place, so for a client in none, the title stays on until he is in one again.
  // The worn title is 0 afterwards, so the next update doesn't find the expired one again.
  if (client.place && HasRunOut(world, hero, hero.wornTitle)) Wear(world, client, *client.place, 0);
}

std::optional<Refusal> UseTicket(ItemUse& use) {
  const std::int32_t title = use.item.consum_value;
  // A ticket for a title that the hero has is refused, unless it has expired. Then the ticket
  // renews it.
  if (!titleTable->GetData(title) || !MayGain(use.world, use.client.player->Leader(), title))
    return Refusal::NotUsable;
  // Further tickets would only set the same end again, so one is enough for any requested count.
  use.count = 1;
  // Gives the title without looking at its conditions. Titles that depend on it follow at the next
  // Award, after a kill or when the list is opened.
  GiveTitles(use.world, use.client, {static_cast<std::uint32_t>(title)});
  return std::nullopt;
}

const UsableItem tickets({ItemKind::TICKET_NAME_TITLE}, UseTicket);
const FightFeature killsForTitles({.monsterDied = CountForTitles});
const DebugCommand festival("title", [](WorldService& world, WorldClient& client) {
  if (MayGain(world, client.player->Leader(), festivalTitle)) GiveTitles(world, client, {festivalTitle});
});
const WorldFeature titles([](WorldService& world) {
  world.On(CM_TITLE_INFO, ListTitles);
  world.On(CM_TITLE_CHANGE, WearTitle);
  world.OnUpdate(TakeOffInTime);
});

} // namespace

} // namespace practice
