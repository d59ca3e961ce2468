/*
 * Fills a start button with one of two contents: a single text, or an icon with a name and an
 * amount. Show chooses between them by the type of the payment. ShowText and ShowPrice both go
 * through ShowParts, so that the two contents never appear together. Colours, icon sizes and the
 * text key are members that Describe registers by name.
 */
#include "stage/windows/entry_button.h"

#include "engine/scene/kind.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "stage/run/entry_payment.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(EntryButton);

void EntryButton::Describe(Kind<EntryButton>& kind) {
  kind.Widget("SpriteButton", &EntryButton::startBgSprite);
  kind.Widget("SpriteIcon", &EntryButton::startIconSprite);
  kind.Widget("Label", &EntryButton::startLabel);
  kind.Widget("LabelTicket", &EntryButton::startTicketLabel);
  kind.Widget("LabelTicketCount", &EntryButton::startTicketCountLabel);
  kind.Member("color_ticket", &EntryButton::color_ticket);
  kind.Member("color_cash", &EntryButton::color_cash);
  kind.Member("icon_size_ticket", &EntryButton::icon_size_ticket);
  kind.Member("icon_size_cash", &EntryButton::icon_size_cash);
  kind.Member("startKey", &EntryButton::startKey);
}

void EntryButton::Show(const EntryPayment& payment) const {
  const TableManager& tables = *TableManager::instance;
  const TableDataSingleDungeon& rules = payment.rules;
  switch (payment.type) {
    case EnterTicketType::Free:
      startBgSprite->color = color_ticket;
      // With 2 free plays and a maximum of 3, the start text is followed by "(2/3)".
      return ShowText(fmt::format("{} ({}/{})", Text(startKey), payment.freePlays, rules.free_maxentercount));
    case EnterTicketType::Ticket:
      if (const auto* ticket = tables.tableMaterialItem.GetData(rules.ticket_id))
        ShowPrice(color_ticket, ticket->spriteName, icon_size_ticket, ticket->name_kor,
                  rules.ticket_entercount);
      return;
    case EnterTicketType::Cash1:
    // Both cash types look the same. Currency and Price of the payment supply the icon and the
    // amount.
    case EnterTicketType::Cash2:
      if (const auto* currency = tables.tableDataWealth.GetData(payment.Currency()))
        ShowPrice(color_cash, currency->IconImage, icon_size_cash, "IDS_Dungeon_Btn_Text_Reset",
                  payment.Price());
      return;
    case EnterTicketType::Dont:
      // Changes only the text; the background keeps the colour it had.
      return ShowText(Text("SysMsg_Not_money"));
  }
}

void EntryButton::ShowText(std::string_view text) const {
  ShowParts(false);
  startLabel->SetText(text);
}

void EntryButton::ShowBarred(std::string_view text) const {
  ShowText(text);
  startBgSprite->color = color_cash;
  startBgSprite->SetAlpha(0.5f);
}

void EntryButton::ShowPrice(const Color& color, std::string_view icon, float iconSize,
                            std::string_view nameKey, int amount) const {
  ShowParts(true);
  startBgSprite->color = color;
  CommonMethod::SetSprite(startIconSprite, icon);
  startIconSprite->SetSize(Vec2(iconSize));
  startTicketLabel->SetText(Text(nameKey));
  startTicketCountLabel->SetText(std::to_string(amount));
}

// Sets all four parts on each call, so nothing remains of the previous content: a button that goes
// from a ticket to a free entry loses its icon and amount. The background belongs to both contents
// and is left alone.
void EntryButton::ShowParts(bool withPrice) const {
  startLabel->Object().SetActive(!withPrice);
  startIconSprite->Object().SetActive(withPrice);
  startTicketLabel->Object().SetActive(withPrice);
  startTicketCountLabel->Object().SetActive(withPrice);
}
