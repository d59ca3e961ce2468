/*
 * Puts lines about items into the chat of a player's world. Each Announce function first asks
 * whether the event deserves a line and returns without a word if not; otherwise it fills one
 * message and hands it to world.chat.SendToWorldOf. Most of them go by the item's row in
 * equipmentTable, while prizes and gems have tests of their own. Bots use the same functions: a
 * timer picks a bot in each world where somebody plays and lets GiveLuck invent a success, which
 * passes the same tests as a player's.
 */
#include "practice/world/chat/item_announcements.h"

#include "engine/base/game_time.h"
#include "practice/chat_service.h"
#include "practice/world/bots/companions.h"
#include "practice/world/debug_commands.h"
#include "practice/world/settings/settings.h"
#include "protocol/hero/hero.h"
#include "protocol/social/chat_notices.h"
#include "tables/rows/event_tables.h"
#include "tables/rows/item_tables.h"

namespace practice {

namespace {

const Table<TableDataEventRouletteType6> winnerTable("Kestrix/Event_Roulette_Type6_Define");

constexpr double secondsBetweenFinds = 300;

// The option only takes away the nickname. The line still goes out, with the item and the other
// details.
std::string NameOf(const Player& player) {
  const bool isHidden = Hides(player, ClientUserOptionSwitch::CUOS_ITEM_COLLECT_NICK_SHOW_DISABLE);
  return isHidden ? "" : player.nickname;
}

// An id without a row in equipmentTable is never worth a line, so callers may pass ids of other
// kinds of items.
bool IsWorthAnnouncing(std::uint32_t item) {
  const auto* row = equipmentTable->GetData(item);
  return row && row->message_notification != 0;
}

// Fills what the messages for enchanting and transcending have in common; it is a template because
// they are separate types with equally named fields.
void Describe(auto& update, const Player& owner, const CSPACKET_EQUIPITEMINFO& piece) {
  update.nickName = NameOf(owner);
  update.itemID = piece.itemID;
  update.qualityGrae = piece.quality_grade;
  update.attribute = {piece.attribute.id, static_cast<float>(piece.attribute.value)};
  update.characterType = owner.leader;
}

// Announces a random success of that bot.
void GiveLuck(WorldService& world, const Player& person) {
  std::vector<const TableDataBaseItem*> treasures;
  for (const auto* row : equipmentTable->GetDatas()) {
    // Job 0 fits every character; other pieces must belong to the bot's leader. Only items with a
    // notification are collected, or the Announce functions would drop them silently.
    const bool isHis = row->job == 0 || std::cmp_equal(row->job, person.leader);
    if (isHis && row->message_notification != 0) treasures.push_back(row);
  }
  if (treasures.empty()) return;
  // Needs a Random that leaves out its upper bound, as the size itself is no valid index. By the
  // same rule the level below is 5 to 9, and the default case stands for 3.
  const auto& treasure = *treasures[static_cast<std::size_t>(Random(0, static_cast<int>(treasures.size())))];
  CSPACKET_EQUIPITEMINFO piece;
  piece.itemID = static_cast<std::uint32_t>(treasure.id);
  piece.enchant_level = static_cast<std::uint8_t>(Random(5, 10));
  switch (Random(0, 4)) {
    case 0:
      return AnnounceEnchanting(world, person, piece, Random(0, 5) == 0);
    case 1:
      return AnnounceCombining(world, person, piece.itemID);
    case 2:
      return AnnounceLevel(world, person, piece);
    default:
      return AnnounceFind(world, person, piece.itemID);
  }
}

// Announces the success of a bot in each world where somebody plays.
void GiveLuck(WorldService& world) {
  std::map<std::uint16_t, std::vector<std::shared_ptr<Player>>> bots;
  // Only makes an empty group for each world with a client. Bots of worlds without a group are
  // left out below.
  for (const WorldClient& client : world.Playing()) bots[client.player->world];
  for (const auto& person : world.realm.bots) {
    const auto group = bots.find(person->world);
    if (group != bots.end() && IsSeasoned(*person)) group->second.push_back(person);
  }
  for (const auto& [id, group] : bots) {
    // A world may have clients but no seasoned bot, and an empty group has nobody to pick.
    if (!group.empty())
      GiveLuck(world, *group[static_cast<std::size_t>(Random(0, static_cast<int>(group.size())))]);
  }
}

// Each run plans the next one, so the chain goes on even while greetsNewcomers is off, and a
// change of that setting counts from the next run.
void GiveLuckNowAndThen(WorldService& world) {
  world.After(secondsBetweenFinds, [&world] {
    if (world.greetsNewcomers) GiveLuck(world);
    GiveLuckNowAndThen(world);
  });
}

const WorldFeature luck(GiveLuckNowAndThen);
// Does not ask greetsNewcomers. RunDebugCommand calls it once for each client in a place, so two
// such clients bring two rounds of luck.
const DebugCommand somebody("bots-luck", [](WorldService& world, WorldClient&) { GiveLuck(world); });

} // namespace

void AnnounceFind(WorldService& world, const Player& finder, std::uint32_t item, std::int32_t monster) {
  if (!IsWorthAnnouncing(item)) return;
  Receive_ChatSystemGetItem update(Chat_SM_Protocol::SM_CHAT_SYSTEM_GET_ITEM);
  update.user_nickname = NameOf(finder);
  update.characterType = finder.leader;
  update.itemId = item;
  update.monsterID = static_cast<std::uint32_t>(monster);
  world.chat.SendToWorldOf(finder, update);
}

void AnnounceEnchanting(WorldService& world, const Player& owner, const CSPACKET_EQUIPITEMINFO& piece,
                        bool isGreat) {
  enum Result : std::uint8_t { success = 10, greatSuccess = 20 };
  if (!IsWorthAnnouncing(piece.itemID)) return;
  Receive_System_Enchant_Item update(Chat_SM_Protocol::SM_CHAT_SYSTEM_ENCHANT_ITEM);
  Describe(update, owner, piece);
  update.enchantLevel = piece.enchant_level;
  update.enchantResultType = isGreat ? greatSuccess : success;
  world.chat.SendToWorldOf(owner, update);
}

void AnnounceTranscending(WorldService& world, const Player& owner, const CSPACKET_EQUIPITEMINFO& piece,
                          std::uint8_t what) {
  if (!IsWorthAnnouncing(piece.itemID)) return;
  Receive_System_Transcend_Item update(Chat_SM_Protocol::SM_CHAT_SYSTEM_TRANSCEND_ITEM);
  Describe(update, owner, piece);
  update.transcendType = what;
  world.chat.SendToWorldOf(owner, update);
}

void AnnounceCombining(WorldService& world, const Player& owner, std::uint32_t item) {
  if (!IsWorthAnnouncing(item)) return;
  Receive_System_Item_Upgrade update(Chat_SM_Protocol::SM_CHAT_SYSTEM_ITEM_UPGRADE);
  update.wstrNickname = NameOf(owner);
  update.itemID = item;
  // IsWorthAnnouncing has already found a row for this item, so Row is not asked for an unknown
  // id.
  update.itemGrade = static_cast<std::uint8_t>(equipmentTable.Row(item).grade);
  world.chat.SendToWorldOf(owner, update);
}

void AnnounceLevel(WorldService& world, const Player& owner, const CSPACKET_EQUIPITEMINFO& piece) {
  if (!IsWorthAnnouncing(piece.itemID)) return;
  Receive_System_Item_LevelUp update(Chat_SM_Protocol::SM_CHAT_SYSTEM_ITEM_LEVELUP);
  update.wstrNickname = NameOf(owner);
  update.itemID = piece.itemID;
  update.itemLevel = piece.level;
  world.chat.SendToWorldOf(owner, update);
}

void AnnouncePrize(WorldService& world, const Player& winner, const TableDataEventRoulette& prize) {
  const auto rows = winnerTable->GetDatas();
  // The item in the first row of winnerTable gets a line even if its own row asks for none.
  const bool isFirstPrize = !rows.empty() && rows.front()->itemidx == prize.resultId;
  if (!isFirstPrize && !IsWorthAnnouncing(static_cast<std::uint32_t>(prize.resultId))) return;
  Receive_System_Get_Roulette_Reward update(Chat_SM_Protocol::SM_CHAT_SYSTEM_GET_ROULETTE_REWARD);
  update.nickname = NameOf(winner);
  update.rouletteID = static_cast<std::uint32_t>(prize.id);
  world.chat.SendToWorldOf(winner, update);
}

void AnnounceGem(WorldService& world, const Player& owner, std::int32_t gem) {
  const auto* row = upgradeItemTable->GetData(gem);
  // Gems are looked up in upgradeItemTable, and message_notification plays no part: a gem with an
  // upgrade_id other than 0 gets no line.
  if (!row || ItemKind{row->type} != ItemKind::GEM || row->upgrade_id != 0) return;
  Receive_System_Jewel_Upgrade update(Chat_SM_Protocol::SM_CHAT_SYSTEM_JEWEL_UPGRADE);
  update.wstrNickname = NameOf(owner);
  update.jewelItemID = static_cast<std::uint32_t>(gem);
  update.jewelGrade = static_cast<std::uint8_t>(row->grade);
  world.chat.SendToWorldOf(owner, update);
}

} // namespace practice
