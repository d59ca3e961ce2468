#pragma once
#include <memory>
#include <vector>

struct BaseEquipItem;
struct BaseItem;
struct CharacterStatus;
struct SecretBook;

// The contents of a box, and the hero's state after opening it.
struct RES_UNPACKAGE_GACHA {
  std::shared_ptr<CharacterStatus> Characters;
  std::vector<std::shared_ptr<BaseItem>> RewardItems;
  std::vector<std::shared_ptr<BaseEquipItem>> EquipItems;
  std::vector<std::shared_ptr<SecretBook>> BookItems;
};
