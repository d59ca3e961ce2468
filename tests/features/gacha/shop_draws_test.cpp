/*
 * Buys draws of eleven cards in the town's shop and follows them through the card window that
 * takes the shop's place. SetUp() opens the shop, Buy() sends the purchase, Cards() tells when the
 * cards have been dealt, and Skip() ends their show so that the buttons for another draw or for
 * closing can be tapped. The second test covers a shop that is closed before the answer comes.
 */
#include <ranges>
#include <set>

#include "features/gacha/ui_gacha.h"
#include "features/shop/go_shop.h"
#include "features/shop/purchases.h"
#include "features/shop/ui_store_manager.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"

namespace {

constexpr std::int32_t elevenCards = 13002;
constexpr std::string_view store = "UI_StoreRenewal_KW", again = "End/btn_GachaRetry";

class ShopDraws : public TownGame {
 public:
  void SetUp() override {
    ASSERT_NO_FATAL_FAILURE(TownGame::SetUp());
    // Makes the bag large enough on the server for several draws in a row.
    Leader().bag.size = 1000;
    CommonMethod::GoShop(false, 13);
    ASSERT_TRUE(InTime([] { return IsShown(store); }));
    Frame(5);
  }
  practice::Hero& Leader() { return Client().player->Leader(); }
  static std::size_t Cards() {
    // Counts as zero without the window, so a wait can poll this before the window exists.
    return UI_Gacha::instance ? UI_Gacha::instance->Object().Find("2D_Cards")->ChildCount() : 0;
  }
  static void Skip() {
    Tap("btn_GachaCardSkip");
    Wait(1);
  }
};

} // namespace

TEST_F(ShopDraws, TakeTheShopsPlaceAndGiveItBack) {
  const int pieces = GameItem::instance->GetInventoryAllItemCount();
  const auto& bag = Leader().bag.pieces;
  // A copy of the size before the purchase. The bag itself is a reference and grows with it, so
  // dropping this many entries leaves the new ones, provided they come last in its order.
  const auto owned = static_cast<std::ptrdiff_t>(bag.size());
  ASSERT_TRUE(Buy(StoreData::Find(elevenCards)));
  ASSERT_TRUE(InTime([] { return Cards() == 11; }));
  std::set<std::uint32_t> drawn;
  for (const auto& [id, piece] : bag | std::views::drop(owned))
    EXPECT_TRUE(drawn.insert(piece.itemID).second) << piece.itemID << " came twice";
  EXPECT_FALSE(IsShown(store));
  EXPECT_GT(GameItem::instance->GetInventoryAllItemCount(), pieces);
  Skip();
  const std::int64_t held = UserInfo::instance().GetCrystal();
  Tap(again);
  ASSERT_TRUE(InTime([held] { return UserInfo::instance().GetCrystal() < held; }));
  Frame(5);
  // The button must be gone while the new cards are dealt, or a further tap could buy again.
  EXPECT_FALSE(IsShown(again));
  Skip();

  // After a refusal, the player can ask again.
  server.world.Misbehave({practice::Fault::Kind::denied, "CM_SHOP_BUY"});
  // This tap meets the refusal set up above; the next one must get through and hide the button.
  Tap(again);
  Wait(1);
  Tap(again);
  EXPECT_TRUE(InTime([] { return !IsShown(again); }));
  Skip();

  Tap("End/btn_GachaClose");
  Frame(3);
  EXPECT_TRUE(IsShown(store));
  EXPECT_TRUE(Buy(StoreData::Find(elevenCards)));
  ASSERT_TRUE(InTime([] { return Cards() == 11; }));
  Skip();
  Tap("End/btn_GachaClose");
  Wait(1);
  Back();
  Frame(3);
  EXPECT_FALSE(IsShown(store));
}

TEST_F(ShopDraws, AreShownWhenTheShopHasClosedMeanwhile) {
  ASSERT_TRUE(Buy(StoreData::Find(elevenCards)));
  Back();
  EXPECT_TRUE(InTime([] { return IsShown("UI_DirectGetItem"); }));
  // The items are shown by another window, and the card window must not be created at all.
  EXPECT_FALSE(UI_Gacha::instance);
}
