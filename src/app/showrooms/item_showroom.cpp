/*
 * Makes one set of sample items from the loaded tables and feeds it to the game's own slots,
 * lists, popups and reward windows. OnStart builds the set before it fills the galleries and the
 * menu, and later handlers pick from it by position, so they depend on that order and on enough
 * items being found. Turn shows one page and hides its siblings; handlers that need a page of
 * their own get it from there. Where a particular item matters, a fixed id is used instead of a
 * sample.
 */
#include "app/showrooms/item_showroom.h"

#include "app/showrooms/number_list.h"
#include "engine/widgets/child_layout.h"
#include "engine/widgets/progress_bar.h"
#include "features/gacha/ui_gacha.h"
#include "gear/bag/ui_char_management.h"
#include "gear/bag/ui_cost_item_slot.h"
#include "gear/bag/ui_inven_item_slot.h"
#include "gear/bag/ui_panel_sell_cost_item.h"
#include "gear/items/ui_gem_board.h"
#include "gear/items/ui_item_object_slot.h"
#include "gear/items/ui_popup_etc_item_info.h"
#include "gear/items/ui_popup_item_info.h"
#include "gear/items/ui_upgrade_views.h"
#include "gear/rewards/ui_common_item_info.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "stage/results/ui_sequence_manager.h"
#include "stage/run/stage_result_info.h"
#include "tables/rows/guide_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/wealth_type.h"
#include "tables/rows/skill_tables.h"
#include "tables/table_manager.h"
#include "ui/menu/shortcut_slot.h"
#include "ui/popups/item_popups.h"
#include "ui/popups/ui_common.h"
#include "ui/widgets/ui_gaugebar.h"
#include "ui/widgets/ui_progress_bar.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(ItemShowroom);

