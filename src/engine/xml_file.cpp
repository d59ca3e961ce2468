#include "engine/xml_file.h"

#include <algorithm>

#include "engine/log.h"

namespace {

constexpr int mostFaults = 20;
constexpr std::size_t none = std::string::npos;

} // namespace

XmlFile::XmlFile(std::string content, std::string file) : text(std::move(content)), name(std::move(file)) {
  std::size_t fault = Parse();
  for (int i = 0; i < mostFaults && fault != none; ++i) {
    // Where a line was left out, the end may miss its counterpart: that is the same fault.
    if (i == 0 || fault < text.size()) Complain(fault, reason);
    if (fault == text.size()) return;
    fault = Mend(fault);
  }
}

std::size_t XmlFile::Parse() {
  const pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
  if (result) return none;
  reason = result.description();
  const std::size_t last = text.empty() ? 0 : text.size() - 1;
  const auto offset = std::min(static_cast<std::size_t>(result.offset), last);
  const bool endIsMissing = result.status == pugi::status_no_document_element ||
                            (result.status == pugi::status_end_element_mismatch && offset == last);
  return endIsMissing ? text.size() : offset;
}

std::size_t XmlFile::LineStart(std::size_t offset) const {
  const std::size_t before = offset == 0 ? none : text.rfind('\n', offset - 1);
  return before == none ? 0 : before + 1;
}

std::string XmlFile::WithoutLine(std::size_t start) const {
  std::string changed = text;
  std::fill(changed.begin() + start, changed.begin() + std::min(text.find('\n', start), text.size()), ' ');
  return changed;
}

// Closes the innermost element that holds others, in case it was meant to hold none.
std::string XmlFile::WithElementClosed() const {
  pugi::xml_node open = Top();
  while (open.last_child().first_child()) open = open.last_child();
  const auto start = static_cast<std::size_t>(std::max<std::ptrdiff_t>(open.offset_debug(), 0));
  std::string changed = text;
  if (const std::size_t end = text.find('>', start); end != none) changed.insert(end, 1, '/');
  return changed;
}

// Faults often show late: a missing quote one line below, a missing end where the next one comes. The change
// that lets the reader get furthest is the right one.
std::size_t XmlFile::Mend(std::size_t fault) {
  const std::size_t line = LineStart(fault), lineBefore = LineStart(line == 0 ? 0 : line - 1);
  const std::string changes[] = {WithoutLine(line), WithoutLine(lineBefore), WithElementClosed()};
  const std::string* best = nullptr;
  std::size_t furthest = 0;
  for (const std::string& change : changes) {
    text = change;
    const std::size_t next = Parse();
    if (best && next <= furthest) continue;
    best = &change;
    furthest = next;
  }
  text = *best;
  return Parse();
}

void XmlFile::Complain(std::size_t offset, std::string_view what) const {
  const auto line = std::count(text.begin(), text.begin() + std::min(offset, text.size()), '\n') + 1;
  LogError("{}:{}: {}", name, line, what);
}

void XmlFile::Complain(const pugi::xml_node& where, std::string_view what) const {
  Complain(static_cast<std::size_t>(std::max<std::ptrdiff_t>(where.offset_debug(), 0)), what);
}
