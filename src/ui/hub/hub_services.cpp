/*
 * Tells whether the region stored on the device permits potions, by its row in the region table,
 * and shows a notice on request if it doesn't.
 */
#include "core/common_method.h"
#include "engine/host/store.h"
#include "tables/local_text.h"
#include "tables/rows/map_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/support_manager.h"

bool SupportManager::CheckUsePotion(bool showDontUseMessage) {
  const auto* region = TableManager::instance->tableDataWorldRegion.GetData(Store().GetInt("RegionCode"));
  // A region without a row permits potions; only a row with a usePotion other than 1 forbids them.
  if (!region || region->usePotion == 1) return true;
  if (showDontUseMessage) CommonMethod::CreateEventOpenSystemNotice(Text("IDS_TakePotion_Msg"));
  return false;
}
