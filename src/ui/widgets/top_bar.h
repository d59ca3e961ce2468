#pragma once
#include <optional>
#include <vector>

#include "engine/scene/kind.h"

class Label;
class Sprite;
enum class HelperType : std::int32_t;
enum class WealthType : std::int32_t;

// The bar at the top of a window: title, currencies, help and back button. Include UI/Parts/TopBar at
// "Panel_TopMenu". Set the text of BackGroup/LB_PageName, the click of BackGroup/Btn_Back, and `help`. The
// amounts of the currencies are updated automatically.
class TopBar : public Component {
 public:
  struct Amount {
    static void Describe(RecordMembers<Amount>& members);

    Ref<Label> label;
    Ref<Sprite> icon; // only set if the currency can change
    WealthType wealth{};
    std::optional<std::int64_t> shown;
  };

  static void Describe(Kind<TopBar>& kind);
  void OnCreate() override;
  void OnEnable() override { OnFrame(); }
  void OnFrame() override;

  void SetTitle(std::string_view key);
  // Returns the two ends of the free space between title and currencies, in world coordinates.
  std::pair<Vec3, Vec3> FreeRoom() const;
  // Changes the currency at that position of the bar.
  void SetWealth(std::size_t amount, WealthType wealth);

  void OnClickGold();
  void OnClickCrystal();
  void OnClickHelp();

  HelperType help{};

 private:
  std::vector<Amount> amounts;
};

namespace CommonMethod {
inline int showshopcategory = -1; // category at which the shop opens; -1: the shop chooses
inline std::int32_t showshopitem = 0; // item to which the shop scrolls when it opens; 0: none
} // namespace CommonMethod
// Opens the shop at that category, and scrolls to the item unless it is 0.
void OpenShopAt(int category, std::int32_t item = 0);
// Opens the shop where it sells this currency, for a player who has too little of it.
void OpenShopFor(std::int32_t currency);
