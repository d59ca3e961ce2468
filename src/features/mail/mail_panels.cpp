/*
 * Fills the two panels of the mail window: the list of a box, and a note opened from it. UI_Mail
 * drives both. It calls SetTab before SetPosts, because SetTab chooses the limit that SetPosts
 * prints in the counter. The reading panel keeps its mail in `data` while it is open, and its
 * reply and delete buttons act on that mail.
 */
#include "features/mail/mail_panels.h"

#include "engine/base/format.h"
#include "engine/drawing/text_layout.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll_view.h"
#include "engine/widgets/sprite.h"
#include "features/mail/mail_texts.h"
#include "features/mail/post_types.h"
#include "features/mail/ui_mail.h"
#include "features/mail/ui_mail_scroll_item.h"
#include "gear/bag/ui_inven_tap.h"
#include "player/records/mail_records.h"
#include "tables/local_text.h"
#include "ui/popups/social_popups.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_PanelMailBox);
COMPONENT(UI_PanelReadMail);

namespace {

// These limits only appear in the counter. Nothing here refuses mail beyond them.
constexpr int MAX_REWARD_MAIL_COUNT = 200, MAX_GOODS_MAIL_COUNT = 400, MAX_RECEIVE_MAIL_COUNT = 50;
// The order is that of the tabs. UI_Mail subtracts 1 from the box, so RECEIVENOTEBOX (3) becomes
// tab 2, with a limit of 50.
constexpr std::array mostByTab{MAX_REWARD_MAIL_COUNT, MAX_GOODS_MAIL_COUNT, MAX_RECEIVE_MAIL_COUNT};

} // namespace

void UI_PanelMailBox::Describe(Kind<UI_PanelMailBox>& kind) {
  using Self = UI_PanelMailBox;
  kind.Widget("Frame/Tabs", &Self::tabs);
  kind.Widget("Frame/Scroll View", &Self::list);
  kind.Widget("Frame/MessageCountTitle", &Self::messageCountTitle);
  kind.Widget("Frame/MessageCountValue", &Self::messageCountValue);
  kind.Widget("Frame/MailInfoLabel", &Self::mailInfoLabel);
  kind.Widget("Frame/MailDescriptLabel", &Self::mailDescriptionLabel);
  kind.Widget("Frame/AllReceiveButton", &Self::allReceiveButton);
  kind.Widget("Frame/WriteMailButton", &Self::writeMailButton);
}

void UI_PanelMailBox::OnCreate() {
  // isEmpty starts as true, so the button is refused until SetPosts receives a list with mail.
  allReceiveButton->AllowWhile([this] { return !isEmpty; }, "IDS_WhyNot_Nothing");
}

void UI_PanelMailBox::SetTab(MailTab tab, const RES_PostDataContainer& page) {
  const bool isForNotes = tab == MailTab::Mail;
  const auto number = static_cast<int>(tab);
  tabs->InitTab("bg_tab_01_on", "bg_tab_01_off");
  tabs->SetInvenTab(number);
  tabs->SetNewMark(0, page.nExistReward);
  tabs->SetNewMark(1, page.nExistPaid);
  SetUnread(page.nExistMessage);
  // `at` throws for a tab outside 0 to 2 instead of reading past the array.
  mostPosts = mostByTab.at(static_cast<std::size_t>(number));
  const auto show = [isForNotes](const Ref<Label>& label, std::string_view ofNotes, std::string_view other) {
    label->SetText(Text(isForNotes ? ofNotes : other));
  };
  show(messageCountTitle, "IDS_Mail_Note", "IDS_Mail_Amount");
  show(mailInfoLabel, "IDS_Mail_Message_03", "IDS_Mail_Message_01");
  show(mailDescriptionLabel, "IDS_Mail_Message_04", "IDS_Mail_Message_02");
  writeMailButton->SetActive(isForNotes);
  // Notes can't be collected: UI_Mail::AskForGoods also returns at once for their box.
  allReceiveButton->Object().SetActive(!isForNotes);
}

