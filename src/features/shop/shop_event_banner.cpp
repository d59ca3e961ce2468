/*
 * Fills the banner from the buff that RunningShopEvent() returns, and hides it if there is none or
 * its type is NONE. Show() can be called again after each Change::Shop, which the countdown also
 * sends at its end.
 */
#include "features/shop/shop_event_banner.h"

#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/shop/shop_event.h"
#include "tables/local_text.h"
#include "tables/rows/status_tables.h"
#include "ui/widgets/countdown.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(ShopEventBanner);

void ShopEventBanner::Describe(Kind<ShopEventBanner>& kind) {
  kind.Widget("LB_EventDesc", &ShopEventBanner::description);
  kind.Widget("LB_Time", &ShopEventBanner::time);
  kind.Widget("Icon", &ShopEventBanner::icon);
}

void ShopEventBanner::Show() {
  const auto* event = RunningShopEvent();
  const auto type = event ? SpecialEventBuffType{event->buffType} : SpecialEventBuffType::NONE;
  Object().SetActive(type != SpecialEventBuffType::NONE);
  // After this line `event` can't be null, since a type other than NONE comes only from a buff.
  if (type == SpecialEventBuffType::NONE) return;
  description->SetText(
      Text(type == SpecialEventBuffType::DISCOUNT ? "IDS_Event_Buff_Title_01" : "IDS_Event_Buff_Title_02"));
  CommonMethod::SetSprite(icon, event->buffIcon);
  time->text = [](const TimeLeft& left) {
    // Pads the number with zeros to at least `digits`: 4 hours become "04", but 3 days stay "3".
    const auto part = [](std::string_view key, std::int64_t number, int digits) {
      return Text(key, fmt::format("{:0{}}", number, digits));
    };
    return fmt::format("{} {} {} {}", part("IDS_Time_Day", left.days, 1),
                       part("IDS_Time_Hour", left.hours, 2), part("IDS_Time_Minute", left.minutes, 2),
                       part("IDS_Time_Second", left.seconds, 2));
  };
  CountDownShopEvent(*time);
}
