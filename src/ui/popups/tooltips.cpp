/*
 * Shows short texts that fade out by themselves. Each event-driven tooltip listens for its own
 * pair of opening and closing events, and its opening handler ends in ShowText, which fills the
 * label and starts the tweens. Tooltips about the field first check for open windows and then
 * leave the text to UI_Tooltip, which finds a place for it on the window's top bar.
 * UI_TooltipStatUp stands apart: its owner fills and resets it directly.
 */
#include "ui/popups/tooltips.h"

#include "core/events/notices.h"
#include "engine/animation/tween.h"
#include "engine/scene/assets.h"
#include "engine/scene/scene.h"
#include "engine/widgets/input_field.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "tables/local_text.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/open_windows.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/top_bar.h"

COMPONENT(UI_Tooltip);
COMPONENT(UI_Tooltip_TwoButton);
COMPONENT(UI_Tooltip_IconDesc);
COMPONENT(UI_Tooltip_Purple);
COMPONENT(UI_Tooltip_Hilight);
COMPONENT(UI_Tooltip_RandomBoss);
COMPONENT(UI_TooltipStatUp);

using enum CommonEvent;

namespace {

// Space kept free on each side of the text when the room is narrow: of a room of 400, the text
// gets at most 376.
constexpr float leastBesideText = 12;

// Counts bytes instead of letters: Korean letters have more bytes each, and take longer to read.
float SecondsToRead(std::string_view text) {
  // Up to 40 bytes give the shortest time. In UTF-8, 20 Korean letters have 60 bytes and give 3
  // seconds.
  constexpr float shortest = 2, bytesPerSecond = 20;
  return std::max(shortest, static_cast<float>(text.size()) / bytesPerSecond);
}

} // namespace

// Makes the closing method known by name, so that a template can call it when its fade ends.
void FadingTooltip::Describe(Kind<FadingTooltip>& kind) {
  kind.Operation("CreateEventCloseTooltip", &FadingTooltip::CreateEventCloseTooltip);
}

void FadingTooltip::ShowText(std::string_view text) {
  contentLabel->SetText(text);
  Show();
  CommonMethod::PlayUITween(Object(), false);
}

// With a window open, this tooltip doesn't appear at all: the text travels on as an event for the
// usual one.
void FadingTooltip::ShowOfField(std::string_view text) {
  IsAnythingOpen() ? CommonMethod::CreateEventOpenTooltip(text) : ShowText(text);
}

void UI_Tooltip::Describe(Kind<UI_Tooltip>& kind) {
  kind.Extends<FadingTooltip>();
  kind.Member("manualBackAlpha", &UI_Tooltip::manualBackAlpha);
  kind.Member("besideText", &UI_Tooltip::besideText);
  kind.Member("overWindows", &UI_Tooltip::overWindows);
}

void UI_Tooltip::RegisterEventObject() {
  Listen(OpenTooltip, &UI_Tooltip::EventOpen);
  Listen(CloseTooltip, &UI_Tooltip::Close);
  Listen(OpenToolTip_Manual, &UI_Tooltip::EventOpenManual);
  Listen(CloseToolTip_Manual, &UI_Tooltip::Close);
  // The hook is static and can outlive this tooltip. It therefore holds a Ref, which it tests at
  // each call, and not a bare `this`.
  InputField::whenFull = [tooltip = Ref(*this)](int limit) {
    if (tooltip) CommonMethod::CreateEventOpenTooltip(Text("IDS_System_InputFull", limit));
  };
}

// Builds the body when the first message needs it. If the template fails to load, `child` stays
// empty, the message is dropped, and the next one tries again.
bool UI_Tooltip::MakeBody() {
  const Ref<SceneObject> body = LoadTemplate("Prefabs/CommonUI/Tooltip");
  if (!body) return false;
  child = body->CopyUnder(Object());
  contentLabel = child->FindNamed("LabelContent")->Get<Label>();
  // Read this before Place first narrows the label. Later the label's width depends on the last
  // message, and the tooltip could only shrink.
  widest = contentLabel->Width();
  // The end of the frame's fade closes the tooltip, whatever other fades the body has.
  child->Find("SpriteFrame")->Get<AlphaTween>()->finished.Set([this] { CreateEventCloseTooltip(); });
  return true;
}

void UI_Tooltip::EventOpen(const EventParam& param) {
  if (!child && !MakeBody()) return;
  const std::string text = TextOf(param);
  // The delay has to be set before ShowText starts the tweens. A text of 100 bytes stays for 5
  // seconds before it fades.
  for (const Ref<AlphaTween>& fade : child->GetAllBelow<AlphaTween>(true)) fade->delay = SecondsToRead(text);
  ShowText(text);
  // Place measures the label, so the new text must already be in it.
  Place();
}

