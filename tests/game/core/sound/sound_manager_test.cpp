/*
 * Plays sounds through the manager prefab and reads back what its sources hold. Playing() lists
 * the busy effect sources, so most checks compare that list after a call, a wait or a stop. The
 * static calls reach the fixture's copy through SoundManager::instance, while the other calls go
 * to the copy directly. The limits under test depend on time, so the waits between steps are part
 * of each case.
 */
#include "core/sound/sound_manager.h"

#include <gmock/gmock.h>

#include <set>

#include "core/settings/game_option.h"
#include "engine/widgets/button.h"
#include "kit/asset_files.h"
#include "kit/headless_game.h"

using testing::ElementsAre;
using FX = SoundDefine::FX;
using Group = SoundDefine::FX_GROUP;

namespace {

// The manager has two sources for effect sounds.
class SoundManagerTest : public HeadlessGame {
 public:
  // The default initializer of sounds has already run when this body starts, so the copy exists
  // here.
  SoundManagerTest() { sounds->fxSounds.resize(2); }

  // Names come in the order of the sources and idle sources are skipped, so ElementsAre also
  // checks which sound started on the lower source.
  std::vector<std::string> Playing() const {
    std::vector<std::string> names;
    for (const auto& source : sounds->fxSounds) {
      if (source->Playing()) names.push_back(source->Object().name);
    }
    return names;
  }

  Ref<SoundManager> sounds = LoadTemplate("Prefabs/ETC/SoundManager")->Copy()->Get<SoundManager>();
};

} // namespace

TEST_F(SoundManagerTest, EffectsPlayOnIdleSources) {
  SoundManager::Play(FX::BTN_1);
  SoundManager::Play(FX::CHA_LVUP);
  SoundManager::Play(FX::ROLL); // dropped, because both sources are in use
  EXPECT_THAT(Playing(), ElementsAre("Impact_BTN_Press1", "Impact_Character_LVUP"));
  // Impact_Roll was dropped and never started, so stopping it must leave the other two alone.
  sounds->StopSFX("Impact_Roll");
  sounds->StopSFX(FX::CHA_LVUP);
  EXPECT_THAT(Playing(), ElementsAre("Impact_BTN_Press1"));
  // Long enough for the button sound to end by itself, which frees its source.
  Wait(0.2);
  EXPECT_THAT(Playing(), ElementsAre());
  SoundManager::PlayOneOf(Group::TICK);
  EXPECT_THAT(Playing(), ElementsAre("Tick"));
  sounds->AllStopSFX();
  EXPECT_THAT(Playing(), ElementsAre());
}

TEST_F(SoundManagerTest, OneSoundDoesntStartTwiceAtOnce) {
  // A group may draw a different clip the second time, so the limit has to hold for the group and
  // not just for one clip.
  for (const bool isGroup : {false, true}) {
    const auto play = [isGroup] {
      isGroup ? SoundManager::PlayOneOf(Group::HIT) : SoundManager::Play(FX::BTN_1);
    };
    play();
    play();
    EXPECT_EQ(Playing().size(), 1);
    // Stopping first makes sure that the one sound counted after the wait comes from the new call.
    sounds->AllStopSFX();
    Wait(0.12);
    play();
    EXPECT_EQ(Playing().size(), 1);
    sounds->AllStopSFX();
  }
}

TEST_F(SoundManagerTest, ASoundFromAfarIsSofterAndDoesntHideTheSameSoundNearby) {
  SoundManager::Play(FX::CHA_LVUP, 0.4f);
  // The quieter repeat is swallowed, but the later call at full volume gets the second source. The
  // volumes are then 0.4 * 0.5 = 0.2 and 0.5, where 0.5 is the volume without a GameOption.
  SoundManager::Play(FX::CHA_LVUP, 0.3f);
  EXPECT_EQ(Playing().size(), 1);
  SoundManager::Play(FX::CHA_LVUP);
  ASSERT_EQ(Playing().size(), 2);
  EXPECT_FLOAT_EQ(sounds->fxSounds[0]->Volume(), 0.4f * 0.5f);
  EXPECT_FLOAT_EQ(sounds->fxSounds[1]->Volume(), 0.5f);
  sounds->AllStopSFX();
  // A sound at volume 0 must not take up a source.
  SoundManager::Play(FX::ROLL, 0);
  EXPECT_THAT(Playing(), ElementsAre());
}

TEST_F(SoundManagerTest, ButtonsThatDoSomethingSound) {
  const auto play = [this](std::string_view parts) {
    sounds->AllStopSFX();
    const auto button =
        Template(fmt::format("<template name='Any'>{}</template>", parts))->Copy()->Get<Button>();
    // The empty listener matters: a button with nothing to do stays silent, as the Idle button
    // below shows.
    button->click.Add([] {});
    button->OnClick();
    return Playing();
  };
  EXPECT_THAT(play("<button/>"), ElementsAre("Impact_BTN_Press1"));
  EXPECT_THAT(play("<button/><UI_ButtonSound sound_type='TAB_1'/>"), ElementsAre("Impact_TAB_Press1"));
  sounds->AllStopSFX();
  NewObject("Idle").Add<Button>().OnClick();
  EXPECT_THAT(Playing(), ElementsAre());
}

