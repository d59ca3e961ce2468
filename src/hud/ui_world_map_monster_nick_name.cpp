/*
 * Keeps a tag with name, grade and health bar over a unit in the world. One of the SetInfo
 * functions or SetHeroInfo fills the tag, and each calls Begin first to pick the camera and reset
 * the bar. SetTargetPos names the unit to follow, and OnLateFrame then moves the tag there every
 * frame. Until a target is set, the tag isn't moved.
 */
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
  kind.Widget("Base", &Self::baseObject);
  kind.Widget("Base/LabelGrade", &Self::gradeLabel);
  kind.Widget("Base/LabelNickname", &Self::nameLabel);
  kind.Widget("Base/UIHpBar", &Self::hpBar);
}

void UI_WorldMapMonsterNickName::OnCreate() {
  // Saved before ShowGrade can tint the label, so that a monster without a listed grade gets the
  // template's colour back.
  plainGradeColor = gradeLabel->color;
  if (IsKwEdition()) nameLabel->style.size = kwFontSize;
}

void UI_WorldMapMonsterNickName::OnLateFrame() {
  const Ref<InterfaceCamera> drawnBy = targetPos ? InterfaceCamera::Of(Object()) : nullptr;
  if (!drawnBy) return;
  // The main camera turns the raised world position into a screen point, and the interface camera
  // turns that into a place for the tag.
  if (mainCam)
    Object().SetPosition(drawnBy->FromScreen(mainCam->ToScreen(targetPos->Position() + nickNameOffset)));
  // A free camera can turn away from the unit, and a negative z hides the tag then. Only the child
  // is switched, so this object itself stays active.
  if (GlobalUtil::GetUseFreeCamera()) baseObject->SetActive(Object().Position().z >= 0);
}

void UI_WorldMapMonsterNickName::SetTargetPos(Ref<SceneObject> target) {
  targetPos = target;
  YieldingTag::Assign(Object(), target);
}

// `info` is taken by value because the name is rewritten below. Outside a field, both labels are
// hidden, though the name is still set.
void UI_WorldMapMonsterNickName::SetInfo(Info info, bool isMMO) {
  Begin(!IsKwEdition());
  SetFieldModeType(isMMO);
  if (isMMO) {
    // Fills the grade label even though the next line hides it, because its text and colour are
    // read to build the first line of the name.
    ShowGrade(info);
    SetShown(gradeLabel, false);
    if (!IsKwEdition()) {
      info.nick_name = fmt::format("{}{}[-]\n{}\n", GetHexColorCode(gradeLabel->color), gradeLabel->Text(),
                                   info.nick_name);
    }
  }
  nameLabel->style.lineSpacing = fieldLineSpacing;
  SetName(info.nick_name);
}

// Unlike SetInfo, this shows the bar in every edition and keeps the grade in its own label.
void UI_WorldMapMonsterNickName::SetInfo_Single(const Info& info) {
  Begin(true);
  SetFieldModeType(true);
  SetName(info.nick_name);
  ShowGrade(info);
}

void UI_WorldMapMonsterNickName::SetHeroInfo(std::string_view name) {
  Begin(true);
  SetFieldModeType(true);
  SetShown(gradeLabel, false);
  SetName(name);
}

void UI_WorldMapMonsterNickName::Begin(bool showsBar) {
  const Ref<HeroCamera> view = HeroCamera::Current();
  // Without a hero camera, the main camera is used. The choice is kept until the next Begin, so a
  // tag has to be filled again to follow another camera.
  mainCam = view ? view->GetMainCamera() : Camera::Main();
  hpBar->ResetHP();
  hpBar->UseThisUpdatePosition(false);
  SetShown(hpBar, showsBar);
}

void UI_WorldMapMonsterNickName::SetFieldModeType(bool shown) {
  SetDrawn(nameLabel, shown);
  SetShown(gradeLabel, shown);
}

void UI_WorldMapMonsterNickName::ShowGrade(const Info& info) {
  const std::string title = Text(fmt::format("IDS_Title_MobClass_{}", info.sub_class));
  gradeLabel->SetText(fmt::format("[[##]{0}] {1}", title, Text(info.tribe_text)));
  const auto& colors = CommonData::color_monster_grade;
  // Grades count from 1 and the colours from 0: grade 1 takes colors[0], while grade 0 or one past
  // the end takes the plain colour.
  const bool isGraded = info.sub_class >= 1 && info.sub_class <= std::ssize(colors);
  gradeLabel->color = isGraded ? colors[info.sub_class - 1] : plainGradeColor;
}

void UI_WorldMapMonsterNickName::SetHp(int hp, int hpMax) {
  hpBar->SetHp(hp, hpMax);
}

void UI_WorldMapMonsterNickName::RecoveryHP(int hp, int hpMax) {
  hpBar->RecoveryHP(hp, hpMax);
}

void UI_WorldMapMonsterNickName::SetName(std::string_view name) {
  nameLabel->SetText(name);
}

std::string UI_WorldMapMonsterNickName::GetHexColorCode(const Color& color) {
  // Fractions are cut off, not rounded: a channel of 0.5 gives 127.5, then 127, written as 7f. Two
  // digits per channel keep the code at a fixed length.
  const auto byte = [](float channel) { return Truncate<std::uint8_t>(channel * 255); };
  return fmt::format("[{:02x}{:02x}{:02x}]", byte(color.r), byte(color.g), byte(color.b));
}
