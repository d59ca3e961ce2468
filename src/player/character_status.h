#pragma once
#include <cstdint>
#include <memory>
#include <vector>

struct BaseEquipItem;

// A hero, as the server last told.
struct CharacterStatus {
  std::int32_t ID = 0;
  std::int32_t Level = 0;
  std::int32_t TotalPower = 0;
  std::vector<std::shared_ptr<BaseEquipItem>> Equip;
};
