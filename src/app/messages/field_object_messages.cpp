// Messages about the objects in a field that appear, move, change and disappear.
#include "combat/heroes/pc_state.h"
#include "core/global_util.h"
#include "core/settings/present_region.h"
#include "engine/scene/scene.h"
#include "features/free_battle/ui_pvp_arena.h"
#include "features/gacha/gacha_boxes.h"
#include "features/party/ui_party_alarm_mmo.h"
#include "net/send_request.h"
#include "net/world_map_packet_manager.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "protocol/field/combat.h"
#include "protocol/field/field_dungeons.h"
#include "protocol/field/field_objects.h"
#include "protocol/field/moves.h"
#include "protocol/field/player_kills.h"
#include "protocol/field/travel.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/popups/stage_popups.h"
#include "world/dungeon/ui_dungeon_manager.h"
#include "world/gadgets/world_map_gaget_controller.h"
#include "world/gadgets/world_map_gaget_manager.h"
#include "world/gadgets/world_map_gimmick_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/field_receivers.h"
#include "world/monsters/world_map_monster_controller.h"
#include "world/panels/ui_quest_stones.h"
#include "world/windows/ui_world_map.h"

namespace {

using enum WorldMap_SM_Protocol;

constexpr std::uint8_t turretType = 1; // the other gimmicks are gadgets
// IsBossMonster returns a class, not a yes or no. MeetBoss lets only this class pass.
constexpr int raidBossClass = 4;
// Used only for a boss that arrives in a message of its own. One that comes in a whole sector's
// list gets no such routine.
constexpr float bossAppearSeconds = 1.8f;

// Dereferences without a check, so a field and its gadget manager must exist. The handlers that
// use it are registered for PacketFamily::Field.
WorldMap_GagetManager& Gadgets() {
  return *TheField().gadgetMgr;
}

WorldMap_GimmickManager& Turrets() {
  return *TheField().gimmickMgr;
}

// Sends the ready request and sets Ready_Dungeon. EnterZone tests that flag first, so another zone
// message doesn't send the request again while it stays set.
void ReportDungeonReady() {
  SendRequest(Request_Indun_Ready(WorldMap_CM_Protocol::FIELD_CM_INDUN_READY));
  TheField().Ready_Dungeon = true;
  if (UI_DungeonManager::instance) UI_DungeonManager::instance->InitContribution(0, 0);
  // The alarm is for a party, so a member count of 0 skips it.
  if (UserInfo::instance().partyMemberCount > 0 && UI_PartyAlarm_mmo::instance)
    UI_PartyAlarm_mmo::instance->DisplayAlarm_Dungeon(true, TheField().dungeonID, true);
  if (const auto hero = FieldHero()) hero->AutoRestart();
}

void EnterZone(const Receive_ZoneInfo& zone) {
  const auto connection = WorldMap_PacketManager::instance;
  // The packet lock is held while the heroes are stored and the dungeon is reported ready. Both
  // calls test the same pointer, so a lock that was taken is released. An early return added
  // between them would leave it locked.
  if (connection) connection->PacketProcessLock(true);
  Players().SaveUserData(zone.lst_hero);
  CommonMethod::CreateEventOpenPopupAreaName(PresentRegion(), TheField().GetLocalPlayerPosition(),
                                             NameType::MOVE_REGION);
  if (TheField().IsDungeon && !TheField().Ready_Dungeon) ReportDungeonReady();
  if (connection) connection->PacketProcessLock(false);
  if (const auto hero = FieldHero()) hero->UpdateVehicleState();
  // ApplyBuff takes the message for a single buff, so each entry of the list is wrapped in such a
  // message. The heroes were stored above, before their buffs are applied.
  for (const CSPACKET_MAPBUFFINFO& entry : zone.lst_mapbuff) {
    Receive_ZoneMapBuff buff(FIELD_SM_ZONE_MAPBUFF);
    // Copies only the CSPACKET_MAPBUFFINFO part. Whatever else the message holds stays as the
    // constructor set it.
    static_cast<CSPACKET_MAPBUFFINFO&>(buff) = entry;
    Players().ApplyBuff(buff);
  }
}

// Returns null outside a free battle.
Ref<UI_PvpArena> Arena() {
  // Depends on the scene that is active at the moment of the call, so the handlers ask again for
  // each message instead of keeping the result.
  const bool isOn =
      GlobalUtil::GetApplicationLoaded_SubSceneType(ActiveScene(), true) == E_FIELDSCENE_SUBTYPE::PVP;
  return isOn ? UI_PvpArena::OfHud() : nullptr;
}

// Stores the hero's data in every scene, but ranks him only in a free battle. He joins the ranking
// with 0, and RankUISetting follows once his entry is in the data.
void AddToZone(const Receive_ZoneNewHero& coming) {
  Players().AddUserData(coming.heroInfo);
  const auto arena = Arena();
  if (!arena) return;
  arena->RankDataSetting(coming.heroInfo.object_id, 0, coming.heroInfo.nickName, true);
  arena->RankUISetting();
}

// The hero is taken out before his stored data is cleared, and both happen whether or not there is
// an arena ranking to update.
void RemoveFromZone(const Receive_ZoneRemoveObject& leaving) {
  Players().LeaveOut(leaving.objectID);
  Players().ClearUserData(leaving.objectID);
  if (const auto arena = Arena()) arena->DeleteUserRank(leaving.objectID);
}

// CreatePlayer gets nothing but the id, so the hero's data has to be stored before it is called.
void ShowHero(const CSPACKET_OBJINFO_HERO& hero) {
  Players().UpdateUserData(hero);
  Players().CreatePlayer(hero.objectID);
}

// Shows the entrance of a raid boss. Returns false for other monsters, and if the dungeon's windows show this
// boss already.
bool MeetBoss(std::uint32_t id) {
  const auto windows = UI_DungeonManager::instance;
  // Asks about the monster by its id alone, so both callers activate the monster before they call
  // this.
  if (!TheField().IsDungeon || Monsters().IsBossMonster(id) != raidBossClass) return false;
  // The exchange compares and remembers in one step. When id 70 comes first, the former value
  // differs, 70 is stored and the entrance is shown; when 70 comes again, the former value is 70
  // and nothing is shown. Without the windows nothing is remembered, so the entrance is shown each
  // time.
  if (windows && std::exchange(windows->boss_object_id, id) == id) return false;
  TheField().AppearBoss_UI(id, TheField().dungeonID);
  return true;
}

void ShowSector(const Receive_SectorNewInfo& sector) {
  for (const auto& hero : sector.lst_hero) ShowHero(hero);
  for (const auto& monster : sector.lst_monster) {
    Monsters().ActivateMonsters_Pool(monster, TheField().IsDungeon);
    // The result is ignored here: a boss from the list gets the entrance display, but isn't turned
    // and starts no routine as in ShowMonster.
    MeetBoss(monster.objectID);
  }
  for (const auto& gimmick : sector.lst_gimmick) {
    // Turrets in this list are passed over. AddGimmickInfo takes a whole Receive_SectorNewGimmick,
    // which the entries of the list are not.
    if (gimmick.gimmickType != turretType) Gadgets().ActivateGagetObject(gimmick);
  }
}

void ShowMonster(const Receive_SectorNewMonster& coming) {
  const CSPACKET_OBJINFO_MONSTER& info = coming.monsterInfo;
  Monsters().ActivateMonsters_Pool(info, TheField().IsDungeon);
  // The controller is looked up only after MeetBoss has returned true, so boss is null for
  // ordinary monsters and for a boss that is already shown.
  const auto boss = MeetBoss(info.objectID) ? Monsters().GetMonsterController(info.objectID) : nullptr;
  if (!boss) return;
  // LookAt needs a point, so the direction is added to the boss's position. The height is left out
  // to keep him from tilting: from (5, 2, 5) with a direction of x = 1 and z = 0, he looks at (6,
  // 2, 5).
  boss->Object().LookAt(boss->Object().Position() + Vec3(info.dir.x, 0, info.dir.z));
  TheField().StartRoutine(TheField().coAppearDungeonBoss(boss, TheField().dungeonID, bossAppearSeconds));
}

// Turrets need the whole message, while gadgets need only its info, the same type that ShowSector
// has in its list.
void ShowGimmick(const Receive_SectorNewGimmick& coming) {
  coming.info.gimmickType == turretType ? Turrets().AddGimmickInfo(coming)
                                        : Gadgets().ActivateGagetObject(coming.info);
}

// The order of these checks doesn't matter, because ids are unique.
void Remove(std::uint32_t id) {
  // Both tests and removes: if the id was a hero's, the work is done and the other managers aren't
  // asked.
  if (Players().SectorRemovePlayer(id)) return;
  if (Turrets().CheckGimmickObject(id)) return Turrets().ReleaseGimmick(id);
  if (TheField().CheckGadget(id)) return Gadgets().Release_Gaget(id);
  // What is left counts as a monster, so an id that nobody knows ends up here, too.
  Monsters().ReleaseMonsters(id, true);
}

void AddComingAndGoing(PacketHandlers& handlers) {
  handlers.On<Receive_ZoneInfo>({FIELD_SM_ZONE_INFO}, EnterZone);
  handlers.On<Receive_ZoneNewHero>({FIELD_SM_ZONE_NEWHERO}, AddToZone);
  handlers.On<Receive_ZoneRemoveObject>({FIELD_SM_ZONE_REMOBJECT}, RemoveFromZone);
  handlers.On<Receive_SectorNewInfo>({FIELD_SM_SECTOR_NEWINFO}, ShowSector);
  handlers.On<Receive_SectorNewHero>({FIELD_SM_SECTOR_NEWOBJECT_HERO},
                                     [](const auto& coming) { ShowHero(coming.heroInfo); });
  handlers.On<Receive_SectorNewMonster>({FIELD_SM_SECTOR_NEWOBJECT_MONSTER}, ShowMonster);
  handlers.On<Receive_SectorNewBuff>({FIELD_SM_SECTOR_NEWOBJECT_BUFF},
                                     [](const auto& zone) { Players().CreateBuffZone(zone); });
  handlers.On<Receive_SectorNewGimmick>({FIELD_SM_SECOTR_NEWOBJECT_GIMMICK}, ShowGimmick);
  // Clearing a sector sends each entry of the list through the same Remove as a single object, so
  // both messages follow the same rules.
  handlers.On<Receive_SectorRemoveInfo>(
      {FIELD_SM_SECTOR_REMINFO}, [](const auto& gone) { std::ranges::for_each(gone.lst_infos, Remove); });
  handlers.On<Receive_SectorRemoveObject>({FIELD_SM_SECTOR_REMOBJECT},
                                          [](const auto& gone) { Remove(gone.objectID); });
}

// An id that isn't a player's is taken for a monster's. The packet itself doesn't have to say
// which it is.
void ChangeAbility(const Receive_AbilityChange& change) {
  const CSPACKET_OBJ_ABILITY& ability = change.ability;
  if (!TheField().CheckPlayer(ability.objectID)) return Monsters().SetAbility(ability);
  Players().SetAbility(ability);
  // The profile shows the player's own hp, so a change to another hero ends with SetAbility.
  if (FieldHero() && TheField().CheckLocalPlayer(ability.objectID))
    TheField().UpdateUserProfile(ability.hp, ability.maxHp);
}

// Sorts by id in the same way as ChangeAbility: heroes first, and everything else goes to the
// monsters.
void ChangeHp(const Receive_Object_HpChange& change) {
  if (TheField().CheckPlayer(change.objectID))
    return Players().HPChange(change.objectID, change.hpType, change.Hp, change.maxHp);
  Monsters().HPChange(change.objectID, change.hpType, change.Hp, change.maxHp);
}

// Passes the id to both managers without asking which of them owns it, once for hpType 0 and once
// for 1. The monster's packets are cleared before its hp is set.
void ComeBack(const Receive_Object_Comeback& back) {
  Monsters().ClearAllPacket(back.objectID);
  for (const std::uint8_t hpType : {0, 1}) {
    Monsters().HPChange_Max(back.objectID, hpType);
    Players().HpChange_Max(back.objectID, hpType);
  }
}

void AddChanges(PacketHandlers& handlers) {
  handlers.On<Receive_AbilityChange>({FIELD_SM_SECTOR_OBJECT_ABILITYCHANGE}, ChangeAbility);
  handlers.On<Receive_Object_HpChange>({FIELD_SM_SECTOR_OBJECT_HPCHANGE}, ChangeHp);
  handlers.On<Receive_Object_Comeback>({FIELD_SM_SECTOR_OBJECT_COMBAK}, ComeBack);
  // Gadgets and monsters both get each state change, because this handler doesn't find out whose
  // id it is.
  handlers.On<Receive_SectorStateChange>({FIELD_SM_SECTOR_OBJECT_STATECHANGE}, [](const auto& change) {
    Gadgets().ReceivedObjectChange(change);
    Monsters().ReceiveGardianState(change);
  });
  // Changes the stored user data as well as the hero, so that the two agree.
  handlers.On<Receive_Hero_PKState_Changed>({FIELD_SM_PKSTATE_CHANGED}, [](const auto& change) {
    Players().UpdateUserData_PKState(change.objectID, change.pkState);
    Players().SetPKState(change.objectID, change.pkState);
  });
  handlers.On<Receive_BeadInfo>({FIELD_SM_ITEM_BEADINFO}, [](const auto& beads) {
    AddBead(beads.Bead);
    if (UI_QuestStones::instance) UI_QuestStones::instance->ReceivedPacket(beads);
    Players().UpdateBeadInfo(beads);
  });
}

void AddMoves(PacketHandlers& handlers) {
  // Portal and region warps arrive as different types, so this is generic and serves both.
  // RegionWarp runs before DungeonInOut in either case.
  const auto leave = [](const auto& warp) {
    TheField().RegionWarp(warp);
    TheField().DungeonInOut(warp);
  };
  // The start, the updates and the end of a move share one type and one handler. It takes a shared
  // pointer where the other handlers take a reference, which lets Move hold on to the message
  // after the handler returns.
  handlers.On<Receive_MoveStart>(
      {FIELD_SM_MOVE_START, FIELD_SM_UPDATE_POSITION, FIELD_SM_MOVE_END},
      [](const std::shared_ptr<Receive_MoveStart>& move) { Players().Move(move); });
  handlers.On<Receive_PositionUpdate>({FIELD_SM_ADJUST_POSITION},
                                      [](const auto& update) { Players().MoveUpdate(update.move); });
  handlers.On<Receive_MonsterMove>({FIELD_SM_MONMOVE},
                                   [](const auto& step) { Monsters().MonsterMove(step.move); });
  // Releases all monsters at once instead of one by one. ShowSector and ShowMonster fill the field
  // again as new messages come.
  handlers.On<Receive_Zone_Warp>({FIELD_SM_ZONE_WARP}, [](const auto& warp) {
    Players().PlayerWarp(warp);
    Monsters().ReleaseAllMonster();
  });
  handlers.On<Receive_Zone_Warp_In>({FIELD_SM_ZONE_WARP_IN},
                                    [](const auto& warp) { Players().WarpIn(warp.objectID, warp.pos); });
  handlers.On<Receive_Zone_Warp_Out>({FIELD_SM_ZONE_WARP_OUT},
                                     [](const auto& warp) { Players().WarpOut(warp.objectID); });
  handlers.On<Receive_PortalWarp>({FIELD_SM_PORTAL_WARP}, leave);
  handlers.On<Receive_RegionWarp>({FIELD_SM_REGION_WARP}, leave);
}

// Ends another hero's work at a gadget. The player's own hero has stopped before he sent the request.
void CancelUse(const Receive_Use_Object_Cancel& cancel) {
  // The gadget becomes free whoever used it, so this has to come before the checks on the user,
  // which may return early.
  if (const auto gadget = TheField().GetActivateGadget(cancel.gimmickObjectID)) gadget->used = false;
  const auto user = TheField().GetPlayerController(cancel.userObjectID);
  if (!user || TheField().CheckLocalPlayer(cancel.userObjectID) || user->IsObjectDie()) return;
  // Only a hero who is still at the gadget goes idle. If he has begun something else, changing his
  // state would break that off.
  if (user->pcState->curState == E_PC_State::ACTIVATE_GADGET) user->pcState->ChangeState(E_PC_State::IDLE);
}

void AddGadgetUse(PacketHandlers& handlers) {
  handlers.On<Receive_Use_Object_Ready>({FIELD_SM_USEOBJECT_READY},
                                        [](const auto& ready) { Players().ReceviedGadgetReady(ready); });
  handlers.On<Receive_Use_Object>({FIELD_SM_USEOBJECT},
                                  [](const auto& use) { Players().ReceviedGadgetComplete(use); });
  handlers.On<Receive_Use_Object_Cancel>({SM_USEOBJECT_CANCEL}, CancelUse);
  handlers.On<Receive_GimmickCountChanged>({SM_GIMMICK_COUNT_CHANGED},
                                           [](const auto& left) { Gadgets().UpdateGadgetCount(left); });
}

// The braced list works because all its functions have the same signature. A new group of handlers
// has to be added to it, or its messages are never registered.
const PacketFamily objects(PacketFamily::Field, [](PacketHandlers& handlers) {
  for (const auto add : {AddComingAndGoing, AddChanges, AddMoves, AddGadgetUse}) add(handlers);
});

} // namespace
