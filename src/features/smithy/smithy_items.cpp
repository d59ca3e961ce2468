/*
 * Fills the smithy's item slots and the rows of its two scroll lists. A row hands its item to the
 * UI_SmithyItemSmall on its own object, which draws it or clears itself, and a click passes the
 * item that the row has kept to the manager. The lists take new contents and go back to their
 * start only if the entries differ from the present ones.
 */
#include "features/smithy/smithy_items.h"

#include "engine/base/color.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/smithy/ui_smithy_data.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_SmithyItemSmall);
COMPONENT(UI_SmithyItemLarge);
COMPONENT(UI_SmithyItemListScrollItem);
COMPONENT(UI_SmithyItemListScrollView);
COMPONENT(UI_SmithyMainMaterialScrollItem);
COMPONENT(UI_SmithyMainMaterialScrollView);

namespace {

using IconProperty = ItemSlotParam::IconProperty;
using IconSize = ItemSlotParam::IconSize;

} // namespace

void SmithyItemView::Describe(Kind<SmithyItemView>& kind) {
  using Self = SmithyItemView;
  kind.Widget("LabelItemName", &Self::name);
  kind.Widget("SpriteItemIcon", &Self::icon);
  kind.Widget("SpriteItemIconBG", &Self::background);
  kind.Widget("Deco", &Self::decorations);
  kind.Widget("Grade", &Self::grade);
  kind.Widget("Grade/LabelItemGrade", &Self::gradeName);
}

void SmithyItemView::Show(const ItemSlotParam& item, IconSize size) {
  CommonMethod::SetSprite(icon, item.Look(IconProperty::Icon, size));
  CommonMethod::SetSprite(background, item.Look(IconProperty::Background, size));
  name->SetText(item.GetItemName());
  name->color = item.GetItemNameColor();
  // No size is given here, so the corners get the small picture even in the large slot.
  for (const Ref<Sprite>& corner : decorations->GetAllBelow<Sprite>(true))
    corner->SetName(item.Look(IconProperty::Deco));
  grade->SetName(item.Look(IconProperty::GradeBGPath, size));
  gradeName->SetText(item.Look(IconProperty::GradeName));
  gradeName->color = item.GetItemNameColor();
}

// Sets everything that Show sets, so nothing of the last item remains. The background gets a fixed
// picture instead of a blank name, so an empty slot keeps its ground.
void SmithyItemView::Clear() {
  icon->SetName(" ");
  CommonMethod::SetSprite(background, "UI/prefab/Item_BG/item_bg_grade_01");
  name->SetText("");
  name->color = Color();
  for (const Ref<Sprite>& corner : decorations->GetAllBelow<Sprite>(true)) corner->SetName(" ");
  grade->SetName(" ");
  gradeName->SetText("");
  gradeName->color = Color();
}

void UI_SmithyItemSmall::Describe(Kind<UI_SmithyItemSmall>& kind) {
  kind.Extends<SmithyItemView>();
  kind.Widget("SpriteLocked", &UI_SmithyItemSmall::locked);
}

void UI_SmithyItemSmall::SetInfo(const std::shared_ptr<ItemSlotParam>& info) {
  // The null test must come first, because IsLock is called on the item.
  locked->SetActive(info && info->IsLock());
  info ? Show(*info, IconSize::Small) : Clear();
}

void UI_SmithyItemLarge::SetInfo(const std::shared_ptr<ItemSlotParam>& info) {
  if (info) Show(*info, IconSize::Big);
}

void UI_SmithyItemListScrollItem::Describe(Kind<UI_SmithyItemListScrollItem>& kind) {
  kind.Widget("IsLock", &UI_SmithyItemListScrollItem::lock);
  kind.Operation("OnClick", &UI_SmithyItemListScrollItem::OnClick);
}

void UI_SmithyItemListScrollItem::SetScrollItem(const std::shared_ptr<ProductionItem>& info) {
  // Kept for OnClick. `info` must not be null, since the next line already reads it.
  item = info;
  lock->SetActive(item->IsLocked());
  Object().Get<UI_SmithyItemSmall>()->SetInfo(item->GetItem(SmithyMaterial::Product));
}

void UI_SmithyItemListScrollItem::OnClick() {
  UI_SmithyManager::instance->EventClickedItemListItem(item);
}

void UI_SmithyItemListScrollView::Show(std::vector<std::shared_ptr<ProductionItem>> products) {
  // Compares the pointers, not the recipes. A refresh with the same objects in the same order
  // keeps the player's place in the list, while a new object for the same recipe counts as a
  // change.
  if (products == allInfos) return;
  SetListInfo(std::move(products));
  Reset();
}

void UI_SmithyMainMaterialScrollItem::Describe(Kind<UI_SmithyMainMaterialScrollItem>& kind) {
  kind.Operation("OnClick", &UI_SmithyMainMaterialScrollItem::OnClick);
}

void UI_SmithyMainMaterialScrollItem::SetScrollItem(const std::shared_ptr<ItemSlotParam>& info) {
  mainMaterial = info;
  Object().Get<UI_SmithyItemSmall>()->SetInfo(mainMaterial);
}

void UI_SmithyMainMaterialScrollItem::OnClick() {
  UI_SmithyManager::instance->EventClickedMainMaterial(mainMaterial);
}

void UI_SmithyMainMaterialScrollView::Show(const std::vector<std::shared_ptr<ItemSlotParam>>& pieces) {
  // Order counts too: pieces a, b after b, a are a new list. A changed amount within the same
  // objects is no difference, so this call doesn't fill the rows again for it.
  if (pieces == allInfos) return;
  SetListInfo(pieces);
  Reset();
}
