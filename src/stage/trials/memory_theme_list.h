#pragma once
#include "stage/trials/memory_lobby.h"

class SnapToCenter;

// A stage in the list. A layout may leave any of its widgets out.
class UI_SealedMemoryStage : public Component {
 public:
  static void Describe(Kind<UI_SealedMemoryStage>& kind);

  void SetInfo(SealedMemoryData::Stage stage);
  const SealedMemoryData::Stage& Info() const { return info; }

 private:
  void ShowReward() const;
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

  void Fill();
  void Move(ThemeDirection direction) const;
  Ref<UI_SealedMemoryStage> CardOf(const SealedMemoryData::Stage& stage) const;

 private:
  void CenterOn(int index) const;

  Ref<SnapToCenter> centerOnChild;
  std::vector<Ref<SceneObject>> scrollItems;
};

// An arrow beside the list.
class UI_SealedMemorySelectTheme : public Component {
 public:
  static void Describe(Kind<UI_SealedMemorySelectTheme>& kind);

 private:
  void CreateEventClickedSelectThemeButton() const { UI_SealedMemoryManager::instance->MoveList(direction); }

  ThemeDirection direction{};
};
