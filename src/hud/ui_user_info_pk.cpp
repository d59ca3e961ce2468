#include "core/helpers/common_data.h"
#include "engine/scene/assets.h"
#include "hud/hud_widgets.h"
#include "hud/ui_user_info.h"
#include "net/send_request.h"
#include "protocol/field/player_kills.h"
#include "protocol/wire/protocol_ids.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/panels/ui_world_map_pk.h"
#include "world/windows/ui_world_map.h"

namespace {

struct PkMode {
  std::string_view icon;
  Color color;
  std::string_view text, button;
};

PkMode ModeOf(int mode) {
  static constexpr PkMode modes[] = {
      {"icon_status_01", CommonData::color_pk_state_normal, "평화", "PK_Mode/SelectWindow/btn_PKMode_Normal"},
      {"icon_status_02", CommonData::color_pk_state_party, "심판",
       "PK_Mode/SelectWindow/btn_PKMode_Judgement"},
      {"icon_status_03", CommonData::color_pk_state_guild, "결의",
       "PK_Mode/SelectWindow/btn_PKMode_ParyAndGuild"},
      {"icon_status_04", CommonData::color_pk_state_murderer, "살의",
       "PK_Mode/SelectWindow/btn_PKMode_Murderer"},
  };
  if (mode >= 0 && mode < std::ssize(modes)) return modes[mode];
  return {modes[0].icon, modes[0].color, modes[0].text, {}};
}

void Warn(std::string_view message) {
  LogMgr::LogWarning(LogEnum::Default, message);
}

} // namespace

std::string_view UI_UserInfo::GetPKModeSpriteName(int mode) {
  return ModeOf(mode).icon;
}

Color UI_UserInfo::GetPkStateColor(int mode) {
  return ModeOf(mode).color;
}

std::string_view UI_UserInfo::GetPkStateText(int mode) {
  return ModeOf(mode).text;
}

void UI_UserInfo::BtnPKModeChange(int _pkMode) {
  Request_Hero_PKMode request(WorldMap_CM_Protocol::FIELD_CM_HERO_PKMODE);
  request.pkMode = static_cast<std::uint8_t>(_pkMode);
  SendRequest(request);
}

void UI_UserInfo::ReceivePKModeChange(int _pkMode) {
  const auto field = WorldMap_FieldManager::instance;
  if (!field || !field->GetLocalPlayerController()) return Warn("Not Found Local Player Controller");
  ChangePKMode(_pkMode);
}

void UI_UserInfo::ChangePKMode(int _pkMode) {
  const auto button = Object().Find("PK_Mode/btn_ModeChange");
  if (!button) return Warn("Not Found Pk Mode State Button. path = {Pk_Mode/spt_Background/lbl_CurrentMode}");
  const auto icon = button->Find("spt_PKModeIcon");
  if (!icon) return Warn("Not Found Mode Icon Transform.");
  const auto sprite = icon->Get<Sprite>();
  if (!sprite) return Warn("Not Found Mode Icon Sprite");
  sprite->SetName(GetPKModeSpriteName(_pkMode));

  const auto label = button->GetBelow<Label>(true);
  if (!label) return Warn("Not Found UILabel");
  label->color = GetPkStateColor(_pkMode);
  label->SetText(GetPkStateText(_pkMode));
  PkModeSelectCurser(_pkMode);
}

void UI_UserInfo::PkModeSelectCurser(int mode) {
  const std::string_view path = ModeOf(mode).button;
  const Ref<SceneObject> button = path.empty() ? nullptr : Object().Find(path);
  if (!button) return Warn(fmt::format("Not Found Child Transform. path = {0}", path));
  const auto cursor = Object().Find("PK_Mode/SelectWindow/spt_SelectFrame");
  if (!cursor) return Warn("Not Found Curser Transform");
  cursor->SetPosition(button->Position());
}

void UI_UserInfo::OnClickPkStateChange() {
  if (!UI_WorldMap::instance) return;
  const auto original = LoadTemplate("Prefabs/OutGame/OutGame_Common/PkMode");
  if (!original) return;
  const auto window = original->CopyUnder(UI_WorldMap::instance->Object(), SceneObject::Place::Zero);
  if (const auto modes = window->Get<UI_WorldMap_PK>()) modes->Initialize();
}
