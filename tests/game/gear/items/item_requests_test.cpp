/*
 * Drives the two item popups through their own click handlers and checks what the practice server
 * makes of each request. SetUp places both popups under one interface root and fills in the window
 * state they are opened with. The tests then open a popup on an item, press a button and wait with
 * InTime until the server's bag or the client's state has changed. The steps within a test build
 * on each other, because a piece must be worn before it can be taken off and unlocked before it is
 * taken apart.
 */
#include "engine/scene/assets.h"
#include "engine/scene/scene.h"
#include "gear/bag/ui_char_management.h"
#include "gear/items/ui_popup_etc_item_info.h"
#include "gear/items/ui_popup_item_info.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "tables/rows/item_tables.h"

namespace {

using enum eITEM_POPUP_TYPE;

// The popups against the practice server.
class ItemRequests : public TownGame {
 public:
  void SetUp() override {
    // A fatal failure inside the base SetUp only leaves that function. The macro makes this one
    // return too, before it uses an interface that may not be there.
    ASSERT_NO_FATAL_FAILURE(TownGame::SetUp());
    const auto both = LoadTemplate("Prefabs/OutGame/CharacterManagement/Panel_ItemPopupCN")->CopyUnder(ui);
    piece = both->Find("Popup_ItemInfo_Select")->Get<UI_PopupItemInfo>();
    other = LoadTemplate("Prefabs/OutGame/CharacterManagement/Panel_EtcItemPopup")
                ->CopyUnder(ui)
                ->Get<UI_PopupEtcItemInfo>();
    UI_CharManagement::instance->select_quick_equip = UserInfo::instance().GetQuickEquipSlotIndex();
    // Spare compares equip_job with this id, so it must be set before a test asks for a piece.
    UI_CharManagement::instance->curCharId = UserInfo::instance().GetCurrentCharacterStatus().ID;
  }

  // Returns an item that isn't worn or locked, and that his class can wear.
  static SharedItem Spare(ItemKind part) {
    for (const SharedItem& item : GameItem::instance->GetFindItems_Kind(part, true)) {
      const auto* row = EquipmentRow(item->GetTableID());
      // A slot number of -1 means that the piece isn't worn. The row must also name a
      // disassemble_item, because the test ends by taking the piece apart.
      if (GameItem::instance->GetEquipItem_SlotNum(item->GetUniqueID()) == -1 && !item->GetLock() &&
          item->item_variety == ItemVariety::NORMAL &&
          item->equip_job == UI_CharManagement::instance->curCharId && row->disassemble_item != 0 &&
          row->item_equiplevel <= UserInfo::instance().GetLevel())
        return item;
    }
    // Callers must check for null, since the bag may hold no piece that meets all the conditions.
    return nullptr;
  }
  // This is the server's bag, not the client's copy, so a check on it proves that the request
  // arrived.
  practice::Bag& Bag() { return Client().player->Leader().bag; }

  Ref<SceneObject> ui = Interface("");
  Ref<UI_PopupItemInfo> piece;
  Ref<UI_PopupEtcItemInfo> other;
};

} // namespace

TEST_F(ItemRequests, APieceIsWornTakenOffLockedAndTakenApart) {
  const SharedItem item = Spare(ItemKind::HEAD);
  ASSERT_TRUE(item);
  const auto id = static_cast<std::uint64_t>(item->GetUniqueID());
  piece->OpenPopupInfo(item, SELECT);
  piece->EquipItem();
  // Only a piece whose belong is still 0 brings up a question before it is worn. For others there
  // is nothing to confirm.
  if (item->equip_item->belong == 0) Confirm();
  EXPECT_TRUE(InTime([&] { return Bag().WornOn(ItemKind::HEAD).uniqueID == id; }));
  piece->TakeOffItem();
  // A uniqueID of 0 stands for an empty place.
  EXPECT_TRUE(InTime([&] { return Bag().WornOn(ItemKind::HEAD).uniqueID == 0; }));
  piece->OnClick_LockItem();
  EXPECT_TRUE(InTime([&] { return Bag().pieces[id].itemLock != 0; }));
  item->SetLock(true); // as the window does
  piece->OnClick_LockItem();
  EXPECT_TRUE(InTime([&] { return Bag().pieces[id].itemLock == 0; }));
  item->SetLock(false);
  piece->OnClick_DisassembleItem();
  Confirm();
  // Here the client's inventory is asked, so the server's answer must have come back as well. The
  // shared pointer keeps the item alive, and its id readable, after it has left the inventory.
  EXPECT_TRUE(InTime([&] { return !GameItem::instance->GetInventoryItem(item->GetUniqueID()); }));
}

TEST_F(ItemRequests, ItemsAreUsedByTheirKind) {
  // Uses one item and tells whether exactly one was spent: from 3 the count must become 2, and a
  // request sent twice would miss that. The answer is optional, and an empty function is skipped.
  const auto uses = [&](std::int32_t id, const std::function<void()>& answer = {}) {
    const int before = Bag().Count(static_cast<std::uint32_t>(id));
    other->OpenPopup(MakeItem(id));
    other->OnClick_UseItem();
    if (answer) answer();
    return InTime([&] { return Bag().Count(static_cast<std::uint32_t>(id)) == before - 1; });
  };
  const auto accept = [] { TapWhenShown("UI_TitlePopup_OneButton/Frame/SpriteFrame/ButtonOK"); };
  constexpr std::int32_t box = 55300001, commendation = 58001008, storageTicket = 58001006,
                         skillManual = 58001009;
  EXPECT_TRUE(uses(box));
  EXPECT_TRUE(uses(commendation));
  EXPECT_TRUE(uses(storageTicket, accept));
  // Cleared just before the manual is used, so that the count of 1 below can only come from the
  // book it gives.
  GameItem::instance->ClearNewItemCount_All();
  EXPECT_TRUE(uses(skillManual, accept));
  EXPECT_TRUE(InTime([] { return IsShown("DirectItemSlot/Btn_Confirm"); })) << "the book is shown";
  EXPECT_EQ(GameItem::instance->GetNewItemCount_Category(ItemCategory::ETC), 1);
  constexpr std::uint32_t talisman = 54002002;
  other->OpenPopup(MakeItem(std::int32_t{talisman}));
  // The talisman is taken out first. Otherwise the later check for it in quickSlots[2] could pass
  // without OnClick_Equip having done anything.
  other->OnClick_UnEquip();
  EXPECT_TRUE(InTime([&] { return Bag().quickSlots[2] == 0; }));
  other->OnClick_Equip();
  EXPECT_TRUE(InTime([&] { return Bag().quickSlots[2] == talisman; }));
}

TEST_F(ItemRequests, ATicketLeadsToWhatItPaysFor) {
  constexpr std::int32_t towerTicket = 56003001;
  other->OpenPopup(MakeItem(towerTicket));
  other->OnClick_UseItem();
  EXPECT_TRUE(InTime([] { return ActiveScene() == "TowerOfOrdeal"; }));
}
