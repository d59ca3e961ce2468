#pragma once
#include "practice/memory/save_file.h"

namespace practice {

class PracticeServer;

// What lasts of a server. It is found again when the server starts, and saved every few seconds as it is at
// one moment between two updates, so that a trade is saved whole or not at all.
class Memory {
 public:
  static constexpr double interval = 2; // seconds

  // Without the account of that name, in all worlds.
  Memory(std::unique_ptr<SaveFile> file, PracticeServer& server, const std::string& forgotten);
  // With all that has happened until then.
  ~Memory() { Save(); }

  void Update(double seconds);

 private:
  // False when the owner's own fields can't be read: he is then set aside with all that was his.
  template <class Owner>
  bool Recall(const std::string& name, SavedStates states, Owner& owner);
  void Forget(const std::string& account);
  void RecallPlayer(const std::string& name, SaveFile::Owners& owners);
  void Save();

  std::unique_ptr<SaveFile> file;
  PracticeServer& server;
  double sinceSaved = 0;
};

} // namespace practice
