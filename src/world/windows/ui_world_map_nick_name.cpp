/*
 * Fills and places name tags, which have two looks: Base, with title, guild and state marks, and
 * Raid, with a name and an HP bar. SetInfo for a player picks the look by whether the field is a
 * dungeon, then passes the details to setters that can also be called singly later. The versions
 * for NPCs and lobby figures share SetUpFollower, which also fetches the world's camera.
 * OnLateFrame needs that camera and the target from SetTargetPos to move a tag; without either, it
 * leaves the position alone.
 */
#include "world/windows/ui_world_map_nick_name.h"

#include <charconv>

#include "combat/cameras/camera_manager.h"
#include "combat/cameras/main_camera_manager.h"
#include "core/global_util.h"
#include "core/helpers/common_data.h"
#include "engine/drawing/camera.h"
#include "engine/scene/assets.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/progress_bar.h"
#include "engine/widgets/sprite.h"
#include "net/ask_to_show.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/guild_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/ui_utility.h"
#include "world/field/world_map_field_manager.h"
#include "world/town/world_map_lobby.h"

COMPONENT(UI_WorldMapNickName);

namespace {

constexpr float markGap = 4, ribbonEnds = 26;

// Icons, by the player's mode.
constexpr std::string_view modeIcons[] = {
    CommonData::sprite_name_player_state_normal, CommonData::sprite_name_player_state_party,
    CommonData::sprite_name_player_state_pvp, CommonData::sprite_name_player_state_murderer,
    CommonData::sprite_name_player_state_pvp};

bool InFieldDungeon() {
  return WorldMap_FieldManager::instance && WorldMap_FieldManager::instance->IsDungeon;
}

// The free camera belongs to a different manager, so the mode decides which one is asked. Returns
// null if that manager doesn't exist, and the tag then isn't moved.
Ref<Camera> WorldCamera() {
  if (GlobalUtil::GetUseFreeCamera())
    return MainCameraManager::instance ? MainCameraManager::instance->GetMainCamera() : nullptr;
  return CameraManager::instance ? CameraManager::instance->GetMainCamera() : nullptr;
}

std::string_view PenaltyColor(std::int32_t time) {
  const TableDataPKIndicator* indicator = nullptr;
  for (const auto* penalty : TableManager::instance->tableDataPKChinaSystem.GetDatas()) {
    // Both bounds are exclusive: a row from 0 to 100 matches 50, but neither 0 nor 100. If several
    // rows match, the last one decides; if none does, the name is white.
    if (penalty->timePenaltyMin < time && time < penalty->timePenaltymax)
      indicator = TableManager::instance->tableDataPKIndicator.GetData(penalty->id_color);
  }
  return indicator ? std::string_view(indicator->usernamecolor) : "FFFFFF";
}

void MoveTo(const Sprite& mark, float x) {
  const Vec3 place = mark.Object().LocalPosition();
  mark.Object().SetLocalPosition({x, place.y, place.z});
}

} // namespace

// The paths must match the layout. Several of these widgets, such as both looks and both name
// labels, are used later without a test for null, so a layout can't leave them out.
void UI_WorldMapNickName::Describe(Kind<UI_WorldMapNickName>& kind) {
  using Self = UI_WorldMapNickName;
  kind.Widget("Base", &Self::baseLook);
  kind.Widget("Base/LabelNickName", &Self::nickNameLabel);
  kind.Widget("Base/SpriteTitle", &Self::titleSprite);
  kind.Widget("Base/SpriteTitle/LabelTitle", &Self::titleLabel);
  kind.Widget("Base/LabelGuild", &Self::guildNameLabel);
  kind.Widget("Base/SpriteState", &Self::stateSprite);
  kind.Widget("Base/SpriteGuildMark", &Self::guildMarkSprite);
  kind.Widget("Base/SpriteVipTitle", &Self::spriteVipTitle);
  kind.Widget("Base/SpriteRest", &Self::restSprite);
  kind.Widget("Raid", &Self::raidLook);
  kind.Widget("Raid/LabelNickName", &Self::nickNameRaidLabel);
  kind.Widget("Raid/HP_bar", &Self::hpBar);
  kind.Operation("OnClickUserNickName", &Self::OnClickUserNickName);
}