// Moves the tooltip if a window has opened or closed since it appeared, or it would cover the window's title.
void UI_Tooltip::OnFrame() {
  FadingTooltip::OnFrame();
  // Place updates `isOverWindow`, so this runs once per change and not in every frame. Before the
  // first message there is no body to move.
  if (child && isOverWindow != IsAnythingOpen()) Place();
}

// Chooses the position and the greatest width, then fits the background to the text. With `widest`
// 600 and `besideText` 40, the room is 680, and a text of 200 gets a background of 280. If the top
// bar leaves only 400, a text of 500 is wrapped at 376, and the background takes the whole 400.
void UI_Tooltip::Place() {
  Vec3 place(0);
  float room = widest + 2 * besideText;
  isOverWindow = IsAnythingOpen();
  if (isOverWindow) {
    place = overWindows;
    const float height = child->Find("SpriteBG")->Get<Widget>()->Size().y;
    if (IsLessonRunning()) {
      place.y -= height; // below the top bar, where the button that skips the tutorial is
    } else if (const auto bars = FindAllInScene<TopBar>(); !bars.empty()) {
      const auto [begin, end] = bars.back()->FreeRoom();
      // The ends of the free room must be in this object's coordinates, because the body's
      // position and widths are.
      const float left = Object().ToLocal(begin).x, right = Object().ToLocal(end).x;
      const float free = right - left;
      // An earlier message may have left the label narrower. Measure from the same width each
      // time.
      contentLabel->SetWidth(widest);
      // With 400 free, a line holds 376, so a text up to 752 wide stays on the bar.
      if (contentLabel->NaturalSize().x > 2 * (free - 2 * leastBesideText)) { // more than two lines
        place.y -= height; // below the top bar, which only has room for two lines
      } else {
        // The middle of the free room, which needn't be the middle of the screen: from -100 to 300
        // it is 100.
        place.x = (left + right) / 2;
        room = std::min(room, free);
      }
    }
  }
  child->SetLocalPosition(place);
  contentLabel->SetWidth(std::min(widest, room - 2 * leastBesideText));
  const float text = std::min(contentLabel->NaturalSize().x, contentLabel->Width());
  const float width = std::min(text + 2 * besideText, room);
  // Background and frame get the same width, or they would come apart. Their heights stay as they
  // are.
  for (const auto part : {"SpriteBG", "SpriteFrame"}) {
    Widget& band = *child->Find(part)->Get<Widget>();
    band.SetSize({width, band.Size().y});
  }
}

// Opens like any other message and then stops the fades. This order matters, since ShowText has
// just started them. A stopped fade doesn't reach its end, so it doesn't close the tooltip either.
void UI_Tooltip::EventOpenManual(const EventParam& param) {
  EventOpen(param);
  if (!child) return;
  for (const Ref<AlphaTween>& fade : child->GetAllBelow<AlphaTween>()) fade->SetEnabled(false);
  // The fades may have left any transparency behind, so set both parts explicitly.
  child->Find("SpriteFrame")->Get<Widget>()->SetAlpha(1);
  child->Find("SpriteBG")->Get<Widget>()->SetAlpha(manualBackAlpha);
}

void UI_Tooltip_TwoButton::Describe(Kind<UI_Tooltip_TwoButton>& kind) {
  kind.Extends<FadingTooltip>();
  kind.Widget("SpriteFrame/LabelContent", &UI_Tooltip_TwoButton::contentLabel);
  kind.Widget("SpriteFrame/ButtonOK/Label", &UI_Tooltip_TwoButton::acceptLabel);
  kind.Widget("SpriteFrame/ButtonCancel/Label", &UI_Tooltip_TwoButton::cancelLabel);
  kind.Operation("OnClickTooltipConfirm", &UI_Tooltip_TwoButton::OnClickTooltipConfirm);
  kind.Operation("OnClickTooltipCancel", &UI_Tooltip_TwoButton::OnClickTooltipCancel);
}

void UI_Tooltip_TwoButton::RegisterEventObject() {
  Listen(OpenTooltipTwoBtn, &UI_Tooltip_TwoButton::EventOpen);
  Listen(CloseTooltipTwoBtn, &UI_Tooltip_TwoButton::EventClose);
}

// A name closes only the question that was asked under it. If another has replaced that one, the
// late request does nothing.
void UI_Tooltip_TwoButton::EventClose(const EventParam& named) {
  const std::string name = TextOf(named); // empty if the scene ends
  if (name.empty() || name == data.name) Close();
}

