/*
 * Provides what the lobbies of the trials share: the steps of opening a page, the music, the
 * display of the entry price, the arrows of a list and the comparison of levels. A derived lobby
 * calls Open and PlayMusic when it starts, while its panels use the free functions and LevelGrade.
 * LevelGrade::Show reduces the hero's and the stage's level to one index, which then picks the
 * text, the color and the marks.
 */
#include "stage/trials/trial_lobby.h"

#include "core/helpers/widgets_by_path.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/widgets/button.h"
#include "engine/widgets/touch_area.h"
#include "hud/hud_widgets.h"
#include "hud/ui_buttons.h"
#include "player/account/user_info.h"
#include "player/items/conversions.h"
#include "player/stats/number_texts.h"
#include "stage/events/stage_teacher.h"
#include "stage/map/difficulty.h"
#include "stage/run/entry_payment.h"
#include "stage/top_menu/ui_top_menu.h"
#include "stage/windows/entry_button.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"

COMPONENT(LevelGrade);

void TrialLobby::Describe(Kind<TrialLobby>& kind) {
  kind.Order(1); // start after the lobby's panels
  kind.Member("top_menu", &TrialLobby::top_menu);
  kind.Operation("SetBackButtonToLobby", &TrialLobby::SetBackButtonToLobby);
}

void TrialLobby::Open(std::string_view pageNameKey, int tutorial) {
  if (top_menu && !pageNameKey.empty()) top_menu->SetPageName(pageNameKey);
  // The lambda calls a virtual method, so a derived lobby changes what the back button does by
  // overriding it, without registering again.
  if (const Ref<TouchArea> back = UI_Buttons::GetEventListener(E_BUTTONS::BACK))
    back->click.Add(*this, [this] { SetBackButtonToLobby(); });
  if (StageTeacher::instance) StageTeacher::instance->ContentDungeonTutorialStart(tutorial);
}

void TrialLobby::PlayMusic() {
  if (SoundManager::instance)
    SoundManager::instance->PlayConnection(SoundDefine::ConnectionName::LOBBY_BGM, true);
}

void TrialLobby::SetBackButtonToLobby() {
  if (top_menu) top_menu->OnClickGotoLobby();
}

bool ShowEntry(const EntryButton& button, const EntryPayment& payment) {
  const std::int32_t ticket = payment.rules.ticket_id;
  // The ticket is looked up only if the entry is paid with one. Other kinds of payment are shown
  // whatever the ticket id is.
  if (payment.type == EnterTicketType::Ticket && !TableManager::instance->tableMaterialItem.GetData(ticket)) {
    button.ShowText(
        fmt::format("Error, The ReferenceID that refernce a material table is wrong, id is {}", ticket));
    return false;
  }
  button.Show(payment);
  return true;
}

void ShowArrow(const SceneObject& arrow, bool leadsOn) {
  constexpr float dimmed = 0.1f;
  // The arrow needs a child "SpriteSelect" with a sprite, and a button of its own, since both are
  // used untested. At the end of the list it stays faintly visible, at a tenth of its full alpha.
  FindWidget<Sprite>(arrow, "SpriteSelect")->SetAlpha(leadsOn ? 1 : dimmed);
  arrow.Get<Button>()->SetTouchable(leadsOn);
}

void LevelGrade::Describe(Kind<LevelGrade>& kind) {
  kind.Widget("LabelLevelValue", &LevelGrade::gradeLabel);
  kind.Widget("LabelMonsterCombatValue", &LevelGrade::heroLevelLabel);
  kind.Widget("LabelMyCombatValue", &LevelGrade::stageLevelLabel);
  kind.Member("color_easy", &LevelGrade::color_easy);
  kind.Member("color_normal", &LevelGrade::color_normal);
  kind.Member("color_hard", &LevelGrade::color_hard);
  kind.Member("sprite_none", &LevelGrade::sprite_none);
  kind.Member("sprite_easy", &LevelGrade::sprite_easy);
  kind.Member("sprite_normal", &LevelGrade::sprite_normal);
  kind.Member("sprite_hard", &LevelGrade::sprite_hard);
}

void LevelGrade::Show(std::int32_t stageId) const {
  const int heroLevel = UserInfo::instance().GetCurrentCharacterStatus().Level;
  const int stageLevel = CommonMethod::GetStageCombatLevel(stageId);
  // The result is used as an index into the texts, colors and sprites below, so it has to stay
  // within 0 to 2.
  const int grade = HardnessOfTrial(heroLevel, stageLevel);
  heroLevelLabel->SetText(CommonMethod::GetCommaText(heroLevel));
  stageLevelLabel->SetText(CommonMethod::GetCommaText(stageLevel));
  gradeLabel->SetText(Text(hardnessTexts[grade]));
  // The order easy, normal, hard has to match that of hardnessTexts and of the sprites below. The
  // stage's level takes the color too, the hero's level doesn't.
  gradeLabel->color = stageLevelLabel->color = std::array{color_easy, color_normal, color_hard}[grade];
  const std::array lit{sprite_easy, sprite_normal, sprite_hard};
  for (int mark = 0; mark < grade_count; ++mark) {
    // Marks up to the grade share that grade's sprite. For grade 1, marks 0 and 1 get
    // sprite_normal and mark 2 gets sprite_none.
    CommonMethod::UpdateUISprite(Object(), fmt::format("SpriteDifficulty{}", mark),
                                 mark <= grade ? lit[grade] : sprite_none);
  }
}
