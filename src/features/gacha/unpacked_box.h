#pragma once
#include <memory>
#include <vector>

struct BaseEquipItem;
struct BaseItem;
struct CharacterStatus;
struct SecretBook;

// What a box has held, and the hero as he is afterwards.
struct RES_UNPACKAGE_GACHA {
  std::shared_ptr<CharacterStatus> Characters;
  std::vector<std::shared_ptr<BaseItem>> RewardItems;
  std::vector<std::shared_ptr<BaseEquipItem>> EquipItems;
  std::vector<std::shared_ptr<SecretBook>> BookItems;
};
