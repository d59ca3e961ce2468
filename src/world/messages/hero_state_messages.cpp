// Messages about the state of the player's hero: health, speed, gauges and buffs.
#include "combat/team/soul_manager.h"
#include "core/helpers/log_mgr.h"
#include "hud/ui_combo.h"
#include "protocol/content/events.h"
#include "protocol/field/combat.h"
#include "protocol/hero/buffs.h"
#include "protocol/hero/hero.h"
#include "protocol/hero/skills.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "world/dungeon/ui_dungeon_manager.h"
#include "world/field/world_map_field_manager.h"
#include "world/field/world_map_player_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/panels/ui_user_info_mmo.h"
#include "world/town/world_map_lobby.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/travel/quest_guide.h"

namespace {

using enum WorldMap_SM_Protocol;

// Without the panel the event is dropped; it isn't stored here for a panel that opens later.
void ShowHotTime(const CSPACKET_EVENT_HOTTIME_INFO_RLT& event) {
  if (UI_UserInfo_mmo::instance) UI_UserInfo_mmo::instance->RegisterHotTimeBuff(event);
}

// A single event and a list end in the same function, so they can't show differently. An empty
// list changes nothing.
void AddStates(PacketHandlers& handlers) {
  handlers.On<Receive_HotTimeInfo>({SM_EVENT_HOTTIME_INFO},
                                   [](const auto& event) { ShowHotTime(event.info); });
  handlers.On<Receive_HotTimeInfos>(
      {SM_EVENT_HOTTIME_INFOS}, [](const auto& events) { std::ranges::for_each(events.infos, ShowHotTime); });
}

// SM_HERO_BUFF_INFO is handled here and again in AddStatesInField. That works because towns and
// fields have separate sets of handlers, each with its own receiver for the list.
void AddStatesInTown(PacketHandlers& handlers) {
  handlers.On<Receive_Hero_HPChange>({SM_HERO_HPCHANGED}, [](const auto& health) {
    WorldMapLobby::instance->UpdateUserProfile(health.hp, health.maxHp);
  });
  handlers.On<Receive_Hero_SpeedChange>({SM_HERO_SPEEDCHANGED}, [](const auto& speed) {
    // This message names its hero, so the id is passed on. The buff handlers below pass none.
    if (const auto hero = TownHero(speed.objectID)) hero->UpdateMoveSpeed(speed.moveSpeed);
  });
  handlers.On<Receive_Hero_Buff_Info>({SM_HERO_BUFF_INFO}, [](const auto& buffs) {
    if (const auto hero = TownHero()) hero->AddBuff(buffs.lst_buffInfo);
  });
  handlers.On<Receive_Hero_Buff>({SM_HERO_BUFF}, [](const auto& buff) {
    if (const auto hero = TownHero()) hero->AddBuff(buff.buffInfo);
  });
  handlers.On<Receive_Hero_Buff_Del>({SM_HERO_BUFF_DEL}, [](const auto& buff) {
    if (const auto hero = TownHero()) hero->EndBuff(buff.buffID);
  });
}

// The hero is revived in the field first, then the panels follow. With a dungeon panel its state
// of death is undone; without one the quest information is requested again.
void Revive(const Receive_HeroResurrection& revival) {
  if (const auto players = FieldPlayers()) players->PlayerRevival(revival.objectID, revival.pos);
  if (const auto dungeon = UI_DungeonManager::instance) {
    // A comrade's revival must not end the watch mode of a player who is still dead, so only his
    // own hero's goes on.
    if (!WorldMap_FieldManager::instance->CheckLocalPlayer(revival.objectID)) return;
    dungeon->SetDungeonDie(false);
    dungeon->ActiveWatchMode(false);
  } else if (QuestGuide::instance) {
    QuestGuide::instance->Request_QuestInfo();
  }
}

void AddStatesInField(PacketHandlers& handlers) {
  // Both gauges go to functions named Active. The message type is written out to choose between
  // them, where Forward can otherwise deduce it.
  Forward<Receive_HeroTransformGauge>(handlers, FIELD_SM_HERO_TRANSFORMGAUGE, &SoulManager::Active);
  Forward<Receive_SkillGauge>(handlers, FIELD_SM_HERO_SKILLGAUGE, &SoulManager::Active);
  handlers.On<Receive_HeroResurrection>({FIELD_SM_HERO_RESURRECTION}, Revive);
  // This id and the next differ by one letter. This one is only logged and none of its content is
  // read; FIELD_SM_HERO_RECOVERHP is the one that restores health.
  handlers.On<ReceivePacket>({FIELD_SM_HERO_RECOVERYHP}, [](const auto&) {
    LogMgr::Log(LogEnum::Default,
                "[WorldMap_FieldManager : PacketProcess.FIELD_SM_HERO_RECOVERYHP] Receive Packet ");
  });
  handlers.On<Receive_RecoveryHP>({FIELD_SM_HERO_RECOVERHP}, [](const auto& recovery) {
    if (const auto players = FieldPlayers()) players->RecoveryHP(recovery);
  });
  handlers.On<Receive_Hero_Buff_Info>({SM_HERO_BUFF_INFO}, [](const auto& buffs) {
    // In a field the list goes through the player manager, not straight to the hero as in a town.
    if (const auto players = FieldPlayers()) players->ApplyLocalPlayerBuffList(buffs.lst_buffInfo);
  });
  handlers.On<Receive_ComboHitInfo>({SM_HERO_COMBOHIT_INFO}, [](const auto& combo) {
    if (UI_Combo::instance) UI_Combo::instance->SetCurrentMaxCombo(combo.comboCount);
  });
}

// The events of the first family are wanted in both places. The other two are kept apart because
// their receivers exist only in a town or only in a field.
const PacketFamily states(PacketFamily::TownAndField, AddStates);
const PacketFamily statesInTown(PacketFamily::Town, AddStatesInTown);
const PacketFamily statesInField(PacketFamily::Field, AddStatesInField);

} // namespace
