/*
 * Shows what each step of the hero's class gives, asks the server for the next step and reveals it
 * once reached. Open makes the window, and Initialize fills it and shows the current step through
 * ButtonEvent_Job, which also serves to preview other steps. ButtonEvent_UpgradeClass only sends
 * the request. UpdateAllUI relies on UserInfo already holding the new step; it refreshes the
 * window and plays ShowUpgradeEffect, with EndUpgradeEffect setting the final state.
 * ButtonEvent_OK then brings the main panels back.
 */
#include "gear/hero/ui_upgrade_class.h"

#include "combat/heroes/player_parts.h"
#include "combat/units/unit_controller.h"
#include "core/helpers/log_mgr.h"
#include "core/settings/edition.h"
#include "engine/animation/tween.h"
#include "engine/base/format.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "gear/hero/character_view_manager.h"
#include "net/ask_once.h"
#include "player/account/skill_record.h"
#include "player/account/user_info.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/skill_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/alarm_message_manager.h"
#include "ui/hub/page.h"
#include "ui/menu/event_delegate.h"
#include "ui/sequences/reveal.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/top_bar.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_JobStepIcon);
COMPONENT(UI_JobStepLines);
COMPONENT(UI_UpgradeClass);

namespace {

const PageOf<UI_UpgradeClass> classPage(Page::ClassStep,
                                        {.path = "Prefabs/OutGame/OutGame_Common/UI_UpgradeClass",
                                         .disablesChat = true,
                                         .hidesJoystick = true},
                                        UI_UpgradeClass::Open);

// Returns null if the table has no row for this class and step, so callers must check the result.
const TableDataJobStep* FindStep(std::int32_t heroClass, int step) {
  return TableManager::instance->tableDataJobStep.GetData(heroClass, step);
}

// The number in the text's key is two less than the step, but at least 0: step 3 uses
// IDS_Job_Step_Need1, while steps 1 and 2 both use IDS_Job_Step_Need0.
std::string NeedOf(int step) {
  return Text(fmt::format("IDS_Job_Step_Need{}", std::max(step - 2, 0)));
}

// Returns the fixed outfit of a class: head, armour, cloak and weapon.
std::array<std::uint32_t, 4> OutfitOf(std::int32_t heroClass) {
  constexpr std::int32_t firstClass = 10101001, lastWithOutfit = 10104001;
  if (heroClass < firstClass || heroClass > lastWithOutfit) return {};
  // Class ids lie 1000 apart, and each class has its own block of 10,000 item ids. For 10103001
  // this gives (2000 / 1000 + 1) * 10,000 + 1 = 30001, so the outfit is 30001 to 30004. An id
  // outside the range got four zeros above.
  const auto first = static_cast<std::uint32_t>((heroClass - firstClass) / 1000 + 1) * 10'000 + 1;
  return {first, first + 1, first + 2, first + 3};
}

// Shows the icons of the skills, and on each the level that the hero still needs for it. Hides the heading if
// there are no skills.
void ShowSkills(const Ref<Label>& heading, const std::vector<Ref<Sprite>>& icons,
                const std::array<std::int32_t, 5>& skills) {
  // The heading starts hidden, and the first skill that is found shows it again.
  SetShown(heading, false);
  for (std::size_t i = 0; i < icons.size(); ++i) {
    // The index runs over the icons, so there may be at most five of them, as many as `skills` has
    // entries. An id without a row in the table hides its icon.
    const auto* skill = TableManager::instance->tableDataSkillInfo.GetData(skills[i]);
    icons[i]->Object().SetActive(skill != nullptr);
    if (!skill) continue;
    SetShown(heading, true);
    CommonMethod::SetSprite(icons[i], skill->icon_path);
    const auto own = UserInfo::instance().FindEquipSkill(skills[i]);
    const auto level = FindWidget<Label>(icons[i]->Object(), "lbl_Level");
    // A skill that unlocks at level 30 shows its label at level 29 and hides it from level 30 on.
    // If the hero has no record of the skill, the label is hidden and keeps its old text.
    SetShown(level, own && own->UnlockLv > UserInfo::instance().GetLevel());
    if (own) level->SetText(Text("IDS_Unlock_Level", own->UnlockLv));
  }
}

} // namespace

