#pragma once
#include <filesystem>

#include <nlohmann/json_fwd.hpp>

#include "practice/chat_service.h"
#include "practice/memory/memory.h"
#include "practice/sign_in_service.h"
#include "practice/web_service.h"
#include "practice/world_service.h"

namespace practice {

// All servers that the client needs, on free ports of this machine. They do everything within Update and have
// no other clock, so that tests can step them together with the game.
class PracticeServer {
 public:
  explicit PracticeServer(std::filesystem::path patchFolder);

  void Update(double seconds);
  // Loads what the file contains, and saves all lasting state there from now on. Without this call, the
  // server forgets everything when it ends. Returns false if the file can't be used. `isPassing`: the
  // server will delete the file, so it makes no copy for other builds.
  bool RememberIn(const std::filesystem::path& file, const std::string& forgottenAccount = {},
                  bool isPassing = false);
  // Sets the edition of the server's clients; GLOBAL by default.
  void SetEdition(e_Server_Mode edition);
  // Returns the addresses and keys that a client needs to play here, in the format of its build settings.
  nlohmann::json ClientSettings() const;

  std::string commit = "unknown commit"; // commit of this build, which save files store
  Realm realm;
  ChatService chat{realm};
  WorldService world{realm, chat};
  SignInService signIn{realm, world.Port(), chat.Port()};
  WebService web;
  std::unique_ptr<Memory> memory; // null if the server saves nothing

 private:
  std::optional<std::string> CaptchaPicture(const std::string& key) const;
  std::optional<std::string> Misbehave(const std::string& service, WebService::Query query);

  std::filesystem::path patchFolder;
};

} // namespace practice
