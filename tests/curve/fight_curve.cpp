// Plays game modes automatically, as a hero of their level would. Prints how long they last, how long the
// boss fight takes, how much health they cost, and how much of that the hardest hit costs. Repeats each with
// a well-equipped and a neglected hero on AUTO, with a hero who is played by hand and leaves the ground that
// a boss marks, with one who only uses normal attacks, and with one who stands still before the boss. Built
// on request, with optimisation:
//   cmake -S . -B build/run -DBUILD_TESTING=ON && ninja -C build/run fight_curve
//   build/run/tests/fight_curve                      everything, for the swordsman
//   build/run/tests/fight_curve story 30000002       kinds of content, and stages by their number
//   build/run/tests/fight_curve class 3 grown tower  the sorcerer of "Player 2", as he comes
//   build/run/tests/fight_curve still auto story     only these ways to fight
//   build/run/tests/fight_curve armed 14 boss        "Player 2" at level 51 in his best pieces, weapon at +14
//   build/run/tests/fight_curve fights 5 auto story  five fights each, with different random numbers
//   build/run/tests/fight_curve skill 6110 6 story   with points in a skill: what those are worth
//   build/run/tests/fight_curve heroes               the heroes for whom the rows of monsters are balanced
//   build/run/tests/fight_curve power                arena fights of teams that are equal by their power, but
//                                                    have come to it by different means
#include "combat/monsters/monster_state_manager.h"
#include "combat/monsters/spawn_manager.h"
#include "combat/team/pc_ai.h"
#include "combat/units/unit_target.h"
#include "core/settings/game_option.h"
#include "engine/animation/animator.h"
#include "engine/base/game_time.h"
#include "engine/scene/assets.h"
#include "engine/widgets/tap_target.h"
#include "kit/field_game.h"
#include "kit/trial_game.h"
#include "player/account/user_info.h"
#include "practice/field/monsters.h"
#include "practice/field/random_bosses.h"
#include "practice/player/hero_stats.h"
#include "practice/player/starting_kits.h"
#include "practice/shared_tables.h"
#include "practice/single/arena.h"
#include "stage/run/enter_content.h"
#include "stage/trials/seal_stone.h"
#include "stage/trials/way_of_asceticism_data.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/monster_tables.h"
#include "tables/rows/result_tables.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"

namespace {

const practice::Table<TableDataStageEvent> stages("Kestrix/StageEvent");
const practice::Table<TableDataStageResultTrial> floors("Kestrix/StageResult_Trial");
const practice::Table<TableDataWorldMonster> monsters("Kestrix/World_Monster");
const practice::Table<TableDataStageResultDayDungeon> trainings("Kestrix/StageResult_DayDungeon");

enum class Way { Auto, Neglected, ByHand, Blows, Still };
constexpr std::array wayNames{"auto", "neglected", "hand", "blows", "still"};

// All numbers are shares of the full health. Lost health counts again after healing, so the loss can exceed
// 1.
struct Outcome {
  enum class End { Won, Fell, Neither } end = End::Neither;
  double seconds = 0, withBoss = 0;
  float healthLost = 0, hardestBlow = 0;
};

struct Asked {
  int heroClass = 0; // number of the class's card
  bool isGrown = false;
  int armed = 0; // enchant level of the weapon; 0 leaves the hero's gear as it is
  int fights = 1; // number of fights of each kind
  std::vector<std::string> contents;
  std::vector<Way> ways; // empty: all of them
  std::map<std::int32_t, int> trained; // levels of skills, by the first of their grades

  bool Wants(std::string_view kind, std::int32_t number) const {
    return contents.empty() || std::ranges::count(contents, kind) > 0 ||
           std::ranges::count(contents, std::to_string(number)) > 0;
  }
};

constexpr double frame = 0.05, longest = 200;

// Adds up the health that a unit loses, without subtracting what is healed.
class Losses {
 public:
  void Count(float health) {
    const float blow = std::max(std::exchange(before, health) - health, 0.0f);
    lost += blow;
    hardest = std::max(hardest, blow);
  }
  void AddTo(Outcome& outcome) const { outcome.healthLost = lost, outcome.hardestBlow = hardest; }
  float lost = 0, hardest = 0;

 private:
  float before = 0;
};

template <class Fixture>
class Player : public Fixture {
 public:
  Player(const Asked& how, int fight) : asked(how), seed(static_cast<std::uint64_t>(fight)) {}
  void TestBody() override {}

