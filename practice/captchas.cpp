/*
 * Makes riddles of five digits and checks the answers. Ask stores a solution under a random key,
 * Picture draws it for whoever names that key, and CheckAnswer compares and then forgets it. The
 * client's Trial carries the key and the count of wrong answers from one call to the next.
 */
#include "practice/captchas.h"

#include "engine/drawing/font.h"
#include "practice/realm.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

namespace {

// Five digits fit: they start at 24, 64, 104, 144 and 184, and the last one's step ends at 224 of
// 240.
constexpr int width = 240, height = 80, margin = 24, step = 40;
constexpr float letterSize = 52;

// Draws the letter dark on light, bent by a wave.
void Stamp(const GlyphImage& letter, int left, Bitmap& picture) {
  const Bitmap& page = letter.part.texture->picture;
  const glm::ivec2 size(letter.size);
  // The glyph's area is given in fractions of its page, so it is multiplied by the page's size and
  // rounded to whole pixels.
  const glm::ivec2 corner(
      glm::round(Vec2(letter.part.area.x * page.width, letter.part.area.y * page.height)));
  for (int x = 0; x < size.x; ++x) {
    // Moves each column up or down by at most 9 pixels. As `left` is part of the angle, the wave
    // runs on from one digit to the next.
    const int top = (height - size.y) / 2 + static_cast<int>(9 * std::sin((left + x) / 17.0));
    for (int y = 0; y < size.y; ++y) {
      const std::uint8_t ink = page.At(corner.x + x, corner.y + y)[3];
      // Sets the three colours and leaves the fourth value, opacity, alone. Full ink of 255 gives
      // black.
      std::fill_n(picture.At(left + x, top + y), 3, 255 - ink);
    }
  }
}

} // namespace

Receive_Captcha_Key Captchas::Ask(Trial& trial) {
  // Drops the solution of the previous riddle, so a client that keeps asking doesn't fill the map.
  solutions.erase(trial.key);
  Receive_Captcha_Key riddle(WorldMap_SM_Protocol::SM_CAPTCHA_KEY);
  riddle.captchaKey = trial.key = fmt::format("{:016x}", NewToken());
  // Padded with zeros, so 42 becomes "00042" and has five digits like the others.
  solutions[trial.key] = fmt::format("{:05}", NewToken() % 100'000);
  return riddle;
}

Receive_Captcha_UserInput Captchas::CheckAnswer(Trial& trial, const std::string& answer) {
  Receive_Captcha_UserInput verdict(WorldMap_SM_Protocol::SM_CAPTCHA_USERINPUT);
  // A right answer resets the count to 0. A key that isn't open has no solution, which equals no
  // answer, not even an empty one, so it counts as wrong.
  verdict.result = trial.wrongAnswers = Solution(trial.key) == answer ? 0 : trial.wrongAnswers + 1;
  solutions.erase(trial.key);
  return verdict;
}

std::optional<std::string> Captchas::Solution(const std::string& key) const {
  const auto found = solutions.find(key);
  return found == solutions.end() ? std::nullopt : std::optional(found->second);
}

std::optional<Bitmap> Captchas::Picture(const std::string& key) const {
  const auto solution = Solution(key);
  if (!solution) return std::nullopt;
  Bitmap picture(width, height);
  std::ranges::fill(picture.pixels, 255);
  int left = margin;
  for (const char digit : *solution) {
    const GlyphImage& letter = InterfaceFont(true).Image(digit, letterSize);
    // A digit without a texture is left out but keeps its place.
    if (letter.part.texture) Stamp(letter, left, picture);
    left += step;
  }
  return picture;
}

} // namespace practice
