// Plays contents by itself, as a hero of their level would, and prints how long they last and how much health
// they cost: on AUTO, by blows alone, and for who stands still before the boss. Built on request, and
// optimised:
//   cmake -S . -B build/run -DBUILD_TESTING=ON && ninja -C build/run fight_curve
//   build/run/tests/fight_curve                      everything, for the swordsman
//   build/run/tests/fight_curve story 30000002       kinds of content, and stages by their number
//   build/run/tests/fight_curve class 3 grown tower  the sorcerer of "Player 2", as he comes
#include "combat/monsters/monster_state_manager.h"
#include "combat/team/pc_ai.h"
#include "core/settings/game_option.h"
#include "engine/base/game_time.h"
#include "engine/scene/assets.h"
#include "kit/field_game.h"
#include "kit/trial_game.h"
#include "player/account/user_info.h"
#include "practice/field/monsters.h"
#include "practice/player/starting_kits.h"
#include "practice/shared_tables.h"
#include "stage/run/enter_content.h"
#include "stage/run/spawn_manager.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/monster_tables.h"
#include "tables/rows/result_tables.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"

namespace {

enum class Way { Auto, Blows, Still };

// Health lost counts again what has been healed, so it can pass the whole.
struct Outcome {
  enum class End { Won, Fell, Neither } end = End::Neither;
  double seconds = 0, withBoss = 0;
  float healthLost = 0;
};

struct Asked {
  int heroClass = 0; // by its card
  bool isGrown = false;
  std::vector<std::string> contents;

  bool Wants(std::string_view kind, std::int32_t number) const {
    return contents.empty() || std::ranges::count(contents, kind) > 0 ||
           std::ranges::count(contents, std::to_string(number)) > 0;
  }
};

constexpr double frame = 0.05, longest = 200;

// Sums up what a unit loses, however often it is healed.
class Losses {
 public:
  void Count(float health) { lost += std::max(std::exchange(before, health) - health, 0.0f); }
  float lost = 0;

 private:
  float before = 0;
};

template <class Fixture>
class Player : public Fixture {
 public:
  explicit Player(const Asked& how) : asked(how) {}
  void TestBody() override {}

  void Dress(int level) {
    if (asked.isGrown) return;
    practice::Player& player = *this->Guest().player;
    for (practice::Hero& hero : player.heroes) {
      const bool leads = &hero == &player.Leader();
      hero = practice::OrdinaryHero(hero.heroClass, leads ? level : std::max(level / 2, 1));
    }
  }

 protected:
  const Asked& asked;
};

class StagePlayer : public Player<TrialGame> {
 public:
  using Player::Player;

  // Without a trial, a stage of the story. Of the weekly trials it is the first.
  Outcome Play(std::int32_t stage, const Trial* trial, int level, Way way) {
    EnterTownAsVeteran(asked.heroClass);
    InTime([] { return bool(Hero()); });
    if (trial) {
      Progress() = {};
      Progress().hasBegun = true; // else he gets what a grown hero has cleared
      if (trial == &tower && stage != firstFloor) Progress().floor = stage - 1;
      Dress(level);
      UserInfo::instance().SetLevel(level); // the lobby offers no floor above it
      Enter(*trial);
      Begin(*trial);
    } else {
      EnterContent(SingleDungeonType::STORY);
      Reaches("StageSelectTemp4");
      Dress(level);
      Start(stage);
    }
    OfStageHero<PlayerUnitController2>()->SetUseSkill_AI(way != Way::Blows);
    return Watch(way);
  }

 private:
  static constexpr std::int32_t firstFloor = 30000001;

  static bool BossFights() {
    return std::ranges::any_of(SpawnManager::instance->GetActivateMonster(), [](const auto& object) {
      const auto monster = object->template Get<MonsterController>();
      return monster && monster->IsBoss() && monster->stateMgr->IsActivate && !monster->IsDie;
    });
  }

  static Outcome Watch(Way way) {
    Outcome outcome;
    Losses losses;
    using enum Outcome::End;
    for (; outcome.seconds < longest; outcome.seconds += frame) {
      Frame(1, frame);
      const auto hero = OfStageHero<UnitData>();
      if (!hero) continue;
      const bool bossFights = BossFights();
      if (bossFights && way == Way::Still && outcome.withBoss == 0) {
        CharacterManager::instance->SetMainCharacterControll(false);
        hero->hp = hero->maxHp;
        losses = {};
      }
      if (bossFights) outcome.withBoss += frame;
      losses.Count(static_cast<float>(hero->hp) / static_cast<float>(hero->maxHp));
      const bool isOver = Is(InGameManager::InGameStatus::Finish);
      if (hero->hp < 1) outcome.end = Fell;
      if (isOver) outcome.end = Run().GetStageResult() == StageResult::Success ? Won : Fell;
      if (outcome.end != Neither) break;
    }
    outcome.healthLost = losses.lost;
    return outcome;
  }
};

class FieldPlayer : public Player<FieldGame> {
 public:
  using Player::Player;

