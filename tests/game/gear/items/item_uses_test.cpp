/*
 * Walks through the item tables and checks that each popup tells the player how an item is used.
 * One test puts items in the bag, presses the use button where there is one, and expects the page,
 * question or spending that WayOf predicts. The other opens the popup for items without a button
 * and expects the description to contain the caption that WindowOf names. Show keeps the server's
 * bag and the client in step, and must succeed before a button is pressed.
 */
#include <gmock/gmock.h>

#include "core/settings/game_option.h"
#include "gear/bag/ui_char_management.h"
#include "gear/items/ui_popup_etc_item_info.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "practice/world/debug_commands.h"
#include "practice/world/hero/hero_load.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/skill_tables.h"
#include "tables/rows/stage_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"

namespace {

using enum ItemKind;

constexpr std::string_view buttons = "Group_EtcItemInfo/Frame/BottomGroup_Btn";

// Follows each item that isn't equipment from the bag to its use.
class ItemUses : public TownGame {
 public:
  practice::Bag& Bag() { return Client().player->Leader().bag; }

  // Leaves one of the item in the bag, and opens its popup there.
  void Show(std::int32_t id) {
    const auto item = static_cast<std::uint32_t>(id);
    // The difference brings any count to exactly one: a bag with 5 gets -4, an empty one gets +1,
    // and one that already holds a single item gets 0.
    const int change = 1 - Bag().Count(item);
    Bag().AddToStack(item, change);
    // The bag was changed directly on the server, so the client has to be told. Otherwise the wait
    // below would see the old amount.
    practice::SendItemCount(server.world, Client(), item, change);
    ASSERT_TRUE(InTime([id] { return GameItem::instance->GetItemAmount_UniqueID(id) == 1; }));
    Open(Page::Bag);
    // The page can count as open before its popup exists, so both are awaited before the popup is
    // used. An ASSERT here only leaves Show, which is why the caller wraps it.
    ASSERT_TRUE(InTime([] { return IsOpen(Page::Bag) && UI_CharManagement::instance->etcItemPopup; }));
    // Calling front() needs a list that isn't empty, which the wait for an amount of 1 has
    // ensured.
    UI_CharManagement::instance->OpenEtcItemPopup(GameItem::instance->GetFindItemsFromTableID(id).front());
    Frame(2);
  }
  bool IsUsedUp(std::int32_t id) { return Bag().Count(static_cast<std::uint32_t>(id)) == 0; }
};

// What is expected of a use button. The defaults describe an item that is used up on the spot, and
// WayOf overrides only what differs.
struct Way {
  std::string_view caption = "IDS_Inventory_Use";
  std::optional<Page> page{}; // page that the button opens
  bool asksToGo = false; // the button leads to a place of the map
};

Way WayOf(const TableDataMaterialItem& item) {
  // This ticket is recognised by its id before the switch, because its kind alone wouldn't lead to
  // the world map.
  if (item.reference_id == teleportTicket) return {.page = Page::WorldMap};
  switch (ItemKind{item.type}) {
    case MATERIAL:
    case TICKET_RAIDSLATE:
      return {"IDS_Button_MakeItemMove", Page::Smithy};
    case JOURNAL:
      return {"IDS_Button_JournalMove", Page::MonsterBook};
    case TICKET_WEALTH:
    case TICKET_SELECT_ITEM:
    case TICKET_SELECT_ITEM_A:
      return {.page = Page::Shop};
    case STELE_RAIDSLATE:
    case ITEM_RESTORE_TICKET:
      return {.caption = "IDS_Party_Teleport_Btn", .asksToGo = true};
    default:
      return {};
  }
}

// Returns the key of the caption that leads to the item's use, for items without a button of their own.
std::string_view WindowOf(const CommonClass::ItemInfo& item) {
  const std::int32_t id = item.GetTableID();
  // The variety is asked before the kind. Practice or sale equipment would otherwise reach the
  // default case and be expected to mention enchanting.
  if (item.item_variety == ItemVariety::LEVLE) return "IDS_Item_LevelUp";
  if (item.item_variety == ItemVariety::SELL) return "IDS_Bag_SellAndDisassemble";
  constexpr std::int32_t heroName = 58001003, guildName = 58001004, exchange = 58001005;
  switch (item.item_kind) {
    case STONE:
    case UPGRADE_SUB_STONE:
      return "IDS_Item_Combine";
    case GEM:
      return "IDS_Item_ManageGem";
    case SKILL_BOOK:
      return "IDS_Menu_SKILL";
    case WARUNIT_MERC:
    case WARUNIT_BOSS:
    case WARUNIT_TOWER:
      return "IDS_Menu_GUILDTOWER";
    case MAKEITEM_RUNE:
      return "IDS_Menu_MAKE";
    case SUMMON_ITEM:
    case SUMMON_LEVELUP:
      return "IDS_Menu_VEHICLE";
    case TRANSCENDENCE_RATE_SCROLL:
    case TRANSCENDENCE_PROTECT_SCROLL:
    case TRANSCENDENCE_ENCHANT_SCROLL:
      return "IDS_Transcendence_Choice";
    // Items of this kind share no window, so the id decides, and any id not listed is expected to
    // name the megaphone.
    case MATERIAL:
      return id == heroName    ? "IDS_Menu_OPTION"
             : id == guildName ? "IDS_Menu_MYGUILD"
             : id == exchange  ? "IDS_Mail_0"
                               : "IDS_NormalMegaphone_ChatName";
    default:
      return "IDS_Item_Enchant";
  }
}

std::string InSmallLetters(std::string text) {
  // The parameter is unsigned because std::tolower is undefined for negative values, which the
  // bytes of Korean text can be where char is signed.
  std::ranges::transform(text, text.begin(), [](unsigned char letter) { return std::tolower(letter); });
  return text;
}

} // namespace

