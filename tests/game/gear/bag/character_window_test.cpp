/*
 * Plays the character window in a town with the practice server: lists, popups, gear sets, the
 * turning figure and the ways out of it. SetUp opens the window, and tests that close it call Open
 * again. Two things are watched throughout: going back must undo the right layer, and an answer
 * that comes late must neither disturb what the player does by then nor reopen anything. What a
 * test changes on the server shows up only after a wait.
 */
#include "core/effects/effect_manager.h"
#include "engine/drawing/camera.h"
#include "engine/host/input.h"
#include "engine/widgets/touch_area.h"
#include "gear/bag/ui_char_equip.h"
#include "gear/bag/ui_char_management.h"
#include "gear/bag/ui_equip_item_slot.h"
#include "gear/bag/ui_inventory.h"
#include "gear/hero/ui_panel_status_info.h"
#include "gear/items/ui_popup_etc_item_info.h"
#include "gear/items/ui_popup_item_info.h"
#include "gear/upgrade/ui_panel_transcendence.h"
#include "kit/look.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "tables/rows/item_tables.h"
#include "ui/hub/open_windows.h"
#include "ui/widgets/ui_character_rotate.h"

namespace {

using enum CHAR_MANAGEMENT_TAB;

// The window against the practice server.
class CharacterWindow : public TownGame {
 public:
  void SetUp() override {
    ASSERT_NO_FATAL_FAILURE(TownGame::SetUp());
    Open();
  }
  static SupportManager& Hub() { return *SupportManager::instance; }
  static UI_CharManagement& Window() { return *UI_CharManagement::instance; }
  static void Open() {
    UI_CharManagement::Open();
    Frame(3, 0.2); // until the window's panels have slid in
  }
  // Returns an item that he could wear, but doesn't.
  static SharedItem Spare(ItemKind part) {
    for (const SharedItem& item : GameItem::instance->GetFindItems_Kind(part, true)) {
      const auto* row = EquipmentRow(item->GetTableID());
      // A slot number of -1 means that no gear set uses the piece. Together with the checks for
      // lock, variety, hero and level, this leaves what can be put on right away. The result is
      // null if nothing fits, so the bag has to hold a suitable piece for the part that a test
      // asks for.
      if (GameItem::instance->GetEquipItem_SlotNum(item->GetUniqueID()) == -1 && !item->GetLock() &&
          item->item_variety == ItemVariety::NORMAL && item->equip_job == Window().curCharId &&
          row->item_equiplevel <= UserInfo::instance().GetLevel())
        return item;
    }
    return nullptr;
  }
  static void Wear(const SharedItem& item) {
    // A piece with belong 0 isn't bound yet, and wearing it raises a question first. This is noted
    // before the request, and the question is confirmed only then. Wear returns before the server
    // has answered, so callers wait for IsWorn.
    const bool binds = item->equip_item->belong == 0;
    Window().OpenSelectPopup(item);
    Window().selectPopup->EquipItem();
    if (binds) Confirm();
  }
  static bool IsWorn(const SharedItem& item) {
    // The comparison is with the set that the window shows. A piece worn in another set doesn't
    // count.
    return GameItem::instance->GetEquipItem_SlotNum(item->GetUniqueID()) == Window().select_quick_equip;
  }
};

} // namespace

TEST_F(CharacterWindow, WhatIsNewLeadsTheListUntilItsNextUpdate) {
  const auto first = [] { return Window().invenPanel->scroll_item->GetItemListData(0); };
  // The last item of the list is taken, as it could reach the top only by being new.
  const SharedItem last = Window().invenPanel->scroll_item->GetItemListData(
      Window().invenPanel->scroll_item->GetItemListCount() - 1);
  // Leaving the weapons and returning makes the window build their list again, this time with the
  // item marked as new.
  Tap("Taps/Btn_Gem");
  GameItem::instance->AddNewItem(last);
  Tap("Taps/Btn_Weapon");
  EXPECT_EQ(first(), last);
  // The next update already drops the lead, so the item falls back to its usual place.
  Window().RefreshInventory();
  EXPECT_NE(first(), last);
}