void UI_Tooltip_TwoButton::EventOpen(const EventParamTooltipTwoBtn& param) {
  // The buttons need the callbacks long after the event, so keep a copy. It also overwrites the
  // callbacks of a question that is still shown.
  data = param;
  acceptLabel->SetText(TextOr(data.acceptLabel, "IDS_Party_Button_Label_Yes"));
  cancelLabel->SetText(TextOr(data.cancelLabel, "IDS_Party_Button_Label_No"));
  ShowText(TextOf(data));
}

void UI_Tooltip_IconDesc::Describe(Kind<UI_Tooltip_IconDesc>& kind) {
  kind.Extends<FadingTooltip>();
  kind.Widget("bg_frame/lb_text", &UI_Tooltip_IconDesc::contentLabel);
  kind.Widget("bg_frame/icon_type", &UI_Tooltip_IconDesc::icon);
}

void UI_Tooltip_IconDesc::RegisterEventObject() {
  Listen(OpenTooltip_IconDesc, &UI_Tooltip_IconDesc::EventOpen);
  Listen(ClosePopup_IconDesc, &UI_Tooltip_IconDesc::Close);
}

// Uses ShowText even while a window is open, since ShowOfField would pass on the text without its
// icon.
void UI_Tooltip_IconDesc::EventOpen(const EventParamTooltipIconDesc& param) {
  CommonMethod::SetSprite(icon, param.icon_path);
  ShowText(param.message);
}

void UI_Tooltip_Purple::Describe(Kind<UI_Tooltip_Purple>& kind) {
  kind.Extends<FadingTooltip>();
  kind.Widget("SpriteFrame/LabelContent", &UI_Tooltip_Purple::contentLabel);
  kind.Widget("SpriteFrame", &UI_Tooltip_Purple::frameFade);
}

void UI_Tooltip_Purple::RegisterEventObject() {
  // Remember the template's duration before any event changes it.
  originalDuration = frameFade->duration;
  Listen(OpenTooltip_Purple, &UI_Tooltip_Purple::EventOpen);
  Listen(CloseTooltip_Purple, &UI_Tooltip_Purple::Close);
}

void UI_Tooltip_Purple::EventOpen(const EventParam& param) {
  // The event brings either its own duration and text, or only a text. In the second case the
  // original duration has to come back, or the last caller's choice would stay.
  const auto* timed = dynamic_cast<const EventParamTooltipPurple*>(&param);
  frameFade->duration = timed ? timed->duration : originalDuration;
  ShowOfField(timed ? timed->content : TextOf(param));
}

void UI_Tooltip_Hilight::Describe(Kind<UI_Tooltip_Hilight>& kind) {
  kind.Extends<FadingTooltip>();
  kind.Widget("LabelContent", &UI_Tooltip_Hilight::contentLabel);
}

void UI_Tooltip_Hilight::RegisterEventObject() {
  Listen(OpenTooltip_Hilight, &UI_Tooltip_Hilight::EventOpenTooltip);
  Listen(CloseTooltip_Hilight, &UI_Tooltip_Hilight::Close);
}

void UI_Tooltip_RandomBoss::Describe(Kind<UI_Tooltip_RandomBoss>& kind) {
  kind.Extends<FadingTooltip>();
  kind.Widget("SpriteFrame/LabelContent", &UI_Tooltip_RandomBoss::contentLabel);
}

void UI_Tooltip_RandomBoss::RegisterEventObject() {
  Listen(OpenTooltip_RandomBossBeforShow, &UI_Tooltip_RandomBoss::EventOpenTooltip);
  Listen(CloseTooltip_RandomBossBeforShow, &UI_Tooltip_RandomBoss::Close);
}

void UI_TooltipStatUp::Describe(Kind<UI_TooltipStatUp>& kind) {
  kind.Member("lb_name", &UI_TooltipStatUp::lb_name);
  kind.Member("lb_value", &UI_TooltipStatUp::lb_value);
  kind.Member("tweenAlpha", &UI_TooltipStatUp::tweenAlpha);
}

void UI_TooltipStatUp::InitTooltip_StatUp(std::string_view name, std::string_view value) {
  lb_name->SetText(name);
  lb_value->SetText(value);
  tweenAlpha->PlayForward();
}

// Stops the fade and puts it back to its start. InitTooltip_StatUp doesn't do this itself, it only
// plays forward.
void UI_TooltipStatUp::ResetTween() {
  tweenAlpha->SetEnabled(false);
  tweenAlpha->Reset();
}
