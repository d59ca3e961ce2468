/*
 * Registers the messages for video rewards and coupons. Watching a video has no reply and the
 * reward list has no request; the two exchanges that claim something are marked Costs.
 */
#include "protocol/account/adverts_and_coupons.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddAdvertAndCouponMessages(MessageTable& table) {
  table.Add<RequestAdWatch>({CM_ADVERTISEMENT_WATCH});
  table.Add<RequestAdReward, ReceiveAdReward>({{CM_ADVERTISEMENT_REWARD, SM_ADVERTISEMENT_REWARD}}, Costs);
  table.Add<ReceiveAdRewardList>({SM_ADVERTISEMENT_REWARD_LIST});
  table.Add<Request_Coupon_Use, Receive_Coupon_Use>({{CM_COUPON_USE, SM_COUPON_USE}}, Costs);
}
