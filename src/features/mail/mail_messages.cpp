// Server answers about mail. They are handled even if the mailbox has been closed.
#include "core/helpers/log_mgr.h"
#include "features/mail/ui_mail.h"
#include "gear/rewards/ui_common_item_info.h"
#include "net/ask_once.h"
#include "net/packet_handlers.h"
#include "net/when_reconnected.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/records/mail_records.h"
#include "protocol/social/mail.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/kinds/wealth_type.h"
#include "ui/popups/alerts.h"
#include "ui/popups/item_popups.h"
#include "world/hero/apply_experience.h"

namespace {

using enum WorldMap_SM_Protocol;

// Sets the amount from the total in the answer. Experience also goes through ApplyExperience, with
// the level that came in the same answer.
void KeepWealth(const CSPACKET_WEALTHINFO& wealth, int level) {
  const auto kind = WealthType(wealth.wealth_id);
  const auto total = static_cast<std::int64_t>(wealth.total_value);
  UserInfo::instance().SetGoods(kind, total);
  if (kind == WealthType::EXP) ApplyExperience(level, wealth.total_value);
}

// Shows what the mail contained. If a ticket gave a single item of equipment, shows its details.
void ShowGoods(const SharedItems& goods, bool isGachaTicket) {
  if (goods.empty()) return;
  const SharedItem& first = goods.front();
  // The comparison relies on the order of ItemKind: kinds after HANDS use the general window, as
  // do tickets that gave two or more goods.
  if (isGachaTicket && goods.size() == 1 && first->equip_item && first->item_kind <= ItemKind::HANDS)
    return UI_CommonItemInfo::Open(first);
  CommonMethod::CreateEventOpenDirectGetItem(goods);
}

// Stores what the mail contained. The server sends the new amounts of stacks in other messages.
void Receive(const Receive_Post_Receive& answer) {
  SharedItems goods;
  for (const auto& wealth : answer.lst_reward_info) {
    KeepWealth(wealth, static_cast<int>(answer.level));
    goods.push_back(MakeItem(wealth));
  }
  // This call both adds the items to the inventory and returns them, so that they can be shown
  // together with the wealth.
  for (const SharedItem& item : GameItem::instance->AddInventoryItemData(
           answer.lst_equip_info, answer.lst_costs_info, answer.lst_skillbook_info))
    goods.push_back(item);
  // Without a matching request the box is unknown. The goods are still stored and shown, but the
  // mailbox is left alone.
  const auto* asked = Asked<Request_Post_Receive>();
  const auto window = asked ? UI_Mail::instance : nullptr;
  if (window) window->RemovePosts(MailBoxType{asked->post_box_type}, answer.lstPostIdx);
  ShowGoods(goods, answer.bIsGachaTicket);
  // A post_id of 0 asked for the whole box. This check must follow RemovePosts, or the mails just
  // received would still count as left over.
  if (window && asked->post_id == 0 && window->ShowsMailIn(MailBoxType{asked->post_box_type}))
    ShowTooltipText("IDS_Mail_NoRoom");
}

void List(const Receive_Post_List& answer) {
  const auto* asked = Asked<Request_Post_List>();
  const auto window = UI_Mail::instance;
  if (!asked || !window) return;
  const MailBoxType box{asked->nPostType};
  const RES_PostDataContainer mail(answer);
  // Again marks the request that UI_Mail sends when new mail comes while the mailbox is open.
  // ShowNew puts its mails at the top, while ShowPage starts the list anew for start 0 and
  // otherwise appends.
  Asked<Again<Request_Post_List>>() ? window->ShowNew(box, mail)
                                    : window->ShowPage({box, asked->nStart}, mail);
}

// This object is there for its constructor, which takes the function that registers the handlers.
const PacketFamily family(PacketFamily::Everywhere, [](PacketHandlers& handlers) {
  handlers.On<Receive_Post_List>({SM_POST_LIST}, List);
  handlers.On<Receive_Post_Receive>({SM_POST_RECEIVE}, Receive);
  handlers.On<Receive_Post_Read>({SM_POST_READ}, [](const auto& answer) {
    if (UI_Mail::instance) UI_Mail::instance->ShowRead(answer);
  });
  // RemovePosts takes a span, so the single id is wrapped in an array that lives until the call
  // returns.
  handlers.On<Receive_Post_Delete>({SM_POST_DELETE}, [](const auto& answer) {
    if (UI_Mail::instance)
      UI_Mail::instance->RemovePosts(MailBoxType::RECEIVENOTEBOX, std::array{answer.nPostIdx});
  });
  handlers.On<Receive_Post_Send_Msg>({SM_POST_SEND_MSG},
                                     [](const auto&) { ShowTooltipText("IDS_System_SendSuccess"); });
});

} // namespace
