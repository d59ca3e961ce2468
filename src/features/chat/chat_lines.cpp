/*
 * Turns server messages and game events into chat lines. Each CreateChatData function picks the
 * tab and the system message type, and gets its texts from the tables through the helpers at the
 * top. The result is handed to the caller, as nothing here adds it to a history. Some functions do
 * more than build a line: they open a notice through ShowNoticeMessage, offer a popup or set a red
 * dot. The two for random bosses return null if the tables don't know the boss.
 */
#include "features/chat/chat_lines.h"

#include "core/events/notices.h"
#include "core/helpers/log_mgr.h"
#include "engine/base/text_parts.h"
#include "engine/drawing/text_layout.h"
#include "features/chat/chatting_manager.h"
#include "features/chat/move_offers.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "player/items/game_item.h"
#include "player/place/world_map_area.h"
#include "player/social/guild_data.h"
#include "player/stats/number_texts.h"
#include "protocol/items/inventory.h"
#include "protocol/social/chat_notices.h"
#include "tables/local_text.h"
#include "tables/rows/event_tables.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/monster_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/popups/stage_popups.h"

using enum e_chatting_type;
using enum e_chat_systemMsg_type;

namespace {

// Light green, with the 0 to 255 channels 122, 255 and 135 written as fractions of 1.
constexpr Color speakerColor = {122 / 255.0f, 1, 135 / 255.0f, 1};

// Lines are shared because a list may remember one through a weak pointer, as ChatLineList does.
// Callers name the fields they set, and C++ requires these in the order in which ChatMessage
// declares them; the others keep their defaults.
SharedChatMessage Line(ChatMessage line) {
  return std::make_shared<ChatMessage>(std::move(line));
}

// Returns the text whose number is stored in that system variable.
std::string TextOfVariable(std::int32_t variable, std::span<const std::string> values) {
  // Values fill the text by position, so the callers' arrays must keep their order. A variable
  // that isn't found gives no text.
  const auto text = FindSystemVariable(variable);
  return text ? CommonMethod::GetLocalTextDirect(Text(*text), values) : "";
}

std::string NameOrNobody(const std::string& nickname) {
  return nickname.empty() ? Text("IDS_NotName_Display_001") : nickname;
}

// The hex code starts the colour and [-] ends it. Names from players must be escaped before they
// come here, since escaping the result would also hit these codes.
std::string Marked(const Color& color, std::string_view text) {
  return fmt::format("[{}]<{}>[-]", CommonMethod::ColorToHex(color), text);
}

// Works out the type from the number, for rewards that may be any kind of item. EquipmentName is
// for numbers known to be equipment.
std::string NameOfItem(std::int32_t item) {
  return GameItem::GetItemName(GameItem::GetItemType_ProductType(item), item);
}

std::string EquipmentName(std::uint32_t item) {
  return GameItem::GetItemName(ProductType::Equip, static_cast<std::int32_t>(item));
}

// A monster without a row has no name, and Trim makes a blank name empty as well. TextOfFind takes
// either to mean that no monster dropped the item.
std::string MonsterName(std::uint32_t monster) {
  const auto* row = TableManager::instance->tableDataWorldMonster.GetData(static_cast<std::int32_t>(monster));
  return row ? std::string(Trim(Text(row->localizeName))) : "";
}

// Returns the line about an item that a player has found. It names the monster that has dropped the item, if
// there is one.
std::string TextOfFind(const std::string& finder, ProductType type, std::uint32_t item,
                       std::uint32_t monster) {
  const auto id = static_cast<std::int32_t>(item);
  const std::string name = GameItem::GetItemName(type, id), loser = MonsterName(monster);
  // An item without a name gives no text, rather than a sentence with a gap.
  if (name.empty()) return "";
  // Item grades count from 1 and the colours from 0, so grade 1 asks for colour 0. The finder is
  // escaped, because players choose their names.
  const std::string who = Marked(speakerColor, EscapeMarkup(finder)),
                    what = Marked(GameItem::GetItemGradeColor(GameItem::GetItemGrade(type, id) - 1), name);
  // Both texts take the finder first and the item last; the second has the monster between them.
  if (loser.empty()) return Text("IDS_System_Chat_Notice_N01", who, what);
  return Text("IDS_System_Chat_Notice_N02", who, fmt::format("<{}>", loser), what);
}

// Returns the line that all messages about a changed item have in common. The caller adds the text.
ChatMessage ChangeOf(const auto& change, e_chat_systemMsg_type about) {
  // A template, so it takes any message with these field names; the enchant and transcend messages
  // use it. The nickname is stored unescaped, so callers escape it when they put it into a text.
  return {.m_user_nick = NameOrNobody(change.nickName),
          .m_character_type = static_cast<std::int32_t>(change.characterType),
          .m_chat_type = CHATTING_SYSTEM,
          .m_system_msg_type = about,
          .m_get_item_id = static_cast<std::int32_t>(change.itemID),
          .itemQuality = change.qualityGrae,
          .m_get_item_attr_id = static_cast<std::int32_t>(change.attribute.id),
          .m_get_item_attr_value = change.attribute.value};
}

SharedChatMessage UpgradeLine(const std::string& nickname, std::uint32_t item, std::uint8_t grade,
                              e_chat_systemMsg_type about, std::int32_t variable, const std::string& name) {
  const std::string who = NameOrNobody(nickname);
  // The order is fixed by the texts: player, grade, item name. An item without a name leaves the
  // line without text, but the line is still made.
  const std::string values[] = {EscapeMarkup(who), GameItem::GetStringItemGrade(grade), name};
  return Line({.m_user_nick = who,
               .m_chat_type = CHATTING_SYSTEM,
               .m_message = name.empty() ? "" : TextOfVariable(variable, values),
               .m_system_msg_type = about,
               .m_get_item_id = static_cast<std::int32_t>(item),
               .itemQuality = grade});
}

// The returned line can still be changed, which the guild war info uses to add its state.
SharedChatMessage GuildLine(e_chat_systemMsg_type about, std::string text) {
  return Line(
      {.m_chat_type = CHATTING_SYSTEM_GUILD, .m_message = std::move(text), .m_system_msg_type = about});
}

std::string TextOf(GuildWarState state) {
  switch (state) {
    case GuildWarState::PARTICIPATION:
      return Text("IDS_GuildWar_ChatMsg_Declare");
    case GuildWarState::MATCHING:
      return Text("IDS_GuildWar_ChatMsg_Prepare");
    case GuildWarState::BATTLE_START:
      return Text("IDS_GuildWar_ChatMsg_WarBegin");
    case GuildWarState::ENDED:
      return Text("IDS_GuildWar_ChatMsg_WarOver");
    // Also reached by numbers that the server sends outside the enum, since the state is converted
    // from a plain number.
    default:
      return "";
  }
}

std::string TextOfPlace(std::uint32_t region, vector2 place) {
  // Fields are looked up on the ground plane, so the height is passed as 0.
  const auto* map =
      WorldMap_Area::GetFieldTableDataBaseMap(static_cast<std::int32_t>(region), {place.x, 0, place.z});
  const auto* part = map ? TableManager::instance->tableDataRegionMap.GetData(map->region_group_id) : nullptr;
  // Covers both failures: no field at this place, and a field whose region group has no row.
  if (!part) return "";
  // The name of a castle has a place for the number of its players, which stays empty here.
  const std::string around(Trim(Text(part->name, ""))), spot = Text(map->name);
  // A castle can have the same name as its region. Saying it once avoids a text like "Keep, Keep";
  // otherwise the region comes first and the spot second.
  return around == spot ? Text("IDS_Share_Castle", spot) : Text("IDS_Share_Label", around, spot);
}

// Goes from the region to its boss number, and from there to the monster. Each failed step writes
// its own warning, and the second is skipped if the first has failed. Callers must check for null.
const TableDataWorldMonster* BossOf(std::int32_t region) {
  const auto* row = TableManager::instance->tableDataRandomBossRegion.GetData(region);
  if (!row) LogMgr::LogWarning(LogEnum::Default, "Not Found Random Boss Data. Index = {0}", region);
  const auto* boss = row ? TableManager::instance->tableDataWorldMonster.GetData(row->boss_id) : nullptr;
  if (row && !boss) LogMgr::LogWarning(LogEnum::Default, "CreateChatData_SystemRandomBoss ERR : {0}", region);
  return boss;
}

} // namespace

