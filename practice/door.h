#pragma once
#include <functional>
#include <list>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/enum_names.h"
#include "practice/link.h"

namespace practice {

// What a service does wrong on request, once:
//   late      the answer, and all behind it, comes after some seconds
//   cut       half of the answer comes, then the connection ends
//   garbled   its head is right, its body isn't
//   missing   it is left out
//   dropped   the connection ends in its place
//   silent    neither it nor anything behind it comes, but the connection stays
//   refused   from now on no new connection is accepted, for some seconds
//   denied    a request isn't carried out: an error answers it
struct Fault {
  NAMED_MEMBER_ENUM(Kind, int, late, cut, garbled, missing, dropped, silent, refused, denied)

  Kind kind{};
  std::string answer{}; // the name of a message, or the path of a file; empty: whichever comes next
  double seconds = 5;
};

// One or more ports of this machine: who comes in there, and what goes out, rightly or not.
class Door {
 public:
  explicit Door(std::size_t portCount = 1) : ports(portCount) { Open(); }

  std::uint16_t Port(std::size_t index = 0) const { return ports.at(index).Number(); }
  void Misbehave(Fault fault);

  std::function<void(Bytes& answer)> tamper; // may change each answer before it goes out

 protected:
  struct Arrival {
    Socket socket;
    std::size_t entrance; // the index of the port
  };

  // Those who have come since the last call.
  std::vector<Arrival> Admit(double seconds);
  // The first `head` bytes say what the answer is and how long.
  void Answer(Link& link, std::string_view name, Bytes answer, std::size_t head);
  // Whether the request of that name is to be denied.
  bool Denies(std::string_view request) { return TakeFault(request, true).has_value(); }

 private:
  void Open();
  std::optional<Fault> TakeFault(std::string_view name, bool isRequest = false);

  std::vector<ReservedPort> ports; // also while it is shut, or another program might answer there
  std::vector<Fault> faults;
  double shutSeconds = 0;

  std::mutex mutex; // of the next
  std::vector<Arrival> arrivals;
  std::list<Listener> listeners; // the last field: they wait for their calls, which use the others
};

} // namespace practice
