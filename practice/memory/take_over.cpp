#include "practice/memory/take_over.h"

#include <fmt/ranges.h>

#include "engine/base/archive.h"
#include "engine/base/date.h"
#include "engine/base/log.h"
#include "engine/scene/assets.h"
#include "practice/memory/save_file.h"
#include "practice/player/tables.h"
#include "practice/shown_names.h"

namespace practice {
namespace {

// First fields of a saved player. This build can read them even if it can't read later ones.
struct PlayerName {
  void Layout(StateCodec& io) { io(key, world, nickname, leader, optionSwitch, hasClient); }

  std::uint64_t key = 0;
  std::uint16_t world = 0;
  std::string nickname;
  std::uint32_t leader = 0;
  std::int32_t optionSwitch = 0;
  bool hasClient = true;
};

// First fields of a saved account.
struct AccountName {
  void Layout(StateCodec& io) { io(id, name); }

  std::uint64_t id = 0;
  std::string name;
};

// Returns `nullopt` if the owner has no such state, or if this build can't read its first fields.
template <class Fields>
std::optional<Fields> ReadFirst(const SaveFile::Owners& owners, const std::string& owner,
                                std::string_view state, WorldService& world) {
  Fields fields;
  const auto states = owners.find(owner);
  if (states == owners.end()) return std::nullopt;
  const auto saved = states->second.find(state);
  if (saved == states->second.end() || !IsReadable(saved->second.shape, StateCodec::ShapeOf(fields)))
    return std::nullopt;
  StateCodec(saved->second.bytes, world)(fields);
  return fields;
}

// Returns the names of all accounts and players that this build can't read, or whose heroes it can't read.
std::set<std::string> Unreadable(const SaveFile::Owners& owners, WorldService& world) {
  std::set<std::string> names;
  const auto types = SavedTypes();
  for (const auto& [owner, states] : owners) {
    // Owners are called "account ID", "player KEY" and "hero CLASS of KEY". The state with an owner's own
    // fields is called "account", "player" or "hero".
    const auto kind = std::string_view(owner).substr(0, owner.find(' '));
    const std::string key = owner.substr(owner.rfind(' ') + 1);
    const auto own = states.find(kind);
    const auto present = types.find(kind);
    if (own == states.end() || present == types.end() || IsReadable(own->second.shape, present->second))
      continue;
    if (const auto account = ReadFirst<AccountName>(owners, owner, "account", world)) {
      names.insert(ShownName(account->name));
    } else if (const auto player = ReadFirst<PlayerName>(owners, "player " + key, "player", world)) {
      if (player->hasClient) names.insert(player->nickname); // the server creates bots again
    } else {
      names.insert(owner);
    }
  }
  return names;
}

} // namespace

bool CanSaveIn(const std::filesystem::path& path, bool mayBeNew) {
  std::error_code ignored; // a file in an unreadable folder counts as missing
  const std::string reason =
      std::filesystem::exists(path, ignored) ? SaveFile::WhyNoSave(path) : SaveFile::empty;
  if (reason == SaveFile::empty) {
    if (!mayBeNew)
      LogError("There is no save file {}. To begin an empty world there, add --fresh", path.string());
    return mayBeNew;
  }
  if (!reason.empty())
    LogError("{} can't be used as a save file, and stays as it is: {}", path.string(), reason);
  return reason.empty();
}

std::string NameOfBuild(const std::string& commit) {
  std::string tables;
  for (const std::string_view name : TableNames()) {
    if (const auto file = FindAssetFile(TablePath(name))) tables += ReadTextFile(*file).value_or("");
  }
  const auto built = std::chrono::file_clock::to_sys(std::filesystem::last_write_time("/proc/self/exe"));
  const DateTime date(std::chrono::floor<std::chrono::milliseconds>(built.time_since_epoch()));
  return fmt::format("{}, built {}, tables {:08x}", commit, FormatDate(date, "yyyy-MM-dd HH:mm:ss"),
                     Crc32(tables));
}

bool TakeOver(SaveFile& file, const std::string& build, bool isPassing, WorldService& world) {
  const std::string last = file.LastBuild(), shown = last.empty() ? "an older one" : last;
  if (last == build) return true;
  if (const auto names = Unreadable(file.Content(), world); !names.empty()) {
    LogError(
        "This build can't read what another one ({}) has saved of {}. The save file is unchanged. Start the "
        "other build, or add --fresh (PRACTICE=--fresh ./run): that begins an empty world, and keeps this "
        "file",
        shown, fmt::join(names, ", "));
    return false;
  }
  if (!file.Content().empty() && !isPassing) {
    const auto copy = file.Copy();
    if (!copy) return false;
    LogInformation("The save file comes from another build ({}). It is copied to {}", shown, copy->string());
  }
  file.NoteBuild(build);
  return true;
}

} // namespace practice
