#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "engine/base/ordered_map.h"
#include "stage/run/entry_payment.h"

struct Receive_Basic_Info_Endless;
struct Receive_Game_Finish_Endless;
struct TableDataStageResultTrial;

// A floor of the tower.
struct FloorInfo {
  enum State { Locked = -1, Open, Cleared };

  void SetTableData(const TableDataStageResultTrial& row) { table_data = &row; }
  void SetCurrentData(bool cleared) { clear = cleared; }

  bool IsClear() const { return clear; }
  bool IsRepeat() const;
  bool CheckLevel() const;
  bool CheckStep() const; // true if the floors before it are cleared
  State IsEnable() const;

  std::int32_t GetFirstRewardItemID() const;
  std::int32_t GetFirstRewardItemType() const;
  std::string GetFirstRewardItemValue() const;
  // The reward for the next clear.
  std::int32_t GetFixedRewardItemID() const;
  std::int32_t GetFixedRewardItemType() const;
  std::string GetFixedRewardItemValue() const;

  const TableDataStageResultTrial* table_data = nullptr;
  bool clear = false;
};

using SharedFloor = std::shared_ptr<FloorInfo>;

// The tower's floors, as last received from the server. Floors are identified by their stage ids, which are
// consecutive.
class UI_TowerOfOrdealData {
 public:
  using Floors = OrderedMap<std::int32_t, SharedFloor>;

  static void SetData(const Receive_Basic_Info_Endless& reply);
  static void SetData(const Receive_Game_Finish_Endless& reply);
  // Also selects the highest floor that the player may enter.
  static void SetData(std::int32_t reachedId);

  static const Floors& GetFloorInfo() { return dic_floor_info; }
  static SharedFloor GetFloorInfo(std::int32_t stageId);
  static std::int32_t GetEnableLastFloor();

  // The floor that is selected in the lobby.
  static void SetCurrentFloorID(std::int32_t stageId) { current_floor_id = stageId; }
  static SharedFloor GetCurrentFloorInfo() { return GetFloorInfo(current_floor_id); }
  // The floor that is being started or played.
  static void SetStartingFloorInfo(SharedFloor floor) { starting_floor = std::move(floor); }
  static SharedFloor GetStartingFloorInfo() { return starting_floor; }

  // Returns `nullopt` if the floor can't be entered again, or if the tables have no rules for the tower.
  static std::optional<EntryPayment> PaymentFor(const SharedFloor& floor);

 private:
  static inline Floors dic_floor_info;
  static inline std::int32_t current_floor_id = 0, last_cleared_id = 0;
  static inline SharedFloor starting_floor;
};
