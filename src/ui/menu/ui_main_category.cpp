/*
 * Builds the main menu's slots from its table and runs its opening and closing. Rows with group 0
 * and a sub ID go to a bottom strip, into the node named by that ID; the others go to node 0 of a
 * top strip. A header's click passes through Event_SelectSlot to OpenGroup. An action's click
 * passes through ClosePanel to CloseAndRunEntry, which waits for the slides before it runs the
 * action. `selectedHeader` is shared by these paths: it finds the header to unmark, and tells a
 * closing strip whether the selection has changed.
 */
#include "ui/menu/ui_main_category.h"

#include "core/global_util.h"
#include "engine/animation/tween.h"
#include "engine/scene/assets.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "player/account/user_info.h"
#include "tables/local_text.h"
#include "tables/rows/guide_tables.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/table_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/menu/shortcut_slot.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_MainCategory);

using enum eEventDelegate;

namespace {

constexpr int leftSide = 0, rightSide = 1;
// Finds a header and its entries alike: the header has it as groupID, and the entries have groupID
// 0 and this number as subID.
constexpr int guildGroup = 700;
constexpr int topSlotDepth = 12;

} // namespace

void UI_MainCategory::Step::Find(const SceneObject& column, std::string_view name) {
  const Ref<SceneObject> frame = column.Find(name)->Find("Frame");
  panel = frame->Find("Panel");
  container = frame->Find("Slot");
  startpoint = container->Find("startpoint");
  slide = frame->Get<PositionTween>();
  slide->SetEnabled(false);
  slide->duration = TWEEN_DURATION_OPEN;
}

// The panel and the container are siblings, so both must be switched; IsShown looks at the panel
// alone.
void UI_MainCategory::Step::Show(bool shown) const {
  panel->SetActive(shown);
  container->SetActive(shown);
}

bool UI_MainCategory::Step::IsShown() const {
  return panel->Active();
}

void UI_MainCategory::Step::SlideOut() const {
  slide->duration = TWEEN_DURATION_CLOSE;
  slide->PlayReverse();
}

Ref<SceneObject> UI_MainCategory::Step::Node(int key) const {
  return container->Find(std::to_string(key));
}

// Slots hang down from the start point, so n of them need n - 0.5 heights to the lower edge of the
// last; the panel is taken to be centred at y 0. With the start at y 200, a panel 500 high and
// slots 100 high, the room is 450: five slots keep scale 1, while six need 550 and shrink to about
// 0.82.
void UI_MainCategory::Step::FitIn(SceneObject& node, float height) const {
  const float room = startpoint->LocalPosition().y + panel->Get<Widget>()->Size().y / 2;
  const float needed = height * (static_cast<float>(node.ChildCount()) - 0.5f);
  node.SetLocalScale(Vec3(std::min(1.0f, room / needed)));
}

std::vector<Ref<ShortcutSlot>> UI_MainCategory::Step::Slots(int key) const {
  std::vector<Ref<ShortcutSlot>> slots;
  const Ref<SceneObject> node = Node(key);
  for (std::size_t i = 0; node && i < node->ChildCount(); ++i)
    slots.push_back(node->Child(i).Get<ShortcutSlot>());
  return slots;
}

void UI_MainCategory::Describe(Kind<UI_MainCategory>& kind) {
  kind.Widget("Left", &UI_MainCategory::leftObject);
  kind.Widget("Right", &UI_MainCategory::rightObject);
  kind.Widget("Exit", &UI_MainCategory::exitColliderObject);
  kind.Widget("Exit/Exit_Step1", &UI_MainCategory::exitStep1Button);
  kind.Widget("Exit/Exit_Step2", &UI_MainCategory::exitStep2Button);
  kind.Widget("Info", &UI_MainCategory::infoTween);
  kind.Widget("Info/lbl_text", &UI_MainCategory::exitLabel);
  kind.Operation("OnClickedExit", &UI_MainCategory::OnClickedExit);
}

