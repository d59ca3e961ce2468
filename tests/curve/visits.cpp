// Visits places on AUTO, as an ordinary hero of that level would: alone, with potions, and back from the
// entrance after each fall. Prints what a minute brings, with the way in and out. Built on request, with
// optimisation:
//   cmake -S . -B build/run -DBUILD_TESTING=ON && ninja -C build/run visits
//   build/run/tests/visits                  each place at its lowest level, ten levels later, and at 60
//   build/run/tests/visits crater mist      only these places
//   build/run/tests/visits level 41 worlds  only at this level
//   build/run/tests/visits class 3 worlds   the sorcerer instead of the swordsman
//   build/run/tests/visits boards           for each raid, the lowest level from which most classes win, and
//                                           the weakest one's power. raid_rows.py writes the boards from it
#include "core/settings/game_option.h"
#include "curve/keeper.h"
#include "engine/base/game_time.h"
#include "practice/field/monsters.h"
#include "practice/guilds/guilds.h"
#include "practice/player/starting_kits.h"
#include "practice/raids/gates.h"
#include "practice/world/debug_commands.h"
#include "practice/world/travel/travel.h"
#include "protocol/guild/guild_raid.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/monster_tables.h"
#include "tables/rows/raid_tables.h"
#include "ui/hub/open_windows.h"
#include "world/hero/world_hero.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"

namespace curve {
namespace {

constexpr int topLevel = 60;

// A place that a hero visits.
struct Goal {
  std::string_view name;
  std::int32_t region;
  int opensAt;
  std::int32_t gate = 0; // portal of a raid; 0: the server brings him there
  bool isHunt = false; // the hero looks for monsters of his level
  int bots = 0; // who fight beside him
  std::int32_t raid = 0; // 0: the raid to which the portal leads
  std::int32_t boss = 0; // visits the field; the hero accepts the invitation and stays until its end
};

constexpr std::array goals{
    Goal{"meadow", 2001, 1, 0, true},
    Goal{"greymane", 2001, 10, 0, false, 6, 0, 20010022},
    Goal{"drake", 2002, 24, 0, false, 6, 0, 20010011},
    Goal{"elder-drake", 2003, 45, 0, false, 6, 0, 20010023},
    Goal{"forest", 4001, 30, 0, true},
    Goal{"mist", 4002, 36, 0, true},
    Goal{"sun", 4003, 48, 0, true},
    Goal{"mine", mineRegion, 10},
    Goal{"worlds", 3004, 30, 0, false, 6},
    Goal{"crater", 3003, 50},
    Goal{"nest", 6001, 25},
    Goal{"vault", 6002, 45},
    Goal{"king", 3001, 30, 107},
    Goal{"king-normal", 3001, 30, 107, false, 0, 302},
    Goal{"king-hard", 3001, 35, 107, false, 0, 303},
    Goal{"shadow-easy", 3002, 50, 121},
    Goal{"shadow-normal", 3002, 54, 123},
    Goal{"shadow-hard", 3002, 57, 124},
};

struct Yield {
  double seconds = 0;
  int falls = 0;
  std::uint64_t experience = 0, gold = 0;
  std::map<std::string, int> things;
  bool hasWon = false;
};

// Returns the portal to the goal's raid.
TableDataPortal GateTo(const Goal& goal) {
  TableDataPortal gate = *practice::portalTable->GetData(goal.gate);
  if (goal.raid != 0) gate.dungeonID = goal.raid;
  return gate;
}

class Visitor : public Keeper {
 public:
  void TestBody() override {}

