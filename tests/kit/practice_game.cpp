/*
 * Ties the practice server to the game's frames. An object that survives scene changes carries two
 * components: one waits for the sockets early in the frame, the other moves the server on late in
 * it. Introduce brings both sides to the same edition and gives the client the server's settings.
 */
#include "kit/practice_game.h"

#include <nlohmann/json.hpp>

#include "core/settings/game_option.h"
#include "engine/base/game_time.h"
#include "engine/host/traffic.h"
#include "practice/lockstep.h"

namespace {

class ServerClock : public Component {
 public:
  static void Describe(Kind<ServerClock>&) {}
  void OnLateFrame() override { update(Time().unscaledDelta); }

  std::function<void(double seconds)> update;
};

// Waits until messages have arrived that a test has sent between two frames. So slow machines give the same
// results.
class Postman : public Component {
 public:
  static void Describe(Kind<Postman>& kind) { kind.Order(-2000); } // runs before the connections are read
  void OnFrame() override { WaitForSockets(); }
};

} // namespace

PracticeGame::PracticeGame(std::filesystem::path patchFolder) : server(std::move(patchFolder)) {
  Introduce();
  SceneObject& clock = NewObject("practice server");
  clock.SurviveSceneChanges();
  clock.Add<Postman>();
  // The callback reaches the server through `this`, so it also serves the one that RestartServer
  // builds in the same place.
  clock.Add<ServerClock>().update = [this](double seconds) { practice::UpdateInStep(server, seconds); };
}

void PracticeGame::RestartServer() {
  std::destroy_at(&server);
  std::construct_at(&server, "practice/patch");
  // The new server needs the edition and the quiet defaults again; flags that a test had set are
  // off afterwards.
  Introduce();
}

void PracticeGame::PlayInKw() {
  GameSetting::GetInstance().servermode = e_Server_Mode::KW;
  if (GameOption::instance) GameOption::instance->servermode = e_Server_Mode::KW;
  server.SetEdition(e_Server_Mode::KW);
}

void PracticeGame::Introduce() {
  server.SetEdition(GameSetting::GetInstance().servermode);
  server.world.greetsNewcomers = server.world.givesQuests = server.realm.veteransHavePlayed = false;
  GameSetting::GetInstance().Read(server.ClientSettings().dump());
}