// The strips must be found before the table is loaded, because AddSlot puts the slots into them.
void UI_MainCategory::OnCreate() {
  instance = *this;
  for (const int side : {leftSide, rightSide}) {
    const SceneObject& column = side == leftSide ? *leftObject : *rightObject;
    tops[side].Find(column, "Step_Top");
    bottoms[side].Find(column, "Step_Down");
  }
  clockFade = FindWidget<AlphaTween>(Object(), "UI_ServerTime/Frame");
  infoTween->duration = TWEENALPHA_DURATION_OPEN;
  infoTween->SetEnabled(false);
  SetCurrentStep(ePanelStep::PANEL_STEP_1);
  Object().SetActive(false); // or the menu would open as soon as it is created
  MakeStruct_loadTable();
  FinishedFadeIn_Bottom();
}

void UI_MainCategory::OnStart() {
  exitLabel->SetText(Text("IDS_UIMain_ClickClose"));
}

void UI_MainCategory::OnEnable() {
  SceneChange = false;
  Refresh_SlotStatus();
  PlayUI_TOP(true);
  IsUIMainCategory = true;
  exitColliderObject->SetActive(true);
  backEntry.Open(UI_STATE::MAIN_CATEGORY, {this, &UI_MainCategory::CloseEvent});
}

void UI_MainCategory::OnDisable() {
  FinishedFadeIn_Bottom();
  InitData();
  RestartCoolTimesOfSkills();
  IsUIMainCategory = false;
  backEntry.Remove();
}

// shownLevel starts at 0, so a hero of level 1 or more causes a refresh on the first frame too.
void UI_MainCategory::OnFrame() {
  const int level = UserInfo::instance().GetLevel();
  if (std::exchange(shownLevel, level) != level) Refresh_SlotStatus();
}

void UI_MainCategory::MakeStruct_loadTable() {
  if (!TableManager::instance) return;
  const auto rows = TableManager::instance->tableDataUIMainCategory.GetDatas();
  LogMgr::Log(LogEnum::Default, "MakeStruct_loadTable");
  LogMgr::Log(LogEnum::Default, "MainCategory Count : {}", rows.size());
  for (const auto* row : rows) {
    Ref<SceneObject> layout;
    if (row->leftRight == leftSide) layout = LoadTemplate(SLOT_PREFAB_LEFT);
    if (row->leftRight == rightSide) layout = LoadTemplate(SLOT_PREFAB_RIGHT);
    // Without a layout the loading ends: the slots made so far stay, and the rows after this one
    // get none.
    if (!layout)
      return LogMgr::LogWarning(LogEnum::Default, "The main menu has no template for side {}",
                                row->leftRight);

    const Ref<SceneObject> made = layout->CopyUnder(Object());
    const Ref<ShortcutSlot> slot = made->Get<ShortcutSlot>();
    slot->Register_SlotEvent(eEventDelegate{row->event_delegate}, eStatusSlot{row->locked}, row->unlockLevel);
    slot->AddContents(row);
    slot->Update_Slot(false);
    if (AddSlot(made, row->leftRight, row->groupID, row->subID, slot->GetWidth_BoxCollider())) {
      slots.push_back(slot);
    } else {
      made->Destroy();
    }
  }
}

bool UI_MainCategory::AddSlot(Ref<SceneObject> objectSlot, int eLeftRight, int groupID, int subID,
                              float height) {
  if (!objectSlot || (eLeftRight != leftSide && eLeftRight != rightSide)) return false;
  const bool isSubEntry = groupID == 0 && subID >= 1;
  const Step& step = (isSubEntry ? bottoms : tops)[eLeftRight];
  const int key = isSubEntry ? subID : 0;
  objectSlot->name = isSubEntry ? fmt::format("Bottom_{}", subID) : fmt::format("Top_{}", groupID);
  if (!isSubEntry) objectSlot->Get<ShortcutSlot>()->SetPanelDepth(topSlotDepth);

  Ref<SceneObject> node = step.Node(key);
  if (!node) {
    const std::size_t nodes = step.container->ChildCount() - 1; // without the start point, which isn't a node
    // With seven nodes an eighth group is refused, but a group that exists can still take more
    // slots.
    if (nodes >= PANEL_SLOT_MAXCOUNT) return false;
    node = NewObject(std::to_string(key), step.container);
    node->SetLocalPosition(step.startpoint->LocalPosition());
  }
  // Counted before the slot joins: at height 100 the first slot lies at 0, the second at -100 and
  // the third at -200. KeepPose::Local keeps that offset relative to the node.
  objectSlot->SetLocalPosition({0, -height * static_cast<float>(node->ChildCount()), 0});
  objectSlot->SetParent(node, KeepPose::Local);
  step.FitIn(*node, height);
  return true;
}

