#pragma once
#include <string>

#include "app/client.h"

// Applies a line of a steps file that sets how the client starts, such as "language ENGLISH", without its
// first word "start". tools/walk.cpp lists these lines. Returns false if the line can't be understood.
bool PrepareClient(std::string line, Client::Options& options);