  Outcome Play(std::int32_t spawn, int level, Way way) {
    EnterTownAsVeteran(asked.heroClass);
    InTime([] { return bool(TownGame::Hero()); });
    Dress(level);
    TravelTo(meadow, {100, 100});
    GameOption::instance->maxEyesight = 20;
    const auto monster = practice::ZoneMonster::Make(spawn);
    monster->position = monster->home = {103, 100};
    monster->comesBack = false;
    Zone().Add(monster);
    Frame(3);
    const double start = Time().time;
    if (way == Way::Still) monster->Provoke(Hero()->objectID);
    for (int presses = way == Way::Auto ? 2 : way == Way::Blows ? 1 : 0; presses > 0; --presses) {
      Tap("UI_InGameAction/Auto");
      Wait(0.3);
    }
    Outcome outcome;
    Losses losses;
    for (; outcome.seconds < longest; Frame(1, frame)) {
      outcome.seconds = Time().time - start;
      const auto hero = Zone().HeroOf(Guest());
      losses.Count(static_cast<float>(hero->Hp()) / static_cast<float>(hero->MaxHp()));
      if (monster->hp == 0) outcome.end = Outcome::End::Won;
      if (hero->Hp() == 0 || losses.lost >= 1) outcome.end = Outcome::End::Fell; // but for his potions
      if (outcome.end != Outcome::End::Neither) break;
    }
    outcome.withBoss = outcome.seconds;
    outcome.healthLost = losses.lost;
    return outcome;
  }
};

class ArenaPlayer : public Player<StageGame> {
 public:
  using Player::Player;

  Outcome Play(int level, Way way) {
    EnterTownAsVeteran(asked.heroClass);
    InTime([] { return bool(TownGame::Hero()); });
    Dress(level);
    EnterContent(SingleDungeonType::HEROCOMBAT);
    Reaches("Level_Pve_01");
    Frame(10);
    Tap("Plate_Cassia/Fight");
    Frame(4);
    Tap("ChallengeReady/StartButton");
    PlayUntil([] { return Is(InGameManager::InGameStatus::Started); });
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
    outcome.healthLost = losses.lost;
    return outcome;
  }

 private:
  static float TeamHealth() {
    float left = 0, all = 0;
    for (const auto& [key, hero] : CharacterManager::dic_characters) {
      left += static_cast<float>(hero->Get<UnitData>()->hp);
      all += static_cast<float>(hero->Get<UnitData>()->maxHp);
    }
    return left / all;
  }
};

void PrintRow(std::string_view content, int level, const std::function<Outcome(Way)>& play) {
  fmt::print("{:<28}{:>5}", content, level);
  for (const Way way : {Way::Auto, Way::Blows, Way::Still}) {
    const Outcome outcome = play(way);
    constexpr std::array ends{"won", "fell", "-"};
    fmt::print("  |{:>5} {:>4.0f}{:>5.0f}{:>6.0f} %", ends.at(static_cast<std::size_t>(outcome.end)),
               outcome.seconds, outcome.withBoss, outcome.healthLost * 100);
    std::fflush(stdout);
  }
  fmt::print("\n");
}

const practice::Table<TableDataStageEvent> stages("Kestrix/StageEvent");
const practice::Table<TableDataStageResultTrial> floors("Kestrix/StageResult_Trial");
const practice::Table<TableDataWorldMonster> monsters("Kestrix/World_Monster");

void PrintStages(const Asked& asked, bool inTower) {
  const std::string_view kind = inTower ? "tower" : "story", type = inTower ? "Ordeal" : "Story";
  for (const auto* row : stages->GetDatas()) {
    if (row->stage_type != type || !asked.Wants(kind, row->stageid)) continue;
    const int level = std::max(row->fn_mon_id, inTower ? floors->GetData(row->stageid)->NeedLevel : 1);
    PrintRow(fmt::format("{} {}", kind, row->stageid), level, [&](Way way) {
      return StagePlayer(asked).Play(row->stageid, inTower ? &TrialGame::tower : nullptr, level, way);
    });
  }
}

void PrintWeeklyTrials(const Asked& asked) {
  constexpr int openedAt = 10;
  for (const auto& [stage, trial] :
       {std::pair(1000101, &TrialGame::defence), {2000101, &TrialGame::annihilation}}) {
    if (!asked.Wants("trial", stage)) continue;
    PrintRow(fmt::format("trial {}", stage), openedAt,
             [&](Way way) { return StagePlayer(asked).Play(stage, trial, openedAt, way); });
  }
}

void PrintFields(const Asked& asked) {
  for (const auto* row : monsters->GetDatas()) {
    const auto spawns = practice::spawnTable->GetDatas();
    const auto spawn = std::ranges::find(spawns, row->reference_id, &TableDataWorldMapRP::monsterID);
    if (spawn == spawns.end() || row->normalattackid == 0 || !asked.Wants("field", row->reference_id))
      continue;
    PrintRow(fmt::format("field {}", row->prefabName.substr(row->prefabName.rfind('/') + 1)), row->level,
             [&](Way way) { return FieldPlayer(asked).Play((*spawn)->reference_id, row->level, way); });
  }
}

void PrintArena(const Asked& asked) {
  if (!asked.Wants("arena", 0)) return;
  for (const int level : {10, 12, 16, 30, 50})
    PrintRow("arena", level, [&](Way way) { return ArenaPlayer(asked).Play(level, way); });
}

Asked Read(std::span<char*> words) {
  Asked asked;
  for (std::size_t i = 0; i < words.size(); ++i) {
    const std::string_view word = words[i];
    if (word == "grown") {
      asked.isGrown = true;
    } else if (word == "class" && i + 1 < words.size()) {
      asked.heroClass = std::atoi(words[++i]);
    } else {
      asked.contents.emplace_back(word);
    }
  }
  return asked;
}

} // namespace

int main(int count, char** words) {
  testing::InitGoogleTest(&count, words);
  SetAssetFolders({ASSETS, "bundles"});
  const Asked asked = Read(std::span(words, count).subspan(1));
  fmt::print("{:<28}{:>5}", "seconds: all, with the boss", "level");
  for (const std::string_view way : {"AUTO", "blows alone", "standing still"}) fmt::print("  |{:>23}", way);
  fmt::print("\n");
  PrintStages(asked, false);
  PrintStages(asked, true);
  PrintWeeklyTrials(asked);
  PrintFields(asked);
  PrintArena(asked);
  return 0;
}
