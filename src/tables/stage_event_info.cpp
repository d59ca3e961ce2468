#include "tables/stage_event_info.h"

#include "core/common_method.h"

std::string StageEventInfo::themeTitle() const {
  return CommonMethod::GetLocalText(themeTitleID);
}

std::string StageEventInfo::themeStory() const {
  return CommonMethod::GetLocalText(themeStoryID);
}

std::string StageEventInfo::stageName() const {
  return CommonMethod::GetLocalText(stageNameID);
}

std::string StageEventInfo::NumberedTitle() const {
  return fmt::format("{} {}-{}", themeTitle(), themeIndex, stageIndex);
}
