/*
 * Decides once, at creation, whether its widget is shown, by searching the widget's name for the
 * nation code, "_" and the logo type in lower case. Some logos also get another picture, and
 * `OnFrame` then corrects their position.
 */
#include "core/settings/game_object_localize.h"

#include "core/settings/edition.h"
#include "core/settings/game_option.h"
#include "engine/base/unicode.h"
#include "engine/scene/object.h"
#include "engine/widgets/edge_anchor.h"
#include "engine/widgets/picture.h"

COMPONENT(GameObjectLocalize);

void GameObjectLocalize::OnCreate() {
  const auto isNamed = [&name = Object().name](std::string_view part) {
    return name.find(part) != name.npos;
  };
  // Widgets with this mark follow `GetNationCode`, the others the configured nation.
  const std::string nation =
      isNamed("_device_language_") ? GameOption::GetNationCode() : GameOption::GetConfigedNationCode();
  const bool isOurs = isNamed(nation + "_" + LowerCase(NameOf(GameSetting::GetInstance().logoType)));
  const bool isKW = IsKwEdition();
  if (isOurs && isNamed("LogoCenter_kr_lt_varnhold")) SetLogo(isKW);
  const bool isHiddenIcon = isNamed("ReviewIcon") && (isKW || isNamed("kr"));
  // The last condition shows that one icon whatever the nation and logo are.
  Object().SetActive((isOurs && !isHiddenIcon) || isNamed("ReviewIcon_device_language_ch"));
}

void GameObjectLocalize::SetLogo(bool isKW) {
  const auto anchor = Object().Get<EdgeAnchor>();
  if (isKW && anchor) anchor->SetEnabled(false);
  isLogoResetPos = isKW;
  const auto texture =
      LoadAssetAs<Texture>(isKW ? "NotBundle/1024X1024_DeathMatch_main" : "NotBundle/1024x1024_en_kestrix");
  const auto picture = Object().Get<Picture>();
  if (picture && texture) picture->texture = texture;
  if (const auto season = Object().Find("Season")) season->SetActive(isKW);
}

void GameObjectLocalize::OnFrame() {
  // `exchange` clears the flag, so the position is set once, in the first frame after `SetLogo`.
  if (std::exchange(isLogoResetPos, false)) Object().SetLocalPosition({0, 38, 0});
}
