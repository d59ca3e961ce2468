/*
 * Checks what the player sees during a stage. The first fixture starts a real stage with a leader
 * and a partner, and its tests change health, swap or fell the heroes and compare the display with
 * the state of the units. The swap runs over many frames, so they poll until it is complete. The
 * later tests need no stage and put single parts of the display under a copied root.
 */
#include "combat/heroes/pc_state_manager.h"
#include "combat/heroes/player_unit_controller2.h"
#include "engine/scene/assets.h"
#include "engine/widgets/progress_bar.h"
#include "engine/widgets/touch_area.h"
#include "hud/stage/ui_black_screen.h"
#include "hud/stage/ui_monster_info.h"
#include "hud/ui_buttons.h"
#include "kit/look.h"
#include "kit/stage_game.h"
#include "stage/gadgets/activate_guardian_object.h"
#include "stage/hud/ui_in_game_user_info.h"
#include "tables/rows/kinds/state_attribute.h"
#include "ui/popups/stage_popups.h"

namespace {

// Splits the path at its first slash: of "Info/SpriteHPFrame/SpriteHPGauge1" the object "Info" is
// found in the scene and the rest below it. The path needs at least one slash, or the same name
// would be looked up below itself.
float Fill(std::string_view path) {
  return FindObject(path.substr(0, path.find('/')))
      ->Find(path.substr(path.find('/') + 1))
      ->Get<Sprite>()
      ->Fill();
}

class StageHud : public StageGame {
 protected:
  void SetUp() override {
    // A fatal failure in a nested call returns from that call alone. The wrapper ends the set-up
    // too, so no test goes on without a stage.
    ASSERT_NO_FATAL_FAILURE(StageGame::SetUp());
    ASSERT_NO_FATAL_FAILURE(Start(101));
    CharacterManager::instance->SetMainCharacterControll(false);
    CharacterManager::instance->SetSubCharacterControll(false);
    Wait(0.6);
  }
  // Being shown is not enough: the new hero must also be idle before a test presses buttons for
  // him. The old leader is remembered first, because StageHero changes its answer during the swap.
  static void SwapIn() {
    const auto leader = StageHero();
    TapWhenShown("SwapButton");
    ASSERT_TRUE(PlayUntil([&] { return StageHero() != leader && StageHero()->Shown(); }));
    const auto hero = OfStageHero<PlayerUnitController2>();
    ASSERT_TRUE(PlayUntil([&] { return hero->stateMgr->state == E_PC_State::IDLE; }));
  }
};

TEST_F(StageHud, ShowsTheTeamAndSwapsIt) {
  ExpectGoodLooks("UI_InGame");
  Fighter().hp = 1234;
  Fighter().maxHp = 5000;
  Fighter().AnnounceHeroHP();
  Frame(2);
  EXPECT_EQ(TextAt("Info/SpriteHPFrame/LabelHp"), "1,234/5,000");
  // This call must not touch the gauge of the hero in play, which stays at 1234 / 5000 = 0.2468
  // and does not become 4000 / 5000 = 0.8.
  FindInScene<UI_InGameUserInfo>()->SetHp(4000, 5000, true);
  EXPECT_FLOAT_EQ(Fill("Info/SpriteHPFrame/SpriteHPGauge1"), 0.2468f);

  UnitData& leader = Fighter();
  TapWhenShown("SwapButton");
  // Fighter now names the partner, while the reference still names the old leader. He regains
  // health while he waits, from 1234 to above 1300, so his gauge is compared by polling and with a
  // tolerance.
  ASSERT_TRUE(PlayUntil([&] { return &Fighter() != &leader && leader.hp > 1300; }));
  EXPECT_EQ(TextAt("Info/SpriteHPFrame/LabelHp"), HealthText(Fighter().hp, Fighter().maxHp));
  EXPECT_TRUE(PlayUntil(
      [&] {
        const float shown = Fill("SwapInfo/SpriteHPFrame/SpriteHPGauge1");
        return std::abs(shown - Share(leader.hp, leader.maxHp)) < 0.01f;
      },
      2));
  EXPECT_GT(Fill("SwapButton/SpriteCoolTime"), 0.5f);
}

TEST_F(StageHud, ThePartnerWhoIsSwappedInIsThePlayersOwn) {
  ASSERT_NO_FATAL_FAILURE(SwapIn());
  Fighter().hp = 1234;
  Fighter().AnnounceHeroHP();
  Frame(2);
  EXPECT_EQ(TextAt("Info/SpriteHPFrame/LabelHp"), HealthText(1234, Fighter().maxHp));
  UI_Buttons::GetEventListener(E_BUTTONS::DODGE)->click.Run();
  const auto hero = OfStageHero<PlayerUnitController2>();
  EXPECT_TRUE(PlayUntil([&] { return hero->stateMgr->state == E_PC_State::ROLL; }, 1));
}

// Work on a statue belongs to the hero who began it. After the swap the slider disappears, and 4
// seconds, more than the activateTime of 3, must not complete the statue. The new hero has to
// start over.
TEST_F(StageHud, WhoIsSwappedInWakesAStatueAnew) {
  const auto group =
      Template(R"(<template name="Statue"> <include template="Prefabs/Gadget/Guardian" at="One">
      <ActivateGuardianObject activateTime="3"/> </include> </template>)")
          ->Copy();
  group->SetPosition(StageHero()->Position() + right * 1.0f);
  const auto statue = group->GetBelow<ActivateGuardianObject>();
  const auto work = [&statue] {
    UI_Buttons::GetEventListener(E_BUTTONS::ATTACK)->click.Run();
    return PlayUntil([&] { return statue->slider->Object().Shown(); }, 2);
  };
  Pass(0.3);
  ASSERT_TRUE(work());
  ASSERT_NO_FATAL_FAILURE(SwapIn());
  EXPECT_FALSE(statue->slider->Object().Shown());
  Pass(4);
  EXPECT_FALSE(statue->completeEffect->Shown()) << "nobody works at it";
  ASSERT_TRUE(work());
  EXPECT_TRUE(PlayUntil([&] { return statue->completeEffect->Shown(); }, 4));
}

// When the partner falls, the leader comes back without an offer of revival. The fallen partner
// stays at 0 health and cannot be swapped in again, so the offer appears once the leader falls as
// well.
TEST_F(StageHud, TheLeaderReturnsWhenThePartnerForWhomHeLeftFalls) {
  constexpr std::string_view revival = "UI_Popup_TowButton_Cost/Frame/ConfirmButton";
  const auto leader = StageHero();
  ASSERT_NO_FATAL_FAILURE(SwapIn());
  UnitData& partner = Fighter();
  Die();
  ASSERT_TRUE(PlayUntil([&] { return StageHero() == leader && leader->Shown(); }));
  EXPECT_FALSE(IsShown(revival));
  EXPECT_TRUE(IsShown("UI_InGameUserInfo"));
  Pass(12); // until the next swap would be allowed
  EXPECT_EQ(partner.hp, 0);
  TapWhenShown("SwapButton");
  Pass(2);
  EXPECT_EQ(StageHero(), leader);
  Die();
  EXPECT_TRUE(PlayUntil([&] { return IsShown(revival); })) << "nobody is left";
}

TEST_F(StageHud, PoisonCannotFellAHeroWhoWaits) {
  UnitData& leader = Fighter();
  leader.hp = 300;
  leader.AddStateAttribute(leader, 0, static_cast<int>(StateAttribute::POISON_DOT), 20, 200);
  ASSERT_NO_FATAL_FAILURE(SwapIn());
  const auto partner = StageHero();
  // Keeps the partner alive for the 8 seconds. His death would bring the leader back, and the
  // check of who is in play would then say nothing about the poison.
  Fighter().hp = Fighter().maxHp = 1'000'000;
  Pass(8);
  EXPECT_EQ(StageHero(), partner);
  EXPECT_GT(leader.hp, 0);
}

TEST_F(StageHud, AFallenPartnerIsNotSwappedIn) {
  const auto leader = StageHero();
  CharacterManager::instance->GetSwapCharacter()->Get<UnitController>()->IsDie = true;
  TapWhenShown("SwapButton");
  EXPECT_FALSE(PlayUntil([&] { return StageHero() != leader; }, 2));
}

// The partner falls after the swap has begun but before the leader has left. The swap has to be
// called off, and the leader must still be visible.
TEST_F(StageHud, NorIsOneWhoFallsDuringTheSwap) {
  const auto leader = StageHero();
  const auto hero = leader->Get<PlayerUnitController2>();
  TapWhenShown("SwapButton");
  ASSERT_TRUE(hero->swapFlag && StageHero() == leader);
  CharacterManager::instance->GetSwapCharacter()->Get<UnitController>()->IsDie = true;
  EXPECT_FALSE(PlayUntil([&] { return StageHero() != leader; }, 2));
  EXPECT_TRUE(leader->Shown());
}

TEST_F(StageHud, AHitLightsTheFrameOfItsKindForAWhile) {
  const auto alpha = [](std::string_view frame) { return FindObject(frame)->Get<Panel>()->Alpha(); };
  // The unit has no name, so the label must stay empty. Its monster_type of 2 selects the frame of
  // a general and leaves that of a soldier dark.
  UnitData& nameless = NewObject("Monster").Add<UnitData>();
  nameless.maxHp = 2'000'000;
  nameless.monster_type = 2;
  PostInGameEvent<EventParamSwitchMonsterInfo>(InGameEvent::MonsterHit)
      .SetInfo(2'000'000, 1'234'567, nameless);
  Frame(2);
  EXPECT_EQ(TextAt("UI_InGameMonsterInfoGeneral/LabelHP"), "1,234,567/2,000,000");
  EXPECT_EQ(TextAt("UI_InGameMonsterInfoGeneral/LabelName"), "");
  EXPECT_EQ(alpha("UI_InGameMonsterInfoSoldier"), 0);
  EXPECT_EQ(alpha("UI_InGameMonsterInfoGeneral"), 1);
  EXPECT_TRUE(PlayUntil([&] { return alpha("UI_InGameMonsterInfoGeneral") == 0; }));
  EXPECT_NEAR(Fill("UI_InGameMonsterInfoGeneral/SpriteHpGauge2"), 0.617, 0.001);
}

// Setting the partner's health and flag does not change the list by itself. It is refreshed by the
// SetTeamStatus event, so the mark of death is absent before that and present afterwards.
TEST_F(StageHud, ListsTheOtherHeroes) {
  InGameManager::InstantiateUI({InGameManager::UIComponent::MyTeamStatus});
  InGameManager::CreateEventInitialize();
  Frame(4);
  UnitData& partner = *CharacterManager::instance->GetSwapCharacter()->Get<UnitData>();
  partner.hp = 0;
  partner.Object().Get<UnitController>()->IsDie = true;
  EXPECT_NE(TextAt("LabelClass"), "");
  EXPECT_FALSE(IsShown("SpriteDie"));
  PostInGameEvent(InGameEvent::SetTeamStatus);
  Frame(3);
  EXPECT_TRUE(IsShown("SpriteDie"));
  ExpectGoodLooks("UI_InGameMyTeamStatus");
}

using StageOverlays = WindowGame;

Ref<SceneObject> Part(std::string_view name) {
  const auto hud = LoadTemplate("Prefabs/HUD/Stage/UI_InGame")->Copy();
  return LoadTemplate(fmt::format("Prefabs/InGameUIPart/UI_InGame{}", name))->CopyUnder(hud->Find("UI"));
}

// The frame belongs to unit 2. The hit on unit 1 would give 0.1 and the rise to 900 would give
// 0.9; neither may show, so the first gauge stays at 600 / 1000 = 0.6. The second gauge is still
// full after 0.6 seconds and has caught up after 1.6.
TEST_F(StageOverlays, TheTargetFrameFollowsOnlyItsOwnUnit) {
  UI_MonsterInfo& frame = *Part("MonsterInfo")->Get<UI_MonsterInfo>();
  frame.Activate(2, "Stone");
  frame.SetHp(1000, 600, 1000, 2, 0, true);
  frame.SetHp(600, 100, 1000, 1, 0, true);
  frame.SetHp(600, 900, 1000, 2, 0, true);
  const auto fill = [&](std::string_view name) {
    return frame.Object().FindNamed(name)->Get<Sprite>()->Fill();
  };
  Wait(0.6);
  EXPECT_FLOAT_EQ(fill("SpriteHpGauge1"), 0.6f);
  EXPECT_FLOAT_EQ(fill("SpriteHpGauge2"), 1);
  Wait(1);
  EXPECT_FLOAT_EQ(fill("SpriteHpGauge2"), 0.6f);
}

// Both counts arrive in the same frame, so the second has to replace the first and not appear on
// top of it.
TEST_F(StageOverlays, TheCountShowsItsLastNumeralOnly) {
  Frame();
  for (const int count : {3, 2}) CommonMethod::CreateEventOpenPopupCount(count);
  Frame(2);
  EXPECT_TRUE(IsShown("UI_InGameCount/Sprite2"));
  EXPECT_FALSE(IsShown("UI_InGameCount/Sprite3"));
}

// The static calls have to work before any black screen exists. Switching it on then has no
// visible effect, and it reads as enabled once the part is there.
TEST_F(StageOverlays, TheBlackScreenReadsAsHiddenWhileThereIsNone) {
  UI_BlackScreen::SetEnabled(true);
  EXPECT_FALSE(UI_BlackScreen::IsEnabled());
  Part("Shade");
  EXPECT_TRUE(UI_BlackScreen::IsEnabled());
}

} // namespace
