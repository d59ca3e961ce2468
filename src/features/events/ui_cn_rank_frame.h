#pragma once
#include "engine/scene/component.h"

struct Receive_CNRank_List;

// The rankings of the rank event.
// Not built yet.
class UI_CNRank_Frame : public Component {
 public:
  void SetButtonSelect(int /*day*/) {}
  void Init(const Receive_CNRank_List&, int /*day*/) {}
  void SetVisible(bool /*visible*/) {}
};
