/*
 * Turns the quest tables into shared nodes and the maps that find them. `BuildTree` makes the
 * chains of main quests first, then the quests of scrolls, then the episodes, which search the
 * chains for the quest of each step. The member lookups read only these maps, while the static
 * functions read the tables directly and need no tree.
 */
#include "features/quest/quest_tree.h"

#include "core/helpers/log_mgr.h"
#include "core/settings/edition.h"
#include "tables/rows/kinds/quest_ids.h"
#include "tables/rows/kinds/quest_kinds.h"
#include "tables/table_manager.h"

namespace {

void Warn(std::string_view line) {
  LogMgr::LogWarning(LogEnum::Default, line);
}

// Such a quest is only left out of `mapCategory`. It stays in its chain and in `mainQuests`, so
// the quests after it are still reached.
bool IsMissingHere(std::int32_t quest) {
  return IsKwEdition() && std::ranges::count(eQuestIdTutorial::missingInKw, quest) > 0;
}

// Returns false if the step isn't the next one of its episode.
bool Add_Episode(std::vector<EpisodeInfo>& steps, const EpisodeInfo& step) {
  // The first step of a group is taken whatever its number is. After that, `current_step` must
  // equal the count of stored steps: with two stored, only a step numbered 2 is added.
  if (!steps.empty() && std::ssize(steps) != step._tableEpisode->current_step) return false;
  steps.push_back(step);
  return true;
}

} // namespace

bool QuestTree::BuildTree(bool rebuild) {
  if (!TableManager::instance || TableManager::instance->tableDataQuestMMO.GetIDList().empty()) return false;
  // Empties all containers, so the three checks below build each part anew. Nodes that callers
  // still hold stay alive, but no longer belong to the tree.
  if (rebuild) *this = {};
  if (listQuestInfo.empty()) MakeChains();
  if (listScroll.empty()) InitScroll();
  if (listEpisode.empty()) InitEpisode();
  return true;
}

void QuestTree::ResetProgress() {
  for (const auto& [id, place] : mainQuests) place.node->_qinfo->ResetData();
  // Goes through the list instead of `scrollQuests`, because that map keeps only the first node if
  // two rows share a `questID`.
  for (const Node& node : listScroll) node->_qinfo->ResetData();
}

void QuestTree::MakeChains() {
  LogMgr::Log(LogEnum::Default, "Builds the chains of quests");
  const auto& table = TableManager::instance->tableDataQuestMMO;
  for (const std::int32_t first : table.GetIDList()) {
    // A quest with a prerequisite never starts a chain. It has to be reached through
    // `next_quest_id`.
    if (table.GetData(first)->questid_prequest != 0) continue;
    const auto chain = std::make_shared<QuestChain>();
    // Stop at a quest that is in a chain already, or a cycle in the table would never end.
    for (std::int32_t id = first; id > 0 && !mainQuests.contains(id); id = NextQuestID(id)) {
      const TableDataQuestMMO* row = table.GetData(id);
      if (!row) break;
      const auto node = std::make_shared<QuestNodeInfo>(id, row->episode_refID, *row);
      node->PreQuestID = row->questid_prequest;
      node->NextQuestID = row->next_quest_id;
      chain->push_back(node);
      // All quests of a chain share one list, so an entry made early also sees the nodes added
      // later. If 10 leads to 11 and 11 leads to 0, both ids get the chain {10, 11}, which is
      // stored under 10.
      mainQuests[id] = {node, chain};
      if (!IsMissingHere(id)) mapCategory[row->category_GroupID][row->category_Group_SubID].push_back(id);
    }
    // The chain is empty if an earlier one has already run through `first`. Storing none of these
    // keeps `front()` valid in `GetFirstQuestID_QuestType`.
    if (!chain->empty()) listQuestInfo[first] = chain;
  }
  if (mainQuests.size() != table.GetIDList().size()) Warn("Some quests of the table belong to no chain");
}

void QuestTree::InitScroll() {
  LogMgr::Log(LogEnum::Default, "Builds the quests of scrolls");
  for (const TableDataQuestScroll* row : TableManager::instance->tableDataQuestScroll.GetDatas()) {
    const auto node = listScroll.emplace_back(std::make_shared<QuestNodeInfo>(row->questID, 0, *row));
    // The node gets a chain of its own, so a `Place` has a chain for both kinds of quests.
    scrollQuests.try_emplace(row->questID, node, std::make_shared<QuestChain>(QuestChain{node}));
  }
}

