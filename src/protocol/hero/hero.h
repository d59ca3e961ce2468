/*
 * Defines the messages about the player's hero and about other heroes. Most are notices with a few
 * values that the client takes over as they are; the requests cover restoring experience,
 * renaming, options, job steps, resting, alarms and looking up another hero. Layout passes the
 * fields to the Codec in wire order, so order and width have to match the server's.
 */
#pragma once
#include "protocol/hero/hero_records.h"
#include "protocol/items/item_records.h"
#include "protocol/wire/packet.h"

// The server's data about the player's hero as a whole, and about other heroes on request: name, level,
// wealth, alarms.
void AddHeroMessages(MessageTable& table);

struct Receive_Hero_Levelup : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // The type declares no objectID; the one used here is inherited from the packet base.
  void Layout(Codec& io) override { io(objectID); }
};

struct Receive_Hero_ExpLevel_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t totalExp = 0;
  // 16 bits here, but characterLevel in Receive_Hero_LostExp_Restore has 32, so the two messages
  // can't share one layout.
  std::uint16_t characterLevel = 0;
  void Layout(Codec& io) override { io(totalExp, characterLevel); }
};

struct Receive_Hero_LostExp_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t lostExp = 0;
  std::uint8_t freeRestore = 0;
  std::uint8_t freeRestoremax = 0;
  void Layout(Codec& io) override { io(lostExp, freeRestore, freeRestoremax); }
};

struct Request_Hero_LostExp_Restore : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint8_t restoreType = 0; // 1 free, 2 for gold, 3 for crystals, 4 for an item
  void Layout(Codec& io) override { io(restoreType); }
};

// Carries the resulting total and level as well as the amount restored. If 300 is restored to a
// total of 1000, finalTotalExp is 1300, so restoreExp must not be added again.
struct Receive_Hero_LostExp_Restore : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t finalTotalExp = 0;
  std::uint32_t characterLevel = 0;
  std::uint64_t restoreExp = 0;
  void Layout(Codec& io) override { io(finalTotalExp, characterLevel, restoreExp); }
};

struct Receive_Hero_HPChange : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t hp = 0;
  std::uint32_t maxHp = 0;
  void Layout(Codec& io) override { io(hp, maxHp); }
};

struct Receive_Hero_SpeedChange : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  float moveSpeed = 0;
  float attackSpeed = 0;
  void Layout(Codec& io) override;
};

// Gives the resulting 64-bit value, not a difference, so the client replaces its own value with
// it.
struct Receive_Hero_Wealth_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t wealth_id = 0;
  std::uint64_t final_value = 0;
  void Layout(Codec& io) override { io(wealth_id, final_value); }
};

// Unlike Receive_Hero_Wealth_Info it has two values, both of 32 bits, although wealth_id comes
// first in both.
struct Receive_Hero_Wealth_Point_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t wealth_id = 0;
  std::uint32_t cur_value = 0;
  std::uint32_t final_value = 0;
  void Layout(Codec& io) override { io(wealth_id, cur_value, final_value); }
};

// Says which wealth has something new but gives no amount.
struct Receive_HeroNewPoint : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t wealth_id = 0;
  void Layout(Codec& io) override { io(wealth_id); }
};

struct Receive_Hero_BattlePower_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t battle_power = 0;
  void Layout(Codec& io) override { io(battle_power); }
};

struct Request_Hero_Nickname_Change : RequestPacket {
  using RequestPacket::RequestPacket;
  std::string wstrNewNickName;
  // The new name goes through FixedText with 60, as in Request_HeroOtherHeroInfo, while the reply
  // passes its name as a plain string. Request and reply therefore need different layouts.
  void Layout(Codec& io) override { io.FixedText(wstrNewNickName, 60); }
};

struct Receive_Hero_NickName_Change : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::string wstrNewNickName;
  void Layout(Codec& io) override { io(wstrNewNickName); }
};

struct Receive_Hero_NickName_Changed : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // Tells whose name has changed, which the reply to the hero's own request has no field for.
  std::uint32_t nObjectID = 0;
  std::string wstrNewNickName;
  void Layout(Codec& io) override { io(nObjectID, wstrNewNickName); }
};

// The values start at 0, so an optionID left at its default means CUOS_CHARACTER_INFO_SHOW_DISABLE
// and not "no option". CSPACKET_HEROINFO_DETAIL packs these switches into one integer, so new
// values have to leave room for a bit there.
NAMED_ENUM(ClientUserOptionSwitch, std::uint8_t, CUOS_CHARACTER_INFO_SHOW_DISABLE = 0,
           CUOS_ITEM_COLLECT_NICK_SHOW_DISABLE = 1)

struct Request_Hero_Option_Switch_Change : RequestPacket {
  using RequestPacket::RequestPacket;
  ClientUserOptionSwitch optionID{};
  std::uint8_t enable = 0;
  void Layout(Codec& io) override { io(optionID, enable); }
};

struct Receive_Hero_Option_Switch_Change : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  ClientUserOptionSwitch optionID{};
  // Called disable here but enable in the request, so the names alone don't show that both bytes
  // have the same sense.
  std::uint8_t disable = 0;
  void Layout(Codec& io) override { io(optionID, disable); }
};

// Has no fields; the step reached comes back as jobStep in the reply.
struct Request_JobUpgrade : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_JobUpgrade : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint8_t jobStep = 0;
  void Layout(Codec& io) override { io(jobStep); }
};

