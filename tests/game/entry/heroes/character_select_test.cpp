/*
 * Drives the hero selection window against a practice server, from sign-in to the town. Open()
 * brings a newcomer or a veteran to the window; the tests then tap, type and compare both the
 * client's state and the server's record of the player. Misbehave() delays or withholds a named
 * answer and has to be set before the request that it concerns. Answers arrive over several
 * frames, so checks that depend on them poll with InTime or AwaitTown.
 */
#include <gmock/gmock.h>

#include "core/settings/present_region.h"
#include "engine/widgets/label.h"
#include "engine/widgets/tap_target.h"
#include "entry/heroes/ui_character_select_renewal.h"
#include "entry/steps/entry_manager.h"
#include "features/mail/ui_mail.h"
#include "features/shop/purchases.h"
#include "features/shop/shop_event.h"
#include "gear/items/renewed_buffs.h"
#include "kit/class_ids.h"
#include "kit/look.h"
#include "kit/road_game.h"
#include "kit/window_game.h"
#include "net/client_network.h"
#include "net/world_map_packet_manager.h"
#include "player/account/new_hero.h"
#include "player/account/nick_title_data.h"
#include "player/account/unseen_gains.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/place/world_map_area.h"
#include "player/records_of.h"
#include "player/stats/number_texts.h"
#include "practice/world/debug_commands.h"
#include "protocol/account/session.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/hub/scene_change.h"
#include "ui/hub/support_manager.h"
#include "ui/hub/ui_popup_exit.h"
#include "ui/popups/ui_common.h"
#include "world/messages/receivers.h"
#include "world/town/world_map_pc_lobby_controller.h"

namespace {

using SceneType = UI_CharacterSelect_Renewal::SceneType;

class CharacterSelect : public RoadGame {
 public:
  static void Open(Who who) {
    SignIn(who);
    ChooseWorld();
  }
  // The window must be shown already, since the result of FindShown is dereferenced without a
  // check.
  static UI_CharacterSelect_Renewal& Window() {
    return *FindShown("UI_CharacterSelect_Renewal")->Get<UI_CharacterSelect_Renewal>();
  }
  static bool Tells(std::string_view text) {
    return InTime([=] { return TextAt("UI_Tooltip") == text; });
  }
  // Eight strokes are enough, because the field takes no more than eight letters.
  static void DeleteName() {
    TapWhenShown("Panel_Nickname/Frame/Input");
    for (int letter = 0; letter < 8; ++letter) Strike(Key::Backspace);
  }
};

} // namespace

TEST_F(CharacterSelect, ANewcomerMakesAHeroOfTheChosenClassAndReachesTheTown) {
  // A fatal failure inside the helper would only leave the helper; the macro makes it end the test
  // as well, before front() is used on an empty list.
  ASSERT_NO_FATAL_FAILURE(EnterTownAsNewcomer(2));
  const practice::Player& player = *server.world.Playing().front().player;
  EXPECT_EQ(player.leader, archer);
  EXPECT_EQ(player.nickname, "Newbie");
  EXPECT_EQ(PresentRegion(), 2100);
  EXPECT_EQ(WorldMap_Area::LoadWorldMapAreaIndex(), 1);
  EXPECT_EQ(WorldMap_Area::LoadWorldMapSceneNumber(), 1);
  EXPECT_TRUE(WorldMap_PacketManager::instance->isLobby);
}

TEST_F(CharacterSelect, ANameThatWontDoCanBeTriedAgain) {
  server.realm.LetIn(*server.realm.SignIn("Player 2"), 1);
  Open(Who::Newcomer);
  EXPECT_EQ(Window().CurrScene, SceneType::MAKE);
  MakeHero("");
  EXPECT_TRUE(Tells("Please enter a name."));
  MakeHero("V");
  EXPECT_TRUE(Tells("A name has 2 to 8 letters."));
  // A refused name stays in the field and typing adds to it, so "V" and "eteran" make "Veteran".
  MakeHero("eteran");
  EXPECT_TRUE(Tells("That name is taken."));
  EXPECT_EQ(TextAt("Panel_Nickname/Frame/Input"), "Veteran");
  DeleteName();
  // Exactly eight characters long, so the refusal is about the space and the exclamation mark and
  // not about the length.
  MakeHero("Old one!");
  EXPECT_TRUE(Tells("A name has 2 to 8 letters or digits."));
  // Refused names must leave no trace on the client, or the next attempt would count as a second
  // hero.
  EXPECT_FALSE(ThisAccount().Of<NewHero>().isMade);
  EXPECT_FALSE(UserInfo::instance().HasAccount());

  DeleteName();
  // Typing stops at the eighth letter, which leaves "Eightish", the name the server gets below.
  Type("Eightish and more");
  EXPECT_TRUE(Tells("No more than 8 letters."));
  Strike(Key::Return); // the first press ends the typing
  Strike(Key::Return);
  AwaitTown();
  EXPECT_EQ(server.world.Playing().front().player->nickname, "Eightish");
}