namespace {

// Returns an item for the first row that fits, or null.
template <class Row>
SharedItem First(const TableParser<Row>& table, ProductType type, const auto& suits,
                 std::int32_t amount = 1) {
  // The first fitting row in table order wins, so the same tables give the same samples on every
  // run.
  for (const Row* row : table.GetDatas()) {
    if (suits(*row)) return MakeItem(type, std::int64_t{row->reference_id}, row->reference_id, amount);
  }
  return nullptr;
}

// Grade 0 stands for any grade. Equipment(WEAPON, 5) gives the first weapon of grade 5 whose
// variety is NORMAL, or null if the table has none.
SharedItem Equipment(ItemKind kind, int grade = 0) {
  return First(TableManager::instance->tableBaseItemInfo, ProductType::Equip,
               [=](const TableDataBaseItem& row) {
                 return ItemKind{row.item_type} == kind && (grade == 0 || row.grade == grade) &&
                        ItemVariety{row.item_variety} == ItemVariety::NORMAL;
               });
}

template <class Row>
SharedItem Stack(const TableParser<Row>& table, ProductType type, ItemKind kind, std::int32_t amount) {
  return First(table, type, [kind](const Row& row) { return ItemKind{row.type} == kind; }, amount);
}

SharedItems Samples() {
  using enum ItemKind;
  const TableManager& tables = *TableManager::instance;
  SharedItems items;
  // A grade without a weapon adds a null, which is erased at the end, and later items then move
  // up. If every search succeeds there are 20 items, and samples[3] is the weapon of grade 4.
  for (int grade = 1; grade <= 9; ++grade) items.push_back(Equipment(WEAPON, grade));
  // Both are changed right away, so the tables must hold an armor of grade 4 and a head piece of
  // grade 2.
  const SharedItem locked = Equipment(ARMOR, 4), bound = Equipment(HEAD, 2);
  locked->SetLock(true);
  locked->SetQualityGrade(3);
  locked->EquipItem_SetGem(1, 1);
  locked->equip_item->enchant_level = 12;
  bound->SetTrade(false);
  items.insert(items.end(), {locked, bound, Equipment(COSTUME_ARMOR)});
  for (const ItemKind kind : {GEM, STONE})
    items.push_back(Stack(tables.tableDataUpgradeItem, ProductType::UpgradeItem, kind, 25));
  items.push_back(
      First(tables.tableDataSkillSecretBook, ProductType::SecretBook, [](auto&) { return true; }));
  for (const ItemKind kind : {POTION_INSTANT, Q_SCROLL, Q_SCROLL_PARTY, MATERIAL})
    items.push_back(Stack(tables.tableMaterialItem, ProductType::MaterialItem, kind, 1'250));
  const auto gold = static_cast<std::int32_t>(WealthType::Gold);
  // Gold needs no search in a table: its WealthType value serves as the id. It is added last, and
  // OnResult and OnDraw count on that.
  items.push_back(MakeItem(ProductType::Goods, std::int64_t{gold}, gold, std::int64_t{1'234'567}));
  std::erase(items, nullptr);
  return items;
}

// Returns a sword with levels, sockets, a gem and options, as players have them.
SharedItem GrownSword(std::int32_t id, int level, int enchantLevel, int sockets) {
  constexpr std::int32_t ruby = 42001001;
  const SharedItem sword = MakeItem(id);
  sword->SetLevel(level);
  sword->UpdateEnchantEquipItemAbillity(enchantLevel);
  sword->SetQualityGrade(sockets);
  if (sockets > 0) sword->EquipItem_SetGem(ruby, 1);
  // There is one option more than there are sockets. Two sockets give options 101, 102 and 103
  // with the values 4, 9 and 14; a sword without sockets has just option 101 and no gem.
  for (int option = 0; option < sockets + 1; ++option)
    sword->equip_item->RandomAbility.emplace_back(101 + option, static_cast<float>(4 + 5 * option), option);
  return sword;
}

UI_CommonItemInfo& NewPresentation() {
  const Ref<SceneObject> made = LoadTemplate("Prefabs/OutGame/OutGame_Common/UI_CommonItemInfo")
                                    ->CopyUnder(UI_Common::instance->Object());
  // The whole copy takes its parent's layer, so that it is drawn together with the rest of the
  // common interface.
  made->SetLayerOfAll(made->Parent()->layer);
  return *made->Get<UI_CommonItemInfo>();
}

} // namespace

void ItemShowroom::Describe(Kind<ItemShowroom>& kind) {
  kind.Widget("Pages", &ItemShowroom::pages);
  kind.Operation("Show", &ItemShowroom::Show);
  kind.Operation("OnResult", &ItemShowroom::OnResult);
  kind.Operation("OnGrowth", &ItemShowroom::OnGrowth);
  kind.Operation("OnReward", &ItemShowroom::OnReward);
  kind.Operation("OnCards", &ItemShowroom::OnCards);
  kind.Operation("OnDraw", &ItemShowroom::OnDraw);
  kind.Operation("OnNewItem", &ItemShowroom::OnNewItem);
  kind.Operation("OnVehicle", &ItemShowroom::OnVehicle);
  kind.Operation("OnEquipment", &ItemShowroom::OnEquipment);
  kind.Operation("OnScroll", &ItemShowroom::OnScroll);
  kind.Operation("OnOlder", &ItemShowroom::OnOlder);
  kind.Operation("OnSale", &ItemShowroom::OnSale);
}

void ItemShowroom::OnStart() {
  samples = Samples();
  FillGallery(*pages->Find("Small"), false);
  FillGallery(*pages->Find("Big"), true);
  FillMenu(*pages->Find("Menu"));
}

// `page` must name a child of `pages`, since the result of the search is dereferenced. Other names
// would also leave every page hidden.
SceneObject& ItemShowroom::Turn(std::string_view page) {
  for (const Ref<SceneObject>& other : pages->Children()) other->SetActive(other->name == page);
  return *pages->Find(page);
}

Routine ItemShowroom::Show(std::string page) {
  // Activates the page so that its components can start during the wait. The name is a parameter
  // by value because the routine still reads it after the wait, when the caller's string may be
  // gone.
  Turn(page);
  co_await NextFrame(); // a list can be filled only after OnStart has run
  if (page == "Lists") FillLists(Turn(page));
}

void ItemShowroom::FillGallery(SceneObject& page, bool big) {
  const ItemSlotSize size = big ? ItemSlotSize::Big : ItemSlotSize::Small;
  for (const SharedItem& item : samples) UI_ItemObjectSlot::MakeUnder(page, size)->SetSlotData(item, size);
  // Two special cases follow the samples: the first item once more with the selection mark, and an
  // empty slot, made by passing null.
  const auto chosen = UI_ItemObjectSlot::MakeUnder(page, size);
  chosen->SetSlotData(samples.front(), size);
  chosen->ShowSelectMark(true);
  UI_ItemObjectSlot::MakeUnder(page, size)->SetSlotData(nullptr, size);
  page.Get<ChildLayout>()->RepositionLater();
}

void ItemShowroom::FillMenu(SceneObject& page) {
  for (const TableDataUIMainCategory* row : TableManager::instance->tableDataUIMainCategory.GetDatas()) {
    const auto slot =
        LoadTemplate("Prefabs/OutGame/OutGameEtc/shortcut_slot_L")->CopyUnder(page)->Get<ShortcutSlot>();
    const eEventDelegate action{row->event_delegate};
    slot->Register_SlotEvent(action, eStatusSlot{row->locked}, row->unlockLevel - 1);
    slot->AddContents(row);
    // Each of these three flags is true for one kind of entry only, so marked slots appear beside
    // plain ones.
    slot->Update_Slot(action == eEventDelegate::GUILDWAR);
    slot->SetDirty(action == eEventDelegate::SKILL);
    slot->SetUp(action == eEventDelegate::EQUIPMENT);
  }
}

void ItemShowroom::FillLists(SceneObject& page) {
  page.GetBelow<NumberList>()->Count(1'000);
  // This list view is a plain member and not a component of the scene, so its parts and callbacks
  // are connected by hand. Init comes after all of them because it works with what they hold.
  slots.m_ItemList = page.Find("Right/Slots");
  slots.m_Scrollbar = FindWidget<ProgressBar>(page, "Right/Bar");
  slots.m_Item = LoadTemplate("Prefabs/OutGame/CharacterManagement/ItemObjectSlot_Small");
  slots.m_ItemPadding = Vec2(6);
  slots.OnGetItemCount = [] { return 100; };
  slots.OnUpdateItem = [this](int index, SceneObject& item) {
    // The list has 100 entries but far fewer samples, so they repeat: with 20 samples, entry 45
    // shows samples[5]. A slot may have shown another entry before, so its content is set from the
    // index alone. There must be at least one sample.
    item.Get<UI_ItemObjectSlot>()->SetSlotData(samples[index % samples.size()], ItemSlotSize::Small);
  };
  slots.Init(true);
  page.GetBelow<UI_ProgressBar>()->SetValue(3, 10);
  page.GetBelow<UI_Gaugebar>()->SetValue(30, 100, true);
  page.GetBelow<UI_Gaugebar>()->SetAddValue(30, 100, 20);
}

void ItemShowroom::OnGrowth() {
  const auto gauge = pages->GetBelow<UI_Gaugebar>();
  // A second click during the animation would otherwise leave two routines moving the same bar.
  // The new one is started on the gauge itself, so that this call can find it next time.
  gauge->StopAllRoutines();
  gauge->StartRoutine(gauge->AddExpGauge(0.3f, 1, 0.4f));
}

void ItemShowroom::OnResult() {
  SceneObject& page = Turn("Result");
  // Every click makes a new copy of the result window, so the earlier one has to go first.
  for (const Ref<SceneObject>& old : page.Children()) old->Destroy();
  const auto steps = LoadTemplate("Prefabs/OutGame/OutGame_Common/Result_Sequence")
                         ->CopyUnder(page)
                         ->Get<UI_SequenceManager>();
  CommonClass::StageResultInfo result;
  result.ClearTime = 125;
  result.Exp = 1'205;
  result.Gold = 48'000;
  result.ClearGrade = 3;
  // The last sample is the gold, so the rewards show an amount of money beside a piece of
  // equipment.
  result.lst_reward_item = {samples.back(), Equipment(ItemKind::WEAPON, 5)};
  // The window gets its data before it is activated, so the sequence has its numbers when it
  // begins.
  steps->SetData(result, true);
  steps->Activate();
}

void ItemShowroom::OnReward() {
  CommonMethod::CreateEventOpenPopupReward(samples[3]);
}

void ItemShowroom::OnCards() {
  // Needs at least seven samples. With a full set these are the stone, the secret book, the four
  // materials and the gold.
  CommonMethod::CreateEventOpenDirectGetItem(SharedItems(samples.end() - 7, samples.end()), {});
}

void ItemShowroom::OnDraw(int count) {
  SharedItems items;
  // Steps of five mix the kinds, and the remainder leaves out the last sample, the gold. With 20
  // samples, a draw of 10 takes the positions 10, 15, 1, 6 and so on, without repeats; a draw of 1
  // takes position 1.
  for (int i = 0; i < count; ++i) items.push_back(samples[(i * 5 + count) % (samples.size() - 1)]);
  UI_Gacha::Open({.title = "Sample draw",
                  .items = std::move(items),
                  .isGold = count == 1,
                  .price = {WealthType::Gold, 0},
                  .again = [this, count] { OnDraw(count); },
                  .behind = pages});
}

void ItemShowroom::OnNewItem() {
  NewPresentation().init(Equipment(ItemKind::WEAPON, 6));
}

void ItemShowroom::OnVehicle() {
  // Passes an id from the vehicle table, the last in its list, where OnNewItem passes an item.
  NewPresentation().init(TableManager::instance->tableDataVehicleInfo.GetIDList().back());
}

void ItemShowroom::OnEquipment() {
  constexpr std::int32_t celestial = 11018001, legendary = 11015001;
  const SceneObject& page = Turn("Equipment");
  UI_CharManagement& window = *UI_CharManagement::instance;
  // The two swords differ in every respect the popups can compare: this one is at level 1 with no
  // enchantment, no gem and one option, the other at level 10 with enchantment 5, a gem and three
  // options. The window receives both before either popup opens, so that anything looked up there
  // is already current.
  window.SelectedItem = GrownSword(celestial, 1, 0, 0);
  window.SelectEquipItem = GrownSword(legendary, 10, 5, 2);
  window.detailPopupState = eITEM_POPUP_TYPE::COMPARE;
  window.curCharId = window.SelectedItem->equip_job;
  page.Find("Popup_ItemInfo_Select")
      ->Get<UI_PopupItemInfo>()
      ->OpenPopupInfo(window.SelectedItem, eITEM_POPUP_TYPE::SELECT);
  page.Find("Popup_ItemInfo_Equip")
      ->Get<UI_PopupItemInfo>()
      ->OpenPopupInfo(window.SelectEquipItem, eITEM_POPUP_TYPE::COMPARE);
}

void ItemShowroom::OnScroll() {
  constexpr std::int32_t scroll = 55211124;
  Turn("Other").Get<UI_PopupEtcItemInfo>()->OpenPopup(MakeItem(scroll));
}

void ItemShowroom::OnOlder() {
  constexpr std::int32_t ruby = 42001001, stone = 41001001;
  SceneObject& page = Turn("Older");
  const auto show = [&page](std::string_view place, std::int32_t id, ItemSlotSize size) {
    page.Find(place)->Get<UI_CostItemSlot>()->InitSlot(MakeItem(ProductType::UpgradeItem, id, id, 25), size);
  };
  show("Gem", ruby, ItemSlotSize::Small);
  show("Stone", stone, ItemSlotSize::Small);
  show("Named", ruby, ItemSlotSize::Big);
  page.GetBelow<UI_InvenItemSlot>()->SetSlotData(samples[3], ItemSlotSize::Small);
  // The board takes a bare piece of equipment, not an item. Two jewels against a quality grade of
  // 4 let filled and empty places show together.
  BaseEquipItem piece;
  piece.QualityGrade = 4;
  piece.Jewels = {{ruby, 2, 1}, {ruby, 1, 2}};
  page.GetBelow<UI_GemBoard>()->InitGemData(piece);
  page.GetBelow<UI_MaterilaItem>()->Activate(5, false);
}

void ItemShowroom::OnSale() {
  constexpr std::int32_t ruby = 42001001;
  const SharedItem rubies = MakeItem(ProductType::UpgradeItem, ruby, ruby, 25);
  // The stack enters the player's inventory before the popup opens, so that the popup offers
  // something the player holds.
  UserInfo::instance().gameItem->AddInventoryItemData(rubies, true);
  pages->GetBelow<UI_PanelSellCostItem>()->OpenPopup(ItemCategory::GEM, rubies);
}
