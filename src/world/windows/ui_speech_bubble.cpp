/*
 * Shows speech bubbles that follow their speakers, and reuses them through a pool.
 * AssignSpeechBubble returns a key, which is an index into the pool, RegistUseBubble fills that
 * bubble and shows it, and UnRegistUseBubble hides it, which makes it free again. In between, each
 * bubble moves itself late in the frame.
 */
#include "world/windows/ui_speech_bubble.h"

#include "engine/animation/tween.h"
#include "engine/drawing/camera.h"
#include "engine/scene/assets.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_SpeechBubble);
COMPONENT(UI_SpeechBubbleManager);

namespace {

// Added to the text's size: a text of 200 by 20 gets a background of 230 by 60.
constexpr Vec2 padding{30, 40};
constexpr float aboveModel = 0.5f; // metres

} // namespace

void UI_SpeechBubble::Describe(Kind<UI_SpeechBubble>& kind) {
  kind.Order(1); // run after the name tags that the bubbles follow
  kind.Member("widestText", &UI_SpeechBubble::widestText);
  kind.Widget("SpeechBubble", &UI_SpeechBubble::bgTextSlot);
  kind.Widget("SpeechBubble", &UI_SpeechBubble::fade);
  kind.Widget("SpeechBubble/lb_text", &UI_SpeechBubble::messageLabel);
  kind.Operation("EndAlpha", &UI_SpeechBubble::EndAlpha);
}

void UI_SpeechBubble::InitSpeechBubble(Ref<SceneObject> speaker, Ref<SceneObject> target,
                                       std::string_view text, const Color& color) {
  // Empty means that no speaker was given, and the bubble then stays. A speaker that was given and
  // is later gone or inactive hides it.
  charObject = speaker ? std::optional(speaker) : std::nullopt;
  followTarget = target;
  ignoreUpdate = false;
  bgTextSlot->SetName("chat_text_bg_02");
  InitSpeechBubble(text, color);
}

void UI_SpeechBubble::InitSpeechBubble_Model(Ref<SceneObject> speaker, Ref<SceneObject> target,
                                             std::string_view text, const Color& color) {
  InitSpeechBubble(speaker, target, text, color);
  // Set after the shared setup, which resets both this flag and the background picture.
  ignoreUpdate = true;
  bgTextSlot->SetName("chat_text_bg_08");
}

void UI_SpeechBubble::InitSpeechBubble(std::string_view text, const Color& color) {
  Object().SetActive(true);
  ShowBubble(true);
  SetMessage(text, color);
  fade->Restart();
}

// Hides the background and the text under it but not the bubble's own object, so its key still
// counts as taken.
void UI_SpeechBubble::ShowBubble(bool shown) {
  SetShown(bgTextSlot, shown);
}

bool UI_SpeechBubble::isActivate() const {
  return bgTextSlot->Object().Active();
}

void UI_SpeechBubble::SetMessage(std::string_view text, const Color& color) {
  messageLabel->SetText(text);
  messageLabel->color = color;
  // Short texts keep their natural width and long ones are held to the limit: with widestText at
  // 300, a width of 120 stays and 450 becomes 300. The background is sized afterwards because it
  // reads the label's new size.
  messageLabel->SetSize({std::min(messageLabel->NaturalSize().x, widestText), 0});
  bgTextSlot->SetSize(messageLabel->Size() + padding);
}

void UI_SpeechBubble::OnLateFrame() {
  if (charObject && !(*charObject && (*charObject)->Active())) return ShowBubble(false);
  if (!followTarget) return;
  if (ignoreUpdate) return FollowModel();
  if (isActivate()) Object().SetPosition(followTarget->Position());
}

// The target and the bubble are seen by different cameras, so the point above the model goes to
// the screen through one and back through the other. Without both cameras the bubble stays where
// it is.
void UI_SpeechBubble::FollowModel() {
  const Ref<Camera> world = Camera::Main(), interface = InterfaceCamera::Of(Object());
  if (!world || !interface) return;
  Object().SetPosition(interface->FromScreen(world->ToScreen(followTarget->Position() + up * aboveModel)));
}

// A bubble is free when its object is inactive, and the key is not reserved: until RegistUseBubble
// activates it, another call may return the same one. If none is free, a new copy goes to the end,
// so the old count is its key. Returns -1 if the template cannot be loaded.
std::int32_t UI_SpeechBubbleManager::AssignSpeechBubble() {
  const auto count = static_cast<std::int32_t>(bubblePools.size());
  for (std::int32_t key = count - 1; key >= 0; --key) {
    const Ref<SceneObject> bubble = GetSpeechBubble(key);
    if (bubble && !bubble->Active()) return key;
  }
  const Ref<SceneObject> layout = LoadTemplate("Prefabs/Chatting/UI_SpeechBubble");
  if (!layout) return -1;
  bubblePools.push_back(layout->CopyUnder(Object())->Get<UI_SpeechBubble>());
  return count;
}

void UI_SpeechBubbleManager::RegistUseBubble(std::int32_t key, Ref<SceneObject> speaker,
                                             Ref<SceneObject> target, std::string_view text,
                                             const Color& color, bool isModel) {
  const Ref<UI_SpeechBubble> bubble = BubbleOf(key);
  if (!bubble) return;
  if (isModel) return bubble->InitSpeechBubble_Model(speaker, target, text, color);
  bubble->InitSpeechBubble(speaker, target, text, color);
}

// The bubble is kept for reuse, not destroyed.
void UI_SpeechBubbleManager::UnRegistUseBubble(std::int32_t key) {
  SetShown(GetSpeechBubble(key), false);
}

Ref<SceneObject> UI_SpeechBubbleManager::GetSpeechBubble(std::int32_t key) const {
  const Ref<UI_SpeechBubble> bubble = BubbleOf(key);
  return bubble ? Ref<SceneObject>(bubble->Object()) : nullptr;
}

// Keys out of range, such as the -1 of a failed assignment, give null, which RegistUseBubble
// ignores.
Ref<UI_SpeechBubble> UI_SpeechBubbleManager::BubbleOf(std::int32_t key) const {
  return key >= 0 && key < std::ssize(bubblePools) ? bubblePools[key] : nullptr;
}
