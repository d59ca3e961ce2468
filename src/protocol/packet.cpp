/*
 * Turns packets into bytes and back by running the same Layout against a writer or a reader,
 * header first, and creates empty packets by id.
 */
#include "protocol/packet.h"

std::optional<std::vector<std::uint8_t>> Encode(Packet& packet, e_Server_Mode servermode) {
  ByteWriter writer;
  writer.servermode = servermode;
  packet.header.Layout(writer);
  packet.Layout(writer);
  if (writer.Failed()) return std::nullopt;
  // The size is known only once all fields are written, so the first four bytes, where the header
  // put m_size, are overwritten afterwards. A packet without fields gives 8.
  packet.header.m_size = static_cast<std::uint32_t>(writer.bytes.size());
  std::memcpy(writer.bytes.data(), &packet.header.m_size, sizeof packet.header.m_size);
  return std::move(writer.bytes);
}

bool Decode(Packet& packet, std::span<const std::uint8_t> message, e_Server_Mode servermode) {
  ByteReader reader(message);
  reader.servermode = servermode;
  packet.header.Layout(reader);
  packet.Layout(reader);
  if (reader.Failed()) return false;
  // Runs only after a complete read, so it can rely on every field.
  packet.AfterRead();
  return true;
}

std::shared_ptr<Packet> MessageTable::Make(std::uint32_t id) const {
  const auto found = classes.find(id);
  if (found == classes.end()) return nullptr;
  auto message = found->second();
  message->header.m_message = id;
  return message;
}

std::vector<std::uint32_t> MessageTable::Ids() const {
  std::vector<std::uint32_t> ids;
  for (const auto& [id, make] : classes) ids.push_back(id);
  return ids;
}
