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

  std::int64_t user_guid = 0;
  std::string user_nickname;
  ScrollItemType scroll_item_type = ScrollItemType::Default;
  bool isOpen = false, isSliding = false;
  Ref<Sprite> sprite_icon_bg, sprite_icon, sprite_enter_war;
  Ref<Label> label_rank, label_level, label_name, label_name_in_join_applied, label_connect_time,
      label_enter_war, label_character, label_attack, label_LabelContributionValue;
  Ref<DimButton> button_deportation, button_demotion, button_promotion, button_mandate;
  Ref<PositionTween> tweenposition_bottom;
  Ref<SceneObject> sprite_clicked_effect;
};
