/*
 * Registers items from the bag in the journal and follows the effects on both sides, the client's
 * journal data and the practice server's hero. Most tests go through the window: an entry's button
 * opens a popup with fitting items, the picks are registered, and the server takes the items and
 * adds the entry's bonus. One test handles an answer with no window open, and the last one
 * compares the journal's table with the items it names.
 */
#include "core/settings/game_option.h"
#include "gear/books/journal_rewards.h"
#include "gear/books/journal_window.h"
#include "gear/books/ui_journal_item_book.h"
#include "gear/books/ui_journal_item_book_kw.h"
#include "gear/items/ui_item_object_slot.h"
#include "kit/look.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "player/items/game_item.h"
#include "player/records_of.h"
#include "practice/player/hero_stats.h"
#include "protocol/items/collections.h"
#include "tables/rows/collection_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/page.h"
#include "ui/menu/event_delegate.h"

using enum eEventDelegate;
using enum WorldMap_SM_Protocol;

namespace {

constexpr std::int32_t wanderer = 101, grinder = 121, whettingSword = 11001002, plainSword = 11011001;

// The item journal against the practice server.
class ItemJournal : public TownGame {
 public:
  static UI_JournalItemBookData& Data() { return ThisHero().Of<UI_JournalItemBookData>(); }
  static SceneObject& Window() { return JournalWindow::current->Object(); }
  static void Open(eEventDelegate menuEntry = JOURNAL_ITEM_BOOK) {
    JournalWindow::Open(menuEntry);
    Frame(3);
    ASSERT_TRUE(JournalWindow::current);
  }
  void AddPiece(std::int32_t id) {
    // The server's bag gets the piece first, and the client's item is made from what it returns.
    // Both sides then know it by the same id, which registering needs.
    GameItem::instance->AddInventoryItemData(MakeItem(Client().player->Leader().bag.AddPiece(id)), true);
    Frame(2);
  }
  // Picks that many in the popup that lists the items.
  static void Pick(int count) {
    const auto slots =
        Window().Find("Popup_SelectInvenItem(Clone)/ScrollView")->GetAllBelow<UI_ItemObjectSlot>();
    // An index beyond the list throws here, so a popup that offers too few items fails the test.
    for (int i = 0; i < count; ++i) slots.at(static_cast<std::size_t>(i))->OnClick();
    Frame(2);
  }
  static void Register(int entry, int count = 1) {
    Window().GetAllBelow<UI_JournalItemBookListItem>().at(static_cast<std::size_t>(entry))->OnClickRegist();
    Frame(3);
    Pick(count);
    // The notice appears only for some picks. It lies over the popup and has to be confirmed
    // before the register button can be reached.
    if (IsShown("UI_TitlePopup_OneButton")) Tap("UI_TitlePopup_OneButton/Frame/SpriteFrame/ButtonOK");
    Tap("Bottom/btn_Regist");
    Frame(3);
  }
  std::map<std::int32_t, float>& Won() { return Client().player->Leader().bookStats; }
};

} // namespace

TEST_F(ItemJournal, TakesPiecesForGoodAndRewardsAFullGroup) {
  // The health is noted before anything is registered, so that the bonus can be shown to reach the
  // hero's real stats.
  const float health = practice::HeroStats(Client().player->Leader()).MaxHp();
  EXPECT_TRUE(Data().IsShowMainCategoryRedDotJournalItemBook(JOURNAL_ITEM_BOOK));
  Open();
  ExpectGoodLooks("UI_JournalItemBook(Clone)");
  EXPECT_EQ(TextAt("GroupReward/Slider/txt_Value"), "0/3");
  for (int entry = 0; entry < 3; ++entry) Register(entry);
  EXPECT_TRUE(GameItem::instance->GetFindItemsFromTableID(plainSword).empty());
  EXPECT_EQ(TextAt("GroupReward/Slider/txt_Value"), "3/3");
  // A full group only makes the reward available. It is credited when the gift is tapped.
  EXPECT_TRUE(Data().GetGroupData(wanderer).IsGetReward());
  Tap("GroupReward/btn_Gift");
  Frame(3);
  EXPECT_EQ(TextAt("GroupReward/btn_Gift/Label"), "Received");
  // The group's reward gives 50 to stat 206. The 70 on the server is made of this and 20 from
  // registering.
  EXPECT_EQ(Data().TotalStats()[206], 50);
  EXPECT_EQ(Won()[206], 70); // together with the entry's own bonus
  EXPECT_GT(practice::HeroStats(Client().player->Leader()).MaxHp(), health);
  Back();
  EXPECT_FALSE(JournalWindow::current || IsOpen(Page::Journal));

  Open(INFINITY_DUNGEON_ITEM_BOOK);
  EXPECT_EQ(TextAt("Left/ScrollView/Table/UI_JournalItemBookCategoryListItem(Clone)/Main"), "The Deep");
}

