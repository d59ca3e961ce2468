/*
 * Shows a short, animated popup with the gains of a level-up: the new level, stats, points and
 * total power. CreateEventOpenPopupLevelUpSimple fills the payload of the open event, and
 * EventOpenPopup copies it into `data`, from which the content methods read and which keeps the
 * callback until closing. Two routines then run side by side, one for the movement and one that
 * counts up the gain in power. Both are stopped before a new opening starts its own.
 */
#include "gear/hero/ui_popup_level_up_simple.h"

#include <cmath>

#include "core/events/common_event_bus.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/settings/edition.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/animation/tween.h"
#include "engine/widgets/label.h"
#include "gear/hero/direct_skip.h"
#include "hud/action_buttons.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "ui/sequences/count_up.h"

COMPONENT(UI_Popup_LevelUp_Simple);

namespace {

// In the order of `gains` in SetContentAbility and of the labels in `abilities`, since all of them
// share one index.
constexpr std::array abilityTexts{"IDS_LevelUP_Strength", "IDS_LevelUP_Dexterous", "IDS_LevelUP_Intellect",
                                  "IDS_LevelUP_Vitality"};
constexpr double secondsInShort = 2;
constexpr float rowShift = 150; // distance of each row of points from the middle, if both are shown

} // namespace

void UI_Popup_LevelUp_Simple::Describe(Kind<UI_Popup_LevelUp_Simple>& kind) {
  using Self = UI_Popup_LevelUp_Simple;
  kind.Widget("Group_FX/Group_LvUp/Frame/Label_Level", &Self::levelLabel);
  kind.Widget("Group_Point/lbl_text", &Self::textLabel);
  kind.Widget("Group_Point/Status", &Self::statusRow);
  kind.Widget("Group_Point/Status/lbl_point_status", &Self::pointStatusLabel);
  kind.Widget("Group_Point/Skill", &Self::skillRow);
  kind.Widget("Group_Point/Skill/lbl_point_skill", &Self::pointSkillLabel);
  kind.Widget("Power/LabelCombatPower_LevelUP", &Self::powerLabel);
  kind.Widget("Power/LabelIncreasedCombatPower_LevelUP", &Self::increaseLabel);
  kind.Member("abilities", &Self::abilities);
  kind.Member("pluses", &Self::pluses);
  kind.Member("movingParts", &Self::movingParts);
  kind.Member("backgrounds", &Self::backgrounds);
  kind.Member("belowPoints", &Self::belowPoints);
}

// The edition KW has no rows of points, so the layout closes the gap once, when the popup is
// created. Doing this at each opening would add up the shifts.
void UI_Popup_LevelUp_Simple::OnCreate() {
  CommonPopup::OnCreate();
  if (!IsKwEdition()) return;
  constexpr float rowsOfPoints = 64; // height of the rows that this edition never shows
  for (const auto& background : backgrounds) {
    // Shrinking by 64 and moving up by 32 keeps the top edge of a background that is placed by its
    // middle: a height of 300 around 0 reaches up to 150, and so does a height of 236 around 32.
    // The bottom edge rises by 64, as the parts below do.
    background->SetSize(background->Size() - Vec2(0, rowsOfPoints));
    background->Object().SetLocalPosition(background->Object().LocalPosition() +
                                          Vec3(0, rowsOfPoints / 2, 0));
  }
  for (const auto& part : belowPoints)
    part->SetLocalPosition(part->LocalPosition() + Vec3(0, rowsOfPoints, 0));
}

void UI_Popup_LevelUp_Simple::RegisterEventObject() {
  Listen(CommonEvent::OpenPopup_LevelUp_Simple, &UI_Popup_LevelUp_Simple::EventOpenPopup);
  Listen(CommonEvent::ClosePopup_LevelUp_Simple, &UI_Popup_LevelUp_Simple::EventClosePopup);
}

