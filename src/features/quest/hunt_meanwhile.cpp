#include "features/quest/hunt_meanwhile.h"

#include <map>
#include <numeric>
#include <vector>

#include "core/global_util.h"
#include "core/settings/game_option.h"
#include "engine/base/game_time.h"
#include "engine/host/absence.h"
#include "engine/host/store.h"
#include "engine/scene/scene.h"
#include "features/quest/quest_windows.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "net/ask_once.h"
#include "player/account/path_go_to.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "protocol/field/travel.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/kinds/quest_kinds.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/monster_tables.h"
#include "tables/table_manager.h"
#include "world/hero/errands.h"
#include "world/hero/world_hero.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/hunting/world_map_pc_auto_hunting.h"
#include "world/messages/receivers.h"
#include "world/travel/boss_visit.h"
#include "world/travel/path_guide_manager.h"
#include "world/travel/quest_guide.h"

namespace {

struct Ground {
  std::int32_t level = 0; // level of the monsters
  std::int32_t region = 0;
  std::string_view scene;
  bool isCastle = false;
  Vec3 middle{0};
};

// Record of two falls among monsters of one level.
struct Beating {
  std::int32_t monsters = 0; // their level
  int level = 0; // the hero's
  float power = 0;
};

// State of a hero: his hunts and falls while the player was away.
struct Experience {
  std::int32_t castle = 0; // region of the castle that the hero has entered by himself; 0: none
  std::int32_t chosen = 0; // region of the last hunt that the player has begun; 0: none
  int falls = 0; // number of falls since the last entry of `beatings`
  std::vector<Beating> beatings;
  std::map<std::int32_t, double> closedUntil; // by region
};

Experience& Learnt() {
  return ThisHero().Of<Experience>();
}

std::vector<Vec3> Within(float radius, const Vec3& middle, const std::vector<Vec3>& spawns) {
  std::vector<Vec3> near;
  std::ranges::copy_if(spawns, std::back_inserter(near),
                       [&](const Vec3& spawn) { return glm::distance(spawn, middle) < radius; });
  return near;
}

// Returns the middle of the largest pack, or a zero vector if all packs are small.
Vec3 MiddleOfPack(const std::vector<Vec3>& spawns) {
  constexpr float width = 32, reach = 18; // AUTO goes a little farther than that from the middle
  constexpr std::size_t pack = 5;
  std::size_t most = pack - 1;
  Vec3 middle(0);
  for (const Vec3& spawn : spawns) {
    const std::vector<Vec3> near = Within(width, spawn, spawns);
    const Vec3 place = std::reduce(near.begin(), near.end(), Vec3(0)) / static_cast<float>(near.size());
    const std::size_t count = Within(reach, place, spawns).size();
    if (count <= most) continue;
    most = count;
    middle = place;
  }
  return middle;
}

// Lists the packs of ordinary monsters in open fields and castles, the strongest first.
std::vector<Ground> FindGrounds() {
  const TableManager& tables = *TableManager::instance;
  std::map<std::pair<std::int32_t, std::int32_t>, std::vector<Vec3>> spawns; // by monster and region
  for (const TableDataWorldMapRP* spawn : tables.tableDataWorldMapRP.GetDatas())
    spawns[{spawn->monsterID, spawn->regionCode}].emplace_back(spawn->respawnX, 0, spawn->respawnZ);
  std::vector<Ground> grounds;
  for (const auto& [where, places] : spawns) {
    const auto* monster = tables.tableDataWorldMonster.GetData(where.first);
    const auto* scene = tables.GetRegionScene(where.second);
    if (!monster || !scene || E_SceneType{scene->sceneType} != E_SceneType::FIELD) continue;
    const E_FIELDSCENE_SUBTYPE kind{scene->subSceneType};
    const bool isCastle = kind == E_FIELDSCENE_SUBTYPE::CASTLE;
    const Vec3 middle = MiddleOfPack(places);
    if (middle != Vec3(0) && (isCastle || kind == E_FIELDSCENE_SUBTYPE::NONE))
      grounds.push_back({monster->level, where.second, scene->sceneName, isCastle, middle});
  }
  std::ranges::stable_sort(grounds, std::greater(), &Ground::level);
  return grounds;
}

std::int32_t RegionHere() {
  return Store().GetInt("RegionCode");
}

// Returns true if the hero has been beaten by such monsters, or by weaker ones. He faces them again five
// levels later, and stronger ones after some more levels. Much better equipment ends that: the player has
// been back.
bool IsTooStrong(const Ground& ground) {
  constexpr int levelsToAvoid = 4;
  constexpr float betterEquipment = 1.25f; // a level adds two percent at most
  UserInfo& hero = UserInfo::instance();
  return std::ranges::any_of(Learnt().beatings, [&](const Beating& beating) {
    const int grown = std::max(hero.GetLevel() - beating.level - levelsToAvoid, 0);
    return ground.level >= beating.monsters + grown &&
           hero.GetTotalPower(true) < beating.power * betterEquipment;
  });
}

constexpr int levelsOfFullExp = 10; // monsters that are farther below the hero bring less experience

// Returns the income that the ground promises.
int WorthOf(const Ground& ground, int level) {
  constexpr int full = 10;
  return ground.level * (full - std::clamp(level - ground.level - levelsOfFullExp, 0, full - 1));
}

// Returns true if the player has last hunted in this region, and its monsters still bring full experience.
// Returns false if automatic quests are on, because the hero then chooses the region himself.
bool IsPlayersChoice(const Ground& ground, int level) {
  const bool hasQuests = GameOption::instance && GameOption::instance->isAutoQuestProcess;
  return !hasQuests && ground.region == Learnt().chosen && level - ground.level <= levelsOfFullExp;
}

// Returns the best ground on which the hero can hold his own, or the weakest one if he can't on any. Returns
// null if all are closed or above his level. If there are two, he stays where he is.
const Ground* BestGround() {
  static const std::vector<Ground> grounds = FindGrounds();
  const auto& closedUntil = Learnt().closedUntil;
  const int level = UserInfo::instance().GetLevel();
  const Ground* best = nullptr;
  const Ground* weakest = nullptr;
  for (const Ground& ground : grounds) {
    const auto closed = closedUntil.find(ground.region);
    if (ground.level > level || (closed != closedUntil.end() && RealTime() < closed->second)) continue;
    weakest = &ground;
    if (IsTooStrong(ground)) continue;
    const auto valueOf = [level](const Ground& place) {
      return std::pair(IsPlayersChoice(place, level), WorthOf(place, level));
    };
    if (!best || valueOf(ground) > valueOf(*best) ||
        (valueOf(ground) == valueOf(*best) && ground.region == RegionHere()))
      best = &ground;
  }
  return best ? best : weakest;
}

bool IsAt(const Ground& ground, float reach) {
  const auto hero = FieldHero();
  if (!hero || ground.region != RegionHere()) return false;
  const Vec3 here = hero->Object().Position();
  return glm::distance(Vec3(here.x, 0, here.z), ground.middle) < reach;
}

// Enters the castle. If it is besieged, the hero hunts elsewhere for a while.
void Enter(std::int32_t castle) {
  using enum WorldMap_SM_Protocol;
  constexpr double patience = 600;
  Request_DungeonPortalWarp request(WorldMap_CM_Protocol::CM_MAP_DUNGEON_PORTALWARP);
  request.nRegionCode = static_cast<std::uint32_t>(castle);
  const auto goElsewhere = [castle] { Learnt().closedUntil[castle] = RealTime() + patience; };
  AskOnce(request, {.answered = [castle] { Learnt().castle = castle; }, .otherwise = goElsewhere},
          {LOBBY_SM_REGION_WARP, FIELD_SM_REGION_WARP});
}

// Returns true if the hero first ends a fight, and then leaves this place.
bool IsLeaving() {
  const auto hero = FieldHero();
  return hero && hero->hunting && hero->hunting->IsLeaving();
}

} // namespace

