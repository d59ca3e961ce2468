// Server answers about sold and used items and the hero's stats, and how the character window shows them.
#include "core/events/notices.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/widgets/scroll_view.h"
#include "gear/bag/items_in_bag.h"
#include "gear/bag/ui_char_equip.h"
#include "gear/bag/ui_char_management.h"
#include "gear/bag/ui_inventory.h"
#include "gear/bag/ui_panel_sell_item.h"
#include "gear/gear_hooks.h"
#include "gear/hero/ui_panel_status_info.h"
#include "gear/items/ui_popup_etc_item_info.h"
#include "gear/skills/ui_skill_management.h"
#include "gear/upgrade/ui_popup_upgrade_cost_item.h"
#include "net/packet_handlers.h"
#include "player/account/bought_stats.h"
#include "player/account/unseen_gains.h"
#include "player/account/user_info.h"
#include "player/changes.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "player/records_of.h"
#include "protocol/hero/skill_books.h"
#include "protocol/hero/skills.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "ui/popups/alerts.h"

using CharWindow = UI_CharManagement;
using Sound = SoundDefine::FX;

namespace {

void RemoveItems(std::span<const std::uint64_t> ids) {
  // The server sends ids as unsigned numbers, while the bag looks them up as signed ones.
  for (const std::uint64_t id : ids) Bag().RemoveInventoryItemData(static_cast<std::int64_t>(id));
}

// Fixes the order strength, dexterity, intelligence, vital. KeepStats relies on it when it passes
// on the places 0 to 3.
std::array<std::uint32_t, 4> ByStat(const CSPACKET_HEROINFO_STAT& points) {
  return {points.strength, points.dexterity, points.intelligence, points.vital};
}

// Stores the number of unspent points, and updates their red dot.
void KeepPointsLeft(std::uint32_t points) {
  UserInfo::instance().UpdateUnitData_StatPoint(static_cast<std::int32_t>(points));
  NoteGain(&UnseenGains::statPoints, points != 0);
}

// `own` are the hero's basic points, `placed` those that the player has distributed, `bought` those from
// potions.
void KeepStats(const std::array<std::uint32_t, 4>& own, const std::array<std::uint32_t, 4>& placed,
               const std::array<std::uint32_t, 4>& bought) {
  UserInfo& user = UserInfo::instance();
  // With 10 basic, 5 placed and 2 bought points in a stat, `spent` gives 15 for the hero's record
  // and `all` gives 17 for the character.
  const auto spent = [&](std::size_t stat) { return static_cast<std::int32_t>(own[stat] + placed[stat]); };
  const auto all = [&](std::size_t stat) { return spent(stat) + static_cast<std::int32_t>(bought[stat]); };
  user.UpdateCharacter_BasicStat(all(0), all(1), all(2), all(3), false);
  // The hero's record leaves out the bought points, because a reset doesn't take them back.
  user.UpdateUnitData_BasicStat(spent(0), spent(1), spent(2), spent(3));
}

void KeepBought(const std::array<std::uint32_t, 4>& points) {
  // Stored with the hero and not in the window, so ShowBoughtPoints finds the points even if they
  // arrived before the window existed.
  ThisHero().Of<BoughtStats>().potionStatus = points;
  if (CharWindow::instance) CharWindow::instance->ShowBoughtPoints();
}

void KeepStats(const Receive_Hero_Stat_Info& answer) {
  KeepBought(ByStat(answer.rBuyStatPoint));
  KeepStats(ByStat(answer.basic_stat_point), ByStat(answer.alloc_stat_point), ByStat(answer.rBuyStatPoint));
  KeepPointsLeft(answer.remain_point);
}

// Like the record in KeepStats, this sum leaves out the bought points. user_select_stat has the
// same order of stats as ByStat.
void KeepBodyStats(const CSPACKET_HERO_STATWINDOW_ALLINFO& body) {
  const auto& placed = body.user_select_stat;
  UserInfo::instance().UpdateUnitData_BasicStat(body.strength + placed[0], body.dexterity + placed[1],
                                                body.intelligence + placed[2], body.vital + placed[3]);
}

// Returns true if using an item that raises this stat plays a sound.
bool IsHeard(std::int32_t stat) {
  // Both ends of each range belong to it: 300 and 420 are heard, 421 and 2006 are not.
  return (stat >= 300 && stat <= 420) || (stat >= 2007 && stat <= 2010);
}

} // namespace

