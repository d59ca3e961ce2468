/*
 * Runs the costume window from the request for the goods to the purchase. `Ask` requests the
 * catalogue, and `Handle` stores it and makes the window. A tab or a tapped row ends in
 * `SelectItem`, which dresses the figure and fills the list. `BuyButtonClick` leads through the
 * price question to `Buy`, whose answer marks the costume and posts an event that fills the list
 * again. The catalogue belongs to the account and not to the window, so an answer can be stored
 * after the window has closed.
 */
#include "features/costume_shop/ui_costume_shop.h"

#include "core/events/common_event.h"
#include "core/events/on_event.h"
#include "features/costume_shop/costume_item_data.h"
#include "features/shop/purchases.h"
#include "features/shop/shop_event.h"
#include "features/shop/shop_event_banner.h"
#include "gear/bag/ui_equip_item_slot.h"
#include "gear/bag/ui_inven_tap.h"
#include "gear/hero/character_view_manager.h"
#include "net/ask_once.h"
#include "net/when_reconnected.h"
#include "player/account/user_info.h"
#include "player/changes.h"
#include "player/items/item_info.h"
#include "player/records_of.h"
#include "protocol/shop/shop_purchases.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"
#include "ui/popups/alerts.h"
#include "ui/popups/answer_to.h"
#include "ui/popups/item_popups.h"
#include "ui/popups/questions.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/top_bar.h"

COMPONENT(UI_CostumeShop);

namespace {

// Opening the page only sends the request through `Ask`. The window itself is made in `Handle`,
// when the goods are there.
const PageOf<UI_CostumeShop> shopPage(Page::CostumeShop,
                                      {.path = "Prefabs/OutGame/Store/Costume/UI_CostumeShop",
                                       .disablesChat = true},
                                      UI_CostumeShop::Ask);

// Request for the window that is open already. Its answer updates the window instead of opening one.
struct CostumesAgain : Request_Shop_Costume_Infos {
  using Request_Shop_Costume_Infos::Request_Shop_Costume_Infos;
};

CostumeCatalogue& Catalogue() {
  return ThisAccount().Of<CostumeCatalogue>();
}

using enum E_CHARACTER;

// In the order of the tabs, because `TabButtonClick` uses the number of the tab as an index.
constexpr std::array tabClasses{LONG_SWARD, Macho, BOW, SORCERER};
// `EquipItem` fills `worn` in this order, and slot i of `EquipSlot` shows entry i. The slots must
// follow the same order and may not outnumber these kinds.
constexpr std::array parts{ItemKind::COSTUME_HEAD, ItemKind::COSTUME_ARMOR, ItemKind::COSTUME_CLOAK,
                           ItemKind::COSTUME_WEAPON};

// Requests the costumes again after a lost answer, because the server may have sold the costume.
void ReadAgainIfLost(AskFailure failure) {
  if (!failure.isLost) return;
  WarnOfLostPurchase();
  WhenReconnected([] {
    Catalogue().version = 0; // otherwise the server would answer that nothing has changed
    UI_CostumeShop::ReadAgain();
  });
}

void HandlePurchase(std::uint32_t id, std::int32_t heroClass) {
  auto& goods = Catalogue().byClass[heroClass];
  // The catalogue may have been replaced while the request was under way. A costume that is no
  // longer listed can't be marked, but the player still gets the message.
  if (const auto costume = goods.find(static_cast<std::int32_t>(id)); costume != goods.end())
    costume->second.IsBuy = true;
  ShowTooltipText("IDS_Trade_Right_Away_Success_Message");
  EventManager::instance().CreateEventRegister(eEventMainKey::EMK_COSTUME_SHOP,
                                               CommonEvent::CostumeShopBuySuccess);
}

// Buys the costume. Handles the answer even if the player has closed the window.
void Buy(std::uint32_t id, std::int32_t heroClass) {
  Request_Shop_Buy request(WorldMap_CM_Protocol::CM_SHOP_BUY);
  request.m_nShopVersion = static_cast<std::uint32_t>(Catalogue().version);
  request.m_nShopID = id;
  request.m_nShopType = ShopType::PACKAGE;
  request.m_nPayType = 1;
  // The callback for the purchase copies `id` and `heroClass` and uses no member of the window,
  // which is why it can run after the window has closed.
  AskOnce(request, {std::nullopt, [=] { HandlePurchase(id, heroClass); }, ReadAgainIfLost});
}

} // namespace

void UI_CostumeShop::Describe(Kind<UI_CostumeShop>& kind) {
  using Self = UI_CostumeShop;
  kind.Widget("Tabs", &Self::characterTab);
  kind.Member("EquipSlot", &Self::EquipSlot);
  kind.Widget("List/Grid", &Self::grid);
  kind.Widget("Btn_Buy", &Self::buyButton);
  kind.Widget("ShopEvent", &Self::groupShopEvent);
  kind.Operation("BackButtonClick", &Self::BackButtonClick);
  kind.Operation("TabButtonClick", &Self::TabButtonClick);
  kind.Operation("BuyButtonClick", &Self::BuyButtonClick);
  kind.Operation("OnPressFigure", &Self::OnPressFigure);
}

