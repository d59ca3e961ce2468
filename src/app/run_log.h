#pragma once
#include <cstdio>
#include <memory>

#include "engine/base/log.h"

class Window;

// Writes the log of this run into log.txt in the data folder, each line with its time, so that a player can
// send it with a report. The previous run's log becomes log.before.txt. The terminal shows errors only.
class RunLog {
 public:
  // `showsAll`: for developers, who also get traces and see all lines in the terminal.
  explicit RunLog(bool showsAll);
  ~RunLog();
  RunLog(const RunLog&) = delete;
  RunLog& operator=(const RunLog&) = delete;

  // Returns the file's descriptor, or -1 if log.txt can't be written.
  int Descriptor() const { return file ? fileno(file.get()) : -1; }

 private:
  struct Close {
    void operator()(std::FILE* file) const { std::fclose(file); }
  };
  std::unique_ptr<std::FILE, Close> file; // null if log.txt can't be written
  LogSink before;
};

// If the program crashes, writes the signal and the stack into the log and to the terminal. `log` must exist
// until the program ends.
void LogCrashes(const RunLog& log);

// Write the first lines of the log: the facts that are needed to find the cause of a reported fault.
void LogSystem(std::string_view version);
void LogGraphics(const Window& window);
