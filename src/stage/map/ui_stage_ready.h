#pragma once
#include "engine/scene/component.h"
#include "stage/map/difficulty.h"

struct StageEventInfo;
struct TableDataSingleDungeon;

// The last window before a stage of the story or a sealed memory starts.
// Not built yet.
class UI_StageReady : public Component {
 public:
  static inline Ref<UI_StageReady> instance;
  // The entry rules of the stage last shown; they stay while it is played.
  static inline const TableDataSingleDungeon* table_data = nullptr;

  // Starts the stage, offers a recharge or refuses. True when a start was asked for.
  static bool GameStart(const TableDataSingleDungeon*, const StageEventInfo&, std::int32_t /*stage_id_*/) {
    return false;
  }
  static bool GameStart(std::int32_t /*stage_id_*/, const StageEventInfo&) { return false; }
  static void InitGameStartBtn() {}
  void UpdateSkillIcon() {}
};
