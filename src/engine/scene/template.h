#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/object.h"

// Reads a template or a scene. Each element names a component and the object that has it (`at`).
// Missing objects on this path are created. The other attributes are values for the object, the component's
// fields and those of its parts that have no element of their own, such as a button's sprite:
//   <label at="Frame/Title" y="120" size="28" text="IDS_Title"/>
// <object at="..."/> changes or creates an object without a component. <include template="..." at="..."/>
// adds another template. The attributes of the include and the elements inside it change that template.
// Errors are logged with file and line, and the rest is read.
class TemplateReader {
 public:
  TemplateReader(std::string_view text, std::string file);
  ~TemplateReader();

  // Reads the next element. Returns false if there is none left.
  bool Step();
  float Progress() const;
  // Sets all fields, because everything to which they can refer exists now. Returns the tree. The objects of
  // a scene are below one object that isn't part of the scene.
  std::unique_ptr<SceneObject> Finish();

 private:
  struct Document;
  struct Element;

  void ReadElement(const Element& element, SceneObject& above, bool changes);
  void Include(const Element& element, SceneObject& object);
  void SetFields(const Element& element, SceneObject& object, Ref<Component> component);
  void SetRecords(const Element& element, SceneObject& object, Ref<Component> component);

  std::unique_ptr<Document> document;
  std::unique_ptr<SceneObject> root;
};