void QuestTree::InitEpisode() {
  const auto rows = TableManager::instance->tableDataQuestEpisode.GetDatas();
  if (rows.empty() || listQuestInfo.empty()) return Warn("There are no episodes");
  LogMgr::Log(LogEnum::Default, "Builds the list of episodes");
  for (const TableDataQuestEpisode* row : rows) {
    EpisodeInfo step{._tableEpisode = row};
    if (const auto quest = FindQuest_EpisodeID(row->reference_id)) {
      // A step without a quest is added too, or the numbers of the steps after it wouldn't fit.
      step.QuestRefID = quest->QuestID;
      step.hudType = eQuestHudType{quest->QuestMMO->hudType};
    }
    // The group is checked first, so an invalid one gets no entry in `listEpisode`. The first row
    // that fails ends the loop, and the steps added before it stay.
    if (row->episode_groupid < 1 || !Add_Episode(listEpisode[row->episode_groupid], step))
      return LogMgr::LogWarning(LogEnum::Default, "Episode {} can't be added to the list", row->reference_id);
  }
}

// The pointer leads into the map. It survives the adding of other quests, but not a rebuild.
const QuestTree::Place* QuestTree::PlaceOf(const Places& places, std::int32_t questID) {
  const auto found = places.find(questID);
  return found == places.end() ? nullptr : &found->second;
}

const QuestTree::Place* QuestTree::PlaceOf(std::int32_t questID) const {
  // If both tables have the id, the main quest wins.
  const Place* main = PlaceOf(mainQuests, questID);
  return main ? main : PlaceOf(scrollQuests, questID);
}

QuestTree::Node QuestTree::FindQuest_ID(std::int32_t questID) const {
  const Place* place = PlaceOf(mainQuests, questID);
  return place ? place->node : nullptr;
}

QuestTree::Node QuestTree::FindScroll_ID(std::int32_t questID) const {
  const Place* place = PlaceOf(scrollQuests, questID);
  return place ? place->node : nullptr;
}

std::shared_ptr<QuestInfo> QuestTree::FindQuest_EpisodeID(std::int32_t episodeID) const {
  for (const auto& [first, chain] : listQuestInfo) {
    const auto node = std::ranges::find(*chain, episodeID, &QuestNodeInfo::EpisodeActionID);
    if (node != chain->end()) return (*node)->_qinfo;
  }
  return nullptr;
}

const EpisodeInfo* QuestTree::Find_EpisodeID(std::int32_t episodeActionID) const {
  for (const auto& [group, steps] : listEpisode) {
    for (const EpisodeInfo& step : steps) {
      if (step._tableEpisode->reference_id == episodeActionID) return &step;
    }
  }
  return nullptr;
}

// The span views the stored steps without copying them, so it mustn't be kept across a rebuild.
std::span<const EpisodeInfo> QuestTree::GetEpisodeList(std::int32_t episodeGroupID) const {
  const auto found = listEpisode.find(episodeGroupID);
  return found == listEpisode.end() ? std::span<const EpisodeInfo>() : found->second;
}

std::span<const std::int32_t> QuestTree::Find_QuestGategory(std::int32_t groupID, std::int32_t subID) const {
  const auto group = mapCategory.find(groupID);
  if (group == mapCategory.end()) return {};
  const auto quests = group->second.find(subID);
  return quests == group->second.end() ? std::span<const std::int32_t>() : quests->second;
}

std::int32_t QuestTree::GetFirstQuestID_QuestType(QuestRepeatType questType) const {
  for (const auto& [first, chain] : listQuestInfo) {
    // Only the first quest of a chain is compared, so a type that occurs further down isn't found.
    if (RepeatTypeOf(*chain->front()->_qinfo) == questType) return first;
  }
  return 0;
}

std::int32_t QuestTree::NextQuestID(std::int32_t questID) {
  const auto* row =
      TableManager::instance ? TableManager::instance->tableDataQuestMMO.GetData(questID) : nullptr;
  return row ? row->next_quest_id : 0;
}

bool QuestTree::IsQuest_MMO(std::int32_t questID) {
  return TableManager::instance->tableDataQuestMMO.GetData(questID) != nullptr;
}

bool QuestTree::IsQuest_Scroll(std::int32_t questID) {
  return TableManager::instance->tableDataQuestScroll.GetData(questID) != nullptr;
}

QuestRepeatType QuestTree::GetQuest_RepeatType(std::int32_t questId) {
  if (const auto* quest = TableManager::instance->tableDataQuestMMO.GetData(questId))
    return QuestRepeatType{quest->repeatType};
  const auto* scroll = TableManager::instance->tableDataQuestScroll.GetData(questId);
  return scroll ? QuestRepeatType{scroll->repeatType} : QuestRepeatType::NONE;
}
