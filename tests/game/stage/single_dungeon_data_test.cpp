/*
 * Checks data and windows around a single-player run. The first two tests fill SingleDungeonData
 * and read the outcome back, partly from TeamStatuses, which keeps the statuses of the team under
 * text keys. The other two build windows from prefabs, feed them with values and compare the
 * texts, positions and visible parts. Both singletons are shared state, so each test first sets
 * the values that it relies on.
 */
#include "stage/run/single_dungeon_data.h"
#include "player/stats/team_statuses.h"

#include "gear/items/ui_get_high_rank_item.h"
#include "kit/look.h"
#include "kit/window_game.h"
#include "player/account/user_info.h"
#include "player/items/base_items.h"
#include "player/items/item_info.h"
#include "player/stats/status_data.h"
#include "protocol/items/item_records.h"
#include "stage/top_menu/ui_top_menu.h"
#include "stage/top_menu/ui_top_menu_position.h"
#include "tables/rows/kinds/hero_class.h"

namespace {

using SingleData = WindowGame;

TEST_F(SingleData, AHeroOfAKnownClassTakesThatOnesPlace) {
  SingleDungeonData& single = SingleDungeonData::instance();
  // The third hero has the class of the first, so it must replace that one: two entries remain,
  // and the one at index 0 rises from level 1 to 3.
  for (const auto& [heroClass, level] : {std::pair{10101001, 1}, {10102001, 2}, {10101001, 3}}) {
    CharacterStatus hero(heroClass);
    hero.Level = level;
    single.SetCharacterStatus(hero);
    TeamStatuses::instance().InitTeamPlayerStatus({{"Ann", hero}}, false);
  }
  ASSERT_EQ(single.listMyStatusData.size(), 2u);
  EXPECT_EQ(single.listMyStatusData[0].Level, 3);
  EXPECT_EQ(TeamStatuses::instance().dicStatus.size(), 2u);
  // The key is the name followed directly by the class id.
  EXPECT_EQ(TeamStatuses::instance().GetCharacterStatus("Ann10101001")->Level, 3);
  EXPECT_EQ(single.GetCharacterStatus(10103001), nullptr);
}

TEST_F(SingleData, TheTutorialLendsEachClassItsSkillsAndABody) {
  SingleDungeonData& single = SingleDungeonData::instance();
  for (const auto& [heroClass, skill] :
       {std::pair{10101001, 3112}, {10102001, 3313}, {10103001, 3401}, {10104001, 3513}}) {
    // The tutorial data is made for the leader's class, so the class has to be set before the
    // call.
    UserInfo::instance().Account().LeaderCharater = heroClass;
    single.SetCharacterData_Tutorial();
    const auto status = TeamStatuses::instance().GetTeamCharacterStatusData(std::to_string(heroClass));
    ASSERT_TRUE(status);
    EXPECT_EQ(status->originStatus.SelectSkills.at("0"), skill);
    EXPECT_GT(status->GetMaxHP(), 0);
    status->demonformStatus.EnableAddStatus(true);
    EXPECT_GT(status->demonformStatus.GetDemonform_AttackDamage_AddRate(), 0);
  }
  // A class without tutorial skills gives an empty result instead of an error.
  EXPECT_TRUE(SingleDungeonData::CreateTutorialAllSkill(E_CHARACTER::SHINMU).empty());
}

using TopMenu = WindowGame;

TEST_F(TopMenu, TheFirstBarStaysAndItsCurrenciesCloseUpToTheRight) {
  UserInfo::instance().SetGold(1234567);
  Interface(R"(<include template="Prefabs/OutGame/Panel_TopMenu" at="First"/>
                                <include template="Prefabs/OutGame/Panel_TopMenu" at="Second"/>)");
  Frame(2);
  ExpectGoodLooks();
  const SceneObject& bar = UI_TopMenu::instance->Object();
  EXPECT_EQ(bar.name, "First");
  EXPECT_EQ(TextAt("Group_Gold/LB_GoldNum"), "1,234,567");
  EXPECT_FALSE(IsShown("Group_Count")); // because this isn't a lobby

  const auto x = [&](const std::string& group) { return bar.Find("InfoGroup/" + group)->LocalPosition().x; };
  // Both places are noted before the bar changes, because the groups are compared with them
  // afterwards.
  const float left = x("Group_Gold"), right = x("Group_Cash_2");
  // With this id the second cash group takes the place of the gold, and the first cash group moves
  // to where the second one was. With 0 the second group is hidden.
  bar.Get<UI_TopMenu_Position>()->SetStoreTopMenu(0, 0, 50000011);
  EXPECT_EQ(x("Group_Cash_2"), left);
  EXPECT_EQ(x("Group_Cash"), right);
  bar.Get<UI_TopMenu_Position>()->SetStoreTopMenu(0, 0, 0);
  EXPECT_FALSE(IsShown("Group_Cash_2"));
}

using BetterItem = WindowGame;

TEST_F(BetterItem, OnlyAGainIsShownAndEachShowingEndsOnce) {
  constexpr std::int32_t plainSword = 11011001, fineSword = 11015001, weapon = 3;
  constexpr std::int32_t plainRing = 17011001, rareRing = 17013001, ring = 4;
  const auto popup = Interface(R"(<include template="Prefabs/OutGame/UI_GetHighRankItem" at="Better"/>)")
                         ->GetBelow<UI_GetHighRankItem>();
  const auto piece = [](std::uint32_t id, std::uint8_t level, std::uint8_t part, std::uint8_t enchant = 0) {
    CSPACKET_EQUIPITEMINFO sent;
    // The unique id equals the item id, so two pieces of the same kind also share their unique id.
    sent.uniqueID = sent.itemID = id;
    sent.level = level;
    sent.equipType = part;
    sent.enchant_level = enchant;
    return MakeItem(sent)->equip_item;
  };
  int ends = 0;
  popup->changehighRankFinished.Add([&] { ++ends; });
  UserInfo::instance().InitUnitData_EquipItem({piece(plainSword, 1, weapon, 3), piece(plainRing, 10, ring)});

  popup->ShowPopupGroup(true);
  popup->InitHighRankItem(piece(fineSword, 2, weapon));
  Frame();
  ExpectGoodLooks();
  // The gain is the new value minus the worn one: 450 - 29 = 421. For the ring below it is 20.00 -
  // 9.95 = 10.05.
  EXPECT_EQ(TextAt("Worn") + " " + TextAt("New") + " " + TextAt("Gain"), "29 450 (421)");
  EXPECT_TRUE(IsShown("Popup_Group/Binds"));
  popup->ShowTooltipStatUp(true);
  // Showing the tooltip doesn't end the popup. The end is reported only after some time has
  // passed.
  EXPECT_EQ(ends, 0);
  Wait(3);
  EXPECT_EQ(ends, 1);

  popup->ShowPopupGroup(true);
  const auto boundRing = piece(rareRing, 1, ring);
  // A piece that is bound already must not show the Binds mark, unlike the sword above, whose
  // field was left alone.
  boundRing->belong = 1;
  popup->InitHighRankItem(boundRing);
  Frame();
  EXPECT_FALSE(IsShown("Popup_Group/Binds"));
  ExpectGoodLooks();
  EXPECT_EQ(TextAt("Worn") + " " + TextAt("New") + " " + TextAt("Gain"), "9.95% 20.00% (10.05%)");

  popup->ShowPopupGroup(true);
  // The worn sword has a lower level, but is enchanted.
  popup->InitHighRankItem(piece(plainSword, 2, weapon));
  EXPECT_EQ(ends, 2);
  // No frame has run since the item was passed in, so a piece without a gain must hide the popup
  // within that call.
  EXPECT_FALSE(IsShown("Popup_Group"));
}

} // namespace