void UI_JobStepIcon::Describe(Kind<UI_JobStepIcon>& kind) {
  using Self = UI_JobStepIcon;
  kind.Widget("spt_IconFrame", &Self::iconFrameSprite);
  kind.Widget("spt_IconFrame/spt_Icon", &Self::iconSprite);
  kind.Widget("spt_LockIcon", &Self::lockIconSprite);
  kind.Widget("spt_LockIcon/spt_LevelIcon", &Self::levelIconSprite);
  kind.Widget("spt_LockIcon/lbl_unlockLevel", &Self::unlockLevelLabel);
  kind.Widget("spt_LockIcon/lbl_unlockStep", &Self::unlockStepLabel);
}

void UI_JobStepIcon::SetJobStepIcon(const TableDataJobStep& step, int heroLevel, int heroStep) {
  const bool isTooLow = heroLevel < step.unlockLevel;
  // Steps already reached and the next one count as open if the level suffices. A hero at step 1
  // sees step 2 open, but step 3 stays locked at any level.
  const bool isOpen = !isTooLow && step.step - heroStep < 2;
  iconFrameSprite->SetActive(isOpen);
  CommonMethod::SetSprite(iconSprite, step.stepIcon);
  lockIconSprite->SetActive(!isOpen);
  // The level is shown only if it is a reason for the lock. The text about the required step is
  // set in either case.
  levelIconSprite->SetActive(isTooLow);
  unlockLevelLabel->Object().SetActive(isTooLow);
  unlockLevelLabel->SetText(std::to_string(step.unlockLevel));
  unlockStepLabel->SetText(NeedOf(step.step));
}

void UI_JobStepLines::Describe(Kind<UI_JobStepLines>& kind) {
  kind.Member("lines", &UI_JobStepLines::lines);
}

void UI_JobStepLines::Show(const TableDataJobStep& step) {
  // The order must match the labels in `lines` and the enum further down.
  const std::array texts{Text(step.stepStatusDesc, ToText(step.ChargeCoolTime, "")),
                         Text("IDS_Job_NormalCombo_Decs", std::to_string(step.normalAttackCount)),
                         Text("IDS_Job_ChargeCombo_Decs", std::to_string(step.chargeAttackCombo)),
                         Text(step.stepSpecialActionDesc)};
  // There may be at most four labels, one for each text. The KW branch needs all four, because
  // at() throws if one is missing.
  for (std::size_t i = 0; i < lines.size(); ++i) lines[i]->SetText(texts[i]);
  if (!IsKwEdition()) return;
  // Hide the first and the third line: they describe strong blows, which KW doesn't have. The others move up.
  enum { growth, combo, strongBlows, inDanger };
  // The label's parent is hidden or moved, so that everything else in the row goes with it.
  const auto row = [this](std::size_t line) -> SceneObject& { return *lines.at(line)->Object().Parent(); };
  for (const auto line : {growth, strongBlows}) row(line).SetActive(false);
  // These two rows are hidden but never moved, so the places stay right when Show runs again for
  // another step.
  const Vec3 first = row(growth).LocalPosition(), third = row(strongBlows).LocalPosition();
  row(combo).SetLocalPosition(first);
  // The last row goes halfway between the first and the third place: with these at heights 0 and
  // -80, it lands at -40.
  row(inDanger).SetLocalPosition((first + third) / 2.0f);
}

