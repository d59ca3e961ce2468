#pragma once
#include <cstdint>
#include <functional>

#include "engine/scene/kind.h"
#include "player/items/shared_item.h"

class Label;
class Sprite;
enum class ItemSlotSize : std::int32_t;
struct BaseEquipItem;

// Base class of the simpler slots for a gem, a stone or plain equipment.
class UI_ItemSlotBase : public Component {
 public:
  enum class ItemSlotType { InvenItem, CostItem };
  using ClickSlotEventFunc = std::function<void()>;

  static void Describe(Kind<UI_ItemSlotBase>& kind);

  void SetSlotData_CostItem(const SharedItem& item);
  void SetSlotData_InvenItem(const std::shared_ptr<BaseEquipItem>& piece); // nothing calls this
  void SetGrade(int grade);
  // Toggles the selection.
  void TouchItemImage();

  static inline ClickSlotEventFunc func;

  ItemSlotType slotItemType = ItemSlotType::InvenItem; // nothing reads this
  ItemSlotSize slotItemSize{}; // set it before drawing
  std::int64_t uniqueItemId = 0; // nothing reads this
  std::int32_t tableItemId = 0;
  bool IsShowTouchImage = false; // true if a touch shows the check mark
  bool IsSelected = false, isDontTouch = false;

 protected:
  Ref<Sprite> imgIcon, bgGrade, bg_gradeText, icon_GemOn;
  Ref<Label> lb_name, lb_grade, lb_GemCnt;
  Ref<SceneObject> gemInfo, SelectCheck;

 private:
  void ShowIcon(std::string_view sprite);
  void ShowGradeName(int grade);
};
