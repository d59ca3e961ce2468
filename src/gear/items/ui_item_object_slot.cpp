/*
 * Draws an item of any kind into a reusable slot built from a template. SetSlotData clears the
 * slot, stores the item and draws icon and background; then it branches into equipment or other
 * items, and ends with names, lock, token and trade marks. The drawing steps mostly switch parts
 * on, so they rely on ClearItem having run before. Parts are found by their path in the layout
 * when the slot is first cleared. ShowViewOnly and ShowCard add limits on touch after the drawing.
 */
#include "gear/items/ui_item_object_slot.h"

#include "core/helpers/game_objects.h"
#include "core/settings/edition.h"
#include "core/settings/game_option.h"
#include "engine/scene/assets.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/touch_area.h"
#include "gear/items/renewed_buffs.h"
#include "gear/market/trade_currency.h"
#include "player/account/quick_slots.h"
#include "player/items/game_item.h"
#include "player/records_of.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/table_manager.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_ItemObjectSlot);

using CommonClass::ItemInfo;

namespace {

// SetLevelText hides the level of items above this grade.
constexpr int highestGradeWithLevel = 8;

std::string SpriteOf(const ItemInfo& item, ItemInfo::IconProperty property, ItemSlotSize size) {
  return GameItem::GetItemIconPath(
      item.GetProductType(), item.GetTableID(), property,
      size == ItemSlotSize::Big ? ItemInfo::IconSize::Big : ItemInfo::IconSize::Small);
}

std::string_view JobSprite(E_CHARACTER heroClass) {
  switch (heroClass) {
    case E_CHARACTER::LONG_SWARD:
      return "icon_character_01";
    case E_CHARACTER::BOW:
      return "icon_character_02";
    case E_CHARACTER::Macho:
      return "icon_character_03";
    case E_CHARACTER::SORCERER:
      return "icon_character_04";
    default:
      return " ";
  }
}

// Returns a note about how much of a costume's stats counts while it isn't worn. Empty for other items.
std::string CostumeNotice(const ItemInfo& item) {
  if (!GameItem::IsCostumeItemKind(item.item_kind)) return "";
  const auto* row = TableManager::instance->tableBaseItemInfo.GetData(item.GetTableID());
  // A costume whose rate is 0 gets no note, and DrawNames then falls back to the normal sub name.
  if (!row || row->not_equip_rate == 0) return "";
  // The division is between integers and drops the rest: a rate of 5000 reads as 50, and 2550 as
  // 25.
  return Text("IDS_Item_Costume_Notic_01", std::to_string(row->not_equip_rate / 100));
}

} // namespace

void UI_ItemObjectSlot::Describe(Kind<UI_ItemObjectSlot>& kind) {
  kind.Operation("OnClick", &UI_ItemObjectSlot::OnClick);
  kind.Operation("OnClickItemInfo", &UI_ItemObjectSlot::OnClickItemInfo);
  // No layout calls this.
  kind.Operation("OnClickEventRouletteItem", &UI_ItemObjectSlot::OnClickEventRouletteItem);
}

void UI_ItemObjectSlot::Caption::Show(bool shown, std::string_view text) const {
  SetShown(group, shown);
  // A hidden caption keeps its old text, so callers may pass any text along with `shown` false.
  // The label can be missing while the group exists.
  if (shown && label) label->SetText(text);
}

Ref<UI_ItemObjectSlot> CommonMethod::MakeItemObjectSlot(ItemSlotSize size) {
  std::string path = "Prefabs/OutGame/CharacterManagement/ItemObjectSlot_";
  path += size == ItemSlotSize::Big ? "Big" : "Small";
  // The suffix comes last: a big slot in the KW edition loads "ItemObjectSlot_Big_KW".
  if (IsKwEdition()) path += "_KW";
  const Ref<SceneObject> slot = LoadTemplate(path);
  // Returns a component of a fresh copy, so that changes to one slot don't reach the template. A
  // template that can't be loaded gives null, which MakeUnder passes on.
  return slot ? slot->Copy()->Get<UI_ItemObjectSlot>() : nullptr;
}

Ref<UI_ItemObjectSlot> UI_ItemObjectSlot::MakeUnder(SceneObject& parent, ItemSlotSize size) {
  const Ref<UI_ItemObjectSlot> slot = CommonMethod::MakeItemObjectSlot(size);
  if (!slot) return {};
  SceneObject& object = slot->Object();
  object.SetActive(true);
  object.SetParent(parent, KeepPose::Local);
  // The copy comes with the template's layer, so it and everything below it take the layer of the
  // new parent.
  object.SetLayerOfAll(parent.layer);
  CommonMethod::ResetTransfrom(object);
  return slot;
}

