#pragma once
#include <filesystem>

#include <nlohmann/json_fwd.hpp>

#include "practice/chat_service.h"
#include "practice/memory/memory.h"
#include "practice/sign_in_service.h"
#include "practice/web_service.h"
#include "practice/world_service.h"

namespace practice {

// All servers that the client needs, on free ports of this machine. They act only within Update and know no
// other clock, so that a test can step them together with its game.
class PracticeServer {
 public:
  explicit PracticeServer(std::filesystem::path patchFolder);

  void Update(double seconds);
  // From now on all that lasts is kept in that file, and what it held is known again. Otherwise a server
  // forgets everything when it ends. False when the file can't be used.
  bool RememberIn(const std::filesystem::path& file, const std::string& forgottenAccount = {});
  // Of its clients; GLOBAL unless it is told.
  void SetEdition(e_Server_Mode edition);
  // What a client must know to play here, in the form of its build settings.
  nlohmann::json ClientSettings() const;

  Realm realm;
  ChatService chat{realm};
  WorldService world{realm, chat};
  SignInService signIn{realm, world.Port(), chat.Port()};
  WebService web;
  std::unique_ptr<Memory> memory; // none of a server that forgets

 private:
  std::optional<std::string> CaptchaPicture(const std::string& key) const;
  std::optional<std::string> Misbehave(const std::string& service, WebService::Query query);

  std::filesystem::path patchFolder;
};

} // namespace practice
