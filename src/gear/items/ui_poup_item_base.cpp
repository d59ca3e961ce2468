/*
 * Provides what the item popups share: the stored item, its head, the access to buttons by name,
 * and the steps that turn equipment into a token and lock or unlock it. SetInfoData must come
 * first, because the other methods work on itemInfo. SetNftItem picks the caption of the token
 * button from the item's token state, and OnClickNftItem branches on the same state. Each branch
 * asks the player about a fee and, after a yes, passes on the item's id and sends the wallet
 * request for that step.
 */
#include "gear/items/ui_poup_item_base.h"

#include "core/helpers/log_mgr.h"
#include "core/settings/game_option.h"
#include "engine/base/replaced.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "gear/items/item_head.h"
#include "gear/items/token_wallet.h"
#include "player/account/user_info.h"
#include "player/account/wallet_board.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/system_values.h"
#include "ui/popups/alerts.h"
#include "ui/popups/questions.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_PoupItemBase);

using enum CommonClass::ItemInfo::NftItemState;
using enum WorldMap_CM_Protocol;

namespace {

constexpr std::string_view tokenTitle = "IDS_MadeNftItem_Msg01";

// Asks the question only if the player's cash covers the fee. With a fee of 100, a player with 100
// is asked, and one with 99 gets a notice with a single button and onPaid never runs. Nothing is
// deducted here.
void AskFee(std::int32_t variable, std::string_view question, VoidVoidDelegate onPaid) {
  const std::int32_t fee = SystemVariable(variable);
  const bool affordable = UserInfo::instance().GetCash() >= fee;
  const std::string text = Text(affordable ? question : "IDS_MadeNftItem_Msg12", std::to_string(fee));
  if (affordable) return AskPlayer({.title = tokenTitle, .text = text, .onYes = std::move(onPaid)});
  CommonMethod::CreateEventOpenTitlePopup_OneBtn({.title = Text(tokenTitle), .text = text});
}

// A wanted value of 0 means no requirement. If 7 is wanted, a value of 6 returns the text with 7,
// and a value of 7 returns an empty one.
std::string Unmet(std::string_view key, std::int32_t value, std::int32_t wanted) {
  return wanted != 0 && value < wanted ? Text(key, std::to_string(wanted)) : "";
}

} // namespace

void UI_PoupItemBase::Describe(Kind<UI_PoupItemBase>& kind) {
  kind.Member("lbName", &UI_PoupItemBase::lbName);
  kind.Member("bgGrade", &UI_PoupItemBase::bgGrade);
  kind.Operation("OnClickNftItem", &UI_PoupItemBase::OnClickNftItem);
}

void UI_PoupItemBase::SetInfoData(const SharedItem& item) {
  // Only the head is reset; itemInfo and partType keep their old values. Callers must therefore
  // check the item themselves before they go on.
  if (!item) return SetInfoData_Default();
  itemInfo = item;
  partType = item->item_kind;
  ShowItemHead(*item, bgGrade, lbName);
}

void UI_PoupItemBase::SetInfoData_Default() {
  // Both widgets are optional, so a popup may leave out either one.
  if (bgGrade) bgGrade->SetName("headline_bg_01");
  if (!lbName) return;
  lbName->color = GameItem::GetItemGradeColor(0);
  lbName->SetText("");
}

// Gives ShowButtons a clean start, since that changes only the buttons it is given.
void UI_PoupItemBase::HideButtons() {
  for (const Ref<SceneObject>& button : buttons->Children()) button->SetActive(false);
}

void UI_PoupItemBase::ShowButtons(std::initializer_list<std::string_view> names, bool shown) {
  for (const std::string_view name : names) SetShown(buttons->Find(name), shown);
}

// The button keeps the text and returns it whenever it asks, so the reason must be set again when
// the item changes. The popups pass an empty text if the action is allowed.
void UI_PoupItemBase::AllowButtonUnless(std::string_view name, std::string reason) {
  if (const auto button = FindWidget<DimButton>(*buttons, name))
    button->AllowUnless([reason = std::move(reason)] { return reason; });
}