SharedChatMessage CreateChatData(const Receive_ChatChannel& said) {
  return Line({.m_user_nick = said.user_nickname,
               .m_character_type = static_cast<std::int32_t>(said.character_index),
               .m_chat_type = CHATTING_COMMON,
               .m_message = said.chat_msg});
}

SharedChatMessage CreateChatData(const Receive_ChatParty& said) {
  return Line({.m_user_nick = said.user_nickname,
               .m_character_type = static_cast<std::int32_t>(said.character_index),
               .m_chat_type = CHATTING_PARTY,
               .m_message = said.chat_msg});
}

// Whoever speaks in guild chat is a member, so the flag is set without asking the message.
SharedChatMessage CreateChatData(const Receive_ChatGuild& said) {
  return Line({.m_user_nick = said.user_nickname,
               .m_character_type = static_cast<std::int32_t>(said.character_index),
               .m_chat_type = CHATTING_GUILD,
               .m_message = said.chat_msg,
               .m_isGuild = true,
               .m_grade_in_guild = said.gradeInGuild});
}

// A whisper can come from outside a guild, so membership is taken from the message, and the mark
// is looked up for members alone.
SharedChatMessage CreateChatData(const Receive_ChatWhisper& said) {
  return Line({.m_user_nick = said.sender_user_nickname,
               .m_character_type = static_cast<std::int32_t>(said.character_index),
               .m_chat_type = CHATTING_WHISPER,
               .m_message = said.chat_msg,
               .m_isGuild = said.isGuildMember,
               .m_guildName = said.guild_name,
               .m_grade_in_guild = said.gradeInGuild,
               .m_guild_mark = said.isGuildMember
                                   ? GuildData::GetGuildMark(static_cast<std::int32_t>(said.guild_mark_id))
                                   : ""});
}

