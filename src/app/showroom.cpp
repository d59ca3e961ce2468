/*
 * Drives a demonstration scene for the interface: a list with sample goods, name tags that follow
 * figures in the 3D view, and controls that report their use. Describe ties the scene's objects
 * and operations to this class. OnCreate then fills the list once, and OnLateFrame moves the tags.
 * The operations read the control that was just used through CurrentControl and write the result
 * to the news line or the volume text.
 */
#include "app/showroom.h"

#include "engine/camera.h"
#include "engine/child_layout.h"
#include "engine/input_field.h"
#include "engine/label.h"
#include "engine/progress_bar.h"
#include "engine/scroll_view.h"
#include "engine/toggle.h"

COMPONENT(Showroom);

void Showroom::Describe(Kind<Showroom>& kind) {
  kind.Member("units", &Showroom::units);
  kind.Member("tags", &Showroom::tags);
  kind.Widget("News/Label", &Showroom::news);
  kind.Widget("Window/VolumeText", &Showroom::volumeText);
  kind.Operation("OnName", &Showroom::OnName);
  kind.Operation("OnTab", &Showroom::OnTab);
  kind.Operation("OnVolume", &Showroom::OnVolume);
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
    // Gives varied counts from 1 to 90: the first four rows show 1, 38, 75 and 22. The names
    // repeat after four rows.
    list->Child(i).Find("Count")->Get<Label>()->SetText(fmt::format("{}", (i * 37) % 90 + 1));
  }
  list->Get<GridLayout>()->Reposition();
  list->Get<ScrollView>()->Reset();
}

void Showroom::OnLateFrame() {
  const Ref<Camera> eye = Camera::Main();
  const Ref<InterfaceCamera> flat = InterfaceCamera::Of(Object());
  if (!eye || !flat) return;
  // Unit and tag belong together by index. The loop ends with the shorter list, so a unit without
  // a tag is skipped.
  for (std::size_t i = 0; i < units.size() && i < tags.size(); ++i) {
    constexpr float abovePeople = 2.1f, aboveGiants = 3.3f;
    const Vec3 top = units[i]->Position() + up * (units[i]->name == "Giant" ? aboveGiants : abovePeople);
    const Vec3 screen = eye->ToScreen(top);
    // A point behind the camera has no positive depth but could still get a place on the screen,
    // so its tag is hidden.
    tags[i]->SetActive(screen.z > 0);
    tags[i]->SetPosition(flat->FromScreen(screen));
  }
}

void Showroom::OnName() {
  news->SetText("Welcome, " + CurrentControl()->Get<InputField>()->Text() + "!");
}

void Showroom::OnTab() {
  const auto tab = CurrentControl()->Get<Toggle>();
  // A toggle that has just gone off is ignored, so the news names the tab that was switched on.
  if (tab->On()) news->SetText("The tab is " + Caption(tab->Object()).Text());
}

void Showroom::OnVolume() {
  // The slider's value is a fraction: 0.25 becomes "25%".
  volumeText->SetText(fmt::format("{:.0f}%", CurrentControl()->Get<Slider>()->Value() * 100));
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
  news->SetText("Hello! 안녕하세요!");
}
