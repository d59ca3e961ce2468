#pragma once
#include <filesystem>
#include <fstream>

#include "practice/world_service.h"

// The heroes of players who have got to a level, in files: `road` writes them, `advised` improves them, and
// `fight_curve` lets them fight.
namespace curve {

// Heroes of a player whose leader has the class of that card, when he had that level.
inline std::filesystem::path HeroFile(const std::filesystem::path& folder, int card, int level) {
  return folder / fmt::format("{}-{:02}", card, level);
}

inline void SaveHeroes(const std::filesystem::path& file, practice::Player& player) {
  practice::StateCodec io;
  for (practice::Hero& hero : player.heroes) {
    hero.Write(hero);
    io(static_cast<practice::FeatureStates&>(hero));
  }
  const auto bytes = io.TakeBytes();
  std::filesystem::create_directories(file.parent_path());
  std::ofstream(file, std::ios::binary).write(reinterpret_cast<const char*>(bytes.data()), std::ssize(bytes));
}

// Replaces the player's heroes. Returns false if there is no such file.
inline bool LoadHeroes(const std::filesystem::path& file, practice::Player& player,
                       practice::WorldService& world) {
  std::ifstream in(file, std::ios::binary);
  const std::vector<std::uint8_t> bytes{std::istreambuf_iterator<char>(in), {}};
  if (bytes.empty()) return false;
  practice::Bag::ids.PassAll(); // the saved items keep their ids
  practice::StateCodec io(bytes, world);
  for (practice::Hero& hero : player.heroes) {
    practice::Hero saved(0);
    io(static_cast<practice::FeatureStates&>(saved));
    if (!saved.Read(saved)) return false;
    hero = std::move(saved);
  }
  return true;
}

} // namespace curve
