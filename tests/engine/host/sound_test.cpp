/*
 * Checks when a sound source counts as playing, how loud it may get and what happens to a file
 * that is no recording. Frames of a chosen length move the sound on, so clips end without real
 * waiting.
 */
#include "engine/host/sound.h"

#include <gmock/gmock.h>

#include "engine/base/game_time.h"
#include "kit/asset_files.h"
#include "kit/headless_game.h"

namespace {

class SoundTest : public HeadlessGame {
 public:
  SoundSource& source = NewObject("Speaker").Add<SoundSource>();
  std::shared_ptr<SoundClip> tick = LoadAssetAs<SoundClip>("Sound/Impact/Tick");
};

} // namespace

TEST_F(SoundTest, ASourceReadsAsIdleOnceItsClipHasEnded) {
  ASSERT_TRUE(tick);
  EXPECT_NEAR(tick->Length(), 0.06f, 0.01f);
  source.Play();
  // Play() without a clip does nothing, and it isn't remembered: the clip set afterwards stays
  // silent too.
  EXPECT_FALSE(source.Playing());
  source.SetClip(tick);
  EXPECT_FALSE(source.Playing());
  // Sound doesn't follow the game's time scale. The clip of 0.06 s ends within the frame of 0.1 s
  // although game time stands still.
  Time().scale = 0;
  source.Play();
  EXPECT_TRUE(source.Playing());
  Frame(1, 0.1);
  EXPECT_FALSE(source.Playing());
  source.loop = true;
  source.Play();
  Frame(1, 100);
  EXPECT_TRUE(source.Playing());
  source.SetVolume(7);
  EXPECT_EQ(source.Volume(), 1);
  source.Stop();
  EXPECT_FALSE(source.Playing());
}

TEST_F(SoundTest, SourcesOfATemplatePlayWhileTheyAreShown) {
  const auto radio = Template(R"(<template><sound clip="sound/impact/bgm_login" loop="1" volume="0.3"
      playWhenShown="1"/></template>)")
                         ->Copy();
  const SoundSource& music = *radio->Get<SoundSource>();
  EXPECT_TRUE(music.Playing());
  radio->SetActive(false);
  EXPECT_FALSE(music.Playing());
  EXPECT_THAT(log, testing::IsEmpty());
}

TEST_F(SoundTest, MoreSoundsThanTheMixerHasStillEnd) {
  // Sources beyond what the mixer can play at once also have to read as playing, and then end
  // after their clip's length.
  for (int i = 0; i < 100; ++i) {
    SoundSource& one = NewObject("Speaker").Add<SoundSource>();
    one.SetClip(tick);
    one.Play();
  }
  const auto all = FindAllInScene<SoundSource>();
  EXPECT_TRUE(all.back()->Playing());
  Frame(1, 0.1);
  EXPECT_FALSE(all.back()->Playing());
}

// Quiet values such as 0.5 pass unchanged, louder ones are bent to stay at or below 1 while
// keeping their order, and negative values mirror positive ones.
TEST(SoundPeaks, StayBelowFullScaleAndInOrder) {
  EXPECT_EQ(SoftenPeak(0.5f), 0.5f);
  EXPECT_GT(SoftenPeak(1), SoftenPeak(0.9f));
  for (const float loud : {1.0f, 2.0f, 30.0f}) {
    EXPECT_LE(SoftenPeak(loud), 1);
    EXPECT_EQ(SoftenPeak(-loud), -SoftenPeak(loud));
  }
}

TEST_F(SoundTest, WhatIsNoRecordingIsLoggedAndSkipped) {
  AssetFiles files;
  files.Write("Broken.ogg", "nothing to hear");
  EXPECT_FALSE(LoadAssetAs<SoundClip>("Broken"));
  EXPECT_TRUE(Logged("Broken.ogg can't be read"));
}
