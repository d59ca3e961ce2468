/*
 * Shows a crafting material with the places it comes from, and leads the player to the one he
 * picks. OpenSubItemPopup stores the material and fills a fixed set of source rows from its table
 * row. A click on a row goes back to the popup above it, which chooses the action by the source's
 * type. Shop, market and recipe actions depend on the stored material, so the popup must have been
 * opened for an item first.
 */
#include "features/crafting/material_popup.h"

#include "core/events/notices.h"
#include "core/global_util.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/crafting/recipe_rows.h"
#include "features/crafting/ui_normal_make_item.h"
#include "features/dungeons/ui_single_dungeon_slot.h"
#include "features/popups/ui_common_move_popup.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "gear/items/item_head.h"
#include "gear/items/ui_item_object_slot.h"
#include "gear/market/market_opening.h"
#include "player/items/conversions.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "tables/local_text.h"
#include "tables/rows/crafting_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/item_kinds.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"
#include "ui/menu/event_delegate.h"
#include "ui/menu/menu_guards.h"
#include "ui/popups/answer_to.h"
#include "ui/popups/questions.h"
#include "ui/popups/ui_common.h"
#include "ui/widgets/top_bar.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(DropSourceRow);
COMPONENT(MaterialPopup);

using enum DROP_TYPE;

namespace {

// The value of attribution_prob that hides the market button. It is compared for equality, so
// 9,999 still shows the button.
constexpr std::int32_t notTraded = 10'000;

// Returns an empty text if the tables don't know the source.
std::string SourceName(DROP_TYPE type, std::int32_t value) {
  const TableManager& tables = *TableManager::instance;
  if (type == MOVE) {
    const auto* place = tables.tableDataBaseMapObject.GetDataTwoKey(value);
    return place ? Text(place->name) : "";
  }
  if (type == DUNGEON) {
    const auto* dungeon = tables.tableDataSingleDungeon.GetData(value);
    return dungeon ? Text(dungeon->localize_name) : "";
  }
  if (type == MAKEITEM) return Text("IDS_MAKEITEM_SUBNAME_2");
  if (type == SHOPCATEGORY) return Text("IDS_System_Button_Store");
  return type == DESCRIPTION ? Text(value) : "";
}

// Runs after the player has agreed to move. A dungeon that is still locked only gives a tooltip
// with the value that opens it; the windows stay open. They close only once the dungeon's content
// has been opened.
void OpenDungeon(std::int32_t id) {
  const auto* dungeon = TableManager::instance->tableDataSingleDungeon.GetData(id);
  if (!dungeon) return;
  const SingleDungeonType type{dungeon->type};
  if (!CommonMethod::GetSingleDungeonOpenState(type))
    return CommonMethod::CreateEventOpenTooltip(Text("IDS_SingleDungeon_Level_Lock", dungeon->openValue));
  UI_SingleDungeon_Slot::OpenContent(type, id);
  AllClose();
}

} // namespace

void DropSourceRow::Describe(Kind<DropSourceRow>& kind) {
  kind.Widget("Label", &DropSourceRow::label);
  kind.Widget("Btn_Move", &DropSourceRow::move);
  kind.Operation("OnClickMove", &DropSourceRow::OnClickMove);
}

bool DropSourceRow::Show(DROP_TYPE newType, std::int32_t newValue) {
  const std::string name = SourceName(newType, newValue);
  // Returns before anything in the row changes, so the caller can use the same row for the next
  // source.
  if (name.empty()) return false;
  type = newType;
  value = newValue;
  Object().SetActive(true);
  label->SetText(name);
  // A description leads nowhere, so it gets no button. DropInfoclick has no case for it either.
  move->SetActive(type != DESCRIPTION);
  return true;
}

void DropSourceRow::OnClickMove() {
  if (const auto popup = Object().GetAbove<MaterialPopup>()) popup->DropInfoclick(type, value);
}

void MaterialPopup::Describe(Kind<MaterialPopup>& kind) {
  using Self = MaterialPopup;
  kind.Widget("Frame/Bg_Head", &Self::band);
  kind.Widget("Frame/Name", &Self::nameLabel);
  kind.Widget("Frame/Item", &Self::itemPlace);
  kind.Widget("Frame/Description", &Self::description);
  kind.Widget("Frame/btn_Move_Market", &Self::marketButton);
  kind.Member("sources", &Self::sources);
  kind.Operation("CloseSubItemPopupButton", &Self::CloseSubItemPopupButton);
  kind.Operation("OnClickGoToMarket", &Self::OnClickGoToMarket);
}

