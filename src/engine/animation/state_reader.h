#pragma once
#include <string>

class StateMachine;

// Fills a machine from the text of its file. Each fault gives one log line, and the rest is read.
void ReadStates(std::string text, const std::string& file, StateMachine& machine);
