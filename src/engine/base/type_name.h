#pragma once
#include <string>
#include <typeinfo>

// A class's name as it stands in the source.
std::string TypeName(const std::type_info& type);