void UI_CharManagement::OnSold(std::span<const std::uint64_t> items) {
  SoundManager::Play(Sound::SELL);
  if (upgradeCostItemPopup->isActivePanel) upgradeCostItemPopup->UpdateUpgradeCostItem(nullptr);
  // Popups about the sold items go before the bag is listed anew, so none of them is left showing
  // an item that the player no longer has.
  ClosePopupsAbout(items);
  // On other tabs the picked items stay, because there they belong to that tab's own task.
  if (CurTap == CHAR_MANAGEMENT_TAB::INVEN) ClearMultiSelectItem();
  RefreshInventory();
}

void UI_CharManagement::OnTakenApart(std::span<const std::uint64_t> pieces) {
  ClosePopupsAbout(pieces);
  // The tab for taking many pieces apart is left once the answer is there; any other tab just
  // lists the bag again.
  CurTap == CHAR_MANAGEMENT_TAB::ALL_DISASSEMBLE ? BackButtonClick() : RefreshInventory();
}

// Updates the item's popup, if it still shows that item.
void UI_CharManagement::OnItemUsed(const SharedItem& item, bool isPopupKept) {
  // Compares table ids, because KeepLeft makes a new object for each answer and pointers would
  // never match. itemInfo is read only while the popup is open.
  if (!etcItemPopup->IsOpen() || etcItemPopup->itemInfo->GetTableID() != item->GetTableID()) return;
  // A used up stack closes the popup even if the caller wanted to keep it.
  if (!isPopupKept || item->GetAmount() == 0) return CloseEtcItemPopup();
  // The new object holds the new amount. Without this line, the selection would go on pointing at
  // the old one.
  SelectedItem = item;
  etcItemPopup->InitPopup(item);
}

void UI_CharManagement::Complete_ExpendInven() {
  SoundManager::Play(Sound::EQUIPITEM);
  if (invenPanel) invenPanel->UpdateInvenSize();
  NotifyChanged(Change::Bag);
  // Also lets the character turn again, which OpenBuyInvenPopup has stopped.
  CloseBuyInvenPopup();
}

// Enables or disables scrolling of the bag. A lesson disables it while it points at an item.
void UI_CharManagement::ScrollVeiwState(bool isEnabled) {
  // Without a bag panel the view is null and the call does nothing.
  const auto view = invenPanel ? invenPanel->scroll_item->GetScrollViewComponent() : nullptr;
  if (!view) return;
  if (!isEnabled) view->Reset();
  view->SetEnabled(isEnabled);
}

void UI_CharManagement::UpdateMineExp() {
  if (statusPanel) statusPanel->SetMineInfo();
}

// Opens the tab of stats if the player has asked for it and hasn't opened another one since.
void UI_CharManagement::ShowAllStats() {
  using enum CHAR_MANAGEMENT_TAB;
  const bool isAskedFor = sendType == eINVEN_PACKET_SEND_TYPE::STATUS;
  // Reset before the check of IsInventory. An answer that comes while the bag is closed thus uses
  // up the request, and a later one doesn't open the tab unasked.
  if (isAskedFor) sendType = eINVEN_PACKET_SEND_TYPE::NONE;
  if (!IsInventory) return;
  // If the tab is already open, it is refreshed in place instead of being opened again.
  if (CurTap == STATUS_INFO) {
    statusPanel->UpdateStatusInfo();
  } else if (isAskedFor) {
    ShowTap(STATUS_INFO, true);
  }
  // Runs for unasked answers too, since the stats may have changed on any tab.
  UpdateMiniStat();
  equipPanel->AttributeSetting();
}

void UI_CharManagement::ShowBoughtPoints() {
  if (!statusPanel) return;
  // `stat` counts along with the loop, so each value goes to the panel under its place in
  // potionStatus.
  for (int stat = 0; const std::uint32_t bought : ThisHero().Of<BoughtStats>().potionStatus)
    statusPanel->SetPlusValue(stat++, bought);
}

