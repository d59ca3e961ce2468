#pragma once
#include "engine/scene/component.h"

template <class T>
class Kind;

// Sits on a button that opens something. If a tap opens no window, shows no message and changes no scene, a
// tooltip tells the player the reason.
class TapReply : public Component {
 public:
  static void Describe(Kind<TapReply>&) {}
  void OnStart() override;

  static void Await(); // call this after a tap
  static void Note(); // call this whenever the player is shown something
};
