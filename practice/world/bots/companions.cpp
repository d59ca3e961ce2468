/*
 * Moves, dresses and voices the bots. On world updates, the client whose player leads a party's
 * bots passes each of them to `Accompany`, which fetches a distant bot, lets it fight or has it
 * walk to its spot; the bot's `Errand` holds the wait between these actions. Messages from players
 * reach `Answer` through the chat callbacks, and one bot replies after a pause unless the mood is
 * silent. Home, wardrobe, errand and small talk are stored per person through `Of`, and the mood
 * per world.
 */
#include "practice/world/bots/companions.h"

#include "practice/chat_service.h"
#include "practice/field/hero_attacks.h"
#include "practice/field/monsters.h"
#include "practice/field/steering.h"
#include "practice/guilds/guilds.h"
#include "practice/player/starting_kits.h"
#include "practice/shared_tables.h"
#include "practice/world/debug_commands.h"
#include "practice/world/hero/mounts.h"
#include "practice/world/party/party.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/skill_tables.h"

namespace practice {
namespace {

// In seconds. `stepInterval` is both the running time that one step covers and the wait after it,
// so the two uses must stay equal or bots move at the wrong speed.
constexpr double secondsToThink = 1, stepInterval = 0.2, attackInterval = 1.2, secondsToRise = 6;
// `besides` is also the slack that a standing bot allows before it walks again. Beyond `farAway`
// it is transferred instead of walking.
constexpr float besides = 2, farAway = 25, sightRange = 12; // metres

// `Layout` leaves out the pointer, so a home read from saved state has a region, channel and spot,
// but no place until `SetHome` runs again.
struct Home {
  static constexpr std::string_view savedAs = "home";
  void Layout(StateCodec& io) { io(region, channel, spot); }

