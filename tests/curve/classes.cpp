/*
 * Plays simulated fights with each of the four classes and averages them into tables with a column
 * for each class. PrintClasses picks the tables by the contents asked for. For copies the request
 * with one class put in, so the other options hold for each class alike. Rows of the story are
 * ways to play, while rows of duels and battles are classes too. A class is passed around as its
 * card number, which indexes both the names and practice::heroClasses, so the two must keep the
 * same order.
 */
#include "curve/classes.h"

#include "curve/players.h"
#include "tables/rows/stage_tables.h"

namespace curve {
namespace {

constexpr std::array classNames{"Swordsman", "Shield Bearer", "Archer", "Sorcerer"}; // in the order of cards
constexpr int classCount = std::ssize(classNames);
// The position is the number that PrintStory hands to StagesOf, so moving a name puts it above
// other stages.
constexpr std::array difficulties{"normal", "hard", "very-hard", "hell"};

// A way to play a stage of the story.
struct Manner {
  std::string_view name;
  Way way;
  bool isAlone;
};
constexpr Manner manners[] = {{"alone, AUTO", Way::Auto, true},
                              {"alone, by hand", Way::ByHand, true},
                              {"partner, AUTO", Way::Auto, false},
                              {"partner, by hand", Way::ByHand, false},
                              {"partner, no input", Way::Still, false}};

E_CHARACTER ClassOf(int card) {
  return practice::heroClasses[static_cast<std::size_t>(card)];
}

Asked For(const Asked& asked, int card) {
  Asked own = asked;
  own.heroClass = card;
  return own;
}

std::vector<const TableDataStageEvent*> StagesOf(std::size_t difficulty) {
  // Static, so only the first call loads the table.
  static const practice::Table<TableDataStageEvent> table("Kestrix/StageEvent");
  constexpr std::size_t stagesPerDifficulty = 10000;
  auto rows = table->GetDatas();
  std::erase_if(rows, [difficulty](const auto* row) {
    return row->stage_type != "Story" ||
           static_cast<std::size_t>(row->stageid) / stagesPerDifficulty != difficulty;
  });
  return rows;
}

// Plays all stages of the difficulty. Returns the fights that were won, the average time of a boss who was
// beaten, and the average loss of health. The partners take turns.
std::string Summary(const Asked& asked, const Manner& manner, std::size_t difficulty) {
  int fights = 0, won = 0;
  double withBoss = 0, healthLost = 0;
  for (const auto* stage : StagesOf(difficulty)) {
    for (int fight = 0; fight < asked.fights; ++fight, ++fights) {
      StagePlayer player(asked, fight);
      // `fights` runs on across stages, while `fight` restarts at each. The remainder is 0 to 2,
      // so the partner never has the hero's own class: for card 3 the partners are 0, 1, 2, then 0
      // again.
      player.partner = ClassOf((asked.heroClass + 1 + fights % (classCount - 1)) % classCount);
      player.isAlone = manner.isAlone;
      const Outcome outcome = player.Play(stage->stageid, nullptr, stage->fn_mon_id, manner.way);
      healthLost += outcome.healthLost;
      // Health lost counts in lost fights too, but the boss's time only in won ones.
      if (outcome.end != Outcome::End::Won) continue;
      ++won;
      withBoss += outcome.withBoss;
    }
  }
  // Without a win, the divisor 1 makes the time 0 s. With 8 wins in 10 fights and 160 s in total,
  // it is 20 s.
  return fmt::format("{}/{} {:>4.0f} s {:>4.0f} %", won, fights, withBoss / std::max(won, 1),
                     healthLost * 100 / fights);
}

void PrintHeader(std::string_view title) {
  fmt::print("\n{:<28}", title);
  for (const char* name : classNames) fmt::print("  |{:>20}", name);
  fmt::print("\n");
}

void PrintStory(const Asked& asked, std::size_t difficulty) {
  PrintHeader(fmt::format("{}: won, boss, health lost", difficulties.at(difficulty)));
  for (const Manner& manner : manners) {
    // If only Way::ByHand is asked for, two rows remain: alone and with a partner.
    if (std::ranges::count(asked.ways, manner.way) == 0) continue;
    if (manner.isAlone && !asked.advised.empty()) continue;
    fmt::print("{:<28}", manner.name);
    for (int card = 0; card < classCount; ++card) {
      fmt::print("  |{:>20}", Summary(For(asked, card), manner, difficulty));
      // The line ends only after the last class, so flushing shows each cell as soon as its fights
      // are over.
      std::fflush(stdout);
    }
    fmt::print("\n");
  }
}

// The heroes stand in the order of the cards, so PrintBattle can index them by card.
std::vector<practice::Hero> HeroesOf(int level) {
  std::vector<practice::Hero> heroes;
  for (const E_CHARACTER heroClass : practice::heroClasses)
    heroes.push_back(practice::OrdinaryHero(static_cast<std::int32_t>(heroClass), level));
  return heroes;
}

// Prints a table with a cell for each pair of different classes.
void PrintPairs(const std::string& title, const std::function<std::string(int one, int other)>& cell) {
  PrintHeader(title);
  for (int one = 0; one < classCount; ++one) {
    fmt::print("{:<28}", classNames[static_cast<std::size_t>(one)]);
    for (int other = 0; other < classCount; ++other) {
      // The cell function is never called for a class against itself.
      fmt::print("  |{:>20}", one == other ? "" : cell(one, other));
      std::fflush(stdout);
    }
    fmt::print("\n");
  }
}

// Prints how often the hero of each class beats the others when he attacks.
void PrintDuels(const Asked& asked, int level) {
  // The row's class attacks. Swordsman against Archer and Archer against Swordsman are separate
  // fights, so their two cells needn't add up to asked.fights.
  PrintPairs(fmt::format("duels at level {}: won", level), [&](int one, int other) {
    int won = 0;
    for (int fight = 0; fight < asked.fights; ++fight)
      won += ArenaPlayer(For(asked, one), fight).BeatsAlone(HeroesOf(level), ClassOf(other));
    return fmt::format("{}/{}", won, asked.fights);
  });
}

// Prints how long the hero of each class needs to beat the others.
void PrintBattle(const Asked& asked, int level) {
  const auto heroes = HeroesOf(level);
  PrintPairs(fmt::format("free battle at level {}: time", level), [&](int one, int other) {
    double seconds = 0;
    for (int fight = 0; fight < asked.fights; ++fight)
      seconds += BattlePlayer(For(asked, one), fight)
                     .SecondsToBeat(heroes.at(static_cast<std::size_t>(one)),
                                    heroes.at(static_cast<std::size_t>(other)));
    return fmt::format("{:.1f} s", seconds / asked.fights);
  });
}

} // namespace

bool PrintClasses(const Asked& asked) {
  bool hasPrinted = false;
  const auto wants = [&](std::string_view name) {
    const bool isNamed = asked.Names("classes") || asked.Names(name);
    // Keeps a hit from an earlier name. The caller ends the program on true, so other contents
    // named beside these aren't played.
    hasPrinted |= isNamed;
    return isNamed;
  };
  for (std::size_t i = 0; i < difficulties.size(); ++i) {
    if (wants(difficulties.at(i))) PrintStory(asked, i);
  }
  for (const int level : {30, 50}) {
    if (wants("duels")) PrintDuels(asked, level);
    if (wants("battle")) PrintBattle(asked, level);
  }
  return hasPrinted;
}

} // namespace curve
