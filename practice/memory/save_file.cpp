#include "practice/memory/save_file.h"

#include <sqlite3.h>

#include "engine/base/date.h"
#include "engine/base/log.h"

namespace practice {
namespace {

constexpr std::chrono::seconds retryInterval(2);

bool Run(sqlite3* database, const char* statement) {
  return sqlite3_exec(database, statement, nullptr, nullptr, nullptr) == SQLITE_OK;
}

// Each transaction is on the disk before the next one begins. No other server can open the file.
constexpr const char* beginning = R"(
  PRAGMA locking_mode = EXCLUSIVE;
  PRAGMA journal_mode = WAL;
  PRAGMA synchronous = FULL;
  CREATE TABLE IF NOT EXISTS states (owner TEXT, name TEXT, shape TEXT, data BLOB, PRIMARY KEY (owner, name));
  BEGIN IMMEDIATE;
  COMMIT;)";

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
  const std::string dated =
      fmt::format("{}.{}-{}", path.string(), kind, FormatDate(LocalNow(), "yyyyMMdd-HHmmss"));
  std::string aside = dated;
  for (int number = 2; std::filesystem::exists(aside); ++number) aside = fmt::format("{}-{}", dated, number);
  for (const char* part : parts) {
    std::error_code ignored; // some of the files may not exist
    std::filesystem::rename(path.string() + part, aside + part, ignored);
  }
  return aside;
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
    Statement insert(database.get(), "INSERT OR REPLACE INTO states VALUES (?, ?, ?, ?)");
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
