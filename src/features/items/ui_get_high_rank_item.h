#pragma once
#include <memory>

#include "engine/base/handlers.h"
#include "engine/scene/component.h"

struct BaseEquipItem;

// Shows a new piece against the one that is worn.
// Not built yet.
class UI_GetHighRankItem : public Component {
 public:
  void InitHighRankItem(const std::shared_ptr<BaseEquipItem>& /*item*/) {}
  void ShowPopupGroup(bool /*shown*/) {}
  void ShowTooltipStatUp(bool /*shown*/) {}

  Handlers<> changehighRankFinished;
};