  // Weak, so that a bot's home doesn't keep a place alive. `GoHome` handles the case that it has
  // gone.
  std::weak_ptr<Place> place;
  std::int32_t region = 0;
  std::uint32_t channel = 0;
  vector2 spot;
};

struct Wardrobe {
  // Set by the first `Dress` or by `BringUp`. Afterwards `Dress` leaves the equipment alone.
  bool isOpened = false;
};

struct Errand {
  // Counted down by the update time in `Accompany`; the bot acts when it reaches 0 or less.
  double wait = 0; // seconds until the next step or hit
  float speed = 0; // the bot's speed that clients have received last
};

// These are format patterns. Those without braces simply ignore the nickname that `Answer` passes.
constexpr std::array<std::string_view, 5> smallTalk{
    "Good day, {}!", "Fine weather for a hunt, isn't it?", "I'm saving up for a horse.",
    "The dungeon on the hill is no place to go alone.", "Good luck out there, {}!"};

struct SmallTalk {
  std::size_t turn = 0; // number of answers that the player has got
};

// Returns a position beside another one, seen along `way`. The bot's id decides whether it is to the left, to
// the right or neither, so that bots don't stand in one another.
vector2 BesideOf(const Player& person, vector2 position, vector2 way, float metres) {
  // The remainders 0, 1 and 2 become -1, 0 and 1. Id 7, for example, has remainder 1 and stays in
  // the middle.
  const float side = static_cast<float>(person.location.objectId % 3) - 1;
  // Swapping the coordinates and negating one turns `way` by a right angle: {0, 1} becomes {1, 0}.
  return Ahead(position, {way.z, -way.x}, side * metres);
}

// The spot is two metres behind the leader and up to two metres aside. With the leader at (10, 10)
// facing {0, 1}, a bot whose id leaves remainder 2 gets (12, 8).
vector2 SpotBeside(const Player& leader, const Player& person) {
  const vector2 facing = leader.location.direction;
  // A standing hero has no direction.
  const vector2 way = facing.x == 0 && facing.z == 0 ? vector2{0, 1} : facing;
  return BesideOf(person, Ahead(leader.location.position, way, -besides), way, besides);
}

// Returns the nearest monster that attacks one of the company, or null if there is none.
std::shared_ptr<ZoneMonster> EnemyOf(const Zone& zone, const Company& company, const Player& person) {
  for (const auto& monster : MonstersIn(zone, {.from = person.location.position, .range = sightRange})) {
    const auto isTarget = [&](const auto& member) { return member->location.objectId == monster->targetId; };
    // A target of 0 means that the monster attacks nobody. The first match wins, so the result is
    // the nearest only because of the order in which `MonstersIn` lists them.
    if (monster->targetId != 0 && std::ranges::any_of(company, isTarget)) return monster;
  }
  return nullptr;
}

// Returns the seconds until the next action, or 0 if there is no enemy, which tells `Accompany` to
// go on with walking.
double ActInField(Zone& zone, const Company& company, const std::shared_ptr<Player>& person) {
  const auto hero = zone.Find<ZoneHero>(person->location.objectId);
  // A positive wait keeps a fallen bot from walking after the leader while it lies there.
  if (!hero || hero->Hp() == 0) return stepInterval;
  const auto enemy = EnemyOf(zone, company, *person);
  return enemy ? Fight(zone, *hero, *enemy) : 0;
}

// Revives a fallen bot a while later. In the free battle, all heroes get up by themselves.
void GetUpLater(Zone& zone, ZoneHero& hero, std::uint32_t) {
  if (hero.player->hasClient || zone.place.region == battleRegion) return;
  // The bot may have changed places or been revived by `BringTo` in the meantime, so place and
  // health are looked up afresh. The captured pointer keeps the player alive until then; the zone
  // and the hero object are not kept.
  zone.world.After(secondsToRise, [&world = zone.world, person = hero.player] {
    const auto place = world.PlaceOf(*person);
    if (place && place->Kind() == PlaceKind::Field && ZoneHero(person).Hp() == 0)
      Rise(Zone(world, *place), person->location.objectId);
  });
}

void LeadBots(WorldService& world, WorldClient& client, double seconds) {
  const auto party = PartyOf(*client.player);
  // Runs for every client, but only the leader's call passes. Otherwise a party with two players
  // would move its bots twice per update.
  if (!party || !client.place || LeaderOfBots(*party) != client.player) return;
  for (const auto& member : party->members) {
    if (!member->hasClient) Accompany(world, client, party->members, member, seconds);
  }
}

// Has one of the bots answer: with a greeting at first, and later with small talk.
void Answer(WorldService& world, const std::shared_ptr<Player>& speaker,
            std::vector<std::shared_ptr<Player>> bots,
            const std::function<void(Player& person, const std::string& text)>& say) {
  // `bots` is a copy, so callers can pass a whole guild or channel, the speaker included, and
  // players are dropped here.
  std::erase_if(bots, [](const auto& person) { return person->hasClient || person->isAway; });
  if (bots.empty()) return;
  // One counter picks both text and bot. With two bots, the third message has turn 2 and gets the
  // third text from the first bot.
  const std::size_t turn = speaker->Of<SmallTalk>().turn++;
  const std::string text = fmt::format(
      fmt::runtime(world.realm.InItsTongue(smallTalk[turn % smallTalk.size()])), speaker->nickname);
  // The flag is ignored, so bots chat in the mood Refuses too; only IsSilent stops them.
  AskPerson(world, [say, text, person = bots[turn % bots.size()]](bool) { say(*person, text); });
}

void AnswerWhisper(WorldService& world, const std::shared_ptr<Player>& speaker,
                   const std::shared_ptr<Player>& person) {
  Answer(world, speaker, {person}, [&world, speaker](const Player& listener, const std::string& text) {
    world.chat.Whisper(listener, *speaker, text);
  });
}

void AnswerChannel(WorldService& world, const std::shared_ptr<Player>& speaker) {
  const auto place = world.PlaceOf(*speaker);
  if (!place) return;
  Answer(world, speaker, place->present, [&world, speaker](const Player& person, const std::string& text) {
    Receive_ChatChannel line(Chat_SM_Protocol::SM_CHAT_CHANNEL);
    line.character_index = person.leader;
    line.user_nickname = person.nickname;
    line.chat_msg = text;
    world.chat.SendToChannelOf(*speaker, line);
  });
}

// Without a guild the list stays empty and `Answer` returns at once.
void AnswerGuild(WorldService& world, const std::shared_ptr<Player>& speaker) {
  std::vector<std::shared_ptr<Player>> members;
  if (const auto guild = speaker->guild.lock())
    for (const auto& member : guild->members) members.push_back(member.player);
  Answer(world, speaker, members,
         [&world](Player& person, const std::string& text) { world.chat.SayToGuild(person, text); });
}

// The mood is a template argument so that each command gets a plain function with the usual
// parameters.
template <Mood mood>
void SetMood(WorldService& world, WorldClient&) {
  MoodOf(world) = mood;
}

const FightFeature falls({.heroDied = GetUpLater});
const WorldFeature companions([](WorldService& world) {
  world.OnUpdate(LeadBots);
  // `std::bind_front` stores copies of its arguments, so the world has to be wrapped in
  // `std::ref`.
  world.chat.onWhisper = std::bind_front(AnswerWhisper, std::ref(world));
  world.chat.onChannelMessage = std::bind_front(AnswerChannel, std::ref(world));
  world.chat.onGuildMessage = std::bind_front(AnswerGuild, std::ref(world));
});
const DebugCommand agreeing("bots-agree", SetMood<Mood::Agrees>);
const DebugCommand refusing("bots-refuse", SetMood<Mood::Refuses>);
const DebugCommand silent("bots-silent", SetMood<Mood::IsSilent>);

} // namespace

// The order of the members decides, so the leader changes when an earlier member with a client
// joins or leaves.
std::shared_ptr<Player> LeaderOfBots(const Party& party) {
  const auto first = std::ranges::find_if(party.members, &Player::hasClient);
  return first == party.members.end() ? nullptr : *first;
}

void Dress(Player& person) {
  Hero& hero = person.Leader();
  // The flag is set even if nothing is changed below, so only the first call can equip the bot.
  const bool isNamed = !std::exchange(person.Of<Wardrobe>().isOpened, true);
  // A weapon above grade 1 shows that the bot already has real equipment, which is kept.
  if (isNamed && equipmentTable.Row(hero.bag.WornOn(ItemKind::WEAPON).itemID).grade == 1) EquipForLevel(hero);
}

void BringUp(Player& person, int level) {
  // Keeps a later `Dress` from replacing the equipment given here.
  person.Of<Wardrobe>().isOpened = true;
  Hero& hero = person.Leader();
  hero = OrdinaryHero(hero.heroClass, level);
  // One title for every eleven levels: level 30 gives index 2, the third title. `at` throws if the
  // table is too short for the level.
  hero.wornTitle = titleTable->GetIDList().at(static_cast<std::size_t>(level) / 11);
}

// The client must be in a place. Fetching and speed changes happen on any update, whereas fighting
// and walking wait for the errand.
void Accompany(WorldService& world, WorldClient& client, const Company& company,
               const std::shared_ptr<Player>& person, double seconds) {
  const Player& leader = *client.player;
  const vector2 spot = SpotBeside(leader, *person);
  if (std::ranges::count(client.place->present, person) == 0 ||
      Distance(spot, person->location.position) > farAway)
    return BringTo(world, *client.place, person, spot);
  auto& [wait, speed] = person->Of<Errand>();
  // The stored speed starts at 0, so the first call sends the bot's speed, and later ones only a
  // change such as mounting.
  if (const float now = RunningSpeed(*person); std::exchange(speed, now) != now)
    SendSpeed(world, *client.place, *person);
  if ((wait -= seconds) > 0) return;
  if (client.place->Kind() == PlaceKind::Field) {
    Zone zone(world, *client.place);
    if ((wait = ActInField(zone, company, person)) > 0) return;
  }
  wait = stepInterval;
  // A standing bot tolerates two metres, so it doesn't twitch after each small move of the leader.
  // A moving one carries on until `Walk` stops it exactly on the spot.
  if (Distance(spot, person->location.position) > besides || person->location.moveKind != MoveKind::Stops)
    Walk(world, *client.place, *person, spot, stepInterval);
}

double Fight(Zone& zone, ZoneHero& hero, const ZoneObject& enemy) {
  const int attack = hero.player->Leader().Class().attackStart_ID;
  const auto& row = HeroAttack::RowOf(hero, attack);
  const vector2 way = Heading(hero.position, enemy.position);
  const HeroAttack blow{zone, hero, row, hero.position, way};
  const bool isArcher = hero.player->leader == static_cast<std::uint32_t>(E_CHARACTER::BOW);
  // Swinging from 80% of the range leaves a margin. With a range of 2.5 metres, the bot approaches
  // until it is within 2.
  const float reach = isArcher ? sightRange : row.range * 0.8f;
  if (Distance(hero.position, enemy.position) > reach) {
    // The sideways offset stays below the reach, here 1.6 of 2 metres, so that a bot arriving at
    // its goal can hit.
    const vector2 goal = BesideOf(*hero.player, enemy.position, way, std::min(besides, reach * 0.8f));
    Walk(zone.world, zone.place, *hero.player, goal, stepInterval);
    return stepInterval;
  }
  // Halts the bot and turns it to the enemy before the blow. The next `Walk` therefore begins with
  // Starts again.
  zone.world.Move(zone.place, *hero.player, hero.position, way, MoveKind::Stops);
  isArcher ? blow.Shoot(enemy.objectId) : blow.Swing(hero.position);
  return attackInterval;
}

bool IsSeasoned(const Player& person) {
  constexpr int level = 30;
  return person.Leader().Level() >= level;
}

Mood& MoodOf(WorldService& world) {
  return world.Of<Mood>();
}

// The mood is read after the pause, so a change during that second still counts.
void AskPerson(WorldService& world, std::function<void(bool agrees)> answer) {
  world.After(secondsToThink, [&world, answer = std::move(answer)] {
    if (MoodOf(world) != Mood::IsSilent) answer(MoodOf(world) == Mood::Agrees);
  });
}

bool Walk(WorldService& world, Place& place, Player& person, vector2 goal, double seconds) {
  const vector2 from = person.location.position;
  const float stride = RunningSpeed(person) * static_cast<float>(seconds);
  // The last step lands on the goal instead of passing it. At 5 metres per second, a step of 0.2
  // seconds covers 1 metre, so a goal 0.6 metres away is reached now.
  if (Distance(from, goal) <= stride) {
    world.Move(place, person, goal, {}, MoveKind::Stops);
    return true;
  }
  const vector2 way = Heading(from, goal);
  const bool hasStood = person.location.moveKind == MoveKind::Stops;
  world.Move(place, person, Ahead(from, way, stride), way, hasStood ? MoveKind::Starts : MoveKind::GoesOn);
  return false;
}

void BringTo(WorldService& world, Place& place, const std::shared_ptr<Player>& person, vector2 spot) {
  Dress(*person);
  // This also applies when the bot is already in that place but too far away: it leaves and enters
  // again at the new spot.
  if (const auto before = world.PlaceOf(*person)) world.Leave(*before, person);
  // A fallen bot gets up on the way, because `GetUpLater` only revives it in a field.
  if (ZoneHero hero(person); hero.Hp() == 0) hero.SetHp(hero.MaxHp());
  // Has to come before `Enter`, so that the bot appears at the spot and not at its old position.
  person->location.position = spot;
  person->location.moveKind = MoveKind::Stops;
  world.Enter(place, person);
}

// The bot must be in a place when this is called.
void SetHome(WorldService& world, Player& person) {
  const auto place = world.PlaceOf(person);
  person.Of<Home>() = {place, place->region, place->channel, person.location.position};
}

// Compares region and channel instead of the pointer, so it also works for a home read from saved
// state.
bool IsAtHome(Player& person, const Place& place) {
  const Home& home = person.Of<Home>();
  return person.world == place.world && home.region == place.region && home.channel == place.channel;
}

std::int32_t HomeRegionOf(Player& person) {
  return person.Of<Home>().region;
}

// If the home place no longer exists, the bot just leaves where it is. A bot already in its home
// place isn't moved to its spot.
void GoHome(WorldService& world, const std::shared_ptr<Player>& person) {
  const Home& home = person->Of<Home>();
  const auto place = home.place.lock();
  const auto where = world.PlaceOf(*person);
  if (place && where != place) BringTo(world, *place, person, home.spot);
  if (!place && where) world.Leave(*where, person);
}

void SayHello(WorldService& world, const std::shared_ptr<Player>& person) {
  static constexpr std::string_view hellos[] = {"Well met! I'm right behind you.", "Thanks for having me!",
                                                "Off we go, then!", "Good, I was getting bored."};
  world.After(secondsToThink, [&world, person] {
    // The id picks the line, so a bot greets with the same words each time: id 6 gives index 2,
    // the third line.
    const auto number = person->location.objectId % std::size(hellos);
    world.chat.SayToParty(*person, world.realm.InItsTongue(hellos[number]));
  });
}

} // namespace practice