void UI_CharManagement::OnStatsChanged() {
  // The panel is updated whether or not the bag is showing; the small display of stats only while
  // it is.
  if (statusPanel) statusPanel->UpdateStatusUp(curCharId, true);
  if (IsInventory) UpdateMiniStat();
}

namespace {

using enum WorldMap_SM_Protocol;

void Complete_SellItem_MMO(const Receive_Inven_Equip_SellItem& answer) {
  // The answer holds the new total and not the proceeds, so the gold is set and never added up.
  UserInfo::instance().SetGoods(WealthType::Gold, answer.final_gold);
  // The bag is corrected before the window is looked for, so it stays right if the player has
  // closed the window in the meantime.
  RemoveItems(answer.item_list);
  const auto window = CharWindow::Opened();
  if (!window) return;
  // The sale panel is filled again only now that the sold items are gone from the bag.
  if (window->panel_SellItem->isActivePanel)
    window->panel_SellItem->InitSellItem(window->category_tab, window->item_slot_size);
  window->OnSold(answer.item_list);
}

void Complete_SellCostItem_MMO(const Receive_Inven_Count_SellItem& answer) {
  UserInfo::instance().SetGoods(WealthType::Gold, answer.info.final_gold);
  const auto id = static_cast<std::int32_t>(answer.info.item_id);
  // Stacks use their table id as their unique id as well, hence the same number twice. For the
  // same reason OnSold can take item_id below as if it were a unique id.
  if (const SharedItem stack = Bag().GetInventoryItem(id, id)) {
    // item_value is what is left of the stack, not what was sold.
    stack->SetAmount(answer.info.item_value);
    Bag().AddInventoryItemData(stack, false);
  }
  if (const auto window = CharWindow::Opened())
    window->OnSold(std::array{std::uint64_t{answer.info.item_id}});
}

void Complete_SellSkillSecretBook_MMO(const Receive_Inven_SkillBook_SellItem& answer) {
  UserInfo::instance().SetGoods(WealthType::Gold, answer.final_gold);
  RemoveItems(answer.item_list);
  if (const auto window = CharWindow::Opened()) window->OnSold(answer.item_list);
  // The skill window is told on its own, so it hears of the sale even if the character window is
  // closed.
  if (UI_SkillManagement::instance) UI_SkillManagement::instance->CompleteEquipSkillSecretBook();
}

// Replaces the bag's entry with a new item that holds the amount left, and does so with or without
// a window. `isPopupKept` only decides whether the item's popup stays open while some are left.
void KeepLeft(std::uint32_t id, std::uint32_t left, bool isPopupKept) {
  const auto tableId = static_cast<std::int32_t>(id);
  const SharedItem item =
      MakeItem(GameItem::GetItemType_ProductType(tableId), tableId, tableId, static_cast<std::int32_t>(left));
  Bag().AddInventoryItemData(item, false);
  if (const auto window = CharWindow::Opened()) window->OnItemUsed(item, isPopupKept);
}

void AnnounceUse(const TableDataMaterialItem& item) {
  // name_kor is a key for Text, which looks up the name before it is put into the message.
  CommonMethod::CreateEventOpenSystemNotice(Text("IDS_RewardBuff_UseEffect", Text(item.name_kor)));
}

// Returns true if no other message tells the player what using such an item has changed.
bool IsUsedSilently(ItemKind kind) {
  return kind == ItemKind::STATUS_POTION || kind == ItemKind::TICKET_NAME_TITLE ||
         kind == ItemKind::INVEN_EXPEND_TICKET;
}

// Closes the item's popup after each use, and announces the use only for kinds that would
// otherwise change something without a word.
void Complete_UseItem(const Receive_Item_Use& answer) {
  KeepLeft(answer.itemID, answer.item_value, false);
  TakeQuestScrolls(answer);
  const auto* row = MaterialRow(static_cast<std::int32_t>(answer.itemID));
  if (row && IsUsedSilently(ItemKind{row->type})) AnnounceUse(*row);
}

// Keeps the popup open while some are left, so the player can use the next one at once. Here each
// item with a row is announced, whatever its kind.
void Complete_UseItem(const Receive_Inven_Count_Use& answer) {
  KeepLeft(answer.info.item_id, answer.info.item_final_qty, true);
  const auto* row = MaterialRow(static_cast<std::int32_t>(answer.info.item_id));
  if (!row) return;
  AnnounceUse(*row);
  if (IsHeard(row->consum_statusID)) SoundManager::Play(Sound::IMPACT_SHOP_BUY);
}

// Everything is stored before the window is told, because ShowAllStats is given no values and has
// to find them in place.
void Complete_ShowStatusWindow(const Receive_Hero_StatWindow_AllInfos& answer) {
  UserInfo::instance().SetPlayerStatusData(answer);
  KeepBodyStats(answer.info);
  KeepBought(answer.info.nUserBuyStat);
  if (CharWindow::instance) CharWindow::instance->ShowAllStats();
}

void Complete_Stat_Info_MMO(const Receive_Hero_Stat_Info& answer) {
  KeepStats(answer);
  if (const auto window = CharWindow::Opened()) window->UpdateMiniStat();
}

// The common end of distributing and resetting points. Call it after the new stats are stored,
// since OnStatsChanged receives none of them.
void ShowNewStats(std::string_view message) {
  SoundManager::Play(Sound::CHA_STATUP);
  ShowTooltipText(message);
  if (CharWindow::instance) CharWindow::instance->OnStatsChanged();
}

void Complete_ChangeStat_MMO(const Receive_Hero_Stat_Set& answer) {
  KeepStats(answer);
  ShowNewStats("IDS_Status_Msg_DistrComplete");
}

void Complete_ChangeStat_MMO(const Receive_Hero_Stat_Reset& answer) {
  // A reset leaves no placed points, so `{}` stands for four zeros. The bought points come from
  // the stored ones: with 10 basic and 2 bought points the character gets 12 and the record 10.
  KeepStats(ByStat(answer.basic_stat_point), {}, ThisHero().Of<BoughtStats>().potionStatus);
  // After a reset, all_point is the number of points that the player can distribute again.
  KeepPointsLeft(answer.all_point);
  ShowNewStats("IDS_Status_Msg_InitComplete");
}

// Creating these constants at start-up hands over the functions that register the handlers.
// Nothing else needs to refer to them by name.
const PacketFamily sales(PacketFamily::Everywhere, [](PacketHandlers& handlers) {
  handlers.On<Receive_Inven_Equip_SellItem>({SM_INVEN_EQUIP_SELLITEM}, Complete_SellItem_MMO);
  handlers.On<Receive_Inven_Count_SellItem>({SM_INVEN_COUNT_SELLITEM}, Complete_SellCostItem_MMO);
  handlers.On<Receive_Inven_SkillBook_SellItem>({SM_INVEN_SKILLBOOK_SELLITEM},
                                                Complete_SellSkillSecretBook_MMO);
});

const PacketFamily uses(PacketFamily::Everywhere, [](PacketHandlers& handlers) {
  // The lambda picks the overload by the type of the answer; the bare name would stand for two
  // functions.
  handlers.On<Receive_Inven_Count_Use>({SM_INVEN_COUNT_USE}, [](const auto& use) { Complete_UseItem(use); });
  // The lobby and the field send the same answer under different ids, and one handler serves both.
  handlers.On<Receive_Item_Use>({LOBBY_SM_ITEM_USE, FIELD_SM_ITEM_USE},
                                [](const auto& use) { Complete_UseItem(use); });
});

const PacketFamily stats(PacketFamily::Everywhere, [](PacketHandlers& handlers) {
  // Serves two types of answers: each registration below calls the overload that fits its own
  // type.
  const auto change = [](const auto& answer) { Complete_ChangeStat_MMO(answer); };
  handlers.On<Receive_Hero_StatWindow_AllInfos>({SM_HERO_STATWINDOW_ALLINFOS}, Complete_ShowStatusWindow);
  handlers.On<Receive_Hero_Stat_Info>({SM_HERO_STAT_INFO}, Complete_Stat_Info_MMO);
  handlers.On<Receive_Hero_Stat_Reset>({SM_HERO_STAT_RESET}, change);
  handlers.On<Receive_Hero_Stat_Set>({SM_HERO_STAT_SET}, change);
});

} // namespace
