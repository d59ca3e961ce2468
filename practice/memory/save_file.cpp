#include "practice/memory/save_file.h"

#include <sqlite3.h>

#include <fstream>

#include "engine/base/date.h"
#include "engine/base/log.h"

namespace practice {
namespace {

constexpr std::chrono::seconds retryInterval(2);

bool Run(sqlite3* database, const char* statement) {
  return sqlite3_exec(database, statement, nullptr, nullptr, nullptr) == SQLITE_OK;
}

const std::string buildOwner = "build"; // owner of a single state, which is named after the last build

// Each transaction is on the disk before the next one begins. No other server can open the file.
constexpr const char* beginning = R"(
  PRAGMA locking_mode = EXCLUSIVE;
  PRAGMA journal_mode = WAL;
  PRAGMA synchronous = FULL;
  CREATE TABLE IF NOT EXISTS states (owner TEXT, name TEXT, shape TEXT, data BLOB, PRIMARY KEY (owner, name));
  BEGIN IMMEDIATE;
  COMMIT;)";

// Returns the path with the kind and the date, and with a number if that file exists.
std::string UnusedName(const std::filesystem::path& path, std::string_view kind) {
  const std::string dated =
      fmt::format("{}.{}-{}", path.string(), kind, FormatDate(LocalNow(), "yyyyMMdd-HHmmss"));
  std::string name = dated;
  for (int number = 2; std::filesystem::exists(name); ++number) name = fmt::format("{}-{}", dated, number);
  return name;
}

// Returns true if no server has opened the copy yet. A server writes changes to a log beside the database,
// and SQLite notes that in the header.
bool IsUnusedCopy(const std::filesystem::path& file) {
  constexpr int formatInHeader = 18;
  constexpr char withoutLog = 1;
  std::ifstream stream(file, std::ios::binary);
  return stream.seekg(formatInHeader).get() == withoutLog;
}

// Keeps the newest copies, and the first one of each day. Each build makes a copy, so all of the newest ones
// can be from today.
void DeleteOldCopies(const std::filesystem::path& path) {
  constexpr std::size_t newest = 50, digitsOfDay = 8;
  const std::string beginning = path.filename().string() + ".copy-";
  std::set<std::filesystem::path> copies; // sorted by date, which is in their names
  std::error_code ignored;
  for (const auto& entry : std::filesystem::directory_iterator(path.parent_path(), ignored)) {
    const std::string name = entry.path().filename();
    const bool isOfCopy = name.find(".copy-", beginning.size()) != name.npos;
    const bool isLog = name.ends_with("-wal") || name.ends_with("-shm");
    if (name.starts_with(beginning) && !isOfCopy && !isLog && IsUnusedCopy(entry)) copies.insert(entry);
  }
  std::string lastDay;
  for (; copies.size() > newest; copies.erase(copies.begin())) {
    const std::string name = copies.begin()->filename(), day = name.substr(beginning.size(), digitsOfDay);
    if (day == std::exchange(lastDay, day)) std::filesystem::remove(*copies.begin(), ignored);
  }
}

} // namespace

class SaveFile::Statement {
 public:
  Statement(sqlite3* database, const char* text) {
    sqlite3_prepare_v2(database, text, -1, &statement, nullptr);
  }
  Statement(const Statement&) = delete;
  ~Statement() { sqlite3_finalize(statement); }

  int Step() { return statement ? sqlite3_step(statement) : SQLITE_ERROR; }
  std::span<const std::uint8_t> Column(int column) {
    const auto* first = static_cast<const std::uint8_t*>(sqlite3_column_blob(statement, column));
    return {first, static_cast<std::size_t>(sqlite3_column_bytes(statement, column))};
  }
  std::string Text(int column) {
    const auto bytes = Column(column);
    return {bytes.begin(), bytes.end()};
  }
  void Bind(int place, const std::string& text) {
    sqlite3_bind_text(statement, place, text.data(), static_cast<int>(text.size()), SQLITE_STATIC);
  }
  void Bind(int place, const std::vector<std::uint8_t>& bytes) {
    // SQLite would store a null pointer as NULL.
    const void* first = bytes.empty() ? static_cast<const void*>("") : bytes.data();
    sqlite3_bind_blob(statement, place, first, static_cast<int>(bytes.size()), SQLITE_STATIC);
  }
  bool Finish() { return Step() == SQLITE_DONE && sqlite3_reset(statement) == SQLITE_OK; }

