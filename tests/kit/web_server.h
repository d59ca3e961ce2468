#pragma once
#include <functional>
#include <mutex>
#include <string>
#include <vector>

#include "engine/host/socket.h"

// An HTTP server on a free port of this machine. It answers each request with one complete text, including
// the head.
class WebServer {
 public:
  // Gets the request with head and body. If it returns an empty text, the server sends no answer.
  using Answer = std::function<std::string(const std::string& request)>;
  explicit WebServer(Answer answer) : answer(std::move(answer)) {}

  std::string Url(const std::string& path) const {
    return "http://127.0.0.1:" + std::to_string(listener.Port()) + path;
  }
  static std::string Ok(const std::string& body) {
    return "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
  }

 private:
  struct Visit {
    std::string request;
    Socket socket; // must be the last field: its destructor waits for callbacks, which use the others
  };

  void Accept(Socket socket);
  void Read(Visit& visit, std::span<const std::uint8_t> bytes);

  Answer answer;
  std::vector<std::unique_ptr<Visit>> visits;
  Listener listener{0, [this](Socket socket) { Accept(std::move(socket)); }};
};
