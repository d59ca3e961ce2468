#pragma once
#include "protocol/wire/codec.h"

// Fills a message's fields with values that differ from one another: lists of two elements, short texts, and
// flags that are set.
class MessageSampler final : public Codec {
 public:
  void FixedUtf8(std::string& text, std::size_t bytes) override;
  void Skip(std::size_t) override {}
  void Compressed(const std::function<void(Codec&)>& fields) override { fields(*this); }

 protected:
  bool Writes() const override { return false; }
  void Number(void* value, std::size_t width) override;
  void Real(float& value) override { value = static_cast<float>(++next) + 0.3f; }
  void Length(void* value, std::size_t width) override;
  void Units(std::string& text, std::size_t fixedBytes, bool terminated) override;

 private:
  std::string Letters(std::size_t most);

  std::uint8_t next = 0;
};
