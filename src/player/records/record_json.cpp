/*
 * Defines which members of the account, mail, quest and ranking records appear in JSON, and under
 * which keys. A result first lists the fields of RES_BASE and an entity usually those of
 * RES_BASEEntity, then its own; simple entries have no such base and start with their own fields.
 * The base call is qualified by class name, because a plain call to Fields would run the same
 * method again without end. A member that isn't listed here doesn't take part in the JSON, so a
 * new member needs a line here as well.
 */
#include "net/web/json_fields.h"
#include "player/account/account_record.h"
#include "player/records/mail_records.h"
#include "player/records/player_json.h"
#include "player/records/quest_records.h"
#include "player/records/ranking_records.h"
#include "player/stats/character_status.h"

void RES_INIT::Fields(JsonFields& io) {
  RES_BASE::Fields(io);
  // The nickname alone goes through TextOrNull; the other fields use the plain call. Keep the
  // difference, since a missing name needn't look like an empty one.
  io.TextOrNull("NickName", NickName);
  io("AccountID", AccountID);
  io("Gold", Gold);
  io("Crystal", Crystal);
  io("Cash", Cash);
  io("pkGold", pkGold);
  io("MinePoint", MinePoint);
  io("pkPoint", pkPoint);
  io("Mileage", Mileage);
  io("GuildPoint", GuildPoint);
  io("GuildGold", GuildGold);
  io("GuildSeal", GuildSeal);
  io("GuildContribution", GuildContribution);
  io("LeaderCharater", LeaderCharater);
  io("Character", Character);
  io("tutorialPlay", tutorialPlay);
  io("firstLogin", firstLogin);
  io("attendNormal", attendNormal);
  io("attendContinue", attendContinue);
}

// The key is spelled `charaters`, and JSON keys are matched by their exact text, so correcting it
// here alone would change the format.
void RES_REGIST_NICK::Fields(JsonFields& io) {
  RES_BASE::Fields(io);
  io("charaters", charaters);
  io("team", team);
  io("isSuccess", isSuccess);
}

// message is whatever the record holds at that moment: the text from the mail list, or the full
// text once Set has replaced it.
void RES_PostEntity::Fields(JsonFields& io) {
  RES_BASEEntity::Fields(io);
  io("postIdx", postIdx);
  io("sendIdx", sendIdx);
  io("senderNick", senderNick);
  io("senderCharType", senderCharType);
  io("guildIdx", guildIdx);
  io("guildName", guildName);
  io("guildMarkId", guildMarkId);
  io("charId", charId);
  io("postType", postType);
  io("postTextIdx", postTextIdx);
  io("message", message);
  io("regDate", regDate);
  io("expireDate", expireDate);
  io("itemType", itemType);
  io("itemId", itemId);
  io("itemValue", itemValue);
  io("postRead", postRead);
  io("isNew", isNew);
}

void RES_PostTypeCountEntity::Fields(JsonFields& io) {
  io("postType", postType);
  io("totCount", totCount);
}

// Both count lists are listed, although the conversion from a page of mails fills just
// postTypeNotReadCountList.
void RES_PostDataContainer::Fields(JsonFields& io) {
  RES_BASEEntity::Fields(io);
  io("postList", postList);
  io("postTypeCountList", postTypeCountList);
  io("postTypeNotReadCountList", postTypeNotReadCountList);
  io("nExistReward", nExistReward);
  io("nExistPaid", nExistPaid);
  io("nExistMessage", nExistMessage);
}

void RES_PostCheckEntity::Fields(JsonFields& io) {
  RES_BASEEntity::Fields(io);
  io("isPost", isPost);
}

// Has PostCount as well as PostList, so the count is a value of its own and isn't worked out from
// the list here.
void RES_POST_BOX_INFO::Fields(JsonFields& io) {
  RES_BASE::Fields(io);
  io("PostList", PostList);
  io("PostLimit", PostLimit);
  io("PostCount", PostCount);
}

// Combines the hero, the items and the mail list in one result. Unlike RES_POST_BOX_INFO it has no
// PostCount.
void RES_POST_REWARD_ITEM::Fields(JsonFields& io) {
  RES_BASE::Fields(io);
  io("Character", Character);
  io("ItemList", ItemList);
  io("EquipItems", EquipItems);
  io("PostList", PostList);
  io("PostLimit", PostLimit);
}

// Names the mails by id alone.
void RES_DELETE_POST::Fields(JsonFields& io) {
  RES_BASE::Fields(io);
  io("PostIDs", PostIDs);
}

// The keys start in lower case and differ from those of QuestData: tableId here is ID there, and
// resetCount is ResetCnt.
void RES_QuestProgressEntity::Fields(JsonFields& io) {
  RES_BASEEntity::Fields(io);
  io("charIdx", charIdx);
  io("tableId", tableId);
  io("questValue", questValue);
  io("questGrade", questGrade);
  io("resetCount", resetCount);
  io("accept", accept);
}

void RES_QuestDoneEntity::Fields(JsonFields& io) {
  RES_BASEEntity::Fields(io);
  io("charIdx", charIdx);
  io("tableId", tableId);
  io("questGrade", questGrade);
}

