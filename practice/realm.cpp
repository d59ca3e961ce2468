/*
 * Keeps the accounts and their players in each world, and finds people by name or key. A client
 * passes through three steps: SignIn finds or creates the account, LetIn prepares its player in
 * one world and issues a token, and CheckIn exchanges the account's id and that token for the
 * player. Searches for people go through PeopleOf, which joins the players of accounts with the
 * bots. The saved file holds only a few values of each player, from which Layout makes the heroes
 * anew.
 */
#include "practice/realm.h"

#include <cctype>
#include <random>

#include "engine/base/text_parts.h"
#include "engine/base/unicode.h"
#include "practice/names.h"
#include "practice/player/starting_kits.h"
#include "practice/shown_names.h"
#include "practice/single/single_play.h"
#include "practice/world/quests/quests.h"
#include "practice/world_service.h"

namespace practice {

namespace {

constexpr std::uint64_t firstAccountId = 1001;
// Stages above this level are still a challenge for the grown hero.
constexpr int clearedLevel = Hero::grownLevel;

// The order matters: WorldInfo sends the position as `nEventTab`, so Recommended goes out as 2.
enum class Badge { None, New, Recommended, Normal, Test, Event };

CSPACKET_WORLD_INFO WorldInfo(std::uint16_t id, std::string name, std::uint8_t status, Badge badge,
                              std::uint16_t category = 1) {
  return {.nWorldID = id,
          .nRealWorldID = id,
          .wstrWorldName = std::move(name),
          .nEventTab = static_cast<std::uint8_t>(badge),
          .nWorldStatus = status,
          .nCountry = category};
}

} // namespace

// The account "2 of channel 7" is shown as "Player 2". Names without that phrase stay as they are.
std::string ShownName(const std::string& accountName) {
  const std::size_t number = accountName.find(" of channel ");
  return number == accountName.npos ? accountName : "Player " + accountName.substr(0, number);
}

bool IsCalled(const Account& account, std::string_view shownName) {
  return account.name == shownName || ShownName(account.name) == shownName;
}

std::uint64_t NewToken() {
  std::random_device random;
  // The range starts at 1 because 0 stands for an account that has no token yet, which CheckIn
  // turns away.
  return std::uniform_int_distribution<std::uint64_t>(1)(random);
}

// Appends without clearing, so `heroes` must be empty before. The heroes get the order of
// `heroClasses`, on which the client's slots depend.
void Player::MakeHeroes(Hero (*make)(std::int32_t)) {
  for (const E_CHARACTER heroClass : heroClasses)
    heroes.push_back(make(static_cast<std::int32_t>(heroClass)));
  leader = heroes.front().heroClass;
}

const Hero& Player::HeroOf(std::uint32_t heroClass) const {
  const auto found = std::ranges::find(heroes, static_cast<std::int32_t>(heroClass), &Hero::heroClass);
  if (found == heroes.end())
    throw std::out_of_range(fmt::format("\"{}\" has no hero of class {}", nickname, heroClass));
  return *found;
}

Hero& Player::HeroOf(std::uint32_t heroClass) {
  Hero& hero = const_cast<Hero&>(std::as_const(*this).HeroOf(heroClass));
  // This marks the hero even if the caller only reads him. Code that mustn't do so has to use a
  // const Player, as Layout does with `std::as_const`.
  hero.isTouched = true;
  return hero;
}

bool Player::Has(std::uint32_t heroClass) const {
  return std::ranges::count(heroes, static_cast<std::int32_t>(heroClass), &Hero::heroClass) > 0;
}

void Player::NotePlace() {
  if (whereabouts) Leader().stoodAt = {whereabouts->region, location.position};
}

bool Player::Choose(std::uint32_t heroClass) {
  if (!Has(heroClass)) return false;
  // Has to come before the changes below: it stores the old scene in the hero who is leaving it.
  NotePlace();
  for (Hero& hero : heroes) hero.isRiding = hero.ridesAgain = false;
  leader = heroClass;
  hasChosen = true;
  whereabouts = warp = std::nullopt;
  location = {};
  return true;
}

// Saves a player. For bots, this is everything that lasts: their heroes are created again with the same
// class, experience and title.
void Player::Layout(StateCodec& io) {
  bool hasHeroes = !heroes.empty();
  std::uint64_t exp = hasHeroes ? std::as_const(*this).Leader().totalExp : 0;
  std::uint32_t title = hasHeroes ? std::as_const(*this).Leader().wornTitle : 0;
  // This call either writes the values or replaces them with the saved ones, so their order is
  // part of the file's format.
  io(key, world, nickname, leader, optionSwitch, hasClient, hasHeroes, exp, title);
  if (!io.Reads() || !hasHeroes) return;
  // The file can be damaged without an error while reading: use a valid class.
  if (std::ranges::count(heroClasses, E_CHARACTER(leader)) == 0)
    leader = static_cast<std::uint32_t>(heroClasses.front());
  const auto heroClass = static_cast<std::int32_t>(leader);
  if (hasClient) {
    // MakeHeroes sets `leader` to the first class, which is why the saved class is put back
    // afterwards.
    MakeHeroes(NewHero);
    leader = heroClass;
    return;
  }
  heroes.push_back(NewHero(heroClass));
  heroes.front().totalExp = exp;
  heroes.front().wornTitle = title;
  Choose(leader);
}

void LayOut(StateCodec& io, std::shared_ptr<Player>& player) {
  std::uint64_t key = player ? player->key : 0;
  io(key);
  if (!io.Reads()) return;
  // `remembered` must be filled before any references are read, or else they all become null.
  const auto& remembered = io.world->realm.remembered;
  const auto found = remembered.find(key);
  player = found == remembered.end() ? nullptr : found->second;
}

Realm::Realm()
    : worlds{{.info = WorldInfo(1, "Birch", 1, Badge::Recommended)},
             {.info = WorldInfo(2, "Cedar", 3, Badge::None), .queue = 3},
             {.info = WorldInfo(3, "Thorn", 1, Badge::New), .type = 1},
             {.info = WorldInfo(4, "Alder", 2, Badge::Event, 2)},
             {.info = WorldInfo(5, "Maple", 1, Badge::Test, 3)}} {}

// Replaces an account that already has this id. Both SignIn functions therefore call it only with
// a free one.
std::shared_ptr<Account> Realm::AddAccount(std::uint64_t id, std::string name) {
  auto& account = accounts[id] = std::make_shared<Account>();
  account->id = id;
  account->name = std::move(name);
  return account;
}

std::shared_ptr<Account> Realm::SignIn(const std::string& name) {
  for (const auto& [id, account] : accounts) {
    if (account->name == name) return account;
  }
  // Accounts that signed in by number may hold some of these ids. If 1001 and 1002 are taken, the
  // new one gets 1003.
  std::uint64_t id = firstAccountId;
  while (accounts.contains(id)) ++id;
  return AddAccount(id, name);
}

std::shared_ptr<Account> Realm::SignIn(std::uint64_t id) {
  const auto found = accounts.find(id);
  return found != accounts.end() ? found->second : AddAccount(id, fmt::format("user {}", id));
}

void Realm::LetIn(Account& account, std::uint16_t world) {
  // CheckIn picks the player by `lastWorld`, so the world and the token have to change together.
  account.lastWorld = world;
  account.token = NewToken();
  auto& player = account.players[world];
  if (!player) player = std::make_shared<Player>(world);
  // Only a player without heroes gets them, so the progress of "Player 2" survives later sign-ins.
  if (player->heroes.empty() && IsCalled(account, "Player 2")) {
    // Accounts of several channels can be shown as "Player 2". If one of them is already called
    // Veteran in this world, the account 1003 gets the name Vet1003.
    player->nickname = IsTaken(world, "Veteran") ? fmt::format("Vet{}", account.id) : "Veteran";
    player->MakeHeroes(GrownHero);
    std::ranges::for_each(player->heroes, FinishPast);
    if (veteransHavePlayed) {
      ClearStages(*player, clearedLevel);
      std::ranges::for_each(player->heroes, SpendPoints);
    }
  }
  player->hasChosen = false;
}

std::shared_ptr<Player> Realm::CheckIn(std::uint64_t accountId, std::uint64_t token) const {
  const auto found = accounts.find(accountId);
  // A token other than 0 comes from LetIn, which has also created the player of `lastWorld`, so
  // `at` finds him.
  if (found == accounts.end() || token == 0 || found->second->token != token) return nullptr;
  return found->second->players.at(found->second->lastWorld);
}

const World* Realm::FindWorld(std::uint16_t id) const {
  const auto found = std::ranges::find(worlds, id, [](const World& world) { return world.info.nWorldID; });
  return found == worlds.end() ? nullptr : &*found;
}

std::shared_ptr<Player> Realm::FindPlayer(std::uint16_t world, std::string_view nickname) const {
  if (Trim(nickname).empty()) return nullptr; // players without heroes have no name yet
  const auto players = PeopleOf(world);
  // In older files, the names of two players can differ by capitals only.
  auto found = std::ranges::find(players, nickname, &Player::nickname);
  if (found == players.end()) {
    found = std::ranges::find_if(
        players, [nickname](const auto& player) { return IsSameName(player->nickname, nickname); });
  }
  return found == players.end() ? nullptr : *found;
}

std::shared_ptr<Player> Realm::FindPlayer(std::uint16_t world, std::uint64_t key) const {
  const auto players = PeopleOf(world);
  const auto found = std::ranges::find(players, key, &Player::key);
  return found == players.end() ? nullptr : *found;
}

std::optional<Refusal> Realm::CheckNickname(const Player& player, const std::string& nickname) const {
  // Blanks and punctuation would break whispers, and make different names look alike.
  const auto isPlain = [](char32_t letter) {
    // "Kim2" passes and "Kim_2" doesn't. The first test also keeps large values away from
    // `std::isalnum`, which is only defined for those of an unsigned char.
    return letter > 0x7F || std::isalnum(static_cast<int>(letter));
  };
  if (!std::ranges::all_of(ToUtf32(nickname), isPlain)) return Refusal::WrongNickname;
  if (const auto fault = CheckName(nickname, Refusal::WrongNickname)) return fault;
  // A player may change the capitals of his own name.
  const auto owner = FindPlayer(player.world, nickname);
  // "Bob" may rename himself "BOB", but not "Bob" again, and nobody else may become "bob".
  const bool isTaken = owner && (owner.get() != &player || owner->nickname == nickname);
  return isTaken ? std::optional(Refusal::NicknameTaken) : std::nullopt;
}

// Absent bots are included so that they can be found and their names count as taken. Those in
// `traders` are not.
std::vector<std::shared_ptr<Player>> Realm::PeopleOf(std::uint16_t world) const {
  auto people = PlayersOf(world);
  std::ranges::copy_if(absent, std::back_inserter(people),
                       [world](const auto& person) { return person->world == world; });
  return people;
}

std::vector<std::shared_ptr<Player>> Realm::PlayersOf(std::uint16_t world) const {
  std::vector<std::shared_ptr<Player>> players;
  // Accounts come first, in the order of their ids, and bots last. If several names fit equally
  // well, FindPlayer takes the earliest. Players without heroes are left out because they have no
  // name yet.
  for (const auto& [id, account] : accounts) {
    const auto player = account->players.find(world);
    if (player != account->players.end() && !player->second->heroes.empty())
      players.push_back(player->second);
  }
  std::ranges::copy_if(bots, std::back_inserter(players),
                       [world](const auto& person) { return person->world == world; });
  return players;
}

} // namespace practice
