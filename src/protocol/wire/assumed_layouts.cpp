// The simplest layouts that contain these messages' fields. Once the true layout of a message is known, it
// replaces the one here.
#include "protocol/account/account.h"
#include "protocol/account/session.h"
#include "protocol/account/sign_in.h"
#include "protocol/content/arena.h"
#include "protocol/content/events.h"
#include "protocol/content/quests.h"
#include "protocol/content/sealed_memories.h"
#include "protocol/content/single_play.h"
#include "protocol/content/story.h"
#include "protocol/content/trial_tower.h"
#include "protocol/content/weekly_trials.h"
#include "protocol/field/combat.h"
#include "protocol/field/field_dungeons.h"
#include "protocol/field/field_objects.h"
#include "protocol/field/player_kills.h"
#include "protocol/field/travel.h"
#include "protocol/hero/buffs.h"
#include "protocol/hero/hero.h"
#include "protocol/hero/hero_load.h"
#include "protocol/hero/hero_look.h"
#include "protocol/hero/skills.h"
#include "protocol/social/chat.h"

// The order of the arguments is the order of the bytes on the wire, for reading and writing alike,
// so swapping two fields changes the message even where the code still compiles.
void Request_Account_Push_Info::Layout(Codec& io) {
  io(pushKey, pushAgreement);
}

void CSPACKET_SINGLE_DUNGEON_COMBAT_START_RESULT::Layout(Codec& io) {
  // The last four fields match the end of CSPACKET_SINGLE_DUNGEON_START_RESULT. Only the second
  // field differs: nRivalUserIdx stands where that record has nStageID.
  io(nStartTocken, nRivalUserIdx, nFreePlayCount, nFreePlayReset, nDungeonTicketItemID,
     nDungeonTicketItemQty);
}

void CSPACKET_SINGLE_DUNGEON_COMBAT_CHAR_INFO::Layout(Codec& io) {
  io(nCharType, listChar, listSkill);
}

void Receive_Game_Start_Combat::Layout(Codec& io) {
  io(sInfo, team, rivals);
  // Reading leaves booksOfTeam untouched if the message ends after rivals. ByteWriter keeps
  // Codec's own AtEnd, which returns false, so the writing pass doesn't skip the field.
  if (!io.AtEnd()) io(booksOfTeam);
}

void CSPACKET_BUFFINFO::Layout(Codec& io) {
  io(objectID, pos, dir, buffID, durationTime, value, attackerID);
}

void CSPACKET_MAPBUFFINFO::Layout(Codec& io) {
  io(buffID, remainTime, buffTargetType, values);
}

void Receive_ChatChannelChange::Layout(Codec& io) {
  io(result);
}

void CSPACKET_EQUIP_ITEM::Layout(Codec& io) {
  io(uniqueID, itemID, quality_grade, level, list_random_option, attribute, list_jewel);
}

void Receive_ChatCharacterInfo::Layout(Codec& io) {
  io(user_nickname, character_index, level, battle_power, listEquipItem, isGuildMember, gradeInGuild,
     guild_name, guild_mark_id);
}

void Receive_ChatBlockUserRegist::Layout(Codec& io) {
  io(info);
}

void Request_GrabAttack::Layout(Codec& io) {
  io(pos, newPos, dir, targetID, skillID);
}

void CSPACKET_GRABATTACK::Layout(Codec& io) {
  // Both damage values come before targetHP, and the two element damage fields follow it in the
  // same order, so the parts of one hit aren't next to each other.
  io(objectID, oldPos, newPos, skillID, targetID, targetPos, targetNewPos, damage1, damage2, targetHP,
     lstElementDamage1, lstElementDamage2);
}

void CSPACKET_GRABSTRUCK::Layout(Codec& io) {
  io(objectID, newPos, damageType, damage, hp, lstElementDamage);
}

void Receive_ActionRoll::Layout(Codec& io) {
  io(objectID, skillID, coolTime, pos, newPos, dir);
}

