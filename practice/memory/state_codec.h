#pragma once
#include <chrono>
#include <optional>

#include "practice/memory/saved_records.h"

namespace practice {

class WorldService;

// Describes the types of a message record's fields, with one character for each.
class RecordShape final : public Codec {
 public:
  std::string text;

  void FixedUtf8(std::string&, std::size_t bytes) override { Skip(bytes); }
  void Skip(std::size_t bytes) override { text += fmt::format("x{}.", bytes); }
  void Compressed(const std::function<void(Codec&)>& fields) override { fields(*this); }

 protected:
  bool Writes() const override { return false; }
  void Number(void*, std::size_t width) override { text += std::to_string(width); }
  void Real(float&) override { text += 'f'; }
  // Describes one element of a list, which stands for all.
  void Length(void* value, std::size_t width) override {
    text += '*';
    Number(value, width);
    *static_cast<std::uint8_t*>(value) = 1;
  }
  void Units(std::string&, std::size_t fixedBytes, bool) override { text += fmt::format("u{}.", fixedBytes); }
};

// Writes the fields of a state to a file, reads them, or describes their types. A state lists its fields
// once, in Layout. They can be numbers, texts, times, optionals, lists, maps, other states, and the records
// of messages in saved_records.h. Other types need a function LayOut(io, field).
class StateCodec {
 public:
  // Writes the fields. Call TakeBytes afterwards.
  StateCodec() = default;
  // Reads the fields. Players and guilds that a state mentions are looked up in that world.
  StateCodec(std::span<const std::uint8_t> written, WorldService& world)
      : world(&world), mode(Mode::Read), end(written.size()), written(written) {}

  template <class... Fields>
  void operator()(Fields&... fields) {
    (Field(fields), ...);
  }

  bool Reads() const { return mode == Mode::Read; }
  bool Failed() const { return failed; }
  std::vector<std::uint8_t> TakeBytes() { return std::move(bytes); }

  // Returns the types of all fields, such as "(4[(8t)])".
  template <class State>
  static const std::string& ShapeOf(State& state) {
    static const std::string shape = [&state] {
      StateCodec io;
      io.mode = Mode::Describe;
      io.Field(state);
      return io.shape;
    }();
    return shape;
  }

  WorldService* const world = nullptr; // only set for reading

 private:
  enum class Mode { Write, Read, Describe };

  template <class T>
  void Field(T& field) {
    if constexpr (std::same_as<T, bool>) {
      std::uint8_t byte = field;
      Number(byte);
      field = byte != 0;
    } else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) {
      Number(field);
    } else if constexpr (std::same_as<T, std::string>) {
      Text(field);
    } else if constexpr (requires { field.Layout(*this); }) {
      InRecord([&] { field.Layout(*this); });
    } else if constexpr (SavedRecord<T>) {
      InRecord([&] { MessageRecord(field); });
    } else if constexpr (requires { field.time_since_epoch(); }) {
      std::int64_t count = field.time_since_epoch().count();
      Number(count);
      field = T(typename T::duration(count));
    } else if constexpr (requires { field.count(), field.zero(); }) {
      std::int64_t count = field.count();
      Number(count);
      field = T(count);
    } else if constexpr (requires { field.first, field.second; }) {
      (*this)(field.first, field.second);
    } else if constexpr (requires { std::tuple_size<T>::value; }) {
      Slots(field);
    } else if constexpr (requires { field.has_value(); }) {
      Maybe(field);
    } else if constexpr (std::ranges::range<T>) {
      Elements(field);
    } else {
      static_assert(!::Record<T>, "list the record's fields in saved_records.cpp, because messages change");
      LayOut(*this, field);
    }
  }

