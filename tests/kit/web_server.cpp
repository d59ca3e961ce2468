/*
 * Gathers each connection's bytes until a whole request is there, then sends back the text that
 * `answer` returns for it.
 */
#include "kit/web_server.h"

#include <charconv>

void WebServer::Accept(Socket socket) {
  // The callback keeps a reference to the visit, which has its own allocation and so stays put
  // when `visits` grows.
  Visit& visit = *visits.emplace_back(std::make_unique<Visit>("", std::move(socket)));
  visit.socket.Start({.received = [this, &visit](auto bytes) { Read(visit, bytes); }});
}

void WebServer::Read(Visit& visit, std::span<const std::uint8_t> bytes) {
  visit.request.append(bytes.begin(), bytes.end());
  const std::size_t head = visit.request.find("\r\n\r\n");
  if (head == std::string::npos) return;
  constexpr std::string_view name = "Content-Length: ";
  const std::size_t length = visit.request.find(name);
  std::size_t size = 0;
  // Without the header, `length` is npos, which is greater than `head`, and the size stays 0. A
  // match in the body doesn't count either.
  if (length < head) {
    const char* digits = visit.request.data() + length + name.size();
    std::from_chars(digits, visit.request.data() + head, size);
  }
  // The 4 is the blank line's "\r\n\r\n": with `head` 100 and a body of 20, it waits for 124
  // bytes.
  if (visit.request.size() < head + 4 + size) return;
  const std::string text = answer(visit.request);
  visit.request.clear();
  if (!text.empty()) visit.socket.Send({text.begin(), text.end()});
}