void UI_WorldMapNickName::SetInfo(const Info& player) {
  // Kept for OnClickUserNickName, which asks the server about this player.
  objectID = player.objectID;
  curTagType = InFieldDungeon() ? TAG_TYPE::RAID : TAG_TYPE::NORMAL;
  baseLook->SetActive(curTagType == TAG_TYPE::NORMAL);
  raidLook->SetActive(curTagType == TAG_TYPE::RAID);
  ShowGuild(player.guild);
  if (player.guild) {
    guildNameLabel->SetText(EscapeMarkup(player.guild_name));
    guildMarkSprite->SetName(player.guild_icon);
  }
  SetNickName(player.nick_name);
  SetTitle(player.title);
  SetPKTime(player.pkTime);
  // Must follow SetTitle, because the width of the ribbon is measured from the title's text.
  SetVipTitle(player.vipTitleID);
}

void UI_WorldMapNickName::SetInfo(const NpcInfo& npc) {
  SetUpFollower(npc.nick_name, npc.title);
  SetShown(restSprite, false);
}

void UI_WorldMapNickName::SetInfo(const LobbyInfo& figure) {
  curTagType = TAG_TYPE::NORMAL;
  SetUpFollower(figure.nick_name, figure.title);
  SetShown(restSprite, false);
}

void UI_WorldMapNickName::SetUpFollower(std::string_view name, std::string_view title) {
  mainCam = WorldCamera();
  ShowGuild(false);
  SetShown(stateSprite, false);
  // Uses WriteName rather than SetNickName: the marks beside the name are hidden on these tags, so
  // they needn't be placed.
  WriteName(name);
  SetTitle(title);
}

void UI_WorldMapNickName::SetNickName(std::string_view nickName) {
  const std::string shown = EscapeMarkup(nickName);
  WriteName(shown);
  nickNameRaidLabel->SetText(shown);
  PlaceSideMarks();
}

void UI_WorldMapNickName::WriteName(std::string_view name) {
  nickNameLabel->SetText(name);
  // Fits the label to the new text before the limit is applied, so a short name gets a narrow
  // label and the side marks stay close to it.
  nickNameLabel->TakeNaturalSize();
  nickNameLabel->SetWidth(std::min(nickNameLabel->Width(), CommonData::nickname_size));
}

// Puts the guild's mark left of the name and the state's mark right of it. Half a width is added
// because the marks are placed by their centres. For a name from x = -50 with width 100, a guild
// mark 20 wide goes to -50 - 10 - 4 = -64, and a state mark 30 wide to -50 + 100 + 15 + 4 = 69.
void UI_WorldMapNickName::PlaceSideMarks() {
  const Rect name = nickNameLabel->LocalRect();
  MoveTo(*guildMarkSprite, name.x - guildMarkSprite->Width() / 2 - markGap);
  MoveTo(*stateSprite, name.x + name.width + stateSprite->Width() / 2 + markGap);
  // The rest mark can share the place of the state mark, because SetPKModeRest shows only one of
  // them at a time.
  restSprite->Object().SetLocalPosition(stateSprite->Object().LocalPosition());
}

void UI_WorldMapNickName::SetTitle(std::string_view title) {
  SetShown(titleSprite, !title.empty());
  SetShown(titleLabel, !title.empty());
  titleLabel->SetText(title);
}

void UI_WorldMapNickName::SetVipTitle(std::int32_t titleID) {
  const auto* title = TableManager::instance->tableDataBaseTitle.GetData(titleID);
  const bool hasImage = title && !title->ImagePath.empty();
  SetShown(spriteVipTitle, hasImage);
  // An unknown id and a title without a picture both end here, with the ribbon hidden.
  if (!hasImage) return;
  spriteVipTitle->texture = LoadAssetAs<Texture>(title->ImagePath);
  // Starts again from the picture's own size, since an earlier title may have widened the ribbon.
  // With a picture 110 wide and a text 100 wide, the width becomes 100 + 26 = 126; with a text 60
  // wide it stays 110.
  spriteVipTitle->TakeNaturalSize();
  // Widen the ribbon behind the text, if the text is wider.
  spriteVipTitle->SetWidth(std::max(spriteVipTitle->Width(), titleLabel->NaturalSize().x + ribbonEnds));
}