void UI_ItemObjectSlot::SetUpOnce() {
  // The flag is set before the search, so later calls return at once. Until this has run, the
  // pictures and captions below aren't looked up; ClearItem calls it, which makes SetSlotData or
  // SetEmptySlot the natural first call on a slot.
  if (std::exchange(isInit, true)) return;
  const SceneObject& top = Object();
  // The label is searched inside its group: "Level" and "LB_Level" give the path "Level/LB_Level".
  const auto caption = [&top](const std::string& group, const std::string& label) {
    return Caption{top.Find(group), FindWidget<Label>(top, group + "/" + label)};
  };
  itemImage = FindWidget<Sprite>(top, "Icon_Item");
  bgGrade = FindWidget<Sprite>(top, "Bg_Grade");
  gradeRankIcon = FindWidget<Sprite>(top, "Grade/Icon_Grade");
  jobIcon = FindWidget<Sprite>(top, "icon_job");
  tradeIcon = FindWidget<Sprite>(top, "icon_trade");
  name = caption("Name", "label_name");
  level = caption("Level", "LB_Level");
  itemCount = caption("ItemCount", "LB_Count");
  gemInfo = caption("GemView", "LB_MaxGemCnt");
  tagSide = caption("Tag_Side", "LB_Tag_Side");
  tagCenter = caption("Tag_Center", "LB_Tag_Center");
  itemSubName = caption("Tag_Item_Desc", "label_tag_item_desc");
  // This label has no group around it, so the same object serves as group and as label.
  enchantValue = {top.Find("label_enchant_value"), FindWidget<Label>(top, "label_enchant_value")};
  gradeObject = top.Find("Grade");
  decoObject = top.Find("GradeDeco");
  gemOnIcon = top.Find("GemView/Icon_GemOn");
  newMarkIcon = top.Find("icon_new");
  selectCheckObject = top.Find("SelectCheck");
  lockIcon = top.Find("icon_lock");
  nftIcon = top.Find("NFT/Sprite");
  disassembleObject = top.Find("label_dissemble");
  iconInfo = top.Find("icon_info");
}

// Hides everything that only some items have, so that nothing of the last item remains.
void UI_ItemObjectSlot::ClearItem() {
  SetUpOnce();
  for (const Caption& caption :
       {name, level, itemCount, gemInfo, tagSide, tagCenter, enchantValue, itemSubName})
    SetShown(caption.group, false);
  for (const Ref<SceneObject>& mark : {gradeObject, decoObject, newMarkIcon, disassembleObject, iconInfo})
    SetShown(mark, false);
  SetShown(jobIcon, false);
}

void UI_ItemObjectSlot::SetEmptySlot() {
  ClearItem();
  itemInfo = nullptr;
  ShowIcon(false);
  CommonMethod::SetSprite(bgGrade, slotSize == ItemSlotSize::Big ? "UI/prefab/Item_BG/item_bg_grade_large_01"
                                                                 : "UI/prefab/Item_BG/item_bg_grade_01");
  // ClearItem leaves the lock, token and trade marks alone. Both paths, empty and filled,
  // therefore have to set them.
  SetLock(false);
  SetNftIcon(false);
  SetTrade(false);
}

void UI_ItemObjectSlot::SetSlotData(SharedItem item, ItemSlotSize size) {
  // Must come before anything is drawn, because SetEmptySlot, DrawOther and DrawNames read
  // slotSize instead of taking the size as a parameter.
  slotSize = size;
  if (!item) return SetEmptySlot();
  ClearItem();
  // Stored before the drawing, as SetItemCount looks at itemInfo to tell goods from countable
  // items.
  itemInfo = item;
  ShowIcon(true);
  CommonMethod::SetSprite(itemImage, SpriteOf(*item, ItemInfo::IconProperty::Icon, size));
  CommonMethod::SetSprite(bgGrade, SpriteOf(*item, ItemInfo::IconProperty::Background, size));
  // Equipment of another variety takes the second path, where it gets neither grade nor count.
  if (item->GetProductType() == ProductType::Equip && item->item_variety == ItemVariety::NORMAL) {
    DrawEquipment(*item);
  } else {
    DrawOther(*item);
  }
  DrawNames(*item);
  SetLock(item->GetLock());
  const bool showsTokens = GameOption::instance && GameOption::instance->isShowP2EUI;
  SetNftIcon(showsTokens && item->GetNftItemState() != ItemInfo::NftItemState::NonNftItem);
  // Goods never carry the trade mark, whatever GetTrade says.
  SetTrade(item->GetProductType() != ProductType::Goods && item->GetTrade());
}

