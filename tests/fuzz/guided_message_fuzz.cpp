// Lets libFuzzer search for bytes that break the reader of a message, guided by code coverage. The first two
// bytes choose the message and the edition.
//   guided_message_fuzz -max_total_time=SECONDS [CORPUS_FOLDER]
#include "protocol/wire/chat_messages.h"
#include "protocol/wire/message_trace.h"
#include "protocol/wire/world_messages.h"

namespace {

using Maker = std::function<std::shared_ptr<Packet>()>;

std::vector<Maker> AllMessages() {
  std::vector<Maker> all;
  const auto add = [&all](const auto& classes) {
    for (const auto& [id, make] : classes) all.emplace_back(make);
  };
  add(WorldMessages().requests);
  add(WorldMessages().replies);
  add(ChatMessages().requests);
  add(ChatMessages().replies);
  return all;
}

} // namespace

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  static const std::vector<Maker> messages = AllMessages();
  if (size < 2) return -1;
  const unsigned choice = data[0] | data[1] << 8;
  const auto edition = choice % 2 ? e_Server_Mode::KW : e_Server_Mode::GLOBAL;
  const auto message = messages[choice / 2 % messages.size()]();
  if (!Decode(*message, {data + 2, size - 2}, edition)) return 0;
  TraceOf(*message);
  Encode(*message, edition);
  return 0;
}
