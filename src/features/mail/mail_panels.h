#pragma once
#include <memory>
#include <vector>

#include "engine/scene/kind.h"
#include "ui/hub/back_entry.h"

class Button;
class DimButton;
class Label;
class ScrollView;
class Sprite;
class UI_InvenTap;
class UI_MailScrollView;
enum class MailTab : std::int32_t;
struct RES_PostDataContainer;
struct RES_PostEntity;

// The tabs, the counter and the list of the mailbox.
class UI_PanelMailBox : public Component {
 public:
  static void Describe(Kind<UI_PanelMailBox>& kind);
  void OnCreate() override;

  // Shows a page of the box, and marks the boxes that contain new mail.
  void SetTab(MailTab tab, const RES_PostDataContainer& page);
  void SetUnread(bool hasUnreadNotes);
  void SetPosts(const std::vector<std::shared_ptr<RES_PostEntity>>& posts, int count);
  void ShowStart();
  bool CanScroll() const;

 private:
  Ref<UI_InvenTap> tabs;
  Ref<UI_MailScrollView> list;
  Ref<Label> messageCountTitle, messageCountValue, mailInfoLabel, mailDescriptionLabel;
  Ref<DimButton> allReceiveButton;
  Ref<SceneObject> writeMailButton;
  int mostPosts = 0;
  bool isEmpty = true;
};

// Shows the whole text of a note.
class UI_PanelReadMail : public Component {
 public:
  static void Describe(Kind<UI_PanelReadMail>& kind);

  void EventOpenReadMail(const std::shared_ptr<RES_PostEntity>& post);
  void EventCloseReadMail();
  void CreateEventClickedReply();
  void CreateEventClickedDelete();

  std::shared_ptr<RES_PostEntity> data; // null while the panel is closed

 private:
  Ref<Sprite> spriteCharIcon;
  Ref<Label> nickNameLabel, contentLabel, greenRubyLabel;
  Ref<ScrollView> sheet;
  Ref<SceneObject> gift;
  Ref<Button> replyButton;
  BackEntry backEntry;
};
