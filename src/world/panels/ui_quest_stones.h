#pragma once
#include <array>
#include <span>
#include <string_view>

#include "engine/scene/object.h"

template <class T>
class Kind;
class Sprite;
struct Receive_BeadInfo;
struct Receive_HeroDetailInfo;

enum class BALL_GRADE : std::int32_t { NONE, YELLOW, BLUE };

// The row of stones that killed monsters leave. When five stones have filled it, it flashes and gives a box.
class UI_QuestStones : public Component {
 public:
  static constexpr int DRAGONBALL_MAX = 5;
  static inline Ref<UI_QuestStones> instance;

  static void Describe(Kind<UI_QuestStones>& kind);
  void OnCreate() override;
  void OnEnable() override;

  void ReceivedPacket(const Receive_HeroDetailInfo& info); // called when the hero enters the scene
  // The change waits while a full row is being shown. It also waits if there are fewer stones than before,
  // because the reward for a full row is still to come.
  void ReceivedPacket(const Receive_BeadInfo& info);
  void SetLastDragonBall(int grade);
  void SetDragonBall(int ballIndex, BALL_GRADE grade); // doesn't change the number of stones
  void ResetBead();
  void Explain();

 private:
  using Beads = std::array<std::uint8_t, DRAGONBALL_MAX>;

  Ref<Sprite> Stone(int slot) const;
  void HideStone(int slot);
  void BeginAnew();
  void ShowRow(std::span<const std::uint8_t> beads);
  void Count(int slot, int grade);
  void Collect(int slot, int grade);
  void TakeBeads(Beads beads);
  Routine DisappearEffect();
  Routine EndFullBeadEffect();

  Ref<SceneObject> fullBeadsEffect;
  std::array<int, DRAGONBALL_MAX> dragonball{}; // grade of each stone
  int currentBallTotal = 0;
  bool isEffectPlaying = false;
  Beads delayedBeads{};
};