void UI_ItemObjectSlot::DrawEquipment(ItemInfo& item) {
  SetGrade(item);
  SetGradeDeco(GameItem::GetItemGrade(item.GetProductType(), item.GetTableID()));
  SetJobIcon(item.equip_job);
  // Costumes have no level caption.
  SetLevelText(item.GetLevel(), item.grade, !item.isCostume);
  // Without equip_item there is nothing to read the enchantment and the sockets from, and
  // ClearItem has already hidden both.
  if (!item.equip_item) return;
  SetEnchant(true, item.equip_item->enchant_level);
  if (!item.isCostume && !(IsKwEdition() && item.item_kind == ItemKind::MAPAE))
    SetGemViewSlot(*item.equip_item);
}

void UI_ItemObjectSlot::DrawOther(const ItemInfo& item) {
  using enum ProductType;
  const ProductType type = item.GetProductType();
  // Upgrade items show a grade and a count, secret books a grade alone.
  if (type == UpgradeItem || type == SecretBook) SetGrade(item);
  if (type != SecretBook && type != Equip)
    SetItemCount(true, type == Goods ? item.wealth_add_value : item.GetAmount(), slotSize);
  if (type == MaterialItem) DrawMaterialTags(item.GetTableID());
}

void UI_ItemObjectSlot::DrawMaterialTags(std::int32_t tableId) {
  using enum ItemKind;
  const auto* row = TableManager::instance->tableMaterialItem.GetData(tableId);
  if (!row) return;
  const auto kind = static_cast<ItemKind>(row->type);
  // Potions and talismans are tagged when they lie in a quick slot. The tag for renewed buffs uses
  // the same side caption, so it is left to the other kinds and to the KW edition.
  if (kind == POTION_DOT || kind == POTION_INSTANT || kind == TALISMAN) {
    if (ThisHero().Of<QuickSlots>().Holds(tableId)) SetTag_Side(true, Text("IDS_Inventory_Tag_Epuiped"));
  } else if (IsKwEdition() && IsRenewed(tableId)) {
    SetTag_Side(true, Text("IDS_Auto_UseBuffItem_04"));
  }
  // The center tag is a separate caption, so a scroll can carry it together with a side tag.
  if (kind == Q_SCROLL_PARTY) SetTag_Center(true, Text("IDS_Tag_PartyScroll"));
  if (kind == Q_SCROLL) SetTag_Center(true, Text("IDS_Tag_SingleScroll"));
}

void UI_ItemObjectSlot::DrawNames(const ItemInfo& item) {
  const ProductType type = item.GetProductType();
  const bool big = slotSize == ItemSlotSize::Big;
  if (big && name.label) {
    SetName(true, GameItem::GetItemName(type, item.GetTableID()));
    // Grades count from 1 and colors from 0, so grade 1 takes color 0.
    name.label->color = GameItem::GetItemGradeColor(GameItem::GetItemGrade(type, item.GetTableID()) - 1);
  }
  const std::string notice = big ? CostumeNotice(item) : "";
  // The costume note takes the place of the sub name, and only on big slots. Small slots show the
  // sub name even for costumes.
  SetItemSubName(true, notice.empty() ? GameItem::GetItemSubName(type, item.GetTableID()) : notice);
}

void UI_ItemObjectSlot::SetGrade(const ItemInfo& item) {
  SetShown(gradeObject, true);
  if (!gradeRankIcon) return;
  CommonMethod::SetSprite(gradeRankIcon, SpriteOf(item, ItemInfo::IconProperty::GradeRankPath, slotSize));
  if (!IsKwEdition()) return;
  const bool gem = GameItem::GetItemKind(item.GetProductType(), item.GetTableID()) == ItemKind::GEM;
  // In the KW edition the rank icon of anything but a gem is scaled to 0. It vanishes that way
  // while its group, gradeObject, stays shown.
  gradeRankIcon->Object().SetLocalScale(Vec3(gem ? 1 : 0));
}

void UI_ItemObjectSlot::SetGradeDeco(int grade) {
  const std::string sprite = GameItem::GetItemDecoSpriteName(grade);
  // A single space as sprite name means that the grade has no decoration. The corners then stay
  // hidden, as ClearItem left them.
  if (!decoObject || sprite == " ") return;
  decoObject->SetActive(true);
  for (const std::string_view corner : {"deco_LT", "deco_RT", "deco_LB", "deco_RB"})
    CommonMethod::SetSprite(FindWidget<Sprite>(*decoObject, corner), sprite);
}

