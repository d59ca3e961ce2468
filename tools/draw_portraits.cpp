// Draws the portraits of icon.atlas from the figures that they show, in the order of the list below. Run it
// from the root of the work tree whenever a figure's look has changed.
#include "app/showrooms/figure_showroom.h"
#include "engine/animation/animator.h"
#include "engine/scene/frame.h"
#include "tools/studio.h"

namespace {

// The window has this size too, so one drawn picture fills one cell of the sheet without scaling.
constexpr int side = 128, perRow = 8;

// This is also plain black, so no portrait can have an opaque black background. The black is
// needed: Place works out transparency from a drawing on black and one on white.
constexpr std::uint32_t clear = 0; // for a sign without a background

struct Portrait {
  std::string_view figure;
  std::uint32_t background; // RRGGBB
  float middle; // metres above the ground
  float reach; // metres shown above and below the middle
  // Degrees around the vertical axis, for the rows that give no angle of their own.
  float yaw = 160;
};

constexpr std::uint32_t earth = 0x5A4A48, boss = 0x6A2A2E, lit = 0xA4772D, dark = 0x232736;

// A row's position decides its cell, so a row inserted in the middle moves all later portraits.
// The same figure may appear more than once, as Helmet does on three backgrounds.
constexpr Portrait portraits[]{
    {"Heroes/Warrior", 0xC0503C, 1.6f, 0.55f},
    {"Heroes/Macho", 0xB08030, 1.75f, 0.65f},
    {"Heroes/Archer", 0x4C9A50, 1.6f, 0.55f},
    {"Heroes/Sorcerer", 0x6A5ACD, 1.65f, 0.65f},
    {"Heroes/Shinmu", 0x3A9AA8, 1.95f, 0.75f},
    {"Monsters/SealStone", earth, 1.1f, 1.2f},
    {"Monsters/Slime", earth, 0.45f, 0.6f},
    {"Monsters/Boar", earth, 0.7f, 0.7f, 150},
    {"Monsters/Wolf", earth, 0.8f, 0.7f, 150},
    {"Monsters/Bandit", earth, 1.6f, 0.55f},
    {"Monsters/BanditArcher", earth, 1.6f, 0.55f},
    {"Monsters/ReedViper", earth, 0.6f, 0.7f, 150},
    {"Monsters/MarshToad", earth, 0.6f, 0.7f},
    {"Monsters/LizardGuard", earth, 1.6f, 0.6f},
    {"Monsters/StoneGolem", earth, 1.7f, 0.9f},
    {"Monsters/CaveBat", earth, 1.1f, 0.7f},
    {"Monsters/EmberDrake", earth, 1.6f, 1.4f, 150},
    {"Monsters/SealedKing", earth, 2.6f, 1.1f},
    {"Monsters/Skeleton", earth, 1.6f, 0.55f},
    {"Monsters/General", earth, 2.05f, 0.8f},
    {"Monsters/Spearman", earth, 1.6f, 0.55f},
    {"Monsters/Crossbowman", 0x3F5A48, 1.6f, 0.55f},
    {"Monsters/Tower", earth, 2.3f, 2.5f},
    {"Mounts/BrownHorse", earth, 1.7f, 0.9f, 155},
    {"Mounts/GreyWolf", earth, 1.2f, 0.8f, 150},
    {"Mounts/WarHorse", earth, 1.7f, 0.9f, 155},
    {"People/Smith", 0x6A4A32, 1.6f, 0.55f},
    {"People/Merchant", 0x3F5A7A, 1.6f, 0.55f},
    {"People/Guard", 0x553F7A, 1.6f, 0.55f},
    {"Things/Helmet", clear, 1.55f, 0.36f},
    {"Things/Armour", clear, 1.09f, 0.44f},
    {"Things/Cloak", clear, 0.68f, 0.84f, 180},
    {"Things/WitchHat", clear, 1.88f, 0.46f},
    {"Monsters/OldTusk", boss, 0.7f, 0.7f, 150},
    {"Monsters/Greymane", boss, 0.8f, 0.7f, 150},
    {"Monsters/BanditChief", boss, 1.6f, 0.55f},
    {"Monsters/ReedQueen", boss, 0.6f, 0.7f, 150},
    {"Monsters/BogKing", boss, 0.6f, 0.7f},
    {"Monsters/LizardWarlord", boss, 1.6f, 0.6f},
    {"Monsters/Ashwing", boss, 1.1f, 0.7f},
    {"Monsters/QuarryColossus", boss, 1.7f, 0.9f},
    {"Monsters/BoneCaptain", boss, 1.6f, 0.55f},
    {"Monsters/FirstWarden", boss, 1.7f, 0.9f},
    {"Monsters/GeneralVale", earth, 2.05f, 0.8f},
    {"Monsters/FlameTower", 0x7A3A20, 2.3f, 2.5f},
    {"Things/PracticeArmour", clear, 1.09f, 0.44f},
    {"Monsters/SunKnight", earth, 2.05f, 0.8f},
    {"Monsters/AncientDrake", earth, 1.6f, 1.4f, 150},
    {"Things/Helmet", lit, 1.55f, 0.36f},
    {"Things/Helmet", dark, 1.55f, 0.36f},
    {"Things/Armour", lit, 1.09f, 0.44f},
    {"Things/Armour", dark, 1.09f, 0.44f},
    {"Things/Cloak", lit, 0.68f, 0.84f, 180},
    {"Things/Cloak", dark, 0.68f, 0.84f, 180},
    {"Things/Leather", clear, 0.48f, 0.6f},
};

// Builds a whole scene for one picture and ends it again, so nothing is left over for the next
// one. The background is a parameter of its own because a clear portrait is drawn a second time on
// white.
Bitmap Draw(FrameDrawer& drawer, const Portrait& portrait, std::uint32_t background) {
  SceneObject& sun = NewObject("Sun");
  sun.SetEuler({40, 25, 0});
  sun.Add<Daylight>();
  const auto figure = LoadTemplate(fmt::format("Figures/{}", portrait.figure))->Copy();
  figure->SetEuler({0, portrait.yaw, 0});
  if (figure->Get<Animator>()) figure->Add<Exhibit>();

  SceneObject& eye = NewObject("Eye");
  eye.SetPosition({0, portrait.middle, -8});
  Camera& camera = eye.Add<Camera>();
  camera.halfHeight = SquareView(portrait.reach);
  // Picks one colour byte and scales it to the range from 0 to 1: for 0xC0503C, a shift of 16
  // gives 0xC0, which is 192 / 255 or about 0.75.
  const auto byte = [&](int shift) { return static_cast<float>(background >> shift & 0xFF) / 255; };
  camera.background = {byte(16), byte(8), byte(0), 1};
  // Both drawings of a clear portrait run these same frames, since Place compares them pixel by
  // pixel and a different pose would show up as false transparency.
  for (int frame = 0; frame < 3; ++frame) RunFrame(0.05);
  Bitmap picture = drawer.Look();
  Lifecycle::EndAll();
  return picture;
}

// How much of a pixel lies inside the round corners, from 0 to 1.
float Coverage(int x, int y) {
  constexpr float middle = side / 2.0f, radius = 18;
  // Measures from the pixel's centre to the square that remains when the radius is taken off each
  // side. Only in the corners are both parts positive.
  const Vec2 offset = glm::abs(Vec2(x, y) + 0.5f - middle) - (middle - radius);
  // Pixel (0, 0) is about 24.7 from that square, beyond the radius of 18, and gets 0; pixel (64,
  // 0) is 17.5 away and gets 1. The added half pixel softens the edge.
  return std::clamp(radius - glm::length(glm::max(offset, Vec2(0))) + 0.5f, 0.0f, 1.0f);
}

// Copies one portrait into its cell, with transparency and round corners. If both pictures are the
// same, the difference is 0 and the colours stay as drawn.
void Place(const Bitmap& portrait, const Bitmap& onWhite, int index, Bitmap& sheet) {
  for (int y = 0; y < side; ++y) {
    for (int x = 0; x < side; ++x) {
      // The division must come before the multiplication: index 9 gives column 1 and row 1, so its
      // cell starts at (128, 128).
      std::uint8_t* to = sheet.At(index % perRow * side + x, index / perRow * side + y);
      // The figure was drawn on two backgrounds: where the white one shows through, the portrait is
      // transparent.
      const int opaque = 255 - std::max(onWhite.At(x, y)[1] - portrait.At(x, y)[1], 0);
      // On black a colour is darkened by its transparency, and this division restores it. Green
      // 100 on black and 227 on white make opaque 128, and 100 * 255 / 128 gives 199. The lower
      // limit of 1 avoids dividing by zero where nothing was drawn.
      for (int channel = 0; channel < 3; ++channel)
        to[channel] =
            static_cast<std::uint8_t>(std::min(portrait.At(x, y)[channel] * 255 / std::max(opaque, 1), 255));
      to[3] = static_cast<std::uint8_t>(static_cast<float>(opaque) * Coverage(x, y));
    }
  }
}

void DrawPortraits(FrameDrawer& drawer) {
  constexpr int count = std::size(portraits);
  // Rounds up to whole rows: 55 portraits need 7 rows, so the sheet is 1024 by 896 pixels.
  Bitmap sheet(perRow * side, (count + perRow - 1) / perRow * side);
  for (int index = 0; index < count; ++index) {
    const Portrait& portrait = portraits[index];
    const Bitmap picture = Draw(drawer, portrait, portrait.background);
    // Only a clear portrait needs the second drawing; the others pass their own picture twice,
    // which makes them opaque.
    Place(picture, portrait.background == clear ? Draw(drawer, portrait, 0xFFFFFF) : picture, index, sheet);
  }
  SaveBitmap(sheet, "assets/icon.png");
}

} // namespace

int main() {
  // Place reads pixels up to side - 1 both ways, so the window must not be smaller than a cell.
  return DrawOffScreen(side, DrawPortraits);
}
