// Passes damaged messages to the reader of every message, and splits streams of messages into random pieces.
//   message_fuzz SECONDS [SEED]
#include <fmt/ranges.h>

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <random>

#include "engine/base/compression.h"
#include "kit/message_sampler.h"
#include "protocol/wire/chat_messages.h"
#include "protocol/wire/frame_cutter.h"
#include "protocol/wire/message_trace.h"
#include "protocol/wire/protocol_ids.h"
#include "protocol/wire/world_messages.h"

// Functions of the address sanitizer. Clang has a header with them, GCC doesn't.
extern "C" std::size_t __sanitizer_get_allocated_size(const volatile void* memory);
extern "C" int __sanitizer_install_malloc_and_free_hooks(void (*allocated)(const volatile void*, std::size_t),
                                                         void (*freed)(const volatile void*));

namespace {

using Bytes = std::vector<std::uint8_t>;

// Limits for the memory that is held at the same time. An empty text of 2 bytes becomes a string of 32, and a
// growing list holds its elements three times for a moment. So records that only contain texts need the most.
constexpr std::size_t mostForAByteRead = 48;
constexpr std::size_t mostForAByteCut = 16;
constexpr std::size_t mostAnyhow = 4 << 10;
constexpr std::size_t mostForZlib = 128 << 10;

std::ptrdiff_t held = 0;
std::ptrdiff_t mostHeld = 0;

void Allocated(const volatile void*, std::size_t size) {
  held += static_cast<std::ptrdiff_t>(size);
  mostHeld = std::max(mostHeld, held);
}

void Freed(const volatile void* memory) {
  if (memory) held -= static_cast<std::ptrdiff_t>(__sanitizer_get_allocated_size(memory));
}

// Returns the greatest number of bytes that `work` holds at the same time.
std::size_t MemoryOf(const auto& work) {
  const std::ptrdiff_t before = mostHeld = held;
  work();
  return static_cast<std::size_t>(mostHeld - before);
}

[[noreturn]] void Fail(std::string_view fault, const Bytes& input) {
  fmt::print("{}, given these {} bytes: {:02x}\n", fault, input.size(), fmt::join(input, ""));
  std::exit(1);
}

class Fuzzer {
 public:
  explicit Fuzzer(std::uint64_t seed) : random(seed) {
    for (const auto edition : {e_Server_Mode::GLOBAL, e_Server_Mode::KW}) {
      Learn(WorldMessages().requests, edition);
      Learn(WorldMessages().replies, edition);
      Learn(ChatMessages().requests, edition);
      Learn(ChatMessages().replies, edition);
    }
  }

  void Run(std::chrono::steady_clock::time_point end) {
    std::size_t rounds = 0;
    do {
      for (const Kind& kind : kinds) ReadDamaged(kind);
      for (int i = 0; i < 20; ++i) CutStream();
      ++rounds;
    } while (std::chrono::steady_clock::now() < end);
    fmt::print("{} damaged messages read, of {} ids in both editions\n", rounds * kinds.size(),
               kinds.size() / 2);
  }

 private:
  struct Kind {
    std::string name;
    e_Server_Mode edition;
    std::function<std::shared_ptr<Packet>()> make;
    Bytes sample;
    std::size_t stream; // start of its compressed part, or the end if there is none
  };

  static std::size_t FindStream(std::span<const std::uint8_t> message) {
    std::size_t at = PACKETHEADER::size;
    while (at < message.size() && !Inflate(message.subspan(at), 1 << 20)) ++at;
    return at;
  }

  void Learn(const auto& classes, e_Server_Mode edition) {
    for (const auto& [id, make] : classes) {
      const auto message = make();
      MessageSampler sampler;
      sampler.servermode = edition;
      message->Layout(sampler);
      const Bytes sample = Encode(*message, edition).value();
      kinds.push_back({NameOf(message->protocol), edition, make, sample, FindStream(sample)});
    }
  }

  std::size_t Below(std::size_t limit) {
    return std::uniform_int_distribution<std::size_t>(0, limit - 1)(random);
  }

