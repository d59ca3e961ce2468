#include "features/mail/ui_mail.h"

#include "core/events/common_event.h"
#include "core/events/common_event_bus.h"
#include "core/events/notices.h"
#include "core/helpers/log_mgr.h"
#include "engine/base/format.h"
#include "engine/scene/scene.h"
#include "features/mail/mail_panels.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "net/ask_once.h"
#include "net/ask_to_show.h"
#include "net/when_reconnected.h"
#include "player/records/mail_records.h"
#include "protocol/social/mail.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/page.h"
#include "ui/popups/alerts.h"
#include "ui/popups/answer_to.h"
#include "ui/popups/questions.h"
#include "ui/popups/social_popups.h"

COMPONENT(UI_Mail);

using enum WorldMap_CM_Protocol;

namespace {

const PageRow mailPage(Page::Mail, {.disablesChat = true}, CommonMethod::CreateEventOpenMail);

auto IdOf(const std::shared_ptr<RES_PostEntity>& post) {
  return static_cast<std::uint64_t>(post->postIdx);
}

} // namespace

void UI_Mail::Describe(Kind<UI_Mail>& kind) {
  using Self = UI_Mail;
  kind.Widget("PanelMailBox", &Self::box);
  kind.Widget("PanelReadMail", &Self::readMail);
  kind.Operation("CreateEventClickedClosebutton", &Self::CreateEventClickedClosebutton);
  kind.Operation("EventClickedTab", &Self::EventClickedTab);
  kind.Operation("EventClickedWriteMail", &Self::EventClickedWriteMail);
  kind.Operation("EventClickedReceiveAll", &Self::EventClickedReceiveAll);
}

void UI_Mail::OnCreate() {
  instance = *this;
  OnCommonEvent(*this, CommonEvent::OpenMail, [this](EventParam&) { EventOpenMail(); });
  OnCommonEvent(*this, CommonEvent::CloseMail, [this](EventParam&) { EventCloseMail(); });
}

void UI_Mail::NewMailSetting(bool exists) {
  const auto menu = UI_Shortcut_MMO::instance;
  if (!menu) return;
  if (exists && instance && instance->Object().Active()) return instance->AskForNew();
  // After each change of scene, the server first reports mail that the player already knows of. Don't mark
  // this mail again.
  static std::string toldIn;
  const bool isFirstInScene = std::exchange(toldIn, ActiveScene()) != ActiveScene();
  const bool isMarked = std::ranges::count(menu->ListShowRedDot, "post") > 0;
  if (!exists || !isFirstInScene || !isMarked) menu->SetDirty_Post(exists);
}

void UI_Mail::EventOpenMail() {
  if (Object().Active() || IsLessonRunning()) return;
  openingScene = ActiveScene();
  AskFor({MailBoxType::REWARDBOX, 0});
}

void UI_Mail::PacketResultOpenMailBox() {
  openingScene.reset();
  Object().SetActive(true);
  OpenAs(::Page::Mail, Object());
  NewMailSetting(false);
  CommonMethod::CreateEventCloseNotice(); // the notice about new mail
  backEntry.Open(UI_STATE::MAIL, {this, &UI_Mail::EventCloseMail});
}

void UI_Mail::EventCloseMail() {
  openingScene.reset(); // otherwise a late answer would open the mailbox over other windows
  if (!Object().Active()) return;
  CloseReadMail();
  backEntry.Remove();
  Object().SetActive(false);
}

// Requests a page. Only one request is sent at a time. If the player wants another page when it ends, that
// one is requested next.
void UI_Mail::AskFor(const Page& page) {
  wanted = page;
  Request_Post_List request(CM_POST_LIST);
  request.nPostType = static_cast<std::uint8_t>(page.box);
  request.nStart = page.start;
  const auto goOn = [this, page] {
    if (page != wanted) AskFor(wanted);
  };
  AskOnce(request, {*this, goOn, [goOn](AskFailure failure) {
                      if (!failure.isLost) goOn();
                    }});
}

// Requests the first page again while the mailbox is open, because new mail has come. Another tab that the
// player chooses meanwhile is requested next.
void UI_Mail::AskForNew() {
  Again<Request_Post_List> request(CM_POST_LIST);
  request.nPostType = static_cast<std::uint8_t>(currentBoxType);
  const auto goOn = [this] {
    if (wanted.box != currentBoxType) AskFor(wanted);
  };
  AskOnce(request, {*this, goOn, [goOn](AskFailure failure) {
                      if (!failure.isLost) goOn();
                    }});
}

void UI_Mail::ShowPage(const Page& page, const RES_PostDataContainer& mail) {
  const bool opens = openingScene == ActiveScene();
  if (page != wanted || !(opens || Object().Active())) return;
  if (opens) PacketResultOpenMailBox();
  if (page.start == 0) {
    mails.clear();
    currentBoxType = page.box;
    ShowTotals(mail);
    box->ShowStart();
  }
  // New mail moves the others to later pages, so skip those that are listed already.
  for (const auto& post : mail.postList) {
    if (std::ranges::count(mails, IdOf(post), IdOf) == 0) mails.push_back(post);
  }
  ShowPosts();
}