// Starts from the rows' own locks, because the locks for the scene go on top of them. Outside the
// guild's scenes the two guild war entries are locked whatever their rows say.
void UI_MainCategory::Refresh_SlotStatus() {
  Update_Slot(false);
  if (IsGuildScene(GlobalUtil::GetApplicationLoaded_SceneType())) {
    Visible_Slot_Top(guildGroup, false);
    return Visible_Slot_Bottom(guildGroup, false);
  }
  Visible_Slot(GUILDWAR, true);
  Visible_Slot(GUILDWAR_STRENGTH, true);
}

void UI_MainCategory::Update_Slot(bool lock) {
  for (const auto& slot : slots) slot->Update_Slot(lock);
}

void UI_MainCategory::Visible_Slot_Top(int tableGroupID, bool lock) {
  for (const auto& slot : slots) {
    if (slot->table_groupID == tableGroupID) slot->Update_Slot(lock);
  }
}

void UI_MainCategory::Visible_Slot_Bottom(int tableSubID, bool lock) {
  for (const auto& slot : slots) {
    if (slot->table_subID == tableSubID) slot->Update_Slot(lock);
  }
}

void UI_MainCategory::Visible_Slot(eEventDelegate event, bool lock) {
  if (const auto slot = FindSlot(event)) slot->Update_Slot(lock);
}

Ref<ShortcutSlot> UI_MainCategory::FindSlot(eEventDelegate event) const {
  const auto found = std::ranges::find(slots, event, [](const auto& slot) { return slot->GetDelegate(); });
  return found == slots.end() ? nullptr : *found;
}

// The header's groupID is the name of its group's node. The left strip is searched first; a header
// without a node gets selected but opens nothing.
void UI_MainCategory::Event_SelectSlot(int groupID, std::string_view tranName) {
  if (groupID == 0) return;
  if (!Deselect_Slot(0, tranName, false))
    return LogMgr::Log(LogEnum::Default, "The main menu shows group {} already", groupID);
  for (const int side : {leftSide, rightSide}) {
    if (const Ref<SceneObject> node = bottoms[side].Node(groupID)) return OpenGroup(ePrefab_LR{side}, *node);
  }
}

// A path such as 0/Top_700 starts with the node of the top entries and doesn't tell the side, so
// both top strips are searched. With `flag`, the old path stays in selectedHeader until InitData
// clears it.
bool UI_MainCategory::Deselect_Slot(int groupID, std::string_view tranName, bool flag) {
  const std::string path = fmt::format("{}/{}", groupID, tranName);
  if (!flag && selectedHeader == path) return false;
  for (const Step& top : tops) {
    if (selectedHeader.empty()) break;
    if (const auto old = FindWidget<ShortcutSlot>(*top.container, selectedHeader))
      old->Update_Select(eSelectSlot::NONE);
  }
  if (!flag) selectedHeader = path;
  return true;
}

void UI_MainCategory::OpenGroup(ePrefab_LR side, const SceneObject& node) {
  const Step& step = bottoms[static_cast<std::size_t>(side)];
  for (const Ref<SceneObject>& other : step.container->Children()) other->SetActive(other.Get() == &node);
  step.slide->Restart();
  SetCurrentStep(ePanelStep::PANEL_STEP_2);
  step.Show(true);
  StartRoutine(PanelDownReverse(side != ePrefab_LR::LEFT));
}

Routine UI_MainCategory::PanelDownReverse(bool left) {
  const Step& step = bottoms[left ? leftSide : rightSide];
  if (!step.IsShown()) co_return;
  step.SlideOut();
  const std::string selected = selectedHeader;
  co_await Seconds(TWEEN_DURATION_CLOSE);
  // During the wait the player may select a header that opens this strip again; its slide is then
  // above 0 and it must stay. A new header on the other side changes selectedHeader as well, which
  // is why the slide is checked too.
  const bool isOpenedAgain = selectedHeader != selected && step.slide->Factor() > 0;
  if (!isOpenedAgain) step.Show(false);
}

