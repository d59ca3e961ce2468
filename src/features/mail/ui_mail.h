#pragma once
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/scene/event_listener.h"
#include "engine/scene/kind.h"
#include "features/mail/post_types.h"
#include "net/ask_once.h"
#include "ui/hub/back_entry.h"

class UI_PanelMailBox;
class UI_PanelReadMail;
struct Receive_Post_Read;
struct RES_PostDataContainer;
struct RES_PostEntity;

enum class MailTab : std::int32_t { Reward, Goods, Mail };

// The mailbox: rewards, bought goods, and what other players write. An event opens it, and it is seen once
// its first page has come. What a mail holds is booked in mail_messages.cpp.
class UI_Mail : public Component, public EventListener {
 public:
  static inline Ref<UI_Mail> instance;

  // Some mails of a box: its first ones, or those behind as many as are listed.
  struct Page {
    MailBoxType box{};
    std::uint32_t start = 0;
    bool operator==(const Page&) const = default;
  };

  static void Describe(Kind<UI_Mail>& kind);
  void OnCreate() override;
  bool HasPosts() const { return !lst_data.empty(); }
  static void NewMailSetting(bool exists); // that hasn't been looked at

  void CreateEventClickedClosebutton() { backEntry.Close(); }
  void EventClickedTab(int tab);
  void EventClickedWriteMail();
  void EventClickedReceiveAll();
  void EventScrollEnd();
  // Of a row.
  void EventClickedScrollItem(const std::shared_ptr<RES_PostEntity>& post); // reads it
  void EventClickedReceiveButton(const RES_PostEntity& post);
  void AskToDelete(const RES_PostEntity& post);
  void EventClickedDeleteButton(std::int64_t postIdx);

  // What the server has answered.
  void ShowPage(const Page& page, const RES_PostDataContainer& mail);
  void ShowRead(const Receive_Post_Read& read);
  void RemovePosts(MailBoxType box, std::span<const std::uint64_t> ids);
  void CloseReadMail();

 private:
  void EventOpenMail();
  void PacketResultOpenMailBox();
  void EventCloseMail();
  void AskFor(const Page& page);
  void AskForGoods(std::uint64_t postIdx);
  AskCallbacks ReadsAnew();
  void ShowPosts();

  Ref<UI_PanelMailBox> box;
  Ref<UI_PanelReadMail> readMail;

  std::vector<std::shared_ptr<RES_PostEntity>> lst_data; // as many as have been asked for
  MailBoxType curr_boxType = MailBoxType::REWARDBOX; // in which they lie
  int count = 0; // of all mails in it
  Page wanted; // the page that was asked for last
  std::optional<std::string> openingScene; // in which the player waits for it to open
  BackEntry backEntry;
};
