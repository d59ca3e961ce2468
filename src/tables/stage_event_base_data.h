#pragma once
#include <map>
#include <memory>

#include "tables/rows/table_parser.h"

enum class E_StageEventType : std::int32_t;
struct StageEventInfo;
struct TableDataStageEvent;

// All stages of single play. Their records are good until the tables are loaded anew.
class StageEventBaseData {
 public:
  StageEventBaseData() = default;
  explicit StageEventBaseData(const TableParser<TableDataStageEvent>& data);

  void AddStageEventData(const TableDataStageEvent& tableData);
  bool CheckStage(std::int32_t _stageID) const;
  // An empty record, and a warning, for a stage that there isn't.
  const StageEventInfo& GetStageEventData(std::int32_t stageID) const;
  // By the id of its row.
  const StageEventInfo* GetStageEventIndex(std::int32_t index) const;
  std::vector<const StageEventInfo*> GetTypeList(E_StageEventType type) const;
  // A word that it doesn't know means the story.
  static E_StageEventType GetEventType(std::string_view typeStr);

  std::int32_t stageEventMaxCount = 0;

 private:
  std::map<std::int32_t, std::shared_ptr<const StageEventInfo>> dic_stageInfo; // by row
  std::map<std::int32_t, std::int32_t> dic_stageIdToIndex;
};
