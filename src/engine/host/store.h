#pragma once
#include <cstdint>
#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <system_error>
#include <variant>

// Values under keys that last from one run of the client to the next. A value asked for as another kind than
// it was set as counts as absent.
class KeyValueStore {
 public:
  // Lives in memory only.
  KeyValueStore() = default;
  // A file that can't be read is set aside, and the store begins empty.
  explicit KeyValueStore(std::filesystem::path file);

  int GetInt(std::string_view key, int otherwise = 0) const { return Get(key, otherwise); }
  float GetFloat(std::string_view key, float otherwise = 0) const { return Get(key, otherwise); }
  std::string GetText(std::string_view key, std::string otherwise = {}) const { return Get(key, otherwise); }
  void SetInt(std::string_view key, int value) { Set(key, value); }
  void SetFloat(std::string_view key, float value) { Set(key, value); }
  void SetText(std::string_view key, std::string_view value) { Set(key, std::string(value)); }

  bool Has(std::string_view key) const { return values.contains(key); }
  void Delete(std::string_view key);
  void DeleteAll();

  // Writes the file when something has changed since it was last written, whole or not at all.
  void Save();

 private:
  using Value = std::variant<int, float, std::string>;

  template <class T>
  T Get(std::string_view key, T otherwise) const {
    const auto found = values.find(key);
    const T* value = found == values.end() ? nullptr : std::get_if<T>(&found->second);
    return value ? *value : otherwise;
  }
  void Set(std::string_view key, Value value);
  bool Read(std::string_view text);
  std::string Written() const;

  std::filesystem::path file;
  std::map<std::string, Value, std::less<>> values;
  bool changed = false;
  std::error_code lastError;
};

// The client's own. The program gives it its file at the start; until then, and in tests, it lives in memory.
KeyValueStore& Store();
