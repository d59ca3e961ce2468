#pragma once
#include <cstddef>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>

// A beginning that words share, with the letters that follow it.
class ProhibitedWordsNode {
 public:
  ProhibitedWordsNode& AddChild(char16_t letter);
  const ProhibitedWordsNode* FindChild(char16_t letter) const; // null for none

  bool isNode = false; // a whole word

 private:
  std::unordered_map<char16_t, std::unique_ptr<ProhibitedWordsNode>> hash_table;
};

// Finds words anywhere in a text, whatever their capitals. At each place the longest one counts.
class ProhibitedWordsFilter {
 public:
  void AddProhibitedWords(std::string_view word);
  // The text with a star for each letter of such words.
  std::string Filter(std::string_view text) const;
  bool CheckWord(std::string_view text) const;

 private:
  // How long the word is that the text begins with; 0 for none.
  std::size_t Match(std::u16string_view text) const;

  ProhibitedWordsNode root;
};
