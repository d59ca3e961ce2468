// A few heroes without a client stroll around the middle of each region, so that nobody plays in an empty
// world. They know no obstacles: scenes keep that ground free.
#include <random>

#include "core/helpers/scene_type.h"
#include "practice/field/steering.h"
#include "practice/player/starting_kits.h"
#include "practice/world_service.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/map_tables.h"

namespace practice {

namespace {

// Fills each place that isn't a dungeon with bots and moves them around its middle. Stroll runs at
// each update, adds bots until the place has botCount of them, and counts down the wait of each.
// When the wait is over, Step moves that bot one stride towards its goal or, on arrival, picks a
// new goal and a pause. Strollers is kept per place, so places don't share bots or random numbers.
constexpr std::array names{"Alwin", "Brann", "Cora", "Delia", "Edric", "Falk", "Greta", "Hanna"};
constexpr vector2 nearCorner{-12, -5}, farCorner{12, 7}; // from the middle
constexpr double reportInterval = 0.2;
constexpr float shortestPause = 2, longestPause = 9;

struct Bot {
  std::shared_ptr<Player> player;
  vector2 goal;
  double wait = 0; // until its next step
};

struct Strollers {
  float Between(float least, float most) { return std::uniform_real_distribution(least, most)(random); }
  vector2 Spot(const Place& place) {
    const vector2 middle = StartOf(place.region);
    return {middle.x + Between(nearCorner.x, farCorner.x), middle.z + Between(nearCorner.z, farCorner.z)};
  }

  std::vector<Bot> bots;
  std::mt19937 random; // the same strolls at each run
};

void AddBot(WorldService& world, Place& place, Strollers& strollers) {
  const std::size_t number = strollers.bots.size();
  const auto player = std::make_shared<Player>(place.world);
  player->nickname = names[number % names.size()];
  // The ninth bot has number 8 and becomes Alwin8, so names within a place don't repeat.
  if (number >= names.size()) player->nickname += std::to_string(number);
  const auto heroClass = static_cast<std::int32_t>(heroClasses[number % heroClasses.size()]);
  player->heroes.push_back(number % 3 == 2 ? GrownHero(heroClass) : NewHero(heroClass));
  player->Choose(heroClass);
  // Every third bot is a grown hero and wears the last of its titles, so GrownHero must provide at
  // least one.
  player->Leader().wornTitle = number % 3 == 2 ? player->Leader().titles.back() : 0;
  player->placing.position = strollers.Spot(place);
  // The random first wait keeps bots that were added together from setting off at once.
  strollers.bots.push_back({player, strollers.Spot(place), strollers.Between(0, longestPause)});
  world.Enter(place, player);
}

void Step(WorldService& world, Place& place, Strollers& strollers, Bot& bot) {
  const vector2 from = bot.player->placing.position;
  const float distance = Distance(from, bot.goal);
  // At a speed of 5, a stride is 5 * 0.2 = 1, the way covered in one reportInterval.
  const float stride = bot.player->Leader().Class().base_move_speed * static_cast<float>(reportInterval);
  if (distance > stride) {
    const vector2 way = Heading(from, bot.goal);
    bot.wait = reportInterval;
    const bool hasStood = bot.player->placing.stride == Stride::Stops;
    return world.Move(place, *bot.player, Ahead(from, way, stride), way,
                      hasStood ? Stride::Starts : Stride::GoesOn);
  }
  // At most one stride is left, so the bot lands exactly on its goal instead of passing it.
  world.Move(place, *bot.player, bot.goal, {}, Stride::Stops);
  bot.goal = strollers.Spot(place);
  bot.wait = strollers.Between(shortestPause, longestPause);
}

void Stroll(WorldService& world, Place& place, double seconds) {
  if (E_SceneType{place.Scene().sceneType} == E_SceneType::DUNGEON) return;
  Strollers& strollers = place.Of<Strollers>();
  while (std::ssize(strollers.bots) < world.botCount) AddBot(world, place, strollers);
  for (Bot& bot : strollers.bots) {
    bot.wait -= seconds;
    if (bot.wait <= 0) Step(world, place, strollers, bot);
  }
}

const WorldFeature bots([](WorldService& world) { world.OnUpdate(Stroll); });

} // namespace

} // namespace practice
