/*
 * Parses an XML text and keeps the source beside the document, to turn offsets into line numbers.
 * The constructor reports syntax errors and stray text itself; readers of the file report theirs
 * later. All reports end in the Complain that takes an offset, which logs a message only if the
 * set doesn't hold it yet.
 */
#include "engine/base/xml_file.h"

#include <algorithm>

#include "engine/base/log.h"

XmlFile::XmlFile(std::string content, std::string file) : text(std::move(content)), name(std::move(file)) {
  constexpr unsigned options = pugi::parse_default | pugi::parse_trim_pcdata;
  if (const auto result = document.load_buffer(text.data(), text.size(), options); !result) {
    Complain(static_cast<std::size_t>(result.offset), result.description());
    document.reset(); // or the part before the error would look like a complete file
  }
  // Report text between tags: it may be a tag that has lost its "<".
  for (const pugi::xpath_node& stray : document.select_nodes("//text()")) {
    Complain(stray.node(), "text has no place outside of a tag");
  }
}

void XmlFile::Complain(std::size_t offset, std::string_view what) const {
  const auto line = std::count(text.begin(), text.begin() + std::min(offset, text.size()), '\n') + 1;
  const auto [complaint, isNew] = complaints.insert(fmt::format("{}:{}: {}", name, line, what));
  if (isNew) Log(LogLevel::Error, *complaint);
}

void XmlFile::Complain(const pugi::xml_node& where, std::string_view what) const {
  Complain(static_cast<std::size_t>(std::max<std::ptrdiff_t>(where.offset_debug(), 0)), what);
}

void XmlFile::ComplainOfAttribute(const pugi::xml_node& where, std::string_view attribute,
                                  std::string_view why) const {
  Complain(where, fmt::format("{} can't be {}=\"{}\"{}{}", where.name(), attribute,
                              where.attribute(std::string(attribute).c_str()).value(),
                              why.empty() ? "" : ": ", why));
}

std::vector<std::pair<std::string, std::string>> AttributesOf(const pugi::xml_node& node) {
  std::vector<std::pair<std::string, std::string>> attributes;
  for (const auto& attribute : node.attributes())
    attributes.emplace_back(attribute.name(), attribute.value());
  return attributes;
}
