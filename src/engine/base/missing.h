#pragma once
#include <string_view>

// Logs the error "there is no sprite common/coin", the first time that it is asked for. The game goes on
// without. Who only wants to know whether something exists doesn't call this.
void ReportMissing(std::string_view kind, std::string_view name);
// From now on all is reported anew.
void ForgetMissing();
