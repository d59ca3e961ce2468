/*
 * Posts the events behind the popups about places, stage results and bosses. Functions with
 * several values fill the payload of their event through a reference, the others post one value or
 * none. Victory and defeat also raise a touch cover when they open and lower it when they close,
 * so their two functions belong together.
 */
#include "ui/popups/stage_popups.h"

#include "core/events/common_event.h"
#include "core/events/common_event_bus.h"
#include "core/events/event_params.h"
#include "player/social/chat_records.h"
#include "ui/popups/questions.h"

using enum CommonEvent;

void CommonMethod::CreateEventOpenPopupAreaName(std::int32_t regionCode, const Vec3& pos, NameType nameType) {
  auto& param = CommonPayload<EventParamPopupAreaName2>(OpenPopup_AreaName);
  param.regionCode = regionCode;
  param.pos = pos;
  param.type = nameType;
}

// Fills EventParamPopupAreaName, while the area popup takes EventParamPopupAreaName2. The two
// payloads aren't interchangeable: this one holds the index of a way point instead of a region and
// a position.
void CommonMethod::CreateEventOpenPopupFieldName(std::int32_t wayPointIndex) {
  auto& param = CommonPayload<EventParamPopupAreaName>(OpenPopup_FieldName);
  param.WP_IDX = wayPointIndex;
  param.type = NameType::NONE;
}

void CommonMethod::CreateEventOpenPopupStageStart(std::string_view top, std::string_view bottom,
                                                  VoidVoidDelegate complete) {
  auto& param = CommonPayload<EventParamPopupStageStart>(OpenPopup_StageStart);
  param.Top = top;
  param.Bottom = bottom;
  param.onCompleteAction = std::move(complete);
}

// The cover comes with the popup, so end it with CreateEventClosePopupVictory. Posting
// ClosePopup_Victory alone says nothing to the cover.
void CommonMethod::CreateEventOpenPopupVictory(OnClickConfirm onConfirm) {
  CommonPayload<EventParamPopupVictory>(OpenPopup_Victory).onConfirmMethod = std::move(onConfirm);
  CreateEventControllInputLimitation(true, 0.4f);
}

void CommonMethod::CreateEventClosePopupVictory() {
  PostCommonEvent(ClosePopup_Victory);
  CreateEventControllInputLimitation(false, 0.1f);
}

void CommonMethod::CreateEventOpenPopupDefeat(OnClickConfirm onConfirm) {
  CommonPayload<EventParamPopupDefeat>(OpenPopup_Defeat).onConfirmMethod = std::move(onConfirm);
  CreateEventControllInputLimitation(true, 0.4f);
}

// Lowers the cover that CreateEventOpenPopupDefeat has raised, so call it even if nothing else is
// left to do after the defeat.
void CommonMethod::CreateEventClosePopupDefeat() {
  PostCommonEvent(ClosePopup_Defeat);
  CreateEventControllInputLimitation(false, 0.1f);
}

void CommonMethod::CreateEventOpenMonsterAdvent(std::string_view monsterIconSprite, std::string_view title,
                                                std::string_view desc, VoidVoidDelegate moveDelete) {
  auto& param = CommonPayload<EventParamMonsterAdvent>(OpenMonsterAdvent);
  param.monster_icon_sprite = monsterIconSprite;
  param.title = title;
  param.desc = desc;
  param.move_delete = std::move(moveDelete);
}

// Takes only the picture, the text and the boss's region from the chat message.
void CommonMethod::CreateEventOpenRandomBossShow(const ChatMessage& chatmessage) {
  auto& param = CommonPayload<EventParamRandomBoss>(OpenTooltip_RandomBossShow);
  param.thumbnail_path = chatmessage.m_monsterthumbnail_path;
  param.message = chatmessage.m_message;
  param.m_bossId = chatmessage.m_randomBossRegionId;
}

// Doesn't end the announcement of CreateEventOpenRandomBoss, which has a closing event of its own.
void CommonMethod::CreateEventCloseRandomBossShow() {
  PostCommonEvent(CloseTooltip_RandomBossShow);
}

void CommonMethod::CreateEventClosePopupAreaName() {
  PostCommonEvent(ClosePopup_AreaName);
}

void CommonMethod::CreateEventClosePopupStageStart() {
  PostCommonEvent(ClosePopup_StageStart);
}

void CommonMethod::CreateEventOpenPopupCount(std::int32_t count) {
  PostCommonEvent(OpenPopup_Count, count);
}

// UI_Tooltip_RandomBoss listens for this event. While a window is open, it passes the text on to
// the usual tooltip.
void CommonMethod::CreateEventOpenRandomBoss(std::string_view notice) {
  PostCommonEvent(OpenTooltip_RandomBossBeforShow, notice);
}
