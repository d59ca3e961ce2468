/*
 * Holds the gadgets of a field. A message from the server takes one from the pool or copies a new
 * one, places it and lists it under its object id; Release_Gaget hides it and returns it to the
 * pool. In between, later messages find the gadget by that id, and those with an unknown id are
 * ignored. The same list yields the nearest target for automatic gathering and the icons for maps.
 * A second list links users to gadgets, and a release has to clean it too, because objects are
 * reused.
 */
#include "world/gadgets/world_map_gaget_manager.h"

#include "core/events/notices.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/nearest.h"
#include "core/helpers/queues.h"
#include "core/resources/resource_manager.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/physics/navigation.h"
#include "player/items/item_rows.h"
#include "protocol/field/combat.h"
#include "protocol/field/field_objects.h"
#include "protocol/items/inventory.h"
#include "tables/local_text.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/raid_tables.h"
#include "tables/table_manager.h"
#include "world/dungeon/raid_rules.h"
#include "world/dungeon/ui_dungeon_manager.h"
#include "world/field/world_map_field_manager.h"
#include "world/gadgets/world_map_activate_guardian_object.h"
#include "world/gadgets/world_map_gaget_controller.h"
#include "world/hero/local_player.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/maps/icon_info.h"
#include "world/messages/receivers.h"
#include "world/windows/ui_world_map_field_drop.h"

namespace {

using Manager = WorldMap_GagetManager;

constexpr double guardianOffSeconds = 5;
constexpr float farthestTarget = 999;
constexpr std::uint32_t stepsBetweenExpiries = 20;

// GetGadgetObject tries both the type and the name of a row against this list, and creates nothing
// on a match.
bool NamesTurret(std::string_view name) {
  return name == "archer_catapult" || name == "archer_supportarrow" || name == "sorcerer_flashdecoy";
}

Ref<UI_DungeonManager> DungeonWindow() {
  return WorldMap_FieldManager::InDungeon() ? UI_DungeonManager::instance : nullptr;
}

Quat PlacementRotation(std::uint32_t zenID) {
  const auto* row = TableManager::instance->tableDataWorldGimmickRP.GetData(static_cast<std::int32_t>(zenID));
  return row ? FromEuler(row->rotation) : noRotation;
}

// Returns true if the hero can walk up to the place. The gadget's own ground may be blocked, so the path may
// end a little before it. If the gadget is across water, the path ends far away.
bool IsInReach(const Vec3& place) {
  constexpr float reach = 4;
  const NavigationPath path = FindPath(CommonMethod::GetLocalPlayerPosition(), place);
  // Only a partial path is measured. If it ends 3 units from the place, the gadget counts as in
  // reach; at 10 units it doesn't. With any other path state the answer is yes.
  return path.state != PathState::Partial || glm::distance(path.corners.back(), place) < reach;
}

// Tells the player that a seal stone is on, and which buff it gives.
void AnnounceSealStone(std::uint32_t gimmickID) {
  const auto* texts = WordsOfRaid();
  const auto* row = GimmickRow(gimmickID);
  if (!texts || !row) return;
  CommonMethod::CreateEventOpenTooltip_Purple(Text(texts->gimmick_on));
  const auto* raid = RaidRow(WorldMap_FieldManager::instance->dungeonID);
  // Switch i of the raid goes with text i, so the raid must have at least as many switches as
  // there are buff texts. Without a raid row, or with a buffid of 0, only the first notice
  // appears.
  for (std::size_t i = 0; raid && row->buffid != 0 && i < texts->gimmick_buffApply.size(); ++i) {
    if (std::cmp_equal(SwitchesOf(*raid)[i], gimmickID))
      CommonMethod::CreateEventOpenTooltip_Hilight(Text(texts->gimmick_buffApply[i]));
  }
}

} // namespace

COMPONENT(WorldMap_GagetManager);

void Manager::Initialize(int) {
  Object().name = "Gimmick_Pool";
  fixedUpdateCount = 0;
}

void Manager::OnPhysicsStep() {
  // Expiry is tested on steps 20, 40, 60 and so on, so a refusal may outlast its time by a few
  // steps.
  if (++fixedUpdateCount % stepsBetweenExpiries == 0) ExpireErrorGadgets();
}

