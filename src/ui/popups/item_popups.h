/*
 * Declares the requests for item popups, so that callers need neither the events nor the payload
 * types. Lists and shared pointers are taken by value: a caller that is done with them can move
 * them in, and others keep their own share.
 */
#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "core/events/callbacks.h"
#include "core/events/popup_types.h"
#include "engine/base/math.h"

namespace CommonClass {
struct ItemInfo;
}
struct BaseEquipItem;
struct BaseItem;
// The fixed underlying type lets the enums be passed by value without their enumerators. It must
// agree with the definitions, or the compiler rejects code that sees both.
enum class ItemKind : std::int32_t;
enum class WealthType : std::int32_t;

// Functions that open and close popups with items that are shown, gained or chosen.
namespace CommonMethod {

void CreateEventOpenDirectGetItem(std::vector<std::shared_ptr<CommonClass::ItemInfo>> listItems,
                                  OnClickConfirm onConfirm = {});
void CreateEventOpenDirectGetItem_Roulette(std::vector<std::shared_ptr<CommonClass::ItemInfo>> listItems,
                                           OnClickConfirm onConfirm = {});
void CreateEventOpenPopupReward(std::shared_ptr<CommonClass::ItemInfo> info);
void CreateEventClosePopupReward();
void CreateEventOpenPopupCombineResult(std::shared_ptr<BaseEquipItem> beforeInfo,
                                       std::shared_ptr<BaseEquipItem> afterInfo);
void CreateEventClosePopupCombineResult();
void CreateEventOpenPopupDetailItem(std::shared_ptr<BaseEquipItem> info, const Vec3& popupPos,
                                    std::vector<ItemKind> listEquipSetTypes = {},
                                    OnClickConfirm onConfirm = {});
// The static type of the pointer picks the overload, so a bare nullptr is ambiguous and doesn't
// compile.
void CreateEventOpenPopupSimpleItem(std::shared_ptr<BaseEquipItem> info, const Vec3& popupPos,
                                    OnClickConfirm onConfirm = {});
void CreateEventOpenPopupSimpleItem(std::shared_ptr<BaseItem> info, const Vec3& popupPos,
                                    OnClickConfirm onConfirm = {});
// Serves both overloads, because they post the same opening event.
void CreateEventClosePopupSimpleItem();
void CreateEventOpenSelectUseItem(ePopupSelectItemType popupType,
                                  std::shared_ptr<CommonClass::ItemInfo> itemInfo, WealthType wealthType,
                                  OnClickCancel onClose = {});

} // namespace CommonMethod
