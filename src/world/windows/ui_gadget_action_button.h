#pragma once
#include "engine/base/ordered_map.h"
#include "engine/scene/object.h"

class Label;
class ProgressBar;
class Sprite;
class WorldMap_Gaget_Controller;
enum class E_GADGET_INTERACT_TYPE : std::int32_t;

// The button above a gadget in the hero's reach. A tap asks the server to use the gadget, and a gauge shows
// the hero's work.
class UI_Gadget_ActionButton : public Component {
 public:
  static inline Ref<UI_Gadget_ActionButton> instance;

  static void Describe(Kind<UI_Gadget_ActionButton>& kind);
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void Enable_SceneChange();

  // The gadgets in reach. The button serves one of them.
  void AddGadgetController(Ref<WorldMap_Gaget_Controller> con);
  void ReleaseController(std::uint32_t id);

  void OnClickGadget();
  void OnClickGadgetAutoCollect(Ref<SceneObject> target);

  // The gauge; times are in seconds.
  void GadgetInteractionStart(float seconds);
  void GadgetInteractionStart();
  void UpdateGadgetAction();
  void GadgetInteractionStop();
  // The server has refused the use: the hero stops, and the player may try again.
  void TakeRefusal();
  // Called after a catch. Returns true if it has requested the next one.
  bool ContinueGadget();
  // Returns true if the work should have ended long ago.
  bool NeedResetCollect() const;
  float GetCollectOverTime() const;

  // Hides the button if it serves that gadget; 0: any gadget. After a stop, does nothing until the button
  // serves the next gadget.
  void Release(std::uint32_t id);
  // Forgets the gadget, and serves another one in reach.
  void Reset();

  E_GADGET_INTERACT_TYPE CheckGadgetInteractType() const { return interactType; }
  bool IsActivate() const { return isActivate; } // nothing calls this

  std::uint32_t gimmickID = 0, gimmickObjectID = 0;
  bool gadgetActionStart = false; // true while the gauge is running
  bool sendGadgetComplete = false; // the server has been asked for the result of this catch

 private:
  void Initialize(const WorldMap_Gaget_Controller& gadget);
  void OfferAgain();
  void Forget();
  void ReleaseUI();
  bool TakesTime() const;
  void UpdateInteractionGauge();
  void UpdateSlideSetting(bool cancelled);
  void SetTotalCountLabel(bool visible);
  void SetActionButtonActive(bool shown);
  void SetActiveSlider(bool shown);
  Routine UpdateActionButtonPosition();
  Routine InteractionStop();

  Ref<Sprite> button, slide;
  Ref<ProgressBar> actionButtonSlider;
  Ref<Label> text, totalCountLabel;

  OrderedMap<std::uint32_t, Ref<WorldMap_Gaget_Controller>> triggers;
  E_GADGET_INTERACT_TYPE interactType{};
  float holdTime = 0;
  double gadgetActionStartTime = 0; // 0 if no gauge has begun
  int totalCount = 0, catchCount = 0;
  bool gadgetActionComplete = false; // nothing reads this
  bool isActivate = false;
  bool interactCancel = false; // the work has been stopped since the button began to serve the gadget
  bool stopDirection = false; // the gauge is showing that the work has been stopped
};
