#pragma once
#include <pugixml.hpp>
#include <string>
#include <string_view>

// An XML file that people write. Each fault in it gives one log line with file and line; the rest is there.
class XmlFile {
 public:
  XmlFile(std::string text, std::string name);

  pugi::xml_node Top() const { return document.document_element(); }
  void Complain(const pugi::xml_node& where, std::string_view what) const;

 private:
  // The place of the first fault: the end of the text when only something there is missing.
  std::size_t Parse();
  std::size_t Mend(std::size_t fault);
  std::size_t LineStart(std::size_t offset) const;
  std::string WithoutLine(std::size_t start) const;
  std::string WithElementClosed() const;
  void Complain(std::size_t offset, std::string_view what) const;

  std::string text, name;
  pugi::xml_document document;
  std::string reason;
};
