/*
 * Keeps the amounts in the top bar up to date and opens the shop or the help from it. OnFrame
 * compares each amount with the one shown last, and writes only the labels that differ. The shop
 * is opened through two shared variables, which OpenShopAt sets before it opens the page.
 */
#include "ui/widgets/top_bar.h"

#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "net/world_map_packet_manager.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/stats/number_texts.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "ui/hub/helper_type.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"
#include "ui/hub/shortcuts.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(TopBar);

void TopBar::Amount::Describe(RecordMembers<Amount>& members) {
  members.Member("label", &Amount::label);
  members.Member("icon", &Amount::icon);
  members.Member("wealth", &Amount::wealth);
}

void TopBar::Describe(Kind<TopBar>& kind) {
  kind.Member("help", &TopBar::help);
  kind.Member("amount", &TopBar::amounts);
  kind.Operation("OnClickGold", &TopBar::OnClickGold);
  kind.Operation("OnClickCrystal", &TopBar::OnClickCrystal);
  kind.Operation("OnClickHelp", &TopBar::OnClickHelp);
}

void TopBar::OnCreate() {
  // Without a help type, the help button stays as the template has it.
  if (help == HelperType::NONE) return;
  const auto button = Object().Find("InfoGroup/Group_Helper");
  SetShown(button, true);
  CommonMethod::SetShowHelperButton(button);
}

void TopBar::OnFrame() {
  const UserInfo& user = UserInfo::instance();
  if (!user.HasAccount()) return;
  for (Amount& amount : amounts) {
    const std::int64_t held = user.GetGoods(amount.wealth);
    // An amount that was never shown is empty and differs from every number, so even a 0 is
    // written the first time.
    if (!amount.label || amount.shown == held) continue;
    amount.label->SetText(CommonMethod::GetCommaText(held));
    amount.shown = held;
  }
}

void TopBar::SetTitle(std::string_view key) {
  if (const auto title = FindWidget<Label>(Object(), "BackGroup/LB_PageName")) title->SetText(Text(key));
}

std::pair<Vec3, Vec3> TopBar::FreeRoom() const {
  // Both groups have to exist, because the results of Find are used without a check.
  const SceneObject &left = *Object().Find("BackGroup"), &purse = *Object().Find("InfoGroup");
  float end = 0; // right end of the title and what is beside it
  for (const Ref<SceneObject>& part : left.Children()) {
    const auto title = part->Get<Label>();
    const Rect bounds = WidgetBounds(*part);
    // A title's box can be wider than its text, so the smaller width counts. Text of width 120 in
    // a box of 300 at x = 80 ends at 200. Other parts count with their full bounds.
    const float right = title ? std::min(title->NaturalSize().x, title->Width()) : bounds.x + bounds.width;
    if (part->Active()) end = std::max(end, part->LocalPosition().x + right);
  }
  // If the currencies are hidden, the room extends to the origin of their group.
  return {left.ToWorld({end, 0, 0}), purse.ToWorld({purse.Active() ? WidgetBounds(purse).x : 0, 0, 0})};
}

void TopBar::SetWealth(std::size_t amount, WealthType wealth) {
  // Throws std::out_of_range if the bar has no such position.
  Amount& changed = amounts.at(amount);
  if (std::exchange(changed.wealth, wealth) == wealth) return;
  // Forgets the old currency's amount, so that the next OnFrame writes the new one.
  changed.shown.reset();
  CommonMethod::SetSprite(changed.icon,
                          GameItem::GetIconSpritePath(ProductType::Goods, static_cast<std::int32_t>(wealth)));
}

void TopBar::OnClickGold() {
  OpenShopAt(goldCategory);
}

void TopBar::OnClickCrystal() {
  OpenShopAt(crystalCategory);
}

void TopBar::OnClickHelp() {
  CommonMethod::CallHelper(help);
}

void OpenShopAt(int category, std::int32_t item) {
  if (!WorldMap_PacketManager::instance) return ShowTooltipText("IDS_Dungeon_ShopErr");
  CommonMethod::showshopcategory = category;
  // Also set when it is 0, so that an item from an earlier call isn't used again.
  CommonMethod::showshopitem = item;
  Open(Page::Shop);
}

void OpenShopFor(std::int32_t currency) {
  constexpr int redCrystalCategory = 7, firstPage = -1;
  // A number that is no known currency is fine here: it takes the default branch.
  switch (WealthType{currency}) {
    case WealthType::Gold:
      return OpenShopAt(goldCategory);
    case WealthType::Crystal:
      return OpenShopAt(crystalCategory);
    case WealthType::Cash:
      return OpenShopAt(redCrystalCategory);
    default:
      return OpenShopAt(firstPage);
  }
}