  void Dress(int level, Way way) {
    practice::Player& player = *this->Client().player;
    if (asked.armed > 0) Arm(player.Leader(), asked.armed);
    if (asked.isGrown) return;
    const auto kept = way == Way::Neglected ? practice::NeglectedHero : practice::OrdinaryHero;
    for (practice::Hero& hero : player.heroes) {
      const bool leads = &hero == &player.Leader();
      hero = kept(hero.heroClass, leads ? level : std::max(level / 2, 1));
      for (const auto& [skill, reached] : asked.trained) Train(hero.skills, skill, reached);
    }
  }

 protected:
  // Makes the fight independent of the machine's speed: the sign-in takes more or fewer frames, and each
  // frame draws random numbers.
  void BeginFight() const { SeedRandom(seed); }

  static void Train(practice::Skills& skills, std::int32_t first, int level) {
    CSPACKET_SKILLINFO* skill = skills.Find(static_cast<std::uint32_t>(first));
    while (skill && std::cmp_less(skill->skillLevel, level)) {
      const auto* row = practice::skillLevelTable->GetData(skill->skillID, skill->skillLevel++);
      if (std::cmp_greater(skill->skillLevel, row->skill_maxLv))
        skills.Become(*skill, static_cast<std::uint32_t>(row->upgradeID));
    }
  }

  // Puts on the pieces that open at level 51.
  static void Arm(practice::Hero& hero, int enchanted) {
    constexpr int grade = 6, level = 51;
    constexpr std::uint32_t mythicRuby = 42006001;
    hero.totalExp = practice::ExpOfLevel(level);
    hero.placedPoints.fill(
        static_cast<std::uint16_t>(practice::EarnedStatPoints(hero) / hero.placedPoints.size()));
    for (auto& [id, piece] : hero.bag.pieces) {
      const TableDataBaseItem& row = *practice::equipmentTable->GetData(piece.itemID);
      const ItemKind kind{row.item_type};
      if (row.grade != grade || IsCostume(kind) || ItemVariety{row.item_variety} != ItemVariety::NORMAL)
        continue;
      hero.bag.Wear(piece, 1);
      if (kind != ItemKind::WEAPON) continue;
      piece.enchant_level = static_cast<std::uint8_t>(enchanted);
      piece.list_jewel.front() = mythicRuby;
    }
  }

  const Asked& asked;
  std::uint64_t seed;
};

class StagePlayer : public Player<TrialGame> {
 public:
  using Player::Player;

  // Plays a trial, or without one a stage of the story.
  Outcome Play(std::int32_t stage, const Trial* trial, int level, Way way) {
    EnterTownAsVeteran(asked.heroClass);
    InTime([] { return bool(Hero()); });
    if (trial) {
      practice::TrialProgress& progress = Progress();
      progress = {};
      progress.hasBegun = true; // or the player gets the progress of a grown hero
      if (trial == &tower && stage != firstFloor) progress.floor = stage - 1;
      for (const auto* row : trainings->GetDatas()) {
        if (row->NextStageID == stage)
          progress.weekly[E_WayOfAsceticismType{row->DayChallengeType}] = row->reference_id;
      }
      Dress(level, way);
      UserInfo::instance().SetLevel(level); // the lobby offers no floor above the player's level
      Enter(*trial);
      Begin(*trial);
    } else {
      EnterContent(SingleDungeonType::STORY);
      Reaches("StageSelectTemp4");
      Dress(level, way);
      Start(stage);
    }
    OfStageHero<PlayerUnitController2>()->SetUseSkill_AI(way != Way::Blows);
    return Watch(way, trial == &defence);
  }

 private:
  static constexpr std::int32_t firstFloor = 30000001;

  // Returns null before the boss has appeared.
  static Ref<MonsterController> FightingBoss() {
    for (const auto& object : SpawnManager::instance->GetActivateMonster()) {
      const auto monster = object->template Get<MonsterController>();
      if (monster && monster->IsBoss() && monster->stateMgr->IsActivate && !monster->IsDie) return monster;
    }
    return {};
  }

