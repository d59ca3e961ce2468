#pragma once
#include "core/events/popup_types.h"
#include "ui/banners/fading_banner.h"

class Label;
struct EventParamPopupAreaName2;

// Shows the name of the area where the hero has arrived, and whether it is safe. Closes when any window
// opens.
class UI_Popup_AreaName : public FadingBanner {
 public:
  static void Describe(Kind<UI_Popup_AreaName>& kind);
  void OnFrame() override;
  static bool IsNaming(); // true while the name is shown or about to be shown

  void AreaNameSetting(std::string_view nameKey, bool isPK);
  void ColorSetting(bool isPK);

 private:
  struct Arrival {
    std::int32_t regionCode = 0;
    Vec3 pos{0};
    NameType type = NameType::NONE;
  };

  void RegisterEventObject() override;
  bool Init() const;
  void EventOpenPopupAreaName(const EventParamPopupAreaName2& param);
  void MoveFieldSetting(const EventParamPopupAreaName2& param);
  void ShowZoneType(bool isPK);
  void SetShowAreaName(bool shown);
  void ShowAreaName() { SetShowAreaName(true); }
  void OnFadedOut() override { Close(); }

  static inline Ref<UI_Popup_AreaName> instance;

  Arrival fieldMove; // where the hero has arrived; used once, if the popup is opened without a region
  Ref<Label> areaName, areaType;
  Ref<SceneObject> bgImage;
  Color safeColor, pkColor;
};