void UI_CostumeShop::Ask() {
  Request_Shop_Costume_Infos request(WorldMap_CM_Protocol::CM_SHOP_COSTUME_INFOS);
  // With the version known, the server can answer that nothing has changed, and `Keep` then
  // retains the stored goods. The first request sends 0, as the catalogue is still empty.
  request.nShopVersion = static_cast<std::uint32_t>(Catalogue().version);
  AskOnce(request, NoCallbacks());
}

void UI_CostumeShop::ReadAgain() {
  // Send no version, so that the server always answers with the costumes.
  AskOnce(CostumesAgain(WorldMap_CM_Protocol::CM_SHOP_COSTUME_INFOS), NoCallbacks());
}

void UI_CostumeShop::Handle(const Receive_Shop_Costume_Infos& received) {
  const bool isAgain = Asked<CostumesAgain>();
  // Drops the answer to a second `Ask` once the first has opened the window. Otherwise two quick
  // taps could open two windows.
  if (IsOpen(Page::CostumeShop) && !isAgain) return;
  // Must come before the window is made, because `Init` fills the list from the catalogue.
  Catalogue().Keep(received);
  if (isAgain) {
    // The window may have been closed since `ReadAgain`. The catalogue is up to date even so.
    if (instance) instance->ShopListSetting();
  } else if (const auto window = shopPage.Make()) {
    window->Object().name = "UI_CostumeShop";
    window->Init();
  }
}

void UI_CostumeShop::Init() {
  using enum CommonEvent;
  backEntry.Open(UI_STATE::COSTUME_STORE, {this, &UI_CostumeShop::CloseEvent});
  Listen(CostumeShopListItemClick, [this](EventParam& event) { SelectItem(event.param.As<std::int32_t>()); });
  Listen(CostumeShopEquipSlotClick,
         [this](EventParam& event) { EquipSlotClick(ItemKind{event.param.As<std::int32_t>()}); });
  Listen(CostumeShopBuySuccess, [this](EventParam&) { ShopListSetting(); });
  OnChange(*this, Change::Shop, [this] {
    groupShopEvent->Show();
    ShopListSetting(); // a sale changes the prices
  });

  characterTab->InitTab("bg_tab_01_on", "bg_tab_01_off");
  // Returns the reason that forbids buying, or an empty text if there is none. The class is
  // checked before the selection, so a tab of another class gives that reason even if no costume
  // is chosen.
  buyButton->AllowUnless([this]() -> std::string {
    if (CanBuy()) return "";
    if (currentCharacterType != myCharacterType) return Text("IDS_WhyNot_OtherClass");
    return Text(Selected() ? "IDS_WhyNot_HasCostume" : "IDS_WhyNot_Choose");
  });
  myCharacterType = UserInfo::instance().GetCurrentCharacterStatus().ID;
  // Opens the tab of the hero's own class: BOW is at index 2. A class without a tab gets the first
  // one. `TabButtonClick` also fills the list for the first time.
  const auto own = std::ranges::find(tabClasses, E_CHARACTER{myCharacterType});
  TabButtonClick(own == tabClasses.end() ? 0 : static_cast<int>(own - tabClasses.begin()));
  groupShopEvent->Show();
}

void UI_CostumeShop::Listen(CommonEvent event, EventManager::EventFunc handler) {
  OnEvent(*this, eEventMainKey::EMK_COSTUME_SHOP, event, std::move(handler));
}

void UI_CostumeShop::CloseEvent() {
  // The figure stands in a viewer outside this window, so destroying the window alone wouldn't
  // close it.
  if (CharacterViewManager::instance) CharacterViewManager::instance->CloseCharacterView();
  Object().Destroy();
}

void UI_CostumeShop::TabButtonClick(int type) {
  characterTab->SetInvenTab(type);
  currentCharacterType = static_cast<std::int32_t>(tabClasses[static_cast<std::size_t>(type)]);
  // Passing 0 clears the selection whatever it was, because the old id belongs to another class.
  // The class must be set before this call, which reads it to fill the list.
  SelectItem(0);
}

void UI_CostumeShop::ShopListSetting() {
  std::vector<const CostumeItemData*> shopList;
  // Collects the pointers anew on each call, because those into the old goods become invalid when
  // `Keep` replaces them.
  for (const auto& [id, costume] : Catalogue().byClass[currentCharacterType]) {
    if (costume.Data.m_nOnOff == 1) shopList.push_back(&costume);
  }
  // The sort is stable, so costumes with the same order stay sorted by id, as the map delivers
  // them. Ids 5, 6 and 7 with the orders 2, 1 and 1 appear as 6, 7, 5.
  std::ranges::stable_sort(shopList, {},
                           [](const CostumeItemData* costume) { return costume->Data.m_nPackage_Order; });
  rows.Fill(shopList, "Prefabs/OutGame/Store/Costume/UI_CostumeShopListItem", *grid,
            [this](UI_CostumeShopListItem& row, const CostumeItemData* costume) {
              row.Init(*costume, std::cmp_equal(costume->Data.nID, currentSelectId));
            });
}

