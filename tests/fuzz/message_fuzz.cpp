// Feeds damaged messages to the reader of every message, and cuts streams of them in random pieces.
//   message_fuzz SECONDS [SEED]
#include <fmt/format.h>
#include <sanitizer/allocator_interface.h>

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <random>

#include "engine/compression.h"
#include "kit/message_sampler.h"
#include "net/frame_cutter.h"
#include "protocol/chat_messages.h"
#include "protocol/world_messages.h"

namespace {

using Bytes = std::vector<std::uint8_t>;

// What reading may hold at a time: so much for each byte of the message, and so much anyhow.
constexpr std::size_t mostForAByte = 64;
constexpr std::size_t mostAnyhow = 64 << 10; // zlib alone needs most of it

std::size_t held = 0;
std::size_t mostHeld = 0;

void Allocated(const volatile void*, std::size_t size) {
  held += size;
  mostHeld = std::max(mostHeld, held);
}

void Freed(const volatile void* memory) {
  held -= memory ? __sanitizer_get_allocated_size(memory) : 0;
}

class Fuzzer {
 public:
  explicit Fuzzer(std::uint64_t seed) : random(seed) {
    Learn(WorldMessages().requests);
    Learn(WorldMessages().replies);
    Learn(ChatMessages().requests);
    Learn(ChatMessages().replies);
  }

  void Run(std::chrono::steady_clock::time_point end) {
    while (std::chrono::steady_clock::now() < end) {
      for (const Kind& kind : kinds) ReadOne(kind);
      CutStream();
    }
    fmt::print("{} messages of {} kinds read\n", count, kinds.size());
  }

 private:
  struct Kind {
    std::string name;
    Bytes sample;
    std::size_t stream; // where its compressed part begins; at the end when it has none
    std::function<void(std::span<const std::uint8_t>)> read;
  };

  static std::size_t FindStream(std::span<const std::uint8_t> message) {
    std::size_t at = PACKETHEADER::size;
    while (at < message.size() && !Inflate(message.subspan(at), 1 << 20)) ++at;
    return at;
  }

  void Learn(const auto& classes) {
    for (const auto& [id, make] : classes) {
      const auto message = make();
      MessageSampler sampler;
      message->Layout(sampler);
      const auto read = [make = make](std::span<const std::uint8_t> bytes) { Decode(*make(), bytes); };
      const Bytes sample = *Encode(*message);
      kinds.push_back(
          {fmt::format("{} {}", id, NameOf(message->protocol)), sample, FindStream(sample), read});
    }
  }

  std::size_t Below(std::size_t limit) {
    return std::uniform_int_distribution<std::size_t>(0, limit - 1)(random);
  }

  void ReadOne(const Kind& kind) {
    const Bytes message = Damaged(kind);
    mostHeld = held;
    const std::size_t before = held;
    kind.read(message);
    ++count;
    const std::size_t took = mostHeld - before;
    if (took <= message.size() * mostForAByte + mostAnyhow) return;
    fmt::print("{} takes {} bytes for {}: {:02x}\n", kind.name, took, message.size(), fmt::join(message, ""));
    std::exit(1);
  }

  Bytes Damaged(const Kind& kind) {
    if (kind.stream == kind.sample.size() || Below(2) == 0) return Damaged(kind.sample, PACKETHEADER::size);
    const auto stream = Deflate(Damaged(*Inflate(std::span(kind.sample).subspan(kind.stream), 1 << 20), 0));
    Bytes message(kind.sample.begin(), kind.sample.begin() + static_cast<std::ptrdiff_t>(kind.stream));
    message.insert(message.end(), stream.begin(), stream.end());
    return message;
  }

  Bytes Damaged(Bytes message, std::size_t start) {
    static constexpr std::array<std::uint8_t, 6> extremes = {0, 1, 0x7F, 0x80, 0xFE, 0xFF};
    const std::size_t changes = Below(4);
    for (std::size_t i = 0; i < changes && message.size() > start; ++i) {
      const std::size_t at = start + Below(message.size() - start);
      const std::size_t length = std::min(message.size() - at, std::size_t{1} << Below(4));
      const std::uint8_t extreme = extremes[Below(extremes.size())];
      const bool any = Below(2) == 0;
      for (std::size_t n = 0; n < length; ++n)
        message[at + n] = any ? static_cast<std::uint8_t>(random()) : extreme;
    }
    if (Below(4) == 0) message.resize(Below(message.size() + 1));
    if (Below(4) == 0) {
      for (std::size_t more = Below(300); more > 0; --more)
        message.push_back(static_cast<std::uint8_t>(random()));
    }
    return message;
  }

  // However a stream arrives, the same messages come out of it.
  void CutStream() {
    Bytes stream;
    for (std::size_t n = Below(20); n > 0; --n) {
      Bytes message = kinds[Below(kinds.size())].sample;
      if (Below(20) == 0) message[Below(4)] = static_cast<std::uint8_t>(random());
      stream.insert(stream.end(), message.begin(), message.end());
    }
    FrameCutter whole;
    const auto expected = whole.Add(stream);
    FrameCutter cutter;
    std::vector<Bytes> found;
    for (std::span<const std::uint8_t> rest = stream; !rest.empty();) {
      const std::size_t piece = 1 + Below(std::min<std::size_t>(rest.size(), 1 + Below(2000)));
      for (Bytes& message : cutter.Add(rest.first(piece))) found.push_back(std::move(message));
      rest = rest.subspan(piece);
    }
    if (found == expected && cutter.Fault() == whole.Fault()) return;
    fmt::print("a stream is cut in another way when it comes in pieces: {:02x}\n", fmt::join(stream, ""));
    std::exit(1);
  }

  std::mt19937_64 random;
  std::vector<Kind> kinds;
  std::size_t count = 0;
};

} // namespace

int main(int count, char** arguments) {
  const double seconds = count > 1 ? std::atof(arguments[1]) : 10;
  const std::uint64_t seed = count > 2 ? std::strtoull(arguments[2], nullptr, 10) : std::random_device()();
  fmt::print("seed {}\n", seed);
  __sanitizer_install_malloc_and_free_hooks(Allocated, Freed);
  const auto time =
      std::chrono::duration_cast<std::chrono::steady_clock::duration>(std::chrono::duration<double>(seconds));
  Fuzzer(seed).Run(std::chrono::steady_clock::now() + time);
}
