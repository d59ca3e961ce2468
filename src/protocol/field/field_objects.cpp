/*
 * Registers the messages that build up and update the objects in a field. Nearly all come from the
 * server unasked; only the reload request and the three steps of using an object start at the
 * client.
 */
#include "protocol/field/field_objects.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddFieldObjectMessages(MessageTable& table) {
  // Has no paired reply type here, so nothing in this entry links the request to the messages that
  // answer it.
  table.Add<Request_ReloadFieldInfo>({FIELD_CM_ZONE_ALLINFO_RELOAD});
  table.Add<Receive_ZoneInfo>({FIELD_SM_ZONE_INFO});
  table.Add<Receive_ZoneNewHero>({FIELD_SM_ZONE_NEWHERO});
  // Leaving the zone and leaving a sector, further down, have the same content but separate types
  // and ids, so each can be handled differently.
  table.Add<Receive_ZoneRemoveObject>({FIELD_SM_ZONE_REMOBJECT});
  table.Add<Receive_SectorNewInfo>({FIELD_SM_SECTOR_NEWINFO});
  table.Add<Receive_SectorRemoveInfo>({FIELD_SM_SECTOR_REMINFO});
  table.Add<Receive_SectorNewHero>({FIELD_SM_SECTOR_NEWOBJECT_HERO});
  table.Add<Receive_SectorNewMonster>({FIELD_SM_SECTOR_NEWOBJECT_MONSTER});
  table.Add<Receive_SectorNewBuff>({FIELD_SM_SECTOR_NEWOBJECT_BUFF});
  table.Add<Receive_SectorNewGimmick>({FIELD_SM_SECOTR_NEWOBJECT_GIMMICK});
  table.Add<Receive_SectorRemoveObject>({FIELD_SM_SECTOR_REMOBJECT});
  table.Add<Receive_AbilityChange>({FIELD_SM_SECTOR_OBJECT_ABILITYCHANGE});
  table.Add<Receive_SectorStateChange>({FIELD_SM_SECTOR_OBJECT_STATECHANGE});
  table.Add<Receive_Object_HpChange>({FIELD_SM_SECTOR_OBJECT_HPCHANGE});
  table.Add<Receive_Object_Comeback>({FIELD_SM_SECTOR_OBJECT_COMBAK});
  table.Add<Receive_ObjectDie>({FIELD_SM_DIE});
  table.Add<Receive_GimmickCountChanged>({SM_GIMMICK_COUNT_CHANGED});
  table.Add<Request_Use_Object_Ready, Receive_Use_Object_Ready>(
      {{FIELD_CM_USEOBJECT_READY, FIELD_SM_USEOBJECT_READY}});
  table.Add<Request_Use_Object, Receive_Use_Object>({{FIELD_CM_USEOBJECT, FIELD_SM_USEOBJECT}});
  table.Add<Request_Use_Object_Cancel, Receive_Use_Object_Cancel>(
      {{CM_USEOBJECT_CANCEL, SM_USEOBJECT_CANCEL}});
  table.Add<Receive_Monster_Reward_Info>({SM_MONSTER_REWARD_INFO});
}
