/*
 * Declares the requests by which other code opens and closes hero popups, without showing it the
 * popups themselves.
 */
#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "core/events/callbacks.h"

// Declarations are enough for parameters taken by reference or through shared_ptr. A caller that
// builds or reads such an object needs its full definition.
struct BaseEquipItem;
struct CharacterStatus;
struct ChatUserInfoData;
struct LevelUpParam;
struct Receive_HeroOtherHeroInfo;

// Functions that open and close popups about heroes: the player's own ones and others.
namespace CommonMethod {

void CreateEventClosePopupLevelUpSimple();
void CreateEventOpenPopupUserInfo(const ChatUserInfoData& chatData, const CharacterStatus& charStatus,
                                  OnClickConfirm onConfirm = {});
void CreateEventOpenPopupUserInfo(const ChatUserInfoData& chatData, std::int32_t charId, std::int32_t level,
                                  std::vector<std::shared_ptr<BaseEquipItem>> equips, float charPower,
                                  OnClickConfirm onConfirm = {});
// Also lowers the cover that both overloads raise. The close event by itself carries no such
// request.
void CreateEventClosePopupUserInfo();
void CreateEventOpenPopupUserInfoDetail(const Receive_HeroOtherHeroInfo& data, OnClickConfirm onConfirm = {});
void CreateEventClosePopupUserInfoDetail();
void CreateEventOpenPopup_SelectPlayerForPK();
void CreateEventClosePopup_SelectPlayerForPK();

} // namespace CommonMethod
