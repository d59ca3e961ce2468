/*
 * Works the options window as a player does and checks what is stored, what the window shows when
 * it opens again, and what the game does at once. The first fixture opens the window at a tab,
 * moves sliders, presses the back key and fills in text prompts. The field test borrows its static
 * helpers and adds a second player, so that options about others have someone to act on. Within a
 * test the order of steps matters, because each choice stays in force for the following ones.
 */
#include "app/developer/look_check.h"
#include "combat/cameras/main_camera_manager.h"
#include "core/settings/frame_modulator.h"
#include "core/settings/game_option.h"
#include "core/sound/sound_manager.h"
#include "engine/drawing/quality.h"
#include "engine/host/application.h"
#include "engine/host/store.h"
#include "engine/physics/collider.h"
#include "engine/widgets/input_field.h"
#include "engine/widgets/progress_bar.h"
#include "engine/widgets/tap_target.h"
#include "engine/widgets/toggle.h"
#include "kit/field_game.h"
#include "kit/look.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "tables/local_text.h"
#include "ui/hub/page.h"
#include "ui/popups/ui_common.h"
#include "world/hero/fighting/hero_quick_slots.h"
#include "world/hunting/world_map_pc_auto_hunting.h"

namespace {

class Settings : public TownGame {
 public:
  static GameOption& Options() { return *GameOption::instance; }
  static void Open(std::string_view tab = "ToggleGame") {
    UI_Common::instance->OpenOptionUI();
    // The window ignores its controls while it is filling them, so a choice made right after
    // opening would be lost.
    Wait(0.3);
    TapWhenShown(tab);
  }
  static void Slide(std::string_view slider, float value) {
    FindShown(slider)->Get<Slider>()->SetValue(value);
  }
  static void Back() {
    // Uses the key rather than a button, so closing by the back key is tested along the way.
    Strike(Key::Escape);
    Frame(2);
  }
  static void Answer(std::string_view text) {
    // The tap comes first because Type names no target of its own.
    TapWhenShown("UI_TitlePopup_TwoButton/Frame/SpriteFrame/Input");
    Type(text);
    Confirm();
    Frame(4);
  }
};

TEST_F(Settings, EachChoiceIsStoredUnderItsKeyAndShownAgain) {
  struct Case {
    std::string_view tab, toggle, key;
    int value;
  };
  // Each row has a key of its own, so no later row overwrites an earlier one and the second loop
  // can expect every toggle to be on. The keys must match the stored ones letter by letter,
  // unusual spellings included.
  constexpr Case cases[] = {
      {"Game", "GraphicsMiddleToggle", "OPTION_GRPAHICS", 1},
      {"Game", "ResolutionLowToggle", "RESOLUTION_NUM", 0},
      {"Game", "FrameRateTypeHighToggle", "FRAME_RATE_TYPE", 2},
      {"Game", "EffectHighToggle", "EFFECT_OPTION", 1},
      {"Game", "ShowUltimateSkillOn", "SHOW_ULTIMATE_SKILL", 1},
      {"Game", "SleepModeOn", "SLEEP_MODE", 1},
      {"Game", "HDROffToggle", "HDR", 0},
      {"Game", "SightLowToggle", "PLAYERCOUNT", 0},
      {"Game", "WingMine", "VISIBLE_WING", 1},
      {"Game", "ShadowOffToggle", "SHADOW_OPTION", 0},
      {"Game", "PushSmsOffToggle", "PUSH", 0},
      {"Game", "AutoPartyOnToggle", "AUTO_PARTY", 1},
      {"Game", "AllowCharacterViewOffToggle", "ALLOW_CHARACTER_VIEW", 0},
      {"Game", "AllowCharacterNameOffToggle", "ALLOW_CHARACTER_NAME", 0},
      {"Game", "VibrationOffToggle", "VIBRATION", 0},
      {"Game", "InvitationOffToggle", "INVITATION", 0},
      {"Battle", "AutoTalismanOffToggle", "AUTO_TALISMAN", 0},
      {"Battle", "AutoBattleTypeBToggle", "AUTOBATTLE_TYPE", 1},
      {"Battle", "BattleTypeBToggle", "BATTLE_TYPE", 1},
      {"Battle", "QuestMonsterFindOn", "QUEST_MONSTER_FIND", 1},
      {"Battle", "BattleCatchOn", "BATTLE_CATCH", 1},
      {"Battle", "AutoQuestScrollOff", "AUTO_QUEST_SCROLL", 0},
      {"Battle", "AutoQuestProcessOff", "AUTO_QUEST_PROCESS", 0},
      {"Battle", "AutoBuffItemOff", "AUTO_BUFF_ITEM", 0},
      {"Battle", "AutoRevengeOn", "AUTO_REVENGE", 1},
      {"Battle", "FindTargetHpLessToggle", "FIND_TARGET_TYPE", 2},
  };
  Open();
  std::vector<std::string_view> withNotice;
  for (const auto& [tab, toggle, key, value] : cases) {
    TapWhenShown(fmt::format("Toggle{}", tab));
    TapWhenShown(toggle);
    Frame(2);
    // No row expects -1, so a key that was never written fails here and can't pass for a stored 0.
    EXPECT_EQ(Store().GetInt(key, -1), value) << toggle;
    // A notice would cover the toggles of the next row. Without one, Back would close the options
    // window itself, hence the early continue.
    if (!IsShown("UI_TitlePopup_OneButton")) continue;
    withNotice.push_back(key);
    Back();
  }
  EXPECT_EQ(withNotice, (std::vector<std::string_view>{"RESOLUTION_NUM", "FRAME_RATE_TYPE"}));
  // This value is read from the practice server's player, so the choices must have been sent as
  // well as stored.
  EXPECT_EQ(Client().player->optionSwitch, 3);
  // Closing and opening makes the window fill its toggles anew from the options.
  Back();
  Open();
  for (const Case& chosen : cases) {
    TapWhenShown(fmt::format("Toggle{}", chosen.tab));
    EXPECT_TRUE(FindShown(chosen.toggle)->Get<Toggle>()->On()) << chosen.toggle;
  }
}

TEST_F(Settings, SlidersActAtOnceAndStayWhenTheBackKeyClosesTheWindow) {
  // Doesn't use the fixture's Open, whose wait would outlast the filling that the next check
  // needs.
  UI_Common::instance->OpenOptionUI();
  Frame(2);
  FindShown("VibrationOffToggle")->Get<Toggle>()->Set(true);
  EXPECT_TRUE(Options().vibration); // nothing acts while the window fills its controls
  EXPECT_EQ(TextAt("BgmLabel"), "10");
  Wait(0.3);
  ExpectGoodLooks("Panel_Option");
  // The value is cut to whole percents, not rounded: 0.377 becomes 37, and the volume follows as
  // 0.37 instead of 0.377.
  Slide("BgmSlider", 0.377f);
  EXPECT_EQ(TextAt("BgmLabel"), "37");
  EXPECT_FLOAT_EQ(SoundManager::instance->musicSound->Volume(), 0.37f);
  Slide("CamDistanceSlider", 0.5f);
  TapWhenShown("ToggleBattle");
  // These two sliders don't cut the value as the music slider does: 0.551 is stored as 56, and
  // 0.31 as 4.
  Slide("BattleSlider", 0.551f);
  Slide("AutoBattleSlider", 0.31f);
  Back();
  EXPECT_FALSE(IsOpen(Page::Options));
  EXPECT_EQ(Store().GetFloat("BGM"), 37);
  // This slider was never moved, so closing the window must leave its value of 50 in the store.
  EXPECT_EQ(Store().GetFloat("EFFECTSOUND"), 50);
  EXPECT_EQ(Store().GetInt("HP_USE"), 56);
  EXPECT_EQ(Store().GetInt("AUTOBATTLE_RANGE"), 4);
  EXPECT_FLOAT_EQ(Options().cameraFOV, Options().GetChangeCameraFOV(50));
  EXPECT_FALSE(SupportManager::instance->IsPopup());
}

TEST_F(Settings, ANewNameCostsATicketAndOneThatCannotBeSentIsRefused) {
  Open("ToggleAccount");
  TapWhenShown("NickNameChangeButton");
  const auto input = FindShown("InputName")->Get<InputField>();
  EXPECT_EQ(input->limit, 8);
  // Lifting the limit of the field lets 31 letters through to the check behind the confirm button,
  // which must refuse them on its own.
  input->limit = 0;
  input->SetText(std::string(31, 'a'));
  TapWhenShown("Popup_NameChange/ButtonConfirm");
  EXPECT_TRUE(FindText("IDS_Change_Name_TooLong"));
  Wait(4);

  input->SetText("Elder");
  TapWhenShown("Popup_NameChange/ButtonConfirm");
  // The popup closes when the change has gone through, so the name and the tickets are read only
  // after that.
  ASSERT_TRUE(InTime([] { return !IsShown("Popup_NameChange"); }));
  EXPECT_EQ(UserInfo::instance().Account().NickName, "Elder");
  EXPECT_EQ(GameItem::instance->GetItemAmount_UniqueID(58001003), 98);
  // The name popup must be off the stack while the options window stays open, which shows that
  // this window isn't counted on the stack.
  EXPECT_TRUE(SupportManager::instance->UI_POPUP_STACK.empty());
  EXPECT_TRUE(IsShown("Panel_Option"));
}

TEST_F(Settings, WithdrawalNeedsTheTickAndEndsAtTheSignIn) {
  Open("ToggleAccount");
  TapWhenShown("CouponButton");
  Answer("welcome");
  EXPECT_TRUE(FindText("IDS_Coupon_Message"));
  Back();

  TapWhenShown("GameOutButton");
  TapWhenShown("btn_check");
  // ButtonOne backs out although the box is ticked. When the popup opens again the tick must be
  // gone, so an earlier consent never carries over.
  TapWhenShown("popup_gameout/Frame/SpriteFrame/ButtonOne");
  TapWhenShown("GameOutButton");
  EXPECT_FALSE(IsShown("spt_check"));
  TapWhenShown("btn_check");
  TapWhenShown("popup_gameout/Frame/SpriteFrame/ButtonTwo");
  EXPECT_TRUE(InTime([] { return ActiveScene() == "Login"; }));
}

TEST_F(Settings, TheEditionKwFixesTwoRowsAndTakesAnAddress) {
  Options().servermode = e_Server_Mode::KW;
  Options().inReview = false;
  // Switched on beforehand, so that finding it off later proves that the edition has overruled it.
  Options().SetBattleCatch(true);
  Open("ToggleBattle");
  EXPECT_FALSE(IsShown("BattleCatch") || IsShown("BattleType"));
  EXPECT_EQ(Options().BattleType, 1);
  EXPECT_FALSE(Options().isBattleCatch);
  TapWhenShown("ToggleAccount");
  ExpectGoodLooks("Panel_Option");
  TapWhenShown("AddEMailButton");
  Answer("me@example.com");
  EXPECT_EQ(TextAt("EMailName/Label"), Text("IDS_Setting_Email_Msg02"));
}

using SettingsInAField = FieldGame;

TEST_F(SettingsInAField, TheGameFollowsEachRow) {
  const auto stranger = Stranger("Stranger", {100, 115});
  const auto other = Players().GetPlayerController(stranger->location.objectId);
  const auto camera = MainCameraManager::instance->GetMainCamera();
  const auto hasWings = [](const auto& hero) { return hero->Object().FindNamed("WingTransform")->Active(); };
  other->SetJobStep(2);
  Settings::Options().Object().Add<FrameModulator>().SetEnabled(false);
  // Each condition must be false before its tap and true after it, so the order of the rows
  // counts. WingOff needs the wings that WingMine leaves on the hero. GraphicsLowToggle and
  // HDROffToggle test the same camera flag, so a row between them has to raise it again.
  const std::pair<std::string_view, std::function<bool()>> rows[] = {
      {"GraphicsLowToggle", [&] { return !camera->highRange; }},
      {"GraphicsMiddleToggle", [] { return quality.level == 1; }},
      {"ShadowOffToggle", [] { return !quality.HasShadows(); }},
      {"FrameRateTypeLowToggle", [] { return targetFrameRate == 15; }},
      {"EffectMiddleToggle", [&] { return !other->IsEffectVisible(); }},
      {"ShowUltimateSkillOn", [] { return Hero()->isUseDirect_SpecialSkill; }},
      {"SleepModeOn", [] { return static_cast<bool>(Settings::Options().Object().Find("SleepMode")); }},
      {"HDROffToggle", [&] { return !camera->highRange; }},
      {"WingMine", [&] { return hasWings(Hero()) && !hasWings(other); }},
      {"SightLowToggle", [&] { return !other->Object().Shown(); }},
      {"WingOff", [&] { return !hasWings(Hero()); }},
  };
  Settings::Open();
  for (const auto& [toggle, follows] : rows) {
    EXPECT_FALSE(follows()) << toggle;
    TapWhenShown(toggle);
    Wait(0.2);
    EXPECT_TRUE(follows()) << toggle;
  }

  Settings::Slide("CamDistanceSlider", 0.5f);
  TapWhenShown("ToggleBattle");
  TapWhenShown("AutoTalismanOffToggle");
  TapWhenShown("AutoBattleTypeBToggle");
  Settings::Slide("AutoBattleSlider", 0.31f);
  TapWhenShown("SpriteFrame/CloseButton");
  // Gives the camera time to reach its new field of view, which is then compared with a tolerance
  // of half a degree.
  Wait(2);
  EXPECT_NEAR(camera->fieldOfView, 49, 0.5);
  EXPECT_FALSE(Hero()->quickSlotUse->UsesTalismans());
  EXPECT_EQ(Hero()->Object().Find("DetectArea")->Get<SphereCollider>()->radius, 4);
  // Called directly so that the mode is chosen from the new options now.
  Hero()->hunting->UpdateAutoHuntingMode();
  EXPECT_EQ(Hero()->hunting->huntingMode, E_AutoHuntingMode::USE_SKILL);
}

} // namespace
