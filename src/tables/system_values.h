#pragma once
#include <cstddef>
#include <cstdint>
#include <optional>

struct TableDataSystemClientCommand;

// The rows by which the game is tuned: System_Client_Command is the client's own, while the prices and limits
// of System_Variable hold for the server too. None for one that its table lacks, and while there are no
// tables.
const TableDataSystemClientCommand* ClientCommand(std::int32_t id);
// One of the five numbers of such a row.
std::optional<std::int32_t> CommandNumber(std::int32_t id, std::size_t index = 0);
std::optional<std::int32_t> FindSystemVariable(std::int32_t id);
// 0 for none.
std::int32_t SystemVariable(std::int32_t id);
