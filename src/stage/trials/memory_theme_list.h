#pragma once
#include "stage/trials/memory_lobby.h"

class SnapToCenter;

NAMED_ENUM(ThemeDirection, std::int32_t, Prev, Next)

// A stage in the list. A layout may leave any of its widgets out.
class UI_SealedMemoryStage : public Component {
 public:
  static void Describe(Kind<UI_SealedMemoryStage>& kind);
  void OnCreate() override;

  void SetInfo(SealedMemoryData::Stage stage);

 private:
  void ShowReward() const;
  void PlayIfMarked(const SealedMemoryData::Stage& marked, SealedMemoryEffect effect,
                    SealedMemoryEvent end) const;
  void CreateEventOnClicked() const;

  SealedMemoryData::Stage info;
};

// A theme in the list.
class UI_SealedMemoryScrollItem : public Component {
 public:
  static void Describe(Kind<UI_SealedMemoryScrollItem>&) {}
  void SetInfo(const SealedMemoryTheme& theme) const;
};

// The themes, which snap to one at a time.
class UI_SealedMemoryPanelStageList : public Component {
 public:
  static void Describe(Kind<UI_SealedMemoryPanelStageList>& kind);
  void OnStart() override;

 private:
  void EventInitMain();
  void EventUpdateStage(const EventParam& event) const;
  void CenterOn(int index) const;

  Ref<SnapToCenter> center_on_child;
  std::vector<Ref<SceneObject>> lst_scroll_item;
};

// An arrow beside the list.
class UI_SealedMemorySelectTheme : public Component {
 public:
  static void Describe(Kind<UI_SealedMemorySelectTheme>& kind);

 private:
  void CreateEventClickedSelectThemeButton() const {
    PostToLobby(SealedMemoryEvent::ClickedSelectThemeButton, direction);
  }

  ThemeDirection direction{};
};
