/*
 * Turns an XML document into a tree of scene objects in two stages. Step takes one child of the
 * top element at a time, creates its objects and components and queues them in `waiting`. Finish
 * reads what is left, then adds parts, binds widgets and sets values in the order of that queue.
 * Values are set late because they can refer to objects that stand further down in the file.
 * Problems are reported on the file, and reading goes on. Finish hands the tree over, so it has to
 * be the last call.
 */
#include "engine/scene/template.h"

#include <set>

#include "engine/base/xml_file.h"
#include "engine/scene/asset_faults.h"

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
  std::vector<Waiting> waiting; // components whose fields are set when all objects exist
  std::set<const Component*> named; // components that have an element of their own
};

namespace {

// Sets a value of the object itself. Only called if the component has no field with that name.
bool SetObjectValue(SceneObject& object, std::string_view name, const FieldText& text) {
  const auto number = [&](float& value) { return ReadField(text, value); };
  const auto vector = [&](auto set) {
    Vec3 value;
    if (!ReadField(text, value)) return false;
    (object.*set)(value);
    return true;
  };
  if (name == "x" || name == "y" || name == "z") {
    Vec3 position = object.LocalPosition();
    // The letter gives the index: 'y' - 'x' is 1. The other two coordinates keep their current
    // values, so x="5" on an object at (1, 2, 3) gives (5, 2, 3).
    if (!number(position[name[0] - 'x'])) return false;
    object.SetLocalPosition(position);
    return true;
  }
  if (name == "position") return vector(&SceneObject::SetLocalPosition);
  if (name == "rotation") return vector(&SceneObject::SetLocalEuler);
  if (name == "scale") {
    // One number scales all three axes: 2 gives (2, 2, 2). A text that isn't read as one number is
    // tried as a vector.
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

// Applies the attributes of the top element to the root. Returns the names of those that can't be set.
std::vector<const char*> SetOwnValues(const pugi::xml_node& top, SceneObject& root) {
  std::vector<const char*> wrong;
  const FieldText source{{}, root, root};
  for (const auto& attribute : top.attributes()) {
    const std::string_view name = attribute.name();
    if (name != "name" && !SetObjectValue(root, name, source.With(attribute.value())))
      wrong.push_back(attribute.name());
  }
  return wrong;
}

Ref<Component> FindOfKind(SceneObject& object, const KindInfo& kind) {
  for (const Ref<Component>& component : object.Components()) {
    if (&component->GetKind() == &kind) return component;
  }
  return {};
}

// Tries the object's components without an element of their own, because an attribute may be meant for one of
// them: <button color="FF8080"/> colours the button's sprite.
bool SetOnParts(SceneObject& object, const std::set<const Component*>& named, std::string_view name,
                const FieldText& text) {
  for (const Ref<Component>& part : object.Components()) {
    const Field* field = named.contains(part.Get()) ? nullptr : part->GetKind().FindField(name);
    // The first part with such a field decides. If its Read fails, later parts aren't tried.
    if (field) return field->Read(*part, text);
  }
  return false;
}

bool SetValue(SceneObject& object, Ref<Component> component, const std::set<const Component*>& named,
              std::string_view name, const FieldText& text) {
  // An object or include element has no component. The empty set lets SetOnParts try all
  // components here, including those that have an element of their own.
  if (!component) return SetObjectValue(object, name, text) || SetOnParts(object, {}, name, text);
  if (name == "enabled") {
    bool enabled = true;
    if (!ReadField(text, enabled)) return false;
    component->SetEnabled(enabled);
    return true;
  }
  // The component's own field wins over a value of the object with the same name, and a failed
  // Read isn't passed on to the object or the parts.
  if (const Field* field = component->GetKind().FindField(name)) return field->Read(*component, text);
  return SetObjectValue(object, name, text) || SetOnParts(object, named, name, text);
}

// Returns the paths at which there is no object or component.
std::vector<std::string_view> BindWidgets(Component& component) {
  std::vector<std::string_view> missing;
  for (const auto& field : component.GetKind().fields) {
    if (!field->Bind(component)) missing.push_back(field->name);
  }
  return missing;
}

// Returns the object at that path. Creates missing objects.
SceneObject& MakePath(SceneObject& above, std::string_view path) {
  if (path.empty()) return above;
  const auto name = path.substr(0, path.find('/'));
  const Ref<SceneObject> found = above.Find(name);
  // Takes one name per call: "A/B" gives "A" and continues with "B" below it. For the last name,
  // size + 1 would lie behind the end, where substr throws, so min limits it to the path's size
  // and the rest is empty.
  return MakePath(found ? *found : NewObject(std::string(name), above),
                  path.substr(std::min(name.size() + 1, path.size())));
}

} // namespace

TemplateReader::TemplateReader(std::string_view text, std::string file)
    : document(std::make_unique<Document>(XmlFile(std::string(text), std::move(file)))) {
  const pugi::xml_node top = document->file.Top();
  root = std::make_unique<SceneObject>(top.attribute("name").as_string("Template"));
  document->next = top.first_child();
  for (const auto& child : top.children()) document->elements += child.type() == pugi::node_element;
  for (const char* name : SetOwnValues(top, *root)) document->file.ComplainOfAttribute(top, name);
}

TemplateReader::~TemplateReader() = default;

float TemplateReader::Progress() const {
  // Without elements there is nothing to wait for, and dividing would be 0 / 0. With 3 of 4
  // elements read, the result is 0.75.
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

// `changes` is true for elements inside an include. They then reuse a component of their kind if
// the object has one; elsewhere a component element attaches a new one.
void TemplateReader::ReadElement(const Element& element, SceneObject& above, bool changes) {
  const bool plain = element.Name() == "object" || element.Name() == "include";
  const KindInfo* kind = plain ? nullptr : KindInfo::Find(element.Name());
  if (!plain && (!kind || !kind->make)) {
    return document->file.Complain(element.node, fmt::format("there is no component {}", element.Name()));
  }
  // One element can name several objects: each path that ExpandFamily returns gets its own entry
  // in `waiting`. An empty path means `above` itself.
  for (const std::string& path : ExpandFamily(element.Attribute("at"))) {
    if (path.find("..") != std::string::npos) {
      return document->file.Complain(element.node, fmt::format("{} is no family", element.Attribute("at")));
    }
    SceneObject& object = MakePath(above, path);
    // Runs before the include itself is queued, so the elements inside it come first in `waiting`
    // and the include's own attributes are set after theirs.
    if (element.Name() == "include") Include(element, object);
    Ref<Component> component;
    if (kind) {
      component = FindOfKind(object, *kind);
      if (component && !changes && (kind->name == "label" || kind->name == "button"))
        document->file.Complain(
            element.node,
            fmt::format("there is a {} already: an included one is changed inside its include", kind->name));
      if (!component || !changes) component = object.Attach(*kind);
    }
    document->waiting.push_back({element.node, object, component});
    document->named.insert(component.Get());
  }
}

void TemplateReader::Include(const Element& element, SceneObject& object) {
  AssetFaults faults;
  const Ref<SceneObject> included = LoadTemplate(element.Attribute("template"));
  if (!included) return document->file.Complain(element.node, faults.last);
  CopyMap copies;
  included->CloneInto(object, copies);
  copies.CopyFields();
  // The file's own values take precedence over those of the included template.
  if (&object == root.get()) SetOwnValues(document->file.Top(), object);
  for (const auto& child : element.node.children()) {
    if (child.type() == pugi::node_element) ReadElement({child}, object, true);
  }
}

void TemplateReader::SetFields(const Element& element, SceneObject& object, Ref<Component> component) {
  for (const auto& attribute : element.node.attributes()) {
    const std::string_view name = attribute.name(), text = attribute.value();
    // ReadElement and Include have used these two already. On other elements, `template` is an
    // ordinary attribute.
    if (name == "at" || (name == "template" && element.Name() == "include")) continue;
    // Lives for one attribute, so that a fault in `last` belongs to this attribute. A value that
    // was set but left a fault is reported too.
    AssetFaults faults;
    if (SetValue(object, component, document->named, name, {text, *root, object}) && faults.last.empty())
      continue;
    document->file.ComplainOfAttribute(element.node, name, faults.last);
  }
}

void TemplateReader::SetRecords(const Element& element, SceneObject& object, Ref<Component> component) {
  if (element.Name() == "include") return; // the elements inside an include change the included template
  for (const auto& child : element.node.children()) {
    if (child.type() != pugi::node_element) continue;
    // Without a component there is no field to find, so each element inside an object element is
    // reported.
    const Field* field = component ? component->GetKind().FindField(child.name()) : nullptr;
    AssetFaults faults;
    if (!field) {
      document->file.Complain(child, fmt::format("{} has no place here", child.name()));
    } else if (const auto wrong = field->ReadRecord(*component, AttributesOf(child), {{}, *root, object})) {
      document->file.ComplainOfAttribute(child, *wrong, faults.last);
    }
  }
}

std::unique_ptr<SceneObject> TemplateReader::Finish() {
  // Reads whatever Step hasn't read yet, so Finish works after any number of steps.
  while (Step()) {
  }
  // All parts have to exist before the first value is set, because SetOnParts looks for them among
  // the object's components.
  for (const auto& waiting : document->waiting) {
    AssetFaults faults;
    if (waiting.component) waiting.component->AddParts();
    if (!faults.last.empty()) document->file.Complain(waiting.node, faults.last);
  }
  for (const auto& waiting : document->waiting) {
    if (waiting.component) BindWidgets(*waiting.component);
    SetFields({waiting.node}, *waiting.object, waiting.component);
    SetRecords({waiting.node}, *waiting.object, waiting.component);
  }
  // Bind the widgets again, because values can create objects, too: a button's text creates its label.
  for (const auto& waiting : document->waiting) {
    if (!waiting.component) continue;
    for (const std::string_view path : BindWidgets(*waiting.component)) {
      document->file.Complain(waiting.node, fmt::format("{} finds nothing at {}", waiting.node.name(), path));
    }
  }
  // Releases the references to the objects before the tree is handed over. Afterwards `root` is
  // empty, so a second Finish would return null.
  document->waiting.clear();
  return std::move(root);
}
