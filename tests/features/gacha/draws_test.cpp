/*
 * Tests the window that reveals drawn items, and the rules behind it. The plain functions for
 * order, stages and wearing are checked without a window; the others open one with prepared items
 * and touch, skip, hide or close it. No server takes part: a new draw is only counted by the
 * callback, and the test opens the window again itself, as the answer would.
 */
#include "engine/drawing/visual.h"
#include "engine/widgets/touch_area.h"
#include "features/gacha/mesh_animation.h"
#include "features/gacha/ui_gacha.h"
#include "kit/inventory_game.h"
#include "kit/look.h"
#include "kit/window_game.h"
#include "tables/local_text.h"
#include "ui/hub/open_windows.h"

namespace {

constexpr std::int32_t divineSword = 11017001;
constexpr std::string_view skip = "btn_GachaCardSkip", closeButton = "End/btn_GachaClose",
                           again = "End/btn_GachaRetry", stone = "btn_GachaOpenStart";

class Draws : public WithWindows<InventoryGame> {
 public:
  // Opens that many draws. The best one is the last.
  void Open(int count) {
    // The fillers alternate between a plain sword and a herb: three draws are a plain sword, a
    // herb and the divine sword. The price is nothing, and the callback merely counts how often
    // another draw was asked for.
    SharedItems items;
    for (int i = 1; i < count; ++i) items.push_back(MakeItem(i % 2 == 0 ? herb : plainSword));
    items.push_back(MakeItem(divineSword));
    UI_Gacha::Open(
        {.title = "Draw", .items = std::move(items), .price = {WealthType::Gold, 0}, .again = [this] {
           ++asked;
         }});
    Frame(2);
  }
  static std::size_t Cards() {
    std::size_t shown = 0;
    // Adds each face's Shown() as 0 or 1, so cards that exist but are still hidden do not count.
    for (const auto& face : UI_Gacha::instance->Object().Find("2D_Cards")->Children()) shown += face->Shown();
    return shown;
  }
  int asked = 0;
};

std::vector<std::int32_t> TableIds(const SharedItems& items) {
  std::vector<std::int32_t> ids;
  for (const SharedItem& item : items) ids.push_back(item->GetTableID());
  return ids;
}

} // namespace

TEST_F(Draws, TheBestCardComesFirst) {
  SharedItems items{MakeItem(herb), MakeItem(plainSword), MakeItem(divineSword), MakeItem(fineSword)};
  PutBestFirst(items);
  // The best item changes places with the first, and the others stay where they are: only the herb
  // moves, to third place. An empty list must be left alone.
  EXPECT_EQ(TableIds(items), (std::vector{divineSword, plainSword, herb, fineSword}));
  SortListData(items);
  EXPECT_EQ(TableIds(items).back(), divineSword) << "the best ten, and in them the best last";
  // Sorted for display the order rises, so the second best of the four stands just before the
  // last.
  EXPECT_EQ(TableIds(items)[2], fineSword);
  SharedItems none;
  PutBestFirst(none);
  EXPECT_TRUE(none.empty());

  EXPECT_EQ(StagesFor(0).hints[2], 0);
  EXPECT_EQ(StagesFor(2).rareFrom, 1);
  EXPECT_EQ(StagesFor(12).hints[2], 9); // the highest grade that has a colour
  EXPECT_EQ(GradeColor(12), GradeColor(9));
}

TEST_F(Draws, AreWornWhereTheyBeatWhatIs) {
  constexpr std::int32_t sealedSword = 11003004; // an item that nobody can wear
  const SharedItems swords{MakeItem(sealedSword), MakeItem(plainSword), MakeItem(divineSword),
                           MakeItem(fineSword), MakeItem(herb)};
  // Job and level fit the divine sword exactly. One level less rules it out and the fine sword
  // takes its place, not the plain one as well. The sealed sword and the herb are never chosen.
  Hero().ID = EquipmentRow(divineSword)->job;
  Hero().Level = EquipmentRow(divineSword)->item_equiplevel;
  EXPECT_EQ(TableIds(WorthWearing(swords)), std::vector{divineSword});
  --Hero().Level;
  EXPECT_EQ(TableIds(WorthWearing(swords)), std::vector{fineSword});
  Hero().ID = 0;
  EXPECT_TRUE(WorthWearing(swords).empty());
}

TEST_F(Draws, ACardTellsFromWhichLevelItIsWorn) {
  const int wornFrom = EquipmentRow(divineSword)->item_equiplevel;
  // One level below the requirement the card carries the tag, and at the level itself it does not,
  // which fixes the limit exactly.
  for (const bool isTooLow : {true, false}) {
    Hero().Level = isTooLow ? wornFrom - 1 : wornFrom;
    Open(1);
    Tap(skip);
    ASSERT_TRUE(Within(2, [] { return IsShown(closeButton); }));
    EXPECT_EQ(IsShown("2D_Cards/ItemObjectSlot_Big(Clone)/Tag_Center"), isTooLow);
    if (isTooLow) EXPECT_EQ(TextAt("Tag_Center"), Text("IDS_Gacha_WearFrom", std::to_string(wornFrom)));
    Tap(closeButton);
    Frame(2);
  }
}

