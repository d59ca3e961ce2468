#pragma once
#include <filesystem>
#include <functional>

#include "engine/drawing/bitmap.h"
#include "engine/scene/object.h"

// Plays a list of steps, a line each, as a person would who sits before the client:
//   wait 2                      seconds
//   wait scene Showroom         until the scene plays
//   wait Popup_Confirm          until the object is shown; "wait no Popup_Confirm" until it no longer is
//   tap Popup_Confirm/Frame/Yes
//   drag Shop/List 0 -200       units of the interface, to the right and up
//   type Hello                  into the input that was tapped last
//   key return                  a letter or digit, or return, escape, backspace, space, f1, pad0, pad.
//   key shift f1                several at once; also control and alt
//   picture shop.png
//   quit                        without it the client plays on after the last step
// What can't be done within some seconds ends the client with a fault. Empty lines and those behind # are
// skipped.
class StepPlayer : public Component {
 public:
  static void Describe(Kind<StepPlayer>& kind);
  // `look` draws a picture. False when the file can't be read.
  static bool Begin(const std::filesystem::path& file, std::function<Bitmap()> look);
  static bool HasFailed();

  Routine Play(std::string steps);

 private:
  Routine WaitFor(std::string what);
  Routine Tap(std::string path);
  Routine Drag(std::string pathAndWay);
  Routine Type(std::string text);
  Routine Strike(std::string names);
  Routine SavePicture(std::string file);
  Routine Quit(std::string);
  // Until there is no problem left; fails when that takes too long.
  Wait Patiently(std::function<std::string()> problem);
  void Fail(std::string_view why);

  std::function<Bitmap()> look;
  std::string step;
};
