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

// Items that a stone reveals.
struct Draw {
  std::string title;
  SharedItems items;
  bool isGold = false; // true for the golden stone, which is the better kind
  Cost price; // price of one more draw
  std::function<void()> again; // requests one more draw
  Ref<SceneObject> behind{}; // window that is hidden during the draw
};

// Reveals the items of a draw. The player breaks a stone with three touches, and each break hints at a better
// item. Then the stone's cards are dealt and turned over. The player can skip all of this at any time.
class UI_Gacha : public Component {
 public:
  static constexpr std::size_t mostFromStone = 11; // larger draws show all cards at once

  static inline Ref<UI_Gacha> instance;

  // Shows the draw. Replaces the draw that is open, if there is one.
  static void Open(Draw draw);

  static void Describe(Kind<UI_Gacha>& kind);
  void OnCreate() override { instance = *this; }
  void OnEnable() override;
  void OnDestroy() override;

  void GachaDataSetting(Draw drawn);
  // Shows the price of one more draw. Returns false if it is higher than the price shown before.
  bool ShowPrice(const Cost& now);

  void OnclickGachaOpenStart() { isTouched = true; }
  void EquipItemChangeBtnClick();
  void ReTry();
  void CloseGacha() { backEntry.Close(); }

 private:
  void Close();
  Routine ShowStone();
  Routine StoneAniStart();
  Routine BreakStone(int step);
  Routine LiftBestCard();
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
  Ref<Model> core; // light in the stone
  Ref<Label> title, info, best;
  Ref<SceneObject> touchButton, buttons, suggestion, bindsNote;
  Ref<SceneObject> ofSeveral; // says that the suggestion is the best of several items
  Ref<Price> price;

  Draw draw;
  StoneStages stages;
  SharedItems worthWearing;
  RowPool<GachaCard> cards; // the best card first, if a stone reveals them
  bool isTouched = false;
  bool isOpen = false; // true as soon as the cards are turned over
  std::optional<WindowLight> light;
  BackEntry backEntry; // the back key is disabled here; closing all windows still closes this one
  Vec3 stoneView{0}, nearView{0}, cardView{0}; // positions of the camera
};
