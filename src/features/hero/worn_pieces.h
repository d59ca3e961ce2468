#pragma once
#include <vector>

#include "engine/scene/kind.h"
#include "tables/rows/kinds/item_kinds.h"

class UI_EquipItemSlot;
struct BaseEquipItem;
struct Receive_HeroOtherHeroInfo;

// What another player's hero wears, each piece at its place; a touch tells all about it.
class WornPieces : public Component {
 public:
  using Worn = std::vector<std::shared_ptr<BaseEquipItem>>;

  static void Describe(Kind<WornPieces>& kind);
  static Worn Of(const Receive_HeroOtherHeroInfo& hero); // none when he keeps it to himself

  void Show(Worn worn);
  void OpenDetailItem(int part);
  const Worn& Shown() const { return listEquipDatas; }

 private:
  std::vector<Ref<UI_EquipItemSlot>> listEquips; // by ItemKind
  Worn listEquipDatas;
};
