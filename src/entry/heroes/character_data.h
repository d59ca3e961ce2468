#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <string_view>

// The places of the classes that a player can choose. MAX is none.
enum class CharacterType { WARRIOR, TANKER, ARCHER, SORCERER, MAX };

// What the character select tells of a later step of a job: texts, and names of sprites.
struct JobStepData {
  std::string icon, jobName, status, styleAtk, special;
  std::array<std::string, 4> skills;
};

// The same of a class.
struct CharacterData {
  std::string diagram, jobName, CharacterName;
  std::string mainStatus, mainStatusIcon, attackStyle, attackStyleIcon;
  std::string specialSkill, specialSkillIcon, specialJobSkill, specialJobSkillIcon;
  std::string story;
  std::array<JobStepData, 2> jobstep;
};

std::int32_t ClassIdAt(int index);
// The warrior's for a class that can't be chosen.
int GetCharacterIndex(std::int32_t classId);
// As keys and sprites spell it; empty for a class that can't be chosen.
std::string_view GetCharacterName(std::int32_t classId);

CharacterData CharacterDataSetting(std::int32_t classId);
// Of the step that follows this one.
JobStepData JobStepDataSetting(std::int32_t classId, int step);
