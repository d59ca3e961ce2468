/*
 * Sends the requests that change equipment one after another, without the pages that normally send
 * them, and compares the client's pieces with the server's after each answer. The requests are
 * prepared in a list and share four pieces, so their order matters: a piece that one of them uses
 * up is missing for those after it. The bag's window is opened halfway through, which covers
 * answers that arrive with and without it.
 */
#include "gear/bag/ui_char_management.h"
#include "kit/upgrade_game.h"
#include "net/send_request.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"

namespace {

using enum WorldMap_CM_Protocol;

constexpr std::uint32_t ruby = 42001001, emerald = 42001002, stone = 41001001, enchantScroll = 53001001;
constexpr std::int32_t rareSword = 11013001, heroicSword = 11014001; // only the second has an element

class UpgradeAnswers : public UpgradeGame {
 public:
  // Builds a request whose whole content is its `info`. Those with fields of their own are filled
  // in by hand in the test.
  template <class Request, class Info>
  static std::shared_ptr<RequestPacket> About(WorldMap_CM_Protocol id, const Info& info) {
    auto request = std::make_shared<Request>(id);
    request->info = info;
    return request;
  }
};

} // namespace

// Currencies, bag and the item are the same as on the server, whether the window is closed or shows the bag,
// and even if the server refuses.
TEST_F(UpgradeAnswers, KeepTheBagAsTheServerHasItWithoutTheirPages) {
  // `grown` is prepared so that many kinds of requests apply to it: it has jewels to take out, an
  // option to change and the level and grade for the final upgrade.
  const std::int64_t grown = AddPiece(
      [](CSPACKET_EQUIPITEMINFO& piece) {
        piece.level = 20;
        piece.quality_grade = 3;
        piece.list_jewel = {emerald, emerald};
        piece.list_random_option[1] = {101, 5};
      },
      rareSword);
  // `eaten` is fed to `young`, and `young` is used up by the upgrade at the end, so neither may be
  // consumed earlier.
  const std::int64_t young = AddPiece(), eaten = AddPiece();
  const std::int64_t other = AddPiece([](CSPACKET_EQUIPITEMINFO& piece) {
    piece.quality_grade = 1;
    piece.enchant_level = 8;
  });
  const auto id = [](std::int64_t piece) { return static_cast<std::uint64_t>(piece); };
  // Both uses offer `eaten`. The first is refused, which must leave it in the bag for the second.
  const auto feed = [&](std::int64_t piece) {
    auto request = std::make_shared<Request_Inven_Equip_LevelUp>(CM_INVEN_EQUIP_LEVELUP);
    request->itemDBIndex = id(piece);
    request->resourceItems = {id(eaten)};
    return request;
  };
  const auto enchant = [&](std::uint32_t scroll) {
    return About<Request_Inven_Equip_Enchant>(CM_INVEN_EQUIP_ENCHANT,
                                              CSPACKET_INVEN_EQUIP_ENCHANT_INFO{id(young), {scroll}});
  };
  const auto transcend = std::make_shared<Request_Inven_Item_Transcend>(CM_INVEN_ITEM_TRANSCEND);
  transcend->nType = 2;
  transcend->nItemDBIndex = id(grown);
  transcend->nUseProtectItem = 1;
  transcend->nMaterialItemDBIndex = id(other);
  const auto takeOver =
      std::make_shared<Request_Inven_Item_Transcend_Enchant>(CM_INVEN_ITEM_TRANSCEND_ENCHANT);
  takeOver->nItemDBIndex = id(grown);
  takeOver->nMaterialItemDBIndex = id(other);
  using Mount = Request_Inven_Equip_Jewel_Mount;
  using TakeOut = Request_Inven_Equip_Jewel_UnMount;
  // The two equal requests for jewel 1 are meant: the second asks for a jewel that the first has
  // already asked to remove. Whether a request succeeds is not checked here, only that both sides
  // agree afterwards. The upgrade has to stay last, because it turns `grown` into another sword
  // and takes `young`.
  const std::vector<std::shared_ptr<RequestPacket>> requests{
      About<Mount>(CM_INVEN_EQUIP_JEWEL_MOUNT, CSPACKET_INVEN_EQUIP_JEWEL_MOUNT_INFO{id(grown), 3, ruby}),
      About<Mount>(CM_INVEN_EQUIP_JEWEL_MOUNT, CSPACKET_INVEN_EQUIP_JEWEL_MOUNT_INFO{id(grown), 4, ruby}),
      About<TakeOut>(CM_INVEN_EQUIP_JEWEL_UNMOUNT, CSPACKET_INVEN_EQUIP_JEWEL_UNMOUNT_INFO{id(grown), 1}),
      About<TakeOut>(CM_INVEN_EQUIP_JEWEL_UNMOUNT, CSPACKET_INVEN_EQUIP_JEWEL_UNMOUNT_INFO{id(grown), 1}),
      About<TakeOut>(CM_INVEN_EQUIP_JEWEL_UNMOUNT_TOINVEN,
                     CSPACKET_INVEN_EQUIP_JEWEL_UNMOUNT_INFO{id(grown), 2}),
      About<Request_Inven_Equip_Jewel_Unlock>(CM_INVEN_EQUIP_JEWEL_UNLOCK,
                                              CSPACKET_INVEN_EQUIP_JEWEL_UNLOCK_INFO{id(grown)}),
      About<Request_Inven_Equip_Option_Unlock>(CM_INVEN_EQUIP_OPTION_UNLOCK,
                                               CSPACKET_INVEN_EQUIP_OPTION_UNLOCK_INFO{id(grown)}),
      std::make_shared<Request_Inven_Equip_Option_Change>(CM_INVEN_EQUIP_OPTION_CHANGE, id(grown),
                                                          std::vector{0, 1}),
      enchant(enchantScroll),
      enchant(0), // uses one
      transcend,
      takeOver, // fails if `transcend` has used up the other item
      feed(grown), // this item can't rise
      feed(young),
      About<Request_Inven_Count_UpgradeItem_Combine>(CM_INVEN_COUNT_UPGRADEITEM_COMBINE,
                                                     CSPACKET_INVEN_COUNT_UPGRADEITEM_COMBINE_INFO{stone, 2}),
      About<Request_Inven_Count_UpgradeItem_AutoCombine>(
          CM_INVEN_COUNT_UPGRADEITEM_AUTOCOMBINE, CSPACKET_INVEN_COUNT_UPGRADEITEM_AUTOCOMBINE_INFO{ruby}),
      About<Request_Inven_Equip_Upgrade>(CM_INVEN_EQUIP_UPGRADE,
                                         CSPACKET_INVEN_EQUIP_UPGRADE_INFO{id(grown), 0, {id(young), 0}}),
  };
  for (const auto& request : requests) {
    // Names the request's message in a failure, since all of them share the checks below.
    SCOPED_TRACE(request->header.m_message);
    SendRequest(*request);
    Wait(0.3);
    // Pieces that are already used up are compared as well, so one that stays on the client after
    // the server has dropped it is noticed.
    for (const std::int64_t piece : {grown, young, eaten, other}) ExpectSameAsServer(piece);
    // There are 17 requests, so this is the one at index 8: nine run with the window closed and
    // the other eight with it open.
    if (request == requests[requests.size() / 2]) UI_CharManagement::Open();
  }
  // The upgrade at the end has made the rare sword a heroic one.
  EXPECT_EQ(Mine(grown)->GetTableID(), heroicSword);
  // `other` is not checked here, because it depends on the outcome of `transcend` whether it is
  // used up.
  EXPECT_FALSE(Mine(young) || Mine(eaten));
}
