#pragma once
#include "core/common_method.h"
#include "core/helpers/log_mgr.h"
#include "engine/base/type_name.h"
#include "net/net_util.h"

// Apart from their declarations, so that only those who dump records pay for JSON's header.

template <class Record>
void CommonMethod::LogClass(Record& record) {
  std::string text = TypeName(typeid(Record)) + "\n{ \n";
  const nlohmann::json fields = JsonFields::Write(record);
  for (const auto& [name, value] : fields.items()) {
    if (value.is_null()) continue;
    text +=
        fmt::format("{} : {}\n", name, value.is_string() ? value.template get<std::string>() : value.dump());
  }
  LogMgr::Log(LogEnum::Default, text + "} \n");
}

template <class Record>
void CommonMethod::ClassLog(Record& record) {
  LogMgr::Log(LogEnum::Default, "{} : {}", TypeName(typeid(Record)), NetUtil::ToJson(record));
}
