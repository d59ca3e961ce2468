#pragma once
#include <functional>
#include <list>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/enum_names.h"
#include "practice/client_connection.h"

namespace practice {

// A fault that a service commits once, on request:
//   late      the answer and everything after it is sent some seconds later
//   cut       half of the answer is sent, then the connection is closed
//   garbled   the answer has a valid header, but a damaged body
//   missing   the answer isn't sent
//   dropped   the connection is closed instead of answering
//   silent    neither the answer nor anything after it is sent, but the connection stays open
//   refused   no new connection is accepted for some seconds
//   denied    a request isn't carried out, but answered with an error
struct Fault {
  NAMED_MEMBER_ENUM(Kind, int, late, cut, garbled, missing, dropped, silent, refused, denied)

  Kind kind{};
  std::string answer{}; // name of the message or path of the file; empty: the next answer
  double seconds = 5;
};

// The ports of a service. Accepts connections, and sends all answers, with a fault if one was requested.
class ServicePorts {
 public:
  explicit ServicePorts(std::size_t portCount = 1) : ports(portCount) { Open(); }

  std::uint16_t Port(std::size_t index = 0) const { return ports.at(index).Number(); }
  void Misbehave(Fault fault);

  std::function<void(Bytes& answer)> tamper; // if set, may change each answer before it is sent

 protected:
  struct Arrival {
    Socket socket;
    std::size_t entrance; // index of the port
  };

  // Returns the connections that have been accepted since the last call, which was `seconds` ago. Also opens
  // the ports again after the fault `refused`.
  std::vector<Arrival> Admit(double seconds);
  // Sends the answer. Its first `head` bytes contain its kind and length, which a garbled answer keeps.
  void Answer(ClientConnection& connection, std::string_view name, Bytes answer, std::size_t head);
  // Returns true if a test wants this request denied.
  bool Denies(std::string_view request) { return TakeFault(request, true).has_value(); }

 private:
  void Open();
  std::optional<Fault> TakeFault(std::string_view name, bool isRequest = false);

  // Reserved even while no connection is accepted, or another program could take them.
  std::vector<ReservedPort> ports;
  std::vector<Fault> faults;
  double shutSeconds = 0; // seconds until closed ports are opened again

  std::mutex mutex; // guards `arrivals`
  std::vector<Arrival> arrivals;
  // Must be the last field: its destructor waits for callbacks, which use the other fields.
  std::list<Listener> listeners;
};

} // namespace practice
