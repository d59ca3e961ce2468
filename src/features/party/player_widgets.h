#pragma once
#include <string_view>

#include "engine/scene/object.h"

template <class T>
class Kind;
class Label;
class Sprite;

// A portrait with level and class. It is an empty frame if the tables lack the class.
class UI_PlayerPartyInfo : public Component {
 public:
  static void Describe(Kind<UI_PlayerPartyInfo>& kind);
  void Initialize(std::int32_t id, int level);
  void ToggleSlot(bool toggle);

 private:
  Ref<Sprite> spt_Frame, spt_Image;
  Ref<SceneObject> spt_ImageFrame, spt_TextFrame;
  Ref<Label> lbl_Text, lbl_name;
};

// The player's own name, guild, level and portrait, with a mark if he leads a party. They are updated each
// time that the profile is shown.
class UI_Profile : public Component {
 public:
  static void Describe(Kind<UI_Profile>& kind);
  void OnCreate() override;
  void OnEnable() override { InitProfile(); }

  void InitProfile();
  void SetNickName(std::string_view name);
  void SetGuildName(std::string_view name);
  void SetUserLevel(int level);
  void SetCharacterPicture(std::int32_t characterIndex);
  void Display_PartyHost(bool visible);

 private:
  Ref<Label> nickNameLabel, guildNameLabel, userLevelLabel;
  Ref<Sprite> faceSprite;
  Ref<SceneObject> hostSprite;
};
