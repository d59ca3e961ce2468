#include "practice/realm.h"

#include <random>

namespace practice {

namespace {

constexpr std::uint64_t firstAccountId = 1001;

CSPACKET_WORLD_INFO WorldInfo(std::uint16_t id, std::string name, std::uint8_t status) {
  return {.nWorldID = id,
          .nRealWorldID = id,
          .wstrWorldName = std::move(name),
          .nWorldStatus = status,
          .nCountry = 1};
}

} // namespace

std::uint64_t NewToken() {
  std::random_device random;
  return std::uniform_int_distribution<std::uint64_t>(1)(random);
}

bool Player::Choose(std::uint32_t heroClass) {
  if (std::ranges::count(heroes, heroClass, &CSPACKET_CHARACTERLIST_CHARINFO::characterType) == 0)
    return false;
  leader = heroClass;
  hasChosen = true;
  return true;
}

Realm::Realm()
    : worlds{{.info = WorldInfo(1, "Birch", 1)},
             {.info = WorldInfo(2, "Cedar", 3), .queue = 3},
             {.info = WorldInfo(3, "Thorn", 1), .type = 1}} {}

std::shared_ptr<Account> Realm::AddAccount(std::uint64_t id, std::string name) {
  return accounts[id] = std::make_shared<Account>(Account{.id = id, .name = std::move(name)});
}

std::shared_ptr<Account> Realm::SignIn(const std::string& name) {
  for (const auto& [id, account] : accounts) {
    if (account->name == name) return account;
  }
  std::uint64_t id = firstAccountId;
  while (accounts.contains(id)) ++id;
  return AddAccount(id, name);
}

std::shared_ptr<Account> Realm::SignIn(std::uint64_t id) {
  const auto found = accounts.find(id);
  return found != accounts.end() ? found->second : AddAccount(id, fmt::format("user {}", id));
}

void Realm::LetIn(Account& account, std::uint16_t world) {
  account.lastWorld = world;
  account.token = NewToken();
  auto& player = account.players[world];
  if (!player) player = std::make_shared<Player>(Player{.world = world});
  player->hasChosen = false;
}

std::shared_ptr<Player> Realm::CheckIn(std::uint64_t accountId, std::uint64_t token) const {
  const auto found = accounts.find(accountId);
  if (found == accounts.end() || token == 0 || found->second->token != token) return nullptr;
  return found->second->players.at(found->second->lastWorld);
}

const World* Realm::FindWorld(std::uint16_t id) const {
  const auto found = std::ranges::find(worlds, id, [](const World& world) { return world.info.nWorldID; });
  return found == worlds.end() ? nullptr : &*found;
}

bool Realm::IsTaken(std::uint16_t world, const std::string& nickname) const {
  return std::ranges::any_of(accounts, [&](const auto& entry) {
    const auto player = entry.second->players.find(world);
    return player != entry.second->players.end() && player->second->nickname == nickname;
  });
}

} // namespace practice
