/*
 * Turns stats, buffs, colours, classes and grades into text for the player. The number functions
 * choose between a plain number with commas and a scaled one with decimals, depending on the
 * stat's type, and can insert the result into a localized text. GetOptionText takes the type and
 * notation from the status table and hands them to ExchangeToString. Unknown ids mostly give an
 * empty string instead of an error.
 */
#include "player/stats/number_texts.h"

#include "engine/base/color.h"
#include "engine/base/number.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/rows/status_tables.h"
#include "tables/rows/text_tables.h"
#include "tables/table_manager.h"

namespace {

// Writes that many decimals, even if they are zeros.
std::string WithDecimals(double number, int decimals) {
  return ToText(number, fmt::format("N{}", decimals));
}

std::string StatText(double value, std::string_view type, double scale, int decimals, std::string_view key,
                     int secondType) {
  // A "value" with the second type 1 is scaled like a rate. Types other than "value" and "rate"
  // give no text.
  const bool plain = type == "value" && secondType != 1;
  if (!plain && type != "value" && type != "rate") return "";
  // The fraction is dropped before scaling: 12.9 with a scale of 0.01 becomes 12 and then 0.12.
  const auto whole = Truncate<std::int32_t>(value);
  // Plain numbers ignore the scale and the decimals. For the others, anything but 0 or 1 decimals
  // means 2.
  const std::string number = plain
                                 ? CommonMethod::GetCommaText(whole)
                                 : WithDecimals(whole * scale, decimals == 0 || decimals == 1 ? decimals : 2);
  return key.empty() ? number : Text(key, number);
}

} // namespace

std::string CommonMethod::ExchangeToString(float value, std::string_view type, double scale, int decimals,
                                           std::string_view key, int secondType) {
  // Calculate with floats: as a float, 0.001 is a little larger, so that 1225 thousandths become "1.23".
  return StatText(value, type, static_cast<float>(scale), decimals, key, secondType);
}

std::string CommonMethod::ExchangeToString(double value, std::string_view type, double scale, int decimals,
                                           std::string_view key, int secondType) {
  // Here a "rate" keeps its fraction and gets a percent sign if there is no key: 1250 with a scale
  // of 0.01 and 1 decimal gives "12.5%". Other types share the path of the float version.
  if (type != "rate") return StatText(value, type, scale, decimals, key, secondType);
  const std::string number = decimals < 1 ? ToText(scale * value, "") : WithDecimals(scale * value, decimals);
  return key.empty() ? number + "%" : Text(key, number);
}

std::string CommonMethod::GetOptionText(std::int32_t statusId, float value) {
  const auto* status = TableManager::instance->tableDataStatusID.GetData(statusId);
  if (!status) return "";
  // A negative flat value is shown without its notation, as a bare number such as "-1,500".
  const bool bare = status->type == "value" && value < 0;
  // The value is a float, so this calls the float overload, which truncates first and adds no
  // percent sign.
  return ExchangeToString(value, status->type, status->sec_type == 1 ? 0.001 : 0.01, 2,
                          bare ? "" : status->ui_notation, status->sec_type);
}

std::string CommonMethod::GetBuffMessage(std::int32_t buffId, std::span<const float> values) {
  const auto* buff = TableManager::instance->tableDataWorldBuff.GetData(buffId);
  if (!buff) return "";
  std::vector<std::string> texts;
  for (std::size_t i = 0; i < std::min(values.size(), buff->messageValue.size()); ++i) {
    // Zeros are left out and later texts move up. For the values 0 and 500, the second being a
    // rate, the message receives a single text, "5".
    if (values[i] == 0) continue;
    const bool rate = buff->messageValue[i] == "rate";
    texts.push_back(rate ? ToText(static_cast<float>(values[i] * 0.01), "")
                         : std::to_string(Truncate<std::int32_t>(values[i])));
  }
  return Text(buff->messageLocalize, texts);
}

// Expects channels from 0 to 1 and rounds down: 0.5 gives 127, or "7F". Alpha is left out.
std::string CommonMethod::ColorToHex(const Color& color) {
  const auto channel = [](float share) { return Truncate<std::uint8_t>(share * 255); };
  return fmt::format("{:02X}{:02X}{:02X}", channel(color.r), channel(color.g), channel(color.b));
}

Color CommonMethod::GetChatTextColor(int index) {
  // The position is the index, so the transparent entry at 7 must stay to keep the last colour at
  // 8.
  static const std::array chatTextColor{
      FromRgb(255, 255, 255), FromRgb(255, 255, 255), FromRgb(129, 207, 255),
      FromRgb(122, 255, 135), FromRgb(179, 129, 255), FromRgb(255, 218, 129),
      FromRgb(255, 255, 255), Color{0, 0, 0, 0},      FromRgb(122, 255, 135),
  };
  const bool known = index >= 0 && static_cast<std::size_t>(index) < chatTextColor.size();
  return known ? chatTextColor[static_cast<std::size_t>(index)] : Color();
}

std::string CommonMethod::GetJobName(std::int32_t characterType) {
  switch (static_cast<E_CHARACTER>(characterType)) {
    case E_CHARACTER::LONG_SWARD:
      return Text("IDS_PC_Job_1");
    case E_CHARACTER::Macho:
      return Text("IDS_PC_Job_2");
    case E_CHARACTER::BOW:
      return Text("IDS_PC_Job_3");
    case E_CHARACTER::SORCERER:
      return Text("IDS_PC_Job_4");
    default:
      return "";
  }
}

std::string CommonMethod::GetMonsterGrade(int grade) {
  // Grades outside 2 to 4 use the text of grade 1, so 0 and 7 both do.
  const std::string key = fmt::format("IDS_Title_MobClass_{}", grade >= 2 && grade <= 4 ? grade : 1);
  const auto* name = TableManager::instance->tableLocalize.GetData(key);
  return name ? name->text : "";
}

// Swaps just the last character: "icon_1" with "2" becomes "icon_2", but "icon_10" becomes
// "icon_12". An empty name gives the suffix alone.
std::string CommonMethod::ChangeSpriteName_Last(std::string_view name, std::string_view suffix) {
  if (!name.empty()) name.remove_suffix(1);
  return std::string(name).append(suffix);
}

// Decimals appear only if the number has them: 1234567.5 becomes "1,234,567.5", and 1000 becomes
// "1,000".
std::string CommonMethod::GetCommaText(const FormatValue& number) {
  return ToText(number, "#,##0.##################");
}
