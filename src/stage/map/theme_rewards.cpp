// The reward on the stage map for a theme with all its stars.
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/widgets/sprite.h"
#include "net/ask_once.h"
#include "protocol/content/story.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/map/sc_stage_ui_mgr.h"
#include "stage/map/stage_scroll.h"
#include "stage/modes/sealed_memory_data.h"
#include "stage/run/single_dungeon_data.h"
#include "stage/run/stage_result_info.h"
#include "tables/rows/kinds/value_info.h"
#include "ui/popups/alerts.h"
#include "ui/popups/item_popups.h"
#include "ui/widgets/ui_utility.h"

namespace {

// Returns the record of the theme's reward. If there is none, adds one for a reward that isn't taken yet.
VInfo& NoteTheme(std::int32_t themeID) {
  // The reference points into the vector, so use it before another theme is added, which may move
  // the records.
  std::vector<VInfo>& themes = SingleDungeonData::instance().ThemeReward;
  const auto found = std::ranges::find(themes, themeID, &VInfo::ID);
  return found != themes.end() ? *found : themes.emplace_back(VInfo{.ID = themeID});
}

// A theme counts as not taken both when it has no record and when its record still has the value
// 0.
bool IsClaimed(std::int32_t themeID) {
  return std::ranges::any_of(SingleDungeonData::instance().ThemeReward, [themeID](const VInfo& theme) {
    return theme.ID == themeID && theme.Value > 0;
  });
}

} // namespace

int scStageUIMgr::GetThemeStarCount(E_ScenarioType type, int index, int difficult) const {
  return EarnedStars(GetThemeStageList(GetCurrentThemeType(type), index, difficult));
}

int scStageUIMgr::GetThemeMaxStarCount(E_ScenarioType type, int index, int difficult) const {
  return MostStars(GetThemeStageList(GetCurrentThemeType(type), index, difficult));
}

// Compares the stars of the chosen theme at the chosen difficulty. A theme with five stages needs
// all 15, so 14 aren't enough.
bool scStageUIMgr::HasAllStars() const {
  const int theme = GetSelectedIndex(curScenarioType);
  return GetThemeStarCount(curScenarioType, theme, GetStageDifficult()) >=
         GetThemeMaxStarCount(curScenarioType, theme, GetStageDifficult());
}

std::int32_t scStageUIMgr::SelectedThemeId() const {
  const ThemeList& themes = GetThemeList(curScenarioType, GetStageDifficult());
  const auto found = themes.find(GetSelectedIndex(curScenarioType));
  // A theme's ID is the stageID of the first record in its list. The result is 0 if the chosen
  // number isn't in the list, and callers stop at that.
  return found == themes.end() ? 0 : found->second.front().stageID;
}

// Despite its name, the parameter is the theme's ID, as it is compared with the IDs of the reward
// records. It must belong to the chosen theme, because HasAllStars looks at that one.
void scStageUIMgr::UpdateThemeReward(std::int32_t themeIndex) {
  const bool isClaimed = IsClaimed(themeIndex);
  SetShown(themeRewardComplete, isClaimed);
  SetShown(GiftEff, !isClaimed && HasAllStars());
  // The signs on the rows depend on the same records, so they are refreshed together with the
  // chosen theme's own sign.
  for (const Ref<StageScroll>& strip : scrolls) strip->ShowGifts();
  ShowGiftsOfDifficulties();
}

bool scStageUIMgr::HasGift(E_ScenarioType type, const ThemeStageInfo& theme) const {
  const int stars = GetThemeStarCount(type, theme.themeIndex, theme.stageDifficult);
  // Without the first condition, a theme with no stages would have a gift, since 0 of 0 stars
  // would be enough.
  return stars > 0 && stars >= GetThemeMaxStarCount(type, theme.themeIndex, theme.stageDifficult) &&
         !IsClaimed(theme.stageID);
}

void scStageUIMgr::AddThemeReward() {
  const std::int32_t themeID = SelectedThemeId();
  if (themeID == 0) return;
  // A reward that was already taken keeps its value, because an existing record is left alone.
  NoteTheme(themeID);
  UpdateThemeReward(themeID); // the player may just have won the last star
}

void scStageUIMgr::OnClickThemeReward() {
  const std::int32_t themeID = SelectedThemeId();
  if (themeID == 0) return;
  // The story's reward depends on the difficulty. All memories have the same one.
  if (!HasAllStars())
    return ShowTooltipText(curScenarioType == mainScenario
                               ? fmt::format("IDS_Seal_ThemeReward_{}", GetStageDifficult())
                               : "IDS_Seal_ThemeReward_Memory");
  SoundManager::Play(SoundDefine::FX::THEMEREWARD);
  Request_Game_Theme_reward_Grow request(WorldMap_CM_Protocol::CM_GAME_THEME_REWARD_GROW);
  request.nThemeID = static_cast<std::uint32_t>(themeID);
  // The click itself changes no record. The reward counts as taken only when the reply arrives.
  AskOnce(request,
          {*this, [this](const Receive_Game_Theme_reward_Grow& reward) { PacketResultThemeReward(reward); },
           Nothing});
}

void scStageUIMgr::PacketResultThemeReward(const Receive_Game_Theme_reward_Grow& result) {
  SharedItems items = KeepGains(result.listEquip, result.listCost, {});
  // The reply names its own theme, which needn't be the chosen one any more. That one is marked
  // here, while the signs below are refreshed for the theme that is chosen now.
  NoteTheme(result.sInfo.nThemeID).Value = 1;
  // The sealed memories keep a flag of their own, which has to agree with the record above.
  if (const auto memories = SealedMemoryData::FindTheme(result.sInfo.nThemeID)) memories->theme_reward = true;
  UpdateThemeReward(SelectedThemeId());
  // The map may be gone by the time this callback runs, so it holds a reference that it can check.
  CommonMethod::CreateEventOpenDirectGetItem(std::move(items), [self = Ref(*this)] {
    if (self) self->OnClickRewardOK();
  });
}
