#include "kit/practice_game.h"

#include <nlohmann/json.hpp>

#include "engine/base/game_time.h"
#include "practice/lockstep.h"

namespace {

class ServerClock : public Component {
 public:
  static void Describe(Kind<ServerClock>&) {}
  void OnLateFrame() override { update(Time().unscaledDelta); }

  std::function<void(double seconds)> update;
};

} // namespace

PracticeGame::PracticeGame(std::filesystem::path patchFolder) : server(std::move(patchFolder)) {
  GameSetting::GetInstance().Read(server.ClientSettings().dump());
  SceneObject& clock = NewObject("practice server");
  clock.SurviveSceneChanges();
  clock.Add<ServerClock>().update = [this](double seconds) { practice::UpdateInStep(server, seconds); };
}