void CSPACKET_ARCHER_ATTACK::Layout(Codec& io) {
  // From damageType on, the order is that of CSPACKET_GRABSTRUCK: type, damage, remaining hp, then
  // element damage.
  io(objectID, curPos, curDir, skillID, targetID, damageType, damage, hp, lstElementDamage);
}

void Receive_SkillGauge::Layout(Codec& io) {
  io(objectID, lst_gauge, type);
}

void Receive_RecoveryHP::Layout(Codec& io) {
  io(objectID, recoveryValue, finalHP);
}

void Receive_HeroResurrection::Layout(Codec& io) {
  io(objectID, pos);
}

void CSPACKET_TABLE_EVENT_ATTEND_7DAY::Layout(Codec& io) {
  // The all-clear reward precedes the daily rewards here, while the mission variant of this event
  // sends its daily part first.
  io(eventID, str_Popup_TitleID, str_Event_Time, str_Popup_Desc_BG, str_Addition_TextID, allclear_rewardInfo,
     day_rewardInfo);
}

void CSPACKET_TABLE_EVENT_ATTEND_MISSION_7DAY::Layout(Codec& io) {
  io(eventID, attendType, str_List_TitleID, str_Popup_TitleID, str_Event_Time, str_Popup_Desc_BG,
     str_Addition_TextID, day_missionInfo, allclear_rewardInfo);
}

void CSPACKET_TABLE_EVENT_COMMON_INFO::Layout(Codec& io) {
  // To the codec, condition_count is an ordinary field: it neither sizes another field when
  // reading nor is filled in when writing, so the sender must set it.
  io(eventID, subGroupID, str_popup_title, str_popup_desc, condition_count, str_condition, list_rewardInfo,
     str_result, str_Popup_Desc_BG, str_event_title);
}

void CSPACKET_EVENT_ATTEND_MISSION::Layout(Codec& io) {
  io(eventID, event_mission_ID, dayNow, rewardFinal, attend_dayInfo);
}

void Receive_Indun_AddCondition_Info::Layout(Codec& io) {
  // When writing, List sets conditionConut from the size of this list, and fails if the size
  // doesn't fit the count's type.
  io.List(conditionConut, lst_conditionIndex);
  // The values share the count that List has just read or set, so this call must come second. For
  // two conditions the message holds the count, two indexes, then two values. Writing fails if the
  // two lists differ in length.
  io.Elements(lst_conditionValue, conditionConut);
}

void Receive_Indun_Contribution::Layout(Codec& io) {
  io(objectID, value);
}

void Receive_ZoneInfo::Layout(Codec& io) {
  // Each list has its own count directly before its elements, so the place of mapbuffCount depends
  // on how many bytes the heroes take up.
  io.List(heroCount, lst_hero);
  io.List(mapbuffCount, lst_mapbuff);
}

void CSPACKET_OBJINFO_HERO::Layout(Codec& io) {
  io(objectID, objectType, objectState, pos, dir, hp, maxHp, moveSpeed, attackSpeed, title_id, jobStep);
}

void CSPACKET_MOBINFO::Layout(Codec& io) {
  // Only pos_x and pos_z are sent, and none of the state, direction or hp that
  // CSPACKET_OBJINFO_HERO has.
  io(object_id, monster_id, pos_x, pos_z);
}

void CSPACKET_OBJINFO_BUFF::Layout(Codec& io) {
  io(objectID, objectType, objectState, pos, dir, ownerID, range, duration, value);
}

void Receive_SectorNewInfo::Layout(Codec& io) {
  // No count fields are named here, unlike in Receive_ZoneInfo: the codec itself puts a uint16
  // count before a vector that is passed straight to io.
  io(lst_hero, lst_monster, lst_buff, lst_gimmick);
}

void Receive_SectorStateChange::Layout(Codec& io) {
  io(objectID, stateNew);
}

void Receive_Object_HpChange::Layout(Codec& io) {
  io(objectID, hpType, Hp, maxHp);
}

void Receive_GimmickCountChanged::Layout(Codec& io) {
  io(objectID, count);
}