TEST_F(SoundManagerTest, AWindowIsHeardOnceAsItComesAndOnceAsItGoes) {
  // Two parts of the window carry the sound, yet one change of state may be heard just once.
  const auto window = Template(R"(<template name='Any'> <include template='UI/Parts/WindowSound'/>
                                  <include template='UI/Parts/WindowSound' at='Frame'/> </template>)")
                          ->Copy();
  window->SetActive(false);
  Frame(2);
  EXPECT_THAT(Playing(), ElementsAre()) << "it was only made";
  for (const auto& [isShown, sound] : {std::pair(true, "Impact_TAB_Press2"), {false, "Impact_TAB_Press1"}}) {
    window->SetActive(isShown);
    Frame(2);
    EXPECT_THAT(Playing(), ElementsAre(sound));
    // Lets this sound end, or it would still be listed beside the next one.
    Wait(0.3);
  }
}

TEST_F(SoundManagerTest, VolumesAreThePlayersUnlessSaidOtherwise) {
  const auto clip = sounds->Load(FX::CHA_LVUP);
  sounds->PlaySFX(clip);
  sounds->PlaySFX(clip, 0.9f);
  EXPECT_FLOAT_EQ(sounds->fxSounds[0]->Volume(), 0.5f);
  EXPECT_FLOAT_EQ(sounds->fxSounds[1]->Volume(), 0.9f);
  sounds->AllStopSFX();
  GameOption& options = NewObject("GameOption").Add<GameOption>();
  // The options count in percent, so 30 becomes a volume of 0.3.
  options.sfxVolume = 30;
  options.bgmVolume = 20;
  sounds->PlaySFX(clip);
  sounds->PlayConnection("Bgm", true);
  EXPECT_FLOAT_EQ(sounds->fxSounds[0]->Volume(), 0.3f);
  EXPECT_FLOAT_EQ(sounds->musicSound->Volume(), 0.2f);
  // Music comes first, then effects. Source 1 has been idle since AllStopSFX, so this also shows
  // that idle sources get the new volume.
  sounds->UpdateVolume(0.7f, 0.8f);
  EXPECT_FLOAT_EQ(sounds->fxSounds[1]->Volume(), 0.8f);
  EXPECT_FLOAT_EQ(sounds->musicSound->Volume(), 0.7f);
}

TEST_F(SoundManagerTest, GroupsPlayAnyOfTheirClips) {
  const auto draw = [this](std::string_view group) {
    std::set<std::string> clips;
    // With six clips drawn evenly, 60 draws miss one of them about once in 9,400 runs.
    for (int i = 0; i < 60; ++i) {
      const auto clip = sounds->LoadFromGroup(group);
      // sizeof counts the closing zero, so it gives 13, the length of "Sound/Impact/" with its
      // last slash. A group without clips adds an empty name.
      clips.insert(clip ? clip->path.substr(sizeof("Sound/Impact")) : "");
    }
    return clips;
  };
  EXPECT_THAT(draw(Group::HIT),
              ElementsAre("Impact_Beshot_Hard1", "Impact_Beshot_Hard2", "Impact_Beshot_Normal1",
                          "Impact_Beshot_Normal2", "Impact_Beshot_Soft1", "Impact_Beshot_Soft2"));
  EXPECT_THAT(draw("MON_MAGICIAN2_DIE"), ElementsAre("Voice_Mon_Magician2_Die", "Voice_Mon_Magician2_Die_b"));
  EXPECT_THAT(draw("MON_HUMANFEMALE1_DIE"), ElementsAre("Voice_Mon_HumanFemale1_Die_b"));
  EXPECT_THAT(draw("TurretShow"), ElementsAre(""));
  EXPECT_THAT(draw("hit"), ElementsAre("")); // upper and lower case matter
}

TEST_F(SoundManagerTest, MusicIsAskedForByItsPlace) {
  ExpectError("BGM_Nowhere");
  for (const auto& [place, clip] : {std::pair("BGM_MMOField_Desert", "BGM_MMOField2_Desert"),
                                    {"bGM", "BGM_Common_GamePlay"},
                                    {"Logintitle", "BGM_Login"},
                                    {"BGM_Mine", "BGM_Mine"}}) {
    sounds->PlayConnection(place, true);
    EXPECT_EQ(sounds->musicSound->Clip()->path, std::string("Sound/Impact/") + clip);
    EXPECT_TRUE(sounds->musicSound->Playing());
  }
  // Asking for the music that already plays must not even change its loop flag.
  sounds->PlayConnection("BGM_Mine", false);
  EXPECT_TRUE(sounds->musicSound->loop); // the music continues unchanged
  sounds->PlayConnection("BGM_Nowhere", false);
  EXPECT_TRUE(sounds->musicSound->Playing());
}

TEST_F(SoundManagerTest, AMissingSoundMayComeLater) {
  ExpectError("Impact_New");
  // The failed load must not be remembered, or the file written next would never be found.
  EXPECT_FALSE(sounds->Load("Impact_New"));
  AssetFiles files;
  files.Write("Sound/Impact/Impact_New.ogg", ReadTextFile("bundles/Sound/Impact/Tick.ogg").value());
  EXPECT_TRUE(sounds->Load("Impact_New"));
}

TEST_F(SoundManagerTest, ThereIsOneInAllScenes) {
  LoadTemplate("Prefabs/ETC/SoundManager")->Copy()->name = "Another";
  LoadScene("Empty");
  Frame(2);
  EXPECT_EQ(SoundManager::instance, sounds);
  EXPECT_FALSE(FindObject("Another"));
  sounds->useSound = false;
  SoundManager::Play(FX::BTN_1);
  EXPECT_THAT(Playing(), ElementsAre());
}
