#pragma once
#include <array>
#include <memory>
#include <string>

#include "engine/scene/routine.h"
#include "entry/steps/entry_component_base.h"

// Shows the title's first picture for a moment.
class EntryLogo : public EntryComponentBase {
 public:
  void Activate(EntryManager& manager) override;
  void DeActivate() override;

 private:
  Routine PlayMovie();
};

// Skips the terms if the player has accepted them before.
class EntryPermissionAOS : public EntryComponentBase {
 public:
  void Activate(EntryManager& manager) override;
  void DeActivate() override;
  void onRequestPermissionsResult(const std::string& result) override;
  void PermissionInfoView();
};

// Asks the player to accept the terms, once.
class EntryTerms : public EntryComponentBase {
 public:
  enum AgreeType { Service, Privacy, AdsPush };
  static constexpr const char* agreedKey = "first_keyCheck"; // key of the stored consent

  void Activate(EntryManager& manager) override;
  void DeActivate() override;

  void OnClickCheckBox(int index);
  void OnClickView(int index);
  void OnClickAssetBundleAgree(); // continues with the patching
  static void OnClickDisagree();

  std::array<bool, 3> IsServiceAgree{};

 private:
  void SetObject();
  void SetAgreeButton(bool active);
  void Agree(std::unique_ptr<EntryComponentBase> next);
};
