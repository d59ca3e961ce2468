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
  std::string materialName; // a template whose palette dyes the part; empty for the part's own colours
};

// Dresses a hero's bones in what he wears, or in what his class wears by itself, and gives him his wing.
class PlayerParts : public Component {
 public:
  static constexpr std::size_t partCount = static_cast<std::size_t>(PartType::MaxParts);

  static void Describe(Kind<PlayerParts>& kind);

  // The ids stand in the order of PartType; those that are missing count as 0.
  void ChangeParts(E_CHARACTER type, std::span<const std::uint32_t> itemIDs);
  void ChangeParts(std::span<const std::uint32_t> itemIDs) { ChangeParts(characterType, itemIDs); }
  void ChangeParts(E_CHARACTER type, const std::vector<std::shared_ptr<BaseEquipItem>>& baseEquipItems);
  // Puts on again what was chosen last.
  void ChangeParts();
  void ChangeDemonParts();

  void ChangeWingEffect(EffectType effectType, bool refreshParts);
  void RemoveWingEffect();

  E_CHARACTER characterType{};
  std::map<PartType, PartInfo> partInfos;
  EffectType wingEffectType = EffectType::NONE; // without one, the wing follows the job step

 private:
  std::string DefaultPath(PartType part) const; // empty for a class without default parts
  void MakePartGameObject(PartType part, const PartInfo& info);
  void ValidateParts();
  EffectType WingType() const;
  void CreateWingEffect();
};
