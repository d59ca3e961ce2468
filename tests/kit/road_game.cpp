/*
 * Plays the way from the title to the town by tapping what a player would tap. The constructor
 * prepares saved answers and settings and loads the login scene. Then SignIn, ChooseWorld, the
 * choice of a class and AwaitTown follow in this order, because each step waits for objects that
 * the one before brings up. A failed ASSERT leaves only its own function, so callers must check
 * for fatal failures themselves.
 */
#include "kit/road_game.h"

#include "core/resources/asset_bundle_manager.h"
#include "core/settings/edition.h"
#include "core/settings/game_option.h"
#include "engine/host/host.h"
#include "engine/host/store.h"
#include "engine/widgets/label.h"
#include "engine/widgets/tap_target.h"
#include "kit/window_game.h"

namespace {

// Answers the questions about automatic quests and the first fight in advance. Otherwise they would cover the
// town in every test.
void AnswerAboutQuests(std::string_view nickname) {
  // The first answer is stored for each pair of nickname and class, the second once for each
  // nickname.
  for (const E_CHARACTER heroClass : practice::heroClasses)
    Store().SetInt(fmt::format("notifAutoQuestProcess_{}_{}", nickname, static_cast<int>(heroClass)), 1);
  Store().SetInt(fmt::format("offeredFirstFight_{}", nickname), 1);
}

} // namespace

RoadGame::RoadGame() {
  AnswerAboutQuests("Veteran");
  Store().SetInt("first_keyCheck", 1);
  GameOption::appliedLanguage = e_Game_language::ENGLISH;
  Store().SetInt("LANGUAGE", static_cast<int>(e_Game_language::ENGLISH));
  GameSetting::GetInstance().showLogo = false;
  GameSetting::GetInstance().useAssetBundle = false;
  NewObject("GameOption").Add<GameOption>().SetEnabled(false);
  NewObject("AssetBundleManager").Add<AssetBundleManager>();
  // Comes last, so that the scene starts with the settings and objects from above in place.
  LoadScene("Login");
}

void RoadGame::TapWhenShown(std::string_view path) {
  ASSERT_TRUE(InTime([=] { return IsShown(path); })) << path;
  Frame();
  // The caller may give only the end of a path. The object is looked up again after the extra
  // frame, and tapped by its whole path.
  Tap(FindShown(path)->Path());
  Frame(2);
}

void RoadGame::Confirm() {
  TapWhenShown("UI_TitlePopup_TwoButton/Frame/SpriteFrame/ButtonTwo");
}

void RoadGame::SignIn(Who who) {
  // The value of `who` is the index of the answer: Newcomer is 0 and picks the first person,
  // Veteran is 1 and picks the second. This must be set before the tap that leads to the question.
  SetAskPerson(
      [who](const auto&, const auto&, const auto& answer) { answer(static_cast<std::size_t>(who)); });
  TapWhenShown("GVLoginButton");
  ASSERT_TRUE(InTime([] { return IsShown("ButtonServerList"); }));
  // Removes the answer only now that the button for the server list shows that the sign-in is
  // through.
  SetAskPerson({});
  Frame(3);
  if (!IsKwEdition()) return;
  TapWhenShown("InputPopup/Frame/SpriteFrame/ButtonOne"); // the player has no referrer
  Confirm();
}

// Finds the label with the world's name, and renames the row around it so that a path can address
// it. With "Birch", the label's parent becomes "Birch", and TapWhenShown("Birch") hits that row.
void RoadGame::ChooseWorld(std::string_view name) {
  const Ref<SceneObject> list = FindShown("List/ScrollView");
  ASSERT_TRUE(list);
  const auto labels = list->GetAllBelow<Label>();
  const auto world = std::ranges::find(labels, name, [](const auto& label) { return label->ShownText(); });
  ASSERT_NE(world, labels.end()) << name;
  // All rows have the same name, so give this one its own.
  const Ref<SceneObject> row = (*world)->Object().Parent();
  row->name = name;
  TapWhenShown(name);
  Confirm();
  ASSERT_TRUE(InTime([] { return IsShown("Btn_Select"); }));
  Frame(3);
}

void RoadGame::MakeHero(std::string_view nickname) {
  // The constructor has stored answers only for "Veteran", so a new nickname needs its own before
  // the hero reaches the town.
  AnswerAboutQuests(nickname);
  // The panel opens together with the keyboard.
  TapWhenShown(IsShown("Panel_Nickname") ? "Panel_Nickname/Frame/Input" : "Btn_Select");
  Type(nickname);
  TapWhenShown("Buttons/Ok");
}

void RoadGame::AwaitTown() {
  ASSERT_TRUE(InTime([] { return ActiveScene() == "Level_ComLobby_A"; })) << ActiveScene();
  Frame(2);
}

void RoadGame::EnterTownAsNewcomer(int heroClass) {
  SignIn(Who::Newcomer);
  ChooseWorld();
  TapWhenShown(fmt::format("Classes/Class{}", heroClass));
  MakeHero("Newbie");
  AwaitTown();
}

void RoadGame::EnterTownAsVeteran(int heroClass) {
  SignIn(Who::Veteran);
  ChooseWorld();
  TapWhenShown(fmt::format("Classes/Class{}", heroClass));
  TapWhenShown("Btn_Select");
  AwaitTown();
}
