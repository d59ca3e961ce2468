#include "kit/headless_game.h"

#include <algorithm>

#include "engine/frame.h"
#include "engine/game_time.h"
#include "engine/store.h"
#include "engine/template.h"

namespace {

std::vector<std::unique_ptr<SceneObject>>& Templates() {
  static std::vector<std::unique_ptr<SceneObject>> templates;
  return templates;
}

} // namespace

HeadlessGame::HeadlessGame() {
  Time() = {};
  SeedRandom(1);
  Store() = {};
  SetAssetFolders({ASSETS});
  outer = SetLogSink([this](LogLevel, std::string_view line) { log.emplace_back(line); });
}

HeadlessGame::~HeadlessGame() {
  Lifecycle::EndAll();
  Templates().clear();
  ForgetAssets();
  SetLogSink(outer);
}

void HeadlessGame::Frame(int count, double seconds) {
  for (int i = 0; i < count; ++i) RunFrame(seconds);
}

void HeadlessGame::Wait(double seconds) {
  for (double passed = 0; passed < seconds; passed += 1.0 / 60) Frame();
}

Ref<SceneObject> HeadlessGame::Template(std::string_view xml) {
  Templates().push_back(TemplateReader(xml, "test.template").Finish());
  return *Templates().back();
}

bool HeadlessGame::Logged(std::string_view part) const {
  return std::any_of(log.begin(), log.end(),
                     [part](const std::string& line) { return line.find(part) != std::string::npos; });
}
