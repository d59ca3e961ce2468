#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <string_view>

// The classes that a player can choose, in their order. MAX: no class.
enum class CharacterType { WARRIOR, TANKER, ARCHER, SORCERER, MAX };

// Texts and sprite names that the character select shows for a later step of a job.
struct JobStepData {
  std::string icon, jobName, status, styleAtk, special;
  std::array<std::string, 4> skills;
};

// Texts and sprite names that the character select shows for a class.
struct CharacterData {
  std::string diagram, jobName, CharacterName;
  std::string mainStatus, mainStatusIcon, attackStyle, attackStyleIcon;
  std::string specialSkill, specialSkillIcon, specialJobSkill, specialJobSkillIcon;
  std::string story;
  std::array<JobStepData, 2> jobstep;
};

std::int32_t ClassIdAt(int index);
// Returns the warrior's index for a class that can't be chosen.
int GetCharacterIndex(std::int32_t classId);
// Returns the name that keys and sprites contain, or "" for a class that can't be chosen.
std::string_view GetCharacterName(std::int32_t classId);

CharacterData CharacterDataSetting(std::int32_t classId);
// Returns the data of the step after `step`.
JobStepData JobStepDataSetting(std::int32_t classId, int step);
