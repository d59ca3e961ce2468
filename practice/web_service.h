#pragma once
#include <functional>
#include <map>
#include <optional>
#include <string>

#include "practice/service.h"

namespace practice {

struct WebGuest : Link {
  using Link::Link;

  std::string request; // as far as it has come
  bool isAnswered = false;
};

// Answers one GET for each connection. The guest hangs up: a socket that is closed here gives a slow reader
// only a moment for the rest.
class WebService : public Service<WebGuest> {
 public:
  using Query = std::map<std::string, std::string, std::less<>>;
  // Gets what follows its prefix in the path. None: there is no such page.
  using Pages = std::function<std::optional<std::string>(const std::string& rest, Query query)>;

  // Where faults are asked for. These pages have none themselves.
  static constexpr const char* faultPages = "/misbehave/";

  void On(std::string prefix, Pages pages) { routes.emplace_back(std::move(prefix), std::move(pages)); }
  std::string Url(std::string_view path = {}) const;

 private:
  void Serve(WebGuest& guest, ByteView arrived, double seconds) override;
  std::optional<std::string> Page(const std::string& path, Query query) const;
  void Reply(WebGuest& guest, std::string_view path, std::string_view status, std::string_view body);

  std::vector<std::pair<std::string, Pages>> routes;
};

} // namespace practice
