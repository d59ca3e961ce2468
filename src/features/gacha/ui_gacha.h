#pragma once
#include <functional>
#include <string>

#include "core/effects/window_light.h"
#include "engine/scene/kind.h"
#include "features/gacha/draw_results.h"
#include "ui/hub/back_entry.h"
#include "ui/lists/row_pool.h"
#include "ui/widgets/price.h"

class Camera;
class GachaCard;
class Label;
class Model;
class Reveal;

// Items that come out of a stone.
struct Draw {
  std::string title;
  SharedItems items;
  bool isGold = false; // the better kind of stone
  Cost price; // of another one like it
  std::function<void()> again; // asks for that
  Ref<SceneObject> behind{}; // a window that makes way for it
};

// Reveals what was drawn: the player breaks a stone with three touches, each of which promises more, and the
// cards in it are dealt and turned over. He can skip to them at any time.
class UI_Gacha : public Component {
 public:
  static constexpr std::size_t mostFromStone = 11; // more cards are laid out at once

  static inline Ref<UI_Gacha> instance;

  // In place of the draw that is open.
  static void Open(Draw draw);

  static void Describe(Kind<UI_Gacha>& kind);
  void OnCreate() override { instance = *this; }
  void OnEnable() override;
  void OnDestroy() override;

  void GachaDataSetting(Draw drawn);
  bool ShowPrice(const Cost& now); // of another one; false when it is more than was shown

  void OnclickGachaOpenStart() { isTouched = true; }
  void EquipItemChangeBtnClick();
  void ReTry();
  void CloseGacha() { backEntry.Close(); }

 private:
  void Close();
  Routine ShowStone();
  Routine StoneAniStart();
  Routine StoneBrake(int step);
  Routine BigCardRotation();
  Routine CardMoveStart();
  void ShowCards();
  Routine OpenAll();
  void ShowEnd();
  void MoveCamera(const Vec3& place, float seconds);

  Ref<Reveal> reveal;
  Ref<Camera> gachaCam;
  Ref<SceneObject> stone, whiteStone, goldStone, cardRoot, faces;
  std::vector<Ref<SceneObject>> whiteParts, goldParts, breakEffects; // in the order in which they break
  Ref<SceneObject> cardInStone, rareEffect, gradeEffect, rotationEffect;
  Ref<Model> core; // the light in the stone
  Ref<Label> title, info, best;
  Ref<SceneObject> touchButton, buttons, suggestion;
  Ref<SceneObject> ofSeveral; // says that the suggestion is the best of them
  Ref<Price> price;

  Draw draw;
  StoneStages stages;
  SharedItems worthWearing;
  RowPool<GachaCard> cards; // the main card first
  bool isTouched = false;
  bool isOpen = false; // the cards are being turned over, or lie open
  std::optional<WindowLight> light;
  BackEntry backEntry; // the back key rests, but whoever closes all windows closes this one
  Vec3 stoneView{0}, nearView{0}, cardView{0}; // where the camera stands
};
