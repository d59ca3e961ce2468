#pragma once
#include <string>
#include <vector>

#include "features/tutorial/ui_conversation.h"

// A step of a tutorial: what is said, or its end.
struct TutorialData {
  bool Skips = false; // a button leads on
  int SkipNext = 0; // to that step, counted from 1
  ConversationLines lines;
};

// A tutorial as the tables have it. Its last step only marks the end; there is none for an unknown id.
struct TutorialGroupData {
  TutorialGroupData() = default;
  explicit TutorialGroupData(std::int32_t id);

  std::int32_t GroupID = 0;
  std::int32_t quest_tutorial = 0;
  bool AllSkips = false; // a button ends all of it
  std::string Path; // of the layout that shows where to touch; empty without one
  std::vector<TutorialData> lstTutorialData;
};
