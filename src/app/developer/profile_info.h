#pragma once
#include "engine/drawing/overlay.h"

// Shows how much memory the loaded assets take and how much a frame has to draw, and lists the assets in
// files. Left Shift and F12 switch it on, with developer tools.
class ProfileInfo : public Overlay {
 public:
  // Made when there is none.
  static ProfileInfo& instance();
  static void Destroy() { instance().Object().Destroy(); }

  static void Describe(Kind<ProfileInfo>& kind);
  void OnFrame() override;
  std::vector<OverlayText> Texts() const override;

  void UpdateReport();

  bool isProfileInfo = false;
  bool isDisplay = false;

 private:
  void ShowReport(bool shown);

  std::string sbInfo;
};
