/*
 * Checks in a running field what the button pad keeps when the hero travels, and when a tap on the
 * demon gauge sends a request to the server. The first test sets up a listener and two cool times
 * before the journey, and the second raises the gauge in two steps.
 */
#include "hud/ui_buttons.h"
#include "hud/ui_shinmu.h"
#include "kit/field_game.h"
#include "kit/field_hero_game.h"
#include "player/account/cool_times.h"
#include "player/records_of.h"
#include "protocol/field/combat.h"
#include "protocol/wire/protocol_ids.h"

namespace {

using enum E_BUTTONS;
using FieldFrame = FieldHeroGame;
using FieldPad = FieldGame;

TEST_F(FieldPad, ANewSceneDropsOldListenersAndASlotsCoolTimeButNotASkills) {
  UI_Buttons& pad = *UI_Buttons::instance;
  int clicks = 0;
  UI_Buttons::GetEventListener(REST)->click.Add(pad, [&] { ++clicks; });
  // 600 seconds can't run out during the journey, so a cool time that is gone afterwards was
  // dropped by the new scene.
  for (const E_BUTTONS button : {SKILL1, ITEM_QUICK_SLOT4}) ThisHero().Of<CoolTimes>().Start(button, 600);
  Frame();
  ASSERT_TRUE(TravelTo(shore, {100, 100}));
  EXPECT_TRUE(pad.CheckCoolTime(SKILL1));
  EXPECT_FALSE(pad.CheckCoolTime(ITEM_QUICK_SLOT4));
  UI_Buttons::GetEventListener(REST)->click.Run();
  EXPECT_EQ(clicks, 0);
}

TEST_F(FieldFrame, OnlyAFullGaugeAsksForTheDemonForm) {
  UI_Shinmu& demon = *UI_Shinmu::instance;
  demon.AccumMaxGauge(100);
  // At 99 of 100 the tap must send nothing. The second charge fills the gauge, and the next tap
  // sends the one request.
  for (const float charge : {99, 100}) {
    demon.AccumCharge(charge);
    Tap(demon.Object().Path() + "/btn_Shinmu");
    EXPECT_EQ(AllSent<Request_HeroTransform>(WorldMap_CM_Protocol::FIELD_CM_HERO_TRANSFORM).size(),
              charge == 100 ? 1 : 0);
  }
}

} // namespace
