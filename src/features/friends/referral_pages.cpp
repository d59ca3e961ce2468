// The pages of the edition KW: players who support others, and the referrals of this week.
#include "core/helpers/dates.h"
#include "core/helpers/ui_server_time.h"
#include "core/settings/edition.h"
#include "engine/base/game_time.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll_view.h"
#include "engine/widgets/sprite.h"
#include "features/friends/ui_friend.h"
#include "features/friends/ui_friend_list_item.h"
#include "net/ask_to_show.h"
#include "net/send_request.h"
#include "player/records_of.h"
#include "protocol/account/account.h"
#include "protocol/wire/protocol_ids.h"

namespace {

// Groups count from 0, so the three groups cover the pages 1 to 15.
constexpr int pagesInGroup = 5, lastGroup = 2;
constexpr double secondsBetweenTaps = 2;

std::vector<CSPACKET_REFERRAL_INFO> ReferralsOfThisWeek() {
  const DateTime monday = CommonMethod::GetThisWeekMonday(UI_ServerTime::ServerToday());
  // Works on a copy, because the stored referrals must keep those of earlier weeks and their
  // order.
  auto referrals = ThisAccount().Of<FriendData>().referrals;
  std::erase_if(referrals, [monday](const auto& referral) {
    // The time of registration is in UTC, but Monday is taken from the server's calendar. Without
    // the conversion, a referral close to midnight could land in the wrong week.
    return UI_ServerTime::ConvertUtcTimeToServerLocalTime(
               CommonMethod::ConvertTimeStampToDateTime(referral.nRegDate)) < monday;
  });
  // Puts the player's own referral first, where `ReferralSuccess` looks for it. The others keep
  // their order.
  std::ranges::stable_partition(referrals, &CSPACKET_REFERRAL_INFO::bIsMyReferral);
  return referrals;
}

} // namespace

// Selects a page of the supporters. The arrows change which five pages the buttons stand for. The list begins
// with the first page each time that it is shown.
class ReferrerPager : public Component {
 public:
  static void Describe(Kind<ReferrerPager>& kind) {
    kind.Operation("OnClickReferrerPageLeftButton", &ReferrerPager::OnClickReferrerPageLeftButton);
    kind.Operation("OnClickReferrerPageRightButton", &ReferrerPager::OnClickReferrerPageRightButton);
    kind.Operation("OnClickReferrerPageButton", &ReferrerPager::OnClickReferrerPageButton);
  }

  // Sends no request, since `FriendUIPageSetting` asks for page 1 itself when it shows this page.
  void OnEnable() override {
    ShowGroup(0);
    Mark(1);
  }

  void OnClickReferrerPageLeftButton() { ChooseGroup(currentReferrerPageIndex - 1); }
  void OnClickReferrerPageRightButton() { ChooseGroup(currentReferrerPageIndex + 1); }
  void OnClickReferrerPageButton(int idx) {
    if (IsTooSoon()) return;
    Mark(idx);
    // `idx` is the number of the button, from 1 to 5. Button 3 in group 1 stands for page 3 + 1 *
    // 5 = 8.
    UI_Friend::instance->AskForReferrers(idx + currentReferrerPageIndex * pagesInGroup);
  }

 private:
  // Also records the tap if it is accepted, so call it just once per tap. Arrows and page buttons
  // share the time: after an arrow, a page button has to wait too. Rejected taps don't prolong the
  // wait.
  bool IsTooSoon() {
    const double now = Time().unscaledTime;
    if (now - previousTime <= secondsBetweenTaps) return true;
    previousTime = now;
    return false;
  }

  // Only the numbers on the buttons change. The rows and the marked button stay until the player
  // chooses a page.
  void ChooseGroup(int group) {
    if (!IsTooSoon()) ShowGroup(group);
  }

  void ShowGroup(int group) {
    currentReferrerPageIndex = group;
    // Locking the arrows at both ends is what keeps the group between 0 and `lastGroup`, as
    // `ChooseGroup` doesn't check it.
    Object().Find("Left")->Get<Button>()->SetTouchable(group > 0);
    Object().Find("Right")->Get<Button>()->SetTouchable(group < lastGroup);
    for (int button = 1; button <= pagesInGroup; ++button) {
      const auto label = Object().Find(fmt::format("{}/Label", button))->Get<Label>();
      label->SetText(std::to_string(group * pagesInGroup + button));
    }
  }

  void Mark(int chosen) {
    for (int button = 1; button <= pagesInGroup; ++button) {
      const auto frame = Object().Find(fmt::format("{}/spt", button))->Get<Sprite>();
      frame->SetName(button == chosen ? "Btn_Frame_02" : "Btn_Frame_off");
    }
  }

  int currentReferrerPageIndex = 0;
  // Starts in the past so that the first tap needn't wait.
  double previousTime = -secondsBetweenTaps;
};

COMPONENT(ReferrerPager);

void UI_Friend::ReferrSetting(int startRow) {
  if (!IsKwEdition()) return;
  Request_Supporter_Info request(WorldMap_CM_Protocol::CM_SUPPORTER_INFO);
  request.nStartRow = static_cast<std::uint16_t>(startRow);
  // Without a window, the answer only updates the stored name of the player whom this one
  // supports.
  instance ? AskToShow(*instance, request) : SendRequest(request);
}

void UI_Friend::AskForReferrers(int page) {
  // Drops the old page at once. Otherwise `ShowLists` could bring its rows back before the answer
  // arrives.
  supporters.clear();
  lists[FriendPage::REFERRER_LIST]->Clear();
  // Rows count from 1, so page 1 starts at row 1 and page 2 at `rowsOnReferrerPage` + 1.
  ReferrSetting((page - 1) * rowsOnReferrerPage + 1);
}

void UI_Friend::ReferrerSuccess(FriendData::Players players) {
  supporters = std::move(players);
  lists[FriendPage::REFERRER_LIST]->Show(supporters);
}

// Shows this week's referrals. The player's own referral is shown above the list, which is smaller then.
void UI_Friend::ReferralSuccess() {
  const auto referrals = ReferralsOfThisWeek();
  FriendData::Players players(referrals.begin(), referrals.end());
  // Looking at the first entry is enough, because `ReferralsOfThisWeek` moves the player's own one
  // there.
  const bool hasOwn = !referrals.empty() && referrals.front().bIsMyReferral;
  const SceneObject& page = *pages[static_cast<std::size_t>(FriendPage::REFERRAL_LIST)];
  const Ref<UI_FriendList> list = lists[FriendPage::REFERRAL_LIST];
  const Ref<SceneObject> own = page.Find("UI_FriendReferralListItem");
  own->SetActive(hasOwn);
  // The offsets differ by 42, half of the 84 by which the heights differ. Change both pairs
  // together.
  page.Find("ScrollView")->Get<Panel>()->SetRegion({0, hasOwn ? -99 : -57}, {1200, hasOwn ? 482 : 566});
  if (hasOwn) {
    own->Get<UI_FriendListItem>()->UIDataSetting(players.front(), *list);
    // He already has the row above the list and must not appear twice.
    players.erase(players.begin());
  }
  list->Clear();
  list->Show(players);
}
