#pragma once
#include "engine/scene/component.h"

template <class T>
class Kind;

// Sits on a widget that exists once for each language and logo. Their names distinguish them. Only the one
// for this build is shown.
class GameObjectLocalize : public Component {
 public:
  static void Describe(Kind<GameObjectLocalize>&) {}
  void OnCreate() override;
  void OnFrame() override;

 private:
  void SetLogo(bool isKW);

  bool isLogoResetPos = false;
};
