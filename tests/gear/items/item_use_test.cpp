/*
 * Registers a callback for one item kind through a static object, then checks that a lookup by
 * this kind runs it and another kind finds nothing.
 */
#include "gear/item_use.h"

#include <gtest/gtest.h>

#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/item_kinds.h"

namespace {

std::int32_t used = 0;

const ItemUse keys({ItemKind::TICKET_ENTER}, [](const TableDataMaterialItem& item) { used = item.id; });

} // namespace

TEST(ItemUse, RunsWhatAFeatureHasRegisteredForTheKind) {
  TableDataMaterialItem key;
  key.id = 7;
  ASSERT_TRUE(ItemUse::Of(ItemKind::TICKET_ENTER));
  ItemUse::Of(ItemKind::TICKET_ENTER)(key);
  EXPECT_EQ(used, 7);
  EXPECT_FALSE(ItemUse::Of(ItemKind::MATERIAL));
}
