// Bots that stroll around the middle of each region, so that nobody plays in an empty world. They don't avoid
// obstacles, because scenes keep that ground free.
#include <random>

#include "practice/castles/castles.h"
#include "practice/field/random_bosses.h"
#include "practice/field/zone.h"
#include "practice/free_battle/free_battle.h"
#include "practice/guilds/guilds.h"
#include "practice/player/starting_kits.h"
#include "practice/raids/battle_of_worlds.h"
#include "practice/shared_tables.h"
#include "practice/world/bots/companions.h"
#include "practice/world/party/party.h"
#include "tables/rows/kinds/scene_type.h"
#include "tables/rows/map_tables.h"

namespace practice {

namespace {

constexpr std::array names{"Alwin", "Brann", "Cora",   "Delia",  "Edric",  "Falk",  "Greta",  "Hanna",
                           "Ivo",   "Jorun", "Kelda",  "Lothar", "Mirren", "Nils",  "Odila",  "Perrin",
                           "Quinn", "Ragna", "Sorrel", "Tamsin", "Ulric",  "Vesna", "Wendel", "Yrsa"};
constexpr std::array endings{"", "mund", "ric", "bert", "win"}; // appended when all names are taken
constexpr vector2 nearCorner{-12, -3}, farCorner{12, 7}; // relative to the middle
constexpr double reportInterval = 0.2;
constexpr std::size_t largeGuilds = 5;
constexpr float shortestPause = 2, longestPause = 9;
constexpr float leastLevel = 5; // lowest level of a bot in a town

struct Bot {
  std::shared_ptr<Player> player;
  vector2 goal;
  double wait = 0; // seconds until the next step
};

struct Strollers {
  float Between(float least, float most) { return std::uniform_real_distribution(least, most)(random); }
  vector2 Spot(const Place& place) {
    const vector2 middle = place.region == battleRegion ? battleGround : StartOf(place.region);
    return {middle.x + Between(nearCorner.x, farCorner.x), middle.z + Between(nearCorner.z, farCorner.z)};
  }

  std::vector<Bot> bots;
  std::mt19937 random; // default seed: the same strolls each time
};

// A bot has the level of its home. In older files, all bots have level 1 or the highest one.
struct Upbringing {
  static constexpr std::string_view savedAs = "upbringing";
  void Layout(StateCodec& io) { io(isDone); }

