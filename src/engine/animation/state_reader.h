#pragma once
#include <string>

class StateMachine;

// Fills a state machine from the text of its file. Logs one line for each error, and reads the rest.
void ReadStates(std::string text, const std::string& file, StateMachine& machine);
