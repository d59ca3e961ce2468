// Quests of a hero's past: those that newer tables have put before his own, and all that count as done for a
// hero who was created with a high level.
#include "practice/world/hero/hero_load.h"
#include "practice/world/mail.h"
#include "practice/world/quests/quest_log.h"

namespace practice {
namespace {

// Returns true if only the last quest of each chain is left. Earlier versions left heroes of a high level
// like that.
bool HasOnlyLastQuests(const Quests& quests) {
  return std::ranges::all_of(questTable->GetDatas(), [&quests](const TableDataQuestMMO* row) {
    return row->next_quest_id == 0 || quests.done.contains(row->questID);
  });
}

// Mails the items of the quests that the hero can't do any more because of newer tables, with one mail for
// all items of a kind. A hero who was created with a high level has never earned any. Quests that the hero
// had begun are paid completely.
void MailPassedRewards(WorldService& world, WorldClient& client) {
  constexpr std::uint8_t ofPassedQuest = 31; // row of the mail table Mail_Path
  Quests& quests = QuestsOf(client.player->Leader());
  Wages pay;
  for (const std::int32_t id : std::exchange(quests.passed, {})) {
    if (const auto* row = questTable->GetData(id)) AddItems(pay, *row);
  }
  if (WasCreatedGrown(client.player->Leader())) pay = {};
  for (const auto& quest : std::exchange(quests.interrupted, {})) {
    const Wages whole = PayOf(questTable.Row(static_cast<std::int32_t>(quest.ID)), quest);
    std::ranges::copy(whole.goods, std::back_inserter(pay.goods));
    pay.goods.emplace_back(WealthType::EXP, whole.exp);
  }
  MailSums(world, *client.player, ofPassedQuest, pay.goods);
}

// Heroes in older files may still lack their past.
void FinishPasts(WorldService& world) {
  for (const auto& [id, account] : world.realm.accounts) {
    for (const auto& [worldId, player] : account->players) std::ranges::for_each(player->heroes, FinishPast);
  }
}

const WorldFeature pastQuests([](WorldService& world) {
  world.OnReturn(FinishPasts);
  world.OnEntry(MailPassedRewards);
});

} // namespace

// The client doesn't list these quests any more, also if the hero has begun them.
void PassEarlier(Quests& quests) {
  std::vector<std::int32_t> had(quests.done.begin(), quests.done.end());
  for (const auto& quest : quests.running) had.push_back(static_cast<std::int32_t>(quest.ID));
  for (const std::int32_t id : had) {
    for (const auto* row = questTable->GetData(id); row; row = questTable->GetData(row->questid_prequest)) {
      if (row->questid_prequest != 0 && quests.done.insert(row->questid_prequest).second)
        quests.passed.insert(row->questid_prequest);
    }
  }
  std::erase_if(quests.running, [&quests](const auto& quest) {
    const auto id = static_cast<std::int32_t>(quest.ID);
    if (!quests.done.contains(id)) return false;
    quests.passed.erase(id);
    quests.interrupted.push_back(quest);
    return true;
  });
}

// The hero gets the first quest of each chain that is at most three levels below his own. If there is none,
// he gets the last quest, unless that is far below his level.
void FinishPast(Hero& hero) {
  constexpr int levelsBehind = 3, levelsToOutgrow = 20;
  Quests& quests = QuestsOf(hero);
  if (std::exchange(quests.isPastCounted, true) || !WasCreatedGrown(hero) ||
      (quests.toldLevel != 0 && !HasOnlyLastQuests(quests)))
    return;
  for (const TableDataQuestMMO* row : questTable->GetDatas()) {
    const bool isForBeginners = IsLesson(*row) || row->quest_level + levelsToOutgrow < hero.Level();
    if (isForBeginners || (row->next_quest_id != 0 && row->quest_level + levelsBehind < hero.Level()))
      quests.done.insert(row->questID);
  }
  for (const TableDataQuestMMO* row : questTable->GetDatas()) {
    const auto id = static_cast<std::uint32_t>(row->questID);
    const bool isNext = row->questid_prequest == 0 || quests.done.contains(row->questid_prequest);
    if (isNext && !quests.done.contains(row->questID) && !Find(quests.running, id))
      quests.running.push_back({.ID = id, .grade = gradeB});
  }
  std::erase_if(quests.running, [&quests](const auto& quest) { return quests.done.contains(IdOf(quest)); });
}

} // namespace practice