  bool isDone = false;
};

std::vector<int> LevelsOfOrdinaryMonsters(std::int32_t region) {
  std::vector<int> levels;
  for (const auto* spawn : spawnTable->GetDatas()) {
    const auto* monster = monsterTable->GetData(spawn->monsterID);
    if (spawn->regionCode == region && monster && monster->monsterclass == 0)
      levels.push_back(monster->level);
  }
  std::ranges::sort(levels);
  return levels;
}

// Returns the level for one of `count` bots: that of monsters in the region, so that a player who hunts there
// finds partners. In towns and on the Duel Grounds, the bots have all levels.
int LevelIn(std::int32_t region, std::size_t number, int count) {
  const float part = std::min((static_cast<float>(number) + 0.5f) / static_cast<float>(count), 0.99f);
  const auto levels = region == battleRegion ? std::vector<int>() : LevelsOfOrdinaryMonsters(region);
  return levels.empty() ? static_cast<int>(std::lerp(leastLevel, Hero::grownLevel, part))
                        : levels[static_cast<std::size_t>(part * static_cast<float>(levels.size()))];
}

std::string NewName(const Realm& realm, std::uint16_t world) {
  for (std::size_t round = 0;; ++round) {
    const std::string ending =
        round < endings.size() ? realm.InItsTongue(endings[round]) : std::to_string(round);
    for (const std::string_view english : names) {
      const std::string name = realm.InItsTongue(english) + ending;
      if (!realm.IsTaken(world, name)) return name;
    }
  }
}

void Settle(WorldService& world, Place& place, Strollers& strollers, const std::shared_ptr<Player>& person) {
  BringTo(world, place, person, strollers.Spot(place));
  SetHome(world, *person);
  strollers.bots.push_back({person, strollers.Spot(place), strollers.Between(0, longestPause)});
}

void AddBot(WorldService& world, Place& place, Strollers& strollers) {
  const std::size_t number = strollers.bots.size();
  const auto player = std::make_shared<Player>(place.world);
  player->hasClient = false;
  player->nickname = NewName(world.realm, place.world);
  // Count all bots for the class, or each class would always have the same level.
  const auto heroClass = static_cast<std::int32_t>(heroClasses[world.realm.bots.size() % heroClasses.size()]);
  player->heroes.push_back(NewHero(heroClass));
  player->Choose(heroClass);
  BringUp(*player, LevelIn(place.region, number, world.botCount));
  player->Of<Upbringing>().isDone = true;
  const auto& guild = GuildsOf(world, place.world)[number % largeGuilds];
  const bool isFree = !guild->Leader().player->hasClient; // a player who leads decides himself whom to admit
  if (isFree && number % 3 != 0) JoinGuild(world, guild, player);
  world.realm.bots.push_back(player);
  Settle(world, place, strollers, player);
}

// Fills the place with bots. Those whose saved home is here come first.
void Populate(WorldService& world, Place& place, Strollers& strollers) {
  const auto isFull = [&] { return std::ssize(strollers.bots) >= world.botCount; };
  if (isFull()) return;
  for (const auto& person : world.realm.bots) {
    if (isFull() || !IsAtHome(*person, place) || PartyOf(*person) || world.PlaceOf(*person)) continue;
    Settle(world, place, strollers, person);
  }
  while (!isFull()) AddBot(world, place, strollers);
}

// In the lobby of a guild, only its own members stroll, as long as they aren't elsewhere.
void GatherMembers(WorldService& world, Place& place, Strollers& strollers, const Guild& guild) {
  std::erase_if(strollers.bots, [&](const Bot& bot) {
    const bool isHere = bot.player->guild.lock().get() == &guild;
    if (!isHere) world.Leave(place, bot.player);
    return !isHere;
  });
  for (const GuildMember& member : guild.members) {
    const auto& player = member.player;
    if (std::ssize(strollers.bots) >= world.botCount) return;
    if (player->hasClient || player->isAway || PartyOf(*player) || world.PlaceOf(*player)) continue;
    Settle(world, place, strollers, player);
  }
}

void Step(WorldService& world, Place& place, Strollers& strollers, Bot& bot) {
  bot.wait = reportInterval;
  if (ZoneHero(bot.player).Hp() == 0) return;
  if (place.region == battleRegion && (bot.wait = Brawl(world, place, *bot.player)) > 0) return;
  if ((bot.wait = HelpAgainstKing(world, place, *bot.player)) > 0) return;
  if ((bot.wait = HelpAgainstVisitor(world, place, *bot.player)) > 0) {
    bot.goal = StartOf(place.region); // afterwards, he returns by the road
    return;
  }
  if ((bot.wait = FightForCastle(world, place, *bot.player)) > 0) return;
  bot.wait = reportInterval;
  if (!Walk(world, place, *bot.player, bot.goal, reportInterval)) return;
  bot.goal = strollers.Spot(place);
  bot.wait = strollers.Between(shortestPause, longestPause);
}

void Stroll(WorldService& world, Place& place, double seconds) {
  const E_SceneType scene{place.Scene().sceneType};
  if (scene == E_SceneType::DUNGEON || scene == E_SceneType::GUILD_RAID) return;
  Strollers& strollers = place.Of<Strollers>();
  const bool isLobby = place.region == guildLobbyRegion;
  if (const auto guild = isLobby ? FindGuild(world, place.world, place.channel) : nullptr)
    GatherMembers(world, place, strollers, *guild);
  else
    Populate(world, place, strollers);
  for (Bot& bot : strollers.bots) {
    // companions.cpp moves bots in a party or a raid
    if (PartyOf(*bot.player) || bot.player->isAway || !place.Find(bot.player->location.objectId)) continue;
    bot.wait -= seconds;
    if (bot.wait <= 0) Step(world, place, strollers, bot);
  }
}

// Gives all bots the level and the equipment of their homes, because players find them in parties, guilds and
// rankings before they visit these places.
void BringUpAll(WorldService& world) {
  const int count = std::max(world.botCount, 1);
  std::map<std::int32_t, std::size_t> countByRegion;
  for (const auto& person : world.realm.bots) {
    const std::int32_t region = HomeRegionOf(*person);
    const std::size_t number = countByRegion[region]++ % static_cast<std::size_t>(count);
    if (!std::exchange(person->Of<Upbringing>().isDone, true))
      BringUp(*person, LevelIn(region, number, count));
    else
      Dress(*person);
  }
}

const WorldFeature bots([](WorldService& world) {
  world.OnUpdate(Stroll);
  world.OnReturn(BringUpAll);
});

} // namespace

} // namespace practice
