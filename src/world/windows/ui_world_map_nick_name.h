#pragma once
#include <string>

#include "engine/scene/object.h"

template <class T>
class Kind;
class Camera;
class Label;
class Picture;
class ProgressBar;
class Sprite;

// The name tag above a player's or an NPC's head. An NPC's tag follows him automatically. A player's tag is
// placed by his controller.
class UI_WorldMapNickName : public Component {
 public:
  enum class TAG_TYPE : std::int32_t { NORMAL, RAID, MAX };

  struct Info {
    std::uint32_t objectID = 0;
    std::string nick_name{}, title{}, guild_name{}, guild_icon{};
    bool guild = false;
    std::int32_t grade_in_guild = 0, state = 0, guildID = 0, vipTitleID = 0, pkTime = 0;
  };
  struct LobbyInfo {
    std::string nick_name{}, title{};
  };
  struct NpcInfo {
    std::string nick_name{}, title{};
  };

  static void Describe(Kind<UI_WorldMapNickName>& kind);
  void OnLateFrame() override;
  void OnDestroy() override { Object().Destroy(); }

  void SetInfo(const Info& player);
  void SetInfo(const NpcInfo& npc);
  void SetInfo(const LobbyInfo& figure); // for figures in a guild's lobby
  void SetTargetPos(Ref<SceneObject> target) { targetPos = target; }
  void SetVisible(bool visible) { Object().SetActive(visible); }

  void SetNickName(std::string_view nickName);
  void SetTitle(std::string_view title);
  void SetVipTitle(std::int32_t titleID);
  void SetGuildInfo(std::string_view guildName, std::uint32_t guildMark);
  void SetPKTime(std::int32_t time);
  void SetPKMode(std::int32_t mode);
  void SetPKModeRest(bool isRest);
  // Does nothing, because the colour of the name depends only on the penalty time.
  void SetPKState(std::int32_t /*state*/) {}
  void SetHP(float hp, float maxHP);
  // Hides the line for a castle, which no tag uses.
  void SetCastleInfo(std::int32_t /*grade*/, std::int32_t /*castleID*/);
  void OnClickUserNickName();

  // Returns white if the text doesn't begin with six hexadecimal digits.
  static Color HexToColor(std::string_view hex);

 private:
  void SetUpFollower(std::string_view name, std::string_view title);
  void WriteName(std::string_view name);
  void ShowGuild(bool shown);
  void PlaceSideMarks();

  Ref<SceneObject> baseLook, raidLook, targetPos;
  Ref<Label> nickNameLabel, nickNameRaidLabel, titleLabel, guildNameLabel;
  Ref<Sprite> titleSprite, stateSprite, guildMarkSprite, restSprite;
  Ref<Picture> spriteVipTitle;
  Ref<ProgressBar> hpBar;
  Ref<Camera> mainCam, interfaceCamera;
  std::uint32_t objectID = 0;
  TAG_TYPE curTagType = TAG_TYPE::NORMAL;
};
