#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

struct BaseEquipItem;

// A hero, as the server last told.
struct CharacterStatus {
  void ClearCharacterEquipList() { Equip.clear(); }

  std::int32_t MaxInvenSize = 0;
  std::int32_t CurrentInvenSize = 0;
  std::int32_t ID = 0;
  std::int32_t Level = 0;
  std::int32_t TotalPower = 0;
  std::vector<std::shared_ptr<BaseEquipItem>> Equip;
  std::int32_t EquipNum = 0; // which set of equipment is worn
  std::map<std::string, std::int32_t> SelectSkills; // by the slots "0" to "4"
};