TEST_F(CharacterSelect, AHeroIsMadeOnceHoweverLateTheAnswer) {
  Open(Who::Newcomer);
  // While the answer is delayed the client doesn't know yet whether the hero exists, so the second
  // MakeHero falls into that gap and must be ignored.
  server.world.Misbehave({practice::Fault::Kind::late, "SM_CHARACTER_CREATE", 3});
  MakeHero("First");
  MakeHero("Second");
  AwaitTown();
  EXPECT_EQ(server.world.Playing().front().player->nickname, "First");
  EXPECT_EQ(UserInfo::instance().Account().NickName, "First");
}

TEST_F(CharacterSelect, TheSkipButtonStaysForTheIntroOfEachNewClass) {
  Open(Who::Newcomer);
  ExpectGoodLooks();
  TapWhenShown("Btn_Skip");
  // Choosing Class0 brings no skip button, but Class1 does: it is still there after 2 seconds and
  // gone half a second later.
  TapWhenShown("Classes/Class0");
  EXPECT_FALSE(IsShown("Btn_Skip"));
  TapWhenShown("Classes/Class1");
  Wait(2);
  EXPECT_TRUE(IsShown("Btn_Skip"));
  Wait(0.5);
  EXPECT_FALSE(IsShown("Btn_Skip"));
}

