#pragma once
#include <memory>
#include <string>
#include <string_view>

// A regular expression. Letters and classes such as \s and \w include all scripts.
class Pattern {
 public:
  // Throws if the expression is invalid.
  explicit Pattern(std::string_view expression);

  // Returns true if the expression matches anywhere in the text.
  bool In(std::string_view text) const;
  // Returns the text with all matches replaced. "$0" means the match, "$1" its first group, "$$" a "$". "\\L"
  // turns what follows into lower case.
  std::string Replace(std::string_view text, std::string_view replacement) const;

 private:
  struct Code;
  std::shared_ptr<const Code> code;
};

// Turns capital letters of all scripts into small ones. The number of letters doesn't change.
std::string FoldCapitals(std::string_view text);
