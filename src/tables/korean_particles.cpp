/*
 * Replaces double forms of Korean particles, such as "을(를)", by the form that fits the word before
 * them. WithParticles finds each double form and asks LastSound how the text before it ends.
 */
#include "tables/korean_particles.h"

#include <algorithm>
#include <optional>

#include "engine/base/unicode.h"

namespace {

enum class Sound { Vowel, L, OtherConsonant };

std::optional<Sound> LastSound(std::u32string_view word) {
  constexpr std::u32string_view silent = U"]\"')>",
                                digits = U"영일이삼사오육칠팔구"; // Korean names of the digits
  while (!word.empty() && silent.find(word.back()) != word.npos) {
    const std::size_t mark = word.back() == U']' ? word.rfind(U'[') : word.npos; // start of a colour mark
    // Removes a colour mark as a whole: "칼[-]" becomes "칼". For other marks, or a bracket that was
    // never opened, rfind's npos makes min choose the last character alone.
    word = word.substr(0, std::min(mark, word.size() - 1));
  }
  if (word.empty()) return std::nullopt;
  char32_t last = word.back();
  // A digit counts as it is read: 1 becomes "일", which ends in L, so "1(으)로" becomes "1로".
  if (last >= U'0' && last <= U'9') last = digits[last - U'0'];
  if (last < U'가' || last > U'힣') return std::nullopt;
  constexpr char32_t endings = 28, endingL = 8; // a syllable's possible final sounds, with 0 for none
  // Unicode orders the syllables in runs of 28 that differ only in the final sound. "칼" is 8828
  // after "가", and 8828 % 28 is 8, the L.
  const char32_t ending = (last - U'가') % endings;
  return ending == 0 ? Sound::Vowel : ending == endingL ? Sound::L : Sound::OtherConsonant;
}

} // namespace

std::string WithParticles(std::string text) {
  struct Choice {
    std::string_view both, afterVowel, afterL, afterOthers;
  };
  // L has a form of its own because "로" follows it as it follows a vowel: "칼로", but "검으로".
  constexpr Choice choices[] = {
      {"을(를)", "를", "을", "을"}, {"이(가)", "가", "이", "이"}, {"(으)로", "로", "로", "으로"}};
  for (const Choice& choice : choices) {
    for (auto at = text.find(choice.both); at != std::string::npos; at = text.find(choice.both, at + 1)) {
      const auto sound = LastSound(ToUtf32(std::string_view(text).substr(0, at)));
      // After a Latin letter, or at the start of the text, the double form stays and the search
      // goes on behind it.
      if (!sound) continue;
      text.replace(at, choice.both.size(),
                   *sound == Sound::Vowel ? choice.afterVowel
                   : *sound == Sound::L   ? choice.afterL
                                          : choice.afterOthers);
    }
  }
  return text;
}
