// Improves the heroes that `road` has saved, in two ways. The first ones do what the game advises: they wear
// the best, place all points, feed spare pieces, and strengthen all that they wear as far as it is safe. The
// second ones spend everything, also on gems, options and the horse. `fight_curve advised` lets them fight.
// Built on request, with optimisation:
//   cmake -S . -B build/run -DBUILD_TESTING=ON && ninja -C build/run road advised fight_curve
//   for class in 0 1 2 3; do build/run/tests/road $class 1 8 /tmp/heroes; done
//   build/run/tests/advised /tmp/heroes /tmp/advised /tmp/spent
//   build/run/tests/fight_curve advised /tmp/advised auto hand normal hard very-hard hell
//   build/run/tests/fight_curve advised /tmp/spent fights 5 auto story
#include "curve/keeper.h"
#include "curve/saved_heroes.h"

namespace curve {
namespace {

class Advised : public Keeper {
 public:
  void TestBody() override {}

  // Prints how much stronger the heroes of the file have become.
  void Improve(const std::filesystem::path& from, const std::filesystem::path& to, bool spendsEverything) {
    const std::string name = from.filename().string();
    EnterTownAsVeteran(name.front() - '0');
    InTime([] { return bool(TownGame::Hero()); });
    player = Client().player;
    if (!LoadHeroes(from, *player, server.world)) return fmt::print("{} can't be read\n", name);
    // The client reads the heroes when it enters a place.
    TravelTo(shore, {100, 100});
    practice::SendRegionWarp(server.world, Me(), townRegion, practice::StartOf(townRegion));
    InTime([] { return bool(TownGame::Hero()); });
    Pass(1);

    fmt::print("{}: {}", name, Power());
    WearTheBest();
    PlacePoints();
    for (const auto& piece : Self().bag.Worn()) {
      if (const ItemKind kind{piece.equipType}; !IsCostume(kind)) Feed(kind, highestLevel);
    }
    spendsEverything ? SpendEverything() : Strengthen();
    fmt::print(" -> {}\n", Power());
    SaveHeroes(to, *player);
  }

 private:
  static constexpr int highestLevel = 99;

  std::string Power() {
    const practice::HeroStats stats(Self());
    return fmt::format("level {}, power {}, attack {:.0f}, health {:.0f}, gold {}", Self().Level(),
                       stats.BattlePower(), (stats.MinDamage() + stats.MaxDamage()) / 2, stats.MaxHp(),
                       Self().purse.Amount(WealthType::Gold));
  }
};

} // namespace
} // namespace curve

int main(int count, char** words) {
  curve::Begin(count, words);
  if (count != 4) {
    fmt::print("advised FROM TO SPENT, for example: advised /tmp/heroes /tmp/advised /tmp/spent\n");
    return 2;
  }
  std::set<std::filesystem::path> files;
  for (const auto& entry : std::filesystem::directory_iterator(words[1])) files.insert(entry.path());
  for (const auto& file : files) {
    for (const bool spendsEverything : {false, true})
      curve::Advised().Improve(file, std::filesystem::path(words[spendsEverything ? 3 : 2]) / file.filename(),
                               spendsEverything);
  }
  return 0;
}
