#pragma once
#include <concepts>
#include <cstdint>
#include <functional>
#include <initializer_list>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <span>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

#include "protocol/wire/codec.h"

// Files that use message ids include protocol_ids.h themselves, so that a new id rebuilds only those.
enum class WorldMap_CM_Protocol : std::uint32_t;
enum class WorldMap_SM_Protocol : std::uint32_t;

struct PACKETHEADER {
  static constexpr std::uint32_t size = 8;
  std::uint32_t m_size = 0; // size of the whole message, including this header
  std::uint32_t m_message = 0;
  void Layout(Codec& io) { io(m_size, m_message); }
};

// A message between client and server: a header, then the fields that Layout lists.
struct Packet {
  virtual ~Packet() = default;
  virtual void Layout(Codec&) {}
  // Calculates further fields after the message has been read.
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
  std::uint32_t objectID = 0; // stays 0 in messages that don't contain it
};

// Returns the whole message with its header, or `nullopt` if a field is too small for its value.
std::optional<std::vector<std::uint8_t>> Encode(Packet& packet,
                                                e_Server_Mode servermode = e_Server_Mode::GLOBAL);

// Fills the packet from a whole message. Returns false when the message is too short for its fields or
// counts.
bool Decode(Packet& packet, std::span<const std::uint8_t> message,
            e_Server_Mode servermode = e_Server_Mode::GLOBAL);

// Returns the id in the header of a whole message; 0 when it has none.
std::uint32_t MessageId(std::span<const std::uint8_t> message);

// Logs that a table already has a class for this id, which it keeps.
void ReportSecondClass(std::uint32_t id);

// Marks requests that pay, give or change something for good. If the answer is lost, the client says that the
// request may have been carried out. Purchases aren't marked, because the shop has a message of its own.
enum RequestEffect { Harmless, Costs };

// The class of each message id of a connection. Client and server may use the same number, so each has a
// table of its own. Each family of messages adds its classes.
template <class Request, class Reply>
struct MessageTableOf {
  template <class Base>
  using Classes = std::map<std::uint32_t, std::function<std::shared_ptr<Base>()>>;

  using RequestId = decltype(Request::protocol);
  using ReplyId = decltype(Reply::protocol);

  Classes<Request> requests;
  Classes<Reply> replies;
  std::map<RequestId, ReplyId> answers;
  std::set<RequestId> costly;

  // Adds requests, each with its answer.
  template <class Question, class Answer>
  void Add(std::initializer_list<std::pair<RequestId, ReplyId>> pairs, RequestEffect effect = Harmless) {
    for (const auto& [question, answer] : pairs) {
      Add<Question>({question}, effect);
      Add<Answer>({answer});
      answers.emplace(question, answer);
    }
  }
  // Adds messages that the server sends without a request, and requests without an answer of their own.
  template <class Message, class Id>
    requires std::is_enum_v<Id>
  void Add(std::initializer_list<Id> ids, RequestEffect effect = Harmless) {
    for (const Id id : ids) {
      const auto number = static_cast<std::uint32_t>(id);
      const auto make = [id, number] {
        auto message = std::make_shared<Message>();
        message->protocol = id;
        message->header.m_message = number;
        return message;
      };
      if constexpr (std::derived_from<Message, Request>) {
        if (!requests.emplace(number, make).second) ReportSecondClass(number);
        if (effect == Costs) costly.insert(id);
      } else {
        if (!replies.emplace(number, make).second) ReportSecondClass(number);
      }
    }
  }

  // Returns null for an id without a class.
  std::shared_ptr<Request> MakeRequest(std::uint32_t id) const { return Make(requests, id); }
  std::shared_ptr<Reply> MakeReply(std::uint32_t id) const { return Make(replies, id); }

 private:
  template <class Base>
  static std::shared_ptr<Base> Make(const Classes<Base>& classes, std::uint32_t id) {
    const auto found = classes.find(id);
    return found == classes.end() ? nullptr : found->second();
  }
};

using MessageTable = MessageTableOf<RequestPacket, ReceivePacket>;