 private:
  sqlite3_stmt* statement = nullptr;
};

void SaveFile::Close::operator()(sqlite3* database) const {
  sqlite3_close(database);
}

std::filesystem::path SaveFile::SetAside(const std::filesystem::path& path, std::string_view kind) {
  const std::string aside = UnusedName(path, kind);
  for (const char* part : parts) {
    std::error_code ignored; // some of the files may not exist
    std::filesystem::rename(path.string() + part, aside + part, ignored);
  }
  return aside;
}

std::string SaveFile::WhyNoSave(const std::filesystem::path& path) {
  sqlite3* opened = nullptr;
  sqlite3_open_v2(path.c_str(), &opened, SQLITE_OPEN_READWRITE, nullptr);
  const Database database(opened);
  // Closing the database would merge the log into the file, which may be another program's.
  const bool hasLog = std::filesystem::exists(path.string() + "-wal");
  sqlite3_db_config(database.get(), SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, static_cast<int>(hasLog), nullptr);
  // In the normal mode, SQLite creates a file for shared memory, which fails on a full disk.
  Run(database.get(), "PRAGMA locking_mode = EXCLUSIVE");
  if (Statement(database.get(), "SELECT name FROM sqlite_master").Step() == SQLITE_DONE) return empty;
  if (!Run(database.get(), "SELECT owner, name, shape, data FROM states LIMIT 1")) {
    if (sqlite3_errcode(database.get()) == SQLITE_BUSY) return inUse;
    const bool isReadOnly = sqlite3_db_readonly(database.get(), "main") == 1;
    return isReadOnly ? "it is read-only" : sqlite3_errmsg(database.get());
  }
  return ReadAll(database.get()) ? "" : "it is damaged";
}

std::unique_ptr<SaveFile> SaveFile::Open(const std::filesystem::path& path) {
  if (path.empty()) { // the database would only last until the server ends
    LogError("The save file has no name");
    return nullptr;
  }
  std::error_code ignored;
  std::filesystem::create_directories(path.parent_path(), ignored);
  for (const bool isLastTry : {false, true}) {
    sqlite3* opened = nullptr;
    sqlite3_open(path.c_str(), &opened);
    Database database(opened);
    if (Run(database.get(), beginning)) {
      if (auto owners = ReadAll(database.get()))
        return std::unique_ptr<SaveFile>(new SaveFile(std::move(database), std::move(*owners)));
    }
    // These errors aren't the file's fault. After any other error, it counts as damaged.
    constexpr std::array outOfReach{SQLITE_BUSY, SQLITE_LOCKED,   SQLITE_CANTOPEN, SQLITE_PERM,
                                    SQLITE_FULL, SQLITE_READONLY, SQLITE_IOERR,    SQLITE_NOMEM};
    if (isLastTry || std::ranges::count(outOfReach, sqlite3_errcode(database.get())) > 0) {
      const bool isBusy = sqlite3_errcode(database.get()) == SQLITE_BUSY;
      const bool isReadOnly = sqlite3_db_readonly(database.get(), "main") == 1;
      LogError("Can't open the save file {}: {}{}", path.string(),
               isReadOnly ? "it is read-only" : sqlite3_errmsg(database.get()),
               isBusy ? ". Is another practice server running?" : "");
      return nullptr;
    }
    database.reset();
    const auto aside = SetAside(path, "damaged");
    LogError("The save file {} is damaged. It is now {}, and the server starts a new one", path.string(),
             aside.string());
  }
  return nullptr;
}

SaveFile::SaveFile(Database database, Owners owners)
    : database(std::move(database)),
      owners(std::move(owners)),
      writer(std::bind_front(&SaveFile::WriteInTime, this)) {}

SaveFile::~SaveFile() {
  writer.request_stop();
  writer.join();
}

std::optional<SaveFile::Owners> SaveFile::ReadAll(sqlite3* database) {
  Statement check(database, "PRAGMA quick_check(1)");
  if (check.Step() != SQLITE_ROW || check.Text(0) != "ok") return std::nullopt;
  Owners owners;
  Statement rows(database, "SELECT owner, name, shape, data FROM states");
  int step = rows.Step();
  for (; step == SQLITE_ROW; step = rows.Step()) {
    const auto data = rows.Column(3);
    owners[rows.Text(0)][rows.Text(1)] = {rows.Text(2), {data.begin(), data.end()}, true};
  }
  return step == SQLITE_DONE ? std::optional(std::move(owners)) : std::nullopt;
}

