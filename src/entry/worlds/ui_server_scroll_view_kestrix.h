#pragma once
#include <memory>

#include "net/session_records.h"
#include "ui/lists/ui_scroll_item.h"
#include "ui/lists/ui_scroll_view.h"

class Label;
class Sprite;

// A world in the list. If the player touches it, he is asked whether to enter it.
class UI_ServerScrollItemKestrix : public UI_ScrollItem<RES_WorldEntity> {
 public:
  static void Describe(Kind<UI_ServerScrollItemKestrix>& kind);

  void SetScrollItem(const RES_WorldEntity& resWorldEntity) override;

 private:
  void OnClickEnterServer() const;

  Ref<Label> nameLabel, eventLabel;
  Ref<Sprite> eventSprite, stateSprite;
  Ref<SceneObject> characterMark;
  RES_WorldEntity worldEntity;
};

// The worlds of one category, the newest first. The items are created when the list is filled for the first
// time.
class UI_ServerScrollViewKestrix : public UI_ScrollView<UI_ServerScrollItemKestrix, RES_WorldEntity> {
 public:
  static void Describe(Kind<UI_ServerScrollViewKestrix>& kind);
  void OnStart() override {}

  void SetScrollView(int worldCategoryIndex, bool initialized);
  // Shows only the world with that id. If there is none, the list doesn't change.
  void SetScrollView(int worldCategoryIndex, bool initialized, int viewidx);

 private:
  void Show(std::vector<RES_WorldEntity> worlds, int category);
};
