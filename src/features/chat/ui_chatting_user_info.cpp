#include "features/chat/ui_chatting_user_info.h"

#include "combat/heroes/player_parts.h"
#include "core/common_method.h"
#include "engine/animation/mesh_model.h"
#include "engine/drawing/text_layout.h"
#include "engine/scene/kind.h"
#include "engine/widgets/label.h"
#include "features/bag/ui_equip_item_slot.h"
#include "player/account/user_info.h"
#include "tables/local_text.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_Chatting_UserInfo);

namespace {

constexpr Vec3 place{0.03f, -0.59f, 0.4f};

} // namespace

void UI_Chatting_UserInfo::Describe(Kind<UI_Chatting_UserInfo>& kind) {
  using Self = UI_Chatting_UserInfo;
  kind.Widget("lb_nick_name", &Self::lb_nickName);
  kind.Widget("Group_CharInfo/lb_lv_value", &Self::lb_level_value);
  kind.Widget("Group_CharInfo/lb_char_name", &Self::lb_modelName);
  kind.Widget("Group_CharInfo/lb_char_power", &Self::lb_power);
  kind.Member("listEquips", &Self::listEquips);
}

void UI_Chatting_UserInfo::InitUserInfo(std::int32_t heroClass, std::string_view nickname) {
  ResetUserInfo();
  SetModel(heroClass);
  lb_nickName->SetText(AsTyped(nickname));
  lb_modelName->SetText(CommonMethod::GetJobName(heroClass));
  for (const Ref<UI_EquipItemSlot>& slot : listEquips) slot->SetSlot(nullptr);
}

void UI_Chatting_UserInfo::SetModel(std::int32_t heroClass) {
  Ref<SceneObject>& figure = dicModels[heroClass];
  if (!figure) figure = UserInfo::CreateCharacter_View(heroClass, true);
  if (!figure) return;
  curCharModelId = heroClass;
  figure->SetParent(Object(), KeepPose::Local);
  figure->SetLayerOfAll(LayerNamed("Chatting"));
  figure->SetLocalPosition(place);
  figure->SetLocalEuler({0, 180, 0});
  figure->SetLocalScale(Vec3(1));
  if (const auto bones = FindWidget<Model>(*figure, "root_bone")) bones->SetEnabled(false);
  if (const auto parts = figure->Get<PlayerParts>())
    parts->ChangeParts(E_CHARACTER{heroClass}, std::array<std::uint32_t, 4>{});
  figure->SetActive(true);
}

void UI_Chatting_UserInfo::ResetUserInfo() {
  SetShown(dicModels[curCharModelId], false);
  curCharModelId = 0;
}

void UI_Chatting_UserInfo::SetPower(int power) {
  lb_power->SetText(fmt::format("{} {}", Text("IDS_Status_Power"), power));
}

void UI_Chatting_UserInfo::SetLevel(int level) {
  lb_level_value->SetText(fmt::format("{}.", level));
}