void Manager::ActivateGagetObject(const CSPACKET_OBJINFO_GIMMICK& gimmick) {
  if (gimmick.objectState == E_ObjectState::DISAPPEAR) return;
  // A repeated message must not put a second object under the same id, since the first would drop
  // off the list and could no longer be released.
  if (Check_ActivateGadgetObject(gimmick.objectID)) {
    return LogMgr::LogWarning(LogEnum::Default,
                              "[WorldMap_GagetManager : ActivateGagetObject] Already Gadget Object ID");
  }
  const Gadget gadget = GetGadgetObject(gimmick.gimmickID);
  if (!gadget || !gadget->gadgetWorldObject) return;
  // The flag starts out as true, and GetAutoCollectTarget skips gadgets that have it set, so it
  // has to be cleared here.
  gadget->used = false;
  gadget->objectID = gimmick.objectID;
  gadget->gimmickID = gimmick.gimmickID;
  gadget->gimmickType = E_GimmickType{gimmick.gimmickType};
  gadget->gadgetWorldType = e_GagetWorldType::ONANDOFF;
  gadget->Object().SetPosition(GlobalUtil::GetWorldPosition(gimmick.pos.x, gimmick.pos.z));
  gadget->Object().SetRotation(PlacementRotation(gimmick.zenID));
  // Comes after the placement, because Activate shows the object and may fetch an effect at its
  // position.
  gadget->gadgetWorldObject->Activate(gadget->gimmickID, gadget->objectID, static_cast<int>(gimmick.count));
  activeGadgets[gadget->objectID] = gadget;
  if (const auto window = DungeonWindow())
    window->AddActivateSealStone(gadget->objectID, WorldMap_FieldManager::instance->dungeonID,
                                 gadget->gimmickID);
}

Manager::Gadget Manager::GetGadgetObject(std::uint32_t gimmickID) {
  // Looking up the pool creates an empty one for a new id. A pooled gadget already has its row's
  // values, so it skips the steps below.
  if (auto& pool = pools[gimmickID]; !pool.empty()) return TakeOldest(pool);
  const auto* row = GimmickRow(gimmickID);
  if (!row) {
    LogMgr::LogWarning(LogEnum::Default,
                       "[WorldMap_GagetManager : GetGagetObject] Not Found Gimmick Data. Gimmick ID = {0}",
                       gimmickID);
    return {};
  }
  if (NamesTurret(row->gimmick_type) || NamesTurret(row->gimmick_name)) return {};
  const Ref<SceneObject> prefab = ResourceManager::instance().ResourceLoad(
      E_PoolType::TYPE_GADGET, static_cast<std::int32_t>(gimmickID), row->prefab_path);
  if (!prefab) return {};

  // The folder goes by the row's name and only groups the copies in the scene. Reuse goes by
  // gimmick id.
  const std::string folderName = Format("Pool_{0}", row->gimmick_name);
  Ref<SceneObject> folder = Object().Find(folderName);
  if (!folder) folder = NewObject(folderName, Object());
  const Gadget gadget = prefab->CopyUnder(folder, SceneObject::Place::Zero)->Get<WorldMap_Gaget_Controller>();
  if (gadget) gadget->TakeRow(*row);
  return gadget;
}

void Manager::Release_Gaget(std::uint32_t objectID) {
  const Gadget gadget = GetGaget_ObjectID(objectID);
  if (!gadget) return;
  // Lets the gadget give back its effect or bubble, or cancel a waiting call, before its object
  // can be reused.
  gadget->Release();
  pools[gadget->gimmickID].push_back(gadget);
  activeGadgets.erase(objectID);
  gadget->Object().SetActive(false);

  // Clear its triggers here: a hidden gadget reports no exits, and its object will be reused for another
  // gadget.
  gadget->gadgetWorldObject->Clear_TriggerObject();
  gadget->gadgetWorldObject->RemoveInteractionButton();
  std::erase_if(triggerGadgets, [&](const auto& use) { return use.second == gadget; });
  // By now the gadget is off the active list. If ending the hero's work leads back here with the
  // same id, that call returns at the top.
  if (const auto hero = FieldHero(); hero && hero->gadgetController == gadget) hero->GadgetComplete();
}