void UI_MainCategory::SetCurrentStep(ePanelStep step) {
  currentSTEP = step;
  SetShown(exitStep1Button, step == ePanelStep::PANEL_STEP_1);
  SetShown(exitStep2Button, step == ePanelStep::PANEL_STEP_2);
}

void UI_MainCategory::ClosePanel(eEventDelegate a) {
  if (!Object().Shown()) return;
  // FinishedFadeIn_Top hides the groups but doesn't set the step back, so the step alone can't
  // tell whether one is open.
  const bool isBottomOpen =
      currentSTEP == ePanelStep::PANEL_STEP_2 && std::ranges::any_of(bottoms, &Step::IsShown);
  StartRoutine(CloseAndRunEntry(a, isBottomOpen));
}

// The action runs after 0.3 seconds with a group open, or else after 0.15, because the groups
// leave before the top strips. It must run before OnExit, which reads the SceneChange that it may
// have set.
Routine UI_MainCategory::CloseAndRunEntry(eEventDelegate action, bool isBottomOpen) {
  if (isBottomOpen) {
    for (const Step& step : bottoms) step.SlideOut();
    co_await Seconds(TWEEN_DURATION_CLOSE);
    for (const Step& step : bottoms) step.Show(false);
  }
  PlayUI_TOP(false);
  co_await Seconds(TWEEN_DURATION_CLOSE);
  infoTween->SetEnabled(false);
  RunMenuEntry(action);
  OnExit(action);
}

// Gives up the back entry and the exit area first, so that neither asks to close again while the
// slides run.
void UI_MainCategory::CloseEvent() {
  backEntry.Remove();
  exitColliderObject->SetActive(false);
  ClosePanel(EXIT);
}

void UI_MainCategory::OnClickedExit() {
  backEntry.Close();
}

void UI_MainCategory::OnExit(eEventDelegate delegate) {
  const bool opensList =
      delegate == DUNGEON_SINGLE || delegate == BOSS_EVENT_DUNGEON || delegate == SERVER_BATTLE;
  if (!SceneChange && !opensList) FadeHudForMenu(false);
}

// Without a shortcut click or a change of scene the menu isn't closed, and just the HUD is faded.
void UI_MainCategory::Exit_MainCategory(bool shortcutClick) {
  if (!Object().Shown()) return;
  if (shortcutClick || SceneChange) return ClosePanel(EXIT);
  FadeHudForMenu(true);
}

// The old header is unmarked before its path is cleared, because Deselect_Slot finds it by that
// path. The durations are set again because SlideOut leaves the closing ones behind.
void UI_MainCategory::InitData() {
  Deselect_Slot(0, "", true);
  selectedHeader.clear();
  for (const int side : {leftSide, rightSide})
    tops[side].slide->duration = bottoms[side].slide->duration = TWEEN_DURATION_OPEN;
  infoTween->duration = TWEEN_DURATION_OPEN;
}

void UI_MainCategory::PlayUI_TOP(bool flag) {
  if (!flag) {
    for (const Step& step : tops) step.SlideOut();
    if (clockFade) clockFade->PlayReverse();
    return ResetExitInfo();
  }
  // Must come before the slides start: it sets their opening durations and shows the strips, which
  // are hidden while the menu is closed.
  FinishedFadeIn_Top();
  for (const Step& step : tops) step.slide->PlayForward();
  exitLabel->color = Color();
  infoTween->PlayForward();
  if (clockFade) clockFade->Restart();
}

void UI_MainCategory::FinishedFadeIn_Top() {
  InitData();
  for (const Step& step : tops) step.Show(true);
  for (const Step& step : bottoms) step.Show(false);
}

void UI_MainCategory::FinishedFadeIn_Bottom() {
  for (const Step& step : tops) step.Show(false);
  for (const Step& step : bottoms) step.Show(false);
}

// This fade takes 0.1 seconds, so it ends within the 0.15 that CloseAndRunEntry waits before it
// disables the tween.
void UI_MainCategory::ResetExitInfo() {
  infoTween->duration = TWEENALPHA_DURATION_CLOSE;
  infoTween->PlayReverse();
  exitLabel->SetAlpha(0);
}
