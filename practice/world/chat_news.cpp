// Debug commands that send each kind of message of the chat server.
#include "practice/chat_service.h"
#include "practice/world/news.h"
#include "practice/world_service.h"
#include "protocol/social/chat_notices.h"

namespace practice {

namespace {

// Sample ids that the messages below share. They go out as they are; no table is asked about them
// here.
constexpr std::uint32_t sword = 11015001, gem = 41001001, potion = 53001001, wolf = 20010003;

// Builds a message, lets `fill` set its fields and sends it to this guest alone. Callers must name
// Message, since it cannot be deduced from a lambda; `auto&` in the lambda then becomes that type.
// Nothing ties `id` to Message, so each call has to name a pair that belongs together.
template <class Message>
void Tell(WorldService& world, WorldGuest& guest, Chat_SM_Protocol id,
          const std::function<void(Message&)>& fill = {}) {
  Message message(id);
  // Without `fill` the message goes out just as its constructor left it. The same holds for each
  // field that a lambda does not set.
  if (fill) fill(message);
  world.chat.Tell(*guest.player, message);
}

// The numbers are template arguments so that each pair gives a plain function of world and guest,
// the same shape as Ban and the others. A kind above 255 does not compile.
template <std::uint32_t id, std::uint8_t kind>
void TellSystem(WorldService& world, WorldGuest& guest) {
  world.chat.TellSystemMessage(*guest.player, id, kind);
}

// Only the message is sent; nothing here keeps the guest from chatting.
void Ban(WorldService& world, WorldGuest& guest) {
  using enum Chat_SM_Protocol;
  Tell<Receive_ChatSystemPunishmentInfo>(world, guest, SM_CHAT_SYSTEM_PUNISHMENT_INFO,
                                         [](auto& ban) { ban.rest_second = 5; });
}

// Sends one of each line about items, straight to the guest. Unlike the functions in
// item_announcements.cpp it asks neither the item's row nor the option that hides names, so the
// lines go out whatever those say.
void AnnounceItems(WorldService& world, WorldGuest& guest) {
  using enum Chat_SM_Protocol;
  Tell<Receive_ChatSystemGetItem>(world, guest, SM_CHAT_SYSTEM_GET_ITEM, [](auto& find) {
    // The messages spell their fields differently, such as user_nickname, nickname, nickName and
    // wstrNickname, so each one is filled by itself.
    find.user_nickname = "Rowan";
    find.itemId = sword;
    find.monsterID = wolf;
  });
  Tell<Receive_System_Get_Item_Consume>(world, guest, SM_CHAT_SYSTEM_GET_ITEM_CONSUME, [](auto& find) {
    find.nickname = "Rowan";
    find.itemID = potion;
    find.itemValue = 5;
  });
  Tell<Receive_System_Get_Roulette_Reward>(world, guest, SM_CHAT_SYSTEM_GET_ROULETTE_REWARD, [](auto& win) {
    win.nickname = "Rowan";
    win.rouletteID = 11;
  });
  Tell<Receive_System_Enchant_Item>(world, guest, SM_CHAT_SYSTEM_ENCHANT_ITEM, [](auto& change) {
    change.nickName = "Rowan";
    change.itemID = sword;
    change.enchantLevel = 7;
    // The number that AnnounceEnchanting sends for a great success; a plain one would be 10.
    change.enchantResultType = 20;
  });
  Tell<Receive_System_Transcend_Item>(world, guest, SM_CHAT_SYSTEM_TRANSCEND_ITEM, [](auto& change) {
    change.nickName = "Rowan";
    change.itemID = sword;
    change.transcendType = 1;
  });
  Tell<Receive_System_Jewel_Upgrade>(world, guest, SM_CHAT_SYSTEM_JEWEL_UPGRADE, [](auto& change) {
    change.wstrNickname = "Rowan";
    change.jewelItemID = gem;
    change.jewelGrade = 4;
  });
  Tell<Receive_System_Item_Upgrade>(world, guest, SM_CHAT_SYSTEM_ITEM_UPGRADE, [](auto& change) {
    change.wstrNickname = "Rowan";
    change.itemID = sword;
    change.itemGrade = 5;
  });
  Tell<Receive_System_Item_LevelUp>(world, guest, SM_CHAT_SYSTEM_ITEM_LEVELUP, [](auto& change) {
    change.wstrNickname = "Rowan";
    change.itemID = sword;
    change.itemLevel = 9;
  });
}

// Nobody joins or leaves a guild by this: the guest merely gets the messages, one after the other.
void AnnounceGuild(WorldService& world, WorldGuest& guest) {
  using enum Chat_SM_Protocol;
  Tell<Receive_ChatSystemGuildMemberConnect>(world, guest, SM_CHAT_GUILD_MEMBER_CONNECT,
                                             [](auto& online) { online.nick = "Rowan"; });
  Tell<Receive_ChatSystem_Guild_Approval_OK>(world, guest, SM_CHAT_SYSTEM_GUILD_APPROVAL_OK,
                                             [](auto& guild) { guild.m_wstrGuildName = "Owls"; });
  // Another guild than in the approval above, so that the two answers can be told apart in the
  // chat.
  Tell<Receive_ChatSystem_Guild_Approval_Refuse>(world, guest, SM_CHAT_SYSTEM_GUILD_APPROVAL_REFUSE,
                                                 [](auto& guild) { guild.m_wstrGuildName = "Foxes"; });
  Tell<Receive_ChatSystem_Guild_Member_Exile>(world, guest, SM_CHAT_SYSTEM_GUILD_MEMBER_EXILE,
                                              [](auto& guild) { guild.m_wstrGuildName = "Owls"; });
  Tell<Receive_Castle_Auction_Rank_Change>(world, guest, SM_CHAT_SYSTEM_CASTLE_AUCTION_RANK_CHANGE,
                                           [](auto& change) { change.messageID = 1006; });
}

// Goes through the messages of a guild war and of fights between players. No war is begun and no
// stars are counted; the values are made up here.
void AnnounceWar(WorldService& world, WorldGuest& guest) {
  using enum Chat_SM_Protocol;
  Tell<Receive_ChatSystemGuildWarInfo>(world, guest, SM_CHAT_SYSTEM_GUILD_WAR_INFO,
                                       [](auto& war) { war.guild_war_state = 4; });
  Tell<Receive_ChatSystemGuildWarUserBattleStart>(world, guest, SM_CHAT_SYSTEM_GUILD_WAR_USER_BATTLE_START,
                                                  [](auto& fight) {
                                                    fight.attacker = "Rowan";
                                                    fight.defender = "Aru";
                                                  });
  Tell<Receive_ChatSystemGuildWarUserWinLose>(world, guest, SM_CHAT_SYSTEM_GUILD_WAR_USER_WIN_LOSE,
                                              [](auto& fight) {
                                                // The attacker's side of the result: Rowan wins
                                                // against Aru with 3 stars.
                                                fight.isSuccess = true;
                                                fight.attacker_nick = "Rowan";
                                                fight.defender_nick = "Aru";
                                                fight.stars = 3;
                                              });
  Tell<Receive_ChatSystemGuildWarRegularReport>(world, guest, SM_CHAT_SYSTEM_GUILD_WAR_REGULAR_REPORT,
                                                [](auto& report) {
                                                  report.guild_name_1 = "Owls";
                                                  // Unequal totals, 12 against 9, make it visible if
                                                  // the two guilds get mixed up.
                                                  report.total_star_1 = 12;
                                                  report.guild_name_2 = "Foxes";
                                                  report.total_star_2 = 9;
                                                });
  // Has no `fill`, as the id alone is what it has to tell.
  Tell<Receive_ChatSystem_Guild_War_NoMatching>(world, guest, SM_CHAT_SYSTEM_GUILD_WAR_NOMATCHING);
  Tell<ReceiveChatSystemGuildHostileSet>(world, guest, SM_CHAT_SYSTEM_GUILD_HOSTILE_SET, [](auto& war) {
    war.guildName = "Owls";
    war.hostileGuildName = "Foxes";
  });
  Tell<ReceiveChatSystemPKKill>(world, guest, SM_CHAT_SYSTEM_PK_KILL, [](auto& kill) {
    kill.killerName = "Rowan";
    kill.killedName = "Aru";
  });
}

// Sends the notices that belong neither to items nor to guilds: a friend who comes online, a word
// from the administrators and a full mailbox.
void AnnounceNotices(WorldService& world, WorldGuest& guest) {
  using enum Chat_SM_Protocol;
  Tell<Receive_ChatSystemFriendConnect>(world, guest, SM_CHAT_FRIEND_CONNECT,
                                        [](auto& online) { online.nick = "Rowan"; });
  // Holds `world` by reference, which is fine because Tell calls the lambda before it returns. The
  // text passes through InItsTongue rather than going out as written here.
  Tell<Receive_Chat_System_Admin_Notice>(world, guest, SM_CHAT_SYSTEM_ADMIN_NOTICE, [&world](auto& notice) {
    notice.noticeMsg = world.realm.InItsTongue("The servers rest in ten minutes.");
  });
  Tell<Receive_POST_DEST_SIZE_FULL>(world, guest, SM_CHAT_SYSTEM_POST_DEST_SIZE_FULL);
}

// Differs from the next three only in its template arguments, so another system message needs just
// one more line like this and no function of its own.
const News auction("chat-auction", TellSystem<1006, 0>);
const News raid("chat-raid", TellSystem<1102, 0>);
const News bossInMinutes("chat-boss", TellSystem<1001, 1>);
const News boss("chat-boss-soon", TellSystem<1002, 2>);
const News ban("chat-ban", Ban);
const News items("chat-items", AnnounceItems);
const News guild("chat-guild", AnnounceGuild);
const News war("chat-war", AnnounceWar);
const News notices("chat-notices", AnnounceNotices);

} // namespace

} // namespace practice
