#include "hud/ui_buff.h"

#include "core/helpers/log_mgr.h"
#include "engine/widgets/child_layout.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll_view.h"
#include "hud/hud_widgets.h"
#include "hud/ui_buff_icon.h"
#include "protocol/content/events.h"
#include "tables/rows/kinds/state_attribute.h"
#include "tables/rows/status_tables.h"
#include "ui/popups/alerts.h"

COMPONENT(UI_Buff);

namespace {

constexpr std::size_t iconsInLine = 5, iconsInView = 10;
constexpr int noIcon = -1;
constexpr float secondsToRead = 5;

template <class Test>
Ref<UI_BuffIcon> First(const std::vector<Ref<UI_BuffIcon>>& icons, Test test) {
  const auto found = std::ranges::find_if(icons, [&test](Ref<UI_BuffIcon> icon) { return test(*icon); });
  return found == icons.end() ? nullptr : *found;
}

auto Is(UI_BuffIcon::Sort sort, int id) {
  return [=](const UI_BuffIcon& icon) { return icon.sort == sort && icon.statusId == id; };
}

void Put(SceneObject& object, Ref<SceneObject> parent, const Vec3& place) {
  object.SetParent(parent);
  object.SetLocalPosition(place);
  object.SetLocalScale(Vec3(1));
}

} // namespace

void UI_Buff::Describe(Kind<UI_Buff>& kind) {
  kind.Widget("Icon", &UI_Buff::buffObject);
  kind.Widget("RewardIcon", &UI_Buff::rewardObject);
  kind.Widget("spt_Buff/img_buffOn", &UI_Buff::BuffOn);
  kind.Widget("spt_Buff/img_buffOn/txt_BuffCount", &UI_Buff::BuffCountlb);
  kind.Widget("Frame", &UI_Buff::Frame);
  kind.Widget("Frame/BG/BG0", &UI_Buff::smallBG);
  kind.Widget("Frame/BG/BG1", &UI_Buff::largeBG);
  kind.Widget("Frame/BG/BG1/spt_Arrow", &UI_Buff::IconScrollViewArrow);
  kind.Widget("Frame/ScrollView", &UI_Buff::IconScrollView);
  kind.Widget("Frame/ScrollView/Table", &UI_Buff::IconTable);
  kind.Widget("Frame/BuffInfoText", &UI_Buff::BuffInfoTextObj);
  kind.Widget("Frame/BuffInfoText/txt_BuffInfo", &UI_Buff::BuffInfoText);
  kind.Widget("SpecialBuff", &UI_Buff::specialRow);
  kind.Member("firstSpecial", &UI_Buff::firstSpecial);
  kind.Member("specialStep", &UI_Buff::specialStep);
  kind.Operation("FrameOnOff", &UI_Buff::FrameOnOff);
}

void UI_Buff::OnStart() {
  SetActiveBuffInfo(false, 0);
  SetIconPosition();
}

void UI_Buff::FrameOnOff() {
  isFrameOpen = !isFrameOpen;
  Frame->SetActive(isFrameOpen);
  if (!isFrameOpen) return;
  if (std::ranges::none_of(list_buff_icons, [](Icon icon) { return icon->IsOn(); }))
    ShowTooltipText("IDS_Buff_None");
  IconTable->Reposition();
  IconScrollView->Reset();
}

UI_Buff::Icon UI_Buff::AddIcon(std::vector<Icon>& group, Ref<SceneObject> pattern) {
  if (!pattern) pattern = buffObject;
  const Icon icon = group.emplace_back(pattern->CopyUnder(Object())->Get<UI_BuffIcon>());
  icon->SettingBuffManager(*this);
  return icon;
}

UI_Buff::Icon UI_Buff::FindRegular(int id) const {
  return First(list_buff_icons, Is(UI_BuffIcon::Sort::Regular, id));
}

