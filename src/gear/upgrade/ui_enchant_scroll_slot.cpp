/*
 * Shows one scroll and decides whether enchanting uses it. A scroll that isn't held is never used,
 * and a held main scroll always is. For the others the player's `choice` comes first, and without
 * one the rule from `SetRule` decides. `SetSlot`, `SetRule`, `ForgetChoice` and `Choose` change
 * this state and then call `ShowLook`, which draws the slot from it.
 */
#include "gear/upgrade/ui_enchant_scroll_slot.h"

#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "gear/upgrade/ui_panel_enchant_item.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "ui/popups/alerts.h"
#include "ui/popups/answer_to.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_EnchantScrollSlot);

namespace {

struct ScrollWords {
  std::string_view use, risk; // `risk` says what may happen without the scroll
};

ScrollWords WordsOf(std::int32_t scroll) {
  const auto* row = MaterialRow(scroll);
  // A scroll without a row counts as `MAX` and so gets the default words, which name no risk.
  switch (row ? ItemKind{row->type} : ItemKind::MAX) {
    case ItemKind::ENCHANT_PROTECT_SCROLL:
      return {"IDS_Enchant_ScrollUse_Protect", "IDS_ProtectItem_Desc"};
    case ItemKind::ENCHANT_RATE_SCROLL:
      return {"IDS_Enchant_ScrollUse_Rate", "IDS_RateUpItem_Desc"};
    case ItemKind::ENCHANT_GUARD_SCROLL:
      return {"IDS_Enchant_ScrollUse_Guard", "IDS_GuardItem_Desc"};
    default:
      return {"IDS_Enchant_ScrollUse_Main", {}};
  }
}

} // namespace

void UI_EnchantScrollSlot::Describe(Kind<UI_EnchantScrollSlot>& kind) {
  using Self = UI_EnchantScrollSlot;
  kind.Widget("Icon", &Self::enchantScrollIcon);
  kind.Widget("Name", &Self::itemNameLabel);
  kind.Widget("Amount", &Self::itemAmountLabel);
  kind.Widget("Use", &Self::use);
  kind.Widget("State", &Self::state);
  kind.Widget("Btn_Dimmed", &Self::dimmedButton);
  kind.Widget("Btn_NotUse", &Self::notUseButton);
  kind.Widget("Btn_Change", &Self::changeButton);
  kind.Widget("Effect", &Self::effect);
  kind.Operation("OnClick_SetUse", &Self::OnClick_SetUse);
  kind.Operation("OnClick_SetNotUse", &Self::OnClick_SetNotUse);
  kind.Operation("OnClick_Change", &Self::OnClick_Change);
}

int UI_EnchantScrollSlot::Held() const {
  return itemId > 0 ? GameItem::instance->GetItemAmount_UniqueID(itemId) : 0;
}

bool UI_EnchantScrollSlot::IsUsed() const {
  // With 3 held, `isSpared` true and no choice, the scroll isn't used; once the player chooses it,
  // it is. With 0 held, his choice has no effect.
  return Held() > 0 && (isMain || choice.value_or(!isSpared));
}

void UI_EnchantScrollSlot::SetSlot(std::int32_t scroll, bool main, bool canChange) {
  // Stored even if the slot gets hidden, so that `Held` and `IsUsed` report nothing for an empty
  // slot. The player's choice isn't touched here; `ForgetChoice` clears it.
  itemId = scroll;
  isMain = main;
  Object().SetActive(scroll > 0);
  if (scroll <= 0) return;
  CommonMethod::SetSprite(enchantScrollIcon, GameItem::GetIconSpritePath(ProductType::MaterialItem, scroll));
  itemNameLabel->SetText(GameItem::GetItemName(ProductType::MaterialItem, scroll));
  itemAmountLabel->SetText(fmt::format("x{}", Held()));
  use->SetText(Text(WordsOf(scroll).use));
  changeButton->SetActive(canChange);
  ShowLook();
}

void UI_EnchantScrollSlot::SetRule(bool spared) {
  isSpared = spared;
  ShowLook();
}

void UI_EnchantScrollSlot::ForgetChoice() {
  choice.reset();
  ShowLook();
}

void UI_EnchantScrollSlot::ShowLook() {
  constexpr Color used(0.5f, 0.88f, 0.42f, 1), spared(0.72f, 0.75f, 0.83f, 1);
  // The text for a needless scroll appears if one is held and the rule alone spares it. If the
  // player left it out himself, or none is held, the plain text for a spared scroll is shown.
  state->SetText(Text(IsUsed()                            ? "IDS_Enchant_ScrollUsed"
                      : Held() > 0 && isSpared && !choice ? "IDS_Enchant_ScrollNeedless"
                                                          : "IDS_Enchant_ScrollSpared"));
  state->color = IsUsed() ? used : spared;
  dimmedButton->SetActive(!IsUsed());
  // The main scroll gets no button to switch it off.
  notUseButton->SetActive(!isMain && IsUsed());
}

void UI_EnchantScrollSlot::ShowEffect(bool shown) {
  effect->SetActive(shown && IsUsed());
}

void UI_EnchantScrollSlot::Choose(bool uses) {
  // Stored before the two calls below, so that the look and the panel's new rate can take the
  // choice into account.
  choice = uses;
  ShowLook();
  if (const auto panel = Object().GetAbove<UI_PanelEnchantItem>()) panel->CalculateEnchantRate();
}

void UI_EnchantScrollSlot::OnClick_SetUse() {
  if (!isMain && Held() > 0) Choose(true);
}

void UI_EnchantScrollSlot::OnClick_SetNotUse() {
  const auto panel = Object().GetAbove<UI_PanelEnchantItem>();
  if (isMain || !panel) return;
  // The answer may come after the panel has moved on to another item or this slot to another
  // scroll. The lambda keeps both from the time of the question, and an answer that no longer fits
  // them changes nothing.
  const auto spare = [this, panel, piece = panel->Item(), scroll = itemId] {
    if (panel->Item() == piece && itemId == scroll) Choose(false);
  };
  AskPlayer(
      {.text = Text(WordsOf(itemId).risk), .yes = "IDS_Enchant_LeaveOut", .onYes = AnswerTo(*this, spare)});
}

void UI_EnchantScrollSlot::OnClick_Change() {
  if (const auto panel = Object().GetAbove<UI_PanelEnchantItem>()) panel->ChangeEnchantSlot(*this);
}
