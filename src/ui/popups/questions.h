#pragma once
#include <cstdint>
#include <string>

#include "core/events/callbacks.h"
#include "core/events/popup_types.h"

// Popups that show a message or a question, with buttons. They open in the next frame. An empty text of a
// record stands for the popup's usual text. An empty callback does nothing.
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

// The button runs `onYes`. The close button, the back key and the timer run `onNo`.
struct TitledMessage {
  std::string title{}, text{};
  std::string yes{};
  VoidVoidDelegate onYes{}, onNo{};
  bool hasCloseButton = true;
  std::int32_t seconds = 0; // until the popup closes automatically; 0: never
};
void CreateEventOpenTitlePopup_OneBtn(TitledMessage message);
void CreateEventCloseTitlePopup_OneBtn();

// Without an `onNo`, the back key only closes the popup, as the button `no` does. With one, the back key runs
// `onYes`.
struct TitledQuestion {
  std::string title{}, text{};
  std::string yes{}, no{};
  VoidVoidDelegate onYes{}, onNo{};
  eTitlePopupTwoBtn_Type type = eTitlePopupTwoBtn_Type::DEFAULT;
};
void CreateEventOpenTitlePopup_TwoBtn(TitledQuestion question);
void CreateEventCloseTitlePopup_TwoBtn();

// A question with the card of an item. Here `yes` is the first button. The back key runs `onNo`, or only
// closes the popup if there is no `onYes`.
struct ItemQuestion {
  std::string title{}, text{};
  std::string yes{}, no{};
  VoidVoidDelegate onYes{}, onNo{};
  std::string itemName{}, itemDesc{}, itemImage{};
  eTitlePopupTwoBtnWithItem_Type type = eTitlePopupTwoBtnWithItem_Type::DEFAULT;
};
void CreateEventOpenTitlePopup_TwoBtnWithItem(ItemQuestion question);

// `yes` is the text on the button with the price.
struct PriceQuestion {
  std::string title{}, text{};
  std::string yes{};
  VoidVoidDelegate onYes{}, onNo{};
  std::int32_t cost = 0, costId = 0;
  CostType costType = CostType::WEALTH;
  bool showsOwn = false; // shows how much of the currency the player has
  std::int32_t seconds = 0; // until the popup closes automatically; 0: never
};
void CreateEventOpenPopupTwoButtonCost(PriceQuestion question);
void CreateEventClosePopupTwoButtonCost();

// Opens or closes a cover that takes all touches. The nearer `alpha` is to 1, the darker the cover.
void CreateEventControllInputLimitation(bool isOpen, float alpha);

} // namespace CommonMethod