  // Stays until the visit is over, or for that many seconds.
  Yield Visit(const Goal& goal, int card, int level, double longest) {
    server.world.botCount = goal.bots;
    EnterTownAsVeteran(card);
    InTime([] { return bool(TownGame::Hero()); });
    player = Client().player;
    practice::Hero& hero = Self();
    hero = practice::OrdinaryHero(hero.heroClass, level);
    constexpr std::uint32_t healing = 54001001;
    hero.bag.AddToStack(healing, 999);
    hero.bag.size = hero.Class().inven_limit;
    SeedRandom(static_cast<std::uint64_t>(card + 1));
    const auto held = Holdings();
    const std::uint64_t experience = hero.totalExp, gold = hero.purse.Amount(WealthType::Gold);
    Yield yield;
    const double start = RealTime();
    Travel(goal, level);
    Stay(goal, start + longest, yield);
    yield.seconds = RealTime() - start;
    yield.experience = hero.totalExp - std::min(hero.totalExp, experience);
    yield.gold = hero.purse.Amount(WealthType::Gold) - gold;
    for (const auto& [name, count] : Holdings()) {
      const auto before = held.find(name);
      const int more = count - (before == held.end() ? 0 : before->second);
      if (more > 0) yield.things[name] = more;
    }
    return yield;
  }

 private:
  void Travel(const Goal& goal, int level) {
    if (goal.gate != 0) {
      const TableDataPortal gate = GateTo(goal);
      TravelTo(gate.departure_region, {100, 180});
      practice::RunDebugCommand(server.world, "seal-broken");
      practice::GoThrough(server.world, gate, Client());
      Arrives();
      return;
    }
    if (practice::IsGuildRaid(goal.region)) return OpenGuildRaid(goal.region);
    if (goal.boss != 0) return FollowInvitation();
    TravelTo(goal.region, goal.isHunt ? GroundFor(goal.region, level) : practice::StartOf(goal.region));
  }

  // A boss comes to a field and is announced. The hero goes there.
  void FollowInvitation() {
    Self().bag.AddToStack(teleportTicket, 1);
    practice::RunDebugCommand(server.world, "random-boss");
    InTime([] { return IsShown("UI_Panel_RandomBossShow/Info"); });
    Pass(2); // the window slides in
    Touch({"UI_Panel_RandomBossShow/Info/ButtonWarp"});
    Pass(1);
    Touch({"UI_Popup_TowButton_Cost/Frame/ConfirmButton"});
    Arrives();
  }

  // Founds a guild that can pay for the raid, and enters it alone.
  void OpenGuildRaid(std::int32_t region) {
    constexpr int gold = 1;
    const auto raid = static_cast<std::uint32_t>(region);
    const auto guild = practice::FoundGuild(server.world, "Larkspur", player);
    guild->exp = 1'000'000'000;
    practice::AddToGuild(server.world, *guild, WealthType::guild_gold, 1'000'000);
    practice::AddToGuild(server.world, *guild, WealthType::guild_seal, 1'000'000);
    Request_GuildRaid_Unlock unlock(CM_GUILD_RAID_UNLOCK);
    Request_GuildRaid_Open open(CM_GUILD_RAID_OPEN);
    Request_GuildRaid_Reserve enter(CM_GUILD_RAID_RESERVE);
    unlock.guildRaidID = open.guildRaidID = enter.guildRaidID = raid;
    open.costType = gold;
    Ask(unlock);
    Ask(open);
    Ask(enter);
    Arrives();
  }

  // Returns the place of the strongest pack up to that level, or of the weakest one.
  static vector2 GroundFor(std::int32_t region, int level) {
    constexpr int elite = 1; // bosses have higher classes
    std::map<int, const TableDataWorldMapRP*> packs;
    for (const auto* spawn : practice::spawnTable->GetDatas()) {
      const auto* monster = practice::monsterTable->GetData(spawn->monsterID);
      if (spawn->regionCode == region && monster->monsterclass <= elite)
        packs.try_emplace(monster->level, spawn);
    }
    auto pack = packs.upper_bound(level);
    if (pack != packs.begin()) --pack;
    return {static_cast<float>(pack->second->respawnX), static_cast<float>(pack->second->respawnZ)};
  }

