// Puts a hero on AUTO in a field, and touches nothing else. Prints how many monsters fall there in a minute,
// his levels, his falls, and the longest time for which he stood still without a fight. Built on request,
// with optimisation:
//   cmake -S . -B build/run -DBUILD_TESTING=ON && ninja -C build/run hunt
//   build/run/tests/hunt 2001 50 50 10     region, place and minutes: "Player 2" among the slimes
//   build/run/tests/hunt 2002 150 150 10     the same on the shore
//   build/run/tests/hunt 2002 50 150 60 /tmp/heroes 0 16     a hero whom `road` has saved: folder, class,
//   level
#include "curve/keeper.h"
#include "curve/saved_heroes.h"
#include "engine/base/game_time.h"
#include "practice/field/monsters.h"

namespace {

class Hunt : public curve::Keeper {
 public:
  void TestBody() override {}

  // Returns false if there is no such saved hero.
  bool Load(const std::filesystem::path& folder, int heroClass, int level);
  void LoadVeteran();
  void Play(std::int32_t region, vector2 place, int minutes);
};

bool Hunt::Load(const std::filesystem::path& folder, int heroClass, int level) {
  EnterTownAsNewcomer(heroClass);
  player = Client("Newbie").player;
  return curve::LoadHeroes(curve::HeroFile(folder, heroClass, level), *player, server.world);
}

void Hunt::LoadVeteran() {
  EnterTownAsVeteran(0);
  player = Client().player;
}

void Hunt::Play(std::int32_t region, vector2 place, int minutes) {
  constexpr float step = 1; // metres
  practice::SendRegionWarp(server.world, Me(), region, place);
  Arrives();
  Pass(5);
  Touch({"UI_InGameAction/Auto"});
  const int firstLevel = Self().Level();
  const double start = RealTime();
  std::set<std::uint32_t> slain;
  int falls = 0;
  Vec3 spot{0};
  double stillSince = start, longest = 0;
  bool isLying = false;
  while (RealTime() < start + minutes * 60) {
    Frame(20, 0.05);
    const std::size_t before = slain.size();
    const practice::Zone zone(server.world, *Me().place);
    for (const auto& monster : zone.All<practice::ZoneMonster>()) {
      if (monster->hp == 0) slain.insert(monster->objectId);
    }
    const auto hero = Hero();
    const bool lies = hero && hero->IsDead();
    falls += lies && !std::exchange(isLying, lies);
    isLying = lies;
    if (!hero || hero->IsBattleState || slain.size() > before ||
        glm::distance(hero->Object().Position(), spot) > step) {
      if (hero) spot = hero->Object().Position();
      stillSince = RealTime();
    }
    longest = std::max(longest, RealTime() - stillSince);
  }
  fmt::print("{} at {}, {}: {:.1f} monsters a minute, level {} to {}, {} falls, still for {:.0f} s at most\n",
             region, place.x, place.z, static_cast<double>(slain.size()) / minutes, firstLevel,
             Self().Level(), falls, longest);
}

} // namespace

int main(int count, char** words) {
  curve::Begin(count, words);
  if (count != 5 && count != 8) {
    fmt::print("hunt REGION X Z MINUTES [FOLDER CLASS LEVEL], for example: hunt 2001 50 50 10\n");
    return 2;
  }
  SeedRandom(1);
  Hunt hunt;
  if (count == 5) {
    hunt.LoadVeteran();
  } else if (!hunt.Load(words[5], std::atoi(words[6]), std::atoi(words[7]))) {
    fmt::print("there is no such hero\n");
    return 1;
  }
  hunt.Play(std::atoi(words[1]),
            {static_cast<float>(std::atof(words[2])), static_cast<float>(std::atof(words[3]))},
            std::atoi(words[4]));
  return 0;
}
