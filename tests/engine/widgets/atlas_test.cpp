/*
 * Builds atlases from XML text and checks the sprites found in them, whether drawn from a shape,
 * made from a glyph or cut from a picture. The second argument is the file's name: it begins the
 * complaints, and the picture is looked up beside it. Names may be listed, numbered as a family or
 * matched by a star. A faulty entry must cost one log line and leave the other sprites in place.
 */
#include "engine/widgets/atlas.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "kit/log_lines.h"

namespace {

using testing::ElementsAre;
using testing::StartsWith;

} // namespace

TEST(Atlas, DrawsWhatItListsAndNothingElse) {
  // Declared before the atlas, because that complains while it is being constructed.
  const LogLines log;
  const Atlas atlas(R"(<atlas>
    <sprite name="frame" size="560 300" shape="panel" color="2B3345"/>
    <sprite name="slot1..3" size="64 64"/>
  </atlas>)",
                    "test.xml");
  const auto frame = atlas.Find("frame");
  ASSERT_TRUE(frame);
  EXPECT_EQ(frame->size, Vec2(560, 300));
  EXPECT_TRUE(frame->part.texture);
  EXPECT_TRUE(atlas.Find("slot3"));
  EXPECT_FALSE(atlas.Find("slot4"));
  // Blank and empty names are simply not found; the check of the log shows that asking for them
  // isn't a fault.
  EXPECT_FALSE(atlas.Find(" "));
  EXPECT_FALSE(atlas.Find(""));
  EXPECT_THAT(log.lines, ElementsAre());
}

TEST(Atlas, OneEntryStandsForAFamilyWithAGlyphEach) {
  const Atlas atlas(R"(<atlas>
    <sprite name="*" size="10 10"/>
    <sprite name="Item_*" size="20 20" glyph="🟥 🟦" color="808080"/>
    <sprite name="Item_9, Gold" size="30 30" shape="sign" text="■" color="00FF00"/>
  </atlas>)",
                    "test.xml");
  // Item_1 matches two entries and Item_9 all three. The narrower one, which also comes later,
  // prevails.
  EXPECT_EQ(atlas.SizeOf("Other"), Vec2(10));
  EXPECT_EQ(atlas.SizeOf("Item_1"), Vec2(20));
  EXPECT_EQ(atlas.SizeOf("Item_9"), Vec2(30));
  // Even the entry with a bare star doesn't cover a blank name.
  EXPECT_FALSE(atlas.SizeOf(" "));
  // Takes the pixel in the middle of the sprite and names its strongest channel. Three bytes are
  // compared, so the alpha that follows them has no part in it.
  const auto strongestChannel = [&](std::string_view name) {
    const auto [texture, area] = atlas.Find(name)->part;
    const glm::ivec2 middle(area.Center() * static_cast<float>(texture->picture.width));
    const std::uint8_t* pixel = texture->picture.At(middle.x, middle.y);
    return "RGB"[std::max_element(pixel, pixel + 3) - pixel];
  };
  // Neighboring numbers take turns with the two glyphs. The gray of the entry dims them without
  // changing which channel is strongest.
  EXPECT_EQ(strongestChannel("Item_100"), 'R');
  EXPECT_EQ(strongestChannel("Item_101"), 'B');
  EXPECT_EQ(strongestChannel("Gold"), 'G');
}

TEST(Atlas, CutsSpritesFromItsPicture) {
  const std::filesystem::path folder = testing::TempDir();
  Bitmap picture(40, 20);
  picture.At(30, 10)[0] = 200;
  picture.At(30, 10)[3] = 255;
  ASSERT_TRUE(SaveBitmap(picture, folder / "atlas.png"));
  // The picture is given by name alone and found in the folder of atlas.xml, so it has to be saved
  // there first.
  const Atlas atlas(
      R"(<atlas picture="atlas.png"><sprite name="coin" area="30 10 10 5" border="1 2 3 4"/></atlas>)",
      folder / "atlas.xml");
  const auto coin = atlas.Find("coin");
  ASSERT_TRUE(coin);
  EXPECT_EQ(coin->size, Vec2(10, 5));
  // The area is in fractions of the 40 x 20 picture: 30/40, 10/20, 10/40 and 5/20.
  EXPECT_EQ(coin->part.area, (Rect{0.75f, 0.5f, 0.25f, 0.25f}));
  EXPECT_EQ(coin->border.top, 4);
  EXPECT_EQ(coin->part.texture->picture.pixels, picture.pixels);
}

TEST(Atlas, LoadsTheRestOfAFaultyFile) {
  struct Case {
    std::string_view text, complaint;
  };
  // The sprites a and b must be found in each case, even where b has the fault: a bad attribute
  // doesn't remove its sprite. 4294967296 is one more than 32 bits hold and would wrap to 0 if it
  // were cut off. The family with a bad color gives one line instead of nine.
  const Case cases[] = {
      {"<atlas>\n<sprite name='a'/>\n<spite name='x'/>\n<sprite name='b'/>\n</atlas>", "test.xml:3: "},
      {"<atlas>\n<sprite name='a' size='big'/>\n<sprite name='b'/>\n</atlas>", "test.xml:2: "},
      {"<atlas>\n<sprite name='a'/>\n<sprite name='b' size='4294967296 9'/>\n</atlas>", "test.xml:3: "},
      {"<atlas>\n<sprite name='a'/>\n<sprite name='b' color='red'/>\n</atlas>", "test.xml:3: "},
      {"<atlas>\n<sprite name='a'/>\n<sprite name='b' shape='blob'/>\n</atlas>", "test.xml:3: "},
      {"<atlas>\n<sprite name='a'/>\n<sprite name='b' glyph='\uE000'/>\n</atlas>", "test.xml:3: "},
      {"<atlas>\n<sprite name='a'/>\n<sprite name='b' sise='1 1'/>\n</atlas>", "test.xml:3: "},
      {"<atlas>\n<sprite name='a'/><sprite name='b'/>\n<sprite name='c1..9' color='red'/></atlas>",
       "test.xml:3: "},
      {"<atlas picture='gone.png'>\n<sprite name='a' area='0 0 1 1'/><sprite name='b'/></atlas>",
       "test.xml:1: "},
      {"<atlas>\n<sprite name='a'/>\n<sprite/>\n<sprite name='b'/>\n</atlas>", "test.xml:3: "},
  };
  for (const Case& each : cases) {
    // A new collector for each case keeps its complaints apart from those of the others.
    const LogLines log;
    const Atlas atlas(std::string(each.text), "test.xml");
    EXPECT_TRUE(atlas.Find("a") && atlas.Find("b")) << each.text;
    EXPECT_THAT(log.lines, ElementsAre(StartsWith(std::string(each.complaint)))) << each.text;
  }
}
