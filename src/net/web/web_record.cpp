/*
 * Builds records at run time from textual shapes. The constructor looks up a name, and KeysOf
 * turns the declarations into typed keys with initial JSON values, which Fields passes on and
 * checks with Fits. Records within records are plain JSON objects, whose shapes are looked up
 * again by the name of their type. Commands and results put the common fields of their base class
 * before those of the record.
 */
#include "net/web/web_record.h"

#include <algorithm>
#include <limits>
#include <stdexcept>

#include "net/web/record_shapes.h"
#include "protocol/guild/guild_kinds.h"

using nlohmann::json;

namespace {

const CommandShape& CommandCalled(std::string_view name) {
  const auto shapes = CommandShapes();
  const auto found = std::ranges::find(shapes, name, &CommandShape::name);
  if (found == shapes.end()) throw std::invalid_argument("no command " + std::string(name));
  return *found;
}

// Results and parts are searched before commands. Null means that no table has the name, which
// callers use to tell records from other types.
const char* FindKeys(std::string_view name) {
  for (const auto shapes : {ResultShapes(), PartShapes()}) {
    const auto found = std::ranges::find(shapes, name, &RecordShape::name);
    if (found != shapes.end()) return found->keys;
  }
  const auto commands = CommandShapes();
  const auto found = std::ranges::find(commands, name, &CommandShape::name);
  return found == commands.end() ? nullptr : found->keys;
}

// Splits the text at each `mark` that isn't within brackets.
std::vector<std::string_view> Split(std::string_view text, char mark) {
  std::vector<std::string_view> pieces;
  int depth = 0;
  std::size_t start = 0;
  // Runs one step past the end, so that the last piece is closed without a mark behind it.
  for (std::size_t i = 0; i <= text.size(); ++i) {
    if (i < text.size() && (text[i] == '(' || text[i] == '[')) ++depth;
    if (i < text.size() && (text[i] == ')' || text[i] == ']')) --depth;
    // Split at a comma, "map(int,text) A, B" gives "map(int,text) A" and "B": the first comma is
    // skipped at depth 1.
    if (i < text.size() && (text[i] != mark || depth > 0)) continue;
    std::string_view piece = text.substr(start, i - start);
    // For a piece of spaces alone the search gives npos, which min cuts to the piece's length. The
    // piece becomes empty and is dropped.
    piece.remove_prefix(std::min(piece.find_first_not_of(' '), piece.size()));
    if (!piece.empty()) pieces.push_back(piece);
    start = i + 1;
  }
  return pieces;
}

// Returns the types within a text such as "map(int,text)".
std::vector<std::string_view> Within(std::string_view type) {
  // The type has to end with its closing bracket. In "map(int,text)", 13 characters long, the
  // bracket is at 3, so this takes 8 characters from 4 on: "int,text".
  return Split(type.substr(type.find('(') + 1, type.size() - type.find('(') - 2), ',');
}

template <class Int>
bool IsIn(const json& value) {
  return value.is_number_integer() && value >= std::numeric_limits<Int>::min() &&
         value <= std::numeric_limits<Int>::max();
}

} // namespace

WebRecord::WebRecord(std::string_view name) {
  const char* shape = FindKeys(name);
  if (!shape) throw std::invalid_argument("no record " + std::string(name));
  keys = KeysOf(shape);
}

std::vector<WebRecord::Key> WebRecord::KeysOf(std::string_view shape) {
  std::vector<Key> keys;
  for (const std::string_view line : Split(shape, ';')) {
    std::string type;
    for (const std::string_view declared : Split(line, ',')) {
      const std::size_t equals = declared.find(" = ");
      const std::string_view named = declared.substr(0, equals);
      const std::size_t gap = named.rfind(' ');
      // In "int A, B" only the first name has a type before it, so `type` carries over to B. There
      // `gap` is npos, and gap + 1 wraps to 0, which makes the whole text the name.
      if (gap != named.npos) type = named.substr(0, gap);
      json value = InitialValue(type);
      if (equals != declared.npos) value = json::parse(declared.substr(equals + 3));
      // A key declared with "= {}" whose type is a record starts with that record's own defaults.
      // A record must not contain itself this way, or the construction would never end.
      if (value == json::object() && FindKeys(type)) {
        WebRecord part(type);
        value = JsonFields::Write(part);
      }
      keys.push_back({type, std::string(named.substr(gap + 1)), std::move(value)});
    }
  }
  return keys;
}