// Old lines from the server bring their own time, and a type of their own that tells them from new
// guild lines.
SharedChatMessage CreateChatData(const Receive_ChatGuildHistory& said) {
  return Line({.m_user_nick = said.user_nickname,
               .m_character_type = static_cast<std::int32_t>(said.character_index),
               .m_chat_type = CHATTING_GUILD,
               .m_chat_time = static_cast<std::int32_t>(said.chat_time_sec),
               .m_message = said.chat_msg,
               .m_system_msg_type = CHAT_SYSTEM_MSG_GUILD_HISTORY,
               .m_isGuild = true,
               .m_grade_in_guild = said.gradeInGuild});
}

// Carries the whole item besides its name, so the line holds the details of the shared piece. It
// goes to the common tab.
SharedChatMessage CreateChatData_System_ShareItemInfo(const Receive_ChatSystemShareItemInfo& shared) {
  const std::string name = EquipmentName(shared.sItem.itemID);
  return Line({.m_user_nick = shared.nickname,
               .m_character_type = static_cast<std::int32_t>(shared.characterType),
               .m_chat_type = CHATTING_COMMON,
               .m_message = name.empty() ? "" : Text("IDS_EquipItem_Share_Location", name),
               .m_system_msg_type = CHAT_SYSTEM_MSG_SHARE_ITEM_INFO,
               .item_info = MakeItem(shared.sItem)});
}

// The tab follows the channel in which the place was shared, after the server's number has been
// turned into the client's type.
SharedChatMessage CreateChatData_System_CharPosSharing(const Receive_ChatSystemCharPositionSharing& shared) {
  return Line({.m_user_nick = shared.nickname,
               .m_character_type = static_cast<std::int32_t>(shared.characterType),
               .m_chat_type = ChattingManager::GetServerChatTabType_Client(shared.nChatType),
               .m_message = TextOfPlace(shared.nRegionCode, shared.vPosition),
               .m_system_msg_type = CHAT_SYSTEM_MSG_CHAR_POS_SHARING,
               .m_registNo = shared.nRegistNo});
}

SharedChatMessage CreateChatData_SystemNotice(const std::string& text, e_chat_notice_alarm_type alarm) {
  const auto line = Line({.m_chat_type = CHATTING_SYSTEM,
                          .m_message = text,
                          .m_system_msg_type = CHAT_SYSTEM_MSG_NOTICE,
                          .m_notice_alarm_type = alarm});
  // Shown right here, so callers must not pass the line to ShowNoticeMessage again, or the notice
  // would open twice.
  ShowNoticeMessage(*line);
  return line;
}

// Builds the line without opening a notice. If the caller passes it to ShowNoticeMessage, it opens
// as an ordinary notice.
SharedChatMessage CreateChatData_GM_Notice(const std::string& text) {
  return Line({.m_chat_type = CHATTING_SYSTEM,
               .m_message = text,
               .m_system_msg_type = CHAT_SYSTEM_MSG_GM_NOTICE,
               .m_notice_alarm_type = e_chat_notice_alarm_type::NOTICE});
}

