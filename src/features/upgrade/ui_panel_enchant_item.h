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

constexpr int certain = 10'000; // of the tables' chances
constexpr std::int32_t rateCommand = 38; // 1: chances are shown

// Raises a piece of equipment by one enchant level at a time. The server decides what comes of it, and the
// window then shows the result, from which the player comes back here.
class UI_PanelEnchantItem : public Component {
 public:
  static constexpr int MAXAUTOENCHANTCOUNT = 10; // requests of one run

  static void Describe(Kind<UI_PanelEnchantItem>& kind);

  void OpenPopup(const SharedItem& item);
  void ClosePopup();
  void ShowSlotEffect(); // while the result is revealed
  void ResetSlotEffect();

  // Which scrolls are used (enchant_scrolls.cpp).
  void ShowScrolls(); // with what the bag holds of them now
  void ChangeEnchantSlot(UI_EnchantScrollSlot& slot); // the next one that the player has
  void CalculateEnchantRate();
  const SharedItem& Item() const { return item_info; }

  void OnClick_EnchantStart();

  // Ten in a row (auto_enchant.cpp). The result's panel leads back here after each, and OpenPopup goes on.
  void OnClick_EnchantTenStart();
  void StopAutoEnchant(bool isPause); // paused, it goes on counting
  bool IsLastEnchant() const { return !isAutoEnchant; }
  void NoteResult(const SharedItem& before, const SharedItem& after); // without `after` it is destroyed
  std::string RunSummary() const; // what the run has brought so far; empty for a single try
  bool isAutoEnchant = false;

 private:
  void InitData();
  void SetNextEnchantLevelStatus();
  void ShowTitle();
  std::int64_t MostOfTen() const; // that ten in a row may cost: each success makes the next one dearer
  bool IsAtMaximum() const;
  int SafeGrade() const; // from there on a great failure destroys the piece; 0 where none does
  std::string FailureNote() const;
  std::string WhyNotEnchant() const, WhyNotRepeat() const; // empty when it can be done
  bool CanRepeat() const;

  std::int32_t GetEnchantScrollItemType(std::size_t slot) const;
  std::int32_t OwnScroll(std::size_t slot) const; // that the piece's row names
  std::vector<std::int32_t> ScrollsFor(std::size_t slot) const;
  std::int32_t BestScroll(std::size_t slot) const;
  void InitEnchantSlots();
  std::int32_t ScrollThatRanOut() const; // since the last request; 0 for none

  void EnchantStart();
  void SendPacket();
  bool IsStoppedAtSafeGrade();
  void EndRun(std::string_view reason);
  bool WarnsOfMissingScroll();
  void OfferShop(std::string_view missing);
  // The cross in its corner means no.
  static void Ask(std::string_view text, VoidVoidDelegate onYes, std::string_view yes);

  Ref<SceneObject> obj_frame, obj_rate;
  Ref<UI_ItemStatusInfo> item_status_info, item_next_status_info;
  Ref<Label> lb_item_name, lb_success_rate, lb_enchant_title, lb_enchant_rate_info, lb_enchant_restore_desc,
      lb_ten_sum;
  Ref<Price> cost;
  Ref<DimButton> btn_enchant, btn_enchant_ten;
  std::vector<Ref<UI_EnchantScrollSlot>> list_enchant_scroll_slots; // main, protection, rate, guard

  SharedItem item_info;
  const TableDataBaseItem* row = nullptr;
  TableDataEnchantItem next; // what the next level brings and costs
  int next_rate = 0; // of the one after it
  double success_rate = 0;
  std::array<std::uint32_t, 4> sent{}; // the scrolls of the last request
  int autoEnchantCount = 0;
  // Of the run that the last request belongs to; without tries it was a single one.
  struct Run {
    int tries = 0, successes = 0, firstLevel = 0, level = 0;
    bool isLost = false;
  } run;
  int enchant_start_lv = -1; // where the run began
};