json WebRecord::InitialValue(std::string_view type) {
  if (type == "short" || type == "int" || type == "long" || type.starts_with("enum ")) return 0;
  if (type == "real") return 0.0;
  if (type == "bool") return false;
  if (type == "date") {
    DateTime none;
    return JsonFields::Write(none);
  }
  // A single pair starts as an object with both keys, while a list of pairs starts as null like
  // other lists.
  if (type.starts_with("pair(") && !type.ends_with("[]")) return {{"Key", nullptr}, {"Value", nullptr}};
  return nullptr;
}

bool WebRecord::Fits(std::string_view type, const json& value) {
  if (type == "short") return IsIn<std::int16_t>(value);
  if (type == "int" || type.starts_with("enum ")) return IsIn<std::int32_t>(value);
  if (type == "long") return value.is_number_integer();
  if (type == "real") return value.is_number();
  if (type == "bool") return value.is_boolean();
  if (type == "date") return value.is_string();
  // The order matters: the types above may not be null, those below may.
  if (value.is_null()) return true;
  if (type == "text") return value.is_string();
  // Tested before maps and pairs, so that "map(int,text)[]" counts as a list. Each call strips one
  // "[]", so nested lists are checked level by level.
  if (type.ends_with("[]")) {
    const std::string_view element = type.substr(0, type.size() - 2);
    return value.is_array() &&
           std::ranges::all_of(value, [&](const json& one) { return Fits(element, one); });
  }
  if (!value.is_object()) return false;
  // Only the values are checked, since the keys of a JSON object are always strings.
  if (type.starts_with("map("))
    return std::ranges::all_of(value, [&](const json& one) { return Fits(Within(type)[1], one); });
  // A missing half counts as null, which fits a text but not an int.
  if (type.starts_with("pair("))
    return Fits(Within(type)[0], value.value("Key", json())) &&
           Fits(Within(type)[1], value.value("Value", json()));
  const char* shape = FindKeys(type);
  // An object of a type without a shape is accepted as it is, and so is one that lacks some keys.
  // Keys that the shape doesn't name are ignored.
  return !shape || std::ranges::all_of(KeysOf(shape), [&](const Key& key) {
    return !value.contains(key.name) || Fits(key.type, value[key.name]);
  });
}

json& WebRecord::operator[](std::string_view key) {
  const auto found = std::ranges::find(keys, key, &Key::name);
  if (found == keys.end()) throw std::out_of_range("no key " + std::string(key));
  return found->value;
}

void WebRecord::Fields(JsonFields& io) {
  for (Key& key : keys) {
    io(key.name.c_str(), key.value);
    // Checked after the transfer, so that it covers values just read as well as those set through
    // operator[].
    if (!Fits(key.type, key.value)) throw std::invalid_argument("no " + key.type + ": " + key.name);
  }
}

ShapedCommand::ShapedCommand(std::string_view name)
    : REQ_BASE(CommandCalled(name).command), name(name), record(name) {}

void ShapedCommand::Fields(JsonFields& io) {
  REQ_BASE::Fields(io);
  record.Fields(io);
}

ShapedEntity::ShapedEntity(std::string_view name)
    : REQ_BASEEntity(CommandCalled(name).command), record(name) {}

void ShapedEntity::Fields(JsonFields& io) {
  REQ_BASEEntity::Fields(io);
  record.Fields(io);
}

void ShapedResult::Fields(JsonFields& io) {
  RES_BASE::Fields(io);
  record.Fields(io);
}

void SetMemberPosition(json& guild) {
  if (!guild["Members"].is_array()) return;
  auto& members = guild["Members"].get_ref<json::array_t&>();
  // The operator adds a missing key as null. This leaves `members` valid, because json keeps its
  // keys in a std::map.
  const json& subLeaders = guild["SubLeaders"];
  bool hasLeader = false;
  std::size_t found = 0;
  // The result depends on the order of the calls. The first member with the leader's name becomes
  // leader, and at most as many become subleaders as the list has entries. With SubLeaders [A] and
  // two members called A, the first is a subleader and the second a plain member. If SubLeaders is
  // null, its size is 0 and nobody becomes one.
  const auto positionOf = [&](const json& name) {
    if (!hasLeader && name == guild["GuildLeader"]) return hasLeader = true, GuildPosion::LEADER;
    if (found == subLeaders.size() || std::ranges::count(subLeaders, name) == 0) return GuildPosion::MEMBER;
    return ++found, GuildPosion::SUBLEADER;
  };
  for (json& member : members) member["position"] = positionOf(member["nickname"]);
  // Stable, so members with the same position keep their order.
  std::ranges::stable_sort(members, {}, [](const json& member) { return member["position"].get<int>(); });
}
