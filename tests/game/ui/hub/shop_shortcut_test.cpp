/*
 * Shows that the shop shortcuts send for the catalogue only while the shop page isn't open.
 */
#include "features/shop/go_shop.h"
#include "features/shop/store_data.h"
#include "kit/online_game.h"
#include "protocol/shop/shop_catalogue.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/hub/page.h"

namespace {

using ShopShortcut = OnlineGame;

} // namespace

TEST_F(ShopShortcut, AsksForTheCatalogueUnlessTheShopIsOpen) {
  Connect();
  SceneObject& shop = NewObject("Shop");
  OpenAs(Page::Shop, shop);
  // The version tells the two calls apart. GoMissionStore runs with 1 while the shop is open,
  // GoShop with 2 after it has gone, so a 2 in the request means that the second call sent it.
  StoreData::version = 1;
  CommonMethod::GoMissionStore();
  shop.Destroy();
  StoreData::version = 2;
  CommonMethod::GoShop();
  std::shared_ptr<Request_Shop_All_Infos> first;
  ASSERT_TRUE(Soon([&] {
    first = server.Received<Request_Shop_All_Infos>(WorldMap_CM_Protocol::CM_SHOP_ALLINFOS);
    return first != nullptr;
  }));
  EXPECT_EQ(first->nShopVersion, 2);
}