TEST_F(CharacterWindow, AnEmptyQuickSlotsOrderLastsForOneList) {
  const auto first = [] { return Window().invenPanel->scroll_item->GetItemListData(0)->item_kind; };
  // SetUp has opened the window in its usual order. It has to be closed first, so that it can be
  // opened with an order of its own.
  Back();
  UI_CharManagement::Open(ItemCategory::CONSUM, ItemSortType::TYPE_TALISMAN);
  Frame(3, 0.2);
  EXPECT_EQ(first(), ItemKind::TALISMAN);
  // The requested order was for the first list only, and talismans no longer lead after the
  // update.
  Window().RefreshInventory();
  EXPECT_NE(first(), ItemKind::TALISMAN);
}

TEST_F(CharacterWindow, LeavesNothingBehindAndReopensWhereThePlayerLeft) {
  const auto glows = [] {
    return EffectManager::instance->GetActiveEffectList(EffectType::FX_ARMOR_ENCHANT).size();
  };
  ExpectGoodLooks("UI CharacterManagement_CN(Clone)");
  EXPECT_EQ(Hub().UI_STACK.size(), 1);
  // The glow of enchanted armour on the figure serves as a measure: fewer effects after closing
  // show that the figure's are gone, and the same number after reopening shows that none was
  // doubled or lost.
  const auto glowing = glows();
  Tap("Taps/Btn_Gem");
  Tap("Btn_Costume");
  EXPECT_EQ(Window().category_tab, ItemCategory::COSTUME_ARMS);
  ExpectGoodLooks("UI CharacterManagement_CN(Clone)");
  Back();
  EXPECT_FALSE(Window().IsInventory || Hub().IsPopup());
  EXPECT_TRUE(Camera::Main()); // the world's camera is on again
  EXPECT_LT(glows(), glowing);
  Window().GotoLobby(); // closing all windows calls this again
  Open();
  // The window remembers the gem tab and not the costume page, which was only visited from there.
  EXPECT_EQ(Window().category_tab, ItemCategory::GEM);
  EXPECT_EQ(Hub().UI_STACK.size(), 1);
  EXPECT_EQ(glows(), glowing);
}

TEST_F(CharacterWindow, AFingerTurnsTheHeroAndReachesNothingBehindHim) {
  SceneObject& figure = FindAllInScene<UI_CharacterRotate>().front()->Object();
  const Quat before = figure.Rotation();
  // The figure stands at 29 percent of the width and half the height. On a screen of 1280 by 720,
  // that is about (371, 360).
  const Vec2 him = Vec2(0.29f, 0.5f) * Vec2(ScreenSize());
  PostInput(TouchEvent{0, TouchPhase::Began, him});
  Frame(15);
  // The touch must be claimed by a widget, or the drag would also reach the world behind the
  // window.
  EXPECT_TRUE(Touches().front().over);
  PostInput(TouchEvent{0, TouchPhase::Moved, him + Vec2(100, 0)});
  Frame(2);
  PostInput(TouchEvent{0, TouchPhase::Ended, him + Vec2(100, 0)});
  Frame();
  // This is the angle between the old and the new rotation in radians, so the direction of the
  // turn doesn't matter. 0.1 is a little under 6 degrees.
  EXPECT_GT(glm::angle(glm::inverse(before) * figure.Rotation()), 0.1f);
}

