/*
 * Carries accepted connections from the listeners' callbacks to the service's update, and commits
 * requested faults on the answers. The callbacks fill `arrivals` under the mutex, and Admit
 * empties it in one go at each update. Faults other than `refused` wait in a list until an answer
 * or a request matches them, and the first match uses them up.
 */
#include "practice/service_ports.h"

#include <limits>
#include <system_error>

#include "engine/base/log.h"

namespace practice {

void ServicePorts::Open() {
  // Begins at the first port without a listener, so a call after a failure halfway doesn't listen
  // on a port twice.
  for (std::size_t entrance = listeners.size(); entrance < ports.size(); ++entrance) {
    listeners.emplace_back(Port(entrance), [this, entrance](Socket socket) {
      const std::lock_guard lock(mutex);
      arrivals.push_back({std::move(socket), entrance});
    });
  }
}

void ServicePorts::Misbehave(Fault fault) {
  if (fault.kind != Fault::Kind::refused) return faults.push_back(std::move(fault));
  // The mutex must not be held here, since the listeners' destructors wait for callbacks that lock
  // it.
  listeners.clear();
  shutSeconds = fault.seconds;
}

std::vector<ServicePorts::Arrival> ServicePorts::Admit(double seconds) {
  shutSeconds -= seconds;
  if (listeners.size() < ports.size() && shutSeconds <= 0) {
    try {
      Open();
    } catch (const std::system_error& error) {
      LogWarning("Port {} can't be opened again yet: {}", Port(listeners.size()), error.what());
      shutSeconds = 1;
    }
  }
  const std::lock_guard lock(mutex);
  return std::exchange(arrivals, {});
}

std::optional<Fault> ServicePorts::TakeFault(std::string_view name, bool isRequest) {
  // The oldest match wins. `denied` matches only requests, the other kinds only answers.
  const auto found = std::ranges::find_if(faults, [=](const Fault& fault) {
    return (fault.kind == Fault::Kind::denied) == isRequest && (fault.answer.empty() || fault.answer == name);
  });
  if (found == faults.end()) return std::nullopt;
  Fault fault = std::move(*found);
  faults.erase(found);
  return fault;
}

void ServicePorts::Answer(ClientConnection& connection, std::string_view name, Bytes answer,
                          std::size_t head) {
  if (connection.IsClosing()) return; // keep the fault for an answer that a client receives
  if (tamper) tamper(answer);
  const auto fault = TakeFault(name);
  if (!fault) return connection.Send(std::move(answer));
  LogInformation("Simulated fault: {} is {}", name, NameOf(fault->kind));
  switch (fault->kind) {
    using enum Fault::Kind;
    case late:
      connection.HoldBack(fault->seconds);
      return connection.Send(std::move(answer));
    case cut:
      answer.resize(answer.size() / 2);
      connection.Send(std::move(answer));
      return connection.Close();
    case garbled:
      std::ranges::fill(std::span(answer).subspan(head), 0xFF);
      return connection.Send(std::move(answer));
    case dropped:
      return connection.Close();
    case silent:
      return connection.HoldBack(std::numeric_limits<double>::infinity());
    // Only `missing` gets here: Misbehave doesn't queue `refused`, and TakeFault keeps `denied`
    // for requests.
    case missing:
    case refused:
    case denied:
      return;
  }
}

} // namespace practice
