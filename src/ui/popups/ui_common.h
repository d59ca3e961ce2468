#pragma once
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <typeindex>

#include "core/events/common_event.h"
#include "engine/scene/object.h"

class NGUIContainer;
enum class NameChangeType : std::int32_t;

enum class UI_LOBBY_TYPE : std::int32_t { PRIVATE, GUILD, MMO };

// The interface that every scene shares. There is only one, and it survives scene changes.
class UI_RootCommon : public Component {
 public:
  static inline Ref<UI_RootCommon> instance;

  static void Describe(Kind<UI_RootCommon>&) {}
  void OnCreate() override;
};

// The host of the common popups, which receive their events as long as it exists.
class UI_Common : public Component {
 public:
  static inline Ref<UI_Common> instance;
  static inline std::shared_ptr<NGUIContainer> ui_container;
  static constexpr std::string_view SPRITE_EXCEPTION = "SpriteException", LABEL_EXCEPTION = "LabelException";

  static void Describe(Kind<UI_Common>&) {}
  void OnCreate() override;
  void OnDestroy() override;

  void Initialize() { AllClosePopUp(); }
  void CreateEventState();
  // Closes all common popups in the next frame.
  void AllClosePopUp();

  // Returns null if there is no such template.
  static Ref<SceneObject> CreateUIPrefab(std::string_view path, std::string_view name,
                                         Ref<SceneObject> parent, const Vec3& pos = Vec3(0),
                                         const Vec3& scale = Vec3(1));
  void ChangeLabelText(std::string_view label, std::string_view text);
  // Returns a stand-in for a widget that a window lacks. Returns null for all types except sprites and
  // labels.
  template <class T>
  Ref<T> GetExceptionNGUI() const {
    const auto found = fallbacks.find(typeid(T));
    return found == fallbacks.end() ? Ref<T>() : found->second.template As<T>();
  }

  // Popups that exist only while they are open.
  void OpenOptionUI();
  void CloseOptionUI();
  // Returns false if the player can't change the name, and tells him why.
  bool CheckIsPossibleNameChange(NameChangeType type) const;
  void OpenNameChangeUI(NameChangeType type);
  void CloseNameChangeUI();
  // Opens the card beside `itemTr`, or `dx` further to the right.
  void OpenPopupSimpleItemInfoUI(std::int32_t itemIdx, Ref<SceneObject> itemTr, float dx = 0);
  void OpenPopupSimpleItemInfoLayerUI(std::int32_t itemIdx, Ref<SceneObject> itemTr);
  void ClosePopupSimpleItemInfoUI();
  void OpenCaptcha(std::function<void()> successEvent, const std::string& key);
  bool IsOpenedCaptcha() const;
  // Closes a captcha that was opened while playing: at the title, no server checks it.
  void CloseCaptchaOfPlay();
  void CloseCaptcha();

  // Each closes one popup in the next frame.
  static void CreateEventCloseTooltip() { Post(CommonEvent::CloseTooltip); } // nothing calls this
  // Nothing calls this.
  static void CreateEventCloseTooltip_TwoBtn() { Post(CommonEvent::CloseTooltipTwoBtn); }
  // Nothing calls this.
  static void CreateEventCloseTitlePopup_OneBtn() { Post(CommonEvent::CloseTitlePopupOneBtn); }
  // Nothing calls this.
  static void CreateEventCloseTitlePopup_TwoBtn() { Post(CommonEvent::CloseTitlePopupTwoBtn); }
  // Nothing calls this.
  static void CreateEventControllInputLimitation() { Post(CommonEvent::CloseControllInputLimitation); }
  // Nothing calls this.
  static void CreateEventCloseDirectGetItem() { Post(CommonEvent::CloseDirect_GetItem); }

  UI_LOBBY_TYPE curLobbyType = UI_LOBBY_TYPE::PRIVATE;

 private:
  static void Post(CommonEvent event);
  // Returns the child of that name if it has a component of the type T. Otherwise replaces it by a new one.
  template <class T>
  Ref<T> Host(std::string_view path, std::string_view name);
  void DestroyChild(std::string_view name);

  std::map<std::type_index, Ref<Component>> fallbacks;
};

template <class T>
Ref<T> UI_Common::Host(std::string_view path, std::string_view name) {
  if (const Ref<SceneObject> there = Object().Find(name)) {
    if (const Ref<T> popup = there->Get<T>()) return popup;
    there->Destroy();
  }
  const Ref<SceneObject> made = CreateUIPrefab(path, name, Object());
  return made ? made->Get<T>() : nullptr;
}
