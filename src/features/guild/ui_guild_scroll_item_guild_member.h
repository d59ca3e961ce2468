/*
 * Shows one guild member or applicant as a row in a list. The caller picks the setter for its kind
 * of list, and the setters defined here pass Fill the record with the matching ScrollItemType, so
 * one function fills the row for several lists. The CreateEventClicked methods take no argument,
 * so whom a click concerns has to come from the row itself.
 */
#pragma once
#include "engine/scene/kind.h"

class DimButton;
class Label;
class PositionTween;
class Sprite;
struct RES_GuildMemberEntity;

// A row in a list of members or applicants. Which parts of the row are visible depends on the list.
class UI_GuildScrollItemGuildMember : public Component {
 public:
  enum class ScrollItemType : std::int32_t { Default, Management, JoinApplied, DetailInfo, NotGuildLobby };

  static void Describe(Kind<UI_GuildScrollItemGuildMember>& kind);
  void OnFrame() override;

  void SetInfoGuildMember(const RES_GuildMemberEntity& member) { Fill(ScrollItemType::Default, member); }
  void SetInfoGuildMemberInManagement(const RES_GuildMemberEntity& member);
  void SetInfoJoinApplied(const RES_GuildMemberEntity& applicant);
  void SetInfoInDetailInfo(const RES_GuildMemberEntity& member) { Fill(ScrollItemType::DetailInfo, member); }
  // A list can receive this method as a member pointer and call it for its records, as the popup
  // in ui_panel_guild_info.cpp does. The SetInfo methods share one signature; an added parameter
  // would break such a use, even with a default value.
  void SetInfoGuildMemberNotGuildLobby(const RES_GuildMemberEntity& member) {
    Fill(ScrollItemType::NotGuildLobby, member);
  }

  void CreateEventClickedScrollItem();
  void CreateEventClickedShowDetail();
  void CreateEventClickedDeportation();
  void CreateEventClickedDemotion();
  void CreateEventClickedPromotion();
  void CreateEventClickedMandate();
  void CreateEventClickedRejectJoin();
  void CreateEventClickedApproveJoin();
  void FinishTween();
  void SetClickedScrollItem(std::int64_t clicked);

 private:
  void Take(ScrollItemType type, const RES_GuildMemberEntity& member);
  void Fill(ScrollItemType type, const RES_GuildMemberEntity& member);
  void ShowConnectTime(const RES_GuildMemberEntity& member);
  void ShowEnterWar(const RES_GuildMemberEntity& member);
  void Slide(bool open);

  std::int64_t userGuid = 0;
  std::string userNickname;
  ScrollItemType scrollItemType = ScrollItemType::Default;
  bool isOpen = false, isSliding = false;
  Ref<Sprite> iconBgSprite, iconSprite, enterWarSprite;
  Ref<Label> rankLabel, levelLabel, nameLabel, applicantNameLabel, connectTimeLabel, enterWarLabel,
      characterLabel, attackLabel, contributionValueLabel;
  Ref<DimButton> deportationButton, demotionButton, promotionButton, mandateButton;
  Ref<PositionTween> bottomTween;
  Ref<SceneObject> clickedEffectSprite;
};
