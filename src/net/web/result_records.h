#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

class JsonFields;
enum class Ref_CmdResult : std::int32_t;
enum class WebCmd : std::int32_t;

// Notices about what is new for the player. Only those about mail and friends have an effect.
enum class AlarmType : std::int32_t {
  NONE = 0,
  ALARM1 = 2,
  ALARM2 = 4,
  ALARM3 = 8,
  ALARM4 = 16,
  ALARM5 = 32,
  ALARM6 = 64,
  ALARM7 = 128,
  ALARM8 = 256,
  ALARM9 = 512,
  ALARM10 = 1024,
  ALARM11 = 2048,
  ALARM12 = 4096,
  ALARM13 = 8192,
  NEW_MESSAGE = 16384,
  FRIEND_ADDED = 32768,
  FRIEND_APPLY = 65536
};

// Base class of the results of web commands. Many parts of the game also keep their own data in such records.
// The JSON fields are therefore listed in .cpp files, so that these parts needn't include JSON.
struct RES_BASE {
  virtual ~RES_BASE() = default;
  virtual void Fields(JsonFields& io);

  std::optional<std::vector<std::int32_t>> Alarm; // values of AlarmType
};

// Base class of results that are entities or contain some.
struct RES_BASEEntity : RES_BASE {
  void Fields(JsonFields& io) override;

  WebCmd cmd{}; // command that this result answers
  std::string data; // error message of a failed command
};

struct RES_CMD_RESULT {
  void Fields(JsonFields& io);

  Ref_CmdResult cmdResult{};
  std::vector<std::string> subParams;
};
