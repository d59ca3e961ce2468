#pragma once
#include <cstdint>
#include <functional>
#include <string>

enum class WealthType : std::int32_t;

// One of two ways to pay, with what it brings.
struct CostChoice {
  WealthType type{};
  int cost = 0;
  std::string text;
  std::function<void()> choose;
};

// Asks which of two prices to pay. It only shows them, and closes with any answer.
struct CostQuestion {
  std::string title, text;
  CostChoice left, right;
};
void OpenTwoCostButton(CostQuestion question);
// For whoever has asked, and goes.
void CloseTwoCostButton();
