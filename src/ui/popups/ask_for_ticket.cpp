/*
 * Opens a popup with two buttons that prices a direct move in a material item; `ticketID` names
 * the item, and `warp` is handed over as the action.
 */
#include "ui/popups/ask_for_ticket.h"

#include "core/common_method.h"

void AskForTicket(std::int32_t ticketID, std::int32_t fee, VoidVoidDelegate warp, int secondsShown) {
  CommonMethod::CreateEventOpenPopupTwoButtonCost(
      CommonMethod::GetLocalText("IDS_System_Chat_Notice_001"),
      CommonMethod::GetLocalText("IDS_Quest_DirectMove"), fee, ticketID,
      CommonMethod::GetLocalText("IDS_QuestInfo_Title_DirectMove"), std::move(warp), {},
      CostType::MATERIALITEM, false, secondsShown);
}
