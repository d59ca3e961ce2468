/*
 * Builds a tree of objects from XML text, in steps that a caller can spread over time. Step
 * creates the objects and components of one top-level element and puts them in `waiting`. Finish
 * completes the reading, lets the components add their parts, and then goes through the queue to
 * bind fields and set values. This order lets a value refer to an object from elsewhere in the
 * file. What can't be read or set is reported with its node, and the rest still takes effect.
 */
#include "engine/template.h"

#include "engine/xml_file.h"

struct TemplateReader::Element {
  pugi::xml_node node;
  std::string_view Name() const { return node.name(); }
  std::string_view Attribute(const char* name) const { return node.attribute(name).value(); }
};

struct TemplateReader::Document {
  struct Waiting {
    pugi::xml_node node;
    Ref<SceneObject> object;
    Ref<Component> component;
  };

  XmlFile file;
  pugi::xml_node next;
  std::size_t elements = 0;
  std::size_t read = 0;
  std::vector<Waiting> waiting; // components whose fields are set when all is there
};

namespace {

// Attributes that belong to the object; a component's field of the same name comes first.
bool SetObjectValue(SceneObject& object, std::string_view name, const FieldText& text) {
  const auto number = [&](float& value) { return ReadField(text, value); };
  const auto vector = [&](auto set) {
    Vec3 value;
    // The setter runs only after a complete read, so a wrong text changes nothing.
    if (!ReadField(text, value)) return false;
    (object.*set)(value);
    return true;
  };
  if (name == "x" || name == "y" || name == "z") {
    Vec3 position = object.LocalPosition();
    if (!number(position[name[0] - 'x'])) return false;
    object.SetLocalPosition(position);
    return true;
  }
  if (name == "position") return vector(&SceneObject::SetLocalPosition);
  if (name == "rotation") return vector(&SceneObject::SetLocalEuler);
  if (name == "scale") {
    if (float all = 1; number(all)) {
      object.SetLocalScale(Vec3(all));
      return true;
    }
    return vector(&SceneObject::SetLocalScale);
  }
  if (name == "tag") return ReadField(text, object.tag);
  if (name == "layer") {
    object.SetLayerOfAll(LayerNamed(text.text));
    return true;
  }
  if (name == "active") {
    bool active = true;
    if (!ReadField(text, active)) return false;
    object.SetActive(active);
    return true;
  }
  return false;
}

Ref<Component> FindOfKind(SceneObject& object, const KindInfo& kind) {
  for (const Ref<Component>& component : object.Components()) {
    // Compares the address of the kind, so just this exact kind matches. If there are several, the
    // first one counts.
    if (&component->GetKind() == &kind) return component;
  }
  return {};
}

// What a component doesn't know may be meant for another one on its object: <button color="FF8080"/> colours
// the button's sprite.
bool SetOnOthers(SceneObject& object, const Component& component, std::string_view name,
                 const FieldText& text) {
  for (const Ref<Component>& other : object.Components()) {
    const Field* field = other.Get() == &component ? nullptr : other->GetKind().FindField(name);
    // The first other component with this field decides, even if it can't read the text.
    if (field) return field->Read(*other, text);
  }
  return false;
}

// Names that aren't reported when no field takes them. `at` and `template` are used while the tree
// is built; `enabled` gets this far only on an element without a component.
bool IsReserved(std::string_view attribute) {
  return attribute == "at" || attribute == "enabled" || attribute == "template";
}

} // namespace

TemplateReader::TemplateReader(std::string_view text, std::string file)
    : document(std::make_unique<Document>(XmlFile(std::string(text), std::move(file)))) {
  const pugi::xml_node top = document->file.Top();
  root = std::make_unique<SceneObject>(top.attribute("name").as_string("Template"));
  document->next = top.first_child();
  // The comparison adds 1 for an element and 0 for other nodes, so Progress counts only elements
  // of the top level.
  for (const auto& child : top.children()) document->elements += child.type() == pugi::node_element;
  const FieldText source{{}, *root, *root};
  for (const auto& attribute : top.attributes()) {
    if (std::string_view(attribute.name()) == "name") continue;
    if (!SetObjectValue(*root, attribute.name(), source.With(attribute.value()))) {
      document->file.Complain(top, fmt::format("no value for {}", attribute.name()));
    }
  }
}

TemplateReader::~TemplateReader() = default;

float TemplateReader::Progress() const {
  return document->elements == 0
             ? 1
             : static_cast<float>(document->read) / static_cast<float>(document->elements);
}

bool TemplateReader::Step() {
  const pugi::xml_node node = document->next;
  if (!node) return false;
  document->next = node.next_sibling();
  if (node.type() == pugi::node_element) {
    ++document->read;
    ReadElement({node}, *root, false);
  }
  return true;
}

