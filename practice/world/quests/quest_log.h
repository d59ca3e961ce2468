#pragma once
#include <functional>
#include <set>

#include "practice/world/quests/quests.h"
#include "practice/world/trade.h"
#include "protocol/content/quests.h"
#include "tables/rows/quest_tables.h"

// A hero's quests. Only the files of this directory use them directly.
namespace practice {

extern const Table<TableDataQuestMMO> questTable;
extern const Table<TableDataQuestScroll> scrollTable;

struct Quests {
  static constexpr std::string_view savedAs = "quests";
  void Layout(StateCodec& io);

  std::vector<CSPACKET_QUESTVALUE> running;
  std::set<std::int32_t> done;
  std::vector<CSPACKET_QUESTSCROLLINFO> scrolls;
  std::set<std::int32_t> needless; // quests whose deeds the hero did before he got them
  int toldLevel = 0; // level in the list that was last sent, since some quests ask for a level
  bool hasChanged = false; // true if the next update has to send the list
  bool isPastCounted = false; // true if FinishPast has run
  std::set<std::int32_t>
      passed; // quests that were completed for newer tables, and whose items are due by mail
  std::vector<CSPACKET_QUESTVALUE> interrupted; // the same for quests that the hero had begun; all pay is due
};

inline Quests& QuestsOf(Hero& hero) {
  return hero.Of<Quests>();
}
inline const Quests& QuestsOf(const Hero& hero) {
  return hero.Of<Quests>();
}

inline std::uint32_t IdOf(const CSPACKET_QUESTVALUE& quest) {
  return quest.ID;
}
inline std::uint32_t IdOf(const CSPACKET_QUESTSCROLLINFO& scroll) {
  return scroll.questID;
}

// Returns null if the list lacks that quest.
template <class List>
auto Find(List& list, std::uint32_t id) {
  const auto found = std::ranges::find_if(list, [id](const auto& quest) { return IdOf(quest) == id; });
  return found == list.end() ? nullptr : &*found;
}

QuestTitleType KindOf(const auto& row) {
  return QuestTitleType{row.questType};
}

// Returns true for quests that teach something. Those from NPCs don't count, because they always ask for a
// deed.
inline bool IsLesson(const TableDataQuestMMO& row) {
  return row.tutorial > 1 && row.npc_start_id == 0;
}

// Completes all quests before those that the hero has or has done. Newer tables may have put some there.
void PassEarlier(Quests& quests);

constexpr std::uint32_t gradeB = 2; // the usual grade of a new quest

// Adds to the progress if the quest asks for the deed. Only hunts count beyond their goal.
bool CountOn(const auto* row, std::uint32_t& value, const auto& asksFor, int times) {
  if (!row || !asksFor(*row)) return false;
  if (!IsHunt(KindOf(*row)) && std::cmp_greater_equal(value, std::max(row->count_condition, 1))) return false;
  value += times;
  return true;
}

// Reward of a quest. The client's windows show the same.
struct Wages {
  std::vector<ItemAmount> goods;
  std::uint64_t exp = 0;
};

void AddItems(Wages& pay, const auto& row) {
  for (const QuestReward& reward : row.Rewards())
    pay.goods.emplace_back(reward.id, std::uint64_t(reward.count));
}
Wages PayOf(const TableDataQuestMMO& row, const CSPACKET_QUESTVALUE& quest);

// Values of `type` in the answer to a completed quest.
constexpr std::uint32_t mainQuest = 3, questOfScroll = 4;
// Returns the answer with the hero's present level and experience.
Receive_Quest_Complete Completed(const Hero& hero, std::uint32_t quest, std::uint32_t type);
// Gives the reward, and answers the request.
void HandIn(WorldService& world, WorldClient& client, std::uint32_t quest, std::uint32_t type,
            const Wages& pay);

// Pays a scroll's quest. Returns false if the request is about another quest.
bool CompleteScroll(WorldService& world, WorldClient& client, const Request_Quest_Complete& request);
using AsksFor = std::function<bool(const TableDataQuestScroll&)>;
// Adds the deed to the hero's scrolls that ask for it. Returns true if one has counted it. A shared deed
// skips party scrolls, because it has counted for them already.
bool CountInScrolls(Hero& hero, const AsksFor& asksFor, int times, bool isShared);
// Adds a hero's deed to the party scrolls of the other members.
void CountForCompanions(WorldService& world, Player& player, const AsksFor& asksFor, int times);

} // namespace practice