// Has the type of a system notice, but opens nothing and leaves the alarm at its default.
SharedChatMessage GuildApprovalOrRefuse(const std::string& text) {
  return Line(
      {.m_chat_type = CHATTING_SYSTEM, .m_message = text, .m_system_msg_type = CHAT_SYSTEM_MSG_NOTICE});
}

SharedChatMessage CreateChatData_System_Connect(e_chat_systemMsg_type whose, const std::string& nickname) {
  // Any type other than the friend one gets the text for guild members.
  const bool isFriend = whose == CHAT_SYSTEM_MSG_CONNECT_FRIEND;
  return Line({.m_user_nick = nickname,
               .m_chat_type = CHATTING_SYSTEM_CONNECT,
               .m_message = Text(isFriend ? "IDS_Chat_FriendContact" : "IDS_Chat_GuildContact",
                                 EscapeMarkup(nickname)),
               .m_system_msg_type = whose});
}

// Finds of this kind are equipment, so the type is fixed and the line has quality and attribute.
// The finder is passed on unescaped, as TextOfFind escapes it.
SharedChatMessage CreateChatData_System_GetItem(const Receive_ChatSystemGetItem& find) {
  const std::string finder = NameOrNobody(find.user_nickname);
  return Line({.m_user_nick = finder,
               .m_character_type = static_cast<std::int32_t>(find.characterType),
               .m_chat_type = CHATTING_SYSTEM,
               .m_message = TextOfFind(finder, ProductType::Equip, find.itemId, find.monsterID),
               .m_system_msg_type = CHAT_SYSTEM_MSG_GETITEM,
               .m_get_item_id = static_cast<std::int32_t>(find.itemId),
               .itemQuality = find.quality_grade,
               .m_get_item_attr_id = static_cast<std::int32_t>(find.attribute.id),
               .m_get_item_attr_value = find.attribute.value});
}

// Copies the other message into the form used above, so that both give the same line. The quality
// is narrowed to 8 bits and must fit into 0 to 255.
SharedChatMessage CreateChatData_System_GetItem(const Receive_SystemItemGet& find) {
  Receive_ChatSystemGetItem same;
  same.user_nickname = find._nickname;
  same.itemId = find._sItemInfo.item_ID;
  same.quality_grade = static_cast<std::uint8_t>(find._sItemInfo.quality_grade);
  same.attribute = {find._sItemInfo._attribute.id, static_cast<float>(find._sItemInfo._attribute.value)};
  same.characterType = find.characterType;
  same.monsterID = find._nMonsterID;
  return CreateChatData_System_GetItem(same);
}

// For items that are counted: the type comes from the number, and the line has an amount instead
// of a quality and an attribute. It shares its message type with equipment finds.
SharedChatMessage CreateChatData_System_ConsumeItem(const Receive_System_Get_Item_Consume& find) {
  const std::string finder = NameOrNobody(find.nickname);
  const auto id = static_cast<std::int32_t>(find.itemID);
  return Line(
      {.m_user_nick = finder,
       .m_chat_type = CHATTING_SYSTEM,
       .m_message = TextOfFind(finder, GameItem::GetItemType_ProductType(id), find.itemID, find.monsterID),
       .m_system_msg_type = CHAT_SYSTEM_MSG_GETITEM,
       .m_get_item_id = id,
       .m_get_item_value = static_cast<std::int32_t>(find.itemValue)});
}

SharedChatMessage CreateChatData_System_Roulette_Reward(const Receive_System_Get_Roulette_Reward& win) {
  ChatMessage line{.m_user_nick = NameOrNobody(win.nickname),
                   .m_chat_type = CHATTING_SYSTEM,
                   .m_system_msg_type = CHAT_SYSTEM_MSG_GET_ROULETTE_REWARD};
  const auto* row =
      TableManager::instance->tableDataEventRoulette.GetDataTwoKey(static_cast<std::int32_t>(win.rouletteID));
  // An unknown roulette entry still gives a line with the winner, but without item or text. The
  // result is not null.
  if (!row) return Line(std::move(line));
  line.m_get_item_id = row->resultId;
  // An amount sent by the server goes before the table's. With 50 in the table, param1 = 120 gives
  // 120 and param1 = 0 gives 50. The text below reads this field, so it must be set first.
  line.m_get_item_value = win.param1 != 0 ? static_cast<std::int32_t>(win.param1) : row->resultValue;
  line.m_message = Text("IDS_System_Chat_Notice_019", EscapeMarkup(line.m_user_nick),
                        NameOfItem(row->resultId), line.m_get_item_value);
  return Line(std::move(line));
}