// Has the same ten parts as RES_QUEST_INFO but other keys, such as achiveQuestList instead of
// AchiveList, so the two forms can't be swapped.
void RES_QuestInfoDataContainer::Fields(JsonFields& io) {
  RES_BASEEntity::Fields(io);
  io("questList", questList);
  io("questDoneList", questDoneList);
  io("repeatQuestList", repeatQuestList);
  io("repeatQuestDoneList", repeatQuestDoneList);
  io("achiveQuestList", achiveQuestList);
  io("achiveQuestDoneList", achiveQuestDoneList);
  io("scrollQuestList", scrollQuestList);
  io("ResetHour", ResetHour);
  io("ResetDayOfWeek", ResetDayOfWeek);
  io("ResetDay", ResetDay);
}

void QuestData::Fields(JsonFields& io) {
  io("ID", ID);
  io("Value", Value);
  io("Grade", Grade);
  io("ResetCnt", ResetCnt);
}

// The first two keys of QuestData, without grade and resets.
void ScQuestData::Fields(JsonFields& io) {
  io("ID", ID);
  io("Value", Value);
}

void RES_QUEST_ACCEPT::Fields(JsonFields& io) {
  RES_BASE::Fields(io);
  io("QuestID", QuestID);
}

// Finished quests go out as bare ids in all three lists of this kind, while running ones are
// entries with at least an id and a value.
void RES_QUEST_INFO::Fields(JsonFields& io) {
  RES_BASE::Fields(io);
  io("QuestList", QuestList);
  io("QuestDoneList", QuestDoneList);
  io("RepeatQuestList", RepeatQuestList);
  io("RepeatQuestDoneList", RepeatQuestDoneList);
  io("AchiveList", AchiveList);
  io("AchiveDoneList", AchiveDoneList);
  io("ScrollQuestList", ScrollQuestList);
  io("ResetHour", ResetHour);
  io("ResetDayOfWeek", ResetDayOfWeek);
  io("ResetDay", ResetDay);
}

void RES_QUEST_PROGRESS::Fields(JsonFields& io) {
  RES_BASE::Fields(io);
  io("QuestID", QuestID);
  io("Accepted", Accepted);
}

// Gold, Crystal and Cash are listed as stored; no price is subtracted here.
void RES_QUEST_GRADE_RESET::Fields(JsonFields& io) {
  RES_BASE::Fields(io);
  io("QuestID", QuestID);
  io("QuestGrade", QuestGrade);
  io("ResetCount", ResetCount);
  io("Gold", Gold);
  io("Crystal", Crystal);
  io("Cash", Cash);
}

void RES_QUEST_REWARD::Fields(JsonFields& io) {
  RES_BASE::Fields(io);
  io("QuestID", QuestID);
  io("QuestType", QuestType);
  io("Gold", Gold);
  io("Crystal", Crystal);
  io("Character", Character);
  // Passes the optional itself, not its content, so an unset list needs no check here. RewardEquip
  // works the same way.
  io("RewardItem", RewardItem);
  io("RewardEquip", RewardEquip);
  io("OpenMakeItem", OpenMakeItem);
}

void RES_QUEST_SCROLL_CANCEL::Fields(JsonFields& io) {
  RES_BASE::Fields(io);
  io("ScrollQuestList", ScrollQuestList);
}

// ItemInfo and ScrollQuestInfo are nested records, so their ID and Value keys don't clash.
void RES_QUEST_SCROLL_USE::Fields(JsonFields& io) {
  RES_BASE::Fields(io);
  io("ItemInfo", ItemInfo);
  io("ScrollQuestInfo", ScrollQuestInfo);
}

// This method isn't virtual: called through a reference to this type, it lists these seven fields
// even if the row is a RES_CombatRankEntity.
void RES_CharacterBattlePowerEntity::Fields(JsonFields& io) {
  io("nick", nick);
  io("guildNick", guildNick);
  io("charIdx", charIdx);
  io("charType", charType);
  io("charLevel", charLevel);
  io("battlePower", battlePower);
  io("rankNum", rankNum);
}

void RES_CombatRankEntity::Fields(JsonFields& io) {
  // Puts the seven common fields before the three of combat, which makes ten keys in all.
  RES_CharacterBattlePowerEntity::Fields(io);
  io("combatGradeId", combatGradeId);
  io("combatScore", combatScore);
  io("freeBattleCheck", freeBattleCheck);
}

// charIdx is 0 in a record built from the guild packet, unless it was assigned later.
void RES_CharacterInjectionEntity::Fields(JsonFields& io) {
  io("charIdx", charIdx);
  io("mercValue", mercValue);
  io("mercBossValue", mercBossValue);
  io("towerValue", towerValue);
  io("lastDate", lastDate);
}

// Items and equipment go out as two separate lists, and nothing links an entry of one to an entry
// of the other.
void PostData::Fields(JsonFields& io) {
  io("ID", ID);
  io("Name", Name);
  io("GuildName", GuildName);
  io("Type", Type);
  io("CharacterID", CharacterID);
  io("MessageType", MessageType);
  io("Message", Message);
  io("IsRead", IsRead);
  io("ItemList", ItemList);
  io("ItemInfos", ItemInfos);
  io("ReceiveDate", ReceiveDate);
}
