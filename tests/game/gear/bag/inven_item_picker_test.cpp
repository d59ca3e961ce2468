/*
 * Picks swords as material in the item popup and checks what is remembered between two openings.
 * Clicks change only the marks in the open popup, and confirming with OnClick_Regist stores them
 * in a list that belongs to the class and outlives the popup. Closing without confirming leaves
 * that list as it was, and removing an item from the bag also takes it out of there.
 */
#include "engine/scene/assets.h"
#include "gear/bag/ui_popup_select_inven_item.h"
#include "gear/items/ui_item_object_slot.h"
#include "kit/inventory_game.h"
#include "kit/look.h"
#include "kit/window_game.h"
#include "ui/hub/page.h"

namespace {

using IdList = std::vector<std::int64_t>;

// Picks swords as material.
class InvenItemPicker : public WindowGame {
 public:
  static constexpr std::int32_t sword = 11011001;

  InvenItemPicker() {
    // The ids 1, 2 and 3 have the enchant levels 2, 3 and 5. The material below asks for level 3,
    // so only 2 and 3 are offered.
    UserInfo::instance().gameItem->InitEquipItemList({Piece(1, 2), Piece(2, 3), Piece(3, 5)});
    OpenAs(Page::Smithy, *ui);
    // Saved picks belong to the class and not to this popup, so those of an earlier test would
    // otherwise be marked here.
    UI_PopupSelectInvenItem::ClearSavedSelecedItems();
    Open();
  }
  static CSPACKET_EQUIPITEMINFO Piece(std::uint64_t id, std::uint8_t enchantLevel) {
    CSPACKET_EQUIPITEMINFO piece = InventoryGame::Piece(id, sword);
    piece.enchant_level = enchantLevel;
    return piece;
  }
  void Open() {
    const SharedItem material = MakeItem(sword);
    material->equip_item->enchant_level = 3;
    popup->OpenPopupOnNormalMakeItem(material);
    Frame(2);
  }
  std::vector<Ref<UI_ItemObjectSlot>> Slots() const {
    auto slots = popup->Object().GetAllBelow<UI_ItemObjectSlot>();
    // Slots without an item are only fillers of the grid and can't be picked.
    std::erase_if(slots, [](const auto& slot) { return !slot->itemInfo; });
    return slots;
  }
  static IdList Saved() { return InventoryGame::Ids(UI_PopupSelectInvenItem::GetSavedSelectedItems()); }

  // This has to be declared before the popup, which is copied under it while the members are
  // initialised.
  Ref<SceneObject> ui = Interface("");
  Ref<UI_PopupSelectInvenItem> popup = LoadTemplate("Prefabs/OutGame/OutGameEtc/Popup_SelectInvenItem")
                                           ->CopyUnder(ui)
                                           ->Get<UI_PopupSelectInvenItem>();
};

} // namespace

TEST_F(InvenItemPicker, PicksFollowTheMarksAndForgetWhatIsGone) {
  ASSERT_EQ(Slots().size(), 2); // the third one isn't enchanted enough
  ExpectGoodLooks("Popup_SelectInvenItem(Clone)");
  for (const auto& slot : Slots()) slot->OnClick();
  // The other slot size builds the grid anew. The marks have to come from the picks and not from
  // the old slots.
  popup->OnClick_ChangeSlotSize();
  Frame(2);
  for (const auto& slot : Slots()) EXPECT_TRUE(slot->isSelected);
  popup->OnClick_Regist();
  EXPECT_EQ(Saved(), (IdList{2, 3}));

  Open();
  Slots().front()->OnClick();
  popup->ClosePopup();
  EXPECT_EQ(Saved(), (IdList{2, 3})); // nothing was confirmed
  Open();
  // The saved picks 2 and 3 are marked again on opening, so this click takes 2 away instead of
  // adding it. Only 3 is left to confirm.
  Slots().front()->OnClick();
  popup->OnClick_Regist();
  EXPECT_EQ(Saved(), IdList{3});
  GameItem::instance->RemoveInventoryItemData(3);
  EXPECT_TRUE(Saved().empty());
}