  static void Read(const Kind& kind, const Bytes& message, std::size_t mostForUnpacking = 0) {
    // Read from an exact copy. If there was spare memory behind it, the sanitizer would miss a read past the
    // end.
    const Bytes exact = message;
    const auto packet = kind.make();
    bool read = false;
    const std::size_t took = MemoryOf([&] { read = Decode(*packet, exact, kind.edition); });
    if (took > message.size() * mostForAByteRead + mostAnyhow + mostForUnpacking)
      Fail(fmt::format("reading {} takes {} bytes", kind.name, took), message);
    if (read) TraceOf(*packet);
  }

  void ReadDamaged(const Kind& kind) {
    if (kind.stream == kind.sample.size())
      return Read(kind, Prolonged(Damaged(kind.sample, PACKETHEADER::size)));
    if (Below(2) == 0) return Read(kind, Damaged(kind.sample, PACKETHEADER::size), mostForZlib);
    // A damaged stream seldom passes its checksum. So damage the unpacked content, which counts at its full
    // size.
    const Bytes fields =
        Prolonged(Damaged(Inflate(std::span(kind.sample).subspan(kind.stream), 1 << 20).value(), 0));
    Bytes message = kind.sample;
    message.resize(kind.stream);
    std::ranges::copy(Deflate(fields), std::back_inserter(message));
    Read(kind, message, fields.size() * mostForAByteRead + mostForZlib);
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

  // Adds zeros at the end. They are read as the shortest possible elements, so that a damaged count finds
  // many of them.
  Bytes Prolonged(Bytes message) {
    if (Below(16) == 0) message.resize(message.size() + Below(20'000));
    return message;
  }

  // Whatever the size of the pieces, the same messages must come out. A damaged length must also have the
  // same result.
  void CutStream() {
    std::vector<Bytes> messages(Below(20));
    Bytes stream;
    bool damaged = false;
    for (Bytes& message : messages) {
      message = kinds[Below(kinds.size())].sample;
      if (Below(20) == 0) {
        message[Below(4)] = static_cast<std::uint8_t>(random());
        damaged = true;
      }
      stream.insert(stream.end(), message.begin(), message.end());
    }
    FrameCutter whole;
    std::vector<Bytes> cutAtOnce;
    const std::size_t took = MemoryOf([&] { cutAtOnce = whole.Add(stream); });
    if (took > stream.size() * mostForAByteCut + mostAnyhow)
      Fail(fmt::format("cutting takes {} bytes", took), stream);
    if (!damaged && cutAtOnce != messages) Fail("other messages come out than went in", stream);
    FrameCutter cutter;
    if (CutInPieces(cutter, stream) != cutAtOnce || cutter.Fault() != whole.Fault())
      Fail("a stream is cut in another way when it comes in pieces", stream);
  }

  std::vector<Bytes> CutInPieces(FrameCutter& cutter, std::span<const std::uint8_t> rest) {
    std::vector<Bytes> messages;
    while (!rest.empty()) {
      const std::size_t size = 1 + Below(std::min<std::size_t>(rest.size(), 1 + Below(2000)));
      const Bytes piece(rest.begin(), rest.begin() + static_cast<std::ptrdiff_t>(size));
      std::ranges::move(cutter.Add(piece), std::back_inserter(messages));
      rest = rest.subspan(size);
    }
    return messages;
  }

  std::mt19937_64 random;
  std::vector<Kind> kinds;
};

} // namespace

int main(int count, char** arguments) {
  const double seconds = count > 1 ? std::atof(arguments[1]) : 10;
  const std::uint64_t seed = count > 2 ? std::strtoull(arguments[2], nullptr, 10) : std::random_device()();
  fmt::print("seed {}\n", seed);
  std::fflush(stdout); // if a sanitizer ends the program, it doesn't write the buffer
  __sanitizer_install_malloc_and_free_hooks(Allocated, Freed);
  const auto time =
      std::chrono::duration_cast<std::chrono::steady_clock::duration>(std::chrono::duration<double>(seconds));
  Fuzzer(seed).Run(std::chrono::steady_clock::now() + time);
}