void TemplateReader::ReadElement(const Element& element, SceneObject& above, bool changes) {
  const bool plain = element.Name() == "object" || element.Name() == "include";
  const KindInfo* kind = plain ? nullptr : KindInfo::Find(element.Name());
  if (!plain && (!kind || !kind->make)) {
    return document->file.Complain(element.node, fmt::format("there is no component {}", element.Name()));
  }
  for (const std::string& path : ExpandFamily(element.Attribute("at"))) {
    SceneObject* object = &above;
    for (std::string_view rest = path; !rest.empty();) {
      const auto slash = rest.find('/');
      const auto name = rest.substr(0, slash);
      // "A/B" gives the name "A" and the rest "B", then "B" and an empty rest, which ends the
      // loop. Without a slash, npos + 1 would wrap to 0 and leave `rest` unchanged for ever, hence
      // the separate case.
      rest = slash == std::string_view::npos ? std::string_view{} : rest.substr(slash + 1);
      const Ref<SceneObject> found = object->Find(name);
      object = found ? found.Get() : &NewObject(std::string(name), *object);
    }
    if (element.Name() == "include") Include(element, *object);
    Ref<Component> component;
    if (kind) {
      // Inside an include, an existing component of this kind is changed, and a new one is
      // attached only if there is none. Elsewhere a new one is attached even if the object has one
      // already.
      if (changes) component = FindOfKind(*object, *kind);
      if (!component) component = object->Attach(*kind);
    }
    document->waiting.push_back({element.node, *object, component});
  }
}

void TemplateReader::Include(const Element& element, SceneObject& object) {
  const Ref<SceneObject> included = LoadTemplate(element.Attribute("template"));
  if (!included) {
    return document->file.Complain(element.node,
                                   fmt::format("there is no template {}", element.Attribute("template")));
  }
  CopyMap copies;
  included->CloneInto(object, copies);
  copies.CopyFields();
  for (const auto& child : element.node.children()) {
    if (child.type() == pugi::node_element) ReadElement({child}, object, true);
  }
}

void TemplateReader::SetFields(const Element& element, SceneObject& object, Ref<Component> component) {
  const FieldText source{{}, *root, object};
  const KindInfo* kind = component ? &component->GetKind() : nullptr;
  for (const auto& attribute : element.node.attributes()) {
    const std::string_view name = attribute.name();
    const FieldText text = source.With(attribute.value());
    const Field* field = kind ? kind->FindField(name) : nullptr;
    // Comes before `field` is used, so `enabled` switches the component even if its kind has a
    // field of that name.
    if (name == "enabled" && component) {
      component->SetEnabled(attribute.as_bool());
      continue;
    }
    // The order decides who gets a name: the component's field, then the object, then its other
    // components. A field that fails to read the text isn't followed by a try elsewhere.
    const bool isSet = field ? field->Read(*component, text)
                             : IsReserved(name) || SetObjectValue(object, name, text) ||
                                   (component && SetOnOthers(object, *component, name, text));
    if (isSet) continue;
    document->file.Complain(element.node,
                            fmt::format("{} can't be {}=\"{}\"", element.Name(), name, text.text));
  }
  // Records belong to a component's fields. The elements inside an include aren't records, and
  // Include has already read them.
  if (!kind) return;
  for (const auto& child : element.node.children()) {
    if (child.type() != pugi::node_element) continue;
    Attributes attributes;
    for (const auto& attribute : child.attributes())
      attributes.emplace_back(attribute.name(), attribute.value());
    const Field* field = kind->FindField(child.name());
    // If the component has no field for this child, the child's own name is reported; otherwise
    // ReadRecord names what it couldn't set.
    const auto wrong = field ? field->ReadRecord(*component, attributes, source) : std::string(child.name());
    if (wrong) document->file.Complain(child, fmt::format("{} has no such {}", element.Name(), *wrong));
  }
}

std::unique_ptr<SceneObject> TemplateReader::Finish() {
  while (Step()) {
  }
  // A separate loop, because binding and values below may need parts of components that come later
  // in the queue.
  for (const auto& waiting : document->waiting) {
    if (waiting.component) waiting.component->AddParts();
  }
  for (const auto& waiting : document->waiting) {
    if (waiting.component) {
      for (const auto& field : waiting.component->GetKind().fields) {
        if (field->Bind(*waiting.component)) continue;
        document->file.Complain(waiting.node,
                                fmt::format("{} finds nothing at {}", waiting.node.name(), field->name));
      }
    }
    SetFields({waiting.node}, *waiting.object, waiting.component);
  }
  // Drops the references before the tree leaves the reader. `root` is null after the return, so
  // the tree can be fetched only once.
  document->waiting.clear();
  return std::move(root);
}
