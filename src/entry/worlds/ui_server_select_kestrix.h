#pragma once
#include <string>
#include <string_view>

#include "engine/scene/object.h"
#include "ui/widgets/ngui_container.h"

class InputField;
class UI_ServerScrollViewKestrix;
struct RES_WorldEntity;
struct TableDataGlobalServerList;

// The window in which the player chooses a world: the last one by a touch, or any from a list with tabs.
class UI_ServerSelectKestrix : public Component {
 public:
  static void Describe(Kind<UI_ServerSelectKestrix>& kind);
  void OnCreate() override;

  // The worlds have arrived.
  void OnServerList();
  void OpenServerList();

  // The categories count from 1.
  void OnChangeWorldCategory(int index);
  void SetSelectedWorldCategoryIndex(int index);
  void SetFirstLoginServer() { SetSelectedWorldCategoryIndex(1); }
  static const TableDataGlobalServerList* GetWorldCategory(int index);
  static std::string GetWorldCategoryName(int index);
  // The first for a world whose own category has none.
  static int TabOf(const RES_WorldEntity& world);

  // A valid code also sets referralServerId.
  bool CheckReferrerCodeValid(std::string_view strReferrerCode);
  static bool IsNumeric(std::string_view str);
  // Narrows the list to the referrer's world.
  void ShowReferrersWorld();

  // Logs where the service at that address takes the device to be.
  static void GetLocationData(std::string address);

  int referralServerId = 0;

 private:
  // Of the tab at that place, from 0, or of its child; none where the layout lacks it.
  template <class T>
  Ref<T> GetWorldCategoryButtonUI(int index, std::string_view appendix = {}) const;
  void SetUpTab(int category);
  void SetText(std::string_view path, std::string_view key);
  void Show(std::string_view path, bool shown);
  void OfferLastWorld();
  void CloseServerList();
  void CancelReferral();
  void AcceptReferral();

  NGUIContainer nguiContainer;
  Ref<UI_ServerScrollViewKestrix> serverScrollViewKestrix;
  Ref<InputField> referralInput;
  int selectedWorldCategoryIndex = 1;
  bool listViewInitialized = false;
};