void UI_CostumeShop::SelectItem(std::int32_t id) {
  // A second tap on the selected row takes the selection back. With 12 selected, 12 gives 0 and 15
  // gives 15. After a 0, `Selected` finds nothing and the figure loses the costume.
  currentSelectId = id == currentSelectId ? 0 : id;
  EquipItem(Selected());
  ShopListSetting();
}

// Looks the costume up on each call instead of keeping a pointer, which wouldn't survive new
// goods. Returns null if nothing is selected or the costume is no longer listed.
const CostumeItemData* UI_CostumeShop::Selected() const {
  return Catalogue().Find(currentCharacterType, currentSelectId);
}

void UI_CostumeShop::EquipItem(const CostumeItemData* costume) {
  std::array<std::uint32_t, parts.size()> worn{};
  // Places each piece by its kind in the item table and not by its position in the goods. A cloak
  // followed by a head piece becomes {head, 0, cloak, 0}. Ids without a row and pieces of other
  // kinds are left out, and without a costume all entries stay 0.
  for (std::size_t i = 0; costume && i < parts.size(); ++i) {
    const std::uint32_t id = costume->Data.m_nGoods_Value[i];
    const auto* row = TableManager::instance->tableBaseItemInfo.GetData(static_cast<std::int32_t>(id));
    const auto part = row ? std::ranges::find(parts, ItemKind{row->item_type}) : parts.end();
    if (part != parts.end()) worn[static_cast<std::size_t>(part - parts.begin())] = id;
  }
  for (std::size_t i = 0; i < EquipSlot.size(); ++i) {
    const auto id = static_cast<std::int32_t>(worn[i]);
    EquipSlot[i]->SetSlot(id != 0 ? MakeItem(ProductType::Equip, 0, id, std::int32_t{1}) : nullptr);
  }
  const auto viewer = CharacterViewManager::instance;
  if (!viewer) return;
  viewer->OpenCharacterView(CharacterViewType::UserInfo, currentCharacterType, worn, 0, -1);
  viewer->SetIsZoom();
}

void UI_CostumeShop::OnPressFigure() {
  CharacterViewManager::LetFingerTurn();
}

void UI_CostumeShop::EquipSlotClick(ItemKind part) {
  const auto slot = std::ranges::find(EquipSlot, part, [](const auto& shown) { return shown->partType; });
  // An empty slot has no item, so a tap on it opens nothing.
  if (slot != EquipSlot.end() && (*slot)->itemInfo)
    CommonMethod::CreateEventOpenPopupDetailItem((*slot)->itemInfo->equip_item, Vec3(0));
}

bool UI_CostumeShop::CanBuy() const {
  const CostumeItemData* costume = Selected();
  return costume && !costume->IsOwned() && currentCharacterType == myCharacterType;
}

void UI_CostumeShop::BuyButtonClick() {
  // Checked here as well as by the button, because the answer to the price question can also lead
  // here, and by then the selection or the ownership may have changed.
  if (CanBuy()) AskToBuy(*Selected());
}

void UI_CostumeShop::AskToBuy(const CostumeItemData& costume) {
  const Cost price(static_cast<std::int32_t>(costume.Data.m_nWealth_Type), costume.Data.m_nWealth_Value);
  // Both amounts are needed later. Their difference decides which text the question shows, and the
  // answer works out the discount again from `price`.
  const Cost cost = LoweredByEvent(price);
  if (!cost.CanPay())
    return OfferPlayer(Text("IDS_System_Msg_NotEnoughWelth"), [id = cost.id] { OpenShopFor(id); });
  std::string title = Text("IDS_System_ShopBuyTitle");
  std::string text = Text("IDS_System_ShopBuyDesc");
  if (cost.amount < price.amount) {
    const auto* event = RunningShopEvent();
    const auto* buff = TableManager::instance->tableDataWorldBuffEvent.GetDataTwoKey(event->reference_id);
    title = Text(event->buffName);
    // The value is stored in hundredths, and the format drops trailing zeros: 1250 is shown as
    // 12.5 and 3000 as 30.
    text = Text(event->buffDesc, fmt::format("{:.7g}", buff->buffValue / 100.0));
  }
  // The answer gets copies of id, class and amounts, because `costume` lies in the catalogue and
  // new goods may replace it while the question is open. Take a price of 1000 lowered to 800: if
  // the event has ended, 1000 is more than 800 and the player is asked again. If it still runs,
  // 800 equals 800 and the purchase goes out.
  CommonMethod::CreateEventOpenPopupTwoButtonCost(
      {.title = title,
       .text = text,
       .yes = Text("IDS_System_ShopBuyButton"),
       .onYes = AnswerTo(*this,
                         [this, id = costume.Data.nID, heroClass = currentCharacterType, price, cost] {
                           // The event with the discount may have ended meanwhile. If so, ask again with the
                           // higher price.
                           LoweredByEvent(price).amount > cost.amount ? BuyButtonClick() : Buy(id, heroClass);
                         }),
       .cost = static_cast<std::int32_t>(cost.amount),
       .costId = cost.id});
}
