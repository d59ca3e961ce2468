/*
 * Reads the sprites of an atlas file once, then looks them up by name. The constructor turns each
 * sprite element into an entry: either a part cut from the shared picture, or a shape that stays
 * undrawn until Find asks for it. Mistakes in the file are logged and replaced by defaults, so one
 * bad sprite doesn't spoil the others. Find and SizeOf both go through EntryFor, which tries the
 * exact names first and then the patterns. After construction the entries no longer change, so
 * pointers to them stay valid as long as the atlas.
 */
#include "engine/widgets/atlas.h"

#include <fnmatch.h>

#include <sstream>

#include "engine/base/xml_file.h"
#include "engine/scene/field.h"

namespace {

constexpr float largestSize = 4096; // greatest width and height of a sprite

template <std::size_t count>
using Numbers = std::array<float, count>;

// Reads an attribute with `count` numbers. Returns `otherwise` if it is missing or can't be read.
template <std::size_t count>
Numbers<count> ReadAttribute(const XmlFile& file, const pugi::xml_node& node, const char* name,
                             const Numbers<count>& otherwise) {
  const pugi::xml_attribute attribute = node.attribute(name);
  if (!attribute) return otherwise;
  Numbers<count> numbers{};
  if (ReadNumbers(attribute.value(), numbers)) return numbers;
  file.Complain(node, fmt::format("{} needs {} numbers", name, count));
  return otherwise;
}

// Returns the texture that contains the sprites, or null if the atlas has no picture. Atlases with the same
// picture share one texture.
std::shared_ptr<const Texture> ReadPicture(const XmlFile& file, const std::filesystem::path& folder) {
  const std::string_view name = file.Top().attribute("picture").value();
  if (name.empty()) return nullptr;
  if (std::error_code error; !std::filesystem::exists(folder / name, error)) {
    file.ComplainOfAttribute(file.Top(), "picture", "there is no such file");
    return nullptr;
  }
  // Weak pointers let a texture be freed when its last user is gone; the next atlas with that
  // picture then loads it again.
  static std::map<std::filesystem::path, std::weak_ptr<const Texture>> textures;
  // The canonical path makes different spellings of one path share an entry.
  std::weak_ptr<const Texture>& shared = textures[std::filesystem::weakly_canonical(folder / name)];
  if (auto texture = shared.lock()) return texture;
  auto picture = LoadBitmap(folder / name);
  auto texture = picture ? std::make_shared<const Texture>(*std::move(picture)) : nullptr;
  // If loading failed, this stores null, so the next atlas with the same picture tries again.
  shared = texture;
  return texture;
}

// Returns false and logs an error if there is an unknown attribute.
bool CheckAttributes(const XmlFile& file, const pugi::xml_node& node,
                     std::initializer_list<std::string_view> known) {
  for (const pugi::xml_attribute& attribute : node.attributes()) {
    if (std::find(known.begin(), known.end(), attribute.name()) != known.end()) continue;
    file.ComplainOfAttribute(node, attribute.name());
    return false;
  }
  return true;
}

// Converts the area from pixels to fractions of the whole picture. In a picture of 256 x 128, the
// area "0 64 32 32" gets the corner (0, 0.5) and the size (0.125, 0.25). The size is stored twice:
// the constructor may replace the natural size, but `border` still refers to the size in the
// picture.
AtlasSprite CutSprite(const TexturePtr& texture, const Numbers<4>& area, const Numbers<4>& border) {
  const Vec2 whole(texture->picture.width, texture->picture.height);
  const Vec2 corner = Vec2(area[0], area[1]) / whole, size(area[2], area[3]);
  const Vec2 part = size / whole;
  return {{texture, {corner.x, corner.y, part.x, part.y}},
          size,
          {border[0], border[1], border[2], border[3]},
          size,
          {}};
}

Shape ReadShape(const XmlFile& file, const pugi::xml_node& node, Vec2 size) {
  Shape shape = GuessShape(node.attribute("name").value(), size);
  shape.isSignText = !node.attribute("text").empty();
  // This is only the default for sprites with a sign; a valid `shape` attribute replaces it below.
  if (shape.isSignText || node.attribute("glyph")) shape.kind = "icon";
  const std::string_view kind = node.attribute("shape").value();
  if (IsShape(kind)) {
    shape.kind = kind;
  } else if (!kind.empty()) {
    file.Complain(node, fmt::format("there is no shape {}", kind));
  }
  const pugi::xml_attribute color = node.attribute("color");
  if (color && !ReadColor(color.value(), shape.color)) file.Complain(node, "color needs RRGGBB or RRGGBBAA");
  return shape;
}

// Splits the attribute at white space, so "A B C" gives three signs. `shape` is a copy, because
// the loop uses its `sign` to test each word with the settings of this sprite. A sign that no font
// has is reported but still kept, so the numbers of the signs after it don't shift. If `text`
// isn't empty, `glyph` is ignored.
std::vector<std::string> ReadSigns(const XmlFile& file, const pugi::xml_node& node, Shape shape) {
  std::vector<std::string> signs;
  std::istringstream words(node.attribute(shape.isSignText ? "text" : "glyph").value());
  while (words >> shape.sign) {
    if (!CanDrawSign(shape)) file.Complain(node, fmt::format("no font has {}", shape.sign));
    signs.push_back(shape.sign);
  }
  return signs;
}

// The constant exists for its initializer, which registers the reader during static
// initialization. If the text can't be read, the reader returns null.
const bool isRegistered = RegisterAssetReader(".atlas", [](const std::filesystem::path& file) {
  auto text = ReadTextFile(file);
  return text ? std::make_shared<Atlas>(*std::move(text), file) : nullptr;
});

} // namespace