void Receive_Monster_Reward_Info::Layout(Codec& io) {
  // Each gain is followed at once by its new total, experience before gold. The dungeon finish
  // results are ordered differently, with gold first and the totals after both gains.
  io(objectID, targetObjectID, addExp, finalExp, addGold, finalGold, addRedCash, isLevelUp, level,
     lst_equip_item, lst_count_item, lst_skillbook_item);
}

void Receive_Hero_SpeedChange::Layout(Codec& io) {
  io(objectID, moveSpeed, attackSpeed);
}

void Receive_SeasonReward::Layout(Codec& io) {
  io(nFreebattleSeasonReward, nCombatSeasonReward);
}

void CSPACKET_LOBBY_HEROINFO::Layout(Codec& io) {
  // Has no hp, maxHp, moveSpeed or attackSpeed, which CSPACKET_HEROINFO does send. In the lobby,
  // hp and maxHp are the first fields of CSPACKET_LOBBY_HEROINFO_DETAIL instead.
  io(object_id, nickName, character, guildID, guild_name, guild_icon_id, grade_in_guild, guildOccupyCastleID,
     pkState, pkTime, mode, level, equip, pos, dir, EnchantEffectLevel, ArmorEnchantEffectLevel, title_id,
     vehicleID, vehicleOn, jobStep, costume, nCostumeShow);
}

void CSPACKET_HEROINFO::Layout(Codec& io) {
  // Differs from the lobby record in the middle, not just at the end: hp and maxHp follow
  // character, selectSkills follows equip, and the speeds follow dir. A field added to one record
  // therefore needs its own place in the other.
  io(object_id, nickName, character, hp, maxHp, guildID, guild_name, guild_icon_id, grade_in_guild,
     guildOccupyCastleID, temp, state, pkMode, pkState, pkTime, level, equip, selectSkills, pos, dir,
     moveSpeed, attackSpeed, EnchantEffectLevel, ArmorEnchantEffectLevel, title_id, vehicleID, vehicleOn,
     jobStep, costume, nCostumeShow);
}

void CSPACKET_LOBBY_HEROINFO_DETAIL::Layout(Codec& io) {
  // Begins with hp and maxHp where CSPACKET_HEROINFO_DETAIL has characterGUID, so the two records
  // can't be read with each other's layout.
  io(hp, maxHp, nBattlePower, charTotalExp, nCharGold, crytal_green, crytal_red, pkGold, nGuildContribution,
     nGuildPoint, nMileage, itemInvenMaxSize, equipSet, optionSwitch, inventorySize, lastFreeBoxOpenTime,
     bead);
}

void CSPACKET_HEROINFO_DETAIL::Layout(Codec& io) {
  // Between crytal_red and nGuildContribution this record has three fields, the lobby record only
  // pkGold. It also ends with bEmailExist, after bead.
  io(characterGUID, nBattlePower, charTotalExp, nCharGold, crytal_green, crytal_red, pkGoldPoint, pkPoint,
     totalMineExp, nGuildContribution, nGuildPoint, nMileage, itemInvenMaxSize, equipSet, optionSwitch,
     inventorySize, lastFreeBoxOpenTime, bead, bEmailExist);
}

void Receive_Lobby_HeroDetailInfo::Layout(Codec& io) {
  io(heroInfo, detailInfo);
  // The value that count holds before writing doesn't matter, because List replaces it with the
  // size of lst_itemIndex.
  io.List(count, lst_itemIndex);
}

void Receive_HeroDetailInfo::Layout(Codec& io) {
  io(heroInfo, detailInfo);
  io.List(count, lst_itemIndex);
}

void CSPACKET_HERO_EQUIP::Layout(Codec& io) {
  io(objectID, equips);
}

void Receive_HeroEquip::Layout(Codec& io) {
  // Has no objectID, unlike CSPACKET_HERO_EQUIP and Receive_Field_HeroEquip, so the message itself
  // doesn't say whose equipment it is.
  io(equips);
}

void Receive_Field_HeroEquip::Layout(Codec& io) {
  io(objectID, equips);
}

void Receive_Lobby_ChangeShape::Layout(Codec& io) {
  io(objectID, equip_items, nWeaponEnchantLevel, nArmorEnchantLevel, nCostume, nCostumeShow);
}

