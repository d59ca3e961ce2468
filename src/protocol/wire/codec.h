#pragma once
#include <array>
#include <bit>
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <cstring>
#include <functional>
#include <limits>
#include <span>
#include <string>
#include <type_traits>
#include <vector>

#include "protocol/wire/server_mode.h"

static_assert(std::endian::native == std::endian::little, "the wire's byte order is the machine's");

class Codec;

// A record has a Layout. Some layouts also need a value from elsewhere in the message.
template <class T, class... Context>
concept Record = requires(T& record, Codec& io, Context... context) { record.Layout(io, context...); };

// Passes through the fields of a message in the order in which they are sent. A message lists its fields
// once, in Layout. The codec decides whether they are read, written or used otherwise. After an error a codec
// does nothing more, so a layout needs no checks of its own.
class Codec {
 public:
  virtual ~Codec() = default;

  e_Server_Mode servermode = e_Server_Mode::GLOBAL;

  // Passes through the given fields. They may be numbers, enumerations, records, arrays of these, lists, and
  // texts. A list is sent after its uint16 count, and a text in the form of TextWithNul.
  template <class... Fields>
  void operator()(Fields&... fields) {
    (Field(fields), ...);
  }

  // A list after its count, which has the given type.
  template <std::integral Count, class T, class... Context>
  void List(Count& count, std::vector<T>& list, Context... context) {
    if (Writes()) {
      if (list.size() > static_cast<std::uint64_t>(std::numeric_limits<Count>::max())) return Fail();
      count = static_cast<Count>(list.size());
    }
    Length(&count, sizeof(Count));
    Elements(list, static_cast<std::uint64_t>(count), context...);
  }

  // A list whose length is elsewhere in the message.
  template <class T, class... Context>
  void Elements(std::vector<T>& list, std::uint64_t count, Context... context) {
    if (Writes()) {
      if (list.size() != count) return Fail();
      for (auto& element : list) Field(element, context...);
      return;
    }
    list.clear();
    for (std::uint64_t i = 0; i < count && !failed; ++i) Field(list.emplace_back(), context...);
    if (failed) list.clear();
  }

  // A uint16 count of UTF-16 units, then the units. What follows the first NUL is not part of the text.
  void Text(std::string& text) { Units(text, 0, false); }
  // A text that is sent with one terminating NUL, which its uint16 count includes.
  void TextWithNul(std::string& text) { Units(text, 0, true); }
  // A field of a fixed number of bytes with UTF-16 units, filled up with zeros.
  void FixedText(std::string& text, std::size_t bytes) { Units(text, bytes, false); }
  // A field of a fixed number of bytes with UTF-8 text, filled up with zeros.
  virtual void FixedUtf8(std::string& text, std::size_t bytes) = 0;

  // Unused bytes, which are skipped when reading and written as zeros.
  virtual void Skip(std::size_t bytes) = 0;
  // The unused rest of the UTF-16 units that a message reserves for a text. A longer text can't be sent.
  void SkipTextPadding(const std::string& text, std::size_t units);

  // Fields that are sent as one zlib stream, at the end of the message.
  virtual void Compressed(const std::function<void(Codec&)>& fields) = 0;

  // Returns true if the message that is being read ends here. A few messages may omit their last fields.
  virtual bool AtEnd() const { return false; }

  bool Failed() const { return failed; }

 protected:
  virtual bool Writes() const = 0;
  virtual void Number(void* value, std::size_t width) = 0;
  virtual void Real(float& value) { Number(&value, sizeof value); }
  // A number that says how many elements follow.
  virtual void Length(void* value, std::size_t width) { Number(value, width); }
  // If fixedBytes is 0, the text's count comes before it.
  virtual void Units(std::string& text, std::size_t fixedBytes, bool terminated) = 0;
  void Fail() { failed = true; }

 private:
  template <class T, class... Context>
  void Field(T& field, Context... context) {
    if (failed) return;
    if constexpr (std::same_as<T, bool>) {
      std::uint8_t byte = field ? 1 : 0;
      Number(&byte, 1);
      field = byte != 0;
    } else if constexpr (std::same_as<T, float>) {
      Real(field);
    } else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) {
      Number(&field, sizeof(T));
    } else if constexpr (std::same_as<T, std::string>) {
      TextWithNul(field);
    } else {
      static_assert(Record<T, Context...>,
                    "a field is a number, an enumeration, a text, an array or a record");
      field.Layout(*this, context...);
    }
  }

  template <class T, std::size_t N>
  void Field(std::array<T, N>& fields) {
    for (T& field : fields) Field(field);
  }

  template <class T>
  void Field(std::vector<T>& list) {
    std::uint16_t count = 0;
    List(count, list);
  }

  bool failed = false;
};

class ByteReader final : public Codec {
 public:
  explicit ByteReader(std::span<const std::uint8_t> message, std::size_t start = 0)
      : message(message), position(start) {}

  void FixedUtf8(std::string& text, std::size_t bytes) override;
  void Skip(std::size_t bytes) override { Take(bytes); }
  void Compressed(const std::function<void(Codec&)>& fields) override;
  bool AtEnd() const override { return position >= message.size(); }

 protected:
  bool Writes() const override { return false; }
  void Number(void* value, std::size_t width) override;
  // Reads NaN as 0, and limits numbers to a hundred million.
  void Real(float& value) override;
  void Units(std::string& text, std::size_t fixedBytes, bool terminated) override;

 private:
  // Returns nothing if the message ends earlier.
  std::span<const std::uint8_t> Take(std::size_t bytes);

  std::span<const std::uint8_t> message;
  std::size_t position;
};

class ByteWriter final : public Codec {
 public:
  std::vector<std::uint8_t> bytes;

  void FixedUtf8(std::string& text, std::size_t bytes) override;
  void Skip(std::size_t count) override { bytes.resize(bytes.size() + count); }
  void Compressed(const std::function<void(Codec&)>& fields) override;

 protected:
  bool Writes() const override { return true; }
  void Number(void* value, std::size_t width) override;
  void Units(std::string& text, std::size_t fixedBytes, bool terminated) override;
};
