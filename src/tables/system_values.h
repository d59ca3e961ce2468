#pragma once
#include <cstddef>
#include <cstdint>
#include <optional>

struct TableDataSystemClientCommand;

// The rows of numbers that adjust the game. Only the client uses System_Client_Command; the prices and limits
// of System_Variable also apply to the server. Returns none for an unknown row, and before the tables are
// loaded.
const TableDataSystemClientCommand* ClientCommand(std::int32_t id);
// Returns one of the five numbers of such a row.
std::optional<std::int32_t> CommandNumber(std::int32_t id, std::size_t index = 0);
std::optional<std::int32_t> FindSystemVariable(std::int32_t id);
// Returns 0 for an unknown row.
std::int32_t SystemVariable(std::int32_t id);
