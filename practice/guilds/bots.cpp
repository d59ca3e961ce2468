// Bots in guilds: those that a world has from the start, and bots that join the guilds of players.
#include "practice/guilds/guilds.h"
#include "practice/player/starting_kits.h"
#include "practice/world/bots/companions.h"
#include "practice/world/bots/online_status.h"
#include "practice/world/debug_commands.h"

namespace practice {

namespace {

struct FirstGuild {
  const char* name;
  int level; // level of the leader; each further member is a little lower
  std::size_t members;
};

// The names are no longer than those of players' guilds.
constexpr FirstGuild firstGuilds[] = {
    {"Embers", 50, 12},  {"Reeds", 48, 11},   {"Blossoms", 45, 10}, {"Owls", 42, 6},     {"Foxes", 40, 5},
    {"Larks", 38, 4},    {"Badgers", 36, 4},  {"Ravens", 35, 4},    {"Otters", 34, 4},   {"Thistles", 33, 3},
    {"Harbour", 32, 3},  {"Lanterns", 31, 3}, {"Millers", 30, 3},   {"Pilgrims", 28, 3}, {"Sparrows", 26, 3},
    {"Tanners", 24, 2},  {"Wardens", 22, 2},  {"Anvils", 20, 2},    {"Beacons", 18, 2},  {"Cinders", 16, 2},
    {"Drifters", 14, 2}, {"Foragers", 12, 1}, {"Herons", 10, 1},    {"Ironwood", 8, 1}};
constexpr std::array joinTypes{"M", "A", "M", "B", "A"};
constexpr std::array beginnings{"Al",  "Ber", "Cal", "Dor", "El",  "Fen", "Gil",
                                "Hal", "Is",  "Jo",  "Kor", "Lin", "Mel", "Nor"};
constexpr std::array endings{"a", "an", "bert", "da", "en", "ia", "mund", "ric", "wen", "win"};

constexpr double secondsToFirst = 5, secondsToNext = 15;
constexpr std::size_t enoughForWar = 8;
constexpr std::size_t refusalsToStay = 3; // refusals after which no bot seeks the guild until the next day
constexpr std::uint64_t secondsPerHour = 3600, secondsPerDay = 24 * secondsPerHour;

struct Folk {
  std::vector<Hero> patterns; // one hero of each class, to be copied
  std::size_t count = 0;
};

std::string NewName(const Realm& realm, std::uint16_t world, std::size_t& count) {
  for (;;) {
    const std::size_t number = count++, round = number / (beginnings.size() * endings.size());
    // Use each pair of a beginning and an ending once. In later rounds, a number is added to the name.
    const std::string_view ending = endings[(3 * number + number / beginnings.size()) % endings.size()];
    std::string name = realm.InItsTongue(beginnings[number % beginnings.size()]) + realm.InItsTongue(ending);
    if (round > 0) name += fmt::format(" {}", round + 1);
    if (!realm.IsTaken(world, name)) return name;
  }
}

// Creates a bot that is only a name, until a player takes it along.
std::shared_ptr<Player> NewPerson(WorldService& world, std::uint16_t worldId, int level) {
  Folk& folk = world.Of<Folk>();
  if (folk.patterns.empty()) {
    for (const auto heroClass : heroClasses) folk.patterns.push_back(NewHero(static_cast<int>(heroClass)));
  }
  const auto person = std::make_shared<Player>(worldId);
  person->hasClient = false;
  person->nickname = NewName(world.realm, worldId, folk.count);
  Hero& hero = person->heroes.emplace_back(folk.patterns[folk.count % folk.patterns.size()]);
  hero.totalExp = ExpOfLevel(level);
  person->Choose(hero.heroClass);
  world.realm.absent.push_back(person);
  return person;
}

// The bots that the guild's leaders have refused or expelled today.
struct TurnedAway {
  static constexpr std::string_view savedAs = "turned away";
  void Layout(StateCodec& io) { io(day, bots); }

