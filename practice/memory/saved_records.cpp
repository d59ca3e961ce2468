/*
 * Decides which fields of the protocol's records go into a save, and in which order. Each function
 * passes its fields to a Codec, and the Codec that it gets decides whether they are written, read
 * or described, so one list serves all three and they can't disagree. StateCodec::MessageRecord
 * calls these functions with a ByteWriter, a ByteReader or a RecordShape. Field names are not
 * stored: order and types alone tell what a value is. Having an overload here is also what makes a
 * type a SavedRecord, which StateCodec accepts as a field.
 */
#include "practice/memory/saved_records.h"

#include "protocol/content/events.h"
#include "protocol/content/quests.h"
#include "protocol/field/player_kills.h"
#include "protocol/guild/guild_records.h"
#include "protocol/guild/guild_strength.h"
#include "protocol/guild/guild_war.h"
#include "protocol/hero/hero_look.h"
#include "protocol/hero/hero_records.h"
#include "protocol/items/collections.h"
#include "protocol/items/item_records.h"
#include "protocol/social/mail.h"
#include "protocol/social/rankings.h"

namespace practice {

void SavedFields(Codec& io, CSPACKET_CNPKRANK_BASIC& rank) {
  io(rank.nRank, rank.nUserID, rank.nScore);
  io.FixedText(rank.strNickName, 60);
}

void SavedFields(Codec& io, CSPACKET_CNRANK_BASIC& rank) {
  io(rank.nRank, rank.nUserID, rank.nScore);
  io.FixedText(rank.wstrNickName, 60);
}

void SavedFields(Codec& io, CSPACKET_EQUIPITEMINFO& piece) {
  io(piece.uniqueID, piece.itemID, piece.quality_grade, piece.level, piece.exp, piece.enchant_level,
     piece.equipType);
  // This loop stores no count. A reader goes through the options that its own record already
  // holds, so their number is part of the format, like the order.
  for (auto& option : piece.list_random_option) io(option.statusID, option.value);
  io(piece.attribute.id, piece.attribute.value, piece.list_jewel, piece.equipSet, piece.belong,
     piece.itemLock);
}

void SavedFields(Codec& io, CSPACKET_EVENT_MISSION& mission) {
  io(mission.event_ID, mission.mission_ID, mission.value, mission.isReward);
}

void SavedFields(Codec& io, CSPACKET_Guild_Char_Unit_Injection& given) {
  io(given.mercValue, given.mercBossValue, given.towerValue, given.lastDate);
}

void SavedFields(Codec& io, CSPACKET_Guild_Grow_Target& target) {
  io(target.growTargetMerc, target.growTargetMercBoss, target.growTargetTower);
}

void SavedFields(Codec& io, CSPACKET_Guild_War_History& war) {
  io(war.opponentGuildIdx, war.opponentName, war.opponentMarkId, war.opponentMasterNick, war.opponentCharType,
     war.opponentCharLevel, war.score, war.destroy, war.winCnt, war.starCnt, war.opponentScore,
     war.opponentDestroy, war.opponentWinCnt, war.opponentStarCnt, war.exp, war.guild_gold, war.guild_seal);
}

void SavedFields(Codec& io, CSPACKET_Guild_War_Setting& setting) {
  io(setting.slot, setting.type, setting.id);
}

void SavedFields(Codec& io, CSPACKET_Guild_War_Unit& unit) {
  io(unit.warUnitId, unit.warUnitType, unit.warUnitExp, unit.warUnitLevel);
}

void SavedFields(Codec& io, CSPACKET_INVEN_COUNT_INFO& stack) {
  io(stack.item_id, stack.item_qty);
}

void SavedFields(Codec& io, CSPACKET_MONSTERBOOKINFO& entry) {
  io(entry.nIndex, entry.nValue);
}

void SavedFields(Codec& io, CSPACKET_PK_HISTROY& kill) {
  io(kill.type, kill.nickName);
}

void SavedFields(Codec& io, CSPACKET_POST_INFO& post) {
  // The calls are split because a fixed text needs its own call, but they still form one sequence.
  // Gathering the numbers in a single call would move them in front of the texts, and older saves
  // would be read wrongly.
  io(post.nPostIdx);
  io.FixedText(post.wstrSendernickName, 60);
  io(post.nSenderCharType);
  io.FixedText(post.wstrSenderGuildName, 50);
  io(post.nSenderGuildMark, post.nPostType, post.nPostTextIdx);
  io.FixedText(post.wstrMessage, 102);
  io(post.nExpireDateUnix, post.nItemType, post.nItemID, post.nItemValue, post.nPostRead);
}

void SavedFields(Codec& io, CSPACKET_QUESTSCROLLINFO& scroll) {
  io(scroll.partyIndex, scroll.scrollType, scroll.questID, scroll.value);
}

void SavedFields(Codec& io, CSPACKET_QUESTVALUE& quest) {
  io(quest.ID, quest.value, quest.grade, quest.changeCount);
}

void SavedFields(Codec& io, CSPACKET_SKILLBOOKITEMINFO& book) {
  io(book.nSkillBookIdx, book.nID, book.nPercent, book.nLifeTime, book.nValue, book.belong);
}

void SavedFields(Codec& io, CSPACKET_SKILLINFO& skill) {
  io(skill.skillID, skill.skillLevel);
  // Id and level alternate: with two runes, the order is skillID, skillLevel, nID, nLv, nID, nLv,
  // slotNum. No count is stored, so another number of runes would shift all fields from slotNum
  // on.
  for (auto& rune : skill.listRune) io(rune.nID, rune.nLv);
  io(skill.slotNum, skill.unlockLevel, skill.sortIndex, skill.skillBookIdx, skill.unlockedFormItem);
}

void SavedFields(Codec& io, CSPACKET_VEHICLE& mount) {
  io(mount.dbIndex, mount.id, mount.level, mount.equip, mount.equipItems);
}

void SavedFields(Codec& io, vector2& position) {
  io(position.x, position.z);
}

} // namespace practice
