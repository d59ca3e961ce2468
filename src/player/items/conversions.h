#pragma once
#include <array>
#include <cstdint>
#include <span>
#include <string_view>

struct BaseEquipItem;
struct CSPACKET_RUNEINFO;
struct CSPACKET_SKILLINFO;
struct CSkillV;
struct TableDataBaseItem;
struct VInfo;
enum class SingleDungeonType : std::int32_t;

// Look-ups and conversions for items, skills and stages.
namespace CommonMethod {

std::int32_t GetItemID(std::int32_t tableId); // returns the same item for the leader's class
// Finds the equipment whose name has the text key `textKey`, and returns the same piece for the leader's
// class. Returns null if the text isn't the name of equipment.
const TableDataBaseItem* EquipmentNamed(std::string_view textKey);
float GetItemMainValue(const TableDataBaseItem* item, int level);
bool CheckAbilityUP(BaseEquipItem& item); // returns true if the hero can wear the item and would be stronger
// Returns what other players see of a hero: for each part, the costume if it is shown, or else the equipment.
std::array<std::uint32_t, 4> GetCurrentCharEquipInfo(const std::array<std::uint32_t, 4>& equipment,
                                                     const std::array<std::uint32_t, 4>& costumes,
                                                     std::span<const std::uint8_t> costumeShown);
CSkillV Converter_SkillInfo(const CSPACKET_SKILLINFO& skill);
VInfo Converter_RuneInfo(const CSPACKET_RUNEINFO& rune);
int GetSkillGradeFromSkillID(std::int32_t skillId);
std::int32_t GetStageCombatLevel(std::int32_t stageEventId);
std::int32_t GetItemId_SingleTicket(SingleDungeonType type);
bool GetSingleDungeonOpenState(SingleDungeonType type);

} // namespace CommonMethod
