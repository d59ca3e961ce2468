#pragma once
#include "engine/scene/component.h"

template <class T>
class Kind;

// Keyboard shortcuts for developers. Left Shift and F1 switch them on and off. They only work with developer
// tools.
class GameCheat : public Component {
 public:
  static inline Ref<GameCheat> instance;

  static void Describe(Kind<GameCheat>& kind);
  void OnCreate() override { instance = *this; }
  void OnFrame() override;

  // Functions for buttons in test scenes. This one opens the selection of stages.
  void ReslutReqStageList();
  void TestSellItem();
  void TestFx();
  void TestFx_Success();
  void TestFx_P_Success();
  void TestFx_Fail(bool isGuard);
  void TestFx_P_Fail(bool isGuard);

  bool isUseCheat = false;
};
