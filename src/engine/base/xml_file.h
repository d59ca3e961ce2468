#pragma once
#include <pugixml.hpp>
#include <set>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// An XML file that people write. A file that isn't well-formed gives one error with file and line, and reads
// as empty. The readers report other faults with Complain, one line for each, and use the rest.
class XmlFile {
 public:
  XmlFile(std::string text, std::string name);

  pugi::xml_node Top() const { return document.document_element(); }
  // The same complaint about one place is logged once, however many members the family there has.
  void Complain(const pugi::xml_node& where, std::string_view what) const;
  void ComplainOfAttribute(const pugi::xml_node& where, std::string_view attribute,
                           std::string_view why = {}) const;

 private:
  void Complain(std::size_t offset, std::string_view what) const;

  std::string text, name;
  pugi::xml_document document;
  mutable std::set<std::string> complaints;
};

// Their names and texts.
std::vector<std::pair<std::string, std::string>> AttributesOf(const pugi::xml_node& node);
