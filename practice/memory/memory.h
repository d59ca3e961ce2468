#pragma once
#include <map>

#include "practice/memory/save_file.h"

namespace practice {

class PracticeServer;

// Loads the server's lasting state at its start, and saves it every few seconds. It always saves one moment
// between two updates, so that a trade is saved completely or not at all.
class Memory {
 public:
  static constexpr double interval = 2; // seconds

  // Loads everything except the account with the name `forgotten`, which is deleted in all worlds.
  Memory(std::unique_ptr<SaveFile> file, PracticeServer& server, const std::string& forgotten);
  // Saves the last changes.
  ~Memory() { Save(); }

  void Update(double seconds);
  // Saves all changes, and waits for the disk. Returns false if that takes too long.
  bool SaveNow();

 private:
  // Returns false if the owner's own fields can't be read. The file then stores all his states under another
  // name.
  template <class Owner>
  bool Recall(const std::string& name, SavedStates states, Owner& owner);
  void ForgetOwnerless();
  void Forget(const std::string& account);
  void RecallPlayer(const std::string& name, SaveFile::Owners& owners);
  void Save();
  void WarnPlayers(double seconds);

  std::unique_ptr<SaveFile> file;
  PracticeServer& server;
  double sinceSaved = 0;
  // Seconds until a player is warned again that nothing is saved, by his key. Only has players in the game.
  std::map<std::uint64_t, double> untilWarning;
};

} // namespace practice
