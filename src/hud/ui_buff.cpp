/*
 * Keeps two lists of buff icons, regular ones inside the frame and special ones in a row of their
 * own. Registering a buff looks for an icon to use again, copies a pattern object if there is
 * none, sets the icon up and then lays out its whole list. Removing a buff only hides its icon, so
 * the lists don't shrink and a hidden icon can still be found by its id. The icons call back when
 * they expire and when their description opens or closes.
 */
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

template <class Test>
Ref<UI_BuffIcon> First(const std::vector<Ref<UI_BuffIcon>>& icons, Test test) {
  const auto found = std::ranges::find_if(icons, [&test](Ref<UI_BuffIcon> icon) { return test(*icon); });
  return found == icons.end() ? nullptr : *found;
}

// Compares the sort too, because ids of different sorts come from different number ranges and may
// be equal. It doesn't ask whether the icon is shown, so a hidden icon is found and used again.
auto Is(UI_BuffIcon::Sort sort, int id) {
  return [=](const UI_BuffIcon& icon) { return icon.sort == sort && icon.statusId == id; };
}

// The place is relative to the parent, so the parent is set first.
void Put(SceneObject& object, Ref<SceneObject> parent, const Vec3& place) {
  object.SetParent(parent);
  object.SetLocalPosition(place);
  object.SetLocalScale(Vec3(1));
}

} // namespace

void UI_Buff::Describe(Kind<UI_Buff>& kind) {
  kind.Widget("Icon", &UI_Buff::buffObject);
  kind.Widget("RewardIcon", &UI_Buff::rewardObject);
  kind.Widget("spt_Buff/img_buffOn", &UI_Buff::buffOn);
  kind.Widget("spt_Buff/img_buffOn/txt_BuffCount", &UI_Buff::buffCountLabel);
  kind.Widget("Frame", &UI_Buff::frame);
  kind.Widget("Frame/BG/BG0", &UI_Buff::smallBG);
  kind.Widget("Frame/BG/BG1", &UI_Buff::largeBG);
  kind.Widget("Frame/BG/BG1/spt_Arrow", &UI_Buff::iconScrollViewArrow);
  kind.Widget("Frame/ScrollView", &UI_Buff::iconScrollView);
  kind.Widget("Frame/ScrollView/Table", &UI_Buff::iconTable);
  kind.Widget("Frame/BuffInfoText", &UI_Buff::buffInfo);
  kind.Widget("Frame/BuffInfoText/txt_BuffInfo", &UI_Buff::buffInfoText);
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
  frame->SetActive(isFrameOpen);
  if (!isFrameOpen) return;
  // This is also true when no icon has been made yet.
  if (std::ranges::none_of(buffIcons, [](Icon icon) { return icon->IsOn(); }))
    ShowTooltipText("IDS_Buff_None");
  iconTable->Reposition();
  iconScrollView->Reset();
}

// The new icon has no buff yet: the caller must set it up and then lay out its list, which moves
// the icon from here to its final parent.
UI_Buff::Icon UI_Buff::AddIcon(std::vector<Icon>& group, Ref<SceneObject> pattern) {
  if (!pattern) pattern = buffObject;
  const Icon icon = group.emplace_back(pattern->CopyUnder(Object())->Get<UI_BuffIcon>());
  icon->SettingBuffManager(*this);
  return icon;
}

UI_Buff::Icon UI_Buff::FindRegular(int id) const {
  return First(buffIcons, Is(UI_BuffIcon::Sort::Regular, id));
}

void UI_Buff::RegisterBuffIcon(int id, float lifeTime, float value, std::string_view buffMessage) {
  Icon icon = FindRegular(id);
  if (!icon) icon = AddIcon(buffIcons);
  icon->InitIcon(id, lifeTime, value, buffMessage);
  SetIconPosition();
}