// Ignores id 0 and keeps the popup as it is. Items that aren't materials have no row here: they
// show their grade instead of a level and list no sources.
void MaterialPopup::OpenSubItemPopup(std::int32_t id) {
  if (id == 0) return;
  material = id;
  Object().SetActive(true);
  const ProductType type = GameItem::GetItemType_ProductType(id);
  const auto* row = type == ProductType::MaterialItem ? MaterialRow(id) : nullptr;
  ShowItemHead(row ? row->level : GameItem::GetItemGrade(type, id), GameItem::GetItemName(type, id), band,
               nameLabel);
  ShowItemIcon(slot, *itemPlace, type, id);
  description->SetText(GameItem::GetItemDesc(id));
  // Items other than materials always get the market button. A material needs a table row that
  // doesn't mark it as untraded.
  marketButton->SetActive(type != ProductType::MaterialItem || (row && row->attribution_prob != notTraded));
  std::size_t used = 0;
  for (std::size_t i = 0; row && i < row->GuildType.size(); ++i) {
    // The index moves on only if the source could be shown, so unknown sources leave no gaps. If
    // the second of three is unknown, the third takes sources[1] and the rows from sources[2] on
    // are hidden below. There must be at least as many rows as the table has sources.
    if (sources[used]->Show(DROP_TYPE{row->GuildType[i]}, row->GuildValue[i])) ++used;
  }
  for (; used < sources.size(); ++used) sources[used]->Object().SetActive(false);
  backEntry.Open(UI_POPUP_STATE::NORMAL_MAKE_ITEM_MATERIAL_INFO_POPUP,
                 {this, &MaterialPopup::CloseSubItemPopupEvent});
}

void MaterialPopup::DropInfoclick(DROP_TYPE type, std::int32_t value) {
  if (type == MOVE) {
    UI_CommonMovePopup::Open(Text("IDS_MAP_Select_locate"), value);
  } else if (type == DUNGEON) {
    OfferDungeon(value);
  } else if (type == MAKEITEM) {
    ShowRecipe(value);
  } else if (type == SHOPCATEGORY) {
    OpenShopAt(value, material);
  }
}

// In a guild raid or guild lobby the dungeon isn't offered: the popup closes and the player is led
// out of the special map. Elsewhere a popup asks first. Its callback holds only the dungeon's id,
// so it doesn't need this object to exist.
void MaterialPopup::OfferDungeon(std::int32_t dungeon) {
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  if (scene != E_SceneType::GUILD_RAID && scene != E_SceneType::GUILDLOBBY)
    return CommonMethod::CreateEventOpenTitlePopup_OneBtn({.title = Text("IDS_Party_Teleport_Btn"),
                                                           .text = Text("IDS_Guide_Move_Decs"),
                                                           .onYes = [dungeon] { OpenDungeon(dungeon); }});
  backEntry.Close();
  if (UI_Common::instance) UI_Common::instance->curLobbyType = UI_LOBBY_TYPE::MMO;
  if (UI_Shortcut_MMO::instance) UI_Shortcut_MMO::instance->OnClickSpecialMapLeave();
}

// Shows the recipe in this window. If the window doesn't list it, leads to the smith or the menu that has it.
void MaterialPopup::ShowRecipe(std::int32_t recipe) {
  constexpr int atSmith = 0, inMenu = 1;
  const auto window = Object().GetAbove<UI_NormalMakeItem>();
  if (!window) return;
  const bool isNormal = window->MakeType == UI_NormalMakeItem::MakeItemType::Normal;
  // Static, so the wish outlives this window. It is set before SelectRecipe and before another
  // page opens.
  UI_NormalMakeItem::wantedRecipe = recipe;
  backEntry.Close();
  const auto* row = MaterialRow(material);
  // If the window lists the recipe, it is selected and nothing else is needed. Without a table row
  // for the material there is no hint where to go.
  if (window->SelectRecipe(recipe) || !row) return;
  // The move to the smith is offered only from a window that isn't of the Normal type, and the
  // menu page below opens only from one that is. In the other cases the popup has closed and
  // nothing more happens.
  if (row->Fatory_Type == atSmith && !isNormal)
    return UI_CommonMovePopup::Open(Text(row->Specal_Materia_Localize), row->JopId4);
  if (row->Fatory_Type != inMenu || !isNormal) return;
  // Leaves the current window before the smithy page opens.
  window->BackButton();
  Open(Page::Smithy);
}

void MaterialPopup::OnClickGoToMarket() {
  // Below the required level the player learns which level unlocks the market, and the market
  // stays closed.
  if (!IsMarketUnlockLevel()) return ShowUnlockLevel(eEventDelegate::EXCHANGE_MARKET);
  OpenMarketFor(material);
}
