#pragma once
#include "engine/scene/component.h"

struct Receive_FreeBattle_Info;

// The way into a free battle.
// Not built yet.
class UI_Pvp : public Component {
 public:
  void DataSetting(const Receive_FreeBattle_Info&) {}
};
