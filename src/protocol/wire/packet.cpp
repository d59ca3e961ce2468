/*
 * Converts packets to bytes and back by running the same Layout functions with a writer or a
 * reader, header first, after setting the edition.
 */
#include "protocol/wire/packet.h"

#include "engine/base/log.h"

std::optional<std::vector<std::uint8_t>> Encode(Packet& packet, e_Server_Mode servermode) {
  ByteWriter writer;
  writer.servermode = servermode;
  packet.header.Layout(writer);
  packet.Layout(writer);
  if (writer.Failed()) return std::nullopt;
  // The size is known only now, so it overwrites the first four bytes: 8 bytes of header and 6 of
  // fields give 14.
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
  // Runs only after a complete read, so nothing is calculated from missing fields.
  packet.AfterRead();
  return true;
}

std::uint32_t MessageId(std::span<const std::uint8_t> message) {
  PACKETHEADER header;
  ByteReader reader(message);
  header.Layout(reader);
  return header.m_message;
}

void ReportSecondClass(std::uint32_t id) {
  LogError("The message {} has a class already", id);
}
