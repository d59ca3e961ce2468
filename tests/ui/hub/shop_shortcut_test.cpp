/*
 * Sets up a store manager by hand and checks when the shortcuts to the shop send a catalogue
 * request to the test server.
 */
#include "core/common_method.h"
#include "engine/scene/assets.h"
#include "features/shop/store_data.h"
#include "features/shop/ui_store_manager.h"
#include "kit/online_game.h"
#include "protocol/shop/shop_catalogue.h"
#include "protocol/wire/protocol_ids.h"

namespace {

using ShopShortcut = OnlineGame;

} // namespace

TEST_F(ShopShortcut, AsksForTheCatalogueUnlessTheShopIsOpen) {
  Connect();
  LoadTemplate("Prefabs/OutGame/Store/StoreUI/StoreManager_KW")->Copy();
  UI_StoreManager& shop = *UI_StoreManager::instance;
  shop.IsShop = true;
  StoreData::version = 1;
  CommonMethod::GoMissionStore();
  shop.IsShop = false;
  StoreData::version = 2;
  CommonMethod::GoShop();
  // Each call runs under its own StoreData version, so the number tells them apart. Receiving 2
  // first shows that the call made under version 1, while IsShop was set, sent nothing.
  std::shared_ptr<Request_Shop_All_Infos> first;
  ASSERT_TRUE(Soon([&] {
    first = server.Received<Request_Shop_All_Infos>(WorldMap_CM_Protocol::CM_SHOP_ALLINFOS);
    return first != nullptr;
  }));
  EXPECT_EQ(first->nShopVersion, 2);
}
