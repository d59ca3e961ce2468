// Accepting, counting, handing in and paying of quests.
#include "practice/world/quests/quest_log.h"

#include "practice/field/buffs.h"
#include "practice/field/damage.h"
#include "practice/field/lairs.h"
#include "practice/field/monsters.h"
#include "practice/field/rewards.h"
#include "practice/file_order.h"
#include "practice/shared_tables.h"
#include "practice/single/single_play.h"
#include "practice/world/hero/hero_load.h"
#include "practice/world/trade.h"
#include "practice/world/travel/access.h"
#include "practice/world/travel/travel.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/monster_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

const Table<TableDataQuestMMO> questTable("Kestrix/MMO_Quest");
const Table<TableDataQuestScroll> scrollTable("Kestrix/MissionScroll");

namespace {

const Table<TableDataQuestOverType> overTable("Kestrix/MMO_Quest_OverType");
const Table<TableDataNPCPlayer> npcTable("Kestrix/MMO_NPC");

constexpr std::int32_t storyQuest = 11103;
constexpr std::uint32_t lastOfFirstTheme = 103;
constexpr std::uint32_t gradeA = 1;
constexpr std::uint16_t gradeBlessing = 518;

// Quests for whose stages the hero has got tickets.
struct TicketsGiven {
  static constexpr std::string_view savedAs = "quest tickets";
  void Layout(StateCodec& io) { io(quests); }

  std::set<std::int32_t> quests;
};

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
  // A full bag takes them, too, because the player wouldn't look for them in the mail.
  for (const auto& [ticket, count] : tickets) ChangeItems(world, client, ticket, count);
}

// Returns true if the hero has already done a deed that he can't repeat.
bool HasDoneBefore(Player& player, const TableDataQuestMMO& quest) {
  if (KindOf(quest) == QuestTitleType::CONDITION_QUEST_COMPLETE)
    return QuestsOf(player.Leader()).done.contains(quest.exception_condition);
  return KindOf(quest) == QuestTitleType::WAYPOINT_REGIST && KnowsWayPoint(player, quest.exception_condition);
}

// Starts the quests that need no request, and completes those whose deeds the hero has done already. Returns
// the experience for stages that another hero of the player has won.
std::uint64_t GiveDueQuests(Player& player) {
  Hero& hero = player.Leader();
  Quests& quests = QuestsOf(hero);
  for (const std::int32_t lesson : quests.needless) Give(hero, quests, lesson, 1);
  for (const std::int32_t id : {static_cast<std::int32_t>(Lesson::PlaceSkill), eQuestIdTutorial::GUEST_LEVEL})
    Give(hero, quests, id, 0);
  const std::uint32_t lastWon = LastClearedStory(player); // all heroes of a player share the stages
  const std::pair<std::int32_t, bool> deeds[] = {{eQuestIdTutorial::ADVANCE_CLASS, hero.jobStep > 1},
                                                 {eQuestIdTutorial::SUMMON_VEHICLE_HORSE, hero.mount != 0}};
  for (const auto& [quest, isDone] : deeds) {
    if (isDone) Give(hero, quests, quest, 1);
  }
  for (CSPACKET_QUESTVALUE& quest : quests.running) { // another hero may have found the way point meanwhile
    if (quest.value == 0 && HasDoneBefore(player, questTable.Row(quest.ID))) quest.value = 1;
  }
  std::uint64_t exp = 0;
  // The next quest is about the last stage of the same theme. If it paid for the whole theme, the hero would
  // rise by two levels when he hands this one in.
  if (lastWon != 0 && Give(hero, quests, storyQuest, 1))
    exp += TakeExpOfOthers(player, std::min(lastWon, lastOfFirstTheme));
  for (const TableDataQuestMMO* row : questTable->GetDatas()) {
    const bool isOfStage =
        KindOf(*row) == QuestTitleType::SINGLE_DUNGEON_GROW && row->exception_condition != 0;
    const auto stage = static_cast<std::uint32_t>(row->exception_condition);
    if (isOfStage && stage <= lastWon && Give(hero, quests, row->questID, 1))
      exp += TakeExpOfOthers(player, stage);
  }
  return exp;
}

void SendQuests(WorldService& world, WorldClient& client) {
  const Hero& hero = std::as_const(*client.player).Leader();
  const Quests& quests = QuestsOf(hero);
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
}

