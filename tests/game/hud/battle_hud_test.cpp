/*
 * Tests the widgets of the battle HUD by calling them directly and reading fills, texts and
 * colours after some game time. The fixture builds the HUD as a member, then adds the pools and
 * the combo counter in its constructor and runs a frame, so a test finds them started. Damage
 * numbers and name tags come from the shared pool and are put under the HUD, where paths can find
 * them.
 */
#include "engine/drawing/camera.h"
#include "engine/widgets/progress_bar.h"
#include "hud/hud_widgets.h"
#include "hud/ui_combo.h"
#include "hud/ui_damage.h"
#include "hud/ui_shinmu.h"
#include "hud/ui_user_info.h"
#include "hud/ui_world_map_monster_nick_name.h"
#include "kit/look.h"
#include "kit/window_game.h"

namespace {

class BattleHudTest : public WindowGame {
 public:
  BattleHudTest() {
    LoadTemplate("Prefabs/HUD/Pools")->Copy();
    LoadTemplate("Prefabs/HUD/Combo")->CopyUnder(hud);
    Frame();
  }

  template <class T = Sprite>
  T& At(std::string_view path) const {
    return *FindWidget<T>(*hud, path);
  }
  template <class T>
  T& Fetch(E_PoolObjectType kind) const {
    const auto object = PoolManager::instance->Fetch(kind);
    object->SetParent(hud, KeepPose::Local);
    return *object->Get<T>();
  }