void UI_PanelMailBox::SetUnread(bool hasUnreadNotes) {
  tabs->SetNewMark(2, hasUnreadNotes);
}

// `count` is the server's total, while `posts` holds just the pages loaded so far. With 30 mails
// listed out of 120 in the first tab, the counter shows "120/200".
void UI_PanelMailBox::SetPosts(const std::vector<std::shared_ptr<RES_PostEntity>>& posts, int count) {
  isEmpty = posts.empty();
  list->SetListInfo(posts);
  mailInfoLabel->Object().SetActive(isEmpty);
  messageCountValue->SetText(fmt::format("{}/{}", count, mostPosts));
}

void UI_PanelMailBox::ShowStart() {
  list->Reset();
}

// UI_Mail asks this after removing mails. If the remaining list fits its view, it requests the
// next page itself.
bool UI_PanelMailBox::CanScroll() const {
  return list->GetScrollViewCom()->Movable().y > 0;
}

void UI_PanelReadMail::Describe(Kind<UI_PanelReadMail>& kind) {
  using Self = UI_PanelReadMail;
  kind.Widget("Frame/SpriteCharIcon", &Self::spriteCharIcon);
  kind.Widget("Frame/LabelNickName", &Self::nickNameLabel);
  kind.Widget("Frame/Scroll View", &Self::sheet);
  kind.Widget("Frame/Scroll View/LabelContent", &Self::contentLabel);
  kind.Widget("Frame/Gift", &Self::gift);
  kind.Widget("Frame/Gift/LabelGreenRuby", &Self::greenRubyLabel);
  kind.Widget("Frame/ReplyButton", &Self::replyButton);
  kind.Operation("CreateEventClickedClose", &Self::EventCloseReadMail);
  kind.Operation("CreateEventClickedReply", &Self::CreateEventClickedReply);
  kind.Operation("CreateEventClickedDelete", &Self::CreateEventClickedDelete);
}

void UI_PanelReadMail::EventOpenReadMail(const std::shared_ptr<RES_PostEntity>& post) {
  data = post;
  // A GUILD_WITH_DRAW mail takes its title and text from TextsOf. For the others the message comes
  // straight from the mail, because TextsOf shortens notes for the list. Escaping keeps markup in
  // a name or message from taking effect.
  const bool hasText = SystemPostType{data->postTextIdx} != SystemPostType::GUILD_WITH_DRAW;
  const auto [title, text] = TextsOf(*data);
  CommonMethod::SetSprite(spriteCharIcon, SenderIcon(*data));
  nickNameLabel->SetText(hasText ? EscapeMarkup(data->senderNick) : title);
  contentLabel->SetText(hasText ? EscapeMarkup(data->message) : text);
  sheet->Reset();
  greenRubyLabel->SetText(ToText(data->itemValue, "#,##0"));
  gift->SetActive(data->itemValue > 0);
  AllowTouch(*replyButton, IsFromPlayer(*data), "IDS_WhyNot_Reply");
  Object().SetActive(true);
  backEntry.Open(UI_POPUP_STATE::NONE, {this, &UI_PanelReadMail::EventCloseReadMail});
}

// UI_Mail also calls this when no note is open, so it has to work on a closed panel. Resetting
// `data` tells UI_Mail::RemovePosts that there is no open note to compare with the removed ones.
void UI_PanelReadMail::EventCloseReadMail() {
  data = nullptr;
  backEntry.Remove();
  Object().SetActive(false);
}

void UI_PanelReadMail::CreateEventClickedReply() {
  CommonMethod::CreateEventOpenSendMail(data);
}

// Only sends the request, without asking the player first. The panel stays open until the server's
// answer reaches UI_Mail::RemovePosts, which closes it if the id matches.
void UI_PanelReadMail::CreateEventClickedDelete() {
  UI_Mail::instance->EventClickedDeleteButton(data->postIdx);
}
