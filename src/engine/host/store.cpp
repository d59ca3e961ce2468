/*
 * Holds numbers and texts in a map in memory and mirrors them in a JSON file. A change goes into
 * the map at once and its key into `changed`; saving reads the file again, lays only those keys
 * over it and replaces it. The keys stay in `changed` until a write succeeds, so the next try
 * includes them.
 */
#include "engine/host/store.h"

#include <nlohmann/json.hpp>

#include "engine/base/game_time.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/base/replace_file.h"
#include "engine/scene/assets.h"

// A missing file is a normal first start and logs nothing. A damaged one is moved aside, because
// the next save would replace it.
KeyValueStore::KeyValueStore(std::filesystem::path path) : file(std::move(path)) {
  std::error_code error;
  if (!std::filesystem::exists(file, error)) return;
  if (auto stored = Read(file)) {
    values = std::move(*stored);
    return;
  }
  auto aside = file;
  aside += ".damaged";
  std::filesystem::rename(file, aside, error);
  LogError("{} can't be read, so it was renamed to {}", file.string(), aside.string());
}

void KeyValueStore::NoteChange(std::string_view key) {
  changed.emplace(key);
  lastChange = RealTime();
}

void KeyValueStore::Delete(std::string_view key) {
  const auto found = values.find(key);
  if (found == values.end()) return;
  NoteChange(key);
  values.erase(found);
}

void KeyValueStore::Copy(std::string_view from, std::string_view to) {
  const auto found = values.find(from);
  if (found != values.end() && !Has(to)) Set(to, found->second);
}

void KeyValueStore::DeleteAll() {
  DeleteIf([](std::string_view) { return true; });
}

void KeyValueStore::DeleteIf(const std::function<bool(std::string_view key)>& isMeant) {
  std::erase_if(values, [&](const auto& entry) {
    const bool isGone = isMeant(entry.first);
    if (isGone) NoteChange(entry.first);
    return isGone;
  });
}

void KeyValueStore::Set(std::string_view key, Value value) {
  const auto found = values.find(key);
  if (found == values.end()) {
    values.emplace(key, std::move(value));
  } else {
    // An equal value neither causes a write nor puts one off. The type counts too: the whole
    // number 1 replaces the float 1.
    if (found->second == value) return;
    found->second = std::move(value);
  }
  NoteChange(key);
}

void KeyValueStore::Save() {
  if (changed.empty() || file.empty()) return;
  const std::error_code error = ReplaceFile(file, Written());
  // The next call tries again. Only log an error that is different from the last one.
  if (error && error != lastError) LogError("{} can't be written: {}", file.string(), error.message());
  lastError = error;
  if (!error) changed.clear();
}

void KeyValueStore::SaveInTime() {
  constexpr double pause = 1; // seconds
  // Each change starts the pause again: after changes at 5.0 and 5.6 seconds, the first call from
  // 6.6 on saves.
  if (changed.empty() || RealTime() < lastChange + pause) return;
  lastChange = RealTime(); // also wait before the next try if this one fails
  Save();
}

std::optional<KeyValueStore::Values> KeyValueStore::Read(const std::filesystem::path& file) {
  const auto text = ReadTextFile(file);
  const auto json = text ? ParseJson(*text) : nlohmann::json();
  if (!json.is_object()) return std::nullopt;
  Values values;
  for (const auto& [key, value] : json.items()) {
    // Comes before the test for any number, which whole numbers pass too. The float 2 is written
    // as 2.0, so it stays a float.
    if (value.is_number_integer()) {
      values[key] = value.get<int>();
    } else if (value.is_number()) {
      values[key] = value.get<float>();
    } else if (value.is_string()) {
      values[key] = value.get<std::string>();
    } else if (!value.is_null()) { // infinity and NaN are written as null
      return std::nullopt;
    }
  }
  return values;
}

// Returns the file's new content. Another client with the same data folder may have changed other values in
// it, so only this client's changes replace what is there.
std::string KeyValueStore::Written() const {
  std::error_code ignored;
  const auto stored = std::filesystem::exists(file, ignored) ? Read(file) : std::nullopt;
  // If the file held a=1 and b=2, this client sets a=3 and another one writes b=5, the result is
  // a=3 and b=5. Without a readable file, all values in memory are written.
  Values all = stored.value_or(values);
  for (const std::string& key : changed) {
    const auto found = values.find(key);
    if (found == values.end())
      all.erase(key);
    else
      all.insert_or_assign(key, found->second);
  }
  nlohmann::json json = nlohmann::json::object();
  for (const auto& [key, value] : all) std::visit([&](const auto& held) { json[key] = held; }, value);
  // Replaces bytes that aren't valid UTF-8; by default, `dump` would throw.
  return json.dump(1, ' ', false, nlohmann::json::error_handler_t::replace);
}

KeyValueStore& Store() {
  static KeyValueStore store;
  return store;
}