void UI_Popup_LevelUp_Simple::EventOpenPopup(const EventParamPopupLevelUpSimple& param) {
  // The copy has to be made first, because the content methods and the closing read `data`, not
  // `param`.
  data = param;
  Show();
  SoundManager::Play(SoundDefine::FX::STAGECLEARLVUP);
  levelLabel->SetText(std::to_string(data.levelupInfo.after_lv));
  SetContentAbility();
  SetContentPoint();
  Object().Find("SpriteBG")->Get<DirectSkip>()->StartSkip(DirectSkip::SKIPTYPE::LEVELUP);

  const LevelUpParam& info = data.levelupInfo;
  LogMgr::Log(LogEnum::Default, "[LevelUP_Simple] Old = {0} New = {1}", info.totalpower_old,
              info.totalpower_current);
  // The cast drops the fraction, so a gain of 0.8 counts as none and 12.9 counts up to 12.
  const int increase = static_cast<int>(info.totalpower_current - info.totalpower_old);
  powerLabel->SetText(CommonMethod::GetCommaText(static_cast<std::int64_t>(info.totalpower_old)));
  // Cleared because only the counting fills it. Without a gain in power, it would still show the
  // number from the last level-up.
  increaseLabel->SetText("");
  // A routine left from an earlier opening would fade out the parts of this one or write its old
  // numbers into the label.
  steps.Stop();
  counting.Stop();
  steps = StartRoutine(PlayMovingParts());
  if (increase > 0)
    counting = StartRoutine(
        CountUp(increase, [this](int reached) { increaseLabel->SetText(fmt::format("+{}", reached)); }));
}

void UI_Popup_LevelUp_Simple::SetContentAbility() {
  const LevelUpParam& info = data.levelupInfo;
  const std::array gains{info.up_ability_str, info.up_ability_dex, info.up_ability_int, info.up_ability_vit};
  for (std::size_t i = 0; i < gains.size(); ++i) {
    // A stat that didn't rise shows 0 without a plus, and so does a negative gain.
    pluses[i]->SetActive(gains[i] > 0);
    abilities[i]->SetText(Text(abilityTexts[i], std::to_string(std::max(gains[i], 0))));
  }
}

void UI_Popup_LevelUp_Simple::SetContentPoint() {
  const bool hasPoints = !IsKwEdition();
  // Counting the points as 0 is enough to hide both rows in the edition KW, as everything below
  // depends on these two numbers.
  const int status = hasPoints ? data.levelupInfo.point_status : 0,
            skill = hasPoints ? data.levelupInfo.point_skill : 0;
  const bool both = status > 0 && skill > 0;
  statusRow->SetActive(status > 0);
  skillRow->SetActive(skill > 0);
  // With both kinds of points, the rows stand at -150 and 150. A row that is alone stands in the
  // middle. The positions are set at each opening, because the last one may have had the other
  // case.
  statusRow->SetLocalPosition({both ? -rowShift : 0, 0, 0});
  skillRow->SetLocalPosition({both ? rowShift : 0, 0, 0});
  pointStatusLabel->SetText(fmt::format("+{}", status));
  pointSkillLabel->SetText(fmt::format("+{}", skill));
  textLabel->SetText(Text(both         ? "IDS_LevelUP_Text_StatusSkill"
                          : status > 0 ? "IDS_LevelUP_Text_Status"
                          : skill > 0  ? "IDS_LevelUP_Text_Skill"
                                       : ""));
}

Routine UI_Popup_LevelUp_Simple::PlayMovingParts() {
  for (const auto& part : movingParts) {
    // Starts all kinds of tweens from the beginning, since they may have ended or been reversed
    // the last time.
    for (const auto& tween : part->GetAll<Tween>()) tween->Restart();
  }
  co_await Seconds(secondsInShort);
  for (const auto& part : movingParts) {
    // Parts without a fade are skipped and stay visible until the popup closes.
    if (const auto fade = part->Get<AlphaTween>()) fade->PlayReverse();
  }
}

// Its timer calls this again after the player has closed the popup by a tap.
void UI_Popup_LevelUp_Simple::EventClosePopup() {
  if (!Object().Active()) return;
  // Takes the callback out of `data` first, so that it can't run a second time.
  CloseAndRun(std::exchange(data.onConfirmMethod, {}));
}

void CommonMethod::CreateEventOpenPopupLevelUpSimple(const LevelUpParam& levelupInfo,
                                                     std::int32_t leadCharacterID, OnClickConfirm onConfirm) {
  // Ignores negative ids as well as 0. The callback isn't run in this case.
  if (leadCharacterID < 1) return;
  const auto scene = GlobalUtil::GetApplicationLoaded_SceneType();
  // Only the update of the action buttons depends on the scene. The popup is opened in any scene.
  if (IsPublicTownOrOpenField(scene)) {
    UpdateActionButtons(leadCharacterID);
  }
  auto& param = CommonPayload<EventParamPopupLevelUpSimple>(CommonEvent::OpenPopup_LevelUp_Simple);
  param.onConfirmMethod = std::move(onConfirm);
  param.levelupInfo = levelupInfo;
}
