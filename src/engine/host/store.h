#pragma once
#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <system_error>
#include <variant>

// Values that are stored under keys between two runs of the client. A value that is read with another type
// than it was written counts as missing.
class KeyValueStore {
 public:
  // Creates a store that is only in memory.
  KeyValueStore() = default;
  // Reads the file. If that fails, renames the file and starts with an empty store.
  explicit KeyValueStore(std::filesystem::path file);

  int GetInt(std::string_view key, int otherwise = 0) const { return Get(key, otherwise); }
  float GetFloat(std::string_view key, float otherwise = 0) const { return Get(key, otherwise); }
  std::string GetText(std::string_view key, std::string otherwise = {}) const { return Get(key, otherwise); }
  void SetInt(std::string_view key, int value) { Set(key, value); }
  void SetFloat(std::string_view key, float value) { Set(key, value); }
  void SetText(std::string_view key, std::string_view value) { Set(key, std::string(value)); }

  bool Has(std::string_view key) const { return values.contains(key); }
  void Delete(std::string_view key);
  // Stores the value of one key under another, too. Does nothing if the other key already has a value.
  void Copy(std::string_view from, std::string_view to);
  void DeleteAll();
  void DeleteIf(const std::function<bool(std::string_view key)>& isMeant);

  // Writes the file if values have changed since the last time. A failure leaves the old file unchanged.
  void Save();
  // Call it in each frame. Saves a second after the last change, because a slider changes its value in each
  // frame and each file waits for the disk.
  void SaveInTime();
  // Returns true if the last changes couldn't be written.
  bool HasFailed() const { return static_cast<bool>(lastError); }

 private:
  using Value = std::variant<int, float, std::string>;

  template <class T>
  T Get(std::string_view key, T otherwise) const {
    const auto found = values.find(key);
    const T* value = found == values.end() ? nullptr : std::get_if<T>(&found->second);
    return value ? *value : otherwise;
  }
  void Set(std::string_view key, Value value);
  using Values = std::map<std::string, Value, std::less<>>;

  static std::optional<Values> Read(const std::filesystem::path& file);
  void NoteChange(std::string_view key);
  std::string Written() const;

  std::filesystem::path file;
  Values values;
  std::set<std::string, std::less<>> changed; // keys whose values aren't in the file yet
  double lastChange = 0;
  std::error_code lastError;
};

// Returns the client's store. The program sets its file at the start; before that, and in tests, it
// is only in memory.
KeyValueStore& Store();