  void Stay(const Goal& goal, double until, Yield& yield) {
    bool lies = false;
    while (RealTime() < until) {
      Pass(0.5);
      const auto client = server.world.ClientOf(*player);
      const auto hero = FieldHero();
      if (!client || !client->place) continue;
      if (client->place->region != goal.region || (goal.boss != 0 && IsSlain(goal.boss))) break;
      if (!hero) continue;
      if (hero->IsDead() && !std::exchange(lies, true)) ++yield.falls;
      lies = hero->IsDead();
      if (lies) {
        if (goal.gate != 0) return; // another life there costs crystals
        Touch({"btn_Exit"});
      } else if (IsWindowOpen()) {
        Back();
      } else if (!hero->IsAuto()) {
        Touch({"UI_InGameAction/Auto"});
      }
    }
    yield.hasWon = player->Of<practice::RaidRecord>().points.size() > 0;
  }

  bool IsSlain(std::int32_t boss) {
    const auto isIt = [boss](const auto& monster) { return monster->row.reference_id == boss; };
    const auto monsters = Zone().All<practice::ZoneMonster>();
    const auto found = std::ranges::find_if(monsters, isIt);
    return found != monsters.end() && (*found)->hp == 0;
  }

  // Returns what is in the hero's bag: pieces by their grade, and the rest by name.
  std::map<std::string, int> Holdings() {
    std::map<std::string, int> held;
    const practice::Bag& bag = Self().bag;
    for (const auto& [id, piece] : bag.pieces)
      ++held[fmt::format("grade {}", practice::equipmentTable->GetData(piece.itemID)->grade)];
    for (const auto& [id, stack] : bag.stacks) held[Text(fmt::format("IDS_Item_{}", id))] = bag.Count(id);
    return held;
  }
};

void PrintYield(const Goal& goal, int card, int level) {
  constexpr double longest = 600;
  const Yield yield = Visitor().Visit(goal, card, level, longest);
  const double minutes = yield.seconds / 60;
  fmt::print("{:<14} level {:>2} {:>7.0f} exp {:>6.0f} gold {:>3} falls {:>4.0f} s ", goal.name, level,
             static_cast<double>(yield.experience) / minutes, static_cast<double>(yield.gold) / minutes,
             yield.falls, yield.seconds);
  for (const auto& [name, count] : yield.things) fmt::print(" {:.1f} {},", count / minutes, name);
  fmt::print("\n");
}

// Finds the lowest level from which three of the four classes win the raid with their first life.
void PrintBoard(const Goal& goal) {
  constexpr int classes = 4, most = 3;
  constexpr double longest = 620;
  const std::int32_t dungeon = GateTo(goal).dungeonID;
  int streak = 0;
  for (int level = goal.opensAt - 5; level <= topLevel; ++level) {
    int won = 0;
    std::vector<std::uint32_t> powers;
    for (int card = 0; card < classes; ++card) won += Visitor().Visit(goal, card, level, longest).hasWon;
    for (const E_CHARACTER heroClass : practice::heroClasses)
      powers.push_back(
          practice::HeroStats(practice::OrdinaryHero(static_cast<std::int32_t>(heroClass), level))
              .BattlePower());
    fmt::print("raid {} level {} power {} won {}\n", dungeon, level, std::ranges::min(powers), won);
    streak = won >= most ? streak + 1 : 0;
    if (streak == 2) return;
  }
}

} // namespace
} // namespace curve

int main(int count, char** words) {
  using namespace curve;
  curve::Begin(count, words);
  std::vector<std::string_view> names;
  int card = 0, level = 0;
  for (int i = 1; i < count; ++i) {
    const std::string_view word = words[i];
    if (word == "class" && i + 1 < count)
      card = std::atoi(words[++i]);
    else if (word == "level" && i + 1 < count)
      level = std::atoi(words[++i]);
    else
      names.push_back(word);
  }
  const bool wantsBoards = std::erase(names, "boards") > 0;
  for (const Goal& goal : goals) {
    if (!names.empty() && std::ranges::count(names, goal.name) == 0) continue;
    if (wantsBoards) {
      if (goal.gate != 0) PrintBoard(goal);
      continue;
    }
    if (level != 0) {
      PrintYield(goal, card, level);
      continue;
    }
    for (const int at : std::set{goal.opensAt, std::min(goal.opensAt + 10, topLevel), topLevel})
      PrintYield(goal, card, at);
  }
  return 0;
}
