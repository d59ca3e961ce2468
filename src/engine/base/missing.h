#pragma once
#include <string_view>

// Logs the error "there is no sprite common/coin" at the first call for this name. The game continues without
// it. Don't call this if you only want to know whether something exists.
void ReportMissing(std::string_view kind, std::string_view name);
// Lets ReportMissing log every name again.
void ForgetMissing();