  std::chrono::local_days day{};
  std::set<std::uint64_t> bots; // keys
};

const std::set<std::uint64_t>& TurnedAwayToday(const WorldService& world, Guild& guild) {
  TurnedAway& away = guild.Of<TurnedAway>();
  if (std::exchange(away.day, world.Today()) != world.Today()) away.bots.clear();
  return away.bots;
}

// Returns the average level of the players in the guild.
int LevelOfPlayers(const Guild& guild) {
  int sum = 0, count = 0;
  for (const GuildMember& member : guild.members) {
    if (!member.player->hasClient) continue;
    sum += member.player->Leader().Level();
    ++count;
  }
  return sum / std::max(count, 1);
}

// Returns a bot of about the players' level that seeks a guild: one that has left or been refused by another
// one, or a new one.
std::shared_ptr<Player> SeekerFor(WorldService& world, Guild& guild) {
  constexpr int mostApart = 5, leastLevel = 5;
  const int near = std::clamp(LevelOfPlayers(guild), leastLevel, Hero::grownLevel);
  const auto& absent = world.realm.absent;
  const auto seeker = std::ranges::find_if(absent, [&](const auto& bot) {
    return bot->world == guild.world && !bot->guild.lock() &&
           std::abs(bot->Leader().Level() - near) <= mostApart &&
           !TurnedAwayToday(world, guild).contains(bot->key) &&
           std::ranges::none_of(GuildsOf(world, guild.world), [&bot](const auto& other) {
             return std::ranges::count(other->applicants, bot) > 0;
           });
  });
  if (seeker != absent.end()) return *seeker;
  const int below = static_cast<int>(guild.members.size()) % mostApart;
  return NewPerson(world, guild.world, std::max(near - below, 1));
}

void Attract(WorldService& world, const std::weak_ptr<Guild>& attracting, double seconds) {
  world.After(seconds, [&world, attracting] {
    const auto guild = attracting.lock();
    if (!guild) return;
    const bool isSmall = guild->members.size() + guild->applicants.size() < enoughForWar;
    const bool isOpen = TurnedAwayToday(world, *guild).size() < refusalsToStay;
    if (isSmall && isOpen && MoodOf(world) == Mood::Agrees) SeekGuild(world, guild);
    Attract(world, attracting, secondsToNext);
  });
}

// State of a guild.
struct Regency {
  static constexpr std::string_view savedAs = "regency";
  void Layout(StateCodec& io) { io(lastDay); }

