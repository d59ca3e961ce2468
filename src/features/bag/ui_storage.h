#pragma once
#include "engine/scene/component.h"

struct Receive_Awarehouse_Item_Info;

// The account's storage.
// Not built yet.
class UI_Storage : public Component {
 public:
  void Init(const Receive_Awarehouse_Item_Info&) {}
};
