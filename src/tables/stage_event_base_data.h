#pragma once
#include <map>
#include <memory>

#include "tables/rows/table_parser.h"

enum class E_StageEventType : std::int32_t;
struct StageEventInfo;
struct TableDataStageEvent;

// All stages of single play. Their records are valid until the tables are loaded again.
class StageEventBaseData {
 public:
  StageEventBaseData() = default;
  explicit StageEventBaseData(const TableParser<TableDataStageEvent>& data);

  void AddStageEventData(const TableDataStageEvent& tableData);
  bool CheckStage(std::int32_t stageID) const;
  // Gives an empty record for an unknown stage, and logs a warning.
  const StageEventInfo& GetStageEventData(std::int32_t stageID) const;
  // Returns the stage by the id of its row.
  const StageEventInfo* GetStageEventIndex(std::int32_t index) const;
  std::vector<const StageEventInfo*> GetTypeList(E_StageEventType type) const;
  // Returns the type STORY for an unknown word.
  static E_StageEventType GetEventType(std::string_view typeStr);

  std::int32_t stageEventMaxCount = 0;

 private:
  std::map<std::int32_t, std::shared_ptr<const StageEventInfo>> stageInfos; // by row
  std::map<std::int32_t, std::int32_t> stageIndexes;
};
