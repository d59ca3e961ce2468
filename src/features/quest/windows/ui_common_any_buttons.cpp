/*
 * Shows a card for the NPC next to the hero and opens that NPC's service when its button is
 * pressed. Events drive it: the open event stores the type and the NPC, fills the card and slides
 * it in, the close event slides it out, and the push event hides or shows the object while a card
 * is offered. OpenPopup later acts on the stored type and NPC, so these must match the card on
 * show.
 */
#include "features/quest/windows/ui_common_any_buttons.h"

#include "core/events/common_event.h"
#include "core/events/common_event_bus.h"
#include "core/events/event_params.h"
#include "core/events/popup_types.h"
#include "engine/animation/tween.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/crafting/ui_normal_make_item.h"
#include "features/quest/windows/ui_boss_info.h"
#include "features/shop/go_shop.h"
#include "tables/local_text.h"
#include "ui/hub/page.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_CommonAnyButtons);

namespace {

using AnyButtons = UI_CommonAnyButtons;

constexpr int potionCategory = 31;

struct Card {
  std::string_view portrait, title, text, icon;
};

// Shared by the first two entries of the table, so both types look the same.
constexpr Card smith{"UI/prefab/Conversation_npc_01/quest_npc_01", "IDS_JobName_Smith", "IDS_JobDialog_Smith",
                     "UI/prefab/HUD/btn_action_02"};
// The cards by ButtonType. The last types have none.
constexpr Card cards[] = {
    smith,
    smith,
    {"UI/prefab/Conversation_npc_03/quest_npc_04", "IDS_Panel_Raid_UI_Info_Title", "IDS_Panel_Raid_Desc",
     "UI/prefab/HUD/btn_action_08"},
    {"UI/prefab/Conversation_npc_01/quest_npc_05", "IDS_Panel_Warehouse_Info_Title",
     "IDS_Panel_Warehouse_Desc", "UI/prefab/HUD/btn_action_09"},
    {"UI/prefab/Conversation_npc_01/quest_npc_05", "IDS_NpcPotion_ShopDesc_01", "IDS_NpcPotion_ShopDesc_02",
     "UI/prefab/HUD/btn_action_11"},
};

// The position in `cards` is the numeric value of the type, so a new ButtonType must keep the two
// in step. A value past the end gives null, which callers take as "no card".
const Card* CardOf(ButtonType type) {
  const auto index = static_cast<std::size_t>(type);
  return index < std::size(cards) ? &cards[index] : nullptr;
}

} // namespace

void UI_CommonAnyButtons::Describe(Kind<AnyButtons>& kind) {
  kind.Widget("Smithy/SpriteFrame", &AnyButtons::card);
  kind.Widget("Smithy/SpriteFrame/SpriteNPC", &AnyButtons::portrait);
  kind.Widget("Smithy/SpriteFrame/LabelTitle", &AnyButtons::title);
  kind.Widget("Smithy/SpriteFrame/LabelContent", &AnyButtons::content);
  kind.Widget("SmithyButton/Sprite", &AnyButtons::icon);
  kind.Operation("OpenPopup", &AnyButtons::OpenPopup);
}

// Registers the handlers here, because OnStart() doesn't run while the object is hidden.
void UI_CommonAnyButtons::OnCreate() {
  // The cast is to a reference, so an open event that carries another parameter type throws
  // std::bad_cast instead of yielding null.
  OnCommonEvent(*this, CommonEvent::OpenAnyButtons, [this](EventParam& param) {
    EventOpenAnyButton(dynamic_cast<EventParamUICommonAnyButtons&>(param));
  });
  OnCommonEvent(*this, CommonEvent::CloseAnyButtons,
                [this](EventParam& event) { EventCloseAnyButton(event.param.As<ButtonType>()); });
  OnCommonEvent(*this, CommonEvent::OnoffMakeNPCPush,
                [this](EventParam& event) { EventOnOffMakeNPCPush(event.param.As<bool>()); });
  // Starts hidden; an open event for a type with a card brings the object up.
  Object().SetActive(false);
}

void UI_CommonAnyButtons::EventOpenAnyButton(const EventParamUICommonAnyButtons& param) {
  typeButton = param.type;
  npcID = param.npc_id;
  const Card* shown = CardOf(typeButton);
  // A type without a card also withdraws the previous offer and hides the object, so the old card
  // can't stay on screen for the new NPC.
  isOffered = shown != nullptr;
  Object().SetActive(isOffered);
  if (!isOffered) return;
  CommonMethod::SetSprite(portrait, shown->portrait);
  // Has to follow SetSprite, since the natural size is that of the sprite just set.
  portrait->TakeNaturalSize();
  title->SetText(Text(shown->title));
  content->SetText(Text(shown->text));
  CommonMethod::SetSprite(icon, shown->icon);
  SlideCard(true);
}

void UI_CommonAnyButtons::EventCloseAnyButton(ButtonType type) {
  // All ends the offer at once, so a later push event can't bring the card back. Other types leave
  // `isOffered` as it is and only slide the card out.
  if (type == ButtonType::All) Object().SetActive(isOffered = false);
  if (CardOf(type)) SlideCard(false);
}

void UI_CommonAnyButtons::EventOnOffMakeNPCPush(bool shown) {
  // Can't show a card that was never offered: with `isOffered` false, the object stays hidden even
  // if `shown` is true.
  Object().SetActive(shown && isOffered);
}

void UI_CommonAnyButtons::SlideCard(bool in) {
  // The same tweens serve both showing and hiding; only the flag passed to them differs.
  for (const Ref<Tween>& tween : card->GetAll<Tween>()) tween->Play(in);
}

void UI_CommonAnyButtons::OpenPopup() {
  switch (typeButton) {
    case ButtonType::All:
    case ButtonType::Smithy:
      return OpenMakeItem();
    case ButtonType::BossInfo:
      return OpenBossInfo();
    case ButtonType::Storage:
      return Open(Page::Storage);
    case ButtonType::PotionStore:
      return CommonMethod::GoShop(false, potionCategory);
    default:
      return;
  }
}

void UI_CommonAnyButtons::OpenMakeItem() const {
  // An id of 0 stands for no NPC, in which case the button does nothing. OpenBossInfo keeps the
  // same rule.
  if (npcID != 0) UI_NormalMakeItem::AskWhatFor(npcID);
}

void UI_CommonAnyButtons::OpenBossInfo() const {
  if (npcID != 0) UI_BossInfo::Open(npcID);
}
