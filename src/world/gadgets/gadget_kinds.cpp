// Kinds of gadgets that are only used in templates.
#include "core/effects/effect_manager.h"
#include "engine/animation/animator.h"
#include "engine/physics/collider.h"
#include "tables/local_text.h"
#include "tables/rows/field_tables.h"
#include "world/field/world_map_field_manager.h"
#include "world/gadgets/world_map_gaget_controller.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/windows/ui_speech_bubble.h"

namespace {

using enum e_StateWorldGadget;

bool IsWorking(const WorldMap_PC_Controller& player) {
  return player.GetState() == E_PC_State::ACTIVATE_GADGET;
}

// A gadget that heroes use up. Only the player's own hero can trigger it.
class Consumable : public WorldMap_Gadget {
 public:
  // Self is the class being registered, so the derived kinds inherit this function and are
  // described as direct extensions of WorldMap_Gadget. A kind with members of its own to register
  // needs its own Describe.
  template <class Self>
  static void Describe(Kind<Self>& kind) {
    kind.template Extends<WorldMap_Gadget>();
  }

  void GadgetReady(Ref<SceneObject> user, float seconds, std::uint32_t userID) override {
    // The base call must come first: it stores the user's id, by which the gauge can tell whether
    // the local player is at work.
    WorldMap_Gadget::GadgetReady(user, seconds, userID);
    isComplete = false;
    StartGaugeForLocalUser(seconds);
  }

  void GadgetComplete() override {
    WorldMap_Gadget::GadgetComplete();
    Finish();
  }

 protected:
  bool IsIn(e_StateWorldGadget state) const { return GetGadgetController()->stateMgr->curState == state; }

  // Unlike the base version, this keeps no list of players in reach. A gadget in the DIE state is
  // no longer offered.
  void Enter(WorldMap_PC_Controller& player) override {
    if (!player.IsLocalPlayer() || IsIn(DIE)) return;
    WorldMap_FieldManager::instance->GadgetTriggerOn(objectID, player.objectID);
    Offer(player);
  }

  void Exit(WorldMap_PC_Controller& player) override {
    if (!player.IsLocalPlayer()) return;
    WorldMap_FieldManager::instance->GadgetTriggerOff(objectID, player.objectID);
    Withdraw(player);
  }

  // While the hero is at work the link stays, so that Release_Gaget can still find the gadget in
  // his gadgetController and end his work. Consumable::Exit is named in full because a plain Exit
  // would call the override that came here, without end.
  void ExitUnlessCollecting(WorldMap_PC_Controller& player) {
    IsWorking(player) ? LogWarning("Collecting") : Consumable::Exit(player);
  }

 private:
  void Finish() const {
    if (WorldMap_FieldManager::instance) WorldMap_FieldManager::instance->Release_Gaget(objectID);
  }
};

// Disappears a second after its animation has started.
class WorldMap_OreObject : public Consumable {
  // The call is found by its name, which WorldMap_Gadget::Describe registers, so the two strings
  // must stay the same.
  void GadgetRun(Ref<SceneObject>) override { CallLater("GadgetComplete", 1); }
  // A call still waiting would otherwise complete whatever gadget the pooled object has become by
  // then.
  void Release() override { CancelCalls(); }
};

// A place where heroes collect. Shows the effect that its row names.
class CollectionSpot : public Consumable {
  void Activate(std::uint32_t gimmick, std::uint32_t object, int count) override {
    Consumable::Activate(gimmick, object, count);
    // Uses gimmickID, which the base call has just stored. An unknown id gives an empty path and
    // so no effect.
    const std::string path = GetEffectType(gimmickID);
    if (effect || path.empty() || !EffectManager::instance) return;
    effect = EffectManager::instance->Fetch(path, Object().Position(), noRotation, false);
    if (!effect) return;
    effect->SetParent(Object());
    effect->SetLocalPosition(Vec3(0));
    effect->SetLocalScale(Vec3(1));
  }

  // Runs before the next Activate, so gimmickID still gives the path under which the effect was
  // fetched. Dropping the reference matters, because Activate fetches nothing while one is held.
  void Release() override {
    if (effect && EffectManager::instance) EffectManager::instance->Release(GetEffectType(gimmickID), effect);
    effect = {};
  }

