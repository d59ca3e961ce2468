/*
 * Connects the parts of the hero screen through events under one main key. The manager keeps
 * skills by hero and runes by skill, and copies the selected list into a struct for the panel. The
 * scroll views refill their rows when such a struct arrives as an event. A clicked skill row
 * raises its index, which the manager turns into a choice of runes before it opens their panel.
 * Panels and buttons only react to the events that they are given.
 */
#include "gear/hero/hero_info_screen.h"

#include "engine/widgets/label.h"
#include "engine/widgets/scroll_view.h"
#include "engine/widgets/sprite.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_HeroInfoManager);
COMPONENT(UI_HeroInfoPanel);
COMPONENT(UI_HeroInfoButton);
COMPONENT(UI_HeroInfoRow);
COMPONENT(UI_SkillScrollView);
COMPONENT(UI_RuneScrollView);

using enum ePanelHeroEvent;

namespace {

constexpr eEventMainKey heroSetting = eEventMainKey::EMK_HERO_SETTING;
constexpr std::string_view rowPattern = "Prefabs/OutGame/CharacterManagement/HeroInfoRow";

// Replaces the equal entry, or adds a new one.
template <class Info>
void Store(std::vector<Info>& list, const Info& info) {
  // Equality ignores the level, so skill 3 at level 11 overwrites skill 3 at level 10 and keeps
  // its place in the list. An unknown id goes to the end.
  const auto found = std::ranges::find_if(list, [&info](const Info& other) { return other.Equals(&info); });
  found != list.end() ? * found = info : list.emplace_back(info);
}

// Numbers the rows from 0 in the order of the list. A clicked row reports this number and the
// manager uses it as an index, so rows must not be sorted or left out here. The scroll view is
// reset last, when the rows are in place.
template <class Info>
void FillRows(RowPool<UI_HeroInfoRow>& rows, const std::vector<Info>& list, SceneObject& parent) {
  int index = 0;
  rows.Fill(list, rowPattern, parent,
            [&index](UI_HeroInfoRow& row, const Info& info) { row.Show(index++, info); });
  if (const auto view = parent.GetAbove<ScrollView>()) view->Reset();
}

} // namespace

void HeroInfoPart::Raise(ePanelHeroEvent event, Value param) {
  EventManager::instance().PostEvent(heroSetting, event, std::move(param));
}

void HeroInfoPart::Listen(ePanelHeroEvent event, std::function<void()> handler) {
  On(event, [handler = std::move(handler)](EventParam&) { handler(); });
}

// Ties the handler to the object of the part that listens, but registers it under the manager's
// owner and state 0, whichever part that is. The manager creates this state and releases it.
void HeroInfoPart::On(ePanelHeroEvent event, EventManager::EventFunc handler) {
  EventManager::instance()
      .CreateEventObject(heroSetting, event, Object())
      .SetEventFunc(EventOwner<UI_HeroInfoManager>(), 0, std::move(handler));
}

void UI_HeroInfoManager::OnCreate() {
  instance = *this;
  // Makes EventOpenPanel start with the list of skills; panels whose flag isn't set are told to
  // close.
  status.SetStatus(Skills, true);
  EventManager::instance().CreateEventState(EventOwner<UI_HeroInfoManager>(), 0, 0, Object(),
                                            [] { return true; });
  Listen(PHE_OPEN_HERO_PANEL_TO_MANAGE, [this] { EventOpenPanel(); });
  Listen(PHE_CLOSE_HERO_PANEL_TO_MANAGE, [] { Raise(PHE_CLOSE_HERO_PANEL); });
  ListenFor<stRuneInfo>(PHE_SET_RUNE_INFO, [this](const auto& rune) { SetRuneInfo(rune, true); });
  ListenFor<stSkillInfo>(PHE_SET_SKILL_INFO, [this](const auto& skill) { SetSkillInfo(skill, true); });
  ListenFor<std::int32_t>(PHE_SET_SKILL_POINT, [this](std::int32_t point) { SetSkillPoint(point, true); });
  ListenFor<std::int32_t>(PHE_CHANGE_SKILL_PANEL,
                          [this](std::int32_t hero) { SetSelectedSkillPanel(hero, true); });
  ListenFor<std::int32_t>(PCH_CLICKED_SKILL_INDEX_TO_PANEL,
                          [this](std::int32_t index) { EventClickedSkillItem(index); });
  Listen(PCH_CLICKED_HERO_PANEL_SKILL_BUTTON, [] {
    for (const auto event : {PHE_CLOSE_STATUS_PANEL, PHE_OPEN_SKILL_PANEL}) Raise(event);
  });
  // In spite of the event's name, this brings up the status panel and closes both lists. The rune
  // panel opens through a click on a skill, in EventClickedSkillItem.
  Listen(PCH_CLICKED_HERO_PANEL_RUNE_BUTTON, [] {
    for (const auto event : {PHE_OPEN_STATUS_PANEL, PHE_CLOSE_SKILL_PANEL, PHE_CLOSE_RUNE_PANEL})
      Raise(event);
  });
}

