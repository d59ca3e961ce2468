#pragma once
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/component.h"

template <class T>
class Kind;

// Chat commands for developers. The words after the command are its arguments.
class CustomGameCheat : public Component {
 public:
  using Arguments = std::vector<std::string>;
  using Command = std::function<void(const Arguments&)>;

  static void Describe(Kind<CustomGameCheat>&) {}
  void OnCreate() override;

  virtual void RegisterCommands();
  // Returns true if the chat line was a command.
  virtual bool ExecuteCommand(std::string_view message);

  void RegisterCommand(std::string_view command, Command function);
  // Returns all words except the first one, in lower case.
  static Arguments GetArgs(const std::vector<std::string>& parts);
  static bool IsSafeArg(const Arguments& args, std::size_t index) { return index < args.size(); }

  std::map<std::string, Command, std::less<>> commands; // by name in lower case
};
