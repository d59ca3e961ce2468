#pragma once
#include <cstdint>
#include <functional>
#include <initializer_list>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "protocol/codec.h"
#include "protocol/protocol_ids.h"

struct PACKETHEADER {
  static constexpr std::uint32_t size = 8;
  std::uint32_t m_size = 0; // of the whole message, header included
  std::uint32_t m_message = 0;
  void Layout(Codec& io) { io(m_size, m_message); }
};

// What client and server say to each other: a header, then the fields that Layout lists.
struct Packet {
  virtual ~Packet() = default;
  virtual void Layout(Codec&) {}
  // What has to be worked out once the fields have been read.
  virtual void AfterRead() {}

  PACKETHEADER header;
};

// A message of the client. Most classes serve several ids, one for the town and one for the field.
struct RequestPacket : Packet {
  RequestPacket() = default;
  explicit RequestPacket(WorldMap_CM_Protocol id) : protocol(id) {
    header.m_message = static_cast<std::uint32_t>(id);
  }

  WorldMap_CM_Protocol protocol{};
};

// A message of the server.
struct ReceivePacket : Packet {
  ReceivePacket() = default;
  explicit ReceivePacket(WorldMap_SM_Protocol id) : protocol(id) {
    header.m_message = static_cast<std::uint32_t>(id);
  }

  WorldMap_SM_Protocol protocol{};
  std::uint32_t objectID = 0; // only of the messages that list it
};

// The whole message with its header; none when a field can't hold its value.
std::optional<std::vector<std::uint8_t>> Encode(Packet& packet,
                                                e_Server_Mode servermode = e_Server_Mode::GLOBAL);

// Fills the packet from a whole message. False when the message is too short for its fields or counts.
bool Decode(Packet& packet, std::span<const std::uint8_t> message,
            e_Server_Mode servermode = e_Server_Mode::GLOBAL);

// Which class belongs to which message id. Each family of messages adds its own.
class MessageTable {
 public:
  template <class Message, class Id>
  void Add(std::initializer_list<Id> ids) {
    for (const Id id : ids) {
      classes.emplace(static_cast<std::uint32_t>(id), [id]() -> std::shared_ptr<Packet> {
        auto message = std::make_shared<Message>();
        message->protocol = id;
        return message;
      });
    }
  }

  // None for an id without a class.
  std::shared_ptr<Packet> Make(std::uint32_t id) const;
  std::vector<std::uint32_t> Ids() const;

 private:
  std::map<std::uint32_t, std::function<std::shared_ptr<Packet>()>> classes;
};
