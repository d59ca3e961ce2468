#pragma once
#include "engine/scene/component.h"

template <class T>
class Kind;

// Lies on a button that opens something. When a tap brings no window, no line and no other scene, the player
// is told that there is nothing to open yet.
class TapReply : public Component {
 public:
  static void Describe(Kind<TapReply>&) {}
  void OnStart() override;

  static void Await(); // for a tap that has just come
  static void Note(); // whoever shows the player something says so here
};
