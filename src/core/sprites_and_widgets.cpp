/*
 * Sets sprites and reward icons from paths and numbers. SetSprite splits a path at its last slash
 * into an atlas and a sprite name, and uses a single space as the name when there is no picture to
 * show.
 */
#include <algorithm>

#include "core/common_method.h"
#include "core/effect_type.h"
#include "core/game_option.h"
#include "core/log_mgr.h"
#include "engine/assets.h"
#include "engine/color.h"
#include "engine/label.h"
#include "engine/sprite.h"
#include "engine/tween.h"
#include "features/items/ui_item_object_slot.h"

// "UI/Icons/sword" loads the atlas "UI/Icons" and shows its sprite "sword". A path without a slash
// is looked up in the atlas that the sprite already has.
void CommonMethod::SetSprite(Ref<Sprite> sprite, std::string_view path) {
  if (!sprite) return;
  if (path.empty()) return sprite->SetName(" ");
  const auto folder = GetPathAtlasName(path);
  if (folder.empty()) return sprite->SetName(path);
  const auto atlas = LoadAssetAs<Atlas>(folder, ".atlas");
  // The old atlas stays for names to come.
  if (!atlas) return sprite->SetName(" ");
  sprite->SetAtlas(atlas);
  sprite->SetName(GetPathSpriteName(path));
}

// The result is a view into the path, so the path must outlive it.
std::string_view CommonMethod::GetPathAtlasName(std::string_view path) {
  const auto slash = path.rfind('/');
  return slash == path.npos ? "" : path.substr(0, slash);
}

std::string_view CommonMethod::GetPathSpriteName(std::string_view path) {
  // Without a slash, rfind returns npos, and npos + 1 is 0, so the whole path is the name.
  return path.substr(path.rfind('/') + 1);
}

std::string_view CommonMethod::GetButtonSpriteName(bool active) {
  return active ? "btn_set_01" : "Frame_Bg_04";
}

// Types other than 1 and 2 clear the text and the icon, so that nothing remains of an earlier
// reward.
void CommonMethod::SetStatusSkillRewardIcon(SceneObject& object, int rewardType) {
  const Ref<Sprite> sprite = FindBelow<Sprite>(object, "SpriteReward");
  const Ref<Label> label = FindBelow<Label>(object, "LabelReward");
  if (!sprite || !label) return;
  const bool stat = rewardType == 1, skill = rewardType == 2;
  label->SetText(stat ? GetLocalText("IDS_Inventory_Main_StatusPoint") : skill ? GetLocalText("IDS_LevelUp_Msg_Skill") : "");
  label->color = stat ? Rgb(255, 238, 174) : skill ? Rgb(229, 167, 255) : Color();
  sprite->SetName(stat ? "icon_sp_02" : skill ? "icon_sp_01" : " ");
}
