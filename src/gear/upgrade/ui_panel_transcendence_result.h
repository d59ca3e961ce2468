#pragma once
#include <vector>

#include "engine/scene/kind.h"
#include "player/items/shared_item.h"

class Button;
class Label;
class OptionChangeRow;
class OutcomeGround;
class Reveal;
class UI_GemInfo;
class UI_ItemObjectSlot;
class UI_ItemRandomOption;
enum class Transcendence_Type : std::int32_t;

// Reveals the result of a transcendence, and leads back to the panel for the next one.
class UI_PanelTranscendenceResult : public Component {
 public:
  static void Describe(Kind<UI_PanelTranscendenceResult>& kind);

  // `used` is null if the other item wasn't used up.
  void OpenPopup(int result, const SharedItem& item, Transcendence_Type type, const SharedItem& after,
                 const SharedItem& used);
  void ClosePopup();
  void OnClick_Confirm();

 private:
  void SetTitle(const SharedItem& used);
  void SetAddStatusInfo();
  void SetGroups(const SharedItem& before);
  Routine ShowSteps();
  void ShowResult();

  Ref<Reveal> transcendenceResultGroup;
  Ref<Button> confirmButton;
  Ref<SceneObject> resultInfoPanel, itemPlace, enchantGroup, successEffect, failEffect;
  Ref<OutcomeGround> ground;
  Ref<Label> resultTitle, resultValue, addStatusValue;
  Ref<UI_ItemRandomOption> optionGroup;
  Ref<UI_GemInfo> socketGroup;
  std::vector<Ref<OptionChangeRow>> listEnchant; // main stat first
  Ref<UI_ItemObjectSlot> itemSlot;

  bool hasSucceeded = false; // true if the transcendence succeeded
  Transcendence_Type mode{};
  SharedItem currentItem;
};
