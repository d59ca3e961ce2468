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

// A random player, who touches things without understanding the game, while the server commits faults. With
// the same seed, it does the same again. Everything that it does is written to the log.
class Monkey {
 public:
  using Beginning = std::function<void(Monkey&)>;
  // A way from the town to a place that random touches would seldom reach.
  struct Outing {
    std::string_view scene; // start of the scene's name
    Beginning begin;
    // Messages that the way there and back depends on; if empty, any message can be delayed or lost.
    std::vector<std::string> messages;
    std::vector<std::string_view> taps{}; // further touches on the way
    std::string_view window{}; // part of the path of the window whose widgets can be touched there
  };

  static constexpr std::string_view town = "Level_ComLobby_A";
  static const std::vector<Outing> outings;

  Monkey(practice::PracticeServer& server, std::uint32_t seed);
  ~Monkey();

  // Touches, drags and types for that many seconds of game time.
  void Romp(double seconds);
  // Tries what a lost player would try. Returns false if the hero doesn't walk in the town after that many
  // seconds.
  bool GoHome(double patience = 300);
  // Goes on that outing, all the way. Returns false if it doesn't arrive.
  bool Follow(const Outing& outing);
  // Goes on a random outing. The server may commit a fault on the way, and the monkey may stop halfway.
  void SetOut();

  // Returns the differences between client and server in currencies and items.
  std::string Differences() const;

  struct Target {
    std::string path;
    Vec2 pixel;
    Ref<TouchArea> area;
  };
  // Returns the widgets that a finger can reach now. The rows of a list have the same path, and are numbered.
  static std::vector<Target> Targets();
  static void TapAt(Vec2 pixel);
  void PressBack();
  static void Pass(double seconds);
  // Returns true if the joystick moves the hero and the server knows his new position.
  bool Walks();

  // Returns the paths of the widgets that a finger can reach now, one in each line.
  static std::string Sight();
  // Returns the scenes that it has visited, and the widgets there that it has seen but not touched.
  std::string Report() const;

  std::size_t account = 0; // number of the account with which the monkey signs in on its way home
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
  std::mt19937 chance; // the monkey's own random numbers, which don't depend on those of the game
  std::map<std::string, int> timesChosen; // by path
  // For each path, the path that was touched just before it first appeared.
  std::map<std::string, std::string> firstSeenAfter;
  std::string lastChosen;
  std::set<std::string> scenes; // scenes in which the monkey has touched something
  std::optional<int> storyStage; // stage of the monkey's last visit to the story, counted from 0
  bool isLost = false;
};