TEST_F(Draws, ThreeTouchesBreakTheStone) {
  Open(11);
  // The stone has to come back after each touch before it can be touched again, and no card may
  // appear until the third.
  for (int touch = 0; touch < 3; ++touch) {
    ASSERT_TRUE(Within(5, [] { return IsShown(stone); }));
    EXPECT_EQ(Cards(), 0u);
    Tap(stone);
  }
  EXPECT_EQ(TextAt("txt_GachaInfo"), GradeInfoString(7));
  EXPECT_TRUE(Within(10, [] { return IsShown(closeButton); }));
  EXPECT_EQ(Cards(), 11u);
  ExpectGoodLooks("Gacha(Clone)");
  // The space beside the cards must take touches as well, or they would reach whatever lies behind
  // the window.
  EXPECT_TRUE(TouchArea::At({8, 360})) << "beside the cards";

  Tap(again);
  EXPECT_EQ(asked, 1);
  Open(1); // the server's answer to the new draw
  const auto core = UI_Gacha::instance->Object().Find("Stage/StoneTablet/Core")->Get<Model>();
  // The window is used again for the new draw, so the glow left by the last one has to be black
  // before the first touch.
  EXPECT_EQ(core->material.colors["_Emit"], FromRgb(0, 0, 0)) << "promises nothing yet";
  EXPECT_FALSE(IsShown(closeButton));
  Tap(skip);
  ASSERT_TRUE(Within(2, [] { return IsShown(closeButton); }));
  EXPECT_EQ(Cards(), 1u);
  // While the window is open nothing may interrupt the player, not even after all cards are shown;
  // only closing it allows that again.
  EXPECT_FALSE(MayBeInterrupted());
  Tap(closeButton);
  Frame(2);
  EXPECT_FALSE(UI_Gacha::instance);
  EXPECT_TRUE(MayBeInterrupted());
}

TEST_F(Draws, CanBeSkippedInEveryPhase) {
  for (const double seconds : {0.0, 0.5, 2.0, 3.5, 5.0}) {
    Open(11);
    // Goes on in half seconds and touches the stone whenever it is there, so that each length ends
    // in a different phase. For 3.5 seconds that makes seven rounds. The next length opens its
    // draw in the window that is still there.
    for (double passed = 0; passed < seconds; passed += 0.5) {
      if (IsShown(stone)) Tap(stone);
      Wait(0.5);
    }
    Tap(skip);
    ASSERT_TRUE(Within(2, [] { return IsShown(closeButton); })) << seconds;
    EXPECT_EQ(Cards(), 11u) << seconds;
  }
  // If the window is hidden meanwhile, it shows all cards when it is shown again.
  Open(3);
  UI_Gacha::instance->Object().SetActive(false);
  Frame(2);
  UI_Gacha::instance->Object().SetActive(true);
  EXPECT_TRUE(Within(2, [] { return IsShown(closeButton); }));
  EXPECT_EQ(Cards(), 3u);
  CloseUIAll(); // as before a change of scene
  Frame(2);
  EXPECT_FALSE(UI_Gacha::instance);
}

TEST_F(Draws, ManyCardsAreLaidOutAtOnce) {
  Open(60);
  // Nothing is tapped here: with 60 items the close button must come within 2 seconds by itself,
  // without stone or skipping.
  ASSERT_TRUE(Within(2, [] { return IsShown(closeButton); }));
  EXPECT_EQ(Cards(), 60u);
}

TEST_F(Draws, TheLightOfACardDrifts) {
  const auto card = LoadTemplate("Prefabs/OutGame/Store/StoreGacha/Card3D")->Copy();
  const auto aura = card->Find("Card_control/RareEff/Mesh_AuraFront001")->Get<MeshAnimation>();
  aura->NORMAL_VALUE = {2, 3, 0.5f, 0.5f};
  aura->Normal_OffsetX_Speed = 2;
  aura->Normal_OffsetY_Speed = 0;
  const auto offset = [&] { return aura->Object().Get<Model>()->material.textures.at("_NormalTex").offset; };
  // One frame passes before the first reading, so the two readings are exactly one step apart. At
  // speed 2 the x offset falls by 0.02, and at speed 0 the y offset does not move.
  Frame();
  const Vec2 before = offset();
  Frame();
  EXPECT_NEAR(offset().x, before.x - 0.02f, 1e-4);
  EXPECT_EQ(offset().y, before.y);
}
