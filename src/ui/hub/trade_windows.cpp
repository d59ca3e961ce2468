// The hub's openers for shop and market, and for the services of townspeople.
#include "core/common_method.h"
#include "core/events/common_event.h"
#include "core/events/event_manager.h"
#include "core/settings/edition.h"
#include "engine/widgets/button.h"
#include "engine/widgets/sprite.h"
#include "features/chat/chat_display.h"
#include "features/crafting/ui_normal_make_item.h"
#include "features/market/ui_market.h"
#include "features/quest/quest_gate.h"
#include "features/quest/ui_boss_info.h"
#include "features/shop/ui_store_manager.h"
#include "features/storage/ui_storage.h"
#include "net/ask_once.h"
#include "net/send_request.h"
#include "player/account/quest_info.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "protocol/items/account_storage.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/rows/guide_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/shop_tables.h"
#include "tables/rows/skill_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/back_entry.h"
#include "ui/hub/opening.h"
#include "ui/hub/support_manager.h"
#include "ui/menu/event_delegate.h"
#include "ui/popups/common_events.h"
#include "ui/popups/ui_common.h"
#include "ui/widgets/ui_utility.h"

using enum WorldMap_CM_Protocol;

// Keeps the question of two prices on the back stack while it is open.
class TwoCostPopup : public Component {
 public:
  static void Describe(Kind<TwoCostPopup>&) {}
  // OpenTwoCostButton adds this component to the finished copy of the popup, and that puts the
  // entry on the popup stack. The template itself needs no such component.
  void OnCreate() override {
    backEntry.Open(UI_POPUP_STATE::COMMONE_POPUP_TWO_BUTTON_COST, {this, &TwoCostPopup::Close});
  }

 private:
  // Runs neither of the two choices, so the back key has the same effect as the cancel button.
  void Close() { Object().Destroy(); }

  // As a member, the entry lives exactly as long as this component.
  BackEntry backEntry;
};
COMPONENT(TwoCostPopup);

namespace {

using Hub = SupportManager;

// OpenTwoCostButton gives the popup this name, and CloseTwoCostButton finds it by the name alone.
// Both have to use the same one.
constexpr std::string_view twoCostName = "TwoCostButton";

// Fills one of the two buttons with its price, its text and the icon of its currency. If the table
// has no row for the currency, the icon of the template stays.
void OfferPrice(const SceneObject& button, WealthType type, int cost, std::string_view text,
                std::function<void()> choose) {
  CommonMethod::UpdateUILabel(button, "LabelCost", CommonMethod::GetCommaText(cost));
  CommonMethod::UpdateUILabel(button, "Label_CostDesc", text);
  if (const auto* wealth = TableManager::instance->tableDataWealth.GetData(static_cast<std::int32_t>(type)))
    CommonMethod::SetSprite(FindWidget<Sprite>(button, "SpriteIcn"), wealth->IconImage);
  // An empty choose leaves the button's clicks as they are. Nothing in this function closes the
  // popup after a choice.
  if (choose) button.Get<Button>()->click.Set(std::move(choose));
}

} // namespace

// Once ShopManagerInit is true, this returns at once. While it is false, every call tries again,
// so a failure isn't final. Callers must not touch the store after false.
bool SupportManager::InitStoreManagerUI() {
  if (ShopManagerInit || InitializeStoreManager()) return true;
  LogMgr::LogError(LogEnum::Default, "ShopMgr Initialize Fail");
  // After a failure, the category to show falls back to the crystals.
  CommonMethod::showshopcategory = crystalCategory;
  return false;
}

// Passes -1 in place of a category; GoShopSub is the way in for callers that want a certain one.
void SupportManager::OpenShop(bool gotoMissionStore) {
  if (WaitsForQuest(11023, 33)) return; // it teaches the shop
  if (InitStoreManagerUI()) CommonMethod::GoShop(gotoMissionStore, -1);
}

// Unlike OpenShop, this doesn't wait for the quest. It uses the store's instance without a check,
// so it relies on InitStoreManagerUI returning true only when the store exists.
void SupportManager::GoShopSub(bool gotoMissionStore, int shopCategory) {
  if (InitStoreManagerUI()) UI_StoreManager::instance->OpenStore(true, gotoMissionStore, shopCategory);
}

// Shows one question with two ways to pay: everything numbered 01 goes with left, everything
// numbered 02 with right. Does nothing if UI_Common or the popup can't be had, and then neither
// function is ever called.
void SupportManager::OpenTwoCostButton(std::string_view _title, std::string_view _desc,
                                       WealthType _costType01, WealthType _costType02, int _cost01,
                                       int _cost02, std::string_view _costDesc1, std::string_view _costDesc2,
                                       std::function<void()> left, std::function<void()> right) {
  if (!UI_Common::instance) return;
  const auto popup = UI_Common::CreateUIPrefab("Prefabs/OutGame/OutGame_Common/Popup_TwoCostButton",
                                               twoCostName, UI_Common::instance->Object());
  if (!popup) return;
  popup->Add<TwoCostPopup>();
  CommonMethod::UpdateUILabel(*popup, "Frame/LabelTitle", _title);
  CommonMethod::UpdateUILabel(*popup, "Frame/LabelContent", _desc);
  // The children are used without a check, so the template has to keep these paths. Each function
  // is moved, because only its own button needs it.
  OfferPrice(*popup->Find("Frame/ConfirmButton_01"), _costType01, _cost01, _costDesc1, std::move(left));
  OfferPrice(*popup->Find("Frame/ConfirmButton_02"), _costType02, _cost02, _costDesc2, std::move(right));
  // The handler looks the popup up by name when it is clicked, and so holds no reference to it.
  FindWidget<Button>(*popup, "Frame/CancelButton")->click.Add(*this, [this] { CloseTwoCostButton(); });
}

// Does nothing if no popup of that name is there, so it may be called twice or after the back key
// has closed the question.
void SupportManager::CloseTwoCostButton() {
  if (!UI_Common::instance) return;
  if (const auto popup = UI_Common::instance->Object().Find(twoCostName)) popup->Destroy();
}