// Release_Gaget takes each gadget off the list, so the loop reads the front anew instead of
// iterating over a list that shrinks under it.
void Manager::GadgetAllClear() {
  while (!activeGadgets.empty()) Release_Gaget(activeGadgets.front().first);
  triggerGadgets.clear();
  ClearErrorGadgets();
}

void Manager::ReceivedObjectChange(const Receive_SectorStateChange& objectChange) {
  using enum E_ObjectState;
  const Gadget gadget = GetGaget_ObjectID(objectChange.objectID);
  const bool isOn = objectChange.stateNew == ACTIVE;
  // NONE and INACTIVE both count as off. A change to any state other than these and ACTIVE is
  // ignored.
  if (!gadget || !(isOn || objectChange.stateNew == NONE || objectChange.stateNew == INACTIVE)) return;
  gadget->stateInfo = isOn ? e_StateWorldGadget_Object::ACTIVE : e_StateWorldGadget_Object::INACTIVE;
  if (isOn) gadget->stateMgr->ChangeState(e_StateWorldGadget::ON);
  const auto guardian = gadget->Object().Get<WorldMap_ActivateGuardianObject>();
  // Switching on takes effect at once. Switching off only records the state here, and for a stone
  // the rest follows in DeactivateLater.
  if (!isOn && guardian) StartRoutine(DeactivateLater(gadget, guardian));
  if (!WorldMap_FieldManager::InDungeon()) return;
  if (isOn) AnnounceSealStone(gadget->gimmickID);
  if (const auto window = DungeonWindow()) window->SetActivateSealStone(gadget->objectID, isOn);
}

// Both arguments are taken by value, since the routine outlives the call that started it. A stone
// switched off at second 10 is looked at again at 15; if it was switched on at 12, stateInfo is
// ACTIVE and it stays on.
Routine Manager::DeactivateLater(Gadget gadget, Ref<WorldMap_ActivateGuardianObject> guardian) {
  co_await Seconds(guardianOffSeconds);
  if (gadget->stateInfo == e_StateWorldGadget_Object::ACTIVE) co_return; // switched on again meanwhile
  gadget->stateMgr->ChangeState(e_StateWorldGadget::IDLE);
  guardian->Deactivate();
  gadget->stateInfo = e_StateWorldGadget_Object::NONE;
}

void Manager::UpdateGadgetCount(const Receive_GimmickCountChanged& count) {
  if (const Gadget gadget = GetGaget_ObjectID(count.objectID))
    gadget->gadgetWorldObject->UpdateRemainCount(static_cast<int>(count.count));
}

void Manager::GadgetAttack(const Receive_SkillStrike& strike) {
  // An attacker that isn't an active gadget finds nothing here and is ignored.
  if (const Gadget gadget = GetGaget_ObjectID(strike.attackerID))
    gadget->gadgetWorldObject->GadgetRun(gadget->Object());
}

void Manager::ShowCollectReward(const Receive_CollectReward& reward) {
  // The window gets the reward of any hero, while sound and notices are kept for the player's own.
  if (UI_WorldMap_FieldDrop::instance) UI_WorldMap_FieldDrop::instance->AddReward(reward);
  const auto hero = FieldHero();
  if (!hero || hero->objectID != reward.objectID) return;
  for (const CSPACKET_INVEN_COUNT_INFO& item : reward.lst_ItemList) {
    const auto* row = MaterialRow(static_cast<std::int32_t>(item.item_id));
    if (!row) {
      return LogMgr::LogWarning(
          LogEnum::Default,
          "[WorldMap_GagetManager : ShowCollectReward] Not Found Table Data. Material Item ID = {0}",
          item.item_id);
    }
    SoundManager::Play(SoundDefine::FX::GATHER_SUCCESS);
    CommonMethod::CreateEventOpenSystemNotice(
        Text("IDS_MMO_Collect_005", Text(row->name_kor), item.item_qty));
  }
}

Manager::Gadget Manager::GetGaget_ObjectID(std::uint32_t objectID) const {
  const auto found = activeGadgets.find(objectID);
  return found == activeGadgets.end() ? nullptr : found->second;
}