  // The hero notices an attack after a moment, and dodges away from it. He walks on, and returns once the
  // attack is over.
  static void Evade(const MonsterController& boss, PlayerUnitController2& hero, SceneObject& refuge) {
    using enum E_MonsterState;
    constexpr float reactsAt = 0.14f, strikesAt = 0.46f; // share of the attack's clip
    constexpr float farEnough = 5;
    constexpr std::array threats{BATTLE_ATTACK, BATTLE_SHORT_SKILL, BATTLE_LONG_SKILL};
    const float played = boss.animator->NormalizedTime();
    const Vec3 middle = boss.Object().Position(), here = hero.Object().Position();
    const bool flees = std::ranges::count(threats, boss.stateMgr->curState) > 0 && played > reactsAt &&
                       played < strikesAt && glm::distance(middle, here) < farEnough;
    refuge.SetPosition(middle + DirectionTo(middle, here) * farEnough);
    if (flees && !hero.ai_con->compulsion_Movetarget) {
      FaceOnGround(hero.Object(), refuge.Position());
      hero.BtnEventDodge();
    }
    hero.ai_con->SetCompulsionMoveTarget(flees ? Ref(refuge) : nullptr);
  }

  static Ref<UnitData> Stone() {
    const auto part = FindShown("Normal/probe01");
    const auto stone = part ? part->GetAbove<SealStoneController>() : nullptr;
    return stone ? stone->unit_data : nullptr;
  }

  // Plays a fight to its end. Counts the health that the hero has lost or, if `guardsStone`, that of the
  // stone.
  Outcome Watch(Way way, bool guardsStone) const {
    BeginFight();
    Outcome outcome;
    Losses losses;
    SceneObject& refuge = NewObject("Refuge");
    bool standsStill = false;
    Ref<UnitData> stone;
    using enum Outcome::End;
    for (; outcome.seconds < longest; outcome.seconds += frame) {
      Frame(1, frame);
      const auto hero = OfStageHero<UnitData>();
      if (!hero) continue;
      const auto boss = FightingBoss();
      if (boss) outcome.withBoss += frame;
      if (boss && way == Way::Still && !std::exchange(standsStill, true)) {
        CharacterManager::instance->SetMainCharacterControll(false);
        hero->hp = hero->maxHp;
        losses = {};
      }
      if (boss && way == Way::ByHand) Evade(*boss, *OfStageHero<PlayerUnitController2>(), refuge);
      if (guardsStone && !stone) stone = Stone(); // a cracked stone is no longer found
      const UnitData& guarded = stone ? *stone : *hero;
      losses.Count(static_cast<float>(guarded.hp) / static_cast<float>(guarded.maxHp));
      const bool isOver = Is(InGameManager::InGameStatus::Finish);
      if (hero->hp < 1) outcome.end = Fell;
      if (isOver) outcome.end = Run().GetStageResult() == StageResult::Success ? Won : Fell;
      if (outcome.end != Neither) break;
    }
    losses.AddTo(outcome);
    return outcome;
  }
};

class FieldPlayer : public Player<FieldGame> {
 public:
  using Player::Player;

  Outcome Play(const std::function<std::shared_ptr<practice::ZoneMonster>()>& make, int level, Way way) {
    EnterTownAsVeteran(asked.heroClass);
    InTime([] { return bool(TownGame::Hero()); });
    Dress(level, way);
    TravelTo(meadow, {100, 100});
    GameOption::instance->maxEyesight = 20;
    BeginFight();
    const auto monster = make();
    monster->position = monster->home = {103, 100};
    monster->comesBack = false;
    Zone().Add(monster);
    Frame(3);
    const double start = Time().time;
    if (way == Way::Still) monster->Provoke(Hero()->objectID);
    for (int presses = way == Way::Still ? 0 : way == Way::Blows ? 1 : 2; presses > 0; --presses) {
      Tap("UI_InGameAction/Auto");
      Wait(0.3);
    }
    Outcome outcome;
    Losses losses;
    for (; outcome.seconds < longest; Frame(1, frame)) {
      outcome.seconds = Time().time - start;
      const auto hero = Zone().HeroOf(Client());
      losses.Count(static_cast<float>(hero->Hp()) / static_cast<float>(hero->MaxHp()));
      if (monster->hp == 0) outcome.end = Outcome::End::Won;
      if (hero->Hp() == 0 || losses.lost >= 1) outcome.end = Outcome::End::Fell; // unless he drinks potions
      if (outcome.end != Outcome::End::Neither) break;
    }
    losses.AddTo(outcome);
    return outcome;
  }
};

class ArenaPlayer : public Player<StageGame> {
 public:
  using Player::Player;