SharedChatMessage CreateChatData_System_EnchantItem(const Receive_System_Enchant_Item& change) {
  // Values of enchantResultType that are announced. Any other result leaves the line without text.
  enum { success = 10, greatSuccess = 20 };
  ChatMessage line = ChangeOf(change, CHAT_SYSTEM_MSG_ENCHANT_ITEM);
  line.m_get_item_enchant_level = change.enchantLevel;
  // Both results take the same values, so they differ just in the key. The lambda reads the
  // nickname from `line`, which ChangeOf has already filled.
  const auto tell = [&](std::string_view key) {
    return Text(key, EscapeMarkup(line.m_user_nick), EquipmentName(change.itemID), change.enchantLevel);
  };
  if (change.enchantResultType == greatSuccess) line.m_message = tell("IDS_Reinforce_Notice_GreatSuccess");
  if (change.enchantResultType == success) line.m_message = tell("IDS_Reinforce_Notice_Success");
  return Line(std::move(line));
}

SharedChatMessage CreateChatData_System_TranscendItem(const Receive_System_Transcend_Item& change) {
  ChatMessage line = ChangeOf(change, CHAT_SYSTEM_MSG_TRANSCEND_ITEM);
  const std::string name = EquipmentName(change.itemID);
  // Type 1 names the option, 2 the socket, and all other numbers fall back to enchanting.
  const std::string_view what = change.transcendType == 1   ? "IDS_Option_Name"
                                : change.transcendType == 2 ? "IDS_Socket_Name"
                                                            : "IDS_Inventory_Button_Enchant";
  // The second place is the grade in UpgradeLine's order. It is held open here so that the item
  // name stays third, and what was changed comes fourth.
  const std::string values[] = {EscapeMarkup(line.m_user_nick), "", name, Text(what)};
  if (!name.empty()) line.m_message = TextOfVariable(VariableId::transcendNotice, values);
  return Line(std::move(line));
}

SharedChatMessage CreateChatData_System_Jewel_Upgrade(const Receive_System_Jewel_Upgrade& change) {
  // Jewels are stored as upgrade items, so EquipmentName would look under the wrong type.
  const std::string name =
      GameItem::GetItemName(ProductType::UpgradeItem, static_cast<std::int32_t>(change.jewelItemID));
  return UpgradeLine(change.wstrNickname, change.jewelItemID, change.jewelGrade,
                     CHAT_SYSTEM_MSG_JEWEL_UPGRADE, VariableId::gemNotice, name);
}

SharedChatMessage CreateChatData_System_Item_Upgrade(const Receive_System_Item_Upgrade& change) {
  return UpgradeLine(change.wstrNickname, change.itemID, change.itemGrade, CHAT_SYSTEM_MSG_ITEM_UPGRADE,
                     VariableId::upgradeNotice, EquipmentName(change.itemID));
}

SharedChatMessage CreateChatData_System_Item_LevelUp(const Receive_System_Item_LevelUp& change) {
  // This message's grade is not used: the line gets 0 for both the grade text and the quality.
  return UpgradeLine(change.wstrNickname, change.itemID, 0, CHAT_SYSTEM_MSG_ITEM_LEVELUP,
                     VariableId::levelNotice, EquipmentName(change.itemID));
}

SharedChatMessage CreateChatData_System_Guild(const Receive_ChatSystemGuildWarInfo& war) {
  const GuildWarState state{war.guild_war_state};
  const auto line = GuildLine(CHAT_SYSTEM_MSG_GUILD_WAR_INFO, TextOf(state));
  // GuildLine knows nothing of the war, so the state is added afterwards.
  line->guild_war_state = state;
  // Called for each state, with the server's plain number. A line that is built thus also triggers
  // this call, so build it once per message.
  ShowMovePopup(war.guild_war_state);
  return line;
}

SharedChatMessage CreateChatData_System_Guild(const Receive_ChatSystemGuildWarUserWinLose& fight) {
  const std::string attacker = EscapeMarkup(fight.attacker_nick),
                    defender = EscapeMarkup(fight.defender_nick);
  // The number of stars goes into the text for a won fight alone.
  return GuildLine(CHAT_SYSTEM_MSG_GUILD_WAR_USER_WIN_LOSE,
                   fight.isSuccess ? Text("IDS_GuildWar_ChatMsg_UserWin", attacker, defender, fight.stars)
                                   : Text("IDS_GuildWar_ChatMsg_UserLose", attacker, defender));
}

