#pragma once
#include <condition_variable>
#include <filesystem>
#include <mutex>
#include <thread>

#include "practice/memory/feature_states.h"

struct sqlite3;

namespace practice {

// Keeps states in a database, each by its owner and its name. It waits for the disk on a thread of its own.
class SaveFile {
 public:
  struct Row {
    std::string owner, name;
    SavedState state;
  };
  using Owners = std::map<std::string, SavedStates>;

  static constexpr std::array parts{"", "-wal", "-shm"}; // the ends of its files' names
  // None when it can't be opened, or another server has it. A damaged file is set aside, and a new one begun.
  static std::unique_ptr<SaveFile> Open(const std::filesystem::path& path);
  // Under a name that no other file has, with what it is and the date; returns that name.
  static std::filesystem::path SetAside(const std::filesystem::path& path, std::string_view kind);
  // Until all is written, or the disk has refused it.
  ~SaveFile();

  // What it held when it was opened.
  Owners TakeOwners() { return std::move(owners); }
  // These two are for the start, before anything is written.
  void Remove(const std::string& owner);
  void SetAside(const std::string& owner); // under another name
  // Whether it still writes what it was given last.
  bool IsBusy();
  // All of these or none, whatever happens meanwhile.
  void Write(std::vector<Row> changes);

 private:
  struct Close {
    void operator()(sqlite3* database) const;
  };
  using Database = std::unique_ptr<sqlite3, Close>;
  class Statement;

  SaveFile(Database database, Owners owners);
  static std::optional<Owners> ReadAll(sqlite3* database);
  void WriteInTime(std::stop_token stop);
  bool WriteAll(const std::vector<Row>& changes);

  Database database;
  Owners owners;
  std::mutex mutex;
  std::condition_variable_any hasWork;
  std::vector<Row> waiting; // what is to be written, until it has been
  std::jthread writer;
};

} // namespace practice
