/*
 * Demangles a type's name and drops a leading anonymous namespace.
 */
#include "engine/base/type_name.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

std::string TypeName(const std::type_info& type) {
  int status = 0;
  const std::unique_ptr<char, decltype(&std::free)> name(
      abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), &std::free);
  std::string_view plain = name ? name.get() : type.name();
  constexpr std::string_view ofOneFile = "(anonymous namespace)::";
  if (plain.starts_with(ofOneFile)) plain.remove_prefix(ofOneFile.size());
  // The view may point into the buffer that is freed on return, so copy it.
  return std::string(plain);
}
