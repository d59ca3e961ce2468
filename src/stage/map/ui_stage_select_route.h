#pragma once
#include <vector>

#include "engine/scene/component.h"

template <class T>
class Kind;
class TextureUVAni;
class Tween;

// The way between two stages of the map.
class UI_StageSelectRoute : public Component {
 public:
  enum Piece { ARROW, ROUTE, CLOUD };

  static void Describe(Kind<UI_StageSelectRoute>& kind);
  void OnCreate() override { Close(); }

  // Shows the way with an arrow if it leads to the stage to play. Hides it if it leads to a locked stage.
  void SetRoute(bool nextStageClear, bool curStageClear, bool nextStageLock);
  // Draws the way to a stage that has just opened, with the arrow if it is the stage to play.
  void PlayDirection(bool clear, bool isPlaying);
  void Play(Piece index) { Restart(index, true); }
  void ReversePlay(Piece index) { Restart(index, false); } // nothing calls this
  void StartUVAnimation();
  void Close();

 private:
  void Show(Piece index, bool shown);
  void Restart(Piece index, bool forward);

  Ref<TextureUVAni> uvAni;
  std::vector<Ref<Tween>> tweeners; // one for each Piece
};