// Arrives without a request and announces whether an upgrade is possible; the upgrade itself is a
// separate exchange.
struct Receive_JobUpgradable : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint8_t nUpgradable = 0;
  void Layout(Codec& io) override { io(nUpgradable); }
};

struct Receive_SeasonReward : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint8_t nFreebattleSeasonReward = 0;
  std::uint8_t nCombatSeasonReward = 0; // 1 if the client has to show a reward of the arena's season
  void Layout(Codec& io) override;
};

// The same flag serves to begin and to end the rest, and the reply carries it back. What the rest
// earned comes in Receive_Hero_RestGame_Reward.
struct Request_HeroRest : RequestPacket {
  using RequestPacket::RequestPacket;
  bool bisRest = false;
  void Layout(Codec& io) override { io(bisRest); }
};

struct Receive_HeroRest : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  bool bisRest = false;
  void Layout(Codec& io) override { io(bisRest); }
};

struct Receive_Hero_RestGame_Reward : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t nExp = 0;
  std::uint64_t nGold = 0;
  std::uint64_t nGreenRuby = 0;
  std::uint64_t nRedRuby = 0;
  void Layout(Codec& io) override { io(nExp, nGold, nGreenRuby, nRedRuby); }
};

// Has no fields and is registered without a reply type, so code that sends it can't wait for one
// answer paired with it.
struct Request_HERO_INVENINFO : RequestPacket {
  using RequestPacket::RequestPacket;
};

NAMED_ENUM(RedDotType, std::uint8_t, GuildAttended = 10)

struct RequestHeroRedDotInfo : RequestPacket {
  using RequestPacket::RequestPacket;
  // Starts at 0, which no enumerator names, so it has to be set before sending: GuildAttended is
  // 10.
  RedDotType redDotType{};
  void Layout(Codec& io) override { io(redDotType); }
};

struct ReceiveHeroRedDotInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // Repeats the type that was asked for, so the answer can be matched to its alarm without
  // remembering the request.
  RedDotType redDotType{};
  bool exist = false;
  void Layout(Codec& io) override { io(redDotType, exist); }
};

// Covers post and friend requests in one message, while the later notices treat them separately.
struct Receive_HeroNewDataExists : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  bool bPostExists = false;
  bool bFriendRequestExists = false;
  void Layout(Codec& io) override { io(bPostExists, bFriendRequestExists); }
};

struct Receive_HeroNewPostExists : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  bool bPostExists = false;
  void Layout(Codec& io) override { io(bPostExists); }
};

// Same layout as ReceiveHeroRegionTimerInfo below. The two stay separate types because each is
// registered for its own id.
struct ReceiveHeroRegionTimeLimitInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t remainTime = 0;
  void Layout(Codec& io) override { io(remainTime); }
};

struct ReceiveHeroRegionTimerInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t remainTime = 0;
  void Layout(Codec& io) override { io(remainTime); }
};

struct Request_HeroOtherHeroInfo : RequestPacket {
  using RequestPacket::RequestPacket;
  std::string nickName;
  std::int32_t char_type = 0; // 0 for the hero that the player leads
  void Layout(Codec& io) override {
    // The name comes before char_type and needs a call of its own, as FixedText takes the extra
    // argument.
    io.FixedText(nickName, 60);
    io(char_type);
  }
};

// Everything that is shown about another hero, in one reply. The three stage ids and the two ranks
// are neighbours of equal type, so exchanging two of them in Layout would go unnoticed by the
// compiler.
struct Receive_HeroOtherHeroInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::string nickname;
  std::uint32_t char_type = 0;
  std::uint32_t char_level = 0;
  std::uint32_t char_battle_power = 0;
  std::uint8_t jobStep = 0;
  std::string guild_name;
  std::uint32_t grade_in_guild = 0;
  std::uint32_t guild_mark_id = 0;
  std::vector<CSPACKET_EQUIPITEMINFO> listEquips;
  std::vector<CSPACKET_EQUIPITEMINFO> listEquipCostumes;
  // Four bytes of fixed length, unlike the two lists of equipment before it.
  std::array<std::uint8_t, 4> costume_show{};
  std::uint32_t story_stage_id = 0;
  std::uint32_t trial_stage_id = 0;
  std::uint32_t seal_stage_id = 0;
  std::uint32_t combat_grade = 0;
  std::uint64_t combat_rank = 0;
  std::uint64_t battle_power_rank = 0;
  std::uint32_t attend_check_count = 0;
  bool is_my_friend = false;
  bool disableCharInfoShow = false;
  void Layout(Codec& io) override {
    io(nickname, char_type, char_level, char_battle_power, jobStep, guild_name, grade_in_guild, guild_mark_id,
       listEquips, listEquipCostumes, costume_show, story_stage_id, trial_stage_id, seal_stage_id,
       combat_grade, combat_rank, battle_power_rank, attend_check_count, is_my_friend, disableCharInfoShow);
  }
};

// A short record for a hero on the map, found by objectID, whereas Request_HeroOtherHeroInfo finds
// one by nickname.
struct CSPACKET_OTHERHEROINFO {
  std::uint32_t objectID = 0;
  std::uint32_t character = 0;
  std::int32_t power = 0;
  void Layout(Codec& io) { io(objectID, character, power); }
};

struct Request_Map_Hero_Info : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t objectID = 0;
  void Layout(Codec& io) override { io(objectID); }
};

struct Receive_Map_Hero_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_OTHERHEROINFO heroInfo;
  void Layout(Codec& io) override { io(heroInfo); }
};
