#pragma once
#include <string>
#include <typeinfo>

// Returns the name of a class as in the source.
std::string TypeName(const std::type_info& type);
