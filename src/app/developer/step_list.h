#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

// A line of a steps file.
struct Step {
  std::string place; // file and line
  std::string text;
};

// Returns the steps of a file, without empty lines and comments, which begin with #. A line "include FILE" is
// replaced by the steps of that file; its path is relative to the present file. Returns `nullopt` and logs an
// error if a file can't be read.
std::optional<std::vector<Step>> ReadSteps(const std::filesystem::path& file);
// Returns the steps of a single line that doesn't come from a steps file. `place` says where it comes from.
// Paths of its includes are relative to the working directory.
std::optional<std::vector<Step>> StepsOf(std::string place, std::string line);

// Removes the first word and the white space after it from the text, and returns the word.
std::string TakeWord(std::string& text);
