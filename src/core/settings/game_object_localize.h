#pragma once
#include "engine/scene/component.h"

template <class T>
class Kind;

// Stands on a widget of which there is one for each language and logo, told apart by their names: only the
// one of this build is shown.
class GameObjectLocalize : public Component {
 public:
  static void Describe(Kind<GameObjectLocalize>&) {}
  void OnCreate() override;
  void OnFrame() override;

 private:
  void SetLogo(bool isKW);

  bool isLogoResetPos = false;
};