// Adds the new mails at the top of the list, without changing the others.
void UI_Mail::ShowNew(MailBoxType from, const RES_PostDataContainer& mail) {
  if (from != currentBoxType || !Object().Active()) return;
  ShowTotals(mail);
  auto place = mails.begin();
  for (const auto& post : mail.postList) {
    if (std::ranges::count(mails, IdOf(post), IdOf) == 0) place = mails.insert(place, post) + 1;
  }
  ShowPosts();
}

void UI_Mail::ShowTotals(const RES_PostDataContainer& mail) {
  count = mail.postTypeNotReadCountList.empty() ? 0 : mail.postTypeNotReadCountList.front().totCount;
  box->SetTab(MailTab{static_cast<int>(currentBoxType) - 1}, mail);
}

void UI_Mail::ShowPosts() {
  box->SetPosts(mails, count);
}

void UI_Mail::EventClickedTab(int tab) {
  AskFor({MailBoxType(tab + 1), 0});
}

void UI_Mail::EventScrollEnd() {
  // While mails are being removed, the next page would begin too late, and some mails would never be listed.
  const bool isSettled =
      std::ranges::none_of(std::array{CM_POST_LIST, CM_POST_RECEIVE, CM_POST_DELETE}, IsAsked);
  if (isSettled) AskFor({currentBoxType, static_cast<std::uint32_t>(mails.size())});
}

void UI_Mail::EventClickedWriteMail() {
  CommonMethod::CreateEventOpenSendMail();
}

void UI_Mail::EventClickedScrollItem(const std::shared_ptr<RES_PostEntity>& post) {
  const auto read = [id = IdOf(post)] {
    Request_Post_Read request(CM_POST_READ);
    request.nPostIdx = id;
    if (instance) AskToShow(*instance, request);
  };
  if (post->postRead != 0 || post->itemValue < 1) return read();
  CommonMethod::CreateEventOpenTitlePopup_OneBtn(
      {.title = Text("IDS_GiveaGift_Msg03"),
       .text = Text("IDS_GiveaGift_Msg01", ToText(post->itemValue, "#,##0")),
       .outcome = read});
}

void UI_Mail::ShowRead(const Receive_Post_Read& read) {
  if (!Object().Active()) return;
  const auto post = std::ranges::find(mails, read.sInfo.nPostIdx, IdOf);
  if (post == mails.end()) return LogMgr::LogWarning(LogEnum::Default, "Read Post is not exist");
  (*post)->Set(read);
  (*post)->postRead = 1;
  ShowPosts();
  const bool isRead = std::ranges::none_of(mails, [](const auto& other) { return other->postRead == 0; });
  box->SetUnread(!isRead || std::ssize(mails) < count);
  readMail->EventOpenReadMail(*post);
}

void UI_Mail::CloseReadMail() {
  readMail->EventCloseReadMail();
}

void UI_Mail::EventClickedReceiveButton(const RES_PostEntity& post) {
  AskForGoods(static_cast<std::uint64_t>(post.postIdx));
}

void UI_Mail::EventClickedReceiveAll() {
  constexpr std::uint64_t wholeBox = 0;
  AskForGoods(wholeBox);
}

void UI_Mail::AskForGoods(std::uint64_t postIdx) {
  if (currentBoxType == MailBoxType::RECEIVENOTEBOX) return;
  Request_Post_Receive request(CM_POST_RECEIVE);
  request.post_id = postIdx;
  request.post_box_type = static_cast<std::uint8_t>(currentBoxType);
  AskOnce(request, ReadsAnew());
}

void UI_Mail::AskToDelete(const RES_PostEntity& post) {
  AskPlayer({.title = "IDS_Mail_Button_005",
             .text = Text("IDS_Mail_Message_09"),
             .onYes = AnswerTo(*this, [this, id = post.postIdx] { EventClickedDeleteButton(id); })});
}

void UI_Mail::EventClickedDeleteButton(std::int64_t postIdx) {
  Request_Post_Delete request(CM_POST_DELETE);
  request.nPostIdx = static_cast<std::uint64_t>(postIdx);
  AskOnce(request, ReadsAnew());
}

// Requests the first page again after a failure. A refused mail may have expired, and a lost request may have
// been carried out.
AskCallbacks UI_Mail::ReadsAnew() {
  const auto readAnew = [] {
    if (instance && instance->Object().Active()) instance->AskFor({instance->currentBoxType, 0});
  };
  return {.owner = *this, .answered = Nothing, .otherwise = [readAnew] { WhenReconnected(readAnew); }};
}

void UI_Mail::RemovePosts(MailBoxType from, std::span<const std::uint64_t> ids) {
  const auto isGone = [ids](const auto& post) { return std::ranges::count(ids, IdOf(post)) > 0; };
  if (readMail->data && isGone(readMail->data)) CloseReadMail();
  if (from != currentBoxType) return;
  const bool wereListed = std::erase_if(mails, isGone) == ids.size();
  count = std::max(count - static_cast<int>(ids.size()), 0);
  if (!Object().Active()) return;
  ShowPosts();
  if (wanted.box != currentBoxType) return; // the page of another box has been requested
  // `count` doesn't include new mail, so an empty box may have some. Requesting it also updates the mark of
  // the tab.
  if (mails.empty() || !wereListed) return AskFor({currentBoxType, 0});
  // The list is too short for the player to scroll.
  if (std::ssize(mails) < count && !box->CanScroll()) EventScrollEnd();
}