void UI_ItemObjectSlot::SetGemViewSlot(const BaseEquipItem& piece) {
  // QualityGrade is the number of sockets. An item with 3 sockets shows "3", and one without any
  // shows no socket view.
  gemInfo.Show(piece.QualityGrade >= 1, std::to_string(piece.QualityGrade));
  // One mounted gem is enough to light the icon; entries without a positive id don't count.
  SetShown(gemOnIcon, std::ranges::any_of(piece.Jewels, [](const VInfoInt& gem) { return gem.ID > 0; }));
}

void UI_ItemObjectSlot::SetJobIcon(std::int32_t heroClass) {
  SetShown(jobIcon, true);
  CommonMethod::SetSprite(jobIcon, JobSprite(static_cast<E_CHARACTER>(heroClass)));
}

// Has to follow SetSlotData, because drawing a material can switch the side and center tags on
// again. Passing false enables touch again but doesn't bring back the marks and tags cleared here.
void UI_ItemObjectSlot::SetViewOnly(bool isView) {
  isShowTouchImage = false;
  isDontTouch = isView;
  ShowSelectMark(false);
  SetNewMark(false);
  SetTag_Side(false);
  SetTag_Center(false);
  SetCollider(!isView);
  if (const Ref<Button> button = Object().Get<Button>()) button->SetEnabled(!isView);
}

void UI_ItemObjectSlot::ShowViewOnly(SharedItem item, ItemSlotSize size) {
  SetSlotData(std::move(item), size);
  SetViewOnly(true);
}

void UI_ItemObjectSlot::ShowCard(SharedItem item) {
  Object().SetActive(true);
  ShowViewOnly(std::move(item), ItemSlotSize::Big);
  // ShowViewOnly has just switched the touch area off. A card needs it on again, while its button
  // stays disabled and isDontTouch stays set.
  SetCollider(true);
}

void UI_ItemObjectSlot::SetItemCount(bool active, std::int64_t count, ItemSlotSize size) {
  const bool goods = itemInfo && itemInfo->GetProductType() == ProductType::Goods;
  std::string text = CommonMethod::GetCommaText(count);
  // Big slots add a unit behind the number, but goods show the bare number at either size. Small
  // slots show, for example, just "1,200".
  if (size == ItemSlotSize::Big && !goods)
    text = CommonMethod::GetLocalTextDirect(text + Text("IDS_Inventory_Msg_Unit"), {});
  itemCount.Show(active, text);
}

void UI_ItemObjectSlot::SetLevelText(int itemLevel, int grade, bool active) {
  level.Show(active && !IsKwEdition() && grade <= highestGradeWithLevel, std::to_string(itemLevel));
}

void UI_ItemObjectSlot::SetEnchant(bool isShow, int value) {
  // An item without enchantment shows nothing instead of "+0"; a value of 7 reads "+7".
  enchantValue.Show(isShow && value > 0, Format("+{0}", value));
}

void UI_ItemObjectSlot::SetLock(bool isLock) {
  isLockItem = isLock;
  SetShown(lockIcon, isLock);
}

void UI_ItemObjectSlot::SetNftIcon(bool isNftEnable) {
  SetShown(nftIcon, isNftEnable);
}

void UI_ItemObjectSlot::SetTrade(bool isTrade) {
  isTradeItem = isTrade;
  // Without a currency icon the sprite stays as it is, but the mark is still shown for a tradable
  // item.
  if (const auto sprite = isTrade ? TradeCurrencyIcon() : std::nullopt)
    CommonMethod::SetSprite(tradeIcon, *sprite);
  SetShown(tradeIcon, isTrade);
}

void UI_ItemObjectSlot::SetDissembleImage(bool isShow) {
  SetShown(disassembleObject, isShow);
}

void UI_ItemObjectSlot::SetNewMark(bool isNew) {
  SetShown(newMarkIcon, isNew);
}

void UI_ItemObjectSlot::ShowSelectMark(bool isShow) {
  isSelected = isShow;
  SetShown(selectCheckObject, isShow);
}

void UI_ItemObjectSlot::ShowIcon(bool isShow) {
  SetShown(itemImage, isShow);
}

void UI_ItemObjectSlot::SetIconInfo(bool isShow) {
  // Without an item the call has no effect, and the icon stays hidden from the last ClearItem.
  // With one, it appears only if the item has equip_item data.
  if (itemInfo) SetShown(iconInfo, isShow && itemInfo->equip_item);
}

void UI_ItemObjectSlot::SetCollider(bool isActive) {
  if (const Ref<TouchArea> area = Object().Get<TouchArea>()) area->SetEnabled(isActive);
}
