/*
 * Tests the windows that show what a player has received: the list of cards with its roulette
 * form, the single reward popup, the card that offers to wear an item, and a plain reward card.
 * The tests open a window through CommonMethod or build it from markup, let game time pass, press
 * buttons by name and read the cards back. The same four stacks serve the list tests, and
 * `confirmed` counts how often the caller was told that the list is over.
 */
#include "engine/widgets/sprite.h"
#include "engine/widgets/tap_target.h"
#include "gear/items/ui_item_object_slot.h"
#include "gear/rewards/ui_common_item_info.h"
#include "kit/look.h"
#include "kit/online_game.h"
#include "kit/window_game.h"
#include "player/account/user_info.h"
#include "player/items/item_info.h"
#include "protocol/items/equipment_wearing.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/item_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/popups/item_popups.h"
#include "ui/rewards/reward_widgets.h"
#include "ui/widgets/ui_utility.h"

namespace {

class RewardsTest : public WithWindows<OnlineGame> {
 public:
  static SharedItem Stack(int row, std::int32_t amount) {
    const std::int32_t id = TableManager::instance->tableMaterialItem.GetDataByIndex(row)->id;
    return MakeItem(ProductType::MaterialItem, std::int64_t{id}, id, amount);
  }
  // Reads the amounts from the items behind the cards, in the order in which the cards lie below
  // the window, so one comparison covers number, order and merging.
  static std::vector<int> Cards() {
    std::vector<int> amounts;
    for (const auto& card : FindShown("UI_DirectGetItem")->GetAllBelow<UI_ItemObjectSlot>())
      amounts.push_back(card->itemInfo->GetAmount());
    return amounts;
  }

  // Three stacks share row 0 and one has row 1. Merged they give 10 + 5 + 1 = 16 and 2; unmerged
  // they stay 10, 5, 2, 1.
  const SharedItems stacks{Stack(0, 10), Stack(0, 5), Stack(1, 2), Stack(0, 1)};
  int confirmed = 0;
};

} // namespace

TEST_F(RewardsTest, StacksBecomeOneCardAndCardsComeOneByOne) {
  CommonMethod::CreateEventOpenDirectGetItem(stacks, [this] { ++confirmed; });
  Wait(0.4);
  EXPECT_EQ(Cards(), std::vector{16});
  // The sum of 16 must be built on an item of its own, because the caller's stack still has to
  // hold 10.
  EXPECT_EQ(stacks[0]->GetAmount(), 10);
  Wait(0.3);
  // At 0.4 seconds there was one card, and by 0.7 the second has joined it.
  EXPECT_EQ(Cards(), (std::vector{16, 2}));
  Wait(0.5);
  ExpectGoodLooks("UI_DirectGetItem");
  Tap("Btn_Confirm");
  Frame(3);
  EXPECT_FALSE(IsShown("UI_DirectGetItem"));
  EXPECT_FALSE(hub.IsPopup());
  EXPECT_EQ(confirmed, 1);
}

TEST_F(RewardsTest, TheRouletteShowsEachPrizeAndCanBeSkipped) {
  CommonMethod::CreateEventOpenDirectGetItem_Roulette(stacks, [this] { ++confirmed; });
  Wait(0.6);
  Tap("Btn_Skip");
  Wait(1);
  // The roulette does not merge: the three stacks of row 0 remain separate prizes, in the order
  // given.
  EXPECT_EQ(Cards(), (std::vector{10, 5, 2, 1}));
  Back();
  Frame(3);
  EXPECT_FALSE(IsShown("UI_DirectGetItem"));
  EXPECT_EQ(confirmed, 1);
}

TEST_F(RewardsTest, WhoWaitsForTheEndOfAListIsToldWhenAnotherReplacesIt) {
  for (int list = 0; list < 2; ++list) {
    CommonMethod::CreateEventOpenDirectGetItem(stacks, [this] { ++confirmed; });
    Frame(3);
    // Opening the first list calls nobody. Opening the second ends the first, so the count is 1 by
    // then, and the back key later ends the second and makes it 2.
    EXPECT_EQ(confirmed, list);
  }
  Back();
  Frame(3);
  EXPECT_EQ(confirmed, 2);
}

