/*
 * Builds the chat lines about luck with items and hands them to the chat service, which tells the
 * world of the player concerned. Each `TellOf` function first decides whether its item deserves a
 * line and returns silently if not, so callers need no check of their own. It then fills the
 * packet for its kind of event, with the name that `NameOf` allows. A timer that renews itself
 * picks bots and calls some of the same functions for them, so their lines pass the same checks.
 */
#include "practice/world/luck.h"

#include "engine/base/game_time.h"
#include "practice/chat_service.h"
#include "practice/world/news.h"
#include "practice/world/settings.h"
#include "protocol/hero/hero.h"
#include "protocol/social/chat_notices.h"
#include "tables/rows/event_tables.h"
#include "tables/rows/item_tables.h"

namespace practice {

namespace {

const Table<TableDataEventRouletteType6> winnerTable("Kestrix/Event_Roulette_Type6_Define");

constexpr double secondsBetweenFinds = 300;

// A player who hides his name is sent as an empty one. The line itself still goes out, with his
// class and the item.
std::string NameOf(const Player& player) {
  const bool isHidden = Hides(player, ClientUserOptionSwitch::CUOS_ITEM_COLLECT_NICK_SHOW_DISABLE);
  return isHidden ? "" : player.nickname;
}

// Looks in the equipment table alone, so an item without a row there gets no line.
bool IsWorthTelling(std::uint32_t item) {
  const auto* row = equipmentTable->GetData(item);
  return row && row->message_notification != 0;
}

// A template, because the packets for enchanting and transcending are different types that share
// the names of these fields.
void Describe(auto& news, const Player& owner, const CSPACKET_EQUIPITEMINFO& piece) {
  news.nickName = NameOf(owner);
  news.itemID = piece.itemID;
  news.qualityGrae = piece.quality_grade;
  news.attribute = {piece.attribute.id, static_cast<float>(piece.attribute.value)};
  news.characterType = owner.leader;
}

// Announces a random success of that bot.
void GiveLuck(WorldService& world, const Player& person) {
  std::vector<const TableDataBaseItem*> treasures;
  for (const auto* row : equipmentTable->GetDatas()) {
    // Job 0 suits every class. Any other job must be that of the bot's leader, so that no bot
    // boasts of a piece for another class.
    const bool isHis = row->job == 0 || std::cmp_equal(row->job, person.leader);
    if (isHis && row->message_notification != 0) treasures.push_back(row);
  }
  if (treasures.empty()) return;
  // The number serves as an index, so this relies on `Random` leaving out its upper bound. An
  // empty list has to be ruled out before.
  const auto& treasure = *treasures[static_cast<std::size_t>(Random(0, static_cast<int>(treasures.size())))];
  CSPACKET_EQUIPITEMINFO piece;
  piece.itemID = static_cast<std::uint32_t>(treasure.id);
  piece.enchant_level = static_cast<std::uint8_t>(Random(5, 10));
  switch (Random(0, 4)) {
    case 0:
      return TellOfEnchanting(world, person, piece, Random(0, 5) == 0);
    case 1:
      return TellOfCombining(world, person, piece.itemID);
    case 2:
      return TellOfLevel(world, person, piece);
    default:
      return TellOfFind(world, person, piece.itemID);
  }
}

// Announces the success of a bot in each world where somebody plays.
void GiveLuck(WorldService& world) {
  // The first loop only creates an empty list for each world with a guest, as a side effect of
  // `operator[]`. The second adds grown bots to those lists and no others: with guests in worlds 1
  // and 3, a bot of world 2 is passed over. A list can stay empty, which is checked before one is
  // drawn.
  std::map<std::uint16_t, std::vector<std::shared_ptr<Player>>> people;
  for (const WorldGuest& guest : world.Playing()) people[guest.player->world];
  for (const auto& person : world.realm.people) {
    const auto group = people.find(person->world);
    if (group != people.end() && person->Leader().IsGrown()) group->second.push_back(person);
  }
  for (const auto& [id, group] : people) {
    if (!group.empty())
      GiveLuck(world, *group[static_cast<std::size_t>(Random(0, static_cast<int>(group.size())))]);
  }
}

// Each call sets one timer, and its callback sets the next. The setting is looked at when the time
// is up, so the chain goes on while it is off and the lines return once it is on.
void GiveLuckNowAndThen(WorldService& world) {
  world.After(secondsBetweenFinds, [&world] {
    if (world.greetsNewcomers) GiveLuck(world);
    GiveLuckNowAndThen(world);
  });
}

const WorldFeature luck(GiveLuckNowAndThen);
const News somebody("people-luck", [](WorldService& world, WorldGuest&) { GiveLuck(world); });

} // namespace

void TellOfFind(WorldService& world, const Player& finder, std::uint32_t item, std::int32_t monster) {
  if (!IsWorthTelling(item)) return;
  Receive_ChatSystemGetItem news(Chat_SM_Protocol::SM_CHAT_SYSTEM_GET_ITEM);
  news.user_nickname = NameOf(finder);
  news.characterType = finder.leader;
  news.itemId = item;
  news.monsterID = static_cast<std::uint32_t>(monster);
  world.chat.TellWorldOf(finder, news);
}

void TellOfEnchanting(WorldService& world, const Player& owner, const CSPACKET_EQUIPITEMINFO& piece,
                      bool isGreat) {
  enum Result : std::uint8_t { success = 10, greatSuccess = 20 };
  if (!IsWorthTelling(piece.itemID)) return;
  Receive_System_Enchant_Item news(Chat_SM_Protocol::SM_CHAT_SYSTEM_ENCHANT_ITEM);
  Describe(news, owner, piece);
  news.enchantLevel = piece.enchant_level;
  news.enchantResultType = isGreat ? greatSuccess : success;
  world.chat.TellWorldOf(owner, news);
}

void TellOfTranscending(WorldService& world, const Player& owner, const CSPACKET_EQUIPITEMINFO& piece,
                        std::uint8_t what) {
  if (!IsWorthTelling(piece.itemID)) return;
  Receive_System_Transcend_Item news(Chat_SM_Protocol::SM_CHAT_SYSTEM_TRANSCEND_ITEM);
  Describe(news, owner, piece);
  news.transcendType = what;
  world.chat.TellWorldOf(owner, news);
}

void TellOfCombining(WorldService& world, const Player& owner, std::uint32_t item) {
  if (!IsWorthTelling(item)) return;
  Receive_System_Item_Upgrade news(Chat_SM_Protocol::SM_CHAT_SYSTEM_ITEM_UPGRADE);
  news.wstrNickname = NameOf(owner);
  news.itemID = item;
  // The row is there, because `IsWorthTelling` has just found it.
  news.itemGrade = static_cast<std::uint8_t>(equipmentTable->GetData(item)->grade);
  world.chat.TellWorldOf(owner, news);
}

void TellOfLevel(WorldService& world, const Player& owner, const CSPACKET_EQUIPITEMINFO& piece) {
  if (!IsWorthTelling(piece.itemID)) return;
  Receive_System_Item_LevelUp news(Chat_SM_Protocol::SM_CHAT_SYSTEM_ITEM_LEVELUP);
  news.wstrNickname = NameOf(owner);
  news.itemID = piece.itemID;
  news.itemLevel = piece.level;
  world.chat.TellWorldOf(owner, news);
}

// The first row of the winner table names the first prize, which is announced even if its item is
// not marked for a line. Any other prize needs that mark.
void TellOfPrize(WorldService& world, const Player& winner, const TableDataEventRoulette& prize) {
  const auto rows = winnerTable->GetDatas();
  const bool isFirstPrize = !rows.empty() && rows.front()->itemidx == prize.resultId;
  if (!isFirstPrize && !IsWorthTelling(static_cast<std::uint32_t>(prize.resultId))) return;
  Receive_System_Get_Roulette_Reward news(Chat_SM_Protocol::SM_CHAT_SYSTEM_GET_ROULETTE_REWARD);
  news.nickname = NameOf(winner);
  news.rouletteID = static_cast<std::uint32_t>(prize.id);
  world.chat.TellWorldOf(winner, news);
}

// Gems are judged by their own table, not by `IsWorthTelling`. Only one whose `upgrade_id` is 0
// gets a line.
void TellOfGem(WorldService& world, const Player& owner, std::int32_t gem) {
  const auto* row = upgradeItemTable->GetData(gem);
  if (!row || ItemKind{row->type} != ItemKind::GEM || row->upgrade_id != 0) return;
  Receive_System_Jewel_Upgrade news(Chat_SM_Protocol::SM_CHAT_SYSTEM_JEWEL_UPGRADE);
  news.wstrNickname = NameOf(owner);
  news.jewelItemID = static_cast<std::uint32_t>(gem);
  news.jewelGrade = static_cast<std::uint8_t>(row->grade);
  world.chat.TellWorldOf(owner, news);
}

} // namespace practice