bool MayHuntMeanwhile() {
  constexpr float leash = 40; // AUTO comes that far from the middle
  const auto hero = FieldHero();
  if (IsWaitingForBoss()) return hero && !hero->IsAutoMode() && !IsLeaving();
  const Ground* ground = BestGround();
  return ground && !IsLeaving() && !(hero && hero->IsAutoMode() && IsAt(*ground, leash));
}

void HuntMeanwhile() {
  constexpr float nearEnough = 6;
  if (IsWaitingForBoss()) return FieldHero()->AutoStart(QuestTitleType::NONE, 0);
  const Ground* ground = BestGround();
  if (!ground) return;
  if (QuestGuide::instance)
    QuestGuide::instance->UnmarkFollowed(); // else the hero walks back behind each portal
  if (IsAt(*ground, nearEnough)) return FieldHero()->AutoStart(QuestTitleType::NONE, 0);
  if (ground->region == RegionHere() || !(ground->isCastle || IsInCastle())) {
    const PointInfo way =
        PathGuideManager::instance().NextPathPoint(PathGoTo{ground->middle, std::string(ground->scene)});
    if (way.position != Vec3(0)) PathGuideManager::PathFind_Start(way);
    return;
  }
  if (!ground->isCastle) return UI_Shortcut_MMO::SpecialMapLeave();
  // A strong hero fights nearly all the time. The player may come back before the fight is over.
  LeaveAfterFight([castle = ground->region] {
    if (IsPlayerAway()) Enter(castle);
  });
}

void NoteFall() {
  constexpr int most = 2;
  if (IsWaitingForBoss()) { // the boss has beaten the hero, not the monsters of this ground
    if (IsPlayerAway()) StopWaitingForBoss(); // nobody would send the hero back to the boss
    return;
  }
  const Ground* ground = BestGround();
  if (!ground || !ThisHero().Of<Errands>().HuntsMeanwhile() || ++Learnt().falls < most) return;
  Learnt().falls = 0;
  UserInfo& hero = UserInfo::instance();
  Learnt().beatings.push_back({ground->level, hero.GetLevel(), hero.GetTotalPower(true)});
}

void NotePlayersHunt() {
  const auto hero = FieldHero();
  if (hero && hero->IsAutoMode() && !IsLeaving() && !ThisHero().Of<Errands>().HuntsMeanwhile())
    Learnt().chosen = RegionHere();
}

bool HasComeToHunt() {
  return IsInCastle() && Learnt().castle == RegionHere();
}
