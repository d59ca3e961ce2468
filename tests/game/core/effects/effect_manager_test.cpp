/*
 * Checks the pool that hands out visual effects: how they are fetched, found by type or by
 * template name, given back and reused. Tests work either with the shared manager, which is loaded
 * on first use, or with a manager that knows a single effect described in the test. Fetching with
 * true as the last flag makes an effect return by itself after its time, so those tests step the
 * time to just before and just after that moment. GetActiveEffectList shows which effects are in
 * use at that point.
 */
#include "core/effects/effect_manager.h"

#include <gmock/gmock.h>

#include "core/global_util.h"
#include "core/settings/game_option.h"
#include "engine/animation/particle_system.h"
#include "kit/bare_field.h"
#include "kit/own_tables.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_controller.h"

using testing::ElementsAre;
using testing::IsEmpty;
using enum EffectType;

namespace {

class EffectManagerTest : public OwnTables {
 public:
  EffectManagerTest() { AddAssetFolder(ASSETS); }

  // Returns the effect manager of all scenes, which has all effects.
  EffectManager& Effects() {
    // The manager is loaded only once and registers itself as the instance while it is copied,
    // which the next line relies on.
    if (!EffectManager::instance) LoadTemplate("Prefabs/InGame/EffectManager")->Copy();
    return *EffectManager::instance;
  }
  // Returns a manager that only has this effect.
  EffectManager& Effects(std::string_view effect) {
    // CHARGE is the only type with a path, and it leads to the template written here. A second
    // call overwrites that template, so a test that calls this again has to forget the loaded
    // assets in between.
    files.Write("Effect.template", fmt::format("<template name='Effect'>{}</template>", effect));
    AddAssetFolder(ASSETS);
    return *Template(
                "<template><EffectManager><effect type='CHARGE' path='Effect'/></EffectManager></template>")
                ->Copy()
                ->Get<EffectManager>();
  }
};

} // namespace

TEST_F(EffectManagerTest, EffectsAreHandedOutAndReused) {
  AllowErrors("there is no effect"); // plain effects are enough here
  const auto first = Effects().Fetch(MOB_SCARAB_ATK001, {1, 2, 3}, noRotation, false);
  const auto second = Effects().Fetch(MOB_SCARAB_ATK001, false);
  EXPECT_NE(first, second);
  EXPECT_EQ(first->Position(), Vec3(1, 2, 3));
  EXPECT_TRUE(first->Get<ParticleSystem>()->Playing());
  EXPECT_THAT(Effects().GetActiveEffectList(MOB_SCARAB_ATK001), ElementsAre(first, second));

  const Ref<SceneObject> unit = NewObject("Unit");
  first->SetParent(unit);
  first->SetLocalScale({3, 3, 3});
  // Releasing has to take the effect off its parent, or destroying the unit would destroy the
  // pooled effect too. The next Fetch then returns the same object, with its scale back at 1.
  Effects().Release(MOB_SCARAB_ATK001, first);
  Effects().Release(MOB_SCARAB_ATK001, first); // releasing it twice changes nothing
  unit->DestroyNow();
  EXPECT_FALSE(first->Active());
  EXPECT_EQ(Effects().Fetch(MOB_SCARAB_ATK001, false), first);
  EXPECT_EQ(first->Scale(), Vec3(1));

  // Both effects are in use and die here without being released. The manager must drop them from
  // its list and still be able to hand out a working effect.
  first->SetParent(second);
  second->DestroyNow();
  EXPECT_THAT(Effects().GetActiveEffectList(MOB_SCARAB_ATK001), IsEmpty());
  EXPECT_TRUE(Effects().Fetch(MOB_SCARAB_ATK001, false));
}

TEST_F(EffectManagerTest, EffectsAreKnownByTheirTemplates) {
  AllowErrors("there is no effect"); // plain effects are enough here
  EXPECT_EQ(Effects().GetEffectType("FX_Mob_Chimera_Skill002"), MOB_CHIMERA_SKILL002);
  EXPECT_EQ(Effects().GetEffectType("FX_Mob_ATK001"), MOB_ATK001);
  EXPECT_EQ(Effects().GetEffectType("fx_mob_atk001"), NONE); // upper and lower case matter
  const auto effect = Effects().Fetch("FX_Mob_Chimera_Skill001", Vec3(0), noRotation, true);
  EXPECT_THAT(Effects().GetActiveEffectList(MOB_CHIMERA_SKILL001), ElementsAre(effect));
  Effects().Release("FX_Mob_Chimera_Skill001", effect);
  EXPECT_THAT(Effects().GetActiveEffectList(MOB_CHIMERA_SKILL001), IsEmpty());
  EXPECT_EQ(Effects().GetEffect("FX_Mob_Chimera_Skill001")->name, "FX_Mob_Chimera_Skill001");
  EXPECT_FALSE(Effects().Fetch("FX_Nothing", Vec3(0), noRotation, true));

  // Two types share one template.
  Effects().Fetch(ARCHER_ATK003, false);
  // The template's name alone doesn't tell which of the two types an effect was fetched as.
  // Releasing by name must still find it under the second type.
  const auto volley = Effects().Fetch(ARCHER_ATK004, false);
  Effects().Release("Volley", volley);
  EXPECT_FALSE(volley->Active());
}

