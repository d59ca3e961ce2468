/*
 * Lets callers announce places, stage results and bosses without knowing the windows that show
 * them. The functions return nothing, so a caller can't learn from them whether a popup has
 * appeared.
 */
#pragma once
#include <cstdint>
#include <string_view>

#include "core/events/callbacks.h"
#include "core/events/popup_types.h"
#include "engine/base/math.h"

// A declaration is enough for a reference. Callers that build a message need its full type.
struct ChatMessage;

// Functions that open and close popups about places, stages and bosses.
namespace CommonMethod {

void CreateEventOpenPopupAreaName(std::int32_t regionCode, const Vec3& pos, NameType nameType);
void CreateEventClosePopupAreaName();
void CreateEventOpenPopupFieldName(std::int32_t wayPointIndex);
void CreateEventOpenPopupStageStart(std::string_view top, std::string_view bottom,
                                    VoidVoidDelegate complete = {});
void CreateEventClosePopupStageStart();
void CreateEventOpenPopupCount(std::int32_t count);
// Also raises a touch cover, which CreateEventClosePopupVictory lowers. The defeat popup works the
// same way.
void CreateEventOpenPopupVictory(OnClickConfirm onConfirm);
void CreateEventClosePopupVictory();
void CreateEventOpenPopupDefeat(OnClickConfirm onConfirm);
void CreateEventClosePopupDefeat();
void CreateEventOpenMonsterAdvent(std::string_view monsterIconSprite, std::string_view title,
                                  std::string_view desc, VoidVoidDelegate moveDelete = {});
void CreateEventOpenRandomBoss(std::string_view notice);
void CreateEventOpenRandomBossShow(const ChatMessage& chatmessage);
void CreateEventCloseRandomBossShow();

} // namespace CommonMethod