// The samples are stored without refreshing the lists each time, and the two selections then show
// them once. A selection that doesn't change is ignored, so this relies on the selected ids not
// starting out as 0.
void UI_HeroInfoManager::OnStart() {
  FillWithSamples();
  SetSelectedSkillPanel(0, true);
  SetSelectedRunePanel(0, true);
}

void UI_HeroInfoManager::OnDestroy() {
  // A newer manager may have replaced this one. Both use the same key and owner, so releasing them
  // here would cut off the events of the new screen.
  if (instance.Get() != this) return;
  EventManager::instance().ReleaseEventObject(heroSetting);
  EventManager::instance().ReleaseEventState(EventOwner<UI_HeroInfoManager>());
}

// Fills the screen with samples, because nothing else does so yet: three heroes with ten skills, and a rune
// for each skill.
void UI_HeroInfoManager::FillWithSamples() {
  for (std::int32_t id = 0; id < 10; ++id) {
    // Skills 0 to 3 go to hero 0, 4 to 6 to hero 1, and 7 to 9 to hero 2. The icons repeat after
    // three: skill 4 gets number 4 % 3 + 1 = 2.
    const std::int32_t hero = id < 4 ? 0 : id < 7 ? 1 : 2;
    SetSkillInfo({hero, id, fmt::format("icon/skill_Blow{}", id % 3 + 1), fmt::format("맹령강천{}", id), 10,
                  "액티브", "맹렬하게 달려간다."},
                 false);
    SetRuneInfo({id, 1, 1, 1, 1, fmt::format("가나다{}", id), "발칙한룬"}, false);
  }
}

void UI_HeroInfoManager::SetSkillInfo(const stSkillInfo& info, bool bCreateEvent) {
  Store(skillInfos[info.character_id], info);
  // Data of a hero who isn't selected is only stored; SetSelectedSkillPanel fetches it later.
  if (selectedSkillInfoId != info.character_id) return;
  // The panel holds a copy, which has to be renewed after each change to the stored list.
  skillPanelInfo.lst_skillinfo = skillInfos[info.character_id];
  if (bCreateEvent) ShowSkills();
}

void UI_HeroInfoManager::SetRuneInfo(const stRuneInfo& info, bool bCreateEvent) {
  Store(runeInfos[info.skill_id], info);
  if (selectedRuneInfoId != info.skill_id) return;
  runePanelInfo.lst_Runeinfo = runeInfos[info.skill_id];
  if (bCreateEvent) ShowRunes();
}

void UI_HeroInfoManager::SetSelectedSkillPanel(std::int32_t id, bool bCreateEvent) {
  // Stores the new id and compares the old one in a single step. Choosing the same hero again
  // causes no refresh.
  if (std::exchange(selectedSkillInfoId, id) == id) return;
  skillPanelInfo.lst_skillinfo = skillInfos[id];
  if (bCreateEvent) ShowSkills();
}

void UI_HeroInfoManager::SetSelectedRunePanel(std::int32_t id, bool bCreateEvent) {
  if (std::exchange(selectedRuneInfoId, id) == id) return;
  runePanelInfo.lst_Runeinfo = runeInfos[id];
  if (bCreateEvent) ShowRunes();
}

void UI_HeroInfoManager::SetSkillPoint(std::int32_t point, bool bCreateEvent) {
  skillPanelInfo.skillCount = point;
  if (bCreateEvent) ShowSkills();
}

// Sends each panel either its open or its close event, so the result doesn't depend on what was
// visible before.
void UI_HeroInfoManager::EventOpenPanel() {
  Raise(PHE_OPEN_HERO_PANEL);
  Raise(status.GetStatus(Runes) ? PHE_OPEN_RUNE_PANEL : PHE_CLOSE_RUNE_PANEL);
  Raise(status.GetStatus(Skills) ? PHE_OPEN_SKILL_PANEL : PHE_CLOSE_SKILL_PANEL);
  Raise(status.GetStatus(Status) ? PHE_OPEN_STATUS_PANEL : PHE_CLOSE_STATUS_PANEL);
}

