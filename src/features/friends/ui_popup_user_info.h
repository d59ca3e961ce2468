#pragma once
#include <vector>

#include "core/events/event_params.h"
#include "ui/popups/common_popup.h"

class DimButton;
class Label;
class Sprite;
class Tween;
class WornPieces;

// Base class of popups that show another player's hero and his equipment. Events open and close them.
class OtherHeroPopup : public CommonPopup {
 public:
  static void Describe(Kind<OtherHeroPopup>& kind);

 protected:
  void ShowHero(std::string_view nickname, std::int32_t heroClass, std::int32_t level, float power);
  void ShowGuild(std::string_view guild, std::string_view mark, std::uint32_t grade);

  Ref<WornPieces> worn;
  Ref<Label> nickNameLabel, levelValueLabel, modelNameLabel, powerLabel, guildNameLabel;
  Ref<Sprite> guildMarkIcon;
  Ref<SceneObject> guildInfoObject;
  Ref<Tween> scaleTween;
};

// Shows what the chat server has sent about a hero.
class UI_Popup_UserInfo : public OtherHeroPopup {
 public:
  static void Describe(Kind<UI_Popup_UserInfo>& kind);
  void OnClick_ClosePopupUserInfo();

 private:
  void RegisterEventObject() override;
  void EventOpenPopupUserInfo(const EventParamPopupUserInfo& param);

  OnClickConfirm onConfirm;
};

// Row with one of the hero's records.
class RankInfoSlot : public Component {
 public:
  static void Describe(Kind<RankInfoSlot>& kind);
  void Show(std::string_view titleKey, std::string_view iconPath, std::string_view text);

 private:
  Ref<Label> title, info;
  Ref<Sprite> icon;
};

// Shows a hero's figure and records, and buttons to invite him, add him as a friend or write to him.
class UI_Popup_UserInfo_Detail : public OtherHeroPopup {
 public:
  static void Describe(Kind<UI_Popup_UserInfo_Detail>& kind);

  void OnClick_ClosePopupUserInfo() { CloseOwn(byCloseEvent); }
  void OnClick_JoinParty();
  void OnClick_AddFriend();
  void OnClick_SendWhisper();
  void OnPressFigure(); // lets the player turn the figure with a finger

 private:
  void RegisterEventObject() override;
  void EventOpenPopupUserInfo(const EventParamPopupUserInfoDetail& param);
  void EventClosePopupUserInfo();
  void CloseEvent();

  void InitUserInfoTcp(const Receive_HeroOtherHeroInfo& hero);
  void ShowFigure(const Receive_HeroOtherHeroInfo& hero);
  void ShowButtons(const Receive_HeroOtherHeroInfo& hero);

  std::vector<Ref<RankInfoSlot>> listRankInfo;
  Ref<Sprite> modelIcon, charFaceIcon;
  Ref<DimButton> invitePartyButton, friendButton;
  Ref<SceneObject> whisperButton;
  std::string nickName;
  OnClickConfirm onConfirm;
};
