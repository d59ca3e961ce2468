#pragma once
#include <filesystem>

#include <nlohmann/json_fwd.hpp>

#include "practice/chat_service.h"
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
  // What a client must know to play here, in the form of its build settings.
  nlohmann::json ClientSettings() const;

  Realm realm;
  ChatService chat{realm};
  WorldService world{realm, chat};
  SignInService signIn{realm, world.Port(), chat.Port()};
  WebService web;

 private:
  std::optional<std::string> CaptchaPicture(const std::string& key) const;
  std::optional<std::string> Misbehave(const std::string& service, WebService::Query query);

  std::filesystem::path patchFolder;
};

} // namespace practice
