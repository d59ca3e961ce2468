/*
 * Answers what the user does with the widgets of a demo screen, and keeps a text tag above a unit
 * in the world. Most of Showroom's operations read the control that called them through
 * CurrentControl() and write one line to the shared `news` label, so a new message replaces the
 * last. ShowroomUnit works apart from that: late in each frame it turns a point above the unit
 * into a place in the interface.
 */
#include "app/showrooms/showroom.h"

#include "engine/animation/animator.h"
#include "engine/drawing/camera.h"
#include "engine/scene/scene.h"
#include "engine/widgets/child_layout.h"
#include "engine/widgets/choice_list.h"
#include "engine/widgets/input_field.h"
#include "engine/widgets/label.h"
#include "engine/widgets/progress_bar.h"
#include "engine/widgets/scroll_view.h"
#include "engine/widgets/toggle.h"

COMPONENT(Showroom);
COMPONENT(ShowroomUnit);

void Showroom::Describe(Kind<Showroom>& kind) {
  kind.Widget("News/Label", &Showroom::news);
  kind.Widget("Window/VolumeText", &Showroom::volumeText);
  kind.Operation("OnName", &Showroom::OnName);
  kind.Operation("OnTab", &Showroom::OnTab);
  kind.Operation("OnVolume", &Showroom::OnVolume);
  kind.Operation("OnSort", &Showroom::OnSort);
  kind.Operation("OnRow", &Showroom::OnRow);
  kind.Operation("OnSlot", &Showroom::OnSlot);
  kind.Operation("OnCancel", &Showroom::OnCancel);
  kind.Operation("OnGreet", &Showroom::OnGreet);
}

void Showroom::OnCreate() {
  constexpr const char* goods[] = {"Iron sword 철검", "Healing potion 물약", "Leather boots 장화",
                                   "Old map 지도"};
  const Ref<SceneObject> list = Object().Find("Window/List");
  for (std::size_t i = 0; i < list->ChildCount(); ++i) {
    list->Child(i).Find("Name")->Get<Label>()->SetText(goods[i % std::size(goods)]);
    // Spreads made-up counts over 1 to 90: rows 0, 1, 2 and 3 get 1, 38, 75 and 22.
    list->Child(i).Find("Count")->Get<Label>()->SetText(fmt::format("{}", (i * 37) % 90 + 1));
  }
  list->Get<GridLayout>()->Reposition();
  list->Get<ScrollView>()->Reset();
}

void Showroom::OnName() {
  // The typed text is escaped so that markup in it is shown as typed.
  news->SetText("Welcome, " + EscapeMarkup(CurrentControl()->Get<InputField>()->Text()) + "!");
}

void Showroom::OnTab() {
  const auto tab = CurrentControl()->Get<Toggle>();
  // A tab that is off writes nothing, so `news` keeps the last tab that was on.
  if (tab->On()) news->SetText("The tab is " + Caption(tab->Object()).Text());
}

void Showroom::OnVolume() {
  volumeText->SetText(fmt::format("{:.0f}%", CurrentControl()->Get<Slider>()->Value() * 100));
}

void Showroom::OnSort() {
  news->SetText("Sorted by " + CurrentControl()->Get<ChoiceList>()->Chosen());
}
void Showroom::OnRow() {
  news->SetText("You chose " + CurrentControl()->Find("Name")->Get<Label>()->Text());
}
void Showroom::OnSlot() {
  news->SetText("You used " + CurrentControl()->name);
}
void Showroom::OnCancel() {
  news->SetText("Nothing happened.");
}
void Showroom::OnGreet() {
  FindObject("World/Knight")->Get<Animator>()->Play("Greet");
  news->SetText("The knight greets you.");
}

void ShowroomUnit::Describe(Kind<ShowroomUnit>& kind) {
  kind.Member("tag", &ShowroomUnit::tag);
  kind.Member("height", &ShowroomUnit::height);
  kind.Member("name", &ShowroomUnit::name);
  kind.Operation("Say", &ShowroomUnit::Say);
}

void ShowroomUnit::OnLateFrame() {
  const Ref<Camera> eye = Camera::Main();
  const Ref<InterfaceCamera> flat = InterfaceCamera::Of(tag->Object());
  if (!eye || !flat) return;
  const Vec3 screen = eye->ToScreen(Object().Position() + up * height);
  // A point behind the camera can also get screen coordinates, so the sign of z decides whether
  // the tag shows.
  tag->SetEnabled(screen.z > 0);
  tag->Object().SetPosition(flat->FromScreen(screen));
}

void ShowroomUnit::Say(const std::string& text) {
  // An empty text removes the line above the name and leaves the name alone.
  tag->SetText(text.empty() ? name : text + "\n" + name);
}
