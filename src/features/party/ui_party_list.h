#pragma once
#include "engine/scene/object.h"

template <class T>
class Kind;

// The parties that look for members.
// Not built yet.
class UI_PartyList : public Component {
 public:
  static void Describe(Kind<UI_PartyList>&) {}
};