  // Has to stay above frame: members are initialised in this order, and the HUD must exist before
  // its instance is read.
  Ref<SceneObject> hud = LoadTemplate("Prefabs/HUD/BattleHud")->Copy();
  UI_UserInfo& frame = *UI_UserInfo::instance;
};

TEST_F(BattleHudTest, LostHealthTrailsAndLowHealthWarns) {
  const Sprite& trail = At("UI/UI_Joystick/UI_UserInfo/Info/Hp/Trail");
  const Sprite& warning = At("UI/UI_Joystick/UI_UserInfo/Info/Hp/Warning");
  frame.SetHp(60, 100, true);
  Wait(0.4);
  frame.SetHp(30, 100, true);
  Wait(0.4);
  // This is 0.8 seconds after the first loss and 0.4 after the second, and the trail hasn't moved
  // yet. One more second brings it down to the 30 of 100 that are left.
  EXPECT_EQ(trail.Fill(), 1);
  EXPECT_TRUE(warning.Enabled());
  Wait(1);
  EXPECT_NEAR(trail.Fill(), 0.3, 0.02);

  frame.SetHp(60, 100, false);
  // Read without any wait: this time the trail must jump to 0.6 at once.
  EXPECT_FLOAT_EQ(trail.Fill(), 0.6f);
  EXPECT_FALSE(warning.Enabled());
  ExpectGoodLooks();
  // Health below zero and a maximum of zero must give a plain 0 and an empty bar, not a negative
  // number or the result of a division by zero.
  frame.SetHp(-5, 0, true);
  EXPECT_EQ(TextAt("Hp/Now"), "0");
  EXPECT_EQ(At("UI/UI_Joystick/UI_UserInfo/Info/Hp/Gage").Fill(), 0);
}

TEST_F(BattleHudTest, TheDemonGaugeFillsAndRunsOutWithTheForm) {
  UI_Shinmu& demon = *UI_Shinmu::instance;
  const Sprite& gauge = At("UI/Bottom_Right/UI_InGameShinmu/btn_Shinmu/spt_ChargeGage");
  demon.AccumCharge(50);
  EXPECT_EQ(gauge.Fill(), 0) << "without a maximum";
  demon.AccumMaxGauge(100);
  for (const float charge : {30, 30}) demon.AccumCharge(charge);
  demon.SetIsEnabled(false);
  // 30, 30 and 40 make up the maximum of 100. The last part comes while the widget is disabled and
  // still has to count.
  demon.AccumCharge(40);
  EXPECT_TRUE(IsShown("ReadyLight"));

  demon.DecreaseShinmu(4);
  Wait(1);
  // Charge that comes during the form must not prolong it: one of four seconds has passed, so the
  // gauge stands at 0.75 and not at 1.
  demon.AccumCharge(100);
  EXPECT_NEAR(gauge.Fill(), 0.75, 0.01);
  // With the second before, 4.1 seconds have passed, just more than the form lasts.
  Wait(3.1);
  EXPECT_FALSE(demon.isActivateShinmu);
}

TEST_F(BattleHudTest, AWeaknessReturnsToThePoolOfRaces) {
  using enum E_PoolObjectType;
  UI_Damage& number = Fetch<UI_Damage>(UI_RACE_MONSTER);
  // Fetched as one kind and shown as another. If it were released under the kind it shows, the
  // pool of races would hand out a different object below.
  number.SetDamage(42, UI_WEAKNESS_DRAGON_MONSTER, false, false);
  number.AutoRelease();
  EXPECT_EQ(TextAt("Number/Words"), "");
  EXPECT_EQ(number.Object().GetBelow<Label>()->Text(), "42");
  EXPECT_EQ(number.Object().GetBelow<Sprite>()->Name(), "attribute_3222");
  Wait(1);
  EXPECT_EQ(&Fetch<UI_Damage>(UI_RACE_MONSTER), &number);

  number.SetDamage(0, UI_RACE_MONSTER, true, false);
  EXPECT_EQ(number.Object().GetBelow<Label>()->Text(), "0");
  // The same object showed a sprite before, so this also checks that nothing is left over from its
  // last use.
  EXPECT_FALSE(number.Object().GetBelow<Sprite>());
}

TEST_F(BattleHudTest, HarmToTheOwnSideHasAnotherColourThanHarmToOthers) {
  UI_Damage& number = Fetch<UI_Damage>(E_PoolObjectType::UI_DAMAGE);
  const auto colorOver = [&](bool isUser) {
    number.SetDamage(42, E_PoolObjectType::UI_DAMAGE, false, isUser);
    // Returns a copy, since the next call gives the same label its new colour.
    return number.Object().GetBelow<Label>()->style.gradientBottom;
  };
  const Color red = colorOver(true);
  EXPECT_NE(colorOver(false), red);
  EXPECT_EQ(colorOver(true), red); // the pool hands out the same number again
}

TEST_F(BattleHudTest, TheComboShowsFromTheThirdHitUntilThreeSecondsAfterTheLast) {
  UI_Combo& combo = *UI_Combo::instance;
  const Widget& counter = *FindWidget<Widget>(combo.Object(), "UIDamage_Combo");
  combo.SetCurrentMaxCombo(500);
  combo.AddCombo(2);
  Wait(0.5);
  EXPECT_EQ(counter.Alpha(), 0);
  combo.AddCombo();
  Wait(2.9);
  EXPECT_EQ(counter.Alpha(), 1);
  // The steps change at fixed counts: 29 hits add nothing, 30 reach the first step and 499 are
  // still in the fourth. Each pass adds the difference to the current count, so the first one adds
  // 26 to the 3 hits so far.
  for (const auto& [count, tier] : {std::pair{29, 0}, {30, 1}, {499, 4}, {900, 5}}) {
    combo.AddCombo(count - combo.comboCount);
    EXPECT_EQ(combo.GetComboAddDamage(), tier);
  }
  // The count went to 900, but the text stops at the maximum of 500 set above.
  EXPECT_EQ(TextAt("lbl_Damage"), "500");
  EXPECT_EQ(TextAt("lbl_Buff"), "보너스 5단계");
  // Three seconds end the combo, and the rest is for the counter to fade.
  Wait(3.5);
  EXPECT_EQ(counter.Alpha(), 0);
  EXPECT_EQ(combo.comboCount, 0);
}

TEST_F(BattleHudTest, ATagFollowsItsMonsterAndCarriesItsGrade) {
  SceneObject& eye = NewObject("Eye");
  eye.tag = "MainCamera";
  eye.Add<Camera>();
  SceneObject& monster = NewObject("Wolf");
  monster.SetPosition({2, -0.2f, 10});
  auto& tag = Fetch<UI_WorldMapMonsterNickName>(E_PoolObjectType::UI_NICKNAME);
  tag.SetTargetPos(monster);
  tag.SetInfo({.nick_name = "LV3Wolf", .sub_class = 3, .tribe_text = "IDS_Indun_Kind0001"}, true);
  Frame();
  EXPECT_GT(tag.Object().LocalPosition().x, 100);
  // The wolf stands at height -0.2, yet its tag is expected at the middle of the screen, so it
  // floats a little above the wolf's own position.
  EXPECT_NEAR(tag.Object().LocalPosition().y, 0, 1);

  tag.SetHp(1, 4);
  // A later report of more health must not raise the bar, which stays at the 1 of 4 from before.
  tag.SetHp(3, 4);
  EXPECT_EQ(tag.Object().GetBelow<ProgressBar>()->Value(), 0.25f);
  // Half of 255 is 127.5, which is cut to 127, or 7f. The alpha is left out.
  EXPECT_EQ(tag.GetHexColorCode({1, 0, 0.5f, 1}), "[ff007f]");
}

} // namespace