// Gives the hero what is due, and sends the list.
void RenewQuests(WorldService& world, WorldClient& client) {
  Hero& hero = client.player->Leader();
  Quests& quests = QuestsOf(hero);
  quests.hasChanged = false;
  if (!world.givesQuests) FinishAllQuests(hero);
  if (world.edition == e_Server_Mode::KW) PassQuestsWithoutButtons(quests);
  const std::uint64_t exp = GiveDueQuests(*client.player);
  quests.toldLevel = hero.Level();
  SendQuests(world, client);
  SupplyTickets(world, client);
  if (exp > 0 && !WasCreatedGrown(hero)) GiveExp(world, client, exp);
}

void AnswerList(WorldService& world, WorldClient& client, const Request_Quest_Info&) {
  RenewQuests(world, client);
}

// Sends the list if it has changed, or if a quest asks for the new level.
void FollowQuests(WorldService& world, WorldClient& client, double) {
  const Hero& hero = std::as_const(*client.player).Leader();
  const Quests& quests = QuestsOf(hero);
  const auto asksForLevel = [](const CSPACKET_QUESTVALUE& quest) {
    return KindOf(questTable.Row(quest.ID)) == QuestTitleType::LEVELUP;
  };
  const bool hasRisen = hero.Level() > quests.toldLevel && std::ranges::any_of(quests.running, asksForLevel);
  if (client.place && (quests.hasChanged || hasRisen)) RenewQuests(world, client);
}

// Returns true if the hero stands beside the NPC. While he runs, his last known position is some metres old.
bool StandsBy(const WorldClient& client, const Place& place, std::int32_t npcId) {
  constexpr float lag = 6;
  const auto* npc = npcTable->GetData(npcId);
  return npc && npc->sceneName == place.Scene().sceneName &&
         Distance({npc->pos_x, npc->pos_z}, client.player->location.position) <= npc->dialogRadius + lag;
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
      quests.hasChanged = true;
      return;
    }
    const bool isTalk = KindOf(*row) == QuestTitleType::MEET || KindOf(*row) == QuestTitleType::TUTORIAL_TALK;
    if (!isTalk || running->value > 0 || std::cmp_not_equal(request.npcID, row->npc_end_id) ||
        !StandsBy(client, place, row->npc_end_id))
      return;
    ++running->value;
    quests.hasChanged = true;
    return;
  }
  if (!Find(quests.scrolls, request.questID)) {
    if (const auto refusal = WhyNotAccept(hero, quests, row)) return world.Refuse(client, request, *refusal);
    CSPACKET_QUESTVALUE& quest = Begin(hero, quests, *row);
    quests.hasChanged |= quest.grade == gradeA; // the answer doesn't contain the grade
    if (HasDoneBefore(*client.player, *row)) quest.value = 1;
    if (quest.value == 0) SupplyLesson(world, client, *row);
    SupplyTickets(world, client);
  }
  world.Send(client, answer);
}

