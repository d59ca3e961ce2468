// Opens what a material is for: the world map, a place or the smithy.
#include "features/crafting/ui_normal_make_item.h"
#include "features/popups/ui_common_move_popup.h"
#include "gear/item_use.h"
#include "player/account/user_info.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/rows/kinds/item_kinds.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"

namespace {

// Picks the recipe id for the leader's class, since a material can lead to a different recipe for
// each of four classes. Another class gets 0, and the crafting window then starts at its first
// enabled recipe unless it finds one with that id.
std::int32_t RecipeOf(const TableDataMaterialItem& item) {
  switch (E_CHARACTER{UserInfo::instance().Account().LeaderCharater}) {
    case E_CHARACTER::LONG_SWARD:
      return item.JopId1;
    case E_CHARACTER::Macho:
      return item.JopId2;
    case E_CHARACTER::BOW:
      return item.JopId3;
    case E_CHARACTER::SORCERER:
      return item.JopId4;
    default:
      return 0;
  }
}

const ItemUse materials({ItemKind::MATERIAL, ItemKind::TICKET_RAIDSLATE, ItemKind::ITEM_RESTORE_TICKET},
                        [](const TableDataMaterialItem& item) {
                          constexpr int crafting = 0, place = 1;
                          // Compared by id before Fatory_Type is looked at, so this ticket opens
                          // the map whatever type its row has.
                          if (item.reference_id == teleportTicket) {
                            CloseUIAll();
                            return Open(Page::WorldMap);
                          }
                          // For a place, JopId4 goes to the move popup and isn't used as a recipe.
                          if (item.Fatory_Type == place)
                            return UI_CommonMovePopup::Open(Text(item.Specal_Materia_Localize), item.JopId4);
                          if (item.Fatory_Type != crafting) return;
                          CloseUIAll();
                          // Must be set before the page opens, because UI_NormalMakeItem::Open
                          // reads it for the first selection.
                          UI_NormalMakeItem::wantedRecipe = RecipeOf(item);
                          Open(Page::Smithy);
                        });

} // namespace
