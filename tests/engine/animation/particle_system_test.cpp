/*
 * Checks when particle systems start, how many particles live at a time and when they count as
 * finished. Effects come from templates or from LoadEffect, and frames of chosen length move them
 * on. A system is still playing while any of its particles lives, even when it makes no new ones.
 */
#include "engine/animation/particle_system.h"

#include "engine/base/game_time.h"
#include "kit/headless_game.h"

using ParticleSystemTest = HeadlessGame;

TEST_F(ParticleSystemTest, PlaysWhenShownForItsDurationAndTheLifeOfTheLast) {
  const auto effect = Template(R"(<template><particles delay="0.5" duration="1" count="10" life="0.4"/>
      <particles at="Sparks" duration="0.5" burst="1" count="5" life="0.2"/></template>)")
                          ->Copy();
  const ParticleSystem& smoke = *effect->Get<ParticleSystem>();
  ParticleSystem& sparks = *effect->Find("Sparks")->Get<ParticleSystem>();
  EXPECT_EQ(smoke.Particles().size(), 0u);
  EXPECT_EQ(sparks.Particles().size(), 5u);
  Frame(1, 1);
  EXPECT_EQ(smoke.Particles().size(), 4u); // those of the last 0.4 of 0.5 seconds
  EXPECT_FALSE(sparks.Playing());
  Time().scale = 0;
  Frame(1, 1);
  EXPECT_EQ(smoke.Particles().size(), 4u);
  Time().scale = 1;
  // This is 1.8 seconds in. Smoke stops making particles at 0.5 + 1 = 1.5, and the last lives 0.4
  // longer, until 1.9; the next frame passes that.
  Frame(1, 0.8);
  EXPECT_TRUE(smoke.Playing());
  Frame(1, 0.2);
  EXPECT_FALSE(smoke.Playing());

  effect->SetActive(false);
  effect->SetActive(true);
  EXPECT_TRUE(smoke.Playing());
  EXPECT_EQ(sparks.Particles().size(), 5u);
}

TEST_F(ParticleSystemTest, PlaysAndStopsWithAllBelow) {
  const auto effect = Template(R"(<template><particles loop="1" playWhenShown="0" life="0.5"/>
      <particles at="Sparks" loop="1" playWhenShown="0" life="0.5"/></template>)")
                          ->Copy();
  const ParticleSystem& sparks = *effect->Find("Sparks")->Get<ParticleSystem>();
  EXPECT_FALSE(sparks.Playing());
  effect->Send("Play");
  // After one frame of 50 seconds only the particles of the last half second, their life, may
  // exist.
  Frame(1, 50);
  EXPECT_EQ(sparks.Particles().size(), 10u);
  effect->Send("Stop");
  // Stopping ends the supply but lets the living particles grow old: some remain after 0.3
  // seconds, none after 0.6.
  Frame(1, 0.3);
  EXPECT_LT(sparks.Particles().size(), 6u);
  EXPECT_TRUE(sparks.Playing());
  Frame(1, 0.3);
  EXPECT_FALSE(sparks.Playing());
}

TEST_F(ParticleSystemTest, EffectsWithoutAFileGetAPlainOne) {
  ExpectError("FX_Hit");
  const auto effect = LoadEffect("Prefabs/Effect/FX_Hit");
  ASSERT_TRUE(effect);
  EXPECT_EQ(effect, LoadEffect("Prefabs/Effect/FX_Hit"));
  EXPECT_EQ(log, std::vector<std::string>{"there is no effect Prefabs/Effect/FX_Hit"});
  const auto copy = effect->Copy();
  EXPECT_EQ(copy->name, "FX_Hit(Clone)");
  EXPECT_GT(copy->Get<ParticleSystem>()->Particles().size(), 0u);
  WorldPicture picture;
  copy->Get<ParticleSystem>()->Draw(picture);
  EXPECT_EQ(picture.flat.Batches().size(), 1u);
}
