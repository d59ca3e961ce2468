// Handlers of the server's messages about the growth of the guild's units. GuildData stores the units.
#include "features/guild_strength/ui_guild_strength_management_manager.h"
#include "net/packet_handlers.h"
#include "player/account/user_info.h"
#include "player/records/guild_records.h"
#include "player/social/guild_data.h"
#include "protocol/guild/guild_strength.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/popups/alerts.h"

namespace {

using enum WorldMap_SM_Protocol;

// The instance can be null, and then the new data is stored without a redraw.
void ShowChange() {
  if (UI_GuildStrengthManagementManager::instance) UI_GuildStrengthManagementManager::instance->Refresh();
}

// Replaces the unit with the same id, or appends it if the guild's list lacks it. Without a tower
// container it returns early, so neither the target units nor the screen are updated.
void Keep(const CSPACKET_Guild_War_Unit& update) {
  const auto towers = GuildData::GetGuildTowerInfoDataContainer();
  if (!towers) return;
  auto& units = towers->guildWarUnitList;
  const RES_GuildWarUnitEntity unit(update);
  const auto known = std::ranges::find(units, unit.warUnitId, &RES_GuildWarUnitEntity::warUnitId);
  // The cast gives both branches the type void, as push_back returns nothing.
  known == units.end() ? units.push_back(unit) : static_cast<void>(*known = unit);
  GuildData::SetTargetMercenary(units);
  ShowChange();
}

void HandleInjection(const Receive_Guild_Injection_Unit& reply) {
  // The daily allowance must be stored before Keep, because Keep redraws the screen at its end.
  if (const auto towers = GuildData::GetGuildTowerInfoDataContainer())
    towers->characterInjectionEntity = RES_CharacterInjectionEntity(reply.m_CharUnitInjection);
  Keep(reply.m_WarUnitInfo);
}

void HandleLevelUp(const Receive_Guild_Level_Up_Unit& reply) {
  const CSPACKET_Guild_Wealth_Info& paid = reply.m_WealthInfo;
  // Stores the wealth first, so that the redraw in Keep happens with both changes in place.
  UserInfo::instance().SetGoods(WealthType{static_cast<std::int32_t>(paid.wealthType)},
                                static_cast<std::int64_t>(paid.amount));
  Keep(reply.m_GuildWarUnit);
  ShowTooltipText("IDS_GuildWar_Msg_LevelUp");
}

void HandleUnlock(const Receive_Guild_Unlock_Unit& reply) {
  Keep(reply.m_GuildWarUnit);
  // Any kind other than Soldier gets the general's text.
  const bool isSoldier = reply.m_GuildWarUnit.warUnitType == static_cast<int>(GuildStrengthType::Soldier);
  ShowTooltipText(isSoldier ? "SysMsg_got_soldiers" : "SysMsg_got_general");
}

void HandleTarget(const Receive_Guild_Setting_Unit& reply) {
  // GuildData takes in the whole reply here, so Keep isn't needed and only the redraw remains.
  GuildData::SetData(reply);
  ShowChange();
}

// Constructing this constant at program start hands over the function that ties each message id to
// its handler.
const PacketFamily strength(PacketFamily::Everywhere, [](PacketHandlers& handlers) {
  handlers.On<Receive_Guild_Injection_Unit>({SM_GUILD_INJECTION_UNIT}, HandleInjection);
  handlers.On<Receive_Guild_Level_Up_Unit>({SM_GUILD_LEVEL_UP_UNIT}, HandleLevelUp);
  handlers.On<Receive_Guild_Unlock_Unit>({SM_GUILD_UNLOCK_UNIT}, HandleUnlock);
  handlers.On<Receive_Guild_Setting_Unit>({SM_GUILD_SETTING_UNIT}, HandleTarget);
});

} // namespace
