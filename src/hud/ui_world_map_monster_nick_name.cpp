#include "hud/ui_world_map_monster_nick_name.h"

#include "combat/cameras/hero_camera.h"
#include "core/global_util.h"
#include "core/helpers/common_data.h"
#include "core/settings/edition.h"
#include "engine/base/number.h"
#include "engine/drawing/camera.h"
#include "hud/hud_widgets.h"
#include "hud/ui_hpbar.h"
#include "hud/yielding_tag.h"
#include "tables/local_text.h"

COMPONENT(UI_WorldMapMonsterNickName);

namespace {

constexpr Vec3 nickNameOffset{0, 0.2f, 0};
constexpr float kwFontSize = 14, fieldLineSpacing = 5;

} // namespace

void UI_WorldMapMonsterNickName::Describe(Kind<UI_WorldMapMonsterNickName>& kind) {
  using Self = UI_WorldMapMonsterNickName;
  kind.Order(HeroCamera::frameOrder + 1); // run after the camera has moved, or the tag lags behind the view
  kind.Widget("Base", &Self::obj_base);
  kind.Widget("Base/LabelGrade", &Self::label_grade);
  kind.Widget("Base/LabelNickname", &Self::label_name);
  kind.Widget("Base/UIHpBar", &Self::hpBar);
}

void UI_WorldMapMonsterNickName::OnCreate() {
  plainGradeColor = label_grade->color;
  if (IsKwEdition()) label_name->style.size = kwFontSize;
}

void UI_WorldMapMonsterNickName::OnLateFrame() {
  const Ref<InterfaceCamera> drawnBy = targetPos ? InterfaceCamera::Of(Object()) : nullptr;
  if (!drawnBy) return;
  if (mainCam)
    Object().SetPosition(drawnBy->FromScreen(mainCam->ToScreen(targetPos->Position() + nickNameOffset)));
  if (GlobalUtil::GetUseFreeCamera()) obj_base->SetActive(Object().Position().z >= 0);
}

void UI_WorldMapMonsterNickName::SetTargetPos(Ref<SceneObject> target) {
  targetPos = target;
  YieldingTag::Assign(Object(), target);
}

void UI_WorldMapMonsterNickName::SetInfo(Info info, bool _isMMO) {
  Begin(!IsKwEdition());
  SetFieldModeType(_isMMO);
  if (_isMMO) {
    ShowGrade(info);
    SetShown(label_grade, false);
    if (!IsKwEdition()) {
      info.nick_name = fmt::format("{}{}[-]\n{}\n", GetHexColorCode(label_grade->color), label_grade->Text(),
                                   info.nick_name);
    }
  }
  label_name->style.lineSpacing = fieldLineSpacing;
  SetName(info.nick_name);
}

void UI_WorldMapMonsterNickName::SetInfo_Single(const Info& info) {
  Begin(true);
  SetFieldModeType(true);
  SetName(info.nick_name);
  ShowGrade(info);
}

void UI_WorldMapMonsterNickName::SetHeroInfo(std::string_view name) {
  Begin(true);
  SetFieldModeType(true);
  SetShown(label_grade, false);
  SetName(name);
}

void UI_WorldMapMonsterNickName::Begin(bool showsBar) {
  const Ref<HeroCamera> view = HeroCamera::Current();
  mainCam = view ? view->GetMainCamera() : Camera::Main();
  hpBar->ResetHP();
  hpBar->UseThisUpdatePosition(false);
  SetShown(hpBar, showsBar);
}

void UI_WorldMapMonsterNickName::SetFieldModeType(bool shown) {
  SetDrawn(label_name, shown);
  SetShown(label_grade, shown);
}

void UI_WorldMapMonsterNickName::ShowGrade(const Info& info) {
  const std::string title = Text(fmt::format("IDS_Title_MobClass_{}", info.sub_class));
  label_grade->SetText(fmt::format("[[##]{0}] {1}", title, Text(info.tribe_text)));
  const auto& colors = CommonData::color_monster_grade;
  const bool isGraded = info.sub_class >= 1 && info.sub_class <= std::ssize(colors);
  label_grade->color = isGraded ? colors[info.sub_class - 1] : plainGradeColor;
}

void UI_WorldMapMonsterNickName::SetHp(int hp, int hpMax) {
  hpBar->SetHp(hp, hpMax);
}

void UI_WorldMapMonsterNickName::RecoveryHP(int hp, int hpMax) {
  hpBar->RecoveryHP(hp, hpMax);
}

void UI_WorldMapMonsterNickName::SetName(std::string_view name) {
  label_name->SetText(name);
}

std::string UI_WorldMapMonsterNickName::GetHexColorCode(const Color& color) {
  const auto byte = [](float channel) { return Truncate<std::uint8_t>(channel * 255); };
  return fmt::format("[{:02x}{:02x}{:02x}]", byte(color.r), byte(color.g), byte(color.b));
}
