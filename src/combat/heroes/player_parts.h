#pragma once
#include <array>
#include <map>
#include <span>

#include "core/effects/effect_type.h"
#include "engine/scene/object.h"
#include "tables/rows/kinds/hero_class.h"

struct BaseEquipItem;

NAMED_ENUM(PartType, std::int32_t, Head, Armor, Cloak, Weapon, MaxParts)

struct PartInfo {
  std::string prefabPath;
  std::string materialName; // template whose palette colours the part; empty: the part keeps its own colours
};

// Dresses a hero in his equipment or in the standard clothes of his class, and shows his wings.
class PlayerParts : public Component {
 public:
  static constexpr std::size_t partCount = static_cast<std::size_t>(PartType::MaxParts);

  static void Describe(Kind<PlayerParts>& kind);

  // `itemIDs` has the order of PartType. Missing ids count as 0.
  void ChangeParts(E_CHARACTER type, std::span<const std::uint32_t> itemIDs);
  void ChangeParts(std::span<const std::uint32_t> itemIDs) { ChangeParts(characterType, itemIDs); }
  void ChangeParts(E_CHARACTER type, const std::vector<std::shared_ptr<BaseEquipItem>>& baseEquipItems);
  // Dresses the hero again in the parts of the last call.
  void ChangeParts();
  void ChangeDemonParts();

  void ChangeWingEffect(EffectType effectType, bool refreshParts);
  void RemoveWingEffect();

  E_CHARACTER characterType{};
  std::map<PartType, PartInfo> partInfos;
  EffectType wingEffectType = EffectType::NONE; // NONE: the wings depend on the job step

 private:
  std::string DefaultPath(PartType part) const; // returns "" if the class has no standard clothes
  void MakePartGameObject(PartType part, const PartInfo& info);
  void ValidateParts();
  EffectType WingType() const;
  void CreateWingEffect();
};
