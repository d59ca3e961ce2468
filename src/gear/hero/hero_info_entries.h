#pragma once
#include <cstdint>
#include <string>
#include <vector>

// Skills and runes that the window about heroes lists. `Equals` compares them without their levels.

struct stSkillInfo {
  bool Equals(const stSkillInfo* other) const { return other && other->skill_id == skill_id; }

  std::int32_t character_id = 0;
  std::int32_t skill_id = 0;
  std::string skillicon;
  std::string skillname;
  std::int32_t skilllevel = 0;
  std::string skilltype;
  std::string skilldesc;
};

struct stRuneInfo {
  bool Equals(const stRuneInfo* other) const { return other && other->rune_id == rune_id; }

  std::int32_t skill_id = 0;
  std::int32_t rune_id = 0;
  std::int32_t icon = 0;
  std::int32_t num = 0;
  std::int32_t lv = 0;
  std::string name;
  std::string desc;
};

struct stSkillPanelInfo {
  std::int32_t skillCount = 0; // nothing reads this
  std::vector<stSkillInfo> lst_skillinfo;
};

struct stRunePanelInfo {
  std::vector<stRuneInfo> lst_Runeinfo;
  std::string skill_name;
  std::int32_t skill_point = 0; // nothing reads this
};
