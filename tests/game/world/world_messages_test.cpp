/*
 * Hands server messages straight to a field's packet handlers and checks what they change: the
 * user's balances and level, the chat, the notices and the requests sent back. The fixture builds
 * a field that never starts, connects and sets a session token. Handle passes a message in without
 * the network, while Sent collects the ids of what reaches the server in return.
 */
#include <gmock/gmock.h>

#include "engine/scene/assets.h"
#include "kit/bare_field.h"
#include "kit/chat_lines.h"
#include "kit/event_recorder.h"
#include "kit/online_game.h"
#include "net/packet_handlers.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "protocol/account/session.h"
#include "protocol/hero/hero.h"
#include "protocol/hero/hero_load.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "ui/popups/ui_common.h"
#include "world/field/world_map_field_manager.h"

using testing::ElementsAre;
using enum WorldMap_SM_Protocol;

namespace {

// The handlers of a field, without the field's scene.
class WorldMessages : public OnlineGame {
 protected:
  // The field member is built before this body runs, so the player manager that BareField gave it
  // can be dropped here.
  WorldMessages() {
    LoadTemplate("prefabs/dontdestroy/TableManager")->Copy();
    field.playerMgr = {};
    Connect();
    NetworkManager::instance().sessionEntity.tokenId = 1;
  }

  template <class Message>
  void Handle(const Message& message) {
    // A copy of the message's own type is passed on, so a test can change its message and hand it
    // in again, as the one with the crystals does.
    field.PacketProcess(std::make_shared<Message>(message));
  }

  // Returns the ids of that many next requests.
  std::vector<std::uint32_t> Sent(std::size_t count) {
    std::vector<std::uint32_t> ids;
    // Requests may arrive in several batches, so the ids pile up over the tries. The last batch
    // can bring more than the count; those ids are returned too and make an exact comparison fail.
    Soon([&] {
      for (const auto& message : server.Received()) ids.push_back(MessageId(message));
      return ids.size() >= count;
    });
    return ids;
  }

  WorldMap_FieldManager& field = BareField();
  UserInfo& user = UserInfo::instance();
};

} // namespace

TEST_F(WorldMessages, NoIdHasTwoHandlersAndAnUnknownOneIsLeftAlone) {
  const auto unknown = std::make_shared<ReceivePacket>(WorldMap_SM_Protocol{172036});
  EXPECT_FALSE(PacketHandlers::OfTown().Handle(unknown));
  EXPECT_FALSE(PacketHandlers::OfField().Handle(unknown));
  EXPECT_TRUE(PacketHandlers::OfTown().Handle(std::make_shared<ReceivePacket>(SM_CONTRACTS_ADDRESS_INFO)));
}

TEST_F(WorldMessages, AFieldDropsWhatComesWhileADungeonLoadsOrIsLeft) {
  Receive_Hero_Wealth_Info gold(SM_HERO_WEALTH_INFO);
  gold.wealth_id = static_cast<std::uint32_t>(WealthType::Gold);
  gold.final_value = 77;
  for (bool* guard : {&field.IsLoadingDungeon, &field.IsExitDungeon}) {
    *guard = true;
    // Either flag is enough alone to drop the message. The gold is still 0 after both are cleared,
    // so nothing is kept for later.
    Handle(gold);
    *guard = false;
  }
  EXPECT_EQ(user.GetGold(), 0);
  Handle(gold);
  EXPECT_EQ(user.GetGold(), 77);
}

TEST_F(WorldMessages, TheFieldIsEnteredWithItsRequestsInTheirOrder) {
  Handle(Receive_ServerReady(LOBBY_SM_SERVER_READY));
  Receive_AccountEnterRoom room(FIELD_SM_ACCOUNT_ENTER_ROOM);
  Handle(room);
  room.result = 1;
  Handle(room);
  Receive_HeroDetailInfo load(FIELD_SM_HERO_LOADINFO);
  load.heroInfo.character = 10101001;
  load.heroInfo.level = 3;
  load.detailInfo.totalMineExp = 40;
  Handle(load);
  Handle(Receive_KEEPALIVE(SM_SYS_KEEPALIVE));
  // The five messages above lead to seven requests, and their order is part of the check.
  EXPECT_THAT(Sent(7), ElementsAre(172332, 172436, 186046, 182504, 186128, 173044, 173043));
  EXPECT_EQ(user.GetLevel(), 3);
  EXPECT_EQ(user.GetMinePoint(), 40);
  Receive_Hero_ExpLevel_Info grown(SM_HERO_EXPLEVEL_INFO);
  grown.characterLevel = 4;
  Handle(grown);
  EXPECT_EQ(user.GetLevel(), 4);
}

TEST_F(WorldMessages, TheChatWarnsOfAPurseThatFillsUp) {
  NewObject("Chat").Add<ChattingManager>().InitChattingManager();
  // Takes away the lines that the chat already holds, so that only the warnings are compared.
  TakeChatLines();
  Receive_Hero_Wealth_Info crystals(SM_HERO_WEALTH_INFO);
  crystals.wealth_id = static_cast<std::uint32_t>(WealthType::Crystal);
  // 799 million is still silent, 800 million brings the line with 80, and 2,000 million brings the
  // one for a full purse.
  for (const std::uint64_t amount : {799'000'000, 800'000'000, 2'000'000'000}) {
    crystals.final_value = amount;
    Handle(crystals);
  }
  EXPECT_THAT(TakeChatLines(), ElementsAre(testing::HasSubstr("80"), Text("IDS_Goods_Usage100")));
}

TEST_F(WorldMessages, OnlyAGainOfMiningSkillIsTold) {
  EventRecorder events;
  events.Listen(eEventMainKey::EMK_COMMON_UI, CommonEvent::OpenSystemNotice, "notice");
  user.SetGoods(WealthType::MinePoint, 40);
  Receive_Hero_Wealth_Info skill(SM_HERO_WEALTH_INFO);
  skill.wealth_id = static_cast<std::uint32_t>(WealthType::MinePoint);
  // From 40 to 33 is a loss and from 33 to 33 no change, so only the step from 33 to 40 is told,
  // as a gain of 7.
  for (const std::int64_t points : {33, 33, 40}) {
    skill.final_value = points;
    Handle(skill);
  }
  Frame();
  EXPECT_THAT(events.Taken(), ElementsAre(testing::HasSubstr("7")));
}

TEST_F(WorldMessages, AnswersAboutItemsBringTheirBalances) {
  // The sale, the level and the upgrade carry different balances, so an answer whose gold was
  // ignored would leave the former number and fail.
  Receive_Inven_Equip_SellItem sale(SM_INVEN_EQUIP_SELLITEM);
  sale.final_gold = 1;
  Handle(sale);
  EXPECT_EQ(user.GetGold(), 1);
  Receive_Inven_Equip_LevelUp levelUp(SM_INVEN_EQUIP_LEVELUP);
  levelUp.finalGold = 2;
  Handle(levelUp);
  EXPECT_EQ(user.GetGold(), 2);
  Receive_Inven_Equip_Upgrade upgrade(SM_INVEN_EQUIP_UPGRADE);
  upgrade.info.final_gold = 3;
  Handle(upgrade);
  EXPECT_EQ(user.GetGold(), 3);

  Receive_Inven_Equip_BuySlot slots(SM_INVEN_EQUIP_BUYSLOT);
  slots.info.final_cash_green = 4;
  slots.info.final_invenSlot_qty = 65;
  Handle(slots);
  EXPECT_EQ(user.GetCrystal(), 4);
  EXPECT_EQ(GameItem::instance->GetMaxInvenSize(), 65);
}
