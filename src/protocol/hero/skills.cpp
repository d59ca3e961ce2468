/*
 * Registers the messages about skills, quick slots and stats. Paired types are listed in the same
 * order as their ids, the CM id first, and the other rows stand alone. Costs goes with levelling a
 * skill, resetting or buying skill points, and setting or resetting stats, but not with changing
 * the chosen skills or quick slots.
 */
#include "protocol/hero/skills.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddSkillMessages(MessageTable& table) {
  table.Add<Receive_Skills_Info>({SM_SKILLS_INFO});
  table.Add<Receive_Skill_Info>({SM_SKILL_INFO});
  table.Add<Request_Skill_LevelUp, Receive_Skill_LevelUp>({{CM_SKILL_LEVELUP, SM_SKILL_LEVELUP}}, Costs);
  table.Add<Request_Skill_Point_Init, Receive_Skill_Point_Init>({{CM_SKILL_POINT_INIT, SM_SKILL_POINT_INIT}},
                                                                Costs);
  table.Add<Request_Skill_Point_Buy, Receive_Skill_Point_Buy>({{CM_SKILL_POINT_BUY, SM_SKILL_POINT_BUY}},
                                                              Costs);
  table.Add<Request_Skill_Change, Receive_Skill_Change>({{CM_SKILL_CHANGE, SM_SKILL_CHANGE}});
  table.Add<ReceiveSkillChangeResult>({SM_SKILL_CHANGE_RESULT});
  table.Add<RequestSkillSetChange, ReceiveSkillSetChange>({{CM_SKILL_SET_CHANGE, SM_SKILL_SET_CHANGE}});
  // The base type stands for this id, so no fields are described for it.
  table.Add<ReceivePacket>({SM_SKILL_BOOK_EQUIP});
  table.Add<Receive_Hero_Quickslot_Infos>({SM_HERO_QUICKSLOT_INFOS});
  table.Add<Receive_Hero_Quickslot_Info>({SM_HERO_QUICKSLOT_INFO});
  // One type takes both ids, since lobby and field use the same layout for this list.
  table.Add<Receive_QuickSlotInfo>({LOBBY_SM_HERO_QUICKSLOTINFO, FIELD_SM_HERO_QUICKSLOTINFO});
  // Each inner brace is one pair, so the lobby request stays matched with the lobby answer and the
  // field request with the field answer.
  table.Add<Request_QuickSlot_Change, Receive_QuickSlot_Change>(
      {{LOBBY_CM_HERO_QUICKSLOTCHANGE, LOBBY_SM_HERO_QUICKSLOTCHANGE},
       {FIELD_CM_HERO_QUICKSLOTCHANGE, FIELD_SM_HERO_QUICKSLOTCHANGE}});
  table.Add<Request_Use_QuickSlot>({FIELD_CM_HERO_USE_QUICKSLOT});
  table.Add<Request_Hero_StatWindow_AllInfos, Receive_Hero_StatWindow_AllInfos>(
      {{CM_HERO_STATWINDOW_ALLINFOS, SM_HERO_STATWINDOW_ALLINFOS}});
  table.Add<Receive_Hero_Stat_Info>({SM_HERO_STAT_INFO});
  table.Add<Request_Hero_Stat_Set, Receive_Hero_Stat_Set>({{CM_HERO_STAT_SET, SM_HERO_STAT_SET}}, Costs);
  table.Add<Request_Hero_Stat_Reset, Receive_Hero_Stat_Reset>({{CM_HERO_STAT_RESET, SM_HERO_STAT_RESET}},
                                                              Costs);
}
