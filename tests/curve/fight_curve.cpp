// Plays game modes automatically, as a hero of their level would. Prints how long they last, how long the
// boss fight takes, how much health they cost, and how much of that the hardest hit costs. Repeats each with
// a well-equipped and a neglected hero on AUTO, with a hero who is played by hand and leaves the ground that
// a boss marks, with one who only uses normal attacks, and with one who stands still before the boss. Built
// on request, with optimisation:
//   cmake -S . -B build/run -DBUILD_TESTING=ON && ninja -C build/run fight_curve
//   build/run/tests/fight_curve                      everything, for the swordsman
//   build/run/tests/fight_curve story 30000002       kinds of content, and stages by their number
//   build/run/tests/fight_curve class 3 grown tower  the sorcerer of "Player 2", as he comes
//   build/run/tests/fight_curve best hand hell       "Player 2" after a tap on "Wear the best"
//   build/run/tests/fight_curve still auto story     only these ways to fight
//   build/run/tests/fight_curve armed 14 boss        "Player 2" at level 51 in his best pieces, weapon at +14
//   build/run/tests/fight_curve fights 5 auto story  five fights each, with different random numbers
//   build/run/tests/fight_curve skill 6110 6 story   with points in a skill: what those are worth
//   build/run/tests/fight_curve heroes               the heroes for whom the rows of monsters are balanced.
//                                                    boss_rows.py makes the rows of bosses from them
//   build/run/tests/fight_curve advised /tmp/a hell  heroes who follow the game's advice (advised.cpp)
//   build/run/tests/fight_curve power                arena fights of teams that are equal by their power, but
//                                                    have come to it by different means
//   build/run/tests/fight_curve classes              compares the four classes (classes.h)
//   build/run/tests/fight_curve grown very-hard      part of that comparison, for the heroes of "Player 2"
#include "curve/classes.h"
#include "curve/players.h"
#include "engine/scene/assets.h"
#include "practice/field/random_bosses.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/monster_tables.h"
#include "tables/rows/stage_tables.h"

