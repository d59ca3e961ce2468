#pragma once
#include <functional>
#include <map>
#include <optional>
#include <random>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/math.h"
#include "engine/base/ref.h"

class TouchArea;
enum class eEventDelegate : std::int32_t;

namespace practice {
class PracticeServer;
struct WorldClient;
} // namespace practice

// Plays without understanding, against a server that it makes misbehave. The same seed does the same again.
// All that it does is a line of the log.
class Monkey {
 public:
  using Beginning = std::function<void(Monkey&)>;
  // From the town to a place that chance would seldom reach.
  struct Outing {
    std::string_view scene; // how its name begins
    Beginning begin;
    std::vector<std::string> messages; // on which the way there and back hangs; none: whichever comes
    std::vector<std::string_view> taps{}; // that lead on from there
    std::string_view window{}; // what can be touched there, by a part of its path
  };

  static constexpr std::string_view town = "Level_ComLobby_A";
  static const std::vector<Outing> outings;

  Monkey(practice::PracticeServer& server, std::uint32_t seed);
  ~Monkey();

  // Touches, pushes and types for so many seconds of the game.
  void Romp(double seconds);
  // Does what a lost player would. False when that doesn't get him walking in the town in so many seconds.
  bool GoHome(double patience = 300);
  // All the way. False when it doesn't arrive.
  bool Follow(const Outing& outing);
  // On any outing, perhaps into an ambush, and perhaps only a part of the way.
  void SetOut();

  // What client and server don't agree on, of purse and bag.
  std::string Differences() const;

  struct Target {
    std::string path;
    Vec2 pixel;
    Ref<TouchArea> area;
  };
  // What a finger can reach now. The rows of a list have one path, and are numbered.
  static std::vector<Target> Targets();
  static void TapAt(Vec2 pixel);
  void PressBack();
  static void Pass(double seconds);
  // The stick moves him, and the server knows.
  bool Walks();

  // The same, a path a line.
  static std::string Sight();
  // Where it has been, and what it has seen there but not touched.
  std::string Report() const;

  std::size_t account = 0; // the choice with which it signs in on its way home
  bool makesTrouble = true;

 private:
  std::set<std::string> WaysToTheUntouched() const;
  Target Choose();

  void Tap();
  void TapTwice();
  void TapWithTwoFingers();
  void TapAnywhere();
  void Hold();
  void Drag();
  void PushStick();
  void Type();
  void Idle();
  void LeaveTheApp();
  void MakeTrouble();
  void RunRandomDebugCommand();

  static Outing At(std::string_view window, Beginning begin, std::vector<std::string_view> taps = {});
  static Beginning AfterCommand(std::string_view command);
  static Beginning FromMenu(eEventDelegate entry, std::string_view command = {});
  static bool TapFirstOf(std::initializer_list<std::string_view> paths);
  static bool FollowSigns();
  void LayAmbush(std::string message);
  void WatchTheRun();
  void Begin(const Outing& outing);
  void EnterStory();
  void AttackGuild();
  void LeadGuild();
  void LeadGuildIntoLobby();
  void Warp(std::int32_t region);
  void WarpOutOfField();
  practice::WorldClient* Client() const;

  double Between(double least, double most) { return std::uniform_real_distribution(least, most)(chance); }
  Vec2 AnyDirection();
  const auto& OneOf(const auto& choices) { return choices[chance() % std::size(choices)]; }

  practice::PracticeServer& server;
  std::mt19937 chance; // its own, so that the game's dice don't change its mind
  std::map<std::string, int> timesChosen; // by path
  std::map<std::string, std::string> firstSeenAfter; // the touch on which path
  std::string lastChosen;
  std::set<std::string> scenes; // in which it has touched something
  std::optional<int> storyStage; // of its last visit, counted from 0
  bool isLost = false;
};