SharedChatMessage CreateChatData_System_Guild(const Receive_ChatSystemGuildWarRegularReport& report) {
  // The scores stand between the guilds: for A with 12 stars and B with 9, the values are A, 12,
  // 9, B.
  return GuildLine(CHAT_SYSTEM_MSG_GUILD_WAR_REGULAR_REPORT,
                   Text("IDS_GuildWar_ChatMsg_RegularReport", EscapeMarkup(report.guild_name_1),
                        report.total_star_1, report.total_star_2, EscapeMarkup(report.guild_name_2)));
}

// With `show`, the line announces the boss with the minutes from the table, and the other text
// names the boss alone. No notice is opened here.
SharedChatMessage CreateChatData_SystemRandomBoss(std::int32_t region, bool show) {
  const auto* boss = BossOf(region);
  if (!boss) return nullptr;
  // Comes after the null check, so an unknown region sets no red dot. The shortcuts may not exist
  // in the current scene.
  if (show && UI_Shortcut_MMO::instance) UI_Shortcut_MMO::instance->SetRedDotGradeGuide();
  const std::string name(Trim(Text(boss->localizeName)));
  // The row can be used without a check, because BossOf returns a boss only if it has found this
  // row.
  const int minutes = TableManager::instance->tableDataRandomBossRegion.GetData(region)->noticetime;
  return Line({.m_chat_type = CHATTING_SYSTEM,
               .m_message = show ? Text("IDS_Random_Boss_1", name, minutes) : Text("IDS_Random_Boss_2", name),
               .m_system_msg_type = CHAT_SYSTEM_MSG_RANDOMBOSS,
               .m_randomBossRegionId = region,
               .isShowBoss = show});
}

// For the moment the boss appears. It opens the notice itself, and the line carries the monster's
// picture for it.
SharedChatMessage CreateChatData_SystemRandomBoss_Show(std::int32_t region) {
  const auto* boss = BossOf(region);
  if (!boss) return nullptr;
  const auto line = Line({.m_chat_type = CHATTING_SYSTEM,
                          .m_message = Text("IDS_Notice4_BossAppear", Trim(Text(boss->localizeName))),
                          .m_system_msg_type = CHAT_SYSTEM_MSG_RANDOMBOSS_SHOW,
                          .m_randomBossRegionId = region,
                          .m_monsterthumbnail_path = boss->thumbnail_path});
  ShowNoticeMessage(*line);
  return line;
}

// Chooses the notice for a line: by its alarm alone outside the system tab, and by its message
// type first inside it. Lines that fit no case open nothing and simply remain chat lines.
void ShowNoticeMessage(const ChatMessage& line) {
  using enum e_chat_notice_alarm_type;
  const e_chat_notice_alarm_type alarm = line.m_notice_alarm_type;
  if (line.m_chat_type != CHATTING_SYSTEM) {
    // Outside the system tab, two alarms have a notice. Center and left alarms are ignored here,
    // though they work for system notices below.
    if (alarm == SYSTEM_NOTICE) CommonMethod::CreateEventOpenSystemNotice(line.m_message);
    if (alarm == NOTICE) CommonMethod::CreateEventOpenNotice(line.m_message);
    return;
  }
  switch (line.m_system_msg_type) {
    case CHAT_SYSTEM_MSG_NOTICE:
      if (alarm == SYSTEM_NOTICE) return CommonMethod::CreateEventOpenSystemNotice(line.m_message);
      if (alarm == CENTER_NOTICE) return CommonMethod::CreateEventOpenCenterNotice(line.m_message);
      if (alarm == LEFT_NOTICE) return CommonMethod::CreateEventOpenLeftNotice(line.m_message);
      // Takes every remaining alarm, including the default, so a system notice is shown even if
      // its alarm was never set.
      return CommonMethod::CreateEventOpenNotice(line.m_message);
    case CHAT_SYSTEM_MSG_GETITEM:
    case CHAT_SYSTEM_MSG_GM_NOTICE:
      return CommonMethod::CreateEventOpenNotice(line.m_message);
    case CHAT_SYSTEM_MSG_RANDOMBOSS:
      return CommonMethod::CreateEventOpenRandomBoss(line.m_message);
    case CHAT_SYSTEM_MSG_RANDOMBOSS_SHOW:
      // Gets the whole line instead of the text, since this notice can also use the picture stored
      // in it.
      return CommonMethod::CreateEventOpenRandomBossShow(line);
    default:
      return;
  }
}