void UI_UpgradeClass::Describe(Kind<UI_UpgradeClass>& kind) {
  using Self = UI_UpgradeClass;
  kind.Widget("CharacterView", &Self::view);
  kind.Widget("Panel_TopMenu", &Self::topBar);
  kind.Widget("ClassIconGroup/spt_FrameSelect", &Self::selectFrame);
  kind.Widget("ClassDescription/lbl_ClassName", &Self::classNameLabel);
  kind.Widget("ClassDescription/lbl_ClassDesc", &Self::classDescLabel);
  kind.Widget("ClassDescription/Lines", &Self::description);
  kind.Widget("ClassDescription/btn_UpgradeButton", &Self::upgradeButton);
  kind.Widget("ClassDescription/btn_UpgradeButton/Label", &Self::buttonLabel);
  kind.Widget("Panel_UpgradeResult", &Self::result);
  kind.Widget("Panel_UpgradeResult/ResultDescription", &Self::resultDescription);
  kind.Widget("Panel_UpgradeResult/ResultDescription/Lines", &Self::resultLines);
  kind.Member("icons", &Self::icons);
  kind.Member("mainPanels", &Self::mainPanels);
  kind.Widget("ClassDescription/lbl_CoreActive", &Self::activeHeading);
  kind.Widget("ClassDescription/lbl_CorePassive", &Self::passiveHeading);
  kind.Member("activeSkills", &Self::activeSkills);
  kind.Member("passiveSkills", &Self::passiveSkills);
  kind.Member("rankUpEffect", &Self::rankUpEffect);
  kind.Member("upgradeEffect", &Self::upgradeEffect);
  kind.Member("camera", &Self::camera);
  kind.Operation("ButtonEvent_Job", &Self::ButtonEvent_Job);
  kind.Operation("ButtonEvent_UpgradeClass", &Self::ButtonEvent_UpgradeClass);
  kind.Operation("ButtonEvent_OK", &Self::ButtonEvent_OK);
  kind.Operation("Close_UpgradeClass", &Self::Close_UpgradeClass);
}

void UI_UpgradeClass::Open() {
  AlarmMessageManager::instance().NoteVisit(eEventDelegate::UPGRADE_CLASS);
  // The visit is noted even if Make returns no window; in that case there is nothing to fill.
  if (const auto window = classPage.Make()) window->Initialize();
}

void UI_UpgradeClass::Initialize() {
  // The class is read once and kept while the window is open. The level and the step are read from
  // UserInfo each time they are needed.
  classId = UserInfo::instance().Account().LeaderCharater;
  const int jobStep = UserInfo::instance().GetJobStep();
  topBar->SetTitle("IDS_Job_Step_Title");
  // This comes before the check of the table, so that the window can still be closed if the row is
  // missing and the rest stays unfilled.
  backEntry.Open(UI_STATE::UPGRADECLASS, {this, &UI_UpgradeClass::CloseUpgradeClass});
  if (!FindStep(classId, jobStep))
    return LogMgr::LogWarning(
        LogEnum::Default, "Not Found JobStep Table Data. Class ID = {0}, Job Step = {1}", classId, jobStep);
  SetCharacterView();
  UpdateIcons();
  // This must follow SetCharacterView, because the wing is put on the model that it opens.
  ButtonEvent_Job(jobStep);
}

void UI_UpgradeClass::SetCharacterView() {
  view->OpenCharacterView(CharacterViewType::UserInfo, classId, nullptr);
  // Without a model the outfit is skipped, and the window works on without it.
  if (const auto model = view->GetCurrentModel())
    model->Get<PlayerParts>()->ChangeParts(E_CHARACTER{classId}, OutfitOf(classId));
}

void UI_UpgradeClass::WearWingOf(int step) {
  if (const auto model = view->GetCurrentModel())
    model->Get<PlayerParts>()->ChangeWingEffect(WingOfJobStep(step), true);
}

void UI_UpgradeClass::UpdateIcons() {
  const int level = UserInfo::instance().GetLevel(), jobStep = UserInfo::instance().GetJobStep();
  // Steps count from 1 and icons from 0, so step 1 uses icons[0]. A step without a row keeps its
  // icon as it was.
  for (int step = 1; step <= std::ssize(icons); ++step) {
    const auto& icon = icons[static_cast<std::size_t>(step - 1)];
    if (const auto* row = FindStep(classId, step)) icon->SetJobStepIcon(*row, level, jobStep);
    // The frame marks the step that the hero has reached, not the one being previewed. It takes
    // over a local position, so it must share its parent's coordinates with the icons.
    if (step == jobStep) selectFrame->SetLocalPosition(icon->Object().LocalPosition());
  }
}

// Previews a step in the texts and on the model without changing the hero. A step without a row
// leaves the window as it is.
void UI_UpgradeClass::ButtonEvent_Job(int step) {
  const auto* row = FindStep(classId, step);
  if (!row) return;
  ShowStep(*row);
  WearWingOf(step);
}

