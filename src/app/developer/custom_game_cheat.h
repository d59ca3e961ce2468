#pragma once
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/component.h"

template <class T>
class Kind;

// Text commands for those who work on the client, typed into the chat. The words after the command are its
// arguments.
class CustomGameCheat : public Component {
 public:
  using Arguments = std::vector<std::string>;
  using Command = std::function<void(const Arguments&)>;

  static void Describe(Kind<CustomGameCheat>&) {}
  void OnCreate() override;

  virtual void RegisterCommands();
  // Whether the chat's line was one.
  virtual bool ExecuteCommand(std::string_view message);

  void RegisterCommand(std::string_view command, Command function);
  // All words but the first, in lower case.
  static Arguments GetArgs(const std::vector<std::string>& parts);
  static bool IsSafeArg(const Arguments& args, std::size_t index) { return index < args.size(); }

  std::map<std::string, Command, std::less<>> commands; // by their word in lower case
};