TEST_F(ItemUses, EachButtonUsesItsItemOrLeadsWhereItIsUsed) {
  practice::RunDebugCommand(server.world, "guild-leader");
  constexpr std::uint16_t room = 10;
  // The subtraction happens first and its result is assigned to the client, so both sides agree on
  // the smaller bag: a size of 100 would become 90 in both.
  UserInfo::instance().GetCurrentCharacterStatus().MaxInvenSize = Bag().size -= room;
  for (const auto* item : TableManager::instance->tableMaterialItem.GetDatas()) {
    // Names the current item in any failure, since one loop covers the whole table.
    SCOPED_TRACE(item->name_eng);
    const ItemKind kind{item->type};
    // Entry tickets aren't opened here. Instead, exactly one dungeon must ask for the ticket, so
    // none is useless or claimed twice.
    if (kind == TICKET_ENTER) {
      const auto& contents = TableManager::instance->tableDataSingleDungeon.GetDatas();
      EXPECT_EQ(std::ranges::count(contents, item->reference_id, &TableDataSingleDungeon::ticket_id), 1);
      continue;
    }
    ASSERT_NO_FATAL_FAILURE(Show(item->reference_id));
    // Items without a use button are left to the next test, which checks their descriptions.
    if (!IsShown(fmt::format("{}/Btn_Use", buttons))) continue;
    const Way way = WayOf(*item);
    EXPECT_EQ(TextAt(fmt::format("{}/Btn_Use/Label", buttons)), Text(way.caption));
    // A message left from the previous item must be gone first, or the check for a message at the
    // end could pass because of it.
    ASSERT_TRUE(InTime([] { return !IsShown("UI_Tooltip"); }));
    Tap(fmt::format("{}/Btn_Use", buttons));
    Frame(2);
    // The cases exclude each other: a page opens, a question about going there appears, or the
    // enchant window is shown. Only the last branch expects the item to be spent.
    if (way.page) {
      EXPECT_TRUE(InTime([&way] { return IsOpen(*way.page); }));
    } else if (way.asksToGo) {
      EXPECT_TRUE(InTime([] { return IsPopupOpen(); }));
    } else if (kind == ENCHANT_SCROLL) {
      EXPECT_TRUE(InTime([] { return IsShown("Group_Enchant/Btn_Enchant"); }));
    } else {
      constexpr std::string_view yes = "UI_TitlePopup_OneButton/Frame/SpriteFrame/ButtonOK";
      // Some uses ask first and others act at once, so the button is tapped only if it is there.
      if (IsShown(yes)) Tap(yes);
      EXPECT_TRUE(InTime([&] { return IsUsedUp(item->reference_id); }));
      EXPECT_TRUE(InTime([] { return IsShown("UI_Tooltip") || IsShown("UI_DirectGetItem"); })) << "says so";
    }
    // The next round opens the bag page again, so whatever this item opened is closed first.
    CloseForNextScene();
    Frame(2);
  }
}

TEST_F(ItemUses, AnItemWithoutAButtonNamesTheWindowThatTakesIt) {
  const auto& tables = *TableManager::instance;
  // This is a copy, because the ids of the other tables are appended to it.
  std::vector<std::int32_t> items = tables.tableMaterialItem.GetIDList();
  for (const auto* more :
       {&tables.tableDataUpgradeItem.GetIDList(), &tables.tableDataSkillSecretBook.GetIDList()})
    items.insert(items.end(), more->begin(), more->end());
  // Equipment for practice or for sale has the same popup.
  for (const auto* piece : tables.tableBaseItemInfo.GetDatas()) {
    // These pieces are added by reference_id, as MakeItem takes an id and not a row.
    const ItemVariety variety{piece->item_variety};
    if (variety == ItemVariety::LEVLE || variety == ItemVariety::SELL) items.push_back(piece->reference_id);
  }
  const auto popup = LoadTemplate("Prefabs/OutGame/CharacterManagement/Panel_EtcItemPopup")
                         ->CopyUnder(Interface(""))
                         ->Get<UI_PopupEtcItemInfo>();
  constexpr std::int32_t horn = 52004001, brownHorse = 1001;
  const auto horseLevel = std::to_string(tables.tableDataVehicleInfo.GetData(brownHorse)->unlockLevel);
  for (const auto language : {e_Game_language::ENGLISH, e_Game_language::KOREA}) {
    // The language changes before any text is read, so that description and caption come from the
    // same language.
    GameOption::ChangeLanguage(language);
    EXPECT_THAT(GameItem::GetItemDesc(horn), testing::HasSubstr(horseLevel)) << "a quest brings it earlier";
    for (const std::int32_t id : items) {
      const SharedItem item = MakeItem(id);
      popup->OpenPopup(item);
      if (IsShown("Btn_Use") || IsShown("Btn_Equip") || IsShown("Btn_UnEquip")) continue;
      const std::string window = Text(WindowOf(*item));
      // Both texts are put in small letters, so a caption may start with a capital where the
      // description doesn't. On failure the message gives the item's name, its description and the
      // caption that was missing.
      EXPECT_NE(InSmallLetters(TextAt("LB_ItemDesc")).find(InSmallLetters(window)), std::string::npos)
          << TextAt("LB_ItemName") << ": " << TextAt("LB_ItemDesc") << " (" << window << ")";
    }
  }
}
