// The player's currencies.
#include "core/events/notices.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "gear/bag/ui_char_management.h"
#include "player/account/user_info.h"
#include "protocol/field/combat.h"
#include "protocol/hero/hero.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/table_manager.h"
#include "world/field/world_map_field_manager.h"
#include "world/gadgets/world_map_gaget_manager.h"
#include "world/messages/receivers.h"
#include "world/windows/ui_world_map_field_drop.h"

namespace {

using enum WorldMap_SM_Protocol;

// Warns in the chat when a currency nears its cap.
void ShowWealthMaxSizeMessage(WealthType type) {
  const auto* row = TableManager::instance->tableDataWealth.GetData(static_cast<std::int32_t>(type));
  // Besides missing rows and currencies without a warning, this stops a cap below 1, which would
  // make the division below meaningless.
  if (!row || !row->use_max_masseage || row->max_amount < 1) return;
  const auto held = static_cast<double>(UserInfo::instance().GetGoods(type));
  // Holding 850 of at most 1000 gives 85, which is past the threshold of 80 and leads to a
  // warning.
  const double percent = held / static_cast<double>(row->max_amount) * 100;
  if (percent < 80) return;
  // The percentage is cut, not rounded: 99.9 is shown as 99. From 100 on, the other text is used,
  // which takes no number.
  PostSystemNoticeBelowWindows(percent < 100
                                   ? Text(row->wealth_usage, std::to_string(static_cast<int>(percent)))
                                   : Text(row->wealth_usage100));
}

// The mining display is refreshed even for a gain of 0 or less; the notice and the sound need a
// real gain.
void ShowMiningGain(std::int64_t gain) {
  if (UI_CharManagement::instance) UI_CharManagement::instance->UpdateMineExp();
  if (gain <= 0) return;
  CommonMethod::CreateEventOpenSystemNotice(Text("IDS_System_MineSkillUp", std::to_string(gain)));
  SoundManager::Play(SoundDefine::FX::IMPACT_ESSENCE_USE);
}

// Shows the player what he has gained in a field.
void ShowGain(WealthType type, std::int64_t gain) {
  // Reads the amount from UserInfo, so the new total must already be stored. The test is for any
  // change, so a loss that leaves the player above 80 percent warns too.
  if (gain != 0) ShowWealthMaxSizeMessage(type);
  if (type == WealthType::PKGold && UI_WorldMap_FieldDrop::instance)
    UI_WorldMap_FieldDrop::instance->DropWealth(type, gain);
  if (type == WealthType::MinePoint) ShowMiningGain(gain);
}

void Keep(const Receive_Hero_Wealth_Info& wealth) {
  UserInfo& user = UserInfo::instance();
  const auto type = static_cast<WealthType>(wealth.wealth_id);
  // The message carries the new total, so the gain is worked out from the old one: 300 held and
  // 500 sent give 200. This must happen before SetGoods, or the difference would be 0.
  const auto gain = static_cast<std::int64_t>(wealth.final_value - user.GetGoods(type));
  user.SetGoods(type, wealth.final_value);
  // Outside a field the total is stored without any display.
  if (WorldMap_FieldManager::instance) ShowGain(type, gain);
}

void AddPurse(PacketHandlers& handlers) {
  handlers.On<Receive_Hero_Wealth_Info>({SM_HERO_WEALTH_INFO}, Keep);
  handlers.On<Receive_Hero_Wealth_Point_Info>({SM_HERO_WEALTH_POINT_INFO}, [](const auto& points) {
    UserInfo::instance().SetGoodsPoint(static_cast<WealthType>(points.wealth_id), points.cur_value,
                                       points.final_value);
  });
}

void AddWealthInField(PacketHandlers& handlers) {
  handlers.On<Receive_CrystalChanged>({FIELD_SM_HERO_CRYSTALCHANGED}, [](const auto& crystals) {
    // Stores the total directly instead of going through Keep, so no gain and no warning about the
    // cap is shown.
    UserInfo::instance().SetGoods(WealthType::Crystal, crystals.finalCrystal);
  });
  handlers.On<Receive_CollectReward>({FIELD_SM_HERO_REWARD_COLLECT}, [](const auto& reward) {
    // Relies on the field manager existing while messages of the Field family arrive. Without a
    // gadget manager the reward isn't shown.
    if (const auto gadgets = WorldMap_FieldManager::instance->gadgetMgr) gadgets->ShowCollectReward(reward);
  });
}

// This family isn't tied to a field, which is why Keep has to test for the field manager.
const PacketFamily purse(PacketFamily::Everywhere, AddPurse);
const PacketFamily wealthInField(PacketFamily::Field, AddWealthInField);

} // namespace
