/*
 * Lets a test improve an item in the client's window and then compare the outcome with the
 * server's. AddPiece puts the same piece into both bags, Open shows a tab with it selected, and
 * Pick touches another item in a list. After the upgrade, ExpectSameAsServer compares purse,
 * counted items and the piece itself. The helpers named after the server read its live data, not
 * what the client was told.
 */
#pragma once
#include "gear/bag/ui_char_management.h"
#include "gear/bag/ui_inven_scroll.h"
#include "gear/items/ui_item_object_slot.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"

// The tabs of the character window that improve equipment, against the practice server.
class UpgradeGame : public TownGame {
 public:
  static constexpr std::int32_t plainSword = 11011001;

  static UI_CharManagement& Window() { return *UI_CharManagement::instance; }
  practice::Hero& ServersHero() { return Client().player->Leader(); }
  practice::Bag& ServersBag() { return ServersHero().bag; }
  // Throws std::out_of_range if the server no longer has the piece, so check `pieces.contains`
  // first where an upgrade may use it up.
  const CSPACKET_EQUIPITEMINFO& Servers(std::int64_t id) {
    return ServersBag().pieces.at(static_cast<std::uint64_t>(id));
  }
  static SharedItem Mine(std::int64_t id) { return GameItem::instance->GetInventoryItem(id); }

  // Adds an equipment item that server and client know.
  std::int64_t AddPiece(const std::function<void(CSPACKET_EQUIPITEMINFO&)>& change = {},
                        std::int32_t tableId = plainSword) {
    // A reference to the piece in the server's bag: `change` edits it there, and must do so before
    // the client gets its data, or the two sides would differ from the start.
    CSPACKET_EQUIPITEMINFO& piece = ServersBag().AddPiece(tableId);
    if (change) change(piece);
    GameItem::instance->AddInventoryItemData(std::vector{piece});
    return static_cast<std::int64_t>(piece.uniqueID);
  }
  static void Open(std::int64_t id, CHAR_MANAGEMENT_TAB tab) {
    UI_CharManagement::Open();
    Frame(3, 0.2); // until the window's panels have slid in
    Window().SelectedItem = Mine(id);
    Window().ShowTap(tab, true);
    Frame(3);
  }
  // Touches an item in the panel's list.
  static bool Pick(const Component& panel,
                   const std::function<bool(const CommonClass::ItemInfo&)>& isWanted) {
    // Takes the first slot that can be touched, holds an item and is wanted. The order of the
    // checks matters: `isWanted` is never called for an empty slot.
    for (const auto& slot : panel.Object().GetAllBelow<UI_ItemObjectSlot>()) {
      if (slot->isDontTouch || !slot->itemInfo || !isWanted(*slot->itemInfo)) continue;
      slot->OnClick();
      Frame(2);
      return true;
    }
    // Nothing was touched, so the test can tell a missing item from a successful pick.
    return false;
  }

  // Checks that currencies, the item and counted items are the same as on the server.
  void ExpectSameAsServer(std::int64_t id) {
    for (const WealthType currency : {WealthType::Gold, WealthType::Crystal, WealthType::Cash})
      EXPECT_EQ(UserInfo::instance().GetGoods(currency), ServersHero().purse.Amount(currency));
    for (const ItemCategory category : {ItemCategory::GEM, ItemCategory::STONE}) {
      for (const SharedItem& stack : GameItem::instance->GetFindItem_Category(category))
        EXPECT_EQ(stack->GetAmount(), ServersBag().Count(static_cast<std::uint32_t>(stack->GetTableID())))
            << stack->GetTableID();
    }
    // An upgrade may use up the item. Then it has to be gone on both sides; if only one side has
    // it, the check stops here, before the next line dereferences a null item.
    const bool isKept = ServersBag().pieces.contains(static_cast<std::uint64_t>(id));
    ASSERT_EQ(Mine(id) != nullptr, isKept);
    // The server's record is first made into an item, so that both sides pass through the same
    // AsText. A failure then prints two readable lines.
    if (isKept) EXPECT_EQ(AsText(*Mine(id)), AsText(*MakeItem(Servers(id))));
  }

 private:
  static std::string AsText(const CommonClass::ItemInfo& item) {
    const BaseEquipItem& piece = *item.equip_item;
    std::string text = fmt::format("{} level {} exp {} +{} sockets {} element {}: {}", piece.ItemID,
                                   item.GetLevel(), item.GetExp(), piece.enchant_level, piece.QualityGrade,
                                   piece.Attribute.ID, piece.Attribute.Value);
    // The set sorts the parts, so the order of gems and options doesn't count: gems with Extra 2
    // and 1 and the IDs 7 and 5 give " gem 1: 5 gem 2: 7" either way round.
    std::set<std::string> rest;
    for (const VInfoInt& gem : piece.Jewels) rest.insert(fmt::format(" gem {}: {}", gem.Extra, gem.ID));
    for (const RStatV& option : piece.RandomAbility)
      rest.insert(fmt::format(" option {}: {} {}", option.Extra, option.ID, option.Value));
    for (const std::string& part : rest) text += part;
    return text;
  }
};
