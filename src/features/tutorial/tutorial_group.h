#pragma once
#include <string>
#include <vector>

#include "features/tutorial/ui_conversation.h"

// A step of a tutorial: its lines. The last step has none and marks the end.
struct TutorialData {
  bool canSkip = false; // shows a button that jumps to another step
  int SkipNext = 0; // number of that step, counted from 1
  ConversationLines lines;
};

// A tutorial from the tables. Its last step only marks the end. An unknown id gives no steps.
struct TutorialGroupData {
  TutorialGroupData() = default;
  explicit TutorialGroupData(std::int32_t id);

  std::int32_t GroupID = 0; // nothing reads this
  std::int32_t quest_tutorial = 0; // nothing reads this
  bool canSkipAll = false; // shows a button that ends the whole tutorial
  std::string Path; // template of the steps that show where to touch; empty if there are none
  std::vector<TutorialData> lstTutorialData;
};