TEST_F(RewardsTest, ARewardClosesByItsButtonOrTheBackKey) {
  for (const bool byButton : {true, false}) {
    // Asks twice in a row on purpose: a single press afterwards must leave no popup open.
    for (int time = 0; time < 2; ++time) CommonMethod::CreateEventOpenPopupReward(stacks[0]);
    Wait(0.3); // until the popup has reached its full size
    ExpectGoodLooks("UI_PopupReward");
    byButton ? Tap("SpriteClose") : Back();
    Frame();
    EXPECT_FALSE(IsShown("UI_PopupReward"));
    EXPECT_FALSE(hub.IsPopup());
    EXPECT_FALSE(IsShown("UI_ControllInputLimitation"));
  }
}

TEST_F(RewardsTest, ABetterSwordOffersToBeWorn) {
  Connect();
  const auto rows = TableManager::instance->tableBaseItemInfo.GetDatas();
  // Takes the weapon from the tables, and the hero below gets its job and level, so that the offer
  // to wear it does not depend on a fixed id.
  const auto* row = *std::ranges::find_if(rows, [](const auto* each) {
    return ItemKind{each->item_type} == ItemKind::WEAPON && each->grade == 5;
  });
  UserInfo::instance().GetCurrentCharacterStatus().ID = row->job;
  UserInfo::instance().GetCurrentCharacterStatus().Level = row->item_equiplevel;
  const auto sword = std::make_shared<BaseEquipItem>(77, row->id, 1, 0, row->item_type);
  CreateWindow("Prefabs/OutGame/OutGame_Common/UI_CommonItemInfo")
      ->Get<UI_CommonItemInfo>()
      ->init(MakeItem(sword));
  // The back key comes before the card has finished its entrance. It must neither bring up the
  // Equip button nor close the window, since Skip is tapped next.
  Back();
  EXPECT_FALSE(IsShown("UI_CommonItemInfo/Equip"));
  Tap("UI_CommonItemInfo/Skip");
  Frame();
  ExpectGoodLooks("UI_CommonItemInfo");
  Tap("UI_CommonItemInfo/Equip");
  std::shared_ptr<Request_Equip_Equip> sent;
  // The request needs time to reach the server, so the question is repeated until a message is
  // there. ASSERT ends the test on failure, before `sent` would be read as null.
  ASSERT_TRUE(Soon([&] {
    return (sent = server.Received<Request_Equip_Equip>(WorldMap_CM_Protocol::CM_INVEN_EQUIP_EQUIP)) !=
           nullptr;
  }));
  // 77 is the number given to this one sword above, so the request names the item itself and not
  // its table row.
  EXPECT_EQ(sent->info.item_DB_index, 77);
  EXPECT_EQ(sent->info.equip_type, row->item_type);
  EXPECT_FALSE(IsShown("UI_CommonItemInfo"));
  EXPECT_FALSE(!MayBeInterrupted());
}

TEST_F(RewardsTest, ARewardCardShowsWhatItIsGiven) {
  const auto ui = Interface(R"(<sprite at="Card/Icon"/><sprite at="Card/ItemBG"/><label at="Card/ItemName"/>
    <label at="Card/ItemExplain"/><UI_SelectReward at="Card"/>)");
  ui->GetBelow<UI_SelectReward>()->SetItemInfo("icon/goods_gold", "Gold", "It shines", "icon/bg_small_2");
  EXPECT_EQ(TextAt("Card/ItemExplain"), "It shines");
  // The sprite is named by the last part of the path, without the "icon/" in front.
  EXPECT_EQ(FindWidget<Sprite>(*ui, "Card/Icon")->Name(), "goods_gold");
}