void UI_HeroInfoManager::EventClickedSkillItem(std::int32_t index) {
  // The index refers to the list in the panel. With the four sample skills of hero 0, 0 to 3 pass,
  // while -1 and 4 are dropped.
  if (index < 0 || index >= std::ssize(skillPanelInfo.lst_skillinfo)) return;
  const stSkillInfo& skill = skillPanelInfo.lst_skillinfo[static_cast<std::size_t>(index)];
  // Set before the selection, which may send out the panel's data at once. If the skill is already
  // selected, the call below returns early and only the open event follows.
  runePanelInfo.skill_name = skill.skillname;
  SetSelectedRunePanel(skill.skill_id, true);
  Raise(PHE_OPEN_RUNE_PANEL);
}

// The events are data of the object, so one class can serve as any of the panels.
void UI_HeroInfoPanel::Describe(Kind<UI_HeroInfoPanel>& kind) {
  kind.Member("opens", &UI_HeroInfoPanel::opens);
  kind.Member("closes", &UI_HeroInfoPanel::closes);
}

void UI_HeroInfoPanel::OnCreate() {
  Listen(opens, [this] { Object().SetActive(true); });
  Listen(closes, [this] { Object().SetActive(false); });
}

void UI_HeroInfoButton::Describe(Kind<UI_HeroInfoButton>& kind) {
  kind.Member("raises", &UI_HeroInfoButton::raises);
  kind.Member("lit", &UI_HeroInfoButton::lit);
  kind.Member("dimmed", &UI_HeroInfoButton::dimmed);
  kind.Member("SpriteOn", &UI_HeroInfoButton::SpriteOn);
  kind.Operation("CreateEventOnClick", &UI_HeroInfoButton::CreateEventOnClick);
}

// The sprite follows the events of the panels rather than the click, so it also changes if
// something else opens or closes a panel.
void UI_HeroInfoButton::OnCreate() {
  for (const auto event : lit) Listen(event, [this] { SpriteOn->SetActive(true); });
  for (const auto event : dimmed) Listen(event, [this] { SpriteOn->SetActive(false); });
}

void UI_HeroInfoRow::Describe(Kind<UI_HeroInfoRow>& kind) {
  using Self = UI_HeroInfoRow;
  kind.Widget("Icon", &Self::icon);
  kind.Widget("effect", &Self::effect);
  kind.Widget("title", &Self::title);
  kind.Widget("desc", &Self::desc);
  kind.Operation("CreateEventOnClick", &Self::CreateEventOnClick);
}

void UI_HeroInfoRow::Show(int place, const stSkillInfo& skill) {
  index = place;
  // Decides which event a click raises, since skills and runes share this class of row.
  reports = PCH_CLICKED_SKILL_INDEX_TO_PANEL;
  icon->Object().SetActive(true);
  CommonMethod::SetSprite(icon, skill.skillicon);
  title->SetText(fmt::format("{}  {}  {}", skill.skillname, skill.skilllevel, skill.skilltype));
  desc->SetText(skill.skilldesc);
  // The row may still be lit from the entry that it showed before.
  Light(false);
}

void UI_HeroInfoRow::Show(int place, const stRuneInfo& rune) {
  index = place;
  reports = PCH_CLICKED_RUNE_INDEX_TO_PANEL;
  // Runes are shown as text only; their icon number isn't used here.
  icon->Object().SetActive(false);
  title->SetText(fmt::format("{} - Lv{}", rune.name, rune.lv));
  desc->SetText(rune.desc);
  Light(false);
}

void UI_HeroInfoRow::CreateEventOnClick() {
  HeroInfoPart::Raise(reports, index);
}

void UI_SkillScrollView::OnCreate() {
  ListenFor<stSkillPanelInfo>(PHE_SET_SKILL_PANEL,
                              [this](const auto& info) { FillRows(rows, info.lst_skillinfo, Object()); });
  ListenFor<std::int32_t>(PCH_CLICKED_SKILL_INDEX_TO_PANEL, [this](std::int32_t index) { LightOnly(index); });
  // No row has the index -1, so closing either panel puts out the marked row.
  for (const auto event : {PHE_CLOSE_HERO_PANEL, PHE_CLOSE_SKILL_PANEL})
    Listen(event, [this] { LightOnly(-1); });
}

void UI_SkillScrollView::LightOnly(std::int32_t index) {
  // The comparison is by value in spite of the different signs: 2 lights only the third row, and
  // -1 lights none.
  for (std::size_t i = 0; i < rows.Count(); ++i) rows[i].Light(std::cmp_equal(i, index));
}

// The skill's name arrives together with its runes, so heading and rows change in one step. Clicks
// aren't handled here, so the rows stay unlit as Show left them.
void UI_RuneScrollView::OnCreate() {
  ListenFor<stRunePanelInfo>(PHE_SET_RUNE_PANEL, [this](const auto& info) {
    skillName->Get<Label>()->SetText(info.skill_name);
    FillRows(rows, info.lst_Runeinfo, Object());
  });
}
