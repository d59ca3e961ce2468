/*
 * Keeps a label up to date with how the next entry will be paid. Refresh builds the payment anew
 * each time it runs, so the line follows changes without any event. It needs a stage that costs an
 * entry and rules for its content type; PaymentText then words the result.
 */
#include "stage/windows/entry_note.h"

#include "engine/scene/kind.h"
#include "engine/widgets/label.h"
#include "player/account/played_stage.h"
#include "player/items/game_item.h"
#include "stage/run/entry_payment.h"
#include "stage/run/single_dungeon_data.h"
#include "tables/local_text.h"
#include "tables/rows/stage_tables.h"

COMPONENT(EntryNote);

namespace {

std::string PaymentText(const EntryPayment& payment) {
  const TableDataSingleDungeon& rules = payment.rules;
  switch (payment.type) {
    case EnterTicketType::Free:
      return fmt::format("{} {}/{}", Text("IDS_Challenge_Number"), payment.freePlays,
                         rules.free_maxentercount);
    case EnterTicketType::Ticket: {
      const std::string ticket =
          GameItem::GetItemName(GameItem::GetItemType_ProductType(rules.ticket_id), rules.ticket_id);
      return Text("IDS_Result_Btn_Ticket", ticket, rules.ticket_entercount, payment.tickets);
    }
    case EnterTicketType::Cash1:
    case EnterTicketType::Cash2:
      return Text("IDS_Dungeon_Btn_Text_Reset");
    case EnterTicketType::Dont:
      return Text("SysMsg_Not_money");
  }
  // Reached only if the type is none of the cases above.
  return {};
}

// Returns true if the played stage costs an entry.
bool PlayedStageHasEntry() {
  using enum E_StageEventType;
  // Each class has its own sealed memories.
  constexpr std::array trials{ORDEAL, WAYOFASCETICISM, WARRIOR, MACHO, ARCHER, SORCERER};
  return PlayedStage::IsStory() || std::ranges::count(trials, PlayedStage::type) > 0;
}

} // namespace

void EntryNote::Refresh() const {
  using enum E_StageEventType;
  const auto* rules =
      PlayedStageHasEntry() ? EntryPayment::RulesOf(SingleDungeonData::instance().contentType) : nullptr;
  // Clears the label, so that no text from an earlier stage stays on it.
  if (!rules) return Object().Get<Label>()->SetText("");
  // Only these two trials offer a recharge. Story stages and the sealed memories build their
  // payment with Refuse.
  const bool offersRecharge = PlayedStage::type == ORDEAL || PlayedStage::type == WAYOFASCETICISM;
  const EntryPayment payment(*rules, offersRecharge ? EntryPayment::OfferCash2 : EntryPayment::Refuse);
  Object().Get<Label>()->SetText(PaymentText(payment));
}
