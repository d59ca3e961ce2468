#pragma once
#include <functional>
#include <map>
#include <optional>
#include <string>

#include "practice/service.h"

namespace practice {

struct WebClient : ClientConnection {
  using ClientConnection::ClientConnection;

  std::string request; // the part that has arrived so far
  bool isAnswered = false;
};

// Answers one GET request for each connection. The client has to close the connection: if the server did, a
// slow client might lose the rest of the answer.
class WebService : public Service<WebClient> {
 public:
  using Query = std::map<std::string, std::string, std::less<>>;
  // Gets the part of the path after the prefix. Returns the page, or `nullopt` if there is none.
  using Pages = std::function<std::optional<std::string>(const std::string& rest, Query query)>;

  // Tests request faults of the services here. These pages are always answered correctly.
  static constexpr const char* faultPages = "/misbehave/";

  void On(std::string prefix, Pages pages) { routes.emplace_back(std::move(prefix), std::move(pages)); }
  std::string Url(std::string_view path = {}) const;

 private:
  void Serve(WebClient& client, ByteView arrived, double seconds) override;
  std::optional<std::string> Page(const std::string& path, Query query) const;
  void Reply(WebClient& client, std::string_view path, std::string_view status, std::string_view body);

  std::vector<std::pair<std::string, Pages>> routes;
};

} // namespace practice
