/*
 * Sets widgets, drains gauges, shows balloons and picks translated pictures for the HUD.
 */
#include "hud/hud_widgets.h"

#include "engine/animation/tween.h"
#include "engine/base/game_time.h"
#include "engine/scene/assets.h"
#include "engine/widgets/atlas.h"

void SetDrawn(Ref<Component> widget, bool drawn) {
  if (widget) widget->SetEnabled(drawn);
}

void SetFill(Ref<Sprite> gauge, float fill) {
  if (gauge) gauge->SetFill(fill);
}

float FillOf(Ref<Sprite> gauge) {
  return gauge ? gauge->Fill() : 0;
}

// Each frame takes off delta / seconds, so a half-full gauge with 2 seconds is empty after 1. If
// seconds is 0 or less, the next frame empties it. A null gauge reads as 0 and ends the loop at
// once.
Routine Drain(Ref<Sprite> gauge, float seconds) {
  while (FillOf(gauge) > 0) {
    co_await NextFrame();
    SetFill(gauge, seconds > 0 ? FillOf(gauge) - Time().delta / seconds : 0);
  }
}

void SetText(Ref<Label> label, std::string_view text) {
  if (label) label->SetText(text);
}

std::string HealthText(int hp, int hpMax) {
  return Format("{0:#,##0}/{1:#,##0}", std::max(hp, 0), hpMax);
}

void ShowBalloon(Ref<SceneObject> balloon, std::string_view text) {
  if (!balloon || balloon->Active() || text.empty()) return;
  SetText(FindWidget<Label>(*balloon, "lbl_text"), text);
  balloon->SetActive(true);

  const Ref<AlphaTween> fade = balloon->Get<AlphaTween>();
  if (!fade) return;
  // Added only once, since the balloon is reused and would otherwise gain another handler at each
  // showing.
  if (fade->finished.Empty()) fade->finished.Add([balloon] { balloon->SetActive(false); });
  fade->Restart();
}

std::string TranslatedSpritePath(std::string_view atlas, std::string_view name, std::string_view ending) {
  const std::string translated = fmt::format("{}{}", name, ending);
  // Tries the other atlas first: "HUD" searches HUD01, then HUD. If neither has the translated
  // picture, the plain name in the given atlas is returned unchecked.
  for (const std::string_view candidate : {std::string_view(atlas == "HUD" ? "HUD01" : "HUD"), atlas}) {
    const std::string path = fmt::format("UI/prefab/{}", candidate);
    if (FindAssetFile(path, ".atlas") && LoadAssetAs<Atlas>(path, ".atlas")->Find(translated))
      return path + "/" + translated;
  }
  return fmt::format("UI/prefab/{}/{}", atlas, name);
}