void Receive_Hero_PkMode::Layout(Codec& io) {
  io(objectID, pkMode);
}

void Receive_Hero_PKState_Changed::Layout(Codec& io) {
  io(objectID, pkState);
}

void CSPACKET_PK_HISTROY::Layout(Codec& io) {
  io(type, nickName);
}

void Receive_PK_History::Layout(Codec& io) {
  // An empty history is still sent as a count of 0. When reading, List clears lstHistory before it
  // adds elements, so old entries don't remain.
  io.List(count, lstHistory);
}

void Receive_PK_Item_Reward::Layout(Codec& io) {
  io(rInfo_item_id);
}

void Receive_Quest_Complete::Layout(Codec& io) {
  io(IsScrollType, QuestType, CompleteQuestID, Gold, Crystal, levelUp, m_nCurrentLevel, m_nLevelExp,
     lst_Doneinfo, lst_BaseItemInfo);
}

void CSPACKET_SINGLE_DUNGEON_MEMORY_INFO::Layout(Codec& io) {
  // The first five fields, up to sCharacterInfo, are also the start of the grow and endless
  // records, which then add two stage fields each.
  io(nFreePlayCount, nFreePlayReset, nDungeonTicketItemID, nDungeonTicketItemQty, sCharacterInfo);
}

void Receive_Basic_Info_Memory::Layout(Codec& io) {
  io(sInfo, listStage, listTheme);
}

void Receive_Game_Start_Memory::Layout(Codec& io) {
  io(sInfo, sCharMain, listCharMain, listSkill);
}

void CSPACKET_SINGLE_DUNGEON_MEMORY_FINISH_RESULT::Layout(Codec& io) {
  // Gold and experience come as two rewards and then two final values, not as reward and total
  // pairs. The stat and skill points have only a reward.
  io(nStageClearGrade, nStageClearTime, nNextStageID, nCharacterRewardGold, nCharacterRewardExp,
     nCharacterFinalGold, nCharacterFinalExp, nCharacterRewardStatPoint, nCharacterRewardSkillPoint,
     nFreePlayCount, nFreePlayReset, nDungeonTicketItemID, nDungeonTicketItemQty);
}

void Request_AccountCheckIn::Layout(Codec& io) {
  io(accountID, tokenKey, reconnect);
}

void Request_WEBLobby_CheckIn::Layout(Codec& io) {
  // Request_AccountCheckIn with dungeonType added at the end.
  io(accountID, tokenKey, reconnect, dungeonType);
}

void Receive_Map_Web_Enter::Layout(Codec& io) {
  // The region comes before the position here, but after it in Receive_Zone_Warp.
  io(regionCode, pos);
}

void Request_Account_Login_QuickSDK::Layout(Codec& io) {
  io(channelCode, userID, token, productKey);
}

void Receive_Account_login_unity::Layout(Codec& io) {
  io(tokenID, userID, referralInputAvailable);
}

void Receive_World_Connect_info::Layout(Codec& io) {
  io(cookie, accountIdx, tokenId, worldAddress, chatAddress, userId, worldType);
}

void Receive_CharacterList::Layout(Codec& io) {
  io(lst_info, nickName);
}

void CSPACKET_SINGLE_DUNGEON_STAGE_INFO::Layout(Codec& io) {
  io(nStageID, nGrade);
}

void CSPACKET_SINGLE_DUNGEON_START_RESULT::Layout(Codec& io) {
  io(nStartTocken, nStageID, nFreePlayCount, nFreePlayReset, nDungeonTicketItemID, nDungeonTicketItemQty);
}

void CSPACKET_SKILLSET_INFO::Layout(Codec& io) {
  io(skills32);
}

void CSPACKET_SKILLSET_INFOS::Layout(Codec& io) {
  io(selectedSkillSetIndex, skillSetInfos);
}

void Receive_Skills_Info::Layout(Codec& io) {
  io(cur_skill_point, max_skill_point, buy_skill_point, select_skill, skillSets, listSkill);
}

