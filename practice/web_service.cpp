#include "practice/web_service.h"

#include <strings.h>

#include <sstream>

#include "engine/base/handlers.h"

namespace practice {

namespace {

constexpr std::size_t longestRequest = 16 << 10;

// Reads a query such as "a=1&b=2".
WebService::Query ReadQuery(const std::string& text) {
  WebService::Query query;
  std::istringstream pairs(text);
  for (std::string pair; std::getline(pairs, pair, '&');) {
    const auto equals = pair.find('=');
    query[pair.substr(0, equals)] = equals == pair.npos ? "" : pair.substr(equals + 1);
  }
  return query;
}

// Returns the value of a request's header, or an empty text if it has none of that name.
std::string HeaderOf(const std::string& request, std::string_view name) {
  std::istringstream lines(request);
  for (std::string line; std::getline(lines, line) && line != "\r";) {
    const auto colon = line.find(':');
    if (colon != name.size() || strncasecmp(line.data(), name.data(), colon) != 0) continue;
    const auto begin = std::min(line.find_first_not_of(' ', colon + 1), line.size());
    return line.substr(begin, line.find_last_not_of(" \r") + 1 - begin);
  }
  return {};
}

// Returns true if a web page of another site may have sent the request: its browser names that site, or
// reached this port under a name of that site's own.
bool ComesFromAnotherSite(const std::string& request, std::uint16_t port) {
  const std::string site = HeaderOf(request, "sec-fetch-site");
  return HeaderOf(request, "host") != fmt::format("127.0.0.1:{}", port) ||
         !HeaderOf(request, "origin").empty() || site == "cross-site" || site == "same-site";
}

} // namespace

std::string WebService::Url(std::string_view path) const {
  return fmt::format("http://127.0.0.1:{}{}", Port(), path);
}

void WebService::Serve(WebClient& client, ByteView arrived, double) {
  if (arrived.empty() || client.isAnswered || client.IsClosing()) return;
  client.request.append(arrived.begin(), arrived.end());
  if (client.request.size() > longestRequest) return client.Close();
  if (client.request.find("\r\n\r\n") == std::string::npos) return;
  std::string method, target;
  std::istringstream(client.request) >> method >> target;
  const auto mark = target.find('?');
  const std::string path = target.substr(0, mark);
  if (ComesFromAnotherSite(client.request, Port()))
    return Reply(client, path, "403 Forbidden", "Other sites may not use this server.\n");
  if (method != "GET") return Reply(client, path, "405 Method Not Allowed", {});
  // An exception in a handler only refuses this request.
  std::optional<std::string> page;
  RunGuarded(path, [&] { page = Page(path, ReadQuery(mark == target.npos ? "" : target.substr(mark + 1))); });
  Reply(client, path, page ? "200 OK" : "404 Not Found", page.value_or("There is no such page.\n"));
}

std::optional<std::string> WebService::Page(const std::string& path, Query query) const {
  for (const auto& [prefix, pages] : routes) {
    if (path.starts_with(prefix)) return pages(path.substr(prefix.size()), std::move(query));
  }
  return std::nullopt;
}

void WebService::Reply(WebClient& client, std::string_view path, std::string_view status,
                       std::string_view body) {
  const std::string head =
      fmt::format("HTTP/1.1 {}\r\nContent-Length: {}\r\nConnection: close\r\n\r\n", status, body.size());
  Bytes answer(head.begin(), head.end());
  answer.insert(answer.end(), body.begin(), body.end());
  client.isAnswered = true;
  if (path.starts_with(faultPages)) return client.Send(std::move(answer));
  Answer(client, path, std::move(answer), head.size());
}

} // namespace practice
