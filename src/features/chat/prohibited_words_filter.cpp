/*
 * Finds and masks prohibited words with a tree that has one UTF-16 unit per step.
 * `AddProhibitedWords` grows the tree from folded words, so `Filter` and `CheckWord` fold their
 * text in the same way before `Match` walks down from the root.
 */
#include "features/chat/prohibited_words_filter.h"

#include "engine/base/pattern.h"
#include "engine/base/unicode.h"

ProhibitedWordsNode& ProhibitedWordsNode::AddChild(char16_t letter) {
  // Creates an empty slot for a new letter, which the next line fills. Words with the same
  // beginning share nodes.
  auto& child = hashTable[letter];
  if (!child) child = std::make_unique<ProhibitedWordsNode>();
  return *child;
}

const ProhibitedWordsNode* ProhibitedWordsNode::FindChild(char16_t letter) const {
  const auto found = hashTable.find(letter);
  return found == hashTable.end() ? nullptr : found->second.get();
}

void ProhibitedWordsFilter::AddProhibitedWords(std::string_view word) {
  if (word.empty()) return;
  ProhibitedWordsNode* node = &root;
  for (const char16_t letter : ToUtf16(FoldCapitals(word))) node = &node->AddChild(letter);
  node->isNode = true;
}

std::size_t ProhibitedWordsFilter::Match(std::u16string_view text) const {
  std::size_t longest = 0;
  const ProhibitedWordsNode* node = &root;
  // Goes on after a complete word, in case a longer one follows. With "ab" and "abcd", the text
  // "abcx" gives 2 and "abcd" gives 4.
  for (std::size_t i = 0; i < text.size() && (node = node->FindChild(text[i])); ++i) {
    if (node->isNode) longest = i + 1;
  }
  return longest;
}

std::string ProhibitedWordsFilter::Filter(std::string_view text) const {
  const std::u16string folded = ToUtf16(FoldCapitals(text));
  // `at` indexes both strings, so folding must not change the number of UTF-16 units.
  std::u16string masked = ToUtf16(text);
  bool found = false;
  for (std::size_t at = 0; at < folded.size();) {
    const std::size_t length = Match(std::u16string_view(folded).substr(at));
    std::fill_n(masked.begin() + static_cast<std::ptrdiff_t>(at), length, u'*');
    found |= length > 0;
    // Skips a masked word as a whole, or moves on by one unit so that the loop ends.
    at += std::max<std::size_t>(length, 1);
  }
  return found ? ToUtf8(masked) : std::string(text);
}

bool ProhibitedWordsFilter::CheckWord(std::string_view text) const {
  const std::u16string folded = ToUtf16(FoldCapitals(text));
  for (std::u16string_view rest = folded; !rest.empty(); rest.remove_prefix(1)) {
    if (Match(rest) > 0) return true;
  }
  return false;
}
