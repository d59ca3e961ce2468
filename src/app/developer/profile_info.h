#pragma once
#include "engine/drawing/overlay.h"

// Shows the memory of all loaded assets and the work of drawing a frame, and writes lists of assets into
// files. With developer tools, left Shift and F12 switch it on.
class ProfileInfo : public Overlay {
 public:
  // Created at the first call.
  static ProfileInfo& instance();
  static void Destroy() { instance().Object().Destroy(); } // nothing calls this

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
