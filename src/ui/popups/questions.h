#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "core/events/callbacks.h"
#include "core/events/popup_types.h"

// Popups that show a message or a question, with buttons. They open in the next frame, or when the last
// question of their kind has ended. An empty text of a record stands for the popup's usual text. An empty
// callback does nothing.
//   onYes, onNo  run only if the player gives that answer.
//   otherwise    runs whenever the question ends without a yes, also if the game closes it. It tidies up.
//   outcome      replaces all three for a message that can only end in one way. It always runs.
//   name         by which the caller closes its question, without running a callback. Asking again under that
//                name brings the question up to date. No other question replaces it.
// If the game closes all windows, a question with `onNo` or `outcome` waits for its answer, unless the back
// key says yes or closes it. Others close.
namespace CommonMethod {

struct PlainQuestion {
  std::string text{};
  VoidVoidDelegate onYes{}, onNo{}, otherwise{}, outcome{};
  std::string name{};
};
void CreateEventOpenPopup_OneBtn(PlainQuestion question);
void CreateEventOpenPopup_TwoBtn(PlainQuestion question);

// A question that fades out after some seconds. The next one replaces it.
struct TooltipQuestion {
  std::string text{};
  std::string yes{}, no{};
  VoidVoidDelegate onYes{}, onNo{};
  std::string name{};
};
void CreateEventOpenTooltip_TwoBtn(TooltipQuestion question);
void CreateEventCloseTooltip_TwoBtn(std::string_view name);

// The button runs `onYes`. The close button, the back key and the timer run `onNo`.
struct TitledMessage {
  std::string title{}, text{};
  std::string yes{};
  VoidVoidDelegate onYes{}, onNo{}, otherwise{}, outcome{};
  bool hasCloseButton = true;
  BackKey backKey = BackKey::SaysNo;
  std::int32_t seconds = 0; // until the popup closes automatically; 0: never
  std::string name{};
};
void CreateEventOpenTitlePopup_OneBtn(TitledMessage message);
void CreateEventCloseTitlePopup_OneBtn(std::string_view name);

// If the back key only closes the question, both buttons look alike, and there is a close button.
struct TitledQuestion {
  std::string title{}, text{};
  std::string yes{}, no{};
  VoidVoidDelegate onYes{}, onNo{}, otherwise{};
  eTitlePopupTwoBtn_Type type = eTitlePopupTwoBtn_Type::DEFAULT;
  BackKey backKey = BackKey::SaysNo;
  std::int32_t seconds = 0; // until the popup closes automatically, as by the back key; 0: never
  std::string name{};
};
void CreateEventOpenTitlePopup_TwoBtn(TitledQuestion question);
void CreateEventCloseTitlePopup_TwoBtn(std::string_view name);

// A question with the card of an item. Here `yes` is the first button.
struct ItemQuestion {
  std::string title{}, text{};
  std::string yes{}, no{};
  VoidVoidDelegate onYes{}, onNo{}, otherwise{};
  std::string itemName{}, itemDesc{}, itemImage{};
  eTitlePopupTwoBtnWithItem_Type type = eTitlePopupTwoBtnWithItem_Type::DEFAULT;
  std::string name{};
};
void CreateEventOpenTitlePopup_TwoBtnWithItem(ItemQuestion question);

// `yes` is the text on the button with the price.
struct PriceQuestion {
  std::string title{}, text{};
  std::string yes{};
  VoidVoidDelegate onYes{}, onNo{}, otherwise{};
  std::int32_t cost = 0, costId = 0;
  CostType costType = CostType::WEALTH;
  bool showsOwn = false; // shows how much of the currency the player has
  std::int32_t seconds = 0; // until the popup closes automatically; 0: never
  BackKey backKey = BackKey::SaysNo;
  std::string name{};
};
void CreateEventOpenPopupTwoButtonCost(PriceQuestion question);
void CreateEventClosePopupTwoButtonCost(std::string_view name);

// Opens or closes a cover that takes all touches. The nearer `alpha` is to 1, the darker the cover.
void CreateEventControllInputLimitation(bool isOpen, float alpha);

} // namespace CommonMethod
