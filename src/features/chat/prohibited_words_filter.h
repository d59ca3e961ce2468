#pragma once
#include <cstddef>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>

// A node in the tree of words: a beginning that some words share, and the letters that can follow it.
class ProhibitedWordsNode {
 public:
  ProhibitedWordsNode& AddChild(char16_t letter);
  const ProhibitedWordsNode* FindChild(char16_t letter) const; // null if no word goes on like this

  bool isNode = false; // true if a prohibited word ends with this letter

 private:
  std::unordered_map<char16_t, std::unique_ptr<ProhibitedWordsNode>> hashTable;
};

// Finds prohibited words anywhere in a text, in capitals or not. If several words begin at the same place,
// the longest one counts.
class ProhibitedWordsFilter {
 public:
  void AddProhibitedWords(std::string_view word);
  // Returns the text with a star for each letter of a prohibited word.
  std::string Filter(std::string_view text) const;
  bool CheckWord(std::string_view text) const;

 private:
  // Returns the length of the prohibited word with which the text begins, or 0 if there is none.
  std::size_t Match(std::u16string_view text) const;

  ProhibitedWordsNode root;
};
