/*
 * Reads the program's own sources and checks that each action a lesson waits for also tells the
 * lesson to go on. BodiesIn() cuts a file into functions by their layout, and Advances() follows
 * the calls from one function to others of the same file until it finds one that advances the
 * tutorial. It works on text, not on compiled code, so it relies on the formatter's style and on
 * the working directory holding src. A listed function that isn't found fails just as a silent one
 * does.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <map>
#include <set>
#include <sstream>

#include "engine/scene/assets.h"
#include "kit/headless_game.h"

namespace {

// A lesson points at a button and waits until the window says that it was pressed. Who is silent leaves the
// player before a lesson that never goes on.
constexpr std::string_view guided[] = {"UI_Market::Open",
                                       "UI_NormalMakeItem::OpenAt",
                                       "UI_NickNameTitle::Ask",
                                       "UI_CollectionBook::Open",
                                       "UI_Popup_TowButton_Cost::OnClickPopupConfirm",
                                       "UI_PopupOption::Open",
                                       "UI_PopupOption::First_BattleSettiong",
                                       "UI_PopupOption::CreateEventClickedCloseButton",
                                       "UI_MainCategory::Event_SelectSlot",
                                       "UI_MainCategory::OnGuildManager_MyGuild",
                                       "UI_WorldMap::FadeIN_MainCategory",
                                       "WorldMap_PC_Controller::BtnEventUseTalisman",
                                       "UI_SingleDungeon::EventOpen",
                                       "UI_SingleDungeon::FocusForTutorial",
                                       "UI_SingleDungeon_Slot::OnClicked_Enter",
                                       "UI_ItemObjectSlot::OnClick",
                                       "UI_PopupItemInfo::EquipItem",
                                       "UI_PopupItemInfo::OnClick_ReinforceItem",
                                       "UI_PopupItemInfo::OnClick_CombineItem",
                                       "UI_PopupItemInfo::OnClick_EnchantItem",
                                       "UI_PopupEtcItemInfo::OnClick_UseItem",
                                       "UI_PopupEtcItemInfo::OnClick_Equip",
                                       "UI_PopupEtcItemInfo::OnClick_UnEquip",
                                       "UI_CharManagement::OpenInventory",
                                       "UI_CharManagement::BackButton",
                                       "UI_CharManagement::AllBackButton",
                                       "UI_CharManagement::ShowAllStats",
                                       "UI_PanelStatusInfo::SetAddStatusNum",
                                       "UI_PanelStatusInfo::OnClick_ImproveStat",
                                       "UI_PanelStatusInfo::OnClick_PopupDetail",
                                       "UI_Inventory::OnTouch_StoneTab",
                                       "UI_Inventory::OnTouch_ConsumTab",
                                       "UI_EquipItemSlot::OnClick",
                                       "UI_NormalMakeItemListItem::ButtonClick",
                                       "UI_NormalMakeItem::ItemMake",
                                       "UI_PanelEnchantItem::OnClick_EnchantStart",
                                       "UI_WorldQuest_Info::Request_GradeRenewal",
                                       "UI_WorldQuest_Info::OnClick_CloseButton",
                                       "UI_WorldMap_Inventory::OnClickInventory",
                                       "UI_WorldMap_Inventory::OpenEvent",
                                       "UI_Market::OpenKestrixTradingPage",
                                       "UI_Market::SellPage",
                                       "UI_Market::ResultPage",
                                       "UI_SkillManagement::OpenSkillManagement",
                                       "UI_SkillManagement::CloseSkillManagement",
                                       "UI_SkillManagement::OnTouch_SkillSetting",
                                       "UI_SkillSetting::OnClick_Skill_1",
                                       "UI_SkillSetting::SaveSkillSetting",
                                       "UI_SkillSlot::OnClick",
                                       "UI_StoreManager::OpenStore",
                                       "UI_StoreManager::CloseEvent",
                                       "UI_StoreManager::EventClickedStoreItemButton",
                                       "UI_StoreScrollViewItem::CreateEventClickedBuyItem",
                                       "UI_PopupBuyItem::OnClickConfirmPopupBuyItemInfo",
                                       "UI_CollectionBookListItem::ButtonClick",
                                       "UI_CollectionBookListItem::LevelupButtonClick",
                                       "UI_NickNameTitle::OnClick_Tab_7",
                                       "UI_NickTitleSlot::OnClick_Equip",
                                       "UI_PanelReinforce::OnClick_StartReinforce",
                                       "UI_PanelCombine::OnClick_CombineItem",
                                       "UI_Popup_CombineResult::CombineAni",
                                       "UI_Popup_CombineResult::EventCloseCombineResult",
                                       "UI_GuildManager::Hide",
                                       "ShowQuest"};

// The functions of a source file with their bodies, as the formatter lays them out.
using Bodies = std::map<std::string, std::string, std::less<>>;

// Colons belong to a name, so a qualified name stays in one piece. Dots and arrows don't, so a
// call through an object is reduced to the bare method. The cast is needed because isalnum() is
// undefined for negative characters.
bool IsInName(char letter) {
  return std::isalnum(static_cast<unsigned char>(letter)) || letter == '_' || letter == ':';
}

// Walks back from the bracket over the letters of a name: "UI_Market::Open(" gives UI_Market::Open
// and "store->Refresh(" gives Refresh. The result is empty if something else stands before the
// bracket, such as the space in "if (".
std::string NameBefore(std::string_view text, std::size_t bracket) {
  std::size_t from = bracket;
  while (from > 0 && IsInName(text[from - 1])) --from;
  return std::string(text.substr(from, bracket - from));
}

// Goes by the layout alone: a body starts after a line that ends with an opening brace and lasts
// until a closing brace in the first column. Braces of inner blocks are indented and so don't end
// it.
Bodies BodiesIn(const std::string& source) {
  Bodies bodies;
  std::string head;
  std::string* body = nullptr;
  std::istringstream lines(source);
  for (std::string line; std::getline(lines, line);) {
    // Comes before the check for a body, so that the closing line isn't added to it.
    if (line.starts_with("}")) body = nullptr;
    if (body) {
      *body += line + '\n';
      continue;
    }
    const bool begins = !line.empty() && std::isalpha(static_cast<unsigned char>(line[0]));
    // A letter in the first column starts a new head. Other lines are added to the current one, so
    // a signature that is wrapped over several lines is whole when its brace comes.
    head = begins ? line : head + line;
    // A head without a round bracket, such as that of a namespace or a class, opens no function
    // body.
    if (!line.ends_with("{") || head.find('(') == head.npos) continue;
    // Overloads share one name, so their bodies are joined under it, and it is enough if one of
    // them advances. The pointer stays valid while the map grows, since a std::map doesn't move
    // its entries.
    body = &bodies[NameBefore(head, head.find('('))];
    head.clear();
  }
  return bodies;
}

// By itself, or through others of the same file.
bool Advances(const Bodies& bodies, std::string_view function, std::set<std::string>& seen) {
  // Calls inside a class usually leave the class out, so "Open" also matches "UI_Market::Open". If
  // several classes of the file have such a method, the first in alphabetical order is taken.
  const auto body = std::ranges::find_if(bodies, [function](const auto& candidate) {
    return candidate.first == function || candidate.first.ends_with(fmt::format("::{}", function));
  });
  // A function from elsewhere can't be followed and counts as silent. The set also stops functions
  // that call each other from going round without end; one that was seen before needs no second
  // look, since finding an advance ends the whole search.
  if (body == bodies.end() || !seen.insert(body->first).second) return false;
  const std::string& text = body->second;
  // Looks at every opening bracket of the body, whether it belongs to a call or not. Keywords and
  // casts do no harm, as they yield an empty name or one that no function has.
  for (auto bracket = text.find('('); bracket != text.npos; bracket = text.find('(', bracket + 1)) {
    const std::string called = NameBefore(text, bracket);
    // The two functions count only by their bare names; with a qualifier in front, the text would
    // differ from both.
    if (called == "AdvanceTutorial" || called == "TouchTutorialNextStep" ||
        (!called.empty() && Advances(bodies, called, seen)))
      return true;
  }
  return false;
}

} // namespace

TEST(GuidedActions, TellTheLessonThatItGoesOn) {
  // An entry exists only for guided functions whose body was found, which is how a renamed one is
  // told apart from one that is silent.
  std::map<std::string, bool, std::less<>> built; // whether it tells
  for (const auto& file : std::filesystem::recursive_directory_iterator("src")) {
    if (file.path().extension() != ".cpp") continue;
    const Bodies bodies = BodiesIn(ReadTextFile(file.path()).value());
    for (const auto& [name, body] : bodies) {
      // Here the full name must match, unlike in Advances(), so a method of the same name in
      // another class isn't taken for the guided one.
      if (std::ranges::count(guided, name) == 0) continue;
      std::set<std::string> seen;
      // A new entry starts as false. The value is only ever raised, so if a name occurs in several
      // files, one that advances is enough. The set is new for each search, because what one
      // search has seen would make the next one stop too early.
      built[name] |= Advances(bodies, name, seen);
    }
  }
  // Goes through the list and not through what was found, so that an action without any body is
  // reported too. The test for its presence comes first, as the iterator may only be followed if
  // there is an entry.
  for (const std::string_view action : guided)
    EXPECT_TRUE(built.contains(action) && built.find(action)->second)
        << action << " doesn't call AdvanceTutorial()";
}
