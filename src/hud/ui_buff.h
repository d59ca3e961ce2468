#pragma once
#include <span>
#include <string_view>
#include <vector>

#include "engine/base/math.h"
#include "engine/scene/component.h"

template <class T>
class Kind;
class ChildLayout;
class Label;
class ScrollView;
class UI_BuffIcon;
struct CSPACKET_EVENT_HOTTIME_INFO_RLT;
struct TableDataWorldBuff;

// Icons of a hero's buffs. Regular icons are in a frame that the player opens; special icons are always
// visible. Icons that have expired are hidden and used again.
class UI_Buff : public Component {
 public:
  static void Describe(Kind<UI_Buff>& kind);
  void OnStart() override;
  void OnDisable() override { HideInfos(); }

  // Regular icons. Their id is a status id or a buff id.
  void RegisterBuffIcon(int id, float lifeTime, float value, std::string_view buffMessage);
  void RegisterBuff(const TableDataWorldBuff& buffData, float lifeTime, std::span<const float> buffValue);
  void UnRegisterBuffIcon(int id);
  // Returns the seconds left: negative if the buff has expired, 0 if the id has no icon.
  float GetBuffTime(int buffID) const;
  void FrameOnOff();

  // Special icons.
  void RegisterSpecialBuff(int id, float lifeTime, float value);
  void UnRegisterSpecialBuff(int id);
  bool IsSpecialBuffActive(int id) const; // nothing calls this
  void RegisterPartyBuff(int partyMemberCount);
  void UnRegisterPartyBuff();
  void RegisterHotTimeBuff(const CSPACKET_EVENT_HOTTIME_INFO_RLT& hotTimeInfo);
  void UnRegisterHotTimeBuff(const CSPACKET_EVENT_HOTTIME_INFO_RLT& hotTimeInfo);
  void SetMapBuff(const TableDataWorldBuff& buff, std::span<const float> values);
  void EndMapBuff(const TableDataWorldBuff& buff);

  // Called by the icons when they show or hide their description. The regular icons show only one description
  // at a time, and so do the special icons.
  void SetActiveBuffInfo(bool isVisible, int statusId);
  void SetTextBuffInfo(std::string_view message);
  void BuffInfoChange(int id);
  void SpecialBuffInfoAllVisible(int id);

 private:
  using Icon = Ref<UI_BuffIcon>;

  Icon AddIcon(std::vector<Icon>& group, Ref<SceneObject> pattern = {});
  Icon FindRegular(int id) const;
  void SetIconPosition();
  void HideInfos();
  void HideSpecial(Icon icon);
  void UpdateSpecialBuffPosition();

  std::vector<Icon> buffIcons, specialBuffs;
  std::vector<Ref<SceneObject>> iconPositions;
  Ref<SceneObject> buffObject, rewardObject, frame, buffOn, smallBG, largeBG, iconScrollViewArrow, buffInfo,
      specialRow;
  Ref<Label> buffCountLabel, buffInfoText;
  Ref<ScrollView> iconScrollView;
  Ref<ChildLayout> iconTable;
  Vec3 firstSpecial{0}, specialStep{0};
  bool isFrameOpen = false; // the frame is open
};