void Receive_QuickSlotInfo::Layout(Codec& io) {
  // Sends the count and all slot IDs. When reading, this call must come first, because the next
  // one takes its length from count.
  io.List(count, slotID);
  // The item IDs follow as a block without a count of their own: three slots give the count 3,
  // three slot IDs, then three item IDs. Writing fails unless both lists have the same length.
  io.Elements(itemID, count);
}

void Receive_Hero_Stat_Info::Layout(Codec& io) {
  io(all_point, remain_point, basic_stat_point, alloc_stat_point, rBuyStatPoint);
}

void Receive_Hero_Stat_Reset::Layout(Codec& io) {
  // Carries only two of the five fields of Receive_Hero_Stat_Info, so remain_point,
  // alloc_stat_point and rBuyStatPoint must not be expected after a reset.
  io(all_point, basic_stat_point);
}

void CSPACKET_SINGLE_DUNGEON_GROW_INFO::Layout(Codec& io) {
  io(nFreePlayCount, nFreePlayReset, nDungeonTicketItemID, nDungeonTicketItemQty, sCharacterInfo,
     nCurrentStage, nUsableLastStage);
}

void Receive_Basic_Info_Grow::Layout(Codec& io) {
  io(sInfo, listStage, listTheme);
}

void Receive_Game_Start_Grow::Layout(Codec& io) {
  // The main character's three fields come first as a block, then the same three for the sub
  // character.
  io(sInfo, sCharMain, listCharMain, listSkillMain, sCharSub, listCharSub, listSkillSub);
  // Only fields at the end can be optional, because AtEnd merely compares the reading position
  // with the message size. A single byte left over is enough to make the reader try
  // booksOfPartner.
  if (!io.AtEnd()) io(booksOfPartner);
}

void Receive_Zone_Warp::Layout(Codec& io) {
  io(pos, regionCode);
}

void Receive_Zone_Warp_In::Layout(Codec& io) {
  io(objectID, pos, dir);
}

void CSPACKET_SINGLE_DUNGEON_ENDLESS_INFO::Layout(Codec& io) {
  io(nFreePlayCount, nFreePlayReset, nDungeonTicketItemID, nDungeonTicketItemQty, sCharacterInfo,
     nStageCurrent, nStageReach);
}

void Receive_Game_Start_Endless::Layout(Codec& io) {
  io(sInfo, sCharMain, listChar, listSkill);
}

void CSPACKET_SINGLE_DUNGEON_ENDLESS_FINISH_RESULT::Layout(Codec& io) {
  // Both added amounts precede both totals. For a gain of 50 gold and 20 experience, the 50 and
  // the 20 are sent before either total.
  io(nStageClearTime, nAddGold, nAddExp, nTotalGold, nTotalExp, nFreePlayCount, nFreePlayReset,
     nDungeonTicketItemID, nDungeonTicketItemQty, nStageReach);
}

void CSPACKET_SINGLE_DUNGEON_WEEK_INFO::Layout(Codec& io) {
  // Has no sCharacterInfo after the ticket fields, unlike the grow and endless records;
  // Receive_Game_Start_Week sends one instead.
  io(nFreePlayCount, nFreePlayReset, nDungeonTicketItemID, nDungeonTicketItemQty, nAnnihilGrade,
     nAnnihilStage, nDefenceGrade, nDefenceStage);
}

void Receive_Game_Start_Week::Layout(Codec& io) {
  io(sInfo, sCharacterInfo, listChar, listSkill);
}

void CSPACKET_SINGLE_DUNGEON_WEEK_FINISH_RESULT::Layout(Codec& io) {
  // Ends with the same eight fields, in the same order, as CSPACKET_SINGLE_DUNGEON_WEEK_INFO, so a
  // change to one record's tail probably concerns both.
  io(nStageClearTime, nAddGold, nAddExp, nTotalGold, nTotalExp, nFreePlayCount, nFreePlayReset,
     nDungeonTicketItemID, nDungeonTicketItemQty, nAnnihilGrade, nAnnihilStage, nDefenceGrade, nDefenceStage);
}
