/*
 * Swaps and tints the figures of a talk, and splits its raw lines into speaker and text.
 */
#include "features/tutorial/talk_figures.h"

#include "engine/drawing/visual.h"
#include "engine/scene/assets.h"
#include "tables/local_text.h"

void TalkFigures::Place(std::size_t slot, const std::string& path, const Vec2& position) {
  if (path == nobody) return;
  const Ref<SceneObject> layout = LoadTemplate(path);
  Ref<SceneObject>& figure = people[slot];
  // A copy is recognised by its name: template "Fox" matches a figure named "Fox(Clone)".
  if (figure && layout && figure->name == layout->name + "(Clone)") return;
  if (figure) figure->Destroy();
  // If the template didn't load, the slot ends up empty, as the old figure is already destroyed.
  figure = layout ? layout->CopyUnder(places[slot]) : nullptr;
  if (!figure) return;
  figure->SetLayerOfAll(places[slot]->layer);
  figure->SetLocalScale(Vec3(1));
  figure->SetLocalPosition({position, 0});
}

void TalkFigures::Show(std::size_t slot, bool shown, bool speaks) {
  constexpr Color dim{0.25f, 0.25f, 0.25f, 1}, bright{0.5f, 0.5f, 0.5f, 1};
  places[slot]->SetActive(shown);
  for (const Ref<Model>& mesh : places[slot]->GetAllBelow<Model>(true))
    mesh->material.colors["_TintColor"] = speaks ? bright : dim;
}

void TalkFigures::Clear() {
  for (const Ref<SceneObject>& figure : std::exchange(people, {})) {
    if (figure) figure->Destroy();
  }
}

SpokenLine::SpokenLine(const std::string& text) {
  // "Ann_Hello_2" gives speaker "Ann" and the text "Hello", since a second underscore cuts off the
  // rest. Without an underscore, speaker stays unset and the whole text is the line.
  const std::size_t mark = text.find('_');
  if (mark != std::string::npos) speaker = text.substr(0, mark);
  const std::string rest = speaker ? text.substr(mark + 1) : text;
  line = CommonMethod::WithCommas(speaker ? rest.substr(0, rest.find('_')) : rest);
}
