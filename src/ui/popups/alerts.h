#pragma once
#include <string>
#include <string_view>

#include "core/events/callbacks.h"

// A tooltip with the text of that key.
void ShowTooltipText(std::string_view key);
// True without the world's connection, as in the private lobby; he is then told that text.
bool RefusedOffline(std::string_view key);
// A popup with that text, which he has to tap away.
void ShowAlert(std::string_view text);
// The same with something to do; he may also close it.
void OfferPlayer(std::string_view text, VoidVoidDelegate onAccept);
// A question with two buttons. Its title and what they say are given by their keys.
struct KeyedQuestion {
  std::string_view title = "IDS_System_Chat_Notice_001";
  std::string text{};
  std::string_view yes = "IDS_System_Button_Accept", no = "IDS_System_Button_Cancel";
  VoidVoidDelegate onYes{};
};
void AskPlayer(KeyedQuestion question);