void UI_Buff::RegisterBuff(const TableDataWorldBuff& buffData, float lifeTime,
                           std::span<const float> buffValue) {
  // The order matters. The buff's own icon comes first, so that a renewed buff restarts it instead
  // of appearing twice; then any hidden icon; then a new one. For example, with 7 shown and 9
  // hidden, buff 7 restarts its icon, buff 12 takes over the icon of 9, and a further buff 15 gets
  // a new icon.
  Icon icon = FindRegular(buffData.reference_id);
  if (!icon) icon = First(buffIcons, std::not_fn(&UI_BuffIcon::IsOn));
  if (!icon) icon = AddIcon(buffIcons);
  icon->SetBuff(buffData, lifeTime, buffValue);
  SetIconPosition();
}

void UI_Buff::UnRegisterBuffIcon(int id) {
  const Icon icon = FindRegular(id);
  if (!icon) return;
  icon->ClearIcon();
  icon->Object().SetActive(false);
  SetIconPosition();
  SetActiveBuffInfo(false, 0);
}

// A hidden icon keeps its start and lifetime, so a buff of 10 seconds that began 12 seconds ago
// gives -2.
float UI_Buff::GetBuffTime(int buffID) const {
  const Icon icon = FindRegular(buffID);
  return icon ? icon->GetRemainTime() : 0;
}

// Packs the shown icons without gaps and fits the frame to their number. Seven icons take points 0
// to 6 and the large background, since 7 is more than 5, but don't scroll; the eleventh icon turns
// scrolling on.
void UI_Buff::SetIconPosition() {
  std::size_t count = 0;
  for (const Icon icon : buffIcons) {
    if (!icon->IsOn()) continue;
    // Points are made on demand and kept. The count grows by one at a time, so at most one point
    // is missing here.
    if (count == iconPositions.size())
      iconPositions.emplace_back(NewObject(fmt::format("Point{0}", count), iconTable->Object()));
    Put(icon->Object(), iconPositions[count++], Vec3(0));
  }
  // The icons sit at the origin of their points, so it is the table's layout that spreads them
  // out.
  iconTable->Reposition();
  smallBG->SetActive(count <= iconsInLine);
  largeBG->SetActive(count > iconsInLine);
  buffOn->SetActive(count > 0);
  buffCountLabel->SetText(fmt::to_string(count));
  const bool scrolls = count > iconsInView;
  if (!scrolls) iconScrollView->Reset();
  iconScrollView->SetEnabled(scrolls);
  iconScrollViewArrow->SetActive(scrolls);
}

void UI_Buff::RegisterSpecialBuff(int id, float lifeTime, float value) {
  Icon icon = First(specialBuffs, Is(UI_BuffIcon::Sort::Reward, id));
  if (!icon) icon = AddIcon(specialBuffs, rewardObject);
  icon->InitRewardBuff(id, lifeTime, value);
  UpdateSpecialBuffPosition();
}

void UI_Buff::UnRegisterSpecialBuff(int id) {
  HideSpecial(First(specialBuffs, Is(UI_BuffIcon::Sort::Reward, id)));
}

bool UI_Buff::IsSpecialBuffActive(int id) const {
  return std::ranges::any_of(specialBuffs,
                             [id](Icon icon) { return icon->statusId == id && icon->Object().Active(); });
}

void UI_Buff::RegisterPartyBuff(int partyMemberCount) {
  // A hero alone gets no party bonus, so a party that shrinks to one member removes both icons.
  if (partyMemberCount < 2) return UnRegisterPartyBuff();
  // Each gain has an icon of its own, with the number of the attribute as its id.
  for (const StateAttribute gain : {StateAttribute::ADD_EXP, StateAttribute::ADD_GOLD}) {
    Icon icon = First(specialBuffs, Is(UI_BuffIcon::Sort::Party, static_cast<int>(gain)));
    if (!icon) icon = AddIcon(specialBuffs);
    icon->InitPartyBuff(partyMemberCount, gain);
  }
  UpdateSpecialBuffPosition();
}

void UI_Buff::UnRegisterPartyBuff() {
  for (const Icon icon : specialBuffs) {
    if (icon->sort == UI_BuffIcon::Sort::Party) HideSpecial(icon);
  }
}

