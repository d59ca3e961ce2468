#pragma once
#include <pugixml.hpp>
#include <set>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// A hand-written XML file. If it isn't well-formed, logs one error with file and line, and behaves like an
// empty file. Code that reads the file reports other errors with Complain, and uses the rest.
class XmlFile {
 public:
  XmlFile(std::string text, std::string name);

  pugi::xml_node Top() const { return document.document_element(); }
  // Logs an error about that place. Each error is logged only once for the same place, even if the element
  // stands for several objects ("slot1..8").
  void Complain(const pugi::xml_node& where, std::string_view what) const;
  void ComplainOfAttribute(const pugi::xml_node& where, std::string_view attribute,
                           std::string_view why = {}) const;

 private:
  void Complain(std::size_t offset, std::string_view what) const;

  std::string text, name;
  pugi::xml_document document;
  mutable std::set<std::string> complaints;
};

// Returns the names and texts of all attributes.
std::vector<std::pair<std::string, std::string>> AttributesOf(const pugi::xml_node& node);
