#pragma once
#include <cstdint>
#include <functional>
#include <string>

enum class WealthType : std::int32_t;

// One of two prices, with its text and what happens if the player chooses it.
struct CostChoice {
  WealthType type{};
  int cost = 0;
  std::string text;
  std::function<void()> choose;
};

// Asks which of two prices to pay, and closes with any answer. It only shows the prices: the caller checks
// and pays them.
struct CostQuestion {
  std::string title, text;
  CostChoice left, right;
};
void OpenTwoCostButton(CostQuestion question);
// Call this if the window that has asked closes.
void CloseTwoCostButton();
