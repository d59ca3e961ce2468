#pragma once
#include "engine/base/enum_names.h"
#include "engine/scene/component.h"

template <class T>
class Kind;

// Marks what has to keep away from the rounded edges of tall screens.
class IPhoneX_Resolution_Mgr : public Component {
 public:
  NAMED_MEMBER_ENUM(ComponentType, std::int32_t, NONE, ANCHOR, WIDGET, SPRITE)
  NAMED_MEMBER_ENUM(PivotDirection, std::int32_t, NONE, LEFT, RIGHT, CENTER)

  static void Describe(Kind<IPhoneX_Resolution_Mgr>& kind);

  // How far: as a part of the screen's width, or in units of the interface.
  static constexpr float RELATIVE_PIVOT = 0.05f;
  static constexpr int ABSOLUTE_PIVOT = 72;
  ComponentType type = ComponentType::NONE;
  PivotDirection dir = PivotDirection::NONE;
};
