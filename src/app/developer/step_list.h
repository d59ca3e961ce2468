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

// Without empty lines and those that begin with #, and with the steps of another file in the place of each
// "include FILE", whose path starts at the file that says so. None, and an error, when one can't be read.
std::optional<std::vector<Step>> ReadSteps(const std::filesystem::path& file);
// The same for one line from elsewhere, whose includes start at the work folder.
std::optional<std::vector<Step>> StepsOf(std::string place, std::string line);

// The first word of a text, which is taken off it with the blanks behind it.
std::string TakeWord(std::string& text);