bool Manager::Check_ActivateGadgetObject(std::uint32_t objectID) const {
  return activeGadgets.contains(objectID);
}

// Null, or an object without a controller, counts as not complete.
bool Manager::CheckGadgetComplete(Ref<SceneObject> target) {
  const Gadget gadget = target ? target->Get<WorldMap_Gaget_Controller>() : nullptr;
  if (!gadget) return false;
  const WorldMap_Gadget& object = *gadget->gadgetWorldObject;
  // An empty chest isn't complete before its lid is open.
  return object.remainCount < 1 || object.IsGadgetComplete();
}

// A gimmickID of -1 means any kind. ifOpen returns the object of a gadget that may be gathered, or
// null, and Nearest chooses among these. A stone asked for by its own id is accepted outside
// dungeons too.
Ref<SceneObject> Manager::GetAutoCollectTarget(int gimmickID) const {
  const auto ifOpen = [gimmickID](const Gadget& gadget) -> Ref<SceneObject> {
    if (gimmickID != -1 && std::cmp_not_equal(gadget->gimmickID, gimmickID)) return {};
    // Stones that give a buff have nothing to gather.
    const bool isStone = gadget->Object().Get<WorldMap_ActivateGuardianObject>() != nullptr;
    if (gimmickID == -1 && isStone && !WorldMap_FieldManager::InDungeon()) return {};
    // Skip traps. Otherwise a hero who gathers on AUTO would stay on one for ever.
    if (const auto* row = GimmickRow(gadget->gimmickID); row && row->gimmick_type == "trap") return {};
    if (gadget->used || CheckGadgetComplete(gadget->Object()) || IsErrorGadgets(gadget->objectID)) return {};
    // The path search comes last, after the simpler tests have ruled out what they can.
    return IsInReach(gadget->Object().Position()) ? Ref(gadget->Object()) : nullptr;
  };
  return Nearest(CommonMethod::GetLocalPlayerPosition(), farthestTarget, activeGadgets | std::views::values,
                 ifOpen);
}

void Manager::ActiveGadget_PosList(std::vector<IconInfo>& iconList) const {
  if (GlobalUtil::GetApplicationLoaded_SceneType() != E_SceneType::DUNGEON) return;
  for (const auto& [id, gadget] : activeGadgets) {
    if (gadget->Object().Active() && gadget->gadgetWorldType == e_GagetWorldType::ONANDOFF)
      ListIcon(iconList, eICON_TYPE::RAID_GADGET, gadget->objectID, gadget->Object().Position());
  }
}

void Manager::GetGadgetPos(std::vector<IconInfo>& iconList) const {
  using enum E_Gimmick_MapIcon;
  static const std::map<E_Gimmick_MapIcon, eICON_TYPE> iconTypes = {{MINE, eICON_TYPE::MINE},
                                                                    {GRASS, eICON_TYPE::GRASS},
                                                                    {SKULL, eICON_TYPE::SKULL},
                                                                    {QEUST, eICON_TYPE::QUEST_GIMMICK}};
  for (const auto& [id, gadget] : activeGadgets) {
    const auto type = iconTypes.find(gadget->eMapIcon);
    // Icons without an entry in iconTypes, such as TREASURE and SEALSTONE, add nothing to the
    // list.
    if (type != iconTypes.end())
      ListIcon(iconList, type->second, gadget->objectID, gadget->Object().Position());
  }
}

void Manager::TriggerOnGadget(std::uint32_t gimmickObjectID, std::uint32_t userObjectID) {
  if (const Gadget gadget = GetGaget_ObjectID(gimmickObjectID)) triggerGadgets.emplace(userObjectID, gadget);
}

void Manager::TriggerOffGadget(std::uint32_t, std::uint32_t userObjectID) {
  // Entries are keyed by user, so the gadget's id isn't needed to end one.
  triggerGadgets.erase(userObjectID);
}

Manager::Gadget Manager::GetTriggerOnGagetController(std::uint32_t userObjectID) const {
  const auto found = triggerGadgets.find(userObjectID);
  return found == triggerGadgets.end() ? nullptr : found->second;
}
