/*
 * Decides when a hero's quick slots send a request to use an item, and what the player sees when
 * they can't. Taps and the two routines for potions and talismans both end in Use, which sends the
 * request and marks the slot in isRequested. A marked slot sends nothing more until the mark is
 * cleared, through the reset methods of the controller at the end or when healing turns out to be
 * blocked. StartAuto reads usesTalismans, so the settings must be read before it. The routines end
 * when the hero dies or when their handles are stopped.
 */
#include "world/hero/fighting/hero_quick_slots.h"

#include "core/events/notices.h"
#include "core/helpers/log_mgr.h"
#include "core/settings/edition.h"
#include "core/settings/game_option.h"
#include "gear/bag/ui_char_management.h"
#include "hud/ui_buttons.h"
#include "net/send_request.h"
#include "player/items/game_item.h"
#include "protocol/hero/skills.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/system_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/page.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/top_bar.h"
#include "world/buffs/world_map_buff_state.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_controller.h"

namespace {

// Slot 0 holds the potion, so each loop over talismans starts at 1.
constexpr std::uint32_t potionSlot = 0;
constexpr std::int32_t healingBlock = 106; // row of the buff table
constexpr std::int32_t potionShopCommand = 42, talismanShopCommand = 43;
constexpr int usualPotionThreshold = 50; // percent
constexpr double secondsToHearOfBuffs = 2; // the server sends the running buffs after it has loaded the hero

void Notify(std::string_view key) {
  CommonMethod::CreateEventOpenSystemNotice(Text(key));
}

// Returns the bag's tab that contains items of these kinds, or `nullopt` if the player has none. Editions use
// different tabs.
std::optional<ItemCategory> TabWith(std::initializer_list<ItemKind> kinds) {
  for (const ItemKind kind : kinds) {
    const auto owned =
        GameItem::instance ? GameItem::instance->GetFindItems_Kind(kind, false) : SharedItems();
    if (!owned.empty()) return owned.front()->item_category;
  }
  return {};
}

// Opens the bag with the items that fit into the slot at the top.
void OpenBag(ItemSortType fitting, ItemCategory tab = ItemCategory::CONSUM) {
  if (!WorldMap_FieldManager::InDungeon()) UI_CharManagement::Open(tab, fitting);
}

void OpenShopAt(const TableDataSystemClientCommand* command) {
  if (!command || WorldMap_FieldManager::InDungeon()) return;
  CommonMethod::showshopcategory = command->listParams.at(0);
  Open(Page::Shop);
}

// A player who owns potions is sent to the bag tab that holds them. One who has none is sent to
// the shop, or gets only a hint in the edition KW.
void OfferPotions() {
  if (const auto tab = TabWith({ItemKind::POTION_DOT, ItemKind::POTION_INSTANT}))
    return OpenBag(ItemSortType::TYPE_POTION, *tab);
  const auto* shop = ClientCommand(potionShopCommand);
  if (!shop || !IsKwEdition()) return OpenShopAt(shop);
  ShowTooltipText("IDS_ClickPotion_Button_Msg");
}

// Returns true if the item's effect is still active. For a talisman, the table names the stat that it gives,
// for other items the buff.
bool IsAtWork(std::uint32_t itemID, const WorldMap_BuffState& buffs) {
  const auto id = static_cast<std::int32_t>(itemID);
  const auto* item = TableManager::instance->tableMaterialItem.GetData(id);
  // An item missing from the table is treated like an ordinary one and checked by its buff.
  if (!item || ItemKind{item->type} != ItemKind::TALISMAN) return UI_CharManagement::CheckGroupBuffID(id);
  return buffs.GivesStat(item->consum_statusID);
}

bool IsUsable(std::uint32_t itemID) {
  return TableManager::instance->tableMaterialItem.GetData(static_cast<std::int32_t>(itemID));
}

} // namespace