void UI_WorldMapNickName::ShowGuild(bool shown) {
  SetShown(guildNameLabel, shown);
  SetShown(guildMarkSprite, shown);
}

void UI_WorldMapNickName::SetGuildInfo(std::string_view guildName, std::uint32_t guildMark) {
  ShowGuild(!guildName.empty());
  if (guildName.empty()) return;
  guildNameLabel->SetText(EscapeMarkup(guildName));
  const auto* flag = TableManager::instance->tableDataGuildFlag.GetData(static_cast<std::int32_t>(guildMark));
  // An unknown mark keeps the sprite that was there before.
  if (flag) guildMarkSprite->SetName(flag->sprite_name);
}

void UI_WorldMapNickName::SetPKTime(std::int32_t time) {
  guildNameLabel->color = CommonData::color_player_state_normal;
  nickNameLabel->color = HexToColor(PenaltyColor(time));
}

Color UI_WorldMapNickName::HexToColor(std::string_view hex) {
  constexpr std::size_t digits = 6;
  unsigned rgb = 0;
  // Reads at most six characters, so "FF8000AA" counts as "FF8000" and gives 255, 128, 0. Reading
  // stops at the first character that isn't a digit: "#FF8000" yields no digits and "0xFF80" only
  // one, and both fall back to the normal colour.
  const char* end = std::from_chars(hex.data(), hex.data() + std::min(hex.size(), digits), rgb, 16).ptr;
  if (std::cmp_not_equal(end - hex.data(), digits)) return CommonData::color_player_state_normal;
  return FromRgb(rgb >> 16, rgb >> 8 & 0xFF, rgb & 0xFF);
}

void UI_WorldMapNickName::SetPKMode(std::int32_t mode) {
  SetPKModeRest(false);
  // A mode outside the table keeps the previous icon, but the line above has already ended the
  // display of rest.
  if (mode >= 0 && mode < std::ssize(modeIcons)) stateSprite->SetName(modeIcons[mode]);
}

void UI_WorldMapNickName::SetPKModeRest(bool isRest) {
  SetShown(restSprite, isRest);
  SetShown(stateSprite, !isRest);
}

void UI_WorldMapNickName::SetHP(float hp, float maxHP) {
  // Dividing by the larger value keeps the ratio at 1 or below when maxHP lags behind: 120 of 100
  // gives 120 / 120 = 1, and 50 of 200 gives 0.25. It also avoids a division by zero when maxHP is
  // 0.
  const float ratio = hp > 0 ? hp / std::max(maxHP, hp) : 0;
  hpBar->SetValue(ratio);
  hpBar->Object().Get<Widget>()->SetAlpha(ratio > 0 ? 1 : 0);
}

void UI_WorldMapNickName::SetCastleInfo(std::int32_t /*grade*/, std::int32_t /*castleID*/) {
  SetShown(baseLook->Find("OccupyName"), false);
}

void UI_WorldMapNickName::OnLateFrame() {
  if (mainCam && targetPos) {
    // Looked up on first use and then kept; while none is found, the search is repeated in each
    // call.
    if (!interfaceCamera) interfaceCamera = InterfaceCamera::Of(Object());
    if (interfaceCamera)
      Object().SetPosition(interfaceCamera->FromScreen(mainCam->ToScreen(targetPos->Position())));
  }
  // Switches only the current look, not the tag's own object, whose active state belongs to
  // SetVisible. With the free camera, a negative z hides the look and a later z of 0 or more shows
  // it again.
  SceneObject& look = curTagType == TAG_TYPE::RAID ? *raidLook : *baseLook;
  const bool isInFront = Object().Position().z >= 0;
  if (look.Active() != isInFront && GlobalUtil::GetUseFreeCamera()) look.SetActive(isInFront);
}

void UI_WorldMapNickName::OnClickUserNickName() {
  if (InFieldDungeon()) return;
  using enum WorldMap_CM_Protocol;
  // Towns and fields use different message numbers for the same question; the existence of a lobby
  // tells which applies.
  Request_Map_Hero_Info request(WorldMapLobby::instance ? LOBBY_CM_MAP_HEROINFO : FIELD_CM_ZONE_HEROINFO);
  request.objectID = objectID;
  AskToShow(*this, request);
}
