#pragma once
#include <map>
#include <random>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/math.h"

namespace practice {
class PracticeServer;
struct WorldGuest;
} // namespace practice

// Plays without understanding, against a server that it makes misbehave. The same seed does the same again.
// All that it does is a line of the log.
class Monkey {
 public:
  Monkey(practice::PracticeServer& server, std::uint32_t seed);
  ~Monkey();

  // Touches, pushes and types for so many seconds of the game.
  void Romp(double seconds);
  // Does what a lost player would. False when that doesn't get him walking in the town.
  bool GoHome();
  // From the town to a place that chance would seldom reach.
  void SetOut();

  // What a finger can reach now, a path a line.
  static std::string Sight();

 private:
  struct Target {
    std::string path;
    Vec2 pixel;
  };

  static std::vector<Target> Targets();
  static bool TapFirstOf(std::initializer_list<std::string_view> paths);
  static void Pass(double seconds);

  void Tap();
  void TapTwice();
  void TapWithTwoFingers();
  void TapAnywhere();
  void Drag();
  void PushStick();
  void PressBack();
  void Type();
  void Idle();
  void LeaveTheApp();
  void MakeTrouble();
  void LayAmbush();

  Target Choose();
  void EnterSinglePlay();
  void EnterField();
  bool Walks();
  bool FollowSigns();
  practice::WorldGuest* Guest() const;

  double Between(double least, double most) { return std::uniform_real_distribution(least, most)(chance); }
  Vec2 AnyDirection();
  const auto& OneOf(const auto& choices) { return choices[chance() % std::size(choices)]; }

  practice::PracticeServer& server;
  std::mt19937 chance; // its own, so that the game's dice don't change its mind
  std::map<std::string, int> timesChosen; // by path
};