void UI_Buff::RegisterHotTimeBuff(const CSPACKET_EVENT_HOTTIME_INFO_RLT& hotTimeInfo) {
  const auto& [index, startTime, endTime, addExpRate, addGoldRate] = hotTimeInfo;
  // A message with only zeros means that the event has ended.
  if (startTime == 0 && endTime == 0 && addExpRate == 0 && addGoldRate == 0)
    return UnRegisterHotTimeBuff(hotTimeInfo);
  Icon icon = First(specialBuffs, Is(UI_BuffIcon::Sort::HotTime, index));
  // A repeated message leaves the icon of a running event as it is. A hidden icon with this index
  // goes on to be set up again.
  if (icon && icon->IsOn()) return;
  if (!icon)
    icon = First(specialBuffs, [](const UI_BuffIcon& old) {
      return old.sort == UI_BuffIcon::Sort::HotTime && !old.IsOn();
    });
  if (!icon) icon = AddIcon(specialBuffs);
  icon->InitHotTimeBuff(hotTimeInfo);
  UpdateSpecialBuffPosition();
}

void UI_Buff::UnRegisterHotTimeBuff(const CSPACKET_EVENT_HOTTIME_INFO_RLT& hotTimeInfo) {
  LogMgr::Log(LogEnum::Default, "Hot Time Buff End Index = {0}", hotTimeInfo.index);
  HideSpecial(First(specialBuffs, Is(UI_BuffIcon::Sort::HotTime, hotTimeInfo.index)));
}

void UI_Buff::SetMapBuff(const TableDataWorldBuff& buff, std::span<const float> values) {
  // Only a row whose mapBuff is 1 looks for its earlier icon. For other values each call adds an
  // icon.
  Icon icon =
      buff.mapBuff == 1 ? First(specialBuffs, Is(UI_BuffIcon::Sort::Map, buff.reference_id)) : nullptr;
  if (!icon) icon = AddIcon(specialBuffs);
  icon->InitMapBuff(buff, values);
  UpdateSpecialBuffPosition();
}

void UI_Buff::EndMapBuff(const TableDataWorldBuff& buff) {
  HideSpecial(First(specialBuffs, Is(UI_BuffIcon::Sort::Map, buff.reference_id)));
}

// Accepts null, so callers can pass the result of a search directly. The layout afterwards closes
// the gap that the icon leaves.
void UI_Buff::HideSpecial(Icon icon) {
  if (!icon) return;
  icon->Object().SetActive(false);
  UpdateSpecialBuffPosition();
}

// Goes through the list once per sort, so the row is grouped by sort and not by time of arrival.
// Hidden icons take no slot: one reward, two party icons and one map icon stand at 0, 1, 2 and 3
// steps from firstSpecial.
void UI_Buff::UpdateSpecialBuffPosition() {
  float slot = 0;
  for (const UI_BuffIcon::Sort sort : {UI_BuffIcon::Sort::Reward, UI_BuffIcon::Sort::Party,
                                       UI_BuffIcon::Sort::HotTime, UI_BuffIcon::Sort::Map}) {
    for (const Icon icon : specialBuffs) {
      if (icon->sort == sort && icon->IsOn())
        Put(icon->Object(), specialRow, firstSpecial + specialStep * slot++);
    }
  }
}

void UI_Buff::SetActiveBuffInfo(bool isVisible, int statusId) {
  // Moves the shared description to its icon before showing it. When hiding, the id doesn't
  // matter.
  if (const Icon icon = FindRegular(statusId); icon && isVisible)
    buffInfo->SetPosition(icon->Object().Position());
  buffInfo->SetActive(isVisible);
}

void UI_Buff::SetTextBuffInfo(std::string_view message) {
  SetText(buffInfoText, message);
}

void UI_Buff::BuffInfoChange(int id) {
  for (const Icon icon : buffIcons) {
    if (icon->statusId != id) icon->BuffInfoOff();
  }
}

void UI_Buff::SpecialBuffInfoAllVisible(int id) {
  for (const Icon icon : specialBuffs) {
    if (icon->statusId != id) icon->BuffInfoOff();
  }
}

// Relies on no icon having the id -1: then every icon differs from it and closes its description.
void UI_Buff::HideInfos() {
  SetActiveBuffInfo(false, noIcon);
  BuffInfoChange(noIcon);
  SpecialBuffInfoAllVisible(noIcon);
}
