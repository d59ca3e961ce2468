/*
 * Tests small display widgets, each built from a few lines of markup: a progress bar, a gauge that
 * previews a gain, a life bar, an effect player and a fading tooltip. The tests call the widget
 * directly and read back texts, widths and visibility, with waits where effects or tweens need
 * game time.
 */
#include "core/events/event_manager.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "hud/ui_hpbar.h"
#include "kit/window_game.h"
#include "stage/run/in_game_manager.h"
#include "ui/popups/tooltips.h"
#include "ui/widgets/ui_effect_manager.h"
#include "ui/widgets/ui_gaugebar.h"
#include "ui/widgets/ui_progress_bar.h"
#include "ui/widgets/ui_utility.h"

namespace {

using SmallWidgetsTest = WindowGame;

// Gives the effect template a concrete type, so that it can be registered as a component and
// written as a tag in the markup.
class BoardEffects : public UI_EffectManager<SealedMemoryEffect> {
 public:
  static void Describe(Kind<BoardEffects>& kind) { kind.Extends<UI_EffectManager>(); }
};
COMPONENT(BoardEffects);

constexpr std::string_view gauge = R"(<UI_Gaugebar at="G"/><sprite at="G/Gauge" size="200 20"/>
  <sprite at="G/SpriteValue"/><sprite at="G/SpriteActiveValue"/><label at="G/LabelValue"/>)";

} // namespace

TEST_F(SmallWidgetsTest, AProgressBarSaysItsValue) {
  const auto ui =
      Interface(R"(<sprite at="P/SpriteForeground"/><label at="P/LabelValue"/><UI_ProgressBar at="P"/>)");
  UI_ProgressBar& bar = *ui->GetBelow<UI_ProgressBar>();
  bar.SetValue(0, 5);
  EXPECT_EQ(TextAt("P/LabelValue"), "0/5");
  // At 0 the foreground is hidden altogether instead of being drawn with no width.
  EXPECT_FALSE(IsShown("P/SpriteForeground"));
  bar.SetValue(1, 2);
  EXPECT_EQ(FindWidget<Sprite>(*ui, "P/SpriteForeground")->style.fill, 0.5f);
  // A maximum of 0 must not lead to a division: the value becomes 0 and the label disappears.
  bar.SetValue(2, 0);
  EXPECT_EQ(bar.Value(), 0);
  EXPECT_FALSE(IsShown("P/LabelValue"));
}

TEST_F(SmallWidgetsTest, AGaugePreviewsAGain) {
  const auto ui = Interface(gauge);
  const auto gain = FindWidget<Sprite>(*ui, "G/SpriteActiveValue");
  // The gauge is 200 wide and runs from x = -100 to 100. With 1 of 4 and a gain of 1, the gain
  // starts at 200 * 1/4 - 100 = -50, is 50 wide, and the cover reaches 100. With 3 of 4 and a gain
  // of 2, the bar overflows by 1: the gain starts again at -100 with a width of 50, the cover
  // keeps the old 150 and the gauge is hidden.
  const struct {
    int src, dest, change;
    float x, width, cover;
    bool gaugeShown;
  } cases[] = {{1, 4, 1, -50, 50, 100, true},
               {3, 4, 2, -100, 50, 150, false},
               {3, 4, 1, 50, 50, 0, true},
               {30, 100, 20, -40, 39, 100, true}};
  // The cases share one gauge, so a call must also undo what the last one did, such as bringing
  // the hidden gauge back. In the last case exact arithmetic gives a width of 40 but 39 is
  // expected, so a change in rounding shows up here.
  for (const auto& each : cases) {
    ui->GetBelow<UI_Gaugebar>()->SetAddValue(each.src, each.dest, each.change);
    EXPECT_NEAR(gain->Object().LocalPosition().x, each.x, 1e-3f);
    EXPECT_EQ(gain->Width(), each.width);
    EXPECT_EQ(FindWidget<Sprite>(*ui, "G/SpriteValue")->Width(), each.cover);
    EXPECT_EQ(IsShown("G/Gauge"), each.gaugeShown);
  }
}

TEST_F(SmallWidgetsTest, HitsOnlyLowerALifeBar) {
  const auto bar =
      Interface(R"(<progress at="Hp" value="0.4"/><UI_Hpbar at="Hp"/>)")->GetBelow<UI_Hpbar>(true);
  // 50 of 100 would raise the bar from 0.4 to 0.5, so SetHp leaves it alone; RecoveryHP is the way
  // up.
  bar->SetHp(50, 100);
  EXPECT_EQ(bar->hpBar->Value(), 0.4f);
  bar->RecoveryHP(50, 100);
  EXPECT_EQ(bar->hpBar->Value(), 0.5f);
}

TEST_F(SmallWidgetsTest, AnEffectCallsBackWhenItsLongestPartIsOver) {
  const auto ui = Interface(R"(<BoardEffects><lst_effectInfo type="StageOpen" effect="Open"/></BoardEffects>
    <particles at="Open" duration="0.5"/><particles at="Open/Sparks" duration="1"/><object at="Board"/>)");
  using enum SealedMemoryEffect;
  int finished = 0;
  BoardEffects::instance->PlayEffect(ui->Find("Board"), StageOpen, StageOpen, [&] { ++finished; });
  ExpectError("Not Found Target Effect : StageClear");
  // No effect is listed for StageClear. The call reports the error, adds no child to the board and
  // drops its callback, which would otherwise add 10.
  BoardEffects::instance->PlayEffect(ui->Find("Board"), StageClear, StageClear, [&] { finished += 10; });
  EXPECT_EQ(ui->Find("Board")->ChildCount(), 1);
  // The outer particles end after 0.5 seconds and the sparks below them after 1, so the callback
  // is due between 0.9 and 1.1.
  Wait(0.9);
  EXPECT_EQ(finished, 0);
  Wait(0.2);
  EXPECT_EQ(finished, 1);
}

TEST_F(SmallWidgetsTest, ARisenStatFadesInUntilItIsReset) {
  const auto ui = Interface(R"(<label at="Up/Name"/><label at="Up/Value"/><widget at="Up"/>
    <alphaTween at="Up" from="0" to="1" duration="1" enabled="0"/>
    <UI_TooltipStatUp at="Up" lb_name="Up/Name" lb_value="Up/Value" tweenAlpha="Up"/>)");
  UI_TooltipStatUp& tooltip = *ui->GetBelow<UI_TooltipStatUp>();
  tooltip.InitTooltip_StatUp("Attack", "1500");
  Wait(1.1);
  EXPECT_EQ(TextAt("Up/Name") + TextAt("Up/Value"), "Attack1500");
  tooltip.ResetTween();
  Wait(0.5);
  // The half second of waiting shows that the reset also stopped the tween: a running one would
  // have raised the alpha again.
  EXPECT_EQ(tooltip.Object().Get<Widget>()->color.a, 0);
}
