/*
 * Compiles an expression once with PCRE2 and uses it to test or rewrite texts. Copies of a Pattern
 * share the compiled code, and the last one frees it. An invalid expression throws in the
 * constructor, while an error during a search counts as no match.
 */
#include "engine/base/pattern.h"

#define PCRE2_CODE_UNIT_WIDTH 8
#include <pcre2.h>

#include <array>
#include <stdexcept>

#include "engine/base/log.h"

namespace {

struct FreePcre {
  void operator()(pcre2_code* code) const { pcre2_code_free(code); }
  void operator()(pcre2_match_data* match) const { pcre2_match_data_free(match); }
};

PCRE2_SPTR Letters(std::string_view text) {
  return reinterpret_cast<PCRE2_SPTR>(text.data());
}

std::string Message(int error) {
  std::array<PCRE2_UCHAR, 256> text{};
  pcre2_get_error_message(error, text.data(), text.size());
  return reinterpret_cast<const char*>(text.data());
}

} // namespace

struct Pattern::Code {
  std::unique_ptr<pcre2_code, FreePcre> compiled;
};

Pattern::Pattern(std::string_view expression) {
  int error = 0;
  std::size_t position = 0;
  // Bytes that aren't valid UTF-8 can't match, instead of making the whole call fail.
  const std::uint32_t options = PCRE2_UTF | PCRE2_UCP | PCRE2_MATCH_INVALID_UTF;
  code = std::make_shared<Code>(std::unique_ptr<pcre2_code, FreePcre>(
      pcre2_compile(Letters(expression), expression.size(), options, &error, &position, nullptr)));
  if (!code->compiled)
    throw std::invalid_argument(
        fmt::format("{} at {} in the pattern {}", Message(error), position, expression));
}

bool Pattern::In(std::string_view text) const {
  const std::unique_ptr<pcre2_match_data, FreePcre> match(
      pcre2_match_data_create_from_pattern(code->compiled.get(), nullptr));
  // Errors are negative, and the match data has room for all groups of this pattern, so a match
  // never returns 0.
  return pcre2_match(code->compiled.get(), Letters(text), text.size(), 0, 0, match.get(), nullptr) > 0;
}

std::string Pattern::Replace(std::string_view text, std::string_view replacement) const {
  constexpr std::uint32_t options =
      PCRE2_SUBSTITUTE_GLOBAL | PCRE2_SUBSTITUTE_EXTENDED | PCRE2_SUBSTITUTE_OVERFLOW_LENGTH;
  std::string result(text.size() + 64, '\0');
  int error = PCRE2_ERROR_NOMEMORY;
  // If the result doesn't fit, the first try returns the necessary size for the second one.
  for (int round = 0; round < 2 && error == PCRE2_ERROR_NOMEMORY; ++round) {
    // Goes in as the room, and comes out as the length or the necessary size with a final zero. If
    // 10 bytes grow to 100, the first round has room for 74 and returns 101; the second succeeds
    // and returns 100.
    std::size_t size = result.size();
    error = pcre2_substitute(code->compiled.get(), Letters(text), text.size(), 0, options, nullptr, nullptr,
                             Letters(replacement), replacement.size(),
                             reinterpret_cast<PCRE2_UCHAR*>(result.data()), &size);
    result.resize(size);
  }
  // Here it's the number of replacements; 0 means that the result equals the text.
  if (error >= 0) return result;
  LogError("Can't replace a pattern, so the text stays unchanged: {}", Message(error));
  return std::string(text);
}

std::string FoldCapitals(std::string_view text) {
  static const Pattern capitals("\\p{Lu}+");
  return capitals.Replace(text, "\\L$0");
}
