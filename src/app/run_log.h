#pragma once
#include <cstdio>
#include <memory>

#include "engine/base/log.h"

// Keeps what this run says in the data folder's log.txt, each line with its time, so that a player can send
// it; that of the run before is log.before.txt. The console shows warnings and errors, or all of it.
class RunLog {
 public:
  explicit RunLog(bool showsAll);
  ~RunLog();
  RunLog(const RunLog&) = delete;
  RunLog& operator=(const RunLog&) = delete;

 private:
  struct Close {
    void operator()(std::FILE* file) const { std::fclose(file); }
  };
  std::unique_ptr<std::FILE, Close> file; // none where it can't be written
  LogSink before;
};
