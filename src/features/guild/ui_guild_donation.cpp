/*
 * Lets a guild member give gold or crystals: he picks a currency, sets an amount with the slider,
 * sees what it earns, and sends it. ShowGift switches to an entry of the gift table and sets the
 * slider's range, then ShowDonation works out the price and the earnings from the slider. From
 * there on, the price widget holds the amount, and the button's condition, the check of the
 * player's means and the request all read it. The window closes through its back entry.
 */
#include "engine/scene/kind.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/toggle.h"
#include "net/ask_once.h"
#include "player/changes.h"
#include "player/social/guild_data.h"
#include "player/stats/number_texts.h"
#include "protocol/guild/guild_membership.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/system_values.h"
#include "ui/hub/back_entry.h"
#include "ui/hub/open_windows.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/count_slider.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/price.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "world/world_hooks.h"

namespace {

// A kind of donation: the player's currency, and what the guild gets for it.
struct Gift {
  WealthType currency, gain;
  std::string_view guildTitle, ownTitle, guildIcon, ownIcon;
  // Names the system variables for the step, the limit and the earnings; their values are looked
  // up when needed.
  VariableId::GuildGift terms;
};
// The order matters, because OnChooseGift takes the first entry for the gold tab and the second
// otherwise. The window also keeps a pointer into this table.
constexpr Gift gifts[] = {
    {WealthType::Gold, WealthType::guild_gold, "IDS_Accumulated_Guild_Gold", "IDS_Accumulated_Character_Gold",
     "icon/goods_guildgold", "icon/goods_gold", VariableId::giftOfGold},
    {WealthType::Crystal, WealthType::guild_seal, "IDS_Accumulated_Guild_Wealth",
     "IDS_Accumulated_Character_Wealth", "icon/goods_guildseal", "icon/goods_crystal",
     VariableId::giftOfCrystals},
};

std::string Amount(std::int64_t amount) {
  return CommonMethod::GetCommaText(amount);
}

} // namespace

// Gives gold or gems to the guild. Each whole step earns the player points and contribution.
class UI_GuildDonation : public Component {
 public:
  using Self = UI_GuildDonation;

  // Set in OnCreate and checked before a window is created, so that a second one isn't opened over
  // the first.
  static inline Ref<Self> instance;

  static void Describe(Kind<Self>& kind) {
    kind.Widget("Frame/GoldTab", &Self::goldTab);
    kind.Widget("Frame/Guild/Icon", &Self::guildIcon);
    kind.Widget("Frame/Guild/Title", &Self::guildTitle);
    kind.Widget("Frame/Guild/Value", &Self::guildValue);
    kind.Widget("Frame/Own/Icon", &Self::ownIcon);
    kind.Widget("Frame/Own/Title", &Self::ownTitle);
    kind.Widget("Frame/Own/Value", &Self::ownValue);
    kind.Widget("Frame/Slider", &Self::donationSlider);
    kind.Widget("Frame/Points/Value", &Self::points);
    kind.Widget("Frame/Contribution/Value", &Self::contribution);
    kind.Widget("Frame/DonationButton", &Self::donationButton);
    kind.Widget("Frame/DonationButton/Price", &Self::price);
    kind.Operation("OnChooseGift", &Self::OnChooseGift);
    kind.Operation("OnValueChangedDonationSlider", &Self::ShowDonation);
    kind.Operation("OnClickDonationButton", &Self::OnClickDonationButton);
    kind.Operation("OnClickCloseButton", &Self::OnClickCloseButton);
  }

  void OnCreate() override {
    instance = *this;
    // The back entry calls Close, which destroys the window. The close button therefore closes the
    // entry instead of the window, so that neither is left without the other.
    backEntry.Open(UI_POPUP_STATE::GUILD_DONATION, {this, &Self::Close});
    // The player can lose his guild while the window is open, and then has nobody to give to.
    OnChange(*this, Change::Guild, [this] {
      if (!GuildData::IsGuild()) backEntry.Close();
    });
    // The slider starts at 0, and an empty donation mustn't be sent.
    donationButton->AllowWhile([this] { return price->Asked().amount > 0; }, "IDS_WhyNot_Number");
    // Has to come before anything calls ShowDonation, which follows the `gift` pointer.
    ShowGift(gifts[0]);
  }

  void OnChooseGift() { ShowGift(gifts[goldTab->On() ? 0 : 1]); }
  void OnClickCloseButton() { backEntry.Close(); }

  void OnClickDonationButton() {
    if (!price->CanPay()) return ShowTooltipText("IDS_Guild_Donation_WealthEmpty");
    Request_Guild_Donation request(WorldMap_CM_Protocol::CM_GUILD_DONTATION);
    request.nDonationType = static_cast<std::uint32_t>(gift->currency);
    request.nDonationQty = static_cast<std::uint64_t>(price->Asked().amount);
    // The window closes only when the server accepts. After a refusal it stays open with the
    // chosen amount.
    AskOnce(request, {*this, [this] { OnClickCloseButton(); }, Nothing});
  }

 private:
  void Close() { Object().Destroy(); }

  void ShowGift(const Gift& shown) {
    // Stores the new gift and compares the old one in one step. Choosing the same gift again
    // returns here, so the slider keeps its amount.
    if (std::exchange(gift, &shown) == &shown) return;
    guildTitle->SetText(Text(gift->guildTitle));
    ShowHeld(*guildValue, gift->gain);
    CommonMethod::SetSprite(guildIcon, gift->guildIcon);
    ownTitle->SetText(Text(gift->ownTitle));
    ShowHeld(*ownValue, gift->currency);
    CommonMethod::SetSprite(ownIcon, gift->ownIcon);
    // Round up, so the last step may go beyond the limit.
    const std::int32_t step = std::max(SystemVariable(gift->terms.step), 1);
    // With a limit of 1000 and a step of 300, (1000 + 299) / 300 gives 4 steps, so the slider ends
    // at 1200. A limit of 900 stays 900. The step is at least 1, which prevents a division by
    // zero.
    donationSlider->SetRange(0, (SystemVariable(gift->terms.most) + step - 1) / step * step, step);
    // An amount of the other currency means nothing here, so the slider goes back to 0 and the
    // texts are worked out again.
    donationSlider->SetCount(0);
    ShowDonation();
  }

  void ShowDonation() {
    // Only whole steps count. With a step of 300, a count of 750 gives 2 steps: a price of 600 and
    // twice the points and contribution of one step.
    const std::int64_t steps = donationSlider->Count() / std::max(SystemVariable(gift->terms.step), 1);
    price->Show({gift->currency, steps * SystemVariable(gift->terms.step)});
    points->SetText(Amount(steps * SystemVariable(gift->terms.points)));
    contribution->SetText(Amount(steps * SystemVariable(gift->terms.contribution)));
  }

  Ref<Toggle> goldTab;
  Ref<Sprite> guildIcon, ownIcon;
  Ref<Label> guildTitle, guildValue, ownTitle, ownValue, points, contribution;
  Ref<CountSlider> donationSlider;
  Ref<DimButton> donationButton;
  Ref<Price> price;
  // Null only until OnCreate shows the first gift; afterwards it points into `gifts`, which lives
  // as long as the program.
  const Gift* gift = nullptr;
  BackEntry backEntry;
};
COMPONENT(UI_GuildDonation);

const DefineHook donation(OpenGuildDonation, [] {
  if (!UI_GuildDonation::instance) CreateWindow("Prefabs/OutGame/OutGameEtc/UI_GuildDonation");
});
