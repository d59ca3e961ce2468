#include "engine/host/store.h"

#include <nlohmann/json.hpp>

#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/base/replace_file.h"
#include "engine/scene/assets.h"

KeyValueStore::KeyValueStore(std::filesystem::path path) : file(std::move(path)) {
  std::error_code error;
  if (!std::filesystem::exists(file, error)) return;
  const auto text = ReadTextFile(file);
  if (text && Read(*text)) return;
  values.clear();
  auto aside = file;
  aside += ".damaged";
  std::filesystem::rename(file, aside, error);
  LogError("{} can't be read, so it was renamed to {}", file.string(), aside.string());
}

void KeyValueStore::Delete(std::string_view key) {
  const auto found = values.find(key);
  if (found == values.end()) return;
  values.erase(found);
  changed = true;
}

void KeyValueStore::Copy(std::string_view from, std::string_view to) {
  const auto found = values.find(from);
  if (found != values.end() && !Has(to)) Set(to, found->second);
}

void KeyValueStore::DeleteAll() {
  changed |= !values.empty();
  values.clear();
}

void KeyValueStore::Set(std::string_view key, Value value) {
  const auto found = values.find(key);
  if (found == values.end()) {
    values.emplace(key, std::move(value));
  } else {
    if (found->second == value) return;
    found->second = std::move(value);
  }
  changed = true;
}

void KeyValueStore::Save() {
  if (!changed || file.empty()) return;
  const std::error_code error = ReplaceFile(file, Written());
  // The next call tries again. Only log an error that is different from the last one.
  if (error && error != lastError) LogError("{} can't be written: {}", file.string(), error.message());
  lastError = error;
  changed = static_cast<bool>(error);
}

bool KeyValueStore::Read(std::string_view text) {
  const auto json = ParseJson(text);
  if (!json.is_object()) return false;
  for (const auto& [key, value] : json.items()) {
    if (value.is_number_integer()) {
      values[key] = value.get<int>();
    } else if (value.is_number()) {
      values[key] = value.get<float>();
    } else if (value.is_string()) {
      values[key] = value.get<std::string>();
    } else if (!value.is_null()) { // infinity and NaN are written as null
      return false;
    }
  }
  return true;
}

std::string KeyValueStore::Written() const {
  nlohmann::json json = nlohmann::json::object();
  for (const auto& [key, value] : values) std::visit([&](const auto& held) { json[key] = held; }, value);
  return json.dump(1, ' ', false, nlohmann::json::error_handler_t::replace);
}

KeyValueStore& Store() {
  static KeyValueStore store;
  return store;
}