void Complete(WorldService& world, WorldClient& client, Place& place, const Request_Quest_Complete& request) {
  if (CompleteScroll(world, client, request)) return;
  Quests& quests = QuestsOf(client.player->Leader());
  const auto* quest = Find(quests.running, request.questID);
  const auto* row = questTable->GetData(request.questID);
  if (!quest || !row) return world.Refuse(client, request, Refusal::NotNow);
  const int count = KindOf(*row) == QuestTitleType::LEVELUP ? client.player->Leader().Level()
                                                            : static_cast<int>(quest->value);
  if (count < row->count_condition) return world.Refuse(client, request, Refusal::NotNow);
  if (row->npc_end_id != 0 && !StandsBy(client, place, row->npc_end_id))
    return world.Refuse(client, request, Refusal::NotHere);
  HandIn(world, client, request.questID, mainQuest, PayOf(*row, *quest));
  std::erase_if(quests.running, [&request](const auto& other) { return other.ID == request.questID; });
  quests.done.insert(row->questID);
  quests.hasChanged |= world.edition == e_Server_Mode::KW && PassQuestsWithoutButtons(quests);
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
  const Quests& quests = QuestsOf(hero);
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

auto& DeedListeners() {
  static InFileOrder<void (*)(WorldService&, Player&, QuestTitleType, std::int32_t, int)> listeners;
  return listeners;
}

// Adds the deed to all quests that ask for it. If the hero hasn't accepted such a quest yet, it starts now,
// since the client already lists it. Returns true if a quest has counted it.
bool CountInQuests(WorldService& world, Player& player, const auto& asksFor, int times) {
  Quests& quests = QuestsOf(player.Leader());
  for (const TableDataQuestMMO* row : questTable->GetDatas()) {
    if (world.givesQuests && asksFor(*row)) Give(player.Leader(), quests, row->questID, 0);
  }
  bool hasCounted = false;
  for (auto& quest : quests.running)
    hasCounted |= CountOn(questTable->GetData(quest.ID), quest.value, asksFor, times);
  return hasCounted;
}

// Lets the next update send the list. Outside of places, the client requests it when it comes back.
void NoteChange(WorldService& world, Player& player) {
  const WorldClient* client = world.ClientOf(player);
  QuestsOf(player.Leader()).hasChanged |= client && client->place;
}

// A shared deed is one that another member of the party has done.
void Count(WorldService& world, Player& player, QuestTitleType kind, std::int32_t target, int times,
           bool isShared) {
  const auto asksFor = [&](const auto& row) {
    return KindOf(row) == kind && (row.exception_condition == 0 || row.exception_condition == target);
  };
  const bool isInQuests = CountInQuests(world, player, asksFor, times);
  const bool isInScrolls = CountInScrolls(player.Leader(), asksFor, times, isShared);
  if (isInQuests || isInScrolls) NoteChange(world, player);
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

const FightFeature killsForQuests({.monsterDied = CountForQuests});
const WorldFeature quests([](WorldService& world) {
  world.On(CM_QUEST_INFO, AnswerList);
  world.On(CM_QUEST_PROGRESS, Advance);
  world.On(CM_QUEST_COMPLETE, Complete);
  world.On(CM_QUEST_GRADE_CHANGE, RenewGrade);
  world.On(CM_QUEST_DIRECTMOVE, MoveToQuest);
  world.OnUpdate(FollowQuests);
});

} // namespace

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

Receive_Quest_Complete Completed(const Hero& hero, std::uint32_t quest, std::uint32_t type) {
  Receive_Quest_Complete answer(SM_QUEST_COMPLETE);
  answer.IsScrollType = type == questOfScroll;
  answer.QuestType = type;
  answer.CompleteQuestID = quest;
  answer.m_nCurrentLevel = static_cast<std::uint32_t>(hero.Level());
  answer.m_nLevelExp = hero.totalExp;
  return answer;
}

// Items for which the bag has no room come by mail, or a full bag would end the hero's quests.
void HandIn(WorldService& world, WorldClient& client, std::uint32_t quest, std::uint32_t type,
            const Wages& pay) {
  const Gains gains = Give(world, client, pay.goods);
  const bool hasRisen = GiveExpSilently(world, client, pay.exp);
  auto answer = Completed(client.player->Leader(), quest, type);
  answer.levelUp = hasRisen;
  // Leaves out currencies: the client was notified of them, and the amount may be too large for this field.
  answer.lst_BaseItemInfo = gains.pieces;
  world.Send(client, answer);
}

void Quests::Layout(StateCodec& io) {
  io(running, done, scrolls, needless, toldLevel, isPastCounted, passed, interrupted);
  for (auto* list : {&running, &interrupted})
    std::erase_if(*list, [](const auto& quest) { return !questTable->GetData(quest.ID); });
  std::erase_if(scrolls, [](const auto& scroll) { return !scrollTable->GetData(scroll.questID); });
  if (io.Reads()) PassEarlier(*this);
}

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
  quests.hasChanged |= isNew && !WhyNotAccept(hero, quests, questTable->GetData(id));
}

bool HasDone(const Hero& hero, std::int32_t quest) {
  return QuestsOf(hero).done.contains(quest);
}

void CountFor(WorldService& world, Player& player, std::int32_t quest) {
  // The deed also counts for a quest that comes later, since it can't always be repeated. Potions are an
  // exception: they may have been put into a slot automatically.
  if (quest != eQuestIdTutorial::EQUIP_POTION) QuestsOf(player.Leader()).needless.insert(quest);
  if (CountInQuests(world, player, [quest](const auto& row) { return row.questID == quest; }, 1))
    NoteChange(world, player);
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