TEST_F(EffectManagerTest, UnknownTypesNeedAPath) {
  EffectManager& effects = Effects("<particles/>");
  EXPECT_FALSE(effects.Fetch(WING, true));
  EXPECT_TRUE(Logged("EFFECTPOOLS EFFECTPATHNAME == null ==== type WING"));
  // Fetching with a path registers the type for good: the next Fetch works without a path, and the
  // last part of the path becomes the name by which the type is found.
  EXPECT_TRUE(effects.Fetch(WING, "Prefabs/Effect/Heroes/Wing", {}, noRotation, true));
  EXPECT_TRUE(effects.Fetch(WING, true));
  EXPECT_EQ(effects.GetEffectType("Wing"), WING);
}

TEST_F(EffectManagerTest, EffectsComeBackAfterTheirTime) {
  files.Write("Clip.states", "<states><state name='Play' length='2'/></states>");
  // The longest particle system counts, so 1 and 1.5 seconds give 1.5 rather than their sum. With
  // an animator whose clip takes 2 seconds, 1.5 becomes 3. A looping effect has no end of its own
  // and is taken back after 200.
  for (const auto& [effect, seconds] :
       {std::pair("<particles duration='1'/><particles at='Smoke' duration='1.5'/>", 1.5),
        {"<particles duration='1.5'/><animator states='Clip'/>", 3},
        {"<particles loop='1'/>", 200}}) {
    SCOPED_TRACE(effect);
    EffectManager& effects = Effects(effect);
    effects.Fetch(CHARGE, true);
    // The first frame stops 0.1 seconds short of the expected time and the second goes 0.1 beyond
    // it, so a wrong duration fails on one side or the other.
    Frame(1, seconds - 0.1);
    EXPECT_EQ(effects.GetActiveEffectList(CHARGE).size(), 1u);
    Frame(1, 0.2);
    EXPECT_THAT(effects.GetActiveEffectList(CHARGE), IsEmpty());
    // The next round writes another effect under the same name, which would not be read if this
    // one stayed loaded.
    ForgetAssets();
  }
}

TEST_F(EffectManagerTest, AReleasedEffectIsNotReleasedAgainForItsNextUser) {
  EffectManager& effects = Effects("<particles duration='1'/>");
  // With three effects, whichever object the pool hands out next still has an old return time of 1
  // second.
  for (int i = 0; i < 3; ++i) effects.Fetch(CHARGE, true);
  Frame(1, 0.9);
  effects.CompulsionRelease(CHARGE);
  EXPECT_THAT(effects.GetActiveEffectList(CHARGE), IsEmpty());
  effects.Fetch(CHARGE, true);
  // At 1.8 seconds the old return times have passed, but the new effect is only due at 1.9. If a
  // forced release left the old times in force, the effect would vanish early.
  Frame(1, 0.9);
  EXPECT_EQ(effects.GetActiveEffectList(CHARGE).size(), 1u);
}

TEST_F(EffectManagerTest, FirstBlowsMayHideTheirEffects) {
  Publisher("System_Client_Command",
            "80,,10,-1,-1,-1,-1\n"); // skips CHARGE_NOTIFY, but not MONSTER_HIT
  // The row belongs to unit 7, the id that the hero gets below.
  Publisher("Job_Step", "7,1,,,,5\n");
  AddAssetFolder(ASSETS);
  Load();
  NewObject("GameOption").Add<GameOption>().servermode = e_Server_Mode::KW;
  auto& hero = NewObject("Hero").Add<WorldMap_PC_Controller>();
  hero.pcState = hero.Object().Add<Worldmap_PC_State>();
  hero.unitData = hero.Object().Add<UnitData>();
  hero.unitData->unitId = 7;
  BareField(hero);
  // This overload is also given the hero, and it can answer with a hidden effect where the plain
  // one shows it.
  const auto fetch = [&] { return Effects().Fetch(CHARGE_NOTIFY, {}, noRotation, hero, false); };

  hero.pcState->currentCombo = 2;
  EXPECT_FALSE(Effects().GetEffect(CHARGE_NOTIFY)); // the first hits mustn't show this effect
  EXPECT_FALSE(Effects().Fetch(CHARGE_NOTIFY, false));
  EXPECT_FALSE(fetch());
  EXPECT_TRUE(Effects().Fetch(MONSTER_HIT, false));
  hero.pcState->currentCombo = 3;
  EXPECT_TRUE(Effects().Fetch(CHARGE_NOTIFY, false)->Active());
  // At a combo of 3 the caller gets a real but inactive object instead of null. It keeps the
  // effect's duration, so code that waits for its end still works.
  const Ref<SceneObject> hidden = fetch();
  EXPECT_FALSE(hidden->Active());
  EXPECT_EQ(GlobalUtil::GetParticleSystemDuration(hidden),
            GlobalUtil::GetParticleSystemDuration(Effects().GetEffect(CHARGE_NOTIFY)));
  hero.pcState->currentCombo = 5;
  EXPECT_TRUE(fetch()->Active());
}
