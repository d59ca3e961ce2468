/*
 * Checks that data survives packing and unpacking, and that Inflate, which tells both formats
 * apart itself, yields nothing for results over the limit, cut streams or damaged ones.
 */
#include "engine/base/compression.h"

TEST(Compression, ReadsWhatItWritesUpToALimit) {
  std::vector<std::uint8_t> bytes(100'000, 7);
  for (const auto& stream : {Deflate(bytes), Gzip(bytes)}) {
    EXPECT_LT(stream.size(), 1000u);
    EXPECT_EQ(Inflate(stream, bytes.size()), bytes);
    EXPECT_EQ(Inflate(stream, bytes.size() - 1), std::nullopt);
    EXPECT_EQ(Inflate(std::span(stream).first(stream.size() - 1), bytes.size()), std::nullopt);
    auto damaged = stream;
    damaged[stream.size() / 2] ^= 0xFF;
    EXPECT_EQ(Inflate(damaged, bytes.size()), std::nullopt);
  }
  // Empty data is a valid result, distinct from a failure.
  EXPECT_EQ(Inflate(Deflate({}), 10), std::vector<std::uint8_t>{});
}
