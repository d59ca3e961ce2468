#pragma once
#include <filesystem>
#include <functional>

#include "app/developer/step_list.h"
#include "engine/drawing/bitmap.h"
#include "engine/scene/object.h"

// Plays a list of steps, as if a person used the client. Each step is one line:
//   wait 2                      seconds
//   wait scene Showroom         until the scene is loaded
//   wait Popup_Confirm          until the object is visible; "wait no Popup_Confirm" until it isn't
//   wait text Welcome           until a label shows these words; also "wait no text"
//   wait text IDS_Welcome Mira  the same for a text of the tables, with its values. Use keys, so
//                               that the steps work in every language
//   tap Popup_Confirm/Frame/Yes
//   tap text IDS_Yes            where that text is shown
//   tap unit Wolf               an object of the world
//   tap pixel 640 360           a pixel, counted from the upper left corner
//   drag Shop/List 0 -200       units of the interface, to the right and up
//   hold 1.5 Bag/Slot3          presses the object for 1.5 seconds
//   hold 2 stick 0 1            the stick, to the right and up, each -1 to 1
//   hold 2 key w d
//   type Hello                  types into the input that was tapped last; also takes the key of a text
//   key return                  a letter or digit, or return, escape, backspace, space, f1, pad0, pad.
//   key shift f1                several at once; also control and alt
//   call Town OnClickGoToLobby  calls an operation of an object. Its argument, if any, is a number,
//                               true, false or a text
//   debug friend-request        runs a command of the practice server, see
//                               practice/world/debug_commands.h
//   look                        fails if the interface has visible faults, see look_check.h
//   look Shop                   checks only that window
//   picture shop                saves shop.png
//   expect error no such item   this error has to occur; any other error fails the run at its end
//   patience 120                seconds after which later steps fail if they can't be done; 30 at first
//   include shared/title.steps
//   quit
// Lines that begin with "start" are read by the program that starts the client, see tools/walk.cpp.
class StepPlayer : public Component {
 public:
  // A program that sends further steps after the end of the list. After each step, it gets a line for each
  // error, and then "ok" or "failed: " with the reason. A failed step doesn't end the client.
  struct Partner {
    std::function<std::optional<std::string>()> hear; // returns the next step, or `nullopt` to end the client
    std::function<void(std::string_view)> say;
    // Returns true if a step has arrived; if this isn't set, the game stops until the next step.
    std::function<bool()> hasSpoken{};
  };
  // Returns a partner that uses standard input and output.
  static Partner AtStandardInput(bool gameGoesOn);
  struct Setup {
    std::function<Bitmap()> look; // returns a picture of the screen
    std::filesystem::path pictures{}; // folder for the pictures
    // Returns false if the practice server doesn't know the command.
    std::function<bool(std::string_view)> runDebugCommand{};
    std::optional<Partner> partner{};
  };

  static void Describe(Kind<StepPlayer>& kind);
  // Plays the steps. If one fails, logs an error and ends the client.
  static void Begin(std::vector<Step> steps, Setup setup);
  // Also returns true if the client ended before all steps were played.
  static bool HasFailed();

 private:
  Routine Play(std::vector<Step> steps);
  Routine Obey(Partner partner);
  Routine Do(Step next);
  Routine WaitFor(std::string what);
  Routine Tap(std::string target);
  Routine Drag(std::string pathAndWay);
  Routine Hold(std::string secondsAndTarget);
  Routine Type(std::string text);
  Routine Strike(std::string names);
  Routine Call(std::string pathAndOperation);
  Routine RunDebugCommand(std::string name);
  Routine CheckLooks(std::string window);
  Routine SavePicture(std::string name);
  Routine Expect(std::string error);
  Routine SetPatience(std::string seconds);
  Routine Quit(std::string);

  Routine Press(std::string target, float seconds);
  Routine HoldStick(std::string direction, float seconds);
  Routine HoldKeys(std::string names, float seconds);
  // Waits until `problem` returns an empty text. The step fails if that takes too long.
  Wait Patiently(std::function<std::string()> problem);
  // Reads the numbers. The step fails if the text has more or fewer of them.
  bool Read(std::string_view text, std::span<float> numbers);
  void Fail(std::string_view why);

  Setup setup;
  Step step;
  std::string fault; // why the step has failed; empty: it hasn't
  float patience = 30; // seconds
};