void UI_PoupItemBase::SetNftItem() {
  // Start hidden, so that each early return below leaves the button hidden.
  SetShown(nftItemButton, false);
  // Worn items get no token button, nor does any item while the option for this part of the
  // interface is off.
  if (!nftItemButton || !itemInfo || itemInfo->isEquip || !GameOption::instance ||
      !GameOption::instance->isShowP2EUI)
    return;
  const auto state = itemInfo->GetNftItemState();
  const auto* row = EquipmentRow(itemInfo->GetTableID());
  if (!row) return; // wallets contain equipment only: the server refuses to unlock other tokens
  // useNft decides only about making a new token. An item that already is one keeps its button
  // even if the value is 0.
  if (state == NonNftItem && row->useNft == 0) return;
  SetShown(nftItemButton, true);
  if (!labelNftItem) return;
  labelNftItem->SetText(Text(state == LockedNftItem     ? "IDS_NFTItem_Lock"
                             : state == UnlockedNftItem ? "IDS_NFTItem_UnLock"
                                                        : tokenTitle));
}

void UI_PoupItemBase::OnClickNftItem() {
  // UI_PopupItemInfo answers true without an item and in the market, so there the switch below
  // always has an item to read.
  if (IsInert()) return;
  switch (itemInfo->GetNftItemState()) {
    case NonNftItem:
      return OnClickNonNftItem();
    case LockedNftItem:
      return OnClickLockedNftItem();
    case UnlockedNftItem:
      return OnClickUnockedNftItem();
  }
}

void UI_PoupItemBase::OnClickNonNftItem() {
  const auto* row = itemInfo ? EquipmentRow(itemInfo->GetTableID()) : nullptr;
  // The equipment data is needed because GetNftCreateFailedString reads the enchant level from it.
  if (!row || row->useNft == 0 || !itemInfo->equip_item) return;
  if (const std::string unmet = GetNftCreateFailedString(*row); !unmet.empty())
    return CommonMethod::CreateEventOpenTitlePopup_OneBtn(
        {.title = Text(tokenTitle), .text = unmet, .onYes = [] {
           LogMgr::Log(LogEnum::KestrixSdk, "OnClickNonNftItem");
         }});
  // The callback holds a copy of the id and not the popup, so the answer still concerns this item
  // if the popup shows another one by then.
  AskFee(VariableId::tokenPrice, "IDS_MadeNftItem_Msg08", [id = itemInfo->GetUniqueID()] {
    KestrixBlackboard::Ask(id, "");
    AskWallet(CM_NFT_MINT_INFO);
  });
}

void UI_PoupItemBase::OnClickLockedNftItem() {
  if (!itemInfo) return;
  AskFee(VariableId::tokenUnlockPrice, "IDS_MadeNftItem_Msg09", [id = itemInfo->GetUniqueID()] {
    // The token is looked up only after the player has agreed, not when the question opens.
    KestrixBlackboard::Ask(id, GameItem::instance->GetNftLockedToken(static_cast<std::uint64_t>(id)));
    AskWallet(CM_NFT_UNLOCK_INFO);
  });
}

void UI_PoupItemBase::OnClickUnockedNftItem() {
  if (!itemInfo) return;
  // The mirror image of the locked case: an unlocked token is offered the lock, with its own fee.
  AskFee(VariableId::tokenLockPrice, "IDS_MadeNftItem_Msg10", [id = itemInfo->GetUniqueID()] {
    KestrixBlackboard::Ask(id, GameItem::instance->GetNftUnlockedToken(static_cast<std::uint64_t>(id)));
    AskWallet(CM_NFT_LOCK_INFO);
  });
}

// Returns one text with all unmet requirements, or an empty one if the item qualifies. The caller
// must have checked itemInfo and equip_item.
std::string UI_PoupItemBase::GetNftCreateFailedString(const TableDataBaseItem& row) const {
  const std::string level = Unmet("IDS_MadeNftItem_Msg02", itemInfo->GetLevel(), row.useNftValue1);
  const std::string enchant =
      Unmet("IDS_MadeNftItem_Msg03", itemInfo->equip_item->enchant_level, row.useNftValue2);
  const std::string grade = Unmet("IDS_MadeNftItem_Msg04", itemInfo->grade, row.useNftValue3);
  if (level.empty() && enchant.empty() && grade.empty()) return "";
  std::string text = Text("IDS_MadeNftItem_Msg05");
  // The text holds a mark for each requirement. If only the level is too low, [s1] becomes its
  // message, while [s2] and [s3] are replaced by empty texts and vanish.
  for (const auto& [mark, part] :
       {std::pair<std::string_view, const std::string&>("[s1]", level), {"[s2]", enchant}, {"[s3]", grade}})
    text = Replaced(std::move(text), mark, part);
  return text;
}
