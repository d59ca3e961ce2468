#pragma once
#include <string>
#include <vector>

// Makes up nicknames of up to three words from the table.
class RandomNicknameBuilder {
 public:
  // Reads the words from the table again.
  static void Build();
  static bool IsValid() { return !fstNames.empty() || !sndNames.empty() || !trdNames.empty(); }
  static std::string GetRandomNickname();

 private:
  static inline std::vector<std::string> fstNames, sndNames, trdNames;
};
