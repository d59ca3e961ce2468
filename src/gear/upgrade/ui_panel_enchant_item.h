#pragma once
#include <array>
#include <string>
#include <vector>

#include "core/events/callbacks.h"
#include "engine/scene/kind.h"
#include "player/items/shared_item.h"
#include "tables/rows/enchant_item_builder.h"

class DimButton;
class Label;
class Price;
class UI_EnchantScrollSlot;
class UI_ItemStatusInfo;
struct TableDataBaseItem;

constexpr int certain = 10'000; // 100 %, in the unit of the tables
constexpr std::int32_t rateCommand = 38; // row of the client commands; if its value is 1, chances are shown

// Up to ten tries in a row. A single try is a run of 0 tries.
struct EnchantRun {
  int tries = 0, successes = 0;
  int startLevel = 0, level = 0; // enchant levels before the first try and after the last one
  bool isLost = false; // true if the last try has destroyed the item
};

// Raises an item by one enchant level at a time. The server decides the result. The result's panel then leads
// back here.
class UI_PanelEnchantItem : public Component {
 public:
  static constexpr int MAXAUTOENCHANTCOUNT = 10; // requests in one run

  static void Describe(Kind<UI_PanelEnchantItem>& kind);

  void OpenPopup(const SharedItem& item);
  void ClosePopup();
  void ShowSlotEffect(); // plays while the result is revealed
  void ResetSlotEffect();

  // Choice of scrolls (enchant_scrolls.cpp).
  void ShowScrolls(); // shows the scrolls that the bag has now
  void ChangeEnchantSlot(UI_EnchantScrollSlot& slot); // changes to the next scroll that the player has
  void CalculateEnchantRate();
  const SharedItem& Item() const { return itemInfo; }

  void OnClick_EnchantStart();

  // Ten tries in a row (auto_enchant.cpp). After each try, the result's panel leads back here, and OpenPopup
  // continues the run.
  void OnClick_EnchantTenStart();
  void StopAutoEnchant() { isAutoEnchant = false; }
  bool IsLastEnchant() const { return !isAutoEnchant; }
  // `after` is null if the item was destroyed.
  void NoteResult(const SharedItem& before, const SharedItem& after);
  std::string RunSummary() const; // results of the run so far; empty after a single try
  void EndRun(std::string_view reason); // shows the player the results and the reason
  void EndRunWithLoss(const std::string& piece); // tells the player where to restore it
  bool isAutoEnchant = false;

  // Returns true if the item has its highest enchant level. Returns false for null.
  static bool IsAtMaximum(const SharedItem& item);

 private:
  // Places of the scrolls in the window and in the request.
  enum ScrollPlace : std::size_t { MainScroll, ProtectionScroll, FortuneScroll, GuardScroll };

  void InitData();
  void SetNextEnchantLevelStatus();
  void ShowTitle();
  std::int64_t MostOfTen() const; // highest possible price of ten tries, since each success raises the price
  int SafeGrade() const; // level from which a great failure destroys the item; 0: it never does
  std::string FailureNote() const;
  std::string WhyNotEnchant() const, WhyNotRepeat() const; // each returns an empty text if it is possible
  bool CanRepeat() const;

  std::int32_t GetEnchantScrollItemType(std::size_t slot) const;
  std::int32_t OwnScroll(std::size_t slot) const; // amount of the scroll that the item's row names
  std::vector<std::int32_t> ScrollsFor(std::size_t slot) const;
  std::int32_t BestScroll(std::size_t slot) const;
  void InitEnchantSlots();
  std::int32_t ScrollThatRanOut() const; // id of a scroll that the last request has used up; 0: none

  void EnchantStart();
  void SendPacket();
  bool IsStoppedAtSafeGrade();
  bool WarnsOfMissingScroll();
  void OfferShop(std::string_view missing, VoidVoidDelegate openShop);
  // Asks the player. Closing the popup means no.
  static void Ask(std::string_view text, VoidVoidDelegate onYes, std::string_view yes);

  Ref<SceneObject> frameObject, rateObject, arrowObject;
  Ref<UI_ItemStatusInfo> itemStatusInfo, itemNextStatusInfo;
  Ref<Label> itemNameLabel, successRateLabel, enchantTitleLabel, enchantRateInfoLabel,
      enchantRestoreDescLabel, tenSumLabel;
  Ref<Price> cost;
  Ref<DimButton> enchantButton, enchantTenButton;
  std::vector<Ref<UI_EnchantScrollSlot>> list_enchant_scroll_slots; // by ScrollPlace

  SharedItem itemInfo;
  const TableDataBaseItem* row = nullptr;
  TableDataEnchantItem next; // effect and price of the next level
  int nextRate = 0; // chance of the level after the next one
  double successRate = 0;
  std::array<std::uint32_t, 4> sent{}; // scrolls in the last request
  EnchantRun run; // the run of the last request, also after its end
};
