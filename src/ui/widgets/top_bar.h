#pragma once
#include <optional>
#include <vector>

#include "engine/scene/kind.h"

class Label;
class Sprite;
enum class HelperType : std::int32_t;
enum class WealthType : std::int32_t;

// The bar at the top of a window: its title, what the player has, the help and the way back. Include
// UI/Parts/TopBar at "Panel_TopMenu", and give it the text of BackGroup/LB_PageName, the click of
// BackGroup/Btn_Back and its `help`. The amounts follow the purse by themselves.
class TopBar : public Component {
 public:
  struct Amount {
    static void Describe(RecordMembers<Amount>& members);

    Ref<Label> label;
    Ref<Sprite> icon; // only where the currency changes
    WealthType wealth{};
    std::optional<std::int64_t> shown;
  };

  static void Describe(Kind<TopBar>& kind);
  void OnCreate() override;
  void OnEnable() override { OnFrame(); }
  void OnFrame() override;

  void SetTitle(std::string_view key);
  // Where what is free between title and purse begins and ends, in the world.
  std::pair<Vec3, Vec3> FreeRoom() const;
  // Another currency in the place of that amount's.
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
}
// Closes what is open, and opens the shop at a category.
void OpenShopAt(int category);