TEST_F(ItemJournal, AnEntryTakesSeveralPiecesAtOnceButNoMoreThanItAsksFor) {
  // With these two the bag has three whetting swords, one more than the entry takes.
  AddPiece(whettingSword);
  AddPiece(whettingSword);
  Open();
  JournalWindow::current->EventCategoryClick(grinder);
  Frame(2);
  Window().GetAllBelow<UI_JournalItemBookListItem>().at(0)->OnClickRegist();
  Frame(3);
  ExpectGoodLooks("UI_JournalItemBook(Clone)");
  // The third pick is refused with a warning, so two stay marked. Two of the three swords are
  // used, one remains, and the gauge reads 2/2.
  Pick(3);
  Back(); // closes the warning about the third item
  Frame(2);
  if (IsShown("UI_TitlePopup_OneButton")) Back();
  Tap("Bottom/btn_Regist");
  Frame(3);
  EXPECT_EQ(GameItem::instance->GetFindItemsFromTableID(whettingSword).size(), 1u);
  EXPECT_EQ(TextAt("UI_JournalItemBookListItem(Clone)/Gauge/txt_Value"), "2/2");
  EXPECT_EQ(Won()[201], 2);
}

TEST_F(ItemJournal, MarksWhatTheBagCanAddWhateverHappensToTheWindow) {
  const TableDataJournalItemList& entry = *Data().GetGroupData(wanderer).entries.front().tableData;
  EXPECT_TRUE(Data().IsRegisterable(entry));
  const SharedItem sword = GameItem::instance->GetFindItemsFromTableID(plainSword).front();
  // A locked piece can't be handed over. As it is the only one of its kind, the mark has to go
  // until another sword arrives.
  sword->SetLock(true);
  Frame();
  EXPECT_FALSE(Data().IsRegisterable(entry));
  AddPiece(plainSword);
  EXPECT_TRUE(Data().IsRegisterable(entry));

  // Registered, but the window was closed before the answer.
  ReceiveItemBookRegister answer(SM_ITEMBOOK_REGISTER);
  // The answer names the entry with a count of 1 and, below, the piece that was used. It is
  // handled directly, as if the request had been sent before the window closed.
  answer.bookInfo = {static_cast<std::uint32_t>(entry.two_key), 1};
  answer.equipItemDBIdx = static_cast<std::uint64_t>(sword->GetUniqueID());
  Handle(answer);
  EXPECT_FALSE(Data().IsRegisterable(entry));
  // Only the named sword is removed. The other one stays, yet the entry is full and asks for
  // nothing more.
  EXPECT_EQ(GameItem::instance->GetFindItemsFromTableID(plainSword).size(), 1u);
}

TEST_F(ItemJournal, OfTheEditionKwShowsItemsTotalsAndTheWayToThem) {
  // The mode has to be set before opening, because it decides which of the two windows is loaded.
  GameOption::instance->servermode = e_Server_Mode::KW;
  Open();
  ExpectGoodLooks("UI_JournalItemBook_KW_New(Clone)");
  Window()
      .GetBelow<UI_JournalItemBookCategoryListItemKW>()
      ->Object()
      .GetBelow<UI_ItemObjectSlot>()
      ->OnClick();
  Frame(3);
  ExpectGoodLooks("UI_JournalItemBook_KW_New(Clone)", [] { JournalWindow::current->Refresh(); });
  EXPECT_EQ(TextAt("itemInfo/Frame/Gauge/txt_Value"), "0/1");
  Tap("itemInfo/Frame/btn_regist");
  Frame(3);
  Pick(1);
  // The notice is tapped without a check here, unlike in Register, so this step relies on the
  // picked piece bringing it up.
  Tap("UI_TitlePopup_OneButton/Frame/SpriteFrame/ButtonOK");
  Tap("Bottom/btn_Regist");
  Frame(3);
  EXPECT_EQ(TextAt("itemInfo/Frame/Gauge/txt_Value"), "1/1");
  EXPECT_EQ(Won()[206], 20);
  Tap("Tabs/btn_totalstats");
  Frame(3);
  EXPECT_TRUE(IsShown("panel_totalstats"));
}

TEST_F(ItemJournal, AsksOnlyForItemsThatCanBeHandedOver) {
  // Goes through the whole table with checks that don't stop the test, so one run names each
  // faulty row by its two_key. A row whose type or level differs from the real item would ask for
  // something that no bag can offer.
  for (const auto* entry : TableManager::instance->tableDataJournalItemList.GetAllList()) {
    const SharedItem item = ItemOf(*entry);
    EXPECT_EQ(GameItem::GetItemType_ProductType(entry->itemId), ProductType{entry->itemType})
        << entry->two_key;
    EXPECT_EQ(item->GetLevel(), entry->itemLevel) << entry->two_key;
    EXPECT_FALSE(GameItem::GetItemName(item->GetProductType(), entry->itemId).empty()) << entry->two_key;
  }
}
