#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "net/web/web_records.h"

// A record whose keys are defined in the table of shapes.
class WebRecord {
 public:
  // Creates a record with default values. Throws std::invalid_argument if there is no shape with that name.
  explicit WebRecord(std::string_view name);

  // Returns the value of a key. Throws std::out_of_range if the record doesn't have the key.
  nlohmann::json& operator[](std::string_view key);
  const nlohmann::json& operator[](std::string_view key) const { return const_cast<WebRecord&>(*this)[key]; }

  // Throws if a value's type doesn't fit its key.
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

// A command that is defined in the table of shapes.
struct ShapedCommand : REQ_BASE {
  explicit ShapedCommand(std::string_view name);
  void Fields(JsonFields& io) override;

  std::string ResultName() const { return "RES" + name.substr(3); }

  std::string name;
  WebRecord record;
};

// A command that is defined in the table of shapes and contains the session's cookie.
struct ShapedEntity : REQ_BASEEntity {
  explicit ShapedEntity(std::string_view name);
  void Fields(JsonFields& io) override;

  WebRecord record;
};

// The result of a ShapedCommand.
struct ShapedResult : RES_BASE {
  explicit ShapedResult(std::string_view name) : record(name) {}
  void Fields(JsonFields& io) override;

  WebRecord record;
};

// Sets the positions of the guild's members. Sorts the list: plain members first, the leader last.
void SetMemberPosition(nlohmann::json& guild);
