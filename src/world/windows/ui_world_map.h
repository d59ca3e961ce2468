#pragma once
#include "core/helpers/scene_type.h"
#include "engine/scene/object.h"
#include "stage/windows/ui_dungeon_sign_board.h"

template <class T>
class Kind;
struct QuestInfo;

// The root of a field's windows.
// Not built yet.
class UI_WorldMap : public Component {
 public:
  static inline Ref<UI_WorldMap> instance;

  static void Describe(Kind<UI_WorldMap>&) {}
  void OnCreate() override { instance = *this; }

  void Initialize() {}
  E_SceneType GetLoaded_SceneType() const { return eCurrentSceneType; }
  void VisibleOff() { Object().SetActive(false); }
  void ClearUI() {}
  void OpenEpisode(int /*episode*/, int /*step*/, int /*lastStep*/, std::shared_ptr<QuestInfo> /*quest*/) {}
  void CloseEpisode() {}
  bool GetActiveSelf_GlobalUIBG() const { return false; }
  void SetVisible_BG(bool /*visible*/) {}
  void SetVisible_Joystick(bool /*visible*/) {} // Not built yet.
  void SetCastleOccupation(bool /*occupied*/) {}
  Ref<UI_DungeonSignBoard> GetDungeonSignBoard() const { return {}; }

  E_SceneType eCurrentSceneType = E_SceneType::NONE;
};
