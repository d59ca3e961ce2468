/*
 * Short forms of the common tooltip and title popups, for refusals, messages and simple questions.
 * Keys go through Text before they are shown, while a parameter called `text` is shown as it is.
 */
#include "ui/popups/tell_player.h"

#include "core/events/notices.h"
#include "net/world_map_packet_manager.h"
#include "tables/local_text.h"
#include "ui/popups/questions.h"

void TellPlayer(std::string_view key) {
  CommonMethod::CreateEventOpenTooltip(Text(key));
}

// True means that the player has been told and the caller should stop. With a packet manager it
// says nothing and returns false.
bool RefusedOffline(std::string_view key) {
  if (WorldMap_PacketManager::instance) return false;
  TellPlayer(key);
  return true;
}

void NotifyPlayer(std::string_view text) {
  OfferPlayer(text, {});
}

void OfferPlayer(std::string_view text, VoidVoidDelegate onAccept) {
  CommonMethod::CreateEventOpenTitlePopup_OneBtn(
      {.title = Text("IDS_System_Chat_Notice_001"), .text = std::string(text), .onYes = std::move(onAccept)});
}

// A no has no callback here, so the caller hears only of a yes.
void AskPlayer(std::string_view title, std::string_view text, VoidVoidDelegate onYes, std::string_view yes,
               std::string_view no) {
  CommonMethod::CreateEventOpenTitlePopup_TwoBtn({.title = Text(title),
                                                  .text = std::string(text),
                                                  .yes = Text(yes),
                                                  .no = Text(no),
                                                  .onYes = std::move(onYes)});
}
