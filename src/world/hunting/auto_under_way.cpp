/*
 * Carries the hero's AUTO over a journey. One function tells which AUTO he takes along, the other
 * switches it on again with that record once he is elsewhere. The record comes from the hero
 * himself, else from the player's last order, else from the followed quest. Restarting depends on
 * the place: the tables of map points and the field's active monsters decide whether there is
 * something to gather or hunt. Nothing is kept here between the two calls, so the caller has to
 * hold the HeroAuto.
 */
#include "world/hunting/auto_under_way.h"

#include <algorithm>

#include "core/global_util.h"
#include "core/settings/game_option.h"
#include "core/settings/present_region.h"
#include "player/account/quest_info.h"
#include "player/account/user_info.h"
#include "tables/rows/kinds/quest_kinds.h"
#include "tables/rows/kinds/scene_type.h"
#include "tables/rows/map_tables.h"
#include "tables/table_manager.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/hunting/world_map_pc_auto_hunting.h"
#include "world/maps/world_map_records.h"
#include "world/messages/receivers.h"
#include "world/travel/quest_guide.h"

namespace {

// Returns true if the maps show such a point within that distance of the hero.
template <class Test>
bool IsPointWithin(float reach, const Test& test) {
  // The hero is used without a check, so he must exist. GoOnWithAuto makes sure of that before it
  // asks CanGather or CanHunt.
  const Vec3 here = FieldHero()->Object().Position();
  const TableManager& tables = *TableManager::instance;
  return std::ranges::any_of(tables.tableDataBaseMapObject.GetAllList(), [&](const auto* point) {
    const auto* portal = test(*point) ? tables.tableDataPortal.GetData(point->world_potal_id) : nullptr;
    // The portal has to lead into the present region. Height is left out, so a point far above or
    // below the hero still counts.
    return portal && portal->arrival_region == PresentRegion() &&
           glm::distance(Vec2(portal->endPos.x, portal->endPos.z), Vec2(here.x, here.z)) < reach;
  });
}

bool CanGather() {
  return GlobalUtil::GetApplicationLoaded_SubSceneType({}, true) == E_FIELDSCENE_SUBTYPE::MINE ||
         IsPointWithin(10, [](const TableDataBaseMapObject& point) {
           return NPC_Info_Type{point.object_type} == NPC_Info_Type::OTHER;
         });
}

// Bosses are no points on the maps.
bool CanHunt() {
  return IsPreyNear() ||
         IsPointWithin(20, [](const TableDataBaseMapObject& point) { return point.monster_id != 0; });
}

// Returns true if the hero will hunt on AUTO at the end of his way to a quest.
bool IsOnWayToHunt() {
  const auto quest = QuestGuide::Followed();
  return quest && !quest->Complete && IsHunt(QuestGuide::GetQuestTitleType(quest->QuestID));
}

} // namespace

HeroAuto AutoUnderWay() {
  const UserInfo& player = UserInfo::instance();
  if (const auto hero = FieldHero(); hero && hero->IsAuto()) return hero->hunting->Now();
  if (player.IsAutoPilot_GoTo()) return player.GetPathGoTo().onArrival;
  const bool areQuestsAutomatic = GameOption::instance && GameOption::instance->isAutoQuestProcess;
  const bool fights = player.IsAutoPilot() && (areQuestsAutomatic || IsOnWayToHunt());
  return {fights ? AutoFor::Quests : AutoFor::Nobody};
}

void GoOnWithAuto(HeroAuto before) {
  const auto hero = FieldHero();
  if (before.whom == AutoFor::Nobody || !hero || hero->IsAuto() || hero->IsDead() ||
      WorldMap_FieldManager::InTheSafeZone(hero->Object()))
    return;
  // GATHER falls back to NONE where nothing can be gathered, and the next line then starts AUTO
  // only if there is prey.
  if (before.mode == E_AutoHuntingMode::GATHER && !CanGather()) before.mode = E_AutoHuntingMode::NONE;
  if (before.mode == E_AutoHuntingMode::GATHER || CanHunt()) hero->AutoStart(before);
}

bool IsPreyNear() {
  constexpr float reach = 12;
  const auto hero = FieldHero();
  const auto field = WorldMap_FieldManager::instance;
  if (!hero || !field) return false;
  return std::ranges::any_of(field->GetActiveMonsters(), [&](const auto& monster) {
    // Height counts here, unlike for the map points, because whole positions are compared.
    return glm::distance(monster->Position(), hero->Object().Position()) < reach &&
           !field->CannotBeAttacked(monster);
  });
}
