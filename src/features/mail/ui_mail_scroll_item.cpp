/*
 * Fills one row of the mailbox list from a mail and passes the player's touches on to the UI_Mail
 * window. SetScrollItem keeps the shared mail and decides from its box and its read flag which
 * parts are visible. The click operations then hand that same mail to UI_Mail::instance, so a row
 * must be filled before it can be touched. The list reports the end of its scrolling to the same
 * window.
 */
#include "features/mail/ui_mail_scroll_item.h"

#include "core/helpers/ui_server_time.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/mail/mail_texts.h"
#include "features/mail/post_types.h"
#include "features/mail/ui_mail.h"
#include "gear/rewards/ui_quest_reward_slot.h"
#include "player/items/game_item.h"
#include "player/records/mail_records.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "ui/widgets/countdown.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_MailScrollItem);
COMPONENT(UI_MailScrollView);

namespace {

// Rounds down to whole seconds: 59.9 seconds left count as 59, and a mail that expired half a
// second ago gives -1.
std::string LifeOf(const RES_PostEntity& post) {
  const auto seconds =
      std::chrono::floor<std::chrono::seconds>(post.expireDate - UI_ServerTime::UniversalNow());
  const TimeLeft left(seconds.count());
  return Text("IDS_MAIL1", left.days, left.hours, left.minutes);
}

} // namespace

void UI_MailScrollItem::Describe(Kind<UI_MailScrollItem>& kind) {
  using Self = UI_MailScrollItem;
  kind.Widget("SpriteCharIcon", &Self::spriteCharIcon);
  kind.Widget("LabelTitle", &Self::titleLabel);
  kind.Widget("LabelContent", &Self::contentLabel);
  kind.Widget("LabelRemainedTime", &Self::remainedTimeLabel);
  kind.Widget("LabelCheck", &Self::checkLabel);
  kind.Widget("AboutReward/Reward", &Self::reward);
  kind.Widget("AboutReward/Reward/LabelReward1", &Self::reward1Label);
  kind.Widget("AboutReward/ReceiveButton", &Self::receiveButton);
  kind.Widget("AboutReward/ReadButton", &Self::readButton);
  kind.Widget("AboutReward/DeleteButton", &Self::deleteButton);
  kind.Operation("CreateEventReadClicked", &Self::CreateEventReadClicked);
  kind.Operation("CreateEventReceiveClicked", &Self::CreateEventReceiveClicked);
  kind.Operation("CreateEventDeleteClicked", &Self::CreateEventDeleteClicked);
}

// Sets each part on every call, so nothing of a mail shown earlier in this row stays behind.
void UI_MailScrollItem::SetScrollItem(const std::shared_ptr<RES_PostEntity>& info) {
  data = info;
  const auto box = MailBoxType(data->postType);
  const bool isNote = box == MailBoxType::RECEIVENOTEBOX, isRead = data->postRead != 0;
  const auto [title, text] = TextsOf(*data);
  CommonMethod::SetSprite(spriteCharIcon, MailIcon(*data));
  titleLabel->SetText(title);
  contentLabel->SetText(text);
  // Bought goods show no remaining time.
  remainedTimeLabel->SetText(box == MailBoxType::PURCHASEBOX ? "" : LifeOf(*data));
  checkLabel->SetActive(isNote && isRead);
  // Mails other than notes keep their slot. A note shows it only while it is unread and has
  // something in it: with 50 crystals it disappears once the note is read.
  reward->SetVisible(!isNote || (!isRead && data->itemValue > 0));
  reward->Show({.type = data->itemType, .id = data->itemId, .count = data->itemValue}, -1);
  const bool isShownBySlot = ProductType{data->itemType} == ProductType::Goods;
  reward1Label->SetText(isShownBySlot ? "" : CommonMethod::GetCommaText(data->itemValue));
  receiveButton->SetActive(!isNote);
  readButton->SetActive(isNote);
  // A note has to be read before its row offers to delete it.
  deleteButton->SetActive(isNote && isRead);
}

void UI_MailScrollItem::CreateEventReadClicked() {
  UI_Mail::instance->EventClickedScrollItem(data);
}

void UI_MailScrollItem::CreateEventReceiveClicked() {
  UI_Mail::instance->EventClickedReceiveButton(*data);
}

void UI_MailScrollItem::CreateEventDeleteClicked() {
  UI_Mail::instance->AskToDelete(*data);
}

void UI_MailScrollView::OnCreate() {
  onScrollEnd = [] { UI_Mail::instance->EventScrollEnd(); };
}
