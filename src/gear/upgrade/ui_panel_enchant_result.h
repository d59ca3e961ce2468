#pragma once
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

  bool IsLost() const { return !after_item; }

  Ref<Reveal> obj_frame;
  Ref<UI_Shake> shake; // shakes the texts
  Ref<OutcomeGround> ground;
  Ref<SceneObject> obj_group_ui_info, obj_status_info, obj_arrow_info, item_parent, btn_confirm, fx_protect;
  Ref<SceneObject> fx_success, fx_p_success, fx_fail, fx_p_fail; // shown as long as the panel is open
  Ref<Label> lb_result_title, lb_result_change_value, lb_value_arrow, lb_protect_arrow, lb_confirm, lb_run;
  Ref<Sprite> icon_value_arrow;
  std::vector<Ref<OptionChangeRow>> abilities; // main stat first
  Ref<UI_ItemObjectSlot> itemSlot;

  ITEM_ENCHANT_RESULT enchant_result{};
  bool isGuard = false;
  SharedItem after_item; // null if the item was destroyed
  RoutineHandle continuation;
};
