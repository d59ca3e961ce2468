#pragma once
#include "ui/sequences/ui_sequence.h"

// The strip in which a result screen gathers the items that have appeared.
// Not built yet.
class UI_ResultGetItem : public UI_Sequence {
 public:
  static void Describe(Kind<UI_ResultGetItem>& kind) { kind.Extends<UI_Sequence>(); }

  void StartMoveItem() {}
};
