#include "engine/base/xml_mending.h"

#include <fmt/format.h>

#include <algorithm>
#include <pugixml.hpp>

namespace {

constexpr std::size_t none = std::string_view::npos;
constexpr std::string_view blanks = " \t\r\n";

// A tag or a comment, with all that follows it up to the next one.
struct Piece {
  std::size_t offset;
  std::size_t column;
  std::string text;
  std::string name;
  bool isBroken = false;
  std::string ends{}; // of elements that lacked theirs, to stand before it
};

bool Parses(const std::string& text) {
  return pugi::xml_document().load_buffer(text.data(), text.size(),
                                          pugi::parse_default | pugi::parse_fragment);
}

// Quotes can't be trusted here. A tag stands first in its line or after another one; any other "<" is text.
std::size_t NextTag(std::string_view text, std::size_t from) {
  for (std::size_t at = text.find('<', from); at != none; at = text.find('<', at + 1)) {
    const std::size_t before = text.substr(0, at).find_last_not_of(" \t");
    if (before == none || text[before] == '>' || text[before] == '\n') return at;
  }
  return text.size();
}

// Past the comment that starts there, if one does and has an end of its own; else past the "<".
std::size_t SkipComment(std::string_view text, std::size_t at) {
  if (!text.substr(at).starts_with("<!--")) return at + 1;
  const std::size_t end = text.find("-->", at);
  return end < text.find("<!--", at + 1) ? end : at + 1;
}

std::vector<Piece> Cut(std::string_view text) {
  std::vector<Piece> pieces;
  for (std::size_t at = text.find('<'); at < text.size();) {
    const std::size_t next = NextTag(text, SkipComment(text, at));
    const std::string_view all = text.substr(at, next - at), name = all.substr(all.starts_with("</") ? 2 : 1);
    pieces.push_back({at, at - text.rfind('\n', at), std::string(all),
                      std::string(name.substr(0, name.find_first_of(" \t\r\n/>=\"'")))});
    at = next;
  }
  return pieces;
}

class Mender {
 public:
  explicit Mender(std::string_view text)
      : pieces(Cut(text)),
        length(text.size()),
        linesBefore(std::ranges::count(text.substr(0, text.find('<')), '\n')) {}

  MendedXml Mend() {
    for (std::size_t i = 0; i < pieces.size(); ++i) {
      pieces[i].text.starts_with("</") ? ReadEnd(i) : ReadStart(i);
    }
    const bool isTold = !pieces.empty() && pieces.back().isBroken;
    if (!isTold && (!open.empty() || mended.faults.empty()))
      mended.faults.push_back({length, "the file is cut"});
    pieces.push_back({length, 0, {}, {}});
    while (!open.empty()) Close(pieces.size() - 1);
    mended.text.assign(linesBefore, '\n');
    for (const Piece& piece : pieces) mended.text += piece.ends + piece.text;
    return std::move(mended);
  }

 private:
  void ReadStart(std::size_t at) {
    Piece& piece = pieces[at];
    if (Parses(piece.text)) return;
    const bool isElement = Parses(fmt::format("<{}/>", piece.name));
    if (isElement && Parses(fmt::format("{}</{}>", piece.text, piece.name))) return open.push_back(at);
    Break(piece, "this can't be read as XML");
    const std::string tag = piece.text.substr(0, piece.text.find_last_not_of(blanks) + 1);
    Blank(piece);
    if (!isElement || tag.ends_with("/>")) return;
    // The top element holds all the rest: it stays, without its attributes.
    if (open.empty()) piece.text.insert(0, fmt::format("<{}>", piece.name));
    open.push_back(at);
  }

  void ReadEnd(std::size_t at) {
    Piece& piece = pieces[at];
    const auto isItsStart = [&](std::size_t start) { return pieces[start].name == piece.name; };
    if (std::any_of(open.begin(), open.end(), isItsStart)) {
      while (!isItsStart(open.back())) CloseByIndent(at);
      if (!Parses(fmt::format("<{}>{}", piece.name, piece.text))) Break(piece, "this can't be read as XML");
      Close(at);
    } else {
      // One of two names is misspelt. The top element, though, ends only with the file.
      const bool closes = !open.empty() && (open.size() > 1 || at + 1 == pieces.size());
      if (!closes || !pieces[open.back()].isBroken) Break(piece, fmt::format("{} has no start", piece.name));
      if (closes) Close(at);
    }
    Blank(piece);
  }

  // The innermost element has no end: it holds what stands further to the right than itself.
  void CloseByIndent(std::size_t latest) {
    Piece& start = pieces[open.back()];
    if (!start.isBroken) mended.faults.push_back({start.offset, fmt::format("{} has no end", start.name)});
    std::size_t end = open.back() + 1;
    while (end < latest && pieces[end].column > start.column) ++end;
    Close(end);
  }

  // Ends the innermost element before that piece. A broken one goes with all that it holds.
  void Close(std::size_t end) {
    const std::size_t start = open.back();
    open.pop_back();
    if (!pieces[start].isBroken || open.empty()) {
      pieces[end].ends += fmt::format("</{}>", pieces[start].name);
      return;
    }
    for (std::size_t i = start + 1; i <= end; ++i) pieces[i].ends.clear();
    for (std::size_t i = start + 1; i < end; ++i) Blank(pieces[i]);
  }

  void Break(Piece& piece, std::string what) {
    piece.isBroken = true;
    mended.faults.push_back({piece.offset, std::move(what)});
  }

  static void Blank(Piece& piece) {
    std::erase_if(piece.text, [](char letter) { return letter != '\n'; });
  }

  std::vector<Piece> pieces;
  std::size_t length;
  std::size_t linesBefore; // the first piece
  std::vector<std::size_t> open; // the pieces that start the elements around the one that is read
  MendedXml mended;
};

} // namespace

MendedXml MendXml(std::string_view text) {
  return Mender(text).Mend();
}
