#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "net/web/web_records.h"

// A record whose keys stand in the table of shapes.
class WebRecord {
 public:
  // New, with the values that it begins with. Throws std::invalid_argument when no shape is called so.
  explicit WebRecord(std::string_view name);

  // The value of a key; throws std::out_of_range when the record has no such key.
  nlohmann::json& operator[](std::string_view key);
  const nlohmann::json& operator[](std::string_view key) const { return const_cast<WebRecord&>(*this)[key]; }

  // Throws when a value is of another kind than its key.
  void Fields(JsonFields& io);

 private:
  struct Key {
    std::string type, name;
    nlohmann::json value;
  };
  static std::vector<Key> KeysOf(std::string_view shape);
  static nlohmann::json InitialValue(std::string_view type);
  static bool Fits(std::string_view type, const nlohmann::json& value);

  std::vector<Key> keys;
};

// A command, as its row in the table says.
struct ShapedCommand : REQ_BASE {
  explicit ShapedCommand(std::string_view name);
  void Fields(JsonFields& io) override;

  std::string ResultName() const { return "RES" + name.substr(3); }

  std::string name;
  WebRecord record;
};

// One of those with the session's cookie.
struct ShapedEntity : REQ_BASEEntity {
  explicit ShapedEntity(std::string_view name);
  void Fields(JsonFields& io) override;

  WebRecord record;
};

// What a command of the table brings.
struct ShapedResult : RES_BASE {
  explicit ShapedResult(std::string_view name) : record(name) {}
  void Fields(JsonFields& io) override;

  WebRecord record;
};

// Gives the members of a RES_GUILD_INFO their positions, and lists plain members first and the leader last.
void SetMemberPosition(nlohmann::json& guild);