// Sends the request. Returns false if the table doesn't have the item.
bool HeroQuickSlots::Use(std::uint32_t slot) {
  if (!IsUsable(ItemInSlot(slot))) return false;
  Request_Use_QuickSlot request(WorldMap_CM_Protocol::FIELD_CM_HERO_USE_QUICKSLOT);
  request.slotID = static_cast<std::uint16_t>(slot);
  SendRequest(request);
  // The mark is set right after sending, so a second tap before the answer can't use another item.
  return isRequested.at(slot) = true;
}

// Returns the seconds for which the hero can't be healed, or 0. Tells the player if it isn't 0.
float HeroQuickSlots::HealingIsBlocked() {
  const float seconds = WorldMap_BuffState::GetBuffTime(healingBlock);
  if (seconds <= 0) return 0;
  Notify("IDS_Condition_HealErr");
  // The mark is dropped during the block, or a request still open would keep the potion locked
  // after the block ends.
  isRequested[potionSlot] = false;
  return seconds;
}

// The order of the checks decides which message the player sees: cool time comes before blocked
// healing, and full HP is reported only if there is a potion to drink. A request still open ends
// the tap silently.
void HeroQuickSlots::TapPotion() {
  if (!hero.CanAct() || hero.IsDie) return;
  if (Cools(E_BUTTONS::ITEM_QUICK_SLOT1)) return Notify("IDS_Item_CoolTime");
  if (!CheckUsePotion(true)) return;
  if (HealingIsBlocked() > 0 || isRequested[potionSlot]) return;
  if (!WorldMap_FieldManager::InDungeon() && !GetQuickSlotCheck(potionSlot)) return OfferPotions();
  // A slot whose potion has run out opens the bag, so that the player can choose another one.
  if (GetItemCount(ItemInSlot(potionSlot)) < 1) return OpenBag(ItemSortType::TYPE_POTION);
  if (!IsUsable(ItemInSlot(potionSlot))) return;
  if (hero.unitData->hp >= hero.unitData->maxHp) return Notify("IDS_Notice2_HPFull");
  Use(potionSlot);
}

void HeroQuickSlots::TapTalisman(E_BUTTONS button, std::uint32_t slot) {
  if (!hero.CanAct() || hero.IsDie) return;
  if (Cools(button)) return Notify("IDS_Item_CoolTime");
  if (isRequested.at(slot)) return;
  // An empty slot leads to the shop only if the player owns no talisman at all. Otherwise the
  // count below decides.
  if (ItemInSlot(slot) == 0 && !TabWith({ItemKind::TALISMAN}))
    return OpenShopAt(ClientCommand(talismanShopCommand));

  const int count = GetItemCount(ItemInSlot(slot));
  // A negative count and zero are different cases: the first opens the bag to choose a talisman,
  // the second only reports that none are left.
  if (count < 0) return OpenBag(ItemSortType::TYPE_TALISMAN);
  if (count == 0) return Notify("IDS_Notice2_TalismanEmpty");
  if (hero.buffState->CheckBuff(StateAttribute::BLEEDING)) return Notify("IDS_BattleSkill_Tip2");
  Use(slot);
}

void HeroQuickSlots::StartAuto() {
  // Running routines are stopped first, or a second call would leave two of them using the same
  // slots.
  StopAuto();
  potions = hero.StartRoutine(UsePotions());
  for (std::uint32_t slot = 1; slot < quickSlots && UI_Buttons::instance; ++slot)
    UI_Buttons::instance->SetActiveGameObject(ButtonOfQuickSlot(slot), "lbl_AutoText", false);
  if (usesTalismans) talismans = hero.StartRoutine(UseTalismans());
}

void HeroQuickSlots::StopAuto() {
  potions.Stop();
  talismans.Stop();
}

void HeroQuickSlots::ReadSettings() {
  usesTalismans = GameOption::instance && GameOption::instance->autoTalisman;
}

void HeroQuickSlots::SwitchTalismans(bool on) {
  LogMgr::Log(LogEnum::Default, "Auto Use Talisman = {0}", on ? "True" : "False");
  // Setting the same value again returns early, so the running routine isn't restarted and doesn't
  // repeat its initial wait.
  if (std::exchange(usesTalismans, on) == on) return;
  talismans.Stop();
  if (on) talismans = hero.StartRoutine(UseTalismans());
}

