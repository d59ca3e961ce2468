// Quests of the world and of scrolls: accepting, counting, handing in and paying.
#include "practice/world/quests/quests.h"

#include <set>

#include "practice/field/buffs.h"
#include "practice/field/damage.h"
#include "practice/field/lairs.h"
#include "practice/field/monsters.h"
#include "practice/field/rewards.h"
#include "practice/file_order.h"
#include "practice/items/item_use.h"
#include "practice/shared_tables.h"
#include "practice/single/single_play.h"
#include "practice/world/hero/hero_load.h"
#include "practice/world/mail.h"
#include "practice/world/party/party.h"
#include "practice/world/trade.h"
#include "practice/world/travel/access.h"
#include "practice/world/travel/travel.h"
#include "protocol/content/quests.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/quest_kinds.h"
#include "tables/rows/monster_tables.h"
#include "tables/rows/quest_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

const Table<TableDataQuestMMO> questTable("Kestrix/MMO_Quest");
const Table<TableDataQuestScroll> scrollTable("Kestrix/MissionScroll");
const Table<TableDataQuestOverType> overTable("Kestrix/MMO_Quest_OverType");
const Table<TableDataNPCPlayer> npcTable("Kestrix/MMO_NPC");

constexpr std::int32_t storyQuest = 11103;
constexpr std::uint32_t gradeA = 1, gradeB = 2;
constexpr std::uint16_t gradeBlessing = 518;

struct Quests {
  static constexpr std::string_view savedAs = "quests";
  void Layout(StateCodec& io) {
    io(running, done, scrolls, needless, toldLevel, isPastCounted, passed, interrupted);
    for (auto* list : {&running, &interrupted})
      std::erase_if(*list, [](const auto& quest) { return !questTable->GetData(quest.ID); });
    std::erase_if(scrolls, [](const auto& scroll) { return !scrollTable->GetData(scroll.questID); });
    if (io.Reads()) PassEarlier();
  }

  // Completes all quests before those that the hero has or has done. Newer tables may have put some there.
  // The client doesn't list them any more, also if the hero has begun them.
  void PassEarlier() {
    std::vector<std::int32_t> had(done.begin(), done.end());
    for (const auto& quest : running) had.push_back(static_cast<std::int32_t>(quest.ID));
    for (const std::int32_t id : had) {
      for (const auto* row = questTable->GetData(id); row; row = questTable->GetData(row->questid_prequest)) {
        if (row->questid_prequest != 0 && done.insert(row->questid_prequest).second)
          passed.insert(row->questid_prequest);
      }
    }
    std::erase_if(running, [this](const auto& quest) {
      const auto id = static_cast<std::int32_t>(quest.ID);
      if (!done.contains(id)) return false;
      passed.erase(id);
      interrupted.push_back(quest);
      return true;
    });
  }

  std::vector<CSPACKET_QUESTVALUE> running;
  std::set<std::int32_t> done;
  std::vector<CSPACKET_QUESTSCROLLINFO> scrolls;
  std::set<std::int32_t> needless; // quests whose deeds the hero did before he got them
  int toldLevel = 0; // level in the list that was last sent, since some quests ask for a level
  bool hasLearnt = false; // true if the hero has done a lesson's deed since the client was last sent the list
  bool isPastCounted = false; // true if quests from before the hero's creation were completed
  std::set<std::int32_t>
      passed; // quests that were completed for newer tables, and whose items are due by mail
  std::vector<CSPACKET_QUESTVALUE> interrupted; // the same for quests that the hero had begun; all pay is due
};

// Quests for whose stages the hero has got tickets.
struct TicketsGiven {
  static constexpr std::string_view savedAs = "quest tickets";
  void Layout(StateCodec& io) { io(quests); }

  std::set<std::int32_t> quests;
};

QuestTitleType KindOf(const auto& row) {
  return QuestTitleType{row.questType};
}

// Returns true for quests that teach something. Those from NPCs don't count, because they always ask for a
// deed.
bool IsLesson(const TableDataQuestMMO& row) {
  return row.tutorial > 1 && row.npc_start_id == 0;
}

std::uint32_t IdOf(const CSPACKET_QUESTVALUE& quest) {
  return quest.ID;
}

std::uint32_t IdOf(const CSPACKET_QUESTSCROLLINFO& scroll) {
  return scroll.questID;
}

template <class List>
auto Find(List& list, std::uint32_t id) {
  const auto found = std::ranges::find_if(list, [id](const auto& quest) { return IdOf(quest) == id; });
  return found == list.end() ? nullptr : &*found;
}

