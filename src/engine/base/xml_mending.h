#pragma once
#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

struct MendedXml {
  struct Fault {
    std::size_t offset; // in the text as it came
    std::string what;
  };

  std::string text; // all that is left stands in the line where it stood
  std::vector<Fault> faults;
};

// Makes well-formed XML of what isn't: an element whose tag can't be read is left out, and one without an end
// gets it.
MendedXml MendXml(std::string_view text);
