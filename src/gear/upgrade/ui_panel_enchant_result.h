#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/kind.h"
#include "player/items/shared_item.h"

class Label;
class OptionChangeRow;
class OutcomeGround;
class Reveal;
class Sprite;
class UI_ItemObjectSlot;
class UI_Shake;
enum class ITEM_ENCHANT_RESULT : std::int32_t;

// Reveals the result of enchanting, and leads back to the panel for the next try. Returns automatically
// during a run of ten.
class UI_PanelEnchantResult : public Component {
 public:
  static void Describe(Kind<UI_PanelEnchantResult>& kind);
  static std::string_view TitleOf(ITEM_ENCHANT_RESULT result, bool isGuard); // returns the key of the text

  void OpenPopup(ITEM_ENCHANT_RESULT result, bool isGuard, const SharedItem& before, const SharedItem& after);
  void ClosePopup();
  void OnClick_Confirm();

 private:
  void SetEnchantResultTitle(const SharedItem& before);
  void SetEnchantResultLevel(const SharedItem& before);
  void SetOptionText(const SharedItem& before);
  void ShowEffect(bool isBurst);
  void ShowWords(bool isShown); // all texts except the change of the level
  Routine CoShowResult();
  void ShowResult();
  Routine AutoEnchant();
  void CloseGoToInventoryTab();

  bool IsLost() const { return !afterItem; }

  Ref<Reveal> frameObject;
  Ref<UI_Shake> shake; // shakes the texts
  Ref<OutcomeGround> ground;
  Ref<SceneObject> groupUiInfoObject, statusInfoObject, arrowInfoObject, itemParent, confirmButton,
      protectEffect;
  Ref<SceneObject> successEffect, greatSuccessEffect, failEffect,
      greatFailEffect; // shown as long as the panel is open
  Ref<Label> resultTitleLabel, resultChangeValueLabel, valueArrowLabel, protectArrowLabel, confirmLabel,
      runLabel;
  Ref<Sprite> valueArrowIcon;
  std::vector<Ref<OptionChangeRow>> abilities; // main stat first
  Ref<UI_ItemObjectSlot> itemSlot;

  ITEM_ENCHANT_RESULT enchantResult{};
  bool isGuard = false;
  SharedItem afterItem; // null if the item was destroyed
  std::string lostName; // name of the destroyed item
  RoutineHandle continuation;
};
