/*
 * Opens and closes the popups about heroes by posting common events. The short user info comes
 * from chat data plus either a CharacterStatus or its single values, and both ways end in one
 * function that fills the payload. That popup has a cover over the screen: opening raises it
 * before the event, and closing lowers it. The detailed info and the choice of a player raise no
 * cover here, so their closing functions only post.
 */
#include "ui/popups/hero_popups.h"

#include "core/events/common_event.h"
#include "core/events/common_event_bus.h"
#include "core/events/event_params.h"
#include "player/social/chat_records.h"
#include "player/stats/character_status.h"
#include "protocol/hero/hero.h"
#include "ui/popups/questions.h"

using enum CommonEvent;

void CommonMethod::CreateEventOpenPopupUserInfo(const ChatUserInfoData& chatData,
                                                const CharacterStatus& charStatus, OnClickConfirm onConfirm) {
  // Passes the status on as single values. The cast matches charPower. A float holds whole numbers
  // exactly only up to 16,777,216, so a larger power can arrive rounded.
  CreateEventOpenPopupUserInfo(chatData, charStatus.ID, charStatus.Level, charStatus.Equip,
                               static_cast<float>(charStatus.TotalPower), std::move(onConfirm));
}

void CommonMethod::CreateEventOpenPopupUserInfo(const ChatUserInfoData& chatData, std::int32_t charId,
                                                std::int32_t level,
                                                std::vector<std::shared_ptr<BaseEquipItem>> equips,
                                                float charPower, OnClickConfirm onConfirm) {
  // Needs one lowering in return, or the cover outlasts the popup. CreateEventClosePopupUserInfo()
  // does that.
  CreateEventControllInputLimitation(true, 0.5f);
  auto& param = CommonPayload<EventParamPopupUserInfo>(OpenPopup_UserInfo);
  param.onConfirmMethod = std::move(onConfirm);
  param.nick_name = chatData.user_nick;
  param.char_id = charId;
  param.char_level = level;
  param.equip_items = std::move(equips);
  param.char_power = charPower;
  param.isGuildMember = chatData.isGuild_member;
  param.guild_name = chatData.guild_name;
  param.grade_in_guild = chatData.grade_in_guild;
  param.guild_mark = chatData.guild_mark;
}

void CommonMethod::CreateEventClosePopupUserInfo() {
  CreateEventControllInputLimitation(false, 0.1f);
  PostCommonEvent(ClosePopup_UserInfo);
}

void CommonMethod::CreateEventOpenPopupUserInfoDetail(const Receive_HeroOtherHeroInfo& data,
                                                      OnClickConfirm onConfirm) {
  auto& param = CommonPayload<EventParamPopupUserInfoDetail>(OpenPopup_UserInfo_Detail);
  param.onConfirmMethod = std::move(onConfirm);
  // Copies the whole reply, so the popup can keep it after the caller's object is gone.
  param.result_data_tcp = std::make_shared<const Receive_HeroOtherHeroInfo>(data);
}

void CommonMethod::CreateEventClosePopupLevelUpSimple() {
  PostCommonEvent(ClosePopup_LevelUp_Simple);
}

void CommonMethod::CreateEventClosePopupUserInfoDetail() {
  PostCommonEvent(ClosePopup_UserInfo_Detail);
}

void CommonMethod::CreateEventOpenPopup_SelectPlayerForPK() {
  PostCommonEvent(OpenPopup_SelectPlayerForPK);
}

void CommonMethod::CreateEventClosePopup_SelectPlayerForPK() {
  PostCommonEvent(ClosePopup_SelectPlayerForPK);
}
