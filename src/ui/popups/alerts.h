#pragma once
#include <string>
#include <string_view>

#include "core/events/callbacks.h"

// Shows a tooltip with the text of that key.
void ShowTooltipText(std::string_view key);
// Returns true without a connection to the world server, as in the private lobby, and shows the player that
// text.
bool RefusedOffline(std::string_view key);
// Shows a popup with that text, which the player has to close.
void ShowAlert(std::string_view text);
// Shows a popup with that text. `onAccept` runs if the player taps its button; he can also just close it.
void OfferPlayer(std::string_view text, VoidVoidDelegate onAccept);
// A question with two buttons. The title and the labels of the buttons are keys of texts.
struct KeyedQuestion {
  std::string_view title = "IDS_System_Chat_Notice_001";
  std::string text{};
  std::string_view yes = "IDS_System_Button_Accept", no = "IDS_System_Button_Cancel";
  VoidVoidDelegate onYes{};
};
void AskPlayer(KeyedQuestion question);