void UI_Buff::RegisterBuffIcon(int _id, float _lifeTime, float value, std::string_view _buffMessage) {
  Icon icon = FindRegular(_id);
  if (!icon) icon = AddIcon(list_buff_icons);
  icon->InitIcon(_id, _lifeTime, value, _buffMessage);
  SetIconPosition();
}

void UI_Buff::RegisterBuff(const TableDataWorldBuff& _buffData, float _lifeTime,
                           std::span<const float> _buffValue) {
  Icon icon = FindRegular(_buffData.reference_id);
  if (!icon) icon = First(list_buff_icons, std::not_fn(&UI_BuffIcon::IsOn));
  if (!icon) icon = AddIcon(list_buff_icons);
  icon->SetBuff(_buffData, _lifeTime, _buffValue);
  SetIconPosition();
}

void UI_Buff::UnRegisterBuffIcon(int _id) {
  const Icon icon = FindRegular(_id);
  if (!icon) return;
  icon->ClearIcon();
  icon->Object().SetActive(false);
  SetIconPosition();
  SetActiveBuffInfo(false, 0);
}

float UI_Buff::GetBuffTime(int _buffID) const {
  const Icon icon = FindRegular(_buffID);
  return icon ? icon->GetRemainTime() : 0;
}

void UI_Buff::SetIconPosition() {
  std::size_t count = 0;
  for (const Icon icon : list_buff_icons) {
    if (!icon->IsOn()) continue;
    if (count == IconPositions.size())
      IconPositions.emplace_back(NewObject(fmt::format("Point{0}", count), IconTable->Object()));
    Put(icon->Object(), IconPositions[count++], Vec3(0));
  }
  IconTable->Reposition();
  smallBG->SetActive(count <= iconsInLine);
  largeBG->SetActive(count > iconsInLine);
  BuffOn->SetActive(count > 0);
  BuffCountlb->SetText(fmt::to_string(count));
  const bool scrolls = count > iconsInView;
  if (!scrolls) IconScrollView->Reset();
  IconScrollView->SetEnabled(scrolls);
  IconScrollViewArrow->SetActive(scrolls);
}

void UI_Buff::RegisterSpecialBuff(int _id, float _lifeTime, float value) {
  Icon icon = First(lst_specialBuff, Is(UI_BuffIcon::Sort::Reward, _id));
  if (!icon) icon = AddIcon(lst_specialBuff, rewardObject);
  icon->InitRewardBuff(_id, _lifeTime, value);
  UpdateSpecialBuffPosition();
}

void UI_Buff::UnRegisterSpecialBuff(int _id) {
  HideSpecial(First(lst_specialBuff, Is(UI_BuffIcon::Sort::Reward, _id)));
}

bool UI_Buff::IsSpecialBuffActive(int _id) const {
  return std::ranges::any_of(lst_specialBuff,
                             [_id](Icon icon) { return icon->statusId == _id && icon->Object().Active(); });
}

void UI_Buff::RegisterPartyBuff(int _partyMemberCount) {
  if (_partyMemberCount < 2) return UnRegisterPartyBuff();
  for (const StateAttribute gain : {StateAttribute::ADD_EXP, StateAttribute::ADD_GOLD}) {
    Icon icon = First(lst_specialBuff, Is(UI_BuffIcon::Sort::Party, static_cast<int>(gain)));
    if (!icon) icon = AddIcon(lst_specialBuff);
    icon->InitPartyBuff(_partyMemberCount, gain);
  }
  UpdateSpecialBuffPosition();
}

void UI_Buff::UnRegisterPartyBuff() {
  for (const Icon icon : lst_specialBuff) {
    if (icon->sort == UI_BuffIcon::Sort::Party) HideSpecial(icon);
  }
}

