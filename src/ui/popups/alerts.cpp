/*
 * Turns keys of texts, questions and failed results into the tooltips and popups of CommonMethod.
 * ShowAlert is OfferPlayer with an empty action. The body of a popup is shown as the caller passes
 * it, while titles and the labels in a KeyedQuestion are looked up by key.
 */
#include "ui/popups/alerts.h"

#include "core/events/notices.h"
#include "net/web/cmd_result.h"
#include "net/world_map_packet_manager.h"
#include "tables/local_text.h"
#include "ui/popups/questions.h"

void ShowTooltipText(std::string_view key) {
  CommonMethod::CreateEventOpenTooltip(Text(key));
}

bool RefusedOffline(std::string_view key) {
  if (WorldMap_PacketManager::instance) return false;
  ShowTooltipText(key);
  return true;
}

void ShowAlert(std::string_view text) {
  OfferPlayer(text, {});
}

void OfferPlayer(std::string_view text, VoidVoidDelegate onAccept) {
  CommonMethod::CreateEventOpenTitlePopup_OneBtn(
      {.title = Text("IDS_System_Chat_Notice_001"), .text = std::string(text), .onYes = std::move(onAccept)});
}

// Takes the question by value, so that its text and action can be moved on. Nothing is passed to
// run on a refusal.
void AskPlayer(KeyedQuestion question) {
  CommonMethod::CreateEventOpenTitlePopup_TwoBtn({.title = Text(question.title),
                                                  .text = std::move(question.text),
                                                  .yes = Text(question.yes),
                                                  .no = Text(question.no),
                                                  .onYes = std::move(question.onYes)});
}

// Two results have texts of their own; the others get theirs by the enumerator's name.
void CommonMethod::CreateEventOpenTooltipPacketFail(Ref_CmdResult cmdResult) {
  switch (cmdResult) {
    case Ref_CmdResult::WRONG_POST_ID:
      return ShowTooltipText("SysMsg_not_reward_item");
    case Ref_CmdResult::NOT_ENOUGH_CHARACTER_LEVEL:
      return ShowTooltipText("SysMsg_Character_Level_short");
    default:
      return CreateEventOpenTooltip(GetLocalTextPacketError(NameOf(cmdResult)));
  }
}
