#pragma once
#include <string>
#include <string_view>

#include "engine/scene/object.h"
#include "ui/widgets/ngui_container.h"

class InputField;
class UI_ServerScrollViewKestrix;
struct RES_WorldEntity;
struct TableDataGlobalServerList;

// The window in which the player chooses a world. A touch enters the world in which he last played. A list
// with tabs contains all worlds.
class UI_ServerSelectKestrix : public Component {
 public:
  static void Describe(Kind<UI_ServerSelectKestrix>& kind);
  void OnCreate() override;

  // Called when the list of worlds has arrived.
  void OnServerList();
  void OpenServerList();

  // Categories count from 1.
  void OnChangeWorldCategory(int index);
  void SetSelectedWorldCategoryIndex(int index);
  void SetFirstLoginServer() { SetSelectedWorldCategoryIndex(1); }
  static const TableDataGlobalServerList* GetWorldCategory(int index);
  static std::string GetWorldCategoryName(int index);
  // Returns the first tab if the world's own category has none.
  static int TabOf(const RES_WorldEntity& world);

  // If the code is valid, also sets `referralServerId`.
  bool CheckReferrerCodeValid(std::string_view strReferrerCode);
  static bool IsNumeric(std::string_view str);
  // Reduces the list to the referrer's world.
  void ShowReferrersWorld();

  // Asks the service at that URL where the device is, and logs the answer.
  static void GetLocationData(std::string address);

  int referralServerId = 0;

 private:
  // Returns the button of the tab at that place, from 0, or a child of the button. Returns null if the layout
  // doesn't have it.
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
