#include "net/web/json_fields.h"

namespace {

constexpr std::string_view datePattern = "MM/dd/yyyy HH:mm:ss";

} // namespace

std::string JsonFields::WriteDate(DateTime date) {
  return FormatDate(date, datePattern);
}

DateTime JsonFields::ReadDate(const std::string& text) {
  // Ignore the "$" at the end and the letter after it, which names the kind of time.
  const auto date = ParseDate(text.substr(0, text.rfind('$')), datePattern);
  if (!date) throw nlohmann::json::type_error::create(302, "no date: " + text, nullptr);
  return *date;
}

void JsonFields::TextOrNull(const char* name, std::string& text) {
  if (written && text.empty()) {
    (*written)[name] = nullptr;
  } else {
    (*this)(name, text);
  }
}
