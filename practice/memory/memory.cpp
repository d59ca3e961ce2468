/*
 * Restores accounts, players, heroes and the world from the save file, and later collects their
 * changes for it. The constructor loads everything once; `Update`, `SaveNow` and the destructor
 * then call `Save`. An owner's own fields are encoded by `Write`, and `Save` picks the states that
 * aren't marked as being in the file. It passes them on as one batch, which the file's own thread
 * writes while the server continues.
 */
#include "practice/memory/memory.h"

#include "engine/base/log.h"
#include "practice/player/starting_kits.h"
#include "practice/practice_server.h"
#include "practice/shown_names.h"
#include "protocol/social/chat_notices.h"

namespace practice {
namespace {

// Has no fields of its own: it saves the shared counters for player keys and item ids as a state
// of the world.
struct Numbers {
  static constexpr std::string_view savedAs = "numbers";
  void Layout(StateCodec& io) { io(Player::keys, Bag::ids); }
};

// Names of the owners in the file, which end with an id.
constexpr std::string_view account = "account ", player = "player ", world = "world";

std::string NameOf(const Account& owner) {
  return fmt::format("{}{}", account, owner.id);
}

std::string NameOf(std::uint64_t playerKey) {
  return fmt::format("{}{}", player, playerKey);
}

// Gives names like "hero 3 of 12". They start with neither "player " nor "account ", so the
// constructor's loops pass over them and `RecallPlayer` looks them up. Another format would no
// longer find the heroes in existing files.
std::string NameOf(std::uint64_t playerKey, std::int32_t heroClass) {
  return fmt::format("hero {} of {}", heroClass, playerKey);
}

} // namespace

Memory::Memory(std::unique_ptr<SaveFile> opened, PracticeServer& server, const std::string& forgotten)
    : file(std::move(opened)), server(server) {
  SaveFile::Owners owners = file->TakeOwners();
  // Has to be determined before the next line, where `[]` adds an entry for the world if there is
  // none.
  const bool isNew = owners.empty();
  server.world.Remember(std::move(owners[std::string(world)]), server.world);
  // If the numbers are lost, skip all that may be in use. New players would overwrite old ones otherwise.
  if (Numbers numbers; !server.world.Read(numbers) && !isNew) {
    Player::keys.PassAll();
    Bag::ids.PassAll();
  }
  for (auto& [name, states] : owners) {
    if (name.starts_with(player)) RecallPlayer(name, owners);
  }
  for (auto& [name, states] : owners) {
    if (!name.starts_with(account)) continue;
    const auto known = std::make_shared<Account>();
    if (Recall(name, std::move(states), *known)) server.realm.accounts[known->id] = known;
  }
  ForgetOwnerless();
  server.world.Read(server.realm);
  server.world.HasReturned();
  if (!forgotten.empty()) Forget(forgotten);
}

template <class Owner>
bool Memory::Recall(const std::string& name, SavedStates states, Owner& owner) {
  // `Read` looks in the states that `Remember` sets, so the order matters. An owner without any
  // states fails as well; `SetAside` then finds no rows to rename.
  owner.Remember(std::move(states), server.world);
  if (owner.Read(owner)) return true;
  file->SetAside(name);
  return false;
}

void Memory::RecallPlayer(const std::string& name, SaveFile::Owners& owners) {
  const auto known = std::make_shared<Player>(std::uint16_t{0});
  if (!Recall(name, std::move(owners[name]), *known)) return;
  server.realm.remembered[known->key] = known;
  if (!known->hasClient) return; // only the heroes of players are saved; those of bots were created again
  for (Hero& hero : known->heroes) {
    // Copied first, because a failed `Recall` may leave the hero with partly read fields.
    const std::int32_t heroClass = hero.heroClass;
    const std::string heroName = NameOf(known->key, heroClass);
    // One unreadable hero costs neither the player nor the other heroes: a new one of the same
    // class takes its place.
    if (!Recall(heroName, std::move(owners[heroName]), hero)) hero = NewHero(heroClass);
    FollowTables(hero);
  }
}

// Older files still have the players of deleted accounts. Other players' friends and guilds must not.
void Memory::ForgetOwnerless() {
  std::set<std::uint64_t> owned;
  for (const auto& [id, known] : server.realm.accounts) {
    for (const auto& [worldId, inWorld] : known->players) owned.insert(inWorld->key);
  }
  // Bots have no account either, so `hasClient` must be checked to keep them.
  std::erase_if(server.realm.remembered, [&owned](const auto& entry) {
    return entry.second->hasClient && !owned.contains(entry.first);
  });
}

void Memory::Forget(const std::string& name) {
  const auto found = std::ranges::find_if(
      server.realm.accounts, [&name](const auto& known) { return IsCalled(*known.second, name); });
  if (found == server.realm.accounts.end()) return LogError("There is no account \"{}\" to delete", name);
  server.world.DeletePlayers(*found->second);
  // A row without a state name deletes all rows of its owner. This needs the account's id, so the
  // account is erased afterwards.
  file->Write({{NameOf(*found->second)}});
  server.realm.accounts.erase(found);
  LogInformation("The account \"{}\" is deleted", name);
}

// Notifies players that the disk refuses their progress, while they can still make room. Repeats it each
// minute. The first warning waits until the player has arrived, because a client that still loads drops it.
void Memory::WarnPlayers(double seconds) {
  constexpr double arrival = 10, pause = 60;
  // Forgets the waiting times once the file takes changes again. The next failure starts with the
  // 10 seconds of `arrival`.
  if (!file->IsRefused()) return untilWarning.clear();
  Receive_ChatSystem_GM_Notify warning(Chat_SM_Protocol::SM_CHAT_SYSTEM_GM_NOTIFY_MESSAGE);
  warning.chat_msg =
      server.realm.InItsTongue("Your progress can't be saved. Make room on the disk before you quit.");
  // Built anew at each call from those who are playing. Whoever leaves drops out, and waits 10
  // seconds again after returning.
  std::map<std::uint64_t, double> waiting;
  for (const WorldClient& client : server.world.Playing()) {
    const auto known = untilWarning.find(client.player->key);
    double& left = waiting[client.player->key] =
        known == untilWarning.end() ? arrival : known->second - seconds;
    if (left > 0) continue;
    server.chat.SendTo(*client.player, warning);
    left = pause;
  }
  untilWarning = std::move(waiting);
}

void Memory::Update(double seconds) {
  WarnPlayers(seconds);
  sinceSaved += seconds;
  // While the file is busy, `sinceSaved` keeps growing, so the save follows at the first update
  // after the disk is done. Changes made meanwhile stay in their owners until then.
  if (sinceSaved < interval || file->IsBusy()) return;
  sinceSaved = 0;
  Save();
}

// If this returns false, the rows aren't lost: they stay in the queue, and the file's thread goes
// on trying.
bool Memory::SaveNow() {
  using namespace std::chrono_literals;
  Save();
  const auto latest = std::chrono::steady_clock::now() + 2s;
  // While the disk refuses the file, waiting would only stop the server for everybody.
  while (file->IsBusy() && !file->IsRefused() && std::chrono::steady_clock::now() < latest)
    std::this_thread::sleep_for(1ms);
  return !file->IsBusy();
}

void Memory::Save() {
  std::vector<SaveFile::Row> changes;
  const auto note = [&changes](const std::string& name, FeatureStates& owner) {
    owner.isTouched = false;
    for (auto& [stateName, state] : owner.Saved()) {
      // Marks the state when it is queued, not when it is written. That suffices because the file
      // keeps a refused batch and tries it again.
      if (!std::exchange(state.isInFile, true)) changes.push_back({name, stateName, state});
    }
  };
  const auto notePlayer = [&](Player& known) {
    // A change to a player's fields is missed here unless `isTouched` was set. `Of` sets it, even
    // for callers that only read.
    if (!known.isTouched) return;
    known.NotePlace();
    known.Write(known);
    note(NameOf(known.key), known);
  };
  for (const auto& [id, known] : server.realm.accounts) {
    known->Write(*known);
    note(NameOf(*known), *known);
    for (const auto& [worldId, inWorld] : known->players) {
      notePlayer(*inWorld);
      // Heroes have their own `isTouched`, so one can be saved although its player is unchanged.
      for (Hero& hero : inWorld->heroes) {
        if (!hero.isTouched) continue;
        hero.Write(hero);
        note(NameOf(inWorld->key, hero.heroClass), hero);
      }
    }
  }
  for (const auto* bots : {&server.realm.bots, &server.realm.absent, &server.realm.traders}) {
    for (const auto& person : *bots) notePlayer(*person);
  }
  // Emptying the list queues each deletion once. The rows are written in order, so a deletion also
  // removes what was noted for that player above.
  for (const std::uint64_t key : std::exchange(server.realm.deleted, {})) {
    changes.push_back({NameOf(key)});
    // Covers every class without checking which heroes exist, since deleting no rows isn't an
    // error.
    for (const E_CHARACTER heroClass : heroClasses)
      changes.push_back({NameOf(key, static_cast<std::int32_t>(heroClass))});
  }
  Numbers numbers;
  server.world.Write(numbers);
  server.world.Write(server.realm);
  note(std::string(world), server.world);
  // The file writes a batch in one transaction, so everything noted here has to go into the same
  // call.
  if (!changes.empty()) file->Write(std::move(changes));
}

} // namespace practice
