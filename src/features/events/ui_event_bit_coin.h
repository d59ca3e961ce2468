#pragma once
#include "engine/scene/component.h"

struct Receive_Event_Bit_Info;

// The page of the score event.
// Not built yet.
class UI_EventBitCoin : public Component {
 public:
  void Open(const Receive_Event_Bit_Info&) {}
  void Close() {}
};
