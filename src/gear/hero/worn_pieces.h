#pragma once
#include <vector>

#include "engine/scene/kind.h"
#include "tables/rows/kinds/item_kinds.h"

class UI_EquipItemSlot;
struct BaseEquipItem;
struct Receive_HeroOtherHeroInfo;

// Shows what another player's hero wears. Touching an item shows its details.
class WornPieces : public Component {
 public:
  using Worn = std::vector<std::shared_ptr<BaseEquipItem>>;

  static void Describe(Kind<WornPieces>& kind);
  static Worn Of(const Receive_HeroOtherHeroInfo& hero); // empty if the player hides his equipment

  void Show(Worn worn);
  void OpenDetailItem(int part);
  const Worn& Shown() const { return equipData; }

 private:
  std::vector<Ref<UI_EquipItemSlot>> listEquips; // by ItemKind
  Worn equipData;
};
