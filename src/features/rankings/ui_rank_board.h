#pragma once
#include "engine/scene/object.h"

// The rankings.
// Not built yet.
class UI_Rank_Board : public Component {
 public:
  static inline Ref<UI_Rank_Board> instance;

  bool IsRankBoard = false; // it shows
};