  // Stores the record's length, so that new fields can be added at its end. When an older record is read, new
  // fields keep their defaults.
  void InRecord(auto layout) {
    if (mode == Mode::Describe) {
      shape += '(';
      layout();
      shape += ')';
    } else if (mode == Mode::Write) {
      const std::size_t start = bytes.size();
      std::uint32_t length = 0;
      Number(length);
      layout();
      length = static_cast<std::uint32_t>(bytes.size() - start - sizeof length);
      std::memcpy(&bytes[start], &length, sizeof length);
    } else if (const auto length = Length()) {
      const std::size_t outerEnd = std::exchange(end, position + *length);
      layout();
      position = std::exchange(end, outerEnd);
    }
  }

  void MessageRecord(SavedRecord auto& record) {
    if (mode == Mode::Describe) {
      auto example = record; // a copy, because describing the record fills its lists
      RecordShape fields;
      SavedFields(fields, example);
      shape += fields.text;
    } else if (mode == Mode::Write) {
      ByteWriter writer;
      writer.bytes.swap(bytes);
      SavedFields(writer, record);
      writer.bytes.swap(bytes);
      failed |= writer.Failed();
    } else {
      ByteReader reader(written.subspan(position, end - position));
      SavedFields(reader, record);
    }
  }

  template <class T>
  void Number(T& value) {
    if (mode == Mode::Describe) {
      shape += std::is_floating_point_v<T> ? (sizeof value == sizeof(float) ? 'f' : 'd') : '0' + sizeof value;
    } else if (mode == Mode::Write) {
      const auto* first = reinterpret_cast<const std::uint8_t*>(&value);
      bytes.insert(bytes.end(), first, first + sizeof value);
    } else if (position != end) {
      if (const auto* first = Take(sizeof value)) std::memcpy(&value, first, sizeof value);
    }
  }

  // Reads the length of the next element. Returns `nullopt` if the record ends here, because it was written
  // before that field existed.
  std::optional<std::uint32_t> Length();
  // Returns null and marks the read as failed if fewer than `count` bytes are left.
  const std::uint8_t* Take(std::size_t count);
  void Text(std::string& text);

  template <class T, std::size_t size>
  void Slots(std::array<T, size>& slots) {
    std::vector<T> list(slots.begin(), slots.end());
    Elements(list);
    std::copy_n(std::make_move_iterator(list.begin()), std::min(size, list.size()), slots.begin());
  }

  template <class T>
  void Maybe(std::optional<T>& value) {
    std::vector<T> list;
    if (value) list.push_back(*value);
    Elements(list);
    value = list.empty() ? std::nullopt : std::optional(std::move(list.front()));
  }

  template <class List>
  struct ElementOf : std::type_identity<typename List::value_type> {};
  template <class List>
    requires requires { typename List::mapped_type; }
  struct ElementOf<List>
      : std::type_identity<std::pair<typename List::key_type, typename List::mapped_type>> {};

  template <class List>
  void Elements(List& list) {
    using Element = ElementOf<List>::type;
    if (mode == Mode::Describe) {
      Element element{};
      shape += '[';
      Field(element);
      shape += ']';
    } else if (mode == Mode::Write) {
      auto count = static_cast<std::uint32_t>(list.size());
      Number(count);
      for (auto& value : list) Written(value);
    } else if (const auto count = Length()) {
      list.clear();
      for (std::uint32_t i = 0; i < *count && !failed; ++i) {
        Element element{};
        Field(element);
        list.insert(list.end(), std::move(element));
      }
    }
  }
  // Sets and maps have constant keys, which are only written here.
  template <class T>
  void Written(T& element) {
    Field(element);
  }
  template <class T>
  void Written(const T& element) {
    T copy = element;
    Field(copy);
  }
  template <class Key, class Value>
  void Written(std::pair<const Key, Value>& element) {
    Written(element.first);
    Field(element.second);
  }

  Mode mode = Mode::Write;
  bool failed = false;
  std::vector<std::uint8_t> bytes;
  std::string shape;
  std::size_t position = 0, end = 0; // position in the record that is read, and its end
  std::span<const std::uint8_t> written;
};

// Returns true if data with the first shape can be read as the second one. Records may have gained or lost
// fields at their ends.
bool IsReadable(std::string_view written, std::string_view wanted);

} // namespace practice