Atlas::Atlas(std::string text, const std::filesystem::path& path) {
  const XmlFile file(std::move(text), path.string());
  CheckAttributes(file, file.Top(), {"picture"});
  const TexturePtr texture = ReadPicture(file, path.parent_path());
  // Also read deeper elements, because an element that was never closed contains those after it.
  for (const pugi::xpath_node& found : file.Top().select_nodes(".//*")) {
    const pugi::xml_node node = found.node();
    if (std::string_view(node.name()) != "sprite") {
      file.Complain(node, fmt::format("a sprite is expected, not {}", node.name()));
      continue;
    }
    const Numbers<4> area = ReadAttribute<4>(file, node, "area", {});
    const Numbers<4> border = ReadAttribute<4>(file, node, "border", {});
    // Without a `size`, the sprite is as large as its area, and 64 is used for a side that the
    // area doesn't give. The area "0 64 32 32" therefore means 32 x 32.
    Numbers<2> size =
        ReadAttribute<2>(file, node, "size", {area[2] > 0 ? area[2] : 64, area[3] > 0 ? area[3] : 64});
    if (!(size[0] <= largestSize && size[1] <= largestSize)) { // also if one isn't a number
      file.Complain(node, fmt::format("its size is above {}", largestSize));
      size = {64, 64};
    }
    const bool isSpelt =
        CheckAttributes(file, node, {"name", "size", "area", "border", "shape", "glyph", "text", "color"});
    // If an attribute is unknown, it may be a misspelt `name`, which has been reported already.
    if (isSpelt && !node.attribute("name")) file.Complain(node, "the sprite has no name");
    Entry entry;
    // Both are needed. If the picture couldn't be loaded, a sprite with an area becomes a shape,
    // so there is still something to see.
    if (texture && node.attribute("area")) {
      entry.sprite = CutSprite(texture, area, border);
    } else {
      entry.shape = ReadShape(file, node, {size[0], size[1]});
      entry.signs = ReadSigns(file, node, *entry.shape);
      entry.hasColor = !node.attribute("color").empty();
    }
    entry.sprite.size = {size[0], size[1]};
    for (const std::string& family : SplitList(node.attribute("name").value())) {
      // Each name gets its own copy of the entry. If a name occurs twice in the file, the later
      // sprite replaces the earlier one.
      for (const std::string& name : ExpandFamily(family)) entries[name] = entry;
    }
  }
  for (const auto& [name, entry] : entries) {
    if (name.find('*') != name.npos) patterns.push_back(name);
  }
  // EntryFor takes the first match, so "Icon_Weapon_*" with 13 characters must come before
  // "Icon_*" with 6. Patterns of equal length stay in the alphabetical order of the map.
  std::ranges::stable_sort(patterns, std::greater(), &std::string::size);
}

const Atlas::Entry* Atlas::EntryFor(std::string_view name) const {
  if (const auto entry = entries.find(name); entry != entries.end()) return &entry->second;
  if (name.empty() || name == " ") return nullptr; // the game uses these names for "no picture"
  // fnmatch needs a terminated string, which a string_view doesn't promise.
  const std::string text(name);
  const auto pattern = std::ranges::find_if(
      patterns, [&](const std::string& each) { return fnmatch(each.c_str(), text.c_str(), 0) == 0; });
  return pattern == patterns.end() ? nullptr : &entries.at(*pattern);
}

std::optional<Vec2> Atlas::SizeOf(std::string_view name) const {
  const Entry* entry = EntryFor(name);
  return entry ? std::optional(entry->sprite.size) : std::nullopt;
}

std::optional<AtlasSprite> Atlas::Find(std::string_view name) const {
  const Entry* entry = EntryFor(name);
  if (!entry) return std::nullopt;
  if (!entry->shape) return entry->sprite;
  Shape shape = *entry->shape;
  // Uses the requested name, not the listed one, so names that match the same pattern can differ
  // in colour.
  if (!entry->hasColor) shape.color = GuessShape(name, shape.size).color;
  // With three signs, a name that ends in 4 gets 4 % 3 = 1, which is the second sign. The check
  // above also prevents a division by zero.
  if (!entry->signs.empty()) shape.sign = entry->signs[NumberOfName(name) % entry->signs.size()];
  return DrawShape(shape);
}
