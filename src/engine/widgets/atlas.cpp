#include "engine/widgets/atlas.h"

#include "engine/base/xml_file.h"
#include "engine/scene/field.h"

namespace {

template <std::size_t count>
using Numbers = std::array<float, count>;

// An attribute with so many numbers; the numbers given when it is missing or unreadable.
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

// The texture that a sprite is cut from; none when the atlas has no picture.
std::shared_ptr<const Texture> ReadPicture(const XmlFile& file, const std::filesystem::path& folder) {
  const std::string_view name = file.Top().attribute("picture").value();
  if (name.empty()) return nullptr;
  if (std::error_code error; !std::filesystem::exists(folder / name, error)) {
    file.ComplainOfAttribute(file.Top(), "picture", "there is no such file");
    return nullptr;
  }
  auto picture = LoadBitmap(folder / name);
  return picture ? std::make_shared<Texture>(*std::move(picture)) : nullptr;
}

// False when there is an attribute that means nothing.
bool CheckAttributes(const XmlFile& file, const pugi::xml_node& node,
                     std::initializer_list<std::string_view> known) {
  for (const pugi::xml_attribute& attribute : node.attributes()) {
    if (std::find(known.begin(), known.end(), attribute.name()) != known.end()) continue;
    file.ComplainOfAttribute(node, attribute.name());
    return false;
  }
  return true;
}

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

Shape ReadShape(const XmlFile& file, const pugi::xml_node& node, std::string_view name, Vec2 size) {
  Shape shape = GuessShape(name, size);
  const std::string_view kind = node.attribute("shape").value(), symbol = node.attribute("symbol").value();
  if (IsShape(kind)) {
    shape.kind = kind;
  } else if (!kind.empty()) {
    file.Complain(node, fmt::format("there is no shape {}", kind));
  }
  if (IsSymbol(symbol)) {
    shape.symbol = symbol;
  } else if (!symbol.empty()) {
    file.Complain(node, fmt::format("there is no symbol {}", symbol));
  }
  const pugi::xml_attribute color = node.attribute("color");
  if (color && !ReadColor(color.value(), shape.color)) file.Complain(node, "color needs RRGGBB or RRGGBBAA");
  return shape;
}

const bool isRegistered = RegisterAssetReader(".atlas", [](const std::filesystem::path& file) {
  auto text = ReadTextFile(file);
  return text ? std::make_shared<Atlas>(*std::move(text), file) : nullptr;
});

} // namespace

Atlas::Atlas(std::string text, const std::filesystem::path& path) {
  const XmlFile file(std::move(text), path.string());
  CheckAttributes(file, file.Top(), {"picture"});
  const TexturePtr texture = ReadPicture(file, path.parent_path());
  // Deeper elements too: an element that was never closed holds those behind it.
  for (const pugi::xpath_node& found : file.Top().select_nodes(".//*")) {
    const pugi::xml_node node = found.node();
    if (std::string_view(node.name()) != "sprite") {
      file.Complain(node, fmt::format("a sprite is expected, not {}", node.name()));
      continue;
    }
    const Numbers<4> area = ReadAttribute<4>(file, node, "area", {});
    const Numbers<4> border = ReadAttribute<4>(file, node, "border", {});
    const Numbers<2> size =
        ReadAttribute<2>(file, node, "size", {area[2] > 0 ? area[2] : 64, area[3] > 0 ? area[3] : 64});
    const bool isSpelt =
        CheckAttributes(file, node, {"name", "size", "area", "border", "shape", "symbol", "color"});
    if (isSpelt && !node.attribute("name")) file.Complain(node, "the sprite has no name");
    for (const std::string& name : ExpandFamily(node.attribute("name").value())) {
      Entry& entry = entries[name];
      if (texture && node.attribute("area")) {
        entry.sprite = CutSprite(texture, area, border);
        entry.sprite.size = {size[0], size[1]};
      } else {
        entry.shape = ReadShape(file, node, name, {size[0], size[1]});
      }
    }
  }
}

std::optional<AtlasSprite> Atlas::Find(std::string_view name) const {
  const auto entry = entries.find(name);
  if (entry == entries.end()) return std::nullopt;
  return entry->second.shape ? DrawShape(*entry->second.shape) : entry->second.sprite;
}
