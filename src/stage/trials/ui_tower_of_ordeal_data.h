#pragma once

struct Receive_Basic_Info_Endless;
struct TableDataStageResultTrial;

// A floor of the tower.
// Not built yet.
struct FloorInfo {
  bool IsRepeat() const { return false; }

  const TableDataStageResultTrial* table_data = nullptr;
};

// The tower, as the server last told.
// Not built yet.
class UI_TowerOfOrdealData {
 public:
  static void SetData(const Receive_Basic_Info_Endless&) {}
  static const FloorInfo* GetStartingFloorInfo() { return nullptr; }
};
