/*
 * Tests the pad of battle buttons together with what feeds it: cool times, keys, stored choices,
 * the hero's level, the bag and the joystick. Show builds a pad from a template and runs a frame,
 * and the helpers then find a button, its parts or its icon by the button's id. A test changes the
 * state through the pad or the account and reads the widgets afterwards. Settings that the pad
 * reads while it starts have to be in place before Show is called.
 */
#include "hud/ui_buttons.h"

#include "core/settings/game_option.h"
#include "engine/host/store.h"
#include "engine/widgets/button.h"
#include "engine/widgets/control.h"
#include "engine/widgets/joystick.h"
#include "engine/widgets/picture.h"
#include "hud/hud_widgets.h"
#include "hud/ui_button_icons.h"
#include "hud/ui_joystick.h"
#include "kit/class_ids.h"
#include "kit/look.h"
#include "kit/window_game.h"
#include "player/account/cool_times.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/records_of.h"
#include "ui/hub/open_windows.h"

using enum E_BUTTONS;

namespace {

constexpr std::int32_t slash = 3106, herb = 52001003;

class PadTest : public WindowGame {
 public:
  static UI_Buttons& Show(std::string_view layout = "FieldPad") {
    Interface(fmt::format(R"(<include template="Prefabs/HUD/{}" at="Pad"/>)", layout));
    // The pad has to start before its instance can be used.
    Frame();
    return *UI_Buttons::instance;
  }
  static void TapOn(E_BUTTONS button) { Tap(UI_Buttons::GetBtnObject(button)->Path()); }
  template <class T = Sprite>
  static T& Part(E_BUTTONS button, std::string_view child) {
    return *FindWidget<T>(*UI_Buttons::GetBtnObject(button), child);
  }
  static Button& ButtonOf(E_BUTTONS button) { return *UI_Buttons::GetBtnObject(button)->Get<Button>(); }
  static std::string IconOf(E_BUTTONS button) {
    return UI_Buttons::GetBtnObject(button)->Get<Sprite>()->Name();
  }
};

TEST_F(PadTest, ASkillShowsHowLongItCoolsAndCanBeHeldMeanwhile) {
  UI_Buttons& pad = Show();
  int presses = 0;
  // Listens for the press and not for the click, since a skill can be held down while it still
  // cools.
  pad.GetEventListener(SKILL2)->press.Add([&] { ++presses; });

  ThisHero().Of<CoolTimes>().Start(SKILL2, 10);
  Wait(2.2);
  TapOn(SKILL2);
  EXPECT_EQ(presses, 1);
  // 7.8 of the 10 seconds are left, which are shown as 8 and fill 0.78 of the cover.
  EXPECT_EQ(Part<Label>(SKILL2, "lbl_Time").Text(), "8");
  EXPECT_NEAR(Part(SKILL2, "spt_CoolTime").Fill(), 0.78, 0.01);

  Wait(8);
  EXPECT_FALSE(Part(SKILL2, "spt_CoolTime").Enabled());
  // After 10.2 seconds the cover is gone, but the check still reports a cool time. It ends a
  // little later than the display, before 10.6 seconds.
  EXPECT_TRUE(pad.CheckCoolTime(SKILL2));
  Wait(0.4);
  EXPECT_FALSE(pad.CheckCoolTime(SKILL2));
}

TEST_F(PadTest, DrawsAMomentOfACoolTime) {
  struct Case {
    E_BUTTONS button;
    float left, whole;
    std::string seconds;
    bool touchable;
  };
  UI_Buttons& pad = Show();
  for (const Case& one :
       {Case{DODGE, 2.5f, 5, "3", false}, Case{TARGET, 0.3f, 5, "0", false}, Case{SCAN, 2, 5, "", false},
        Case{ITEM_QUICK_SLOT1, 2, 5, "2", true}, Case{CHARGE, 3, 0, "", true}}) {
    pad.SetCoolTime(one.button, one.left, one.whole);
    EXPECT_EQ(Part<Label>(one.button, "lbl_Time").Text(), one.seconds) << NameOf(one.button);
    EXPECT_EQ(ButtonOf(one.button).Touchable(), one.touchable) << NameOf(one.button);
  }
}

TEST_F(PadTest, ANewSceneFreesTheButtonsThatTheLastHeroCountedDown) {
  UI_Buttons& pad = Show();
  constexpr E_BUTTONS counted[] = {ATTACK, SCAN, VEHICLE, REST};
  for (const E_BUTTONS button : counted) pad.SetCoolTime(button, 0.5f, 1);
  // Half of each cool time is still left, and no time passes before the checks. The buttons must
  // be freed by this call alone.
  pad.Enable_SceneChange();
  for (const E_BUTTONS button : counted) {
    EXPECT_TRUE(ButtonOf(button).Touchable()) << NameOf(button);
    EXPECT_FALSE(Part(button, "spt_CoolTime").Enabled()) << NameOf(button);
  }
}

TEST_F(PadTest, KeysPressTheirButtonsWhereAFingerCould) {
  // The window lies above the pad and starts hidden, and the input field is there to take the
  // keyboard away from the pad.
  const auto ui = Interface(R"(
    <include template="Prefabs/HUD/FieldPad" at="Pad"/>
    <input at="Chat" x="-300" size="200 40"/>
    <panel at="Window" active="0" depth="100"/>
    <include template="UI/Parts/Backdrop" at="Window/Backdrop"/>)");
  Frame();
  std::string heard;
  // Each button writes a sign of its own, so the text tells which buttons were clicked and in
  // which order.
  for (const auto& [button, sign] :
       {std::pair(ATTACK, 'a'), {DODGE, 'd'}, {CHARGE, 'c'}, {SKILL5, '5'}, {AUTO, 'A'}})
    UI_Buttons::GetEventListener(button)->click.Add([&heard, sign] { heard += sign; });
  const auto strikeAll = [&heard] {
    heard.clear();
    for (const Key key : {Key::Space, Key::LeftShift, Key{'q'}, Key{'5'}, Key{'e'}}) {
      Strike(key);
      Frame(3);
    }
    return heard;
  };
  EXPECT_EQ(strikeAll(), "adc5A");
  Tap("UI/Chat");
  EXPECT_EQ(strikeAll(), "") << "somebody writes";
  // Takes the keyboard back from the input field. Otherwise the next check would pass even if the
  // window didn't block anything.
  GiveKeyboard({});
  ui->Find("Window")->SetActive(true);
  EXPECT_EQ(strikeAll(), "") << "a window lies over the pad";

  // A key that is still held when the window closes presses its button then. The short presses are forgotten.
  PostInput(KeyEvent{Key::Space, true});
  Frame(30);
  EXPECT_EQ(heard, "");
  ui->Find("Window")->SetActive(false);
  Frame(3);
  PostInput(KeyEvent{Key::Space, false});
  Frame(3);
  EXPECT_EQ(heard, "a");

  // A key that is pressed again too soon strikes as soon as its button has cooled.
  UI_Buttons& pad = *UI_Buttons::instance;
  heard.clear();
  // The button cools when the key is struck, and that press is still remembered when the cool time
  // is cleared a few frames later.
  pad.SetCoolTime(ATTACK, 0.2f, 0.2f);
  Strike(Key::Space);
  Frame(3);
  EXPECT_EQ(heard, "");
  pad.ClearCoolTime(ATTACK);
  Frame(4);
  EXPECT_EQ(heard, "a");
  pad.SetCoolTime(DODGE, 2, 2);
  Strike(Key::LeftShift);
  // A second is too long for a press to be remembered, in contrast to the three frames above.
  Wait(1);
  pad.ClearCoolTime(DODGE);
  Frame(4);
  EXPECT_EQ(heard, "a") << "a short press is forgotten";

  // A held key keeps its button pressed, until the pad disappears.
  bool isHeld = false;
  OnPadPress(*UI_Buttons::instance, ATTACK, [&isHeld](bool isPress) { isHeld = isPress; });
  PostInput(KeyEvent{Key::Space, true});
  Frame(10);
  EXPECT_TRUE(isHeld);
  // The key is still down at this point, so the release has to come from the pad itself.
  UI_Buttons::instance->Object().SetActive(false);
  Frame(2);
  EXPECT_FALSE(isHeld);
}

TEST_F(PadTest, ASkillsGaugeFillsUnlessItIsLocked) {
  UI_Buttons& pad = Show();
  EXPECT_FALSE(pad.AccumSkillSpecialCharge(SKILL3, 60, 100, false));
  // A maximum of 0 must not be taken for a full gauge.
  EXPECT_FALSE(pad.AccumSkillSpecialCharge(SKILL3, 60, 0, false));
  // Two charges of 60 pass the maximum of 100, and the call reports that the gauge is full.
  EXPECT_TRUE(pad.AccumSkillSpecialCharge(SKILL3, 60, 100, false));
  EXPECT_TRUE(pad.GetBtnObject(SKILL3)->Find("FX_UI_IngameSkillBtn_Yellow(Clone)")->Shown());
  EXPECT_FALSE(pad.AccumSkillSpecialCharge(SKILL3, 60, 100, true));
  EXPECT_FALSE(Part(SKILL3, "spt_Light").Object().Shown());
  pad.SetLockBtn(SKILL3, true);
  EXPECT_FALSE(pad.AccumSkillSpecialCharge(SKILL3, 100, 100, true));
  // This is the 60 of 100 from before the lock. The 100 offered afterwards would have filled the
  // gauge.
  EXPECT_FLOAT_EQ(Part(SKILL3, "spt_ChargeTime").Fill(), 0.6f);
}

TEST_F(PadTest, EachSetUpTakesTheStoredChoiceOfManualSkills) {
  UI_Buttons& pad = Show("StagePad");
  Store().SetInt("SKILL1", 1);
  UI_ButtonIcons::SetButtonIcon(archer, {slash, slash});
  EXPECT_TRUE(Part(SKILL1, "spt_auto").Object().Shown());
  // A stored 1 leaves the skill to the automatic play. Nothing was stored for this button, so it
  // counts as manual.
  EXPECT_TRUE(pad.IsManualSkillButton(SKILL2));
  pad.ToggleManualSkill(SKILL1);
  // The default of -1 tells a stored 0 from a choice that wasn't stored at all.
  EXPECT_EQ(Store().GetInt("SKILL1", -1), 0);

  // Written past the pad, so it takes effect with the next set-up and not at once.
  Store().SetInt("SKILL2", 1);
  UI_ButtonIcons::SetButtonIcon(spiritKnight, {slash, slash});
  EXPECT_FALSE(pad.IsManualSkillButton(SKILL2));
  EXPECT_EQ(IconOf(ATTACK), "Warrior_BaseAttack_Icon");
  EXPECT_EQ(IconOf(DASH), "specialbtn_02");
  EXPECT_EQ(IconOf(DODGE), "btn_dodge");
  EXPECT_TRUE(ButtonOf(DASH).Object().Shown());
  // Two skills were given, so the third button has nothing to do.
  EXPECT_FALSE(ButtonOf(SKILL3).Enabled());
  ExpectGoodLooks();
  UI_ButtonIcons::SetButtonIcon(static_cast<std::int32_t>(E_CHARACTER::Macho), {slash, slash});
  EXPECT_FALSE(ButtonOf(DASH).Object().Shown()); // this class has no dash
  EXPECT_EQ(IconOf(DODGE), "btn_shield");
}

TEST_F(PadTest, TheLevelOpensSlotsAndTheMount) {
  UI_Buttons& pad = Show();
  CharacterStatus& hero = UserInfo::instance().GetCurrentCharacterStatus();
  hero.ID = warrior;
  hero.Level = 6;
  // Just the first slot gets a skill. The others stay empty, so that open and locked slots can be
  // told apart below.
  for (int slot = 0; slot < skillSlots; ++slot)
    UI_ButtonIcons::SetSkillIcon_MMO(ButtonOfSlot(slot), slot == 0 ? slash : 0);
  pad.SetVehicleLock();
  EXPECT_EQ(IconOf(SKILL1), "skill_3106");
  EXPECT_TRUE(ButtonOf(SKILL2).Enabled());
  // Level 6 has opened this slot and it is empty, so a dot invites the player to fill it. The
  // third slot is still locked and names the level 10 it needs.
  EXPECT_TRUE(Part(SKILL2, "spt_dirty").Object().Shown());
  EXPECT_EQ(IconOf(SKILL3), "Skill_Active_None_Icon");
  EXPECT_EQ(Part<Label>(SKILL3, "lbl_Level").Text(), "10");
  EXPECT_EQ(IconOf(VEHICLE), "btn_riding_01");
  EXPECT_FALSE(ButtonOf(VEHICLE).Enabled());
  ExpectGoodLooks();

  hero.Level = 10;
  // The pad doesn't watch the level, so the test asks for the mount's lock to be worked out again.
  pad.SetVehicleLock();
  UI_ButtonIcons::SetButtonIcon(SKILL4, slash);
  EXPECT_EQ(IconOf(SKILL4), "skill_3106") << "also on a disabled button";
  EXPECT_EQ(IconOf(VEHICLE), "btn_riding_02");
  EXPECT_FALSE(Part(VEHICLE, "spt_CoolTime").Enabled());
}

TEST_F(PadTest, AQuickSlotShowsItsItemUntilThatIsUsedUp) {
  UI_Buttons& pad = Show();
  pad.SetQuickSlotItem(ITEM_QUICK_SLOT3, herb, 12);
  EXPECT_EQ(TextAt("Quick3/lbl_ItemCount"), "12");
  pad.SetQuickSlotItem(ITEM_QUICK_SLOT3, herb, 0);
  EXPECT_EQ(Part(ITEM_QUICK_SLOT3, "Icon").Name(), "item_wealth_07_B");
  // The icon of the used-up item stays, but faded, so the player sees what the slot was for.
  EXPECT_FLOAT_EQ(Part(ITEM_QUICK_SLOT3, "Icon").Alpha(), 0.3f);
  EXPECT_FALSE(IsShown("Quick3/spt_dirty")); // there is nothing to put into it

  constexpr std::int32_t talisman = 54002002;
  // The dot depends on the slot as well as on the bag: this item suits the third slot and not the
  // second.
  UserInfo::instance().gameItem->AddInventoryItemData(
      MakeItem(ProductType::MaterialItem, std::int64_t{talisman}, talisman, 1), true);
  pad.ShowQuickSlots();
  EXPECT_TRUE(IsShown("Quick3/spt_dirty"));
  EXPECT_FALSE(IsShown("Quick2/spt_dirty"));
}

TEST_F(PadTest, TheSparserEditionHasNoChargeNoDemonFormAndNoDots) {
  GameOption& options = NewObject("GameOption").Add<GameOption>();
  // Must be set before the pad is shown, because the pad leaves parts out according to it.
  options.servermode = e_Server_Mode::KW;
  UI_Buttons& pad = Show();
  EXPECT_FALSE(IsShown("Charge") || IsShown("btn_Shinmu") || IsShown("Quick1/spt_dirty"));
  EXPECT_EQ(pad.GetBtnObject(SCAN)->LocalPosition(), Vec3(-13, 212, 0));
  ExpectGoodLooks();
}

TEST_F(PadTest, AMessageIsReplacedButABalloonIsNot) {
  UI_Buttons& pad = Show();
  pad.SetButtonMessage("first");
  pad.SetTooltipBalloon(SKILL1, "Strikes all around.");
  // The second message comes before the first has run out, and its own time starts then. The
  // balloon keeps its first text and its first start.
  Wait(1.5);
  pad.SetButtonMessage("second");
  pad.SetTooltipBalloon(SKILL1, "Heals.");
  Wait(1.5);
  EXPECT_EQ(TextAt("lbl_Message"), "second");
  EXPECT_EQ(TextAt("Skill1/TooltipBalloon/lbl_text"), "Strikes all around.");
  // Now 2.1 seconds have passed since the second message and 3.6 since the balloon appeared, and
  // both must be gone.
  Wait(0.6);
  EXPECT_FALSE(IsShown("lbl_Message") || IsShown("Skill1/TooltipBalloon"));
}

TEST_F(PadTest, TheCoverBlocksTheBackKeyUntilItIsTakenAway) {
  const auto root = Interface(R"(<include template="Prefabs/HUD/Joystick" at="_UMJmanager"/>)");
  Frame();
  UI_Joystick& wrapper = *UI_Joystick::instance;
  wrapper.SetVisible(true);
  EXPECT_FALSE(MayBeInterrupted());
  // The cover doesn't vanish with the first call: its picture must still have a texture before
  // each of the twelve, and the back key is free after the last.
  for (int i = 0; i < 12; ++i) {
    EXPECT_TRUE(root->GetBelow<Picture>(true)->texture);
    wrapper.SetVisible_BG(false);
  }
  EXPECT_TRUE(MayBeInterrupted());

  Press(wrapper.GetJoystick()->Object().Path());
  Move({200, 0});
  EXPECT_NEAR(wrapper.GetJoystick()->Direction().x, 1, 0.01);
  // Lets go of the stick although the finger is still down. The release below then finds nothing
  // held.
  wrapper.ResetJostickPosition();
  EXPECT_FALSE(wrapper.GetJoystick()->Held());
  Release();

  wrapper.EventStartDirection();
  Wait(0.6);
  EXPECT_EQ(wrapper.GetJoystick()->Object().Get<Sprite>()->Alpha(), 0);
}

} // namespace
