// Notices for the player, and the options that the server stores for him.
#include "core/settings/game_option.h"
#include "features/guild/ui_guild_manager.h"
#include "features/mail/ui_mail.h"
#include "features/notices/ui_season_reward_popuop.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "player/account/friend_data.h"
#include "player/records_of.h"
#include "player/social/guild_data.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/system_values.h"
#include "ui/hub/notice_manager.h"
#include "ui/popups/hero_popups.h"
#include "world/messages/receivers.h"
#include "world/panels/ui_boss_event_dungeon.h"
#include "world/windows/ui_world_map.h"

namespace {

using enum WorldMap_SM_Protocol;

// Shared by both region timers. Without the world map or its panel the time is dropped, not kept
// for later. The panel is opened before the time is set, so the time reaches a panel that is
// already open.
void ShowTimeLeft(std::uint32_t seconds, int alertSeconds) {
  if (!UI_WorldMap::instance) return;
  const auto panel = UI_WorldMap::instance->GetBossEventDungeonUI();
  if (!panel) return;
  // a new scene only opens the panel in castles and for boss events
  if (!panel->Object().Shown()) panel->Open();
  panel->SetRemainTime(seconds, alertSeconds);
}

void ShowTimer(const ReceiveHeroRegionTimerInfo& timer) {
  ShowTimeLeft(timer.remainTime, SystemVariable(VariableId::regionAlertSeconds));
}

void ShowRedDot(const ReceiveHeroRedDotInfo& dot) {
  if (dot.redDotType != RedDotType::GuildAttended) return;
  // The dot says that attendance is still to be done, so the value is turned round: a dot that
  // exists means not attended. Other kinds of dots are left alone above.
  GuildData::SetAttended(!dot.exist);
}

void RaiseAlarms(const Receive_HeroNewDataExists& update) {
  UI_Mail::NewMailSetting(update.bPostExists);
  ThisAccount().Of<FriendData>().SetFriendRequestsExistFromServer(update.bFriendRequestExists);
}

// The server stores what is disabled, while the game's options store what is allowed. So a value
// of 0 becomes true and any other value becomes false. IDs other than these two change nothing,
// and without the options object the message is dropped.
void SwitchOption(const Receive_Hero_Option_Switch_Change& option) {
  using enum ClientUserOptionSwitch;
  const auto options = GameOption::instance;
  if (!options) return;
  if (option.optionID == CUOS_ITEM_COLLECT_NICK_SHOW_DISABLE)
    options->SetAllowCharacterName(option.disable == 0);
  if (option.optionID == CUOS_CHARACTER_INFO_SHOW_DISABLE)
    options->SetAllowCharacterView(option.disable == 0);
}

// If the guild window has asked for the player, it shows him itself.
void ShowPlayer(const std::shared_ptr<Receive_HeroOtherHeroInfo>& hero) {
  const auto guild = UI_GuildManager::instance;
  // ShowMember returns whether the guild window has taken the hero. If it has not, or there is no
  // such window, the common popup shows him.
  if (!guild || !guild->ShowMember(hero)) CommonMethod::CreateEventOpenPopupUserInfoDetail(*hero);
}

void AddNotices(PacketHandlers& handlers) {
  // This message brings no alert time, so 0 is passed. The timer message below takes its alert
  // time from the system table instead.
  handlers.On<ReceiveHeroRegionTimeLimitInfo>({SM_HERO_REGION_TIMELIMIT_INFO},
                                              [](const auto& limit) { ShowTimeLeft(limit.remainTime, 0); });
  handlers.On<ReceiveHeroRegionTimerInfo>({SM_HERO_REGION_TIMER_INFO}, ShowTimer);
  handlers.On<ReceiveHeroRedDotInfo>({SM_HERO_REDDOT_INFO}, ShowRedDot);
  handlers.On<Receive_HeroNewDataExists>({SM_HERO_NEW_DATA_EXISTS}, RaiseAlarms);
  // Carries only the mail flag, so unlike RaiseAlarms it must leave the friend requests as they
  // are.
  handlers.On<Receive_HeroNewPostExists>({SM_HERO_NEW_POST_EXISTS},
                                         [](const auto& mail) { UI_Mail::NewMailSetting(mail.bPostExists); });
  handlers.On<Receive_HeroOtherHeroInfo>({SM_HERO_OTHER_HERO_INFO}, ShowPlayer);
  handlers.On<Receive_SeasonReward>({SM_HERO_SEASON_REWARD}, UI_SeasonRewardPopuop::Keep);
  handlers.On<Receive_Hero_Option_Switch_Change>({SM_HERO_OPTION_SWITCH_CHANGE}, SwitchOption);
}

const PacketFamily notices(PacketFamily::TownAndField, AddNotices);

} // namespace
