/*
 * Fills a row of the shop's mission menu and reports a touch on it to UI_StoreManager, which must
 * exist by then, as its instance is used without a check.
 */
#include "features/mission_pass/mission_menu.h"

#include "engine/widgets/label.h"
#include "features/shop/purchases.h"
#include "features/shop/ui_store_manager.h"
#include "player/records_of.h"
#include "tables/local_text.h"

COMPONENT(UI_StoreMissionSelectMenuScrollViewItem);
COMPONENT(UI_StoreMissionlSelectMenuScrollView);

using Row = UI_StoreMissionSelectMenuScrollViewItem;

void Row::Describe(Kind<Row>& kind) {
  kind.Widget("LabelName", &Row::name);
  kind.Widget("SpriteSelect", &Row::select);
  kind.Widget("SpritePurchase", &Row::purchased);
  kind.Widget("SpriteDot", &Row::dot);
  kind.Operation("OnClickItem", &Row::OnClickItem);
}

void Row::SetScrollItem(const StoreData::Goods& goods) {
  package = goods->mission_package_id;
  // Goods without a mission row fall back to their own title; either one is a key for Text.
  const auto* header = StoreData::FindMission(package);
  name->SetText(Text(header ? header->korName : goods->title));
  select->SetActive(UI_StoreManager::instance->selectedMissionPackage == package);
  // The mark follows from the package not being purchasable, not from a record of the purchase.
  purchased->SetActive(!StoreData::IsEnablePurchase(package));
  dot->SetActive(ThisAccount().Of<MissionRewards>().WaitIn(package));
}

void Row::OnClickItem() {
  UI_StoreManager::instance->EventClickedMissionStoreItemButton(package);
}