  Ref<SceneObject> effect;
};

class WorldMap_Collect_Ore : public CollectionSpot {
  void Exit(WorldMap_PC_Controller& player) override { ExitUnlessCollecting(player); }
};

class WorldMap_Collect_Bone : public CollectionSpot {
  void Exit(WorldMap_PC_Controller& player) override {
    if (!IsWorking(player)) CollectionSpot::Exit(player);
  }
};

// Disappears after it has opened. If it is a cage, its prisoner speaks meanwhile.
class WorldMap_BoxObject : public Consumable {
  void Exit(WorldMap_PC_Controller& player) override { ExitUnlessCollecting(player); }

  // Works in two calls. The first only switches to DIE and leaves isComplete and the controller's
  // used flag alone, so the box doesn't go back to the pool yet. A call in the DIE or ON state
  // then completes and releases it.
  void GadgetComplete() override {
    if (IsIn(DIE) || IsIn(ON)) return Consumable::GadgetComplete();
    ChangeState(DIE);
    if (IsCage()) CageInteraction();
  }

  // A cage counts as complete as soon as its animator is in "Die", even before the second
  // GadgetComplete sets isComplete.
  bool IsGadgetComplete() const override {
    return IsCage() ? GetGadgetController()->animator->In("Die") : isComplete;
  }

  void Release() override {
    if (const auto bubbles = UI_SpeechBubbleManager::instance) bubbles->UnRegistUseBubble(speechBubbleKey);
    speechBubbleKey = -1;
  }

  bool IsCage() const {
    const auto* row = GimmickRow(gimmickID);
    return row && row->gimmick_type == "Collect_Cage";
  }

  void CageInteraction() {
    const auto bubbles = UI_SpeechBubbleManager::instance;
    if (!bubbles) return;
    speechBubbleKey = bubbles->AssignSpeechBubble();
    bubbles->RegistUseBubble(speechBubbleKey, Object(), Object().Find("NPC_01"), Text("IDS_NPC_Chat_001"),
                             Color{1, 1, 1, 1}, true);
  }

  std::int32_t speechBubbleKey = -1;
};

// A trap that attacks when the server says so, and never disappears.
class WorldMap_IntervalTrap : public WorldMap_Gadget {
 public:
  static void Describe(Kind<WorldMap_IntervalTrap>& kind) { kind.Extends<WorldMap_Gadget>(); }

 private:
  static constexpr float reach = 2;

  void Activate(std::uint32_t gimmick, std::uint32_t object, int count) override {
    WorldMap_Gadget::Activate(gimmick, object, count);
    if (const auto sphere = Object().Get<SphereCollider>()) sphere->radius = reach;
  }

  // Only the list is kept. The player gets no link and no button.
  void Enter(WorldMap_PC_Controller& player) override { NoteEntry(player); }
  void Exit(WorldMap_PC_Controller& player) override {
    if (NoteExit(player)) Withdraw(player);
  }
  // Reached from WorldMap_GagetManager::GadgetAttack when the attacker in a strike message is this
  // trap.
  void GadgetRun(Ref<SceneObject>) override { ChangeState(ATTACK); }
  void GadgetComplete() override {}
  void GadgetCancel(const WorldMap_PC_Controller&) override {}
};

class WorldMap_Trap : public WorldMap_IntervalTrap {
 public:
  static void Describe(Kind<WorldMap_Trap>& kind) {
    kind.Extends<WorldMap_IntervalTrap>();
    kind.Member("enableToDie", &WorldMap_Trap::enableToDie);
  }

 private:
  // Only the state changes. The trap isn't released here, so it stays on the manager's list of
  // active gadgets.
  void GadgetComplete() override {
    if (enableToDie) ChangeState(DIE);
  }

  bool enableToDie = false;
};

} // namespace

COMPONENT(WorldMap_OreObject);
COMPONENT(WorldMap_Collect_Ore);
COMPONENT(WorldMap_Collect_Bone);
COMPONENT(WorldMap_BoxObject);
COMPONENT(WorldMap_IntervalTrap);
COMPONENT(WorldMap_Trap);
