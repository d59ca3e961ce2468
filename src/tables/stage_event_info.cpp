/*
 * Looks up a stage's texts at each call, as the record itself holds only their keys; nothing is
 * cached here.
 */
#include "tables/stage_event_info.h"

#include "tables/local_text.h"

std::string StageEventInfo::themeTitle() const {
  return Text(themeTitleID);
}

std::string StageEventInfo::themeStory() const {
  return Text(themeStoryID);
}

std::string StageEventInfo::stageName() const {
  return Text(stageNameID);
}

std::string StageEventInfo::NumberedTitle() const {
  return fmt::format("{} {}-{}", themeTitle(), themeIndex, stageIndex);
}
