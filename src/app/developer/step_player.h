#pragma once
#include <filesystem>
#include <functional>

#include "app/developer/step_list.h"
#include "engine/drawing/bitmap.h"
#include "engine/scene/object.h"

// Plays a list of steps, a line each, as a person would who sits before the client:
//   wait 2                      seconds
//   wait scene Showroom         until the scene plays
//   wait Popup_Confirm          until the object is shown; "wait no Popup_Confirm" until it no longer is
//   wait text Welcome           until a label shows these words; also "wait no text"
//   wait text IDS_Welcome Mira  the same for a text of the tables, with its values. So a walk goes in any
//                               language: it names by key what isn't a name
//   tap Popup_Confirm/Frame/Yes
//   tap text IDS_Yes            where that text is shown
//   tap unit Wolf               an object of the world
//   tap pixel 640 360           where a picture shows something, from its upper left corner
//   drag Shop/List 0 -200       units of the interface, to the right and up
//   hold 1.5 Bag/Slot3          presses for so many seconds
//   hold 2 stick 0 1            the stick, to the right and up, each -1 to 1
//   hold 2 key w d
//   type Hello                  into the input that was tapped last; or a text of the tables
//   key return                  a letter or digit, or return, escape, backspace, space, f1, pad0, pad.
//   key shift f1                several at once; also control and alt
//   call Town OnClickGoToLobby  an operation of an object, with a number, true, false, a text or nothing
//   debug friend-request        runs that debug command of the practice server
//   (practice/world/debug_commands.h) look                        fails on what looks wrong (look_check.h);
//   "look Shop" only in that window picture shop                saves shop.png expect error no such item any
//   error line that isn't expected fails the run at its end patience 120                seconds that the
//   steps from here on wait before they fail; 30 at first include shared/title.steps quit
// Lines that begin with "start" are for whoever starts the client, see tools/walk.cpp.
class StepPlayer : public Component {
 public:
  // A program that goes on where the list ends, one step after another. To each it is told a line for each
  // error that came with it, and then "ok", or "failed: " and why; a failed one ends nothing.
  struct Partner {
    std::function<std::optional<std::string>()> hear; // the next step; none ends the client
    std::function<void(std::string_view)> say;
    std::function<bool()> hasSpoken{}; // without it the game stands still while the program thinks
  };
  // One behind standard input and output.
  static Partner AtStandardInput(bool gameGoesOn);
  struct Setup {
    std::function<Bitmap()> look; // draws a picture
    std::filesystem::path pictures{}; // their folder
    std::function<bool(std::string_view)> runDebugCommand{}; // returns false if there is no such command
    std::optional<Partner> partner{};
  };

  static void Describe(Kind<StepPlayer>& kind);
  // A step that fails logs an error and ends the client.
  static void Begin(std::vector<Step> steps, Setup setup);
  // Also when the client has ended with steps left that were never begun.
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
  // Until there is no problem left; fails when that takes too long.
  Wait Patiently(std::function<std::string()> problem);
  // Fails unless the text is just so many numbers.
  bool Read(std::string_view text, std::span<float> numbers);
  void Fail(std::string_view why);

  Setup setup;
  Step step;
  std::string fault; // of the step; none while it goes well
  float patience = 30; // seconds
};
