#pragma once
#include <deque>
#include <string>

#include "engine/base/ordered_map.h"
#include "engine/drawing/overlay.h"

// Shows the last lines that were written to it, with the newest on top. Lines with a key are shown beside
// them.
class ScreenLog : public Overlay {
 public:
  static void Describe(Kind<ScreenLog>&) {}
  std::vector<OverlayText> Texts() const override;

  void AddLog(const std::string& line);
  void AddLog(const std::string& key, const std::string& line) { keyLogs[key] = line; }
  void RemoveLog(const std::string& key) { keyLogs.erase(key); }
  void ClearLog();

 private:
  std::deque<std::string> logs;
  OrderedMap<std::string, std::string> keyLogs;
};