// Returns true if only the last quest of each chain is left. Earlier versions left heroes of a high level
// like that.
bool HasOnlyLastQuests(const Quests& quests) {
  return std::ranges::all_of(questTable->GetDatas(), [&quests](const TableDataQuestMMO* row) {
    return row->next_quest_id == 0 || quests.done.contains(row->questID);
  });
}

Quests& QuestsOf(Hero& hero) {
  const bool isGrown = hero.IsGrown();
  Quests& quests = hero.Of<Quests>();
  // A hero who was created with a high level counts as having played before. He gets the first quest of each
  // chain that is at most three levels below his own. If there is none, he gets the last quest, unless that
  // is far below his level.
  if (!std::exchange(quests.isPastCounted, true) && isGrown &&
      (quests.toldLevel == 0 || HasOnlyLastQuests(quests))) {
    for (const TableDataQuestMMO* row : questTable->GetDatas()) {
      constexpr int levelsBehind = 3, levelsToOutgrow = 20;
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
    std::erase_if(quests.running, [&](const auto& quest) { return quests.done.contains(IdOf(quest)); });
  }
  quests.toldLevel = std::max(quests.toldLevel, 1);
  return quests;
}

// Completes the next quests that are about buttons which the edition KW lacks. Returns true if there were
// any.
bool PassQuestsWithoutButtons(Quests& quests) {
  bool hasPassed = false;
  for (const std::int32_t id : eQuestIdTutorial::missingInKw) {
    if (!quests.done.contains(questTable.Row(id).questid_prequest)) continue;
    hasPassed |= quests.done.insert(id).second;
    std::erase_if(quests.running, [id](const auto& quest) { return std::cmp_equal(IdOf(quest), id); });
  }
  return hasPassed;
}

std::optional<Refusal> WhyNotAccept(const Hero& hero, const Quests& quests, const TableDataQuestMMO* row) {
  if (!row || quests.done.contains(row->questID)) return Refusal::NotNow;
  if (hero.Level() < row->quest_level) return Refusal::LevelTooLow;
  if (row->questid_prequest != 0 && !quests.done.contains(row->questid_prequest)) return Refusal::NotNow;
  return {};
}

// Starts a quest. With a blessing, a hunt gets a higher grade and pays more.
CSPACKET_QUESTVALUE& Begin(Hero& hero, Quests& quests, const TableDataQuestMMO& row) {
  const bool isBlessed = IsHunt(KindOf(row)) && HasBuff(hero, gradeBlessing);
  const auto id = static_cast<std::uint32_t>(row.questID);
  return quests.running.emplace_back(CSPACKET_QUESTVALUE{.ID = id, .grade = isBlessed ? gradeA : gradeB});
}

// Starts the quest if the hero may have it, and raises its progress to `value`. Returns true if that was more
// than he had.
bool Give(Hero& hero, Quests& quests, std::int32_t id, std::uint32_t value) {
  auto* running = Find(quests.running, static_cast<std::uint32_t>(id));
  const auto* row = questTable->GetData(id);
  if (!running && !WhyNotAccept(hero, quests, row)) running = &Begin(hero, quests, *row);
  return running && std::exchange(running->value, std::max(running->value, value)) < value;
}

// Gives the hero tickets for the stages that his quests ask for, once for each quest, if the player has no
// entry left. All heroes of a player share the free plays, so another one may have used them up.
void SupplyTickets(WorldService& world, WorldClient& client) {
  using enum QuestTitleType;
  static constexpr std::pair<QuestTitleType, SingleDungeonType> contents[] = {
      {SINGLE_DUNGEON_COMBAT, SingleDungeonType::HEROCOMBAT},
      {SINGLE_DUNGEON_GROW, SingleDungeonType::STORY},
      {SINGLE_DUNGEON_WEEK, SingleDungeonType::DAYDUNGEON},
      {SINGLE_DUNGEON_ENDLESS, SingleDungeonType::TRIALTOWER},
      {SINGLE_DUNGEON_MEMORY, SingleDungeonType::SEALSTONE}};
  Player& player = *client.player;
  std::vector<std::pair<std::uint32_t, int>> tickets;
  for (const CSPACKET_QUESTVALUE& quest : QuestsOf(player.Leader()).running) {
    const TableDataQuestMMO& row = questTable.Row(quest.ID);
    const auto content =
        std::ranges::find(contents, KindOf(row), [](const auto& pair) { return pair.first; });
    if (content == std::end(contents) || std::cmp_greater_equal(quest.value, row.count_condition)) continue;
    const int stages = KindOf(row) == SINGLE_DUNGEON_GROW
                           ? StagesUntil(player, static_cast<std::uint32_t>(row.exception_condition))
                           : row.count_condition - static_cast<int>(quest.value);
    const Entries& entries = EntriesOf(player, content->second);
    if (stages == 0 || entries.freePlays > 0 || entries.tickets > 0) continue;
    if (!player.Leader().Of<TicketsGiven>().quests.insert(row.questID).second) continue;
    tickets.emplace_back(entries.ticket, stages);
  }
  for (const auto& [ticket, count] : tickets) ChangeItems(world, client, ticket, count);
}

void ListQuests(WorldService& world, WorldClient& client) {
  Hero& hero = client.player->Leader();
  if (!world.givesQuests) FinishAllQuests(hero);
  Quests& quests = QuestsOf(hero);
  if (world.edition == e_Server_Mode::KW) PassQuestsWithoutButtons(quests);
  quests.hasLearnt = false;
  for (const std::int32_t lesson : quests.needless) Give(hero, quests, lesson, 1);
  // Start these two quests without a request, as soon as the hero may have them.
  for (const std::int32_t id : {static_cast<std::int32_t>(Lesson::PlaceSkill), eQuestIdTutorial::GUEST_LEVEL})
    Give(hero, quests, id, 0);
  // Complete quests whose deeds the hero has done already. All heroes of a player share the stages.
  const std::uint32_t lastWon = LastClearedStory(*client.player);
  const std::pair<std::int32_t, bool> deeds[] = {{eQuestIdTutorial::ADVANCE_CLASS, hero.jobStep > 1},
                                                 {eQuestIdTutorial::SUMMON_VEHICLE_HORSE, hero.mount != 0},
                                                 {storyQuest, lastWon != 0}};
  for (const auto& [quest, isDone] : deeds) {
    if (isDone) Give(hero, quests, quest, 1);
  }
  std::uint64_t exp = 0; // for stages that another hero of the player has won
  for (const TableDataQuestMMO* row : questTable->GetDatas()) {
    const bool isOfStage =
        KindOf(*row) == QuestTitleType::SINGLE_DUNGEON_GROW && row->exception_condition != 0;
    const auto stage = static_cast<std::uint32_t>(row->exception_condition);
    if (isOfStage && stage <= lastWon && Give(hero, quests, row->questID, 1))
      exp += TakeExpOfOthers(*client.player, stage);
  }
  quests.toldLevel = hero.Level();
  Receive_Quest_Info list(SM_QUEST_INFO);
  list.lst_info = quests.running;
  for (CSPACKET_QUESTVALUE& quest : list.lst_info) {
    if (KindOf(questTable.Row(quest.ID)) == QuestTitleType::LEVELUP) quest.value = hero.Level();
  }
  // The client shows the quests of a kind in this order, and has no room for all. Begin with those that the
  // hero can hand in.
  std::ranges::stable_partition(list.lst_info, [](const CSPACKET_QUESTVALUE& quest) {
    return std::cmp_greater_equal(quest.value, questTable.Row(quest.ID).count_condition);
  });
  // Only send the last completed quest of each chain: the client knows that those before it are done, too.
  for (const std::int32_t id : quests.done) {
    const auto* row = questTable->GetData(id);
    if (row && !quests.done.contains(row->next_quest_id)) list.lst_Doneinfo.push_back({std::uint32_t(id)});
  }
  list.lst_scrollInfo = quests.scrolls;
  world.Send(client, list);
  SupplyTickets(world, client);
  if (exp > 0 && !WasCreatedGrown(hero)) GiveExp(world, client, exp);
}

void AnswerList(WorldService& world, WorldClient& client, const Request_Quest_Info&) {
  ListQuests(world, client);
}

// Returns true if the hero stands beside the NPC. While he runs, his last known position is some metres old.
bool StandsBy(const WorldClient& client, const Place& place, std::int32_t npcId) {
  constexpr float lag = 6;
  const auto* npc = npcTable->GetData(npcId);
  return npc && npc->sceneName == place.Scene().sceneName &&
         Distance({npc->pos_x, npc->pos_z}, client.player->location.position) <= npc->dialogRadius + lag;
}

// Returns true if the hero has already done a deed that he can't repeat.
bool HasDoneBefore(Player& player, const TableDataQuestMMO& quest) {
  if (KindOf(quest) == QuestTitleType::CONDITION_QUEST_COMPLETE)
    return QuestsOf(player.Leader()).done.contains(quest.exception_condition);
  return KindOf(quest) == QuestTitleType::WAYPOINT_REGIST && KnowsWayPoint(player, quest.exception_condition);
}

// Gives the hero what the quest's lesson uses up, if he has none of it. Otherwise the lesson couldn't be
// followed.
void SupplyLesson(WorldService& world, WorldClient& client, const TableDataQuestMMO& row) {
  constexpr std::int32_t spiritDust = 52001004, enchantScroll = 53001001, horn = 52004001;
  const bool raisesSkill = row.questID == static_cast<std::int32_t>(Lesson::GrowSkill);
  const bool isAboutHorse =
      row.questID == eQuestIdTutorial::SUMMON_VEHICLE_HORSE && client.player->Leader().mount == 0;
  const std::int32_t item = row.questID == eQuestIdTutorial::WEAPON_ENCHANT     ? enchantScroll
                            : isAboutHorse                                      ? horn
                            : raisesSkill && world.edition == e_Server_Mode::KW ? spiritDust
                                                                                : 0;
  // A full bag takes it, too, because the lesson can't wait for mail.
  if (item != 0 && client.player->Leader().bag.Count(item) == 0) ChangeItems(world, client, item, 1);
}

// Accepts the quest at the first request. Later requests are talks, which count if the quest asks for them.
void Advance(WorldService& world, WorldClient& client, Place& place, const Request_Quest_Progress& request) {
  Hero& hero = client.player->Leader();
  Quests& quests = QuestsOf(hero);
  const auto* row = questTable->GetData(request.questID);
  Receive_Quest_Progress answer(SM_QUEST_PROGRESS);
  answer.questID = request.questID;
  if (auto* running = Find(quests.running, request.questID)) {
    world.Send(client, answer);
    if (KindOf(*row) == QuestTitleType::NONE && IsLesson(*row) && running->value == 0) {
      ++running->value; // the client sends this at the end of the lesson
      return ListQuests(world, client);
    }
    const bool isTalk = KindOf(*row) == QuestTitleType::MEET || KindOf(*row) == QuestTitleType::TUTORIAL_TALK;
    if (!isTalk || running->value > 0 || std::cmp_not_equal(request.npcID, row->npc_end_id) ||
        !StandsBy(client, place, row->npc_end_id))
      return;
    ++running->value;
    return ListQuests(world, client);
  }
  bool isBlessed = false;
  if (!Find(quests.scrolls, request.questID)) {
    if (const auto refusal = WhyNotAccept(hero, quests, row)) return world.Refuse(client, request, *refusal);
    CSPACKET_QUESTVALUE& quest = Begin(hero, quests, *row);
    isBlessed = quest.grade == gradeA;
    if (HasDoneBefore(*client.player, *row)) quest.value = 1;
    if (quest.value == 0) SupplyLesson(world, client, *row);
    SupplyTickets(world, client);
  }
  world.Send(client, answer);
  if (isBlessed) ListQuests(world, client); // the answer doesn't contain the grade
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

Wages PayOf(const TableDataQuestMMO& row, const CSPACKET_QUESTVALUE& quest) {
  const auto grade = std::min<std::size_t>(quest.grade, row.gradeRewardGold.size() - 1);
  int gold = row.gradeRewardGold[grade], exp = row.gradeRewardExp[grade];
  if (const auto* over = overTable->GetData(row.OverRefID)) {
    const auto reach = over->ReachOf(static_cast<int>(quest.value), row.count_condition);
    gold = over->Total(gold, over->GoldRates(), reach);
    exp = over->Total(exp, over->ExpRates(), reach);
  }
  Wages pay{{ItemAmount(WealthType::Gold, gold)}, std::uint64_t(exp)};
  AddItems(pay, row);
  return pay;
}

Wages PayOf(const TableDataQuestScroll& row, const CSPACKET_QUESTSCROLLINFO&) {
  Wages pay{{ItemAmount(WealthType::Gold, row.rewardGold)}, std::uint64_t(row.rewardExp)};
  AddItems(pay, row);
  return pay;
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

// Party scrolls for which the player was paid when another member handed them in. His own client may be
// requesting the same at that moment.
struct PaidAlong {
  std::set<std::uint32_t> scrolls;
};

constexpr std::uint32_t questOfScroll = 4;

// Returns the answer with the hero's present level and experience.
Receive_Quest_Complete Completed(const Hero& hero, std::uint32_t quest, std::uint32_t type) {
  Receive_Quest_Complete answer(SM_QUEST_COMPLETE);
  answer.IsScrollType = type == questOfScroll;
  answer.QuestType = type;
  answer.CompleteQuestID = quest;
  answer.m_nCurrentLevel = static_cast<std::uint32_t>(hero.Level());
  answer.m_nLevelExp = hero.totalExp;
  return answer;
}

// Gives the reward. Items for which the bag has no room come by mail, or a full bag would end the hero's
// quests.
template <class Row>
void HandIn(WorldService& world, WorldClient& client, const Request_Quest_Complete& request, const Row& row,
            const auto& quest) {
  constexpr std::uint32_t mainQuest = 3;
  constexpr bool isScroll = std::is_same_v<Row, TableDataQuestScroll>;
  const Wages pay = PayOf(row, quest);
  const Gains gains = Give(world, client, pay.goods);
  const bool hasRisen = GiveExpSilently(world, client, pay.exp);
  auto answer = Completed(client.player->Leader(), request.questID, isScroll ? questOfScroll : mainQuest);
  answer.levelUp = hasRisen;
  // Leaves out currencies: the client was notified of them, and the amount may be too large for this field.
  answer.lst_BaseItemInfo = gains.pieces;
  world.Send(client, answer);
}

bool IsForParty(const TableDataQuestScroll& row) {
  return QuestRepeatType{row.repeatType} == QuestRepeatType::SCROLL_PARTY;
}

// Calls `act` for the clients of all other members of the player's party.
void ForCompanions(WorldService& world, Player& player, const std::function<void(WorldClient&)>& act) {
  const auto party = PartyOf(player);
  if (!party) return;
  for (const auto& member : party->members) {
    WorldClient* client = member.get() != &player ? world.ClientOf(*member) : nullptr;
    if (client && client->place) act(*client);
  }
}

// Pays the members who got this scroll from the same reader. Members who have read such a scroll themselves
// keep it.
void PayCompanions(WorldService& world, Player& player, const TableDataQuestScroll& row,
                   std::uint64_t partyIndex) {
  if (partyIndex == 0) return;
  ForCompanions(world, player, [&](WorldClient& client) {
    auto& scrolls = QuestsOf(client.player->Leader()).scrolls;
    const auto* scroll = Find(scrolls, static_cast<std::uint32_t>(row.questID));
    if (!scroll || scroll->partyIndex != partyIndex) return;
    const Wages pay = PayOf(row, *scroll);
    std::erase_if(scrolls, [scroll](const auto& other) { return &other == scroll; });
    Give(world, client, pay.goods);
    GiveExp(world, client, pay.exp);
    client.Of<PaidAlong>().scrolls.insert(static_cast<std::uint32_t>(row.questID));
    Receive_Quest_Complete_Notify notice(SM_QUEST_COMPLETE_NOTIFY);
    notice.IsScrollType = 1;
    notice.CompleteQuestID = static_cast<std::uint32_t>(row.questID);
    world.Send(client, notice);
  });
}

void Complete(WorldService& world, WorldClient& client, Place& place, const Request_Quest_Complete& request) {
  Quests& quests = QuestsOf(client.player->Leader());
  const auto isMeant = [&request](const auto& quest) { return IdOf(quest) == request.questID; };
  const bool isPaidAlong = client.Of<PaidAlong>().scrolls.erase(request.questID) > 0;
  if (const auto* scroll = Find(quests.scrolls, request.questID)) {
    const TableDataQuestScroll& row = scrollTable.Row(request.questID);
    if (std::cmp_less(scroll->value, row.count_condition))
      return world.Refuse(client, request, Refusal::NotNow);
    const std::uint64_t partyIndex = scroll->partyIndex;
    HandIn(world, client, request, row, *scroll);
    std::erase_if(quests.scrolls, isMeant);
    PayCompanions(world, *client.player, row, partyIndex);
    return;
  }
  if (isPaidAlong) {
    auto answer = Completed(client.player->Leader(), request.questID, questOfScroll);
    return world.Send(client, answer);
  }
  const auto* quest = Find(quests.running, request.questID);
  const auto* row = questTable->GetData(request.questID);
  if (!quest || !row) return world.Refuse(client, request, Refusal::NotNow);
  const int count = KindOf(*row) == QuestTitleType::LEVELUP ? client.player->Leader().Level()
                                                            : static_cast<int>(quest->value);
  if (count < row->count_condition) return world.Refuse(client, request, Refusal::NotNow);
  if (row->npc_end_id != 0 && !StandsBy(client, place, row->npc_end_id))
    return world.Refuse(client, request, Refusal::NotHere);
  HandIn(world, client, request, *row, *quest);
  std::erase_if(quests.running, isMeant);
  quests.done.insert(row->questID);
  if (world.edition == e_Server_Mode::KW && PassQuestsWithoutButtons(quests)) ListQuests(world, client);
  CountDeed(world, *client.player, QuestTitleType::CONDITION_QUEST_COMPLETE, row->questID);
}

// Rolls a new grade, which is never worse than the old one. The price rises each time.
void RenewGrade(WorldService& world, WorldClient& client, const Request_Quest_Grade_Change& request) {
  Hero& hero = client.player->Leader();
  auto* quest = Find(QuestsOf(hero).running, request.questID);
  if (!quest || quest->grade == 0) return world.Refuse(client, request, Refusal::NotNow);
  const auto fee = questTable.Row(request.questID).GradeFee(quest->changeCount);
  if (!Trade(world, client, request, {.price = {ItemAmount(fee.currency, std::uint64_t(fee.amount))}}))
    return;
  quest->grade = std::min<std::uint32_t>(quest->grade, Random(0, 4));
  ++quest->changeCount;
  Receive_Quest_Grade_Change answer(SM_QUEST_GRADE_CHANGE);
  answer.Gold = hero.purse.Amount(WealthType::Gold);
  answer.Crystal = hero.purse.Amount(WealthType::Crystal);
  answer.CrystalRed = hero.purse.Amount(WealthType::Cash);
  answer.questInfo = *quest;
  world.Send(client, answer);
}

void GiveUp(WorldService& world, WorldClient& client, const Request_Quest_GiveUp& request) {
  auto& scrolls = QuestsOf(client.player->Leader()).scrolls;
  if (std::erase_if(scrolls, [&](const auto& scroll) { return scroll.questID == request.questID; }) == 0)
    return world.Refuse(client, request, Refusal::NotNow);
  Receive_Quest_GiveUp answer(SM_QUEST_GIVEUP);
  answer.questID = request.questID;
  world.Send(client, answer);
}

// Returns the portal to which the quest leads at present, or 0 if the hero doesn't have the quest.
std::int32_t PortalOf(const Quests& quests, std::uint32_t id) {
  if (Find(quests.scrolls, id)) return scrollTable.Row(id).progress_npc_portalID;
  const auto* row = questTable->GetData(id);
  const auto* quest = Find(quests.running, id);
  if (!row || quests.done.contains(row->questID)) return 0;
  if (!quest) return row->ready_npc_portalID;
  return std::cmp_less(quest->value, row->count_condition) ? row->progress_npc_portalID
                                                           : row->complete_npc_portalID;
}

void MoveToQuest(WorldService& world, WorldClient& client, Place&, const Request_Quest_DirectMove& request) {
  const Hero& hero = client.player->Leader();
  const Quests& quests = QuestsOf(client.player->Leader());
  const bool hasIt = Find(quests.running, request.questID) || Find(quests.scrolls, request.questID);
  if (const auto refusal = WhyNotAccept(hero, quests, questTable->GetData(request.questID));
      refusal && !hasIt)
    return world.Refuse(client, request, *refusal);
  const std::int32_t portalId = PortalOf(quests, request.questID);
  if (portalId == 0) return world.Refuse(client, request, Refusal::NotMyQuest);
  const auto* portal = portalTable->GetData(portalId);
  if (!portal) return world.Refuse(client, request, Refusal::QuestLeadsNowhere);
  if (LeadsToEmptyLair(world, *client.player, portalId))
    return world.Refuse(client, request, Refusal::NotHere);
  // The hero has to open a dungeon's portal himself: bring him to the path in front of it.
  constexpr float wayToGate = 12;
  const bool isGate = portal->dungeonID != 0;
  const std::int32_t region = isGate ? portal->departure_region : portal->arrival_region;
  const vector2 goal = isGate ? vector2{portal->startPos.x, portal->startPos.z - wayToGate}
                              : vector2{portal->endPos.x, portal->endPos.z};
  if (const auto reason = WhyClosed(world, *client.player, region))
    return world.Refuse(client, request, *reason);
  const auto ticketOf = [](const auto* row) {
    return row ? std::pair(row->directMoveTicketID, row->directMoveTicketFee) : std::pair(0, 0);
  };
  const auto main = ticketOf(questTable->GetData(request.questID));
  const auto [ticket, fee] = main.first != 0 ? main : ticketOf(scrollTable->GetData(request.questID));
  if (fee > 0 && !Trade(world, client, {.price = {ItemAmount(ticket, std::uint64_t(fee))}}))
    return world.Refuse(client, request, Refusal::NoQuestTicket);
  SendRegionWarp(world, client, region, goal);
}

// Starts the scroll's quest. A party scroll gives it to all members, and their kills count for each of them.
std::optional<Refusal> ReadScroll(ItemUse& use) {
  Player& reader = *use.client.player;
  auto& scrolls = QuestsOf(reader.Leader()).scrolls;
  const auto* row = scrollTable->GetData(use.item.questID);
  const auto id = static_cast<std::uint32_t>(use.item.questID);
  if (!row || Find(scrolls, id)) return Refusal::NotUsable;
  const auto party = IsForParty(*row) ? PartyOf(reader) : nullptr;
  const CSPACKET_QUESTSCROLLINFO scroll{.partyIndex = party ? party->id : 0,
                                        .scrollType = static_cast<std::uint32_t>(row->repeatType),
                                        .questID = id};
  scrolls.push_back(scroll);
  use.count = 1;
  use.scrolls = scrolls;
  if (party) {
    ForCompanions(use.world, reader, [&](WorldClient& companion) {
      auto& theirs = QuestsOf(companion.player->Leader()).scrolls;
      if (Find(theirs, id)) return;
      theirs.push_back(scroll);
      ListQuests(use.world, companion);
    });
  }
  CountDeed(use.world, reader, QuestTitleType::ScrollQuestUse, use.item.reference_id);
  // Automatic quests may have read all scrolls before the hero gets this quest.
  CountFor(use.world, reader, eQuestIdTutorial::USE_SCROLL_QUEST);
  return std::nullopt;
}

auto& DeedListeners() {
  static InFileOrder<void (*)(WorldService&, Player&, QuestTitleType, std::int32_t, int)> listeners;
  return listeners;
}

// Adds to the progress if the quest asks for the deed. Only hunts count beyond their goal.
bool CountOn(const auto* row, std::uint32_t& value, const auto& asksFor, int times) {
  if (!row || !asksFor(*row)) return false;
  if (!IsHunt(KindOf(*row)) && std::cmp_greater_equal(value, std::max(row->count_condition, 1))) return false;
  value += times;
  return true;
}

// Counts the deed for all quests that ask for it. If the hero hasn't accepted such a quest yet, it starts
// now, since the client already lists it. A shared deed skips party scrolls, because it has counted for them
// already.
void CountInQuests(WorldService& world, Player& player, const auto& asksFor, int times,
                   bool isShared = false) {
  Quests& quests = QuestsOf(player.Leader());
  for (const TableDataQuestMMO* row : questTable->GetDatas()) {
    if (world.givesQuests && asksFor(*row)) Give(player.Leader(), quests, row->questID, 0);
  }
  bool hasCounted = false;
  for (auto& quest : quests.running)
    hasCounted |= CountOn(questTable->GetData(quest.ID), quest.value, asksFor, times);
  for (auto& scroll : quests.scrolls) {
    const auto* row = scrollTable->GetData(scroll.questID);
    if (!isShared || (row && !IsForParty(*row))) hasCounted |= CountOn(row, scroll.value, asksFor, times);
  }
  WorldClient* client = hasCounted ? world.ClientOf(player) : nullptr;
  if (client && client->place) ListQuests(world, *client);
}

// Counts a hero's deed for the party scrolls of the other members.
void CountForCompanions(WorldService& world, Player& player, const auto& asksFor, int times) {
  ForCompanions(world, player, [&](WorldClient& companion) {
    bool hasCounted = false;
    for (auto& scroll : QuestsOf(companion.player->Leader()).scrolls) {
      const auto& row = scrollTable.Row(static_cast<std::int32_t>(scroll.questID));
      hasCounted |= IsForParty(row) && CountOn(&row, scroll.value, asksFor, times);
    }
    if (hasCounted) ListQuests(world, companion);
  });
}

void Count(WorldService& world, Player& player, QuestTitleType kind, std::int32_t target, int times,
           bool isShared) {
  const auto asksFor = [&](const auto& row) {
    return KindOf(row) == kind && (row.exception_condition == 0 || row.exception_condition == target);
  };
  CountInQuests(world, player, asksFor, times, isShared);
  if (!isShared) CountForCompanions(world, player, asksFor, times);
  for (const auto& [file, hear] : DeedListeners()) hear(world, player, kind, target, times);
}

void CountForQuests(Zone& zone, ZoneMonster& monster, ZoneHero* killer) {
  if (!killer) return;
  const std::int32_t species = SpeciesOf(monster.row);
  for (const QuestTitleType kind : {QuestTitleType::BATTLE, QuestTitleType::MONSTER}) {
    CountDeed(zone.world, *killer->player, kind, species);
    for (const auto& helper : HelpersOf(zone, monster, *killer))
      Count(zone.world, *helper->player, kind, species, 1, true);
  }
}

// Creates the quests of all heroes while their levels are low. `QuestsOf` takes a hero of a high level
// without quests for one who was created grown, and completes the quests of his past. A partner may also
// reach that level at another hero's side.
void CountPasts(WorldService&, WorldClient& client) {
  for (Hero& hero : client.player->heroes) QuestsOf(hero);
}

// Sends the list if it has changed for another reason than a deed.
void SendIfChanged(WorldService& world, WorldClient& client, double) {
  Quests& quests = QuestsOf(client.player->Leader());
  const auto asksForLevel = [](const CSPACKET_QUESTVALUE& quest) {
    return KindOf(questTable.Row(quest.ID)) == QuestTitleType::LEVELUP;
  };
  const bool hasRisen =
      client.player->Leader().Level() > quests.toldLevel && std::ranges::any_of(quests.running, asksForLevel);
  if (client.place && (hasRisen || quests.hasLearnt)) ListQuests(world, client);
}

const UsableItem scrolls({ItemKind::Q_SCROLL, ItemKind::Q_SCROLL_PARTY}, ReadScroll);
const FightFeature killsForQuests({.monsterDied = CountForQuests});
const WorldFeature quests([](WorldService& world) {
  world.On(CM_QUEST_INFO, AnswerList);
  world.On(CM_QUEST_PROGRESS, Advance);
  world.On(CM_QUEST_COMPLETE, Complete);
  world.On(CM_QUEST_GRADE_CHANGE, RenewGrade);
  world.On(CM_QUEST_GIVEUP, GiveUp);
  world.On(CM_QUEST_DIRECTMOVE, MoveToQuest);
  world.OnUpdate(SendIfChanged);
  world.OnEntry(CountPasts);
  world.OnEntry(MailPassedRewards);
});

} // namespace

std::int32_t SpeciesOf(const TableDataWorldMonster& monster) {
  const auto rows = monsterTable->GetDatas();
  return (*std::ranges::find(rows, monster.korName, &TableDataWorldMonster::korName))->reference_id;
}

void CountDeed(WorldService& world, Player& player, QuestTitleType kind, std::int32_t target, int times) {
  Count(world, player, kind, target, times, false);
}

DeedListener::DeedListener(void (*hear)(WorldService&, Player&, QuestTitleType, std::int32_t, int),
                           std::source_location where) {
  DeedListeners().emplace(FileOf(where), hear);
}

void NeedsNoLesson(Hero& hero, Lesson lesson) {
  const auto id = static_cast<std::int32_t>(lesson);
  Quests& quests = QuestsOf(hero);
  const bool isNew = quests.needless.insert(id).second;
  quests.hasLearnt |= isNew && !WhyNotAccept(hero, quests, questTable->GetData(id));
}

bool HasDone(Hero& hero, std::int32_t quest) {
  return QuestsOf(hero).done.contains(quest);
}

void CountFor(WorldService& world, Player& player, std::int32_t quest) {
  // The deed also counts for a quest that comes later, since it can't always be repeated. Potions are an
  // exception: they may have been put into a slot automatically.
  if (quest != eQuestIdTutorial::EQUIP_POTION) QuestsOf(player.Leader()).needless.insert(quest);
  CountInQuests(world, player, [quest](const auto& row) { return row.questID == quest; }, 1);
}

void FinishQuests(Hero& hero, std::int32_t quest) {
  Quests& quests = QuestsOf(hero);
  for (std::int32_t id = quest; id != 0; id = questTable.Row(id).questid_prequest) {
    quests.done.insert(id);
    std::erase_if(quests.running, [id](const auto& running) { return std::cmp_equal(running.ID, id); });
  }
}

void FinishAllQuests(Hero& hero) {
  for (const std::int32_t id : questTable->GetIDList()) FinishQuests(hero, id);
}

} // namespace practice