// The threshold is a percentage of the maximum. At 50, a hero with 400 of 1000 HP is at 40 and
// needs a potion, while one with 600 doesn't. The maximum counts as at least 1 to avoid a division
// by zero.
bool HeroQuickSlots::NeedsPotion() const {
  const int threshold = GameOption::instance ? GameOption::instance->autoPotionUse : usualPotionThreshold;
  return hero.unitData->hp < hero.unitData->maxHp &&
         static_cast<float>(threshold) >= static_cast<float>(hero.unitData->hp) * 100 /
                                              static_cast<float>(std::max(hero.unitData->maxHp, 1));
}

Routine HeroQuickSlots::UsePotions() {
  // The permission is read once per start. If it is missing, the routine ends at once, and a later
  // change needs another StartAuto.
  const bool isAllowed = CheckUsePotion(false);
  while (isAllowed && !hero.IsDie) {
    if (Cools(E_BUTTONS::ITEM_QUICK_SLOT1) || !NeedsPotion()) {
      co_await Seconds(1);
    } else if (const float blocked = HealingIsBlocked(); blocked > 0) {
      // The extra second makes the next check fall after the block has ended, so the notice isn't
      // repeated just before.
      co_await Seconds(blocked + 1);
    } else {
      const bool hasPotion = GetItemCount(ItemInSlot(potionSlot)) >= 1;
      // Use comes last because it sends the request: it must not run without a potion or while an
      // earlier request is open.
      const bool drinks = hasPotion && !isRequested[potionSlot] && Use(potionSlot);
      co_await Seconds(drinks ? 1 : 0);
    }
  }
}

bool HeroQuickSlots::RenewTalisman(std::uint32_t slot) {
  if (isRequested[slot]) return false;
  const std::uint32_t talisman = ItemInSlot(slot);
  const int count = GetItemCount(talisman);
  if (count == 0) Notify("IDS_Notice2_TalismanEmpty");
  // Returns true only if a request was sent. The talisman must be in stock, its effect must have
  // ended and no lesson may be running.
  return count > 0 && !IsAtWork(talisman, *hero.buffState) && !IsLessonRunning() && Use(slot);
}

Routine HeroQuickSlots::UseTalismans() {
  // wait for the list of buffs, or a talisman would be used although its effect is still active
  co_await Seconds(secondsToHearOfBuffs);
  while (usesTalismans && !hero.IsDie) {
    for (std::uint32_t slot = 1; slot < quickSlots; ++slot) {
      // After a request, the loop goes straight on to the next slot. A talisman that is ready but
      // wasn't used costs one frame.
      if (!Cools(ButtonOfQuickSlot(slot)) && !RenewTalisman(slot)) co_await NextFrame();
    }
    co_await Seconds(1);
  }
}

void WorldMap_PC_Controller::BtnEventUsePotion() {
  quickSlotUse->TapPotion();
}

void WorldMap_PC_Controller::BtnEventUseTalisman(E_BUTTONS button, std::uint32_t slot) {
  quickSlotUse->TapTalisman(button, slot);
}

void WorldMap_PC_Controller::SetAutoQuickSlot() {
  if (isLocalPlayer) quickSlotUse->StartAuto();
}

void WorldMap_PC_Controller::StopQuickSlotAuto() {
  quickSlotUse->StopAuto();
}

void WorldMap_PC_Controller::AutoUseTalismanSetting(bool on) {
  quickSlotUse->SwitchTalismans(on);
}

void WorldMap_PC_Controller::ResetQuickSlotPacket() {
  // Without this, slots whose request got no answer would refuse taps and automatic use alike.
  quickSlotUse->isRequested.fill(false);
}

void WorldMap_PC_Controller::ResetPotionQuickSlotPacket() {
  quickSlotUse->isRequested[potionSlot] = false;
}
