// Answers that open the windows of the menus, and messages that their buttons show.
#include "features/events/event_rankings.h"
#include "features/quest/windows/ui_grade_guide.h"
#include "features/shop/purchases.h"
#include "features/shortcuts/survey.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "net/ask_once.h"
#include "net/when_reconnected.h"
#include "protocol/content/events.h"
#include "protocol/field/field_dungeons.h"
#include "protocol/items/collections.h"
#include "protocol/shop/shop_purchases.h"
#include "protocol/social/rankings.h"
#include "protocol/wire/protocol_ids.h"
#include "world/messages/receivers.h"

namespace {

using enum WorldMap_SM_Protocol;

// The server counts the buttons from 1 and the arrays count from 0: button 1 goes to slot 0. An
// index of 0, or one above the size of the array, is ignored.
void SetSurvey(const CSPACKET_EVENT_BUTTON_INFO_RLT& button) {
  if (button.eventindex < 1 || button.eventindex > CommonMethod::Survey_bool.size()) return;
  const int index = button.eventindex - 1;
  // The state and the address are kept even if there is no shortcut panel at the moment. The panel
  // gets only the slot and the state.
  CommonMethod::Survey_bool[index] = button.bActive;
  CommonMethod::Survey_str[index] = button.strURL;
  if (UI_Shortcut_MMO::instance) UI_Shortcut_MMO::instance->SetSurvey(index, button.bActive);
}

void AddMenus(PacketHandlers& handlers) {
  handlers.On<Receive_FieldPlayInfo>({SM_PORTAL_FIELDPLAY_INFO}, [](const auto& visits) {
    // The guide opens only if no request of the kind wrapped in Again is noted as asked. In that
    // case this handler does nothing with the answer.
    if (!Asked<Again<Request_FieldPlayInfo>>()) UI_BossGuide::OpenGradeGuide(visits);
  });
  handlers.On<Receive_CNRank_List>({SM_EVENT_CNRANK_LIST_COMMON}, UI_CNRank_Frame::Open);
  handlers.On<Receive_Shop_Refill_Ticket_Can_Use>({SM_SHOP_REFILLTICKET_CANUSE},
                                                  [](const auto&) { NoteFreeGoods(); });
  handlers.On<Receive_EventButton>({SM_EVENT_BUTTON_INFO},
                                   [](const auto& button) { SetSurvey(button.info); });
  // Takes the same path as a single button, so a bad index skips that button and the rest are
  // still set.
  handlers.On<Receive_EventButtons>(
      {SM_EVENT_BUTTON_INFOS}, [](const auto& buttons) { std::ranges::for_each(buttons.infos, SetSurvey); });
}

const PacketFamily menus(PacketFamily::TownAndField, AddMenus);

} // namespace