TEST_F(CharacterWindow, OneBackPressEndsAComparisonAndTheNextOneClosesTheBag) {
  // The popup is opened twice because the second time must not add another step back. The worn
  // weapon's popup opens beside it for comparison, and one press has to close both.
  for (int i = 0; i < 2; ++i) Window().OpenSelectPopup(Spare(ItemKind::WEAPON));
  EXPECT_TRUE(Window().selectPopup->IsOpen() && Window().equipPopup->IsOpen());
  Back();
  EXPECT_FALSE(Window().selectPopup->IsOpen() || Window().equipPopup->IsOpen());
  EXPECT_TRUE(Window().IsInventory);

  // Touching an equipment item replaces the popup of a potion.
  Window().OpenEtcItemPopup(GameItem::instance->GetInventoryItem(54001001));
  Window().OpenSelectPopup(Spare(ItemKind::HEAD));
  EXPECT_FALSE(Window().etcItemPopup->IsOpen());
  EXPECT_TRUE(Window().selectPopup->IsOpen());
  Back();
  EXPECT_TRUE(Window().IsInventory);
  Back();
  EXPECT_FALSE(Window().IsInventory || Hub().IsPopup());

  // If the window was opened for another screen, every way back leads to that screen.
  UserInfo::instance().beforeSceneName = "SealedMemory";
  Open();
  Window().OpenSelectPopup(Spare(ItemKind::HEAD));
  // Unlike above, this single press doesn't stop at the popup but closes the whole window.
  Back();
  EXPECT_FALSE(Window().IsInventory || Hub().IsPopup());
}

// A lost connection closes all windows. If the bag had no entry, it would lie over the sign-in.
TEST_F(CharacterWindow, AnEmergencyClosesTheBagWhateverLiesOnIt) {
  // One case has a further popup on top, the other a full page. Both have to go in a single call,
  // and the window is opened again for the next round.
  for (const auto tab : {CHAR_MANAGEMENT_TAB::INVEN_DETAIL_POPUP, CHAR_MANAGEMENT_TAB::EQUIPGEM}) {
    Window().OpenSelectPopup(Spare(ItemKind::WEAPON));
    Window().ShowTap(tab, true);
    Hub().ExceptionCloseUI();
    EXPECT_FALSE(Window().IsInventory || Hub().IsPopup());
    Open();
  }
}

TEST_F(CharacterWindow, WhatIsWornFollowsTheServerEvenAfterClosing) {
  const SharedItem helmet = Spare(ItemKind::HEAD);
  Wear(helmet);
  EXPECT_TRUE(InTime([&] { return IsWorn(helmet); }));
  EXPECT_EQ(Window().CurTap, INVEN);
  // Exactly one slot may show the helmet. None would mean that the panel missed the answer, two
  // that it kept an old entry.
  EXPECT_EQ(std::ranges::count(Window().equipPanel->Object().GetAllBelow<UI_EquipItemSlot>(), helmet,
                               &UI_EquipItemSlot::itemInfo),
            1);
  // What is worn leaves the list of things to put on.
  const SharedItems listed = Window().SortListData(ItemCategory::PROTECTOR);
  EXPECT_EQ(std::ranges::count(listed, helmet), 0);

  const SharedItem other = Spare(ItemKind::HEAD);
  Wear(other);
  Window().OpenSelectPopup(Spare(ItemKind::WEAPON)); // the player has chosen another item meanwhile
  EXPECT_TRUE(InTime([&] { return IsWorn(other); }));
  // The answer belongs to the helmet, so it must not close the popup of the weapon chosen since
  // then.
  EXPECT_TRUE(Window().selectPopup->IsOpen());
  Wear(helmet);
  // Everything is closed while the request is still on its way. The answer must still update the
  // gear, and the frames that follow give a window time to reappear if it wrongly would.
  CloseUIAll();
  EXPECT_TRUE(InTime([&] { return IsWorn(helmet); }));
  Frame(5);
  EXPECT_FALSE(Window().IsInventory || Hub().IsPopup());
}

