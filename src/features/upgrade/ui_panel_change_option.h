#pragma once
#include <string>
#include <vector>

#include "engine/scene/kind.h"
#include "player/items/item_kinds.h"

enum class eITEM_POPUP_TYPE : std::int32_t;
struct RStatV;

// Rolls the random options of a piece of equipment anew.
// Not built yet: the panel itself.
class UI_PanelChangeOption : public Component {
 public:
  static void Describe(Kind<UI_PanelChangeOption>&) {}

  enum class eSlotGrade { NONE, COMMON, UNCOMMON, RARE, EPIC, LEGENDARY };

  // How good the rolled value of an option is (option_grades.cpp).
  static eSlotGrade GetGrade(std::int32_t optionId, std::int32_t value);
  static std::string_view GradeColor(eSlotGrade grade); // a colour mark
  static std::string GetGradeText(std::int32_t optionId, std::int32_t value);

  void OpenChangeOption(std::int64_t /*uniqueId*/, std::int32_t /*tableId*/,
                        const std::vector<RStatV>& /*options*/, eITEM_POPUP_TYPE /*type*/) {}
  void UpdateOptionData(const std::vector<RStatV>& /*options*/) {}
  void CalculateCost() {}
  void OnClick_AddOption() {}
  void Excute_AutoChange() {} // the next of many changes

  bool isAuto = false; // it goes on until the options are good enough
};
