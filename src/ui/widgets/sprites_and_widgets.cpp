/*
 * Helpers that set sprites, play effects and tweens, and vibrate the device. SetSprite splits a
 * path into atlas and name, and loads the atlas before it sets the name.
 */
#include "ui/widgets/sprites_and_widgets.h"

#include "core/settings/edition.h"
#include "core/settings/game_option.h"
#include "engine/animation/tween.h"
#include "engine/base/color.h"
#include "engine/base/text_parts.h"
#include "engine/host/device.h"
#include "engine/scene/assets.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "tables/local_text.h"
#include "ui/widgets/ui_utility.h"

void CommonMethod::SetSprite(Ref<Sprite> sprite, std::string_view path) {
  if (!sprite) return;
  // A plain name has no folder, so the sprite's present atlas stays in use.
  if (const auto folder = GetPathAtlasName(path); !folder.empty()) {
    const auto atlas = LoadAssetAs<Atlas>(folder, ".atlas");
    // Keep the old atlas for names that are set later.
    if (!atlas) return sprite->SetName(" ");
    sprite->SetAtlas(atlas);
  }
  sprite->SetName(path.empty() ? " " : GetPathSpriteName(path));
}

std::string_view CommonMethod::GetPathAtlasName(std::string_view path) {
  // "a/b/c" is cut at its last slash into the atlas "a/b" and the name "c".
  const auto slash = path.rfind('/');
  return slash == path.npos ? "" : path.substr(0, slash);
}

std::string_view CommonMethod::GetPathSpriteName(std::string_view path) {
  return LastName(path);
}

std::string_view CommonMethod::GetButtonSpriteName(bool active) {
  return active ? "btn_set_01" : "Frame_Bg_04";
}

void CommonMethod::SetStatusSkillRewardIcon(const SceneObject& object, int rewardType) {
  const Ref<Sprite> sprite = FindWidget<Sprite>(object, "SpriteReward");
  const Ref<Label> label = FindWidget<Label>(object, "LabelReward");
  // Both widgets are needed. If one is missing, the other stays unchanged, too.
  if (!sprite || !label) return;
  struct Look {
    std::string text;
    Color color;
    // These defaults remain for a reward type other than 1 or 2, and so clear what an earlier call
    // has shown.
    std::string sprite;
  } look{"", {}, " "};
  if (rewardType == 2 && IsKwEdition()) rewardType = 1; // KW has no skill points
  if (rewardType == 1) look = {Text("IDS_Inventory_Main_StatusPoint"), FromRgb(255, 238, 174), "icon_sp_02"};
  if (rewardType == 2) look = {Text("IDS_LevelUp_Msg_Skill"), FromRgb(229, 167, 255), "icon_sp_01"};
  label->SetText(look.text);
  label->color = look.color;
  sprite->SetName(look.sprite);
}

Ref<SceneObject> CommonMethod::AttachEffect(Ref<SceneObject> target, std::string_view name) {
  if (!target) return {};
  if (const Ref<SceneObject> there = target->Find(name)) {
    // Switching the object off and on makes its components run OnEnable again. Tweens may play
    // only once without PlayWhenShown, so they are restarted separately.
    there->SetActive(false);
    there->SetActive(true);
    for (const auto& tween : there->GetAllBelow<Tween>()) tween->Restart();
    return there;
  }
  const Ref<SceneObject> effect = LoadTemplate("Prefabs/Effect/" + std::string(name));
  if (!effect) return {};
  const Ref<SceneObject> copy = effect->CopyUnder(target);
  // The next call finds the copy by this name, and restarts it instead of adding a second one.
  copy->name = name;
  copy->SetLocalPosition(Vec3(0));
  copy->SetLocalScale(Vec3(1));
  return copy;
}

void CommonMethod::PlayUITween(const SceneObject& target, bool reverse) {
  for (const Ref<Tween>& tween : target.GetAllBelow<Tween>()) tween->Restart(!reverse);
}

void CommonMethod::CallVibrate() {
  if (GameOption::instance && GameOption::instance->vibration) ThisDevice().Vibrate();
}