// Reverses what NoteBuild does to the table. Does nothing if the file comes from an old build.
void SaveFile::UnlockForOldBuilds(const std::string& path) {
  sqlite3* opened = nullptr;
  sqlite3_open(path.c_str(), &opened);
  const Database copy(opened);
  Run(copy.get(), "ALTER TABLE states DROP COLUMN locks_out_old_builds");
}

std::optional<std::filesystem::path> SaveFile::Copy() {
  const std::filesystem::path path = sqlite3_db_filename(database.get(), "main");
  const std::string copy = UnusedName(path, "copy"), unfinished = path.string() + ".unfinished";
  std::error_code error;
  std::filesystem::remove(unfinished, error); // exists if a server was killed while it copied
  Statement vacuum(database.get(), "VACUUM INTO ?");
  vacuum.Bind(1, unfinished);
  if (vacuum.Finish()) {
    UnlockForOldBuilds(unfinished);
    std::filesystem::rename(unfinished, copy, error);
    if (!error) {
      DeleteOldCopies(path);
      return copy;
    }
  }
  LogError("Can't copy the save file {}: {}", path.string(),
           error ? error.message() : sqlite3_errmsg(database.get()));
  std::filesystem::remove(unfinished, error);
  return std::nullopt;
}

SaveFile::Owners SaveFile::TakeOwners() {
  owners.erase(buildOwner);
  return std::move(owners);
}

std::string SaveFile::LastBuild() const {
  const auto build = owners.find(buildOwner);
  return build == owners.end() ? "" : build->second.begin()->first;
}

void SaveFile::NoteBuild(const std::string& build) {
  // Old builds insert four values, which SQLite refuses if the table has five columns. If it has them
  // already, this statement does nothing.
  Run(database.get(), "ALTER TABLE states ADD COLUMN locks_out_old_builds");
  WriteAll({{buildOwner}, {buildOwner, build}});
}

void SaveFile::SetAside(const std::string& owner) {
  const std::string newName = FormatDate(LocalNow(), "unread yyyy-MM-dd HH:mm:ss ") + owner;
  Statement rename(database.get(), "UPDATE states SET owner = ? WHERE owner = ?");
  rename.Bind(1, newName);
  rename.Bind(2, owner);
  rename.Finish();
}

bool SaveFile::IsBusy() {
  const std::lock_guard lock(mutex);
  return !waiting.empty();
}

void SaveFile::Write(std::vector<Row> changes) {
  const std::lock_guard lock(mutex);
  std::ranges::move(changes, std::back_inserter(waiting));
  hasWork.notify_one();
}

void SaveFile::WriteInTime(std::stop_token stop) {
  std::unique_lock lock(mutex);
  while (hasWork.wait(lock, stop, [this] { return !waiting.empty(); })) {
    const std::vector<Row> changes = waiting;
    lock.unlock();
    const bool isWritten = WriteAll(changes);
    lock.lock();
    if (isWritten) {
      waiting.erase(waiting.begin(), waiting.begin() + std::ssize(changes));
    } else if (stop.stop_requested()) {
      return;
    } else {
      hasWork.wait_for(lock, stop, retryInterval, [] { return false; });
    }
  }
}

bool SaveFile::WriteAll(const std::vector<Row>& changes) {
  bool isWritten = Run(database.get(), "BEGIN IMMEDIATE");
  if (isWritten) {
    Statement insert(database.get(),
                     "INSERT OR REPLACE INTO states (owner, name, shape, data) VALUES (?, ?, ?, ?)");
    Statement remove(database.get(), "DELETE FROM states WHERE owner = ?");
    for (const auto& [owner, name, state] : changes) {
      if (name.empty()) {
        remove.Bind(1, owner);
        isWritten = isWritten && remove.Finish();
        continue;
      }
      insert.Bind(1, owner);
      insert.Bind(2, name);
      insert.Bind(3, state.shape);
      insert.Bind(4, state.bytes);
      isWritten = isWritten && insert.Finish();
    }
  }
  if (isWritten && Run(database.get(), "COMMIT")) {
    if (isRefused.exchange(false)) LogInformation("The save file takes changes again");
    return true;
  }
  if (!isRefused.exchange(true))
    LogError("Can't write the save file, the server will try again: {}", sqlite3_errmsg(database.get()));
  Run(database.get(), "ROLLBACK");
  return false;
}

} // namespace practice
