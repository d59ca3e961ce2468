#pragma once
#include "combat/monsters/monster_state_manager.h"
#include "combat/monsters/spawn_manager.h"
#include "combat/team/character_manager.h"
#include "engine/physics/mover.h"
#include "kit/headless_game.h"
#include "player/stats/status_data.h"
#include "tables/rows/kinds/state_attribute.h"

// A unit in place of a hero, which only takes damage.
class SparringPartner : public UnitController {
 public:
  static void Describe(Kind<SparringPartner>& kind) { kind.Extends<UnitController>(); }

  using UnitController::Hit;
  void Hit(const Hit_Data& hit) override {
    TakeHit(hit);
    skillsFelt.push_back(hit.skill_id);
  }
  void KnockDownHit(const Hit_Data& hit) override { Hit(hit); }

  std::vector<std::int32_t> skillsFelt;
};

// A flat stage with the shipped tables and monsters. A partner in the middle hits for 20 points.
class FightGame : public HeadlessGame {
 public:
  FightGame() {
    LoadTemplate("Prefabs/DontDestroy/TableManager")->Copy();
    LoadTemplate("Prefabs/InGame/EffectManager")->Copy();
    NewObject("Ground").Add<MapSurface>().size = {40, 0, 40};
    LoadTemplate("Prefabs/Showroom/OpenFight")->Copy();
    hero = AddPartner();
    const auto& team = NewObject("Team").Add<CharacterManager>();
    CharacterManager::dic_characters[team.current_character] = hero->Object();
    NewObject("Spawns").Add<SpawnManager>();
  }

  static Ref<SparringPartner> AddPartner() {
    SceneObject& object = NewObject("Partner");
    object.tag = "Player";
    object.layer = LayerNamed("Player");
    object.Add<Mover>().center = up;
    UnitData& data = object.Add<UnitData>();
    data.unitType = UnitDataType::AI_PLAYER;
    data.statusData = std::make_shared<StatusData>();
    Status_Info& stats = data.statusData->unitStatus.emplace().status;
    stats.minAttackDamage = stats.maxAttackDamage = 20;
    data.SetUnitHP(100'000, 100'000);
    return object.Add<SparringPartner>();
  }

  static Status_Info& Stats(const UnitController& unit) {
    return unit.unitData->statusData->unitStatus->status;
  }

  // Creates a monster from that row of the test stage, at that distance in front of the partner. It never
  // lands critical hits.
  static MonsterController& Spawn(std::int32_t row, float distance = 5) {
    MonsterController& monster = *SpawnManager::instance->Spawn(row, forward * distance, noRotation);
    Stats(monster).criticalChance = 0;
    Frame();
    return monster;
  }

  // Hits the monster as a weapon does.
  void Blow(MonsterController& monster, std::int32_t knock = Knock::none) const {
    Hit_Data hit(hero->unitData, hero->Object(), 0, false);
    hit.isKnock = knock;
    SendHit(monster.bodyCol->Object(), hit);
  }

  void Afflict(UnitController& unit, StateAttribute type, float seconds, float value = 0) const {
    unit.unitData->AddStateAttribute(*hero->unitData, 0, static_cast<int>(type), seconds, value);
  }

  static bool Enters(const MonsterController& monster, E_MonsterState state, double seconds = 5) {
    return Within(seconds, [&] { return monster.stateMgr->curState == state; });
  }

  Ref<SparringPartner> hero;
};