void UI_UpgradeClass::ShowStep(const TableDataJobStep& step) {
  classNameLabel->SetText(Text(step.stepName));
  classDescLabel->SetText(Text(step.stepDesc));
  description->Show(step);
  ShowSkills(activeHeading, activeSkills, step.unlockActiveSkill);
  ShowSkills(passiveHeading, passiveSkills, step.unlockPassiveSkill);
  UpdateButtonUI(step);
}

void UI_UpgradeClass::UpdateButtonUI(const TableDataJobStep& step) {
  const int ahead = step.step - UserInfo::instance().GetJobStep();
  const bool isHighEnough = UserInfo::instance().GetLevel() >= step.unlockLevel;
  // The order of the cases matters, since the level counts only for the very next step. For a hero
  // at step 1, step 1 reads as done, step 3 names what it needs whatever the level, and step 2
  // either names the missing level or offers the upgrade.
  buttonLabel->SetText(ahead <= 0      ? Text("IDS_Job_Step_Success")
                       : ahead > 1     ? NeedOf(step.step)
                       : !isHighEnough ? Text("IDS_Job_Step_Lack_Lv", step.unlockLevel)
                                       : Text("IDS_Job_Step_Title"));
  upgradeButton->Allow(ahead == 1 && isHighEnough);
}

void UI_UpgradeClass::ButtonEvent_UpgradeClass() {
  LogMgr::Log(LogEnum::Default, "Send Request Job Upgrade");
  // No callbacks are passed, so the window doesn't change on sending. The new step appears when
  // UpdateAllUI is called.
  AskOnce(Request_JobUpgrade(WorldMap_CM_Protocol::CM_HERO_JOB_UPGRADE), NoCallbacks());
}

void UI_UpgradeClass::UpdateAllUI() {
  const int jobStep = UserInfo::instance().GetJobStep();
  const auto* row = FindStep(classId, jobStep);
  if (!row)
    return LogMgr::LogWarning(
        LogEnum::Default, "Not Found JobStep Table Data. Class ID = {0}, Job Step = {1}", classId, jobStep);
  // The main panels are brought up to date before the reveal hides them, so they already show the
  // new step when ButtonEvent_OK brings them back.
  UpdateIcons();
  ShowStep(*row);
  resultLines->Show(*row);
  result->Play(ShowUpgradeEffect(), [this] { EndUpgradeEffect(); });
}

// The camera starts at once, the first effect follows after 0.5 seconds, the second one with the
// new wing after 2.5, and the routine ends after 3.8.
Routine UI_UpgradeClass::ShowUpgradeEffect() {
  constexpr double before = 0.5, rising = 2, after = 1.3;
  // The model may still wear the wing of a previewed step, even the new one. Step 0 replaces it,
  // so that the new wing first appears with the second effect.
  WearWingOf(0);
  SetMainPanelShown(false);
  resultDescription->SetActive(false);
  camera->PlayForward();
  co_await Seconds(before);
  rankUpEffect->SetActive(true);
  co_await Seconds(rising);
  upgradeEffect->SetActive(true);
  WearWingOf(UserInfo::instance().GetJobStep());
  co_await Seconds(after);
}

// Shows the end of the animation. Called early if the player skips it.
void UI_UpgradeClass::EndUpgradeEffect() {
  // Everything is set again here, because a skip can come during any of the waits. After one
  // second, for example, the model still wears the wing of step 0 and the first effect is still
  // on.
  SetMainPanelShown(false);
  WearWingOf(UserInfo::instance().GetJobStep());
  rankUpEffect->SetActive(false);
  upgradeEffect->SetActive(false);
  camera->SetFactor(1);
  // Activate the texts before restarting their tween, so that it runs from the beginning at each
  // reveal.
  resultDescription->SetActive(true);
  resultDescription->Get<AlphaTween>()->Restart();
}

void UI_UpgradeClass::ButtonEvent_OK() {
  result->Object().SetActive(false);
  SetMainPanelShown(true);
  // Put the camera back to its start, from where the next reveal plays it forward.
  camera->SetFactor(0);
}

void UI_UpgradeClass::SetMainPanelShown(bool shown) {
  for (const auto& panel : mainPanels) panel->SetActive(shown);
}

// Runs as the callback of `backEntry`. Buttons should use Close_UpgradeClass instead, so that the
// entry is closed along with the window.
void UI_UpgradeClass::CloseUpgradeClass() {
  view->CloseCharacterView();
  Object().Destroy();
}
