#include "core/common_method.h"
#include "features/shop/store_data.h"
#include "features/shop/ui_store_manager.h"
#include "kit/online_game.h"
#include "net/packet_process_result.h"
#include "protocol/shop/shop_catalogue.h"
#include "protocol/wire/protocol_ids.h"

namespace {

using ShopShortcut = OnlineGame;

} // namespace

TEST_F(ShopShortcut, AsksForTheCatalogueUnlessTheShopIsOpen) {
  Connect();
  UI_StoreManager& shop = NewObject("Shop").Add<UI_StoreManager>();
  shop.IsShop = true;
  StoreData::version = 1;
  CommonMethod::GoMissionStore();
  shop.IsShop = false;
  StoreData::version = 2;
  CommonMethod::GoShop();
  std::shared_ptr<Request_Shop_All_Infos> first;
  ASSERT_TRUE(Soon([&] {
    first = server.Received<Request_Shop_All_Infos>(WorldMap_CM_Protocol::CM_SHOP_ALLINFOS);
    return first != nullptr;
  }));
  EXPECT_EQ(first->nShopVersion, 2);
  EXPECT_TRUE(
      PacketProcessResult::RecvResult("SM_SHOP_ALLINFOS", std::make_shared<Receive_Shop_All_Infos>()));
}
