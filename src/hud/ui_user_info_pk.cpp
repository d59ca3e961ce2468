// The panel in the player's frame that shows and changes whom the player may attack.
#include "combat/heroes/online_hero.h"
#include "combat/heroes/player_unit_controller2.h"
#include "core/helpers/common_data.h"
#include "core/helpers/log_mgr.h"
#include "hud/hud_hooks.h"
#include "hud/hud_widgets.h"
#include "hud/ui_user_info.h"
#include "net/send_request.h"
#include "net/world_map_packet_manager.h"
#include "protocol/field/player_kills.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"

namespace {

// One row per mode. `text` is a key of the text table, and `button` is the name of a child of the
// selection window.
struct PkMode {
  std::string_view icon;
  Color color;
  std::string_view text, button;
};

// The index is the mode number that the click handlers send, so the order matters: mode 2 is the
// third row, with icon_status_03 and the party and guild button.
constexpr PkMode modes[] = {
    {"icon_status_01", CommonData::color_pk_state_normal, "IDS_PKMode_PeaceTitle", "btn_PKMode_Normal"},
    {"icon_status_02", CommonData::color_pk_state_party, "IDS_PKMode_JudgeTitle", "btn_PKMode_Judgement"},
    {"icon_status_03", CommonData::color_pk_state_guild, "IDS_PKMode_ResolutionTitle",
     "btn_PKMode_ParyAndGuild"},
    {"icon_status_04", CommonData::color_pk_state_murderer, "IDS_PKMode_MurderTitle", "btn_PKMode_Murderer"}};

bool IsMode(int mode) {
  return mode >= 0 && mode < std::ssize(modes);
}

// A mode outside 0 to 3 falls back to row 0, so 7 gives the peace icon, colour and text instead of
// reading past the table.
const PkMode& ModeOf(int mode) {
  return modes[IsMode(mode) ? mode : 0];
}

} // namespace

std::string_view UI_UserInfo::GetPKModeSpriteName(int mode) {
  return ModeOf(mode).icon;
}

Color UI_UserInfo::GetPkStateColor(int mode) {
  return ModeOf(mode).color;
}

std::string UI_UserInfo::GetPkStateText(int mode) {
  return Text(ModeOf(mode).text);
}

// With a packet manager this only sends the request. The panel keeps the old mode until something
// calls ChangePKMode.
void UI_UserInfo::BtnPKModeChange(int pkMode) {
  if (!WorldMap_PacketManager::instance) return ChangePKMode(pkMode); // a showroom has no server to answer
  Request_Hero_PKMode request(WorldMap_CM_Protocol::FIELD_CM_HERO_PKMODE);
  // The request carries the mode in one byte, which is enough for the 0 to 3 that the click
  // handlers pass.
  request.pkMode = static_cast<std::uint8_t>(pkMode);
  SendRequest(request);
}

void UI_UserInfo::ReceivePKModeChange(int pkMode) {
  if (OwnFieldHero()) ChangePKMode(pkMode);
}

// For an unknown mode the icon, colour and text become those of mode 0, but the selection frame
// stays where it was, because PkModeSelectCurser returns early.
void UI_UserInfo::ChangePKMode(int pkMode) {
  pkIcon->SetName(GetPKModeSpriteName(pkMode));
  pkText->color = GetPkStateColor(pkMode);
  pkText->SetText(GetPkStateText(pkMode));
  PkModeSelectCurser(pkMode);
}

void UI_UserInfo::PkModeSelectCurser(int mode) {
  // Uses IsMode and not the fallback in ModeOf, so that a wrong number is logged and doesn't move
  // the frame to the peace button.
  if (!IsMode(mode)) return LogMgr::LogWarning(LogEnum::Default, "Not Found Child Transform. path = {0}", "");
  const auto window = Object().Find("PK_Mode/SelectWindow");
  window->Find("spt_SelectFrame")->SetPosition(window->Find(ModeOf(mode).button)->Position());
}

void UI_UserInfo::OnClickPkStateChange() {
  OpenPkWindow();
}
