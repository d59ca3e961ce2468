#pragma once
#include <map>
#include <memory>
#include <span>
#include <unordered_map>
#include <vector>

#include "engine/base/ordered_map.h"
#include "features/quest/quest_nodes.h"
#include "tables/rows/kinds/quest_kinds.h"

// All quests of the tables: main quests in their chains and categories, the quests of scrolls, and episodes.
// The tree is built once. Afterwards, only the progress in each `QuestInfo` changes. All windows share that
// object. The functions return null, an empty list, 0 or false if there is no such quest.
class QuestTree {
 public:
  using Node = std::shared_ptr<QuestNodeInfo>;
  using Chain = std::shared_ptr<const QuestChain>;

  Node FindQuest_ID(std::int32_t questID) const; // main quests only
  Node FindScroll_ID(std::int32_t questID) const;
  std::shared_ptr<QuestInfo> FindQuest_EpisodeID(std::int32_t episodeID) const;
  const EpisodeInfo* Find_EpisodeID(std::int32_t episodeActionID) const;
  std::span<const EpisodeInfo> GetEpisodeList(std::int32_t episodeGroupID) const;
  std::span<const std::int32_t> Find_QuestGategory(std::int32_t groupID, std::int32_t subID) const;
  std::int32_t GetFirstQuestID_QuestType(QuestRepeatType questType) const;
  static std::int32_t NextQuestID(std::int32_t questID);
  static bool IsQuest_MMO(std::int32_t questID);
  static bool IsQuest_Scroll(std::int32_t questID);
  static QuestRepeatType GetQuest_RepeatType(std::int32_t questId);

  // Callers may read the following fields, but not change them.
  OrderedMap<std::int32_t, Chain> listQuestInfo; // main quests, by the id of the chain's first quest
  // Ids of main quests, by the group and the subgroup of their category.
  std::map<std::int32_t, std::map<std::int32_t, std::vector<std::int32_t>>> mapCategory;

 protected:
  struct Place {
    Node node;
    Chain chain;
  };
  using Places = std::unordered_map<std::int32_t, Place>;

  // Builds what is still missing, or everything again with `rebuild`. Returns false if there are no tables
  // yet.
  bool BuildTree(bool rebuild);
  void ResetProgress(); // forgets the progress of all quests
  static const Place* PlaceOf(const Places& places, std::int32_t questID);
  const Place* PlaceOf(std::int32_t questID) const; // finds main quests and scrolls' quests

  Places mainQuests, scrollQuests; // by the quest's id

 private:
  void MakeChains();
  void InitScroll();
  void InitEpisode();

  std::vector<Node> listScroll;
  OrderedMap<std::int32_t, std::vector<EpisodeInfo>> listEpisode; // steps, by the episode's group
};
