#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/object.h"

// Reads a template or a scene. Each element names a component, the object that has it (`at`, made with all
// its missing parents), and values for the object and the component's fields:
//   <label at="Frame/Title" y="120" size="28" text="IDS_Title"/>
// <object at="..."/> changes or makes an object without a component, <include template="..." at="..."/> puts
// in another template, whose components its attributes and the elements inside it change. Whatever is wrong
// gives one log line with file and line, and the rest is read.
class TemplateReader {
 public:
  TemplateReader(std::string_view text, std::string file);
  ~TemplateReader();

  // Reads the next element; false when there is none left.
  bool Step();
  float Progress() const;
  // Sets all fields, now that everything that they can refer to is there, and hands the tree over. The parts
  // of a scene stand below one object that isn't part of it.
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
