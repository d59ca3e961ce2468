#pragma once
#include <memory>

#include "combat/heroes/pc_state.h"

class SceneObject;
class WorldMap_PC_Controller;
class WorldMap_UnitData;
class Worldmap_PC_AllSkill;
class Worldmap_PC_State;
struct ReceivePacket;
struct Receive_SkillArcher_Target;
struct Receive_SkillStrike;

// A family of skills that one hero in a field has: the three levels of a skill, and its special forms. This
// class does what most families do. A family that differs has a class of its own, which overrides some steps
// and keeps its state from one cast to the next.
class FieldSkill {
 public:
  using Packet = std::shared_ptr<ReceivePacket>;

  explicit FieldSkill(Worldmap_PC_AllSkill& runner);
  virtual ~FieldSkill() = default;

  // The steps of a cast, in order. `Send` only runs for the player's own hero, the others for all heroes.
  // `runner.skillID` is set just before `Begin`. In `Send` and `Answer`, it is still the last skill's id.

  // Sends the player's request.
  virtual void Send(int skillID);
  // Starts the hero's state when the server has answered. The state calls `Begin`, `Frame` and `End`. They
  // don't run if the hero can't change his state, for example because he has been knocked down.
  virtual void Answer(const Packet& answer, int skillID);
  // Plays the clip.
  virtual void Begin();
  // Ends the state with the clip. An override has to end the state, too, or the hero stays in it.
  virtual void Frame();
  // Shows the hits that are left.
  virtual void End();

  // Stores the server's hits until the clip shows them. They may also arrive after the skill's end.
  virtual void Strike(const std::shared_ptr<Receive_SkillStrike>& strike);

  bool animationEventSkip = false; // if true, the clip creates no skill objects

 protected:
  SceneObject& Body() const;
  bool IsLocalPlayer() const;

  // Parts of the hero that the families use. `runner` has the functions that all families share.
  Worldmap_PC_AllSkill& runner;
  WorldMap_PC_Controller& hero;
  Worldmap_PC_State& machine; // the hero's state machine
  WorldMap_UnitData& unit;
};

// Base of the archer's skills that are aimed at a unit.
class AimedSkill : public FieldSkill {
 public:
  using FieldSkill::FieldSkill;
  void Send(int skillID) override;
  void Answer(const Packet& answer, int skillID) override;

 protected:
  using Shot = std::shared_ptr<Receive_SkillArcher_Target>;

  std::uint32_t TargetID() const; // 0 if the hero has no target
  // Stores the answer for the arrow, just before the hero's state starts.
  virtual void Take(const Shot& answer) = 0;
};

// Registers the class for a family. Define one below each class:
//   const FieldSkillFamily chainArrow(E_PC_State::SKILL_ARCHER_CHAINARROW, MakeSkill<ChainArrowSkill>);
struct FieldSkillFamily {
  using Maker = std::unique_ptr<FieldSkill> (*)(Worldmap_PC_AllSkill&);
  FieldSkillFamily(E_PC_State family, Maker make);
  // Creates a FieldSkill if the family has no class of its own.
  static std::unique_ptr<FieldSkill> Make(E_PC_State family, Worldmap_PC_AllSkill& runner);
};

template <class Skill>
std::unique_ptr<FieldSkill> MakeSkill(Worldmap_PC_AllSkill& runner) {
  return std::make_unique<Skill>(runner);
}
