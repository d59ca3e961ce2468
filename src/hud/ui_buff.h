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
  void RegisterBuffIcon(int _id, float _lifeTime, float value, std::string_view _buffMessage);
  void RegisterBuff(const TableDataWorldBuff& _buffData, float _lifeTime, std::span<const float> _buffValue);
  void UnRegisterBuffIcon(int _id);
  // Returns the seconds left: negative if the buff has expired, 0 if the id has no icon.
  float GetBuffTime(int _buffID) const;
  void FrameOnOff();

  // Special icons.
  void RegisterSpecialBuff(int _id, float _lifeTime, float value);
  void UnRegisterSpecialBuff(int _id);
  bool IsSpecialBuffActive(int _id) const;
  void RegisterPartyBuff(int _partyMemberCount);
  void UnRegisterPartyBuff();
  void RegisterHotTimeBuff(const CSPACKET_EVENT_HOTTIME_INFO_RLT& _hotTimeInfo);
  void UnRegisterHotTimeBuff(const CSPACKET_EVENT_HOTTIME_INFO_RLT& _hotTimeInfo);
  void SetMapBuff(const TableDataWorldBuff& _buff, std::span<const float> _values);
  void EndMapBuff(const TableDataWorldBuff& _buff);

  // Called by the icons when they show or hide their description. The regular icons show only one description
  // at a time, and so do the special icons.
  void SetActiveBuffInfo(bool isVisible, int statusId);
  void SetTextBuffInfo(std::string_view message);
  void BuffInfoChange(int id);
  void SpecialBuffInfoAllVisible(int _id);
  void HideInfosSoon(); // hides the descriptions when the player has had time to read them

 private:
  using Icon = Ref<UI_BuffIcon>;

  Icon AddIcon(std::vector<Icon>& group, Ref<SceneObject> pattern = {});
  Icon FindRegular(int id) const;
  void SetIconPosition();
  void HideInfos();
  Routine HideInfosAfterReading();
  void HideSpecial(Icon icon);
  void UpdateSpecialBuffPosition();

  std::vector<Icon> list_buff_icons, lst_specialBuff;
  std::vector<Ref<SceneObject>> IconPositions;
  Ref<SceneObject> buffObject, rewardObject, Frame, BuffOn, smallBG, largeBG, IconScrollViewArrow,
      BuffInfoTextObj, specialRow;
  Ref<Label> BuffCountlb, BuffInfoText;
  Ref<ScrollView> IconScrollView;
  Ref<ChildLayout> IconTable;
  Vec3 firstSpecial{0}, specialStep{0};
  bool isFrameOpen = false; // the frame is open
  RoutineHandle hidingInfos;
};
