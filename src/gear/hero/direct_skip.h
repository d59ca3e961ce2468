#pragma once
#include "engine/scene/object.h"

// Lets a tap close the popup of a new level, once the popup has been shown for a second.
class DirectSkip : public Component {
 public:
  enum class SKIPTYPE : std::int32_t { NONE, LEVELUP };

  static void Describe(Kind<DirectSkip>& kind) { kind.Operation("SkipClick", &DirectSkip::SkipClick); }

  void StartSkip(SKIPTYPE type);
  void SkipClick();

 private:
  Routine AllowSkipping();

  bool isSkippingAllowed = false;
  SKIPTYPE skipType = SKIPTYPE::NONE;
};
