/*
 * Reads a password from the input field, checks that it is a number and sends the purchase. Open
 * must come first, since it sets the offer that BuyButtonClick uses. Buy is static, so that
 * MarketItemPopup can also call it for offers without a password.
 */
#include "gear/market/market_password.h"

#include <charconv>

#include "engine/widgets/input_field.h"
#include "gear/market/ui_market.h"
#include "net/ask_once.h"
#include "protocol/shop/auction.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/popups/alerts.h"

COMPONENT(MarketPassword);

void MarketPassword::Describe(Kind<MarketPassword>& kind) {
  kind.Widget("Frame/Input", &MarketPassword::subPopupInput);
  kind.Operation("BuyButtonClick", &MarketPassword::BuyButtonClick);
  kind.Operation("Close", &MarketPassword::Close);
}

void MarketPassword::Buy(std::uint64_t offer, std::uint32_t password) {
  Request_AuctionBuy request(WorldMap_CM_Protocol::CM_AUCTION_BUY);
  request.sinfo = {offer, password};
  // Keeps the offer open, so that the player can try another password.
  AskOnce(request, UI_Market::ReadsAnew(false));
}

void MarketPassword::Open(std::uint64_t newOffer) {
  offer = newOffer;
  Object().SetActive(true);
  // Removes what was typed for an earlier offer.
  subPopupInput->SetText("");
  backEntry.Open(UI_POPUP_STATE::COMMONE_POPUP_TWO_BUTTON, {this, &MarketPassword::Hide});
}

void MarketPassword::BuyButtonClick() {
  const std::string typed = subPopupInput->Text();
  // The popup closes before the checks, so after a wrong entry the player has to open it again.
  Close();
  std::uint32_t number = 0;
  const auto [end, error] = std::from_chars(typed.data(), typed.data() + typed.size(), number);
  // Must precede the next check, because empty text also makes from_chars fail.
  if (typed.empty()) return ShowTooltipText("IDS_Trade_plspassword_msg");
  // The whole text must be digits: "12a" stops at the letter, and 4294967296 does not fit into 32
  // bits.
  if (error != std::errc() || end != typed.data() + typed.size())
    return ShowTooltipText("IDS_Trade_PasswordOnlyNumber_msg");
  Buy(offer, number);
}
