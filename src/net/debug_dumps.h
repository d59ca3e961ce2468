#pragma once
#include "core/helpers/log_mgr.h"
#include "engine/base/type_name.h"
#include "net/net_util.h"

// Write a record to the log, for developers. The record must list its JSON fields.
namespace CommonMethod {

// Writes a line for each field.
template <class Record>
void LogClass(Record& record) {
  std::string text = TypeName(typeid(Record)) + "\n{ \n";
  const nlohmann::json fields = JsonFields::Write(record);
  for (const auto& [name, value] : fields.items()) {
    if (value.is_null()) continue;
    text +=
        fmt::format("{} : {}\n", name, value.is_string() ? value.template get<std::string>() : value.dump());
  }
  LogMgr::Log(LogEnum::Default, text + "} \n");
}

// Writes all fields in one line.
template <class Record>
void ClassLog(Record& record) {
  LogMgr::Log(LogEnum::Default, "{} : {}", TypeName(typeid(Record)), NetUtil::ToJson(record));
}

} // namespace CommonMethod
