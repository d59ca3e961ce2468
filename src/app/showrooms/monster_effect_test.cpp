/*
 * Keeps a monster in one animation state and restarts the animation each time it ends, while calls
 * by effect name replay an effect along with it. Both parts depend on EffectObject: without it,
 * OnStart changes nothing and starts no loop.
 */
#include "combat/monsters/monster_state.h"
#include "combat/units/unit_controller.h"
#include "engine/animation/animator.h"
#include "world/monsters/world_map_monster_controller.h"
#include "world/skills/world_map_unit_data.h"

// Lets a monster repeat one animation with an effect, for those who make them.
class MonsterEffectTest : public Component {
 public:
  static void Describe(Kind<MonsterEffectTest>& kind);
  void OnStart() override;

  void AniEventTestEffectSetting(const std::string& effectName);

  Ref<SceneObject> EffectObject;
  E_MonsterState AniState = E_MonsterState::IDLE;

 private:
  Routine Repeat();

  std::map<std::string, Ref<SceneObject>> effectDataDic;
};

COMPONENT(MonsterEffectTest);

void MonsterEffectTest::Describe(Kind<MonsterEffectTest>& kind) {
  kind.Member("EffectObject", &MonsterEffectTest::EffectObject);
  kind.Member("AniState", &MonsterEffectTest::AniState);
  kind.Operation("AniEventTestEffectSetting", &MonsterEffectTest::AniEventTestEffectSetting);
}

void MonsterEffectTest::OnStart() {
  if (!EffectObject) return;
  const SceneObject& monster = Object();
  // On the field these components control the monster and could change its state during the loop.
  // A monster may lack some of them, hence the check for each.
  const Ref<Component> ofField[] = {monster.Get<WorldMap_UnitData>(),
                                    monster.Get<WorldMap_Monster_Controller>(),
                                    monster.Get<WorldMap_Monster_State>()};
  for (const auto& component : ofField) {
    if (component) component->SetEnabled(false);
  }
  StartRoutine(Repeat());
}

Routine MonsterEffectTest::Repeat() {
  const auto animator = Object().Get<Animator>();
  animator->Set("State", static_cast<int>(AniState));
  while (true) {
    // A normalized time of 1 means one full pass, whatever the length of the animation. The wait
    // also hands control back to the engine, without which the endless loop would block the game.
    co_await Until([animator] { return animator->NormalizedTime() >= 1; });
    animator->Replay();
  }
}

void MonsterEffectTest::AniEventTestEffectSetting(const std::string& effectName) {
  // The first call with a name stores the current EffectObject under it, and later calls get the
  // stored one. A change of EffectObject therefore affects only names not used before.
  SceneObject& effect = *effectDataDic.try_emplace(effectName, EffectObject).first->second;
  effect.SetActive(true);
  ReplayEffect(effect);
}