void UI_Buff::RegisterHotTimeBuff(const CSPACKET_EVENT_HOTTIME_INFO_RLT& _hotTimeInfo) {
  const auto& [index, startTime, endTime, addExpRate, addGoldRate] = _hotTimeInfo;
  if (startTime == 0 && endTime == 0 && addExpRate == 0 && addGoldRate == 0)
    return UnRegisterHotTimeBuff(_hotTimeInfo);
  Icon icon = First(lst_specialBuff, Is(UI_BuffIcon::Sort::HotTime, index));
  if (icon && icon->IsOn()) return;
  if (!icon)
    icon = First(lst_specialBuff, [](const UI_BuffIcon& old) {
      return old.sort == UI_BuffIcon::Sort::HotTime && !old.IsOn();
    });
  if (!icon) icon = AddIcon(lst_specialBuff);
  icon->InitHotTimeBuff(_hotTimeInfo);
  UpdateSpecialBuffPosition();
}

void UI_Buff::UnRegisterHotTimeBuff(const CSPACKET_EVENT_HOTTIME_INFO_RLT& _hotTimeInfo) {
  LogMgr::Log(LogEnum::Default, "Hot Time Buff End Index = {0}", _hotTimeInfo.index);
  HideSpecial(First(lst_specialBuff, Is(UI_BuffIcon::Sort::HotTime, _hotTimeInfo.index)));
}

void UI_Buff::SetMapBuff(const TableDataWorldBuff& _buff, std::span<const float> _values) {
  Icon icon =
      _buff.mapBuff == 1 ? First(lst_specialBuff, Is(UI_BuffIcon::Sort::Map, _buff.reference_id)) : nullptr;
  if (!icon) icon = AddIcon(lst_specialBuff);
  icon->InitMapBuff(_buff, _values);
  UpdateSpecialBuffPosition();
}

void UI_Buff::EndMapBuff(const TableDataWorldBuff& _buff) {
  HideSpecial(First(lst_specialBuff, Is(UI_BuffIcon::Sort::Map, _buff.reference_id)));
}

void UI_Buff::HideSpecial(Icon icon) {
  if (!icon) return;
  icon->Object().SetActive(false);
  UpdateSpecialBuffPosition();
}

void UI_Buff::UpdateSpecialBuffPosition() {
  float slot = 0;
  for (const UI_BuffIcon::Sort sort : {UI_BuffIcon::Sort::Reward, UI_BuffIcon::Sort::Party,
                                       UI_BuffIcon::Sort::HotTime, UI_BuffIcon::Sort::Map}) {
    for (const Icon icon : lst_specialBuff) {
      if (icon->sort == sort && icon->IsOn())
        Put(icon->Object(), specialRow, firstSpecial + specialStep * slot++);
    }
  }
}

void UI_Buff::SetActiveBuffInfo(bool isVisible, int statusId) {
  if (const Icon icon = FindRegular(statusId); icon && isVisible)
    BuffInfoTextObj->SetPosition(icon->Object().Position());
  BuffInfoTextObj->SetActive(isVisible);
}

void UI_Buff::SetTextBuffInfo(std::string_view message) {
  SetText(BuffInfoText, message);
}

void UI_Buff::BuffInfoChange(int id) {
  for (const Icon icon : list_buff_icons) {
    if (icon->statusId != id) icon->BuffInfoOff();
  }
}

void UI_Buff::SpecialBuffInfoAllVisible(int _id) {
  for (const Icon icon : lst_specialBuff) {
    if (icon->statusId != _id) icon->BuffInfoOff();
  }
}

void UI_Buff::HideInfosSoon() {
  hidingInfos.Stop();
  hidingInfos = StartRoutine(HideInfosAfterReading());
}

Routine UI_Buff::HideInfosAfterReading() {
  co_await Seconds(secondsToRead);
  HideInfos();
}

void UI_Buff::HideInfos() {
  SetActiveBuffInfo(false, noIcon);
  BuffInfoChange(noIcon);
  SpecialBuffInfoAllVisible(noIcon);
}
