#pragma once
#include <memory>

#include "ui/lists/ui_scroll_view.h"

class Label;
class Sprite;
class UI_Quest_RewardSlot_Tiny;
struct RES_PostEntity;

// Row with a mail: its content with a button to take it, or for a note the buttons to read and delete it.
class UI_MailScrollItem : public UI_ScrollItem<std::shared_ptr<RES_PostEntity>> {
 public:
  static void Describe(Kind<UI_MailScrollItem>& kind);
  void SetScrollItem(const std::shared_ptr<RES_PostEntity>& info) override;

  void CreateEventReadClicked();
  void CreateEventReceiveClicked();
  void CreateEventDeleteClicked();

 private:
  std::shared_ptr<RES_PostEntity> data;
  Ref<Sprite> spriteCharIcon;
  Ref<Label> titleLabel, contentLabel, remainedTimeLabel, reward1Label;
  Ref<UI_Quest_RewardSlot_Tiny> reward;
  Ref<SceneObject> checkLabel, receiveButton, readButton, deleteButton;
};

class UI_MailScrollView : public UI_ScrollView<UI_MailScrollItem, std::shared_ptr<RES_PostEntity>> {
 public:
  static void Describe(Kind<UI_MailScrollView>& kind) { kind.Extends<UI_ScrollView>(); }
  void OnCreate() override;
};