TEST_F(CharacterWindow, TheBestPiecesAreWornAndASetKeepsItsOwn) {
  // At this level, the hero can wear the best items in his bag.
  Client().player->Leader().totalExp = practice::ExpOfLevel(60);
  // The level has to rise on both sides. The server derives it from the experience set above,
  // while the client uses its own value to decide what can be worn.
  UserInfo::instance().SetLevel(60);
  const std::int32_t set = Window().select_quick_equip;
  const auto horseTag = [set] { return GameItem::instance->GetQuickEquipItemData(set, ItemKind::MAPAE); };
  Window().OpenEquipPopup(horseTag(), eITEM_POPUP_TYPE::EQUIP);
  // Taking the horse tag off leaves an empty slot, so the automatic choice has something to do
  // whatever else is worn.
  Window().equipPopup->TakeOffItem();
  ASSERT_TRUE(InTime([&] { return !horseTag(); }));
  Tap("Btn_AutoEquip");
  Confirm();
  EXPECT_TRUE(InTime([&] { return horseTag() != nullptr; }));
  // Null means that the bag holds no weapon better than the worn one.
  EXPECT_TRUE(InTime([&] { return !Window().Find_HighRankItem(set, ItemKind::WEAPON); }));
  const SharedItem weapon = GameItem::instance->GetQuickEquipItemData(set, ItemKind::WEAPON);
  Window().OpenEquipPopup(weapon, eITEM_POPUP_TYPE::EQUIP);
  // The count is taken before the change of sets, since the other set brings other stats and they
  // must be asked for again.
  const int statsAsked = server.world.TimesReceived(WorldMap_CM_Protocol::CM_HERO_STATWINDOW_ALLINFOS);
  Tap("SetTaps/Tap_2");
  TapWhenShown("UI_TitlePopup_OneButton/Frame/SpriteFrame/ButtonOK");
  EXPECT_TRUE(InTime([] { return Window().select_quick_equip == 2; }));
  EXPECT_GT(server.world.TimesReceived(WorldMap_CM_Protocol::CM_HERO_STATWINDOW_ALLINFOS), statsAsked);
  EXPECT_FALSE(Window().equipPopup->IsOpen()); // otherwise it would take off an item of the other set
  EXPECT_NE(UserInfo::instance().GetEquipItem_PartsType(3)->ID, weapon->GetUniqueID());
}

TEST_F(CharacterWindow, StatsOpenOverAPopupUnlessThePlayerHasMovedOn) {
  Window().OpenEquipPopup(
      GameItem::instance->GetQuickEquipItemData(Window().select_quick_equip, ItemKind::WEAPON),
      eITEM_POPUP_TYPE::EQUIP);
  Window().OnClick_StatusInfo();
  EXPECT_TRUE(InTime([] { return Window().CurTap == STATUS_INFO; }));
  Back();
  EXPECT_EQ(Window().CurTap, INVEN);
  // The stats open only when the server has answered. This time the player opens a popup before
  // that, and the late answer must not cover it.
  Window().OnClick_StatusInfo();
  Window().OpenSelectPopup(Spare(ItemKind::HEAD));
  // There is no event to wait for when something should not happen, so a fixed time has to be long
  // enough for the answer.
  Wait(2);
  EXPECT_TRUE(Window().selectPopup->IsOpen());

  Window().ShowTap(TRANSCENDENCE, true);
  EXPECT_TRUE(Window().selectPopup->IsOpen()); // the player chooses what to gain above this popup
}

TEST_F(CharacterWindow, SuppliesFillEmptySlotsAndAreUsedOnce) {
  // Item number 0 empties a quick slot. Filling is then checked on the server's own record, where
  // an empty slot has 0 as its second value.
  for (std::uint16_t slot = 0; slot < 4; ++slot) UI_CharManagement::SendQuckSlotChange(slot, 0);
  const auto& slots = Client().player->Leader().bag.quickSlots;
  const auto filled = [&] {
    return std::ranges::count_if(slots, [](const auto& slot) { return slot.second != 0; });
  };
  ASSERT_TRUE(InTime([&] { return filled() == 0; }));
  Wait(1);
  const int tonics = GameItem::instance->GetItemAmount_UniqueID(54003001);
  Tap("Taps/Btn_Consum");
  Tap("Group_Btn_Etc/Btn_AutoUse");
  EXPECT_TRUE(InTime([&] { return filled() == 4; }));
  // One tap fills the four slots and uses a single tonic, so the amount drops by exactly one.
  EXPECT_TRUE(InTime([&] { return GameItem::instance->GetItemAmount_UniqueID(54003001) == tonics - 1; }));
}