  Outcome Play(int level, Way way) {
    EnterTownAsVeteran(asked.heroClass);
    InTime([] { return bool(TownGame::Hero()); });
    Dress(level, way);
    EnterLobby();
    Begin();
    BeginFight();
    Outcome outcome;
    Losses losses;
    for (; outcome.seconds < longest && !Is(InGameManager::InGameStatus::Finish); outcome.seconds += frame) {
      for (const auto& [key, hero] : CharacterManager::dic_characters) {
        const auto ai = hero->Get<PlayerUnitController2>();
        ai->SetUseSkill_AI(way != Way::Blows);
        if (way == Way::Still) ai->StopAI();
      }
      losses.Count(TeamHealth());
      Frame(1, frame);
    }
    if (Is(InGameManager::InGameStatus::Finish))
      outcome.end = Run().GetStageResult() == StageResult::Success ? Outcome::End::Won : Outcome::End::Fell;
    losses.AddTo(outcome);
    return outcome;
  }

  // The teams have a hero of each class.
  bool Beats(const std::vector<practice::Hero>& own, const std::vector<practice::Hero>& other) {
    EnterTownAsVeteran(asked.heroClass);
    InTime([] { return bool(TownGame::Hero()); });
    practice::Player& player = *Client().player;
    player.heroes.assign(own.begin(), own.end());
    EnterLobby();
    for (practice::Rival& rival : practice::StandingOf(player).ranking.rivals) rival.heroes = other;
    Begin();
    BeginFight();
    PlayUntil([] { return Is(InGameManager::InGameStatus::Finish); }, longest);
    return Run().GetStageResult() == StageResult::Success;
  }

 private:
  void EnterLobby() {
    EnterContent(SingleDungeonType::HEROCOMBAT);
    Reaches("Level_Pve_01");
    Frame(10);
  }

  void Begin() {
    Tap("Plate_Cassia/Fight");
    Frame(4);
    Tap("ChallengeReady/StartButton");
    PlayUntil([] { return Is(InGameManager::InGameStatus::Started); });
  }

  static float TeamHealth() {
    float left = 0, all = 0;
    for (const auto& [key, hero] : CharacterManager::dic_characters) {
      left += static_cast<float>(hero->Get<UnitData>()->hp);
      all += static_cast<float>(hero->Get<UnitData>()->maxHp);
    }
    return left / all;
  }
};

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
      all = {one.end, all.seconds + one.seconds, all.withBoss + one.withBoss, all.healthLost + one.healthLost,
             std::max(all.hardestBlow, one.hardestBlow)};
    }
    constexpr std::array ends{"won", "fell", "-"};
    const auto fights = static_cast<float>(asked.fights);
    fmt::print("  |{:>5} {:>4.0f} /{:>3.0f} s{:>5.0f}{:>5.0f} %",
               asked.fights == 1 ? ends.at(static_cast<std::size_t>(all.end))
                                 : fmt::format("{}/{}", won, asked.fights),
               all.seconds / fights, all.withBoss / fights, all.healthLost * 100 / fights,
               all.hardestBlow * 100);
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

// Prints the heroes for whom the rows of monsters are balanced: the well-equipped ones, then the neglected
// ones.
void PrintHeroes(const Asked& asked) {
  if (std::ranges::count(asked.contents, "heroes") == 0) return;
  for (int level = 1; level <= 60; ++level) {
    fmt::print("{:<28}{:>5}", "health, defence, power", level);
    for (const auto make : {practice::OrdinaryHero, practice::NeglectedHero}) {
      for (const E_CHARACTER heroClass : practice::heroClasses) {
        const practice::HeroStats stats(make(static_cast<std::int32_t>(heroClass), level));
        fmt::print("  |{:>6.0f}{:>5.0f}{:>6}", stats.MaxHp(), stats.Defence(), stats.BattlePower());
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
  if (std::ranges::count(asked.contents, "power") == 0) return;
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
    } else if (word == "class" && i + 1 < words.size()) {
      asked.heroClass = std::atoi(words[++i]);
    } else if (word == "armed" && i + 1 < words.size()) {
      asked.isGrown = true;
      asked.armed = std::atoi(words[++i]);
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

int main(int count, char** words) {
  testing::InitGoogleTest(&count, words);
  SetAssetFolders({ASSETS, "bundles"});
  const Asked asked = Read(std::span(words, count).subspan(1));
  fmt::print("{:<28}{:>5}", "health lost, hardest blow", "level");
  for (const Way way : asked.ways) fmt::print("  |{:>29}", wayNames.at(static_cast<std::size_t>(way)));
  fmt::print("\n");
  PrintStages(asked, "story", "Story");
  PrintStages(asked, "tower", "Ordeal");
  PrintStages(asked, "trial", "DayDungeon");
  PrintFields(asked);
  PrintBosses(asked);
  PrintArena(asked);
  PrintHeroes(asked);
  PrintPower(asked);
  return 0;
}
