#pragma once
#include "tables/rows/kinds/wealth_type.h"

// Returns true if the server has sent that amount on the present connection. An amount from an earlier
// connection may be outdated, because a payment may have gone through since.
bool IsUpToDate(WealthType type);
