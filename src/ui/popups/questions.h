#pragma once
#include <cstdint>
#include <string>

#include "core/events/callbacks.h"
#include "core/events/popup_types.h"

// Popups that tell or ask something, with buttons. They open in the next frame. What a record leaves out
// keeps the popup's usual words, or does nothing.
namespace CommonMethod {

struct PlainQuestion {
  std::string text{};
  VoidVoidDelegate onYes{}, onNo{};
};
void CreateEventOpenPopup_OneBtn(PlainQuestion question);
void CreateEventOpenPopup_TwoBtn(PlainQuestion question);

struct TooltipQuestion {
  std::string text{};
  std::string yes{}, no{};
  VoidVoidDelegate onYes{}, onNo{};
};
void CreateEventOpenTooltip_TwoBtn(TooltipQuestion question);
void CreateEventCloseTooltip_TwoBtn();

// Its one button says yes; whoever closes it says no.
struct TitledMessage {
  std::string title{}, text{};
  std::string yes{};
  VoidVoidDelegate onYes{}, onNo{};
  bool hasCloseButton = true;
  std::int32_t seconds = 0; // until it closes itself; never at 0
};
void CreateEventOpenTitlePopup_OneBtn(TitledMessage message);
void CreateEventCloseTitlePopup_OneBtn();

// The back key says no, but yes where an onNo is given.
struct TitledQuestion {
  std::string title{}, text{};
  std::string yes{}, no{};
  VoidVoidDelegate onYes{}, onNo{};
  eTitlePopupTwoBtn_Type type = eTitlePopupTwoBtn_Type::DEFAULT;
};
void CreateEventOpenTitlePopup_TwoBtn(TitledQuestion question);
void CreateEventCloseTitlePopup_TwoBtn();

// With the card of an item. Here yes is the first button, and the back key says no, but yes without an onYes.
struct ItemQuestion {
  std::string title{}, text{};
  std::string yes{}, no{};
  VoidVoidDelegate onYes{}, onNo{};
  std::string itemName{}, itemDesc{}, itemImage{};
  eTitlePopupTwoBtnWithItem_Type type = eTitlePopupTwoBtnWithItem_Type::DEFAULT;
};
void CreateEventOpenTitlePopup_TwoBtnWithItem(ItemQuestion question);

// Yes stands on the button with the price.
struct PriceQuestion {
  std::string title{}, text{};
  std::string yes{};
  VoidVoidDelegate onYes{}, onNo{};
  std::int32_t cost = 0, costId = 0;
  CostType costType = CostType::WEALTH;
  bool showsOwn = false; // how much the player has
  std::int32_t seconds = 0; // until it closes itself; never at 0
};
void CreateEventOpenPopupTwoButtonCost(PriceQuestion question);
void CreateEventClosePopupTwoButtonCost();

// A cover that takes all touches, the darker the nearer alpha is to 1.
void CreateEventControllInputLimitation(bool isOpen, float alpha);

} // namespace CommonMethod
