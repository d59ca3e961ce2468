#pragma once
#include <memory>
#include <string>
#include <string_view>

// A regular expression over texts. Letters and classes such as \s and \w are those of all scripts.
class Pattern {
 public:
  // Throws when the expression is faulty.
  explicit Pattern(std::string_view expression);

  // Whether it matches anywhere in the text.
  bool In(std::string_view text) const;
  // The text with every match replaced. "$0" stands for the match, "$1" for its first group, "$$" for "$",
  // and "\\L" makes small letters of what follows.
  std::string Replace(std::string_view text, std::string_view replacement) const;

 private:
  struct Code;
  std::shared_ptr<const Code> code;
};

// The capital letters of all scripts made small, one letter for one.
std::string FoldCapitals(std::string_view text);
