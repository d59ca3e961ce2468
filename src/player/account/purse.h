#pragma once
#include "tables/rows/kinds/wealth_type.h"

// Whether the server has told that amount on this connection. What was asked for on the last one may have
// been paid since.
bool IsUpToDate(WealthType type);