namespace curve {
namespace {

const practice::Table<TableDataStageEvent> stages("Kestrix/StageEvent");
const practice::Table<TableDataStageResultTrial> floors("Kestrix/StageResult_Trial");
const practice::Table<TableDataWorldMonster> monsters("Kestrix/World_Monster");

// Plays several fights. Prints how many were won, the average results, and the hardest hit of all.
void PrintRow(const Asked& asked, std::string_view content, int level,
              const std::function<Outcome(Way, int fight)>& play) {
  fmt::print("{:<28}{:>5}", content, level);
  for (const Way way : asked.ways) {
    Outcome all;
    int won = 0;
    for (int fight = 1; fight <= asked.fights; ++fight) {
      const Outcome one = play(way, fight);
      won += one.end == Outcome::End::Won;
      all = {one.end,
             all.seconds + one.seconds,
             all.withBoss + one.withBoss,
             all.withPartner + one.withPartner,
             all.healthLost + one.healthLost,
             std::max(all.hardestBlow, one.hardestBlow)};
    }
    constexpr std::array ends{"won", "fell", "-"};
    const auto fights = static_cast<float>(asked.fights);
    fmt::print("  |{:>5} {:>4.0f} /{:>3.0f}{:>3.0f} s{:>5.0f}{:>5.0f} %",
               asked.fights == 1 ? ends.at(static_cast<std::size_t>(all.end))
                                 : fmt::format("{}/{}", won, asked.fights),
               all.seconds / fights, all.withBoss / fights, all.withPartner / fights,
               all.healthLost * 100 / fights, all.hardestBlow * 100);
    std::fflush(stdout);
  }
  fmt::print("\n");
}

void PrintStages(const Asked& asked, std::string_view kind, std::string_view type) {
  constexpr int trainingsOpenAt = 10, firstAnnihilation = 2000000;
  for (const auto* row : stages->GetDatas()) {
    const std::int32_t stage = row->stageid;
    if (row->stage_type != type || !asked.Wants(kind, stage)) continue;
    const Trial* trial = nullptr;
    int level = row->fn_mon_id;
    if (kind == "tower") {
      trial = &TrialGame::tower;
      level = std::max(level, floors->GetData(stage)->NeedLevel);
    } else if (kind == "trial") {
      trial = stage < firstAnnihilation ? &TrialGame::defence : &TrialGame::annihilation;
      level = std::max(level, trainingsOpenAt);
    } else if (kind == "memory") {
      trial = &TrialGame::memory;
    }
    PrintRow(asked, fmt::format("{} {}", kind, stage), level,
             [&](Way way, int fight) { return StagePlayer(asked, fight).Play(stage, trial, level, way); });
  }
}

void PrintFields(const Asked& asked) {
  for (const auto* row : monsters->GetDatas()) {
    const auto spawns = practice::spawnTable->GetDatas();
    const auto spawn = std::ranges::find(spawns, row->reference_id, &TableDataWorldMapRP::monsterID);
    if (spawn == spawns.end() || row->normalattackid == 0 || !asked.Wants("field", row->reference_id))
      continue;
    PrintRow(asked, fmt::format("field {}", row->prefabName.substr(row->prefabName.rfind('/') + 1)),
             row->level, [&](Way way, int fight) {
               return FieldPlayer(asked, fight)
                   .Play([&] { return practice::ZoneMonster::Make((*spawn)->reference_id); }, row->level,
                         way);
             });
  }
}

// Bosses that come to a field now and then.
void PrintBosses(const Asked& asked) {
  for (const auto* row : practice::bossRegionTable->GetDatas()) {
    if (!asked.Wants("boss", row->boss_id)) continue;
    const int level = monsters->GetData(row->boss_id)->level;
    PrintRow(asked, fmt::format("boss {}", row->boss_id), level, [&](Way way, int fight) {
      return FieldPlayer(asked, fight).Play([&] { return practice::MakeRandomBoss(*row); }, level, way);
    });
  }
}

void PrintArena(const Asked& asked) {
  if (!asked.Wants("arena", 0)) return;
  for (const int level : {10, 12, 16, 30, 50})
    PrintRow(asked, "arena", level,
             [&](Way way, int fight) { return ArenaPlayer(asked, fight).Play(level, way); });
}

// The guild that the server finds as an opponent has members of the levels 32 to 40.
void PrintWar(const Asked& asked) {
  if (!asked.Wants("war", 0)) return;
  for (const int level : {40, 45, 50, 60})
    PrintRow(asked, "war", level,
             [&](Way way, int fight) { return StagePlayer(asked, fight).PlayWar(level, way); });
}

// Prints the heroes for whom the rows of monsters are balanced: the well-equipped ones, then the neglected
// ones.
void PrintHeroes(const Asked& asked) {
  if (!asked.Names("heroes")) return;
  for (int level = 1; level <= 60; ++level) {
    fmt::print("{:<28}{:>5}", "attack, health, defence, power", level);
    for (const auto make : {practice::OrdinaryHero, practice::NeglectedHero}) {
      for (const E_CHARACTER heroClass : practice::heroClasses) {
        const practice::HeroStats stats(make(static_cast<std::int32_t>(heroClass), level));
        fmt::print("  |{:>6.0f}{:>6.0f}{:>5.0f}{:>6}", (stats.MinDamage() + stats.MaxDamage()) / 2,
                   stats.MaxHp(), stats.Defence(), stats.BattlePower());
      }
    }
    fmt::print("\n");
  }
}

enum class Means { Weapon, Armour, Points, Vitality };

// Improves the hero by one enchant level, or by three points.
void Improve(practice::Hero& hero, Means means, std::size_t step) {
  const auto ownStat = [&hero] {
    using enum E_CHARACTER;
    return E_CHARACTER(hero.heroClass) == BOW ? 1u : E_CHARACTER(hero.heroClass) == SORCERER ? 2u : 0u;
  };
  if (means == Means::Points || means == Means::Vitality) {
    hero.placedPoints.at(means == Means::Points ? ownStat() : 3) += 3;
    return;
  }
  std::vector<CSPACKET_EQUIPITEMINFO*> pieces;
  for (auto& [id, piece] : hero.bag.pieces) {
    const ItemKind part{piece.equipType};
    if ((part == ItemKind::WEAPON) == (means == Means::Weapon) && hero.bag.WornOn(part).uniqueID == id)
      pieces.push_back(&piece);
  }
  ++pieces.at(step % pieces.size())->enchant_level;
}

// Returns ordinary heroes who have gained by these means as much power as six enchant levels of their weapons
// give.
std::vector<practice::Hero> ImprovedTeam(int level, Means means) {
  const auto power = [](const practice::Hero& hero) { return practice::HeroStats(hero).BattlePower(); };
  std::vector<practice::Hero> team;
  for (const E_CHARACTER heroClass : practice::heroClasses) {
    practice::Hero pattern = practice::OrdinaryHero(static_cast<std::int32_t>(heroClass), level);
    practice::Hero& hero = team.emplace_back(pattern);
    for (std::size_t step = 0; step < 6; ++step) Improve(pattern, Means::Weapon, step);
    for (std::size_t step = 0; power(hero) < power(pattern); ++step) Improve(hero, means, step);
  }
  return team;
}

void PrintPower(const Asked& asked) {
  if (!asked.Names("power")) return;
  constexpr int fights = 10;
  constexpr std::array names{"weapon", "armour", "points", "vitality"};
  using enum Means;
  for (const int level : {10, 30, 50, 60}) {
    for (const auto& [one, other] :
         {std::pair{Weapon, Armour}, {Weapon, Points}, {Weapon, Vitality}, {Armour, Points}}) {
      const auto team = ImprovedTeam(level, one), rivals = ImprovedTeam(level, other);
      int won = 0;
      for (int i = 0; i < fights; ++i) { // each team attacks once
        const bool attacks = i % 2 == 0;
        won += ArenaPlayer(asked, i).Beats(attacks ? team : rivals, attacks ? rivals : team) == attacks;
      }
      fmt::print("{:<28}{:>5}  |{:>3} : {}\n",
                 fmt::format("{} : {}", names.at(std::size_t(one)), names.at(std::size_t(other))), level, won,
                 fights - won);
      std::fflush(stdout);
    }
  }
}

Asked Read(std::span<char*> words) {
  Asked asked;
  for (std::size_t i = 0; i < words.size(); ++i) {
    const std::string_view word = words[i];
    if (word == "grown") {
      asked.isGrown = true;
    } else if (word == "best") {
      asked.isGrown = asked.wearsBest = true;
    } else if (word == "class" && i + 1 < words.size()) {
      asked.heroClass = std::atoi(words[++i]);
    } else if (word == "armed" && i + 1 < words.size()) {
      asked.isGrown = true;
      asked.armed = std::atoi(words[++i]);
    } else if (word == "advised" && i + 1 < words.size()) {
      asked.advised = words[++i];
    } else if (word == "fights" && i + 1 < words.size()) {
      asked.fights = std::max(std::atoi(words[++i]), 1);
    } else if (word == "skill" && i + 2 < words.size()) {
      const int skill = std::atoi(words[++i]);
      asked.trained[skill] = std::atoi(words[++i]);
    } else if (const auto way = std::ranges::find(wayNames, word); way != wayNames.end()) {
      asked.ways.push_back(Way(way - wayNames.begin()));
    } else {
      asked.contents.emplace_back(word);
    }
  }
  if (asked.ways.empty()) asked.ways = {Way::Auto, Way::Neglected, Way::ByHand, Way::Blows, Way::Still};
  return asked;
}

} // namespace
} // namespace curve

int main(int count, char** words) {
  using namespace curve;
  testing::InitGoogleTest(&count, words);
  SetAssetFolders({ASSETS, "bundles"});
  const curve::Asked asked = Read(std::span(words, count).subspan(1));
  if (PrintClasses(asked)) return 0;
  fmt::print("{:<28}{:>5}", "health lost, hardest blow", "level");
  for (const Way way : asked.ways) fmt::print("  |{:>32}", wayNames.at(static_cast<std::size_t>(way)));
  fmt::print("\n");
  PrintStages(asked, "story", "Story");
  PrintStages(asked, "tower", "Ordeal");
  PrintStages(asked, "trial", "DayDungeon");
  constexpr std::array memories{"Warrior", "Macho", "Archer", "Sorcerer"}; // by the class's card
  PrintStages(asked, "memory", memories.at(static_cast<std::size_t>(asked.heroClass)));
  PrintFields(asked);
  PrintBosses(asked);
  PrintArena(asked);
  PrintWar(asked);
  PrintHeroes(asked);
  PrintPower(asked);
  return 0;
}