TEST_F(CharacterSelect, EachListFillsTheCardsByClass) {
  Open(Who::Veteran);
  EXPECT_EQ(TextAt("Class3/Level"), "Lv.50");
  EXPECT_EQ(TextAt("Panel_SelectInfo/Info/JobName"), "Master Swordsman");
  EXPECT_TRUE(IsShown("WingTransform"));
  const Color white, green = FromRgb(67, 178, 117), gold = FromRgb(238, 198, 78);
  // Both sides of each limit: green starts at 10,000, gold at 100,000, and from 1,000,000 the text
  // is white again.
  const std::pair<std::uint32_t, Color> cases[] = {{9'999, white},  {10'000, green}, {99'999, green},
                                                   {100'000, gold}, {999'999, gold}, {1'000'000, white}};
  for (const auto& [power, color] : cases) {
    // The sorcerer comes first in the list but has to land on the card Class3, so cards go by
    // class and not by position.
    Window().SetCharacterInfomation({{sorcerer, 0, 1, power}, {spiritKnight, 0, 1, 7}}, spiritKnight, "Aru");
    EXPECT_EQ(TextAt("Class3/Power"), CommonMethod::GetCommaText(power));
    EXPECT_EQ(FindShown("Class3/Power")->Get<Label>()->color, color) << power;
  }
  EXPECT_EQ(TextAt("Class3/Level"), "Lv.01");
  // A card whose class isn't in the new list keeps its text, and the spirit knight passed as the
  // choice doesn't replace the current warrior.
  EXPECT_EQ(TextAt("Class0/Level"), "Lv.50");
  EXPECT_EQ(Window().CurrCharId, warrior);
}

TEST_F(CharacterSelect, AnUnansweredChoiceFreesTheButtonAndTheNextPressGivesUp) {
  Open(Who::Veteran);
  server.world.Misbehave({practice::Fault::Kind::missing, "SM_MAP_WEB_ENTER"});
  // Sends the click straight to the window, so it arrives even while the button itself can't be
  // tapped.
  const auto press = [] { Window().Object().Send("OnClickSelect"); };
  press();
  Frame(29, 1);
  // After 29 steps the choice still waits and the press does nothing. Three steps later, 32 in
  // all, the button can be tapped again, and that tap brings up the failure popup.
  press();
  EXPECT_EQ(ShownExitPopup(), EXIT_POPUP_TYPE::NONE);
  Frame(3, 1);
  TapWhenShown("Btn_Select");
  EXPECT_EQ(ShownExitPopup(), EXIT_POPUP_TYPE::RECONECT_FAIL);
}

TEST_F(CharacterSelect, ARefusedChoiceCanBeMadeAnewAtOnce) {
  Open(Who::Veteran);
  // Puts in an id that the server refuses and keeps the real one for the second attempt.
  const int chosen = std::exchange(Window().CurrCharId, 1);
  TapWhenShown("Btn_Select");
  ASSERT_TRUE(InTime([] { return !IsShown("UI_PanelLoading"); }));
  Window().CurrCharId = chosen;
  TapWhenShown("Btn_Select");
  AwaitTown();
}

TEST_F(CharacterSelect, WhoseNameNeverReachedTheServerCanTryAgain) {
  Open(Who::Newcomer);
  // The client has requested the new hero, but the connection broke before the server received that.
  UserInfo::instance().Account().NickName = "Lost";
  CommonMethod::LoadLevel("CharacterSelect_Renewal", false);
  // The name is known to the client alone. Once the window has loaded anew the client must forget
  // it, or the player could neither enter nor create a hero.
  ASSERT_TRUE(InTime([] { return !UserInfo::instance().HasAccount(); }));
  EXPECT_EQ(Window().CurrScene, SceneType::MAKE);
  MakeHero("Found");
  AwaitTown();
}

TEST_F(CharacterSelect, ANewcomerWhomNobodyLeadsOnEntersWithHisFirstHero) {
  Open(Who::Newcomer);
  server.world.Misbehave({practice::Fault::Kind::missing, "SM_MAP_WEB_ENTER"});
  MakeHero("Eager");
  // The hero exists but nothing takes him to the town, so the window has to show him and let the
  // player press the button himself.
  ASSERT_TRUE(InTime([] { return TextAt("CharacterNickname") == "Eager"; }));
  TapWhenShown("Btn_Select");
  Receive_Map_Web_Enter late(WorldMap_SM_Protocol::SM_MAP_WEB_ENTER); // still leads the player into the game
  late.regionCode = 2100;
  server.world.Send(server.world.Playing().front(), late);
  AwaitTown();
  EXPECT_TRUE(InTime([] { return TownHero() != nullptr; }));
}

TEST_F(CharacterSelect, FromTheGameItChangesTheLeader) {
  ASSERT_NO_FATAL_FAILURE(EnterTownAsNewcomer());
  // Leaves the town by hand, as the game would on the way to this window. With a hero in play it
  // opens to change the leader and not to make a hero.
  WorldMap_PacketManager::instance->SetPreScene();
  WorldMap_PacketManager::instance->SetPacketProcess({});
  CommonMethod::LoadLevel("CharacterSelect_Renewal", false);
  ASSERT_TRUE(InTime([] { return TextAt("CharacterNickname") == "Newbie"; }));
  EXPECT_EQ(Window().CurrScene, SceneType::CHANGESELECT);
  EXPECT_FALSE(IsShown("Btn_Skip"));
  TapWhenShown("Classes/Class3");
  TapWhenShown("Btn_Select");
  AwaitTown();
  EXPECT_EQ(server.world.Playing().front().player->leader, sorcerer);
}

TEST_F(CharacterSelect, TheNextAccountFindsNothingOfTheLastOne) {
  using enum WealthType;
  // Loading a town doesn't bring these amounts, so only a reset between the accounts can bring
  // them back to 0.
  constexpr WealthType notInATownsLoad[] = {guild_gold, guild_seal, MinePoint, PKPoint};
  ASSERT_NO_FATAL_FAILURE(EnterTownAsVeteran());
  UserInfo& user = UserInfo::instance();
  for (const WealthType type : notInATownsLoad) user.SetGoods(type, 7);

  ThisHero().Of<NickTitleData>().SetAddNewTitle(1);
  NoteGain(&UnseenGains::statPoints, true);
  UI_Mail::NewMailSetting(true);
  // Checked before the switch as well, because its absence afterwards would prove nothing if the
  // mark had never been shown.
  EXPECT_TRUE(IsShown("btn_Post/spt_dirty"));
  ThisAccount().Of<MissionRewards>().goodsOf[1] = 1;
  practice::RunDebugCommand(server.world, "special-buff");
  Frame(3);
  EXPECT_TRUE(RunningShopEvent());
  UI_Common::instance->OpenCaptcha({}, "asked in play");
  ThisAccount().Of<RenewedBuffs>().items.insert(54003001);
  ClientNetwork::Instance().referralCode = 7;
  EntryManager::GoToLogin();
  ASSERT_NO_FATAL_FAILURE(EnterTownAsNewcomer());
  // Waits for the newcomer's own data, so that the checks below don't read a state that is still
  // loading.
  ASSERT_TRUE(InTime([&] { return user.GetLevel() == 1 && user.Character->Equip.size() == 3; }));
  EXPECT_EQ(user.Account().NickName, "Newbie");
  EXPECT_EQ(ClientNetwork::Instance().referralCode, 0);
  EXPECT_FALSE(ThisHero().Of<NickTitleData>().CheckNewTitle() || ThisHero().Of<UnseenGains>().statPoints);
  EXPECT_TRUE(ThisAccount().Of<MissionRewards>().goodsOf.empty());
  EXPECT_FALSE(IsShown("btn_Post/spt_dirty"));
  EXPECT_FALSE(IsRenewed(54003001) || RunningShopEvent());
  for (const WealthType type : notInATownsLoad) EXPECT_EQ(user.GetGoods(type), 0) << NameOf(type);
  EXPECT_EQ(user.gameItem->GetInventoryAllItemCount(), 4); // the starting kit, and potions
}
