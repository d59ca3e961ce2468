/*
 * Turns the XML text of the layer table into names and pairs of layers that meet. Each pair is set
 * once, including a layer with itself.
 */
#include "engine/physics/layer_table.h"

#include "engine/base/log.h"
#include "engine/base/xml_file.h"
#include "engine/physics/physics.h"

void ReadLayerTable(std::string text, std::string fileName) {
  const XmlFile file(std::move(text), std::move(fileName));
  std::vector<std::string> names;
  for (const pugi::xml_node& node : file.Top().children("layer"))
    names.emplace_back(node.attribute("name").value());
  // The names must be listed before the next loop looks them up, since `meets` can name a layer
  // further down.
  ListLayers(names);

  constexpr int mostLayers = 64;
  std::vector allowed(mostLayers, LayerMask::All());
  for (const pugi::xml_node& node : file.Top().children("layer")) {
    allowed.at(LayerNamed(node.attribute("name").value())) =
        LayerMask::Of(node.attribute("meets").as_string("all"));
  }
  for (int layer = 0; layer < mostLayers; ++layer) {
    for (int other = 0; other <= layer; ++other) {
      // In the header's example, Sight doesn't list itself, so two Sight objects don't meet.
      SetLayersMeet(layer, other, allowed[layer].Has(other) && allowed[other].Has(layer));
    }
  }
}

void LoadLayerTable() {
  const auto file = FindAssetFile("Layers", ".xml");
  auto text = file ? ReadTextFile(*file) : std::nullopt;
  if (!text) return LogError("Layers.xml can't be read");
  ReadLayerTable(*std::move(text), file->string());
}
