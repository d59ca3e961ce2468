/*
 * Fills the card in two steps. `InitUserInfo` shows what the caller knows and sends a request, and
 * `Complete` adds the rest when the answer comes. `shown` ties the two together: an answer counts
 * only if its nickname matches. Figures are created once per class and kept in `models`, where
 * `curCharModelId` picks the visible one.
 */
#include "features/chat/ui_chatting_user_info.h"

#include "combat/heroes/player_parts.h"
#include "engine/animation/mesh_model.h"
#include "engine/drawing/text_layout.h"
#include "engine/scene/kind.h"
#include "engine/widgets/label.h"
#include "features/chat/chat_requests.h"
#include "gear/hero/character_view.h"
#include "gear/hero/worn_pieces.h"
#include "player/stats/character_status.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "ui/widgets/ui_character_rotate.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_Chatting_UserInfo);

void UI_Chatting_UserInfo::Describe(Kind<UI_Chatting_UserInfo>& kind) {
  using Self = UI_Chatting_UserInfo;
  kind.Widget("Frame/lb_nick_name", &Self::nickNameLabel);
  kind.Widget("Frame/Group_CharInfo/lb_lv_value", &Self::levelValueLabel);
  kind.Widget("Frame/Group_CharInfo/lb_char_name", &Self::modelNameLabel);
  kind.Widget("Frame/Group_CharInfo/lb_char_power", &Self::powerLabel);
  kind.Widget("Frame/Equips", &Self::worn);
  kind.Widget("CharacterCamera/Place", &Self::place);
  kind.Operation("ResetUserInfo", &Self::ResetUserInfo);
  kind.Operation("OnPressFigure", &Self::OnPressFigure);
}

void UI_Chatting_UserInfo::OnDisable() {
  backEntry.Remove();
  ResetModel();
  // With the name cleared, `Complete` turns away an answer that arrives after the card has closed.
  shown.clear();
}

void UI_Chatting_UserInfo::InitUserInfo(std::int32_t heroClass, const std::string& nickname) {
  Object().SetActive(true);
  ShowClass(heroClass);
  nickNameLabel->SetText(EscapeMarkup(nickname));
  // Until the answer arrives, the level, power and equipment of the last partner would otherwise
  // stand beside the new name.
  levelValueLabel->SetText("");
  powerLabel->SetText("");
  worn->Show({});
  shown = nickname;
  backEntry.Open(UI_POPUP_STATE::NONE, {this, &UI_Chatting_UserInfo::Hide});
  SendChatMessage_CharacterInfo(nickname);
}

void UI_Chatting_UserInfo::ShowClass(std::int32_t heroClass) {
  // Must come first. Once `SetModel` has changed `curCharModelId`, `Figure` no longer finds the
  // old figure to hide.
  ResetModel();
  SetModel(heroClass);
  modelNameLabel->SetText(CommonMethod::GetJobName(heroClass));
}

// Shows the server's answer. The partner may lead another hero now than when he whispered.
bool UI_Chatting_UserInfo::Complete(const std::string& nickname, const CharacterStatus& hero) {
  if (shown != nickname) return false;
  if (hero.ID != curCharModelId) ShowClass(hero.ID);
  SetLevel(hero.Level);
  SetPower(static_cast<int>(hero.TotalPower));
  worn->Show(hero.Equip);
  if (const auto parts = Figure() ? Figure()->Get<PlayerParts>() : nullptr)
    parts->ChangeParts(E_CHARACTER{hero.ID}, hero.Equip);
  return true;
}

void UI_Chatting_UserInfo::SetModel(std::int32_t heroClass) {
  Ref<SceneObject>& figure = models[heroClass];
  // If creation fails, the entry stays empty, so the next call for this class tries again.
  // `curCharModelId` stays 0 in that case.
  if (!figure) figure = CreateCharacter_View(heroClass, true);
  if (!figure) return;
  curCharModelId = heroClass;
  figure->SetParent(place, KeepPose::Local);
  figure->SetLayerOfAll(LayerNamed("Chatting"));
  figure->SetLocalPosition(Vec3(0));
  figure->SetLocalEuler({0, 180, 0});
  figure->SetLocalScale(Vec3(1));
  if (const auto bones = FindWidget<Model>(*figure, "root_bone")) bones->SetEnabled(false);
  // Figures are reused for other players of the same class. The zeros replace what the last one
  // wore, until `Complete` passes the real pieces.
  if (const auto parts = figure->Get<PlayerParts>())
    parts->ChangeParts(E_CHARACTER{heroClass}, std::array<std::uint32_t, 4>{});
  if (const auto turning = figure->Get<UI_CharacterRotate>()) turning->ActiveRotate();
  figure->SetActive(true);
}

void UI_Chatting_UserInfo::ResetModel() {
  SetShown(Figure(), false);
  curCharModelId = 0;
}

void UI_Chatting_UserInfo::OnPressFigure() {
  if (const auto turning = Figure() ? Figure()->Get<UI_CharacterRotate>() : nullptr) turning->OnPointerDown();
}

void UI_Chatting_UserInfo::SetPower(int power) {
  powerLabel->SetText(fmt::format("{} {}", Text("IDS_Status_Power"), CommonMethod::GetCommaText(power)));
}

void UI_Chatting_UserInfo::SetLevel(int level) {
  levelValueLabel->SetText(fmt::format("{}.", level));
}