  std::chrono::local_days lastDay{}; // last day on which a bot was seen to lead; not set if a player leads
};

// Returns true for a guild that bots have founded. Guilds from older files are known by their names.
bool IsFirstGuild(const WorldService& world, const Guild& guild) {
  const Founding::By founder = guild.Of<Founding>().by;
  if (founder != Founding::By::Unsaid) return founder == Founding::By::Bot;
  return std::ranges::any_of(firstGuilds, [&](const FirstGuild& first) {
    return guild.name == first.name || guild.name == world.realm.InItsTongue(first.name);
  });
}

// Returns the member to whom the bot that leads the guild hands over, or null if it stays the leader. A guild
// that bots have founded goes to the player who has given most to it, if he has given more than its leader
// and hasn't given the lead away before.
GuildMember* HeirOf(const WorldService& world, Guild& guild) {
  if (!IsFirstGuild(world, guild)) return &SuccessorIn(guild);
  const auto given = [&world](const GuildMember& member) {
    return std::pair(member.player->hasClient && !member.hasHandedOver, ContributionOf(world, member));
  };
  GuildMember& first = *std::ranges::max_element(guild.members, {}, given);
  return given(first).first && given(first).second > given(guild.Leader()).second ? &first : nullptr;
}

// Each day, a bot that leads a guild may hand over to one of the players. It can also come to lead a guild
// that players have founded, for example to let the leader quit.
void ReturnLead(WorldService& world, WorldClient& client, double) {
  const auto guild = client.player->guild.lock();
  if (!guild) return;
  auto& lastDay = guild->Of<Regency>().lastDay;
  if (guild->Leader().player->hasClient) {
    lastDay = {};
    return;
  }
  const auto before = std::exchange(lastDay, world.Today());
  if (before == lastDay || before == std::chrono::local_days()) return;
  if (GuildMember* heir = HeirOf(world, *guild)) MakeLeader(world, *guild, *heir);
}

void SendSeeker(WorldService& world, WorldClient& client) {
  if (const auto guild = client.player->guild.lock()) SeekGuild(world, guild);
}

const WorldFeature bots([](WorldService& world) {
  world.OnUpdate(ReturnLead);
  world.OnReturn([](WorldService& world) {
    for (const auto& guild : AllGuilds(world)) {
      if (guild->Leader().player->hasClient) AttractBots(world, guild);
    }
  });
});
const DebugCommand seeker("guild-seeker", SendSeeker);

} // namespace

void SeekGuild(WorldService& world, const std::shared_ptr<Guild>& guild) {
  if (guild->joinType == "B") return;
  const auto person = SeekerFor(world, *guild);
  if (guild->joinType == "M") return AddApplicant(world, *guild, person);
  JoinGuild(world, guild, person);
}

void AddFirstGuilds(WorldService& world, std::uint16_t worldId) {
  constexpr std::uint64_t expOfPlace = 600, funds = 50000, daysBetweenMembers = 9;
  constexpr int levelsPerUnitLevel = 10; // levels of the leader for each level of a unit
  std::uint64_t place = std::size(firstGuilds);
  for (const auto& [english, level, members] : firstGuilds) {
    const std::string name = world.realm.InItsTongue(english);
    const auto guild = FoundGuild(world, name, NewPerson(world, worldId, level));
    guild->joinType = joinTypes[place % joinTypes.size()];
    guild->mark = 1 + static_cast<std::uint32_t>(place % 3); // marks that guilds of every level can have
    guild->introduction = fmt::format(fmt::runtime(world.realm.InItsTongue("{} welcome you!")), name);
    guild->notice =
        world.realm.InItsTongue("Give more than our leader, and you will lead the guild the next day.");
    guild->exp = expOfPlace * place--;
    guild->gold = funds;
    guild->seals = funds / 100;
    for (CSPACKET_Guild_War_Unit& unit : guild->units) {
      const auto grown = static_cast<std::uint32_t>(std::max(level / levelsPerUnitLevel, 1));
      if (unit.warUnitLevel > 0) unit.warUnitLevel = grown;
    }
    while (guild->members.size() < members) {
      const int below = 2 * static_cast<int>(guild->members.size());
      JoinGuild(world, guild, NewPerson(world, worldId, std::max(level - below, 1)));
    }
    if (members > 2) guild->members[1].grade = GuildGrade::SubLeader;
    std::uint64_t days = daysBetweenMembers * (members + 1);
    for (GuildMember& member : guild->members) member.joined -= secondsPerDay * (days -= daysBetweenMembers);
  }
}

bool IsOfPlayers(const WorldService& world, const Guild& guild) {
  return guild.Leader().player->hasClient || !IsFirstGuild(world, guild);
}

std::uint64_t LastVisit(WorldService& world, Player& member) {
  constexpr std::array<std::uint64_t, 5> hoursBetween{5, 3, 13, 8, 21};
  constexpr std::uint64_t apart = 7919; // seconds between two members, or all would sign in at midnight
  if (!IsOnline(world, member)) return LastSeen(member);
  const std::uint64_t now = world.SecondsSince1970();
  const auto place = world.PlaceOf(member);
  if (member.hasClient || (place && !std::ranges::empty(world.ClientsIn(*place)))) return now;
  const std::uint64_t rhythm = secondsPerHour * hoursBetween[member.key % hoursBetween.size()];
  return std::max(LastSeen(member), now - (now + apart * member.key) % rhythm);
}

std::uint64_t ContributionOf(const WorldService& world, const GuildMember& member) {
  constexpr std::uint64_t step = 10, mostSteps = 7;
  const Player& player = *member.player;
  if (player.hasClient) {
    const std::uint64_t all = AllContributionsOf(player);
    return all - std::min(all, member.contributedBefore);
  }
  return (world.SecondsSince1970() - member.joined) / secondsPerDay * step * (1 + player.key % mostSteps);
}

void TurnAway(const WorldService& world, Guild& guild, const Player& player) {
  TurnedAwayToday(world, guild); // forgets the bots of earlier days
  if (!player.hasClient) guild.Of<TurnedAway>().bots.insert(player.key);
}

std::uint64_t AllContributionsOf(const Player& player) {
  std::uint64_t sum = 0;
  for (const Hero& hero : player.heroes) sum += hero.purse.Amount(WealthType::guild_Contribution);
  return player.hasClient ? sum : 0;
}

void AttractBots(WorldService& world, const std::shared_ptr<Guild>& guild) {
  Attract(world, guild, secondsToFirst);
}

} // namespace practice
