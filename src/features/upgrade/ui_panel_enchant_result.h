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

// Reveals what has become of an enchanted piece, and leads back to where it can be enchanted further. During
// a run it does that by itself.
class UI_PanelEnchantResult : public Component {
 public:
  static void Describe(Kind<UI_PanelEnchantResult>& kind);
  static std::string_view TitleOf(ITEM_ENCHANT_RESULT result, bool isGuard); // the key of its text

  void OpenPopup(ITEM_ENCHANT_RESULT result, bool isGuard, const SharedItem& before, const SharedItem& after);
  void ClosePopup();
  void OnClick_Confirm();

 private:
  void SetEnchantResultTitle(const SharedItem& before);
  void SetEnchantResultLevel(const SharedItem& before);
  void SetOptionText(const SharedItem& before);
  void ShowEffect(bool isBurst);
  void ShowWords(bool isShown); // all but how the level has changed
  Routine CoShowResult();
  void ShowResult();
  Routine AutoEnchant();
  void CloseGoToInventoryTap();

  bool IsLost() const { return !after_item; }

  Ref<Reveal> obj_frame;
  Ref<UI_Shake> shake; // of what it says
  Ref<OutcomeGround> ground;
  Ref<SceneObject> obj_group_ui_info, obj_status_info, obj_arrow_info, item_parent, btn_confirm, fx_protect;
  Ref<SceneObject> fx_success, fx_p_success, fx_fail, fx_p_fail; // shown while it is open
  Ref<Label> lb_result_title, lb_result_change_value, lb_value_arrow, lb_protect_arrow, lb_confirm, lb_run;
  Ref<Sprite> icon_value_arrow;
  std::vector<Ref<OptionChangeRow>> abilities; // the main one first
  Ref<UI_ItemObjectSlot> itemSlot;

  ITEM_ENCHANT_RESULT enchant_result{};
  bool isGuard = false;
  SharedItem after_item; // none: the piece is destroyed
  RoutineHandle continuation;
};
