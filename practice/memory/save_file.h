#pragma once
#include <atomic>
#include <condition_variable>
#include <filesystem>
#include <mutex>
#include <thread>

#include "practice/memory/feature_states.h"

struct sqlite3;

namespace practice {

// A database of states, by owner and name. A separate thread waits for the disk.
class SaveFile {
 public:
  // A state that is written. A row without a name deletes all states of its owner.
  struct Row {
    std::string owner, name{};
    SavedState state{};
  };
  using Owners = std::map<std::string, SavedStates>;

  static constexpr std::array parts{"", "-wal", "-shm"}; // suffixes of the database's files
  // Reasons that WhyNoSave can return. A database without tables counts as empty: a server that is killed
  // while it creates the file leaves one.
  static constexpr const char *inUse = "another program is using it", *empty = "it is empty";
  // Returns "" if the file is a readable save, or the reason why it isn't one. Doesn't change the file.
  static std::string WhyNoSave(const std::filesystem::path& path);
  // Returns null if the file can't be opened, or if another server uses it. Renames a damaged file and
  // creates a new one.
  static std::unique_ptr<SaveFile> Open(const std::filesystem::path& path);
  // Renames the file to an unused name with the kind and the date, and returns that name.
  static std::filesystem::path SetAside(const std::filesystem::path& path, std::string_view kind);
  // Blocks until all pending rows are written or the disk fails.
  ~SaveFile();

  // Returns what the file contained when it was opened.
  const Owners& Content() const { return owners; }
  // Moves that content out of this object, without the build's name.
  Owners TakeOwners();
  // Returns the name of the last build that wrote the file, or "" if that build didn't store its name.
  std::string LastBuild() const;

  // Copies the file, also for old builds. Deletes old copies, except the first one of each day. Returns the
  // copy's name, or `nullopt` if the disk refuses it. Call this only at the start, before Write.
  std::optional<std::filesystem::path> Copy();
  // Stores the name of the build that writes from now on. Also keeps older builds from saving heroes in the
  // file, because those don't copy it first. Call this only at the start, before Write.
  void NoteBuild(const std::string& build);
  // Stores the owner's states under another name. Call this only at the start, before Write.
  void SetAside(const std::string& owner);

  // Returns true if the last changes aren't written yet.
  bool IsBusy();
  // Returns true if the disk refused the last changes. The file tries again until it takes them.
  bool IsRefused() const { return isRefused; }
  // Writes either all of these changes or none, even if the program is killed.
  void Write(std::vector<Row> changes);

 private:
  struct Close {
    void operator()(sqlite3* database) const;
  };
  using Database = std::unique_ptr<sqlite3, Close>;
  class Statement;

  SaveFile(Database database, Owners owners);
  static std::optional<Owners> ReadAll(sqlite3* database);
  static void UnlockForOldBuilds(const std::string& path);
  void WriteInTime(std::stop_token stop);
  bool WriteAll(const std::vector<Row>& changes);

  Database database;
  Owners owners;
  std::mutex mutex;
  std::condition_variable_any hasWork;
  std::vector<Row> waiting; // rows that are still to be written
  std::atomic<bool> isRefused = false;
  std::jthread writer;
};

} // namespace practice
