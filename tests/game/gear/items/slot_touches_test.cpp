/*
 * Touches item slots in the tabs of the character window and checks which touches select an item,
 * drop it or get announced as an event. The fixture gives the window two panels and a selected
 * sword, and the tests make their slots through Touch. Selections gather in the window's
 * listMultiSelectedItems, which Taken empties before it counts; storage and market touches are
 * read from an event recorder instead. Changes to the window and its selected item last until the
 * test ends, so the order of checks matters.
 */
#include "core/events/common_event.h"
#include "engine/scene/assets.h"
#include "gear/bag/ui_char_management.h"
#include "gear/items/ui_item_object_slot.h"
#include "gear/upgrade/ui_panel_reinforce.h"
#include "gear/upgrade/ui_panel_transcendence.h"
#include "kit/event_recorder.h"
#include "kit/window_game.h"
#include "player/account/user_info.h"
#include "player/items/item_info.h"
#include "ui/hub/page.h"

namespace {

using enum CHAR_MANAGEMENT_TAB;

class SlotTouchesTest : public WindowGame {
 public:
  static constexpr std::int32_t sword = 11011001, helmet = 12011001, ruby = 42001001, potion = 54001001;

  SlotTouchesTest() {
    UserInfo::instance(); // creates the bag
    window.IsInventory = true;
    window.reinforcePanel = Panel<UI_PanelReinforce>("Panel_Reinforce_CN");
    window.panel_transcendence = Panel<UI_PanelTranscendence>("Panel_Transcendence");
    window.SelectedItem = Item(sword);
    window.reinforcePanel->OpenPopup(window.SelectedItem);
  }
  template <class T>
  Ref<T> Panel(std::string_view name) {
    const auto pattern = LoadTemplate(fmt::format("Prefabs/OutGame/CharacterManagement/{}", name));
    return pattern->CopyUnder(ui)->template Get<T>();
  }

  SharedItem Item(std::int32_t id) {
    const SharedItem item = MakeItem(id);
    // Each piece of equipment gets a new ID, from 1001 on, so 32 swords count as 32 different
    // items and not as one item touched again.
    if (item->equip_item) item->equip_item->ID = ++lastId;
    return item;
  }
  // Creates a slot that shows the item in that tab, and touches it.
  Ref<UI_ItemObjectSlot> Touch(const SharedItem& item, CHAR_MANAGEMENT_TAB tab) {
    const auto slot = UI_ItemObjectSlot::MakeUnder(*ui, ItemSlotSize::Small);
    slot->SetSlotData(item, ItemSlotSize::Small);
    slot->SettingSlot(tab);
    slot->OnClick();
    return slot;
  }
  // Touches that many slots, and returns how many items the tab accepts.
  std::size_t Taken(std::int32_t id, CHAR_MANAGEMENT_TAB tab, int count) {
    window.listMultiSelectedItems.clear();
    for (int i = 0; i < count; ++i) Touch(Item(id), tab);
    return window.listMultiSelectedItems.size();
  }

  // These members are initialized before the constructor's body runs, although they stand last, so
  // the body can already use window, ui and lastId.
  UI_CharManagement& window = *UI_CharManagement::instance;
  Ref<SceneObject> ui = Interface("");
  std::int64_t lastId = 1'000;
};

} // namespace

TEST_F(SlotTouchesTest, EachTabTakesItsOwnNumberOfItems) {
  EXPECT_EQ(Taken(sword, SELL_ITEM, 32), 30);
  EXPECT_EQ(Taken(sword, REINFORCE, 32), 30);
  EXPECT_EQ(Taken(sword, COMBINE, 4), 2);
  EXPECT_EQ(Taken(sword, TRANSCENDENCE, 3), 1);
  EXPECT_EQ(Taken(ruby, EQUIPGEM, 3), 1);
  // The selected item keeps this level for the rest of the test, so the full count for REINFORCE
  // has to be taken before this line.
  window.SelectedItem->SetLevel(99);
  EXPECT_EQ(Taken(helmet, REINFORCE, 1), 0);
  window.SelectedItem->equip_item->RandomAbility.resize(7);
  EXPECT_EQ(Taken(helmet, COMBINE, 1), 0);
  window.panel_transcendence->transcendenceType = Transcendence_Type::GEMSOCKET;
  EXPECT_EQ(Taken(helmet, TRANSCENDENCE, 1), 0); // the helmet has no socket
  EXPECT_EQ(Taken(ruby, INVEN, 2), 1);
}

TEST_F(SlotTouchesTest, ASecondTouchLetsGo) {
  const auto slot = Touch(Item(helmet), SELL_ITEM);
  EXPECT_TRUE(slot->isSelected);
  slot->OnClick();
  EXPECT_FALSE(slot->isSelected);
  EXPECT_TRUE(window.listMultiSelectedItems.empty());
  // Two touches that may not select: one while the slot is view-only, one while it holds no item.
  // View-only is switched off before the second, which would otherwise repeat the first case.
  slot->SetViewOnly(true);
  slot->OnClick();
  slot->SetSlotData(nullptr, ItemSlotSize::Small);
  slot->SetViewOnly(false);
  slot->OnClick();
  EXPECT_FALSE(slot->isSelected);
}

TEST_F(SlotTouchesTest, StorageAndMarketHearOfTheItem) {
  window.IsInventory = false;
  EventRecorder events;
  events.Listen(eEventMainKey::EMK_STORAGE, CommonEvent::StorageInventorySlotClick, "bag");
  events.Listen(eEventMainKey::EMK_STORAGE, CommonEvent::StorageStorageSlotClick, "storage");
  events.Listen(eEventMainKey::EMK_MARKET, CommonEvent::MarketInvenListItemClick, "market");
  const SharedItem item = Item(potion), bound = Item(potion);
  item->isUseWarehouse = false;
  bound->isUseWarehouse = true;
  SceneObject& page = NewObject("Page");
  OpenAs(Page::Storage, page);
  // Both potions are touched in the bag, yet the expected list holds a single "bag":
  // isUseWarehouse decides which of them is announced.
  Touch(bound, INVEN);
  const auto slot = Touch(item, INVEN);
  slot->SetStorage();
  slot->OnClick();
  // The storage page has to go before the market opens, so that the last touch on the same slot is
  // reported to the market.
  page.Destroy();
  OpenAs(Page::Market, NewObject("Page"));
  slot->OnClick();
  Frame(2);
  EXPECT_EQ(events.Taken(), (std::vector<std::string>{"bag", "storage", "market"}));
}
