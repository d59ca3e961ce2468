#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/routine.h"
#include "net/web/net_function.h"

// Requests to the web server, as routines for an engine object to run. Nothing is sent while a return to the
// sign-in is under way.
class HttpUtility {
 public:
  // "http://host/A/B/"
  static std::string MakePath(std::string url, const std::vector<std::string>& parameter);

  // The function hears of every end: a server that can't be reached, or takes too long, makes an answer too.
  static Routine HttpPost(std::string url, INetFunction func, std::shared_ptr<REQ_BASE> data,
                          double waitSeconds, std::vector<std::string> parameter);
  static Routine HttpGet(std::string url, INetFunction func,
                         std::function<void(ResultCode, const std::string& error)> failFunc,
                         double waitSeconds, std::vector<std::string> parameter);
};
