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

// The mailbox with rewards, bought goods and notes from other players. An event opens it. It becomes visible
// when its first page has arrived. mail_messages.cpp stores what the mails contain.
class UI_Mail : public Component, public EventListener {
 public:
  static inline Ref<UI_Mail> instance;

  // A part of a box: its first mails, or those after the first `start` ones.
  struct Page {
    MailBoxType box{};
    std::uint32_t start = 0;
    bool operator==(const Page&) const = default;
  };

  static void Describe(Kind<UI_Mail>& kind);
  void OnCreate() override;
  bool HasPosts() const { return !mails.empty(); }
  // Returns true if the window shows that box, and there are mails left in it.
  bool ShowsMailIn(MailBoxType from) const { return from == currentBoxType && (HasPosts() || count > 0); }
  static void NewMailSetting(bool exists); // `exists`: there is mail that the player hasn't seen

  void CreateEventClickedClosebutton() { backEntry.Close(); }
  void EventClickedTab(int tab);
  void EventClickedWriteMail();
  void EventClickedReceiveAll();
  void EventScrollEnd();
  // Called by the rows of the list when the player touches them.
  void EventClickedScrollItem(const std::shared_ptr<RES_PostEntity>& post); // opens the note
  void EventClickedReceiveButton(const RES_PostEntity& post);
  void AskToDelete(const RES_PostEntity& post);
  void EventClickedDeleteButton(std::int64_t postIdx);

  // Called with answers of the server.
  void ShowPage(const Page& page, const RES_PostDataContainer& mail);
  void ShowNew(MailBoxType box, const RES_PostDataContainer& mail); // `mail`: the first page
  void ShowRead(const Receive_Post_Read& read);
  void RemovePosts(MailBoxType box, std::span<const std::uint64_t> ids);
  void CloseReadMail();

 private:
  void EventOpenMail();
  void PacketResultOpenMailBox();
  void EventCloseMail();
  void AskFor(const Page& page);
  void AskForNew();
  void AskForGoods(std::uint64_t postIdx);
  AskCallbacks ReadsAnew();
  void ShowTotals(const RES_PostDataContainer& mail);
  void ShowPosts();

  Ref<UI_PanelMailBox> box;
  Ref<UI_PanelReadMail> readMail;

  std::vector<std::shared_ptr<RES_PostEntity>> mails; // all mails that have been requested so far
  MailBoxType currentBoxType = MailBoxType::REWARDBOX; // box that contains `mails`
  int count = 0; // number of all mails in the box
  Page wanted; // last requested page
  // Scene in which the player has asked to open the mailbox; set until it opens.
  std::optional<std::string> openingScene;
  BackEntry backEntry;
};
